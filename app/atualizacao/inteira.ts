import { existsSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { numeroDe, registroDe } from '../base/valores.ts';

/** Without these the program does not open, or does not reach WhatsApp. */
export const OBRIGATORIOS = [
  'main.js',
  'paginas/vitrine/ponte.js',
  'package.json',
  'whatsapp/conexao.js',
  'whatsapp/conversas.js',
  'node_modules/baileys',
  'node_modules/qrcode',
].map((caminho) => join(...caminho.split('/')));

/** Every file of a program folder with its size, written when it is packaged. */
export const LISTA_DE_ARQUIVOS = 'arquivos.json';

/** What a program folder lacks. An antivirus takes single files out of it, days after the download too. */
export function cargaValida(pasta: string): { ok: boolean; falta: string[] } {
  if (!existsSync(pasta)) return { ok: false, falta: ['a pasta não existe'] };
  const falta = new Set(OBRIGATORIOS.filter((caminho) => !existsSync(join(pasta, caminho))));
  for (const [nome, tamanho] of Object.entries(listados(pasta))) {
    const caminho = join(...nome.split('/'));
    if (statSync(join(pasta, caminho), { throwIfNoEntry: false })?.size !== numeroDe(tamanho)) {
      falta.add(caminho);
    }
  }
  return { ok: falta.size === 0, falta: [...falta] };
}

function listados(pasta: string) {
  try {
    return registroDe(JSON.parse(readFileSync(join(pasta, LISTA_DE_ARQUIVOS), 'utf8')));
  } catch {
    return {};
  }
}
