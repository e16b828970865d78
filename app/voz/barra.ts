import { DISCO_CHEIO } from '../base/arquivos.ts';
import { comLimite } from '../base/prazo.ts';
import type { EarlyAnswer, Genero, RespostaDaVoz, SpeechChunk } from '../paginas/abas/contrato.ts';
import { dicaDoCatalogo } from '../produtos/marcasDoCatalogo.ts';
import type { ConversaDaVoz, FalaParaAIA, RespostaDaIA } from './conversa/tipos.ts';
import { PALAVRAS_DA_DICA } from './destinos.ts';
import { paraLerEmVoz } from './dinheiroFalado.ts';
import { type Boca, criarFalaDaBarra, type EscolhaDaVoz } from './falaDaBarra.ts';
import { criarAVezDaFala } from './vezDaFala.ts';
import type { criarVozNoPrograma } from './voz.ts';

const OLHANDO_OS_ARQUIVOS_MS = 5000;

/** What turns a recording into words on this computer. */
export interface Ouvido {
  pronto(): boolean;
  /** Downloads what it lacks, and answers whether it has all; a try that failed lately is not repeated. */
  preparar(): Promise<boolean>;
  /** Of the last try, and how long nothing is tried again, in ms; null when that is over. */
  falha(): { motivo: string; espera: number } | null;
  /** Null when nothing was said that anybody should act on. */
  ouvir(gravacao: Uint8Array, dica: string): Promise<string | null>;
}

/** The AI as the shop calls and hears it. */
export interface QuemResponde extends EscolhaDaVoz {
  nomeDaIA: string;
  generoDaIA: Genero;
}

interface Opcoes {
  voz: ReturnType<typeof criarVozNoPrograma>;
  ouvido: Ouvido;
  /** Leads where the shop has a key. */
  conversa?: ConversaDaVoz | undefined;
  boca?: Boca | undefined;
  /** Read at every use: the shop may change it. */
  lerIA(): QuemResponde;
  aoJaVaiFalar(adiantada: EarlyAnswer): void;
  aoSom(som: SpeechChunk): void;
}

/** What became of a sentence, before it is put into words for the page. */
interface Ouvida extends Omit<RespostaDaVoz, 'paraLer' | 'genero' | 'continuaAdiantada' | 'resto'> {
  /** The beginning of the reply, when it was said while its actions ran. */
  jaFalado?: string;
  soMostra?: true;
}

const emSilencio = (fase: Ouvida['fase']): Ouvida => ({ fase, resposta: '', silencio: true });
const dizer = (fase: Ouvida['fase'], resposta: string): Ouvida => ({ fase, resposta, silencio: false });

/** What the microphone on the tab bar asks of the program. */
export function atenderOMicrofone(opcoes: Opcoes) {
  const { voz, ouvido, conversa, boca, lerIA, aoJaVaiFalar, aoSom } = opcoes;
  const vezes = criarAVezDaFala();
  const fala = criarFalaDaBarra({ boca, lerEscolha: lerIA, aoSom });

  async function ouvirEFazer(gravacao: Uint8Array, pedida: FalaParaAIA): Promise<Ouvida> {
    if (gravacao.length === 0) return dizer('vazio', 'Não chegou som nenhum. Confira o microfone.');
    if (conversa?.pronta()) {
      fala.aquecer();
      const respondida = await conversa.conversar(pedida);
      if (respondida) return daConversa(respondida);
    }
    return pelasRegras(gravacao, pedida);
  }

  /** The program's own ear and rules: no key, no internet, or no answer of the AI that could be used. */
  async function pelasRegras(
    gravacao: Uint8Array,
    { exigeChamado, aceita, cancelada }: FalaParaAIA,
  ): Promise<Ouvida> {
    // After the first time it only has to look at what is there.
    const pronto =
      ouvido.pronto() || (await comLimite(ouvido.preparar(), OLHANDO_OS_ARQUIVOS_MS).catch(() => null));
    if (pronto !== true) return dizer('preparando', fraseDoOuvido(ouvido.falha()));
    const catalogo = await voz.lerCatalogo();
    // The ear takes one recording at a time, and somebody may wait behind this one.
    if (cancelada()) return emSilencio('cancelada');
    const dica = `${lerIA().nomeDaIA} ${PALAVRAS_DA_DICA} ${dicaDoCatalogo(catalogo)}`.trim();
    const ouvindo = ouvido.ouvir(gravacao, dica);
    voz.preparar(catalogo).catch(() => {});
    const dita = await ouvindo;
    if (!dita) {
      return exigeChamado
        ? emSilencio('naoOuvi')
        : dizer('naoOuvi', 'Não consegui ouvir. Fale de novo, perto do microfone.');
    }
    // A customer's talk stops nothing that the shopkeeper asked for.
    if (exigeChamado && !voz.ehChamado(dita)) return { ...emSilencio('ignorada'), ouvido: dita };
    aceita();
    if (cancelada()) return emSilencio('cancelada');
    const { resposta, entendi, soMostra } = await voz.entenderEFazer(dita, {
      exigeChamado,
      catalogo,
      cancelada,
      semConversa: true,
    });
    return {
      ...dizer('feito', resposta),
      ...(entendi && { entendi }),
      ...(soMostra && { soMostra }),
      ouvido: dita,
    };
  }

  /** In its form for the page: written, read aloud, and what is left to say after an early answer. */
  function paraABarra({ jaFalado, soMostra, ...feita }: Ouvida, exigeChamado: boolean): RespostaDaVoz {
    const { fase, resposta } = feita;
    const continua = jaFalado !== undefined && resposta.startsWith(jaFalado);
    return {
      ...feita,
      // While the microphone is always open, nobody is told aloud what became of a customer's talk.
      paraLer: soMostra || (exigeChamado && fase !== 'feito') ? '' : paraLerEmVoz(resposta),
      genero: lerIA().generoDaIA,
      ...(jaFalado !== undefined && {
        continuaAdiantada: continua,
        resto: continua ? paraLerEmVoz(resposta.slice(jaFalado.length)) : '',
      }),
    };
  }

  return {
    /** While the microphone is always open, only who speaks to the assistant is heard. */
    async comando(
      gravacao: Uint8Array,
      tipo: string,
      { exigeChamado, pedido }: { exigeChamado: boolean; pedido: number },
    ): Promise<RespostaDaVoz> {
      const vez = vezes.nova();
      const feita = await ouvirEFazer(gravacao, {
        audio: { base64: Buffer.from(gravacao).toString('base64'), mime: recipienteDe(tipo) },
        exigeChamado,
        ...vez,
        jaPodeFalar(texto) {
          if (vez.cancelada()) return;
          aoJaVaiFalar({ pedido, texto, paraLer: paraLerEmVoz(texto), genero: lerIA().generoDaIA });
        },
      }).catch(() => dizer('erro', 'Não consegui ouvir agora.'));
      return paraABarra(vez.cancelada() ? emSilencio('cancelada') : feita, exigeChamado);
    },
    /** What is under way ends, or at least says nothing more. */
    cancelar(): void {
      vezes.cancelarTudo();
      fala.calar();
    },
    falar: fala.falar,
    calar: fala.calar,
  };
}

/** Without the codec. The bar's page records WebM unless it says otherwise. */
const recipienteDe = (tipo: string): string =>
  /^(audio\/[a-z\d.+-]+)(?:;\s*codecs=[a-z\d.,-]+)?$/i.exec(tipo)?.[1] ?? 'audio/webm';

function daConversa(respondida: RespostaDaIA): Ouvida {
  const { fase, ouvido } = respondida;
  if (fase !== 'feito') return { ...emSilencio(fase), ouvido };
  const { resposta, jaFalado } = respondida;
  return { ...dizer(fase, resposta), ouvido, conversa: true, ...(jaFalado && { jaFalado }) };
}

function fraseDoOuvido(falha: ReturnType<Ouvido['falha']>): string {
  if (!falha) {
    return 'Estou preparando o ouvido pela primeira vez (276 MB). Tente de novo em alguns minutos.';
  }
  const porque = falha.motivo === DISCO_CHEIO ? `: ${DISCO_CHEIO}. Libere espaço` : '. Confira a internet';
  const minutos = Math.ceil(falha.espera / 60_000);
  return `Não consegui baixar o ouvido${porque} e tente de novo em ${minutos} ${minutos === 1 ? 'minuto' : 'minutos'}.`;
}
