import { semAcentos } from '../../../lingua/frases.ts';
import { ACOES } from '../../maos/acoes.ts';
import type { Acao, VoiceAction } from '../../maos/tipos.ts';
import type { VoiceTurnReply } from '../tipos.ts';

const FEITOS = new Set(Object.values(ACOES).flatMap(({ ditoComo = [] }) => [...ditoComo]));

/** With the mouse and the keys anything is done. */
const NA_TELA: readonly VoiceAction['tipo'][] = ['clicar', 'preencher', 'apertar'];

/** "Você já fechou a venda?" is answered about what was done before. */
const PERGUNTOU =
  /\b(?:colocou|botou|pos|adicionou|lancou|anotou|tirou|trocou|mudou|fechou|cobrou|abriu|cadastrou|registrou|fez)\b/;

/** Whether the sentence tells of something done that is in none of the actions. */
export function dizOQueNaoFez({ ouvi, fala }: VoiceTurnReply, acoes: readonly VoiceAction[]): boolean {
  if (PERGUNTOU.test(semAcentos(ouvi)) || acoes.some(({ tipo }) => NA_TELA.includes(tipo))) return false;
  // "Dei uma olhada", "coloquei o resumo na tela".
  const ditos =
    semAcentos(fala).match(/(?<!\b(?:nao|nem) )\b(?!dei uma )[a-z]+\b(?! (?:\w+ ){0,3}na tela)/g) ?? [];
  const feitas = acoes.map((acao) => (acao.tipo === 'pagar' && !fecha(acao) ? 'pix_avulso' : acao.tipo));
  return ditos.some(
    (palavra) => FEITOS.has(palavra) && !feitas.some((tipo) => ACOES[tipo].ditoComo?.has(palavra)),
  );
}

/** A payment that is only open closes no sale, and a PIX does so when the customer has paid it. */
const fecha = ({ finalizar, forma }: Acao<'pagar'>): boolean => finalizar && forma !== 'PIX';
