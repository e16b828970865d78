/*
 * Checks the decisions about the till as plain functions of the facts given to them, with no
 * process, port or clock involved. The two tests about restarting begin with facts that allow one
 * and change a few at a time, to see which reason holds it back. The last test feeds netstat lines
 * to the search for the process that holds a port.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { decidir, decidirNoArranque, decidirSeReinicia } from './decisoes.ts';
import { pidDaPorta } from './windows.ts';

test('the till’s tab shows whatever serves, and installs nothing by itself', () => {
  for (const [portaAberta, emVoo, exeExiste, decisao] of [
    [true, true, false, 'carregar'],
    [false, true, true, 'aguardar'],
    [false, false, true, 'arrancar'],
    [false, false, false, 'instalar'],
  ] as const) {
    assert.equal(decidir({ portaAberta, intruso: null, emVoo, exeExiste }), decisao);
  }
  // An empty name still means an intruder, one that Windows did not name; only null means none.
  const ocupada = { portaAberta: true, intruso: '', emVoo: false, exeExiste: false };
  assert.equal(decidir(ocupada), 'desocupar');
});

const MINUTO = 60_000;
const AGORA = 1_800_000_000_000;

// The base case sits exactly on the limit: 10 minutes away from the till's tab is enough, and one
// millisecond less gives 'saiu-agora'. On the tab itself only `true` frees the till, and then the
// time of leaving is not looked at.
test('a running till is restarted for a newer package only where no sale can be lost', () => {
  const fatos = {
    temCaixaDePe: true,
    publicadoEm: AGORA - 30 * MINUTO,
    arrancadoEm: AGORA - 60 * MINUTO,
    abaAtual: 'vitrine',
    saiuDoCaixaEm: AGORA - 10 * MINUTO,
    agora: AGORA,
    caixaOcioso: null,
  };
  for (const [mudanca, veredito] of [
    [{}, 'reiniciar'],
    [{ saiuDoCaixaEm: AGORA - 10 * MINUTO + 1 }, 'saiu-agora'],
    [{ saiuDoCaixaEm: 0 }, 'saiu-agora'],
    [{ abaAtual: 'pdv' }, 'no-caixa-agora'],
    [{ abaAtual: 'pdv', caixaOcioso: false }, 'no-caixa-agora'],
    [{ abaAtual: 'pdv', caixaOcioso: true, saiuDoCaixaEm: 0 }, 'reiniciar-ocioso'],
    [{ publicadoEm: fatos.arrancadoEm }, 'ja-esta-novo'],
    [{ publicadoEm: 0 }, 'nao-sei-a-publicacao'],
    [{ arrancadoEm: 0 }, 'nao-sei-a-idade'],
    [{ temCaixaDePe: false }, 'sem-caixa'],
  ] as const) {
    assert.equal(decidirSeReinicia({ ...fatos, ...mudanca }), veredito, JSON.stringify(mudanca));
  }
});

// Unlike above, a screen that cannot tell (null) does not prevent the restart. In the third case
// the package is 1 ms newer than the till, yet the till stays, because it did not start before the
// program.
test('a till that outlived an update of the program is replaced unless it says that it is selling', () => {
  const fatos = {
    publicadoEm: AGORA - 30 * MINUTO,
    arrancadoEm: AGORA - 60 * MINUTO,
    programaArrancouEm: AGORA,
    caixaOcioso: null,
  };
  for (const [mudanca, veredito] of [
    [{}, 'reiniciar-no-arranque'],
    [{ caixaOcioso: false }, 'venda-na-tela'],
    [{ arrancadoEm: AGORA, publicadoEm: AGORA + 1 }, 'ja-esta-novo'],
    [{ publicadoEm: fatos.arrancadoEm }, 'ja-esta-novo'],
    [{ publicadoEm: 0 }, 'nao-sei-a-publicacao'],
    [{ arrancadoEm: 0 }, 'nao-sei-a-idade'],
  ] as const) {
    assert.equal(decidirNoArranque({ ...fatos, ...mudanca }), veredito, JSON.stringify(mudanca));
  }
});

// The state word changes with the language, so it cannot identify the listener. The other lines
// are near misses: 5000 as the remote port, 50000 that merely begins with it, and a closing
// connection with process 0. Without a listener the answer is 0.
test('the holder of a port is read from netstat in any language', () => {
  const escuta = '  TCP    127.0.0.1:5000         0.0.0.0:0              LISTENING       812';
  const conversa = '  TCP    127.0.0.1:5000         127.0.0.1:50123        ESTABLISHED     931';
  const deFora = '  TCP    192.168.0.7:50123      10.0.0.2:5000          ESTABLISHED     44';
  const parecida = '  TCP    0.0.0.0:50000          0.0.0.0:0              LISTENING       55';
  const fechando = '  TCP    127.0.0.1:5000         127.0.0.1:50124        TIME_WAIT       0';
  const cabecalho = '  Proto  Endereço local         Endereço externo       Estado          PID';
  for (const [linhas, processo] of [
    [[cabecalho, deFora, conversa, escuta], 812],
    [[cabecalho, escuta.replace('LISTENING', 'ABHÖREN')], 812],
    [[fechando, deFora, parecida], 0],
    [[''], 0],
  ] as const) {
    assert.equal(pidDaPorta(linhas.join('\r\n'), 5000), processo);
  }
});
