/*
 * Checks how the registry's answer is matched with the installed printers, using a stub in place
 * of reg.exe.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { impressoraPadrao } from './padraoDoWindows.ts';

/**
 * The copy stands before the printer itself: a match by the start of the name would pick the wrong
 * one.
 */
const INSTALADAS = ['Laser', 'Térmica 80mm (cópia 1)', 'Térmica 80mm'];
const registro = (device: string) =>
  `\r\nHKEY_CURRENT_USER\\Windows\r\n    Device    REG_SZ    ${device}\r\n\r\n`;

// Read as latin1, \x82 is a control character and not “é”; both turn into “?” before the
// comparison, so the names still meet.
for (const [caso, resposta, padrao] of [
  ['names it in the code page of its console', registro('T\x82rmica 80mm,winspool,Ne01:'), 'Térmica 80mm'],
  ['names one that is gone', registro('Antiga,winspool,Ne01:'), undefined],
  ['has none', registro(''), undefined],
  ['refuses to tell', new Error('Command failed: reg.exe'), undefined],
] as const) {
  test(`the default printer when Windows ${caso}`, async () => {
    const executar = async () => {
      if (resposta instanceof Error) throw resposta;
      return { stdout: resposta };
    };
    assert.equal(await impressoraPadrao(INSTALADAS, executar), padrao);
  });
}
