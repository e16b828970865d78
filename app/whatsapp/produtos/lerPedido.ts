import type { Ato, Coisa } from '../../lingua/leitura.ts';
import { lerQuantia, type Quantia } from '../../lingua/quantia.ts';
import type { CartLine } from '../pedido/tipos.ts';
import { arrumar, type Pedida } from './arrumar.ts';
import { escolher } from './escolher.ts';
import type { ContextoDoPedido, PedidoLido, Perguntado } from './pedidoLido.ts';
import { COMUNS, lerNome } from './procura/nome.ts';
import { abrirProcura, type Procurado } from './procura/procura.ts';
import type { BotCatalogItem, OrderDoubt } from './tipos.ts';

/** What a thing may be one kind of. */
type Antes = Pick<Pedida, 'termo' | 'achados'>;

/** From what a message does with goods to what changes in the cart, and what has to be asked about. */
export function lerPedido(atos: readonly Ato[], contexto: ContextoDoPedido): PedidoLido {
  const { aVenda, carrinho, entraram, mostrados, duvidas } = contexto;
  const procurar = abrirProcura(aVenda, ({ id }) => id !== '');
  const pedidas: Pedida[] = [];
  /** The cart as this message leaves it, but for what comes in. */
  const ficam = new Map(carrinho.map((linha) => [linha, linha.quantidade]));
  const perguntados: Perguntado[] = [];
  const respondidas = new Set<OrderDoubt>();
  const naoEstavam: string[] = [];
  const notas: string[] = [];
  /** What the last thing that left had: what comes in its place has as many. */
  let saiu: { dita: string; quantas: number } | null = null;

  const deVenda = (ofertas: readonly { produto?: string; nome: string }[]): BotCatalogItem[] =>
    ofertas.flatMap(
      ({ produto, nome }) => aVenda.find((um) => (produto ? um.id === produto : um.nome === nome)) ?? [],
    );

  const por = ({ dita, termo, quantia, jeitos, mais }: Coisa, achado: Partial<Pedida>): void => {
    pedidas.push({ ...CERTO, dita, termo, quantia, jeitos, mais, parteDe: null, ...achado });
  };
  const porEstes = (
    coisa: Coisa,
    quais: readonly { produto?: string; nome: string; quantidade: number }[],
  ) => {
    for (const um of quais)
      por(coisa, { dita: um.nome, termo: um.nome, achados: deVenda([um]), quantia: contagem(um.quantidade) });
  };

  const linhaDeAntes = (): CartLine | undefined => {
    const nome = entraram.at(-1)?.nome ?? (carrinho.length === 1 ? carrinho[0]?.nome : undefined);
    return carrinho.find((linha) => linha.nome === nome && (ficam.get(linha) ?? 0) > 0);
  };

  /** What is being spoken of, the nearest first. */
  function assuntos(): Antes[] {
    const ultima = pedidas.at(-1);
    if (ultima) return [ultima.parteDe ?? ultima];
    const linha = linhaDeAntes();
    return [
      ...[...perguntados.toReversed(), ...vistos].map(({ dita, achados }) => ({ termo: dita, achados })),
      ...(linha ? [{ termo: linha.nome, achados: deVenda([linha]) }] : []),
    ];
  }

  /** "De queijo", "a grande", "5 preta": only what was named before says of what. */
  function completar(termo: string, antes: readonly Antes[]): Procurado<BotCatalogItem> & { completou: boolean } {
    const achado = { ...procurar(termo), completou: false };
    const pecas = lerNome(termo);
    const soDizQual = pecas.every(({ tipo }) => tipo !== 'nome') || pecas[0]?.depoisDe !== '';
    for (const { termo: dito, achados } of antes) {
      const especie = procurar.daEspecie(dito);
      // "3 com catupiry e 2 sem".
      const [, com] = / com (.+)$/.exec(dito) ?? [];
      if (termo === 'sem' && com) return { ...procurar.entre(`sem ${com}`, especie), completou: false };
      for (const entre of [achados, especie]) {
        if (entre.length < 2) continue;
        const qual = procurar.entre(termo, entre);
        if (qual.como !== 'certo' || qual.achados.length === entre.length) continue;
        // "Laranja" is a fruit where there are any, and else a juice.
        if (soDizQual || achado.como !== 'certo' || achado.pontos < 0.97) {
          return { ...qual, achados: comoA(qual.achados, achados), completou: true };
        }
      }
    }
    return achado;
  }

  function quer(escrita: Coisa): void {
    const coisa = comMedida(escrita);
    const { termo, dita, quantia, jeitos } = coisa;
    if (naoNomeia(termo)) {
      querSemNome(coisa);
      return;
    }
    const [, numero] = /^(?:(?:numero|prato|opcao|item) )?(\d{1,2})$/.exec(termo) ?? [];
    if (numero && querONumero(coisa, Number(numero))) return;
    for (const duvida of duvidas) {
      if (respondidas.has(duvida)) continue;
      const opcoes = deVenda(duvida.opcoes);
      const qual = procurar.entre(termo, opcoes);
      if (qual.como !== 'certo' || qual.achados.length === opcoes.length) continue;
      respondidas.add(duvida);
      por(coisa, {
        ...qual,
        dita: `${duvida.termo} ${dita}`,
        quantia: quantia?.contada ? quantia : contagem(duvida.quantidade),
      });
      return;
    }
    const { completou, ...achado } = completar(termo, assuntos());
    const ultima = pedidas.at(-1);
    const todo = ultima?.parteDe ?? ultima;
    // "1 tilápia, a tilápia com legumes".
    const ja =
      !quantia &&
      jeitos.length > 0 &&
      pedidas.find((uma) => uma.achados.every((um) => achado.achados.includes(um)));
    if (ja) ja.jeitos = [...ja.jeitos, ...jeitos];
    else por(coisa, { ...achado, parteDe: (completou && todo) || null });
  }

  /** Dishes have numbers, and so has what was just shown. */
  function querONumero(coisa: Coisa, numero: number): boolean {
    const mostrado = mostrados[numero - 1];
    const prato = aVenda.find(({ id }) => id.startsWith(`prato ${numero} `));
    const achados = mostrado ? deVenda([mostrado]) : prato ? [prato] : [];
    // "Uma 51" is a drink, and a bare 3 nothing that anybody sells.
    if (achados.length === 0 && numero > 9) return false;
    por(coisa, achados.length > 0 ? { achados } : NADA);
    return true;
  }

  /** What she asked about before, each thing with all that it may be. */
  const vistos = [...Map.groupBy(mostrados, ({ dita, nome }) => dita ?? nome)].map(([dita, opcoes]) => ({
    dita,
    quantidade: opcoes[0]?.quantidade ?? 1,
    achados: deVenda(opcoes),
    parecidos: [],
  }));

  /** "Manda 2", "mais uma", "2 de cada": of what is being spoken of. */
  function querSemNome(coisa: Coisa): void {
    const { termo, quantia, jeitos } = coisa;
    const ultima = pedidas.at(-1);
    if (quantia?.deCada && pedidas.length > 0) {
      for (const uma of pedidas) uma.quantia = contagem(quantia.valor);
    } else if (perguntados.length > 0 && !ultima) querEstes(coisa, perguntados);
    else if (ultima) {
      const medida = quantia && quantia.medida !== 'unidades';
      // "Uma delas sem banana", "morango, 3 bandejas", "1 caldo de cana, de 1 litro".
      if (!quantia || jeitos.length > 0) ultima.jeitos = [...ultima.jeitos, ...jeitos];
      else if (medida || (termo && !ultima.quantia)) ultima.quantia = quantia;
      else por(coisa, { ...ultima, quantia, jeitos, parteDe: null });
    } else if (mostrados.length > 0) querOsMostrados(coisa);
    else if (quantia?.deCada) {
      for (const linha of carrinho)
        if (entraram.some(({ nome }) => nome === linha.nome)) ficam.set(linha, quantia.valor);
    } else if (quantia)
      porEstes(
        coisa,
        entraram.map((linha) => ({ ...linha, quantidade: quantia.valor })),
      );
    else for (const { nome } of entraram.slice(-1)) notas.push(`${nome}: ${jeitos.join(', ')}`);
  }

  /** Of several things a bare count says neither which nor how many. */
  function querEstes(coisa: Coisa, quais: readonly Perguntado[]): void {
    const { quantia } = coisa;
    const todos = quais.filter(({ achados }) => achados.length > 0);
    const deTodos = quantia?.deCada || quantia?.todas || quantia?.valor === todos.length;
    if (todos.length > 1 && quantia && !deTodos) {
      const dita = todos.map((um) => um.dita).join(' ou ');
      por(coisa, { dita, achados: todos.flatMap(({ achados }) => achados) });
      return;
    }
    const [unico, outro] = todos;
    if (quantia?.deCada && unico && !outro) {
      porEstes(coisa, unico.achados.map((um) => ({ nome: um.nome, produto: um.id, quantidade: quantia.valor })));
      return;
    }
    for (const { dita, quantidade, achados } of todos)
      por(coisa, {
        dita,
        termo: dita,
        achados,
        quantia: quantia && (quantia.deCada || !deTodos) ? quantia : contagem(quantidade),
      });
  }

  function querOsMostrados(coisa: Coisa): void {
    const { quantia } = coisa;
    const deTodos = mostrados.length < 2 || quantia?.deCada || quantia?.todas;
    const escolhidos = deTodos ? null : escolher(coisa, mostrados);
    if (escolhidos) porEstes(coisa, escolhidos);
    else querEstes(coisa, vistos);
  }

  /** The answer to "qual?", or to what was offered. */
  function escolhe(coisas: readonly Coisa[]): void {
    const duvida = duvidas.find((uma) => !respondidas.has(uma));
    const opcoes = duvida?.opcoes ?? mostrados;
    const pedida = duvida?.quantidade ?? 1;
    const naoSao: Coisa[] = [];
    for (const coisa of coisas) {
      const { termo } = coisa;
      const escolhidas = escolher(coisa, opcoes);
      const quantia =
        coisa.quantia?.contada && termo ? coisa.quantia : contagem(coisas.length > 1 ? 1 : pedida);
      if (escolhidas) {
        const cada = escolhidas.length > 1 && escolhidas.length === pedida ? 1 : quantia.valor;
        porEstes(
          { ...coisa, mais: true },
          escolhidas.map((um) => ({ ...um, quantidade: duvida ? cada : um.quantidade })),
        );
        continue;
      }
      const daDuvida = duvida ? [deVenda(opcoes), procurar.daEspecie(duvida.termo)] : [deVenda(opcoes)];
      const achado = daDuvida
        .map((entre) => procurar.entre(termo, entre))
        .find(({ como }) => como === 'certo');
      if (achado)
        por(coisa, {
          ...achado,
          quantia,
          mais: true,
          dita: duvida ? `${duvida.termo} ${coisa.dita}` : coisa.dita,
        });
      else naoSao.push(coisa);
    }
    if (duvida && naoSao.length < coisas.length) respondidas.add(duvida);
    // Something else altogether.
    for (const coisa of naoSao) if (procurar(coisa.termo).como !== 'nada') quer(coisa);
  }

  /** "A grande", when nothing was asked: which one she meant just now. */
  function querDizer(coisa: Coisa): void {
    const linha = linhaDeAntes();
    const qual = linha && procurar.entre(coisa.termo, procurar.daEspecie(linha.nome));
    if (qual?.como !== 'certo' || pedidas.length > 0) quer(coisa);
    else if (!qual.achados.some(({ nome }) => nome === linha?.nome)) entra(coisa);
  }

  const linhasChamadas = (termo: string): CartLine[] => {
    const linhas = carrinho.filter((linha) => (ficam.get(linha) ?? 0) > 0);
    const { como, achados } = abrirProcura(linhas)(termo);
    return como === 'nada' ? [] : [...achados];
  };

  function tira({ dita, termo, quantia }: Coisa): void {
    const semNome = naoNomeia(termo);
    const daqui = semNome
      ? pedidas.at(-1)
      : pedidas.find((uma) => procurar.entre(termo, uma.achados).como === 'certo');
    if (daqui) {
      saiu = { dita: daqui.termo, quantas: daqui.quantia?.valor ?? 1 };
      pedidas.splice(pedidas.indexOf(daqui), 1);
      return;
    }
    const duvida = duvidas.find(
      (uma) => !semNome && procurar.entre(termo, deVenda(uma.opcoes)).como === 'certo',
    );
    const linha = semNome ? linhaDeAntes() : linhasChamadas(termo)[0];
    if (linha) {
      const tinha = ficam.get(linha) ?? 0;
      const quantas = quantia && (quantia.contada || tinha > 1) ? Math.min(tinha, quantia.valor) : tinha;
      saiu = { dita: linha.nome, quantas };
      ficam.set(linha, tinha - quantas);
    } else if (duvida) {
      respondidas.add(duvida);
      saiu = { dita: duvida.termo, quantas: duvida.quantidade };
    } else {
      naoEstavam.push(dita);
      saiu = null;
    }
  }

  /** What comes in the place of something; of the last thing where she did not say of what. */
  function entra(coisa: Coisa): void {
    if (!saiu && naoEstavam.length === 0) tira({ ...coisa, termo: '', quantia: null });
    const antes = saiu ? [{ termo: saiu.dita, achados: [] }] : [];
    const { completou: _, ...achado } = completar(coisa.termo, antes);
    const quantia = coisa.quantia?.contada || !saiu ? coisa.quantia : contagem(saiu.quantas);
    // What should have left was not there, so nobody knows what she has in mind.
    const como = achado.como === 'certo' && naoEstavam.length > 0 ? 'palpite' : achado.como;
    por(coisa, { ...achado, como, quantia });
  }

  function corrige(coisa: Coisa): void {
    const { termo, quantia, jeitos } = coisa;
    const ultima = pedidas.at(-1);
    if (naoNomeia(termo)) {
      const linha = linhaDeAntes();
      if (ultima) {
        ultima.quantia = quantia ?? ultima.quantia;
        ultima.jeitos = [...ultima.jeitos, ...jeitos];
      } else if (linha && quantia) ficam.set(linha, quantia.valor);
      return;
    }
    const achado = procurar(termo);
    const mesma = pedidas.find((uma) => uma.achados.some((um) => achado.achados.includes(um)));
    const [linha] = linhasChamadas(termo);
    if (mesma) {
      mesma.quantia = quantia ?? mesma.quantia;
      const qual = procurar.entre(termo, mesma.achados);
      if (qual.como === 'certo') mesma.achados = qual.achados;
    } else if (ultima) {
      const { completou: _, ...outro } = completar(termo, [ultima]);
      Object.assign(ultima, outro, { dita: coisa.dita, termo, quantia: quantia ?? ultima.quantia });
    } else if (linha && quantia) ficam.set(linha, quantia.valor);
    else entra(coisa);
  }

  /** "Só o suco, na verdade": the rest goes. */
  function ficaSo(coisas: readonly Coisa[]): boolean {
    const linhas = coisas.map(({ termo }) => (naoNomeia(termo) ? undefined : linhasChamadas(termo)[0]));
    if (linhas.length === 0 || linhas.includes(undefined) || !coisas.some(({ so }) => so)) return false;
    if (pedidas.length > 0 || coisas.some(({ quantia }) => quantia)) return false;
    for (const linha of carrinho) if (!linhas.includes(linha)) ficam.set(linha, 0);
    return true;
  }

  for (const { ato, coisas } of atos) {
    const [duvida] = duvidas;
    if (ato === 'sim' && pedidas.length === 0) {
      if (duvida?.opcoes.length === 1) escolhe([SIM]);
      else if (!duvida) querEstes(SIM, vistos);
    } else if (ato === 'nao' && duvida && respondidas.size === 0) respondidas.add(duvida);
    else if (ato === 'escolhe' && (duvidas.length > 0 || mostrados.length > 0)) escolhe(coisas);
    else if (ato !== 'corrige' || !ficaSo(coisas)) {
      const antes = pedidas.length;
      for (const coisa of coisas) {
        if (ato === 'quer') quer(coisa);
        else if (ato === 'escolhe' && coisa.termo) querDizer(coisa);
        else if (ato === 'tira') tira(coisa);
        else if (ato === 'entra') entra(coisa);
        else if (ato === 'corrige') corrige(coisa);
        else if (ato === 'pergunta' && coisa.termo)
          {
            const { achados, parecidos } = completar(coisa.termo, assuntos());
            perguntados.push({ dita: coisa.dita, quantidade: coisa.quantia?.valor ?? 1, achados, parecidos });
          }
      }
      // "Café e açúcar, 2 de cada".
      const cada = coisas.find(({ quantia }) => quantia?.deCada)?.quantia;
      if (cada)
        for (const uma of pedidas.slice(antes))
          if (!uma.quantia?.contada || uma.quantia.deCada) uma.quantia = contagem(cada.valor);
    }
  }

  const arrumadas = arrumar(pedidas);
  // "Fralda e lenço", and then "2 de fralda": two in all.
  const entram = arrumadas.entram.filter(({ produto, quantidade, mais }) => {
    const linha = carrinho.find((uma) => uma.produto === produto);
    const dita = entraram.some((uma) => uma.produto === produto) && !mais && quantidade > 1;
    if (!linha || !dita || ficam.get(linha) !== 1) return true;
    ficam.set(linha, quantidade);
    return false;
  });
  return {
    ...arrumadas,
    entram: entram.map(({ mais: _, ...item }) => item),
    notas: [...notas, ...arrumadas.notas],
    mudam: [...ficam].flatMap(([linha, quantidade]) =>
      quantidade === linha.quantidade ? [] : { linha, quantidade },
    ),
    respondidas: [...respondidas],
    naoEstavam,
    perguntados,
  };
}

const CERTO = { como: 'certo', achados: [], pontos: 1, parecidos: [] } as const;
const NADA = { como: 'nada', achados: [], pontos: 0, parecidos: [] } as const;
const SIM: Coisa = { dita: '', termo: '', quantia: null, mais: false, so: false, jeitos: [], certeza: 1 };

/** They name nothing but what was named before. */
const REPETE = new Set(
  'mesma mesmo coisa igual outra outro desse dessa disso esse essa isso ele ela deles'.split(' '),
);

/** "Manda 2", "2 caixinhas", "mais uma dessa". */
const naoNomeia = (termo: string): boolean =>
  lerNome(termo).every(
    ({ tipo, palavra }) =>
      (tipo === 'enfeite' && !COMUNS.has(palavra)) || palavra === 'caixa' || REPETE.has(palavra),
  );

const contagem = (valor: number): Quantia => ({
  valor,
  medida: 'unidades',
  duzias: 0,
  deCada: false,
  todas: false,
  metade: false,
  lugar: 0,
  contada: true,
});

/** "1 litro de leite" and "um quilo de tomate" say how much, whoever else counts them as a thing. */
function comMedida(coisa: Coisa): Coisa {
  const [, quanto = '', unidade = '', termo] =
    /^(\d+(?:[.,]\d+)? ?)?(kg|[kq]u?ilos?|litros?|gramas?|g|l|metros?) d[eoa] (.+)$/.exec(coisa.termo) ?? [];
  if (!termo) return coisa;
  const { quantia } = coisa;
  if (quantia && quantia.medida !== 'unidades') return { ...coisa, termo };
  const medida = lerQuantia([quanto.trim() || String(quantia?.valor ?? 1), unidade]);
  return { ...coisa, termo, quantia: medida };
}

/** Of several, those in the size and package of the one that was named before: "a de calabresa grande e uma de queijo". */
function comoA(
  quais: readonly BotCatalogItem[],
  antes: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  const [uma, outra] = antes;
  if (quais.length < 2 || !uma || outra) return quais;
  const jeitoDe = ({ nome }: BotCatalogItem) =>
    lerNome(nome).flatMap(({ tipo, palavra }) => (tipo === 'nome' || tipo === 'enfeite' ? [] : palavra));
  const jeito = jeitoDe(uma);
  const iguais = quais.filter((um) => jeitoDe(um).every((palavra) => jeito.includes(palavra)));
  return iguais.length > 0 ? iguais : quais;
}
