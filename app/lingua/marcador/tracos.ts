import { classeDe } from './classes.ts';
import type { NaLoja } from './palavrasDaLoja.ts';

/**
 * What the reader looks at to tell what a word is doing: the word, its neighbours, the shop's names, the question that
 * waits. Whatever is not listed here it cannot learn. The model belongs to these very features: after a change of this
 * file it has to be taught again.
 */
interface Situacao {
  palavras: readonly string[];
  naLoja: readonly NaLoja[];
  /** What was asked last; empty where nothing waits. */
  pergunta: string;
}

/** Verbs and small words that turn what follows them: the last one stands in the features of all words behind it. */
const VIRA = new Set(
  `quero queria querer manda mandar mande traz trazer coloca colocar poe por bota botar ve da separa anota adiciona
  acrescenta inclui faz fazer pedir pede pega reserva tira tirar retira retirar cancela cancelar remove troca trocar muda
  mudar esquece deixa nao sem menos mais so tem teria quanto quantos quanta qual quais quando onde como cade custa vende
  aceita aceitam entrega entregar entregam entregue leva levar moro rua avenida endereco pago pagar pix dinheiro cartao
  troco nome busco buscar passo passar vou verdade melhor digo alias errei ontem comprei pedi pedido gosto adoro amo eh ta
  esta estava veio chegou faltou se porque obrigado obrigada fecha fechar anotar cobrar cobra abre abrir fiado mesa conta
  comanda desconto recebi pagou lanca passa registra vendi vendeu`.split(/\s+/),
);

const FIM_DE_FRASE = /^[.!?⏎;]$/;
const PAUSA = /^[,.!?⏎;:()*-]$/;

function feitio(palavra: string): string {
  if (/^\d+$/.test(palavra))
    return palavra.length < 3 ? `n${palavra.length}` : palavra.length < 5 ? 'n3' : 'n5';
  if (/^\d+[.,]\d\d$/.test(palavra)) return 'valor';
  if (/^\d+[.,:/]/.test(palavra)) return 'fracao';
  if (/^\d/.test(palavra)) return `medida${palavra.replace(/^[\d.,:/]+/, '')}`;
  if (/^[a-z]/.test(palavra)) return 'p';
  return 'sinal';
}

const naLojaDe = (um: NaLoja | undefined): string =>
  um ? `${um.quantos}${um.comeca ? 'c' : ''}${um.seguidas}` : '-';

/** Punctuation, a conjunction, or another word: what one act passes into another by. */
export const passagemDe = (palavra: string): 0 | 1 | 2 =>
  PAUSA.test(palavra) ? 1 : /^(?:e|mas|ai|entao|que|pra|para|por|se)$/.test(palavra) ? 2 : 0;
export const PASSAGENS = 3;

/** The features of every word, as names. */
export function tracosDe({ palavras, naLoja, pergunta }: Situacao): string[][] {
  const n = palavras.length;
  const w = (i: number) => (i < 0 ? '^' : (palavras[i] ?? '$'));
  // Whether a question mark ends the sentence that a word stands in.
  const perguntando: boolean[] = Array.from({ length: n }, () => false);
  for (let i = n - 1, pergunta = false; i >= 0; i--) {
    if (FIM_DE_FRASE.test(w(i))) pergunta = w(i) === '?';
    perguntando[i] = pergunta;
  }
  const classes = palavras.map(classeDe);
  const g = (i: number) => (i < 0 ? '^' : (classes[i] ?? '$'));
  // What else is said between two pauses, and of what kinds it is.
  const daFrase: ReadonlySet<string>[] = [];
  let junta = new Set<string>();
  for (const [i, palavra] of palavras.entries()) {
    if (PAUSA.test(palavra)) junta = new Set();
    else junta.add(`kg=${g(i)}`);
    if (palavra.length > 2 && !PAUSA.test(palavra)) junta.add(`k=${palavra}`);
    daFrase.push(junta);
  }
  const tamanho = n <= 3 ? String(n) : n <= 6 ? '6' : n <= 12 ? '12' : 'mais';
  const todo = n <= 4 ? palavras.join(' ') : '';
  let vira = '^';
  let antesDele = '^';
  let longe = 0;
  let comeco = 0;
  return palavras.map((palavra, i) => {
    if (i > 0 && FIM_DE_FRASE.test(w(i - 1))) comeco = i;
    const loja = naLojaDe(naLoja[i]);
    const lojaAntes = naLojaDe(naLoja[i - 1]);
    const lojaDepois = naLojaDe(naLoja[i + 1]);
    const f = feitio(palavra);
    const tracos = [
      '1',
      `w0=${palavra}`,
      `w-1=${w(i - 1)}`,
      `w+1=${w(i + 1)}`,
      `w-2=${w(i - 2)}`,
      `w+2=${w(i + 2)}`,
      `w-1,0=${w(i - 1)} ${palavra}`,
      `w0,1=${palavra} ${w(i + 1)}`,
      `w-2,-1=${w(i - 2)} ${w(i - 1)}`,
      `w+1,2=${w(i + 1)} ${w(i + 2)}`,
      `g0=${g(i)}`,
      `g-1=${g(i - 1)}`,
      `g+1=${g(i + 1)}`,
      `g-1,0=${g(i - 1)} ${g(i)}`,
      `g0,1=${g(i)} ${g(i + 1)}`,
      `g-2,-1,0=${g(i - 2)} ${g(i - 1)} ${g(i)}`,
      `g0,1,2=${g(i)} ${g(i + 1)} ${g(i + 2)}`,
      `g-1,0,1=${g(i - 1)} ${g(i)} ${g(i + 1)}`,
      `w-1,g0=${w(i - 1)} ${g(i)}`,
      `w0,g1=${palavra} ${g(i + 1)}`,
      `g0,c0=${g(i)} ${loja}`,
      `q,g0=${pergunta} ${g(i)}`,
      `v,g0=${vira} ${g(i)}`,
      `ig=${g(comeco)} ${g(comeco + 1)}`,
      `f0=${f}`,
      `f0,1=${f} ${feitio(w(i + 1))}`,
      `f-1,0=${feitio(w(i - 1))} ${f}`,
      `c0=${loja}`,
      `c-1,0=${lojaAntes} ${loja}`,
      `c0,1=${loja} ${lojaDepois}`,
      `c-1,f0=${lojaAntes} ${f}`,
      `f0,c1=${f} ${lojaDepois}`,
      `w-1,c0=${w(i - 1)} ${loja}`,
      `w0,c1=${palavra} ${lojaDepois}`,
      `w+1,c0=${w(i + 1)} ${loja}`,
      `q=${pergunta}`,
      `q,w0=${pergunta} ${palavra}`,
      `q,f0,t=${pergunta} ${f} ${tamanho}`,
      `q,c0,t=${pergunta} ${loja} ${tamanho}`,
      `v=${vira}`,
      `v,c0=${vira} ${loja}`,
      `v,f0=${vira} ${f}`,
      `v2=${antesDele} ${vira}`,
      `v,l=${vira} ${Math.min(longe, 4)}`,
      `i=${w(comeco)}`,
      `i2=${w(comeco)} ${w(comeco + 1)}`,
      `i,c0=${w(comeco)} ${loja}`,
      `?=${perguntando[i]} ${loja}`,
      `?,v=${perguntando[i]} ${vira}`,
    ];
    tracos.push(...(daFrase[i] ?? []));
    if (i === 0) tracos.push('^', `^q=${pergunta}`);
    if (todo)
      tracos.push(`todo=${todo}`, `q,todo=${pergunta} ${todo}`, `q,gtodo=${pergunta} ${classes.join(' ')}`);
    if (f === 'p' && palavra.length > 4) tracos.push(`p4=${palavra.slice(0, 4)}`, `s3=${palavra.slice(-3)}`);
    if (VIRA.has(palavra)) {
      antesDele = vira;
      vira = palavra;
      longe = 0;
    } else longe++;
    return tracos;
  });
}
