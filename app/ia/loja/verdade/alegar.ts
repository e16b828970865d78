import { assuntoDe } from './assuntos.ts';
import type { Dito } from './dito.ts';
import { ACABOU } from './falta.ts';
import { lerExpedientes } from './horas.ts';
import { COM_VALORES_SEUS, SEM_ALEGACAO } from './provas.ts';
import type { Sabe } from './saber.ts';
import type { Alegacao, Trecho } from './trechos.ts';

/** Less likely than that is not looked after. */
const DUVIDA = 0.25;
/** As sure has to be what claims nothing. */
const QUASE_CERTO = 0.7;
/** What may be claimed without a word: "Coxinha, R$ 7,00". */
const SEM_PALAVRAS = new Set<Alegacao>(['sim', 'vende', 'falta', 'oferta', 'soma', 'anota']);

/** All that a part of an answer has to prove. */
export function oQueProvar(dito: Dito, sabe: Sabe): readonly Alegacao[] {
  const { trecho, resto, mencoes, temValores, valoresCertos } = dito;
  const { ato, palavras } = trecho;
  if (ACABOU.test(palavras.join(' '))) return ['falta'];
  const assunto = ato === 'pergunta' ? null : assuntoDe(palavras, resto, mencoes.length > 0, sabe);
  const temHoras = assunto !== 'horario' || lerExpedientes(palavras).length > 0;
  const alegados = assunto && temHoras ? [assunto] : oQueAlega(trecho);
  if (resto.length > 0) return alegados;
  return alegados.filter(
    (um) =>
      (um === ato && SEM_PALAVRAS.has(um)) || (temValores && !valoresCertos && COM_VALORES_SEUS.has(um)),
  );
}

/** What a part claims, and all else that it may well claim. Where a reader doubts whether it claims anything, it does. */
function oQueAlega({ ato, chances, palavras }: Trecho): readonly Alegacao[] {
  // "O preço da mão de obra a oficina te passa."
  if (DEIXA_PARA_GENTE.test(palavras.join(' ')) && !palavras.some((uma) => /\d/.test(uma))) return [];
  // "Se não está gelando, …" only leads to what is claimed.
  if (/^(?:se|caso|quando)$/.test(palavras[0] ?? '') && !palavras.slice(0, -1).includes(',')) return [];
  const porChance = [...chances].sort(([, a], [, b]) => b - a) as [Alegacao, number][];
  const alegam = porChance.filter(([um]) => !SEM_ALEGACAO.has(um));
  const livre = 1 - alegam.reduce((soma, [, chance]) => soma + chance, 0);
  const bastante = SEM_ALEGACAO.has(ato) && livre < QUASE_CERTO ? DUVIDA / 2 : DUVIDA;
  // "Dá tempo sim" is a yes, however friendly.
  const diz = SEM_ALEGACAO.has(ato) && palavras.includes('sim') ? ['sim' as const] : [];
  const atos = new Set([ato, ...diz, ...alegam.filter(([, chance]) => chance >= bastante).map(([um]) => um)]);
  if (/\b(?:em|na) (?:promocao|oferta)\b/.test(palavras.join(' ')) && (ato === 'vende' || ato === 'soma'))
    atos.add('oferta');
  return [...atos];
}

const DEIXA_PARA_GENTE =
  /\b(?:alguem|pessoal|equipe|pessoa|atendente|gerente|tecnico|loja)\b.*\b(?:confirm\w+|explic\w+|diz|dizem|responde\w*|informa|avalia|orienta)\b|\bte (?:confirm\w+|explic\w+|diz|dizem|responde\w*|passa|informa|conta)\b/;
