import { semAcentos } from '../../lingua/frases.ts';
import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { COR, chamaSeAssim, especieDe, lerNome } from '../procura/nome.ts';
import { PARA_QUEM } from '../procura/palavras/especies.ts';
import { noSingular } from '../procura/plural.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { comOQueAcompanha } from './acompanha.ts';
import { alvoChamado } from './alvos.ts';
import { apontaUm, deQuaisAponta, querDosVistos, querSemNome } from './apontada.ts';
import { assuntos, completar, parentes } from './assunto.ts';
import { comMeio, lerContada } from './contada.ts';
import { respondeUmaDuvida } from './duvida.ts';
import { dizAOrdem, escolher } from './escolher.ts';
import {
  contagem,
  deVenda,
  ehOutraCoisa,
  linhaDeAntes,
  linhasChamadas,
  type Mesa,
  naoNomeia,
  type Pedida,
  por,
  porEstes,
  pratoDoNumero,
  temPratos,
} from './mesa.ts';
import { soPessoaSabe } from './paraPessoas.ts';
import { querPeloNome } from './peloNome.ts';

/** One thing that she orders. */
export function quer(mesa: Mesa, escrita: Coisa): void {
  // "Gelado não, manda um quente": what is asked for behind something that goes is surely wanted.
  const certeza = mesa.saiu ? 1 : escrita.certeza;
  // "Broca de 8 também", of what came in a moment ago, is no second one; "e pro Pedrinho, frango também" is.
  const soTambem = !escrita.quantia && /^(?:tbm?|tamb[eé]m)\b/i.test(escrita.atras);
  const outra = escrita.termo === '' && escrita.quantia !== null && /^tb|^tamb[eé]m\b/i.test(escrita.atras);
  const mais = outra || (escrita.mais && !(soTambem && mesa.pedidas.length === 0));
  const contada = emCada(mesa, lerContada(mesa, soAMetade(mesa, { ...escrita, certeza, mais })));
  const [coisa, ...juntas] = comOQueAcompanha(mesa, soComo(mesa, contada));
  if (!coisa) return;
  if (juntas.length > 0) {
    for (const uma of [coisa, ...juntas]) quer(mesa, { ...uma, certeza });
    return;
  }
  const ultima = mesa.pedidas.at(-1);
  if (coisa.onde && !coisa.quantia && ultima) {
    const outra = aindaNaoPedida(mesa, coisa);
    if (outra) por(mesa, coisa, outra);
    else ultima.jeitos = [...ultima.jeitos, `na ${coisa.dita}`];
    return;
  }
  if (querSem(mesa, coisa) || querAComum(mesa, coisa)) return;
  if (coisa.colada && ultima && continuaAUltima(mesa, ultima, coisa)) return;
  if (soNotaComoQuer(mesa, coisa)) return;
  // "Pneu com câmara, dois jogos": so many of each.
  const deTudo = /^(?:jogo|conjunto|kit)s?$/.test(coisa.termo) && mesa.procurar(coisa.termo).como !== 'certo';
  if (ultima && coisa.quantia && deTudo) {
    for (const uma of mesa.pedidas) uma.quantia ??= coisa.quantia;
    return;
  }
  // "Dois livres e um de criança": for whom it is may be all that its name says.
  const paraQuem = ultima && lerNome(coisa.termo).some(({ palavra }) => PARA_QUEM.has(palavra));
  // "3 açaí de 300 e 1 de litro".
  const deUm = /^de (?:litro|quilo|metro)$/.test(coisa.termo);
  // "3 fatias dela", of a cake that is also sold whole.
  const pedaco = /^(?:fatias?|pedacos?)$/.test(coisa.termo);
  const chamaSe =
    (paraQuem || deUm || pedaco) && completar(mesa, coisa.termo, assuntos(mesa)).como === 'certo';
  // "2 fatias", to "qual bolo?".
  if (pedaco && respondeUmaDuvida(mesa, { ...coisa, certeza: 1 })) return;
  if (naoNomeia(mesa, coisa.termo) && !chamaSe && !ehOutraCoisa(mesa, coisa)) {
    // "A guioza então, duas porções" counts what she has just named.
    const contaAUltima = ultima && !ultima.quantia && coisa.quantia && !coisa.outra;
    if (contaAUltima || !querDosVistos(mesa, coisa)) querSemNome(mesa, coisa);
  } else if (
    !querONumero(mesa, coisa) &&
    !soPessoaSabe(mesa, coisa) &&
    !respondeUmaDuvida(mesa, coisa) &&
    !querSortidas(mesa, coisa) &&
    !querVarias(mesa, coisa) &&
    !querDaMesma(mesa, coisa)
  ) {
    querPeloNome(mesa, coisa);
  }
}

/** Fish, fruit, flowers and drinks are called so too. */
const TAMBEM_COISA = /^(?:dourad|laranj|ros|vinh|verd)/;

/**
 * "3 brancos e 3 de qualquer cor", of six that are sold in no colours, and "tamanho 58" of what is sold in no sizes: for
 * whoever packs them.
 */
function soNotaComoQuer(mesa: Mesa, coisa: Coisa): boolean {
  const { termo, quantia, mais, conta, dita } = coisa;
  const soTamanho = /^(?:d[eo] )?(?:tamanho|tam|numeracao) \w{1,3}$/.test(termo);
  const soCor =
    termo.split(' ').every((uma) => COR.test(uma) && !TAMBEM_COISA.test(uma)) ||
    /^(?:de )?qualquer (?:cor|jeito)$/.test(termo);
  const ultima = mesa.pedidas.at(-1);
  const [entrou, outra] = mesa.entraram;
  const linha = ultima || outra ? undefined : mesa.carrinho.find(({ nome }) => nome === entrou?.nome);
  const nome = ultima ? ultima.achados[0]?.nome : linha?.nome;
  const tem = ultima ? (ultima.quantia?.valor ?? 1) : (linha?.quantidade ?? 0);
  if (!nome || mais || !(soTamanho || soCor)) return false;
  const algumas = quantia?.contada && quantia.medida === 'unidades' && tem > 1 && quantia.valor <= tem;
  if (soCor && !algumas) return false;
  const { como, achados } = mesa.procurar(termo);
  const daEspecie = mesa.procurar.entre(termo, mesa.procurar.daEspecie(nome));
  const vendeAssim =
    daEspecie.como === 'certo' || achados.some((um) => especieDe(um.nome) === especieDe(nome));
  if (vendeAssim || (soTamanho && como !== 'nada')) return false;
  const jeito = [conta, dita].filter(Boolean).join(' ');
  if (ultima) ultima.jeitos = [...ultima.jeitos, jeito];
  else mesa.notas.push(`${nome}: ${jeito}`);
  return true;
}

/**
 * "3 picolés, e no milkshake de morango bota sem chantilly": the one thing of that name, and she has not ordered it. She is
 * asked whether she wants it.
 */
function aindaNaoPedida(mesa: Mesa, { termo }: Coisa): Partial<Pedida> | null {
  const achado = mesa.procurar(termo);
  const chamada = achado.como === 'certo' && achado.pontos > 0.9 && !achado.sobrou;
  const soUma = achado.achados.length === 1 && termo.includes(' ');
  return chamada && soUma && !alvoChamado(mesa, { ...SEM_NOME, termo })
    ? { ...achado, como: 'palpite' }
    : null;
}

/** "Tem melancia? Quero só a metade", where halves are sold by themselves. */
function soAMetade(mesa: Mesa, coisa: Coisa): Coisa {
  if (coisa.termo || coisa.quantia?.valor !== 0.5 || coisa.quantia.medida !== 'unidades') return coisa;
  const especie = especieDe(assuntos(mesa)[0]?.termo ?? '') ?? '';
  const inteira = { ...coisa, dita: especie, termo: especie };
  const metade = comMeio(mesa, inteira);
  return metade === inteira ? coisa : metade;
}

/** "Põe um ovo frito em cada", of three lunch boxes. */
function emCada(mesa: Mesa, coisa: Coisa): Coisa {
  const [em, qual = ''] =
    /^(?:em|pr[ao]|para|com) cada(?: (?:uma? )?([a-zà-ú-]{4,}))?/i.exec(coisa.atras) ??
    /^(?:n[oa]s (?:dois|duas|tr[eê]s|quatro|\d+)|em (?:tod|amb)[oa]s)$/i.exec(coisa.atras) ??
    [];
  const [chamada, outra] = qual ? linhasChamadas(mesa, semAcentos(qual)) : [];
  const linha = chamada && !outra ? chamada : linhaDeAntes(mesa);
  const base = mesa.pedidas.at(-1)?.quantia?.valor ?? linha?.quantidade ?? 1;
  return em !== undefined && (!/^pr|^para/i.test(em) || (chamada && !outra)) && base > 1 && coisa.termo
    ? { ...coisa, quantia: contagem((coisa.quantia?.valor ?? 1) * base), atras: '' }
    : coisa;
}

/** "4 tapiocas de frango, duas com queijo", "um dos cafés bem fraco": of those, and nothing else. */
function soComo(mesa: Mesa, coisa: Coisa): Coisa {
  const [, dos] = /^d[ao]s (.+)$/.exec(coisa.termo) ?? [];
  const dita = dos && mesa.pedidas.some(({ termo }) => especieDe(termo) === especieDe(dos));
  if (dita && coisa.quantia && coisa.jeitos.length > 0) return { ...coisa, dita: '', termo: '' };
  if (mesa.pedidas.length === 0 || !coisa.termo.startsWith('com ')) return coisa;
  const { assunto } = completar(mesa, coisa.termo, assuntos(mesa));
  return assunto ? coisa : { ...coisa, dita: '', termo: '', jeitos: [coisa.dita, ...coisa.jeitos] };
}

/** "3 com catupiry e 2 sem", "mais um sem camarão": where the shop sells just that it is no wish. */
function querSem(mesa: Mesa, coisa: Coisa): boolean {
  const { procurar, pedidas } = mesa;
  const ultima = pedidas.at(-1);
  const [jeito = '', ...jeitos] = coisa.jeitos;
  const soSem = coisa.termo === 'sem' || (coisa.termo === '' && jeito === 'sem');
  const [, com] = /(?:^| )com (.+)$/.exec([ultima?.termo, ...(ultima?.jeitos ?? [])].join(' ')) ?? [];
  const [sem = ''] = coisa.termo === '' && coisa.quantia ? (/^sem .+/i.exec(semAcentos(jeito)) ?? []) : [];
  const termo = soSem && com ? `sem ${com}` : sem;
  if (!ultima || !termo) return false;
  // "Quero dois, um sem camarão", of two kinds that she was shown.
  const deVarias = !coisa.outra && !coisa.mais && ultima.achados.length > 1 ? ultima : null;
  const parteDe = ultima.parteDe ?? deVarias;
  const quais = [parteDe?.achados ?? [], procurar.daEspecie((parteDe ?? ultima).termo)];
  const achado = quais
    .map((entre) => procurar.entre(termo, entre))
    .find(({ como, achados }) => como === 'certo' && (soSem || achados.every(dizSem)));
  if (!achado) return false;
  por(mesa, { ...coisa, dita: termo, jeitos: soSem ? [] : jeitos }, { ...achado, parteDe });
  return true;
}

/** "2 de carne sem azeitona e 1 normal": another one as it always comes. */
function querAComum(mesa: Mesa, coisa: Coisa): boolean {
  const linha = linhaDeAntes(mesa);
  const antes = mesa.pedidas.at(-1)?.achados ?? (linha ? deVenda(mesa, [linha]) : []);
  const comum = /^(?:d[eoa] )?(?:normal|normais|comum|comuns|complet[oa]s?|com tudo)$/.test(coisa.termo);
  if (!comum || !coisa.quantia || antes.length !== 1 || mesa.procurar(coisa.termo).como === 'certo')
    return false;
  // "Brownie recheado 2 e normal 1", where the plain one is called so.
  const nome = antes[0]?.nome ?? '';
  const simples = mesa.aVenda.find((um) => um.nome !== nome && nome.startsWith(`${um.nome} `));
  if (simples) {
    por(mesa, coisa, { achados: [simples], termo: semAcentos(simples.nome), outra: true });
    return true;
  }
  const { termo = linha?.nome ?? '', parteDe = null } = mesa.pedidas.at(-1) ?? {};
  por(mesa, coisa, { achados: antes, termo, parteDe, jeitos: [coisa.dita, ...coisa.jeitos], outra: true });
  return true;
}

const dizSem = ({ nome }: BotCatalogItem): boolean => /\bs(?:em\b|\/)/i.test(nome);

/** "Pomada gelol", read as two things, is one where the shop has it. */
function continuaAUltima({ procurar }: Mesa, ultima: Pedida, { dita, termo, jeitos }: Coisa): boolean {
  const junto = procurar(`${ultima.termo} ${termo}`);
  const dela = procurar(termo).achados;
  const nomeia = !procurar.dizQual(ultima.termo);
  // "Tomate cebola" are two things, each of which it has.
  const daUltima = (um: BotCatalogItem) => ultima.como !== 'certo' || ultima.achados.includes(um);
  const soDela = junto.achados.every((um) => dela.includes(um) && daUltima(um));
  // "Carvão gelo": what both words find is nothing that the second one names.
  const outra = dela.length > 0 && !junto.achados.some((um) => dela.includes(um));
  const serve = junto.como === 'certo' ? !junto.sobrou && !outra : soDela;
  if (junto.como === 'nada' || !serve || !nomeia) return false;
  Object.assign(ultima, junto, {
    dita: `${ultima.dita} ${dita}`,
    termo: `${ultima.termo} ${termo}`,
    jeitos: [...ultima.jeitos, ...jeitos],
  });
  return true;
}

/** Dishes have numbers, and so has what was just shown. */
function querONumero(mesa: Mesa, coisa: Coisa): boolean {
  const { mostrados, vistos } = mesa;
  const [, escrito] = /^(?:(?:numero|prato|opcao|item) )?(\d{1,2})$/.exec(coisa.termo) ?? [];
  if (!escrito && !apontaUm(coisa.termo)) return false;
  if (!escrito) {
    const ditos = deQuaisAponta(mesa, coisa.termo);
    // "Uma pizza, a maior", and "o mais barato" of nothing that was spoken of.
    const dizQual = mesa.pedidas.length > 0 && !coisa.quantia;
    if (!dizAOrdem(coisa.termo) && (dizQual || ditos.length === 0)) return false;
    const pelaOrdem = escolher(coisa, ditos.length > 0 ? ditos : pratosEmOrdem(mesa));
    if (!pelaOrdem) return false;
    // "3 do primeiro e 2 do segundo".
    const { quantia } = coisa;
    porEstes(mesa, { ...coisa, certeza: 1 }, pelaOrdem, quantia?.contada ? { quantia } : {});
    return true;
  }
  const numero = Number(escrito);
  // "Broca 8 e uma 10": the same thing in another size.
  const ultima = mesa.pedidas.at(-1);
  // "Vela de número, número 5": which one, for the shop to read.
  if (ultima && coisa.termo.startsWith('numero ') && mostrados.length === 0 && !temPratos(mesa)) {
    ultima.jeitos = [...ultima.jeitos, coisa.dita];
    return true;
  }
  // "Vela de número, o 4 e o 0" are two of them.
  if (ultima && !coisa.quantia && ultima.achados.length > 0 && ultima.achados.every(ehDeNumero)) {
    const ditos = ultima.jeitos.filter((jeito) => /^\d$/.test(jeito)).length;
    if (ditos > 0 && !ultima.quantia?.contada) ultima.quantia = contagem(ditos + 1);
    ultima.jeitos = [...ultima.jeitos, coisa.dita];
    return true;
  }
  if (ultima && completar(mesa, coisa.termo, assuntos(mesa)).assunto !== '') return false;
  const mostrado = mostrados[numero - 1];
  const prato = pratoDoNumero(mesa, numero);
  const achados = mostrado && mostrados.length > 1 ? deVenda(mesa, [mostrado]) : prato ? [prato] : [];
  const { assunto, ...chamada } = completar(mesa, escrito, assuntos(mesa));
  if (achados.length > 0) por(mesa, coisa, { achados });
  // "Vela número 3", "e a 5".
  else if (assunto) por(mesa, coisa, chamada);
  // "Uma 51" is a drink.
  else if (numero > 20) return false;
  // "Vela de número", and then "número 5": which one the shop reads.
  else if (coisa.termo.startsWith('numero ') && linhaDeAntes(mesa) && !temPratos(mesa))
    mesa.notas.push(`${linhaDeAntes(mesa)?.nome}: ${coisa.dita}`);
  // Nothing has numbers, so it counts: "vitamina C", and then "2".
  else if (vistos.length > 0 || linhaDeAntes(mesa))
    querSemNome(mesa, { ...coisa, termo: '', quantia: contagem(numero) });
  else if (temPratos(mesa)) por(mesa, coisa, { como: 'nada' });
  return true;
}

const ehDeNumero = ({ nome }: BotCatalogItem): boolean => /\bn[uú]meros?\b/i.test(nome);

const pratosEmOrdem = ({ aVenda }: Mesa) =>
  aVenda
    .filter(({ id }) => id.startsWith('prato '))
    .map(({ id, nome, preco }) => ({ produto: id, nome, preco }));

/** "Uma esfiha de cada sabor". */
function querSortidas(mesa: Mesa, coisa: Coisa): boolean {
  const [, de] = /^(.+) de cada(?: \w+)?$/.exec(coisa.termo) ?? [];
  const { como, achados } = mesa.procurar(de ?? coisa.termo);
  // "Uma de cada cocada", and not "4 de cada: carne e queijo".
  const especie = noSingular(especieDe(coisa.termo) ?? '');
  const daEspecie = achados.every(({ nome }) => noSingular(especieDe(nome) ?? '') === especie);
  if (como !== 'certo' || !(de || (coisa.quantia?.deCada && daEspecie && achados.length > 1))) return false;
  const quantidade = coisa.quantia?.valor ?? 1;
  porEstes(
    mesa,
    coisa,
    achados.map(({ id, nome }) => ({ produto: id, nome, quantidade })),
    // "Um quilo de cada linguiça".
    coisa.quantia && coisa.quantia.medida !== 'unidades'
      ? { quantia: { ...coisa.quantia, deCada: false } }
      : {},
  );
  return true;
}

/** "Shampoo dove e condicionador da mesma marca". */
function querDaMesma(mesa: Mesa, coisa: Coisa): boolean {
  const ultima = mesa.pedidas.at(-1)?.achados[0] ?? linhaDeAntes(mesa);
  const [, termo] =
    /^(.+?) d[ao] mesm[ao](?: (?:marca|linha|tipo|aro|tamanho|numero|sabor|cor|medida|modelo))?$/.exec(
      coisa.termo,
    ) ?? [];
  const achado = termo && ultima ? mesa.procurar(termo) : null;
  if (!ultima || achado?.como !== 'certo') return false;
  por(mesa, coisa, { ...achado, achados: parentes(achado.achados, ultima.nome) });
  return true;
}

/** "Presunto e queijo", where both are sold by themselves, is no croissant that is filled with them. */
function saoInteiras({ procurar, pedidas }: Mesa, todo: string, termos: readonly string[]): boolean {
  // "2 croissants, presunto e queijo" tells of what they are.
  if (procurar.entre(todo, pedidas.at(-1)?.achados ?? []).como === 'certo') return false;
  const chamaSe = (termo: string) => {
    const achado = procurar(termo);
    return achado.como === 'certo' && chamaSeAssim(termo, achado);
  };
  return !chamaSe(todo) && termos.every(chamaSe);
}

/** "Portuguesa e calabresa", "castanha do pará e de caju" and "nhoque com molho ao sugo", read as one name. */
function querVarias(mesa: Mesa, coisa: Coisa): boolean {
  const com = !coisa.termo.includes(' e ') && mesa.procurar(coisa.termo).como === 'nada';
  const termos = coisa.termo.split(com ? ' com ' : ' e ');
  const antes = assuntos(mesa);
  const [primeira = ''] = termos;
  // "Pijama 6 e 8": the second is a pyjama too.
  const dela = { termo: primeira, achados: completar(mesa, primeira, antes).achados };
  const achar = (termo: string) => completar(mesa, termo, termo === primeira ? antes : [dela, ...antes]).como;
  const cadaUma = termos.slice(1).every((termo) => /^d[eoa] /.test(termo));
  if (termos.length < 2) return false;
  if (achar(coisa.termo) === 'certo' && !cadaUma && !saoInteiras(mesa, coisa.termo, termos)) return false;
  if (termos.some((termo) => achar(termo) !== 'certo')) return false;
  // "Abará com camarão" orders no pasty that is filled with it.
  if (com && !termos.every((termo) => chamaSeAssim(termo, mesa.procurar(termo)))) return false;
  const ditas = coisa.dita.split(com ? / com /i : / e /i);
  for (const [i, termo] of termos.entries())
    quer(mesa, { ...coisa, termo, dita: ditas[i] ?? termo, ...(i > 0 && { quantia: null, conta: '', com }) });
  return true;
}
