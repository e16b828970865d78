import { numerosDitos, palavrasDoNome, parecem } from '../lingua/desfechos/medidas.ts';
import { simplificar } from '../lingua/frases.ts';
import type { NoBalcao } from './balcao/decidir.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import { daOValor, valoresDitos } from './balcao/dinheiro/valorDito.ts';
import { lidoUmaVez } from './cadastro.ts';
import type { VoiceAction } from './maos/tipos.ts';
import type { TillProduct } from './tipos.ts';

/** What would enter the sale. */
type Entram = readonly Extract<VoiceAction, { tipo: 'colocar' }>[];

interface Dita {
  simples: string;
  ditas: readonly string[];
  numeros: ReturnType<typeof numerosDitos>;
}

/** In no size: "um carvão", of which there are bags of three and of five kilos. */
const semTamanho = (nome: string): string =>
  simplificar(nome)
    .replace(/\b[a-z]*\d[\d.,]*[a-z]*\b/g, ' ')
    .replace(/ +/g, ' ')
    .trim();
/** How many there are of each: a register holds thousands, and every outcome asks. */
const contarTamanhos = lidoUmaVez<ReadonlyMap<string, number>, TillProduct>(
  (produtos) =>
    new Map(
      [...Map.groupBy(produtos, ({ nome }) => semTamanho(nome))].map(([nome, seus]) => [nome, seus.length]),
    ),
);
const DIZ_O_TAMANHO =
  /\b(?:grand\w+|pequen\w+|medi[oa]\w*|mai(?:or|s barat)\w*|menor\w*|litr\w+|lat[ao]\w*|garraf\w*|meio|meia|mini|igua\w+|mesm\w+|dess[ae]s?|del[ae]s?|outr\w+|mais|p|m|g|gg|pp)\b/;

/** Of two that differ in their size alone none was meant more than the other. */
function faltaOTamanho([entra, outra]: Entram, { simples, numeros }: Dita, { prateleira, linhas }: NoBalcao) {
  if (!entra || outra || DIZ_O_TAMANHO.test(simples)) return false;
  const { nome } = entra.produto;
  const noNome = nome.match(/\d+/g)?.map(Number) ?? [];
  const sem = semTamanho(nome);
  return (
    ![...numeros.values()].some(({ valor }) => noNome.includes(valor)) &&
    linhas.every((linha) => semTamanho(linha.nome) !== sem) &&
    (contarTamanhos(prateleira.produtos).get(sem) ?? 0) > 1
  );
}

/** "Um e duzentos de picanha": no cents come to a hundred. */
const MEDIDA =
  /\b(?:(?:quilos?|kilos?|kg|gramas?|metros?|litros?|horas?|mei[ao])|(?:um|uma|dois|duas|tres|quatro|cinco|seis|sete|oito|nove|dez|\d+) e (?:cem|cento|duzent[oa]s|trezent[oa]s|(?:quatro|sete|oito|nove)cent[oa]s|quinhent[oa]s|seiscent[oa]s|[1-9]\d\d))\b/;

/**
 * "Dez reais de pão", "um e cinquenta o limão": what so much money buys nobody has said, and it may have been a price that was
 * told.
 */
function pesaDinheiro(entram: Entram, { simples, ditas }: Dita) {
  const compras = valoresDitos(ditas).filter(({ compra }) => compra);
  return entram.some(
    ({ quantidade, produto }) =>
      /\breais d[eoa]s? /.test(simples) ||
      compras.some(({ valor }) => daOValor(valor, quantidade, produto)) ||
      (!Number.isInteger(quantidade) &&
        (/\breais\b/.test(simples) || (quantidade > 1 && !MEDIDA.test(simples)))),
  );
}

/** "X burger dezoito", at 18 reais: behind the name stands what it costs rather than how many there are to be. */
const contaOPreco = (entram: Entram, { ditas, numeros }: Dita) =>
  entram.some(({ quantidade, produto: { nome, preco } }) => {
    if (quantidade <= 1 || quantidade !== preco) return false;
    const nomeia = (dita: string) => palavrasDoNome(nome).some((uma) => parecem(uma, dita));
    return [...numeros].some(
      ([lugar, { valor, ate }]) =>
        valor === preco &&
        ditas.slice(0, lugar).some(nomeia) &&
        // "Dez espetos de carne e cinco de frango", at five reais.
        !(nomeia(ditas[ate] ?? '') || ditas[ate] === 'de'),
    );
  });

/** "Meia melancia" is no half a kilo of it. */
function pesaMetadeDeUma(entram: Entram, { simples }: Dita) {
  const metades = [...simples.matchAll(/\bmei[oa] (\w+)(?: (\w+))?/g)].flatMap(([, ...deQue]) => deQue);
  return entram.some(
    ({ quantidade, produto }) =>
      quantidade === 0.5 &&
      produto.vendido_por_peso &&
      palavrasDoNome(produto.nome).some((uma) => metades.some((deQue) => parecem(uma, deQue ?? ''))),
  );
}

const PACOTE = /\bc(?:om|\/) ?(\d+)\b/i;

/** "Cinco papel toalha", of which a pack holds a thousand: five packs, or none. */
const abrePacote = (entram: Entram, { ditas, numeros }: Dita) =>
  entram.some(({ quantidade, produto: { nome } }) => {
    const cabem = Number(PACOTE.exec(nome)?.[1] ?? 0);
    return (
      quantidade === 1 &&
      [...numeros.values()].some(
        ({ valor, ate }) =>
          valor > 1 && valor < cabem && palavrasDoNome(nome).some((uma) => parecem(uma, ditas[ate] ?? '')),
      )
    );
  });

const INTEIRA_E_MEIA =
  /\b(?!quilo|kilo|litro|metro|hora)[a-z]{3,} e mei[oa]$|\b[a-z]{3,} e mei[oa] (?:e|com|mais)\b/;

/** "Um frango e meio", of which only the half was found. */
function esqueceAInteira(entram: Entram, { simples }: Dita) {
  const especieDe = ({ produto }: Entram[number]) => produto.nome.split(' ')[0];
  return (
    INTEIRA_E_MEIA.test(simples) &&
    entram.some(
      (uma) =>
        /\bmei[oa]\b/i.test(uma.produto.nome) &&
        !entram.some((outra) => outra !== uma && especieDe(outra) === especieDe(uma)),
    )
  );
}

const NUMA_CAIXA = /\b(?:cx|caixa|fardo|fd|pack|engradado)\d*\b/i;
const vemEmCaixa = ({ produto: { nome } }: Entram[number]): boolean =>
  NUMA_CAIXA.test(nome) || PACOTE.test(nome);
const CAIXAS_DITAS =
  /\b(?:caixa|fardo|pack|engradado)s? .*\b(?:uma?|dois|duas|tres|quatro|cinco|seis|dez|\d+) de \w/;

/** "Uma caixa de skol, uma de brahma e uma de original": of nothing that is named so a single one is wanted. */
function soltaEntreCaixas(entram: Entram, { simples }: Dita) {
  const emCaixa = entram.map(vemEmCaixa);
  return CAIXAS_DITAS.test(simples) && emCaixa.includes(true) && emCaixa.includes(false);
}

const SE_SERVE_NELE = /^(?:copo|taca|caneca|jarra|prato|colher|garfo)s?$/;

/** "Um litrão e dois copos" want no water that is sold in a cup, "vinho e quatro taças" no wine by the glass. */
function soPeloCopo(entram: Entram, { ditas }: Dita) {
  const nomes = entram.map(({ produto: { nome } }) => palavrasDoNome(nome));
  return nomes.some((palavras) => {
    const deOutra = nomes.flatMap((outras) => (outras === palavras ? [] : outras));
    const chamada = palavras.filter(
      (uma) => !deOutra.includes(uma) && ditas.some((dita) => parecem(uma, dita)),
    );
    return (
      !SE_SERVE_NELE.test(palavras[0] ?? '') &&
      chamada.length > 0 &&
      chamada.every((uma) => SE_SERVE_NELE.test(uma))
    );
  });
}

const EM_CAIXAS = /\b(?:caix(?:a|inha)|fard(?:o|inho)|engradado|grade|pack)s? d[eao]/;
const BEBIDA_SOLTA = /\b(?:lata|latao|lt|long neck|ln|garrafa|gfa|gf|pet)\b/i;

/** "Duas caixinhas de Crystal", where there are only single cans. */
const soltaDaCaixa = (entram: Entram, { simples }: Dita) =>
  EM_CAIXAS.test(simples) && entram.every((uma) => BEBIDA_SOLTA.test(uma.produto.nome) && !vemEmCaixa(uma));

const SEM_DIZER = [
  pesaDinheiro,
  contaOPreco,
  pesaMetadeDeUma,
  soltaEntreCaixas,
  abrePacote,
  esqueceAInteira,
  soPeloCopo,
  soltaDaCaixa,
  faltaOTamanho,
];

/** Something would enter the sale in a size or a number that the sentence does not tell. */
export function entraSemDizer({ ordem: { acoes } }: Desfecho, balcao: NoBalcao, simples: string): boolean {
  const entram = acoes.filter((acao) => acao.tipo === 'colocar');
  if (entram.length === 0) return false;
  const ditas = simples.split(' ');
  const dita = { simples, ditas, numeros: numerosDitos(ditas) };
  return SEM_DIZER.some((entra) => entra(entram, dita, balcao));
}
