import { semAcentos } from '../../lingua/frases.ts';
import { lerQuantia, type Quantia } from '../../lingua/quantia.ts';
import { especieDe, lerNome } from '../procura/nome.ts';
import { ehRecheada } from '../procura/palavras/especies.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { parentes, saoIrmas } from './assunto.ts';
import { qualquerUm } from './escolher.ts';
import { CERTEZA, contagem, deVenda, MEIA_CERTEZA, type Mesa, type Pedida } from './mesa.ts';
import { querComVasilhame, vasilhameDe } from './vasilhame.ts';

/** What she said beside the names decides a last thing: which one, what goes on top, or how it is wanted. */
export function afinar(mesa: Mesa): void {
  for (const pedida of [...mesa.pedidas]) {
    acreditar(mesa, pedida);
    if (jaFoiDita(mesa, pedida) || ehSoUmDesejo(mesa, pedida)) {
      mesa.pedidas.splice(mesa.pedidas.indexOf(pedida), 1);
      continue;
    }
    pedida.quantia ??= deTodas(mesa, pedida);
    pedida.jeitos = pedida.jeitos.flatMap((jeito) => porAParte(mesa, pedida, jeito));
    if (pedida.como === 'certo' && pedida.achados.length > 1) {
      // "Carne moída de primeira", of which only the first words were read as its name.
      // "Mais um detergente, limão" is no other one of those that she has.
      const dizQual = mesa.pedidas.some(({ parteDe }) => parteDe === pedida);
      pedida.achados = peloQueVemAtras(mesa, pedida) ?? (dizQual ? pedida.achados : daCarteira(mesa, pedida));
      if (pedida.achados.length > 1) pedida.achados = daMarcaSeguinte(mesa, pedida);
      else acreditar(mesa, pedida);
    }
  }
}

/** "3 tigelas, todas com granola e leite em pó": as many of what goes on top. */
function deTodas({ pedidas }: Mesa, { achados, com, outra }: Pedida): Quantia | null {
  const ateAqui = pedidas.slice(
    0,
    pedidas.findIndex((uma) => uma.achados === achados),
  );
  const base = ateAqui.findLast((uma) => !uma.achados.every(ehExtra));
  const seguem = ateAqui.slice(base ? ateAqui.indexOf(base) + 1 : 0);
  const vemJunto = com || (outra && seguem.some((uma) => uma.com));
  return vemJunto && achados.length === 1 && achados.every(ehExtra) && base?.quantia ? base.quantia : null;
}

/** "De primeira pro bebê": as many of those words as tell which one. */
function peloQueVemAtras({ procurar }: Mesa, { atras, achados }: Pedida): readonly BotCatalogItem[] | null {
  const palavras = semAcentos(atras)
    .replace(/^(?:d[eoa]|pr[ao]|para(?: [oa])?) /, '')
    .split(' ');
  // "Só pra mim mesmo" tells which one of nothing, and "pro cachorro" does.
  if (NAO_DIZ_QUAL.test(palavras[0] ?? '')) return null;
  for (let quantas = palavras.length; quantas > 0; quantas--) {
    const qual = procurar.entre(palavras.slice(0, quantas).join(' '), achados);
    if (qual.como === 'certo' && qual.pontos > DIZ_QUAL) return qual.achados;
  }
  return null;
}

const NAO_DIZ_QUAL =
  /^(?:so|pr[ao]|para|por|mesmo|entao|tambem|tbm?|ai|aqui|mim|gente|nos|voces?|el[ea]s?|me[uo]|minha|casa|viagem|levar|hoje|amanha|agora)$/;

/** With less it is a "por favor" that happens to stand there. */
const DIZ_QUAL = 0.85;

const todosEm = ({ achados }: Pedida, quais: readonly BotCatalogItem[]): boolean =>
  achados.length > 0 && achados.every((um) => quais.includes(um));

const jaNoCarrinho = (mesa: Mesa, pedida: Pedida): boolean => todosEm(pedida, deVenda(mesa, mesa.carrinho));

/** What was half understood is sure of what she was just offered, and of what she has and counts anew. */
function acreditar(mesa: Mesa, pedida: Pedida): void {
  const oferecido = todosEm(pedida, deVenda(mesa, [...mesa.mostrados, ...mesa.antes]));
  // "Vou querer o fino então", right after she was told what it costs.
  const aceita = oferecido && pedida.certeza > MEIA_CERTEZA;
  // "Então me vê a de queijo", where the pie of lemon was sold out.
  const falta = mesa.faltaram.find(({ produtos }) => saoIrmas(deVenda(mesa, produtos), pedida.achados));
  if (falta && !pedida.mais) pedida.quantia ??= contagem(falta.quantidade);
  const deNovo = pedida.quantia && jaNoCarrinho(mesa, pedida);
  // "Outro dove".
  const maisUm = pedida.mais && pedida.certeza > MEIA_CERTEZA && jaNoCarrinho(mesa, pedida);
  if (aceita || falta || deNovo || maisUm) pedida.certeza = 1;
  // "Põe 6 soros", with four sachets of it in the cart.
  if (deNovo && pedida.achados.length === 1 && pedida.como === 'palpite') pedida.como = 'certo';
}

/** What is in the cart is often spoken of; "acabou o gás, manda um P13" names one thing twice. */
function jaFoiDita(mesa: Mesa, pedida: Pedida): boolean {
  const { quantia, mais, jeitos, responde, certeza } = pedida;
  if (quantia) return false;
  const [unico, outro] = pedida.achados;
  if (!responde && !mais && (certeza < CERTEZA || !outro) && unico && jaNoCarrinho(mesa, pedida)) {
    // "O de 700 com nutella" only says more of it.
    if (jeitos.length > 0) mesa.notas.push(`${unico.nome}: ${jeitos.join(', ')}`);
    return true;
  }
  // "Castanha do Pará. Duas aveias e uma castanha": the second time she counts it.
  const conta = mesa.pedidas
    .slice(mesa.pedidas.indexOf(pedida) + 1)
    .find(
      (outra) =>
        outra.quantia && unico && !outro && outra.achados.length > 1 && todosEm(pedida, outra.achados),
    );
  if (conta && !mais && jeitos.length === 0) {
    conta.achados = pedida.achados;
    return true;
  }
  // "Leite e pão. 2 leites integral": the second time she says which.
  const depois = mesa.pedidas.slice(mesa.pedidas.indexOf(pedida) + 1);
  const contada = depois.some(
    (uma) => uma.quantia?.contada && !uma.mais && uma.achados.length === 1 && todosEm(uma, pedida.achados),
  );
  if (outro && contada && !mais && jeitos.length === 0) return true;
  const deNovo = mesa.pedidas.some(
    (outra) =>
      outra !== pedida && outra.quantia && outra.achados.length === 1 && todosEm(pedida, outra.achados),
  );
  return deNovo && !mais && jeitos.length === 0;
}

/** "Com borda", behind a pizza: it does not say of what, so the shop reads it and nothing is sold. */
function ehSoUmDesejo({ pedidas }: Mesa, pedida: Pedida): boolean {
  const antes = pedidas[pedidas.indexOf(pedida) - 1];
  const [unico, outro] = pedida.achados;
  if (!antes || !unico || outro || pedida.quantia || !ehExtra(unico) || dizQualExtra(pedida.dita, unico))
    return false;
  antes.jeitos = [...antes.jeitos, `com ${pedida.dita}`];
  return true;
}

const EXTRA = /\b(?:adiciona\w*|extras?|bordas?|complementos?|acompanhamentos?)\b/i;
const ehExtra = ({ nome, categoria }: BotCatalogItem): boolean => EXTRA.test(`${categoria} ${nome}`);

/** "Borda de catupiry", and no "borda". */
function dizQualExtra(dita: string, extra: BotCatalogItem): boolean {
  const dito = lerNome(dita).map(({ palavra }) => palavra);
  return lerNome(extra.nome).every(({ palavra, depoisDe }) => depoisDe !== 'de' || dito.includes(palavra));
}

const EM_VOLTA =
  /^(?:(?:com|mais|uma?|outr[oa]|tod[oa]s|adicional|de) )+| (?:extra|(?:em|por) cima|em cada(?: uma?)?|junto|separad[oa]|à parte)\b/gi;

/** Whether a name says all that the other one says, package and size too, but for its measure. */
const semFalta = (nome: string, outro: string): boolean => {
  const palavras = new Set(lerNome(nome).map(({ palavra }) => palavra));
  return lerNome(outro).every(({ tipo, palavra }) => tipo === 'medida' || palavras.has(palavra));
};

/** "Com nutella e morango", where both are sold on top; anything else is a wish. */
function porAParte({ procurar, pedidas, aVenda }: Mesa, pedida: Pedida, jeito: string): string[] {
  if (semSerEsse(procurar, pedida, jeito)) return [];
  const [cheia, outraCheia] = pedida.achados;
  const vazia = cheia && !outraCheia && querComVasilhame(jeito) ? vasilhameDe(cheia, aVenda) : undefined;
  if (vazia) {
    const { nome } = vazia;
    const dela = { dita: nome, termo: nome, achados: [vazia], jeitos: [], parteDe: null };
    pedidas.push({ ...pedida, ...dela, como: 'certo' });
    return [];
  }
  if (deixaUmaDelas({ procurar, pedidas }, pedida, jeito)) return [];
  const qual = pedida.achados.length > 1 ? procurar.entre(jeito, pedida.achados) : null;
  if (qual?.como === 'certo' && qual.achados.length < pedida.achados.length) {
    pedida.achados = qual.achados;
    return [];
  }
  // "2 temakis de salmão, com cream cheese", where that is one by itself.
  const {
    como,
    achados: [proprio, ...outros],
    sobrou,
  } = procurar(`${pedida.termo} ${jeito}`);
  const [umDeles] = pedida.achados;
  const comIsso = proprio && umDeles && semFalta(proprio.nome, `${umDeles.nome} ${jeito}`);
  if (como === 'certo' && comIsso && outros.length === 0 && !sobrou) {
    pedida.achados = [proprio];
    return [];
  }
  const qualquer = pedida.como === 'certo' && qualquerUm(semAcentos(jeito), pedida.achados);
  if (qualquer && pedida.achados.length > 1) {
    pedida.achados = [qualquer];
    return [];
  }
  const partes = jeito.split(/ e |, ?/);
  // "Sem orelha e farofa extra", "com bacon extra e sem tomate".
  const soCom = partes.findIndex((parte) =>
    /^(?:(?:uma?|outr[oa]|tod[oa]s) )?com\b|\bextra\b|^adicional\b/i.test(parte),
  );
  // "Um de 500 com banana" is asked about, and the banana is sure.
  if (soCom < 0 || pedida.como === 'nada') return [jeito];
  const semIsso = partes.filter((parte, i) => i < soCom || /^sem\b/i.test(parte));
  const porCima = partes.filter((parte) => !semIsso.includes(parte));
  const extras = porCima.map((parte) => {
    const dita = parte.replace(EM_VOLTA, '');
    const { como, achados } = procurar(dita);
    // "Com ovo frito em cima", "com leite condensado": what is sold by itself for far less than the dish. What a lunch
    // box is filled with belongs to it.
    const [prato] = pedida.achados;
    const barato = (um: BotCatalogItem) =>
      um.preco > 0 && um.preco * 2 <= (prato?.preco ?? 0) && !ehRecheada(especieDe(prato?.nome ?? ''));
    const emCima = (um: BotCatalogItem) =>
      semAcentos(um.nome) === semAcentos(dita) &&
      (barato(um) || /\b(?:(?:em|por) cima|em cada)\b/i.test(parte));
    const [extra, outro] = como === 'certo' ? achados.filter((um) => ehExtra(um) || emCima(um)) : [];
    return extra && !outro && dizQualExtra(dita, extra) ? { dita, termo: dita, achados: [extra] } : null;
  });
  if (extras.includes(null)) return [jeito];
  // "2 x-salada, um com queijo extra": the kitchen has to know which one.
  const deUma = /^(?:uma?|outr[oa])\b/i.test(jeito);
  const quantia = contagem(deUma ? 1 : (pedida.quantia?.valor ?? 1));
  for (const extra of extras)
    pedidas.push({ ...pedida, ...extra, como: 'certo', quantia, jeitos: [], parteDe: null });
  if (deUma) return [jeito];
  return semIsso.length > 0 ? [semIsso.join(' e ')] : [];
}

/** "De frango, sem ser o de bacon". */
function semSerEsse(procurar: Mesa['procurar'], pedida: Pedida, jeito: string): boolean {
  const [, esse] = /^sem ser (?:[oa]s? )?(?:(?:com|d[eoa]) )?(.+)$/.exec(semAcentos(jeito)) ?? [];
  if (!esse) return false;
  const { achados } = procurar(pedida.termo);
  const serve = (um: BotCatalogItem) => !semAcentos(um.nome).includes(esse);
  const irmas = procurar
    .daEspecie(achados[0]?.nome ?? '')
    .filter((um) => procurar.entre(pedida.termo, [um]).como === 'certo');
  const [outros = []] = [achados.filter(serve), irmas.filter(serve)].filter(({ length }) => length > 0);
  if (outros.length > 0) pedida.achados = outros;
  return outros.length > 0;
}

/** "3 cocas de 2 litros, uma delas zero", where the shop sells just that. */
function deixaUmaDelas(
  { procurar, pedidas }: Pick<Mesa, 'procurar' | 'pedidas'>,
  pedida: Pedida,
  jeito: string,
): boolean {
  const [, conta = '', dito] =
    /^(uma?|duas|dois|tres|\d) del[ea]s (?:(?:e|eh|pode|ser|quero|a|o|bem) )*(.+)$/.exec(semAcentos(jeito)) ??
    [];
  const [unica, outra] = pedida.achados;
  const quantas = lerQuantia([conta])?.valor ?? 1;
  const tem = pedida.quantia?.valor ?? 1;
  if (!dito || !unica || outra || quantas >= tem) return false;
  const irmas = procurar.daEspecie(unica.nome).filter((um) => um !== unica);
  const { como, achados } = procurar.entre(dito, irmas);
  const [qual, mais] = como === 'certo' ? parentes(achados, unica.nome) : [];
  if (!qual || mais) return false;
  pedida.quantia = contagem(tem - quantas);
  const dela = { dita: qual.nome, termo: qual.nome, achados: [qual], quantia: contagem(quantas) };
  pedidas.push({ ...pedida, ...dela, jeitos: [], parteDe: null, outra: true });
  return true;
}

/** "Shampoo e condicionador dove": the maker's name is said once, of both. */
function daMarcaSeguinte({ procurar, pedidas }: Mesa, pedida: Pedida): readonly BotCatalogItem[] {
  const { achados } = pedida;
  const seguinte = pedidas[pedidas.indexOf(pedida) + 1];
  // "Pastel, queijo e goiabada" names no maker: it is that very one.
  if (!seguinte || seguinte.quantia || seguinte.como !== 'certo' || seguinte.parteDe === pedida)
    return achados;
  const marca = lerNome(seguinte.termo).filter(({ tipo, depoisDe }) => tipo === 'nome' && !depoisDe);
  // "Película e capa pro iphone 11".
  const [, praQual] = / ((?:pr[oa]|para [oa]?|d[oa]) .+)$/.exec(seguinte.termo) ?? [];
  const deles = praQual ?? (marca.length === 2 ? marca[1]?.palavra : undefined);
  const dela = deles ? procurar.entre(deles, achados) : null;
  return dela?.como === 'certo' ? dela.achados : achados;
}

/**
 * "Mais uma coca" is another of the one that she has; "o combo" and "2 pacotes de fralda" are those that she chose a
 * moment ago.
 */
function daCarteira(mesa: Mesa, { termo, achados, mais, quantia }: Pedida): readonly BotCatalogItem[] {
  const tem = mais
    ? mesa.carrinho
    : mesa.entraram.filter(({ quantidade }) => !quantia || quantia.valor > quantidade);
  const [ja, outra] = deVenda(mesa, tem).filter((um) => achados.includes(um));
  // "1 caixa de lápis de cor", and then "2 lápis": the plainer ones are meant as well.
  const ditas = new Set(lerNome(termo).map(({ palavra }) => palavra));
  const naoDiz = ({ nome }: BotCatalogItem) =>
    lerNome(nome).filter(({ palavra }) => !ditas.has(palavra)).length;
  const maisSimples = ja && !mais && achados.some((um) => naoDiz(um) < naoDiz(ja));
  if (ja) return outra || maisSimples ? achados : [ja];
  // "Quero o sundae então", right after she was told what the one with strawberries costs.
  const [visto, outro] = deVenda(mesa, mesa.mostrados).filter((um) => achados.includes(um));
  return visto && !outro ? [visto] : achados;
}
