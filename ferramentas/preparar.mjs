/**
 * Installs what this machine lacks, then runs the rest of the command line under the project's own Node:
 * `node ferramentas/preparar.mjs ferramentas/abrir.ts`. On a fresh clone nothing else is there yet, so this
 * file is plain JavaScript for Node 20 and imports no package.
 */
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { constants } from 'node:os';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { procurarChromium } from './chromium.mjs';

const RAIZ = dirname(dirname(fileURLToPath(import.meta.url)));
const PACOTES_DO_DEBIAN = '--no-install-recommends chromium fonts-liberation fonts-noto-color-emoji';

const FALTA_O_NAVEGADOR =
  'Falta um navegador: instale o Chrome, o Edge ou o Chromium e tente de novo. ' +
  'Para abrir só a janela do programa, basta o Electron: npx install-electron';

const lerJson = (...caminho) => JSON.parse(readFileSync(join(RAIZ, ...caminho), 'utf8'));
const executar = (comando) => spawnSync(comando, { cwd: RAIZ, shell: true, stdio: 'inherit' });

function desistir(frase) {
  console.error(frase);
  process.exit(1);
}

/** npm leaves its own record of what it installed; a package for another kind of machine is missing there by right. */
function pacotesEmDia() {
  try {
    const instalados = lerJson('node_modules', '.package-lock.json').packages;
    return (
      existsSync(nodeDoProjeto()) &&
      Object.entries(lerJson('package-lock.json').packages).every(
        ([pasta, { version, optional }]) =>
          pasta === '' || (instalados[pasta] ? instalados[pasta].version === version : optional),
      )
    );
  } catch {
    return false;
  }
}

const nodeDoProjeto = () =>
  join(RAIZ, 'node_modules', 'node', lerJson('node_modules', 'node', 'package.json').bin.node);

function prepararNavegador() {
  if (procurarChromium()) return;
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    console.log('Instalando o Chromium…');
    executar(`apt-get update -q && DEBIAN_FRONTEND=noninteractive apt-get install -qy ${PACOTES_DO_DEBIAN}`);
  }
  if (!procurarChromium()) {
    desistir(FALTA_O_NAVEGADOR);
  }
}

if (!pacotesEmDia()) {
  console.log('Instalando os pacotes do npm…');
  executar('npm ci --no-audit --no-fund --loglevel=error');
  if (!pacotesEmDia()) desistir('O npm não conseguiu instalar os pacotes: a mensagem dele está acima.');
}

const [arquivo, ...argumentos] = process.argv.slice(2);

// Electron brings its own browser engine: who only opens the real window needs no other.
const janelaReal =
  arquivo === 'ferramentas/abrir.ts' && existsSync(join(RAIZ, 'node_modules', 'electron', 'path.txt'));
if (!janelaReal) prepararNavegador();

if (arquivo) {
  const filho = spawn(nodeDoProjeto(), [arquivo, ...argumentos], { cwd: RAIZ, stdio: 'inherit' });
  // The terminal sends Ctrl+C to both; this process only waits until the other has tidied up.
  process.on('SIGINT', () => {});
  process.on('SIGTERM', () => filho.kill('SIGTERM'));
  filho.on('exit', (codigo, sinal) => process.exit(codigo ?? 128 + (constants.signals[sinal] ?? 0)));
}
