import type { Conversation, ProtocolOrder } from '../conversas.ts';
import { avisarMudanca } from './avisos.ts';
import type { ConexaoWhatsapp } from './conexao.ts';

/** A deletion, an edit or a reaction that arrived, or WhatsApp's copy of the shop's own. */
export function aplicarOrdem(conexao: ConexaoWhatsapp, ordem: ProtocolOrder): void {
  const conversa = mudanca(conexao, ordem);
  if (conversa) avisarMudanca(conexao, conversa);
}

function mudanca({ caixa }: ConexaoWhatsapp, ordem: ProtocolOrder): Conversation | null {
  const { telefone, alvoId, minha, texto } = ordem;
  if (ordem.acao === 'reagir') return caixa.reagir(telefone, alvoId, minha ? 'loja' : 'cliente', texto);
  // Only who wrote a message may take it back: otherwise a customer could rewrite the price that the shop gave.
  const alvo = caixa.conversa(telefone)?.mensagens.find(({ id }) => id === alvoId);
  if (alvo?.minha !== minha) return null;
  return ordem.acao === 'apagar'
    ? caixa.marcarApagada(telefone, alvoId)
    : caixa.editar(telefone, alvoId, texto);
}
