/*
 * Turns the loose fields that the AI wrote into a typed VoiceAction, or into null when a required
 * part is missing or out of range. acaoConferida wraps the raw record with lerCampos, reads its
 * type and hands the readers to the matching entry of CONFERIR. Products are resolved by their
 * number in the numbered catalogue, so an action carries the till's own product object and not a
 * name from the AI. linhaDaConta uses the same readers for the lines of a bill.
 */
import { numeroDe, type Registro, registroDe, textoDe } from '../../../base/valores.ts';
import type { MudancasDoProduto, ValorOuParte, VoiceAction } from '../../maos/tipos.ts';
import type { TillProduct } from '../../tipos.ts';
import { ASSUNTOS, FORMAS, PERIODOS, TIPOS } from '../acoes.ts';
import type { NumberedCatalogue } from '../tipos.ts';

type Lista = Pick<NumberedCatalogue, 'porNumero'>;
type Cabe = (valor: number) => boolean;

/**
 * Zero is no price. Because of that, the checks below can treat a price that is falsy as one that
 * is missing.
 */
const ehPreco: Cabe = (valor) => valor > 0 && valor < 100_000;
/**
 * Unlike a price this may be zero: a till can open empty, and a product can cost nothing.
 */
const ehTroco: Cabe = (valor) => valor >= 0 && valor < 100_000;
const ehParte: Cabe = (valor) => valor > 0 && valor <= 100;
const ehEstoque: Cabe = (valor) => valor >= 0 && valor <= 1_000_000;
/**
 * Fractions pass here; whether they suit the product is decided where the product is known.
 */
const ehQuantidade: Cabe = (valor) => valor > 0 && valor <= 999;

type Campos = ReturnType<typeof lerCampos>;

/** What the AI wrote into the fields of one action. */
function lerCampos(cru: Registro, { porNumero }: Lista) {
  const comoVeio = (campo: string): string => textoDe(cru[campo]);
  // Tells a field left empty from one filled with something unusable, since numero gives null for
  // both. Callers use it to refuse a bad value instead of ignoring it.
  const veio = (campo: string): boolean => comoVeio(campo).trim() !== '';

  /** Null for what is no number, or none that fits. */
  function numero(campo: string, cabe: Cabe): number | null {
    // The finite check comes first, so NaN and infinities do not reach the range test.
    const valor = numeroDe(cru[campo]);
    return Number.isFinite(valor) && cabe(valor) ? valor : null;
  }

  /** The first of the fields that holds any text. */
  const texto = (letras: number, ...campos: string[]): string =>
    campos
      .map((campo) => comoVeio(campo).replace(/\s+/g, ' ').trim())
      .find(Boolean)
      ?.slice(0, letras) ?? '';

  return {
    comoVeio,
    veio,
    numero,
    texto,
    /** By its number in the till's list. */
    produto: (campo = 'produto'): TillProduct | null => porNumero.get(numeroDe(cru[campo])) ?? null,
    /** One when nothing was said. Half a bottle is not sold. */
    quantidade: ({ vendido_por_peso }: TillProduct): number | null =>
      veio('quantidade')
        ? numero(
            'quantidade',
            (valor) => ehQuantidade(valor) && (vendido_por_peso || Number.isInteger(valor)),
          )
        : 1,
    /** A longer name is none: nobody says it. */
    nome(letras: number, ...campos: string[]): string | null {
      // Read without a cut, so that the real length is measured. Cut to the limit first, an
      // overlong name would pass as a shortened one.
      const nome = texto(Number.POSITIVE_INFINITY, ...campos);
      return nome.length >= 2 && nome.length <= letras ? nome : null;
    },
    // Everything but digits goes, so "12.34-5" becomes "12345". Callers check the length, as an
    // empty string may mean that nothing was given.
    algarismos: (campo: string): string => comoVeio(campo).replace(/\D/g, ''),
    // Compares the raw value strictly: "pix" is not "PIX" and gives null.
    umDe: <T extends string>(valores: readonly T[], campo: string): T | null =>
      valores.find((valor) => valor === cru[campo]) ?? null,
    // The text "true" does not count, just the boolean.
    ehSim: (campo: string): boolean => cru[campo] === true,
  };
}

type Conferir = (campos: Campos) => VoiceAction | null;

/** Scales know grams; bottles are counted. */
export const noEstoque = (quantidade: number, porPeso: boolean): number =>
  porPeso ? Math.round(quantidade * 1000) / 1000 : Math.trunc(quantidade);

/**
 * The Record type demands an entry for each of TIPOS, so a new type does not compile until its
 * check is written here.
 */
const CONFERIR: Record<(typeof TIPOS)[number], Conferir> = {
  colocar(campos) {
    const produto = campos.produto();
    const quantidade = produto && campos.quantidade(produto);
    // Null covers both an unknown product and a bad quantity. Zero cannot be lost in this test,
    // because the range excludes it.
    return quantidade ? { tipo: 'colocar', produto, quantidade } : null;
  },
  tirar(campos) {
    const produto = campos.produto();
    const quantidade = campos.numero('quantidade', ehQuantidade);
    // With no quantity said, null goes on in the action. A quantity that was written but does not
    // fit refuses it, or a garbled number would be taken for none at all.
    return produto && (quantidade || !campos.veio('quantidade'))
      ? { tipo: 'tirar', produto, quantidade }
      : null;
  },
  trocar(campos) {
    const sai = campos.produto();
    const entra = campos.produto('produto2');
    // Both come from the same map, so comparing the objects is enough to refuse a product that
    // replaces itself.
    return sai && entra && sai !== entra ? { tipo: 'trocar', sai, entra } : null;
  },
  abrir_pagamento: (campos) => pagar(campos, false),
  fechar_venda: (campos) => pagar(campos, true),
  anotar(campos) {
    const produto = campos.produto();
    const quantidade = produto && campos.quantidade(produto);
    const cliente = campos.texto(80, 'cliente', 'nome');
    return quantidade && cliente ? { tipo: 'anotar', produto, quantidade, cliente } : null;
  },

  consultar(campos) {
    const assunto = campos.umDe(ASSUNTOS, 'assunto');
    const nome = campos.texto(80, 'nome', 'cliente');
    // A single tab or debt needs its person's name; the lists of all of them do not.
    if (!assunto || ((assunto === 'fiado' || assunto === 'comanda') && !nome)) return null;
    // A missing or unknown period becomes today instead of refusing the question.
    return { tipo: 'consultar', assunto, nome, periodo: campos.umDe(PERIODOS, 'periodo') ?? 'hoje' };
  },
  procurar(campos) {
    const termo = campos.texto(80, 'termo');
    return termo ? { tipo: 'procurar', termo } : null;
  },

  // Opening is not refused for want of an amount: a missing or unfit one stays null in the action.
  abrir_caixa: (campos) => ({ tipo: 'abrir_caixa', valor: campos.numero('valor', ehTroco) }),
  fechar_caixa: () => ({ tipo: 'fechar_caixa' }),
  ir_para(campos) {
    const tela = campos.texto(60, 'tela');
    return tela ? { tipo: 'ir_para', tela } : null;
  },

  loja_nome: (campos) => naLoja(campos, 'nome'),
  loja_categoria: (campos) => naLoja(campos, 'categoria'),
  loja_abrir: () => ({ tipo: 'loja', campo: 'abrir' }),
  loja_fechar: () => ({ tipo: 'loja', campo: 'fechar' }),
  vitrine_preco: (campos) => numeroNaVitrine(campos, 'preco', ehPreco),
  // Stock on the web store must be whole, and there is no exception for goods by weight, as no
  // till product is looked up here.
  vitrine_estoque: (campos) =>
    numeroNaVitrine(campos, 'estoque', (valor) => ehEstoque(valor) && Number.isInteger(valor)),
  vitrine_tirar: (campos) => naVitrine(campos, 'tirar'),
  vitrine_voltar: (campos) => naVitrine(campos, 'voltar'),
  vitrine_editar: (campos) => naVitrine(campos, 'editar'),
  mostrar_razidi(campos) {
    const tela = campos.texto(40, 'tela');
    return tela ? { tipo: 'mostrar_razidi', tela } : null;
  },

  pix_avulso(campos) {
    const valor = campos.numero('valor', (valor) => valor > 0 && valor <= 50_000);
    // Credit is no way to pay a loose charge, so "Fiado" falls back to PIX, as does a form that is
    // missing or unknown.
    const forma = campos.umDe(FORMAS, 'forma');
    return valor
      ? {
          tipo: 'pix_avulso',
          valor,
          forma: forma && forma !== 'Fiado' ? forma : 'PIX',
          texto: campos.texto(60, 'texto'),
        }
      : null;
  },
  desconto(campos) {
    const quanto = valorOuParte(campos);
    const produto = campos.produto();
    // A product number that is not in the list refuses the discount. Otherwise it would go out
    // without a product, as a discount that was not meant for one item.
    if (!quanto || (campos.veio('produto') && !produto)) return null;
    return { tipo: 'desconto', ...quanto, ...(produto && { produto }) };
  },
  acrescimo(campos) {
    const quanto = valorOuParte(campos);
    return quanto && { tipo: 'acrescimo', ...quanto };
  },

  cadastrar_produto(campos) {
    const nome = campos.nome(120, 'texto', 'nome');
    const preco = campos.numero('valor', ehPreco);
    const ncm = campos.algarismos('ncm');
    const codigo = campos.algarismos('codigo');
    // The code is optional, but once given it needs 4 to 14 digits; the NCM is likewise empty or
    // exactly 8.
    const codigoServe = codigo === '' || (codigo.length >= 4 && codigo.length <= 14);
    if (!nome || !preco || !codigoServe || (ncm !== '' && ncm.length !== 8)) return null;
    const porPeso = campos.ehSim('por_peso');
    // An unfit cost is left out and the product is still registered, whereas mudancas refuses the
    // whole edit for one.
    const custo = campos.numero('custo', (valor) => valor >= 0);
    // A fraction is taken and then fitted by noEstoque: 12.7 bottles become 12, and 2.3456 kg
    // become 2.346.
    const estoque = campos.numero('quantidade', ehEstoque);
    const categoria = campos.texto(40, 'categoria');
    return {
      tipo: 'cadastrar_produto',
      nome,
      preco,
      porPeso,
      ...(custo !== null && { custo }),
      ...(estoque !== null && { estoque: noEstoque(estoque, porPeso) }),
      ...(ncm && { ncm }),
      ...(codigo && { codigo }),
      ...(categoria && { categoria }),
    };
  },
  editar_produto(campos) {
    const produto = campos.produto();
    const mudar = produto && mudancas(campos, produto);
    // An edit that changes nothing is refused, so an empty set of changes is not reported as done.
    return mudar && Object.keys(mudar).length > 0 ? { tipo: 'editar_produto', produto, mudar } : null;
  },
  entrada_estoque(campos) {
    const produto = campos.produto();
    const porPeso = produto?.vendido_por_peso === true;
    // Incoming goods are stricter than a stock count: 12.7 bottles are refused here and not cut to
    // 12, and zero is no entry.
    const quantidade = campos.numero(
      'quantidade',
      (valor) => valor > 0 && valor <= 100_000 && (porPeso || Number.isInteger(valor)),
    );
    return produto && quantidade
      ? { tipo: 'entrada_estoque', produto, quantidade: noEstoque(quantidade, porPeso) }
      : null;
  },

  fechar_janela: () => ({ tipo: 'fechar_janela' }),
  clicar(campos) {
    const texto = campos.texto(60, 'texto');
    // The action leaves here unconfirmed whatever the AI wrote, since no such field is read from
    // it.
    return texto.length >= 2 ? { tipo: 'clicar', texto, confirmado: false } : null;
  },
  preencher(campos) {
    const campo = campos.texto(40, 'campo');
    const valor = campos.numero('valor', Number.isFinite);
    // The text is kept with its spaces. If it is empty the number stands in with a decimal comma,
    // so 12.5 is typed as "12,5".
    const texto =
      campos.comoVeio('texto').slice(0, 120) || (valor === null ? '' : String(valor).replace('.', ','));
    return campo.length >= 2 && texto ? { tipo: 'preencher', campo, texto } : null;
  },
  apertar(campos) {
    const tecla = campos.comoVeio('texto').replace(/\s/g, '').toLowerCase();
    // Case and spaces are gone by now, so "F 5" is read as f5. Keys outside this list, such as f10
    // or delete, give null.
    return /^(?:enter|esc|escape|f[1-9])$/.test(tecla) ? { tipo: 'apertar', tecla, confirmado: false } : null;
  },
  sangria: (campos) => naGaveta(campos, 'sangria'),
  suprimento: (campos) => naGaveta(campos, 'suprimento'),
  abrir_gaveta: () => ({ tipo: 'abrir_gaveta' }),
  cadastrar_cliente(campos) {
    const nome = campos.nome(80, 'cliente', 'nome');
    const telefone = campos.algarismos('texto');
    // A phone number of another length is dropped, and the client is registered without it.
    const temTelefone = telefone.length >= 10 && telefone.length <= 13;
    return nome ? { tipo: 'cadastrar_cliente', nome, ...(temTelefone && { telefone }) } : null;
  },
};

/** One action as the AI wrote it, field by field; null when it cannot be carried out just so. */
export function acaoConferida(cru: unknown, lista: Lista): VoiceAction | null {
  // The value is unknown until registroDe has made a record of it, so the readers need not ask
  // what arrived.
  const campos = lerCampos(registroDe(cru), lista);
  const tipo = campos.umDe(TIPOS, 'tipo');
  return tipo && CONFERIR[tipo](campos);
}

/** One line of the bill behind the amounts that the AI says. */
export function linhaDaConta(
  cru: unknown,
  lista: Lista,
): { produto: TillProduct; quantidade: number } | null {
  const campos = lerCampos(registroDe(cru), lista);
  const produto = campos.produto();
  // There is no default of one here, unlike when something is put into the cart: a line without a
  // usable quantity is no line.
  const quantidade = campos.numero('quantidade', ehQuantidade);
  return produto && quantidade ? { produto, quantidade } : null;
}

/**
 * Serves both payment actions, which differ in whether the sale is also finished.
 */
function pagar(campos: Campos, finalizar: boolean): VoiceAction | null {
  const forma = campos.umDe(FORMAS, 'forma');
  const cliente = campos.texto(80, 'cliente', 'nome');
  // Credit may be opened without a client, but not finished, because the debt would belong to
  // nobody.
  if (!forma || (finalizar && forma === 'Fiado' && !cliente)) return null;
  // Read for cash alone. An unusable amount becomes null and does not stop the payment.
  const recebido = forma === 'Dinheiro' ? campos.numero('recebido', ehPreco) : null;
  return { tipo: 'pagar', forma, cliente, finalizar, recebido };
}

function valorOuParte(campos: Campos): ValorOuParte | null {
  // The percentage is tried first, so a field set with 10 in both gives 10 percent and not 10
  // reais.
  const percentual = campos.numero('percentual', ehParte);
  if (percentual) return { percentual };
  const valor = campos.numero('valor', ehPreco);
  return valor ? { valor } : null;
}

/** Null when one of the changes cannot be: half a change would be announced as a whole one. */
function mudancas(campos: Campos, { vendido_por_peso }: TillProduct): MudancasDoProduto | null {
  const preco = campos.numero('valor', ehPreco);
  const custo = campos.numero('custo', ehTroco);
  const estoque = campos.numero('quantidade', ehEstoque);
  const ncm = campos.algarismos('ncm');
  const nome = campos.nome(120, 'texto');
  const categoria = campos.texto(40, 'categoria');
  // Each pair asks whether something was written and yet could not be used. A price of 12 beside
  // an NCM of 7 digits makes the whole edit null. The category has no such test, since longer text
  // is merely cut to 40 letters.
  const estragou =
    (campos.veio('valor') && preco === null) ||
    (campos.veio('custo') && custo === null) ||
    (campos.veio('quantidade') && estoque === null) ||
    (campos.veio('ncm') && ncm.length !== 8) ||
    (campos.veio('texto') && nome === null);
  if (estragou) return null;
  // Comparing with null keeps a zero: stock set to 0 is a real change that a plain truth test
  // would drop.
  return {
    ...(preco !== null && { preco }),
    ...(custo !== null && { custo }),
    ...(estoque !== null && { estoque: noEstoque(estoque, vendido_por_peso) }),
    ...(ncm && { ncm }),
    ...(nome && { nome }),
    ...(categoria && { categoria }),
  };
}

function naGaveta(campos: Campos, tipo: 'sangria' | 'suprimento'): VoiceAction | null {
  const valor = campos.numero('valor', ehPreco);
  // The amount is required, while the text may stay empty.
  return valor ? { tipo, valor, texto: campos.texto(200, 'texto') } : null;
}

function naLoja(campos: Campos, campo: 'nome' | 'categoria'): VoiceAction | null {
  const texto = campos.nome(80, 'texto', 'nome');
  return texto ? { tipo: 'loja', campo, texto } : null;
}

function naVitrine(campos: Campos, campo: 'tirar' | 'voltar' | 'editar'): VoiceAction | null {
  const termo = campos.texto(60, 'termo');
  return termo.length >= 2 ? { tipo: 'vitrine', campo, termo } : null;
}

function numeroNaVitrine(campos: Campos, campo: 'preco' | 'estoque', cabe: Cabe): VoiceAction | null {
  const termo = campos.texto(60, 'termo');
  // The amount is looked for in "valor" first, and in "quantidade" when that is empty, so stock
  // may arrive in either field.
  const valor = campos.numero(campos.veio('valor') ? 'valor' : 'quantidade', cabe);
  // The value is compared with null because a stock of 0 is valid; for a price the range has
  // already refused it.
  return termo.length >= 2 && valor !== null ? { tipo: 'vitrine', campo, termo, valor } : null;
}
