/*
 * Runs the measures of the folder `medir` and prints each value beside its target. Whatever lies
 * there, except `medida.ts`, has to export `medir`.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Medida } from './medir/medida.ts';

// One after the other: two measures at once would measure each other.
const pasta = join(import.meta.dirname, 'medir');
for (const arquivo of readdirSync(pasta).filter((nome) => nome !== 'medida.ts')) {
  const { medir }: { medir: () => Promise<Medida[]> } = await import(join(pasta, arquivo));
  console.log(`\n${arquivo.replace('.ts', '')}`);
  for (const { nome, valor, unidade, alvo } of await medir()) {
    const medido = `${valor < 10 ? valor.toFixed(2) : valor.toFixed(0)} ${unidade}`;
    // Targets are upper limits: a value equal to its target still passes.
    const julgado = alvo === undefined ? '' : `  (alvo ${alvo}: ${valor > alvo ? 'NÃO ATINGIDO' : 'ok'})`;
    console.log(`  ${nome.padEnd(70)} ${medido.padStart(12)}${julgado}`);
  }
}
