import { cheias, dizemOMesmo, type Ponto, pontosDe } from './apoio.ts';
import { emFrases } from './escrito.ts';
import { palavrasDaFrase, palavrasDe, separados } from './oracoes.ts';
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

/** "Medicamento não tem troca": what it is about, each thing by itself, and what it denies them. */
interface Excecao {
  tipos: readonly (readonly Ponto[])[];
  nega: readonly Ponto[];
}

const NEGA = /^(?:nao|nem|nunca)$/;
/** Behind these stands an exception to the exception. */
const RESSALVA = /\b(?:so|somente|apenas|salvo|exceto|mas|menos|se|sem|a nao ser)\b/;

function excecaoEm(texto: string): Excecao | null {
  const palavras = palavrasDe(texto);
  const corte = palavras.findIndex((uma) => NEGA.test(uma));
  if (corte < 0 || RESSALVA.test(palavras.join(' '))) return null;
  const pontos = pontosDe(palavras);
  // "Não entregamos além de 5 km" is told by reckoning.
  if (pontos.some(({ numero }) => numero)) return null;
  // "Você escolhe o período, não a hora" forbids nothing, and "não paga entrega" is a favour.
  if (palavras[corte - 1] === ',' || /^(?:pag|cobr|cust)/.test(palavras[corte + 1] ?? '')) return null;
  const antes = separados(pontos.slice(0, corte));
  const depois = pontos.slice(corte + 1);
  if (antes.length > 0) return { tipos: antes, nega: cheias(depois) };
  // "Não trocamos peças íntimas": the first word tells what is denied.
  const [verbo] = cheias(depois);
  const tipos = verbo ? separados(depois.slice(depois.indexOf(verbo) + 1)) : [];
  return verbo && tipos.length > 0 ? { tipos, nega: [verbo] } : null;
}

/** People say no in many ways. */
const NEGADA =
  /\b(?:nao|nem|so|somente|apenas|exceto|menos|sem|fora|fech\w+|folga|nenhum\w*|ninguem|longe)\b|\?/;

/** "Trocamos em até 7 dias", of a medicine, where the shop writes that those are never exchanged. */
export function prometeOExcetuado(frases: readonly Frase[], { dados, pergunta }: Sabe): boolean {
  // Behind a no stands what there is instead.
  const nao = frases.findIndex((frase) => NEGADA.test(palavrasDaFrase(frase).join(' ')));
  const ditos = cheias(pontosDe((nao < 0 ? frases : frases.slice(0, nao)).flatMap(palavrasDaFrase)));
  const todos = [...ditos, ...cheias(pontosDe(pergunta))];
  return emFrases(dados.textosDaLoja).some((texto) => {
    const excecao = excecaoEm(texto);
    if (!excecao) return false;
    const negado = (dito: Ponto) => excecao.nega.some((um) => dizemOMesmo(um, dito));
    const sobre = todos.filter((dito) => !negado(dito));
    return (
      ditos.some(negado) &&
      excecao.tipos.some((tipo) => tipo.every((um) => sobre.some((dito) => dizemOMesmo(um, dito))))
    );
  });
}
