import { emCentavos } from '../../../lingua/dinheiro.ts';
import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { numeroEm, POR_EXTENSO } from '../../../lingua/numeros.ts';
import { raizDe } from '../../../lingua/raizes.ts';
import { doTamanho } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { escreveValor, pontosDe } from './apoio.ts';
import { ehVazia } from './escrito.ts';
import { EMBALAGEM, type Nomeado, quantasAntes, TAMANHO } from './nomes.ts';
import type { Sabe } from './saber.ts';
import type { Tarifa } from './taxas.ts';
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

/** With how many of them she asks for, or has in her cart. */
interface Citado extends Nomeado {
  pedidas?: readonly number[];
}

const centavosDe = ({ preco }: BotCatalogItem): number => Math.round(preco * 100);

/** What stands in a sentence, in its order. */
type Evento =
  | { tipo: 'nome'; nome: Nomeado }
  /** "Quatro ficam", "as pequenas": more of what was named, or another size of it. */
  | { tipo: 'alusao'; quantas: number | null; tamanho: string; avulso: boolean }
  | { tipo: 'valor'; valor: ValorDito; perto: string; porUm: boolean; governa: string }
  | { tipo: 'fim' };

const DE_DIFERENCA =
  /\b(?:economi\w+|diferenca|a menos|a mais|mais (?:barat|car|em conta)\w*|falt\w+|sobr\w+|troco|ganha|resta\w*|poup\w+|desconto|abate|abatend\w+|complet\w+|devolv\w+)\b/;
const DE_PARTE =
  /\b(?:cada|por (?:pessoa|cabeca|mes|dia|unidade|fatia|um|uma)|parcel\w+|vezes|\d+x|x|metade|meia|meio|sinal|entrada|divid\w+|prestac\w+|mensais|unidade)\b/;
const DE_POR_CENTO =
  /%|\b(?:desconto|por cento|pix|metade|sinal|acrescimo|juros|abatiment\w+|entrada|vista)\b/;

interface Contexto {
  /** What she asks about. */
  perguntados: readonly Nomeado[];
  carrinho: readonly { produto: BotCatalogItem; quantidade: number }[];
  taxas: readonly number[];
  minimo: number;
  /** Amounts and bare numbers that she wrote, in cents. */
  dela: ReadonlySet<number>;
  /** Her message. */
  pergunta: string;
  /** Shares in the shop's texts, from 0 to 1. */
  fracoes: readonly number[];
  escritos: readonly number[];
  catalogo: readonly BotCatalogItem[];
  /** The prices hold with the delivery. */
  entregaInclusa: boolean;
}

const MUITOS = 7;

function somasDe(todos: readonly number[]): Set<number> {
  let somas: { soma: number; quantos: number }[] = [{ soma: 0, quantos: 0 }];
  for (const um of todos.slice(-MUITOS))
    somas = somas.flatMap((uma) => [uma, { soma: uma.soma + um, quantos: uma.quantos + 1 }]);
  return new Set(somas.flatMap(({ soma, quantos }) => (quantos > 1 ? soma : [])));
}

const DE_MUITOS = [
  [/\bmeio cento\b/i, 50],
  [/\b(?:cento|100 ?un)/i, 100],
  [/\b(?:milheiro|mil)\b/i, 1000],
  [/\bd[uú]zia\b/i, 12],
] as const;

/** What so many of a thing cost: 300 brigadeiros are three hundreds of them. */
function precosDe(produto: BotCatalogItem, quantas: number | null): number[] {
  const um = centavosDe(produto);
  if (um <= 0) return [];
  const [, cabem = 1] = DE_MUITOS.find(([forma]) => forma.test(produto.nome)) ?? [];
  // "São 12 por R$ 22,00", of a pack of twelve; but "quatro" of a sack of 4 kg may be four sacks.
  const [, medida] = (quantas !== null && quantas > 1
    ? new RegExp(`(?<![\\d,])${quantas}(?![\\d,])( ?(?:k?g|m?l|litros?|quilos?|c?m)\\b)?`, 'i').exec(
        produto.nome,
      )
    : null) ?? [null, null];
  const vezes =
    quantas === null
      ? [1]
      : medida !== null
        ? [1, ...(medida ? [quantas] : [])]
        : cabem > 1 && quantas >= cabem
          ? [quantas / cabem].filter(Number.isInteger)
          : [quantas];
  return vezes.map((vez) => Math.round(um * vez));
}

/** "Os sonhos dão R$ 18,00": one of what nobody counts, or as many as she asks for. */
const precosDoNome = ({ produtos, quantas, pedidas = [] }: Citado): number[] =>
  produtos.flatMap((um) =>
    (quantas === null ? [null, ...pedidas] : [quantas]).flatMap((vez) => precosDe(um, vez)),
  );

/** What these may come to together, for each choice where a name means several things. */
function totaisDe(nomes: readonly Citado[]): number[] {
  if (nomes.length < 2 || nomes.length > MUITOS) return [];
  return nomes.reduce<number[]>(
    (totais, nome) =>
      nome.produtos.length > 4
        ? []
        : [...new Set(totais.flatMap((um) => precosDoNome(nome).map((preco) => um + preco)))],
    [0],
  );
}

/** Reads the amounts of an answer in their order, each with the calculation that gives it. */
export function conferirContas(frases: readonly Frase[], sabe: Omit<Sabe, 'contas'>): ValorDito[] {
  const contexto = contextoDe(sabe);
  const eventos = frases.flatMap((frase) => [...eventosDe(frase, sabe), { tipo: 'fim' } as const]);
  const dela = pontosDe(sabe.pergunta);
  const provados: number[] = [];
  const ditos: ValorDito[] = [];
  const tomados = new Set<Evento>();
  let livres: Citado[] = [];
  let falados: readonly Citado[] = contexto.perguntados.map((um) => ({
    ...um,
    quantas: null,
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
      ? estreitar(evento.nome, falados, contexto)
      : evento.tipo === 'alusao'
        ? aludido(evento)
        : null;
  for (const [i, evento] of eventos.entries()) {
    if (evento.tipo === 'fim') {
      if (livres.length > 0) falados = livres;
      livres = [];
    } else if (evento.tipo === 'valor') {
      const { valor, perto, porUm, governa } = evento;
      ditos.push(valor);
      const seguinte = eventos[i + 1];
      const depois = seguinte && nomeadoPor(seguinte);
      const { centavos } = valor;
      if (centavos === null) continue;
      const palavras = perto.split(' ').filter(Boolean);
      const escrito = (qual: number) =>
        escreveValor(
          `${(qual / 100).toFixed(2).replace('.', ',').replace(',00', '')}reais`,
          pontosDe(palavras),
          dela,
          sabe.passagens,
        );
      const aoRedor = { antes: livres, depois, falados, provados, perto, porUm, governa, escrito };
      valor.como = comoSeChega(centavos, aoRedor, contexto);
      if (valor.como) provados.push(centavos);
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
      if (nome) livres.push(nome);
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

interface AoRedor {
  antes: readonly Citado[];
  depois: Citado | null | undefined;
  falados: readonly Citado[];
  provados: readonly number[];
  perto: string;
  /** "6 m² a R$ 30,00", "R$ 79,90 o quilo". */
  porUm: boolean;
  /** What the amount is said of, where that is no product: "a taxa é", "sinal de". */
  governa: string;
  /** Whether the shop writes this amount of what these words speak of. */
  escrito(centavos: number): boolean;
}

function comoSeChega(
  centavos: number,
  { antes, depois, falados, provados, perto, porUm, governa, escrito }: AoRedor,
  c: Contexto,
): Como | null {
  const eh = (valores: readonly number[]) => valores.includes(centavos);
  const ultimo = antes.at(-1);
  const total = c.carrinho.reduce(
    (soma, { produto, quantidade }) => soma + centavosDe(produto) * quantidade,
    0,
  );
  const comTaxa = COM_ENTREGA.test(perto) && !c.entregaInclusa;
  const citados = [...antes, ...(depois ? [depois] : [])];
  const precos = ultimo ? [...precosDoNome(ultimo), ...totaisDe(antes)] : depois ? precosDoNome(depois) : [];
  const umOuTodos = (um: Citado) =>
    precosDoNome({ ...um, quantas: null, pedidas: [...(um.pedidas ?? []), um.quantas ?? 1] });
  const deAntes = [falados, c.perguntados].flatMap((uns) => [...totaisDe(uns), ...uns.flatMap(umOuTodos)]);
  if (!comTaxa) {
    if (
      porUm &&
      eh((ultimo ? antes : [...citados, ...falados]).flatMap((um) => precosDoNome({ ...um, quantas: null })))
    )
      return 'preco';
    if (SEPARADOS.test(perto) && eh([...citados, ...falados].flatMap((um) => separadosDe(um, c))))
      return 'soma';
    if ((!governa || (ultimo && eh(precosDoNome(ultimo)))) && eh(ultimo ? precos : [...precos, ...deAntes]))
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
    if (c.taxas.some((taxa) => (taxa > 0 || comTaxa) && inteiras.some((uma) => uma + taxa === centavos)))
      return 'soma';
    if (!comTaxa && c.escritos.some((um) => bases.some((uma) => uma + um === centavos) && escrito(um)))
      return 'soma';
  }
  if (DE_DIFERENCA.test(perto)) {
    const deOutros = [...bases, ...c.dela, c.minimo, ...c.escritos];
    if (bases.some((um) => deOutros.some((outro) => outro > 0 && Math.abs(um - outro) === centavos)))
      return 'diferenca';
  }
  // Without one of them, or with another in its place: "se for só uma xícara".
  const mudado = c.carrinho.flatMap(({ produto }) =>
    [0, ...nomeados].map((outro) => total - centavosDe(produto) + outro),
  );
  if (MUDANDO.test(`${c.pergunta} ${perto}`) && eh(mudado)) return 'diferenca';
  const contados = numerosEm(`${c.pergunta} ${perto}`);
  const partilhados = [...bases, ...c.dela];
  if (
    DE_PARTE.test(perto) &&
    partilhados.some((um) => contados.some((n) => n > 1 && Math.abs(um / n - centavos) <= 1))
  )
    return 'parte';
  if (DE_POR_CENTO.test(perto)) {
    const com = (um: number, parte: number) => [um * parte, um * (1 - parte)];
    if (
      bases.some((um) =>
        c.fracoes.some((parte) => com(um, parte).some((valor) => Math.abs(valor - centavos) <= 1)),
      )
    )
      return 'porCento';
  }
  if (c.taxas.includes(centavos) && escrito(centavos)) return 'taxa';
  if (c.escritos.includes(centavos) && escrito(centavos)) return 'escrito';
  if (c.escritos.some((um) => contados.some((n) => n > 1 && um * n === centavos) && escrito(um)))
    return 'vezes';
  return c.dela.has(centavos) && DELA.test(perto) ? 'dela' : null;
}

const POR_UM =
  /^(?:cada|[oa] (?:quilo|kg|metro|litro|unidade|saco|par|duzia|cento|pacote|lata|hora|dia|peca|pagina))\b/;
const SEPARADOS = /\b(?:separad\w+|avuls\w+|um por um|uma por uma)\b/;

/** "Corte e barba", "kit com 3 camisetas": what its parts cost one by one. */
function separadosDe({ produtos }: Citado, { catalogo, perguntados }: Contexto): number[] {
  return produtos.flatMap((kit) => {
    const nome = new Set(
      kit.nome
        .toLowerCase()
        .split(/[^\p{L}\d]+/u)
        .map(raizDe),
    );
    const partes = catalogo.filter(
      (um) =>
        um !== kit && um.preco < kit.preco && nome.has(raizDe(um.nome.toLowerCase().split(' ')[0] ?? '')),
    );
    const contadas = [...kit.nome.matchAll(/\d+/g)].map(([n]) => Number(n));
    const vezes = [...contadas, ...perguntados.flatMap(({ quantas }) => quantas ?? [])];
    // "Alinhamento" once, and "balanceamento por roda" for four of them.
    const juntos = partes
      .slice(0, 4)
      .reduce<number[]>(
        (somas, um) =>
          somas.flatMap((soma) => [1, ...vezes].map((vez) => soma + Math.round(centavosDe(um) * vez))),
        [0],
      );
    return [
      ...somasDe(partes.map(centavosDe)),
      ...(partes.length > 1 ? juntos : []),
      ...partes.flatMap((um) => vezes.map((vez) => Math.round(centavosDe(um) * vez))),
    ];
  });
}

const COM_ENTREGA =
  /\b(?:com|ja com|mais) (?:a |o )?(?:entrega|taxa|frete)\b|\b(?:entrega|taxa|frete) (?:ja )?inclus/;
const DO_MINIMO = /\b(?:minim\w+|menos|precisa\w*|partir|falt\w+|cheg\w+|complet\w+|atend\w+|fech\w+)\b/;
const DE_SOMA = /\b(?:com|mais|total|tud\w|junt\w+|soma\w*|fecha|ao todo|no fim|entao)\b|[+=]/;
const MUDANDO = /\b(?:sem|tir\w+|so|troc\w+|lugar|ficaria|cairia|menos|se for|se eu|caso)\b/;
const DELA = /\b(?:nao|nem|ate|orcamento|troco|nota|dentro|seus|cabe|cabem|passa)\b/;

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

/** Where a name alone may mean several things, it means what is spoken of: what she asked about, or has in her cart. */
function estreitar(nome: Nomeado, falados: readonly Nomeado[], contexto: Contexto): Citado {
  const outros = [
    falados.flatMap(({ produtos }) => produtos),
    contexto.perguntados.flatMap(({ produtos }) => produtos),
    contexto.carrinho.map(({ produto }) => produto),
  ];
  const comuns = outros
    .map((uns) => nome.possiveis.filter((um) => uns.includes(um)))
    .find((uns) => nome.possiveis.length > 1 && uns.length > 0);
  const produtos = comuns ?? nome.produtos;
  return { ...nome, produtos, pedidas: pedidasDe(produtos, contexto) };
}

const pedidasDe = (produtos: readonly BotCatalogItem[], { perguntados, carrinho }: Contexto): number[] => [
  ...perguntados.flatMap((um) =>
    um.quantas !== null && um.produtos.some((dele) => produtos.includes(dele)) ? um.quantas : [],
  ),
  ...carrinho.flatMap(({ produto, quantidade }) => (produtos.includes(produto) ? quantidade : [])),
];

const tamanhoDe = (palavra: string): string =>
  /^(?:grande|maior|gigante)/.test(palavra) ? 'grande' : /^medi/.test(palavra) ? 'medio' : 'pequeno';

/** These only lead to an amount. */
export const LEVA_AO_VALOR =
  /^(?:cust\w+|sai\w*|saem|fic\w+|val\w+|prec\w+|d[ao]|dao|dari\w+|deu|deram|tot\w+|som\w+|seri\w+|por|cada|cair\w*|avist\w*|fech\w+|ent[ao]+|agora|hoje|unidade|quilo|kg|litro|metro|separad\w+|avuls\w+|junt\w+|promoca\w*|oferta|real|reais|apenas|so|mais|menos|normal\w*|atual\w*|tudo|conta|ele|ela|mesmo|temos|tem|pedido|carrinho|esta\w*|aqui|pra|pro|seu|cart\w+|pix|dinheiro|vista|barat\w+|car[oa]s?|conta|boa|nosso|nossa|a|o|e)$/;

/** Behind a bare number, these say what it comes to. */
const DA_CONTA = /^(?:ficam?|saem|sai|dao|dariam|custam|sairiam|ficariam|seriam|por|,)$/;
const numeroSolto = (palavra = ''): boolean =>
  /^\d{1,3}$/.test(palavra) || (POR_EXTENSO.get(palavra) ?? 0) > 1;

function eventosDe(frase: Frase, { nomear }: Pick<Sabe, 'nomear'>): Evento[] {
  const palavras = frase.flatMap((trecho) => trecho.palavras);
  const nomes = nomear(palavras);
  const valores: { de: number; ate: number; trecho: Trecho; lugar: number; centavos: number | null }[] = [];
  let inicio = 0;
  for (const trecho of frase) {
    for (const { papel, lugar, palavras: suas } of trecho.pedacos) {
      const de = inicio + lugar;
      const centavos = papel === 'valor' ? emCentavos(suas) : undefined;
      if (centavos !== undefined) valores.push({ de, ate: de + suas.length, trecho, lugar, centavos });
    }
    inicio += trecho.palavras.length;
  }
  const eventos: (Evento & { em: number })[] = [];
  const soltos = nomes.filter((nome) => !valores.some(({ de, ate }) => nome.de >= de && nome.de < ate));
  for (const nome of soltos) eventos.push({ tipo: 'nome', nome, em: nome.de });
  const dentro = (i: number) =>
    soltos.some(({ de, ate }) => de <= i && i < ate + 1) ||
    valores.some(
      ({ de, ate }) =>
        de <= i && i < ate + 3 && !palavras.slice(ate, i).some((uma) => /^(?:[,;:.()]|e|mas)$/.test(uma)),
    );
  for (const [i, palavra] of palavras.entries()) {
    const tamanho = TAMANHO.test(palavra) ? tamanhoDe(palavra) : '';
    if ((tamanho || EMBALAGEM.test(palavra)) && !dentro(i))
      eventos.push({
        tipo: 'alusao',
        quantas: quantasAntes(palavras, i),
        tamanho,
        avulso: palavra.startsWith('avuls'),
        em: i,
      });
    // "Se levar quatro, ficam…"
    else if (
      DA_CONTA.test(palavra) &&
      !soltos.some(({ de, ate }) => de < i && i <= ate) &&
      quantasAntes(palavras, i) !== null &&
      numeroSolto(palavras[i - 1])
    )
      eventos.push({
        tipo: 'alusao',
        quantas: quantasAntes(palavras, i),
        tamanho: '',
        avulso: false,
        em: i,
      });
  }
  for (const [i, { de, ate, trecho, lugar, centavos }] of valores.entries()) {
    const antes = palavras.slice(valores[i - 1]?.ate ?? 0, de);
    const depois = palavras.slice(ate, valores[i + 1]?.de).join(' ');
    // "No Centro R$ 4,00 e na Vila Nova R$ 6,00": what follows belongs to the next one.
    const fim = valores[i + 1] ? /(?:^| )(?:[,;:.]|e|mas) / : /(?:^| )[,;:.] /;
    const perto = `${antes.join(' ')} ${depois.split(fim)[0]}`;
    const porUm = antes.at(-1) === 'a' || POR_UM.test(depois);
    const comeco = Math.max(
      antes.findLastIndex((uma) => /^[,;:()]$/.test(uma)) + 1,
      ...soltos.filter(({ ate: fim }) => fim <= de).map(({ ate: fim }) => fim - (de - antes.length)),
    );
    const governa = antes
      .slice(comeco)
      .filter(
        (uma) => !ehVazia(uma) && !LEVA_AO_VALOR.test(uma) && !TAMANHO.test(uma) && !EMBALAGEM.test(uma),
      )
      .join(' ');
    eventos.push({
      tipo: 'valor',
      valor: { trecho, lugar, centavos, como: null },
      perto,
      porUm,
      governa,
      em: de,
    });
  }
  return eventos.sort((a, b) => a.em - b.em);
}

/** Where she names a place that has a fee of its own, it is that one. */
function taxasPara(pergunta: string, tarifas: readonly Tarifa[]): number[] {
  const dali = tarifas.filter(({ lugares }) => lugares.some((um) => pergunta.includes(um)));
  return (dali.length > 0 ? dali : tarifas).map(({ centavos }) => centavos);
}

function contextoDe({
  dados,
  pergunta,
  nomear,
  carrinho,
  tarifas,
  valoresEscritos,
}: Omit<Sabe, 'contas'>): Contexto {
  const numeros = (texto: string) =>
    [...texto.matchAll(/(?<![\d,.])\d{1,4}(?![\d,.])/g)].map(([n]) => Number(n));
  const escrito = dados.textosDaLoja.join('\n');
  const antes = dados.anteriores
    .toReversed()
    .map(({ texto }) => separarPalavras(texto).map(({ normal }) => normal));
  return {
    perguntados: [pergunta, ...antes].map(nomear).find((uns) => uns.length > 0) ?? [],
    carrinho,
    taxas: taxasPara(pergunta.join(' '), tarifas),
    minimo: Math.round((dados.loja?.pedido_minimo ?? 0) * 100),
    dela: new Set(numeros(dados.mensagem).map((um) => um * 100)),
    pergunta: pergunta.join(' '),
    fracoes: [
      ...[...escrito.matchAll(/(\d{1,2}) ?%/g)].map(([, n]) => Number(n) / 100),
      ...(/metade/i.test(escrito) ? [0.5] : []),
    ],
    escritos: [...valoresEscritos],
    catalogo: dados.catalogo,
    entregaInclusa: /entrega[^.]{0,25}(?:inclus|no preço)|inclu[^.]{0,25}entrega|já com (?:a )?entrega/i.test(
      escrito,
    ),
  };
}
