import { frases, simplificar } from '../../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro, produtosParecidos } from '../cadastro.ts';
import type { Fala } from '../leitura/ler.ts';
import { PEDE } from '../leitura/verbos.ts';
import {
  afinarAsOpcoes,
  duvidaDe,
  preferenciasDaFrase,
  temPreferencia,
  umaDepoisDaOutra,
} from '../opcoes.ts';
import { comOsNomesDoCaixa, LIGACAO, marcaDoNome } from '../sons.ts';
import type { Carrinho, Confirmar, Duvida, EmOrdem, ItemDito, TillProduct } from '../tipos.ts';
import { fraseDoBalcao } from './balcao.ts';
import { depoisDe, dizQuantidade, dizQuantos, SEM_ARTIGO, soUmEspaco } from './inicio.ts';
import { lerProdutos } from './leitura.ts';

const ANTES = frases(
  'e, ai, agora, o, oh, ei, opa, entao, bom, olha, moca, moco, por favor, faz um favor, a, ah, eu, tambem, mais, so, pode, me, oi, ola, boa noite, boa tarde, bom dia',
);
const QUEM_PEDE =
  '(?:el[ea]s?|[oa] (?:cliente|fregues|freguesa|rapaz|moco|moca|menino|menina|senhor|senhora|mulher|homem)) (?:quer|queria|quis|vai querer|vai levar|vai de|vai ser|pediu|pede)(?! (?:saber|ver|falar|pagar|fechar|trocar|devolver|que|a conta)\\b)|(?!quem |que |nao |voce |se )(?:[oa] )?[a-z]+(?: [a-z]+)? (?:vai querer|vai levar|quer(?= (?:\\d|uma? )))';
const VERBO = `(?:${PEDE}|${QUEM_PEDE})`;
const COMECA_PEDINDO = new RegExp(`^${VERBO} (.+)$`);
/** At the head of any part: "Coloca um gelo. Lança um carvão." */
const NA_CABECA = new RegExp(
  `(^|[,.;] |\\be )(?:(?:e|ai|agora|entao|mais|ah|o|oh) )*(?:${VERBO}|foi|foram|vai) (?=\\d|uma? |mei[oa] |[oa]s? |mais |outr[oa] |[a-z])`,
  'g',
);

export const comecaComPedido = (t: string): boolean => depoisDe(ANTES, COMECA_PEDINDO, t) !== null;

const PERGUNTA = /^(?:o )?(?:que|qual|quais|quant[oa]s?|quando|onde|como|quem|cade)\b/;
const DIZ_COMO_ESTA = /\b(?:ta|esta|tao|estao|saiu|sairam)\b/;
/** "Não quero mais a Skol" orders none; "não, quero a Skol" does. Only the phrase as heard still has the comma. */
const NAO_QUER =
  /\bn[ãa]o\s+(?:quer|precis|coloc|bot|p[õo]e|mand|adicion|acrescent|lan[çc]|pass|traz|peg|vai|me\s+(?:v[êe]|d[áa]))/i;
/** "Bota vinte skol pra gelar." */
const PRA_FAZER = /\b(?:pra|para) (?!levar|comer|beber|tomar)[a-z]{2,}(?:ar|er|ir)\b/;
const OFERECE = /\b(?:quer|querer|vai levar|aceita)\b.*\?$/i;
const CORRIGE = /^(?:nao|na verdade|alias|quer dizer)(?: e)? /;
const COMECA_CONTANDO = /^(?:(?:sao|foi|foram|uns|umas|tipo|so|mais|e|eh|ai) )*(?:\d|uma? |mei[oa] )/;

/**
 * "A Skol tá gelada?" buys none, and after "não, são quatro" nobody knows what is in the cart for it. What has a verb of
 * ordering is an order.
 */
export function naoPedeNada(dita: string, texto: string, catalogo: readonly TillProduct[]): boolean {
  if (NAO_QUER.test(texto) || OFERECE.test(texto) || PRA_FAZER.test(dita)) return true;
  if (comecaComPedido(dita)) return false;
  if (PERGUNTA.test(dita)) return true;
  const semCorrigir = dita.replace(CORRIGE, '');
  if (semCorrigir !== dita) return !comecaComPedido(semCorrigir);
  if (!dizQuantos(dita) && (texto.endsWith('?') || DIZ_COMO_ESTA.test(dita))) return true;
  return comecaFalando(dita, catalogo);
}

/** "Frita dois pastel": said to the kitchen. */
const MANDA_FAZER =
  /^(?:frita|corta|esquenta|assa|monta|embrulha|guarda|lava|limpa|busca|leva|entrega|prepara|confere|abre|fecha|liga|desliga)r? (?:\d|uma? |[oa]s? |ess[ea]s? )/;
const PACOTE =
  /^(?:latas?|latinhas?|garrafas?|sacos?|pacotes?|caixas?|caixinhas?|fardos?|cartelas?|doses?|porcao|porcoes|copos?|fatias?|pedacos?|tubos?|barras?|rolos?|galao|galoes|baldes?|macos?|folhas?|pares?)$/;

/** Who orders begins with a verb of ordering, a count or the thing itself; "meu irmão tomou duas" tells a story. */
function comecaFalando(dita: string, catalogo: readonly TillProduct[]): boolean {
  const [semAntes = dita] = ANTES.restos(dita);
  const inicio = semAntes || dita;
  if (MANDA_FAZER.test(inicio)) return true;
  if (COMECA_CONTANDO.test(inicio)) return false;
  // What stands before the first count has to name something, too.
  const [cabeca = ''] = inicio.replace(SEM_ARTIGO, '').split(/ (?=\d|uma? )/);
  const ditas = palavrasDe(cabeca);
  const conhece = (palavra: string) =>
    PACOTE.test(palavra) || produtosParecidos(palavra, catalogo).length > 0;
  const contaDepois = cabeca.length + 1 < inicio.length;
  return contaDepois
    ? ditas.some(
        (palavra) => palavra.length > 3 && !temPreferencia(preferenciasDaFrase(palavra)) && !conhece(palavra),
      )
    : !conhece(ditas[0] ?? '');
}

/** For whom it is and where it goes say nothing of what it is. */
const NAO_E_PRODUTO = [
  /\b(?:pra|pro|para) (?:eles?|elas?|mim|nos|gente|viagem|levar|o moco|a moca|o rapaz|o cliente|a cliente|o senhor|a senhora)\b/g,
  /\b(?:no|na|pro|pra|para o|para a|ao|dentro do|dentro da)(?: (?:meu|minha|seu|sua|o|a|esse|essa))? (?:carrinho|conta|pedido|venda|comanda)\b/g,
  /\b(?:pra|pro|para)(?: [ao])? (?:dona|seu|tia|tio|doutora?) [a-z]+/g,
  /\b(?:na|no|numa|num) (?:sacol[ao]|sacolinha|saco|balcao)\b/g,
  /\b(?:d?ess[ea]s?|d?est[ea]s?|d?aquel[ea]s?|d?aquil[oa])\b/g,
  /\ba parte\b/g,
  /\b(?:ai|ae|aqui|por favor|porfavor|pfv|faz favor|rapidinho|tambem|ah|tipo|ne|viu)\b/g,
];

const PARA_QUEM = /\b(?:pro|pra|para [oa]|para) ([a-z]+)\b/g;

/** Said of any drink. A flavour, a brand or a size never is: without it another product would be sold. */
const ENFEITES = /\b(?:(?:bem |estupidamente )?gelad[oa]s?|geladinh[oa]s?|trincando|sem gas|natural)\b/g;

/** Products for the cart. A guessed one is held for a yes, and between several somebody is asked. */
export function aVendaDaFrase(
  pedido: string,
  { texto, precos = [], naoLidos = [] }: Partial<Fala> & { texto: string },
  catalogo: readonly TillProduct[],
): Carrinho | Confirmar | Duvida | EmOrdem | null {
  const dita = fraseDoBalcao(pedido, catalogo);
  const simples = simplificar(dita);
  if (simples === '' || naoPedeNada(simples, texto, catalogo)) return null;
  // "Gelo a doze reais" tells a price.
  if (precos.length > 0 && !comecaComPedido(simples) && !COMECA_CONTANDO.test(simples)) return null;
  const limpa = NAO_E_PRODUTO.reduce(
    (frase, forma) => frase.replace(forma, ' '),
    dita.replace(NA_CABECA, '$1coloca '),
  ).replace(PARA_QUEM, (dito, quem: string) =>
    // "Areia pra gato" is a kind of it.
    produtosParecidos(quem, catalogo).length > 0 ? dito : ' ',
  );
  const lido = lerSemEnfeites(comOsNomesDoCaixa(soUmEspaco(limpa), catalogo), catalogo);

  const duvidas = lido.duvidas.map((duvida) => {
    const pelaVariante = afinarAsOpcoes(duvida.opcoes, duvida.termo);
    const peloPreco = pelaVariante.filter(({ preco }) => precos.includes(preco));
    const opcoes = peloPreco.length > 0 ? peloPreco : pelaVariante;
    return { ...duvida, todas: duvida.opcoes, opcoes, unica: opcoes.length === 1 ? opcoes[0] : undefined };
  });
  // Thanks and gossip sound like something that the shop has, too.
  if (!comecaComPedido(simples) && !dizQuantidade(simples) && duvidas.some(({ palpite }) => palpite))
    return null;
  const itens = [
    ...lido.itens.map(({ produto, nome, quantidade, pesado }) => ({
      ...{ id: produto, nome, quantidade },
      ...(pesado && { pesado }),
    })),
    ...duvidas.flatMap(({ unica, quantidade, pesado }) =>
      unica ? { id: unica.produto, nome: unica.nome, quantidade, ...(pesado && { pesado }) } : [],
    ),
  ];
  const abertas = duvidas.filter(({ unica }) => !unica);
  const duvida = umaDepoisDaOutra(
    abertas.map(({ termo, quantidade, pesado, opcoes, todas }) => {
      const duvida = { ...duvidaDe(termo, quantidade, opcoes, todas), ...(pesado && { pesado }) };
      return temOQueFoiDito(termo, opcoes) ? duvida : { ...duvida, quisDizer: true };
    }),
  );

  const faltam = [...lido.naoAchei, ...naoLidos];
  if (itens.length > 0) {
    const naoAchei = [...faltam, ...abertas.map(({ termo }) => termo)];
    const comando: Carrinho = { tipo: 'carrinho', itens, naoAchei, ...(duvida && { duvida }) };
    const palpites = duvidas.flatMap(({ unica, palpite }) => (unica && palpite ? unica : []));
    if (palpites.length === 0) return comando;
    const ehPalpite = ({ id }: ItemDito) => palpites.some(({ produto }) => produto === id);
    return comOPalpiteNoFim(
      { ...comando, itens: itens.filter((item) => !ehPalpite(item)) },
      itens.filter(ehPalpite),
      palpites.map(({ nome }) => marcaDoNome(nome)),
    );
  }
  return duvida && faltam.length > 0 ? { ...duvida, naoAchei: faltam } : duvida;
}

/** What was heard well does not wait for a yes to the rest. */
export function comOPalpiteNoFim(
  certo: Carrinho,
  palpites: ItemDito[],
  corrigiu: string[],
): Confirmar | EmOrdem {
  const { cobrar, ...semCobrar } = certo;
  const palpite: Carrinho = { tipo: 'carrinho', itens: palpites, naoAchei: [], ...(cobrar && { cobrar }) };
  if (certo.itens.length === 0 || certo.duvida)
    return { tipo: 'confirmar', corrigiu, comando: { ...certo, itens: [...certo.itens, ...palpites] } };
  return { tipo: 'emOrdem', comandos: [semCobrar, { tipo: 'confirmar', corrigiu, comando: palpite }] };
}

function lerSemEnfeites(texto: string, catalogo: readonly TillProduct[]): ReturnType<typeof lerProdutos> {
  const lido = lerProdutos(texto, catalogo);
  if (lido.itens.length > 0 && lido.naoAchei.length === 0) return lido;
  const doCadastro = palavrasDoCadastro(catalogo);
  const limpo = soUmEspaco(
    texto.replace(ENFEITES, (dito) =>
      palavrasDe(dito).every((palavra) => doCadastro.has(palavra)) ? dito : ' ',
    ),
  );
  if (limpo === texto) return lido;
  const outro = lerProdutos(limpo, catalogo);
  return outro.itens.length > lido.itens.length && outro.naoAchei.length <= lido.naoAchei.length
    ? outro
    : lido;
}

function temOQueFoiDito(termo: string, opcoes: readonly { nome: string }[]): boolean {
  const ditas = palavrasDe(simplificar(termo)).filter(
    (palavra) =>
      !/\d/.test(palavra) &&
      (palavra.length >= 3 ||
        (palavra.length === 2 && !LIGACAO.has(palavra) && !['em', 'no', 'na', 'ou'].includes(palavra))),
  );
  return opcoes.some(({ nome }) =>
    palavrasDe(simplificar(nome)).some((palavra) => ditas.some((dita) => palavra.startsWith(dita))),
  );
}
