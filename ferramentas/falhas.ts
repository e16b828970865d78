import type { TestEvent } from 'node:test/reporters';

interface Falha {
  arquivo: string;
  /** What failed is a wait that ran out of time, as the browser's and `simulacao/computador/esperar.ts` tell it. */
  esperou: boolean;
}

/** A reporter of Node's test runner: one line for each test that failed by itself. */
export default async function* contarFalhas(eventos: AsyncIterable<TestEvent>): AsyncGenerator<string> {
  for await (const { type, data } of eventos) {
    if (type !== 'test:fail') continue;
    const { failureType, cause } = Object(data.details.error);
    if (failureType === 'subtestsFailed') continue;
    const falha: Falha = { arquivo: data.file ?? data.name, esperou: Object(cause).name === 'TimeoutError' };
    yield `${JSON.stringify(falha)}\n`;
  }
}

export const lerFalhas = (linhas: string): Falha[] =>
  linhas
    .split('\n')
    .filter(Boolean)
    .map((linha) => JSON.parse(linha));
