import type { Comanda, Prato, Produto } from '../livro.ts';
import { agradecer, mostrarCarrinho, mostrarPix } from './cliente.ts';

/** The names by which other programs read this page are the point of sale's own, and older than any of them. */
interface Estado {
  nome_loja: string;
  caixa_aberto: boolean;
  produtos: Produto[];
  itens: ItemDaVenda[];
  total: number;
}

export interface ItemDaVenda {
  codigo: string;
  nome: string;
  quantidade: number;
  preco_unitario: number;
  total: number;
}

export interface Resumo {
  aberto: boolean;
  vendas: number;
  total: number;
}

export const ABAS = [
  { aba: 'vendas', nome: 'Vendas', tecla: 'F1' },
  { aba: 'caixa', nome: 'Caixa', tecla: 'F2' },
  { aba: 'cardapio', nome: 'Cardápio', tecla: 'F3' },
  { aba: 'mesas', nome: 'Mesas', tecla: 'F4' },
  { aba: 'estoque', nome: 'Estoque', tecla: 'F6' },
] as const;
type Aba = (typeof ABAS)[number]['aba'];

type TipoDeRecado = 'info' | 'success' | 'warning' | 'error';

/** Lives in this page alone: loading it again loses the sale. */
export const state: Estado = { nome_loja: '', caixa_aberto: false, produtos: [], itens: [], total: 0 };

/** What the page draws besides the sale. */
export const tela = {
  aba: 'vendas' as Aba,
  pagando: false,
  resumo: { aberto: false, vendas: 0, total: 0 } as Resumo,
  pratos: [] as Prato[],
  comandas: [] as Comanda[],
  /** Null while nobody knows whether today's menu is on the web store. */
  cardapioNoAr: null as boolean | null,
  versaoNova: false,
  /** The program around this page takes products to the web store. */
  levaProduto: false,
  recados: [] as { id: number; texto: string; tipo: TipoDeRecado }[],
};

let desenhar = () => {};
export function aoMudar(ouvinte: () => void): void {
  desenhar = ouvinte;
}

const ESTA_TELA = crypto.randomUUID();
let avisouQueVende = false;

/** The till's server is asked by other programs whether a sale is going on. */
function vendaMudou(): void {
  state.total = Math.round(state.itens.reduce((soma, item) => soma + item.total, 0) * 100) / 100;
  const vendendo = state.itens.length > 0;
  if (vendendo !== avisouQueVende) contarSeVende(vendendo);
  mostrarCarrinho(state.itens, state.total, state.nome_loja);
  desenhar();
}

function contarSeVende(vendendo: boolean): void {
  avisouQueVende = vendendo;
  navigator.sendBeacon('/api/caixa/tela', JSON.stringify({ tela: ESTA_TELA, vendendo }));
}
addEventListener('pagehide', () => contarSeVende(false));

export async function pedir<T>(caminho: string, corpo?: object): Promise<T> {
  const resposta = await fetch(caminho, corpo && { method: 'POST', body: JSON.stringify(corpo) });
  if (resposta.status === 401) location.assign('/');
  const dados = await resposta.json();
  if (!resposta.ok) throw new Error(dados.error);
  return dados;
}

export async function carregar(): Promise<void> {
  const dados = await pedir<{
    produtos: Produto[];
    pratos: Prato[];
    comandas: Comanda[];
    nome_loja: string;
    resumo: Resumo;
  }>('/api/caixa/estado');
  state.produtos = dados.produtos;
  state.nome_loja = dados.nome_loja;
  tela.pratos = dados.pratos;
  tela.comandas = dados.comandas;
  guardarResumo(dados.resumo);
}

function guardarResumo(resumo: Resumo): void {
  tela.resumo = resumo;
  state.caixa_aberto = resumo.aberto;
  desenhar();
}

export function trocarTab(aba: string): void {
  const achada = ABAS.find((uma) => uma.aba === aba);
  if (achada) tela.aba = achada.aba;
  desenhar();
}

export function adicionarAoCarrinho({ codigo, nome, preco }: Produto, quantidade = 1): void {
  const indice = state.itens.findIndex((item) => item.codigo === codigo);
  if (indice < 0) state.itens.push({ codigo, nome, quantidade: 0, preco_unitario: preco, total: 0 });
  mudarQuantidade(indice < 0 ? state.itens.length - 1 : indice, quantidade);
}

export function mudarQuantidade(indice: number, diferenca: number): void {
  const item = state.itens[indice];
  if (!item) return;
  item.quantidade += diferenca;
  item.total = item.quantidade * item.preco_unitario;
  if (item.quantidade <= 0) removerItem(indice);
  else vendaMudou();
}

export function removerItem(indice: number): void {
  state.itens.splice(indice, 1);
  vendaMudou();
}

export function abrirPagamento(): void {
  tela.pagando = state.itens.length > 0;
  desenhar();
}

export function fecharPagamento(): void {
  tela.pagando = false;
  mostrarCarrinho(state.itens, state.total, state.nome_loja);
  desenhar();
}

/** The customer pays by the code on the other screen; the shopkeeper then says that it was paid. */
export const mostrarPixAoCliente = (): Promise<void> => mostrarPix(state.total);

export async function selecionarMetodo(forma: string): Promise<void> {
  try {
    const { resumo } = await pedir<{ resumo: Resumo }>('/api/vendas', { forma, itens: state.itens });
    state.itens = [];
    tela.pagando = false;
    vendaMudou();
    agradecer(state.nome_loja);
    guardarResumo(resumo);
    showToast(`Venda recebida: ${forma}.`);
  } catch (erro) {
    showToast(`Não deu para receber: ${erro instanceof Error ? erro.message : erro}`, 'error');
  }
}

export async function toggleCaixa(): Promise<void> {
  const { resumo } = await pedir<{ resumo: Resumo }>('/api/caixa/abrir-ou-fechar', {
    aberto: !state.caixa_aberto,
  });
  guardarResumo(resumo);
}

export function showToast(texto: string, tipo: TipoDeRecado = 'success'): void {
  const recado = { id: performance.now(), texto, tipo };
  tela.recados = [...tela.recados, recado].slice(-3);
  desenhar();
  setTimeout(() => {
    tela.recados = tela.recados.filter((um) => um !== recado);
    desenhar();
  }, 6000);
}

export function marcarCardapioNaVitrine(noAr: boolean | null): void {
  tela.cardapioNoAr = noAr;
  desenhar();
}

/** The program around this page says after each load what it can do. */
export function prepararCaixinhaDaVitrine(): void {
  tela.levaProduto = Reflect.get(window, '__cascaLevaProduto') === true;
  desenhar();
}

export async function salvarProduto(produto: Produto, naVitrine: boolean): Promise<void> {
  try {
    state.produtos = (await pedir<{ produtos: Produto[] }>('/api/produtos', produto)).produtos;
    desenhar();
    showToast(`${produto.nome} salvo.`);
    if (naVitrine) location.assign(`acao-produto-na-vitrine-${encodeURIComponent(produto.codigo)}`);
  } catch (erro) {
    showToast(`Não deu para salvar: ${erro instanceof Error ? erro.message : erro}`, 'error');
  }
}

/** Only the program around this page can restart the till, and it says so after each load. */
export async function conferirSeSaiuVersaoNova(): Promise<void> {
  const { nova } = await pedir<{ nova: boolean }>('/api/caixa/versao');
  tela.versaoNova = nova;
  desenhar();
}

export const podeAtualizar = (): boolean => Reflect.get(window, '__cascaAtualizaOCaixa') === true;
