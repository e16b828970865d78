import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { lerNome } from '../procura/nome.ts';
import type { BotCatalogItem, OrderDoubt } from '../tipos.ts';
import { querEstes } from './apontada.ts';
import { escolher } from './escolher.ts';
import {
  contagem,
  deVenda,
  linhaDeAntes,
  linhasChamadas,
  type Mesa,
  naoNomeia,
  type Pedida,
  por,
  porEstes,
} from './mesa.ts';
import { entra } from './muda.ts';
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

/** "Manda 2", when she has just been asked whether it is that one. */
export function dizQuantas(mesa: Mesa, coisa: Coisa): boolean {
  const { duvidas, pedidas } = mesa;
  if (duvidas[0]?.opcoes.length !== 1 || pedidas.length > 0 || !naoNomeia(mesa, coisa.termo)) return false;
  escolhe(mesa, [coisa]);
  return true;
}

export function escolhe(mesa: Mesa, coisas: readonly Coisa[]): void {
  const { duvidas, mostrados, procurar, respondidas } = mesa;
  const abertas = duvidas.filter((uma) => !respondidas.has(uma));
  const [duvida] = abertas;
  if (!duvida && mostrados.length === 0) {
    for (const coisa of coisas) if (coisa.termo) querDizer(mesa, coisa);
    return;
  }
  const opcoes = duvida?.opcoes ?? mostrados;
  // Whoever counted pieces of what is sold by the kilo has not said how many kilos.
  const total = duvida?.aGranel ? 1 : (duvida?.quantidade ?? 1);
  const confirmada = duvida !== undefined;
  const naoSao: Coisa[] = [];
  const semConta: Pedida[] = [];
  for (const coisa of coisas) {
    const { termo, dita } = coisa;
    // "4 de frango e 4 de carne, do whiskas".
    if (coisas.length > 1 && !coisa.quantia && soAfina(mesa, termo)) continue;
    // "Cream cracker, e o leite é o de caixa" says nothing more of biscuits.
    if (naoSao.length > 0 && termo !== '' && naoNomeia(mesa, termo)) continue;
    const soQuanto = termo === '' && coisa.quantia && coisa.quantia.medida !== 'unidades';
    const escolhidas = soQuanto ? [] : escolher(coisa, opcoes);
    // A number picks one of several, and counts a single one.
    const conta = coisa.quantia?.contada && (termo !== '' || opcoes.length === 1);
    // "4 de frango", of the sachets that she was to be asked about next.
    const dela = abertas.find((uma) => procurar.entre(termo, deVenda(mesa, uma.opcoes)).como === 'certo');
    const de = soQuanto || escolhidas || !dela ? duvida : dela;
    const quantia =
      conta && coisa.quantia ? coisa.quantia : contagem(de === duvida ? 1 : (de?.quantidade ?? 1));
    const achado = [deVenda(mesa, de?.opcoes ?? mostrados), de ? osDaEspecie(mesa, de) : []]
      .map((entre) => procurar.entre(termo, entre))
      .find(({ como }) => como === 'certo');
    const antes = mesa.pedidas.length;
    if (soQuanto && duvida) {
      por(mesa, coisa, { dita: duvida.termo, achados: deVenda(mesa, opcoes), confirmada });
    } else if (escolhidas) {
      // "3 do 2".
      const estas = escolhidas.map((um) => (conta && termo ? { ...um, quantidade: quantia.valor } : um));
      porEstes(mesa, { ...coisa, mais: true }, estas, { confirmada });
    } else if (achado) {
      const nome = de ? `${de.termo} ${dita}` : dita;
      por(mesa, coisa, { ...achado, quantia, mais: true, dita: nome, confirmada });
    } else naoSao.push(coisa);
    if (de && mesa.pedidas.length > antes) respondidas.add(de);
    const semDizer = coisa.quantia?.metade || !(soQuanto || conta || coisa.quantia?.deCada);
    if (semDizer && de === duvida) semConta.push(...mesa.pedidas.slice(antes));
  }
  if (duvida) {
    const [unica, outra] = coisas;
    const metade = unica?.quantia?.metade && !unica.quantia.deCada && !outra;
    if (!duvida.aGranel) repartirOResto(mesa.pedidas, semConta, metade ? total / 2 : total);
  }
  // Something else altogether.
  for (const coisa of naoSao) if (procurar(coisa.termo).como !== 'nada') quer(mesa, coisa);
}

/** "A zero", to "qual coca?"; whoever named more than the kind wants nothing else of it. */
function osDaEspecie({ procurar }: Mesa, { termo }: OrderDoubt): readonly BotCatalogItem[] {
  const soAEspecie = lerNome(termo).filter(({ tipo }) => tipo === 'nome').length < 2;
  return soAEspecie ? procurar.daEspecie(termo) : [];
}

/** Of 20 "carne e queijo" are ten of each, and "5 de carne e o resto de queijo" are all of them too. */
function repartirOResto(pedidas: readonly Pedida[], semConta: readonly Pedida[], total: number): void {
  const contadas = pedidas.filter((uma) => !semConta.includes(uma));
  let resto = contadas.reduce((quantas, { quantia }) => quantas - (quantia?.valor ?? 1), total);
  for (const [i, uma] of semConta.entries()) {
    const quantas = Math.max(1, Math.ceil(resto / (semConta.length - i)));
    uma.quantia = contagem(quantas);
    resto -= quantas;
  }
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
  const { procurar, pedidas } = mesa;
  const linha = linhaDeAntes(mesa);
  const qual = linha && procurar.entre(coisa.termo, procurar.daEspecie(linha.nome));
  // She only says again what is there.
  if (!coisa.quantia && linhasChamadas(mesa, coisa.termo).length === 1) return;
  if (qual?.como !== 'certo' || pedidas.length > 0) quer(mesa, coisa);
  else if (!qual.achados.some(({ nome }) => nome === linha?.nome)) entra(mesa, coisa);
}
