import { conjunto, frases, simplificar } from '../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro, produtosDitos } from './cadastro.ts';
import { termosDe } from './falas.ts';
import { comOsAcentos } from './frase/acentos.ts';
import { fraseDoBalcao } from './frase/balcao.ts';
import {
  aCorrecaoDoCarrinho,
  oAjusteDaFrase,
  oTirarDaFrase,
  oTrocarDaFrase,
  perguntaOTotalDoCarrinho,
  soTantosDaFrase,
} from './frase/carrinho.ts';
import { depoisDe, dizQuantidade, LETRAS_DE_UMA_FRASE, NUMERO_DITO } from './frase/inicio.ts';
import { oOrcamentoDaFrase } from './frase/orcamento.ts';
import { oPagamentoDaFrase, querFecharAVenda } from './frase/pagamento.ts';
import { aPerguntaDaFrase, perguntaDoEstoque } from './frase/perguntas.ts';
import { ehVendasDeHoje, falaDeRelatorio, relatorioDaFrase } from './frase/relatorio.ts';
import { aAbaDaFrase, aTelaDaFrase, pedeATela } from './frase/telas.ts';
import { aVendaDaFrase, comecaComPedido, comOPalpiteNoFim, naoPedeNada } from './frase/venda.ts';
import { type Fala, lerFala } from './leitura/ler.ts';
import { oracoes } from './leitura/oracoes.ts';
import { valorFalado } from './numeros.ts';
import { corrigirPeloSom } from './sons.ts';
import type { AbrirCaixa, TillProduct, VoiceCommand } from './tipos.ts';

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
  const fala = lerFala(frase, catalogo);
  const { texto, corrigiu } = corrigirPeloSom(fala.normal, catalogo);
  if (corrigiu.length === 0) return comando;
  const corrigido = comandoSemCorrigir(texto, { catalogo });
  if (!ehMelhor(corrigido, comando)) return comando;
  const simples = simplificar(fala.normal);
  // Thanks and gossip sound like something that the shop has, too.
  const pede = comecaComPedido(simples) || (dizQuantidade(simples) && !naoPedeNada(simples, frase, catalogo));
  if (vende(corrigido) && !pede) return comando;
  if (corrigido.tipo !== 'carrinho') return { ...corrigido, corrigiu };
  if (comando.tipo !== 'carrinho') return { tipo: 'confirmar', corrigiu, comando: corrigido };
  const itens = corrigido.itens.filter(({ id }) => !comando.itens.some((um) => um.id === id));
  return comOPalpiteNoFim({ ...comando, naoAchei: corrigido.naoAchei }, itens, corrigiu);
}

function faltouAlgo(comando: VoiceCommand): boolean {
  switch (comando.tipo) {
    case 'naoEntendi':
    case 'irPara':
      return true;
    case 'carrinho': {
      const perguntados = termosDe(comando.duvida);
      return comando.naoAchei.some((termo) => !perguntados.includes(termo));
    }
    case 'orcamento':
      return comando.naoAchei.length > 0;
    case 'estoque':
    case 'preco':
      return comando.produtos.length === 0;
    default:
      return false;
  }
}

const vende = ({ tipo }: VoiceCommand): boolean => ['carrinho', 'confirmar', 'duvida'].includes(tipo);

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
  const fala = lerFala(texto, catalogo);
  const recusa: VoiceCommand = { tipo: 'naoPelaVoz', texto };
  const varios = fala.recusa || fala.naoCobra || NAO_MEXE.test(texto) ? null : emOrdem(fala, catalogo);
  if (varios) return varios;

  return (
    oAbrirDaFrase(t, texto) ??
    (depoisDe(ANTES_DO_CAIXA, FECHA_O_CAIXA, t) ? { tipo: 'fecharCaixa' } : null) ??
    (fala.recusa ? recusa : null) ??
    oAjusteDaFrase(fala) ??
    (temCatalogo ? soTantos(fala, texto, catalogo) : null) ??
    aCorrecaoDoCarrinho(fala.dita, (termo) => produtosDitos(termo, catalogo).length > 0) ??
    (NAO_MEXE.test(texto) ? null : (oTrocarDaFrase(t) ?? oQueSai(t, fala, catalogo))) ??
    (perguntaOTotalDoCarrinho(t, catalogo) ? { tipo: 'totalDoCarrinho' } : null) ??
    oPagamento(fala, texto, catalogo) ??
    (temCatalogo && !falaDeRelatorio(t) ? oOrcamentoDaFrase(t, catalogo) : null) ??
    (pedeRelatorio(t) ? relatorioDaFrase(t, catalogo) : null) ??
    (temCatalogo ? aPerguntaDaFrase(t, catalogo) : null) ??
    (ehRecusado(t, catalogo) ? recusa : null) ??
    (!fala.naoCobra && querFecharAVenda(t) ? { tipo: 'pagamento' } : null) ??
    (chamaUmProduto(t, catalogo) ? null : aAbaDaFrase(t)) ??
    (temCatalogo && !fala.conta ? aVendaDaFrase(fala.pedido, { ...fala, texto }, catalogo) : null) ??
    aTelaDaFrase(t, catalogo) ?? { tipo: 'naoEntendi', texto }
  );
}

const PEDE_ALGO =
  /^(?:(?:coloca|bota|poe|me ve|me da|quero) )?(?:\d+|uma?) (?!reais|real|contos?|pilas?|notas?|vez|por\b|e\b)[a-z]{2,}/;

/** Null unless each part of the sentence is understood by itself. */
function emOrdem(fala: Fala, catalogo: readonly TillProduct[]): VoiceCommand | null {
  const partes = catalogo.length > 0 ? oracoes(fala.normal) : [];
  if (partes.length < 2) return null;
  const comandos = partes
    .map((parte) => comandoSemCorrigir(parte, { catalogo }))
    .flatMap((comando) => (comando.tipo === 'emOrdem' && !comando.faltou ? comando.comandos : comando));
  const recusado = comandos.find(({ tipo }) => tipo === 'naoPelaVoz');
  if (recusado) return recusado;
  // "Recebe em dinheiro" is one thing.
  if (comandos.every(({ tipo }) => tipo === 'pagamento')) return null;
  // What is paid for before it stands in the cart goes home for nothing.
  if (
    comandos.at(-1)?.tipo === 'pagamento' &&
    comandos[0]?.tipo === 'naoEntendi' &&
    PEDE_ALGO.test(partes[0] ?? '')
  )
    return comandos[0];
  // What is charged waits for what is still asked.
  const cobrar = comandos.at(-1);
  const antes = comandos.at(-2);
  if (cobrar?.tipo === 'pagamento' && (antes?.tipo === 'carrinho' || antes?.tipo === 'confirmar')) {
    const comCobranca: VoiceCommand =
      antes.tipo === 'carrinho' ? { ...antes, cobrar } : { ...antes, comando: { ...antes.comando, cobrar } };
    comandos.splice(-2, 2, comCobranca);
    if (comandos.length === 1) return comCobranca;
  }
  const feitos = comandos.findIndex(({ tipo }) => !FAZ_PARTE.has(tipo));
  if (feitos < 0) return { tipo: 'emOrdem', comandos };
  // What was understood is done, and the rest said.
  return feitos > 0
    ? { tipo: 'emOrdem', comandos: comandos.slice(0, feitos), faltou: partes.slice(feitos) }
    : null;
}

/** "Uma coca só": of those in the cart one stays, and where there is none one is sold. */
function soTantos(fala: Fala, texto: string, catalogo: readonly TillProduct[]): VoiceCommand | null {
  const ajuste = soTantosDaFrase(fala.normal);
  const senao = ajuste && aVendaDaFrase(fala.pedido, { ...fala, texto }, catalogo);
  return senao ? { ...ajuste, senao } : null;
}

/** "Tira o gelo e a coca" takes two lines out, and "romeu e julieta" is one. */
function oQueSai(t: string, { normal }: Fala, catalogo: readonly TillProduct[]): VoiceCommand | null {
  const tirar = oTirarDaFrase(t, catalogo);
  const partes = normal.split(/ ?[,.] (?:e )?| e /).filter(Boolean);
  if (!tirar || partes.length < 2) return tirar;
  const comandos = partes.flatMap(
    (parte, i) => oTirarDaFrase(simplificar(i === 0 ? parte : `tira ${parte}`), catalogo) ?? [],
  );
  const chamados = comandos.map(({ termo }) => produtosDitos(termo, catalogo).map(({ id }) => id));
  const saoVarias = chamados.every(
    (ids, i) =>
      ids.length > 0 && !chamados.slice(i + 1).some((outros) => outros.some((id) => ids.includes(id))),
  );
  return saoVarias && comandos.length === partes.length ? { tipo: 'emOrdem', comandos } : tirar;
}

const FAZ_PARTE: ReadonlySet<VoiceCommand['tipo']> = new Set([
  'carrinho',
  'confirmar',
  'duvida',
  'tirar',
  'trocar',
  'pagamento',
  'totalDoCarrinho',
]);

/** "Cartão de memória" is no leaflet. */
const chamaUmProduto = (t: string, catalogo: readonly TillProduct[]): boolean =>
  t.includes(' ') && produtosDitos(t, catalogo).length > 0;

/** What is cancelled or made cheaper in the same breath is not charged as it stands. */
function oPagamento(fala: Fala, texto: string, catalogo: readonly TillProduct[]): VoiceCommand | null {
  const pagamento = fala.naoCobra ? null : oPagamentoDaFrase(fala.normal, texto, catalogo);
  return pagamento && ehRecusado(simplificar(fala.normal), catalogo)
    ? { tipo: 'naoPelaVoz', texto }
    : pagamento;
}

/** "Não, tira a coca" takes it out; "não tira a coca" does not. Only the phrase as heard still has the comma. */
const NAO_MEXE = /\bn[ãa]o\s+(?:tir|troc|troq|mud|substitu|remov|retir|descont|cancel|apag|exclu)/i;

const ANTES_DO_CAIXA = frases('e, ai, entao, agora, pode, ja');
const POR_EDUCACAO = /[,\s]+(?:por favor|por gentileza|pra mim|a[íi]|t[áa])[\s.!]*$/i;
const ABRE_O_CAIXA = /^(?:abre|abrir|abra|abro) (?:(?:o|meu|esse) )?caixa(?: (?:com|de) (.+))?$/;
const FECHA_O_CAIXA = /^(?:fecha|fechar|feche|encerra|encerrar) (?:(?:o|meu|esse) )?caixa\b/;

function oAbrirDaFrase(t: string, texto: string): AbrirCaixa | null {
  const achado = depoisDe(ANTES_DO_CAIXA, ABRE_O_CAIXA, t);
  if (!achado) return null;
  const [, dito] = achado;
  if (dito === undefined) return { tipo: 'abrirCaixa', valor: null };
  // Only the phrase as heard still has its decimal comma.
  const [, ouvido = dito] = /\b(?:com|de)\s+(.+)$/i.exec(texto) ?? [];
  const valor = valorFalado(ouvido.replace(POR_EDUCACAO, ''));
  return { tipo: 'abrirCaixa', valor, ...(valor === null && { naoEntendiOValor: dito }) };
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
