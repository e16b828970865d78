/*
 * Builds the scripts that let a spoken order read the till's screen, click, fill in a field, press
 * a key or close a window. Inside the page each one gets `tela`, which finds windows, panels,
 * buttons and fields, and the values it needs are passed on as arguments. Searches go from the
 * window in front outwards to the whole document. Refusals carry a `motivo` to be told; `perigo`
 * marks one that goes through when the same order comes again with `confirmado` true.
 */
import { paraAPaginaCom } from '../../base/naPagina.ts';
import { noQueEstaAberto } from './noQueEstaAberto.ts';

/**
 * The page's own function, which may not be there: a bare mention of an undeclared name throws, so
 * it is tested with `typeof` before the call.
 */
declare const recomporAPilhaDasJanelas: () => void;

/** Found anywhere in a button's simplified text, also inside a longer word. */
export const PALAVRAS_QUE_APAGAM = [
  'excluir',
  'exclui',
  'apagar',
  'apaga',
  'deletar',
  'cancelar venda',
  'cancelar a venda',
  'cancelar comanda',
  'estornar',
  'estorno',
  'zerar',
  'limpar tudo',
  'remover tudo',
  'descartar',
  'desconectar',
  'sair da conta',
  'resetar',
  'restaurar',
] as const;

/** The till's windows that something of their own closes. */
export const FECHAR_A_JANELA = {
  paymentModal: 'fecharPagamento',
  cupomModal: 'fecharCupom',
  modalCliente: 'fecharModalCliente',
  modalClientePagamento: 'fecharModalPagamentoCliente',
  modalNomeComanda: 'fecharNomeDaComanda',
  modalEnviarConta: 'fecharEnviarConta',
  modalPeso: 'fecharModalPeso',
  modalPessoas: 'fecharModalPessoas',
  modalDividir: 'fecharDividir',
  modalAbater: 'fecharAbater',
  modalCategorias: 'fecharCategorias',
  modalKitConteudo: 'fecharModalKitConteudo',
  modalNfcePendentes: 'fecharModalNfcePendentes',
  modalApagarVendaDeMesa: 'fecharApagarVendaDeMesa',
  modalImportarCatalogo: 'fecharImportarCatalogo',
  modalPix: 'fecharModalPix',
  modalDuracoes: 'fecharModalDuracoes',
  modalConfirmacao: 'fecharModalConfirmacao',
  modalCamera: 'fecharLeitorCamera',
} as const;

/**
 * Keys are bare small letters and digits, because jsDeApertar strips everything else before it
 * looks here. `i` runs from 0 to 8, so F1 to F9 are known and "f10" finds nothing.
 */
const TECLAS: ReadonlyMap<string, string> = new Map([
  ['enter', 'Enter'],
  ['esc', 'Escape'],
  ['escape', 'Escape'],
  ...Array.from({ length: 9 }, (_, i) => [`f${i + 1}`, `F${i + 1}`] as const),
]);

/** What stands on the screen, for the AI to name. */
export const JS_DA_TELA = paraAPaginaCom(noQueEstaAberto, (tela) => {
  const daVoz = tela.daVoz();
  // Failing to tell which window is in front must not spoil the reading: `janela` stays undefined
  // and the panel or the document is read instead.
  let janela: HTMLElement | undefined;
  try {
    janela = tela.daFrente();
  } catch {}
  const painel = tela.painel();
  // Just one place is read, the innermost that is there, so the AI does not hear of buttons that
  // lie behind an open window.
  const lugar = daVoz ?? janela ?? painel ?? document;

  // The computed style also carries a `visibility` inherited from a parent, which the element's
  // own style would not show.
  const aVista = (elemento: HTMLElement) => getComputedStyle(elemento).visibility !== 'hidden';
  // Empty texts and repeats go before the cut, so they use up none of the places: "Pix", "",
  // "Pix", "Sair" with room for two gives "Pix" and "Sair".
  const semRepetir = (textos: readonly string[], quantos: number) =>
    [...new Set(textos.filter(Boolean))].slice(0, quantos);
  // A panel with the id "panelVendas" is told as "vendas", and no panel as an empty text. Button
  // texts over 40 characters are left out whole, while field names are cut at 40.
  return {
    ok: true,
    aba: (painel?.id ?? '').replace(/^panel/, '').toLowerCase(),
    janela: daVoz ? 'janela da voz' : janela ? tela.titulo(janela) : '',
    botoes: semRepetir(
      tela
        .botoes(lugar)
        .filter(aVista)
        .map((botao) => tela.primeiro(tela.textosDoBotao(botao)))
        .filter((texto) => texto.length <= 40),
      18,
    ),
    campos: semRepetir(
      tela
        .campos(lugar, ['hidden', 'button', 'submit'])
        .filter(aVista)
        .map((campo) => tela.primeiro(tela.nomesDoCampo(campo)).slice(0, 40)),
      12,
    ),
  };
});

/** `confirmado`: the shopkeeper said yes to what deletes or undoes. */
export const jsDeClicar = (texto: string, confirmado = false): string =>
  paraAPaginaCom(
    noQueEstaAberto,
    async (tela, texto, confirmado, palavrasQueApagam) => {
      const pedido = tela.simples(texto);
      // A single letter would be contained in nearly every button's name.
      if (pedido.length < 2) return { ok: false, motivo: 'Qual botão?' };
      const janela = tela.daFrente();
      // The order decides: a loose match in the window in front beats an exact one further out.
      // Places that are missing are skipped.
      const lugares = [
        tela.daVoz() ?? janela,
        tela.painel(),
        document.querySelector('.tabs, nav, header'),
        document,
      ];

      // Three tries, from strict to loose: the same name, a name that contains the request, a name
      // contained in the request. The list is sorted by length, so the second try takes the
      // shortest name, the one with the least besides what was said.
      const escolher = (lugar: ParentNode) => {
        const botoes = tela
          .botoes(lugar, ', [onclick]')
          .filter((botao) => !botao.matches(':disabled'))
          .map((botao) => {
            // Title and aria-label come last, for buttons that show an icon and no words.
            const textos = [...tela.textosDoBotao(botao), botao.title, botao.getAttribute('aria-label')];
            return { botao, nome: tela.primeiro(textos, tela.simples) };
          })
          .filter(({ nome }) => nome !== '' && nome.length <= 60)
          .sort((um, outro) => um.nome.length - outro.nome.length);
        // For "clicar em finalizar venda", both "venda" and "finalizar venda" are contained. The
        // last in the sorted list is the longest, with 15 letters, and the first of that length is
        // taken. Names under three letters would turn up inside other words.
        const contidos = botoes.filter(({ nome }) => nome.length >= 3 && pedido.includes(nome));
        return (
          botoes.find(({ nome }) => nome === pedido) ??
          botoes.find(({ nome }) => nome.includes(pedido)) ??
          contidos.find(({ nome }) => nome.length === contidos.at(-1)?.nome.length)
        );
      };
      let achado: ReturnType<typeof escolher>;
      // Once `achado` is set, `??=` no longer evaluates its right side, so the places further out
      // are not searched.
      for (const lugar of lugares) achado ??= lugar ? escolher(lugar) : undefined;
      if (!achado) return { ok: false, motivo: `Não achei um botão ${texto} na tela.` };

      const { botao, nome } = achado;
      /** "Sim" below "Apagar esta venda?" deletes as much as a button that says so. */
      const respondeQueApague = () => {
        // The question is read from a copy without its buttons: their labels, such as "Excluir",
        // would otherwise count as part of it, and taking them from the window itself would break
        // the page.
        const copia = janela?.contains(botao) && janela.cloneNode(true);
        if (!(copia instanceof Element)) return false;
        for (const resposta of copia.querySelectorAll('button, .btn, [role="button"]')) resposta.remove();
        const pergunta = tela.simples(copia.textContent);
        // In "Cancelar venda?" the button "Cancelar" is the yes; below "Apagar esta venda?" it is
        // the way back. So it counts as backing out only where the question does not speak of
        // cancelling.
        const recua = pergunta.includes('cancelar')
          ? /^(nao|voltar|fechar|desistir)\b/
          : /^(nao|voltar|fechar|desistir|cancelar)\b/;
        return tela.temAlguma(palavrasQueApagam, pergunta) && !recua.test(nome);
      };
      // Nothing has been touched up to here, so the same call can be made again after a yes.
      if (!confirmado && (tela.temAlguma(palavrasQueApagam, nome) || respondeQueApague()))
        return { ok: false, perigo: true, motivo: 'Esse botão apaga ou desfaz. Confirma?' };

      // Read before the click, which may change the button's text or take it off the screen.
      const clicou = tela.primeiro([...tela.textosDoBotao(botao), texto]).slice(0, 60);
      // The voice's own window would cover what comes of it.
      if (!tela.daVoz()?.contains(botao)) tela.daVoz()?.remove();
      botao.click();
      // Gives the page a moment to react before the answer goes out. `ok` says that the button was
      // pressed, not what came of it.
      await new Promise((pronto) => setTimeout(pronto, 250));
      return { ok: true, clicou };
    },
    texto,
    confirmado,
    PALAVRAS_QUE_APAGAM,
  );

/** A field is found by any of its names: what stands beside it, in it, or in the page's own code. */
export const jsDePreencher = (campo: string, texto: string): string =>
  paraAPaginaCom(
    noQueEstaAberto,
    (tela, pedido, texto) => {
      const nome = tela.simples(pedido);
      if (nome.length < 2) return { ok: false, motivo: 'Qual campo?' };

      const escolher = (lugar: ParentNode) => {
        // Typed text cannot fill a checkbox or a radio, and browsers let no script write a file's
        // name. A select has no `readOnly`, hence the `in` test.
        const campos = tela
          .campos(lugar, ['hidden', 'button', 'submit', 'checkbox', 'radio', 'file'])
          .filter((campo) => !campo.matches(':disabled') && !('readOnly' in campo && campo.readOnly))
          .map((campo) => ({ campo, nomes: tela.simples(tela.nomesDoCampo(campo).join(' ')) }));
        // Whole words first: "nome" takes "nome do cliente" before "sobrenome". A request of
        // several words never equals a single one, so it is found by the second try.
        const achado =
          campos.find(({ nomes }) => nomes.split(' ').includes(nome)) ??
          campos.find(({ nomes }) => nomes.includes(nome));
        return achado?.campo;
      };
      let campo: ReturnType<typeof escolher>;
      for (const lugar of [tela.janelas().at(-1), tela.painel(), document])
        campo ??= lugar ? escolher(lugar) : undefined;
      if (!campo) return { ok: false, motivo: `Não achei o campo ${pedido} na tela.` };
      // Only once a field is found, so a failed search leaves the voice's window standing.
      tela.daVoz()?.remove();

      if (campo instanceof HTMLSelectElement) {
        const opcoes = [...campo.options].map(({ text, value }) => ({ escrita: tela.simples(text), value }));
        const dita = tela.simples(texto);
        // The option is matched by the text that is seen, but set by its value, which may be quite
        // different.
        const opcao =
          opcoes.find(({ escrita }) => escrita === dita) ??
          opcoes.find(({ escrita }) => escrita.includes(dita));
        if (!opcao) return { ok: false, motivo: `O campo ${pedido} não tem a opção ${texto}.` };
        campo.value = opcao.value;
      } else {
        const antes = campo.value;
        // A field for numbers alone empties itself at anything else, "1.234,50" too.
        const comVirgula = campo.type === 'number' && texto.includes(',');
        // "1.234,50" becomes "1234.50". Without a comma the text stays as it is, so "1.5" remains
        // one and a half.
        campo.value = comVirgula ? texto.replaceAll('.', '').replace(',', '.') : texto;
        // An empty text is a wish to clear the field and passes. If the browser dropped the text,
        // the old value returns, and no event tells the page of a change.
        if (texto !== '' && campo.value === '') {
          campo.value = antes;
          return { ok: false, motivo: `O campo ${pedido} não aceita ${texto}.` };
        }
      }
      // Setting a value from a script fires no event, so the page would go on with the old one.
      // They bubble to reach listeners further up too.
      for (const evento of ['input', 'change']) campo.dispatchEvent(new Event(evento, { bubbles: true }));
      return { ok: true, campo: pedido, valor: texto };
    },
    campo,
    texto,
  );

/** Null for a key that the voice does not press. Enter may say yes to a question of the page. */
export function jsDeApertar(dita: string, confirmado = false): string | null {
  // "F 5", "f-5" and "F5." all become "f5".
  const tecla = TECLAS.get(dita.toLowerCase().replace(/[^a-z0-9]/g, ''));
  if (!tecla) return null;
  return paraAPaginaCom(
    noQueEstaAberto,
    (tela, tecla, confirmado, palavrasQueApagam) => {
      // Enter has no label to judge by, so the whole text of the window counts, its buttons
      // included. Other keys, and a confirmed Enter, skip the look.
      const janela = tecla === 'Enter' && !confirmado ? tela.daFrente() : undefined;
      if (tela.temAlguma(palavrasQueApagam, tela.simples(janela?.textContent)))
        return { ok: false, perigo: true, motivo: 'O Enter apaga ou desfaz nessa janela. Confirma?' };
      // A key made by a script reaches the page's listeners, but sets off none of the browser's
      // own doings, such as sending a form.
      document.dispatchEvent(new KeyboardEvent('keydown', { key: tecla, bubbles: true }));
      return { ok: true, tecla };
    },
    tecla,
    confirmado,
    PALAVRAS_QUE_APAGAM,
  );
}

/** Says that a window closed only when it is gone. The voice's own goes first. */
export const JS_DE_FECHAR_A_JANELA = paraAPaginaCom(
  noQueEstaAberto,
  async (tela, funcoes: Partial<Record<string, string>>) => {
    const daVoz = tela.daVoz();
    if (daVoz) {
      daVoz.remove();
      return { ok: true, titulo: 'a janela que eu abri' };
    }
    // The `login-loading` window is no candidate, so it is neither closed nor told of.
    const janela = tela.daFrente(
      tela.janelas().filter(({ classList }) => !classList.contains('login-loading')),
    );
    if (!janela) {
      // The closing of the till is not found among the windows; it is looked for by its id and
      // simply taken out.
      const fechamento = document.getElementById('fechamentoDoCaixa');
      fechamento?.remove();
      return fechamento
        ? { ok: true, titulo: 'o fechamento do caixa' }
        : { ok: false, motivo: 'Não tem janela aberta na tela do caixa.' };
    }

    // Taken now, as the window may be gone from the page once it is closed.
    const titulo = tela.titulo(janela);
    // From the gentlest to the roughest. The page's own function comes first, since it can also
    // tidy up what belongs to the window; an id that is not in the table calls nothing. Being
    // async, each turns a throw into a rejection, which the loop swallows before it tries the
    // next.
    const maneiras = [
      async () => Reflect.get(window, funcoes[janela.id] ?? '')?.(),
      async () => document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })),
      async () =>
        janela
          .querySelector<HTMLElement>(
            '.close, .fechar, .btn-fechar, [aria-label*="echar"], button[onclick*="fechar"]',
          )
          ?.click(),
      async () => {
        // Last resort: the window is hidden by its class alone, so the page's pile of windows has
        // to be put in order separately.
        janela.classList.remove('active');
        if (typeof recomporAPilhaDasJanelas === 'function') recomporAPilhaDasJanelas();
      },
    ];
    for (const fechar of maneiras) {
      fechar().catch(() => {});
      await new Promise((pronto) => setTimeout(pronto, 120));
      // Gone means out of the document or no longer `active`. Checking after each way keeps the
      // next one from closing another window beneath.
      if (!janela.isConnected || !janela.classList.contains('active')) return { ok: true, titulo };
    }
    return { ok: false, motivo: `A janela ${titulo} não quis fechar. Feche no ✕.` };
  },
  FECHAR_A_JANELA,
);
