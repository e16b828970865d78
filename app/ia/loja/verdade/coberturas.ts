import { simplificar } from '../../../lingua/frases.ts';
import { cheias, dizemOMesmo, type Ponto, pontosDe } from './apoio.ts';
import { ditosDaLoja } from './escrito.ts';
import { dizem, oracoesDe, palavrasDaFrase, separados } from './oracoes.ts';
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

/** Covers and favours that a shop has only if it writes of them. */
const COBERTURAS = [
  /\b(?:[ao]|pelo|do|no|tem|temos|com|um|nosso|inclui|incluso) (seguro)\b/,
  /\b(cashback)\b/,
  /\b(fidelidade)\b/,
  /\b(?:junta|acumula|ganha)\w* (?:\w+ )?(pontos)\b/,
  /\bvale (presente|compra)/,
  /\b(cupo)(?:m|ns)\b(?! fisca)/,
  /\b(?:com|de|tem|temos|damos|pela) (garantia)\b/,
];

/** "O seguro do aluguel cobre", where no text of the shop knows of any. */
export function cobreOQueNinguemCobre(frase: Frase, { dados }: Sabe): boolean {
  const ditas = oracoesDe(frase).filter(
    (dita) => !/\b(?:nao|nem|sem|se|ninguem|as vezes|confirm\w+|sobre)\b/.test(dita),
  );
  const coisas = ditas.flatMap((dita) => COBERTURAS.flatMap((forma) => forma.exec(dita)?.[1] ?? []));
  if (coisas.length === 0) return false;
  const escritos = simplificar([...ditosDaLoja(dados), ...dados.catalogo.map(({ nome }) => nome)].join(' '));
  return coisas.some((coisa) => !escritos.includes(coisa));
}

const COBRA = /\b(?:cliente paga|cobramos|cobrad[oa]s?|(?:a|pag[oa]s? a) parte|por fora)\b/;
const DE_GRACA =
  /\b(?:gratis|gratuit\w+|de graca|cortesia|por conta da casa|por nossa conta|sem (?:custo|cobrar)|cobert[oa]s?|cobrimos|nao (?:cobr|pag)\w+)\b/;

/** "O conserto é por nossa conta", where the shop writes that it charges for it. */
export function daDeGracaOCobrado(frase: Frase, { dados }: Sabe): boolean {
  const ditas = oracoesDe(frase).filter((dita) => DE_GRACA.test(dita));
  if (ditas.length === 0) return false;
  const cobrados = dizem(dados.textosDaLoja, COBRA)
    .filter((texto) => !/\bnao\b|\bsem\b|\d/.test(texto))
    // Whoever brings it takes no freight.
    .map((texto) => texto.replace(COBRA, ',').replace(/\bfrete\b/, 'entrega'))
    .flatMap((texto) => separados(pontosDe(texto.split(' '))));
  const daFrase = cheias(pontosDe(palavrasDaFrase(frase)));
  return ditas.some((dita) => {
    const ditos = cheias(pontosDe(dita.replace(DE_GRACA, ',').split(' ')));
    const tem = (uns: readonly Ponto[], um: Ponto) => uns.some((outro) => dizemOMesmo(um, outro));
    // "Pode trocar, a gente leva sem cobrar": the rest of the sentence tells what for.
    return cobrados.some(
      (tipo) => tipo.some((um) => tem(ditos, um)) && tipo.every((um) => tem([...ditos, ...daFrase], um)),
    );
  });
}
