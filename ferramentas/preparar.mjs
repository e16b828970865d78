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

function instalarNoDebian(nome, pacotes) {
  if (!existsSync('/etc/debian_version') || process.getuid?.() !== 0) return;
  console.log(`Instalando ${nome}…`);
  const instalar = `apt-get install -qy --no-install-recommends ${pacotes}`;
  executar(`apt-get update -q && DEBIAN_FRONTEND=noninteractive ${instalar}`);
}

function prepararNavegador() {
  if (!procurarChromium()) {
    instalarNoDebian('o Chromium', 'chromium fonts-liberation fonts-noto-color-emoji');
  }
  if (!procurarChromium()) desistir(FALTA_O_NAVEGADOR);
}

/** It compiles what is sent to Windows' PowerShell. Where it cannot be had, that test is skipped and says so. */
function prepararCompilador() {
  if (spawnSync('mcs', ['--version']).error) {
    instalarNoDebian('o compilador de C#', 'mono-mcs gcc libc6-dev');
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
if (arquivo === 'ferramentas/testar.ts') prepararCompilador();

if (arquivo) {
  const filho = spawn(nodeDoProjeto(), [arquivo, ...argumentos], { cwd: RAIZ, stdio: 'inherit' });
  // The terminal sends Ctrl+C to both; this process only waits until the other has tidied up.
  process.on('SIGINT', () => {});
  process.on('SIGTERM', () => filho.kill('SIGTERM'));
  filho.on('exit', (codigo, sinal) => process.exit(codigo ?? 128 + (constants.signals[sinal] ?? 0)));
}
