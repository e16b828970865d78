import { comLimite } from '../base/prazo.ts';
import { dicaDoCatalogo } from '../whatsapp/produtos/marcasDoCatalogo.ts';
import { PALAVRAS_DA_DICA } from './destinos.ts';
import { paraLerEmVoz } from './dinheiroFalado.ts';
import { criarAVezDaFala, type Vez } from './vezDaFala.ts';
import type { criarVozNoPrograma, Entendido } from './voz.ts';

const OLHANDO_OS_ARQUIVOS_MS = 5000;

/** What turns a recording into words on this computer. */
export interface Ouvido {
  pronto(): boolean;
  /** Downloads what it lacks, and answers whether it has all; a try that failed lately is not repeated. */
  preparar(): Promise<boolean>;
  /** Null when nothing was said that anybody should act on. */
  ouvir(gravacao: Uint8Array, dica: string): Promise<string | null>;
}

interface Opcoes {
  voz: ReturnType<typeof criarVozNoPrograma>;
  ouvido: Ouvido;
  /** Read at every use: the shop may change them. */
  lerIA(): { nomeDaIA: string; generoDaIA: 'masculina' | 'feminina' };
}

export interface RespostaDaVoz {
  fase: 'feito' | 'vazio' | 'preparando' | 'naoOuvi' | 'ignorada' | 'cancelada' | 'erro';
  resposta: string;
  /** Neither shown nor spoken. */
  silencio: boolean;
  ouvido?: string;
  comando?: Entendido['comando'];
  /** The reply as it is read aloud, and by which kind of voice. */
  paraLer: string;
  genero: 'masculina' | 'feminina';
}

type Ouvida = Omit<RespostaDaVoz, 'paraLer' | 'genero'>;

const emSilencio = (fase: Ouvida['fase']): Ouvida => ({ fase, resposta: '', silencio: true });
const dizer = (fase: Ouvida['fase'], resposta: string): Ouvida => ({ fase, resposta, silencio: false });

/** What the microphone on the tab bar asks of the program. */
export function atenderOMicrofone({ voz, ouvido, lerIA }: Opcoes) {
  const vezes = criarAVezDaFala();

  async function ouvirEFazer(gravacao: Uint8Array, exigeChamado: boolean, vez: Vez): Promise<Ouvida> {
    if (gravacao.length === 0) return dizer('vazio', 'Não chegou som nenhum. Confira o microfone.');
    // After the first time it only has to look at what is there.
    const pronto =
      ouvido.pronto() || (await comLimite(ouvido.preparar(), OLHANDO_OS_ARQUIVOS_MS).catch(() => null));
    if (pronto !== true) {
      return dizer(
        'preparando',
        'Estou preparando o ouvido pela primeira vez (276 MB). Tente de novo em alguns minutos.',
      );
    }
    const catalogo = await voz.lerCatalogo();
    const dica = `${lerIA().nomeDaIA} ${PALAVRAS_DA_DICA} ${dicaDoCatalogo(catalogo)}`.trim();
    const dita = await ouvido.ouvir(gravacao, dica);
    if (!dita) {
      return exigeChamado
        ? emSilencio('naoOuvi')
        : dizer('naoOuvi', 'Não consegui ouvir. Fale de novo, perto do microfone.');
    }
    // A customer's talk stops nothing that the shopkeeper asked for.
    if (exigeChamado && !voz.ehChamado(dita)) return { ...emSilencio('ignorada'), ouvido: dita };
    vez.aceita();
    if (vez.cancelada()) return emSilencio('cancelada');
    const { comando, resposta } = await voz.entenderEFazer(dita, { exigeChamado, catalogo });
    return { ...dizer('feito', resposta), ouvido: dita, comando };
  }

  return {
    /** While the microphone is always open, only who calls the assistant by name is heard. */
    async comando(gravacao: Uint8Array, { exigeChamado = false } = {}): Promise<RespostaDaVoz> {
      const vez = vezes.nova();
      const feita = await ouvirEFazer(gravacao, exigeChamado, vez).catch(() =>
        dizer('erro', 'Não consegui ouvir agora.'),
      );
      const resposta = vez.cancelada() ? emSilencio('cancelada') : feita;
      return { ...resposta, paraLer: paraLerEmVoz(resposta.resposta), genero: lerIA().generoDaIA };
    },
    /** What is under way ends, or at least says nothing more. */
    cancelar: (): void => vezes.cancelarTudo(),
  };
}
