import type { Coisa } from '../../lingua/leitura.ts';
import type { Mostrado, Perguntado } from '../pedidoLido.ts';
import { lerSuperlativo } from '../procura/superlativo.ts';
import { paraOferta } from './arrumar.ts';
import { dizAOrdem, escolher } from './escolher.ts';
import {
  contagem,
  deVenda,
  MEIA_CERTEZA,
  type Mesa,
  type Pedida,
  por,
  porEstes,
  pratoDoNumero,
  soEsse,
  soRepete,
  temPratos,
} from './mesa.ts';

/** What she only counts or points at: "manda 2", "esse", "um de cada". */

/** "O primeiro", "a menor", "o mais barato". */
export const apontaUm = (termo: string): boolean => dizAOrdem(termo) || lerSuperlativo(termo)?.resto === '';

/** Of the list that she reads; of one thing and those that she was shown before it, or else the others of its kind. */
export function deQuaisAponta({ antes, mostrados, procurar }: Mesa, termo: string): readonly Mostrado[] {
  const [unico, outro] = mostrados;
  if (!unico || outro) return mostrados;
  return antes.length > 0 || dizAOrdem(termo)
    ? [...antes, unico]
    : procurar.daEspecie(unico.nome).map(paraOferta);
}

/** "Manda 2", "mais uma", "2 de cada": of what is being spoken of. */
export function querSemNome(mesa: Mesa, coisa: Coisa): void {
  const { pedidas, perguntados, mostrados, falados, vistosAntes, saiu } = mesa;
  const ultima = pedidas.at(-1);
  // "Papel, bota 3": so many of what she has just named, and none of all else.
  if (saiu && !ultima && coisa.quantia?.contada && !coisa.mais) {
    por(mesa, coisa, { termo: saiu.termo, dita: saiu.termo, achados: saiu.achados });
    mesa.saiu = null;
  } else if (ultima) falarDaUltima(mesa, ultima, coisa);
  else if (perguntados.length > 0) querEstes(mesa, coisa, perguntados);
  else if (mostrados.length > 0) querOsMostrados(mesa, coisa);
  else if (falados.length > 0) querEstes(mesa, coisa, falados);
  else if (vistosAntes.length > 0) querEstes(mesa, coisa, vistosAntes);
  else querDoCarrinho(mesa, coisa);
}

/** Of what this message has named before. */
function falarDaUltima(mesa: Mesa, ultima: Pedida, coisa: Coisa): void {
  const { pedidas } = mesa;
  const { termo, quantia, jeitos, mais, conta } = coisa;
  const soSim = quantia && !mais ? pedidas.filter((uma) => uma.soSim) : [];
  if (soSim.includes(ultima)) {
    for (const uma of soSim) Object.assign(uma, { quantia, soSim: false });
  } else if (quantia?.deCada && querUmaDeCada(mesa, ultima, coisa)) {
    // "2 beirutes, 1 de cada, cortados ao meio".
  } else if (quantia?.deCada && jeitos.length === 0) {
    for (const uma of pedidas) uma.quantia = { ...quantia, deCada: false };
  } else if (!quantia || (jeitos.length > 0 && !(mais && ultima.quantia?.valor === 1))) {
    // "Uma delas sem banana".
    const deAlgumas = quantia && quantia.valor < (ultima.quantia?.valor ?? 1);
    const quais = deAlgumas ? jeitos.map((jeito) => `${conta} ${jeito}`) : jeitos;
    ultima.jeitos = [...ultima.jeitos, ...quais];
  } else if (quantia.medida !== 'unidades' || (termo && !ultima.quantia)) {
    // "Morango, 3 bandejas", "1 caldo de cana, de 1 litro".
    ultima.quantia = quantia;
  } else if (!soRepete(termo)) {
    // "Uma cerveja e três copos", "10 esfihas e 4 long neck": what the shop sells in such a thing, if anything.
    const { achados, ...achado } = mesa.procurar(termo);
    por(mesa, coisa, { ...achado, achados, ...(achados.length === 1 && { como: 'certo' }) });
  } else if (!mais && ultima.quantia && ehOQueDizQual(mesa, ultima, String(quantia.valor))) {
    // "2 cadeado 30", of padlocks of 30 and of 40.
  } else if (
    ultima.quantia &&
    !mais &&
    !coisa.outra &&
    jeitos.length === 0 &&
    !SOMA_MAIS.test(`${conta} ${termo} ${coisa.atras}`)
  ) {
    // "Se tiver um facão manda um", "um carregador tipo C. Só um": she counts the same thing again; "duas revistas,
    // qualquer uma" does not.
    if (quantia.contada || coisa.so) ultima.quantia = quantia;
  } else por(mesa, coisa, { ...ultima, quantia, jeitos, parteDe: null, outra: true });
}

/** "E outro igual". */
const SOMA_MAIS = /\b(?:outr[oa]s?|igua(?:l|is))\b/i;

function ehOQueDizQual({ procurar }: Mesa, ultima: Pedida, numero: string): boolean {
  const { como, achados } = procurar.entre(numero, ultima.achados);
  if (como !== 'certo' || achados.length === ultima.achados.length) return false;
  ultima.achados = achados;
  return true;
}

/** "4 sachês, 2 de cada sabor". */
function querUmaDeCada(mesa: Mesa, ultima: Pedida, coisa: Coisa): boolean {
  const quantidade = coisa.quantia?.valor ?? 1;
  const total = quantidade * ultima.achados.length;
  // Behind other things it is of the last only where the number says so.
  // "Duas dúzias de ovos, uma de cada".
  const { duzias = 0, valor } = ultima.quantia ?? {};
  const esperado = duzias || (valor ?? (mesa.pedidas.length > 1 ? 0 : total));
  if (ultima.achados.length < 2 || total !== esperado) return false;
  mesa.pedidas.pop();
  porEstes(
    mesa,
    coisa,
    ultima.achados.map(({ id, nome }) => ({ produto: id, nome, quantidade })),
  );
  return true;
}

/** Of what came in a moment ago; where nothing did, a number is a dish of today's menu. */
function querDoCarrinho(mesa: Mesa, coisa: Coisa): void {
  const { carrinho, entraram, ficam, notas } = mesa;
  const { quantia, jeitos, mais } = coisa;
  // "Manda os três", and they are there.
  if (quantia?.todas || (!quantia?.deCada && entraram.length > 1 && quantia?.valor === entraram.length))
    return;
  if (quantia?.deCada) {
    for (const linha of carrinho)
      if (entraram.some(({ nome }) => nome === linha.nome))
        ficam.set(linha, quantia.valor + (mais ? (ficam.get(linha) ?? 0) : 0));
  } else if (entraram.length > 0 && (quantia || mais)) {
    // Of several things "mais 2" says neither which nor how many.
    const dita = entraram.map(({ nome }) => nome).join(' ou ');
    // "Outro igual", of one thing, can hardly mean anything else.
    const certeza = entraram.length === 1 && coisa.certeza > MEIA_CERTEZA ? 1 : coisa.certeza;
    por(mesa, coisa, { dita, termo: dita, achados: deVenda(mesa, entraram), certeza });
  } else if (jeitos.length > 0) {
    for (const { nome } of entraram.slice(-1)) notas.push(`${nome}: ${jeitos.join(', ')}`);
  } else if (quantia?.contada && temPratos(mesa)) {
    const prato = pratoDoNumero(mesa, quantia.valor);
    por(mesa, { ...coisa, quantia: null }, prato ? { achados: [prato] } : { como: 'nada' });
  } else if (quantia) por(mesa, coisa, { como: 'nada', dita: '', certeza: 1 });
}

/** Of several things a bare count says neither which nor how many. */
export function querEstes(mesa: Mesa, dita: Coisa, quais: readonly Perguntado[]): void {
  // What only points at an offer can hardly mean anything else.
  const coisa = { ...dita, certeza: 1 };
  const { quantia } = coisa;
  const todos = quais.filter(({ achados }) => achados.length > 0).slice(soEsse(coisa.termo) ? -1 : 0);
  const [unico, outro] = todos;
  const deTodos = quantia?.deCada || quantia?.todas || quantia?.valor === todos.length;
  if (outro && quantia && !deTodos) {
    const dita = todos.map((um) => um.dita).join(' ou ');
    por(mesa, coisa, { dita, achados: todos.flatMap(({ achados }) => achados) });
  } else if (quantia?.deCada && unico && !outro) {
    const quantidade = quantia.valor;
    porEstes(
      mesa,
      coisa,
      unico.achados.map(({ id, nome }) => ({ produto: id, nome, quantidade })),
    );
  } else {
    const cada = quantia && (quantia.deCada || !outro) && !quantia.todas ? quantia : null;
    for (const { dita, quantidade, achados } of todos)
      por(mesa, coisa, { dita, termo: dita, achados, quantia: cada ?? contagem(quantidade) });
  }
}

function querOsMostrados(mesa: Mesa, coisa: Coisa): void {
  const { mostrados, vistos, vistosAntes } = mesa;
  const { quantia } = coisa;
  // "Quanto é o fone?", "e o cabo?", "quero os dois".
  const faltam = quantia?.todas ? mostrados.length < quantia.valor : quantia?.deCada && mostrados.length < 2;
  if (faltam && vistosAntes.length > 0) {
    querEstes(mesa, coisa, [...vistosAntes, ...vistos]);
    return;
  }
  // "Quero dois" counts; a number alone, which picks one, is read elsewhere.
  const soConta = coisa.termo === '' && quantia?.contada;
  const deTodos = mostrados.length < 2 || quantia?.deCada || quantia?.todas;
  const escolhidos = deTodos || soConta ? null : escolher(coisa, mostrados);
  if (escolhidos) porEstes(mesa, coisa, escolhidos);
  else querEstes(mesa, coisa, vistos);
}

/** "Um sonho e uma fatia", of cakes that she was shown. */
export function querDosVistos(mesa: Mesa, coisa: Coisa): boolean {
  const vistos = [...mesa.vistos, ...mesa.vistosAntes].flatMap(({ achados }) => achados);
  const { como, achados } = mesa.procurar.entre(coisa.termo, vistos);
  if (coisa.termo === '' || como !== 'certo' || achados.length === vistos.length) return false;
  por(mesa, coisa, { achados });
  return true;
}
