import { type Frase, parecem, simples } from '../../../lingua/desfechos/medidas.ts';
import { dizONumero } from '../coisas/contas.ts';
import { outraChamada } from '../coisas/outraDaEspecie.ts';
import type { NoBalcao } from '../decidir.ts';
import { ultimaLinha } from '../naVenda/apontadas.ts';
import { fazer, type Ordem } from '../ordem.ts';
import { orcamentoDe, precoEEstoqueDe, quantoTemDe, vendaComPrecos } from './precos.ts';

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

const QUANTO = /^(?:quanto|total)$/;

/** "Quanto fica com a pomada?", "e sem o livro?": what the sale would come to, which stays as it is. */
export function quantoFica(
  { perguntados = [] }: Ordem,
  { normais, numeros }: Frase,
  balcao: NoBalcao,
): Ordem[] {
  const naVenda = normais.some((uma) => QUANTO.test(uma)) ? vendaComPrecos(balcao) : null;
  if (!naVenda?.length) return [];
  const sem = normais.includes('sem') ? normais.slice(normais.indexOf('sem') + 1) : [];
  const fica = ({ nome }: { nome: string }) => !sem.some((dita) => parecem(simples(nome), dita));
  const ficam = naVenda.filter(fica);
  if (ficam.length < naVenda.length) return ficam.length > 0 ? [fazer(orcamentoDe(ficam))] : [];
  const [unico, outro] = perguntados.flatMap(({ produto }) => balcao.prateleira.porId.get(produto) ?? []);
  // "Com a água sem gás" is one more; "sem a entrega", which is not in the sale, is none.
  if (!unico || outro || !fica(unico)) return [];
  const quantidade = numeros.find((um) => !dizONumero(unico, um)) ?? 1;
  return [fazer(orcamentoDe([...naVenda, { ...unico, quantidade }]))];
}

/** "O de cinco metros é quanto?", beside a cable of three: what another one of its kind costs. */
export function quantoEOutra({ normais }: Frase, balcao: NoBalcao): Ordem[] {
  const linha = ultimaLinha(balcao);
  if (!linha || !normais.some((uma) => CUSTA.test(uma))) return [];
  const produto = outraChamada(normais, linha, balcao);
  return produto ? [fazer(orcamentoDe([{ ...produto, quantidade: 1 }]))] : [];
}
