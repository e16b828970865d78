import type { Frase } from '../../../lingua/desfechos/medidas.ts';
import { outraChamada } from '../coisas/outraDaEspecie.ts';
import type { NoBalcao } from '../decidir.ts';
import { ultimaLinha } from '../naVenda/apontadas.ts';
import { fazer, type Ordem } from '../ordem.ts';
import { orcamentoDe } from './orcamento.ts';
import { precoEEstoqueDe, precosDe, quantoTemDe } from './precos.ts';

/** What else may have been asked about the goods that a sentence names. */

/** An order may have been a question about what it names, badly read: what it costs together, how much there is. */
export function comoPergunta({ acoes, pergunta }: Ordem): Ordem[] {
  const entram = acoes.flatMap((acao) => (acao.tipo === 'colocar' ? [acao] : []));
  const [primeira, outra] = entram;
  if (!primeira || pergunta || entram.length < acoes.length) return [];
  return [
    fazer(orcamentoDe(entram.map(({ produto, quantidade }) => ({ ...produto, quantidade })))),
    ...(outra ? [] : [{ acoes: [], falas: [quantoTemDe(primeira.produto)], pergunta: null }]),
  ];
}

const CUSTA = /^(?:quanto|custa|preco|valor)$/;
const QUANTOS_TEM = /^(?:quant[oa]s|estoque|quantidade)$/;

/** What one thing costs and how much of it there is, where both were asked. */
export function comEstoque({ perguntados }: Ordem, { normais }: Frase, { prateleira }: NoBalcao): Ordem[] {
  const [unico, outro] = perguntados ?? [];
  const produto = unico && !outro ? prateleira.porId.get(unico.produto) : undefined;
  const perguntou = normais.some((uma) => QUANTOS_TEM.test(uma)) && normais.some((uma) => CUSTA.test(uma));
  return produto && perguntou ? [{ acoes: [], falas: [precoEEstoqueDe(produto)], pergunta: null }] : [];
}

/** "O de cinco metros é quanto?", beside a cable of three: what another one of its kind costs. */
export function quantoEOutra({ normais }: Frase, balcao: NoBalcao): Ordem[] {
  const linha = ultimaLinha(balcao);
  if (!linha || !normais.some((uma) => CUSTA.test(uma))) return [];
  const produto = outraChamada(normais, linha, balcao);
  return produto ? [fazer(orcamentoDe([{ ...produto, quantidade: 1 }]))] : [];
}

/** "Quanto é cada um?": what the things of the sale cost apiece. */
export function quantoCada({ normais, numeros }: Frase, { linhas, prateleira }: NoBalcao): Ordem[] {
  const perguntou =
    normais.includes('cada') && normais.some((uma) => CUSTA.test(uma)) && numeros.length === 0;
  const produtos = perguntou ? linhas.flatMap(({ id }) => prateleira.porId.get(id) ?? []) : [];
  return produtos.length > 0 ? [{ acoes: [], falas: [precosDe(produtos)], pergunta: null }] : [];
}
