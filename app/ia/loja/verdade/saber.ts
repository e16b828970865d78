import { emCentavos } from '../../../lingua/dinheiro.ts';
import { lerConversa } from '../../../lingua/lerConversa.ts';
import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { abrirPalavrasDaLoja, type PalavrasDaLoja } from '../../../lingua/marcador/palavrasDaLoja.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { AiReading } from '../../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { type Achar, abrirCoisas, contadas, nomeia } from './coisas.ts';
import { semContatos } from './contatos.ts';
import { conteudo, type Escrito, escritosEm, numerosDe } from './escrito.ts';
import { diasEm, type Expediente, lerExpedientes } from './horas.ts';
import { lerTarifas, type Tarifa } from './taxas.ts';
import { type Alegacao, type Frase, lerFrases } from './trechos.ts';
import { type Conta, centavosDe, type Mencao } from './valores.ts';

/** All that a claim can be held against. */
export interface Sabe {
  dados: AiConversationInput;
  pedido: AiReading | null;
  achar: Achar;
  conta: Conta;
  /** The sentences that the shop itself has written. */
  escritos: readonly Escrito[];
  /** The amounts in them, in cents. */
  valoresEscritos: ReadonlySet<number>;
  /** Whether an amount is the only one of a text that says all else of these words too: the price of a course. */
  valorUnico(centavos: number, palavras: readonly string[]): boolean;
  /** Whether they name something, flavours and dishes that are not sold one by one. */
  escreve(termo: string): boolean;
  expedientes: readonly Expediente[];
  tarifas: readonly Tarifa[];
  /** Her message, and what it does. */
  pergunta: readonly string[];
  perguntou: ReadonlySet<string>;
  numerosDela: ReadonlySet<string>;
  diasPerguntados: readonly number[];
  /** As it is once the robot has done what goes with the answer. */
  carrinho: readonly { produto: BotCatalogItem; quantidade: number }[];
  /** The answer names something that the shop has. */
  cita: boolean;
  /** What the whole answer claims. */
  alega: ReadonlySet<Alegacao>;
}

/** Weak, so that the words of a catalogue leave with it. */
const catalogos = new WeakMap<AiConversationInput['catalogo'], { palavras: PalavrasDaLoja; achar: Achar }>();

function abrirCatalogo(catalogo: AiConversationInput['catalogo']) {
  const aberto = catalogos.get(catalogo) ?? {
    palavras: abrirPalavrasDaLoja(catalogo.map(({ nome }) => nome)),
    achar: abrirCoisas(catalogo),
  };
  catalogos.set(catalogo, aberto);
  return aberto;
}

/** What an answer claims, read with the shop's names at hand. */
export const lerResposta = (texto: string, { catalogo }: AiConversationInput): Frase[] =>
  lerFrases(semContatos(texto), abrirCatalogo(catalogo).palavras);

export const DE_ENTREGA = /entreg|frete|taxa|motoboy|delivery|envi[ao]|desloca/i;

const palavrasDe = (texto: string): string[] => separarPalavras(texto).map(({ normal }) => normal);
const daFrase = (frase: Frase): string[] => frase.flatMap(({ palavras }) => palavras);

/** All that the words of an answer can be held against: the shop, her message, and the cart with what is ordered now. */
export function oQueSeSabe(
  dados: AiConversationInput,
  pedido: AiReading | null,
  frases: readonly Frase[],
): Sabe {
  const { catalogo, mensagem, textosDaLoja, anteriores } = dados;
  const { palavras: loja, achar } = abrirCatalogo(catalogo);
  const textos = textosDaLoja.map((texto) => lerFrases(semContatos(texto), loja, true));
  const daLoja = textos.flat();
  const escritos = textosDaLoja.flatMap((texto, qual) => {
    // What a text is about stands over it, and belongs to each of its sentences.
    const titulo = texto.includes('\n') ? palavrasDe(texto.split('\n')[0] ?? '') : [];
    return (textos[qual] ?? []).flatMap((frase) => escritosEm(daFrase(frase), { titulo, texto: qual }));
  });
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
  const antes = anteriores.toReversed().map(({ texto }) => texto);
  const tarifas: Tarifa[] = [];
  // "R$ 7,00, a partir de R$ 30,00 em compras": below that nobody can order.
  const semOMinimo = (tarifa: Tarifa): Tarifa =>
    tarifa.caso?.acima && tarifa.caso.quanto === dados.loja?.pedido_minimo
      ? { ...tarifa, caso: null }
      : tarifa;
  for (const texto of textosDaLoja.filter((um) => DE_ENTREGA.test(um)))
    for (const frase of lerFrases(semContatos(texto), loja, true))
      if (!daFrase(frase).includes('minimo')) tarifas.push(...lerTarifas(frase, tarifas).map(semOMinimo));
  const carrinho = comOPedido(dados, pedido);
  const pergunta = palavrasDe(mensagem);
  return {
    dados,
    pedido,
    achar,
    conta: {
      achar,
      falados: [],
      perguntados: [mensagem, ...antes].map(mencoesEm).find(({ length }) => length > 0) ?? [],
      total: carrinho.reduce((soma, { produto, quantidade }) => soma + centavosDe(produto) * quantidade, 0),
      provados: [],
      tomadas: new Set(),
    },
    escritos,
    valoresEscritos: new Set(valoresEm(daLoja)),
    valorUnico: (centavos, ditas) =>
      textos.some((frases) => {
        const valores = valoresEm(frases);
        const raizes = new Set(conteudo(frases.flatMap(daFrase)));
        return (
          valores.length === 1 && valores[0] === centavos && conteudo(ditas).every((uma) => raizes.has(uma))
        );
      }),
    escreve: (termo) => {
      const ditas = conteudo(termo.split(' '));
      return (
        ditas.length > 0 &&
        escritos.some(({ nega, raizes }) => !nega && ditas.every((uma) => raizes.has(uma)))
      );
    },
    expedientes: daLoja.flatMap((frase) => lerExpedientes(daFrase(frase))),
    tarifas,
    pergunta,
    numerosDela: new Set(numerosDe(pergunta).values()),
    diasPerguntados: diasEm(pergunta),
    perguntou: new Set([...atos.map(({ ato }) => ato), ...(DE_ENTREGA.test(mensagem) ? ['entrega'] : [])]),
    carrinho,
    cita: frases.some((frase) =>
      frase.some(({ pedacos }) =>
        pedacos.some(
          ({ papel, solta, palavras }) =>
            papel === 'coisa' && !solta && achar(palavras.join(' '), []).length > 0,
        ),
      ),
    ),
    alega: new Set(frases.flatMap((frase) => frase.map(({ ato }) => ato))),
  };
}

const valoresEm = (frases: readonly Frase[]): number[] =>
  frases
    .flat()
    .flatMap(({ pedacos }) =>
      pedacos.flatMap(({ papel, palavras }) => (papel === 'valor' ? (emCentavos(palavras) ?? []) : [])),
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
