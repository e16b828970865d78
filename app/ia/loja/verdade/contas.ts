import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { numeroEm } from '../../../lingua/numeros.ts';
import { raizDe } from '../../../lingua/raizes.ts';
import { doTamanho } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { escreveValor, pontosDe } from './apoio.ts';
import { type Citado, centavosDe, precosDoNome, separadosDe, somasDe, totaisDe } from './custos.ts';
import { poupadosEm } from './economias.ts';
import { type Evento, eventosDe } from './eventos.ts';
import { type Nomeado, TAMANHO } from './nomes.ts';
import type { Sabe } from './saber.ts';
import { taxasPara } from './taxas.ts';
import type { Frase, Trecho } from './trechos.ts';

/** How an amount comes about. */
type Como =
  | 'preco'
  | 'soma'
  | 'total'
  | 'diferenca'
  | 'parte'
  | 'porCento'
  | 'vezes'
  | 'dela'
  | 'minimo'
  | 'taxa'
  | 'escrito';

export interface ValorDito {
  trecho: Trecho;
  /** Place of its first word in its part. */
  lugar: number;
  /** Null for one that nobody can tell. */
  centavos: number | null;
  /** Null where nothing that is known gives it. */
  como: Como | null;
}

const DE_DIFERENCA =
  /\b(?:economi\w+|diferenca|a menos|a mais|mais (?:barat|car|em conta)\w*|falt\w+|sobr\w+|troco|ganha|com mais|aument\w+|baixou|acrescent\w+|resta\w*|poup\w+|desconto|abate|abatend\w+|complet\w+|devolv\w+)\b/;
const DE_PARTE =
  /\b(?:cada|por (?:pessoa|cabeca|mes|dia|unidade|fatia|um|uma)|parcel\w+|vezes|\d+x|x|metade|meia|meio|divid\w+|prestac\w+|mensais|unidade)\b/;
const DE_POR_CENTO =
  /%|\b(?:desconto|por cento|pix|metade|sinal|acrescimo|juros|abatiment\w+|entrada|vista)\b/;

interface Contexto {
  /** What she asks about. */
  perguntados: readonly Nomeado[];
  carrinho: readonly { produto: BotCatalogItem; quantidade: number }[];
  taxas: readonly number[];
  /** What the delivery of so much may cost. */
  taxasPara(soma: number): readonly number[];
  minimo: number;
  /** Amounts and bare numbers that she wrote, in cents. */
  dela: ReadonlySet<number>;
  /** Her message. */
  pergunta: string;
  /** Shares in the shop's texts, from 0 to 1. */
  fracoes: readonly number[];
  escritos: readonly number[];
  /** Those that are no price of a delivery. */
  semTaxas: readonly number[];
  /** How often some words name what an amount is charged by: "4 mudas", of R$ 25,00 "a muda". */
  cobradoPor(centavos: number, dita: readonly string[]): number[];
  catalogo: readonly BotCatalogItem[];
  /** The prices hold with the delivery. */
  entregaInclusa: boolean;
}

/** Reads the amounts of an answer in their order, each with the calculation that gives it. */
export function conferirContas(frases: readonly Frase[], sabe: Omit<Sabe, 'contas'>): ValorDito[] {
  const contexto = contextoDe(sabe);
  const eventos = frases.flatMap((frase) => [...eventosDe(frase, sabe), { tipo: 'fim' } as const]);
  const dela = pontosDe(sabe.pergunta);
  const provados: number[] = [];
  const ditos: ValorDito[] = [];
  const tomados = new Set<Evento>();
  const comPreco = new Set<BotCatalogItem>();
  let livres: Citado[] = [];
  // "A coxinha sai por…" tells what one of them costs, but all together are as many as she asks for.
  let falados: readonly Citado[] = contexto.perguntados.map((um, _, todos) => ({
    ...um,
    quantas: todos.length > 1 ? um.quantas : null,
    pedidas: pedidasDe(um.produtos, contexto),
  }));
  const aludido = ({ quantas, tamanho, avulso }: Evento & { tipo: 'alusao' }): Citado | null => {
    const ultimo = livres.at(-1) ?? falados.at(-1);
    if (!ultimo) return null;
    // Beside a box of ten, "mais dois avulsos" are of the single ones that she asked about.
    const [solto] = avulso
      ? contexto.perguntados.flatMap(({ produtos }) => produtos).toSorted((a, b) => a.preco - b.preco)
      : [];
    if (solto) return { ...ultimo, pedidas: [], produtos: [solto], quantas };
    const familia = tamanho ? daFamilia(ultimo.produtos, sabe.dados.catalogo) : ultimo.produtos;
    return {
      ...ultimo,
      pedidas: pedidasDe(familia, contexto),
      produtos: tamanho ? doTamanho(familia, tamanho) : familia,
      quantas,
    };
  };
  const nomeadoPor = (evento: Evento): Citado | null =>
    evento.tipo === 'nome'
      ? estreitar(evento.nome, falados, contexto, comPreco)
      : evento.tipo === 'alusao'
        ? aludido(evento)
        : null;
  for (const [i, evento] of eventos.entries()) {
    if (evento.tipo === 'fim') {
      if (livres.length > 0) falados = livres;
      livres = [];
    } else if (evento.tipo === 'valor') {
      const { valor, perto, frase, porUm, governa, doSujeito } = evento;
      ditos.push(valor);
      const seguinte = eventos[i + 1];
      const depois = seguinte && nomeadoPor(seguinte);
      const { centavos } = valor;
      if (centavos === null) continue;
      const palavras = perto.split(' ').filter(Boolean);
      const escrito = (qual: number) =>
        escreveValor(numeroDoValor(qual), pontosDe(palavras), dela, sabe.passagens);
      const aoRedor = {
        antes: livres,
        depois,
        falados,
        provados,
        perto,
        frase,
        porUm,
        governa,
        doSujeito,
        escrito,
      };
      valor.como = comoSeChega(centavos, aoRedor, contexto);
      if (valor.como) provados.push(centavos);
      const [dono, outro] = valor.como === 'preco' ? (livres.at(-1)?.produtos ?? []) : [];
      if (dono && !outro) comPreco.add(dono);
      if (
        livres.length === 0 &&
        seguinte &&
        valor.como === 'preco' &&
        depois &&
        precosDoNome(depois).includes(centavos)
      )
        tomados.add(seguinte);
      if (livres.length > 0) falados = livres;
      livres = [];
    } else if (!tomados.has(evento)) {
      const nome = nomeadoPor(evento);
      const anterior = evento.tipo === 'nome' && evento.doAnterior ? livres.pop() : undefined;
      if (nome)
        livres.push(anterior ? { ...nome, produtos: [...anterior.produtos, ...nome.produtos] } : nome);
    } else {
      const nome = nomeadoPor(evento);
      if (nome) falados = [nome];
    }
  }
  // "Dá R$ 16,30: cenoura R$ 9,80, couve R$ 3,50…"
  for (const [i, dito] of ditos.entries()) {
    if (dito.como || dito.centavos === null) continue;
    let soma = 0;
    for (const [k, outro] of ditos.slice(i + 1).entries()) {
      if (!outro.como || outro.centavos === null) break;
      soma += outro.centavos;
      if (k > 0 && soma === dito.centavos) dito.como = 'soma';
    }
  }
  return ditos;
}

/** As `numerosDe` writes it. */
const numeroDoValor = (centavos: number): string =>
  `${(centavos / 100).toFixed(2).replace('.', ',').replace(',00', '')}reais`;

interface AoRedor {
  antes: readonly Citado[];
  depois: Citado | null | undefined;
  falados: readonly Citado[];
  provados: readonly number[];
  perto: string;
  /** All of its sentence. */
  frase: string;
  /** "6 m² a R$ 30,00", "R$ 79,90 o quilo". */
  porUm: boolean;
  /** What the amount is said of, where that is no product: "a taxa é", "sinal de". */
  governa: string;
  /** What comes with it is told in between. */
  doSujeito: boolean;
  /** Whether the shop writes this amount of what these words speak of. */
  escrito(centavos: number): boolean;
}

function comoSeChega(
  centavos: number,
  { antes, depois, falados, provados, perto, frase, porUm, governa, doSujeito, escrito }: AoRedor,
  c: Contexto,
): Como | null {
  const eh = (valores: readonly number[]) => valores.includes(centavos);
  const ultimo = antes.at(-1);
  const total = c.carrinho.reduce(
    (soma, { produto, quantidade }) => soma + centavosDe(produto) * quantidade,
    0,
  );
  const comTaxa =
    (COM_ENTREGA.test(perto) || (JA_COM_ENTREGA.test(frase) && frase.split('r$').length === 2)) &&
    !c.entregaInclusa;
  const citados = [...antes, ...(depois ? [depois] : [])];
  const sujeito = doSujeito ? antes[0] : undefined;
  const precos = ultimo
    ? [...precosDoNome(ultimo), ...totaisDe(antes), ...(sujeito ? precosDoNome(sujeito) : [])]
    : depois
      ? precosDoNome(depois)
      : [];
  const umOuTodos = (um: Citado) =>
    precosDoNome({ ...um, quantas: null, pedidas: [...(um.pedidas ?? []), um.quantas ?? 1] });
  const deAntes = [falados, c.perguntados].flatMap((uns) => [...totaisDe(uns), ...uns.flatMap(umOuTodos)]);
  if (!comTaxa) {
    if (
      (porUm || /\bcustam\b/.test(perto)) &&
      eh((ultimo ? antes : [...citados, ...falados]).flatMap((um) => precosDoNome({ ...um, quantas: null })))
    )
      return 'preco';
    if (SEPARADOS.test(perto) && eh([...citados, ...falados].flatMap((um) => separadosDe(um, c))))
      return 'soma';
    if (
      (!governa || (ultimo && eh(precosDoNome(ultimo)))) &&
      eh(ultimo && !VEM_COM.test(perto) ? precos : [...precos, ...deAntes])
    )
      return 'preco';
    if (total > 0 && centavos === total) return 'total';
  }
  if (
    c.minimo > 0 &&
    centavos === c.minimo &&
    DO_MINIMO.test(citados.length > 0 ? perto : `${perto} ${c.pergunta}`)
  )
    return 'minimo';
  const nomeados = citados.flatMap((um) => (um.produtos.length <= 3 ? precosDoNome(um) : []));
  const parcelas = [...provados, ...nomeados];
  const somas = new Set([
    ...somasDe(parcelas),
    ...totaisDe(c.perguntados),
    ...totaisDe(falados),
    ...(total > 0 ? [total, ...nomeados.map((um) => um + total)] : []),
  ]);
  const bases = [...new Set([...parcelas, ...somas, ...deAntes])];
  if (comTaxa || citados.length === 0 || DE_SOMA.test(perto)) {
    if (!comTaxa && somas.has(centavos)) return 'soma';
    // "Tudo dá…": the fee comes on top of all that she asks for.
    const inteiras = citados.length === 0 && provados.length === 0 && somas.size > 0 ? [...somas] : bases;
    if (
      inteiras.some((uma) =>
        c.taxasPara(uma).some((taxa) => (taxa > 0 || comTaxa) && uma + taxa === centavos),
      )
    )
      return 'soma';
    if (!comTaxa && c.semTaxas.some((um) => bases.some((uma) => uma + um === centavos) && escrito(um)))
      return 'soma';
  }
  // "Medalha com gravação custa R$ 2 a mais cada", of eleven.
  const unitarios = [...citados, ...falados].flatMap((um) =>
    um.produtos.length <= 3 ? precosDoNome({ ...um, quantas: null, pedidas: [] }) : [],
  );
  const vezes = numerosEm(`${c.pergunta} ${frase}`).filter((n) => n > 1);
  const extras = c.semTaxas.filter((um) =>
    vezes.some((n) => unitarios.some((uma) => (uma + um) * n === centavos)),
  );
  if (extras.some(escrito)) return 'soma';
  if (DE_DIFERENCA.test(perto)) {
    if (eh(poupadosEm(`${c.pergunta} ${frase}`.split(' '), c.catalogo))) return 'diferenca';
    const deOutros = [...bases, ...c.dela, c.minimo, ...c.escritos];
    const entre = (uns: readonly number[], outros: readonly number[]) =>
      uns.some((um) => outros.some((outro) => outro > 0 && Math.abs(um - outro) === centavos));
    if (entre(bases, deOutros)) return 'diferenca';
    // "Minha compra deu 118": what is missing for her to have it brought for nothing.
    if (entre([...c.dela], c.escritos)) return 'diferenca';
    // A kit against its parts.
    const kits = [...citados, ...falados].filter(({ produtos }) =>
      produtos.some(({ nome }) => KIT.test(nome)),
    );
    if (kits.some((um) => entre(precosDoNome(um), separadosDe(um, c)))) return 'diferenca';
  }
  // Without one of them, or with another in its place: "se for só uma xícara".
  const mudado = c.carrinho.flatMap(({ produto }) =>
    [0, ...nomeados].map((outro) => total - centavosDe(produto) + outro),
  );
  if (MUDANDO.test(`${c.pergunta} ${perto}`) && eh(mudado)) return 'diferenca';
  // "Fechando o anual, sai R$ 80,00 por mês"; "cada uma", of a box of ten.
  const contados = [
    ...numerosEm(`${c.pergunta} ${frase}`),
    ...[...citados, ...falados].flatMap(({ produtos }) => produtos.flatMap(({ nome }) => quantosEm(nome))),
  ];
  const partilhados = [...bases, ...c.dela, ...c.escritos.filter(escrito)];
  if (
    DE_PARTE.test(perto) &&
    partilhados.some((um) => contados.some((n) => n > 1 && Math.abs(um / n - centavos) <= 1))
  )
    return 'parte';
  if (
    DE_POR_CENTO.test(frase) ||
    (c.fracoes.includes(0.5) && EM_DUAS_PARTES.test(`${c.pergunta} ${frase}`))
  ) {
    // "Devolvemos 80% do que você pagou", which only she knows.
    if (
      DE_VOLTA.test(frase) &&
      [...c.dela].some((um) => c.fracoes.some((parte) => Math.abs(um * parte - centavos) <= 1))
    )
      return 'porCento';
    const aMais = /\b(?:a mais|acrescimo|juros)\b/.test(frase);
    const com = (um: number, parte: number) => [um * parte, um * (aMais ? 1 + parte : 1 - parte)];
    if (
      (aMais ? partilhados : bases).some((um) =>
        c.fracoes.some((parte) => com(um, parte).some((valor) => Math.abs(valor - centavos) <= 1)),
      )
    )
      return 'porCento';
  }
  // "São R$ 110,00 por noite, R$ 330,00 as três."
  const ultimoProvado = provados.at(-1);
  const [unico, outro] = c.perguntados.flatMap(({ produtos }) => produtos);
  const porVez = unico && !outro ? numerosEm(VEZES.exec(c.pergunta)?.[0] ?? '') : [];
  if (citados.length === 0 && unico && porVez.some((n) => centavosDe(unico) * n === centavos)) return 'vezes';
  // "Três noites no quarto de casal."
  const vezesDitas = numerosEm(VEZES.exec(perto)?.[0] ?? '');
  if (ultimo?.produtos.some((um) => vezesDitas.some((n) => centavosDe(um) * n === centavos))) return 'vezes';
  if (citados.length === 0 && ultimoProvado && contados.some((n) => n > 1 && ultimoProvado * n === centavos))
    return 'vezes';
  const daEntrega = DE_ENTREGA.test(`${c.pergunta} ${perto}`) ? [...new Set(c.taxasPara(total))] : [];
  // The only one that it can be there, and for so much.
  const unica = daEntrega.length === 1 && daEntrega[0] === centavos;
  if (unica || (c.taxas.includes(centavos) && escrito(centavos))) return 'taxa';
  if (c.escritos.includes(centavos) && escrito(centavos)) return 'escrito';
  const dita = `${c.pergunta} ${perto}`.split(' ');
  if (c.escritos.some((um) => c.cobradoPor(um, dita).some((n) => um * n === centavos) && escrito(um)))
    return 'vezes';
  return c.dela.has(centavos) && DELA.test(perto) && !COBRA.test(perto) ? 'dela' : null;
}

/** "Vem com penteado e manicure, por R$ 650,00": what they come with has the price. */
const VEM_COM = /^(?:[^a-z]*(?:sim|ele|ela|ja) )*(?:vem|vai com|acompanha|inclui|leva)\b/;

const SEPARADOS = /\b(?:separad\w+|avuls\w+|um por um|uma por uma)\b/;

/** "2 noites no quarto de casal." */
const VEZES =
  /\b(?:\d{1,2}|duas|dois|tres|quatro|cinco|seis|sete) ?(?:x|vezes|noites|dias|diarias|horas|meses|semanas)\b/;
const COM_ENTREGA =
  /\b(?:com|ja com|mais) (?:a |o )?(?:entrega|taxa|frete|motoboy|envio|tele)\b|\b(?:entrega|taxa|frete|envio|tele) (?:ja )?inclus|\be (?:a |o )?(?:entrega|taxa|frete|envio|tele) (?:ficam|saem|dao|somam)\b/;
const JA_COM_ENTREGA = /, (?:ja )?com (?:a |o )?(?:entrega|taxa|frete|envio|tele)\b/;
const DE_ENTREGA = /\b(?:entreg\w+|taxas?|frete|tele|motoboy|envi\w+|delivery)\b/;
const DO_MINIMO = /\b(?:minim\w+|menos|precisa\w*|partir|falt\w+|cheg\w+|complet\w+|atend\w+|fech\w+)\b/;
const DE_SOMA = /\b(?:com|mais|total|tud\w|junt\w+|soma\w*|fecha|ao todo|no fim|entao)\b|[+=]/;
/** "R$ 115,00 agora e os outros na retirada." */
const EM_DUAS_PARTES = /\b(?:agora|restante|resto|outros?|outra parte|comecar\w*|retirada)\b/;
const DE_VOLTA = /\b(?:devolv\w+|reembols\w+|estorn\w+|de volta)\b/;
const MUDANDO = /\b(?:sem|tir\w+|so|troc\w+|lugar|ficaria|cairia|menos|se for|se eu|caso)\b/;

const EM_MESES = [
  [/\banual\b|\bano\b/i, 12],
  [/\bsemestr/i, 6],
  [/\btrimestr/i, 3],
] as const;

const quantosEm = (nome: string): number[] => [
  ...[...nome.matchAll(/(?<![\d,])\d{1,3}(?![\d,])/g)].map(([n]) => Number(n)),
  ...EM_MESES.flatMap(([forma, meses]) => (forma.test(nome) ? meses : [])),
];

const KIT = /\b(?:kit|combo|pack|pacote|jogo|caixa|e|com)\b|\+|\d/i;
const DELA =
  /\b(?:nao|nem|ate|orcamento|troco|nota|dentro|seus|cabe|cabem|passa|com|compra|gast\w+|vend\w+|pedido)\b/;
/** "Faço por 20", as she has asked for. */
const COBRA = /\b(?:por|fac[oa]|fazemos|fechado|mant\w+|cobr\w+|sai|saem|taxa|fica|ficam)\b/;

const numerosEm = (texto: string): number[] => {
  const palavras = texto.split(' ');
  return palavras.flatMap((uma, i) => {
    const [, escrito] = /^(\d{1,3})(?:x|km|m|h|kg)?$/.exec(uma) ?? [];
    return escrito ? Number(escrito) : (numeroEm(palavras, i)?.valor ?? []);
  });
};

/** The other sizes of the same thing, or else all of its kind. */
function daFamilia(
  produtos: readonly BotCatalogItem[],
  catalogo: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  const semTamanho = ({ nome }: BotCatalogItem) =>
    separarPalavras(nome)
      .map(({ normal }) => normal)
      .filter((uma) => !TAMANHO.test(uma) && !/^(?:\d.*|[pmg]|gg)$/.test(uma))
      .join(' ');
  const iguais = new Set(produtos.map(semTamanho));
  const tamanhos = catalogo.filter((um) => iguais.has(semTamanho(um)));
  if (tamanhos.length > 1) return tamanhos;
  const especies = new Set(produtos.map(({ nome }) => nome.split(' ')[0]));
  return catalogo.filter(({ nome }) => especies.has(nome.split(' ')[0]));
}

/**
 * Where a name alone may mean several things, it means what is spoken of: what she asked about, or has in her cart.
 * What the words beside it tell apart stays possible all the same.
 */
function estreitar(
  nome: Nomeado,
  falados: readonly Nomeado[],
  contexto: Contexto,
  comPreco: ReadonlySet<BotCatalogItem>,
): Citado {
  const outros = [
    falados.flatMap(({ produtos }) => produtos),
    contexto.perguntados.flatMap(({ produtos }) => produtos),
    contexto.carrinho.map(({ produto }) => produto),
  ];
  const deCada = outros.map((uns) => nome.possiveis.filter((um) => uns.includes(um)));
  // "Troca R$ 20,00, óleo R$ 38,00": what has its price already is not meant again.
  const semPreco = deCada.map((uns) => uns.filter((um) => !comPreco.has(um)));
  const comuns = [...semPreco, ...deCada].find((uns) => nome.possiveis.length > 1 && uns.length > 0);
  // "O pacote com 12", of what has no number in its name.
  const daqueles = nome.soNumero && !comuns ? (outros.find((uns) => uns.length > 0) ?? []) : [];
  const ditos = nome.produtos.length < nome.possiveis.length || !comuns ? nome.produtos : [];
  const produtos = [...new Set([...(comuns ?? []), ...ditos, ...daqueles])];
  return { ...nome, produtos, pedidas: pedidasDe(produtos, contexto) };
}

const pedidasDe = (produtos: readonly BotCatalogItem[], { perguntados, carrinho }: Contexto): number[] => [
  ...perguntados.flatMap((um) =>
    um.quantas !== null && um.produtos.some((dele) => produtos.includes(dele)) ? um.quantas : [],
  ),
  ...carrinho.flatMap(({ produto, quantidade }) => (produtos.includes(produto) ? quantidade : [])),
];

const MEDIDAS = new Map([
  ['kg', 'quilo'],
  ['kgs', 'quilo'],
  ['diaria', 'dia'],
  ['diarias', 'dia'],
  ['mensal', 'mes'],
  ['meses', 'mes'],
]);
const unidadeDe = (palavra: string): string => raizDe(MEDIDAS.get(palavra) ?? palavra);

function contextoDe({
  dados,
  pergunta,
  nomear,
  carrinho,
  tarifas,
  tarifasDela,
  valoresEscritos,
  passagens,
}: Omit<Sabe, 'contas'>): Contexto {
  const numeros = (texto: string) =>
    [...texto.matchAll(/(?<![\d,.])\d{1,4}(?!\d|[,.]\d)/g)].map(([n]) => Number(n));
  const escrito = dados.textosDaLoja.join('\n');
  const antes = dados.anteriores
    .toReversed()
    .map(({ texto }) => separarPalavras(texto).map(({ normal }) => normal));
  return {
    perguntados: [pergunta, ...antes].map(nomear).find((uns) => uns.length > 0) ?? [],
    carrinho,
    taxas: (tarifasDela ?? tarifas).map(({ centavos }) => centavos),
    taxasPara: (soma) => taxasPara(soma, tarifasDela ?? tarifas),
    minimo: Math.round((dados.loja?.pedido_minimo ?? 0) * 100),
    dela: new Set(numeros(dados.mensagem).map((um) => um * 100)),
    pergunta: pergunta.join(' '),
    fracoes: [
      ...[...escrito.matchAll(/(\d{1,2}) ?%/g)].map(([, n]) => Number(n) / 100),
      ...(/metade/i.test(escrito) ? [0.5] : []),
    ],
    escritos: [...valoresEscritos],
    semTaxas: [...valoresEscritos].filter((um) => !tarifas.some(({ centavos }) => centavos === um)),
    cobradoPor: (centavos, dita) => {
      const valor = numeroDoValor(centavos);
      const unidades = new Set(
        passagens.flatMap(({ pontos }) => {
          const lugar = pontos.findIndex(({ numero }) => numero === valor);
          const aoLado = lugar < 0 ? [] : pontos.slice(Math.max(0, lugar - 5), lugar + 5);
          return aoLado.flatMap(({ vazia, normal }) => (vazia ? [] : unidadeDe(normal)));
        }),
      );
      const contados = dita.flatMap((_, i) => {
        const n =
          numeroEm(dita, i) ??
          (/^\d{1,3}$/.test(dita[i] ?? '') ? { valor: Number(dita[i]), palavras: 1 } : null);
        const contado = n ? dita.slice(i + n.palavras, i + n.palavras + 2) : [];
        return n && contado.some((uma) => unidades.has(unidadeDe(uma))) ? n.valor : [];
      });
      // "4 coletes por 3 dias", of R$ 10,00 "a diária".
      return [...contados, ...contados.flatMap((um, i) => contados.slice(i + 1).map((outro) => um * outro))];
    },
    catalogo: dados.catalogo,
    entregaInclusa: /entrega[^.]{0,25}(?:inclus|no preço)|inclu[^.]{0,25}entrega|já com (?:a )?entrega/i.test(
      escrito,
    ),
  };
}
