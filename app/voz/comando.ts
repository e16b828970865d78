import { conjunto, frases, simplificar } from '../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro } from './cadastro.ts';
import { comOsAcentos } from './frase/acentos.ts';
import { comAVirgulaDoPedido, fraseDoBalcao } from './frase/balcao.ts';
import { oTirarDaFrase, oTrocarDaFrase, perguntaOTotalDoCarrinho } from './frase/carrinho.ts';
import { depoisDe, dizQuantidade, LETRAS_DE_UMA_FRASE, NUMERO_DITO } from './frase/inicio.ts';
import { oOrcamentoDaFrase } from './frase/orcamento.ts';
import { oPagamentoDaFrase, querFecharAVenda } from './frase/pagamento.ts';
import { aPerguntaDaFrase, perguntaDoEstoque } from './frase/perguntas.ts';
import { ehVendasDeHoje, falaDeRelatorio, relatorioDaFrase } from './frase/relatorio.ts';
import { aAbaDaFrase, aTelaDaFrase, pedeATela } from './frase/telas.ts';
import { aVendaDaFrase, comecaComPedido } from './frase/venda.ts';
import { valorFalado } from './numeros.ts';
import { corrigirPeloSom } from './sons.ts';
import type { AbrirCaixa, Pagamento, TillProduct, VoiceCommand } from './tipos.ts';

interface NoCaixa {
  /** Empty while the till's page is not there: what needs no product still works. */
  catalogo?: readonly TillProduct[];
}

/** What a heard phrase asks for. Words that say nothing to the rules are read once more by how they sound. */
export const comandoDaFrase = (frase: string, noCaixa: NoCaixa = {}): VoiceCommand =>
  comOsAcentos(comandoCorrigido(frase, noCaixa), frase);

function comandoCorrigido(frase: string, { catalogo = [] }: NoCaixa): VoiceCommand {
  const comando = comandoSemCorrigir(frase, { catalogo });
  if (catalogo.length === 0 || !faltouAlgo(comando)) return comando;
  const { texto, corrigiu } = corrigirPeloSom(simplificar(comAVirgulaDoPedido(frase)), catalogo);
  if (corrigiu.length === 0) return comando;
  const corrigido = comandoSemCorrigir(texto, { catalogo });
  if (!ehMelhor(corrigido, comando)) return comando;
  return corrigido.tipo === 'carrinho'
    ? { tipo: 'confirmar', corrigiu, comando: corrigido }
    : { ...corrigido, corrigiu };
}

function faltouAlgo(comando: VoiceCommand): boolean {
  switch (comando.tipo) {
    case 'naoEntendi':
    case 'irPara':
      return true;
    case 'carrinho':
    case 'orcamento':
      return comando.naoAchei.length > 0;
    case 'estoque':
    case 'preco':
      return comando.produtos.length === 0;
    default:
      return false;
  }
}

const linhasDe = (comando: VoiceCommand): number =>
  comando.tipo === 'carrinho' || comando.tipo === 'orcamento' ? comando.itens.length : 0;

const ehMelhor = (novo: VoiceCommand, antigo: VoiceCommand): boolean =>
  novo.tipo === 'duvida' ||
  linhasDe(novo) > linhasDe(antigo) ||
  ((novo.tipo === 'estoque' || novo.tipo === 'preco') && novo.produtos.length > 0);

/** The order decides: "abre o caixa" is the day's money, "abre o caixa agora" a tab. */
export function comandoSemCorrigir(frase: string, { catalogo = [] }: NoCaixa = {}): VoiceCommand {
  const texto = frase.trim();
  const t = fraseDoBalcao(simplificar(texto), catalogo);
  if (t === '' || t.length > LETRAS_DE_UMA_FRASE) return { tipo: 'naoEntendi', texto };
  const temCatalogo = catalogo.length > 0;

  return (
    oAbrirDaFrase(t, texto) ??
    (depoisDe(ANTES_DO_CAIXA, FECHA_O_CAIXA, t) ? { tipo: 'fecharCaixa' } : null) ??
    (NAO_MEXE.test(texto) ? null : (oTrocarDaFrase(t) ?? oTirarDaFrase(t, catalogo))) ??
    (perguntaOTotalDoCarrinho(t, catalogo) ? { tipo: 'totalDoCarrinho' } : null) ??
    (temCatalogo ? aVendaAntesDePagar(t, catalogo) : null) ??
    oPagamentoDaFrase(t, texto) ??
    (temCatalogo && !falaDeRelatorio(t) ? oOrcamentoDaFrase(t, catalogo) : null) ??
    (pedeRelatorio(t) ? relatorioDaFrase(t) : null) ??
    (temCatalogo ? aPerguntaDaFrase(t, catalogo) : null) ??
    (ehRecusado(t, catalogo) ? { tipo: 'naoPelaVoz', texto } : null) ??
    (querFecharAVenda(t) ? { tipo: 'pagamento' } : null) ??
    aAbaDaFrase(t) ??
    (temCatalogo ? aVendaDaFrase(t, texto, catalogo) : null) ??
    aTelaDaFrase(t, catalogo) ?? { tipo: 'naoEntendi', texto }
  );
}

/** "Não, tira a coca" takes it out; "não tira a coca" does not. Only the phrase as heard still has the comma. */
const NAO_MEXE = /\bn[ãa]o\s+(?:tir|troc|troq|mud|substitu|remov|retir|descont|cancel|apag|exclu)/i;

const ANTES_DO_CAIXA = frases('e, ai, entao, agora, pode, ja');
const ABRE_O_CAIXA = /^(?:abre|abrir|abra|abro) (?:(?:o|meu|esse) )?caixa(?: (?:com|de) (.+))?$/;
const FECHA_O_CAIXA = /^(?:fecha|fechar|feche|encerra|encerrar) (?:(?:o|meu|esse) )?caixa\b/;

function oAbrirDaFrase(t: string, texto: string): AbrirCaixa | null {
  const achado = depoisDe(ANTES_DO_CAIXA, ABRE_O_CAIXA, t);
  if (!achado) return null;
  const [, dito] = achado;
  if (dito === undefined) return { tipo: 'abrirCaixa', valor: null };
  // Only the phrase as heard still has its decimal comma.
  const [, ouvido = dito] = /\b(?:com|de)\s+(.+)$/i.exec(texto) ?? [];
  const valor = valorFalado(ouvido);
  return { tipo: 'abrirCaixa', valor, ...(valor === null && { naoEntendiOValor: dito }) };
}

const VENDE_E_COBRA = /^(.+?) e (?:(?:ja|pode|depois|ai) )*((?:fecha|passa|paga|cobra|finaliza)r?\b.*)$/;

/** "Uma coca e fecha no PIX": what is paid for before it stands in the cart goes home for nothing. */
function aVendaAntesDePagar(t: string, catalogo: readonly TillProduct[]): VoiceCommand | null {
  const [, pedido = '', cobranca = ''] = VENDE_E_COBRA.exec(t) ?? [];
  const forma = oPagamentoDaFrase(cobranca, cobranca)?.forma;
  // "E passa mais duas" goes on ordering.
  if (!forma && !querFecharAVenda(cobranca)) return null;
  const venda =
    dizQuantidade(pedido) || comecaComPedido(pedido) ? aVendaDaFrase(pedido, pedido, catalogo) : null;
  const cobrar: Pagamento = { tipo: 'pagamento', ...(forma && { forma }) };
  if (venda?.tipo === 'confirmar') return { ...venda, comando: { ...venda.comando, cobrar } };
  return venda?.tipo === 'carrinho' ? { ...venda, cobrar } : venda;
}

const pedeRelatorio = (t: string): boolean =>
  !pedeATela(t) &&
  (ehVendasDeHoje(t) || (falaDeRelatorio(t) && (/^quant[oa]s?\b/.test(t) || !perguntaDoEstoque(t))));

/** They move money or lose work: only a hand on the screen does them. */
const NAO_PELA_VOZ = conjunto(
  'cancela cancelar apaga apagar exclui excluir desconto estorna estornar limpa limpar',
);

const COMECA_CONTANDO = new RegExp(`^(?:e |mais )?(?:${NUMERO_DITO}) `);

/** "Coloca um limpa vidro" asks for a product. */
export function ehRecusado(t: string, catalogo: readonly { nome: string }[]): boolean {
  const doCadastro = comecaComPedido(t) || COMECA_CONTANDO.test(t) ? palavrasDoCadastro(catalogo) : null;
  return palavrasDe(t).some((palavra) => NAO_PELA_VOZ.has(palavra) && !doCadastro?.has(palavra));
}
