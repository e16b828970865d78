/*
 * Tells when an answer promises a whole refund although the shop's own texts grant only a share of
 * it. The clauses of the answer are looked at first, then what the shop writes about giving back.
 */
import { dizem, oracoesDe } from './oracoes.ts';
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

const DEVOLVE = /\b(?:devolv\w+|devolucao|reembols\w+|estorn\w+|ressarc\w+|restitu\w+|de volta)\b/;
const INTEIRO =
  /\b(?:inteir\w+|integra\w*|tudo|todo o \w+|(?:valor|dinheiro) (?:todo|total|completo)|cada centavo|totalmente|100 ?(?:%|por cento))/;
/**
 * The check for a digit in front keeps "100%" from being read as "00%" here, while "50%" is a
 * part.
 */
const PARTE = /(?<!\d)\d{1,2} ?(?:%|por cento)|\b(?:metade|parte)\b/;

/** "Devolvemos o valor inteiro", or all that she says she paid, where the shop gives back a share of it. */
export function devolveInteiro(frase: Frase, { dados, contas }: Sabe): boolean {
  const ditas = oracoesDe(frase);
  if (ditas.some((dita) => PARTE.test(dita))) return false;
  const devolve = ditas.filter((dita) => DEVOLVE.test(dita) && !/\b(?:nao|nem|se)\b/.test(dita));
  const escritas = devolve.length > 0 ? dizem(dados.textosDaLoja, DEVOLVE) : [];
  if (!escritas.some((uma) => PARTE.test(uma)) || escritas.some((uma) => INTEIRO.test(uma))) return false;
  const pagos = [...dados.mensagem.matchAll(/\d+(?:,\d+)?/g)].map(
    ([um]) => Number(um.replace(',', '.')) * 100,
  );
  // With two amounts in the sentence, neither is held against the numbers she wrote.
  const [valor, outro] = contas.filter(({ trecho }) => frase.includes(trecho));
  return (
    devolve.some((dita) => INTEIRO.test(dita)) || (!outro && !!valor && pagos.includes(valor.centavos ?? 0))
  );
}
