import { emReais } from '../../base/reais.ts';
import {
  cardapioNumerado,
  exemploDeNumeros,
  type NumberedDish,
  textoDoCardapio,
} from '../pedido/carrinhoDaConversa.ts';
import type { MenuDish } from '../pedido/tipos.ts';
import { CSS_DO_CARTAZ } from './estiloDoCartaz.ts';

/**
 * Today's menu as one square picture: a photo for each dish would be a burst of messages, which gets a number banned.
 * The list always goes as text too, for poor connections.
 */

/** Pixels. */
export const LADO_DO_CARTAZ = 1080;
const COLUNAS_NO_MAXIMO = 3;
/** The tallest photo with which 1, 2, 3, 4 rows of dishes fit into the square, all names on two lines. Measured. */
const ALTURA_POR_FILEIRAS = [260, 260, 140, 72] as const;
const MAXIMO_NO_CARTAZ = ALTURA_POR_FILEIRAS.length * COLUNAS_NO_MAXIMO;
/** WhatsApp cuts a longer caption at its end, where it says how to order. */
const LETRAS_NA_LEGENDA = 900;

/** The first dishes, in the menu's order and with its numbers. The others stand in the text. */
export const pratosDoCartaz = (pratos: readonly MenuDish[]): NumberedDish[] =>
  cardapioNumerado(pratos).slice(0, MAXIMO_NO_CARTAZ);

/** Four go two by two: none stands alone in a row. */
const colunasDoCartaz = (quantos: number): number =>
  quantos === 4 ? 2 : Math.min(Math.max(quantos, 1), COLUNAS_NO_MAXIMO);

function alturaDaFotoPara(quantos: number): number {
  const fileiras = Math.ceil(Math.max(quantos, 1) / colunasDoCartaz(quantos));
  return ALTURA_POR_FILEIRAS[fileiras - 1] ?? ALTURA_POR_FILEIRAS[3];
}

/** The poster as a page that runs nothing and loads nothing. Photos are laid over the numbers afterwards. */
export function htmlDoCartaz(pratos: readonly MenuDish[], { nomeDaLoja }: { nomeDaLoja: string }): string {
  const noCartaz = pratosDoCartaz(pratos);
  const foto = alturaDaFotoPara(noCartaz.length);
  const etiqueta = Math.round(Math.min(44, foto / 2));
  const medidas = {
    lado: LADO_DO_CARTAZ,
    foto,
    numero: Math.round(foto * 0.42),
    etiqueta,
    'letra-da-etiqueta': Math.round(etiqueta * 0.6),
    'respiro-da-etiqueta': Math.round(etiqueta * 0.23),
  };
  const variaveis = Object.entries(medidas).map(([nome, valor]) => `--${nome}: ${valor}px;`);
  const loja = nomeDaLoja.trim();
  const exemplo = exemploDeNumeros(noCartaz);
  const comoPedir = exemplo && `Me manda os <b>números</b> do que você quer — ex.: <b>${exemplo}</b>`;
  return `<!doctype html>
<html lang="pt-BR">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; img-src data:; style-src 'unsafe-inline'">
<style>:root { ${variaveis.join(' ')} --colunas: ${colunasDoCartaz(noCartaz.length)}; }
${CSS_DO_CARTAZ}</style>
</head>
<body>
<header><h1>Cardápio de hoje</h1>${loja && `<p>${escapar(loja)}</p>`}</header>
<main>${noCartaz.map(cartao).join('\n')}</main>
<footer>${comoPedir || 'Por hoje acabou tudo'}</footer>
</body>
</html>`;
}

function cartao({ numero, nome, preco, esgotado }: NumberedDish): string {
  return `<article${esgotado ? ' class="esgotado"' : ''}>
<div class="foto">${numero}</div>
<b class="numero">${numero}</b>
<h2>${escapar(nome)}</h2>
<p>${esgotado ? 'acabou hoje' : escapar(emReais(preco))}</p>
</article>`;
}

const REFERENCIAS: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

const escapar = (texto: string): string => texto.replace(/[&<>"']/g, (letra) => REFERENCIAS[letra] ?? '');

/** What stands below the picture, and what follows it as a message of its own. Both are empty without dishes. */
interface PosterSendPlan {
  legenda: string;
  textoAparte: string;
}

/** `modelo` is the shop's own wording of the menu; empty or null for none. */
export function comoMandarOCardapio(
  pratos: readonly MenuDish[],
  nomeDaLoja: string,
  modelo: string | null,
): PosterSendPlan {
  const texto = textoDoCardapio(pratos, nomeDaLoja, modelo);
  if (texto.length <= LETRAS_NA_LEGENDA) return { legenda: texto, textoAparte: '' };
  return { legenda: tituloDaLoja(texto, modelo) || tituloDeSempre(nomeDaLoja), textoAparte: texto };
}

function tituloDaLoja(texto: string, modelo: string | null): string {
  const proprio = modelo?.trim() ?? '';
  if (!proprio || proprio.startsWith('{pratos}')) return '';
  const titulo = texto.split('\n', 1)[0]?.trim() ?? '';
  return titulo.length <= LETRAS_NA_LEGENDA ? titulo : '';
}

function tituloDeSempre(nomeDaLoja: string): string {
  const loja = nomeDaLoja.trim();
  return `*Cardápio de hoje${loja && ` — ${loja}`}*`;
}
