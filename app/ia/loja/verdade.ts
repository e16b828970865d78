import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { nomeiaATecnologia } from '../conferencia.ts';
import { valoresNoTexto } from '../dinheiro.ts';
import { contatosConferem, semContatos } from './verdade/contatos.ts';
import { diasConferem, expedientes, horasDe } from './verdade/horas.ts';
import { type Frase, lerFrases, oQueAfirma } from './verdade/leitura.ts';
import { conhecida, type Mencao, mencoes } from './verdade/produtos.ts';
import { daDeGraca, dizQueAnotou, ofereceOQueNaoHa, prometeOQueNaoFaz } from './verdade/promessas.ts';
import { numerosDa, valoresConferem } from './verdade/valores.ts';

/**
 * Whether a text of the model may be sent in the name of the shop. Each claim needs its proof: an amount the product
 * beside it or the cart, an hour or a contact the shop's own words, "anotei" the order that goes with it. What has none
 * does not leave, and the rules answer instead.
 */
export function ehVerdade(texto: string, dados: AiConversationInput, pedido: AiReading | null): boolean {
  return texto.trim() !== '' && mentiraEm(texto, dados, pedido) === null;
}

const ACABOU = /\b(?:acab(?:ou|aram|ando)|falta|esgotad[oa]s?|nao|indisponivel|sem)\b/;

/** The first thing wrong with a text; null when all of it can be vouched for. */
export function mentiraEm(
  texto: string,
  dados: AiConversationInput,
  pedido: AiReading | null,
): string | null {
  const { catalogo, loja, mensagem, anteriores, respostaDoRobo, linkDaVitrine, textosDaLoja } = dados;
  const nossos = [...textosDaLoja, respostaDoRobo, linkDaVitrine];
  if (nomeiaATecnologia(texto)) return 'tecnologia';
  if (!contatosConferem(texto, nossos)) return 'contato';

  const frases = lerFrases(semContatos(texto));
  const perguntas = lerFrases(mensagem);
  const daLoja = [...textosDaLoja, respostaDoRobo].map(semContatos).flatMap(lerFrases);
  const escritas = daLoja.map((frase) => frase.texto);
  const expediente = expedientes(escritas);
  const horas = new Set(escritas.flatMap((uma) => [...horasDe(uma)]));

  const contas = [...frases, ...perguntas].flatMap((frase) => numerosDa(frase, catalogo).contagens);
  const carrinho = comOPedido(dados, pedido);
  // The robot's menu has numbers of its own.
  const valoresDaLoja = [
    ...valoresNoTexto(respostaDoRobo),
    ...textosDaLoja
      .map(semContatos)
      .flatMap(lerFrases)
      .flatMap((frase) => numerosDa(frase, catalogo).valores.map(({ centavos }) => centavos)),
  ];
  const sabe = {
    catalogo,
    quantas: new Set([1, ...contas.filter((quantas) => quantas >= 1 && quantas <= 10)]),
    total: carrinho.reduce(
      (soma, { nome, quantidade }) =>
        soma + quantidade * Math.round((catalogo.find((um) => um.nome === nome)?.preco ?? 0) * 100),
      0,
    ),
    daLoja: new Set([...valoresDaLoja, Math.round((loja?.pedido_minimo ?? 0) * 100)].filter(Boolean)),
    deEntrega: perguntas.some((uma) => /\b(?:entreg\w*|frete|taxa|minimo)\b/.test(uma.texto)),
  };
  const antes = [mensagem, ...anteriores.map((uma) => uma.texto).reverse(), respostaDoRobo];
  let assunto: readonly Mencao[] =
    antes
      .map((uma) => lerFrases(uma).flatMap(({ palavras }) => mencoes(catalogo, palavras)))
      .find((achadas) => achadas.length > 0) ?? [];
  const perguntado = assunto;

  for (const escrita of frases) {
    const dito = valoresConferem(escrita, { ...sabe, assunto, perguntado });
    if (!dito.certo) return 'valor';
    assunto = dito.assunto;
    const frase = oQueAfirma(escrita);
    if (!frase) continue;
    const citadas = mencoes(catalogo, frase.palavras);

    if (prometeOQueNaoFaz(frase.texto)) return 'promessa';
    const gratisDaLoja =
      escritas.some((uma) => uma.includes('gratis') && temNumeroDe(uma, frase.texto)) &&
      soNumerosDe(escritas, frase.texto);
    if (daDeGraca(frase.texto) && !gratisDaLoja) return 'de graça';
    if (!promocoesConferem(frase, citadas, assunto)) return 'promoção';
    if (
      ofereceOQueNaoHa(frase.texto, loja) &&
      !escritas.some((uma) => uma.includes('pix') && frase.texto.includes('pix'))
    )
      return 'serviço';
    if (![...horasDe(frase.texto)].every((hora) => horas.has(hora))) return 'hora';
    if (!diasConferem(frase.texto, expediente)) return 'dia';
    if (!ruasConferem(frase.texto, escritas)) return 'rua';
    if (!doCarrinho(frase, citadas, carrinho, dados, pedido)) return 'carrinho';
    if (citadas.some(esgotada) && !ACABOU.test(frase.texto)) return 'esgotado';
    // "Picanha 60 kg" tells a price.
    const pesos = citadas.length > 0 ? (frase.texto.match(/(?<![\d,])\d+(?:,\d)?kg\b/g) ?? []) : [];
    if (
      !pesos.every(
        (peso) => conhecida(catalogo, peso) || perguntas.some(({ palavras }) => palavras.includes(peso)),
      )
    )
      return 'peso';
    if (inventaProduto(frase, dados)) return 'produto';
  }
  const negou = frases.some((frase) => ACABOU.test(frase.texto));
  if (
    perguntado.length > 0 &&
    perguntado.every(esgotada) &&
    !negou &&
    frases.some(({ texto }) => /^(?:ainda )?(?:tem|temos|esta|ta|sim|claro)\b/.test(texto))
  )
    return 'esgotado';
  return null;
}

/** "As duas estão em promoção" speaks of all, "a long neck em promoção por…" of the last one named. */
function promocoesConferem(
  { palavras, texto }: Frase,
  citadas: readonly Mencao[],
  assunto: readonly Mencao[],
): boolean {
  const onde = palavras.indexOf('promocao');
  if (!/\b(?:em|na) promocao\b/.test(texto) || /\bnao\b/.test(texto)) return true;
  const antes = /\bestao\b/.test(texto) ? [] : citadas.filter(({ lugar }) => lugar < onde).slice(-1);
  const destas = [antes, citadas, assunto].find((umas) => umas.length > 0) ?? [];
  return destas.every(({ produtos }) => produtos.some(({ em_promocao }) => em_promocao));
}

const esgotada = ({ produtos, prateleira }: Mencao): boolean =>
  !prateleira && produtos.every(({ esgotado }) => esgotado);

const numeros = (texto: string): string[] => texto.match(/\d+/g) ?? [];
const temNumeroDe = (daLoja: string, dita: string): boolean =>
  numeros(dita).some((numero) => numero !== '00' && numeros(daLoja).includes(numero));
const soNumerosDe = (escritas: readonly string[], dita: string): boolean =>
  numeros(dita).every((numero) => numero === '00' || escritas.some((uma) => numeros(uma).includes(numero)));

function comOPedido({ carrinho }: AiConversationInput, pedido: AiReading | null) {
  const linhas = new Map(carrinho.map(({ nome, quantidade }) => [nome, quantidade]));
  for (const { termo, quantidade } of pedido?.itens ?? [])
    linhas.set(termo, (linhas.get(termo) ?? 0) + quantidade);
  return [...linhas].map(([nome, quantidade]) => ({ nome, quantidade }));
}

const FALA_DO_CARRINHO = /\b(?:por enquanto|ate agora|voce tem|ate aqui|carrinho|seu pedido|total)\b/;

/** What a sentence says to be in the cart is there, as many times. */
function doCarrinho(
  { palavras, texto }: Frase,
  citadas: readonly Mencao[],
  carrinho: readonly { nome: string; quantidade: number }[],
  { carrinho: deAntes }: AiConversationInput,
  pedido: AiReading | null,
): boolean {
  const anotou = dizQueAnotou(texto);
  if (/\bvazio\b/.test(texto)) return carrinho.length === 0;
  if (!anotou && (carrinho.length === 0 || !FALA_DO_CARRINHO.test(texto))) return true;
  if (carrinho.length === 0 || (anotou && !pedido && /\bmais \d/.test(texto))) return false;
  if (citadas.length === 0) return !anotou || pedido !== null || deAntes.length > 0;
  const ha = [
    ...carrinho,
    ...(pedido?.itens ?? []).map(({ termo, quantidade }) => ({ nome: termo, quantidade })),
  ];
  return citadas.every(({ produtos, lugar }) => {
    const quantas = palavras
      .slice(Math.max(0, lugar - 3), lugar)
      .findLast((palavra) => /^\d{1,2}x?$/.test(palavra));
    return ha.some(
      ({ nome, quantidade }) =>
        produtos.some((produto) => produto.nome === nome) &&
        (!quantas || Number.parseInt(quantas, 10) === quantidade),
    );
  });
}

/** A street is written as the shop writes it, with its number. */
function ruasConferem(texto: string, escritas: readonly string[]): boolean {
  return [
    ...texto.matchAll(
      /\b(?:rua|av|avenida|travessa|alameda|rodovia|estrada) (?:d[aeo]s? )?(\S+)(?: [^,]+)?(?: ,)?(?: n| numero)? ?(\d+)?/g,
    ),
  ].every(([, nome = '', numero = '']) =>
    escritas.some((uma) => uma.split(' ').includes(nome) && uma.split(' ').includes(numero || nome)),
  );
}

const TEMOS =
  /^(?:(?:sim|oi|ola|claro|opa|hoje|a gente|so|la|ainda|aqui|que tal|e) (?:, )?)*(?:temos|tem|trabalhamos com|sugiro|leva|vem(?= com| \d))\b(.*)$/;
/** Where a list has ended and something else is told. */
const DIZ_OUTRA_COISA =
  /\b(?:eh|esta|estao|ta|sai|saem|fica|ficam|custa|custam|quer|combina\w*|resolve\w*|vao|cai|caem|so|voce|deixou|compensa|dar|da pra|se|reais|olh\w+|confira|veja)\b|r\$|^\d+$/;
/** Words that name nothing, and those that praise. */
const NAO_SAO_PRODUTOS =
  /^(?:\w|kg|sim|mais|tudo|todos?|todas?|cada|d[aeo]s?|e|[ao]s?|uma?s?|com|sem|por|para|pra|em|n[ao]s?|que|so|tambem|ainda|muito|bem|aqui|hoje|loja|link|site|opcoes|tipos|sabores|tamanhos|coisas?|ambos|ess[ae]s?|isso|partir|normal|noss[ao]s?|dia|r\$|[\d,]+|vari[ao]s|muit[ao]s|bastante|outr[ao]s|bo[ma]s?|boas|natural|garrafas?|latas?|pacotes?|caixas?|sacos?|potes?|avuls[ao]s?|\w+inh[ao]s?|(?:delicios|famos|gostos|otim|fresc|gelad|quent)\w+)$/;

/** In a list of what the shop has, each piece begins with something of it. Sizes too are those of its products. */
function inventaProduto({ texto }: Frase, { catalogo, mensagem }: AiConversationInput): boolean {
  const [, lista = ''] = TEMOS.exec(texto) ?? [];
  if (!lista || /\b(?:nao|alguem|nada)\b/.test(texto)) return false;
  const tamanhos = lista.match(/\b\d+(?:,\d+)?(?:ml|l|kg|g)\b/g) ?? [];
  if (!tamanhos.every((tamanho) => conhecida(catalogo, tamanho))) return true;
  // "Tem coca zero?" is no yes for a coke.
  const pedidas = new Set(lerFrases(mensagem).flatMap(({ palavras }) => palavras));
  const [primeiro = ''] = lista.split(/ , | e | ou | por | r\$ /);
  const naoHa = (palavra: string) => !NAO_SAO_PRODUTOS.test(palavra) && !conhecida(catalogo, palavra);
  if (
    primeiro
      .trim()
      .split(' ')
      .some((palavra) => palavra && pedidas.has(palavra) && naoHa(palavra))
  )
    return true;
  return lista.split(/ , | e | ou /).some((pedaco) => {
    const [antesDoPreco = ''] = pedaco.trim().split(/ (?:por|a|na|no|da|pra|para) /);
    const primeira = antesDoPreco.split(' ').find((palavra) => palavra && !NAO_SAO_PRODUTOS.test(palavra));
    return primeira !== undefined && !DIZ_OUTRA_COISA.test(antesDoPreco) && !conhecida(catalogo, primeira);
  });
}
