import { semAcentos } from '../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../lingua/leitura.ts';
import { afinar, repartir } from './lerPedido/afinar.ts';
import type { Vaga } from './lerPedido/alvos.ts';
import { arrumar, type Entrada, paraOferta } from './lerPedido/arrumar.ts';
import { aLuzDaMesa, soDizCoisas } from './lerPedido/atos.ts';
import { dizQuantas, dizSim, escolhe } from './lerPedido/escolhe.ts';
import { deQueFala, oQueCita } from './lerPedido/faladas.ts';
import { type Mesa, por, porAMesa } from './lerPedido/mesa.ts';
import { entraPelaFrase, ficaSo, muda, oQueEntra, semOQueEntra } from './lerPedido/muda.ts';
import { contaDeNovo, mudaOQueEntrou } from './lerPedido/outroJeito.ts';
import { perguntaAPessoas } from './lerPedido/paraPessoas.ts';
import { comAsMetades, comContaNoMeio, querEmPartes } from './lerPedido/partes.ts';
import { perdidas } from './lerPedido/perdidas.ts';
import { quer } from './lerPedido/quer.ts';
import { repartirAsRespostas } from './lerPedido/responde.ts';
import { tira } from './lerPedido/tira.ts';
import type { ContextoDoPedido, Falta, PedidoLido } from './pedidoLido.ts';
import { especieDe } from './procura/nome.ts';
import type { ProdutoPedido } from './tipos.ts';

/** From what a message does with goods to what changes in the cart, and what has to be asked about. */
export function lerPedido(atos: readonly Ato[], contexto: ContextoDoPedido): PedidoLido {
  const mesa = lerNaMesa(atos, contexto);
  const lido = fechar(mesa);
  const faltam = perdidas(mesa, atos, lido);
  if (faltam.length === 0) return lido;
  const deNovo = { ...mesa, pedidas: [] };
  for (const coisa of faltam) {
    const achado = mesa.procurar(coisa.termo);
    por(deNovo, coisa, { ...achado, como: achado.como === 'nada' ? 'nada' : 'palpite' });
  }
  const { duvidas, naoAchei, parecidos } = arrumar(deNovo.pedidas);
  return {
    ...lido,
    duvidas: [...lido.duvidas, ...duvidas],
    naoAchei: [...lido.naoAchei, ...naoAchei],
    parecidos: [...lido.parecidos, ...parecidos],
  };
}

/** What a message asks for, before anybody settles how a shop sells it. */
export function lerNaMesa(atos: readonly Ato[], contexto: ContextoDoPedido): Mesa {
  const mesa = porAMesa(contexto);
  const { pedidas, perguntados, falados, duvidas, respondidas } = mesa;
  // "Acabou o gás, traz um": what she only speaks of tells what she counts.
  const soConta = atos.some(({ ato, coisas }) => ato === 'quer' && coisas[0]?.termo === '');
  let trocando = false;
  for (const { ato, coisas: ditas, dito, normal } of aLuzDaMesa(mesa, atos)) {
    const coisas = ditas.flatMap(comAsMetades).flatMap(comContaNoMeio(mesa));
    const antes = pedidas.length;
    const noLugar = trocando && ato === 'quer';
    trocando = ato === 'tira' && /\b(?:troc|mud|substitu)/.test(normal);
    const outroJeito = ato === 'quer' || ato === 'escolhe' ? mudaOQueEntrou(mesa, normal, coisas) : [];
    switch (ato) {
      case 'quer':
        if (ficaSo(mesa, coisas)) break;
        if (outroJeito.length > 0) {
          muda(mesa, outroJeito);
          break;
        }
        // "Troca o croissant, quero o de queijo".
        if (noLugar && coisas[0]?.termo && !coisas[0].mais) muda(mesa, coisas.slice(0, 1));
        for (let i = noLugar && mesa.pedidas.length > antes ? 1 : 0; i < coisas.length; ) {
          const emPartes = querEmPartes(mesa, coisas.slice(i));
          i += emPartes;
          const coisa = emPartes > 0 ? undefined : coisas[i++];
          if (!coisa) continue;
          if (contaDeNovo(mesa, normal, coisa)) muda(mesa, [coisa]);
          else if (!contaOQueVem(coisas, coisa) && !dizQuantas(mesa, coisa)) quer(mesa, coisa);
        }
        if (coisas.length === 0) querSemDizerOQue(mesa, dito, normal);
        // "O cimento tava empedrado, 4 sacos!" asks for nothing.
        if (falados.length > 0 && soDizCoisas(normal, coisas))
          for (const pedida of pedidas.slice(antes)) pedida.como = 'palpite';
        break;
      case 'tira':
        if (coisas.some(({ nega }) => nega)) ficaSo(mesa, coisas, true);
        else for (const coisa of coisas) tira(mesa, semOQueEntra(coisa));
        if (trocando) entraPelaFrase(mesa, normal, coisas);
        break;
      case 'entra':
        muda(mesa, coisas.length > 0 ? coisas : oQueEntra(mesa, normal), true);
        break;
      case 'corrige':
        // "E 50 copos" puts nothing right.
        if (/^e /.test(normal)) for (const coisa of coisas) quer(mesa, coisa);
        else muda(mesa, coisas.length > 0 ? coisas : oQueQuisDizer(mesa, normal));
        break;
      case 'escolhe':
        if (outroJeito.length > 0) muda(mesa, outroJeito);
        else escolhe(mesa, pelaFaixa(mesa, normal) ?? coisas);
        break;
      case 'pergunta':
        perguntados.push(
          ...deQueFala(
            mesa,
            coisas.filter((coisa) => !perguntaAPessoas(mesa, coisa)),
          ),
        );
        break;
      case 'detalhe': {
        const ditas = deQueFala(mesa, coisas);
        const citadas = ditas.length > 0 ? ditas : oQueCita(mesa, normal);
        perguntados.push(...citadas.map((um) => ({ ...um, detalhe: true as const })));
        break;
      }
      case 'conversa':
        if (soConta) falados.push(...oQueCita(mesa, normal));
        break;
      case 'fala':
        falados.push(...deQueFala(mesa, coisas));
        break;
      case 'sim':
        dizSim(mesa);
        break;
      case 'nao':
        if (duvidas[0] && respondidas.size === 0) respondidas.add(duvidas[0]);
    }
    deCadaUma(mesa, coisas, antes);
  }
  repartirAsRespostas(mesa);
  afinar(mesa);
  return { ...mesa, pedidas: repartir(mesa.pedidas) };
}

/** "Digo, special dog", read as talk. */
const oQueQuisDizer = (mesa: Mesa, normal: string): Coisa[] =>
  oQueEntra(mesa, normal).filter(({ termo }) => mesa.procurar(termo).como === 'certo');

/** Only who served her knows what that was. */
const O_DE_SEMPRE = /\b(?:de sempre|ultima vez|repet\w+)\b/;
/** "Quero fazer um pedido" takes nothing yet. */
const SO_PEDE = /^(?!.*\b(?:adicion|coloc|bot|poe|inclu|anot)).*\bpedi/;

/** "Manda tudo", "adicione no meu pedido", behind an offer; "o de sempre". */
function querSemDizerOQue(mesa: Mesa, dito: string, normal: string): void {
  if (O_DE_SEMPRE.test(normal)) por(mesa, { ...SEM_NOME, dita: dito }, { combinar: true });
  else if (mesa.mostrados.length > 0 && !SO_PEDE.test(normal)) dizSim(mesa);
}

/** "5 a 10", of pills for dogs of 5 to 10 kilos, counts nothing. */
function pelaFaixa({ mostrados, duvidas }: Mesa, normal: string): Coisa[] | null {
  const [faixa] = /\b\d+ a \d+\b/.exec(normal) ?? [];
  const opcoes = [...mostrados, ...duvidas.flatMap(({ opcoes }) => opcoes)];
  const dela = faixa ? opcoes.find(({ nome }) => nome.includes(faixa)) : undefined;
  return dela ? [{ ...SEM_NOME, dita: dela.nome, termo: semAcentos(dela.nome) }] : null;
}

/** "8 esfihas, 4 de cada: carne e queijo". */
function contaOQueVem(coisas: readonly Coisa[], coisa: Coisa): boolean {
  const lugar = coisas.indexOf(coisa);
  const soConta = coisa.termo === '' && coisa.quantia?.deCada === true;
  // "4 sachês, 2 de cada sabor, e areia" names no flavours.
  const partes = coisas.slice(lugar + 1, lugar + 3);
  return soConta && lugar > 0 && partes.length === 2 && partes.every(({ quantia }) => quantia === null);
}

/** "Café e açúcar, 2 de cada". */
function deCadaUma({ pedidas }: Mesa, coisas: readonly Coisa[], antes: number): void {
  // "1 de cada sem picles" counts nothing anew.
  const [qual, antesDela] = coisas.filter(
    ({ quantia, termo, jeitos }) => quantia?.deCada && (termo !== '' || jeitos.length === 0),
  );
  const cada = qual?.quantia;
  // Behind others that were counted it has been read with them.
  const atras = qual?.termo === '' && coisas.indexOf(qual) > 0 && !contaOQueVem(coisas, qual);
  if (!cada || (atras && !antesDela)) return;
  // "Broa e sonho, 2 de cada, e leite": not of what follows.
  const ultima = qual.termo !== '' && coisas.indexOf(qual) > 0 ? qual.termo : undefined;
  const ate = pedidas.findIndex(({ termo }, i) => i >= antes && termo === ultima);
  const daqui = pedidas.slice(antes, ate < 0 ? undefined : ate + 1);
  const [primeira, segunda, outra] = daqui;
  // "3 marmitas com um suco cada uma".
  const contada = primeira?.quantia?.contada && !primeira.quantia.deCada ? primeira.quantia.valor : 1;
  const vezes = segunda?.quantia?.deCada && !outra ? contada : 1;
  for (const uma of daqui)
    if (!uma.quantia || uma.quantia.deCada)
      uma.quantia = { ...cada, valor: cada.valor * vezes, deCada: false };
}

function fechar(mesa: Mesa): PedidoLido {
  const { carrinho, ficam, notas, respondidas, naoEstavam, qualSai, perguntados } = mesa;
  const arrumadas = arrumar(mesa.pedidas);
  return {
    ...arrumadas,
    entram: semRepetir(mesa, arrumadas.entram),
    notas: [...notas, ...arrumadas.notas],
    mudam: carrinho.flatMap((linha) => {
      const quantidade = ficam.get(linha) ?? linha.quantidade;
      return quantidade === linha.quantidade ? [] : { linha, quantidade };
    }),
    respondidas: [...respondidas],
    naoEstavam,
    qualSai,
    perguntados,
    falados: mesa.falados,
    faltaram: [...arrumadas.faltaram, ...(mesa.saiu && !mesa.saiu.ocupada ? [oQueSaiu(mesa.saiu)] : [])],
    talvezSaem: mesa.talvezSaem,
  };
}

const oQueSaiu = ({ termo, achados, quantas }: Vaga): Falta => ({
  termo,
  quantidade: quantas,
  produtos: achados.map(paraOferta),
  saiu: true,
});

/**
 * People repeat themselves: a name that the cart holds is no second one, and right after "fralda" 2 of it make two in
 * all. Only "mais" adds up.
 */
function semRepetir({ carrinho, entraram, ficam }: Mesa, entram: readonly Entrada[]): ProdutoPedido[] {
  const [unica, outra] = entraram;
  const soma = entram.reduce((total, { quantidade }) => total + quantidade, 0);
  const daMesma = entram.every(({ nome }) => especieDe(nome) === especieDe(unica?.nome ?? ''));
  const reparte = unica && !outra && entram.length > 1 && soma === unica.quantidade && daMesma;
  return entram.flatMap(({ mais, semConta, ...item }) => {
    const linha = carrinho.find(({ produto }) => produto === item.produto);
    const tem = linha && ficam.get(linha);
    const deAgora = entraram.some(({ produto }) => produto === item.produto);
    // What has just left and comes back is only counted anew.
    const volta = linha && tem === 0;
    if (!volta && (!linha || !tem || mais || !(deAgora || semConta))) return item;
    // "2 hot dog", and then "um simples e um completo".
    ficam.set(linha, reparte ? item.quantidade : Math.max(tem ?? 0, item.quantidade));
    return [];
  });
}
