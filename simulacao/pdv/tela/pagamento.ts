import { emReais } from '../valores.ts';
import {
  calcularTotal,
  carregar,
  carregarClientes,
  desenhar,
  guardarResumo,
  pedir,
  type Resumo,
  showToast,
  state,
  tela,
  tentar,
  textoDoCampo,
  valorDoCampo,
  vendaMudou,
} from './caixa.ts';
import { agradecer, desenharPix, mostrarCarrinho } from './cliente.ts';
import { abrirJanela, fecharJanela } from './janelas.ts';

const SEM_PIX = { qrTexto: '', imagem: '', situacao: '' };
const MENOR_PIX = 1;
/** How long a customer takes to put the card into the terminal, in ms. */
const CARTAO_NA_MAQUININHA = 2000;

/** With nothing in the cart any amount can be paid. */
export function abrirPagamento(): void {
  if (state.itens.length === 0) state.personalizado = { valor: 0, descricao: '' };
  Object.assign(tela, { forma: '', troco: 0, pix: SEM_PIX });
  state.comandaPagando = tela.comanda !== null;
  calcularTotal();
  abrirJanela('paymentModal');
  tentar(carregarClientes(), 'Não deu para ver os clientes');
}

export const abrirPagamentoPersonalizado = (): void => abrirPagamento();

export function mudarValorPersonalizado(): void {
  state.personalizado = {
    valor: Math.max(0, valorDoCampo('personalizadoValor') || 0),
    descricao: textoDoCampo('personalizadoDescricao'),
  };
  calcularTotal();
}

export function fecharPagamento(): void {
  state.personalizado = null;
  state.comandaPagando = false;
  calcularTotal();
  mostrarCarrinho(state.itens, state.total, state.nome_loja);
  fecharJanela('paymentModal');
}

export function selecionarMetodo(forma: string): void {
  Object.assign(tela, { forma, troco: 0, pix: SEM_PIX });
  desenhar();
}

export function calcularTroco(): void {
  tela.troco = Math.max(0, (valorDoCampo('valorRecebido') || 0) - state.total);
  desenhar();
}

/** The customer pays by the code on the other screen; the shopkeeper then confirms that the money came. */
export async function gerarPixDaVenda(): Promise<void> {
  tela.forma = 'PIX';
  tela.pix = { ...SEM_PIX, situacao: '⏳ Gerando o PIX…' };
  desenhar();
  if (state.total < MENOR_PIX) {
    tela.pix = { ...SEM_PIX, situacao: `⚠️ O menor PIX é de ${emReais(MENOR_PIX)}.` };
  } else {
    const qrTexto = `pix-de-mentira/${state.total.toFixed(2)}`;
    tela.pix = {
      qrTexto,
      imagem: await desenharPix(qrTexto, state.total),
      situacao: '📲 Esperando o cliente pagar',
    };
  }
  desenhar();
}

export const tefCobraNesteCaixa = (forma: string): boolean =>
  tela.maquininha && ['Cartão', 'Débito'].includes(forma);

/** What stands in the way of closing the sale; empty when nothing does. */
function oQueFalta(): string {
  if (!tela.forma) return 'Escolha como o cliente vai pagar.';
  if (state.total <= 0) return 'Diga o valor a receber.';
  if (tela.forma === 'Dinheiro' && valorDoCampo('valorRecebido') < state.total) {
    return 'O valor recebido é menor que o total.';
  }
  const cliente = textoDoCampo('clientePagamento');
  return tela.forma === 'Fiado' && !tela.clientes.some(({ nome }) => nome === cliente)
    ? 'Escolha um cliente do cadastro.'
    : '';
}

export async function confirmarPagamento(): Promise<void> {
  const falta = oQueFalta();
  if (falta) {
    showToast(falta, 'warning');
    return;
  }
  if (Reflect.get(window, 'finalizandoAgora')) return;
  Reflect.set(window, 'finalizandoAgora', true);
  try {
    if (tefCobraNesteCaixa(tela.forma)) {
      showToast('Insira o cartão na maquininha.', 'info');
      await new Promise((pronto) => setTimeout(pronto, CARTAO_NA_MAQUININHA));
    }
    await tentar(receber(), 'Não deu para receber');
  } finally {
    Reflect.set(window, 'finalizandoAgora', false);
  }
}

async function receber(): Promise<void> {
  const { forma } = tela;
  const { resumo } = await pedir<{ resumo: Resumo }>('/api/vendas', {
    metodo: forma,
    itens: state.itens,
    desconto: valorDoCampo('descontoInput') || 0,
    acrescimo: valorDoCampo('acrescimoInput') || 0,
    cliente: textoDoCampo('clientePagamento'),
    personalizado: state.personalizado?.valor,
    comanda: tela.comanda?.codigo,
  });
  state.itens = [];
  tela.comanda = null;
  fecharPagamento();
  vendaMudou();
  agradecer(state.nome_loja);
  guardarResumo(resumo);
  showToast(`Venda recebida: ${forma}.`);
  await carregar();
}
