import type { Frase } from '../../lingua/desfechos/medidas.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { daEspecieDela } from './apontadas.ts';
import type { NoBalcao } from './decidir.ts';
import type { Ordem } from './ordem.ts';

/** One thing is to come in another's place. */
export const TROCA = /^(?:troc\w+|mud\w+|vir[ao]u?|vez|lugar|melhor|prefer\w+|inves|sai|compensa)$/;

/** "Vale mais o pacote, troca os quatro": what is ordered comes in the place of the line of its kind, or of the last one. */
export function noLugarDaLinha(
  { acoes, falas, pergunta }: Ordem,
  { normais }: Frase,
  { linhas, entraram, prateleira }: NoBalcao,
): Ordem[] {
  const [acao, outra] = acoes;
  if (acao?.tipo !== 'colocar' || outra || pergunta || !normais.some((uma) => TROCA.test(uma))) return [];
  if (linhas.some(({ id }) => id === acao.produto.id)) return [];
  const procurar = abrirProcura(prateleira.aVenda);
  const daEspecie = linhas.find((linha) =>
    daEspecieDela(linha, procurar.daEspecie(linha.nome), prateleira.aVenda).some(
      ({ id }) => id === acao.produto.id,
    ),
  );
  const sai = daEspecie ?? linhas.findLast(({ id }) => entraram.includes(id)) ?? linhas.at(-1);
  return sai ? [{ acoes: [{ tipo: 'tirar', produto: sai, quantidade: null }, acao], falas, pergunta }] : [];
}
