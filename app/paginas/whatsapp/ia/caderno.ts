/*
 * Keeps two separate talks with the AI, one for registering products and one for trying out its
 * answers, in a single observable value. `enviar` notes what was written, asks through the bridge
 * and notes the answer or a notice of why there was none. A registering answer may also add a
 * list, which is corrected in place and written by `cadastrar`. `pensando` lets one question run
 * at a time, and the bridge's refusals and failures end up as entries instead of exceptions.
 */
import { mensagemDe } from '../../../base/resposta.ts';
import { criarValor, type Valor } from '../../pecas/valor.ts';
import type { FalaComAIA, RecusaDaIA } from '../contrato.ts';
import type { Ponte } from '../mesa/ponte.ts';
import type { Anexo } from './anexo.ts';
import { emItens, type Item, type Lista, paraCadastrar } from './lista.ts';
import { type Modo, motivoDaIA } from './textos.ts';

/**
 * `papel` tells the kinds apart; just 'eu' and 'ia' are passed on by `ditas`, so notices and lists
 * stay on the page.
 */
export type Entrada =
  | { papel: 'eu'; texto: string }
  | { papel: 'ia'; texto: string; ms?: number }
  /** Words of this page, which the AI never reads. */
  | { papel: 'aviso'; texto: string }
  | Lista;

interface Paginas {
  modo: Modo;
  entradas: Record<Modo, readonly Entrada[]>;
  anexo: Anexo | null;
  /** What is waited for; one thing at a time. */
  pensando: 'conversa' | 'arquivo' | null;
}

/**
 * The operations are tested before use, since a program may lack them; the page then gets a
 * notice.
 */
type PonteDaIA = Pick<Ponte, 'conversarComAIA' | 'lerOPedidoDeCadastro' | 'cadastrarProdutos'>;

export type Caderno = ReturnType<typeof criarCaderno>;

/** The shopkeeper's talks with the shop's AI. They last as long as the page. */
export function criarCaderno(ponte: PonteDaIA) {
  const paginas: Valor<Paginas> = criarValor<Paginas>({
    modo: 'fazer',
    entradas: { fazer: [], testar: [] },
    anexo: null,
    pensando: null,
  });
  // Not set back by `recomecar`, so a late change meant for a cleared list cannot land on a newer
  // one with the same key.
  let ultimaLista = 0;

  // Reads the current value at each change, so changes made while an answer was awaited are kept.
  const mudar = (mudanca: Partial<Paginas>) => paginas.mudar({ ...paginas.ler(), ...mudanca });
  function mudarEntradas(modo: Modo, feitas: (antes: readonly Entrada[]) => readonly Entrada[]): void {
    const { entradas } = paginas.ler();
    mudar({ entradas: { ...entradas, [modo]: feitas(entradas[modo]) } });
  }
  const anotar = (modo: Modo, ...novas: readonly Entrada[]) =>
    mudarEntradas(modo, (antes) => [...antes, ...novas]);
  const avisar = (modo: Modo, recusa: Omit<RecusaDaIA, 'ok'>) =>
    anotar(modo, { papel: 'aviso', texto: motivoDaIA(recusa) });

  // Finds the list by key in the 'fazer' talk; if the talk was cleared meanwhile, no entry matches
  // and nothing is altered.
  function mudarLista(chave: number, mudanca: Partial<Lista>): void {
    mudarEntradas('fazer', (antes) =>
      antes.map((entrada) =>
        entrada.papel === 'lista' && entrada.chave === chave ? { ...entrada, ...mudanca } : entrada,
      ),
    );
  }

  async function testar(texto: string): Promise<void> {
    const { conversarComAIA } = ponte;
    anotar('testar', { papel: 'eu', texto });
    if (!conversarComAIA) return avisar('testar', FORA_DO_PROGRAMA);
    mudar({ pensando: 'conversa' });
    // The entries are read again after `anotar`, so the question just written is the last line
    // sent. `semFalhar` turns a rejection into a refusal, so `pensando` is released in either
    // case.
    const resposta = await semFalhar(conversarComAIA(ditas(paginas.ler().entradas.testar)));
    mudar({ pensando: null });
    if (!('texto' in resposta)) return avisar('testar', resposta);
    anotar('testar', { papel: 'ia', texto: resposta.texto, ms: resposta.ms });
  }

  async function pedir(escrito: string): Promise<void> {
    const { lerOPedidoDeCadastro } = ponte;
    const { anexo } = paginas.ler();
    const texto = escrito || 'Cadastra os produtos deste arquivo.';
    // The file's name goes into the text, so later questions still mention it, while its content
    // is sent just with this one.
    anotar('fazer', { papel: 'eu', texto: anexo ? `📎 ${anexo.nome}\n${texto}` : texto });
    if (!lerOPedidoDeCadastro) return avisar('fazer', FORA_DO_PROGRAMA);
    // Empties the attachment as soon as it is on its way; the local `anexo` still holds it for the
    // lines below.
    mudar({ anexo: null, pensando: anexo ? 'arquivo' : 'conversa' });
    const mandado = anexo && { mime: anexo.mime, base64: anexo.base64 };
    const resposta = await semFalhar(lerOPedidoDeCadastro(ditas(paginas.ler().entradas.fazer), mandado));
    mudar({ pensando: null });
    if (!('produtos' in resposta)) return avisar('fazer', resposta);

    const { produtos, recusados, ms } = resposta;
    // Used when the AI gives products or refusals but no words of its own.
    const padrao = produtos.length > 0 ? 'Confira a lista e toque em Cadastrar.' : 'Pronto.';
    anotar('fazer', { papel: 'ia', texto: resposta.texto || padrao, ms });
    // Nothing read means plain talk and no card. With 0 products and 2 refused the card still
    // appears, to show what was left out.
    if (produtos.length + recusados.length === 0) return;
    const lista = { chave: ++ultimaLista, estado: 'aberta', naVitrine: true } as const;
    anotar('fazer', { papel: 'lista', ...lista, itens: emItens(produtos), recusados });
  }

  return {
    paginas,

    // Ignored while an answer is awaited, as is starting over.
    trocarModo(modo: Modo): void {
      if (!paginas.ler().pensando) mudar({ modo });
    },
    // Clears just the talk on screen; the other keeps its entries. The attachment goes in either
    // mode.
    recomecar(): void {
      const { pensando, modo } = paginas.ler();
      if (pensando) return;
      mudarEntradas(modo, () => []);
      mudar({ anexo: null });
    },
    anexar: (anexo: Anexo | null): void => mudar({ anexo }),
    naoAnexou: (motivo: string): void => anotar('fazer', { papel: 'aviso', texto: `📎 ${motivo}` }),

    /** False when there is nothing to send, or something is still waited for. */
    enviar(escrito: string): boolean {
      const { modo, anexo, pensando } = paginas.ler();
      const texto = escrito.trim();
      // Empty text passes just in 'fazer' with a file attached, where `pedir` supplies a sentence.
      if (pensando || (!texto && !(modo === 'fazer' && anexo))) return false;
      // Not awaited, yet both run up to their first await before this returns, so `pensando` is
      // already set and a second press is refused.
      void (modo === 'fazer' ? pedir(texto) : testar(texto));
      return true;
    },

    // Works from the `lista` it is given, so that must be the one now on screen; an older one
    // would bring back its old items.
    mudarItem(lista: Lista, lugar: number, mudanca: (item: Item) => Item): void {
      mudarLista(lista.chave, {
        itens: lista.itens.map((item, i) => (i === lugar ? mudanca(item) : item)),
      });
    },
    mudarLista: ({ chave }: Lista, mudanca: Pick<Partial<Lista>, 'itens' | 'naVitrine'>): void =>
      mudarLista(chave, mudanca),

    /** The only way in which anything is ever written, and once at a time for each list. */
    async cadastrar({ chave }: Lista): Promise<void> {
      // Taken afresh by key, because the caller's copy may be older than the latest corrections or
      // state.
      const lista = paginas
        .ler()
        .entradas.fazer.find((entrada) => entrada.papel === 'lista' && entrada.chave === chave);
      if (lista?.papel !== 'lista' || lista.estado !== 'aberta') return;
      const produtos = paraCadastrar(lista.itens);
      if (produtos.length === 0) return;
      // Set before the first await: this is what stops a second press from writing the same list
      // again.
      mudarLista(chave, { estado: 'gravando' });
      const { cadastrarProdutos } = ponte;
      // A missing operation becomes a refusal of the same shape, so it reads 'Não consegui
      // cadastrar: atualize o programa.' below.
      const resposta = cadastrarProdutos
        ? await semFalhar(cadastrarProdutos(produtos, lista.naVitrine))
        : { motivo: '', erro: 'atualize o programa' };
      if ('recado' in resposta) {
        // What is missing on one side goes in with the next press; nothing enters twice.
        mudarLista(chave, { estado: resposta.incompleto ? 'aberta' : 'feita' });
        return anotar('fazer', { papel: 'ia', texto: resposta.recado });
      }
      // Opens the list again with its corrections kept, so the shopkeeper can retry.
      mudarLista(chave, { estado: 'aberta' });
      const texto = `⚠️ Não consegui cadastrar: ${resposta.erro || 'tente de novo'}.`;
      anotar('fazer', { papel: 'aviso', texto });
    },
  };
}

const FORA_DO_PROGRAMA = { motivo: 'fora-do-programa' };

/** The conversation as the AI gets it. */
const ditas = (entradas: readonly Entrada[]): FalaComAIA[] =>
  entradas.flatMap((entrada) =>
    entrada.papel === 'eu' || entrada.papel === 'ia' ? [{ papel: entrada.papel, texto: entrada.texto }] : [],
  );

/** A question that did not get through is a refusal like any other. */
async function semFalhar<T extends { ok: boolean }>(
  pergunta: Promise<T>,
): Promise<Extract<T, { ok: true }> | { motivo: string; erro?: string }> {
  try {
    const resposta = await pergunta;
    if (resposta.ok) return resposta as Extract<T, { ok: true }>;
    // The spread comes last, so a refusal's own `motivo` replaces 'falhou', which stays just when
    // none was given.
    return { motivo: 'falhou', ...resposta };
  } catch (erro) {
    return { motivo: 'falhou', erro: mensagemDe(erro) };
  }
}
