import type { Cadastro, Cliente, Comanda, Prato, Produto as ProdutoDoLivro, Venda } from '../livro.ts';
import { emReais } from '../valores.ts';
import { mostrarCarrinho } from './cliente.ts';

/** Tabs that are open at the tables stand among the products, as cards. */
export type Produto = ProdutoDoLivro & { tipo?: 'produto' | 'comanda' };

/** The names by which other programs read this page are the point of sale's own, and older than any of them. */
interface Estado {
  nome_loja: string;
  cnpj: string;
  cnpj_dados: Cadastro;
  caixa_aberto: boolean;
  produtos: Produto[];
  itens: ItemDaVenda[];
  total: number;
  /** An amount without products that is being paid. */
  personalizado: { valor: number; descricao: string } | null;
  comandaPagando: boolean;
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
  { aba: 'comandas', nome: 'Comandas', tecla: 'F4' },
  { aba: 'clientes', nome: 'Clientes', tecla: 'F5' },
  { aba: 'estoque', nome: 'Estoque', tecla: 'F6' },
  { aba: 'dashboard', nome: 'Dashboard', tecla: 'F7' },
  { aba: 'notas', nome: 'Notas fiscais', tecla: 'F8' },
  { aba: 'planos', nome: 'Skins', tecla: '' },
  { aba: 'config', nome: 'Configurações', tecla: 'F9' },
] as const;
type Aba = (typeof ABAS)[number]['aba'];

/** Asked in a window of the page before something is lost. */
interface Pergunta {
  texto: string;
  sim: string;
  fazer(): unknown;
}

type TipoDeRecado = 'info' | 'success' | 'warning' | 'error';

/** Lives in this page alone: loading it again loses the sale. */
export const state: Estado = {
  nome_loja: '',
  cnpj: '',
  cnpj_dados: {},
  caixa_aberto: false,
  produtos: [],
  itens: [],
  total: 0,
  personalizado: null,
  comandaPagando: false,
};

/** What the page draws besides the sale. */
export const tela = {
  aba: 'vendas' as Aba,
  /** Open windows, the top one last. */
  janelas: [] as string[],
  /** What the open windows are about. */
  pesando: null as Produto | null,
  pergunta: null as Pergunta | null,
  mesa: null as Comanda | null,
  devedor: null as Cliente | null,
  cupom: null as Venda | null,
  forma: '',
  troco: 0,
  pix: { qrTexto: '', imagem: '', situacao: '' },
  /** Card payments go to a terminal at the counter. */
  maquininha: false,
  /** How often it was asked whether to close the till; 0 while it is not. */
  fechamento: 0,
  resumo: { aberto: false, vendas: 0, total: 0 } as Resumo,
  pratos: [] as Prato[],
  comandas: [] as Comanda[],
  clientes: [] as Cliente[],
  /** The tab whose bill is on the sale screen. */
  comanda: null as Comanda | null,
  /** Null while nobody knows whether today's menu is on the web store. */
  cardapioNoAr: null as boolean | null,
  versaoNova: false,
  /** The program around this page takes products to the web store. */
  levaProduto: false,
  recados: [] as { id: number; texto: string; tipo: TipoDeRecado }[],
};

let redesenhar = () => {};
export const desenhar = (): void => redesenhar();
export function aoMudar(ouvinte: () => void): void {
  redesenhar = ouvinte;
}

const ESTA_TELA = crypto.randomUUID();
let avisouQueVende = false;

const campo = (id: string): HTMLInputElement | null => {
  const achado = document.getElementById(id);
  return achado instanceof HTMLInputElement ? achado : null;
};
export const textoDoCampo = (id: string): string => campo(id)?.value.trim() ?? '';
/** NaN for what is no amount. */
export const valorDoCampo = (id: string): number =>
  textoDoCampo(id) === '' ? Number.NaN : Number(textoDoCampo(id).replace(',', '.'));

const emCentavos = (valor: number): number => Math.round(valor * 100) / 100;

export function calcularTotal(): void {
  const itens = state.itens.reduce((soma, item) => soma + item.total, 0);
  const ajuste = (valorDoCampo('acrescimoInput') || 0) - (valorDoCampo('descontoInput') || 0);
  state.total = emCentavos(Math.max(0, (state.personalizado?.valor ?? itens) + ajuste));
  desenhar();
}

/** The till's server is asked by other programs whether a sale is going on. */
export function vendaMudou(): void {
  if (state.itens.length === 0) for (const id of ['descontoInput', 'acrescimoInput']) limparCampo(id);
  calcularTotal();
  const vendendo = state.itens.length > 0;
  if (vendendo !== avisouQueVende) contarSeVende(vendendo);
  mostrarCarrinho(state.itens, state.total, state.nome_loja);
}

function limparCampo(id: string): void {
  const achado = campo(id);
  if (achado) achado.value = '';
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

/** What went wrong is said on the screen. */
export const tentar = (trabalho: Promise<unknown>, oQue: string): Promise<unknown> =>
  trabalho.catch((erro) => showToast(`${oQue}: ${erro instanceof Error ? erro.message : erro}`, 'error'));

export async function carregar(): Promise<void> {
  const dados = await pedir<{
    produtos: ProdutoDoLivro[];
    pratos: Prato[];
    comandas: Comanda[];
    nome_loja: string;
    cnpj: string;
    cnpj_dados: Cadastro;
    resumo: Resumo;
  }>('/api/caixa/estado');
  state.produtos = [...dados.produtos, ...dados.comandas.map(cartaoDe)];
  state.nome_loja = dados.nome_loja;
  state.cnpj = dados.cnpj;
  state.cnpj_dados = dados.cnpj_dados;
  tela.pratos = dados.pratos;
  tela.comandas = dados.comandas;
  guardarResumo(dados.resumo);
}

const cartaoDe = ({ codigo, nome }: Comanda): Produto => ({
  codigo,
  nome,
  preco: 0,
  estoque: 0,
  figura: '🍽️',
  tipo: 'comanda',
});

export async function carregarClientes(): Promise<void> {
  tela.clientes = (await pedir<{ clientes: Cliente[] }>('/api/clientes')).clientes;
  desenhar();
}

export const carregarStatusCaixa = carregar;
export const carregarProdutos = carregar;
export const carregarProdutosCompletos = carregar;

export function guardarResumo(resumo: Resumo): void {
  tela.resumo = resumo;
  state.caixa_aberto = resumo.aberto;
  desenhar();
}

export function trocarTab(aba: string): void {
  const achada = ABAS.find((uma) => uma.aba === aba);
  if (achada?.aba === 'planos') {
    showToast('Só o dono da loja troca a skin.', 'warning');
    return;
  }
  if (achada) tela.aba = achada.aba;
  if (aba === 'clientes') tentar(carregarClientes(), 'Não deu para ver os clientes');
  desenhar();
}

/** Goods sold by weight are weighed first, unless the weight comes along. */
export function adicionarAoCarrinho(produto: Produto, quantidade?: number): void {
  const { codigo, nome, preco, vendido_por_peso } = produto;
  if (!state.caixa_aberto && !tela.comanda) {
    showToast('Abra o caixa para vender.', 'warning');
    return;
  }
  if (vendido_por_peso && quantidade === undefined) {
    tela.pesando = produto;
    tela.janelas = [...tela.janelas, 'modalPeso'];
    desenhar();
    return;
  }
  const indice = state.itens.findIndex((item) => item.codigo === codigo);
  if (indice < 0) state.itens.push({ codigo, nome, quantidade: 0, preco_unitario: preco, total: 0 });
  mudarQuantidade(indice < 0 ? state.itens.length - 1 : indice, quantidade ?? 1);
}

export function mudarQuantidade(indice: number, diferenca: number): void {
  const item = state.itens[indice];
  if (!item) return;
  item.quantidade = Math.round((item.quantidade + diferenca) * 1000) / 1000;
  item.total = emCentavos(item.quantidade * item.preco_unitario);
  if (item.quantidade <= 0) removerItem(indice);
  else vendaMudou();
}

export function removerItem(indice: number): void {
  state.itens.splice(indice, 1);
  vendaMudou();
}

export function cancelarVenda(): void {
  state.itens = [];
  vendaMudou();
}

/** The bill of a table comes onto the sale screen; what is added goes onto it. */
export function abrirComanda(comanda: Comanda | null): void {
  tela.comanda = comanda;
  state.itens = (comanda?.itens ?? []).map((item) => ({
    ...item,
    total: emCentavos(item.quantidade * item.preco_unitario),
  }));
  tela.aba = 'vendas';
  vendaMudou();
}

export async function guardarComanda(): Promise<void> {
  await pedir('/api/comandas/guardar', { codigo: tela.comanda?.codigo, itens: state.itens });
  abrirComanda(null);
  await carregar();
}

/** Opens with the change money in its field. To close, it asks on the screen first. */
export async function toggleCaixa(): Promise<void> {
  if (state.caixa_aberto) {
    tela.fechamento++;
    desenhar();
    return;
  }
  const valor_abertura = valorDoCampo('valorAbertura');
  await tentar(abrirOuFechar({ aberto: true, valor_abertura }), 'O caixa não abriu');
}

export async function abrirOuFechar(ordem: { aberto: boolean; valor_abertura?: number }): Promise<void> {
  const { resumo } = await pedir<{ resumo: Resumo }>('/api/caixa/abrir-ou-fechar', ordem);
  tela.fechamento = 0;
  guardarResumo(resumo);
}

/** By itself the drawer opens with a sale in cash; here only for whoever asks for it. */
export function abrirGaveta(pedido = false): void {
  if (pedido) showToast('Gaveta aberta.');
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

/** The whole product as the server stores it, with what is to change. */
export const corpoDoProduto = (produto: Produto, mudancas: Partial<Produto> = {}): Produto => ({
  ...produto,
  ...mudancas,
});

export async function salvarProduto(produto: Produto, naVitrine: boolean): Promise<void> {
  try {
    await pedir('/api/produtos', produto);
    await carregar();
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

/** "2" or "0,35 kg". */
export const quantoEm = (quantidade: number): string =>
  Number.isInteger(quantidade) ? String(quantidade) : `${String(quantidade).replace('.', ',')} kg`;

export const trocoEmTexto = (): string => (tela.troco > 0 ? `Troco: ${emReais(tela.troco)}` : 'Sem troco');
