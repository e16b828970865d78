/*
 * Plays several runs of the program over one temporary folder and checks what a later run finds
 * there. Each run opens the settings, the guard and a fresh inbox from disk. Messages then go into
 * the inbox and the journal, and a later full write is asked for. A second `abrir` on the same
 * folder, or on a copy of it, acts as the restart.
 */
import assert from 'node:assert/strict';
import { appendFileSync, cpSync, mkdtempSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test } from 'node:test';
import { abrirConfiguracao } from '../../base/configuracao.ts';
import { guardarTudoAgora } from '../../base/gravacoes.ts';
import { CaixaDeEntrada, type InboxMessage } from '../conversas.ts';
import { abrirGuardaDasConversas } from './guardaDasConversas.ts';

const ANA = '5511988887777';

const dela = (id: string, mensagem: Partial<InboxMessage> = {}): InboxMessage => ({
  id,
  telefone: ANA,
  nome: null,
  minha: false,
  quando: Date.now(),
  texto: id,
  tipo: 'texto',
  ...mensagem,
});

/** One run of the program: what it finds on disk, and what it leaves there when it ends well. */
function abrir(pasta: string) {
  // The inbox is built only from what the guard read, so whatever `textos` shows after a reopening
  // came from disk.
  const guarda = abrirGuardaDasConversas(pasta, abrirConfiguracao(pasta));
  const { conversasGuardadas, conversasApagadas, mensagensAnotadas, anotar } = guarda.guardadas;
  const caixaDeEntrada = new CaixaDeEntrada({
    conversas: conversasGuardadas,
    apagadas: conversasApagadas,
    anotadas: mensagensAnotadas,
  });
  return {
    guarda,
    caixaDeEntrada,
    textos: () => caixaDeEntrada.conversa(ANA)?.mensagens.map((m) => m.texto),
    chegou(mensagem: InboxMessage) {
      caixaDeEntrada.registrar(mensagem, { aoVivo: true });
      // The journal gets the message at once; the whole file waits for `gravarEmBreve`, and that
      // gap is what the power-cut test relies on.
      anotar?.(mensagem);
      guarda.gravarEmBreve({
        conversasParaGuardar: () => caixaDeEntrada.paraGuardar(),
        conversasApagadas: () => caixaDeEntrada.listaDeApagadas(),
      });
    },
  };
}

test('what came in the last seconds before a power cut is there at the next start', async (t) => {
  // With `setTimeout` mocked, the ten-second write waits for the tick below, so b, c and r are in
  // the journal alone.
  t.mock.timers.enable({ apis: ['setTimeout'] });
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  const primeira = abrir(pasta);
  primeira.chegou(dela('a'));
  guardarTudoAgora();
  primeira.chegou(dela('b'));
  primeira.chegou(dela('c', { midia: true }));
  primeira.chegou(dela('r', { minha: true }));
  // WhatsApp has it.
  primeira.chegou(dela('r', { minha: true, recibo: 2 }));
  // The copy freezes the disk as the cut left it; the half line is a note whose writing was
  // interrupted.
  const depoisDoCorte = mkdtempSync(join(tmpdir(), 'razidi-'));
  cpSync(pasta, depoisDoCorte, { recursive: true });
  appendFileSync(join(depoisDoCorte, 'whatsapp-conversas-novas.json'), '\n{"id":"meia');

  const segunda = abrir(depoisDoCorte);
  assert.deepEqual(segunda.textos(), ['a', 'b', 'c', 'r']);
  // Unread are a, b and c, not the shop's own r, whose second note brings the receipt without
  // adding a fifth message.
  assert.partialDeepStrictEqual(segunda.caixaDeEntrada.conversa(ANA), {
    naoLidas: 3,
    mensagens: [{}, {}, { midiaNoCelular: true }, { recibo: 2 }],
  });
  // A note added after the torn line must still be readable, not glued to it.
  segunda.chegou(dela('d'));
  assert.deepEqual(abrir(depoisDoCorte).textos(), ['a', 'b', 'c', 'r', 'd']);

  t.mock.timers.tick(10_000);
  // The write goes on in pieces after the tick, and the journal disappears only once the whole
  // file is there. `setImmediate` is not mocked, so the loop can wait for that.
  while (readdirSync(depoisDoCorte).length > 1) await new Promise(setImmediate);
  assert.deepEqual(readdirSync(depoisDoCorte), ['whatsapp-conversas.json']);
  assert.deepEqual(abrir(depoisDoCorte).textos(), ['a', 'b', 'c', 'r', 'd']);
});

test('a customer who writes again after a deletion is still there after a restart', () => {
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  const programa = abrir(pasta);
  programa.chegou(dela('a'));
  programa.caixaDeEntrada.apagarConversa(ANA);
  // In this helper only an arriving message asks for a write, so somebody else's carries the
  // deletion to disk.
  programa.chegou(dela('de outra pessoa', { telefone: '5511977776666' }));
  guardarTudoAgora();
  assert.equal(abrir(pasta).caixaDeEntrada.conversa(ANA), null);

  // Its time lies long before the deletion mark, yet a live message must bring the conversation
  // back and clear the mark.
  programa.chegou(dela('voltei', { quando: 1 })); // this computer's clock runs ahead
  guardarTudoAgora();
  assert.deepEqual(abrirConfiguracao(pasta).lerConfig().conversasApagadas, {});
});

test('a damaged file is put aside, not overwritten', () => {
  const pasta = mkdtempSync(join(tmpdir(), 'razidi-'));
  writeFileSync(join(pasta, 'whatsapp-conversas.json'), '[{"telefone":');
  const programa = abrir(pasta);
  assert.equal(programa.guarda.completa, false);
  programa.chegou(dela('a'));
  guardarTudoAgora();
  assert.equal(readFileSync(join(pasta, 'whatsapp-conversas.json.estragado'), 'utf8'), '[{"telefone":');
  // The damaged file has been moved away and a good one written, so this start knows everything
  // again.
  assert.equal(abrir(pasta).guarda.completa, true);
});
