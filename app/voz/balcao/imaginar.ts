import type { Frase } from '../../lingua/desfechos/medidas.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { DESTINOS } from '../destinos.ts';
import { vendeTanto } from '../unidades.ts';
import { adicionaisDitos } from './coisas/adicionais.ts';
import { ditosNaFrase } from './coisas/indice.ts';
import { servicosDitos } from './coisas/servicos.ts';
import { umDeCada } from './coisas/umDeCada.ts';
import type { NoBalcao } from './decidir.ts';
import { doDinheiro } from './dinheiro/doDinheiro.ts';
import { nasLinhas } from './naVenda/nasLinhas.ts';
import { repartidas } from './naVenda/repartidas.ts';
import { voltar } from './naVenda/voltando.ts';
import { fazer, type Ordem } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';
import { quantoCada, quantoEOutra } from './perguntas/perguntadas.ts';

/**
 * What a sentence may want, whatever it was read as: what can be done to the lines of the sale that it names, with the
 * numbers that it says. "O filtro de ar ainda tá bom" takes it out, and no word of it says so. The judgement tells which
 * one is meant, if any.
 */
export function imaginar(frase: Frase, balcao: NoBalcao, pergunta: Pergunta | null): Ordem[] {
  return [
    ...(pergunta?.tipo === 'qual' ? respostas(pergunta, frase, balcao) : []),
    ...nasLinhas(frase, balcao, ditosNaFrase(frase, balcao.prateleira.aVenda)),
    ...voltar(frase, balcao),
    ...repartidas(frase, balcao),
    ...quantoEOutra(frase, balcao),
    ...quantoCada(frase, balcao),
    ...servicosDitos(frase, balcao).map((acao) => fazer(acao)),
    ...umDeCada(frase, balcao).map((acoes) => fazer(...acoes)),
    ...adicionaisDitos(frase, balcao),
    ...doDinheiro(frase, balcao),
    ...telas(frase),
  ];
}

const TELAS = 2;
const MOSTRA = /^(?:olh|list|onde$|mostr|abr|ver$|vai$|volt|exib)/;

/** "Mostra as mesas que estão abertas" wants to see them, whatever could be told of them. */
const telas = ({ normais }: Frase): Ordem[] =>
  normais.some((uma) => MOSTRA.test(uma))
    ? DESTINOS.filter(({ chama }) => chama.some((nome) => ` ${normais.join(' ')} `.includes(` ${nome} `)))
        .slice(0, TELAS)
        .map(({ chama: [tela = ''] }) => fazer({ tipo: 'ir_para', tela }))
    : [];

/** Each of the goods that were asked about may be the answer, and so may one of each. */
function respostas(
  { duvidas: [duvida, ...outras], depois }: Extract<Pergunta, { tipo: 'qual' }>,
  { normais, numeros }: Frase,
  { prateleira }: NoBalcao,
): Ordem[] {
  if (!duvida || outras.length > 0) return [];
  const { opcoes, quantidade, aGranel } = duvida;
  const produtos = opcoes.flatMap(({ produto }) => prateleira.porId.get(produto) ?? []);
  const dita = lerQuantia(normais);
  const quantidades = new Set([
    ...(aGranel ? [] : [quantidade]),
    ...(dita && dita.valor > 0 ? [dita.valor] : []),
    ...numeros.slice(0, 1),
  ]);
  const deCada = quantidade >= produtos.length ? Math.floor(quantidade / produtos.length) : 1;
  return [
    ...produtos.flatMap((produto) =>
      [...quantidades]
        .filter((quantas) => vendeTanto(produto, quantas))
        .map((quantas) => fazer({ tipo: 'colocar', produto, quantidade: quantas }, ...depois)),
    ),
    ...(produtos.length > 1 && normais.includes('cada')
      ? [
          fazer(
            ...produtos.map((produto) => ({ tipo: 'colocar' as const, produto, quantidade: deCada })),
            ...depois,
          ),
        ]
      : []),
  ];
}
