import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import type { Quantia } from '../../lingua/quantia.ts';
import { especieDe, lerNome } from '../procura/nome.ts';
import type { CartLine } from '../tipos.ts';
import { querSemNome } from './apontada.ts';
import { dizAOrdem } from './escolher.ts';
import {
  assuntos,
  completar,
  contagem,
  deVenda,
  linhaDeAntes,
  linhasChamadas,
  MEIA_CERTEZA,
  type Mesa,
  naoNomeia,
  parentes,
  por,
} from './mesa.ts';
import { quer } from './quer.ts';
import { respondeUmaDuvida } from './responde.ts';

/** Changes of mind, about this very message and about the cart. */

export function tira(mesa: Mesa, coisa: Coisa): void {
  const { dita, termo, quantia } = coisa;
  const { pedidas, procurar, duvidas, respondidas, naoEstavam, qualSai } = mesa;
  const semNome = naoNomeia(mesa, termo);
  if (!semNome && tiraDeDentro(mesa, coisa)) return;
  const daqui = semNome
    ? pedidas.at(-1)
    : pedidas.find((uma) => procurar.entre(termo, uma.achados).como === 'certo');
  const [linha, outra] = semNome ? [linhaDeAntes(mesa)] : linhasChamadas(mesa, termo);
  const duvida = duvidas.find(
    (uma) => !semNome && procurar.entre(termo, deVenda(mesa, uma.opcoes)).como === 'certo',
  );
  mesa.saiu = null;
  if (daqui) {
    const quantas = daqui.quantia?.valor ?? 1;
    mesa.saiu = { ...daqui, quantas, voltar: () => pedidas.push(daqui) };
    pedidas.splice(pedidas.indexOf(daqui), 1);
  } else if (outra) qualSai.push(dita);
  else if (linha && coisa.certeza < MEIA_CERTEZA) mesa.talvezSaem.push(linha.nome);
  else if (linha) sai(mesa, linha, quantia);
  else if (duvida) {
    respondidas.add(duvida);
    mesa.saiu = {
      termo: duvida.termo,
      achados: deVenda(mesa, duvida.opcoes),
      quantas: duvida.quantidade,
      voltar: () => respondidas.delete(duvida),
    };
  } else if (dita && !dizAOrdem(termo) && !tiraDoPreparo(mesa, coisa)) naoEstavam.push(dita);
}

/** "Tira a cebola", of the one thing that she has just ordered: nobody sells that alone. */
function tiraDoPreparo(mesa: Mesa, { dita, termo }: Coisa): boolean {
  const linha = linhaDeAntes(mesa);
  if (!linha || mesa.procurar(termo).como !== 'nada') return false;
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

/** Whether a name tells that the thing is made with that: "Café com Leite". */
function levaDentro(nome: string, termo: string): boolean {
  const dentro = lerNome(nome).flatMap(({ depoisDe, palavra }) => (depoisDe === 'com' ? palavra : []));
  const pecas = lerNome(termo);
  return (
    pecas.length > 0 && pecas.every(({ palavra, depoisDe }) => depoisDe === '' && dentro.includes(palavra))
  );
}

function sai(mesa: Mesa, linha: CartLine, quantia: Quantia | null): void {
  const { ficam } = mesa;
  const tinha = ficam.get(linha) ?? 0;
  const quantas = quantia && (quantia.contada || tinha > 1) ? Math.min(tinha, quantia.valor) : tinha;
  const achados = deVenda(mesa, [linha]);
  mesa.saiu = { termo: linha.nome, achados, quantas, voltar: () => ficam.set(linha, tinha) };
  ficam.set(linha, tinha - quantas);
}

/** What comes in the place of something. Where she did not say of what, its like goes, or the last thing. */
export function entra(mesa: Mesa, coisa: Coisa): void {
  // "Troca o niguiri por sashimi", of what a dish is made of.
  if (mesa.noPreparo) {
    mesa.noPreparo(`com ${coisa.dita}`);
    return;
  }
  const semDizer = !mesa.saiu && mesa.naoEstavam.length === 0;
  const igual = semDizer && mesa.pedidas.length === 0 && daMesmaEspecie(mesa, coisa.termo);
  // Of several things that have just come in nobody knows which one should go for it.
  const semSaber = mesa.entraram.length > 1 && mesa.pedidas.length === 0;
  if (semDizer && !igual && (coisa.mais || coisa.certeza < MEIA_CERTEZA || semSaber)) {
    quer(mesa, coisa);
    return;
  }
  if (igual) sai(mesa, igual, null);
  else if (semDizer) tira(mesa, { ...coisa, termo: '', quantia: null });
  const { saiu, naoEstavam } = mesa;
  const { assunto: _, ...achado } = completar(mesa, coisa.termo, saiu ? [saiu] : [], true);
  // Nothing goes for what is not there.
  if (achado.como === 'nada') saiu?.voltar();
  if (saiu) achado.achados = parentes(achado.achados, saiu.termo);
  const quantia = coisa.quantia?.contada || !saiu ? coisa.quantia : contagem(saiu.quantas);
  // What should have left was not there, so nobody knows what she has in mind.
  const como = achado.como === 'certo' && naoEstavam.length > 0 ? 'palpite' : achado.como;
  // What went for it went for sure.
  por(mesa, coisa, { ...achado, como, quantia, certeza: saiu ? 1 : coisa.certeza });
}

/** "A picada", with another kale in the cart. */
function daMesmaEspecie(mesa: Mesa, termo: string): CartLine | undefined {
  const [unica, outra] = mesa.procurar(termo).achados;
  const especie = unica && !outra ? especieDe(unica.nome) : undefined;
  return especie ? mesa.carrinho.find(({ nome }) => especieDe(nome) === especie) : undefined;
}

export function corrige(mesa: Mesa, coisas: readonly Coisa[]): void {
  if (ficaSo(mesa, coisas) || ficaAssim(mesa, coisas) || ficaOutra(mesa, coisas)) return;
  for (const [i, coisa] of coisas.entries()) {
    // "Digo, special dog, a de filhote": the first one is what she meant just now.
    const maisUma = coisas.length > 1 && (i > 0 || mesa.pedidas.length === 0);
    if (naoNomeia(mesa, coisa.termo)) corrigeAConta(mesa, coisa);
    else corrigeACoisa(mesa, coisa, maisUma);
  }
}

/** "Na verdade são 3". */
function corrigeAConta(mesa: Mesa, coisa: Coisa): void {
  const { pedidas, mostrados, ficam, notas } = mesa;
  const { quantia, jeitos } = coisa;
  const ultima = pedidas.at(-1);
  const linha = pelaEmbalagem(mesa, coisa.termo) ?? linhaDeAntes(mesa);
  // "Faz metade de cada", "um quilo e meio": of what can only be counted.
  if (!ultima && quantia && !Number.isInteger(quantia.valor)) {
    por(mesa, coisa, { dita: [linha?.nome, coisa.dita].filter(Boolean).join(' '), combinar: true });
    return;
  }
  if (ultima) {
    ultima.quantia = quantia ?? ultima.quantia;
    ultima.jeitos = [...ultima.jeitos, ...jeitos];
  } else if (mostrados.length > 0) querSemNome(mesa, coisa);
  else if (linha && quantia) ficam.set(linha, quantia.valor);
  else if (linha && jeitos.length > 0) notas.push(`${linha.nome}: ${jeitos.join(', ')}`);
}

/** "2 fatias", where only one thing in the cart comes in slices. */
function pelaEmbalagem({ carrinho }: Mesa, termo: string): CartLine | undefined {
  const ditas = lerNome(termo).map(({ palavra }) => palavra);
  const [unica, outra] = carrinho.filter(({ nome }) =>
    lerNome(nome).some(({ palavra }) => ditas.includes(palavra)),
  );
  return outra ? undefined : unica;
}

/** "Digo, guaraná", "a grande", "as brahma podem ser 4". */
function corrigeACoisa(mesa: Mesa, coisa: Coisa, umaDeVarias: boolean): void {
  const { pedidas, procurar, ficam, notas } = mesa;
  const { termo, quantia, dita, jeitos } = coisa;
  const ultima = pedidas.at(-1);
  if (mesa.saiu && !ultima) {
    entra(mesa, coisa);
    return;
  }
  const achado = procurar(termo);
  const mesma = pedidas.find((uma) => uma.achados.some((um) => achado.achados.includes(um)));
  const [linha] = linhasChamadas(mesa, termo);
  if (mesma) {
    mesma.quantia = quantia ?? mesma.quantia;
    const qual = procurar.entre(termo, mesma.achados);
    if (qual.como === 'certo') mesma.achados = qual.achados;
  } else if (respondeUmaDuvida(mesa, coisa)) {
    // "E o leite é o de caixa", which she was to be asked about.
  } else if (quantia && !Number.isInteger(quantia.valor)) por(mesa, coisa, { combinar: true });
  else if (linha) {
    if (quantia) ficam.set(linha, quantia.valor);
    else if (jeitos.length > 0) notas.push(`${linha.nome}: ${jeitos.join(', ')}`);
  } else if (umaDeVarias) quer(mesa, coisa);
  else if (ultima) {
    const { assunto: _, ...outro } = completar(mesa, termo, assuntos(mesa));
    Object.assign(ultima, outro, { dita, termo, quantia: quantia ?? ultima.quantia });
  } else entra(mesa, coisa);
}

/** "A coca pode ser a normal": one of its kind comes in the place of the one that she has. */
function ficaAssim(mesa: Mesa, coisas: readonly Coisa[]): boolean {
  const [qual, como, outra] = coisas;
  if (!qual || !como || outra || como.quantia || naoNomeia(mesa, qual.termo)) return false;
  const [linha, mais] = linhasChamadas(mesa, qual.termo);
  const { procurar, pedidas } = mesa;
  const { achados, como: achou } = procurar.entre(como.termo, procurar.daEspecie(linha?.nome ?? qual.termo));
  if (mais || achou !== 'certo') return false;
  const ultima = pedidas.at(-1);
  const pediu = pedidas.some((uma) => procurar.entre(qual.termo, uma.achados).como === 'certo');
  // "Um combo, a coca pode ser zero": what comes with it is nothing of its own.
  if (ultima && !linha && !pediu) {
    ultima.jeitos = [...ultima.jeitos, `${qual.dita} ${como.dita}`];
    return true;
  }
  if (!linha || ultima) return false;
  if (achados.some(({ nome }) => nome === linha.nome)) return true;
  // "Uma das cocas é zero".
  sai(mesa, linha, qual.quantia);
  entra(mesa, como);
  return true;
}

/** "Na verdade 1 pernil, cupim tá caro": what she has goes for what she has not. */
function ficaOutra(mesa: Mesa, [uma, outra, mais]: readonly Coisa[]): boolean {
  if (!uma || !outra || mais || mesa.pedidas.length > 0) return false;
  const linhaDe = ({ termo, quantia }: Coisa) =>
    quantia || naoNomeia(mesa, termo) ? [] : linhasChamadas(mesa, termo);
  const [nova, [linha, outraLinha]] =
    linhaDe(uma).length > 0 ? [outra, linhaDe(uma)] : ([uma, linhaDe(outra)] as const);
  const entraNova = !naoNomeia(mesa, nova.termo) && linhasChamadas(mesa, nova.termo).length === 0;
  if (!linha || outraLinha || !entraNova || mesa.procurar(nova.termo).como !== 'certo') return false;
  sai(mesa, linha, null);
  entra(mesa, nova);
  return true;
}

/** "Muda um x-bacon pra x-frango", read as one wish. */
export function trocaUmaPorOutra(mesa: Mesa, [uma, outra, mais]: readonly Coisa[]): boolean {
  if (!uma?.termo || !outra?.termo || mais || mesa.saiu || mesa.pedidas.length > 0) return false;
  const [linha, outraLinha] = linhasChamadas(mesa, uma.termo);
  if (!linha || outraLinha || mesa.procurar(outra.termo).como === 'nada') return false;
  sai(mesa, linha, uma.quantia);
  entra(mesa, outra);
  return true;
}

/** "Só o suco, na verdade": the rest goes. */
function ficaSo(mesa: Mesa, coisas: readonly Coisa[]): boolean {
  const linhas = coisas.map(({ termo }) =>
    naoNomeia(mesa, termo) ? undefined : linhasChamadas(mesa, termo)[0],
  );
  const soEstas = coisas.some(({ so }) => so) && coisas.every(({ quantia }) => !quantia);
  if (linhas.length === 0 || linhas.includes(undefined) || !soEstas || mesa.pedidas.length > 0) return false;
  for (const linha of mesa.carrinho) if (!linhas.includes(linha)) mesa.ficam.set(linha, 0);
  return true;
}

/** "Troca a tinta pela pequena", read as one thing that leaves. */
export const semOQueEntra = (coisa: Coisa): Coisa => ({
  ...coisa,
  termo: coisa.termo.replace(/ (?:por|pel[oa]s?) .*/, ''),
});
export function entraPelaFrase(mesa: Mesa, normal: string, coisas: readonly Coisa[]): void {
  const [, por] = / (?:por|pel[oa]s?) (.+)$/.exec(normal) ?? [];
  if (por && !coisas.some(({ termo }) => termo && por.includes(termo))) entra(mesa, oQueEntra(mesa, por));
}

/** "Troca a tinta pela pequena, medi aqui": something comes in, and as many words name it as can. */
export function oQueEntra(mesa: Mesa, dito: string): Coisa {
  const palavras = dito.replace(PELA, '').split(' ', PALAVRAS_DE_UM_NOME);
  const ate = palavras.findLastIndex(
    (_, i) =>
      completar(mesa, palavras.slice(0, i + 1).join(' '), mesa.saiu ? [mesa.saiu] : [], true).como ===
      'certo',
  );
  const termo = palavras.slice(0, ate < 0 ? palavras.length : ate + 1).join(' ');
  return { ...SEM_NOME, dita: termo, termo };
}

/** Behind "troca por" there may follow a whole story. */
const PALAVRAS_DE_UM_NOME = 12;

const PELA =
  /^(?:(?:digo|ali[aá]s|quer dizer|pel[oa]s?|por|pr[oa]s?|para|[oa]s?|pode ser|melhor|coloca|bota|p[oõ]e|manda|fica|vira) )+| mesmo$/gi;
