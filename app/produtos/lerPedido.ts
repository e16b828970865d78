import { semAcentos } from '../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../lingua/leitura.ts';
import { semOQueCombina } from './lerPedido/acompanha.ts';
import { afinar } from './lerPedido/afinar.ts';
import { apontaUm } from './lerPedido/apontada.ts';
import { arrumar } from './lerPedido/arrumar.ts';
import { aLuzDaMesa, soDizCoisas } from './lerPedido/atos.ts';
import { semContaAlheia, TROCA } from './lerPedido/contaDeOutra.ts';
import { semPacote } from './lerPedido/contada.ts';
import { contaOQueVem, deCadaUma } from './lerPedido/deCada.ts';
import { repartirAsRespostas } from './lerPedido/duvida.ts';
import { dizAOrdem } from './lerPedido/escolher.ts';
import { contaEmEspanhol } from './lerPedido/espanhol.ts';
import { deQueFala, deQueTemMedo, oQueCita, oQueDetalha } from './lerPedido/faladas.ts';
import { fechar } from './lerPedido/fechar.ts';
import { ficaSo } from './lerPedido/ficaSo.ts';
import { MEIA_CERTEZA, type Mesa, por, porAMesa } from './lerPedido/mesa.ts';
import { muda } from './lerPedido/muda.ts';
import { entraPelaFrase, oQueEntra, semOQueEntra } from './lerPedido/oQueEntra.ts';
import { contaDeNovo, mudaOQueEntrou } from './lerPedido/outroJeito.ts';
import { comAOutraMetade, comoSeVende, perguntaAPessoas } from './lerPedido/paraPessoas.ts';
import { comAsMetades, comContaNoMeio, comOSem, querEmPartes } from './lerPedido/partes.ts';
import { perdidas } from './lerPedido/perdidas.ts';
import { quer } from './lerPedido/quer.ts';
import { recomecar } from './lerPedido/recomeco.ts';
import { repartir } from './lerPedido/repartir.ts';
import { dizQuantas, dizSim, escolhe } from './lerPedido/resposta.ts';
import { tira } from './lerPedido/tira.ts';
import { ehUmaDasDitas, tudoDeUma } from './lerPedido/umaDelas.ts';
import { ofereceOVasilhame } from './lerPedido/vasilhame.ts';
import type { ContextoDoPedido, PedidoLido } from './pedidoLido.ts';
import { lerNome } from './procura/nome.ts';

/** From what a message does with goods to what changes in the cart, and what has to be asked about. */
export function lerPedido(ditos: readonly Ato[], contexto: ContextoDoPedido): PedidoLido {
  const atos = semContaAlheia(porAMesa(contexto), tudoDeUma(contaEmEspanhol(ditos).map(semOQueCombina)));
  const mesa = lerNaMesa(atos, contexto);
  const lido = fechar(mesa);
  const faltam = perdidas(mesa, atos, lido);
  if (faltam.length === 0) return lido;
  const deNovo = { ...mesa, pedidas: [] };
  for (const coisa of faltam) {
    const achado = mesa.procurar(coisa.termo);
    por(deNovo, coisa, { ...achado, como: achado.como === 'nada' ? 'nada' : 'palpite' });
  }
  const { duvidas, naoAchei, parecidos } = arrumar(deNovo);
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
  // "Acabou o gás, traz um", "acabou a areia, 3 pacotes", "vou trocar as lâmpadas, vê 8 de 9w": what she only speaks of
  // tells what she counts.
  const soConta = atos.some(
    ({ ato, coisas: [coisa] }) => /^(?:quer|corrige)$/.test(ato) && coisa && !dizDeQue(coisa.termo),
  );
  let trocando = false;
  /** What she has said since she last ordered something. */
  let entre: Ato[] = [];
  for (const lido of aLuzDaMesa(mesa, atos)) {
    const { ato, coisas: ditas, dito, normal } = lido;
    const coisas = comOSem(mesa, comAOutraMetade(mesa, ditas))
      .flatMap(comAsMetades)
      .flatMap(comContaNoMeio(mesa));
    const antes = pedidas.length;
    const noLugar = trocando && ato === 'quer';
    trocando = ato === 'tira' && TROCA.test(normal);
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
          // "Deixa o pequeno, vê só uma mangueira".
          if (!coisa || (!coisa.quantia && coisa.definida && normal.includes(`deixa o ${coisa.termo}`)))
            continue;
          if (ehUmaDasDitas(mesa, normal, coisa)) continue;
          if (contaDeNovo(mesa, normal, coisa)) muda(mesa, [coisa]);
          else if (!contaOQueVem(coisas, coisa) && !dizQuantas(mesa, coisa)) quer(mesa, coisa);
        }
        if (coisas.length === 0) querSemDizerOQue(mesa, dito, normal);
        // "O cimento tava empedrado, 4 sacos!" asks for nothing.
        if (falados.length > 0 && soDizCoisas(normal, coisas))
          for (const pedida of pedidas.slice(antes)) pedida.como = 'palpite';
        break;
      case 'tira':
        // "Tira tudo menos o suco" keeps it, and "menos o suco" does not.
        if (coisas.some(({ nega }) => nega) && /\b(?:tir|cancel|remov|exclu)\w* tud/.test(normal))
          ficaSo(mesa, coisas, true);
        else {
          // "O Carlos desistiu, tira um bife": he is in nobody's cart.
          const certas = coisas.filter(({ certeza }) => certeza >= MEIA_CERTEZA);
          for (const coisa of certas.length > 0 ? certas : coisas) tira(mesa, semOQueEntra(coisa));
        }
        if (trocando) entraPelaFrase(mesa, normal, coisas);
        break;
      case 'entra':
        muda(mesa, coisas.length > 0 ? coisas : oQueEntra(mesa, normal), true);
        break;
      case 'corrige':
        // "E 50 copos" puts nothing right.
        if (/^e /.test(normal) && !coisas.some(({ definida }) => definida))
          for (const coisa of coisas) quer(mesa, coisa);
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
            coisas
              .filter((coisa) => !perguntaAPessoas(mesa, coisa))
              .map((coisa) => semPacote(mesa, comoSeVende(mesa, coisa))),
          ),
        );
        break;
      case 'detalhe': {
        const ditas = deQueFala(mesa, coisas);
        const citadas = ditas.length > 0 ? ditas : oQueDetalha(mesa, normal);
        perguntados.push(...citadas.map((um) => ({ ...um, detalhe: true as const })));
        break;
      }
      case 'risco':
        // "Tenho intolerância, a de strogonoff pode?", and then "duas dela".
        perguntados.push(...deQueTemMedo(mesa, normal).map((um) => ({ ...um, detalhe: true as const })));
        break;
      case 'conversa':
        if (soConta) falados.push(...oQueCita(mesa, normal));
        break;
      case 'fala':
        falados.push(...(soConta && coisas.length === 0 ? oQueCita(mesa, normal) : deQueFala(mesa, coisas)));
        break;
      case 'sim':
        dizSim(mesa);
        break;
      case 'nao':
        // "Só a troca", to "qual bujão?", hardly refuses it.
        if (duvidas[0] && respondidas.size === 0 && lido.certeza >= METADE && !contaDepois(atos))
          respondidas.add(duvidas[0]);
    }
    deCadaUma(mesa, coisas, antes);
    if (ato === 'quer') recomecar(mesa, antes, entre);
    entre = ato === 'quer' ? [] : [...entre, lido];
  }
  const faltam = repartirAsRespostas(mesa);
  afinar(mesa);
  ofereceOVasilhame(mesa, atos);
  return { ...mesa, pedidas: [...repartir(mesa.pedidas), ...faltam] };
}

const METADE = 0.5;

/** Whether it names a thing, and not only its package or which one it is. */
const dizDeQue = (termo: string): boolean => {
  const [primeira] = lerNome(termo);
  return primeira?.tipo === 'nome' && primeira.depoisDe === '' && !/^\d/.test(primeira.palavra);
};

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
  else if (mesa.mostrados.length > 0 && !SO_PEDE.test(normal)) {
    const termo = oQueAponta(normal);
    if (termo) quer(mesa, { ...SEM_NOME, dita: termo, termo });
    else dizSim(mesa);
  }
}

/** "Quero a primeira", "vou na menor então", "quero o mais barato"; "acho melhor levar" points at none. */
function oQueAponta(normal: string): string | undefined {
  const palavras = normal.split(' ');
  const comArtigo = palavras.flatMap((palavra, i) =>
    /^[dn]?[oa]$/.test(palavras[i - 1] ?? '') ? [palavra, `${palavra} ${palavras[i + 1]}`] : [],
  );
  return [...comArtigo.filter((dita) => !dizAOrdem(dita)), palavras.at(-1) ?? ''].find(apontaUm);
}

/** "5 a 10", of pills for dogs of 5 to 10 kilos, counts nothing. */
function pelaFaixa({ mostrados, duvidas }: Mesa, normal: string): Coisa[] | null {
  const [faixa] = /\b\d+ a \d+\b/.exec(normal) ?? [];
  const opcoes = [...mostrados, ...duvidas.flatMap(({ opcoes }) => opcoes)];
  const dela = faixa ? opcoes.find(({ nome }) => nome.includes(faixa)) : undefined;
  return dela ? [{ ...SEM_NOME, dita: dela.nome, termo: semAcentos(dela.nome) }] : null;
}

/** "São 60 mesmo?" – "não, são 6": of the same thing, which she does not refuse. */
const contaDepois = (atos: readonly Ato[]): boolean => {
  const [coisa, outra] = atos
    .slice(atos.findIndex(({ ato }) => ato === 'nao') + 1)
    .flatMap(({ coisas }) => coisas);
  return coisa?.termo === '' && coisa.quantia?.contada === true && !coisa.mais && !outra;
};
