import type { Coisa } from '../../lingua/leitura.ts';
import { especieDe } from '../procura/nome.ts';
import type { CartLine } from '../tipos.ts';
import { daDuvida, daLinha, daPedida, esvaziar, vagaDeAntes } from './alvos.ts';
import { ficaComAsOutras } from './duvida.ts';
import { dizAOrdem } from './escolher.ts';
import {
  deVenda,
  levaDentro,
  linhaDeAntes,
  linhasChamadas,
  MEIA_CERTEZA,
  type Mesa,
  naoNomeia,
  soRepete,
} from './mesa.ts';

/** What she does not want, or no longer. */

export function tira(mesa: Mesa, coisa: Coisa): void {
  const { dita, termo, quantia } = coisa;
  const { pedidas, procurar, duvidas, naoEstavam, qualSai } = mesa;
  const semNome = naoNomeia(mesa, termo);
  if (!semNome && tiraDeDentro(mesa, coisa)) return;
  if (semNome && quantia?.deCada && tiraDeCada(mesa, quantia.valor)) return;
  // "O cachorro-quente faz completo em vez do simples", and that has gone already.
  if (mesa.saiu?.ocupada && procurar.entre(termo, mesa.saiu.achados).como === 'certo') return;
  const daqui = semNome
    ? pedidas.at(-1)
    : pedidas.find((uma) => procurar.entre(termo, uma.achados).como === 'certo');
  const [linha, outra] = semNome
    ? [linhaDeTantas(mesa, coisa) ?? linhaVista(mesa) ?? linhaDeAntes(mesa)]
    : linhasChamadas(mesa, termo);
  // "Troca metade por brahma", of the 24 that she has just been asked about.
  const [doAr] =
    semNome && quantia && (quantia.metade || mesa.carrinho.length === 0) && !linha ? duvidas : [];
  const duvida =
    doAr ??
    duvidas.find((uma) => !semNome && procurar.entre(termo, deVenda(mesa, uma.opcoes)).como === 'certo');
  if (!semNome && !daqui && !linha && jaSaiu(mesa, termo)) return;
  // "Troca o suco por uma coca", where the juice was sold out.
  const deAntes = semNome || daqui || linha ? undefined : vagaDeAntes(mesa);
  if (deAntes && procurar.entre(termo, deAntes.achados).como === 'certo') {
    mesa.saiu = deAntes;
    return;
  }
  mesa.saiu = null;
  if (daqui) mesa.saiu = esvaziar(daPedida(mesa, daqui));
  else if (outra) qualSai.push(dita);
  else if (linha && coisa.certeza < MEIA_CERTEZA) mesa.talvezSaem.push(linha.nome);
  else if (linha) {
    const tinha = mesa.ficam.get(linha) ?? 0;
    // "Tira uma coca", of several.
    const saem = quantia && (quantia.contada || tinha > 1) ? quantia.valor : tinha;
    mesa.saiu = { ...esvaziar(daLinha(mesa, linha), saem), contada: quantia?.contada === true };
  } else if (doAr) {
    const saem = quantia?.metade ? Math.floor(doAr.quantidade * quantia.valor) : quantia?.valor;
    mesa.saiu = esvaziar(daDuvida(mesa, doAr), saem);
  } else if (duvida) {
    if (!ficaComAsOutras(mesa, [{ ...coisa, nega: true }], duvida))
      mesa.saiu = esvaziar(daDuvida(mesa, duvida));
  } else if (dita && !soRepete(termo) && !dizAOrdem(termo) && !tiraDoPreparo(mesa, coisa))
    naoEstavam.push(dita);
}

/** "Tira um de cada", of what came in last, or of all that there is. */
function tiraDeCada({ carrinho, entraram, ficam }: Mesa, quantas: number): boolean {
  const deAgora = carrinho.filter(({ nome }) => entraram.some((uma) => uma.nome === nome));
  const dessas = deAgora.length > 1 ? deAgora : carrinho;
  for (const linha of dessas) ficam.set(linha, Math.max(0, (ficam.get(linha) ?? 0) - quantas));
  return dessas.length > 1;
}

/** "Vinho de manhã não dá, tira o vinho" names it twice. */
const jaSaiu = ({ procurar, carrinho, ficam }: Mesa, termo: string): boolean => {
  const { achados } = procurar(termo);
  return carrinho.some((linha) => ficam.get(linha) === 0 && achados.some(({ nome }) => nome === linha.nome));
};

/** "Qual o valor do sorvete?" – "tira ele". */
function linhaVista({ mostrados, ficam }: Mesa): CartLine | undefined {
  const [visto, outro] = mostrados;
  const [linha] = [...ficam.keys()].filter(
    ({ produto, nome }) => visto && (produto ?? nome) === (produto ? visto.produto : visto.nome),
  );
  return outro ? undefined : linha;
}

/** "Troca os 3", and there are three of one thing. */
function linhaDeTantas({ ficam }: Mesa, { quantia }: Coisa): CartLine | undefined {
  const [unica, outra] = [...ficam].filter(([, tem]) => tem > 1 && quantia?.todas && tem === quantia.valor);
  return outra ? undefined : unica?.[0];
}

/** "Tira a cebola", of the one thing that she has just ordered: nobody sells that alone. */
function tiraDoPreparo(mesa: Mesa, { dita, termo, certeza }: Coisa): boolean {
  const linha = linhaDeAntes(mesa);
  if (!linha || certeza < MEIA_CERTEZA || mesa.procurar(termo).como !== 'nada') return false;
  mudaOPreparo(mesa, (jeito) => mesa.notas.push(`${linha.nome}: ${jeito}`), dita);
  return true;
}

function mudaOPreparo(mesa: Mesa, notar: (jeito: string) => void, dita: string): void {
  notar(`sem ${dita}`);
  mesa.noPreparo = notar;
}

/** "Tira o morango", of a crêpe with chocolate and strawberries: all but that stays. */
function tiraDeDentro(mesa: Mesa, { dita, termo }: Coisa): boolean {
  const { pedidas, notas, ficam } = mesa;
  const pedida = pedidas.findLast(({ achados }) => achados.some(({ nome }) => levaDentro(nome, termo)));
  const linhas = [...ficam].filter(([, quantas]) => quantas > 0).map(([linha]) => linha);
  const linha = linhas.findLast(({ nome }) => levaDentro(nome, termo));
  const chamados = [...pedidas.flatMap(({ achados }) => achados), ...linhas];
  // "Tira a farofa", with one in the cart.
  const temOutro = chamados.some(({ nome }) => especieDe(nome) === especieDe(termo));
  if (temOutro || (!pedida && !linha)) return false;
  mudaOPreparo(
    mesa,
    (jeito) => {
      if (pedida) pedida.jeitos = [...pedida.jeitos, jeito];
      else notas.push(`${linha?.nome}: ${jeito}`);
    },
    dita,
  );
  return true;
}
