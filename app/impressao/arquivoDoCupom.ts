import { randomInt } from 'node:crypto';
import { readdir, unlink } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

const NOME = /^nuvradelivery-cupom-(\d+)-[0-9a-z]{6}\.bin$/;
/** Far longer than any job takes. */
const VELHO_MS = 5 * 60_000;

/** Two jobs begun in the same millisecond must not share a file: one order would print twice, the other never. */
export function nomeDoArquivo(): string {
  const sorteio = randomInt(36 ** 6)
    .toString(36)
    .padStart(6, '0');
  return `nuvradelivery-cupom-${Date.now()}-${sorteio}.bin`;
}

/** A program that ended in the middle of a print left a customer's name, phone and address behind. */
export async function apagarSobras(pasta = tmpdir(), agora = Date.now()): Promise<void> {
  const nomes = await readdir(pasta).catch(() => []);
  const sobras = nomes.filter((nome) => agora - Number(NOME.exec(nome)?.[1]) > VELHO_MS);
  await Promise.allSettled(sobras.map((nome) => unlink(join(pasta, nome))));
}
