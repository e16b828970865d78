/*
 * Answers a program's calls for links, network, shortcuts, sleep, encryption and screen capture,
 * within its own process. Where the computer has to act or know, `computador.avisar` tells it; in
 * the other direction the computer calls `aqui.atalho`, which runs the callback kept here.
 * Shortcuts and keep-awake requests live in module-wide collections, so the whole process shares
 * them. Encryption tells the computer nothing: it works with a key file in the computer's folder.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { app, exigirPronto } from './app.ts';
import { aqui, computador, PASTA_DO_COMPUTADOR } from './canal.ts';
import { nativeImage } from './imagem.ts';
import { screen } from './tela.ts';

export const shell = {
  openExternal: async (url: string): Promise<void> => computador.avisar('abrirNoNavegador', url),
};

/** As a page of the default session would, but without its cookies. */
export const net = {
  fetch: (pedido: string | URL | Request, opcoes?: RequestInit) => fetch(pedido, opcoes),
};

const atalhos = new Map<string, () => void>();
/**
 * The whole list goes each time, because the computer replaces what it held for this program.
 */
const contarAtalhos = () => computador.avisar('atalhos', [...atalhos.keys()]);

export const globalShortcut = {
  register(tecla: string, aoApertar: () => void): boolean {
    exigirPronto('globalShortcut');
    // A key that is already taken keeps its first callback, and the computer hears nothing.
    if (atalhos.has(tecla)) return false;
    atalhos.set(tecla, aoApertar);
    contarAtalhos();
    return true;
  },
  isRegistered(tecla: string): boolean {
    exigirPronto('globalShortcut');
    return atalhos.has(tecla);
  },
  unregister(tecla: string): void {
    exigirPronto('globalShortcut');
    if (atalhos.delete(tecla)) contarAtalhos();
  },
  unregisterAll(): void {
    exigirPronto('globalShortcut');
    atalhos.clear();
    contarAtalhos();
  },
};
// A key that was given up while the press was on its way finds no callback, and nothing happens.
aqui.atalho = (tecla) => atalhos.get(tecla)?.();

const acordando = new Set<number>();
let proximoPedido = 0;
/**
 * The computer learns only yes or no. With two requests open, stopping one still sends true;
 * stopping the second sends false.
 */
const contarSeAcorda = () => computador.avisar('manterAcordado', acordando.size > 0);

/** Here only the whole computer can sleep: its screen is always on. */
export const powerSaveBlocker = {
  start(_tipo: 'prevent-app-suspension' | 'prevent-display-sleep'): number {
    acordando.add(proximoPedido);
    contarSeAcorda();
    // Returns the number just added and then counts on, so numbers start at 0 and a stopped one is
    // not given out again.
    return proximoPedido++;
  },
  isStarted: (pedido: number): boolean => acordando.has(pedido),
  stop(pedido: number): boolean {
    const estava = acordando.delete(pedido);
    contarSeAcorda();
    return estava;
  },
};

/** Windows keeps one key for each of its users; here it lies in the computer's folder. */
const ARQUIVO_DA_CHAVE = join(PASTA_DO_COMPUTADOR, 'Sistema', 'chaveDoUsuario');
/**
 * The key is made at the first use and read from the file ever after; if the file is lost, older
 * ciphertexts can no longer be read. `Sistema` must exist by then, as `writeFileSync` creates no
 * folders.
 */
function chaveDoUsuario(): Buffer {
  if (!existsSync(ARQUIVO_DA_CHAVE)) writeFileSync(ARQUIVO_DA_CHAVE, randomBytes(32), { mode: 0o600 });
  return readFileSync(ARQUIVO_DA_CHAVE);
}

const MARCA = Buffer.from('v10');
const BYTES_DO_INICIO = 12;
const BYTES_DO_SELO = 16;

export const safeStorage = {
  isEncryptionAvailable: (): boolean => app.isReady(),
  encryptString(texto: string): Buffer {
    exigirPronto('safeStorage');
    // GCM must not meet the same start twice under one key, so each call draws a new one, and
    // equal texts give different results.
    const inicio = randomBytes(BYTES_DO_INICIO);
    const cifra = createCipheriv('aes-256-gcm', chaveDoUsuario(), inicio);
    const cifrado = Buffer.concat([cifra.update(texto, 'utf8'), cifra.final()]);
    // The tag exists only after `final()`. Five ASCII letters give 3 + 12 + 16 + 5 = 36 bytes.
    return Buffer.concat([MARCA, inicio, cifra.getAuthTag(), cifrado]);
  },
  decryptString(cifrado: Buffer): string {
    exigirPronto('safeStorage');
    const erro = 'Error while decrypting the ciphertext provided to safeStorage.decryptString.';
    if (!cifrado.subarray(0, MARCA.length).equals(MARCA)) throw new Error(erro);
    // The tag starts at 3 + 12 = 15 and the ciphertext at 15 + 16 = 31.
    const selo = MARCA.length + BYTES_DO_INICIO;
    try {
      const cifra = createDecipheriv('aes-256-gcm', chaveDoUsuario(), cifrado.subarray(MARCA.length, selo));
      cifra.setAuthTag(cifrado.subarray(selo, selo + BYTES_DO_SELO));
      // `final` throws when the tag does not fit the key and the bytes, so no unverified text is
      // returned; the caller sees the same message as for a missing mark.
      return cifra.update(cifrado.subarray(selo + BYTES_DO_SELO), undefined, 'utf8') + cifra.final('utf8');
    } catch {
      throw new Error(erro);
    }
  },
};

export const desktopCapturer = {
  async getSources({ types }: Pick<Electron.SourcesOptions, 'types'>) {
    // Asking for windows alone gives an empty list.
    const telas = types.includes('screen') ? screen.getAllDisplays() : [];
    return telas.map(({ id, label }, i) => ({
      id: `screen:${i}:0`,
      name: label,
      display_id: String(id),
      thumbnail: nativeImage.createEmpty(),
      appIcon: null,
    }));
  },
};
