/*
 * Tries the attendant's settings on a configuration held in memory, which counts how often it is
 * written and how often a change is announced. The cases follow the settings from the first
 * reading, which gives a shop its own menu, to changes sent by a page, where odd values are
 * dropped, long ones cut and refused reply texts reported back.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Configuracao, ProgramConfig } from '../../base/configuracao.ts';
import { abrirAjustes } from './ajustes.ts';

function abrir(guardada: ProgramConfig = {}, temPdv = true) {
  const estado = { config: guardada, escritas: 0, mudancas: 0 };
  const config: Configuracao = {
    lerConfig: () => estado.config,
    gravarConfig(novos) {
      estado.escritas += 1;
      estado.config = { ...estado.config, ...novos };
      return estado.config;
    },
  };
  const ajustes = abrirAjustes({
    config,
    temPdv: () => temPdv,
    aoMudar: () => {
      estado.mudancas += 1;
    },
  });
  return { ajustes, estado };
}

test('a shop that never wrote a menu offers something from the first customer on', () => {
  const { ajustes, estado } = abrir();
  assert.equal(
    ajustes.mostrar().previa,
    'Sou o atendimento automático — me responda com o *número* da opção:\n\n*1* — Fazer um pedido\n*2* — Ver a minha conta\n*3* — Falar com uma pessoa',
  );
  ajustes.mostrar();
  // The first `mostrar` stores the built-in options together with the mark
  // `atendimentoMenuProprio`; the second finds the mark and writes nothing.
  assert.equal(estado.escritas, 1);
  assert.doesNotMatch(abrir({}, false).ajustes.mostrar().previa, /conta/);
});

test('texts from before become the shop’s own menu, once', () => {
  const { ajustes } = abrir({
    atendimentoBoasVindas: 'Oi!',
    atendimentoLinhaDoRobo: '',
    atendimentoOpcoes: [{ titulo: ' Horário ', texto: 'Das 8 às 18h' }, { titulo: 'Sem resposta' }, null],
  });
  // An option of text without a text is dropped, as is the null, and the empty robot line stays
  // empty instead of falling back to the default.
  assert.equal(ajustes.mostrar().previa, 'Oi!\n\n*1* — Horário');
  // An emptied menu stays empty: the mark is set by now, so the built-in options do not come back.
  assert.equal(ajustes.mudar({ opcoes: [] }).previa, 'Oi!');
});

test('what a page sends is stored as far as it fits, and what is odd is left out', () => {
  const { ajustes, estado } = abrir({ atendimentoMenuProprio: true });
  const opcao = { tipo: 'texto', titulo: 'x'.repeat(100), texto: 'y', palavras: [' ', 'z'.repeat(50)] };
  // Sixteen options go in. The one without a text falls out, which leaves fifteen, and the menu
  // keeps the first twelve. An unknown type is read as `texto`, and 'sim' is no boolean, so the
  // switch stays as it was.
  const salvo = ajustes.mudar({
    ligado: 'sim',
    boasVindas: ` ${'a'.repeat(700)}`,
    linhaDoRobo: 7,
    opcoes: [
      { ...opcao, texto: '' },
      { tipo: 'apagar tudo', titulo: 'Wi-fi', texto: 'casa123' },
      { tipo: 'humano', titulo: 'Gente' },
      ...Array(13).fill(opcao),
    ],
  });
  assert.equal(salvo.ligado, false);
  assert.equal(salvo.boasVindas.length, 600);
  assert.equal(salvo.opcoes.length, 12);
  assert.deepEqual(salvo.opcoes.slice(0, 3), [
    { tipo: 'texto', titulo: 'Wi-fi', texto: 'casa123', palavras: [] },
    { tipo: 'humano', titulo: 'Gente', texto: '', palavras: [] },
    { tipo: 'texto', titulo: 'x'.repeat(80), texto: 'y', palavras: ['z'.repeat(40)] },
  ]);
  const { escritas } = estado;
  assert.deepEqual(ajustes.mudar({}).recusadas, []);
  // An empty request neither writes nor announces; the one change counted is the earlier `mudar`.
  assert.deepEqual([estado.escritas, estado.mudancas], [escritas, 1]);
});

test('a refused reply text leaves the one before in force, and the others are stored', () => {
  const { ajustes } = abrir({
    atendimentoMenuProprio: true,
    atendimentoRespostas: { pedido_feito: 'Anotado, {cliente}!' },
  });
  // The text with a price is refused and reported, while the unknown key `outra` is dropped
  // without a word.
  const salvo = ajustes.mudar({ respostas: { pedido_feito: 'Custa R$ 5', nao_entendi: 'Oi?', outra: 'x' } });
  assert.deepEqual(salvo.respostas, { pedido_feito: 'Anotado, {cliente}!', nao_entendi: 'Oi?' });
  assert.deepEqual(
    salvo.recusadas.map(({ chave }) => chave),
    ['pedido_feito'],
  );
  // An empty text takes the shop's own reply away, so the key is gone from what is stored.
  assert.deepEqual(ajustes.mudar({ respostas: { pedido_feito: '' } }).respostas, { nao_entendi: 'Oi?' });
});
