declare const SELETOR_DAS_JANELAS: unknown;
declare const _pilhaAberta: HTMLElement[];

type Campo = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** What scripts share that look at the till's screen as a person does: its windows, buttons and fields by their texts. */
export function noQueEstaAberto() {
  const emLinha = (texto: string | null | undefined) => (texto ?? '').replace(/\s+/g, ' ').trim();
  const simples = (texto: string | null | undefined) =>
    emLinha(
      (texto ?? '')
        .normalize('NFD')
        .replace(/[\u0300-\u036f]/g, '')
        .toLowerCase()
        .replace(/[^a-z0-9 ]/g, ' '),
    );
  const procurar = (lugar: ParentNode, seletor: string) => [...lugar.querySelectorAll<HTMLElement>(seletor)];
  const noLugar = ({ offsetParent }: HTMLElement) => offsetParent !== null;

  const seletor =
    typeof SELETOR_DAS_JANELAS === 'string'
      ? SELETOR_DAS_JANELAS
      : '.payment-modal, .modal-cliente, .modal-cliente-pagamento, .pix-modal, .cupom-modal';
  /** In the order of the page. */
  const janelas = () => procurar(document, seletor).filter(({ classList }) => classList.contains('active'));
  const daFrente = (abertas = janelas()): HTMLElement | undefined => {
    const pilha = typeof _pilhaAberta === 'undefined' ? [] : _pilhaAberta;
    return pilha.filter((janela) => abertas.includes(janela)).at(-1) ?? abertas.at(-1);
  };

  /** The label's own words, without the choices of a list that it encloses. */
  const textoDoRotulo = (rotulo: Element | null | undefined) => {
    const copia = rotulo?.cloneNode(true);
    if (!(copia instanceof Element)) return '';
    for (const campo of copia.querySelectorAll('select, textarea, datalist, button')) campo.remove();
    return emLinha(copia.textContent);
  };

  return {
    emLinha,
    simples,
    /** The first text that says something. */
    primeiro: (textos: readonly (string | null)[], ler = emLinha) =>
      textos.map((texto) => ler(texto)).find(Boolean) ?? '',
    /** "Cancelar esta venda" loses as much as "Cancelar venda". */
    temAlguma: (palavras: readonly string[], texto: string) =>
      [texto, texto.replace(/\b(?:[ao]s?|est[ae]|ess[ae]|tod[ao]) /g, '')].some((escrito) =>
        palavras.some((palavra) => escrito.includes(palavra)),
      ),
    janelas,
    daFrente,
    daVoz: () => document.getElementById('modalDaIA'),
    painel: () =>
      document.querySelector<HTMLElement>('.panel.active') ??
      procurar(document, '[id^="panel"]').find(noLugar),
    titulo: (janela: HTMLElement) => emLinha(janela.querySelector('h2, h3')?.textContent) || janela.id,

    botoes: (lugar: ParentNode, outros = '') =>
      procurar(
        lugar,
        `button, input[type="button"], input[type="submit"], [role="button"], a[onclick], .btn${outros}`,
      ).filter(noLugar),
    // biome-ignore lint/performance/useDomNodeTextContent: what a person reads, without what is hidden in the button.
    textosDoBotao: (botao: HTMLElement) => [botao.innerText, botao.textContent, botao.getAttribute('value')],

    campos: (lugar: ParentNode, semTipos: readonly string[]) =>
      [...lugar.querySelectorAll<Campo>('input, select, textarea')].filter(
        (campo) => noLugar(campo) && !semTipos.includes(campo.type),
      ),
    nomesDoCampo(campo: Campo) {
      const pai = campo.parentElement;
      const sozinho = pai?.querySelectorAll('input, select, textarea').length === 1;
      return [
        textoDoRotulo(campo.labels?.[0] ?? (sozinho ? pai?.querySelector('label') : null)),
        campo.getAttribute('placeholder'),
        campo.getAttribute('aria-label'),
        campo.name,
        campo.id,
      ];
    },
  };
}
