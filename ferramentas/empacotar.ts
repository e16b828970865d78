/*
 * Builds the program folder from nothing, packs it and describes the result in a pointer file.
 * construir comes first, because the version and the address are read back from the record it
 * writes; a digest is taken only once its file is finished on disk. Run directly, it takes an
 * optional --registro file; imported, empacotar returns the paths and the pointer.
 */
import { createHash } from 'node:crypto';
import { createWriteStream, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { parseArgs } from 'node:util';
import { createPackage } from '@electron/asar';
import { ZipFile } from 'yazl';
import { ID_DO_PROGRAMA, NOME_DO_PROGRAMA } from '../app/base/fabricante.ts';
import { arquivosDe, construir, construirSocorro, type Gravado } from './construir.ts';

const RAIZ = dirname(import.meta.dirname);
const PACOTES = join(RAIZ, 'construido', 'pacotes');

/**
 * Makes what is published: the program folder, its ZIP, the version pointer with the digests and, on Windows,
 * the installer. `registro` is a JSON file with the version and the maker's real addresses.
 */
export async function empacotar(registro: Gravado = {}, destino = PACOTES) {
  // Whatever destino held is erased, so it must be a folder of this step's own.
  rmSync(destino, { recursive: true, force: true });
  mkdirSync(destino, { recursive: true });
  const pasta = join(destino, 'programa');
  await construir(pasta, registro);
  const { version, urlDaVersao } = lerJson(join(pasta, 'package.json'));
  const electron: string = lerJson(join(RAIZ, 'node_modules', 'electron', 'package.json')).version;

  const carga = join(destino, `razidi-${version}.zip`);
  await compactar(pasta, carga);
  const instalador = process.platform === 'win32' ? await fazerInstalador(pasta, destino, electron) : null;

  // Resolved against urlDaVersao, the name replaces whatever follows its last slash: a base ending
  // in /baixar/versao.json gives /baixar/razidi-1.2.0.zip. Without a base, new URL throws.
  const publicado = (arquivo: string) => new URL(arquivo.slice(destino.length + 1), urlDaVersao).href;
  // Off Windows instalador is null, and spreading null adds nothing: the two installer keys are
  // then absent.
  const ponteiro = {
    versao: version,
    url: publicado(carga),
    sha256: sha256(carga),
    electron,
    ...(instalador && { instalador: publicado(instalador), sha256_instalador: sha256(instalador) }),
  };
  writeFileSync(join(destino, 'versao.json'), `${JSON.stringify(ponteiro, null, 2)}\n`);
  return { pasta, carga, ponteiro };
}

async function compactar(pasta: string, arquivo: string): Promise<void> {
  const zip = new ZipFile();
  // The same content must give the same digest, whenever and wherever it is packed.
  const mtime = new Date(2000, 0, 1);
  for (const nome of arquivosDe(pasta)) {
    // arquivosDe sorts the names, so the order of entries is fixed too. The DOS field holds local
    // time without a zone, so local midnight gives the same bytes in every zone.
    zip.addFile(join(pasta, nome), nome, { mtime, mode: 0o100644, forceDosTimestamp: true });
  }
  // Without end() the output stream would never finish, and the pipeline below would wait for
  // ever.
  zip.end();
  await pipeline(zip.outputStream, createWriteStream(arquivo));
}

async function fazerInstalador(pasta: string, destino: string, electronVersion: string): Promise<string> {
  // Loaded here, so that only a run that makes an installer needs it.
  const { build, Platform } = await import('electron-builder');
  const socorro = join(destino, 'socorro');
  await construirSocorro(socorro);
  await createPackage(socorro, `${socorro}.asar`);
  // build gives the list of files made; of these only the first is published.
  const [feito] = await build({
    targets: Platform.WINDOWS.createTarget('nsis'),
    publish: 'never',
    config: {
      appId: ID_DO_PROGRAMA,
      productName: NOME_DO_PROGRAMA,
      electronVersion,
      // The updater swaps the program folder by renaming it, so it must be a folder.
      asar: false,
      npmRebuild: false,
      directories: { app: pasta, output: destino, buildResources: join(RAIZ, 'ferramentas', 'instalador') },
      // Where Electron looks last for a program to open.
      extraResources: [{ from: `${socorro}.asar`, to: 'default_app.asar' }],
      win: { icon: join(pasta, 'icone.png'), executableName: NOME_DO_PROGRAMA },
      nsis: {
        oneClick: true,
        perMachine: false,
        artifactName: `razidi-instalador-\${version}.\${ext}`,
        include: join(RAIZ, 'ferramentas', 'instalador', 'instalador.nsh'),
      },
    },
  });
  if (!feito) throw new Error('o instalador não foi feito');
  return feito;
}

const sha256 = (arquivo: string) => createHash('sha256').update(readFileSync(arquivo)).digest('hex');
const lerJson = (arquivo: string) => JSON.parse(readFileSync(arquivo, 'utf8'));

if (import.meta.main) {
  const { values } = parseArgs({ options: { registro: { type: 'string' } } });
  const { ponteiro } = await empacotar(values.registro ? lerJson(values.registro) : {});
  console.log(`${PACOTES}\n${JSON.stringify(ponteiro, null, 2)}`);
}
