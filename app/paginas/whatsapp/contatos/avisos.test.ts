/*
 * Checks the sentences that explain a short or empty contact list, using hand-made answers instead
 * of a running program. One test covers books that could not be asked, the other the notices for
 * contacts left out.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { ContactsAnswer } from '../contrato.ts';
import { avisosDasAgendas, semAgendas, semContatos } from './avisos.ts';

/**
 * Nothing to report: both books answered, nobody was left out, and `quantos: 3` keeps the
 * empty-phone notice away.
 */
const BOA: ContactsAnswer = {
  lista: [],
  pdv: { ok: true, motivo: '', temConta: true, semTelefone: 0, quantos: 0 },
  vitrine: { ok: true, motivo: '', quantos: 0 },
  whatsapp: { conectado: true, quantos: 3 },
  incompletos: { pdv: 0, vitrine: 0, whatsapp: 0 },
};

test('a book that could not be asked is named, and never makes the list look empty', () => {
  const caida = semAgendas('Failed to fetch');
  // `semAgendas` carries no `whatsapp`, so only till and web store speak.
  assert.deepEqual(
    avisosDasAgendas(caida, '').map(({ ruim }) => ruim),
    [true, true],
  );
  assert.equal(semContatos(caida, ''), '');
  assert.match(semContatos(BOA, ''), /Cadastre o primeiro/);
  assert.equal(semContatos(BOA, 'zzz'), 'Nenhum contato encontrado.');
});

test('all is said that makes the list shorter', () => {
  const resposta: ContactsAnswer = {
    ...BOA,
    pdv: { ...BOA.pdv, semTelefone: 12 },
    whatsapp: { conectado: false, quantos: 0 },
    incompletos: { pdv: 1, vitrine: 2, whatsapp: 0 },
  };
  const texto = avisosDasAgendas(resposta, '')
    .map((aviso) => aviso.texto)
    .join('\n');
  // The 3 is 1 + 2 + 0 from `incompletos`. A dot does not match a line break, so the order of the
  // notices is tested too.
  assert.match(texto, /^12 cliente\(s\) do caixa.*\nConecte o WhatsApp.*\n3 contato\(s\) sem nome/);
  assert.deepEqual(avisosDasAgendas(BOA, ''), []);
});
