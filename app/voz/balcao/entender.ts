import { linhaDa } from '../maos/acoes.ts';
import { ehSoPergunta, type NoBalcao } from './decidir.ts';
import { perguntarDeNovo } from './deNovo.ts';
import { type Desfecho, desfechosDe } from './desfechos.ts';
import { julgar } from './juizo.ts';
import { medir } from './medidas.ts';
import { NAO_ENTENDI, type Ordem } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';

/** Whoever has to take back what nobody said loses more than whoever says it again. */
const PESO_DO_ERRADO = 3;
/** "Você quis dizer mandioca frita?": what only may be it has to be surer. */
const PESO_DO_PALPITE = 8;
/** Whoever has just told which one is not asked once more. */
const PESO_DA_RESPOSTA = 1;
/** What was only told or shown needs no taking back. */
const PESO_DO_QUE_SO_MOSTRA = 0.5;
/** What a yes brings about is worth less than what is done at once. */
const VALE_A_PERGUNTA = 0.25;

const soMostra = (ordem: Ordem): boolean =>
  ehSoPergunta(ordem) || (!ordem.pergunta && ordem.acoes.every(({ tipo }) => tipo === 'ir_para'));

function pesoDoErrado({ ordem, qual, origem, leitura }: Desfecho, pergunta: Pergunta | null): number {
  if (soMostra(ordem)) return PESO_DO_QUE_SO_MOSTRA;
  if (pergunta && leitura.atos.some(({ ato }) => ato === 'escolhe')) return PESO_DA_RESPOSTA;
  return origem === 'aceita' && !qual ? PESO_DO_PALPITE : PESO_DO_ERRADO;
}

/** What becomes of a sentence: of all that it may mean, what is worth doing, or asking about. */
export function entender(dita: string, balcao: NoBalcao, pergunta: Pergunta | null): Ordem {
  const desfechos = desfechosDe(dita, balcao, pergunta);
  const [melhor] = julgar(medir(desfechos, balcao, pergunta))
    .flatMap((juizo, i) => {
      const desfecho = desfechos[i];
      if (!desfecho) return [];
      const { ordem, qual } = desfecho;
      const perguntada = qual ?? perguntando(ordem);
      return [
        { ordem, valor: juizo.certo - pesoDoErrado(desfecho, pergunta) * juizo.errado },
        ...(perguntada ? [{ ordem: perguntada, valor: VALE_A_PERGUNTA * juizo.certo }] : []),
      ];
    })
    .sort((a, b) => b.valor - a.valor);
  const ordem = melhor?.ordem ?? { acoes: [], falas: [NAO_ENTENDI], pergunta: null };
  return perguntarDeNovo(ordem, pergunta, dita);
}

/** "Coloco 3 SKOL?", instead of doing it; null for what nobody asks about. */
function perguntando({ acoes, pergunta }: Ordem): Ordem | null {
  const [primeira] = acoes;
  if (!primeira || pergunta) return null;
  const iguais = acoes.filter(({ tipo }) => tipo === primeira.tipo);
  const texto = linhaDa(primeira).antes?.(primeira, iguais);
  return texto ? { acoes: [], falas: [texto], pergunta: { tipo: 'certo', acoes } } : null;
}
