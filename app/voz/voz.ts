import { criarFilas } from '../base/filas.ts';
import { JS_DO_CATALOGO } from './caixa/leituras.ts';
import { criarConversaDaVoz } from './conversa/conversa.ts';
import { criarMaosDaConversa } from './conversa/maos/maos.ts';
import type { IaDaVoz } from './conversa/pensar.ts';
import type { FalaParaAIA, RespostaDaIA } from './conversa/tipos.ts';
import { type Feito, fazer } from './fazer/fazer.ts';
import { lerNoCaixa, type Mundo, type ProgramBridge, TerminandoNaTela } from './fazer/programa.ts';
import { escolhaDaTela } from './fazer/telas.ts';
import { perguntarAoCaixa } from './loja/perguntarAoCaixa.ts';
import { perguntaDaLoja, type ShopQuestion } from './loja/perguntas.ts';
import { comNomesInteiros } from './nomesInteiros.ts';
import { comOPesoConfirmado } from './opcoes.ts';
import { type CabecaDaVoz, entenderFrase } from './reescrita/entender.ts';
import { respostaDaConfirmacao, respostaDaDuvida } from './respostas.ts';
import type { DuvidaDoCarrinho, PendingQuestion, TillProduct, VoiceCommand } from './tipos.ts';

const VALIDADE_DA_PERGUNTA = 90_000;

interface Opcoes {
  programa: ProgramBridge;
  /** The phrase without the name of the assistant at its beginning. */
  semOChamado(frase: string): string;
  cabeca?: CabecaDaVoz;
  /** Leads where the shop has a key. */
  ia?: IaDaVoz;
  agora?: () => number;
}

export type Entendido =
  /** `entendi`: how the AI had put it. */
  | (Feito & { entendi?: string })
  /** Called by name and nothing else, not spoken to at all, or called off. */
  | { comando: { tipo: 'chamado' | 'ignorada' }; resposta: string }
  | { comando: { tipo: 'pergunta'; pergunta: ShopQuestion }; resposta: string }
  /** The AI led; it may have had nothing to say. */
  | { comando: { tipo: 'conversa' | Exclude<RespostaDaIA['fase'], 'feito'> }; resposta: string };

interface ComoEntender extends Partial<Pick<FalaParaAIA, 'exigeChamado' | 'cancelada'>> {
  /** Read from the till when it is missing. */
  catalogo?: readonly TillProduct[];
  /** The AI was asked already. */
  semConversa?: boolean;
}

/** From a sentence to what is done at the till, and the sentence that answers it. */
export function criarVozNoPrograma({ programa, semOChamado, cabeca, ia, agora = Date.now }: Opcoes) {
  let pendente: PendingQuestion | null = null;
  const perguntar: Mundo['perguntar'] = (pergunta) => {
    pendente = { ...pergunta, quando: agora() };
  };

  const filas = criarFilas();
  /** What two sentences ask for does not mix, and a page that still works is given nothing new. */
  const umDeCadaVez = <T>(trabalho: () => Promise<T>): Promise<T> => filas('caixa', trabalho);

  /** A question is answered by the very next phrase or by none. */
  function tirarAPergunta(): PendingQuestion | null {
    const pergunta = pendente;
    pendente = null;
    return pergunta && agora() - pergunta.quando <= VALIDADE_DA_PERGUNTA ? pergunta : null;
  }

  async function obedecer(comando: VoiceCommand, mundo: Mundo): Promise<Feito> {
    try {
      const feito = await fazer(comando, mundo);
      const { corrigiu = [] } = comando;
      if (comando.tipo === 'confirmar' || corrigiu.length === 0) return feito;
      const marcas = corrigiu.map((marca) => marca.charAt(0).toUpperCase() + marca.slice(1));
      return { ...feito, resposta: `Entendi ${marcas.join(' e ')}. ${feito.resposta}` };
    } catch (erro) {
      const resposta = erro instanceof TerminandoNaTela ? erro.message : 'Não consegui fazer agora.';
      return { comando, resposta };
    }
  }

  /** Empty while the till's page is not there. */
  const lerCatalogo = async (): Promise<readonly TillProduct[]> =>
    (await lerNoCaixa<TillProduct[]>(programa, JS_DO_CATALOGO).catch(() => null)) ?? [];

  const ehChamado = (dita: string): boolean => semOChamado(dita) !== dita.normalize().trim();

  const maos = criarMaosDaConversa({ programa, perguntar });
  const conversa = ia && criarConversaDaVoz({ ia, lerCatalogo, maos, umDeCadaVez, agora });

  return {
    conversa,
    lerCatalogo,
    /** It begins with the assistant's name. */
    ehChamado,

    async entenderEFazer(
      dita: string,
      { exigeChamado = false, catalogo, cancelada = () => false, semConversa = false }: ComoEntender = {},
    ): Promise<Entendido> {
      const paraAIA = { frase: dita, exigeChamado, cancelada, aceita() {} };
      const dela = semConversa || !dita.trim() ? null : await conversa?.conversar(paraAIA);
      if (dela?.fase === 'feito') return { comando: { tipo: 'conversa' }, resposta: dela.resposta };
      if (dela) return { comando: { tipo: dela.fase }, resposta: '' };

      if (exigeChamado && !ehChamado(dita)) return { comando: { tipo: 'ignorada' }, resposta: '' };
      const frase = semOChamado(dita);
      if (frase === '' && ehChamado(dita)) return { comando: { tipo: 'chamado' }, resposta: 'Pode falar.' };

      const daLoja = perguntaDaLoja(frase);
      if (daLoja) {
        // A slow answer does not take the place of a newer one on the screen.
        return umDeCadaVez(async () =>
          cancelada()
            ? { comando: { tipo: 'ignorada' }, resposta: '' }
            : {
                comando: { tipo: 'pergunta', pergunta: daLoja },
                resposta: await perguntarAoCaixa(daLoja, programa),
              },
        );
      }

      const mundo: Mundo = {
        programa,
        catalogo: comNomesInteiros(catalogo ?? (await lerCatalogo())),
        perguntar,
      };
      const pergunta = tirarAPergunta();
      const resposta = pergunta && respostaDaPergunta(frase, pergunta, mundo.catalogo);
      const { comando: entendido, entendi } = resposta
        ? { comando: resposta }
        : await entenderFrase(frase, { catalogo: mundo.catalogo, cabeca });
      const comando =
        resposta && pergunta?.tipo === 'confirmar' ? resposta : comOPesoConfirmado(entendido, mundo.catalogo);
      return umDeCadaVez(async () => {
        if (cancelada()) return { comando: { tipo: 'ignorada' }, resposta: '' };
        if (comando.tipo === 'confirmar') mundo.perguntar({ tipo: 'confirmar', comando: comando.comando });
        if (comando.tipo === 'duvida') {
          // Fewer are left to choose from: it is still what leaves the cart, or what comes in its place.
          const doCarrinho =
            resposta && (pergunta?.tipo === 'duvidaTirar' || pergunta?.tipo === 'duvidaEntrar')
              ? pergunta
              : null;
          const { escolhas, oferecidas } = comando;
          mundo.perguntar(doCarrinho ? { ...doCarrinho, escolhas, oferecidas } : comando);
        }
        return { ...(await obedecer(comando, mundo)), ...(entendi && { entendi }) };
      });
    },
  };
}

function respostaDaPergunta(
  frase: string,
  pergunta: PendingQuestion,
  catalogo: readonly TillProduct[],
): VoiceCommand | null {
  switch (pergunta.tipo) {
    case 'confirmar':
      return respostaDaConfirmacao(frase, pergunta);
    case 'duvidaIr':
      return escolhaDaTela(frase, pergunta.opcoes);
    case 'duvidaTirar': {
      const escolhida = respostaDaDuvida(frase, pergunta);
      const [linha] = escolhida?.tipo === 'carrinho' ? escolhida.itens : [];
      return linha ? comALinha(pergunta, linha.id) : escolhida;
    }
    case 'duvidaEntrar': {
      const escolhida = respostaDaDuvida(frase, pergunta, catalogo);
      const [produto] = escolhida?.tipo === 'carrinho' ? escolhida.itens : [];
      return produto
        ? {
            tipo: 'trocar',
            sai: pergunta.sai.nome,
            entra: produto.nome,
            codigo: pergunta.sai.id,
            produto: produto.id,
            ...(pergunta.trocados && { quantidade: pergunta.trocados }),
          }
        : escolhida;
    }
    default:
      return respostaDaDuvida(frase, pergunta, catalogo);
  }
}

const comALinha = ({ termo, quantidade, entra, ficam }: DuvidaDoCarrinho, codigo: string): VoiceCommand =>
  entra === undefined
    ? { tipo: 'tirar', termo, quantidade, codigo, ...(ficam && { ficam }) }
    : { tipo: 'trocar', sai: termo, entra, codigo, ...(quantidade && { quantidade }) };
