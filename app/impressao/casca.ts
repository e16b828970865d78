// Provisional, so that the program starts while this subject is being built: replace the whole file.
import type { WebContents } from 'electron';
import type { Configuracao } from '../janela/configuracao.ts';

export function criarImpressao(_: { config: Configuracao; versao: string; nomeDaLoja: () => string }) {
  return {
    imprimir: async (_pagina: WebContents, _texto: string) =>
      ({ sucesso: false, motivo: 'em obras', caminho: 'html' }) as const,
    listarImpressoras: async (pagina: WebContents) =>
      (await pagina.getPrintersAsync()).map(({ name }) => ({ nome: name, padrao: false })),
    imprimirTeste: () => {},
  };
}
