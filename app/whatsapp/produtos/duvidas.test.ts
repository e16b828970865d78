/*
 * Compares whole messages with the exact text the customer gets, line breaks, prices and asterisks
 * included. The fixtures pick the branch of `textoDaDuvida` through the number of options,
 * `palpite` and `aGranel`; the second test fills several lists at once to pin wording and order.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { OrderDoubt } from '../../produtos/tipos.ts';
import { textoDaDuvida, textoDoQueNaoEntrou } from './duvidas.ts';

const LATA = { produto: '1', nome: 'Coca-Cola Lata 350ml', preco: 6 };
const GARRAFA = { produto: '2', nome: 'Coca-Cola 2 Litros', preco: 12 };
/**
 * Two options make a numbered list, and a quantity of 2 adds the units; the quantity of 1 below
 * adds none.
 */
const QUAL_COCA: OrderDoubt = { termo: 'coca', quantidade: 2, palpite: false, opcoes: [LATA, GARRAFA] };
const PALPITE: OrderDoubt = { termo: 'coka', quantidade: 1, palpite: true, opcoes: [LATA] };

test('a doubt is asked with numbers, a guess with a yes, and what is weighed by the kilo', () => {
  assert.equal(
    textoDaDuvida(QUAL_COCA),
    'Qual *coca* você quer (2 unidades)?\n\n*1.* Coca-Cola Lata 350ml — R$ 6,00\n*2.* Coca-Cola 2 Litros — R$ 12,00\n\nResponda com o *número*.',
  );
  assert.equal(
    textoDaDuvida(PALPITE),
    '*coka* é a *Coca-Cola Lata 350ml* — R$ 6,00? Responda *sim* para colocar.',
  );
  // `palpite` is false here, so `aGranel` alone turns the single option into a yes question.
  const tomate = { produto: '3', nome: 'TOMATE KG', preco: 8 };
  assert.equal(
    textoDaDuvida({ termo: 'tomates', quantidade: 1, palpite: false, aGranel: true, opcoes: [tomate] }),
    '*tomates* é a *TOMATE KG* — R$ 8,00 o quilo? Responda *sim* para colocar 1 quilo, ou me diga quantos.',
  );
});

test('what did not enter the order is told, each kind in its line', () => {
  // 'pizza' stands twice and must be told once, in the place of its first mention.
  const tudo = {
    esgotados: ['Guaraná Lata'],
    naoAchei: ['pizza', 'esfiha', 'pizza'],
    demais: ['coxinha'],
    comEscolha: ['Copão'],
    combinar: ['meio quilo de tomate'],
  };
  assert.deepEqual(textoDoQueNaoEntrou(tudo, { link: 'https://loja.example' }).split('\n'), [
    'Acabou: Guaraná Lata. 😕',
    'Não achei: pizza, esfiha. Pode escrever de outro jeito?',
    'Quantidade grande demais para anotar por aqui: coxinha.',
    'Copão tem escolhas a fazer (tamanho, sabor…) — monte aqui: https://loja.example',
    'Isto a loja combina com você: meio quilo de tomate. Já deixei na tela dela. 👍',
  ]);
  // Without a link there is nowhere to send the customer to choose, so the line ends differently.
  assert.match(textoDoQueNaoEntrou({ comEscolha: ['Copão'] }), /— esse eu não consigo anotar por aqui 😕$/);
  assert.equal(textoDoQueNaoEntrou({}), '');
});
