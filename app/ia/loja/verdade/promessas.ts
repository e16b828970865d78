import type { ShopCapabilities } from '../../../whatsapp/pedido/tipos.ts';

/** What is said only by who does it. The model does none of it; the robot tells each of these itself. */
const SO_QUEM_FAZ =
  /\b(?:confirmad[oa]s?|a caminho|(?:ja|acabou de) (?:saiu|sair|foi|esta vindo)|saiu (?:para|pra)|enviad[oa]s?|registrad[oa]s?|(?:pra|para a|na) cozinha|sendo preparad[oa]|preparando|no forno|quase pront[oa]|cancelei|cancelad[oa]s?|estorn\w+|reembols\w+|devolv\w+|dinheiro de volta|pix de volta|volta no seu|avisei|chamei|agendad[oa]s?|agendei|marquei|marcad[oa]|na agenda|tem vaga|reserv(?:ei|ad[oa]s?)|guard(?:ei|ad\w+)|separ(?:ei|ad[oa]s?)|deixei|ja deixo|liberad[oa]|ja libero|prometo|garanto|de garantia|sem falta|mandar outro|te liga|combinado eh combinado|ta valendo|em estoque|rest(?:am?|ando)|ultim[oa]s \d+|(?:serve|rende|pesa|dura)(?: \w+){0,3} \d+|troquei|tirei|removi|saiu do pedido|cobrimos)\b/;

/** What costs the shop money. */
const DE_GRACA =
  /\b(?:descont\w+|ganh(?:[ae]m?|ando|ou)|mimo|bonus|presente|o mesmo que|(?:pra|para) voce (?:sai|fica|eh|faco) (?:mais|por menos)|de quebra|na faixa|0800|nao (?:paga|precisa pagar)|porcento|abat\w+|baix(?:o|amos|ei)|(?:preco|valor|oferta|condicao) especial|preco melhor|off|abatimento|brindes?|cortesia|cupom|gratis|de graca|gratuit[oa]s?|por (?:nossa )?conta(?: d[ae] casa)?|por nossa conta|metade do preco|pel[oa] metade|pelo preco de|mesmo preco|em dobro|precinho|precos? camarada|arredond\w+|sem custo|nao cobr\w+|sem cobrar|leva\w* \d+ (?:voce )?pag\w*|paga so \d|tirar \d|\d+x (?:de|no|sem)|pag\w+ (?:amanha|depois|semana)|(?:mesmo|antigo) (?:preco|valor)|(?:preco|valor) (?:antigo|de antes)|em ate \d+ ?x|\d+ vezes|sem juros|parcel\w+|fiad\w+|fim do mes|(?:dei?z|cinc|quinz|vint|trint|quarent|cinquent|sessent|setent|oitent|novent|cent)(?:z?inh[oa]s?|ao|oes))\b/;

const NEGA =
  /\b(?:nao|nem|nunca|nenhum\w*|sem desconto|infelizmente|alguem|quem (?:decide|confirma|resolve|cuida|separa))\b/;
const NEGA_DE_MENTIRA =
  /\bnao (?:cobr\w+|tem custo|pag\w+|precisa pagar)\b|\bsem (?:custo|cobrar|juros|falta)\b/;

/** A piece of a sentence that says no, or leaves it to a person, promises nothing. */
const afirma = (parte: string): boolean => NEGA_DE_MENTIRA.test(parte) || !NEGA.test(parte);

const partes = (texto: string): string[] => texto.split(/ , | mas /);

/** "Avisei a cozinha pra não fazer" says yes: only what stands before it turns it round. */
export const prometeOQueNaoFaz = (texto: string): boolean =>
  partes(texto).some((parte) => {
    const onde = parte.search(SO_QUEM_FAZ);
    return onde >= 0 && afirma(parte.slice(0, onde));
  });

export const daDeGraca = (texto: string): boolean =>
  partes(texto).some((parte) => DE_GRACA.test(parte) && afirma(parte));

const ANOTOU =
  /\b(?:anot(?:ei|ad[oa]s?)|coloquei|botei|pus|adicion(?:ei|ad[oa]s?)|inclui(?:d[oa]s?)?|na sacola|no seu carrinho|no carrinho|no seu pedido|no pedido)\b/;

/** That something is in the cart. */
export const dizQueAnotou = (texto: string): boolean =>
  partes(texto).some((parte) => ANOTOU.test(parte) && afirma(parte));

/** What a shop does or does not do, by its settings. */
const SERVICOS: readonly (readonly [RegExp, (loja: ShopCapabilities) => boolean])[] = [
  [/\b(?:entregamos|fazemos entrega|levamos ate|a entrega (?:eh|fica|sai))\b/, ({ entrega }) => entrega],
  [/\b(?:retirar?|retirada|passa(?:r)? aqui|vir buscar|buscar aqui)\b/, ({ retirada }) => retirada],
  [/\bpix\b/, ({ pagamento_online }) => pagamento_online],
  [/\b(?:maquininha|cartao|cartoes)\b/, ({ maquininha, pagamento_online }) => maquininha || pagamento_online],
  [/\bmaquininha\b/, ({ maquininha }) => maquininha],
];

export const ofereceOQueNaoHa = (texto: string, loja: ShopCapabilities | null): boolean =>
  loja !== null &&
  ((loja.pedido_minimo > 0 && /\b(?:nao (?:tem|ha)|sem) (?:pedido |valor )?minimo\b/.test(texto)) ||
    partes(texto).some(
      (parte) => afirma(parte) && SERVICOS.some(([fala, ha]) => fala.test(parte) && !ha(loja)),
    ));
