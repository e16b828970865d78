/*
 * Prints through the program's own `imprimirRaw` on a simulated Windows and compares the answers
 * with what lies on the simulated paper. Each test sets up its computer with `windows` before it
 * prints, because the folder is passed on in the environment of the whole process and a later call
 * replaces the earlier one. The cases go from a job that comes out, through printers that cannot
 * be opened, to jobs that wait in the queue.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { bytesDoCupom, CP850 } from '../../app/impressao/escpos.ts';
import { imprimirRaw } from '../../app/impressao/raw-windows.ts';
import { ambienteDoWindows } from '../computador/ambiente.ts';
import { pastaPassageira } from '../computador/pastas.ts';
import { textoDoCupom } from '../impressora/cupom.ts';
import { bytesDaFolha, gravarImpressoras, type Impressora, lerPapel } from '../impressora/impressoras.ts';

const TERMICA: Impressora = { nome: "Térmica d'Água", padrao: true, situacao: 'pronta' };

/** A Windows with these printers; the commands of this process run on it from now on. */
function windows(...impressoras: Impressora[]) {
  const pasta = pastaPassageira('windows-');
  const { SystemRoot, SIMULACAO_PASTA } = ambienteDoWindows(pasta);
  Object.assign(process.env, { SystemRoot, SIMULACAO_PASTA });
  gravarImpressoras(pasta, impressoras);
  return {
    pasta,
    // Reads the folder anew at each call, so a test can look before and after a change.
    papel: () =>
      lerPapel(pasta).map((folha) => ({ ...folha, texto: textoDoCupom(bytesDaFolha(pasta, folha.id)) })),
  };
}

/**
 * The platform is handed in, so the test need not change `process.platform`.
 */
const imprimir = (texto: string, impressora?: string) =>
  imprimirRaw(bytesDoCupom(texto), impressora, { plataforma: 'win32' });

test('the program prints on the default printer, every letter as it was written', async () => {
  const { papel } = windows({ ...TERMICA, nome: 'Laser', padrao: false }, TERMICA);
  const letras = [...CP850.keys()].join('');
  const resposta = await imprimir(`${letras.slice(0, 40)}\n${letras.slice(40)}`);
  // A refused print makes this `false`, which differs from the name and fails the test.
  assert.equal(resposta.ok && resposta.impressora, TERMICA.nome);
  assert.equal(resposta.ok && (await resposta.espera), null);
  const [folha] = papel();
  assert.deepEqual(
    [folha?.impressora, folha?.documento, folha?.tipo],
    [TERMICA.nome, 'Cupom NuvraVitrine', 'raw'],
  );
  assert.equal(folha?.texto.trimEnd(), `${letras.slice(0, 40)}\n${letras.slice(40)}`);
});

test('the program learns why Windows did not print', async () => {
  const { papel } = windows({ ...TERMICA, padrao: false });
  assert.deepEqual(await imprimir('oi'), {
    ok: false,
    erro: 'nenhuma impressora padrao definida no Windows',
  });
  // The name is only the beginning of "Térmica d'Água": a printer is found by its whole name.
  assert.deepEqual(await imprimir('oi', 'Térmica'), {
    ok: false,
    erro: "nao consegui abrir a impressora 'Térmica' (erro 1801)",
  });
  // Both failures come before the job is queued, so nothing may be left to print.
  assert.deepEqual(papel(), []);
});

test('Windows keeps the job of a printer that cannot print, says why, and when it came out after all', async () => {
  const desligada: Impressora = { nome: 'Cozinha', padrao: false, situacao: 'desligada' };
  const { pasta, papel } = windows({ ...TERMICA, situacao: 'semPapel' }, desligada);
  // Printed one after another, so that 'um' is surely ahead of 'dois' in the queue.
  const respostas = [await imprimir('um'), await imprimir('dois'), await imprimir('oi', 'Cozinha')];
  const esperas = await Promise.all(respostas.map((resposta) => resposta.ok && resposta.espera));
  const [um, dois, daCozinha] = esperas.map((espera) => espera || assert.fail('it printed'));
  // 'dois' waits behind 'um' and has no job status of its own: its line would read `ESPERA 2 0 16
  // 64`, and the reason comes from the printer's 16, out of paper.
  assert.deepEqual(
    [um?.motivo, dois?.motivo, daCozinha?.motivo],
    ['sem papel', 'sem papel', 'desligada ou desconectada'],
  );
  assert.deepEqual(papel(), []);
  // The kitchen printer does not come back in this test, so its job is let go and its `fim` is not
  // awaited below.
  daCozinha?.largar();
  gravarImpressoras(pasta, [TERMICA]);
  gravarImpressoras(pasta, [TERMICA]);
  assert.deepEqual(
    papel().map(({ texto }) => texto.trimEnd()),
    ['um', 'dois'],
  );
  await Promise.all([um?.fim, dois?.fim]);
});
