import { emCentavos } from '../../../lingua/dinheiro.ts';
import { simplificar } from '../../../lingua/frases.ts';
import { lerConversa } from '../../../lingua/lerConversa.ts';
import { abrirPalavrasDaLoja, type PalavrasDaLoja } from '../../../lingua/marcador/palavrasDaLoja.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { AiReading } from '../../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { type Agenda, type AgendaDela, agendaDe, agendaDela } from './agenda.ts';
import { type Passagem, passagensDe, pontosDe } from './apoio.ts';
import { type Achar, abrirCoisas, contadas, nomeia } from './coisas.ts';
import { conferirContas, type ValorDito } from './contas.ts';
import { semContatos } from './contatos.ts';
import { centavosDe } from './custos.ts';
import { conteudo, type Escrito, escritosEm, porInteiro } from './escrito.ts';
import { abrirNomes, type Nomeado } from './nomes.ts';
import { comUnidades, numerosDe } from './numeros.ts';
import { palavrasDaFrase, palavrasDe } from './oracoes.ts';
import { lerTarifas, type Tarifa, tarifasDali } from './taxas.ts';
import { type Alegacao, type Frase, lerFrases } from './trechos.ts';
import type { Conta, Mencao } from './valores.ts';

/** All that a claim can be held against. */
export interface Sabe {
  dados: AiConversationInput;
  pedido: AiReading | null;
  achar: Achar;
  nomear(palavras: readonly string[]): Nomeado[];
  /** What her message names. */
  nomesDela: readonly Nomeado[];
  /** Of all that is sold. */
  raizesDosNomes: ReadonlySet<string>;
  conta: Conta;
  /** The amounts of the answer. */
  contas: readonly ValorDito[];
  /** The sentences that the shop itself has written. */
  escritos: readonly Escrito[];
  passagens: readonly Passagem[];
  agendas: readonly Agenda[];
  /** The amounts in them, in cents. */
  valoresEscritos: ReadonlySet<number>;
  /** Whether they name something, flavours and dishes that are not sold one by one. */
  escreve(termo: string): boolean;
  tarifas: readonly Tarifa[];
  /** Those that hold where she has said that she is; null where nobody knows. */
  tarifasDela: readonly Tarifa[] | null;
  /** Her message, and what it does. */
  pergunta: readonly string[];
  perguntou: ReadonlySet<string>;
  numerosDela: ReadonlySet<string>;
  agendaDela: AgendaDela;
  /** As it is once the robot has done what goes with the answer. */
  carrinho: readonly { produto: BotCatalogItem; quantidade: number }[];
  /** The answer names something that the shop has. */
  cita: boolean;
  /** What the whole answer claims. */
  alega: ReadonlySet<Alegacao>;
}

/** Weak, so that the words of a catalogue leave with it. */
const catalogos = new WeakMap<
  AiConversationInput['catalogo'],
  {
    palavras: PalavrasDaLoja;
    achar: Achar;
    nomear: ReturnType<typeof abrirNomes>;
    raizesDosNomes: ReadonlySet<string>;
  }
>();

function abrirCatalogo(catalogo: AiConversationInput['catalogo']) {
  const aberto = catalogos.get(catalogo) ?? {
    palavras: abrirPalavrasDaLoja(catalogo.map(({ nome }) => nome)),
    achar: abrirCoisas(catalogo),
    nomear: abrirNomes(catalogo),
    raizesDosNomes: new Set(
      pontosDe(
        simplificar(catalogo.map(({ nome, categoria }) => `${nome} ${categoria}`).join(' ')).split(' '),
      ).map(({ raiz }) => raiz),
    ),
  };
  catalogos.set(catalogo, aberto);
  return aberto;
}

/** What an answer claims, read with the shop's names at hand. */
export const lerResposta = (texto: string, { catalogo }: AiConversationInput): Frase[] =>
  lerFrases(semContatos(texto), abrirCatalogo(catalogo).palavras);

const DE_ENTREGA = /entreg|frete|taxa|motoboy|delivery|envi[ao]|desloca|\b(?:leva|busca)m(?:os)?\b/i;

/** What the shop has written, read once for all answers to one customer. */
interface Escritos {
  daLoja: readonly Frase[];
  escritos: readonly Escrito[];
  passagens: readonly Passagem[];
  agendas: readonly Agenda[];
  tarifas: readonly Tarifa[];
}

let lidos: { de: string; catalogo: AiConversationInput['catalogo']; escritos: Escritos } | undefined;

function oQueALojaEscreve(dados: AiConversationInput): Escritos {
  const de = JSON.stringify([dados.textosDaLoja, dados.loja?.pedido_minimo]);
  if (lidos?.de !== de || lidos.catalogo !== dados.catalogo)
    lidos = { de, catalogo: dados.catalogo, escritos: lerOQueALojaEscreve(dados) };
  return lidos.escritos;
}

function lerOQueALojaEscreve({ catalogo, textosDaLoja, loja: aceita }: AiConversationInput): Escritos {
  const { palavras: loja } = abrirCatalogo(catalogo);
  const textos = textosDaLoja.map((texto) => lerFrases(semContatos(texto), loja, true));
  const daLoja = textos.flat();
  // What a text is about stands over it, and belongs to each of its sentences.
  const titulos = textosDaLoja.map((texto) =>
    texto.includes('\n') ? palavrasDe(texto.split('\n')[0] ?? '') : [],
  );
  const deCada = <T>(ler: (frase: string[], titulo: readonly string[], texto: number) => T[]) =>
    textos.flatMap((frases, qual) =>
      frases.flatMap((frase) => ler(comUnidades(palavrasDaFrase(frase)), titulos[qual] ?? [], qual)),
    );
  const tarifas: Tarifa[] = [];
  // "R$ 7,00, a partir de R$ 30,00 em compras": below that nobody can order.
  const semOMinimo = (tarifa: Tarifa): Tarifa =>
    tarifa.caso?.acima && tarifa.caso.quanto === aceita?.pedido_minimo ? { ...tarifa, caso: null } : tarifa;
  for (const texto of textosDaLoja.filter((um) => DE_ENTREGA.test(um)).map(semContatos))
    for (const frase of lerFrases(texto, loja, true))
      if (!palavrasDaFrase(frase).includes('minimo'))
        tarifas.push(
          ...lerTarifas(frase, tarifas, (lugar) => /\p{Lu}/u.test(texto[lugar] ?? '')).map(semOMinimo),
        );
  return {
    daLoja,
    escritos: deCada((frase, titulo, texto) => escritosEm(frase, { titulo, texto })),
    passagens: deCada(passagensDe),
    agendas: deCada((...de) => agendaDe(passagensDe(...de))),
    tarifas,
  };
}

/** Of what was said before, only the last matters to an answer. */
const DITOS = 4;

/** All that the words of an answer can be held against: the shop, her message, and the cart with what is ordered now. */
export function oQueSeSabe(
  dados: AiConversationInput,
  pedido: AiReading | null,
  frases: readonly Frase[],
): Sabe {
  const { catalogo, mensagem, anteriores } = dados;
  const { palavras: loja, achar, nomear, raizesDosNomes } = abrirCatalogo(catalogo);
  const { daLoja, escritos, passagens, agendas, tarifas } = oQueALojaEscreve(dados);
  const atos = lerConversa(mensagem, '', catalogo);
  const mencoesEm = (texto: string): Mencao[] =>
    lerConversa(texto, '', catalogo).flatMap(({ coisas }) =>
      coisas
        .filter(({ termo }) => nomeia(termo))
        .map(({ termo, quantia }) => {
          const dentro = quantia ? null : contadas(termo);
          return {
            produtos: achar(dentro?.termo ?? termo, []),
            quantas: quantia?.valor ?? dentro?.quantas ?? null,
            lugar: 0,
          };
        }),
    );
  // What the shop said in this chat is as true as its texts.
  const jaDito = anteriores
    .toReversed()
    .flatMap(({ minha, texto }) => (minha ? texto : []))
    .slice(0, DITOS)
    .flatMap((texto, qual) =>
      lerFrases(semContatos(texto), loja, true).flatMap((frase) =>
        passagensDe(palavrasDaFrase(frase), [], dados.textosDaLoja.length + qual),
      ),
    );
  const antes = anteriores.toReversed().map(({ texto }) => texto);
  const carrinho = comOPedido(dados, pedido);
  const pergunta = porInteiro(palavrasDe(mensagem));
  const dela = anteriores.toReversed().flatMap(({ minha, texto }) => (minha ? [] : [texto]));
  const sabe: Omit<Sabe, 'contas'> = {
    dados,
    pedido,
    achar,
    nomear,
    nomesDela: nomear(pergunta),
    raizesDosNomes,
    conta: {
      falados: [],
      perguntados: [mensagem, ...antes].map(mencoesEm).find(({ length }) => length > 0) ?? [],
      total: carrinho.reduce((soma, { produto, quantidade }) => soma + centavosDe(produto) * quantidade, 0),
      provados: [],
    },
    escritos,
    passagens: [...passagens, ...jaDito],
    agendas,
    valoresEscritos: new Set(valoresEm(daLoja)),
    escreve: (termo) => {
      const ditas = conteudo(termo.split(' '));
      return (
        ditas.length > 0 &&
        escritos.some(({ nega, raizes }) => !nega && ditas.every((uma) => raizes.has(uma)))
      );
    },
    tarifas,
    tarifasDela:
      [pergunta, ...dela.map((texto) => porInteiro(palavrasDe(texto)))]
        .map((palavras) => tarifasDali(palavras, tarifas))
        .find((dali) => dali !== null) ?? null,
    pergunta,
    numerosDela: new Set(numerosDe(pergunta).values()),
    agendaDela: agendaDela(pergunta),
    perguntou: new Set([...atos.map(({ ato }) => ato), ...(DE_ENTREGA.test(mensagem) ? ['entrega'] : [])]),
    carrinho,
    cita: frases.some((frase) =>
      frase.some(({ marcas }) =>
        marcas.some(
          ({ papel, solta, palavras }) =>
            papel === 'coisa' && !solta && achar(palavras.join(' '), []).length > 0,
        ),
      ),
    ),
    alega: new Set(frases.flatMap((frase) => frase.map(({ ato }) => ato))),
  };
  return { ...sabe, contas: conferirContas(frases, sabe) };
}

const valoresEm = (frases: readonly Frase[]): number[] =>
  frases
    .flat()
    .flatMap(({ marcas }) =>
      marcas.flatMap(({ papel, palavras }) => (papel === 'valor' ? (emCentavos(palavras) ?? []) : [])),
    );

function comOPedido({ catalogo, carrinho }: AiConversationInput, pedido: AiReading | null): Sabe['carrinho'] {
  const linhas = new Map(carrinho.map(({ nome, quantidade }) => [nome, quantidade]));
  for (const { termo, quantidade } of pedido?.itens ?? [])
    linhas.set(termo, (linhas.get(termo) ?? 0) + quantidade);
  return catalogo.flatMap((produto) => {
    const quantidade = linhas.get(produto.nome);
    return quantidade ? [{ produto, quantidade }] : [];
  });
}
