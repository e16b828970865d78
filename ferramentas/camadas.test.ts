/*
 * Reads the source files as text, gathers their relative imports and holds them against `TIRA_DE`,
 * the table of which subject may take from which. `assuntoDe` turns a path into a subject and
 * `pode` judges one import by it. The tests check the table's own order, then the program's
 * imports against it, then that nothing under `app` reaches outside or into test code, and last
 * that no imports run in a circle.
 */
import assert from 'node:assert/strict';
import { globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';
import { test } from 'node:test';

/**
 * What each subject may take from, the ground first. Of another subject it takes types alone: what it does with that one
 * comes in its own options, and `main.ts` hands it over. Code for several subjects lies in `base`, `lingua` and
 * `produtos`.
 */
const TIRA_DE: Readonly<Record<string, string>> = {
  base: '',
  lingua: 'base',
  produtos: 'base lingua',
  fala: 'base',
  impressao: 'base',
  janela: 'base',
  tv: 'base',
  visor: 'base',
  conta: 'base janela',
  pdv: 'base conta janela',
  atualizacao: 'base pdv',
  nuvraOs: 'base conta janela',
  programas: 'base janela nuvraOs pdv',
  vitrine: 'base conta impressao janela pdv',

  'whatsapp/habitosDaConversa': '',
  'whatsapp/whatsappWeb': 'base',
  'whatsapp/janelaWeb': 'base whatsapp/whatsappWeb',
  'whatsapp/conversas': 'base',
  'whatsapp/pedido': 'base lingua produtos',
  'whatsapp/produtos': 'base lingua produtos whatsapp/pedido',
  'whatsapp/conexao': 'base whatsapp/habitosDaConversa whatsapp/conversas whatsapp/pedido',
  'whatsapp/fornecedores': 'base',
  'whatsapp/cardapio': 'base lingua produtos whatsapp/conversas whatsapp/pedido whatsapp/conexao',
  'whatsapp/aba': 'base whatsapp/conversas whatsapp/conexao',
  'whatsapp/atendente': 'base lingua produtos whatsapp/conversas whatsapp/pedido whatsapp/produtos',
  'whatsapp/robo':
    'base lingua produtos whatsapp/conversas whatsapp/pedido whatsapp/produtos whatsapp/conexao whatsapp/cardapio whatsapp/aba whatsapp/atendente',
  'whatsapp/whatsapp':
    'base janela whatsapp/conexao whatsapp/fornecedores whatsapp/cardapio whatsapp/aba whatsapp/robo',

  ia: 'base lingua produtos whatsapp/pedido whatsapp/produtos whatsapp/atendente whatsapp/robo',
  voz: 'base lingua produtos',

  'paginas/estilo': '',
  'paginas/pecas': 'base',
  'paginas/abas': 'base janela',
  'paginas/abrindo': 'base',
  'paginas/boca': 'base paginas/pecas',
  'paginas/bolha': 'base',
  'paginas/campainha': 'whatsapp/aba',
  'paginas/configuracoes': 'base visor conta pdv paginas/pecas',
  'paginas/encarte': 'base',
  'paginas/entrar': 'base conta paginas/pecas',
  'paginas/inicio': 'base paginas/pecas',
  'paginas/nuvraos-abrindo': 'paginas/estilo',
  'paginas/ouvido': 'base',
  'paginas/sem-conexao': 'base paginas/estilo',
  'paginas/sem-pdv': 'base paginas/estilo paginas/pecas',
  'paginas/visor': 'base',
  'paginas/vitrine': 'base impressao pdv vitrine',
  'paginas/whatsapp':
    'base whatsapp/habitosDaConversa whatsapp/conversas whatsapp/pedido whatsapp/conexao whatsapp/atendente paginas/pecas',
};

interface Importacao {
  de: string;
  alvo: string;
  /** Gone when the program runs. */
  soTipo: boolean;
}

/**
 * Catches `from`, bare and `import()` forms, also over several lines. Only paths that begin with a
 * dot count, so packages stay out. The first group is filled by `import type` or `export type`
 * alone: `import { type A } from './a.ts'` counts as needed at run time.
 */
const IMPORTA = /(?:^(?:import|export)( type)?\b[^;'"]*? from |^import |import\()'(\.[^']+)'/gm;
const DE_TESTE = /\.test\.tsx?$|DeProva\.ts$|\/deProva\//;
const CONTRATO = /^app\/paginas\/[^/]+\/(?:contrato|ponte\.ts$)/;

const importacoes: Importacao[] = globSync('{app,simulacao,ferramentas,percursos}/**/*.{ts,tsx}').flatMap(
  (caminho) => {
    // The patterns and the table are written with forward slashes, which Windows paths lack.
    const de = caminho.replaceAll(sep, '/');
    return Array.from(readFileSync(caminho, 'utf8').matchAll(IMPORTA), ([, tipo, alvo = '']) => ({
      de,
      alvo: join(dirname(de), alvo).replaceAll(sep, '/'),
      soTipo: tipo !== undefined,
    }));
  },
);
const doPrograma = importacoes.filter(({ de }) => de.startsWith('app/') && !DE_TESTE.test(de));

/** `conversas.ts` and what lies in `conversas/` are one subject; `paginas` and `whatsapp` hold several. */
function assuntoDe(arquivo: string): string {
  // `app/whatsapp/conversas/lembranca.ts` and `app/whatsapp/conversas.ts` both give
  // `whatsapp/conversas`, `app/base/valores.ts` gives `base`, and `app/main.ts` gives `main`.
  // Cutting at the first dot also drops endings such as `.electron.ts`.
  const [, pasta = '', parte = ''] = arquivo.split('/').map((nome) => nome.replace(/\..*/, ''));
  return ['paginas', 'whatsapp'].includes(pasta) ? `${pasta}/${parte}` : pasta;
}

function pode({ de, alvo, soTipo }: Importacao): boolean {
  const [assunto, outro] = [assuntoDe(de), assuntoDe(alvo)];
  // `main` may take from everything, and files of one subject from each other, without a word in
  // the table.
  if (assunto === 'main' || assunto === outro) return true;
  const dePagina = assunto.startsWith('paginas/');
  // A subject knows the terms on which it talks with its page.
  if (CONTRATO.test(alvo)) return !dePagina;
  // Values, not just types, may come from the three common subjects or from within the same top
  // folder: `whatsapp/robo` may run code of `whatsapp/cardapio`, but `atualizacao` gets only types
  // from `pdv`.
  const comum =
    ['base', 'lingua', 'produtos'].includes(outro) || assunto.split('/')[0] === outro.split('/')[0];
  // Pages are spared the types-only rule, yet still need the entry in the table. A subject that
  // the table lacks is refused, so a new folder needs its own line there.
  return (soTipo || comum || dePagina) && (TIRA_DE[assunto]?.split(' ').includes(outro) ?? false);
}

test('the subjects stand one above the other', () => {
  const assuntos = Object.keys(TIRA_DE);
  for (const [lugar, assunto] of assuntos.entries()) {
    // Splitting an empty entry gives one empty string, which has to pass as well. The order of the
    // keys is the order of the layers, so moving a line can break this.
    const abaixo = new Set(['', ...assuntos.slice(0, lugar)]);
    for (const outro of TIRA_DE[assunto]?.split(' ') ?? [])
      assert.ok(abaixo.has(outro), `${outro} does not stand before ${assunto}`);
  }
});

test('a subject takes only from those below it', () => {
  assert.deepEqual(
    doPrograma.filter((uma) => !pode(uma)),
    [],
  );
});

test('what ships knows no test and no simulation', () => {
  const alheias = doPrograma.filter(({ alvo }) => !alvo.startsWith('app/') || DE_TESTE.test(alvo));
  assert.deepEqual(alheias, []);
});

test('no file needs itself to run', () => {
  // Here tests, simulations and tools count too; imports of types alone are left out, since they
  // cannot close a circle at run time.
  const precisaDe = Map.groupBy(
    importacoes.filter(({ soTipo }) => !soTipo),
    ({ de }) => de,
  );
  const circulos: string[][] = [];
  const vistos = new Set<string>();
  function seguir(arquivo: string, caminho: string[]): void {
    // Has to come before the look at `vistos`, since a file met again on its own path was already
    // seen. Coming back to `a` along `x, a, b` records `a, b`, without the `x` that only led
    // there.
    if (caminho.includes(arquivo)) circulos.push(caminho.slice(caminho.indexOf(arquivo)).sort());
    // The imports of a file are followed once, which keeps the walk short however many paths lead
    // to it.
    if (vistos.has(arquivo)) return;
    vistos.add(arquivo);
    for (const { alvo } of precisaDe.get(arquivo) ?? []) seguir(alvo, [...caminho, arquivo]);
  }
  for (const arquivo of precisaDe.keys()) seguir(arquivo, []);
  assert.deepEqual(circulos, []);
});
