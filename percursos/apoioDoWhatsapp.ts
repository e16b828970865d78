/** The shop's WhatsApp connection without the program around it, with people on the other side. */
import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { TestContext } from 'node:test';
import {
  ConexaoWhatsapp,
  type ConnectionEvent,
  caminhoPadraoDaSessao,
  type OpcoesDaConexao,
} from '../app/whatsapp/conexao.ts';
import { esperar } from '../simulacao/computador/esperar.ts';
import { abrirWhatsapp, type Whatsapp } from '../simulacao/whatsapp/whatsapp.ts';

export const ANA = '5511988887777';

/**
 * Starts a WhatsApp and one connection to it, not yet connected; `parear` does that. The folder is
 * handed out so that `abrir` can make another connection on the same stored session.
 */
export async function montar(t: TestContext, opcoes: Partial<OpcoesDaConexao> = {}) {
  const whatsapp = await abrirWhatsapp();
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  const conexao = abrir(t, pasta, opcoes);
  t.after(() => whatsapp.fechar());
  return { whatsapp, pasta, ...conexao };
}

export function abrir(t: TestContext, pasta: string, opcoes: Partial<OpcoesDaConexao> = {}) {
  const eventos: ConnectionEvent[] = [];
  const conexao = new ConexaoWhatsapp({
    pastaDaSessao: caminhoPadraoDaSessao(pasta),
    // The options are spread after this, so a test that brings its own `aoMudar` replaces the
    // recording, and `eventos` and `tipos` stay empty.
    aoMudar: (evento) => eventos.push(evento),
    ...opcoes,
  });
  t.after(() => conexao.guardarSessao());
  // Gives undefined for a number without a conversation, which differs from an empty list.
  const textos = (telefone = ANA) => conexao.conversa(telefone)?.mensagens.map(({ texto }) => texto);
  return { conexao, eventos, textos, tipos: () => eventos.map(({ tipo }) => tipo) };
}

/**
 * The code must exist before the shop's phone can read it, and reading it does not yet mean
 * connected, hence the two waits.
 */
export async function parear({ loja }: Whatsapp, conexao: ConexaoWhatsapp): Promise<void> {
  await conexao.conectar();
  await esperar(() => conexao.qr);
  loja.lerCodigo(conexao.textoDoQr);
  await esperar(() => conexao.estado === 'ligado');
}
