import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { afinar, repartir } from './lerPedido/afinar.ts';
import { querSemNome } from './lerPedido/apontada.ts';
import { arrumar, type Entrada } from './lerPedido/arrumar.ts';
import { dizQuantas, dizSim, escolhe } from './lerPedido/escolhe.ts';
import { assuntos, completar, deVenda, type Mesa, por, porAMesa } from './lerPedido/mesa.ts';
import { corrige, entra, tira } from './lerPedido/muda.ts';
import { quer } from './lerPedido/quer.ts';
import type { ContextoDoPedido, PedidoLido, Perguntado } from './pedidoLido.ts';
import { especieDe, lerNome, type Peca } from './procura/nome.ts';
import type { ProdutoPedido } from './tipos.ts';

/** From what a message does with goods to what changes in the cart, and what has to be asked about. */
export const lerPedido = (atos: readonly Ato[], contexto: ContextoDoPedido): PedidoLido =>
  fechar(lerNaMesa(atos, contexto));

/** What a message asks for, before anybody settles how a shop sells it. */
export function lerNaMesa(atos: readonly Ato[], contexto: ContextoDoPedido): Mesa {
  const mesa = porAMesa(contexto);
  const { pedidas, perguntados, falados, duvidas, respondidas } = mesa;
  // "Acabou o gás, traz um": what she only speaks of tells what she counts.
  const soConta = atos.some(({ ato, coisas }) => ato === 'quer' && coisas[0]?.termo === '');
  let trocando = false;
  for (const { ato, coisas, dito, normal } of oQueSaiAntes(soONome(mesa, oQueListou(atos)))) {
    const antes = pedidas.length;
    const noLugar = trocando && ato === 'quer';
    trocando = ato === 'tira' && /\b(?:troc|mud|substitu)/.test(normal);
    switch (ato) {
      case 'quer':
        // "Troca o croissant, quero o de queijo".
        if (noLugar && coisas[0]?.termo && !coisas[0].mais) entra(mesa, coisas[0]);
        for (const coisa of noLugar && mesa.pedidas.length > antes ? coisas.slice(1) : coisas)
          if (!dizQuantas(mesa, coisa)) quer(mesa, coisa);
        if (coisas.length === 0 && POE.test(normal) && mesa.mostrados.length > 0) querSemNome(mesa, SEM_NOME);
        if (coisas.length === 0 && O_DE_SEMPRE.test(normal))
          por(mesa, { ...SEM_NOME, dita: dito }, { combinar: true });
        // "Manda tudo", "pode mandar", behind an offer.
        else if (coisas.length === 0 && mesa.mostrados.length > 0 && !/\bpedi/.test(normal)) dizSim(mesa);
        break;
      case 'tira': {
        for (const coisa of coisas)
          tira(mesa, { ...coisa, termo: coisa.termo.replace(/ (?:por|pel[oa]s?) .*/, '') });
        // "Troca a tinta pela pequena", read as one thing that leaves.
        const [, por] = / (?:por|pel[oa]s?) (.+)$/.exec(trocando ? normal : '') ?? [];
        if (por && !coisas.some(({ termo }) => termo && por.includes(termo)))
          entra(mesa, oQueEntra(mesa, por));
        break;
      }
      case 'entra':
        for (const coisa of coisas.length > 0 ? coisas : [oQueEntra(mesa, normal)]) entra(mesa, coisa);
        break;
      case 'corrige':
        // "E 50 copos" puts nothing right.
        if (/^e /.test(normal)) for (const coisa of coisas) quer(mesa, coisa);
        else corrige(mesa, coisas);
        break;
      case 'escolhe':
        escolhe(mesa, coisas);
        break;
      case 'pergunta':
        perguntados.push(...deQueFala(mesa, coisas));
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
  afinar(mesa);
  return { ...mesa, pedidas: repartir(mesa.pedidas) };
}

const oQueCita = ({ procurar }: Mesa, dito: string): Perguntado[] =>
  dito
    .split(' ')
    .filter((palavra) => palavra.length > 2)
    .flatMap((palavra) => {
      const { como, pontos, achados } = procurar(palavra);
      const cita = como === 'certo' && pontos > 0.97;
      return cita ? [{ dita: palavra, quantidade: 1, achados, palpite: false, parecidos: [] }] : [];
    });

/** "Troca a tinta pela pequena, medi aqui": something comes in, and as many words name it as can. */
function oQueEntra(mesa: Mesa, dito: string): Coisa {
  const palavras = dito.replace(PELA, '').split(' ');
  const ate = palavras.findLastIndex(
    (_, i) =>
      completar(mesa, palavras.slice(0, i + 1).join(' '), mesa.saiu ? [mesa.saiu] : [], true).como ===
      'certo',
  );
  const termo = palavras.slice(0, ate < 0 ? palavras.length : ate + 1).join(' ');
  return { ...SEM_NOME, dita: termo, termo };
}

/** "Adicione no meu carrinho", of what she has just been offered. */
const POE =
  /^(?:pode )?(?:adicion|coloc|bot|poe|por|inclu|anot|separ)\w*(?: (?:ai|no|pra|para|mim|meu|carrinho|pedido|favor|por))*$/;

const PELA =
  /^(?:(?:pel[oa]s?|por|pr[oa]s?|para|[oa]s?|pode ser|melhor|coloca|bota|p[oõ]e|manda|fica|vira) )+| mesmo$/gi;

/** "Farinha, fermento, leite": in the middle of what she orders, names alone are ordered too. */
const oQueListou = (atos: readonly Ato[]): readonly Ato[] =>
  atos.map((um, i) => {
    const naLista = [atos[i - 1], atos[i + 1]].some((outro) => outro?.ato === 'quer');
    return um.ato === 'fala' && naLista && um.coisas.length > 0 && soDizCoisas(um.normal, um.coisas)
      ? { ...um, ato: 'quer' }
      : um;
  });

/** Only who served her knows what that was. */
const O_DE_SEMPRE = /\b(?:de sempre|ultima vez|repet\w+)\b/;

const SO_QUANTAS = /^(?:(?:so|apenas|quero|manda) )*(\w+)(?: (?:so|apenas|unidades?))*$/;

/**
 * "Pão de queijo", and no word beside it, can hardly mean anything else. Neither can "dágua" behind "qual farinha?",
 * nor "só um" behind an offer.
 */
function soONome(mesa: Mesa, atos: readonly Ato[]): readonly Ato[] {
  const { duvidas, mostrados, procurar } = mesa;
  const [ato, outro] = atos;
  if (!ato || outro) return atos;
  const { normal, dito, coisas } = ato;
  if (ato.ato === 'quer' && coisas.length > 0 && soDizCoisas(normal, coisas))
    return [{ ...ato, coisas: coisas.map((uma) => ({ ...uma, certeza: 1 })) }];
  const opcoes = deVenda(mesa, duvidas[0]?.opcoes ?? mostrados);
  if (coisas.length > 0 || opcoes.length === 0) return atos;
  const quantas = lerQuantia([SO_QUANTAS.exec(normal)?.[1] ?? '']);
  if (quantas && opcoes.length === 1)
    return [{ ...ato, ato: 'quer', coisas: [{ ...SEM_NOME, quantia: quantas }] }];
  const { como, achados } = procurar.entre(normal, opcoes);
  // "Só o gás" names what she was asked about, and refuses nothing.
  if (ato.ato === 'nao' && como === 'certo' && achados.length === opcoes.length) return [];
  const escolheu = como === 'certo' && achados.length < opcoes.length;
  return escolheu
    ? [{ ...ato, ato: 'escolhe', coisas: [{ ...SEM_NOME, dita: dito.trim(), termo: normal }] }]
    : atos;
}

const ENTRE_COISAS = /^(?:e|mais|d[eoa]|[oa]s?|cada|\d.*|kgs?|g|gramas?|quilos?|kilos?|unidades?|un|x)$/;

/** "Cebola, batata e alho, um quilo de cada": names and counts, and not a word beside them. */
function soDizCoisas(normal: string, coisas: readonly Coisa[]): boolean {
  const nomes = new Set(coisas.flatMap(({ termo }) => termo.split(' ')));
  return normal
    .split(' ')
    .every((palavra) => nomes.has(palavra) || ENTRE_COISAS.test(palavra) || POR_EXTENSO.has(palavra));
}

/** "Quero guaraná no lugar da coca": what comes in the place of something is read after it. */
const oQueSaiAntes = (atos: readonly Ato[]): readonly Ato[] =>
  atos.flatMap((ato, i) => {
    const troca = (de: number) => atos[de]?.ato === 'entra' && atos[de + 1]?.ato === 'tira';
    const trocado = (de: number) => troca(de) && atos[de - 1]?.ato !== 'tira';
    if (trocado(i)) return atos.slice(i, i + 2).toReversed();
    return trocado(i - 1) ? [] : ato;
  });

function deQueFala(mesa: Mesa, coisas: readonly Coisa[]): Perguntado[] {
  const nomeadas = coisas.filter(({ termo }) => diz(termo, 'nome'));
  const soltas = coisas.filter((uma) => uma.termo !== '' && !nomeadas.includes(uma));
  const faladas = nomeadas.length > 0 ? nomeadas : soltas;
  return faladas.map(({ dita, termo, quantia }) => {
    const { como, achados, parecidos, assunto } = completar(mesa, termo, assuntos(mesa));
    // "A lata de 18 litros da tinta branca", "antipulgas para um cachorro, de 14 kg".
    const [deQual] = nomeadas.length > 0 ? soltas : [];
    const qual = deQual && mesa.procurar.entre(deQual.termo, achados);
    const [unico, outro] = achados;
    // "E a lata?", of a coke.
    const inteira = unico && !outro ? unico.nome : `${assunto} ${dita}`;
    return {
      dita: assunto ? inteira : dita,
      quantidade: quantia?.valor ?? 1,
      achados: qual?.como === 'certo' ? qual.achados : achados,
      palpite: como === 'palpite',
      parecidos,
    };
  });
}

const diz = (termo: string, qual: Peca['tipo']): boolean => lerNome(termo).some(({ tipo }) => tipo === qual);

/** "Café e açúcar, 2 de cada". */
function deCadaUma({ pedidas }: Mesa, coisas: readonly Coisa[], antes: number): void {
  // "1 de cada sem picles" counts nothing anew.
  const [qual, antesDela] = coisas.filter(({ quantia, jeitos }) => quantia?.deCada && jeitos.length === 0);
  const cada = qual?.quantia;
  // Behind others that were counted it has been read with them.
  const atras = qual?.termo === '' && coisas.indexOf(qual) > 0;
  if (!cada || (atras && !antesDela)) return;
  const daqui = pedidas.slice(antes);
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
  };
}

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
