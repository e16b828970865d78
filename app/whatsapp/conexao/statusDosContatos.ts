import type { Resposta } from '../../base/resposta.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { conteudoDaMensagem, type MessageContent, paraMilissegundos, telefoneDoJid } from '../conversas.ts';
import { avisar } from './avisos.ts';
import type { MensagemCrua } from './cliente.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { guardarMidia } from './midias.ts';
import type { StatusPerson, StatusPost } from './tipos.ts';

const CANAL = 'status@broadcast';
const STATUS_VALE_MS = 24 * 60 * 60 * 1000;
const STATUS_GUARDADOS = 400;
const VISTOS_LEMBRADOS = 2 * STATUS_GUARDADOS;
/** In place of a phone, for the shop's own posts. */
const EU = 'eu';

/**
 * What contacts post for a day is no conversation and nothing to answer. True when the message was such a post, or
 * about one.
 */
export function guardarStatus(conexao: ConexaoWhatsapp, crua: MensagemCrua, avisando: boolean): boolean {
  const { key } = crua;
  if (key.remoteJid !== CANAL) return false;
  const { statusDosContatos } = conexao;
  const id = textoDe(key.id);
  const participante = textoDe(key.participant) || textoDe(crua.participant);
  const minha = key.fromMe === true;
  const telefone = minha ? EU : conexao.caixaDeEntrada.chaveDaConversa(telefoneDoJid(participante));
  const conteudo = conteudoDaMensagem(crua.message);
  if (!id || !telefone || !conteudo) return true;
  if (conteudo.protocolo) {
    // Only who posted something takes it back.
    const tirada =
      conteudo.acao === 'apagar' && statusDosContatos.get(conteudo.alvoId)?.telefone === telefone;
    if (tirada) statusDosContatos.delete(conteudo.alvoId);
    return true;
  }

  const agora = conexao.agora();
  const postado = paraMilissegundos(crua.messageTimestamp);
  const quando = postado > 0 ? postado : agora;
  if (agora - quando > STATUS_VALE_MS) return true;
  statusDosContatos.set(id, {
    id,
    telefone,
    minha,
    quando,
    nome: minha ? '' : textoDe(crua.pushName),
    tipo: conteudo.tipo,
    texto: textoDoStatus(crua, conteudo),
    mime: conteudo.mime ?? '',
    midia: conteudo.midia === true,
    participante,
  });
  if (conteudo.midia) guardarMidia(conexao, id, { crua });
  podar(conexao);
  if (avisando) avisar(conexao, { tipo: 'status', telefone });
  return true;
}

/** One entry for each person: the shop first, then who has something unseen, then the newest. */
export function statusDosContatosAgora(conexao: ConexaoWhatsapp): StatusPerson[] {
  podar(conexao);
  const { statusDosContatos, statusVistos } = conexao;
  const pessoas = [...Map.groupBy(statusDosContatos.values(), ({ telefone }) => telefone)];
  return pessoas
    .map(([telefone, posts]) => {
      const status = posts
        .map((post) => ({ ...post, visto: statusVistos.has(post.id) }))
        .sort((a, b) => a.quando - b.quando);
      return {
        telefone,
        nome: nomeDe(conexao, telefone, status),
        minha: telefone === EU,
        status,
        naoVistos: status.filter(({ visto }) => !visto).length,
        ultimo: status.at(-1)?.quando ?? 0,
      };
    })
    .sort(
      (a, b) =>
        Number(b.minha) - Number(a.minha) ||
        Number(b.naoVistos > 0) - Number(a.naoVistos > 0) ||
        b.ultimo - a.ultimo,
    );
}

/** The poster sees the shop among those who looked, as with WhatsApp on the phone. */
export async function verStatus(conexao: ConexaoWhatsapp, id: string): Promise<Resposta> {
  const { statusVistos, vivo } = conexao;
  const post = conexao.statusDosContatos.get(id);
  if (!post) return { ok: false, erro: 'esse status já expirou' };
  statusVistos.add(id);
  const [primeiro] = statusVistos;
  if (statusVistos.size > VISTOS_LEMBRADOS && primeiro !== undefined) statusVistos.delete(primeiro);

  const { minha, participante } = post;
  if (!minha && participante) {
    // A courtesy: without it the shopkeeper goes on watching.
    await vivo
      ?.marcarVista({ remoteJid: CANAL, id, participant: participante, fromMe: false })
      .catch(() => {});
  }
  return { ok: true };
}

function podar({ statusDosContatos, agora }: ConexaoWhatsapp): void {
  const limite = agora() - STATUS_VALE_MS;
  for (const [id, { quando }] of statusDosContatos) if (quando < limite) statusDosContatos.delete(id);
  for (const id of statusDosContatos.keys()) {
    if (statusDosContatos.size <= STATUS_GUARDADOS) break;
    statusDosContatos.delete(id);
  }
}

/** Under a picture stands only what the person wrote; the labels of conversations say nothing here. */
function textoDoStatus({ message }: MensagemCrua, { tipo, texto }: MessageContent): string {
  if (tipo === 'imagem') return textoDe(registroDe(registroDe(message).imageMessage).caption);
  if (tipo === 'video') return textoDe(registroDe(registroDe(message).videoMessage).caption);
  return tipo === 'audio' || tipo === 'documento' ? '' : texto;
}

function nomeDe(
  { caixaDeEntrada, agendaDoAparelho }: ConexaoWhatsapp,
  telefone: string,
  posts: StatusPost[],
): string {
  if (telefone === EU) return 'Meu status';
  return (
    caixaDeEntrada.conversa(telefone)?.nome ||
    agendaDoAparelho.get(telefone)?.nome ||
    posts.find(({ nome }) => nome)?.nome ||
    ''
  );
}
