import type { Pedaco } from './medidas.ts';

/** "Cartão a gente aceita", "o entregador leva a maquininha": forms of payment, and nothing else. */
const DE_PAGAMENTO =
  /^(?:(?:[,;:.!]|[aeo]|gente|aceit\w+|cartao|cartoes|credito|debito|dinheiro|pix|online|maquininha|tambem|sim|n[ao]|entrega|ou|pode|pagar|com|passa\w*|temos|leva\w*|entregador|claro|em|pagamento|da|pra|por|[^\p{ASCII}]+)(?: |$))+$/u;
const FORMAS = ['loja.dinheiro', 'loja.pix', 'loja.cartao', 'loja.site'];
const PAGA_COM = /\b(?:cartao|cartoes|credito|debito|dinheiro|pix|online|maquininha)\b/;

/** Says nothing of the shop. */
const GENTILEZA =
  /^(?:[,;] )?(?:irmao|amig[oa]|querid[oa]|moc[oa]|chefe|parceir[oa]|ta na mao|(?:so )?um aviso|boa pergunta|(?:boa|otima) escolha|que (?:bom|legal|fofura|delicia|pena)|com prazer|imagina|fica tranquil[oa])(?: [,.!:;]| [^\p{ASCII}]+)*$/u;

/** Whether a piece is one of those that need no passage of the shop's texts to hold. */
export function ehSimples({ palavras, medidas }: Pedaco): boolean {
  const dita = palavras.join(' ');
  const aceita = FORMAS.map((qual) => medidas[qual] ?? 0);
  return (
    GENTILEZA.test(dita) ||
    (DE_PAGAMENTO.test(dita) && PAGA_COM.test(dita) && !medidas.nega && aceita.every((uma) => uma >= 0))
  );
}
