import { telefoneDoJid } from '../conversas.ts';
import { Habitos } from '../habitosDaConversa.ts';
import { avisar } from './avisos.ts';
import type { ConexaoWhatsapp } from './conexao.ts';

/** WhatsApp does not say reliably that somebody stopped typing: a sign simply grows old. */
export function anotarDigitando(conexao: ConexaoWhatsapp, jid: string): void {
  const telefone = conexao.caixaDeEntrada.chaveDaConversa(telefoneDoJid(jid));
  if (!telefone) return;
  conexao.digitando.set(telefone, conexao.agora());
  avisar(conexao, { tipo: 'digitando', telefone });
}

/** Forgets the old signs on the way; nothing else does. */
export function digitandoAgora({ digitando, agora }: ConexaoWhatsapp): Map<string, number> {
  for (const [telefone, desde] of digitando) {
    if (!Habitos.aindaDigitando(desde, agora())) digitando.delete(telefone);
  }
  return digitando;
}
