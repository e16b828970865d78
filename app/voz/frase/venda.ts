import { frases, simplificar } from '../../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro } from '../cadastro.ts';
import { afinarAsOpcoes, duvidaDe, preferenciasDaFrase, umaDepoisDaOutra } from '../opcoes.ts';
import { comOsNomesDoCaixa, LIGACAO, marcaDoNome } from '../sons.ts';
import type { Carrinho, Confirmar, Duvida, TillProduct } from '../tipos.ts';
import { comAVirgulaDoPedido, fraseDoBalcao } from './balcao.ts';
import { depoisDe, dizQuantos, soUmEspaco } from './inicio.ts';
import { lerProdutos } from './leitura.ts';

const ANTES = frases('e, ai, agora, o, oh, ei, opa');
const VERBOS_DO_BALCAO =
  /^(?:adiciona|adicione|adicionar|adiciono|acrescenta|acrescente|lanca|lance|lancar|passa|passe|registra|registre|inclui|inclua|joga ai|joga|poe ai|bota ai|separa|separe|me da|me de|me arranja|da|ve|manda ver|mete|solta|desce|soma|[oa] (?:cliente|fregues|freguesa|rapaz|moco|moca|menino|menina|senhor|senhora|mulher|homem) (?:quer|queria|vai querer|vai levar|pediu|pede)) (.+)$/;
const OUTROS_VERBOS =
  /^(?:coloca|coloque|colocar|bota|bote|botar|poe|manda|mande|mandar|quero|queria|traz|traga|anota|me ve|pega) (.+)$/;

export const comecaComPedido = (t: string): boolean =>
  (depoisDe(ANTES, VERBOS_DO_BALCAO, t) ?? depoisDe(ANTES, OUTROS_VERBOS, t)) !== null;

const PERGUNTA = /^(?:o )?(?:que|qual|quais|quant[oa]s?|quando|onde|como|quem|cade)\b/;
const DIZ_COMO_ESTA = /\b(?:ta|esta|tao|estao|saiu|sairam)\b/;
/** "Não quero mais a Skol" orders none; "não, quero a Skol" does. Only the phrase as heard still has the comma. */
const NAO_QUER =
  /\bn[ãa]o\s+(?:quer|precis|coloc|bot|p[õo]e|mand|adicion|acrescent|lan[çc]|pass|traz|peg|me\s+(?:v[êe]|d[áa]))/i;
const OFERECE = /\b(?:quer|querer|vai levar|aceita)\b.*\?$/i;
const CORRIGE = /^(?:nao|na verdade|alias|quer dizer)(?: e)? /;

/**
 * "A Skol tá gelada?" buys none, and after "não, são quatro" nobody knows what is in the cart for it. What has a verb of
 * ordering is an order.
 */
function naoPedeNada(dita: string, texto: string): boolean {
  if (NAO_QUER.test(texto) || OFERECE.test(texto)) return true;
  if (comecaComPedido(dita)) return false;
  if (PERGUNTA.test(dita)) return true;
  const semCorrigir = dita.replace(CORRIGE, '');
  if (semCorrigir !== dita) return !comecaComPedido(semCorrigir);
  return !dizQuantos(dita) && (texto.endsWith('?') || DIZ_COMO_ESTA.test(dita));
}

/** For whom it is and where it goes say nothing of what it is. */
const NAO_E_PRODUTO = [
  /\b(?:pra|pro|para) (?:eles?|elas?|mim|nos|o moco|a moca|o rapaz|o cliente|a cliente|o senhor|a senhora)\b/g,
  /\b(?:no|na|pro|pra|para o|para a|ao|dentro do|dentro da)(?: (?:meu|minha|seu|sua|o|a|esse|essa))? (?:carrinho|conta|pedido|venda|comanda)\b/g,
  /\b(?:ai|ae|aqui|por favor|porfavor|pfv|faz favor)\b/g,
];

/** Said of any drink. A flavour, a brand or a size never is: without it another product would be sold. */
const ENFEITES = /\b(?:(?:bem |estupidamente )?gelad[oa]s?|geladinh[oa]s?|trincando|sem gas|natural)\b/g;

/** Products for the cart. A guessed one is held for a yes, and between several somebody is asked. */
export function aVendaDaFrase(
  t: string,
  texto: string,
  catalogo: readonly TillProduct[],
): Carrinho | Confirmar | Duvida | null {
  const dita = fraseDoBalcao(simplificar(comAVirgulaDoPedido(texto)), catalogo) || t;
  if (naoPedeNada(dita, texto)) return null;
  const pedido = depoisDe(ANTES, VERBOS_DO_BALCAO, dita)?.[1];
  const limpa = NAO_E_PRODUTO.reduce(
    (frase, forma) => frase.replace(forma, ' '),
    pedido === undefined ? dita : `coloca ${pedido}`,
  );
  const preferencias = preferenciasDaFrase(soUmEspaco(limpa), catalogo);
  const lido = lerSemEnfeites(comOsNomesDoCaixa(preferencias.texto, catalogo), catalogo);

  const duvidas = lido.duvidas.map((duvida) => {
    const opcoes = afinarAsOpcoes(duvida.opcoes, duvida.termo, preferencias);
    return { ...duvida, todas: duvida.opcoes, opcoes, unica: opcoes.length === 1 ? opcoes[0] : undefined };
  });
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

  if (itens.length > 0) {
    const naoAchei = [...lido.naoAchei, ...abertas.map(({ termo }) => termo)];
    const comando: Carrinho = { tipo: 'carrinho', itens, naoAchei, ...(duvida && { duvida }) };
    const corrigiu = duvidas.flatMap(({ unica, palpite }) =>
      unica && palpite ? marcaDoNome(unica.nome) : [],
    );
    return corrigiu.length > 0 ? { tipo: 'confirmar', corrigiu, comando } : comando;
  }
  return duvida && lido.naoAchei.length > 0 ? { ...duvida, naoAchei: lido.naoAchei } : duvida;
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
