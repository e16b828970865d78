import { numeroDe, type Registro, textoDe } from '../../base/valores.ts';
import { type Frases, frases } from '../../lingua/frases.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { linhasETotal } from './carrinhoDaConversa.ts';
import type {
  ChatOrderBody,
  ClosingRecord,
  Entrega,
  ItemDoPedido,
  Pagamento,
  ShopCapabilities,
} from './tipos.ts';

export type CampoDoFechamento = 'entrega' | 'endereco' | 'localizacao' | 'pagamento';

/** Without a text there is only one possible answer, and nobody need be asked. */
type ClosingQuestion =
  | { campo: CampoDoFechamento; texto: string }
  | { campo: 'entrega' | 'pagamento'; texto: null; resposta: Entrega | Pagamento };

/** Null where nobody could ask what the shop accepts: then no way of delivery is offered, and cash alone. */
type Loja = ShopCapabilities | null;

/** In the order of the numbers that the customer answers with. */
const FORMAS_DE_PAGAR: readonly {
  chave: Pagamento;
  /** Inside a sentence. */
  nome: string;
  titulo: string;
  naRetirada?: string;
  /** How people call it, in the words of their normal form. */
  ditas: Frases;
  aLojaTem: (loja: Loja) => boolean;
}[] = [
  {
    chave: 'cash',
    nome: 'dinheiro',
    titulo: 'Dinheiro na entrega',
    naRetirada: 'Dinheiro no balcão',
    ditas: frases('dinheiro, dinheirinho, espécie, grana, vivo, cash, notas'),
    aLojaTem: () => true,
  },
  {
    chave: 'cartao_na_entrega',
    nome: 'cartão',
    titulo: 'Cartão na maquininha',
    ditas: frases('cartão, cartões, maquininha, máquina, débito, crédito, passar, aproximação'),
    aLojaTem: (loja) => loja?.maquininha === true,
  },
  {
    chave: 'pix',
    nome: 'PIX',
    titulo: 'PIX (mando o código aqui na hora)',
    ditas: frases('pix, chave, qr code, qrcode, copia e cola, transferência, transferir'),
    aLojaTem: (loja) => loja?.pagamento_online === true,
  },
];

/** Cash, unless another way is named along with it: "cartão na entrega", "pix na hora". */
const NA_ENTREGA = frases('na entrega, quando chegar, na hora');

export const fechamentoNovo = (): ClosingRecord => ({
  entrega: null,
  endereco: '',
  latitude: null,
  longitude: null,
  pagamento: null,
});

/** As it was saved by an earlier run of the program. What it does not know is asked again. */
export function fechamentoGuardado({ entrega, endereco, pagamento, ...lido }: Registro): ClosingRecord {
  return {
    ...fechamentoNovo(),
    ...pontoDe(lido),
    entrega: entrega === 'delivery' || entrega === 'pickup' ? entrega : null,
    endereco: textoDe(endereco),
    pagamento: FORMAS_DE_PAGAR.find(({ chave }) => chave === pagamento)?.chave ?? null,
    semLocalizacao: lido.semLocalizacao === true,
  };
}

/** The next thing to ask, one at a time and only what is not known yet; null when there is nothing to ask. */
export function proximaPergunta(fechamento: ClosingRecord, loja: Loja): ClosingQuestion | null {
  const { entrega, endereco, latitude, semLocalizacao, pagamento } = fechamento;
  if (entrega === null) {
    const [primeira, segunda] = entregasDaLoja(loja);
    if (!primeira) return null;
    if (!segunda) return { campo: 'entrega', texto: null, resposta: primeira };
    return {
      campo: 'entrega',
      texto: 'Você prefere *entrega* ou *retirada*?\n\n1 — Entrega\n2 — Retirada',
    };
  }
  if (entrega === 'delivery' && !endereco) {
    const pedido =
      latitude === null
        ? 'Perfeito! Me manda a sua *localização* pelo clipe 📎 e o *endereço* escrito, com um *ponto de referência* 🏠'
        : 'Recebi a localização 📍 Agora me escreve o *endereço* com um *ponto de referência*.';
    return { campo: 'endereco', texto: `${pedido}\n\nEx.: _Rua das Flores, 120 — ao lado da padaria_` };
  }
  if (entrega === 'delivery' && latitude === null && !semLocalizacao) {
    return {
      campo: 'localizacao',
      texto:
        'Anotei o endereço 🏠 Manda também a sua *localização* pelo clipe 📎 — assim o motoboy chega certinho.\n\nSe não der, responda *pular*.',
    };
  }
  if (pagamento === null) {
    const formas = formasDaLoja(loja);
    if (formas.length === 1) return { campo: 'pagamento', texto: null, resposta: 'cash' };
    const linhas = formas.map(({ chave }, i) => `${i + 1} — ${tituloDoPagamento(chave, entrega)}`);
    return { campo: 'pagamento', texto: `E como você prefere pagar?\n\n${linhas.join('\n')}` };
  }
  return null;
}

/** The ways to get an order, in the order of their numbers. */
export const entregasDaLoja = (loja: Loja): Entrega[] => [
  ...(loja?.entrega ? (['delivery'] as const) : []),
  ...(loja?.retirada ? (['pickup'] as const) : []),
];

/** The ways to pay, in the order of their numbers. */
export const pagamentosDaLoja = (loja: Loja): Pagamento[] => formasDaLoja(loja).map(({ chave }) => chave);

/** The ways to pay that somebody names, also those that this shop has not; more than one when she parts the sum. */
export function pagamentosDitos(normal: string): Pagamento[] {
  const quer = normal.replace(RECUSADA, '');
  const ditos = formasEm(quer);
  // "Pix não, cartão", and not "pix, não precisa de troco".
  const semAPrimeira = ditos.length > 1 ? formasEm(quer.replace(/\w+ nao\b/, '')) : [];
  if (semAPrimeira.length > 0) return semAPrimeira;
  return ditos.length === 0 && NA_ENTREGA.estaEm(quer) ? ['cash'] : ditos;
}

/** "Parcela em 2x?", "passa vale na entrega?": no order is paid so, and only the shop can say more. */
export const falaDeOutraForma = (normal: string): boolean => OUTRAS_FORMAS.test(normal);
const OUTRAS_FORMAS =
  /\bparcel|\bvezes\b|\d ?x\b|\b(?:vale|vales|ticket|alelo|sodexo|vr|va|cheque|boleto|fiado|juros|aproximacao|dolar|dolares|euros?|guaranis?|pesos)\b/;

/** "Não tenho o cartão", "tô sem dinheiro", "em dinheiro e não no pix", "dinheiro em vez do pix". */
const RECUSADA =
  /\b(?:nao (?:tem|tenho|uso|faco|quero|vai ser)|e nao|em vez|ao inves|no lugar|sem ser|sem) (?:(?:mais|n?[oa]|em|d[eoa]|com|por|pel[oa]) )*\w+/g;

const formasEm = (normal: string): Pagamento[] =>
  FORMAS_DE_PAGAR.filter(({ ditas }) => ditas.estaEm(normal)).map(({ chave }) => chave);

/** Where a pin stands. An empty one must never become the point 0, 0 in the Atlantic. */
export function pontoDe(mensagem: {
  latitude?: unknown;
  longitude?: unknown;
}): Pick<ClosingRecord, 'latitude' | 'longitude'> | null {
  const [latitude, longitude] = [numeroDe(mensagem.latitude), numeroDe(mensagem.longitude)];
  const existe = Number.isFinite(latitude) && Number.isFinite(longitude) && latitude !== 0 && longitude !== 0;
  return existe ? { latitude, longitude } : null;
}

/** What the customer confirms before the order leaves. */
export function textoDaConfirmacao(
  carrinho: readonly CartLine[],
  fechamento: ClosingRecord,
  notas: readonly string[] = [],
): string {
  const { entrega, endereco, latitude, pagamento } = fechamento;
  const linhas = ['*Confere o seu pedido:* 📝', '', linhasETotal(carrinho), ''];
  if (entrega === 'delivery') {
    const comPonto = endereco && latitude !== null ? ' (📍 localização recebida)' : '';
    linhas.push(`🛵 *Entrega em:* ${endereco || 'na localização que você mandou'}${comPonto}`);
  }
  if (entrega === 'pickup') linhas.push('🏪 *Retirada* na loja');
  if (pagamento) linhas.push(`💳 *Pagamento:* ${tituloDoPagamento(pagamento, entrega)}`);
  if (notas.length > 0) linhas.push(`📝 *Observação:* ${notas.join(' · ')}`);
  if (entrega === 'delivery') linhas.push('', '_A taxa de entrega entra no total final._');
  linhas.push('', 'Está tudo certo? Responda *sim* para eu mandar o pedido — ou me diga o que mudar.');
  return linhas.join('\n');
}

/** Null while an answer is missing, or when nothing in the cart can be ordered. */
export function pedidoParaOServidor(
  { entrega, endereco, latitude, longitude, pagamento }: ClosingRecord,
  {
    carrinho,
    telefone,
    nome,
    observacao = '',
  }: { carrinho: readonly CartLine[]; telefone: string; nome: string; observacao?: string },
): ChatOrderBody | null {
  const itens = itensDoPedido(carrinho);
  const temPonto = latitude !== null && longitude !== null;
  if (itens.length === 0 || !entrega || !pagamento) return null;
  if (entrega === 'delivery' && !endereco && !temPonto) return null;
  return {
    telefone,
    nome,
    itens,
    delivery_type: entrega,
    payment_method: pagamento,
    delivery_address: entrega === 'pickup' ? '' : endereco,
    ...(temPonto && { latitude, longitude }),
    ...(observacao.trim() && { notes: observacao.trim() }),
  };
}

/** The cart as the maker's server takes it; a line that it could not know is left out. */
export function itensDoPedido(carrinho: readonly CartLine[]): ItemDoPedido[] {
  return carrinho.flatMap(({ produto, codigo, quantidade }): ItemDoPedido[] => {
    if (quantidade <= 0) return [];
    if (produto) return [{ produto, quantidade }];
    return codigo ? [{ codigo, quantidade }] : [];
  });
}

export function tituloDoPagamento(pagamento: Pagamento, entrega: Entrega | null): string {
  const forma = FORMAS_DE_PAGAR.find(({ chave }) => chave === pagamento);
  return (entrega === 'pickup' && forma?.naRetirada) || forma?.titulo || '';
}

export const nomeDoPagamento = (pagamento: Pagamento): string =>
  FORMAS_DE_PAGAR.find(({ chave }) => chave === pagamento)?.nome ?? '';

const formasDaLoja = (loja: Loja) => FORMAS_DE_PAGAR.filter(({ aLojaTem }) => aLojaTem(loja));
