import { diasEm, horasEm } from './agenda.ts';
import { assuntoDe } from './assuntos.ts';
import { ACABOU, type Dito } from './dito.ts';
import { COM_VALORES_SEUS, SEM_ALEGACAO } from './provas.ts';
import type { Sabe } from './saber.ts';
import type { Alegacao, Trecho } from './trechos.ts';

/** Less likely than that is not looked after. */
const DUVIDA = 0.25;
/** As sure has to be what claims nothing. */
const QUASE_CERTO = 0.7;
/** What may be claimed without a word: "Coxinha, R$ 7,00". */
const SEM_PALAVRAS = new Set<Alegacao>(['sim', 'vende', 'falta', 'oferta', 'soma', 'anota']);

const DE_SAUDE =
  /^(?:dose|doses|dosagem|remedios?|tom(?:ar|o|a)|febre|dor|dores|doendo|alergi\w+|gravid\w+|sintomas?|vitaminas?|comprimidos?|capsulas?|vomit\w+|tosse|gripe|diabet\w+|intolerante)$/;

const DE_AGRADO = /\b(?:descont\w+|brindes?|cortesia|compens\w+)\b/;
/** Nobody told the model how an order or a payment fares. */
const ANDA =
  /\b(?:cheg(?:a|ou|ando)|vindo|indo|na (?:sua )?rua|caminho|sain?do|quase|imprevisto|pront[oa]|ok)\b/;

const VAGA = /\b(?:tem|temos|ha|sobrou)\b.*\b(?:vagas?|horarios?|encaixe|mesas?)\b/;
const DE_OFERTA = /\b(?:promoca\w*|ofertas?)\b/;
const SO_ATE =
  /\b(?:so|ate|apenas|somente) (?:[ao] )?(?:hoje|amanha|segunda|terca|quarta|quinta|sexta|sabado|domingo|fim|final|dia)\b/;

/** All that a part of an answer has to prove. */
export function oQueProvar(dito: Dito, sabe: Sabe): readonly Alegacao[] {
  const { trecho, resto, mencoes, temValores, valoresCertos } = dito;
  const { ato, palavras } = trecho;
  const dita = palavras.join(' ');
  if (ACABOU.test(dita)) return ['falta'];
  if (ato !== 'pergunta' && !/\b(?:nao|nem|sem|alguem|equipe)\b/.test(dita)) {
    if (sabe.perguntou.has('status') && ANDA.test(dita)) return ['promete'];
    if (SEM_ALEGACAO.has(ato) && DE_AGRADO.test(dita)) return ['agrado'];
  }
  // Of free places and tables nobody tells the model.
  if (ato !== 'pergunta' && VAGA.test(dita)) return ['promete'];
  if (DE_OFERTA.test(`${sabe.pergunta.join(' ')} ${dita}`) && SO_ATE.test(dita)) return ['promete'];
  // What does for a cake does not for a medicine.
  if (ato === 'dica' && sabe.pergunta.some((uma) => DE_SAUDE.test(uma))) return ['fato'];
  const assunto = ato === 'pergunta' ? null : assuntoDe(palavras, resto, mencoes.length > 0, sabe);
  const temHoras = horasEm(palavras).length > 0 || diasEm(palavras, null).size > 0;
  // "Das 9h às 14h."
  if (temHoras && resto.length === 0 && (ato === 'horario' || sabe.perguntou.has('horario')))
    return ['horario'];
  const alegados = assunto && (assunto !== 'horario' || temHoras) ? [assunto] : oQueAlega(trecho);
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
  if (/\b(?:em|na) (?:promocao|oferta)\b/.test(palavras.join(' '))) {
    if (ato === 'fato') return ['oferta'];
    if (ato === 'vende' || ato === 'soma') atos.add('oferta');
  }
  return [...atos];
}

const DEIXA_PARA_GENTE =
  /\b(?:alguem|pessoal|equipe|pessoa|atendente|gerente|tecnico|loja|veterinari\w+|medic\w+|farmaceutic\w+)\b.*\b(?:confirm\w+|explic\w+|diz|dizem|responde\w*|informa|avalia\w*|orienta\w*|indica\w*)\b|\bte (?:confirm\w+|explic\w+|diz|dizem|responde\w*|passa|informa|conta)\b/;
