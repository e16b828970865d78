import { randomBytes } from 'node:crypto';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { dirname, join } from 'node:path';
import { mensagemDe, type Resposta } from '../../base/resposta.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { caminhoDoAtendimento } from '../ligacao.ts';
import { avaliarPedido, avaliarPedidoDeClientes, ehDeCasa } from './avaliar.ts';

/** What this program has and the point of sale has not. */
export interface WhatsappParaOPdv {
  /** To anybody, also to who never wrote to the shop. */
  enviar(telefone: string, texto: string): Promise<Resposta>;
  conectado(): boolean;
  /** The web store's customers, as its server keeps them. */
  clientesDaVitrine(busca: string): Promise<Resposta<{ clientes: readonly unknown[] }>>;
}

interface Opcoes {
  whatsapp: WhatsappParaOPdv;
  log(linha: string): void;
  arquivo?: string;
}

export type ReverseBridge = ReturnType<typeof criarPonte>;

const MAXIMO_DE_BYTES = 16 * 1024;

/** Beside the link file of the point of sale, which looks for it there before it opens WhatsApp by itself. */
const caminhoDaPonte = (): string => join(dirname(caminhoDoAtendimento()), 'razidi.json');

/**
 * A small server for the point of sale on this computer. Its link file is there exactly while it takes requests: one
 * that is left behind would have a customer wait at her table for an answer that never comes.
 */
export function criarPonte({ whatsapp, log, arquivo = caminhoDaPonte() }: Opcoes) {
  const chave = randomBytes(24).toString('hex');
  const servidor: Server = createServer((pedido, resposta) => void atender(pedido, resposta));
  let fechada = false;

  async function atender(pedido: IncomingMessage, resposta: ServerResponse): Promise<void> {
    const responder = (status: number, corpo: object) =>
      resposta
        .writeHead(status, { 'Content-Type': 'application/json; charset=utf-8' })
        .end(JSON.stringify(corpo));
    const rota = pedido.method === 'POST' && ROTAS.find(([caminho]) => pedido.url?.startsWith(caminho));
    // Whoever is not on this computer does not even learn that there is something here.
    if (!ehDeCasa(pedido.socket.remoteAddress) || !rota) {
      return void responder(404, { ok: false, erro: 'não encontrado' });
    }
    const corpo = await lerCorpo(pedido);
    if (corpo === null) return;
    const [, fazer] = rota;
    const { status, ...dados } = await fazer(lerJson(corpo), { chave, whatsapp, log });
    responder(status, dados);
  }

  function publicar(porta: number): void {
    try {
      mkdirSync(dirname(arquivo), { recursive: true });
      // The mode counts only for a file that is made now.
      rmSync(arquivo, { force: true });
      writeFileSync(arquivo, JSON.stringify({ chave, porta }), { mode: 0o600 });
      log(`💬 Ponte de WhatsApp para o NuvraPDV aberta em 127.0.0.1:${porta}`);
    } catch (erro) {
      log(`⚠️ Não consegui publicar a ponte do WhatsApp: ${mensagemDe(erro)}`);
    }
  }

  return {
    atender,
    enderecoOuvindo: () => (servidor.address() as AddressInfo | null)?.address ?? null,

    async abrir(): Promise<void> {
      await new Promise<void>((pronto, falhou) => {
        servidor.on('error', falhou).listen(0, '127.0.0.1', pronto);
      });
      if (fechada) servidor.close();
      else publicar((servidor.address() as AddressInfo).port);
    },

    /** For good. The link file goes first, so that nobody is sent to a port that has closed. */
    fechar(): void {
      fechada = true;
      apagarPonte(arquivo);
      servidor.close();
      servidor.closeAllConnections();
    },
  };
}

/** After a power cut or a forced end the file of the last run is still there. */
export function apagarPonte(arquivo = caminhoDaPonte()): void {
  try {
    rmSync(arquivo, { force: true });
  } catch {
    // Nobody can write there, so nobody has.
  }
}

interface Mundo {
  chave: string;
  whatsapp: WhatsappParaOPdv;
  log(linha: string): void;
}

type Fazer = (corpo: unknown, mundo: Mundo) => Promise<{ status: number }>;

const ROTAS: readonly [caminho: string, Fazer][] = [
  ['/clientes', buscarClientes],
  ['/whatsapp/enviar', enviar],
];

async function enviar(corpo: unknown, { chave, whatsapp, log }: Mundo) {
  const pedido = avaliarPedido(corpo, chave);
  if (pedido.status !== 200) return { ...pedido, ok: false };
  try {
    const envio = await whatsapp.enviar(pedido.telefone, pedido.texto);
    if (envio.ok) log('💬 WhatsApp enviado pelo painel a pedido do NuvraPDV');
    // A refusal while WhatsApp is there is about the number; without WhatsApp the point of sale has another way.
    return { status: 200, ...envio, conectado: whatsapp.conectado() };
  } catch (erro) {
    return { status: 200, ok: false, erro: `falhou ao enviar: ${mensagemDe(erro)}` };
  }
}

async function buscarClientes(corpo: unknown, { chave, whatsapp }: Mundo) {
  const pedido = avaliarPedidoDeClientes(corpo, chave);
  if (pedido.status !== 200) return { ...pedido, ok: false };
  const busca = await whatsapp
    .clientesDaVitrine(pedido.busca)
    .catch((erro) => ({ ok: false, erro: mensagemDe(erro) }) as const);
  if (!busca.ok) return { status: 200, ok: false, erro: `falhou ao buscar: ${busca.erro}` };
  const clientes = busca.clientes.map(registroDe).map(({ id, nome, telefone }) => ({
    id: textoDe(id),
    nome: textoDe(nome),
    telefone: textoDe(telefone),
  }));
  return { status: 200, ok: true, clientes: clientes.filter(({ nome, telefone }) => nome && telefone) };
}

/** Null when it was too much, and the line is cut. */
async function lerCorpo(pedido: IncomingMessage): Promise<string | null> {
  let corpo = '';
  try {
    for await (const pedaco of pedido.setEncoding('utf8')) {
      corpo += pedaco;
      if (corpo.length > MAXIMO_DE_BYTES) {
        pedido.destroy();
        return null;
      }
    }
    return corpo;
  } catch {
    return null;
  }
}

function lerJson(corpo: string): unknown {
  try {
    return JSON.parse(corpo || '{}');
  } catch {
    return null;
  }
}
