import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { JuizoEscrito } from '../../../app/lingua/desfechos/juizo.ts';
import { aprenderArvoresDoJuizo } from './juizo.ts';
import { julgarTodos } from './julgados.ts';
import { aprenderRede } from './rede.ts';

/** What is done to a sale can be told in so many ways that smaller trees leave much unlearnt. */
const AJUSTES = { arvores: 200, folhas: 40, passo: 0.12, poucos: 20, vistos: 0.4 };

/** Learns from the outcomes of known sentences which ones to trust: trees and a network, which err in different ones. */
export async function aprenderDesfechos(de: string): Promise<JuizoEscrito> {
  const pasta = mkdtempSync(join(tmpdir(), 'desfechos-'));
  try {
    const julgados = await julgarTodos(pasta);
    const [arvores, rede] = await Promise.all([
      aprenderArvoresDoJuizo(julgados, de, AJUSTES),
      aprenderRede(pasta, julgados.provados),
    ]);
    return { de, ...arvores, rede };
  } finally {
    rmSync(pasta, { recursive: true });
  }
}
