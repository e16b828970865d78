/*
 * Turns a spoken order for the web store into a call of the panel's own functions, and the panel's
 * answer into a sentence. An order enters through `fazer`, which picks the handler; each handler
 * goes through `pedir`, which runs a script in the page and either returns the panel's record or
 * throws what is to be said. For a product, the panel is searched first, one match is settled on
 * by the spoken words, and only then is anything changed; in doubt the answer is a question.
 * Failures travel as exceptions up to `fazer`, where they become ordinary outcomes, so its callers
 * have nothing to catch.
 */
import { paraAPagina } from '../base/naPagina.ts';
import { PRAZO_ESTOURADO } from '../base/prazo.ts';
import { valorDe } from '../base/reais.ts';
import { ehRegistro, type Registro, textoDe } from '../base/valores.ts';
import { conjunto, semAcentos } from '../lingua/frases.ts';
import { reaisDaVoz } from './dinheiroFalado.ts';
import { comVirgula } from './falas.ts';
import { ehOuComeca } from './loja/achar.ts';
import { emLista } from './loja/dados.ts';
import { TERMINANDO_NA_TELA, TerminandoNaTela } from './maos/programa.ts';
import type { AcaoNaVitrine, ActionOutcome } from './maos/tipos.ts';

/** Finds the panel signed out, still loading, or not at all. */
const SEM_RAZIDI = 'Não consegui abrir o painel da Vitrine agora. Confira se está logado na aba Vitrine.';
export const RAZIDI_VELHO =
  'Essa parte ainda não chegou no seu painel. Atualize a página da Vitrine e peça de novo.';

/** A product as the panel's own search finds it. */
export interface VitrineProduct {
  /**
   * Kept in the kind it came in, number or text, because it goes back to the panel to name the
   * product.
   */
  id: string | number;
  nome: string;
  /**
   * In reais, like the amount that was heard, so that the two can be compared directly.
   */
  preco: number;
}

/** What the panel lays open for the voice: the calls of its own buttons, with the rights of whoever is signed in. */
interface FuncoesDoRazidi {
  /**
   * Each entry lists the arguments of one function, so that a call with the wrong change for its
   * function does not compile.
   */
  mudarLoja: [mudanca: { nome: string } | { categoria: string } | { aberta: boolean }];
  procurarProdutos: [termo: string, limite?: number];
  abrirProduto: [id: VitrineProduct['id']];
  mudarProduto: [
    id: VitrineProduct['id'],
    mudanca: { preco: number } | { estoque: number } | { ativo: boolean },
  ];
  mostrar: [tela: string];
}

const LETRAS_DO_MOTIVO = 160;

/** Calls one of the panel's functions; a panel from before it existed answers `razidiVelho`. */
export const jsDoRazidi = <F extends keyof FuncoesDoRazidi>(
  funcao: F,
  ...argumentos: FuncoesDoRazidi[F]
): string =>
  paraAPagina(
    async (funcao, argumentos, letras) => {
      // This body runs in the page, where nothing of this module exists: whatever it needs, even
      // the limit of letters, comes in as an argument.
      const daVoz = Reflect.get(window, '__razidiDaVoz');
      // Covers a page without the object as well as one whose object lacks just this function.
      if (typeof daVoz?.[funcao] !== 'function') return { ok: false, razidiVelho: true };
      try {
        // Awaited here so that a promise that fails is caught below, like a plain throw.
        return await daVoz[funcao](...argumentos);
      } catch (erro) {
        // What was thrown may be no Error at all; it is made text and cut short, since it is going
        // to be said.
        return { ok: false, motivo: String(erro instanceof Error ? erro.message : erro).slice(0, letras) };
      }
    },
    funcao,
    argumentos,
    LETRAS_DO_MOTIVO,
  );

interface Opcoes {
  /** Runs a script in the panel's page: null without one, `PRAZO_ESTOURADO` while it still works. */
  naVitrine(codigo: string): Promise<unknown>;
  mostrarAVitrine(): unknown;
}

/** Its message is what the shopkeeper hears. */
class NaoDeu extends Error {}

/** They change the store: late, they are not undone. */
const MUDAM: ReadonlySet<keyof FuncoesDoRazidi> = new Set(['mudarLoja', 'mudarProduto']);
const OFERECIDOS = 4;
/**
 * The wider search by one word may bring many products that are sorted out here, so it asks for a
 * limit of its own.
 */
const LIMITE_AO_ABRIR_A_BUSCA = 20;

/** Changes the shop's web store through its panel, and says what the panel answered. */
export function criarRazidiPelaVoz({ naVitrine, mostrarAVitrine }: Opcoes) {
  // `seFalhar` is said when the panel gives no reason. Whoever gets a record back can count on
  // `ok` being true.
  async function pedir<F extends keyof FuncoesDoRazidi>(
    seFalhar: string,
    funcao: F,
    ...argumentos: FuncoesDoRazidi[F]
  ): Promise<Registro> {
    // A script that breaks off is treated like a missing page.
    const lido = await naVitrine(jsDoRazidi(funcao, ...argumentos)).catch(() => null);
    // Looked at before anything else, so that lateness is not taken for a refusal. A late change
    // may still go through and is told as unfinished; a late search or screen is simply a failure.
    if (lido === PRAZO_ESTOURADO) throw MUDAM.has(funcao) ? new TerminandoNaTela() : new NaoDeu(seFalhar);
    if (!ehRegistro(lido)) throw new NaoDeu(SEM_RAZIDI);
    if (lido.razidiVelho) throw new NaoDeu(RAZIDI_VELHO);
    // Only a plain `true` counts as done; an answer without `ok` is a failure too.
    if (lido.ok !== true) throw new NaoDeu(textoDe(lido.motivo) || seFalhar);
    return lido;
  }

  async function mudarLoja(acao: AcaoNaVitrine & { tipo: 'loja' }): Promise<ActionOutcome> {
    const mudar = (mudanca: FuncoesDoRazidi['mudarLoja'][0]) =>
      pedir('Não consegui mudar a loja.', 'mudarLoja', mudanca);
    switch (acao.campo) {
      case 'nome': {
        const { nome } = await mudar({ nome: acao.texto });
        return feito(`Pronto, o nome da loja agora é ${textoDe(nome)}. Quer ver?`);
      }
      case 'categoria': {
        // The spoken "adega e bebidas" comes back as the category "bebidas" with a name to be read
        // aloud; without that name the category itself is said.
        const { categoria, nomeDaCategoria } = await mudar({ categoria: acao.texto });
        return feito(
          `Pronto, a loja agora está em ${textoDe(nomeDaCategoria) || textoDe(categoria)}. Quer ver?`,
        );
      }
      // Opening and closing are one change, true or false. The sentence uses the state that came
      // back, which may differ from the one asked for.
      default: {
        const { aberta } = await mudar({ aberta: acao.campo === 'abrir' });
        return feito(`Pronto, o delivery está ${aberta ? 'aberto' : 'fechado'} na vitrine. Quer ver?`);
      }
    }
  }

  // Searches for the whole term and, if that finds nothing, for one telling word of it. A failure
  // of the first search is reported; a failure of the second counts as nothing found.
  async function procurar(termo: string): Promise<VitrineProduct[]> {
    const buscar = async (...busca: FuncoesDoRazidi['procurarProdutos']) =>
      produtosDe(await pedir('Não consegui procurar na vitrine.', 'procurarProdutos', ...busca));
    const achados = await buscar(termo);
    const ditas = palavrasDoNome(termo);
    // The first word of three letters or more that begins with a letter: of "2 litros coca" that
    // is "coca", since "2l" begins with a number.
    const marca = ditas.find((palavra) => /^[a-z].{2}/.test(palavra));
    // When the word is the whole term, as with "pneu", a second search would only repeat the
    // first.
    if (achados.length > 0 || !marca || marca === simples(termo)) return achados;
    // The panel's search does not know that "2 litros" is "2L".
    const pelaMarca = await buscar(marca, LIMITE_AO_ABRIR_A_BUSCA).catch(() => []);
    // The wider search is kept only where the name itself holds a spoken word.
    return pelaMarca.filter(({ nome }) => pontos(nome, ditas) > 0);
  }

  async function mudarProduto(acao: AcaoNaVitrine & { tipo: 'vitrine' }): Promise<ActionOutcome> {
    const { termo } = acao;
    const achados = await procurar(termo);
    // Has to come before the question below, which needs at least one product to offer.
    if (achados.length === 0) throw new NaoDeu(`Não achei "${termo}" nos produtos da vitrine.`);
    const produto = oProdutoDito(achados, termo);
    // Several candidates, or one that lacks a spoken word, end in a question, and nothing has been
    // touched.
    if (!produto) return qualDeles(achados, termo);

    const { id, nome, preco } = produto;
    // The panel opens the product first; if it cannot, nothing is brought to the front.
    const abrir = async () => {
      await pedir('Não consegui abrir a edição.', 'abrirProduto', id);
      mostrarAVitrine();
    };
    const mudar = (oQue: string, mudanca: FuncoesDoRazidi['mudarProduto'][1]) =>
      pedir(`Não consegui mudar o ${oQue}.`, 'mudarProduto', id, mudanca);
    switch (acao.campo) {
      case 'editar':
        await abrir();
        return feito(`Abri ${nome} na edição.`, [preco]);
      case 'preco': {
        // Rounded to centavos before it is compared, sent and spoken, so that all three are the
        // same price: 14.499 becomes 14.5.
        const novo = Math.round(acao.valor * 100) / 100;
        const valores = [preco, novo];
        const deQuantoParaQuanto = `${reaisDaVoz(preco)} para ${reaisDaVoz(novo)}`;
        if (ehGrandeDemais(preco, novo)) {
          // Both outcomes are taken in, because the price is refused either way; only the advice
          // at the end depends on whether the edit opened.
          const abriu = await abrir().then(
            () => true,
            () => false,
          );
          const onde = abriu ? `Abri ${nome} na edição: confere e salva na tela.` : 'Faça na tela.';
          return {
            ok: false,
            texto: `De ${deQuantoParaQuanto} é mudança grande demais para fazer pela voz. ${onde}`,
            valores,
          };
        }
        // A refusal by the panel throws here, so the sentence below is reached only after the
        // change was accepted.
        await mudar('preço', { preco: novo });
        return feito(`Pronto, ${nome} na vitrine passou de ${deQuantoParaQuanto}. Quer ver?`, valores);
      }
      case 'estoque':
        await mudar('estoque', { estoque: acao.valor });
        return feito(`Pronto, ${nome} agora tem ${comVirgula(acao.valor)} no estoque da vitrine. Quer ver?`);
      case 'voltar':
        await mudar('produto', { ativo: true });
        return feito(`Pronto, ${nome} voltou a aparecer na vitrine.`);
      // Taking a product out only makes it inactive, which "voltar" undoes.
      default:
        await mudar('produto', { ativo: false });
        return feito(`Pronto, tirei ${nome} da vitrine (o cadastro continua lá).`);
    }
  }

  async function mostrar(tela: string): Promise<ActionOutcome> {
    await pedir('Não achei essa parte do painel.', 'mostrar', tela);
    mostrarAVitrine();
    return feito('Pronto, está na tela.');
  }

  return {
    /** Never fails: what did not happen is said. */
    async fazer(acao: AcaoNaVitrine): Promise<ActionOutcome> {
      try {
        switch (acao.tipo) {
          case 'loja':
            // The `await` is needed in these returns: without it a handler that fails later would
            // slip past the catch.
            return await mudarLoja(acao);
          case 'vitrine':
            return await mudarProduto(acao);
          case 'mostrar_razidi':
            return await mostrar(acao.tela);
          default:
            throw new NaoDeu('Não sei fazer isso no painel.');
        }
      } catch (erro) {
        // Comes back as a success with its own words, since the change was sent and may yet
        // finish.
        if (erro instanceof TerminandoNaTela) return TERMINANDO_NA_TELA;
        // Only messages written to be heard are passed on; any other error gets a general
        // sentence.
        return { ok: false, texto: erro instanceof NaoDeu ? erro.message : 'Não entendi o que mudar.' };
      }
    },
  };
}

/**
 * Without `valores` the key is left out altogether, not set to undefined, which a strict
 * comparison would tell apart.
 */
const feito = (texto: string, valores?: number[]): ActionOutcome => ({
  ok: true,
  texto,
  ...(valores && { valores }),
});

/** A price misheard by a comma is ten times too much or too little. */
const ehGrandeDemais = (antigo: number, novo: number): boolean =>
  antigo > 0 && (novo > antigo * 2 || novo * 2 < antigo);

/**
 * Whatever the page sent is brought into known types before it is compared or spoken.
 */
const produtosDe = ({ produtos }: Registro): VitrineProduct[] =>
  emLista(produtos).map(({ id, nome, preco }) => ({
    id: typeof id === 'number' ? id : textoDe(id),
    nome: textoDe(nome),
    preco: valorDe(preco),
  }));

function qualDeles(achados: readonly VitrineProduct[], termo: string): ActionOutcome {
  const ditas = palavrasDoNome(termo);
  // Only the names with the highest score are offered. If none holds a spoken word all tie at
  // zero, and the first ones found are offered.
  const mais = Math.max(...achados.map(({ nome }) => pontos(nome, ditas)));
  const oferecidos = achados
    .filter(({ nome }) => pontos(nome, ditas) === mais)
    .slice(0, OFERECIDOS)
    .map(({ nome, preco }) => `${nome} (${reaisDaVoz(preco)})`);
  return {
    ok: false,
    texto:
      oferecidos.length === 1
        ? `Na vitrine achei ${oferecidos[0]}. É esse?`
        : `Na vitrine tem mais de um: ${oferecidos.join('; ')}. Qual deles?`,
    valores: achados.map(({ preco }) => preco),
  };
}

/** The one that holds every spoken word, or else the one of exactly that name; null when several may be meant. */
export function oProdutoDito<T extends { nome: string }>(produtos: readonly T[], termo: string): T | null {
  const ditas = palavrasDoNome(termo);
  // A name may say more than was asked, but must hold all that was said: "coca 2 litros" fits
  // "Coca-Cola 2 litros" and not the can.
  const comTodas = produtos.filter(({ nome }) => pontos(nome, ditas) === ditas.length);
  const soUm = (achados: readonly T[]) => (achados.length === 1 ? achados[0] : undefined);
  // With "Coca-Cola" and "Coca-Cola lata" both holding "coca cola", the exact name settles it.
  // Where no name holds all the words, the exact name is looked for among all products.
  const entre = comTodas.length > 0 ? comTodas : produtos;
  // `soUm` gives nothing for none and for several alike, so two products of the same name also end
  // in a question.
  return soUm(comTodas) ?? soUm(entre.filter(({ nome }) => simples(nome) === simples(termo))) ?? null;
}

const simples = (texto: string): string => semAcentos(texto).replace(/\s+/g, ' ').trim();

/**
 * Left in, "de" would score on nearly any name and make strangers look alike.
 */
const PALAVRAS_VAZIAS = conjunto('de da do das dos a o as os e na no com');
/**
 * Number and unit are joined so that "2 litros", "2 lts" and "2L" become one word, "2l", and a
 * bare "2" or "l" does not match by chance.
 */
const MEDIDAS: [RegExp, string][] = [
  [/(\d)\s*(?:litros?|lts?|l)\b/g, '$1l'],
  [/(\d)\s*(?:mililitros?|ml)\b/g, '$1ml'],
  [/(\d)\s*(?:quilos?|kgs?)\b/g, '$1kg'],
];

/** "Coca-Cola 2 litros" is "coca", "cola", "2l". */
export function palavrasDoNome(texto: string): string[] {
  // Has to happen before the splitting, which would part the number from its unit.
  const comMedidas = MEDIDAS.reduce(
    (escrito, [medida, junta]) => escrito.replace(medida, junta),
    simples(texto),
  );
  return comMedidas.split(/[^a-z0-9]+/).filter((palavra) => palavra !== '' && !PALAVRAS_VAZIAS.has(palavra));
}

/** How many of the spoken words the name holds, whole or as the beginning of one. */
function pontos(nome: string, ditas: readonly string[]): number {
  const palavras = palavrasDoNome(nome);
  // Counts spoken words, not words of the name: what nobody said, like "cola" after "coca", costs
  // nothing. The full count is therefore the length of `ditas`.
  return ditas.filter((dita) => palavras.some((palavra) => ehOuComeca(palavra, dita))).length;
}
