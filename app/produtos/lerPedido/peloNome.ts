import { semAcentos } from '../../lingua/frases.ts';
import type { Coisa } from '../../lingua/leitura.ts';
import { classeDe } from '../../lingua/marcador/classes.ts';
import { CONTAGEM } from '../../lingua/quantia.ts';
import { lerEscrita } from '../procura/escrita.ts';
import { chamaSeAssim, ehJogo, especieDe, lerNome } from '../procura/nome.ts';
import { ESPECIES_DA_MARCA, ehRecheada } from '../procura/palavras/especies.ts';
import { seExcluem } from '../procura/palavras/seExcluem.ts';
import type { Procurado } from '../procura/procura.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { querSemNome } from './apontada.ts';
import { assuntos, completar, dizTudo } from './assunto.ts';
import { deVenda, ehOutraCoisa, linhaDeAntes, type Mesa, type Pedida, por } from './mesa.ts';
import { daCaixa } from './paraPessoas.ts';
import { soPeloTamanho } from './peloTamanho.ts';
import { porQuilo } from './quantas.ts';

/** What she calls by its name, or only by what tells it from its like: "a de calabresa", "5 preta". */
export function querPeloNome(mesa: Mesa, escrita: Coisa): void {
  const coisa = comOJeitoNoNome(mesa, escrita);
  if (ehJeitoDeAlgumas(mesa, coisa) || dizQualDeTodas(mesa, coisa)) return;
  const { pedidas, vistos, procurar } = mesa;
  const { termo, dita, quantia, jeitos } = coisa;
  const ultima = pedidas.at(-1);
  // "Banana maçã, mas da maçã mesmo".
  const repete = /^mesm[oa]\b/i.test(coisa.atras) && !quantia && !coisa.mais;
  if (repete && termo.split(' ').every((palavra) => ultima?.termo.split(' ').includes(palavra))) return;
  // "A bota de couro, 42": the shop's list has no sizes.
  if (ultima && /^\d{2}$/.test(termo) && !quantia && procurar(termo).como === 'nada') {
    const { como } = procurar.entre(termo, procurar.daEspecie(ultima.termo));
    if (como !== 'certo') {
      ultima.jeitos = [...ultima.jeitos, dita];
      return;
    }
  }
  // "Um fardo de água com gás, de 500", "uma meia atum meia calabresa, grande", which it is.
  const soTamanho = termo.split(' ').every((palavra) => classeDe(palavra) === 'tamanho');
  const soMede = (soTamanho || /^de \d+/.test(termo)) && !quantia && !coisa.mais && !coisa.outra;
  if (soMede && ultima?.achados.length === 1 && procurar.entre(termo, ultima.achados).como === 'certo') {
    ultima.jeitos = [...ultima.jeitos, ...jeitos];
    return;
  }
  const falando = assuntos(mesa);
  const { assunto, ...achado } = maisDessas(mesa, coisa) ?? completar(mesa, termo, falando);
  // "A fita, a fininha", where another thing is called "FINO".
  // "Kids" is what a burger may be called, and no more than that.
  const chamaSoAssim = achado.achados.some(({ nome }) => semAcentos(nome) === termo);
  if (ultima && !quantia && assunto === '' && soTamanho && !chamaSoAssim) {
    ultima.jeitos = [...ultima.jeitos, dita];
    return;
  }
  if (ultima && dizMaisDaUltima(mesa, ultima, coisa, { ...achado, assunto })) return;
  if (ultima && assunto === '' && querOutroSabor(mesa, ultima.parteDe ?? ultima, coisa, achado)) return;
  // "Lã azul, cinco novelos".
  const soDela = ultima?.achados.every((um) => achado.achados.includes(um));
  if (ultima && contaAsEmbalagens(ultima, coisa, achado.como === 'nada' || soDela)) return;
  // "2 latas", of the only thing that is being spoken of.
  const [deQue, outraCoisa] = falando[0]?.achados ?? [];
  // "Uma pizza e 2 long necks": where the shop sells just that, it is named.
  const serDela = achado.como !== 'certo' || (deQue && achado.achados.includes(deQue));
  const contaDela = serDela && naoDizOQue(termo, achado) && !ehOutraCoisa(mesa, coisa);
  if (assunto === '' && deQue && !outraCoisa && contaDela) {
    querSemNome(mesa, coisa);
    return;
  }
  // "1 tilápia, a tilápia com legumes"; "o de presunto e queijo", in two words for one.
  // "Sanduíche, presunto e queijo" only tells what is in it.
  const dizOQueTem = !coisa.mais && termo.includes(' e ') && !chamaSeAssim(termo, achado);
  const ja = pedidas.find(
    ({ achados, quantia: dela }) =>
      !quantia &&
      !coisa.mais &&
      achados.length > 0 &&
      achados.every((um) => achado.achados.includes(um)) &&
      (jeitos.length > 0 || dizOQueTem || (assunto !== '' && !dela)),
  );
  // "Um mamão, duas mandiocas, e o mamão pode mandar dois".
  const jaDita = coisa.definida && quantia?.contada && !coisa.mais && achado.achados.length === 1;
  const contada = jaDita
    ? pedidas.find(({ achados }) => achados.length === 1 && achados[0] === achado.achados[0])
    : undefined;
  if (contada && ultima !== contada) {
    contada.quantia = quantia;
    contada.jeitos = [...contada.jeitos, ...jeitos];
    return;
  }
  if (coisa.definida && !coisa.outra && !quantia && dizQualDasDitas(mesa, coisa, achado.achados)) return;
  const emCaixa =
    (achado.como !== 'certo' && daCaixa(mesa, coisa)) ||
    (achado.como === 'nada' && oQueVemDentro(mesa, coisa));
  const [visto, outro] = vistos;
  if (ja) ja.jeitos = [...ja.jeitos, ...jeitos];
  else if (emCaixa) por(mesa, coisa, emCaixa);
  else if (
    achado.como !== 'certo' &&
    !ultima &&
    visto?.achados.length === 1 &&
    !outro &&
    procurar.dizQual(termo)
  ) {
    // "Quero uma preta", of the only cover that she was shown.
    por(mesa, coisa, { achados: visto.achados, termo: visto.dita, jeitos: [dita, ...jeitos] });
  } else {
    const ehParte = ultima && (assunto !== '' || soDizQualDela(ultima, termo, achado));
    // "1 kg de maçã gala", and then "mais 1 da verde".
    const emQuilos = assunto !== '' && assunto === linhaDeAntes(mesa)?.nome && achado.achados.every(porQuilo);
    // "3 de costela", at a butcher's; "uma de calabresa" is a piece.
    const deQuanto = coisa.partitivo && vendeSoPorQuilo(achado) && EM_QUILOS.test(semAcentos(coisa.conta));
    const quilos = (emQuilos || deQuanto) && (!quantia || quantia.medida === 'unidades');
    const soEssa = achado.como === 'palpite' && achado.pontos > 0.9 && achado.achados.length === 1;
    por(mesa, coisa, {
      ...achado,
      // "E 4 long neck" are the only ones that come so.
      ...(soEssa && ehOutraCoisa(mesa, coisa) && { como: 'certo' }),
      achados: comOMeioCento(mesa, termo, peloPaozinho(coisa, achado.achados)),
      ...(quilos && { quantia: { ...(quantia ?? CONTAGEM), medida: 'quilos' } }),
      jeitos: achado.sobrou || dizOSabor(termo, achado) ? [dita, ...jeitos] : jeitos,
      parteDe: ehParte ? (ultima.parteDe ?? ultima) : null,
    });
  }
}

/** "Pote de 1 litro de mangaba", "milkshake de ninho", which may be the one thing whose name tells no flavour. */
const dizOSabor = (termo: string, { como, achados }: Achado): boolean =>
  como === 'palpite' &&
  lerNome(termo).some(
    ({ tipo, palavra, depoisDe }) =>
      tipo === 'nome' && /^(?:de|com)$/.test(depoisDe) && !achados.some(({ nome }) => dizTudo(nome, palavra)),
  ) &&
  !achados.some(({ nome }) => dizQualEh(termo, nome));

/** "Doce de banana à cartola" is what a "PIZZA CARTOLA" is. */
function dizQualEh(termo: string, nome: string): boolean {
  const [, ...sabores] = lerNome(nome).filter(({ tipo }) => tipo === 'nome');
  return sabores.length > 0 && sabores.every(({ palavra }) => dizTudo(termo, palavra));
}

/** "50 brigadeiros", and only "brigadeiro", may be half a hundred; "cento de brigadeiro" is a whole one. */
function comOMeioCento(
  { aVenda }: Mesa,
  termo: string,
  achados: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  const [unico, outro] = achados;
  const meio =
    unico && !outro && !dizTudo(termo, unico.nome)
      ? aVenda.filter(({ nome }) => nome.toLowerCase() === `meio ${unico.nome.toLowerCase()}`)
      : [];
  return [...achados, ...meio];
}

/** "10 pães" are those that are baked by the hundred, and no loaves. */
function peloPaozinho(
  { termo, quantia }: Coisa,
  achados: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  const varios = /^(?:pao|paes|pa[eo]zinhos?)$/.test(termo) && quantia?.contada && quantia.valor > 2;
  const paozinhos = varios ? achados.filter(({ nome }) => PAOZINHO.test(semAcentos(nome))) : [];
  return paozinhos.length > 0 ? paozinhos : achados;
}
const PAOZINHO = /\b(?:frances|cacetinho|de sal)\b/;

const EM_QUILOS = /^(?:\d|um|dois|tres|quatro|cinco)$/;
const vendeSoPorQuilo = ({ achados }: Achado): boolean => achados.length > 0 && achados.every(porQuilo);

/** "Mais 3 de queijo", with breads of cheese in the cart, and cheese on the shelf. */
function maisDessas(
  mesa: Mesa,
  { termo, partitivo, mais, quantia }: Coisa,
): (Procurado<BotCatalogItem> & { assunto: string }) | null {
  if (!mais || !quantia?.contada || quantia.medida !== 'unidades' || !(partitivo || termo.startsWith('de ')))
    return null;
  const isso = `de ${termo.replace(/^de /, '')}`;
  const [linha, outra] = mesa.carrinho.filter(({ nome }) => ` ${semAcentos(nome)} `.includes(` ${isso} `));
  return linha && !outra
    ? {
        como: 'certo',
        achados: deVenda(mesa, [linha]),
        pontos: 1,
        sobrou: false,
        parecidos: [],
        assunto: linha.nome,
      }
    : null;
}

/**
 * "4 novelos de lã rosa", "uma saca de milho": a word that no register holds, and behind it the very thing; "uma média
 * doce de banana, a cartola" says its name last. She is asked.
 */
function oQueVemDentro({ procurar }: Mesa, { termo }: Coisa): Partial<Pedida> | null {
  const [tamanho = ''] = termo.split(' ').filter((palavra) => classeDe(palavra) === 'tamanho');
  const [, chamada] = /^.+(?<! (?:e|com|para|pra)) [oa] ([a-z]{4,}(?: [a-z]+)?)$/.exec(termo) ?? [];
  const peloNome = chamada && procurar.nomeia(chamada) ? `${chamada} ${tamanho}`.trim() : undefined;
  const [, dentro = peloNome] = /^\S+ d[eo] (.+)$/.exec(termo) ?? [];
  const achado = dentro ? procurar(dentro) : null;
  const soEsse = achado?.achados.length === 1 && achado.pontos > 0.9;
  const serve = achado?.como === 'certo' && !achado.sobrou && (soEsse || chamaSeAssim(dentro ?? '', achado));
  return serve ? { ...achado, como: 'palpite' } : null;
}

/** What things come in one by one, and no shop sells by that name. */
export const UMA_A_UMA =
  /^(?:rol(?:o|inho)|novel(?:o|inho)|cartel(?:a|inha)|tub(?:o|inho)|mac(?:o|inho)|peca|pecinha|frasc(?:o|inho)|vidr(?:o|inho)|sache|envelope)s?$/;

/** "Uma caixinha de brahma, 12 latas", "o casillero, 2 garrafas": how many there are of it. */
export function contaAsEmbalagens(
  ultima: Pedida,
  { termo, quantia, mais, outra }: Coisa,
  naoSeVende = false,
): boolean {
  // "Só o elástico, 2 rolinhos".
  const soEmbalagem =
    (naoSeVende && UMA_A_UMA.test(termo)) || lerNome(termo).every(({ tipo }) => tipo === 'embalagem');
  if (!quantia || mais || !soEmbalagem || termo === '' || (ultima.quantia?.valor ?? 1) > 1) return false;
  // "Ravióli de queijo dois pacotes, molho": right behind a name that nobody has counted yet.
  if (
    !ultima.quantia &&
    !outra &&
    (UMA_A_UMA.test(termo) ||
      /^(?:pacote|pacotinho|caixa|caixinha|saco|saquinho|unidade|pote|potinho|bandeja)s?$/.test(termo))
  ) {
    ultima.quantia = quantia;
    return true;
  }
  // "1 coca de 2 litros e 3 latas" and "um gás e dois galões" are other things; what a wine comes in no name tells.
  const engarrafada = /^garrafas?$/.test(termo) && classeDe(especieDe(ultima.termo) ?? '') !== 'comida';
  const [embalagem] = lerNome(termo);
  const vemNela = ultima.achados.every(({ nome }) =>
    lerNome(nome).some(({ palavra }) => palavra === embalagem?.palavra),
  );
  if (!vemNela && !engarrafada) return false;
  ultima.quantia = quantia;
  return true;
}

/** "Sabão em pó e esponja, o sabão grande"; "skol, o fardo". */
function dizQualDasDitas(
  { pedidas, procurar }: Mesa,
  { termo, jeitos }: Coisa,
  inteiros: readonly BotCatalogItem[],
): boolean {
  // "Pão de forma, o integral", and there is whole milk too.
  const soQual =
    lerNome(termo).every(({ tipo }) => tipo !== 'nome') ||
    (!/\d/.test(termo) && !chamaSeAssim(termo, procurar(termo)));
  const tamanhosDe = (nome: string) =>
    lerNome(nome).flatMap(({ tipo, palavra }) => (tipo === 'tamanho' || tipo === 'medida' ? palavra : []));
  const tamanhos = tamanhosDe(termo);
  for (const pedida of pedidas.toReversed()) {
    // "Eu quero a feijoada média, meu marido quer a feijoada grande".
    const doOutroTamanho = tamanhosDe(pedida.termo).some((um) => !tamanhos.includes(um));
    if (tamanhos.length > 0 && doOutroTamanho) continue;
    const entre = soQual ? procurar.daEspecie(pedida.termo) : pedida.achados;
    const { como, achados } = procurar.entre(termo, entre);
    const deNovo = inteiros.length > 0 && inteiros.every((um) => pedida.achados.includes(um));
    if (como !== 'certo' && !deNovo) continue;
    pedida.achados = deNovo ? inteiros : achados;
    pedida.jeitos = [...pedida.jeitos, ...jeitos];
    return true;
  }
  return false;
}

/** "Macarrão", wanted "instantâneo", where there is no other; and what is no part of a name. */
function comOJeitoNoNome(mesa: Mesa, coisa: Coisa): Coisa {
  const { procurar } = mesa;
  // "Pastel especial sem ovo", read as one name.
  const [, nome, sem] = /^(.+?) (sem .+)$/.exec(coisa.termo) ?? [];
  if (nome && sem && naoDistingue(procurar(nome), procurar(coisa.termo))) {
    const [dita = nome] = coisa.dita.split(/ (?:sem|s\/) /i);
    return { ...coisa, dita, termo: nome, jeitos: [sem, ...coisa.jeitos] };
  }
  // "Uma G de frango", where lunch boxes alone come in sizes: what is in it the kitchen has to read.
  const [, tamanho, recheio = ''] = /^(\S+) (de .+)$/.exec(coisa.termo) ?? [];
  if (tamanho && classeDe(tamanho) === 'tamanho' && procurar(coisa.termo).como !== 'certo') {
    const achados = soPeloTamanho(mesa, tamanho);
    if (achados.length > 0 && achados.every(({ nome }) => ehRecheada(especieDe(nome)))) {
      const [dita = tamanho] = coisa.dita.split(' ');
      // "De carne" and "de panela sem salada" are one wish.
      const [resto = '', ...jeitos] = coisa.jeitos;
      const como = /^de /i.test(resto) ? [`${recheio} ${resto}`] : [recheio, resto].filter(Boolean);
      return { ...coisa, dita, termo: tamanho, jeitos: [...como, ...jeitos] };
    }
  }
  const inteira = comONomeInteiro(mesa, coisa);
  if (inteira) return inteira;
  // "Bolo de cenoura com cobertura de chocolate", "de 300 puro".
  const [, semIsso = '', isso = ''] = /^(.+?) (com (?!\d+$).+|\w+)$/.exec(coisa.termo) ?? [];
  const preparo = DE_PREPARO.has(classeDe(isso)) || isso === 'completo';
  const todo = procurar(coisa.termo).como;
  const soJeito = preparo || isso.startsWith('com ');
  const serve = ({ nome }: BotCatalogItem) => !negaIsso(nome, semIsso, isso);
  if (semIsso && soJeito && todo !== 'certo' && procurar(semIsso).achados.some(serve)) {
    const dita = coisa.dita.slice(0, -isso.length).trim();
    return { ...coisa, dita, termo: semIsso, jeitos: [coisa.dita.slice(-isso.length), ...coisa.jeitos] };
  }
  const [jeito = '', ...jeitos] = coisa.jeitos;
  const termo = `${coisa.termo} ${semAcentos(jeito)}`;
  const soAssim = jeito !== '' && procurar(coisa.termo).como === 'nada' && procurar(termo).como === 'certo';
  return soAssim ? { ...coisa, dita: `${coisa.dita} ${jeito}`, termo, jeitos } : coisa;
}

/** Whether a name says the contrary: "com gás", of water without, and "raso", of a deep plate. */
function negaIsso(nome: string, dito: string, isso: string): boolean {
  const ditas = lerEscrita(dito).map(({ palavra }) => palavra);
  const outras = lerEscrita(nome).filter(({ palavra }) => !ditas.includes(palavra));
  return lerEscrita(isso).some(({ palavra, liga }) =>
    outras.some((uma) =>
      uma.palavra === palavra
        ? liga === 'com' && uma.liga === 'sem'
        : // A burger "de frango" may well come "com queijo".
          liga === uma.liga && seExcluem(palavra, uma.palavra),
    ),
  );
}

/** "Café com leite grande", where it comes in one size: the shop's whole name for it is never torn apart. */
function comONomeInteiro({ procurar }: Mesa, coisa: Coisa): Coisa | null {
  if (!coisa.termo.includes(' com ')) return null;
  const todo = procurar(coisa.termo);
  const palavras = coisa.termo.split(' ');
  for (let quantas = palavras.length - 1; quantas > 2; quantas--) {
    const termo = palavras.slice(0, quantas).join(' ');
    const { como, achados } = procurar(termo);
    const inteiro = como === 'certo' && achados.find(({ nome }) => semAcentos(nome) === termo);
    if (!inteiro) continue;
    // There is a large one too.
    if (todo.como === 'certo' && !todo.achados.includes(inteiro)) return null;
    const ditas = coisa.dita.split(' ');
    const resto = palavras.length - quantas;
    const [dita, jeito] = [ditas.slice(0, -resto).join(' '), ditas.slice(-resto).join(' ')];
    return { ...coisa, dita, termo, jeitos: [jeito, ...coisa.jeitos] };
  }
  return null;
}

const DE_PREPARO = new Set(['preparo', 'adjetivo']);

type Achado = Pick<Pedida, 'como' | 'achados'>;

/** Whether what else was said tells no other thing: there is a still water, and no salad burger without tomato. */
const naoDistingue = (sem: Achado, todo: Achado): boolean =>
  sem.como === 'certo' &&
  (todo.como !== 'certo' ||
    (todo.achados.length === sem.achados.length && todo.achados.every((um) => sem.achados.includes(um))));

const dizDeQue = ({ partitivo, termo }: Coisa): boolean => partitivo || termo.startsWith('de ');

/** "3 esfihas, duas de atum", where the only tuna is in a sandwich: nobody sells that unasked. */
function querOutroSabor(mesa: Mesa, todo: Pedida, coisa: Coisa, achado: Procurado<BotCatalogItem>): boolean {
  const { procurar, pedidas } = mesa;
  const [cabeca, ...resto] = lerNome(todo.termo).filter(({ tipo }) => tipo === 'nome');
  const especie = procurar.daEspecie(todo.termo);
  const temSabores =
    !ESPECIES_DA_MARCA.has(cabeca?.palavra ?? '') &&
    (especie.length > 2 || especie.some(({ nome }) => / de /i.test(nome)));
  const temEsse = procurar.entre(coisa.termo, especie).como === 'certo';
  // "200 g de mussarela", behind another weight, is of nothing before it.
  const pesado = coisa.quantia !== null && coisa.quantia.medida !== 'unidades';
  if (pesado || !temSabores || temEsse || !dizDeQue(coisa) || chamaSeAssim(coisa.termo, achado)) return false;
  const irmas = pedidas.filter(({ parteDe }) => parteDe === todo);
  const ditas = [coisa, ...irmas].reduce((soma, { quantia }) => soma + (quantia?.valor ?? 1), 0);
  const ehParte = resto.length === 0 && (todo.quantia?.valor ?? 1) > 1 && ditas <= (todo.quantia?.valor ?? 1);
  const dita = `${todo.dita} ${coisa.dita}`;
  if (ehParte) por(mesa, coisa, { como: 'nada', parecidos: especie, dita, parteDe: todo });
  else if (achado.como === 'certo') por(mesa, coisa, { ...achado, como: 'palpite' });
  return ehParte || achado.como === 'certo';
}

/** "4 papel crepom (2 verde)", of which there is one for all colours. */
function ehJeitoDeAlgumas(mesa: Mesa, coisa: Coisa): boolean {
  const { pedidas, procurar } = mesa;
  const { delas, outra, termo, dita, conta, jeitos } = coisa;
  const ultima = pedidas.at(-1);
  const todas = ultima?.parteDe ?? ultima;
  // "Um aspirador, a mangueira dele e o cabo" are three things; "1kg dela e 500g de linguiça" are two.
  const propria = procurar(termo);
  const chamaSe = propria.como === 'certo' && chamaSeAssim(termo, propria);
  if (!delas || !todas || (chamaSe && (!conta || outra))) return false;
  const quais = [...todas.achados, ...procurar.daEspecie(todas.termo)];
  if (procurar.entre(termo, quais).como === 'certo') return false;
  // "3 kg de batata, sendo 1 da doce", which is another thing by its name.
  const inteira = procurar(`${especieDe(todas.termo)} ${termo}`);
  if (inteira.como === 'certo' && !inteira.sobrou) {
    por(mesa, coisa, { ...inteira, parteDe: todas });
    return true;
  }
  todas.jeitos = [...todas.jeitos, `${conta} ${dita}`.trim(), ...jeitos];
  return true;
}

/** "As duas grandes"; "5 azul e 5 preta, tudo bic". */
function dizQualDeTodas({ pedidas, procurar }: Mesa, { termo, quantia, jeitos }: Coisa): boolean {
  const qualDe = ({ achados }: Pedida) => procurar.entre(termo, achados);
  const serve = (pedida: Pedida) => qualDe(pedida).como === 'certo';
  if (quantia ? !quantia.todas || !pedidas.some(serve) : pedidas.length < 2 || !pedidas.every(serve))
    return false;
  for (const pedida of pedidas.filter(serve)) {
    pedida.achados = qualDe(pedida).achados;
    // "Os dois pequenos, sem pimenta".
    pedida.jeitos = [...pedida.jeitos, ...jeitos];
  }
  return true;
}

/** Whether this is no other thing, but says which the last one is, how many there are of it or how it is wanted. */
function dizMaisDaUltima(
  mesa: Mesa,
  ultima: Pedida,
  coisa: Coisa,
  achado: Achado & { assunto: string },
): boolean {
  const { procurar } = mesa;
  const { termo, dita, quantia, jeitos, conta } = coisa;
  // "Casquinha de morango e chocolate", beside pots that are called so.
  const enchida = ehRecheada(lerNome(ultima.termo)[0]?.palavra) && / de /.test(ultima.termo);
  const maisSabor = enchida && !coisa.com && !coisa.mais && classeDe(termo) === 'sabor';
  // "Vela NGK e o jogo de cabo".
  if (coisa.outra && !quantia && !maisSabor && achado.como === 'certo') return false;
  const nada = achado.como === 'nada';
  // "X-salada com hambúrguer duplo", which nobody sells by itself; "marmita só com feijoada", "combo com coca zero".
  const soCom = coisa.so && !quantia && ehRecheada(lerNome(ultima.termo)[0]?.palavra);
  const dentro = !quantia && !coisa.mais && ultima.achados.some(({ nome }) => ehJogo(nome));
  if ((nada || soCom || dentro) && coisa.com) {
    const jeito = `${soCom ? 'só ' : ''}com ${dita}`;
    ultima.jeitos = [...ultima.jeitos, [conta, jeito].join(' ').trim(), ...jeitos];
    return true;
  }
  // "Meio frango, da parte da coxa"; "só com carne e queijo", whose last word was taken for a thing.
  const seguida = /(?:^| )com /.test(ultima.jeitos.at(-1) ?? '') && achado.como !== 'certo';
  if (!quantia && (seguida || (nada && lerNome(termo)[0]?.depoisDe === 'do'))) {
    const [antes = '', ...resto] = ultima.jeitos.toReversed();
    ultima.jeitos = seguida ? [...resto.reverse(), `${antes} e ${dita}`] : [...ultima.jeitos, dita];
    return true;
  }
  // "Kit de mangueira com regulador", which is in the kit.
  const comIsso = coisa.com && !quantia && jeitos.length === 0 ? procurar.entre(termo, ultima.achados) : null;
  if (comIsso?.como === 'certo' && !comIsso.sobrou) {
    ultima.achados = comIsso.achados;
    return true;
  }
  // "Um pote de 1 litro, metade flocos metade morango".
  if (quantia?.metade && nada) {
    ultima.jeitos = [...ultima.jeitos, `${conta} ${dita}`.trim()];
    return true;
  }
  const [unico, outro] = ultima.achados;
  // "1 lápis de cor, 24 cores", of boxes of 12 and of 24.
  const medida = `${quantia?.valor} ${termo}`;
  // "Camiseta, 2 M": no two metres of it.
  const emLetra =
    /^[pmg]$/.test(termo) &&
    ultima.achados.some(({ nome }) => new RegExp(`(?<!\\d ?)\\b${termo}\\b`, 'i').test(nome));
  const soMede = nada || (!emLetra && lerNome(medida).every(({ tipo }) => tipo === 'medida'));
  const medidas = quantia && outro && soMede ? procurar.entre(medida, ultima.achados) : null;
  // "1 coca e 3 bolotinhas": a word that nobody knows tells no coke from another.
  const dizANumeracao =
    lerNome(medida).some(({ tipo }) => tipo === 'medida') ||
    medidas?.achados.every(({ nome }) => new RegExp(`(?<!\\d)${quantia?.valor}(?!\\d)`).test(nome));
  if (medidas?.como === 'certo' && dizANumeracao) {
    ultima.achados = medidas.achados;
    // "Amendoim, 4 pacotinhos de 100 g" tells how many as well.
    if (lerNome(termo).some(({ tipo }) => tipo === 'medida')) ultima.quantia ??= quantia;
    return true;
  }
  // "Faltou o disjuntor, põe um de 20", where there is no other.
  if (nada && unico && !outro && !ultima.quantia && procurar.entre(termo, [unico]).como === 'certo') {
    ultima.quantia = quantia;
    ultima.jeitos = [...ultima.jeitos, ...jeitos];
    // Who says how many of it wants it.
    ultima.certeza = Math.max(ultima.certeza, coisa.certeza);
    return true;
  }
  // "2 marmitas, uma de frango e outra de bife"; "casquinha de 2 bolas, flocos e creme".
  // Paper cups in packs of 50 are filled with nothing.
  const emPacote = ultima.achados.every(
    ({ nome }) =>
      /\b(?:pacote|pct|pack|caixa|cento)(?: com)? \d+/i.test(nome) ||
      lerNome(nome).some(({ palavra }) => palavra.startsWith('#u')),
  );
  // "Três médias, duas de frango e uma de peixe", of lunch boxes.
  const seEnche = ({ nome }: BotCatalogItem) => ehRecheada(especieDe(nome));
  const enche =
    (ehRecheada(lerNome(ultima.termo)[0]?.palavra) || (unico && ultima.achados.every(seEnche))) && !emPacote;
  const soSabor = !quantia && achado.assunto === '' && (maisSabor || !chamaSeAssim(termo, achado));
  // "Um pote de flocos e um de creme", where each is one by itself.
  const igual = (um: BotCatalogItem) =>
    unico && um !== unico && lerNome(um.nome)[0]?.palavra === lerNome(unico.nome)[0]?.palavra;
  const vendeAssim = achado.como === 'certo' && achado.achados.every(igual);
  const ehDessa = !vendeAssim && (achado.assunto === '' || (unico && !outro));
  if (enche && (dizDeQue(coisa) ? ehDessa : soSabor)) {
    const deQue = termo.startsWith('de ') ? dita : `de ${dita}`;
    const recheio = [quantia || conta ? conta : 'outra', deQue, ...jeitos];
    ultima.jeitos = [...ultima.jeitos, recheio.join(' ').trim()];
    return true;
  }
  return nada && !quantia && afinaAUltima(mesa, ultima, termo);
}

/** "2 latas", "3 da grande". */
function naoDizOQue(termo: string, { como }: Achado): boolean {
  const pecas = lerNome(termo);
  return (
    pecas.every(({ tipo }) => tipo === 'embalagem') ||
    (como === 'nada' && pecas.every(({ tipo }) => tipo !== 'nome'))
  );
}

/** "3 leites, 2 integral", where there is no other milk. */
function soDizQualDela(ultima: Pedida, termo: string, { achados }: Pick<Pedida, 'achados'>): boolean {
  const [unico, outro] = achados;
  const [cabeca] = lerNome(ultima.termo);
  const repete = lerNome(termo).some(({ palavra }) => palavra === cabeca?.palavra);
  return unico !== undefined && !outro && !repete && ultima.achados[0] === unico;
}

/** "Pro meu labrador adulto, a de 12", behind a name that fits several: some of its words tell which. */
function afinaAUltima({ procurar }: Mesa, ultima: Pedida, termo: string): boolean {
  const quais = termo.split(' ').reduce((restam, palavra) => {
    const { como, achados } = procurar.entre(palavra, restam);
    return como === 'certo' ? achados : restam;
  }, ultima.achados);
  if (quais.length === ultima.achados.length) return false;
  ultima.achados = quais;
  return true;
}
