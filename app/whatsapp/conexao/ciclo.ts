import { mkdirSync, rmSync } from 'node:fs';
import { esquecerAgenda } from './agenda.ts';
import { emSegundoPlano } from './atendimento.ts';
import { mudarEstado } from './avisos.ts';
import type { ClienteWhatsapp } from './cliente.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { entrada } from './entrada.ts';
import { criarContadorDeReenvio, criarGuardaDasEnviadas } from './enviadas.ts';
import { retomarQuemEspera } from './novidades.ts';
import { PastaDeChaves } from './pastaDeChaves.ts';
import { reenviar, retomar } from './reenvio.ts';
import { ESTADOS } from './tipos.ts';

/** In seconds. Coming back in bursts is what most resembles a machine; the last wait repeats without end. */
const ESPERAS = [2, 5, 10, 30, 60, 120];

/** Done when the client is there, without waiting for WhatsApp itself. Throws when there can be none. */
export function conectar(conexao: ConexaoWhatsapp): Promise<void> {
  if (conexao.socket) return Promise.resolve();
  if (conexao.abrindo) return conexao.abrindo;
  const abrindo = abrir(conexao).finally(() => {
    if (conexao.abrindo === abrindo) conexao.abrindo = null;
  });
  conexao.abrindo = abrindo;
  return abrindo;
}

/** For the clock and the start of the program, when nobody is there to press the button again. */
export async function reconectar(conexao: ConexaoWhatsapp): Promise<void> {
  try {
    await conectar(conexao);
  } catch {
    // An antivirus that looks into the session's folder is ordinary, and gone a moment later.
    if (!conexao.desligadoDeProposito) tentarDepois(conexao);
  }
}

/** The end of the program. It stays paired: a logout tells WhatsApp that this computer is gone for good. */
export function guardarSessao(conexao: ConexaoWhatsapp): void {
  parar(conexao)?.encerrar();
}

export async function desconectar(conexao: ConexaoWhatsapp): Promise<void> {
  const socket = parar(conexao);
  const despedida = (async () => {
    // What counts is this computer's side: the connection may have fallen, or never risen.
    await socket?.sair().catch(() => {});
    await apagarSessao(conexao);
  })();
  conexao.despedida = despedida;
  await despedida;
  conexao.qr = null;
  mudarEstado(conexao, ESTADOS.DESLIGADO);
}

/** Otherwise a computer that changes hands would stay in the shop's account. */
export function esquecerSessao(conexao: ConexaoWhatsapp): void {
  conexao.despedida = apagarSessao(conexao);
}

async function abrir(conexao: ConexaoWhatsapp): Promise<void> {
  const abertura = Symbol('abertura');
  conexao.abertura = abertura;
  const superada = () => conexao.abertura !== abertura;

  if (conexao.despedida) {
    await conexao.despedida;
    if (superada()) return;
  }
  conexao.desligadoDeProposito = false;
  clearTimeout(conexao.relogioDeReconexao);
  mudarEstado(conexao, ESTADOS.ABRINDO);

  const biblioteca = await conexao.carregarBiblioteca();
  if (superada()) return;
  mkdirSync(conexao.pastaDaSessao, { recursive: true });
  conexao.chaves ??= new PastaDeChaves(conexao.pastaDaSessao);
  const pareamento = conexao.pareamento ?? (await biblioteca.lerPareamento(conexao.chaves));
  const versao = await biblioteca.versaoDeAgora().catch(() => null);
  if (superada()) return;
  conexao.pareamento = pareamento;
  conexao.enviadas ??= criarGuardaDasEnviadas({
    arquivo: `${conexao.pastaDaSessao.replace(/[/\\]+$/, '')}-enviadas.json`,
    codificar: biblioteca.codificar,
    decodificar: biblioteca.decodificar,
  });
  conexao.reenvios ??= criarContadorDeReenvio();
  retomar(conexao);

  const socket: ClienteWhatsapp = pareamento.abrir(
    { versao, reenvios: conexao.reenvios, enviadas: conexao.enviadas },
    {
      // What WhatsApp believes delivered is filed whatever has become of the connection that brought it.
      ...entrada(conexao),
      qr(texto) {
        if (!superada()) void mostrarQr(conexao, texto, superada);
      },
      abriu() {
        if (!superada()) abriu(conexao, socket);
      },
      fechou(motivo) {
        // After a requested stop nothing else is being opened, and the close is still news.
        if (!superada() || !conexao.abertura) fechou(conexao, motivo);
      },
    },
  );
  conexao.socket = socket;
}

async function mostrarQr(conexao: ConexaoWhatsapp, texto: string, superada: () => boolean): Promise<void> {
  conexao.textoDoQr = texto;
  const imagem = await conexao.desenharQr(texto).catch(() => null);
  // A phone may have read the code, or the shopkeeper given up, while it was being drawn.
  const espera = conexao.estado === ESTADOS.ABRINDO || conexao.estado === ESTADOS.ESPERANDO_QR;
  if (superada() || !espera || conexao.textoDoQr !== texto) return;
  conexao.qr = imagem;
  mudarEstado(conexao, ESTADOS.ESPERANDO_QR, imagem ? {} : { erro: 'não consegui desenhar o QR' });
}

function abriu(conexao: ConexaoWhatsapp, socket: ClienteWhatsapp): void {
  conexao.qr = null;
  conexao.tentativas = 0;
  conexao.meuNumero = socket.meuId()?.split(/[:@]/, 1)[0] || null;
  mudarEstado(conexao, ESTADOS.LIGADO);
  conexao.proximaLinha.resolve();
  conexao.proximaLinha = Promise.withResolvers();
  emSegundoPlano(() => reenviar(conexao));
  retomarQuemEspera(conexao);
  emSegundoPlano(() => conexao.atendimento.aoLigar(conexao.meuNumero));
}

function fechou(conexao: ConexaoWhatsapp, motivo: 'removido-no-celular' | 'caiu'): void {
  conexao.socket = null;
  conexao.qr = null;
  if (motivo === 'removido-no-celular') {
    // Somebody decided it on the phone: to insist would ignore them, with keys that no longer open anything.
    parar(conexao);
    esquecerSessao(conexao);
    mudarEstado(conexao, ESTADOS.DESLIGADO, { motivo: 'desconectado-no-celular' });
  } else if (conexao.desligadoDeProposito) {
    mudarEstado(conexao, ESTADOS.DESLIGADO);
  } else {
    tentarDepois(conexao);
  }
}

function tentarDepois(conexao: ConexaoWhatsapp): void {
  const espera = ESPERAS[Math.min(conexao.tentativas, ESPERAS.length - 1)] ?? 0;
  conexao.tentativas += 1;
  clearTimeout(conexao.relogioDeReconexao);
  conexao.relogioDeReconexao = setTimeout(() => reconectar(conexao), espera * 1000);
  mudarEstado(conexao, ESTADOS.CAIU, { tentandoEm: espera });
}

/** Nothing brings the connection back until somebody asks for it. Answers the client that was there. */
function parar(conexao: ConexaoWhatsapp): ClienteWhatsapp | null {
  const { socket } = conexao;
  conexao.desligadoDeProposito = true;
  conexao.abertura = null;
  conexao.abrindo = null;
  conexao.socket = null;
  clearTimeout(conexao.relogioDeReconexao);
  return socket;
}

async function apagarSessao(conexao: ConexaoWhatsapp): Promise<void> {
  const { chaves, pastaDaSessao } = conexao;
  esquecerAgenda(conexao);
  conexao.chaves = null;
  conexao.pareamento = null;
  const fechada = chaves?.fechar();
  apagarPasta(pastaDaSessao);
  await fechada;
  // A key that was on its way to the disk may have brought the folder back.
  apagarPasta(pastaDaSessao);
}

function apagarPasta(pasta: string): void {
  try {
    rmSync(pasta, { recursive: true, force: true, maxRetries: 3 });
  } catch {
    // Without permission the keys stay, and WhatsApp has already revoked them.
  }
}
