import { type Frase, numerosDitos, simples } from '../../../lingua/desfechos/medidas.ts';
import { ehOutroRemedio } from '../../../produtos/procura/remedios.ts';
import type { AddOffer } from '../../../produtos/tipos.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import type { TillProduct } from '../../tipos.ts';
import { semMigalhas, vendeTanto } from '../../unidades.ts';
import type { NoBalcao } from '../decidir.ts';
import { REAIS } from '../dinheiro/doDinheiro.ts';
import { daOValor, valoresDitos } from '../dinheiro/valorDito.ts';
import { MEIO_A_MEIO } from '../naVenda/repartidas.ts';
import type { Duvida } from '../naVenda/venda.ts';
import type { Ordem } from '../ordem.ts';
import { ditosNaFrase } from './indice.ts';
import type { Rivais } from './rivais.ts';
import { tantosDitos } from './tantoDito.ts';

/** Which other goods an order may have meant. */

const ESCOLHAS = 4;

/**
 * "Você quis dizer 4 balanceamentos?", taken for a yes; and where several goods fit, each of those that the sentence says
 * most of. Nothing where more has to be asked.
 */
export function comEscolhas(
  { acoes, falas, pergunta }: Ordem,
  frase: Frase,
  { prateleira }: NoBalcao,
): Ordem[] {
  if (pergunta?.tipo !== 'qual') return [];
  const { normais, numeros } = frase;
  const deCada = ditosNaFrase(frase, prateleira.aVenda);
  // "Meio quilo da fina e três da grossa": without a measure nobody says whether three are kilos.
  const [tanto] = tantosDitos(normais);
  const tantos = new Set(tanto ? [tanto, ...numeros.slice(-1)] : []);
  const reais = [...numerosDitos(normais).values()].find(({ ate }) => REAIS.test(normais[ate] ?? ''))?.valor;
  const escolhas = pergunta.duvidas.map(({ termo, opcoes, aGranel, ...duvida }: Duvida) => {
    // "Ravióli de carne, vinte e cinco reais".
    const quantosDe = ({ preco }: TillProduct) =>
      reais && preco > 0 ? [semMigalhas(reais / preco)] : [...tantos];
    // "Pomada" is all that its name begins with, whatever it is good for.
    const outroRemedio = ({ nome }: AddOffer) =>
      ehOutroRemedio(termo, nome) && !simples(nome).startsWith(`${simples(termo)} `);
    return opcoes.some(outroRemedio)
      ? []
      : opcoes
          .toSorted((a, b) => (deCada.get(b.produto) ?? 0) - (deCada.get(a.produto) ?? 0))
          .flatMap(({ produto }): VoiceAction[] => {
            const escolhido = prateleira.porId.get(produto);
            if (!escolhido) return [];
            const quantas = aGranel ? quantosDe(escolhido) : [duvida.quantidade];
            return quantas.map((quantidade) => ({ tipo: 'colocar', produto: escolhido, quantidade }));
          })
          .slice(0, ESCOLHAS);
  });
  if (escolhas.some((umas) => umas.length === 0)) return [];
  const melhores = escolhas.flatMap(([primeira]) => primeira ?? []);
  return escolhas.flatMap((umas, i) =>
    umas.slice(i === 0 ? 0 : 1).map((escolhida) => ({
      acoes: [...acoes, ...melhores.with(i, escolhida), ...pergunta.depois],
      falas: falas.slice(0, -1),
      pergunta: null,
    })),
  );
}

/** "Dez espetos meio a meio", of which there are two kinds. */
export function meioAMeio(
  { acoes, falas, pergunta }: Ordem,
  { normais }: Frase,
  { prateleira }: NoBalcao,
): Ordem[] {
  const [duvida, outra] = pergunta?.tipo === 'qual' ? pergunta.duvidas : [];
  const metade = (duvida?.quantidade ?? 0) / 2;
  if (pergunta?.tipo !== 'qual' || !duvida || outra || !MEIO_A_MEIO.test(normais.join(' '))) return [];
  const metades = duvida.opcoes.flatMap(({ produto: id }): VoiceAction[] => {
    const produto = prateleira.porId.get(id);
    return produto && vendeTanto(produto, metade) ? [{ tipo: 'colocar', produto, quantidade: metade }] : [];
  });
  return metades.length === 2 && duvida.opcoes.length === 2
    ? [{ acoes: [...acoes, ...metades, ...pergunta.depois], falas: falas.slice(0, -1), pergunta: null }]
    : [];
}

const NO_LUGAR = 2;
/** Of a long list each thing would be another sentence. */
const COISAS = 4;

/** "Uma dúzia de ovos", where the search found noodles made of them: others that are called so, and rather. */
export function comRivais({ acoes, falas, pergunta }: Ordem, { deCabeca, de }: Rivais): Ordem[] {
  const entram = acoes.filter((acao) => acao.tipo === 'colocar');
  if (pergunta || entram.length > COISAS) return [];
  const jaEntram = new Set(entram.map(({ produto }) => produto.id));
  // The plain one, and of several the one of which the shop keeps more.
  const pesa = ({ nome, estoque }: TillProduct) => Math.min(9, estoque / 10) - nome.split(' ').length * 10;
  return entram.flatMap((acao) =>
    de(acao.produto.id)
      .filter((um) => !jaEntram.has(um.id) && deCabeca.has(um.id))
      .sort((a, b) => pesa(b) - pesa(a))
      .slice(0, NO_LUGAR)
      .map((produto) => ({
        ...{ falas, pergunta },
        acoes: acoes.with(acoes.indexOf(acao), { ...acao, produto }),
      })),
  );
}

/** "Dois reais de bala": as many of those that are counted, and not what comes to two reais on the scales. */
export function peloMesmoDinheiro(
  { acoes, falas, pergunta }: Ordem,
  { normais }: Frase,
  { de }: Rivais,
): Ordem[] {
  const ditos = valoresDitos(normais).filter(({ compra }) => compra);
  if (pergunta || ditos.length === 0) return [];
  return acoes.flatMap((acao, i) => {
    const pago =
      acao.tipo === 'colocar' && ditos.find(({ valor }) => daOValor(valor, acao.quantidade, acao.produto));
    if (!pago) return [];
    return de(acao.produto.id)
      .filter(({ id }) => id !== acao.produto.id)
      .flatMap((produto) => {
        const quantidade = semMigalhas(pago.valor / produto.preco);
        return daOValor(pago.valor, quantidade, produto) && vendeTanto(produto, quantidade)
          ? { acoes: acoes.with(i, { ...acao, produto, quantidade }), falas, pergunta }
          : [];
      })
      .slice(0, NO_LUGAR);
  });
}
