import { simplificar } from '../../frases.ts';
import { PERGUNTA_NO_MEIO, pareceUmPedido } from '../../produtos/pedidoPorNome.ts';
import { mudaOCarrinho } from '../mudancas.ts';
import { lerPeloNome } from '../porNome.ts';
import type { Vez } from '../tipos.ts';
import { produtosEsquecidos } from './esquecidos.ts';
import {
  agruparVizinhas,
  aponta,
  nomeiam,
  numeroDito,
  pede,
  quantidadeAntes,
  soAponta,
  termoDaFrase,
  trocaAQuantidade,
} from './frases.ts';
import type { AcaoDaIA, AiReading, AiSuggestion } from './tipos.ts';

type AcaoDoRobo = Exclude<AcaoDaIA, 'saudacao' | 'outro'>;

export interface ItemDaIA extends AiSuggestion {
  /** The message pointed at it: its words need not name it. */
  apontado: boolean;
}

/** What the robot is to do, and with what. */
export interface Ordem {
  acao: AcaoDoRobo;
  itens: readonly ItemDaIA[];
  /** How many to take out; null for all. */
  tirar: number | null;
}

/**
 * What the AI read, held against what the customer wrote. Where her own words say it they win, and where they do not
 * fit the reading nothing is done with it: null, and the rules answer.
 */
export function interpretar(
  vez: Vez,
  { acao: lida, itens: lidos }: AiReading,
  mensagem: string,
  sugestao: readonly AiSuggestion[],
): Ordem | null {
  if (lida === 'saudacao' || lida === 'outro') return null;
  const { estado, pedidos } = vez;
  const texto = simplificar(mensagem);
  const carrinho = estado.pedido?.carrinho ?? [];
  const numero = numeroDito(texto);
  let itens = comASugestao(apontar(vez, lidos, texto), sugestao);
  let acao: AcaoDoRobo = lida;

  const pediu = sugestao.length > 0 || (itens.length > 0 && pede(texto));
  if (acao === 'perguntar' && pedidos && pediu) acao = 'adicionar';
  if (estado.pedido && mudaOCarrinho(vez, estado.pedido, mensagem)) return null;
  if ((lida === 'adicionar' || lida === 'perguntar') && sugestao.length === 0 && oRoboLeTudo(vez, mensagem)) {
    return null;
  }
  // Nobody takes anything out of an empty cart.
  const doCarrinho = acao === 'remover' || acao === 'quantidade' || acao === 'ver_carrinho';
  if (doCarrinho && carrinho.length === 0 && pedidos && pediu) acao = 'adicionar';

  if (acao === 'adicionar' || acao === 'perguntar') {
    const esquecidos = itensEsquecidos(vez, itens, texto);
    // The AI read another product, from the older conversation.
    if (esquecidos.length > 0 && (acao !== 'adicionar' || !saoDela(vez, itens, texto))) return null;
    itens = [...itens, ...esquecidos];
  }
  if (acao === 'adicionar') {
    itens = soOQuePediu(soOsDaFrase(itens, texto), mensagem).map((item) => comAQuantidadeDita(item, texto));
  }

  const mudaTudo = acao === 'remover' || acao === 'adicionar' || acao === 'perguntar';
  if (mudaTudo && numero !== null && carrinho.length > 0 && trocaAQuantidade(texto)) {
    acao = 'quantidade';
    const [unica, outra] = carrinho;
    if (itens.length === 0 && unica && !outra) {
      itens = [{ termo: unica.nome, quantidade: numero, apontado: true }];
    }
  }
  if (acao === 'quantidade' && numero !== null && itens.length === 1) {
    itens = itens.map((item) => ({ ...item, quantidade: numero }));
  }
  if ((acao === 'remover' || acao === 'quantidade') && itens.length <= 1) {
    const termo = termoDaFrase(texto);
    const [{ quantidade = numero ?? 1 } = {}] = itens;
    if (termo) itens = [{ termo, quantidade, apontado: false }];
  }

  if (!pedidos) {
    if (acao === 'adicionar') acao = 'perguntar';
    if (acao !== 'perguntar') return null;
  }
  return { acao, itens, tirar: acao === 'remover' && itens.length === 1 ? numero : null };
}

/** "Essa" is the one product that was shown last. */
function apontar({ estado }: Vez, lidos: readonly AiSuggestion[], texto: string): ItemDaIA[] {
  const { produtos } = estado.mostrados;
  const nomes = new Set(produtos.map(({ nome }) => simplificar(nome)));
  const [unico, outro] = produtos;
  return lidos
    .map(({ termo, quantidade }) => ({
      termo: termo.trim(),
      quantidade: Math.max(1, Math.trunc(quantidade) || 1),
    }))
    .filter(({ termo }) => termo !== '')
    .map((item) => {
      if (unico && !outro && soAponta(simplificar(item.termo))) {
        return { ...item, termo: unico.nome, apontado: true };
      }
      return { ...item, apontado: aponta(texto) && nomes.has(simplificar(item.termo)) };
    });
}

function comASugestao(itens: readonly ItemDaIA[], sugestao: readonly AiSuggestion[]): ItemDaIA[] {
  const sugeridos = new Set(sugestao.map(({ termo }) => simplificar(termo)));
  const ja = new Set(itens.map(({ termo }) => simplificar(termo)));
  return [
    ...itens.map((item) => ({ ...item, apontado: item.apontado || sugeridos.has(simplificar(item.termo)) })),
    ...sugestao
      .filter(({ termo }) => !ja.has(simplificar(termo)))
      .map((item) => ({ ...item, apontado: true })),
  ];
}

/** An order that the rules understand to its last word needs nobody else. */
function oRoboLeTudo(vez: Vez, mensagem: string): boolean {
  const { aVenda, estado } = vez;
  const dentroDoPedido = (estado.pedido?.carrinho.length ?? 0) > 0;
  if (aVenda.length === 0 || !pareceUmPedido(mensagem, { dentroDoPedido })) return false;
  const { itens, naoAchei, duvidas, numeros } = lerPeloNome(vez, mensagem);
  // An AI takes "10 pão francês" for 10 kg.
  const aGranel = duvidas.filter((duvida) => duvida.aGranel);
  return (
    itens.length + aGranel.length > 0 &&
    naoAchei.length + numeros.length === 0 &&
    duvidas.length === aGranel.length
  );
}

/** What the message names and the AI has not read. */
function itensEsquecidos({ aVenda }: Vez, itens: readonly ItemDaIA[], texto: string): ItemDaIA[] {
  const termos = itens.map(({ termo }) => termo);
  return agruparVizinhas(produtosEsquecidos(texto, termos, aVenda), texto).map((termo) => {
    const [primeira = ''] = termo.split(' ');
    return { termo, quantidade: quantidadeAntes(primeira, texto) ?? 1, apontado: false };
  });
}

/** Something of what the AI read is in the customer's own words. */
function saoDela({ estado }: Vez, itens: readonly ItemDaIA[], texto: string): boolean {
  const ditas = new Set(nomeiam(texto));
  const mostrados = new Set(estado.mostrados.produtos.map(({ nome }) => simplificar(nome)));
  return itens.some(
    ({ termo, apontado }) =>
      apontado || mostrados.has(simplificar(termo)) || nomeiam(termo).some((palavra) => ditas.has(palavra)),
  );
}

/** The AI also remembers what was ordered before. */
function soOsDaFrase(itens: readonly ItemDaIA[], texto: string): readonly ItemDaIA[] {
  const ditas = new Set(nomeiam(texto));
  const daFrase = itens.filter(
    ({ termo, apontado }) => apontado || nomeiam(termo).some((palavra) => ditas.has(palavra)),
  );
  return daFrase.length > 0 ? daFrase : itens;
}

/** "Põe 2 skol, e tem gelo?" orders no ice. */
function soOQuePediu(itens: readonly ItemDaIA[], mensagem: string): readonly ItemDaIA[] {
  const partes = mensagem
    .split(/[,?!.]| e (?=(?:tem|teria|quanto)\b)/i)
    .map(simplificar)
    .filter(Boolean);
  const palavrasDe = (quais: readonly string[]) => new Set(quais.flatMap(nomeiam));
  const perguntadas = palavrasDe(partes.filter((parte) => PERGUNTA_NO_MEIO.test(parte)));
  const pedidas = palavrasDe(partes.filter((parte) => !PERGUNTA_NO_MEIO.test(parte)));
  const ficam = itens.filter(({ termo }) => {
    const palavras = nomeiam(termo);
    return (
      !palavras.some((palavra) => perguntadas.has(palavra)) ||
      palavras.some((palavra) => pedidas.has(palavra))
    );
  });
  return ficam.length > 0 ? ficam : itens;
}

/** The number that she wrote before a product is hers. */
function comAQuantidadeDita(item: ItemDaIA, texto: string): ItemDaIA {
  const ditas = new Set(nomeiam(texto));
  const palavra = nomeiam(item.termo).find((uma) => ditas.has(uma));
  const quantidade = palavra ? quantidadeAntes(palavra, texto) : null;
  return quantidade === null ? item : { ...item, quantidade };
}
