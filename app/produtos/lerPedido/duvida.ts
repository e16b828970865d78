import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import type { Quantia } from '../../lingua/quantia.ts';
import type { BotCatalogItem, OrderDoubt } from '../tipos.ts';
import { contagem, deVenda, type Mesa, type Pedida, por, somaDe } from './mesa.ts';
import { pecasEm } from './quantas.ts';

/** What she was asked about, and how many of it each of her answers takes. */

/** "Quero a lata": one of those that she was asked about. */
export function respondeUmaDuvida(mesa: Mesa, coisa: Coisa): boolean {
  const { duvidas, procurar, respondidas } = mesa;
  const { termo, dita, quantia } = coisa;
  for (const duvida of duvidas) {
    // "4 tomates" does not say how many kilos.
    const pecas = duvida.aGranel && quantia?.medida === 'unidades';
    // "Dois completos e um simples" takes several of those.
    const escolhendo = mesa.pedidas.some(({ responde }) => responde === duvida);
    if ((respondidas.has(duvida) && !escolhendo) || pecas) continue;
    const listadas = deVenda(mesa, duvida.opcoes);
    const todas = oQuePodeSer(mesa, duvida, listadas);
    const opcoes = [listadas, todas].find((estas) => procurar.entre(termo, estas).como === 'certo');
    if (!opcoes) continue;
    const qual = procurar.entre(termo, opcoes);
    // "Se tiver o pack manda o pack": named twice, and one of them.
    const jaEscolhida = mesa.pedidas.some(
      (uma) => uma.responde === duvida && qual.achados.every((um) => uma.achados.includes(um)),
    );
    if (jaEscolhida && !quantia && !coisa.mais) return true;
    if (qual.achados.length === opcoes.length && opcoes.length > 1) {
      // "O gás", to "qual gás?", is no second one.
      const deNovo = !quantia && procurar(termo).achados.every((um) => opcoes.includes(um));
      if (deNovo) return true;
      continue;
    }
    respondidas.add(duvida);
    por(mesa, coisa, { ...qual, dita: `${duvida.termo} ${dita}`, mais: true, responde: duvida });
    return true;
  }
  return false;
}

/** "Qual pizza?" lists the first ones, and she may know the others. */
function oQuePodeSer(
  { procurar }: Mesa,
  { termo }: OrderDoubt,
  listadas: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  const { como, achados } = procurar(termo);
  return como === 'certo' && listadas.every((um) => achados.includes(um)) ? achados : listadas;
}

/** "3", to "qual empada?": of whichever it will be. */
export function contaADuvida(mesa: Mesa, duvida: OrderDoubt, quantia: Quantia): void {
  mesa.respondidas.add(duvida);
  const { termo, opcoes } = duvida;
  por(mesa, { ...SEM_NOME, dita: termo, termo, quantia }, { achados: deVenda(mesa, opcoes) });
}

/** "Só o lanche, sem combo", "a lata não": one of the others, which is asked where there are several. */
export function ficaComAsOutras(mesa: Mesa, coisas: readonly Coisa[], duvida: OrderDoubt): boolean {
  const { procurar, respondidas } = mesa;
  const opcoes = deVenda(mesa, duvida.opcoes);
  const fora = coisas.flatMap(({ nega, termo }) => (nega ? procurar.entre(termo, opcoes).achados : []));
  const restam = opcoes.filter((um) => !fora.includes(um));
  const [dita = SEM_NOME] = coisas.filter(({ nega }) => !nega);
  const dela = procurar.entre(dita.termo, restam);
  const achados = dela.como === 'certo' ? dela.achados : restam;
  if (fora.length === 0 || restam.length === 0) return false;
  const { termo, quantidade } = duvida;
  const quantia = dita.quantia ?? contagem(quantidade);
  respondidas.add(duvida);
  por(mesa, { ...SEM_NOME, dita: termo, termo, quantia }, { achados, responde: achados[1] ? null : duvida });
  return true;
}

/**
 * Of 2 pizzas "uma calabresa e uma de queijo" are both, and of 20 "carne e queijo" are ten of each. Gives what is still to
 * be asked about: behind "5 de carne" the other 15.
 */
export function repartirAsRespostas(mesa: Mesa): Pedida[] {
  const faltam: Pedida[] = [];
  for (const duvida of mesa.duvidas) respondeSemDizer(mesa, duvida);
  for (const duvida of mesa.respondidas) {
    const partes = mesa.pedidas.filter(({ responde }) => responde === duvida);
    // Whoever counted pieces of what is sold by the kilo has not said how many kilos.
    const total = duvida.aGranel ? 1 : emPacotes(mesa, duvida, partes);
    if (partes.some((uma) => emPacotesInteiros(duvida, uma))) continue;
    for (const uma of partes)
      if (uma.quantia?.metade) uma.quantia = contagem(Math.ceil(total * uma.quantia.valor));
    const semConta = partes.filter(({ quantia }) => !quantia);
    let resto = total - somaDe(partes.filter(({ quantia }) => quantia));
    for (const [i, uma] of semConta.entries()) {
      const quantas = Math.max(1, Math.ceil(resto / (semConta.length - i)));
      uma.quantia = contagem(quantas);
      resto -= quantas;
    }
    const [unica] = partes;
    if (!unica || resto <= 0 || duvida.opcoes.length < 2 || partes.some(({ so }) => so)) continue;
    const { termo, opcoes } = duvida;
    const falta = { dita: termo, termo, achados: deVenda(mesa, opcoes), quantia: contagem(resto) };
    faltam.push({ ...unica, ...falta, jeitos: [], responde: null });
  }
  return faltam;
}

/** "6 heinekens", and then the pack of six: one of it, where singly they are sold too. */
function emPacotes(mesa: Mesa, { termo, quantidade, opcoes }: OrderDoubt, partes: readonly Pedida[]): number {
  const [parte, outra] = partes;
  const [pacote, outro] = parte?.achados ?? [];
  const pecas = pacote && !outro && !outra && !parte?.quantia ? pecasNoPacote(pacote) : 0;
  const avulsas = deVenda(mesa, opcoes).some((um) => pecasNoPacote(um) <= 1);
  // "2 cocas", and then the pack, may be two packs.
  return pecas > 1 && avulsas && quantidade * 2 >= pecas && !EM_PACOTES.test(termo)
    ? Math.ceil(quantidade / pecas)
    : quantidade;
}

/** "Faz 12 então, se tiver o pack", of cans that come by the dozen: they are one. */
function emPacotesInteiros({ termo }: OrderDoubt, parte: Pedida): boolean {
  const [pacote, outro] = parte.achados;
  const pecas = pacote && !outro && !EM_PACOTES.test(termo) ? pecasNoPacote(pacote) : 0;
  const quantas = parte.quantia?.contada ? parte.quantia.valor : 0;
  if (pecas < 2 || quantas < pecas || quantas % pecas > 0) return false;
  parte.quantia = contagem(quantas / pecas);
  return true;
}

const EM_PACOTES = /\b(?:caix|fard|pack|pacot|engradad|kit)/;

export const pecasNoPacote = (um: BotCatalogItem): number =>
  pecasEm(um) || Number(/\b(\d{1,2}) (?:latas|latinhas|garrafas|long necks?)\b/i.exec(um.nome)?.[1] ?? 0);

/** "Pra pia, de parede", to "qual torneira?": whatever it was read as, it can be nothing else. */
function respondeSemDizer({ pedidas, respondidas }: Mesa, duvida: OrderDoubt): void {
  const ehOpcao = ({ id }: BotCatalogItem) => duvida.opcoes.some(({ produto }) => produto === id);
  const [dela, outra] = pedidas.filter(({ achados }) => achados.length > 0 && achados.every(ehOpcao));
  if (respondidas.has(duvida) || !dela || outra || dela.mais || dela.responde) return;
  if (dela.achados.length === duvida.opcoes.length && duvida.opcoes.length > 1) return;
  dela.responde = duvida;
  respondidas.add(duvida);
}
