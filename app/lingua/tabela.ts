/** Lines of "word: other, another", by the others; `entre` stands between those. */
export const tabela = (entre: string, linhas: string): ReadonlyMap<string, string> =>
  new Map(
    linhas
      .trim()
      .split('\n')
      .flatMap((linha) => {
        const [certa = '', outras = ''] = linha.split(':');
        return outras
          .split(entre)
          .map((outra) => outra.trim())
          .filter((outra) => outra !== '')
          .map((outra) => [outra, certa.trim()] as const);
      }),
  );
