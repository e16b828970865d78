import { setTimeout as pausa } from 'node:timers/promises';
import { connect } from 'node:tls';
import { ehRegistro, type Registro, registroDe, textoDe } from '../base/valores.ts';
import { criarLeitor, embrulhar } from './mensagemDoCast.ts';

/** The player that every Chromecast brings along. */
const RECEPTOR_PADRAO = 'CC1AD845';
const PLATAFORMA = 'receiver-0';
const ASSUNTO = {
  conexao: 'urn:x-cast:com.google.cast.tp.connection',
  batimento: 'urn:x-cast:com.google.cast.tp.heartbeat',
  receptor: 'urn:x-cast:com.google.cast.receiver',
  midia: 'urn:x-cast:com.google.cast.media',
};
const PORTA = 8009;
const MS_PARA_CARREGAR = 15_000;
const MS_ENTRE_BATIMENTOS = 5000;
/** A Chromecast without power says nothing, and the system would notice only after a quarter of an hour. */
const BATIMENTOS_SEM_RESPOSTA = 4;
/** So that the order to stop still leaves before the connection closes. */
const MS_ATE_FECHAR = 200;
const RECUSAS = ['LOAD_FAILED', 'LOAD_CANCELLED', 'INVALID_REQUEST'];

export interface CastSession {
  parar(): Promise<void>;
}

interface Opcoes {
  ip: string;
  porta?: number;
  /** Where the video is. */
  url: string;
  titulo: string;
  ms?: number;
  msEntreBatimentos?: number;
  /** Once, when a video that was loaded is no longer ours to stop. */
  aoCair(erro: Error): void;
  sinal?: AbortSignal;
}

/**
 * Opens the player of a Chromecast and has it repeat the video for ever. Settles when the video is loaded; a
 * conversation that fails before, or is given up, leaves nothing open.
 */
export function transmitir(opcoes: Opcoes): Promise<CastSession> {
  const { ip, porta = PORTA, url, titulo, ms = MS_PARA_CARREGAR, aoCair, sinal } = opcoes;
  const { promise, resolve, reject } = Promise.withResolvers<CastSession>();
  // The device shows a certificate of its own that nobody vouches for; this holds for this one connection.
  const linha = connect({ host: ip, port: porta, rejectUnauthorized: false });
  let fase: 'abrindo' | 'tocando' | 'acabou' = 'abrindo';
  let pedidos = 0;
  let semResposta = 0;
  let tocador = { transportId: '', sessionId: '' };

  const enviar = (assunto: string, dados: object, para = PLATAFORMA) => {
    if (linha.writable) linha.write(embrulhar({ para, assunto, dados }));
  };
  const bater = () => {
    if (fase === 'tocando' && ++semResposta > BATIMENTOS_SEM_RESPOSTA)
      acabar(new Error('o Chromecast parou de responder'));
    else enviar(ASSUNTO.batimento, { type: 'PING' });
  };
  const batimento = setInterval(bater, opcoes.msEntreBatimentos ?? MS_ENTRE_BATIMENTOS);
  const prazo = setTimeout(() => acabar(new Error('o Chromecast não respondeu a tempo')), ms);
  const desistir = () => void parar().then(() => reject(sinal?.reason));

  function fechar(): void {
    fase = 'acabou';
    clearInterval(batimento);
    clearTimeout(prazo);
    sinal?.removeEventListener('abort', desistir);
    linha.destroy();
  }

  function acabar(erro: Error): void {
    const antes = fase;
    fechar();
    if (antes === 'abrindo') reject(erro);
    if (antes === 'tocando') aoCair(erro);
  }

  async function parar(): Promise<void> {
    if (fase === 'acabou') return;
    fase = 'acabou';
    const { sessionId } = tocador;
    if (sessionId) {
      enviar(ASSUNTO.receptor, { type: 'STOP', requestId: ++pedidos, sessionId });
      await pausa(MS_ATE_FECHAR);
    }
    fechar();
  }

  function carregar(situacao: Registro): void {
    const { applications } = registroDe(situacao.status);
    const receptor = (Array.isArray(applications) ? applications : [])
      .filter(ehRegistro)
      .find(({ appId }) => appId === RECEPTOR_PADRAO);
    const transportId = textoDe(receptor?.transportId);
    if (!transportId) return;
    tocador = { transportId, sessionId: textoDe(receptor?.sessionId) };
    enviar(ASSUNTO.conexao, { type: 'CONNECT' }, transportId);
    enviar(
      ASSUNTO.midia,
      { type: 'QUEUE_LOAD', requestId: ++pedidos, ...filaDeUm(url, titulo) },
      transportId,
    );
  }

  function ouvirMidia(mensagem: Registro): void {
    const tipo = textoDe(mensagem.type);
    if (tipo === 'LOAD_FAILED' || (fase === 'abrindo' && RECUSAS.includes(tipo))) {
      const motivo = textoDe(mensagem.reason) || textoDe(mensagem.detailedErrorCode);
      acabar(new Error(`o Chromecast recusou o vídeo (${tipo}${motivo && `: ${motivo}`})`));
    }
    if (tipo !== 'MEDIA_STATUS' || !Array.isArray(mensagem.status) || mensagem.status.length === 0) return;
    const { playerState, idleReason, media } = registroDe(mensagem.status[0]);
    const { contentId = url } = registroDe(media);
    const parado = playerState === 'IDLE';
    if (fase === 'tocando') {
      // Between two rounds it has finished; all else is somebody else's doing, or a video that stopped coming.
      const deixou = parado && idleReason !== undefined && idleReason !== 'FINISHED';
      if (deixou || contentId !== url) acabar(new Error('o Chromecast deixou de tocar o vídeo'));
      // A player that is still loading is idle, and so is one that is about to give up.
    } else if (!parado && contentId === url) {
      fase = 'tocando';
      clearTimeout(prazo);
      sinal?.removeEventListener('abort', desistir);
      resolve({ parar });
    }
  }

  const ler = criarLeitor(({ de, assunto, dados }) => {
    if (fase === 'acabou') return;
    const mensagem = registroDe(dados);
    const { type: tipo } = mensagem;
    if (assunto === ASSUNTO.batimento && tipo === 'PING') enviar(assunto, { type: 'PONG' }, de || PLATAFORMA);
    // Another phone has taken the television over; the line itself may stay open.
    if (assunto === ASSUNTO.conexao && tipo === 'CLOSE') acabar(new Error('o Chromecast desligou a conexão'));
    if (assunto === ASSUNTO.receptor && tipo === 'RECEIVER_STATUS' && !tocador.transportId)
      carregar(mensagem);
    if (assunto === ASSUNTO.midia) ouvirMidia(mensagem);
  });

  linha.on('data', (bytes) => {
    semResposta = 0;
    ler(bytes);
  });
  linha.on('secureConnect', () => {
    enviar(ASSUNTO.conexao, { type: 'CONNECT' });
    enviar(ASSUNTO.receptor, { type: 'LAUNCH', appId: RECEPTOR_PADRAO, requestId: ++pedidos });
  });
  linha.on('error', acabar);
  linha.on('close', () => acabar(new Error('o Chromecast desligou a conexão')));
  sinal?.addEventListener('abort', desistir);
  if (sinal?.aborted) desistir();
  return promise;
}

const filaDeUm = (contentId: string, title: string) => ({
  repeatMode: 'REPEAT_SINGLE',
  startIndex: 0,
  items: [
    {
      autoplay: true,
      media: {
        contentId,
        contentType: 'video/mp4',
        streamType: 'BUFFERED',
        metadata: { metadataType: 0, title },
      },
    },
  ],
});
