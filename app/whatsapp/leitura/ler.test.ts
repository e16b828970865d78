/*
 * Checks `ler` on whole customer messages, each written as one line: the acts in the order `ler`
 * returns them, then a bar and the words left over. One string per message makes both a missing
 * act and a wrongly taken word show up.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Ato } from './atos.ts';
import { ler } from './ler.ts';

/** The acts in short, and behind them what is left for the search. */
function resumo(mensagem: string): string {
  const { atos, resto } = ler(mensagem);
  const emPalavras = (um: Ato): string => {
    switch (um.ato) {
      case 'pergunta':
        return `pergunta ${um.sobre}`;
      case 'entrega':
        return um.como;
      case 'paga':
        return um.formas.join('+');
      case 'endereco':
      case 'nota':
        return `${um.ato} “${um.texto}”`;
      case 'conta':
        // Shows the amount and a plus for `mais`; the other flags of a count are not compared
        // here.
        return `conta ${um.conta.mais ? '+' : ''}${um.conta.quantidade}`;
      default:
        return um.ato;
    }
  };
  // An empty rest is dropped together with its bar, so a line without "|" also asserts that no
  // word was left.
  return [...atos.map(emPalavras), resto && `| ${resto}`].filter(Boolean).join(' ');
}

test('one message is read once, and each of its words by one reader', () => {
  // The order of the acts is not that of the message: in the first row payment is said last and
  // comes first. An act may also leave its words in the rest, as "só isso" does.
  for (const [mensagem, lida] of [
    [
      'Qro 2 x-bacon s/ cebola, entrega na R. Bahia 300, apto 12. Pago no cartão',
      'cartao_na_entrega endereco “R. Bahia 300, apto 12” delivery | quero 2 x bacon sem cebola',
    ],
    ['sim, leva troco pra 50', 'nota “leva troco pra 50” cash sim | sim'],
    ['moro no bloco 3', 'endereco “moro no bloco 3”'],
    ['não precisa entregar, eu busco às 19h', 'nota “às 19h” pickup'],
    ['metade no pix e metade em dinheiro', 'pix+cash'],
    ['quanto é a taxa de entrega?', 'pergunta taxa'],
    ['aceita cartão?', 'pergunta pagamento'],
    ['na verdade quero 3', 'conta 3 | na verdade quero 3'],
    ['só isso msm moça', 'fecha | so isso mesmo moca'],
    ['o pedido veio errado e faltou a coca', 'reclama | o pedido veio errado e faltou a coca'],
    ['ixi, deixa pra lá, vou jantar fora', 'limpa | ixi , deixa pra la , vou jantar fora'],
    ['Poderia me enviar dois pacotes de café?', '| manda 2 pacotes de cafe'],
  ] as const) {
    // The message is passed along so that a failure names the row.
    assert.equal(resumo(mensagem), lida, mensagem);
  }
});
