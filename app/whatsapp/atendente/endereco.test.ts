/*
 * Pins down how an address grows out of chat messages and when it is enough to deliver to. Joining
 * keeps no state: each call takes the address so far and one new piece, so the first table feeds
 * every result into the next call, while the second checks single corrections. The last table asks
 * separately whether a courier could find the door.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { achaAPorta, juntarOEndereco } from './endereco.ts';

test('an address in pieces begins with its street, whichever came first', () => {
  // "casa 5" has a number but no street, so "rua um, 300" goes in front of it; two streets with
  // numbers, as 30 and then 33, leave only the later one.
  for (const [pecas, inteiro] of [
    [['rua padre anchieta', 'número 310'], 'rua padre anchieta, número 310'],
    [['n 310', 'rua padre anchieta'], 'rua padre anchieta, n 310'],
    [['casa 5', 'rua um, 300'], 'rua um, 300, casa 5'],
    [['moro na rua do campo', '45', 'em frente ao posto'], 'rua do campo, 45, em frente ao posto'],
    [['Meu endereço é Rua Bela Vista, 77'], 'Rua Bela Vista, 77'],
    [['pra obra da rua nova 120'], 'obra da rua nova 120'],
    [['portão azul', 'rua das flores 10'], 'rua das flores 10, portão azul'],
    [['rua 13 de maio', '200'], 'rua 13 de maio, 200'],
    [['rua das acácias 30', 'rua das acácias 33'], 'rua das acácias 33'],
    [['dias da cruz 1290', '1290, apartamento 101'], 'dias da cruz 1290, apartamento 101'],
    [['1290, ap 101', 'rua bela 1290, ap 101'], 'rua bela 1290, ap 101'],
    [['da rua bela 12'], 'rua bela 12'],
    [['quadra 5 lote 12', 'perto da creche'], 'quadra 5 lote 12, perto da creche'],
    [['no prédio mesmo', 'rua bela 12'], 'rua bela 12'],
    [['rua velha 99', 'me mudei, agora é Rua Nova, 41'], 'Rua Nova, 41'],
    [['rua velha 99', 'muda o endereço, é na Rua Setúbal, 1033'], 'Rua Setúbal, 1033'],
    [['Edifício Sol, Rua Setúbal, 1033'], 'Edifício Sol, Rua Setúbal, 1033'],
  ] as const) {
    let endereco = '';
    // "no prédio mesmo" gives null, which becomes empty here, so the next piece starts the address
    // afresh.
    for (const peca of pecas)
      endereco = juntarOEndereco(endereco, peca, { deNovo: false, noResumo: false }) ?? '';
    assert.equal(endereco, inteiro);
  }
});

test('a number put right leaves the street its own, and a door said again leaves the street', () => {
  // "é 210" skips the 13 of the street and the 5 of the flat and replaces 200; "é 12 e não 21"
  // names its wrong number, so even a flat's can change.
  for (const [endereco, dito, noResumo, inteiro] of [
    ['rua 13 de maio, 200, ap 5', 'é 210', true, 'rua 13 de maio, 210, ap 5'],
    ['rua 7 de setembro, 85', 'é 58 e não 85', true, 'rua 7 de setembro, 58'],
    ['rua bela 17, ap 21', 'tá errado, é 12 e não 21', true, 'rua bela 17, ap 12'],
    ['rua bela 30', 'na verdade é 33', true, 'rua bela 33'],
    ['dias da cruz 1290', '1290, apto 101', false, 'dias da cruz 1290, apto 101'],
    ['dias da cruz 1290', 'casa 2', false, 'dias da cruz 1290, casa 2'],
  ] as const)
    assert.equal(juntarOEndereco(endereco, dito, { deNovo: !noResumo, noResumo }), inteiro);
});

test('a courier finds a street with a number, and not a house, a floor or a holiday', () => {
  // "rua 10, casa 4" passes on its 4, since the 10 counts as the street's name.
  for (const [endereco, acha] of [
    ['rua das flores 10', true],
    ['rua das flores s/n', true],
    ['quadra 5 lote 12 setor sul', true],
    ['rua 13 de maio, 200', true],
    ['rua 10, casa 4', true],
    ['rua 13 de maio', false],
    ['casa 5', false],
    ['é o número 310', false],
    ['condomínio bela vista bloco 3 ap 204', true],
    ['condomínio bela vista', false],
    ['1290, apartamento 101', false],
    ['apto 12, bloco B', false],
    ['em cima da lotérica', false],
    ['sítio Lajedo, depois do posto', true],
    ['no sítio', false],
  ] as const)
    assert.equal(achaAPorta(endereco), acha, endereco);
});
