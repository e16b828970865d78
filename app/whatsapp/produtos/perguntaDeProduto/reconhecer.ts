import { conjunto, frases, LETRAS_LIDAS, simplificar } from '../../frases.ts';
import type { ProductQuestion } from '../tipos.ts';
import { palavrasDoTermo } from './palavras.ts';

/**
 * Whether a message asks about a product. It knows fixed shapes of questions and leaves the rest to a person: a
 * machine that answers what nobody asked talks over people.
 */

const SAUDACOES = frases(
  'boa tarde, bom dia, boa noite, tudo bem, tudo bom, td bem, td bom, por favor, por gentileza, com licença',
  'oi, olá, oie, opa, eai, e aí, ei, pfv, pf, amigo, amiga, moço, moça',
);

/** Questions for the shop itself: "não achei *entrega* na lista" would be worse than silence. */
export const NAO_E_PRODUTO = conjunto(`
  entrega entregas delivery retirada troco desconto promocao promocoes pix cartao maquininha debito credito dinheiro
  mesa mesas reserva vaga vagas estacionamento wifi banheiro horario aberto fechado cardapio menu pedido conta taxa
  frete endereco telefone whatsapp gente alguem pessoa atendente cupom cupons nota fiado parcelamento parcela hora
  horas abre abrem fecha fecham aberta fechada funciona funcionam entregam atende atendem demora tempo minutos fazem
  tamanho tamanhos faz fazer consigo posso podem aceita aceitam levam leva minimo
`);

/** A short message with one of these is talk, an address or an order, also where a product has such a name. */
export const NUNCA_E_PRODUTO_SOLTO = conjunto(`
  ok okay blz beleza valeu vlw obrigado obrigada obg brigado brigada tchau certo show top perfeito entendi otimo massa
  bom boa joia tranquilo falou flw kkk kkkk rsrs aguardo espero ja vou sou nome rua avenida quadra lote casa numero
  cep pix dinheiro cartao troco entrega retirar buscar quero queria querer gostaria manda mande
`);

const QUEM_TEM = frases(
  'tem, tens, teria, teriam, vende, vendem, vendendo, trabalha com, trabalham com, possui, possuem',
  'tá tendo, tão tendo, tá vendendo, tão vendendo, rola, sobrou, chegou, encontro, acho, tenho como comprar',
);

const ANTES_DE_QUEM_TEM = frases(
  'vocês, vcs, vc, você, aí, aê, ei, aqui, lá, então, e, me diz se, me fala se, sabe se, será que',
  'só pra saber se, ainda, hoje, por acaso, oi, moça, moço, amigo, amiga, tipo, mas, você sabe se, me fala, me diz, já',
  ...['queria', 'quero', 'gostaria de', 'vim', 'preciso', 'só queria'].flatMap((vontade) =>
    ['saber', 'perguntar', 'ver'].flatMap((o) => [`${vontade} ${o} se`, `eu ${vontade} ${o} se`]),
  ),
);

const QUANTO =
  '(?:quanto (?:ta|esta|custa|e|fica|sai|vale|cobra|cobram|seria|ficaria)|qual (?:(?:o|e o|e|a|seria o) )?(?:preco|valor)|preco|valor|custa)';
const DEPOIS_DO_QUANTO = '(?:(?:os?|as?|uma?|d[aeo]s?|e|esta|ta|fica|sai|que|para|pra) )*';

/** "Quanto custa a coca", after any preamble; "coca quanto custa"; "coca vocês têm". */
const COM_PRECO = new RegExp(`${QUANTO} ${DEPOIS_DO_QUANTO}(.+)`);
const PRECO_NO_FIM = new RegExp(`^(.+?) (?:${QUANTO}|(?:(?:ta|esta|e|fica|custa|sai|que) )?quanto)$`);
const TEM_NO_FIM = /^(.+?) (?:(?:voces|vcs|vc) )?(?:tem|tens|vende|vendem|ta tendo|chegou)$/;
/** A slip for "quanto", but also a real word: "quando abre?" */
const QUANTO_COM_ERRO = new RegExp(`quando (?:ta|esta|custa|e|fica|sai) ${DEPOIS_DO_QUANTO}(.+)`);

const OFERTA =
  '(?:promocao|promocoes|promo|oferta|ofertas|desconto|descontos|barato|baratinho|em conta|liquidacao|queima)';
const TEM_OFERTA = new RegExp(`^(?:algu(?:ma?|ns|mas) )?${OFERTA}\\b`);
const MOSTRA_AS_OFERTAS = new RegExp(
  `(?:o ?que|quais|qual|quais sao|me manda|me mostra|manda|mostra|ver)\\b.{0,20}\\b${OFERTA}\\b`,
);
const SO_A_OFERTA = new RegExp(`^${OFERTA}(?: (?:de )?hoje)?$`);

/** The products asked about in one message. Nobody waits for an answer about more, and each costs a search. */
const TERMOS_NO_MAXIMO = 8;

/**
 * The products that a message asks about. The first piece that asks decides: in "tem amstel? quanto tá?" the second
 * question names nothing.
 */
export function ehPerguntaDeProduto(texto: string): ProductQuestion | null {
  const partes = pedacosDe(texto);
  for (const [lerTermo, explicita] of [
    [termoDoPedaco, true],
    [termoDoPedacoComErro, false],
  ] as const) {
    for (const parte of partes) {
      const termo = lerTermo(parte);
      if (termo) return pergunta(separarOsProdutos(parte, termo), explicita);
    }
  }

  const [parte, ...outras] = partes;
  if (!parte || outras.length > 0 || !texto.trimEnd().endsWith('?')) return null;
  const termo = limparTermo(parte);
  const vaga = /[a-z]/.test(termo) && termo.split(' ').length <= 4;
  return vaga ? pergunta(separarOsProdutos(parte, termo), false) : null;
}

/** A message that is only a name. Its caller answers it only where the shop sells something of that very name. */
export function ehNomeSolto(texto: string): ProductQuestion | null {
  const [parte, ...outras] = pedacosDe(texto);
  if (!parte || outras.length > 0 || texto.includes('?')) return null;
  const ditas = parte.split(' ');
  if (ditas.length > 4 || ditas.some((palavra) => NUNCA_E_PRODUTO_SOLTO.has(palavra))) return null;
  const termo = limparTermo(parte);
  if (!/[a-z]{3}/.test(termo) || termo.split(' ').length > 3) return null;
  return { ...pergunta([termo], false), solta: true };
}

/** Asks what is on offer today, without naming a product. */
export const ehPerguntaDePromocao = (texto: string): boolean =>
  pedacosDe(texto).some(
    (parte) =>
      TEM_OFERTA.test(depoisDeQuemTem(parte)) || MOSTRA_AS_OFERTAS.test(parte) || SO_A_OFERTA.test(parte),
  );

const pergunta = (termos: string[], explicita: boolean): ProductQuestion => ({
  termo: termos[0] ?? '',
  termos,
  explicita,
});

/** The sentences of a message, simplified and without greetings. */
const pedacosDe = (texto: string): string[] =>
  texto
    .slice(0, LETRAS_LIDAS)
    .split(/[?!.;\r\n]+/)
    .map((frase) => semSaudacao(simplificar(frase)))
    .filter((frase) => frase !== '');

const semSaudacao = (parte: string): string => SAUDACOES.restos(parte)[0] ?? '';

const depoisDeQuemTem = (parte: string): string =>
  QUEM_TEM.depoisDeUma(ANTES_DE_QUEM_TEM.restos(parte)[0] ?? '') ?? '';

/** Empty when the piece does not ask, or asks the shop and not for a product. */
const termoDoPedaco = (parte: string): string =>
  limparTermo(depoisDeQuemTem(parte)) ||
  limparTermo(COM_PRECO.exec(parte)?.[1]) ||
  limparTermo(PRECO_NO_FIM.exec(parte)?.[1]) ||
  limparTermo(TEM_NO_FIM.exec(parte)?.[1]);

const termoDoPedacoComErro = (parte: string): string => limparTermo(QUANTO_COM_ERRO.exec(parte)?.[1]);

function limparTermo(texto: string | undefined): string {
  const ditas = palavrasDoTermo(texto);
  const nomeia = ditas.some((palavra) => /\D/.test(palavra) && !NAO_E_PRODUTO.has(palavra));
  return nomeia ? ditas.join(' ') : '';
}

/** "Coca e energético" are two products. Where one half names nothing, the name itself holds the "e". */
function separarOsProdutos(parte: string, termoInteiro: string): string[] {
  const metades = parte.split(' e ');
  const termos = metades.map(
    (metade) => termoDoPedaco(metade) || termoDoPedacoComErro(metade) || limparTermo(metade),
  );
  if (metades.length === 1 || termos.includes('')) return [termoInteiro];
  return [...new Set(termos)].slice(0, TERMOS_NO_MAXIMO);
}
