import { setImmediate as darVez } from 'node:timers/promises';
import { criarFilas } from '../base/filas.ts';
import { lerBalcao } from '../lingua/lerBalcao.ts';
import { prepararProcura } from '../produtos/procura/indice.ts';
import { criarPrateleira, type Prateleira } from './balcao/coisas/prateleira.ts';
import { ehSoPergunta, type NoBalcao } from './balcao/decidir.ts';
import { entender } from './balcao/entender.ts';
import { type Lembrado, lembrar, NADA_DITO, noBalcao } from './balcao/lembrado.ts';
import { NAO_ENTENDI, type Ordem } from './balcao/ordem.ts';
import { comoSeLe, type Pergunta } from './balcao/pergunta.ts';
import { JS_DA_SITUACAO, JS_DO_CATALOGO } from './caixa/leituras.ts';
import { criarConversaDaVoz } from './conversa/conversa.ts';
import { ehLeitura, type IaDaVoz } from './conversa/pensar.ts';
import type { FalaParaAIA, RespostaDaIA, TillSituation } from './conversa/tipos.ts';
import { criarMaosDaConversa } from './maos/maos.ts';
import { lerNoCaixa, type Mundo, type ProgramBridge } from './maos/programa.ts';
import { nomeInteiro } from './nomesInteiros.ts';
import { type CabecaDaVoz, foiOuvido, reescrever } from './reescrita/entender.ts';
import type { TillProduct } from './tipos.ts';

/** What was asked is answered, and what was done is taken back, soon or never: another customer may buy the same. */
const VALIDADE = 90_000;

interface Opcoes {
  programa: ProgramBridge;
  /** The phrase without the name of the assistant at its beginning. */
  semOChamado(frase: string): string;
  cabeca?: CabecaDaVoz;
  /** Leads where the shop has a key. */
  ia?: IaDaVoz;
  agora?: () => number;
}

interface Entendido {
  /**
   * `ordem`: understood, and done as far as it could be. Else it was the assistant's name and nothing more, was not for
   * it, or was called off; or the AI led, which may have had nothing to say.
   */
  fase: 'ordem' | 'chamado' | 'conversa' | Exclude<RespostaDaIA['fase'], 'feito'>;
  resposta: string;
  /** How the AI had put it. */
  entendi?: string;
  /** Written, and not read aloud. */
  soMostra?: true;
}

interface ComoEntender extends Partial<Pick<FalaParaAIA, 'exigeChamado' | 'cancelada'>> {
  /** Read from the till when it is missing. */
  catalogo?: readonly TillProduct[];
  /** The AI was asked already. */
  semConversa?: boolean;
}

/** From a sentence to what is done at the till, and the sentence that answers it. */
export function criarVozNoPrograma({ programa, semOChamado, cabeca, ia, agora = Date.now }: Opcoes) {
  let pendente: { pergunta: Pergunta; quando: number } | null = null;
  const aindaVale = ({ quando }: { quando: number }) => agora() - quando <= VALIDADE;
  const perguntar: Mundo['perguntar'] = (pergunta) => {
    pendente = { pergunta, quando: agora() };
  };

  const filas = criarFilas();
  /** What two sentences ask for does not mix, and a page that still works is given nothing new. */
  const umDeCadaVez = <T>(trabalho: () => Promise<T>): Promise<T> => filas('caixa', trabalho);

  /** Empty while the till's page is not there. */
  const lerCatalogo = async (): Promise<readonly TillProduct[]> =>
    (await lerNoCaixa<TillProduct[]>(programa, JS_DO_CATALOGO).catch(() => null)) ?? [];
  const arrumar = criarPrateleira();
  /** By the products that they are for: another name or price makes another list of them. */
  const preparos = new WeakMap<Prateleira['aVenda'], Promise<void>>();
  async function lerAntes(aVenda: Prateleira['aVenda']): Promise<void> {
    await prepararProcura(aVenda);
    // Opens all that has been learnt; without products that takes no longer in a large shop.
    entender('oi', noBalcao(criarPrateleira()([]), []), null);
  }
  let lembrado = { dito: NADA_DITO, quando: 0, mudou: 0 };
  /** Questions and noise in between keep no change alive. */
  function oQueSeLembra(): Lembrado {
    const { dito, quando, mudou } = lembrado;
    if (!aindaVale({ quando })) return NADA_DITO;
    return aindaVale({ quando: mudou }) ? dito : { ...dito, mudou: [] };
  }

  /** The lines of the sale on the screen. */
  async function lerLinhas() {
    const situacao = await lerNoCaixa<TillSituation>(programa, JS_DA_SITUACAO).catch(() => null);
    const itens = situacao && !situacao.semCaixa ? situacao.carrinho.itens : [];
    return itens.map(({ codigo, nome, quantidade }) => ({ id: codigo, nome: nomeInteiro(nome), quantidade }));
  }

  const ehChamado = (dita: string): boolean => semOChamado(dita) !== dita.normalize().trim();

  const maos = criarMaosDaConversa({ programa, perguntar });
  /** What the AI does comes after all that the till has asked and done by itself. */
  const maosDaIA: typeof maos = {
    ...maos,
    fazerAcoes(acoes, contexto) {
      if (!acoes.every(ehLeitura)) {
        pendente = null;
        lembrado.dito = NADA_DITO;
      }
      return maos.fazerAcoes(acoes, contexto);
    },
  };
  const conversa = ia && criarConversaDaVoz({ ia, lerCatalogo, maos: maosDaIA, umDeCadaVez, agora });

  async function cumprir(
    ordem: Ordem,
    { prateleira, linhas }: NoBalcao,
  ): Promise<Pick<Entendido, 'resposta' | 'soMostra'>> {
    const { acoes, falas, pergunta } = ordem;
    const feitas = await maos.fazerAcoes(acoes, {
      catalogo: prateleira.produtos,
      numerado: { porId: new Map() },
    });
    if (pergunta) perguntar(pergunta);
    const antes = oQueSeLembra();
    const dito = lembrar(antes, ordem, linhas);
    lembrado = { dito, quando: agora(), mudou: dito.mudou === antes.mudou ? lembrado.mudou : agora() };
    return {
      resposta: [...feitas.map(({ texto }) => texto), ...falas].filter(Boolean).join(' '),
      ...(feitas.some(({ soMostra }) => soMostra) && { soMostra: true }),
    };
  }

  return {
    conversa,
    lerCatalogo,
    /** It begins with the assistant's name. */
    ehChamado,

    /** Reads what a sentence is understood with, as far as it has changed, while the ear still listens to it. */
    async preparar(catalogo: readonly TillProduct[]): Promise<void> {
      // The recording leaves for the ear first.
      await darVez();
      const { aVenda } = arrumar(catalogo);
      const preparo = preparos.get(aVenda) ?? lerAntes(aVenda);
      preparos.set(aVenda, preparo);
      await preparo;
    },

    async entenderEFazer(
      dita: string,
      { exigeChamado = false, catalogo, cancelada = () => false, semConversa = false }: ComoEntender = {},
    ): Promise<Entendido> {
      const paraAIA = { frase: dita, exigeChamado, cancelada, aceita() {} };
      const dela = semConversa || !dita.trim() ? null : await conversa?.conversar(paraAIA);
      if (dela?.fase === 'feito') return { fase: 'conversa', resposta: dela.resposta };
      if (dela) return { fase: dela.fase, resposta: '' };

      if (exigeChamado && !ehChamado(dita)) return { fase: 'ignorada', resposta: '' };
      const frase = semOChamado(dita);
      if (frase === '' && ehChamado(dita)) return { fase: 'chamado', resposta: 'Pode falar.' };

      const prateleira = arrumar(catalogo ?? (await lerCatalogo()));
      // What is half read would be read again from its beginning. Whatever failed is tried again by the sentence itself.
      await preparos.get(prateleira.aVenda)?.catch(() => {});
      const valida = pendente && aindaVale(pendente) ? pendente.pergunta : null;
      const balcao = noBalcao(prateleira, await lerLinhas(), oQueSeLembra());
      let entendi: string | undefined;
      let ordem = entender(frase, balcao, valida);
      if (ordem.falas[0] === NAO_ENTENDI) {
        const reescrita = await reescrever(frase, cabeca);
        const [relida] = reescrita ? lerBalcao(reescrita, comoSeLe(valida), prateleira.palavras) : [];
        if (reescrita && relida && foiOuvido(relida.atos, frase)) {
          ordem = entender(reescrita, balcao, valida);
          entendi = reescrita;
        }
      }
      // A question is answered by the very next order or by none. Whoever asks something in between still waits.
      if (!ehSoPergunta(ordem)) pendente = null;
      return umDeCadaVez(async () =>
        cancelada()
          ? { fase: 'cancelada', resposta: '' }
          : {
              fase: 'ordem',
              ...(await cumprir(ordem, balcao)),
              ...(entendi && { entendi }),
            },
      );
    },
  };
}
