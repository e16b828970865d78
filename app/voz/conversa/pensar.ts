import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { MaosDaConversa } from '../maos/maos.ts';
import type { ActionOutcome, Leitura, VoiceAction } from '../maos/tipos.ts';
import type { TillProduct } from '../tipos.ts';
import { LEITURAS } from './acoes.ts';
import { noCarrinho } from './conferir/dinheiro.ts';
import { semOQueNaoFoiDito } from './conferir/ditos.ts';
import { conferirInteira } from './conferir/inteira.ts';
import { lerResposta } from './conferir/resposta.ts';
import { foiChamada } from './memoria.ts';
import { montarPedido } from './pedido.ts';
import type {
  FalaParaAIA,
  NumberedCatalogue,
  ReadRound,
  RememberedUtterance,
  RespostaDaIA,
  TillSituation,
  VoiceTurnReply,
} from './tipos.ts';

/** The question itself, and twice what has to be read for it. */
const RODADAS = 3;
/** In less time no model answers. */
const MENOR_PRAZO_MS = 500;

/** What thinks. Its key stays with it. */
export interface IaDaVoz {
  /** The shop has a key that may work. */
  temChave(): boolean;
  lerNome(): { nomeDaIA: string };
  /** Empty while nobody has given it. */
  nomeDaLoja(): string;
  perguntar(
    pergunta: ReturnType<typeof montarPedido>,
    prazoMs: number,
  ): Promise<{ ok: true; texto: string } | { ok: false }>;
}

/** One utterance, and the shop at that moment. */
export interface Turno {
  fala: FalaParaAIA;
  inicio: number;
  /** Until nobody waits any longer, in ms. */
  resta(): number;
  historico: readonly RememberedUtterance[];
  situacao: TillSituation;
  catalogo: readonly TillProduct[];
  numerado: NumberedCatalogue;
  nomeDaIA: string;
  nomeDaLoja: string;
}

export interface Pensado {
  fase: 'pensado';
  lida: VoiceTurnReply;
  /** What the shop's books said on the way. */
  consultados: string[];
}

interface Opcoes {
  perguntar: IaDaVoz['perguntar'];
  ler: MaosDaConversa['fazerAcoes'];
}

export const ehLeitura = (acao: VoiceAction): acao is Leitura => LEITURAS.some((tipo) => tipo === acao.tipo);

/** Asks until the AI knows enough to answer. Null when it gives nothing that can be used. */
export async function pensar(
  turno: Turno,
  { perguntar, ler }: Opcoes,
): Promise<Pensado | RespostaDaIA | null> {
  const { fala, historico, numerado, inicio, resta, nomeDaIA } = turno;
  const rodadas: ReadRound[] = [];
  const consultados: string[] = [];
  // Of a written phrase nobody has to say what it was.
  let ouvido = fala.audio ? '' : (fala.frase ?? '').trim();
  while (resta() >= MENOR_PRAZO_MS) {
    const agora = new Date(inicio);
    const resposta = await perguntar(montarPedido({ ...turno, agora, rodadas }), resta());
    const crua = resposta.ok ? lerResposta(resposta.texto, numerado) : null;
    if (!resposta.ok || !crua) return null;
    // The first hearing counts: what was read since then, names that anybody may have, could be taken for speech.
    ouvido ||= crua.ouvi;
    const lida = semOQueNaoFoiDito({ ...crua, ouvi: ouvido }, historico, noCarrinho(turno.situacao));

    if (rodadas.length === 0) {
      const chamada = !fala.exigeChamado || foiChamada(ouvido, { nomeDaIA, historico, agora: inicio });
      // A customer's talk stops nothing that the shopkeeper asked for.
      if (!chamada) return { fase: 'ignorada', ouvido };
      if (ouvido) fala.aceita();
    }
    if (fala.cancelada()) return { fase: 'cancelada', ouvido };

    const leituras = lida.acoes.filter(ehLeitura);
    if (leituras.length === 0 || rodadas.length === RODADAS - 1) {
      // It would still rather read than answer.
      const semResposta = leituras.length > 0 && leituras.length === lida.acoes.length && !lida.fala;
      return semResposta ? null : { fase: 'pensado', lida: conferirInteira(lida, turno), consultados };
    }
    const lidas = await comLimite(ler(leituras, turno), resta());
    if (lidas === PRAZO_ESTOURADO) return null;
    // The prices of a search are in the list, and its term would prove what the AI itself wrote.
    consultados.push(
      ...lidas.filter((_, lugar) => leituras[lugar]?.tipo === 'consultar').map(({ texto }) => texto),
    );
    rodadas.push({ cru: resposta.texto, resultados: leituras.map(emLinha(lidas)).join('\n') });
  }
  return null;
}

const emLinha =
  (lidas: readonly ActionOutcome[]) =>
  (leitura: Leitura, lugar: number): string => {
    const pedida =
      leitura.tipo === 'procurar'
        ? `procurar "${leitura.termo}"`
        : `${leitura.assunto} ${leitura.nome}`.trim();
    // A line break in a name would begin a line of its own.
    return `- ${pedida}: ${lidas[lugar]?.texto || 'não consegui ler'}`.replace(/\s+/g, ' ');
  };
