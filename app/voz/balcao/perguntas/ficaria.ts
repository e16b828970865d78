import { type Frase, numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import { emReaisFalado } from '../../dinheiroFalado.ts';
import { emResumo } from '../../falas.ts';
import type { ItemQueMudaria } from '../../tipos.ts';
import { semMigalhas, unidadeDe, vendeTanto } from '../../unidades.ts';
import { outraChamada } from '../coisas/outraDaEspecie.ts';
import { tantosDitos } from '../coisas/tantoDito.ts';
import type { AtoDito, NoBalcao } from '../decidir.ts';
import type { Entendida } from '../leituras.ts';
import { ultimaLinha } from '../naVenda/apontadas.ts';
import { linhasDitas } from '../naVenda/linhasDitas.ts';
import type { LinhaDaVenda } from '../naVenda/venda.ts';
import { fazer, type Ordem } from '../ordem.ts';
import { orcamentoDe, orcar, vendaComPrecos } from './orcamento.ts';

/** What the sale on the screen would come to if something in it were otherwise. It stays as it is. */

/** Money that changes hands, is shared out or is the difference between two things. */
const OUTRA_CONTA =
  /\b(?:troco|volt\w+|devolv\w+|sobr\w+|falt\w+|cada|divid\w+|vezes|parcel\w+|desconto|por cento|deve\w*|a mais|outro dia|pix|cartao|dinheiro|debito|credito|fiado)\b/;
/** "Põe mais um quilo, quanto fica?" is to be done. */
const MANDA =
  /^(?!.*\b(?:se|caso)\b).*\b(?:poe|ponha|bota|bote|coloca|adiciona|acrescenta|lanca|inclui|marca|manda|passa|quero|tira|tire|troca|troque|me (?:ve|da))\b/;
const JA_FOI = /\b(?:deu|deram|ficou|ficaram|saiu|sairam|foi|foram|custou)\b/;
const SEM =
  /\b(?:(?<!\b[oa]s? )sem|tirando|tirasse|se (?:\w+ ){0,2}tir\w+|menos [oa]s?|nao (?:for )?(?:lev|quis|peg|quer)\w*)\b/;
/** Of one thing alone "quanto é a pomada" asks for its price. */
const COM =
  /\b(?:com|junto|tambem|levando|botando|colocando|pegando|incluindo|pra quanto|se (?:\w+ ){0,2}(?:lev|bot|por|pus|coloc|peg|compr|acrescent|inclu|junt|tom|desc|fiz|quis|quer)\w*)\b/;
const NO_LUGAR = /\btroc\w+ .*\bp(?:or|el[oa]s?|r[oa]s?)\b/;

/** Each of the ways in which it may be meant is told with its name. */
const JEITOS = 3;

/** What the words around the goods say of them. */
interface Dito {
  frase: Frase;
  texto: string;
  /** "Mais um", "outro desse"; "o queijo mais a goiabada" are those that stand there. */
  mais: boolean;
  /** "Se forem dez", "e se for só dois sucos". */
  contaDeNovo: boolean;
  balcao: NoBalcao;
}

function lerDito(frase: Frase, balcao: NoBalcao): Dito {
  const { normais } = frase;
  const numeros = numerosDitos(normais);
  const diz = (forma: RegExp, ...aoLado: number[]) =>
    normais.some((uma, i) => forma.test(uma) && aoLado.some((lugar) => numeros.has(i + lugar)));
  return {
    ...{ frase, balcao, texto: normais.join(' ') },
    mais: normais.some((uma) => /^outr[oa]s?$/.test(uma)) || diz(/^mais$/, 1),
    contaDeNovo: diz(/^(?:for|forem|fosse|fossem)$/, 1, 2),
  };
}

/**
 * As the likeliest reading has it that comes to something. `suposta`: the words themselves tell that it is only supposed, and
 * nothing is to be done; "mais dois sucos, quanto fica?" may be an order.
 */
export function quantoFicaria(
  leituras: readonly Entendida[],
  frase: Frase,
  balcao: NoBalcao,
): { ordem: Ordem; suposta: boolean } | null {
  const dito = lerDito(frase, balcao);
  const { texto, mais, contaDeNovo } = dito;
  const linha = ultimaLinha(balcao);
  if (!linha || !frase.normais.includes('quanto') || OUTRA_CONTA.test(texto) || MANDA.test(texto))
    return null;
  // "Com coalhada quanto fica?", of a kibe that is sold with it: that is another one of its kind.
  const outraDela = !mais && !contaDeNovo && outraChamada(frase.normais, linha, balcao) !== undefined;
  for (const { atos, releitura } of leituras) {
    if (releitura !== 'nenhuma') continue;
    const nomeiam = atos.map((ato) => ({ ...ato, coisas: ato.coisas.filter(({ termo }) => termo !== '') }));
    const nomeadas = nomeiam.flatMap(({ coisas }) => coisas);
    // "Pão com manteiga" is called so.
    const aoRedor = nomeadas.reduce((ate, { termo }) => ate.replace(termo, ''), texto);
    // "Se trocar só a pastilha" tells of nothing that comes in its place.
    if (/\btroc/.test(texto) && nomeadas.length !== 2) continue;
    const sai = SEM.test(aoRedor);
    const suposta = sai || (!JA_FOI.test(texto) && [COM, NO_LUGAR].some((forma) => forma.test(aoRedor)));
    const muda = suposta || (!JA_FOI.test(texto) && (mais || contaDeNovo));
    if (muda && outraDela) continue;
    const jeitos = nomeadas.length > 0 ? (muda ? comEstas(nomeiam, dito) : []) : apontadas(dito);
    const ordem = comMudancas(jeitos, balcao) ?? (muda ? null : soEstas(nomeadas, balcao));
    if (ordem) return { ordem, suposta: suposta || contaDeNovo };
  }
  return null;
}

/** "Quanto deu só os sucos?", of a sale that holds more: so many as stand there. */
function soEstas(coisas: readonly Coisa[], balcao: NoBalcao): Ordem | null {
  const ditas = coisas.map((coisa) => linhasDitas(coisa, balcao.linhas));
  const itens = vendaComPrecos({ ...balcao, linhas: ditas.flat() }) ?? [];
  const todas = ditas.every(({ length }) => length > 0) && itens.length < balcao.linhas.length;
  if (itens.length === 0 || !todas || itens.every(({ quantidade }) => quantidade === 1)) return null;
  const fala = `${emResumo(itens)}: ${emReaisFalado(orcamentoDe(itens).total)}.`;
  return { acoes: [], falas: [fala], pergunta: null };
}

function comMudancas(jeitos: readonly ItemQueMudaria[][], { linhas }: NoBalcao): Ordem | null {
  const mudam = jeitos.filter(
    (um) => um.length > 0 && !(um.length === linhas.length && um.every(({ quantidade }) => quantidade === 0)),
  );
  if (mudam.length === 0 || mudam.length > JEITOS) return null;
  // "Então põe".
  const perguntados = mudam
    .flat()
    .flatMap(({ id, nome, preco, muda }) => (muda > 0 ? { produto: id, nome, preco } : []));
  return { ...fazer({ tipo: 'ficaria', jeitos: mudam }), perguntados };
}

const comEstas = (atos: readonly AtoDito[], dito: Dito): ItemQueMudaria[][] =>
  atos
    .flatMap((ato) => ato.coisas.map((coisa) => ({ ato, coisa })))
    .reduce<ItemQueMudaria[][]>(
      (ate, { ato, coisa }, i) => {
        // "Com a água sem gás" is one more.
        const sai = NO_LUGAR.test(dito.texto) ? i === 0 : SEM.test(dito.texto.replace(coisa.termo, ''));
        const umas = sai ? semEla(coisa, dito.balcao) : comEla(coisa, ato, dito);
        return ate.flatMap((antes) => umas.map((uma) => [...antes, ...uma]));
      },
      [[]],
    );

/** "Tirando um pneu", of two kinds: without the one, and without the other. */
const semEla = (coisa: Coisa, balcao: NoBalcao): ItemQueMudaria[][] =>
  linhasDitas(coisa, balcao.linhas).map((linha) =>
    deixar(linha, linha.quantidade - (coisa.quantia?.valor ?? linha.quantidade), balcao),
  );

function comEla(coisa: Coisa, ato: AtoDito, { mais, balcao }: Dito): ItemQueMudaria[][] {
  const { quantia, termo } = coisa;
  const { linhas, prateleira } = balcao;
  const ditas = linhasDitas(coisa, linhas);
  if (ditas.length > 0)
    return ditas.map((linha) => {
      if (mais) return deixar(linha, linha.quantidade + (quantia?.valor ?? 1), balcao);
      // "Com a entrega", which is in the sale: that is what it comes to.
      return quantia ? deixar(linha, quantia.valor, balcao) : [];
    });
  if (abrirProcura(prateleira.aVenda)(termo).como !== 'certo') return [];
  return orcar({ ...ato, coisas: [coisa] }, prateleira).map(({ itens }) =>
    itens
      .filter(({ id }) => linhas.every((linha) => linha.id !== id))
      .map(({ id, nome, quantidade, preco, unidade = null }) => ({
        ...{ id, nome, quantidade, preco, unidade, muda: quantidade },
      })),
  );
}

/** The line with so many of it. */
function deixar(
  { id, nome, quantidade: tinha }: LinhaDaVenda,
  fica: number,
  { prateleira }: NoBalcao,
): ItemQueMudaria[] {
  const produto = prateleira.porId.get(id);
  const quantidade = Math.max(0, semMigalhas(fica));
  const muda = semMigalhas(quantidade - tinha);
  // "Se for mil", of a hundred cards: that is another thing.
  const cabe = quantidade <= tinha * MUITO_MAIS && produto && vendeTanto(produto, quantidade);
  return cabe && muda !== 0
    ? [{ id, nome, quantidade, muda, preco: produto.preco, unidade: unidadeDe(produto) }]
    : [];
}
const MUITO_MAIS = 50;

const PEDE = /^(?:mais|outr[oa]s?|so|saem|ficam|dao|custam|for|forem|fosse|fossem|lev\w+|peg\w+|quer\w*)$/;
const DESSA = /^(?:d?ess|d?est|del)[ea]s?$/;
const ACABA =
  /^(?:$|da quanto|(?:fica|ficaria|vai|sai|quanto|daria|ai|quilos?|gramas?|metros?|litros?|horas?)\b)/;

/** "Com mais um desse", "se levar três". Without a "mais" they are so many in all. */
function apontadas({ frase: { normais, classes }, texto, mais, balcao }: Dito): ItemQueMudaria[][] {
  const [numero] = [...numerosDitos(normais)].filter(([de, { ate }]) => {
    const antes = PEDE.test(normais[de - 1] ?? '') || (/^v/.test(classes[de - 1] ?? '') && COM.test(texto));
    return DESSA.test(normais[ate] ?? '') || (antes && ACABA.test(normais.slice(ate).join(' ')));
  });
  if (!numero || JA_FOI.test(texto)) return [];
  const [tanto = numero[1].valor] = tantosDitos(normais);
  return linhasApontadas(normais, balcao).map((linha) => {
    if (SEM.test(texto)) return deixar(linha, linha.quantidade - tanto, balcao);
    return deixar(linha, mais ? linha.quantidade + tanto : tanto, balcao);
  });
}

/** What was changed last; where nothing was, and nothing points at it, any of a few. */
function linhasApontadas(normais: readonly string[], balcao: NoBalcao): readonly LinhaDaVenda[] {
  const { linhas, mudaram } = balcao;
  const clara =
    linhas.some(({ id }) => mudaram.some((uma) => uma.id === id)) || normais.some((uma) => DESSA.test(uma));
  const ultima = ultimaLinha(balcao);
  return clara || linhas.length > JEITOS ? (ultima ? [ultima] : []) : linhas;
}
