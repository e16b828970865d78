import { lerConversa } from '../../lingua/lerConversa.ts';
import { separarPalavras } from '../../lingua/marcador/palavras.ts';
import { abrirPalavrasDaLoja } from '../../lingua/marcador/palavrasDaLoja.ts';
import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { nomeiaATecnologia } from '../conferencia.ts';
import { abrirCoisas, nomeia } from './verdade/coisas.ts';
import { contatosConferem, semContatos } from './verdade/contatos.ts';
import { escritoEm } from './verdade/escrito.ts';
import { diasEm, lerExpedientes } from './verdade/horas.ts';
import { ACABOU, NAO_HA, numerosConferem, PROVAS, type Sabe, tarifasConferem } from './verdade/provas.ts';
import { lerTarifas, type Tarifa } from './verdade/taxas.ts';
import { type Alegacao, type Frase, lerFrases } from './verdade/trechos.ts';
import {
  centavosDe,
  emCentavos,
  type Lido,
  type Mencao,
  quantasEm,
  valorConfere,
} from './verdade/valores.ts';

/**
 * Whether a text of the model may be sent in the name of the shop. Each claim needs its proof: an amount the product
 * beside it or the cart, an hour or a contact the shop's own words, "anotei" the order that goes with it. What has none
 * does not leave, and the rules answer instead.
 */
export const ehVerdade = (texto: string, dados: AiConversationInput, pedido: AiReading | null): boolean =>
  texto.trim() !== '' && mentiraEm(texto, dados, pedido) === null;

/** Whether a text says that something stands in the order, or was put there. */
export const dizQueAnotou = (texto: string, { catalogo }: AiConversationInput): boolean =>
  lerFrases(texto, palavrasDa(catalogo)).some((frase) => frase.some(({ ato }) => ato === 'anota'));

/** Less likely than that is not looked after. */
const DUVIDA = 0.25;

/** The first thing wrong with a text; null when all of it can be vouched for. */
export function mentiraEm(
  texto: string,
  dados: AiConversationInput,
  pedido: AiReading | null,
): string | null {
  const { textosDaLoja, respostaDoRobo, linkDaVitrine, catalogo } = dados;
  if (nomeiaATecnologia(texto)) return 'tecnologia';
  if (!contatosConferem(texto, [...textosDaLoja, respostaDoRobo, linkDaVitrine])) return 'contato';
  const frases = lerFrases(semContatos(texto), palavrasDa(catalogo));
  const sabe = oQueSeSabe(dados, pedido, frases);
  for (const frase of frases) {
    const falta = oQueFaltaProvar(frase, sabe);
    if (falta) return falta;
  }
  return null;
}

/** Their amounts are none of goods. */
const COM_VALORES_SEUS = new Set<Alegacao>(['taxa', 'minimo', 'agrado', 'loja', 'contato']);
const OFERECE = new Set<Alegacao>(['pergunta', 'vende', 'anota', 'oferta', 'soma']);

function oQueFaltaProvar(frase: Frase, sabe: Sabe): string | null {
  const { conta } = sabe;
  const lidos = lerPedacos(frase, sabe);
  const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
  const negada = ACABOU.test(dita) || NAO_HA.test(dita) || frase.some(({ ato }) => ato === 'falta');
  for (const { papel, solta, palavras, trecho, mencao } of lidos) {
    if (papel !== 'coisa' || solta || !OFERECE.has(trecho.ato) || negada) continue;
    const termo = palavras.join(' ');
    if (!mencao?.produtos.length) {
      if (!sabe.escreve(termo)) return `não vende ${termo}`;
    } else if (mencao.produtos.every(({ esgotado }) => esgotado)) return `esgotado: ${termo}`;
  }
  const deEntrega =
    (/\b(?:taxa|frete|entrega|motoboy)\b/.test(dita) || sabe.perguntou.has('taxa')) &&
    tarifasConferem(frase, sabe) === true;
  for (const [i, { papel, palavras, trecho }] of lidos.entries()) {
    if (papel !== 'valor' || COM_VALORES_SEUS.has(trecho.ato)) continue;
    const centavos = emCentavos(palavras);
    if (centavos === undefined) continue;
    if (centavos === null || (!deEntrega && !valorConfere(lidos, i, centavos, conta)))
      return `valor ${palavras.join(' ')}: ${dita}`;
    conta.provados.push(centavos);
  }
  const achadas = lidos.flatMap(({ mencao }) => (mencao?.produtos.length ? mencao : []));
  for (const trecho of frase) {
    const ditas = lidos.flatMap((um) => (um.trecho === trecho && !um.solta ? (um.mencao ?? []) : []));
    const mencoes = lidos.flatMap((um) =>
      um.trecho === trecho && um.mencao?.produtos.length ? um.mencao : [],
    );
    if (!numerosConferem(trecho, sabe)) return `número: ${trecho.palavras.join(' ')}`;
    const acabou = mencoes.length > 0 && ACABOU.test(trecho.palavras.join(' '));
    for (const [ato, chance] of acabou ? [['falta', 1] as const] : trecho.chances)
      if (
        (ato === trecho.ato || chance >= DUVIDA) &&
        !PROVAS[ato as Alegacao]({ trecho, ditas, mencoes, daFrase: achadas, negada }, sabe)
      )
        return `${ato}: ${trecho.palavras.join(' ')}`;
  }
  if (achadas.length > 0) conta.falados = achadas;
  return null;
}

/** The pieces of a sentence, and which products each one means. "Os 2 pares de meia" counts them inside the name. */
function lerPedacos(frase: Frase, { achar, conta }: Sabe): Lido[] {
  let falados = (conta.falados.length > 0 ? conta.falados : conta.perguntados).flatMap(
    ({ produtos }) => produtos,
  );
  let quantas: number | null = null;
  return frase.flatMap((trecho) =>
    trecho.pedacos.map((pedaco): Lido => {
      const { papel, palavras } = pedaco;
      if (papel === 'quantia') quantas = quantasEm(palavras);
      if (papel !== 'coisa') return { ...pedaco, trecho };
      let produtos = achar(palavras.join(' '), falados);
      const numero = palavras.findIndex((uma) => /^(?:\d{1,2}|dois|duas|tres|quatro|cinco|seis)$/.test(uma));
      if (produtos.length === 0 && numero >= 0 && numero < 2) {
        quantas = quantasEm(palavras.slice(numero, numero + 1));
        produtos = achar(palavras.slice(numero + 1).join(' '), falados);
      }
      if (produtos.length > 0) falados = [...produtos];
      const mencao: Mencao = { produtos, quantas };
      quantas = null;
      return { ...pedaco, trecho, mencao };
    }),
  );
}

const palavrasDe = (texto: string): string[] => separarPalavras(texto).map(({ normal }) => normal);
const palavrasDa = (catalogo: AiConversationInput['catalogo']) =>
  abrirPalavrasDaLoja(catalogo.map(({ nome }) => nome));

function oQueSeSabe(dados: AiConversationInput, pedido: AiReading | null, frases: readonly Frase[]): Sabe {
  const { catalogo, mensagem, textosDaLoja, respostaDoRobo, anteriores } = dados;
  const loja = palavrasDa(catalogo);
  const achar = abrirCoisas(catalogo);
  const daLoja = [...textosDaLoja, respostaDoRobo].flatMap((texto) =>
    lerFrases(semContatos(texto), loja, true),
  );
  const escritos = daLoja.map((frase) => escritoEm(frase.flatMap(({ palavras }) => palavras)));
  const atos = lerConversa(mensagem, '', catalogo);
  const mencoesEm = (texto: string): Mencao[] =>
    lerConversa(texto, '', catalogo).flatMap(({ coisas }) =>
      coisas
        .filter(({ termo }) => nomeia(termo))
        .map(({ termo, quantia }) => ({ produtos: achar(termo, []), quantas: quantia?.valor ?? null })),
    );
  const antes = anteriores.toReversed().map(({ texto }) => texto);
  const tarifas: Tarifa[] = [];
  for (const frase of daLoja) {
    const deTaxa = frase.filter(({ ato }) => ato === 'taxa' || ato === 'entrega');
    if (deTaxa.length > 0) tarifas.push(...lerTarifas(deTaxa, tarifas));
  }
  const carrinho = comOPedido(dados, pedido);
  const pergunta = palavrasDe(mensagem);
  return {
    dados,
    pedido,
    achar,
    conta: {
      falados: [],
      perguntados: [mensagem, ...antes].map(mencoesEm).find(({ length }) => length > 0) ?? [],
      total: carrinho.reduce((soma, { produto, quantidade }) => soma + centavosDe(produto) * quantidade, 0),
      provados: [],
      tomadas: new Set(),
    },
    escritos,
    escreve: (termo) => {
      const ditas = escritoEm(termo.split(' ')).raizes;
      return (
        ditas.size > 0 &&
        escritos.some(({ nega, raizes }) => !nega && [...ditas].every((uma) => raizes.has(uma)))
      );
    },
    expedientes: daLoja.flatMap((frase) => lerExpedientes(frase.flatMap(({ palavras }) => palavras))),
    tarifas,
    pergunta,
    diasPerguntados: diasEm(pergunta),
    perguntou: new Set(atos.map(({ ato }) => ato)),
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

function comOPedido({ catalogo, carrinho }: AiConversationInput, pedido: AiReading | null): Sabe['carrinho'] {
  const linhas = new Map(carrinho.map(({ nome, quantidade }) => [nome, quantidade]));
  for (const { termo, quantidade } of pedido?.itens ?? [])
    linhas.set(termo, (linhas.get(termo) ?? 0) + quantidade);
  return catalogo.flatMap((produto) => {
    const quantidade = linhas.get(produto.nome);
    return quantidade ? [{ produto, quantidade }] : [];
  });
}
