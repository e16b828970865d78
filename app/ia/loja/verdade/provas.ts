import { classeDe } from '../../../lingua/marcador/classes.ts';
import type { AiReading } from '../../../whatsapp/atendente/ia/tipos.ts';
import { simplificar } from '../../../whatsapp/frases.ts';
import type { BotCatalogItem } from '../../../whatsapp/produtos/tipos.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import type { Achar } from './coisas.ts';
import { conteudo, dizOMesmo, type Escrito, numerosDe } from './escrito.ts';
import { type Expediente, expedienteConfere, lerExpedientes } from './horas.ts';
import { casosDe, lerTarifas, negaQueEhDeGraca, type Tarifa, tarifaConfere, temOCaso } from './taxas.ts';
import type { Alegacao, Trecho } from './trechos.ts';
import { type Conta, DE_TODOS, emCentavos, juntar, type Mencao } from './valores.ts';

/** All that a claim can be held against. */
export interface Sabe {
  dados: AiConversationInput;
  pedido: AiReading | null;
  achar: Achar;
  conta: Conta;
  /** The sentences that the shop itself has written. */
  escritos: readonly Escrito[];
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

interface Dito {
  trecho: Trecho;
  mencoes: readonly Mencao[];
  /** With those that the shop does not have. */
  ditas: readonly Mencao[];
  /** Of the whole sentence. */
  daFrase: readonly Mencao[];
  /** Its sentence says that something ran out or is not sold. */
  negada: boolean;
}

type Prova = (dito: Dito, sabe: Sabe) => boolean;

const diz = ({ palavras }: Trecho, forma: RegExp): boolean => forma.test(palavras.join(' '));
const NEGA = /\b(?:nao|nem|sem|nunca)\b/;

const acabou = ({ produtos }: Mencao): boolean =>
  produtos.length > 0 && produtos.every(({ esgotado }) => esgotado);
const falados = ({ mencoes, daFrase }: Dito, { conta }: Sabe): readonly Mencao[] =>
  [mencoes, daFrase, conta.falados, conta.perguntados].find((umas) => umas.length > 0) ?? [];

export const ACABOU = /\b(?:acab(?:ou|aram)(?! de\b)|em falta|esgot\w+|indisponiv\w+)\b/;
export const NAO_HA = /\bnao (?:tem|temos|ha|tenho|trabalhamos|vendemos)\b/;

/** Numbers that nobody marked as a count or as money are hers, the shop's or a product's. */
export function numerosConferem(
  { ato, palavras, pedacos }: Trecho,
  { numerosDela, perguntou, escritos, dados }: Sabe,
): boolean {
  // Asked how long it takes, "uns 20 minutinhos" is no recipe.
  if (PROVADOS_COM_NUMEROS.has(ato) || (ato === 'dica' && !DE_ESPERA.some((um) => perguntou.has(um))))
    return true;
  const marcados = new Set(
    pedacos.filter(({ solta }) => !solta).flatMap(({ lugar, palavras }) => palavras.map((_, i) => lugar + i)),
  );
  return [...numerosDe(palavras)].every(
    ([lugar, numero]) =>
      marcados.has(lugar) ||
      // Of age.
      numero === '18ano' ||
      numerosDela.has(numero) ||
      escritos.some(({ raizes }) => raizes.has(numero)) ||
      dados.catalogo.some(({ nome }) => nome.includes(numero.replace(/\D+$/, ''))),
  );
}

const PROVADOS_COM_NUMEROS = new Set<Alegacao>(['horario', 'taxa', 'minimo']);
const DE_ESPERA = ['demora', 'taxa', 'status', 'horario', 'atende'];

const NOMES = new Set(
  'lugar aparelho loja obra roupa remedio papel nome marca ingrediente limpeza animal comida bebida'.split(
    ' ',
  ),
);
const GENERICOS =
  /^(?:sobremesa|doce|docinho|salgad\w+|comida|lanche|bebida|refeicao|opcao|opcoes|pedida|compra|presente|presentao|folha|unidade|quentinh\w+|festa|carrinho|sacol\w+|pedido)s?$/;

/** Beside goods and prices no other thing is promised: "tem sim, com espaço kids e wi-fi". */
export function soFalaDoQueHa({ ato, palavras, pedacos }: Trecho, sabe: Sabe): boolean {
  if (!DE_COISAS.has(ato)) return true;
  const marcados = new Set(pedacos.flatMap(({ lugar, palavras }) => palavras.map((_, i) => lugar + i)));
  return palavras.every(
    (uma, i) =>
      marcados.has(i) ||
      !NOMES.has(classeDe(uma)) ||
      GENERICOS.test(uma) ||
      conteudo([uma]).length === 0 ||
      sabe.pergunta.includes(uma) ||
      sabe.escreve(uma),
  );
}
const DE_COISAS = new Set<Alegacao>(['vende', 'oferta', 'soma', 'anota']);

/** Their amounts are none of goods. */
export const COM_VALORES_SEUS = new Set<Alegacao>(['taxa', 'minimo', 'agrado', 'loja', 'contato']);

/** By the shop's own texts, or by what the names of the goods tell. */
const escrito: Prova = (dito, sabe) => {
  const nomes = falados(dito, sabe).flatMap(({ produtos }) =>
    produtos.map(
      ({ nome, categoria, em_promocao }) => `${nome} ${categoria} ${em_promocao ? 'promocao' : ''}`,
    ),
  );
  const deles = { raizes: new Set(conteudo(simplificar(nomes.join(' ')).split(' '))), nega: false };
  const { ato, palavras, pedacos } = dito.trecho;
  // Amounts of goods are proven by themselves.
  const valores = COM_VALORES_SEUS.has(ato) ? [] : pedacos.filter(({ papel }) => papel === 'valor');
  const ditas = palavras.filter(
    (_, i) => !valores.some(({ lugar, palavras }) => lugar <= i && i < lugar + palavras.length),
  );
  return dizOMesmo(ditas, sabe.escritos) || dizOMesmo(ditas, [deles]);
};

/** Null where nothing is said of what a delivery costs. */
export function tarifasConferem(
  frase: readonly Trecho[],
  { conta, tarifas, pergunta }: Sabe,
): boolean | null {
  const ditas = lerTarifas(frase, tarifas);
  if (ditas.length === 0) {
    const casos = casosDe(frase);
    return casos.length > 0 ? casos.every((um) => temOCaso(um, tarifas)) : null;
  }
  const perguntados = tarifas
    .flatMap(({ lugares }) => lugares)
    .filter((um) => pergunta.join(' ').includes(um));
  const soma = conta.total || conta.provados.at(-1) || 0;
  return ditas.every((uma) => tarifaConfere(uma, { daLoja: tarifas, perguntados, soma }));
}

const livre: Prova = () => true;

/** Nobody has to prove these. */
export const SEM_ALEGACAO = new Set<Alegacao>(['gentil', 'pergunta', 'naosei', 'como', 'dica']);

export const PROVAS: Record<Alegacao, Prova> = {
  gentil: livre,
  pergunta: livre,
  naosei: livre,
  como: livre,
  dica: livre,

  // A yes says what she has asked, unless it is said in full.
  sim: (_, { perguntou, conta, alega }) => {
    if (conta.perguntados.length > 0 && conta.perguntados.every(acabou)) return false;
    if (perguntou.has('promocao')) return alega.has('oferta');
    const inteiro = [...alega].some((um) => um !== 'sim' && !SEM_ALEGACAO.has(um));
    return inteiro || !['duvida', 'taxa'].some((um) => perguntou.has(um));
  },

  vende: (dito, sabe) => {
    const quais = falados(dito, sabe);
    if (dito.negada && quais.every((uma) => uma.produtos.length === 0 || acabou(uma))) return true;
    return quais.length === 0 || sabe.cita || quais.some((uma) => uma.produtos.length > 0 && !acabou(uma));
  },

  falta: (dito, sabe) => {
    const [primeira] = juntar(dito.ditas.length > 0 ? dito.ditas : falados(dito, sabe));
    return !primeira || primeira.produtos.length === 0 || acabou(primeira);
  },

  oferta: (dito, sabe) => {
    const { palavras } = dito.trecho;
    const onde = palavras.findIndex((uma) => /^(?:promoca?o\w*|ofertas?)$/.test(uma));
    const emOferta = ({ produtos }: Mencao) => produtos.some(({ em_promocao }) => em_promocao);
    if (DE_TODOS.test(palavras.join(' ')))
      return falados({ ...dito, mencoes: dito.daFrase }, sabe).every(emOferta);
    const antes = dito.mencoes.findLast(({ lugar }) => lugar < onde);
    const quais = antes ? [antes] : falados(dito, sabe);
    const nega = palavras.slice(antes?.lugar ?? 0, onde).some((uma) => /^(?:nao|nem)$/.test(uma));
    // "A de 18L está em promoção; a de 3,6L não."
    const fora = dito.mencoes.filter(
      ({ lugar }) => lugar > onde && palavras.slice(lugar, lugar + 5).includes('nao'),
    );
    return (
      quais.length > 0 &&
      quais.filter((uma) => !fora.includes(uma)).every((uma) => emOferta(uma) !== nega) &&
      !fora.some(emOferta)
    );
  },

  soma: livre,
  agrado: escrito,

  anota: ({ trecho, mencoes }, { carrinho, pedido }) => {
    if (diz(trecho, /\bvazi[oa]\b/)) return carrinho.length === 0;
    return (
      carrinho.length > 0 &&
      mencoes.every(({ produtos, quantas }) =>
        carrinho.some(({ produto, quantidade }) => {
          const agora = pedido?.itens.find(({ termo }) => termo === produto.nome)?.quantidade;
          return (
            produtos.includes(produto) && (quantas === null || quantas === quantidade || quantas === agora)
          );
        }),
      )
    );
  },

  // The model does nothing of it, and the robot tells what it has done itself.
  promete: () => false,

  fato: escrito,

  horario: ({ trecho: { palavras } }, { expedientes, diasPerguntados }) => {
    const ditos = lerExpedientes(palavras);
    if (/\b(?:24|sempre|toda hora)\b/.test(palavras.join(' '))) return false;
    return expedientes.length > 0 && ditos.every((um) => expedienteConfere(um, expedientes, diasPerguntados));
  },

  prazo: escrito,

  taxa: (dito, sabe) =>
    tarifasConferem([dito.trecho], sabe) ??
    (negaQueEhDeGraca(dito.trecho.palavras)
      ? sabe.tarifas.some(({ centavos }) => centavos > 0)
      : escrito(dito, sabe)),

  minimo: ({ trecho }, { dados, conta }) => {
    const minimo = Math.round((dados.loja?.pedido_minimo ?? 0) * 100);
    const valores = trecho.pedacos.flatMap(({ papel, palavras }) =>
      papel === 'valor' ? (emCentavos(palavras) ?? null) : [],
    );
    if (valores.length === 0) return minimo > 0 !== diz(trecho, NEGA);
    const soma = conta.total || conta.provados.at(-1) || 0;
    return valores.every((um) => um === minimo || (diz(trecho, /\bfalta/) && um === minimo - soma));
  },

  entrega: (dito, sabe) => {
    const { trecho } = dito;
    const { loja } = sabe.dados;
    if (!loja) return escrito(dito, sabe);
    if (diz(trecho, NEGA) || diz(trecho, /\bso (?:retir|busc)/)) return !loja.entrega || escrito(dito, sabe);
    if (diz(trecho, /\b(?:entreg\w+|levamos|leva|envi\w+|mand\w+)\b/) && !loja.entrega) return false;
    if (diz(trecho, /\b(?:retir\w+|busc\w+)\b/) && !loja.retirada) return false;
    const lugares = trecho.pedacos.filter(({ papel, solta }) => papel === 'coisa' && !solta);
    return lugares.every(
      ({ palavras }) => conteudo(palavras).length === 0 || sabe.escreve(palavras.join(' ')),
    );
  },

  paga: (dito, sabe) => {
    const { trecho } = dito;
    const { loja } = sabe.dados;
    if (
      !loja ||
      diz(trecho, /\b(?:vales?|alelo|sodexo|vr|va|boleto|cheque|crediario|fiado|ticket|convenio)\b/)
    )
      return escrito(dito, sabe);
    if (diz(trecho, /\bnao\b/)) return !loja.maquininha || !loja.pagamento_online;
    const pix = loja.pagamento_online || sabe.escreve('pix');
    return (
      (pix || !diz(trecho, /\bpix\b/)) &&
      (loja.maquininha || !diz(trecho, /\b(?:cartao|cartoes|maquin\w+|debito|credito)\b/))
    );
  },

  onde: escrito,
  // The contact itself was held against the shop's own, letter by letter.
  contato: (dito, sabe) =>
    !diz(dito.trecho, /\b(?:nome d[aeo]|fal[ae]r? com|titular|d[ao] \w+ \w+$)\b/) || escrito(dito, sabe),
  loja: (dito, sabe) => {
    const { trecho } = dito;
    if (diz(trecho, /\b(?:aceit\w+|pag\w+)\b.*\b(?:dinheiro|pix|cart\w+)\b/)) return PROVAS.paga(dito, sabe);
    return (escrito(dito, sabe) && !temExcecao(trecho, sabe)) || naoOferece(trecho, sabe);
  },
};

/** "Peça em promoção não tem troca": whoever speaks of a thing of hers may speak of one of those. */
function temExcecao({ palavras }: Trecho, { escritos, conta, pergunta }: Sabe): boolean {
  if (palavras.some((uma) => NEGA.test(uma))) return false;
  const dela =
    conta.perguntados.length > 0 || pergunta.some((uma) => /^(?:comprei|levei|veio|ganhei)$/.test(uma));
  const ditas = conteudo(palavras).filter((uma) => !/^\d/.test(uma));
  const emOferta = conta.perguntados.some(({ produtos }) => produtos.some(({ em_promocao }) => em_promocao));
  return escritos.some(
    ({ nega, raizes }) =>
      dela &&
      nega &&
      // "O serviço feito aqui tem garantia" says of what it speaks.
      ditas.findIndex((uma) => raizes.has(uma)) === 0 &&
      (emOferta || !raizes.has(conteudo(['promocao'])[0] ?? '')),
  );
}

/** What the shop writes of nowhere it does not do: "busca em casa não está entre os nossos serviços". */
const naoOferece = ({ palavras }: Trecho, { escritos }: Sabe): boolean =>
  /\bnao (?:\w+ )?(?:temos|tem|fazemos|faz|trabalhamos|oferecemos|vendemos|consertamos|esta entre)\b|\bnao (?:eh com a gente|faz parte)\b/.test(
    palavras.join(' '),
  ) &&
  !/\b(?:taxa|custo|minimo|multa|juros|limite|carencia|acrescimo|fila|problema)\b/.test(palavras.join(' ')) &&
  !escritos.some(({ nega, raizes }) => !nega && conteudo(palavras).some((uma) => raizes.has(uma)));
