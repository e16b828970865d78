import { numerosDitos, palavrasDoNome, parecem } from '../lingua/desfechos/medidas.ts';
import { simplificar } from '../lingua/frases.ts';
import type { NoBalcao } from './balcao/decidir.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import { daOValor, valoresDitos } from './balcao/dinheiro/valorDito.ts';
import { esvazia } from './balcao/naVenda/mudancas.ts';
import { lidoUmaVez } from './cadastro.ts';
import { algumaSeDiz, type DitasDosAtos } from './ditasDosAtos.ts';
import type { TillProduct } from './tipos.ts';

/** "Tira a coca", and it is all there is. */
const chamaAUnica = ({ linhas: [unica, outra] }: NoBalcao, simples: string): boolean =>
  !outra &&
  simplificar(unica?.nome ?? '')
    .split(' ')
    .some((palavra) => palavra.length > 2 && ` ${simples} `.includes(` ${palavra}`));

/** What may have been said of another time, or of another thing. */
const TALVEZ: DitasDosAtos = [
  // "Quando ela voltar cobra no débito", "se não quiser a coca tira".
  [
    ['cobrar', 'tirar'],
    /\b(?:se|quando|assim que|depois que|caso)(?: (?!(?:da|pode|vai|tem)\b)\w+){0,3} (?:quiser|quiserem|vier|vierem|puder|voltar|chegar|terminar|acabar|pedir|aceitar|gostar)\b/,
  ],
  // "Ele paga na entrega, em dinheiro".
  [['cobrar'], /\b(?:amanha|mais tarde|na entrega|que vem|fim do mes)\b/],
  // "A conta, por favor": to be told, or to be paid.
  [
    ['cobrar'],
    /^(?!.*\b(?:fech|cobr|pag|pass|finaliz|encerr|receb|acert|pix|dinheiro|cart|debito|credito)\w*).*\bconta\b/,
  ],
  // "O cappuccino é cortesia": whether it leaves the sale, or only costs nothing.
  [['tirar'], /\b(?:cortesia|brinde|de graca|por (?:minha conta|conta da casa))\b/],
];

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
function faltaOTamanho(
  { ordem: { acoes } }: Desfecho,
  { prateleira, linhas }: NoBalcao,
  simples: string,
): boolean {
  const [acao, outra] = acoes.filter(({ tipo }) => tipo === 'colocar');
  if (acao?.tipo !== 'colocar' || outra || DIZ_O_TAMANHO.test(simples)) return false;
  const { nome } = acao.produto;
  const noNome = nome.match(/\d+/g)?.map(Number) ?? [];
  const sem = semTamanho(nome);
  return (
    ![...numerosDitos(simples.split(' ')).values()].some(({ valor }) => noNome.includes(valor)) &&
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
function pesaDinheiro({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const compras = valoresDitos(simples.split(' ')).filter(({ compra }) => compra);
  return acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      (/\breais d[eoa]s? /.test(simples) ||
        compras.some(({ valor }) => daOValor(valor, acao.quantidade, acao.produto)) ||
        (!Number.isInteger(acao.quantidade) &&
          (/\breais\b/.test(simples) || (acao.quantidade > 1 && !MEDIDA.test(simples))))),
  );
}

/** "X burger dezoito", at 18 reais: behind the name stands what it costs rather than how many there are to be. */
function contaOPreco({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const ditas = simples.split(' ');
  const depoisDoNome = ({ nome, preco }: TillProduct) =>
    [...numerosDitos(ditas)].some(
      ([lugar, { valor, ate }]) =>
        valor === preco &&
        palavrasDoNome(nome).some((uma) => ditas.slice(0, lugar).some((dita) => parecem(uma, dita))) &&
        // "Dez espetos de carne e cinco de frango", at five reais.
        ![...palavrasDoNome(nome), 'de'].some((uma) => parecem(uma, ditas[ate] ?? '')),
    );
  return acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      acao.quantidade > 1 &&
      acao.quantidade === acao.produto.preco &&
      depoisDoNome(acao.produto),
  );
}

/** "Meia melancia" is no half a kilo of it. */
function pesaMetadeDeUma({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const metades = [...simples.matchAll(/\bmei[oa] (\w+)(?: (\w+))?/g)].flatMap(([, ...deQue]) => deQue);
  return acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      acao.quantidade === 0.5 &&
      acao.produto.vendido_por_peso &&
      palavrasDoNome(acao.produto.nome).some((uma) => metades.some((deQue) => parecem(uma, deQue ?? ''))),
  );
}

/** "Cinco papel toalha", of which a pack holds a thousand: five packs, or none. */
function abrePacote({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const ditas = simples.split(' ');
  return acoes.some((acao) => {
    if (acao.tipo !== 'colocar' || acao.quantidade !== 1) return false;
    const cabem = Number(/\bc(?:om|\/) ?(\d+)\b/i.exec(acao.produto.nome)?.[1] ?? 0);
    return [...numerosDitos(ditas).values()].some(
      ({ valor, ate }) =>
        valor > 1 &&
        valor < cabem &&
        palavrasDoNome(acao.produto.nome).some((uma) => parecem(uma, ditas[ate] ?? '')),
    );
  });
}

const INTEIRA_E_MEIA =
  /\b(?!quilo|kilo|litro|metro|hora)[a-z]{3,} e mei[oa]$|\b[a-z]{3,} e mei[oa] (?:e|com|mais)\b/;

/** "Um frango e meio", of which only the half was found. */
function esqueceAInteira({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const entram = acoes.flatMap((acao) => (acao.tipo === 'colocar' ? acao.produto.nome : []));
  const daEspecie = (nome: string) => entram.filter((um) => um.split(' ')[0] === nome.split(' ')[0]);
  return (
    INTEIRA_E_MEIA.test(simples) &&
    entram.some((nome) => /\bmei[oa]\b/i.test(nome) && daEspecie(nome).length < 2)
  );
}

const NUMA_CAIXA = /\b(?:cx|caixa|fardo|fd|pack|engradado)\d*\b|\bc(?:om|\/) ?\d+\b/i;
const CAIXAS_DITAS =
  /\b(?:caixa|fardo|pack|engradado)s? .*\b(?:uma?|dois|duas|tres|quatro|cinco|seis|dez|\d+) de \w/;

/** "Uma caixa de skol, uma de brahma e uma de original": of nothing that is named so a single one is wanted. */
function soltaEntreCaixas({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const emCaixa = acoes.flatMap((acao) =>
    acao.tipo === 'colocar' ? NUMA_CAIXA.test(acao.produto.nome) : [],
  );
  return CAIXAS_DITAS.test(simples) && emCaixa.includes(true) && emCaixa.includes(false);
}

/** What is done only after a yes: also what leaves nothing of a sale. */
export const esperaOSim = (desfecho: Desfecho, balcao: NoBalcao, simples: string): boolean =>
  algumaSeDiz(TALVEZ, desfecho, simples) ||
  (esvazia(desfecho.ordem.acoes, balcao) && !chamaAUnica(balcao, simples)) ||
  pesaDinheiro(desfecho, simples) ||
  contaOPreco(desfecho, simples) ||
  pesaMetadeDeUma(desfecho, simples) ||
  soltaEntreCaixas(desfecho, simples) ||
  abrePacote(desfecho, simples) ||
  esqueceAInteira(desfecho, simples) ||
  faltaOTamanho(desfecho, balcao, simples);
