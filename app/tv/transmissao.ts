import { EventEmitter } from 'node:events';
import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import { codigoDe, mensagemDe } from '../base/resposta.ts';
import type { CastTarget, TransmissionState, TvDaVez } from '../paginas/encarte/contrato.ts';
import { type CastSession, transmitir as transmitirCast } from './cast.ts';
import * as dlna from './dlna.ts';
import { type CastDevice, procurarChromecasts } from './mdns.ts';
import { type Busca, enderecoParaATv } from './rede.ts';
import { MS_ENTRE_CONFERENCIAS, vigiar } from './repeticao.ts';
import { abrirServidor, type VideoServer } from './servidorDoVideo.ts';
import { tocar } from './tocarNaTv.ts';

type Aparelho = dlna.DlnaDevice | CastDevice;

/** Why a video did not get onto the television, in the shopkeeper's words. */
export class FalhaDaTransmissao extends Error {
  /** It never came to this computer for the video: something on the way may keep it out. */
  readonly naoBuscou: boolean;
  constructor(motivo: string, naoBuscou = false) {
    super(motivo);
    this.naoBuscou = naoBuscou;
  }
}

interface Emissao {
  tv: Aparelho;
  servidor: VideoServer;
  sessao?: CastSession;
}

const MAIOR_MOTIVO = 300;
const MAIS_CONHECIDOS = 500;
/** With a network that lets it through, every television has come within half a second. */
const MS_DA_BUSCA = 5000;
const VOLTAS_CARREGANDO = 6;

interface Opcoes extends Busca {
  msDaBusca?: number;
  msEntreConferencias?: number;
  /** By which of its addresses a television reaches this computer. */
  endereco?: (ipDaTv: string) => string | null;
}

export type CastingController = ReturnType<typeof criarTransmissao>;

/** The offers' video on one television of the shop's network, in a loop until somebody stops it. */
export function criarTransmissao(opcoes: Opcoes = {}) {
  const {
    msDaBusca = MS_DA_BUSCA,
    msEntreConferencias = MS_ENTRE_CONFERENCIAS,
    endereco = enderecoParaATv,
    ...busca
  } = opcoes;
  const conhecidos = new Map<string, Aparelho>();
  const eventos = new EventEmitter<{ mudou: [TransmissionState] }>();
  let situacao: TransmissionState = { estado: 'parada' };
  let atual: Emissao | undefined;
  /** Whoever transmits or stops begins a turn, and whatever still goes on for an earlier one ends. */
  let turno = new AbortController();
  let desligando: Promise<unknown> = Promise.resolve();

  function mudar(nova: TransmissionState): void {
    situacao = { ...nova, quando: Date.now() };
    eventos.emit('mudou', situacao);
  }

  async function procurar(): Promise<CastTarget[]> {
    const achados = await Promise.all([dlna.procurarTvs(busca), procurarChromecasts(busca)]);
    for (const um of achados.flat()) {
      // One that plays goes on under the address that it has now.
      const aparelho = Object.assign(conhecidos.get(um.id) ?? um, um);
      conhecidos.delete(um.id);
      conhecidos.set(um.id, aparelho);
    }
    // A television that is off is searched for all day long, and strangers may answer with new names each time.
    const outros = [...conhecidos.keys()].filter((id) => id !== atual?.tv.id);
    for (const id of outros.slice(0, -MAIS_CONHECIDOS)) conhecidos.delete(id);
    return achados.flat().map((um) => ({ ...apresentar(um), modelo: um.modelo }));
  }

  /** Answers the signal of the new turn: aborted when another one has begun meanwhile. */
  async function trocarDeTurno(): Promise<AbortSignal> {
    turno.abort();
    turno = new AbortController();
    const { signal } = turno;
    const antes = atual;
    atual = undefined;
    if (antes) desligando = desligando.then(() => desligar(antes));
    await desligando;
    if (!signal.aborted) mudar({ estado: 'parada' });
    return signal;
  }

  async function transmitir({ id, bytes, titulo }: { id: string; bytes: Uint8Array; titulo: string }) {
    const tv = conhecidos.get(id);
    if (!tv) throw new FalhaDaTransmissao('Essa TV não apareceu na procura. Procure de novo.');
    if (!ehMp4(bytes)) {
      throw new FalhaDaTransmissao('O vídeo não saiu em MP4, e a TV não toca outro formato.');
    }
    const sinal = await trocarDeTurno();
    if (sinal.aborted) return situacao;
    const daqui = endereco(tv.ip);
    if (!daqui) {
      throw new FalhaDaTransmissao('Este computador não está em nenhuma rede. Confira o wi-fi ou o cabo.');
    }
    mudar({ estado: 'ligando', tv: apresentar(tv) });
    let emissao: Emissao | undefined;
    try {
      const servidor = await abrirServidor({ video: bytes, endereco: daqui });
      emissao = { tv, servidor };
      if (sinal.aborted) {
        await servidor.fechar();
        return situacao;
      }
      atual = emissao;
      await ligar(emissao, titulo, sinal);
    } catch (erro) {
      const falha = explicar(erro, emissao?.servidor);
      if (emissao && !sinal.aborted) await desistir(emissao);
      if (sinal.aborted) return situacao;
      mudar({ estado: 'erro', tv: apresentar(tv), motivo: falha.message });
      throw falha;
    }
    if (!sinal.aborted) mudar({ estado: 'transmitindo', tv: apresentar(tv) });
    return situacao;
  }

  async function ligar(emissao: Emissao, titulo: string, sinal: AbortSignal): Promise<void> {
    const { tv, servidor } = emissao;
    const { url } = servidor;
    if (tv.tipo === 'cast') {
      const { ip, porta } = tv;
      let queda: Error | undefined;
      const aoCair = (erro: Error) => {
        queda = erro;
        if (!sinal.aborted && situacao.estado === 'transmitindo') cair(tv, 'A TV desligou ou saiu da rede.');
      };
      emissao.sessao = await transmitirCast({ ip, porta, url, titulo, sinal, aoCair });
      // Its turn may have ended in the very moment in which it was accepted.
      if (sinal.aborted) await emissao.sessao.parar();
      await esperarABusca(servidor, sinal, async () => '');
      if (queda) throw queda;
      return;
    }
    // A television that is stuck on an earlier video takes the new one and never comes for it.
    await dlna.parar(tv).catch(() => {});
    sinal.throwIfAborted();
    await tocar(tv, url, { titulo, sinal });
    await esperarABusca(servidor, sinal, () => dlna.estado(tv).catch(() => ''));
    if (sinal.aborted) return;
    vigiar({
      tv,
      estado: dlna.estado,
      parar: dlna.parar,
      tocar: () => tocar(tv, url, { titulo, sinal }),
      buscas: servidor.buscas,
      reencontrar: procurar,
      aoCair: () => cair(tv, 'A TV parou de responder (desligou ou saiu da rede).'),
      aoVoltar: () => mudar({ estado: 'transmitindo', tv: apresentar(tv) }),
      sinal,
      msEntreConferencias,
    });
  }

  /** Televisions say that they play a video which they cannot even fetch. */
  async function esperarABusca(
    { buscado }: VideoServer,
    sinal: AbortSignal,
    perguntar: () => Promise<string>,
  ): Promise<void> {
    for (let volta = 1; (await comLimite(buscado, msDaBusca)) === PRAZO_ESTOURADO; volta++) {
      sinal.throwIfAborted();
      if (volta === VOLTAS_CARREGANDO || (await perguntar()) !== 'TRANSITIONING') {
        throw new Error('a TV aceitou o vídeo, mas não começou a tocar');
      }
    }
  }

  const cair = (tv: Aparelho, motivo: string) => mudar({ estado: 'caiu', tv: apresentar(tv), motivo });

  async function desistir(emissao: Emissao): Promise<void> {
    atual = undefined;
    await emissao.servidor.fechar();
    // Nobody waits for a television that may not be there.
    desligando = desligando.then(() => desligar(emissao));
  }

  return {
    eventos,
    procurar,
    transmitir,
    situacao: () => situacao,
    async parar(): Promise<void> {
      await trocarDeTurno();
    },
  };
}

const apresentar = ({ id, nome, tipo }: Aparelho): TvDaVez => ({ id, nome, tipo });

/** A television that is off already counts as stopped. */
async function desligar({ tv, servidor, sessao }: Emissao): Promise<void> {
  const parada = tv.tipo === 'dlna' ? dlna.parar(tv) : sessao?.parar();
  await Promise.resolve(parada).catch(() => {});
  await servidor.fechar().catch(() => {});
}

/** Every MP4 file begins with a box of that name. */
const ehMp4 = (bytes: Uint8Array): boolean =>
  bytes.length > 12 && Buffer.from(bytes.subarray(4, 8)).toString('latin1') === 'ftyp';

/** What went wrong, and on which side of the network to look for it. */
function explicar(erro: unknown, servidor?: VideoServer): FalhaDaTransmissao {
  const vezes = servidor?.buscas() ?? 0;
  const base = emPalavras(erro);
  const onde =
    vezes > 0
      ? `A TV chegou a buscar o vídeo aqui (${vezes} ${vezes === 1 ? 'vez' : 'vezes'}): a rede está certa, e o que travou foi a TV com o vídeo. Tente de novo; se repetir, nos avise.`
      : 'A TV não chegou a buscar o vídeo neste aparelho: confira se os dois estão no MESMO wi-fi (e não no de visitas) e tente de novo.';
  const motivo = `${base.charAt(0).toUpperCase()}${base.slice(1)}. ${onde}`;
  return new FalhaDaTransmissao(motivo.slice(0, MAIOR_MOTIVO), vezes === 0);
}

function emPalavras(erro: unknown): string {
  if (erro instanceof Error && /^(Abort|Timeout)Error$/.test(erro.name)) {
    return 'a TV demorou demais para responder';
  }
  // Only the system's own failures have a code, and their words are English.
  return codigoDe(erro) ? 'não consegui falar com a TV' : mensagemDe(erro).trim() || 'não deu certo';
}
