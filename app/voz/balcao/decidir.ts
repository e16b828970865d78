import type { Ato } from '../../lingua/leitura.ts';
import type { AtoDoBalcao } from '../../lingua/lerBalcao.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import type { Valor } from '../../lingua/valor.ts';
import type { AddOffer } from '../../produtos/tipos.ts';
import { campoDaLoja, type ShopQuestion } from '../loja/perguntas.ts';
import type { FormaDePagar, ValorOuParte, VoiceAction } from '../maos/tipos.ts';
import type { Prateleira } from './coisas/prateleira.ts';
import { linhasDitas } from './naVenda/linhasDitas.ts';
import type { LinhaDaVenda } from './naVenda/venda.ts';
import type { Ordem } from './ordem.ts';
import { estoqueDoUnico, perguntarEstoque, perguntarPreco } from './perguntas/precos.ts';
import { quandoDito } from './perguntas/quando.ts';

export type AtoDito = Ato<AtoDoBalcao>;

/** What an act comes to: something to be done, or only to be said. */
type Feito = VoiceAction | { diz: string } | null;
type Ler = (ato: AtoDito, balcao: NoBalcao) => Feito;

export interface LinhaMudada {
  id: string;
  nome: string;
  muda: number;
}

/** What the acts are read against. */
export interface NoBalcao {
  prateleira: Prateleira;
  linhas: readonly LinhaDaVenda[];
  /** What the last order changed in the sale, as far as that still stands: more of it, or less. */
  mudaram: readonly LinhaMudada[];
  /** What else the order before did: "não, no débito" puts a payment right. */
  fez: readonly VoiceAction['tipo'][];
  /** Whose price or stock the sentence before asked for: "põe duas, então". */
  perguntados: readonly AddOffer[];
}

export const NAO_PELA_VOZ = 'Isso eu não faço pela voz — mexe no dinheiro. Faça na tela.';
const NA_TELA = 'Isso eu não faço pela voz. Faça na tela.';
const SEM_VALOR = 'Não peguei o valor direito. Fala de novo?';

const FORMAS: readonly (readonly [RegExp, FormaDePagar])[] = [
  [/\bpix(?:z?inho)?\b/, 'PIX'],
  [/\bdebit(?:o|ozinho|inho)\b/, 'Débito'],
  [/\b(?:credit(?:o|ozinho|inho)|cartao(?:zinho)?|maquininha|maquina|parcel\w+)\b/, 'Cartão'],
  [/\b(?:dinheir(?:o|inho)|especie|nota|moedas?)\b/, 'Dinheiro'],
  [/\bfiado\b/, 'Fiado'],
];
export const formaDe = (dita: string): FormaDePagar | undefined =>
  FORMAS.find(([forma]) => forma.test(dita))?.[1];

const emReais = ({ valores }: AtoDito): number | null =>
  valores.find((um) => um?.reais !== undefined)?.reais ?? null;

/** "Deu vinte, não, cinquenta"; "no pix não em dinheiro" may mean either, and "não aceita pix" puts nothing right. */
const CORRIGIU = new RegExp(
  `\\b(?:alias|quer dizer|digo|opa|ops|desculpa|perdao|minto|melhor(?! (?:d?o )?que)|perai?|nao(?= (?:\\d+|${[...POR_EXTENSO.keys()].join('|')})\\b))\\b`,
);

/** In two forms, or for a part of it, whoever stands at the till divides it on the screen. */
function cobrar(ato: AtoDito): VoiceAction {
  // "No débito, quer dizer, no crédito", "deu vinte, opa, cinquenta": what was said last counts.
  const [, ...corrigido] = ato.normal.split(CORRIGIU);
  const ultimas = ato.coisas.filter(({ termo }) => corrigido.at(-1)?.includes(termo));
  const ditas = new Set(
    (ultimas.length > 0 ? ultimas : ato.coisas).flatMap(({ termo }) => formaDe(termo) ?? []),
  );
  // "Cartão, débito" is one.
  if (ditas.has('Débito') && ato.valores.length === 0) ditas.delete('Cartão');
  const formas = [...ditas];
  const parte = ato.valores.some((um) => um?.porCento !== undefined);
  const valores = ato.valores.flatMap((um) => um?.reais ?? []);
  const recebido = valores.at(corrigido.length > 0 ? -1 : 0) ?? null;
  const forma = formas[0] ?? (recebido === null ? null : 'Dinheiro');
  if (formas.length > 1 || parte) return { tipo: 'cobrar', forma: null, recebido: null };
  return { tipo: 'cobrar', forma, recebido: forma === 'Dinheiro' ? recebido : null };
}

const comValor =
  (fazer: (quanto: ValorOuParte, ato: AtoDito, balcao: NoBalcao) => Feito): Ler =>
  (ato, balcao) => {
    const valor: Valor | null | undefined = ato.valores[0];
    if (!valor) return { diz: ato.valores.length > 0 ? SEM_VALOR : NAO_PELA_VOZ };
    return fazer(
      valor.reais === undefined ? { percentual: valor.porCento } : { valor: valor.reais },
      ato,
      balcao,
    );
  };

const emDinheiro = (fazer: (valor: number) => VoiceAction): Ler =>
  comValor(({ valor }) => (valor === undefined ? { diz: SEM_VALOR } : fazer(valor)));

const vendas =
  (foco: 'resumo' | 'maisVendidos' | 'formas'): Ler =>
  ({ coisas, normal }) => {
    const quando = quandoDito(
      coisas.flatMap(({ jeitos }) => jeitos),
      normal,
    );
    if ('diz' in quando) return quando;
    const de = coisas.find(({ termo }) => termo !== '' && !formaDe(termo))?.dita;
    return { tipo: 'relatorio', ...quando, foco, ...(de && foco !== 'formas' && { de }) };
  };

const perguntar = (pergunta: ShopQuestion): VoiceAction => ({ tipo: 'perguntar', pergunta });

/** "Mesa sete" is number 7, and "a comanda do Marcos" his. */
function comandaDita(termo: string): string {
  const nome = termo.replace(/^(?:(?:mesa|comanda|cartao|numero|d[aeo]|a|o) )+/, '');
  const numero = lerQuantia(nome.split(' '));
  return numero?.contada || /^uma?$/.test(nome) ? String(numero?.valor) : nome;
}

/** "De desconto no total". */
const DE_TUDO = /^(?:total|tudo|conta|compra|venda|valor)\b/;

const REPARTE = /\b(?:cada|divid\w+|rach\w+|repart\w+|cabeca|entre|pessoas?|somos|sao)\b/;

/** The row of each act that is about no goods of the sale: what is to be done. */
export const ATOS: Record<
  Exclude<AtoDoBalcao, 'quer' | 'tira' | 'entra' | 'corrige' | 'escolhe' | 'sim' | 'nao' | 'outro'>,
  Ler
> = {
  preco(ato, { prateleira }) {
    const resposta = perguntarPreco(ato, prateleira);
    return typeof resposta === 'string' ? { diz: resposta } : resposta;
  },
  pergunta: ({ coisas }, { prateleira }) => ({ diz: perguntarEstoque(coisas, prateleira) }),
  paga: cobrar,
  total({ coisas, normal }, { linhas }) {
    const por = coisas.find(({ quantia }) => quantia)?.quantia?.valor ?? 1;
    // "Dá quanto os cinco", of five ice creams, shares nothing out.
    const saoElas = por === linhas.reduce((soma, { quantidade }) => soma + quantidade, 0);
    return { tipo: 'total', por: saoElas && !REPARTE.test(normal) ? 1 : por };
  },
  troco: emDinheiro((recebido) => ({ tipo: 'troco', recebido })),
  desconto: comValor((quanto, { coisas }, { linhas, prateleira }) => {
    const [dita] = coisas.filter(({ termo }) => termo !== '' && !DE_TUDO.test(termo));
    if (!dita) return { tipo: 'desconto', ...quanto };
    const [linha, outra] = linhasDitas(dita, linhas);
    const produto = linha && !outra && prateleira.porId.get(linha.id);
    return produto ? { tipo: 'desconto', ...quanto, produto } : { diz: NAO_PELA_VOZ };
  }),
  fazpor: (ato, balcao) =>
    ato.coisas.some(({ termo }) => termo !== '')
      ? { diz: NAO_PELA_VOZ }
      : emDinheiro((valor) => ({ tipo: 'fazer_por', valor }))(ato, balcao),
  acrescimo: comValor((quanto, { coisas }) =>
    coisas.some(({ termo }) => termo !== '') ? { diz: NAO_PELA_VOZ } : { tipo: 'acrescimo', ...quanto },
  ),
  espera: () => null,
  cancela: () => ({ diz: NAO_PELA_VOZ }),
  quita: () => ({ diz: 'A baixa do fiado é na tela, em Clientes.' }),
  abre(ato) {
    const valor = emReais(ato);
    return ato.valores.length > 0 && valor === null
      ? { diz: 'Não entendi o valor. Diga, por exemplo: abre o caixa com cem reais.' }
      : { tipo: 'abrir_caixa', valor };
  },
  fecha: () => ({ tipo: 'fechar_caixa' }),
  sangria: emDinheiro((valor) => ({ tipo: 'sangria', valor, texto: '' })),
  suprimento: emDinheiro((valor) => ({ tipo: 'suprimento', valor, texto: '' })),
  gaveta: () => ({ tipo: 'abrir_gaveta' }),
  tela: ({ coisas: [tela] }) => (tela ? { tipo: 'ir_para', tela: tela.dita } : null),
  vendas: vendas('resumo'),
  formas: vendas('formas'),
  maisvende: vendas('maisVendidos'),
  deve: ({ coisas: [quem] }) =>
    perguntar(quem?.termo ? { tipo: 'fiado', nome: quem.termo } : { tipo: 'devedores' }),
  comanda: ({ coisas: [qual] }) =>
    perguntar(qual?.termo ? { tipo: 'comanda', termo: comandaDita(qual.termo) } : { tipo: 'comandas' }),
  acabando({ coisas }, { prateleira }) {
    const diz = estoqueDoUnico(coisas, prateleira);
    return diz ? { diz } : perguntar({ tipo: 'acabando' });
  },
  caixa: () => perguntar({ tipo: 'caixaAgora' }),
  dados({ coisas, normal }) {
    const campo = campoDaLoja(coisas[0]?.termo || normal);
    return campo ? perguntar({ tipo: 'dadosDaLoja', campo }) : null;
  },
  manda: () => ({ diz: NA_TELA }),
  conversa: () => null,
};

const SO_LEEM: ReadonlySet<VoiceAction['tipo']> = new Set([
  ...(['perguntar', 'relatorio', 'orcamento', 'total', 'ficaria', 'troco'] as const),
]);

/** Nothing is changed by it, and nothing asked. */
export const ehSoPergunta = ({ acoes, pergunta }: Ordem): boolean =>
  !pergunta && acoes.length > 0 && acoes.every(({ tipo }) => SO_LEEM.has(tipo));
