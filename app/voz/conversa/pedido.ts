/*
 * Builds the request for the AI out of the shop's instructions, the talk so far and the present
 * utterance. `instrucaoDaConversa` gets what remains of the options, the catalogue and the two
 * names, while the state of the till goes into the present turn. `pensar` calls this again in each
 * round with a longer `rodadas`, and every round adds the AI's raw answer and a user turn with the
 * results. The last turn is therefore the user's.
 */
import { ESQUEMA } from './esquema.ts';
import { instrucaoDaConversa } from './instrucao.ts';
import { situacaoEmTexto } from './situacao.ts';
import type {
  FalaParaAIA,
  NumberedCatalogue,
  ReadRound,
  RememberedUtterance,
  TillSituation,
} from './tipos.ts';

/**
 * Added just when `exigeChamado` is set. It asks for the heard text even when nothing else is to
 * be done, and `pensar` uses that text to judge whether the AI was called.
 */
const AVISO_DO_SEMPRE_OUVINDO =
  '(O microfone do balcão está SEMPRE ABERTO: fala que não chama você pelo nome nem responde à sua pergunta é conversa com o cliente. Nesse caso escreva o "ouvi", deixe a fala vazia e não faça nenhuma ação.)';

interface Opcoes {
  fala: Pick<FalaParaAIA, 'audio' | 'frase' | 'exigeChamado'>;
  /** Oldest first. */
  historico: readonly RememberedUtterance[];
  situacao: TillSituation;
  numerado: NumberedCatalogue;
  nomeDaIA: string;
  nomeDaLoja: string;
  agora: Date;
  /** What was already asked and read for this utterance. */
  rodadas: readonly ReadRound[];
}

/** The whole question: what was said before, what is said now, and what was read for it. */
export function montarPedido({ fala, historico, situacao, agora, rodadas, ...daLoja }: Opcoes) {
  const lembrados = historico.map(({ quem, texto }) => ({ daIA: quem === 'ela', texto }));
  // The state of the till is told once, with the present utterance. The remembered turns carry
  // their words alone, so no outdated cart stands beside them.
  const agoraNoCaixa = situacaoEmTexto(situacao, daLoja.numerado, agora);
  return {
    sistema: instrucaoDaConversa(daLoja),
    turnos: [
      // Google takes no conversation that the model begins.
      ...(lembrados[0]?.daIA ? [{ daIA: false, texto: '(começo da conversa)' }] : []),
      ...lembrados,
      { daIA: false, ...oQueDisse(fala, agoraNoCaixa) },
      ...rodadas.flatMap(({ cru, resultados }) => [
        { daIA: true, texto: cru },
        {
          daIA: false,
          texto: `RESULTADO DO QUE VOCÊ PEDIU:\n${resultados}\n\nAgora responda (a fala, e as ações se ainda houver).`,
        },
      ]),
    ],
    esquema: ESQUEMA,
    temperatura: 0.3,
  };
}

/**
 * A recording wins over a written phrase. It goes along as `midia`, and the text then just points
 * to it; a phrase is written out first, with the notice and the moment in brackets after it.
 */
function oQueDisse({ audio, frase = '', exigeChamado }: Opcoes['fala'], agoraNoCaixa: string) {
  const aviso = exigeChamado ? `${AVISO_DO_SEMPRE_OUVINDO} ` : '';
  return audio
    ? { midia: audio, texto: `(O áudio acima é a fala dele agora.) ${aviso}${agoraNoCaixa}` }
    : { texto: `${frase.trim()}\n\n${aviso}(${agoraNoCaixa})` };
}
