/*
 * Runs seven message readers over ten oversized messages and fails when the time measured for one
 * call reaches 3000 ms. Only time is asserted, so what the readers return may change freely. The
 * big catalogue goes to the two readers that search it, which makes long messages and many
 * products meet in one call.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { msDeProcessador } from '../../../simulacao/msDeProcessador.ts';
import { mercadoDeProva } from './catalogoDeProva.ts';
import { aceiteDaOferta, escolhaDaDuvida, lerPedidoPorNome, pareceUmPedido } from './pedidoPorNome.ts';
import {
  ehNomeSolto,
  ehPerguntaDeProduto,
  ehPerguntaDePromocao,
  responderPergunta,
} from './perguntaDeProduto.ts';

/** Each takes a few; the rest is for a busy machine. What grows faster than its message takes minutes. */
const MAXIMO_EM_MS = 3000;

const MERCADO = mercadoDeProva(5000);
/**
 * The index makes every name different, so no two entries are alike.
 */
const naoTem = Array.from({ length: 500 }, (_, i) => `2 heineiken${i}x sabor${i}z`);

/**
 * The keys name the message in a failure. The letter closing the commas makes a pattern that
 * expects the run to end the text fail late, where backtracking shows.
 */
const MENSAGENS = {
  'a thousand repeats of "e isso"': 'e isso '.repeat(1000),
  'greetings and nothing else': `${'e ai '.repeat(5000)}tchau`,
  'a pasted list': MERCADO.slice(0, 2000)
    .map(({ nome }) => `2 ${nome}`)
    .join('\n'),
  'products that the shop does not have': naoTem.join(' e '),
  'a question about all of them': `tem ${naoTem.join(' e ')}?`,
  'one name of a thousand words': `quanto ta ${naoTem.join(' ')}`,
  commas: `${','.repeat(60_000)}a`,
  'one endless word': 'a'.repeat(60_000),
  numbers: '1 '.repeat(30_000),
  prices: 'quanto ta '.repeat(6000),
};

test('no message holds the program up, whatever a customer sends', () => {
  const opcao = { produto: '1', nome: 'Coca', preco: 6 };
  for (const [qual, mensagem] of Object.entries(MENSAGENS)) {
    // Wrapped as functions so that the work happens while it is timed; a failure prints the
    // function's source to tell which reader was slow.
    for (const ler of [
      () => lerPedidoPorNome(mensagem, MERCADO, { numerosSaoQuantidade: true }),
      () => pareceUmPedido(mensagem),
      () => responderPergunta(ehPerguntaDeProduto(mensagem)?.termos ?? [], MERCADO),
      () => ehNomeSolto(mensagem),
      () => ehPerguntaDePromocao(mensagem),
      () => aceiteDaOferta(mensagem, [opcao, opcao]),
      () => escolhaDaDuvida(mensagem, { termo: '', quantidade: 1, palpite: true, opcoes: [opcao] }),
    ]) {
      const tempo = msDeProcessador(ler);
      assert.ok(tempo < MAXIMO_EM_MS, `${qual}: ${tempo.toFixed()} ms in ${ler}`);
    }
  }
});
