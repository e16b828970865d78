/*
 * Times how long a receipt takes to become printer bytes by sending it down the real print path
 * fifty times, with a `spawn` that stops the clock and throws instead of starting a process. The
 * loop and that `spawn` share `pedido`, so each print must end before the next begins.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { abrirConfiguracao } from '../../app/base/configuracao.ts';
import { imprimirCupom, type OpcoesDaImpressao } from '../../app/impressao/cupom.ts';
import { imprimirRaw } from '../../app/impressao/raw-windows.ts';
import { type Medida, mediana } from './medida.ts';

/**
 * The text is 51 characters or more before the cut, so each line comes out at exactly 48, accents
 * and dash included.
 */
const CUPOM = Array.from({ length: 60 }, (_, i) =>
  `${i + 1}x Pão na chapa c/ requeijão – sem açúcar, ½ porção`.padEnd(48).slice(0, 48),
).join('\n');

/** A receipt of 60 lines, from the panel's request to the moment at which the print command gets its bytes. */
export async function medir(): Promise<Medida[]> {
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const tempos: number[] = [];
  let pedido = 0;
  const opcoes: OpcoesDaImpressao = {
    config: abrirConfiguracao(pasta),
    versao: '',
    nomeDaLoja: () => '',
    plataforma: 'win32',
    log: () => {},
    aoEsperar: () => {},
    direto: (bytes, impressora) =>
      imprimirRaw(bytes, impressora, {
        plataforma: 'win32',
        tmpdir: () => pasta,
        spawn() {
          // Read before the throw, so the cost of handling the error stays outside the timing.
          tempos.push(performance.now() - pedido);
          throw new Error('medido');
        },
      }),
  };
  try {
    for (let i = 0; i < 50; i++) {
      pedido = performance.now();
      await imprimirCupom(opcoes, CUPOM, async () => ({ sucesso: true, motivo: '' }));
    }
  } finally {
    rmSync(pasta, { recursive: true });
  }
  return [
    { nome: 'Cupom de 60 linhas: do pedido aos bytes', valor: mediana(tempos), unidade: 'ms', alvo: 5 },
    { nome: 'O primeiro cupom do dia', valor: tempos[0] ?? 0, unidade: 'ms' },
  ];
}
