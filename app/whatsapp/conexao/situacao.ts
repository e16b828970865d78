/*
 * Builds the full picture of the connection at one moment: its state, pairing code and number,
 * every listed conversation summarised, and who is typing.
 */
import type { ConexaoWhatsapp } from './conexao.ts';
import { digitandoAgora } from './digitando.ts';
import { resumo } from './resumo.ts';
import type { ConnectionSnapshot } from './tipos.ts';

export function situacao(conexao: ConexaoWhatsapp): ConnectionSnapshot {
  const { estado, qr, meuNumero, caixaDeEntrada } = conexao;
  return {
    estado,
    qr,
    meuNumero,
    conversas: caixaDeEntrada.lista().map((conversa) => resumo(conversa)),
    digitando: Object.fromEntries(digitandoAgora(conexao)),
  };
}
