import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { JuizoEscrito } from '../../../app/lingua/desfechos/juizo.ts';
import { aprenderArvoresDoJuizo } from './juizo.ts';
import { julgarTodos } from './julgados.ts';
import { aprenderRede } from './rede.ts';

/** Learns from the outcomes of known sentences which ones to trust: trees and a network, which err in different ones. */
export async function aprenderDesfechos(de: string): Promise<JuizoEscrito> {
  const pasta = mkdtempSync(join(tmpdir(), 'desfechos-'));
  try {
    const julgados = await julgarTodos(pasta);
    const [arvores, rede] = await Promise.all([
      aprenderArvoresDoJuizo(julgados, de),
      aprenderRede(pasta, julgados.provados),
    ]);
    return { de, ...arvores, rede };
  } finally {
    rmSync(pasta, { recursive: true });
  }
}
