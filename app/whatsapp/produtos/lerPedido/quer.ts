import { type Coisa, SEM_NOME } from '../../../lingua/leitura.ts';
import { CONTAGEM, lerQuantia } from '../../../lingua/quantia.ts';
import { semAcentos } from '../../frases.ts';
import type { Perguntado } from '../pedidoLido.ts';
import { lerNome } from '../procura/nome.ts';
import { RECHEADAS } from '../procura/sinonimos.ts';
import { escolher } from './escolher.ts';
import {
  assuntos,
  completar,
  contagem,
  deVenda,
  linhaDeAntes,
  type Mesa,
  naoNomeia,
  type Pedida,
  por,
  porEstes,
  soEsse,
  soRepete,
} from './mesa.ts';
import { porQuilo } from './quantas.ts';

/** One thing that she orders. */
export function quer(mesa: Mesa, escrita: Coisa): void {
  const coisa = comPesoAtras(mesa, comMedida(deCadaTipo(escrita)));
  // "30 esfihas metade carne", and then "metade queijo".
  const [, todo, parte] = /^(.+?) metade (?:d[eoa] )?(.+)$/.exec(coisa.termo) ?? [];
  if (todo && parte && !parte.includes('metade')) {
    quer(mesa, { ...coisa, dita: todo, termo: todo });
    quer(mesa, { ...SEM_NOME, dita: parte, termo: parte, quantia: lerQuantia(['metade']) });
    return;
  }
  const ultima = mesa.pedidas.at(-1);
  if (coisa.onde && !coisa.quantia && ultima) {
    ultima.jeitos = [...ultima.jeitos, `na ${coisa.dita}`];
    return;
  }
  if (naoNomeia(mesa, coisa.termo)) {
    if (!querDosVistos(mesa, coisa)) querSemNome(mesa, coisa);
  } else if (
    !querONumero(mesa, coisa) &&
    !querPeloPreco(mesa, coisa) &&
    !querMeias(mesa, coisa) &&
    !querOsSortidos(mesa, coisa) &&
    !querRemedio(mesa, coisa) &&
    !respondeUmaDuvida(mesa, coisa) &&
    !querSortidas(mesa, coisa) &&
    !querVarias(mesa, coisa)
  ) {
    querPeloNome(mesa, coisa);
  }
}

/** "Um sonho e uma fatia", of cakes that she was shown. */
function querDosVistos(mesa: Mesa, coisa: Coisa): boolean {
  const vistos = [...mesa.vistos, ...mesa.vistosAntes].flatMap(({ achados }) => achados);
  const { como, achados } = mesa.procurar.entre(coisa.termo, vistos);
  if (coisa.termo === '' || como !== 'certo' || achados.length === vistos.length) return false;
  por(mesa, coisa, { achados });
  return true;
}

const MAIS_BARATO = /\b(?:mais )?(?:barat\w+|em conta)\b|\bque custar menos\b|\bmais (car[oa]s?)\b/;

/** "O cimento mais barato"; "o mais barato", of what she was shown. */
function querPeloPreco(mesa: Mesa, coisa: Coisa): boolean {
  const [dito, caro] = MAIS_BARATO.exec(coisa.termo) ?? [];
  if (!dito) return false;
  const termo = coisa.termo.replace(dito, ' ').trim();
  const achado = naoNomeia(mesa, termo) ? undefined : mesa.procurar(termo);
  const entre = achado ? achado.achados : (assuntos(mesa)[0]?.achados ?? []);
  const [barato, ...outros] = entre
    .filter(({ esgotado, com_escolha }) => !esgotado && !com_escolha)
    .toSorted((a, b) => a.preco - b.preco);
  if (!barato || achado?.como === 'palpite') return false;
  por(mesa, coisa, { achados: [caro ? (outros.at(-1) ?? barato) : barato] });
  return true;
}

const MEIA = /\b(?:mei[ao]|metade) .+ (?:mei[ao]|metade) |\b(?:dois|tres|2|3) sabores\b/;

/** "Meia calabresa, meia portuguesa": what that costs only the shop knows, unless it sells just that. */
function querMeias(mesa: Mesa, coisa: Coisa): boolean {
  if (!MEIA.test(coisa.termo)) return false;
  const aMeias = mesa.procurar('meio a meio');
  por(
    mesa,
    coisa,
    aMeias.como === 'certo' ? { ...aMeias, jeitos: [coisa.dita, ...coisa.jeitos] } : { combinar: true },
  );
  return true;
}

function querPeloNome(mesa: Mesa, coisa: Coisa): void {
  const { pedidas, procurar, vistos } = mesa;
  const { termo, dita, quantia, jeitos } = coisa;
  const ultima = pedidas.at(-1);
  const soDizQual = lerNome(termo).every(({ tipo }) => tipo !== 'nome');
  // "4 papel crepom (2 verde)", of which there is one for all colours.
  const todas = ultima?.parteDe ?? ultima;
  if (coisa.delas && todas) {
    const delas = [...todas.achados, ...procurar.daEspecie(todas.termo)];
    if (procurar.entre(termo, delas).como !== 'certo') {
      todas.jeitos = [...todas.jeitos, `${coisa.conta} ${dita}`.trim(), ...jeitos];
      return;
    }
  }
  // "As duas grandes", "tudo bic".
  const deTodas =
    quantia?.todas && pedidas.some(({ achados }) => procurar.entre(termo, achados).como === 'certo');
  if (deTodas) {
    for (const uma of pedidas) {
      const qual = procurar.entre(termo, uma.achados);
      if (qual.como === 'certo') uma.achados = qual.achados;
    }
    return;
  }
  const falando = assuntos(mesa);
  const { assunto, ...achado } = completar(mesa, termo, falando);
  // "Um pote de 1 litro, metade flocos metade morango".
  if (ultima && quantia?.metade && achado.como === 'nada') {
    ultima.jeitos = [...ultima.jeitos, `${coisa.conta} ${dita}`.trim()];
    return;
  }
  // "1 lápis de cor, 24 cores", of boxes of 12 and of 24.
  const medida = `${quantia?.valor} ${termo}`;
  const soMede = achado.como !== 'certo' || lerNome(medida).every(({ tipo }) => tipo === 'medida');
  const deQuantos =
    quantia && ultima && ultima.achados.length > 1 && soMede
      ? procurar.entre(medida, ultima.achados)
      : undefined;
  if (ultima && deQuantos?.como === 'certo') {
    ultima.achados = deQuantos.achados;
    return;
  }
  // "Faltou o disjuntor, põe um de 20", where there is no other.
  const [unico, outroDela] = ultima?.achados ?? [];
  const aMesma = ultima && unico && !outroDela && !ultima.quantia && achado.como === 'nada';
  if (aMesma && procurar.entre(termo, [unico]).como === 'certo') {
    ultima.quantia = quantia;
    ultima.jeitos = [...ultima.jeitos, ...jeitos];
    return;
  }
  if (achado.como === 'nada' && ultima && !quantia && soAfinaAUltima(mesa, ultima, termo)) return;
  // "2 latas", of the only thing that is being spoken of.
  const soEmbalagem = lerNome(termo).every(({ tipo }) => tipo === 'embalagem');
  const semNome = soEmbalagem || (achado.como === 'nada' && soDizQual);
  if (semNome && assunto === '' && falando[0]?.achados.length === 1) {
    querSemNome(mesa, coisa);
    return;
  }
  // "1 tilápia, a tilápia com legumes"; "o de presunto e queijo", in two words for one.
  const ja = pedidas.find(
    ({ achados, quantia: dela }) =>
      !quantia &&
      achados.length > 0 &&
      achados.every((um) => achado.achados.includes(um)) &&
      (jeitos.length > 0 || (assunto !== '' && !dela)),
  );
  // "2 marmitas, uma de frango e outra de bife".
  const cheia =
    ultima && RECHEADAS.has(lerNome(ultima.termo)[0]?.palavra ?? '') && ultima.achados.length === 1;
  if (cheia && (coisa.partitivo || termo.startsWith('de '))) {
    const conta = quantia || coisa.conta ? coisa.conta : 'outra';
    ultima.jeitos = [
      ...ultima.jeitos,
      [conta, dita.startsWith('de ') ? dita : `de ${dita}`, ...jeitos].join(' ').trim(),
    ];
    return;
  }
  // "5 azul e 5 preta, tudo bic".
  const deTodasElas =
    !quantia &&
    pedidas.length > 1 &&
    pedidas.every(({ achados }) => achados.every((um) => achado.achados.includes(um)));
  if (deTodasElas) return;
  const emCaixa = achado.como === 'nada' ? daCaixa(mesa, coisa) : null;
  const [visto, outro] = vistos;
  if (ja) ja.jeitos = [...ja.jeitos, ...jeitos];
  else if (emCaixa) por(mesa, coisa, emCaixa);
  else if (achado.como === 'nada' && !ultima && visto?.achados.length === 1 && !outro && soDizComo(termo)) {
    // "Quero uma preta", of the only cover that she was shown.
    por(mesa, coisa, { achados: visto.achados, termo: visto.dita, jeitos: [dita, ...jeitos] });
  } else {
    por(mesa, coisa, {
      ...achado,
      jeitos: achado.sobrou ? [dita, ...jeitos] : jeitos,
      parteDe:
        assunto !== '' || (ultima && soDizQualDela(ultima, termo, achado))
          ? (ultima?.parteDe ?? ultima ?? null)
          : null,
    });
  }
}

/** "3 leites, 2 integral", where there is no other milk. */
function soDizQualDela(ultima: Pedida, termo: string, { achados }: Pick<Pedida, 'achados'>): boolean {
  const [unico, outro] = achados;
  const [cabeca] = lerNome(ultima.termo);
  const repete = lerNome(termo).some(({ palavra }) => palavra === cabeca?.palavra);
  return unico !== undefined && !outro && !repete && ultima.achados[0] === unico;
}

/** "Pro meu labrador adulto, a de 12", behind a name that fits several: some of its words tell which. */
function soAfinaAUltima({ procurar }: Mesa, ultima: Pedida, termo: string): boolean {
  const quais = termo.split(' ').reduce((restam, palavra) => {
    const { como, achados } = procurar.entre(palavra, restam);
    return como === 'certo' ? achados : restam;
  }, ultima.achados);
  if (quais.length === ultima.achados.length) return false;
  ultima.achados = quais;
  return true;
}

const CORES = new Set(
  'preto branco azul vermelho verde amarelo rosa roxo cinza marrom laranja transparente'.split(' '),
);
const soDizComo = (termo: string): boolean => CORES.has(termo.replace(/a?s?$/, 'o')) || CORES.has(termo);

const CAIXA = /^(?:caixa|fardo|fardinho|pack|engradado)s? (?:de |com )?/;

/** "Caixa de skol com 12", where only single ones are sold: twelve, if she says so. */
function daCaixa({ procurar }: Mesa, { termo, quantia }: Coisa): Partial<Parameters<typeof por>[2]> | null {
  if (!CAIXA.test(termo)) return null;
  const dentro = termo.replace(CAIXA, '');
  const [, antes, comeco, depois, nome] =
    /^(?:(\d+) (?:de )?(.+)|(.+?) (?:com|de) (\d+))$/.exec(dentro) ?? [];
  const unidades = Number(antes ?? nome ?? 0);
  const achado = procurar(comeco ?? depois ?? dentro);
  if (achado.como !== 'certo') return null;
  // How many there are in one only the shop knows.
  if (unidades === 0) return { combinar: true };
  return { ...achado, como: 'palpite', quantia: contagem(unidades * (quantia?.valor ?? 1)) };
}

/** "Remédio pra dor de cabeça": what helps is not for a robot to say. */
function querRemedio(mesa: Mesa, coisa: Coisa): boolean {
  if (!/^remedios? (?:pra|para|pro|de|do|que|bom) /.test(coisa.termo)) return false;
  por(mesa, coisa, { combinar: true });
  return true;
}

const SORTIDOS = / (?:sortid|variad|misturad)[oa]s?$/;

/** "10 espetos sortidos": the shop chooses. */
function querOsSortidos(mesa: Mesa, coisa: Coisa): boolean {
  if (!SORTIDOS.test(coisa.termo)) return false;
  const { como, achados } = mesa.procurar(coisa.termo.replace(SORTIDOS, ''));
  const vendeSortidos = achados.some(({ nome }) => SORTIDOS.test(semAcentos(nome)));
  if (como !== 'certo' || achados.length < 2 || vendeSortidos) return false;
  por(mesa, coisa, { combinar: true });
  return true;
}

/** Dishes have numbers, and so has what was just shown. */
function querONumero(mesa: Mesa, coisa: Coisa): boolean {
  const { aVenda, mostrados, vistos } = mesa;
  const [, escrito] = /^(?:(?:numero|prato|opcao|item) )?(\d{1,2})$/.exec(coisa.termo) ?? [];
  const ordem = /^(?:primeir|segund|terceir|ultim)/.test(coisa.termo);
  if (!escrito && !ordem) return false;
  const pratos = aVenda.filter(({ id }) => id.startsWith('prato '));
  if (!escrito) {
    const pelaOrdem = escolher(coisa, mostrados.length > 0 ? mostrados : paraOrdem(pratos));
    if (!pelaOrdem) return false;
    porEstes(mesa, coisa, pelaOrdem);
    return true;
  }
  const numero = Number(escrito);
  const mostrado = mostrados[numero - 1];
  const prato = pratos.find(({ id }) => id.startsWith(`prato ${numero} `));
  const achados = mostrado && mostrados.length > 1 ? deVenda(mesa, [mostrado]) : prato ? [prato] : [];
  if (achados.length > 0) por(mesa, coisa, { achados });
  // "Uma 51" is a drink.
  else if (numero > 20) return false;
  // Nothing has numbers, so it counts: "vitamina C", and then "2".
  else if (vistos.length > 0 || linhaDeAntes(mesa))
    querSemNome(mesa, { ...coisa, termo: '', quantia: contagem(numero) });
  else por(mesa, coisa, { como: 'nada' });
  return true;
}

const paraOrdem = (pratos: Mesa['aVenda']) =>
  pratos.map(({ id, nome, preco }) => ({ produto: id, nome, preco }));

/** "Quero a lata": one of those that she was asked about. */
export function respondeUmaDuvida(mesa: Mesa, coisa: Coisa): boolean {
  const { duvidas, procurar, respondidas } = mesa;
  const { termo, dita, quantia } = coisa;
  for (const duvida of duvidas) {
    // "4 tomates" does not say how many kilos.
    const pecas = duvida.aGranel && quantia?.medida === 'unidades';
    const opcoes = deVenda(mesa, duvida.opcoes);
    // "Dois completos e um simples" takes several of those.
    const escolhendo = mesa.pedidas.some(
      ({ confirmada, achados }) => confirmada && achados.every((um) => opcoes.includes(um)),
    );
    if ((respondidas.has(duvida) && !escolhendo) || pecas) continue;
    const qual = procurar.entre(termo, opcoes);
    if (qual.como !== 'certo') continue;
    if (qual.achados.length === opcoes.length && opcoes.length > 1) {
      // "O gás", to "qual gás?", is no second one.
      const deNovo = !quantia && procurar(termo).achados.every((um) => opcoes.includes(um));
      if (deNovo) return true;
      continue;
    }
    respondidas.add(duvida);
    por(mesa, coisa, {
      ...qual,
      dita: `${duvida.termo} ${dita}`,
      quantia: quantia?.contada || escolhendo ? quantia : contagem(duvida.quantidade),
      mais: true,
      confirmada: true,
    });
    return true;
  }
  return false;
}

/** "Portuguesa e calabresa", read as one name that nothing has. */
function querVarias(mesa: Mesa, coisa: Coisa): boolean {
  const termos = coisa.termo.split(' e ');
  const falando = assuntos(mesa);
  const achar = (termo: string) => completar(mesa, termo, falando).como;
  if (termos.length < 2 || achar(coisa.termo) !== 'nada') return false;
  if (termos.some((termo) => achar(termo) !== 'certo')) return false;
  const ditas = coisa.dita.split(/ e /i);
  for (const [i, termo] of termos.entries())
    quer(mesa, { ...coisa, termo, dita: ditas[i] ?? termo, ...(i > 0 && { quantia: null, conta: '' }) });
  return true;
}

/** "Uma esfiha de cada sabor". */
function querSortidas(mesa: Mesa, coisa: Coisa): boolean {
  const [, de] = /^(.+) de cada(?: \w+)?$/.exec(coisa.termo) ?? [];
  const { como, achados } = mesa.procurar(de ?? '');
  if (como !== 'certo') return false;
  const quantidade = coisa.quantia?.valor ?? 1;
  porEstes(
    mesa,
    coisa,
    achados.map(({ id, nome }) => ({ produto: id, nome, quantidade })),
  );
  return true;
}

/** "Manda 2", "mais uma", "2 de cada": of what is being spoken of. */
export function querSemNome(mesa: Mesa, coisa: Coisa): void {
  const { pedidas, perguntados, mostrados, falados, carrinho, entraram, ficam, notas, aVenda } = mesa;
  const { vistosAntes, saiu } = mesa;
  const { termo, quantia, jeitos } = coisa;
  const ultima = pedidas.at(-1);
  // "Papel, bota 3": so many of what she has just named, and none of all else.
  if (saiu && !ultima && quantia?.contada && !coisa.mais) {
    por(mesa, coisa, { termo: saiu.termo, dita: saiu.termo, achados: saiu.achados });
    mesa.saiu = null;
  } else if (ultima) {
    const medida = quantia && quantia.medida !== 'unidades';
    const soSim = quantia && !coisa.mais ? pedidas.filter((uma) => uma.soSim) : [];
    if (soSim.includes(ultima)) for (const uma of soSim) Object.assign(uma, { quantia, soSim: false });
    else if (quantia?.deCada && jeitos.length === 0) {
      // "4 sachês, 2 de cada sabor".
      const [, outra] = pedidas;
      const total = quantia.valor * ultima.achados.length;
      if (!outra && ultima.achados.length > 1 && total === (ultima.quantia?.valor ?? total)) {
        pedidas.pop();
        const quais = ultima.achados.map(({ id, nome }) => ({
          produto: id,
          nome,
          quantidade: quantia.valor,
        }));
        porEstes(mesa, coisa, quais);
      } else for (const uma of pedidas) uma.quantia = { ...quantia, deCada: false };
    }
    // "Uma delas sem banana", "morango, 3 bandejas", "1 caldo de cana, de 1 litro".
    else if (!quantia || (jeitos.length > 0 && !(coisa.mais && ultima.quantia?.valor === 1))) {
      const deAlgumas = quantia && quantia.valor < (ultima.quantia?.valor ?? 1);
      const quais = deAlgumas ? jeitos.map((jeito) => `${coisa.conta} ${jeito}`) : jeitos;
      ultima.jeitos = [...ultima.jeitos, ...quais];
    } else if (medida || (termo && !ultima.quantia)) ultima.quantia = quantia;
    // "Uma cerveja e três copos".
    else if (!soRepete(termo)) por(mesa, coisa, { como: 'nada' });
    else por(mesa, coisa, { ...ultima, quantia, jeitos, parteDe: null });
  } else if (perguntados.length > 0) querEstes(mesa, coisa, perguntados);
  else if (mostrados.length > 0) querOsMostrados(mesa, coisa);
  else if (falados.length > 0) querEstes(mesa, coisa, falados);
  else if (vistosAntes.length > 0) querEstes(mesa, coisa, vistosAntes);
  else if (quantia?.todas || (entraram.length > 1 && quantia?.valor === entraram.length)) {
    // "Manda os três", and they are there.
  } else if (quantia?.deCada) {
    for (const linha of carrinho)
      if (entraram.some(({ nome }) => nome === linha.nome)) ficam.set(linha, quantia.valor);
  } else if (entraram.length > 0 && (quantia || coisa.mais)) {
    // Of several things "mais 2" says neither which nor how many.
    const dita = entraram.map(({ nome }) => nome).join(' ou ');
    por(mesa, coisa, { dita, termo: dita, achados: deVenda(mesa, entraram) });
  } else if (jeitos.length > 0) {
    for (const { nome } of entraram.slice(-1)) notas.push(`${nome}: ${jeitos.join(', ')}`);
  } else if (quantia?.contada && aVenda.some(({ id }) => id.startsWith('prato ')))
    querONumero(mesa, { ...coisa, termo: String(quantia.valor), quantia: null });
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
  const deTodos = mostrados.length < 2 || quantia?.deCada || quantia?.todas;
  const escolhidos = deTodos ? null : escolher(coisa, mostrados);
  if (escolhidos) porEstes(mesa, coisa, escolhidos);
  else querEstes(mesa, coisa, vistos);
}

/** "2 de cada sabor" counts, and names nothing. */
const deCadaTipo = (coisa: Coisa): Coisa =>
  /^(?:de )?cada(?: (?:sabor|tipo|cor|tamanho|um|uma))?$/.test(coisa.termo)
    ? { ...coisa, termo: '', quantia: { ...(coisa.quantia ?? CONTAGEM), deCada: true } }
    : coisa;

/** "Laranja 3 quilos", of what is weighed; "arroz 5 quilos" is a bag. */
function comPesoAtras({ procurar }: Mesa, coisa: Coisa): Coisa {
  const [, termo = '', quanto = '', unidade = ''] =
    /^(.+?) (\w+(?:[.,]\d+)?) ?(kgs?|[kq]u?ilos?)$/.exec(coisa.termo) ?? [];
  const quantia = coisa.quantia ? null : lerQuantia([quanto, unidade]);
  if (quantia?.medida !== 'quilos') return coisa;
  const { como, achados } = procurar(termo);
  return como === 'certo' && achados.every(porQuilo) ? { ...coisa, termo, quantia } : coisa;
}

/** What a thing comes as is no wish. */
const FORMA =
  /^em (?:barra|p[oó]|pedra|gel|pasta|spray|gotas|c[aá]psulas?|comprimidos?|lata|garrafa|caixa)$/i;

/** "1 litro de leite" and "um quilo de tomate" say how much, whoever else counts them as a thing. */
function comMedida(coisa: Coisa): Coisa {
  // "Ração filhote 3kg 2 unidades", "sabão", and then "em barra".
  const [, nome, quantas] =
    /^(.+) (\d{1,2}) (?:un|und|unid|unidades?|pacotes?|pcts?|caixas?|sacos?)$/.exec(coisa.termo) ?? [];
  if (nome && quantas && !coisa.quantia) return { ...coisa, termo: nome, quantia: contagem(Number(quantas)) };
  const forma = coisa.jeitos.find((jeito) => FORMA.test(jeito));
  if (forma) {
    const jeitos = coisa.jeitos.filter((jeito) => jeito !== forma);
    return { ...coisa, dita: `${coisa.dita} ${forma}`, termo: `${coisa.termo} ${semAcentos(forma)}`, jeitos };
  }
  const [, muitas = '', deQue] = /^((?:cent|milheir|d[uú]zi)[oa]s?) d[eoa] (.+)$/.exec(coisa.termo) ?? [];
  if (deQue)
    return { ...coisa, termo: deQue, quantia: lerQuantia([String(coisa.quantia?.valor ?? 1), muitas]) };
  const [, quanto = '', unidade = '', termo] =
    /^(\d+(?:[.,]\d+)? ?)?(kg|[kq]u?ilos?|quilinho|litros?|litrinho|gramas?|g|l|metros?) d[eoa] (.+)$/.exec(
      coisa.termo,
    ) ?? [];
  if (!termo) return coisa;
  const { quantia } = coisa;
  if (quantia && quantia.medida !== 'unidades') return { ...coisa, termo };
  const medida = lerQuantia([quanto.trim() || String(quantia?.valor ?? 1), unidade.replace('inho', 'o')]);
  return { ...coisa, termo, quantia: medida };
}
