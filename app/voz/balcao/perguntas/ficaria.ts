import { type Frase, numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { emReaisFalado } from '../../dinheiroFalado.ts';
import { emResumo } from '../../falas.ts';
import type { Acao } from '../../maos/tipos.ts';
import { semMigalhas, unidadeDe, vendeTanto } from '../../unidades.ts';
import { tantosDitos } from '../coisas/tantoDito.ts';
import type { AtoDito, NoBalcao } from '../decidir.ts';
import { ultimaLinha } from '../naVenda/apontadas.ts';
import { type LinhaDaVenda, linhasDitas } from '../naVenda/venda.ts';
import { fazer, type Ordem } from '../ordem.ts';
import { orcamentoDe, orcar, vendaComPrecos } from './orcamento.ts';

/** What the sale on the screen would come to if something in it were otherwise. It stays as it is. */

const QUANTO = /\b(?:quanto|total)\b/;
/** Money that changes hands, or is shared out, is another question. */
const OUTRA_CONTA =
  /\b(?:troco|volt\w+|devolv\w+|cada|divid\w+|vezes|parcel\w+|desconto|por cento|deve\w*)\b/;
const SEM = /\b(?:sem|tirando|tirar|tira|tirasse|menos|nao (?:for )?(?:lev|quis|peg|quer)\w*)\b/;
const MAIS = /\b(?:mais|outr[oa]s?|tambem|junto)\b/;
/** Of one thing alone "quanto é a pomada" asks for its price. */
const COM = /\b(?:com|se|caso|botando|colocando|pegando|levando|incluindo|pra quanto|tudo)\b/;
const NO_LUGAR = /\btroc\w+ .*\bp(?:or|el[oa]s?|r[oa]s?)\b/;

type Mudaria = Acao<'ficaria'>['mudam'][number];

export function ficaria(atos: readonly AtoDito[], frase: Frase, balcao: NoBalcao): Ordem[] {
  const dito = frase.normais.join(' ');
  if (balcao.linhas.length === 0 || !QUANTO.test(dito) || OUTRA_CONTA.test(dito)) return [];
  const nomeadas = atos.flatMap((ato) =>
    ato.coisas.flatMap((coisa) => (coisa.termo ? [{ ato, coisa }] : [])),
  );
  if (nomeadas.length === 0) return comMudancas(apontadas(frase, balcao));
  if (![SEM, MAIS, COM].some((forma) => forma.test(dito)) && nomeadas.every(({ coisa }) => !coisa.quantia))
    return soEstas(
      nomeadas.map(({ coisa }) => coisa),
      balcao,
    );
  return comMudancas(
    nomeadas.reduce<Mudaria[][]>(
      (ate, { ato, coisa }, i) => {
        // "Com a água sem gás" is one more.
        const sai = NO_LUGAR.test(dito) ? i === 0 : SEM.test(dito.replace(coisa.termo, ''));
        const umas = sai ? semEla(coisa, balcao) : comEla(coisa, ato, dito, balcao);
        return ate.flatMap((antes) => umas.map((uma) => [...antes, ...uma]));
      },
      [[]],
    ),
  );
}

/** "Quanto deu só os sucos?", of a sale that holds more: so many as stand there. */
function soEstas(coisas: readonly Coisa[], balcao: NoBalcao): Ordem[] {
  const ditas = coisas.map((coisa) => linhasDitas(coisa, balcao.linhas));
  const linhas = ditas.flat();
  const itens = vendaComPrecos({ ...balcao, linhas }) ?? [];
  const todas = ditas.every(({ length }) => length > 0) && linhas.length < balcao.linhas.length;
  return todas && itens.some(({ quantidade }) => quantidade !== 1)
    ? [
        {
          acoes: [],
          falas: [`${emResumo(itens)}: ${emReaisFalado(orcamentoDe(itens).total)}.`],
          pergunta: null,
        },
      ]
    : [];
}

function comMudancas(jeitos: readonly Mudaria[][]): Ordem[] {
  const mudam = jeitos.filter((um) => um.length > 0);
  if (mudam.length === 0 || mudam.length > JEITOS) return [];
  // "Então põe".
  const perguntados = mudam
    .flat()
    .flatMap(({ id, nome, preco, muda }) => (muda > 0 ? { produto: id, nome, preco } : []));
  return [{ ...fazer(...mudam.map((mudam) => ({ tipo: 'ficaria' as const, mudam }))), perguntados }];
}

/** Each of them is told with its name. */
const JEITOS = 3;

/** The line with so many of it. */
function deixar({ id, nome, quantidade }: LinhaDaVenda, fica: number, { prateleira }: NoBalcao): Mudaria[] {
  const produto = prateleira.porId.get(id);
  const muda = semMigalhas(fica - quantidade);
  if (!produto || muda === 0 || !vendeTanto(produto, fica)) return [];
  return [
    {
      id,
      nome,
      quantidade: Math.max(0, semMigalhas(fica)),
      muda,
      preco: produto.preco,
      unidade: unidadeDe(produto),
    },
  ];
}

/** "Tirando um pneu", of two kinds: without the one, and without the other. */
const semEla = (coisa: Coisa, balcao: NoBalcao): Mudaria[][] =>
  linhasDitas(coisa, balcao.linhas).map((linha) =>
    deixar(linha, linha.quantidade - (coisa.quantia?.valor ?? linha.quantidade), balcao),
  );

function comEla(coisa: Coisa, ato: AtoDito, dito: string, balcao: NoBalcao): Mudaria[][] {
  const { quantia } = coisa;
  const linhas = linhasDitas(coisa, balcao.linhas);
  if (linhas.length > 0)
    return linhas.map((linha) => {
      if (MAIS.test(dito)) return deixar(linha, linha.quantidade + (quantia?.valor ?? 1), balcao);
      // "Com a entrega", which is in the sale: that is what it comes to.
      return quantia ? deixar(linha, quantia.valor, balcao) : [];
    });
  if (!MAIS.test(dito) && !COM.test(dito)) return [];
  return orcar({ ...ato, coisas: [coisa] }, balcao.prateleira)
    .filter(({ naoAchei }) => naoAchei.length === 0)
    .map(({ itens }) =>
      itens.map(({ id, nome, quantidade, preco, unidade = null }) => ({
        ...{ id, nome, quantidade, preco, unidade, muda: quantidade },
      })),
    );
}

const PEDE = /^(?:mais|outr[oa]s?|so|saem|ficam|dao|custam|for|forem|fosse|fossem|lev\w+|peg\w+|quer\w*)$/;
const DESSA = /^(?:d?ess|d?est|del)[ea]s?$/;
const ACABA =
  /^(?:da quanto|(?:fica|ficaria|vai|sai|quanto|daria|ai|quilos?|gramas?|metros?|litros?|horas?)\b)/;

/** "Com mais um desse", "se levar três". Without a "mais" they are so many in all. */
function apontadas({ normais, classes }: Frase, balcao: NoBalcao): Mudaria[][] {
  const dito = normais.join(' ');
  const [numero] = [...numerosDitos(normais)].filter(([de, { ate }]) => {
    const antes = normais[de - 1] ?? '';
    const depois = normais.slice(ate).join(' ');
    const pedido = PEDE.test(antes) || (/^v/.test(classes[de - 1] ?? '') && COM.test(dito));
    return depois === '' || ACABA.test(depois) ? pedido : DESSA.test(normais[ate] ?? '');
  });
  if (!numero) return [];
  const [tanto = numero[1].valor] = tantosDitos(normais);
  return linhasApontadas(normais, balcao).map((linha) => {
    if (SEM.test(dito)) return deixar(linha, linha.quantidade - tanto, balcao);
    return deixar(linha, MAIS.test(dito) ? linha.quantidade + tanto : tanto, balcao);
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
