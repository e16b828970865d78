import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { lerQuantia, type Quantia } from '../../lingua/quantia.ts';
import { lerNome } from '../procura/nome.ts';
import type { BotCatalogItem, OrderDoubt } from '../tipos.ts';
import { querEstes } from './apontada.ts';
import { contaADuvida, ficaComAsOutras } from './duvida.ts';
import { escolher } from './escolher.ts';
import {
  contagem,
  deVenda,
  linhaDeAntes,
  linhasChamadas,
  type Mesa,
  naoNomeia,
  por,
  temPratos,
} from './mesa.ts';
import { muda } from './muda.ts';
import { contaAsEmbalagens } from './peloNome.ts';
import { quer } from './quer.ts';

/** Answers: to "qual?", to a guess, to what was offered. */

export function dizSim(mesa: Mesa): void {
  const { duvidas, pedidas, vistos } = mesa;
  const [duvida] = duvidas;
  if (pedidas.length > 0) return;
  if (!duvida) querEstes(mesa, SEM_NOME, vistos);
  else if (duvida.opcoes.length === 1) escolhe(mesa, [SEM_NOME]);
  for (const pedida of pedidas) pedida.soSim = true;
}

/** "Manda 2", when she has just been asked which one, or whether it is that one. */
export function dizQuantas(mesa: Mesa, coisa: Coisa): boolean {
  const { duvidas, pedidas } = mesa;
  const [duvida] = duvidas;
  if (!duvida || pedidas.length > 0 || !naoNomeia(mesa, coisa.termo)) return false;
  if (duvida.opcoes.length === 1) escolhe(mesa, [coisa]);
  else if (coisa.termo === '' && coisa.quantia && dizQuanto(coisa.quantia)) {
    const { quantia, mais } = coisa;
    contaADuvida(mesa, duvida, mais ? { ...quantia, valor: quantia.valor + duvida.quantidade } : quantia);
  } else return false;
  return true;
}

/** "2", "2 kg". */
const dizQuanto = ({ contada, medida, deCada, todas }: Quantia): boolean =>
  (contada || medida !== 'unidades') && !deCada && !todas;

export function escolhe(mesa: Mesa, coisas: readonly Coisa[]): void {
  const { duvidas, mostrados, procurar, respondidas } = mesa;
  if (duvidas.every((uma) => respondidas.has(uma)) && mostrados.length === 0) {
    for (const coisa of coisas)
      if (coisa.termo) querDizer(mesa, coisa);
      // "O segundo", of today's menu.
      else if (coisa.quantia?.lugar && temPratos(mesa))
        quer(mesa, { ...coisa, termo: coisa.conta.toLowerCase(), quantia: null, certeza: 1 });
    return;
  }
  const naoSao: Coisa[] = [];
  const abertas = duvidas.filter((uma) => !respondidas.has(uma));
  // "Os dois maiores", of two things that are to be asked about.
  const [unica, mais] = coisas;
  if (unica?.termo && !mais && unica.quantia?.todas && abertas.length === unica.quantia.valor) {
    for (const uma of abertas) escolheUma(mesa, { ...unica, quantia: null }, [uma]);
    return;
  }
  // "Todas grandes", of a pizza and of chips.
  const [, todas = ''] = /^tod[oa]s (?:[oa]s )?(?!d[eoa]\b|com\b|sem\b)(.+)$/.exec(unica?.termo ?? '') ?? [];
  if (unica && !mais && todas && abertas.length > 0) {
    const dita = unica.dita.replace(/^\S+ /, '');
    for (const uma of abertas) escolheUma(mesa, { ...unica, dita, termo: todas, quantia: null }, [uma]);
    return;
  }
  const ditas = coisas.filter(({ nega }) => !nega).map(soUmTipo);
  if (abertas[0] && ditas.length < coisas.length && ficaComAsOutras(mesa, coisas, abertas[0])) return;
  for (const coisa of ditas) {
    // "4 de frango e 4 de carne, do whiskas".
    if (ditas.length > 1 && !coisa.quantia && soAfina(mesa, coisa.termo)) continue;
    // "Cream cracker, e o leite é o de caixa" says nothing more of biscuits.
    if (naoSao.length > 0 && coisa.termo !== '' && naoNomeia(mesa, coisa.termo)) continue;
    const ultima = mesa.pedidas.at(-1);
    if (ultima && contaAsEmbalagens(ultima, coisa)) continue;
    if (!escolheUma(mesa, coisa, abertas)) naoSao.push(coisa);
  }
  // Something else altogether.
  for (const coisa of naoSao) if (procurar(coisa.termo).como !== 'nada') quer(mesa, coisa);
}

/** "Tudo de carne", to "qual pastel?": as many as she had asked for, and all of one kind. */
const soUmTipo = (coisa: Coisa): Coisa => {
  const [, tipo] = /^(?:tod[oa]s|tudo)(?: [oa]s| el[ea]s)? ((?:d[eoa]|com|sem) .+)$/.exec(coisa.termo) ?? [];
  return tipo ? { ...coisa, dita: coisa.dita.replace(/^\S+ /, ''), termo: tipo, quantia: null } : coisa;
};

/** By its number, its place, its price or a word of its name; false where it is none of those. */
function escolheUma(mesa: Mesa, coisa: Coisa, abertas: readonly OrderDoubt[]): boolean {
  const { mostrados, procurar, respondidas } = mesa;
  const { termo, dita, quantia } = coisa;
  const [duvida] = abertas;
  const opcoes = duvida?.opcoes ?? mostrados;
  if (termo === '' && duvida && quantia && quantia.medida !== 'unidades') {
    const dela = { dita: duvida.termo, achados: deVenda(mesa, opcoes), responde: duvida };
    por(mesa, coisa, dela);
    respondidas.add(duvida);
    return true;
  }
  // "As duas", of a cover and of films of two kinds.
  if (!duvida && termo === '' && quantia?.todas && quantia.valor === mesa.vistos.length) {
    querEstes(mesa, coisa, mesa.vistos);
    return true;
  }
  const escolhidas = escolher(coisa, opcoes);
  // A number picks one of several, and counts a single one.
  const conta = quantia?.contada && (termo !== '' || opcoes.length === 1) ? quantia : null;
  if (escolhidas) {
    const responde = duvida ?? null;
    // "3 do 2".
    const cada = quantia?.deCada && !quantia.metade ? contagem(quantia.valor) : conta;
    for (const { quantidade, ...um } of escolhidas) {
      // "O caderno tem de capa lisa?", and then the very one that is in her cart.
      const jaTem =
        !duvida && opcoes.length > 1 && mesa.carrinho.some(({ produto }) => produto === um.produto);
      const quantas = cada ?? (duvida || jaTem ? null : contagem(quantidade));
      por(
        mesa,
        { ...coisa, mais: !jaTem || quantas !== null, dita: um.nome, termo: um.nome },
        { achados: deVenda(mesa, [um]), quantia: quantas, responde },
      );
    }
    if (duvida) respondidas.add(duvida);
    return true;
  }
  // More than there are to choose from: so many of whichever it will be.
  const numero = /^\d{1,2}$/.test(termo) ? Number(termo) : 0;
  if (duvida && numero > duvida.opcoes.length) {
    contaADuvida(mesa, duvida, contagem(numero));
    return true;
  }
  // "4 de frango", of the sachets that she was to be asked about next.
  const de =
    abertas.find((uma) => procurar.entre(termo, deVenda(mesa, uma.opcoes)).como === 'certo') ?? duvida;
  // "Todas de carne"; "as duas grandes", of one that is in the cart already and the one that she was asked about.
  const naMesa = [...mesa.entraram, ...abertas].reduce((soma, { quantidade }) => soma + quantidade, 0);
  const saoTodas = quantia?.todas && (!quantia.contada || (abertas.length > 0 && quantia.valor === naMesa));
  const quantas = saoTodas ? null : quantia;
  const achado = [deVenda(mesa, de?.opcoes ?? mostrados), de ? osDaEspecie(mesa, de) : []]
    .map((entre) => procurar.entre(termo, entre))
    .find(({ como }) => como === 'certo');
  if (!achado) {
    // "2 kg", of beans in bags of one; "a de mil litros" says which one.
    const quanto = coisa.definida ? null : lerQuantia(termo.split(' '));
    if (!duvida || !quanto || quanto.medida === 'unidades') return false;
    contaADuvida(mesa, duvida, quanto);
    return true;
  }
  por(mesa, coisa, {
    ...achado,
    quantia: quantas,
    mais: true,
    dita: de ? `${de.termo} ${dita}` : dita,
    responde: de ?? null,
  });
  if (de) respondidas.add(de);
  return true;
}

/** "A zero", to "qual coca?"; whoever named more than the kind wants nothing else of it. */
function osDaEspecie({ procurar }: Mesa, { termo }: OrderDoubt): readonly BotCatalogItem[] {
  const soAEspecie = lerNome(termo).filter(({ tipo }) => tipo === 'nome').length < 2;
  return soAEspecie ? procurar.daEspecie(termo) : [];
}

/** Whether a word only says more of all that she has chosen: "branca mesmo, a lata grande". */
function soAfina({ procurar, pedidas }: Mesa, termo: string): boolean {
  const afinadas = pedidas.map(({ achados }) => procurar.entre(termo, achados));
  if (pedidas.length === 0 || afinadas.some(({ como }) => como !== 'certo')) return false;
  for (const [i, { achados }] of afinadas.entries()) Object.assign(pedidas[i] ?? {}, { achados });
  return true;
}

/** "A grande", when nothing was asked: which one she meant just now. */
function querDizer(mesa: Mesa, coisa: Coisa): void {
  const { procurar, pedidas, faltaram } = mesa;
  // "Pode ser a normal", where the coke without sugar was sold out.
  const falta = faltaram.at(-1);
  const noLugar = falta && procurar.entre(coisa.termo, procurar.daEspecie(falta.termo));
  if (noLugar?.como === 'certo' && procurar.dizQual(coisa.termo) && pedidas.length === 0) {
    muda(mesa, [coisa], true);
    return;
  }
  const linha = linhaDeAntes(mesa);
  const qual = linha && procurar.entre(coisa.termo, procurar.daEspecie(linha.nome));
  // She only says again what is there.
  if (!coisa.quantia && linhasChamadas(mesa, coisa.termo).length === 1) return;
  // "O normal de cozinha", of the gas that has just come in: whatever else that says, it is no other one.
  const soONormal = /^(?:normal|comum|tradicional)\b/.test(coisa.termo) && !coisa.quantia;
  if (linha && soONormal && procurar(coisa.termo).como === 'nada') {
    mesa.notas.push(`${linha.nome}: ${coisa.dita}`);
    return;
  }
  if (qual?.como !== 'certo' || pedidas.length > 0) quer(mesa, coisa);
  else if (!qual.achados.some(({ nome }) => nome === linha?.nome)) muda(mesa, [coisa]);
}
