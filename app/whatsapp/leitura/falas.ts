/*
 * Lists the set phrases by which a message greets, thanks, agrees, refuses, waits, closes, gives
 * up or asks to go on in the chat. Commas part the phrases, and several strings given to `frases`
 * make one set. The EM_VOLTA sets hold words that may stand around such a phrase without changing
 * what it does. Many phrases are in more than one set, so a match alone does not settle the
 * meaning: the reader's order and the state of the conversation have to.
 */
import { frases } from '../frases.ts';

/** The short things that people say to a shop, whole. All texts are in their normal form, without punctuation. */

const VOCATIVOS =
  'moço, moça, amigo, amiga, amor, querido, querida, meu bem, mano, cara, chefe, patrão, irmão, parceiro, vizinho, vizinha, gente, pessoal, dona, seu, tio, tia, jovem, meu anjo, flor, linda, lindo, meu querido, minha querida, minha linda';
/**
 * Holds very common words such as "é", "eu", "já" and "aqui", so a match here says nothing by
 * itself.
 */
const CORTESIA =
  'por favor, por gentileza, por favorzinho, se puder, se possível, obrigado, obrigada, muito obrigado, muito obrigada, valeu, grato, grata, agradeço, deus abençoe, tá, viu, né, aí, então, agora, já, ah, ai, hum, hmm, é, e, eu, aguardo, aguardando, fico no aguardo, no aguardo, opa, ué, tudo bem, tá bom, aqui';
export const EM_VOLTA = frases(VOCATIVOS, CORTESIA);

/**
 * "opa" and "tudo bem" are courtesy words above as well, so they can open a message or merely go
 * along with another phrase.
 */
export const CUMPRIMENTO = frases(
  'oi, oie, olá, ola, opa, eai, e aí, eae, salve, fala, bom dia, boa tarde, boa noite, boa, bom, tudo bem, td bem, tudo bom, tudo certo, como vai, tudo joia, alô, alo, hey, ei, hello, oi tudo bem, tem alguém aí, alguém aí, tá aí, boa tardinha, bom domingo, boa madrugada',
);
/**
 * Goodbyes are in here too: "tchau" and "até mais" are taken like a thank you.
 */
export const AGRADECIMENTO = frases(
  'obrigado, obrigada, muito obrigado, muito obrigada, valeu, agradeço, deus abençoe, grato, grata, de nada, imagina, brigadão, tchau, até mais, até logo, até, falou, abraço, abraços, beijo, beijos, bom trabalho, bom descanso, amém, gratidão',
);

const DIZ_SIM =
  'sim, s, isso, isso mesmo, isso aí, é isso, é isso aí, é isso mesmo, exato, exatamente, correto, corretíssimo, certo, certinho, tá certo, tá certinho, tudo certo, tudo certinho, está certo, está tudo certo, tá tudo certo, tá tudo certinho, tá tudo ok, tudo ok, ok, okay, okk, okey, beleza, claro, com certeza, lógico, pode, pode ser, pode sim, pode mandar, pode mandar ver, pode fechar, pode confirmar, pode finalizar, pode fazer, pode preparar, pode enviar, pode concluir, pode crer, pode pá, confirmo, confirma, confirmado, confirmadíssimo, confere, conferido, positivo, perfeito, perfeitamente, show, show de bola, top, joia, massa, ótimo, tá ótimo, excelente, maravilha, bora, bora lá, manda, manda ver, manda aí, manda bala, mandar, fechou, fechado, demorou, tranquilo, suave, combinado, é, eh, yes, tá, tá bom, tá bem, tá show, tá perfeito, quero, quero sim, eu quero, verdade, é verdade, só isso, é só isso, valeu, aprovado, tudo, correta, certeza, certa, tá certa, tá tudo, está, tudo isso, pedido, o pedido, meu pedido';
/**
 * Shares "pode mandar", "fechou", "só isso" and "tá bom" with FECHA. Whether they confirm a
 * question or end the order depends on what was asked before, so test the two sets with that in
 * mind.
 */
export const SIM = frases(DIZ_SIM);

/**
 * The whole phrase matters, because a longer one turns the meaning: "não quero" refuses, "não
 * quero mais" is in LIMPA and gives up the order, and "não quero mais nada" is in FECHA and
 * completes it.
 */
export const NAO = frases(
  'não, n, não não, nada, nada não, nenhum, nenhuma, negativo, errado, tá errado, está errado, não tá certo, não está certo, não é isso, não quero, não obrigado, não obrigada, não precisa, agora não, por enquanto não, nem, nunca, deixa, não por enquanto, nenhum desses, nenhuma dessas, nenhum deles, nada disso',
);

/**
 * The customer is still busy and nothing has been decided. "Vou mandar" promises something and
 * belongs here, while "pode mandar" gives the go-ahead and is in SIM and FECHA. The minute is
 * listed both as "um" and as "1".
 */
export const ESPERA = frases(
  'espera, espera aí, peraí, pera, pera aí, perai, calma, calma aí, só um minuto, só um minutinho, um minuto, um minutinho, 1 minuto, 1 minutinho, um momento, um instante, só um momento, só um instante, só um segundo, um segundo, já te mando, já mando, já vou mandar, vou mandar, vou ver, deixa eu ver, deixa eu pensar, já já, ja ja, aguarda, aguarde, segura, segura aí, vou te passar, já te passo, já passo, vou pegar aqui, vou confirmar, rapidinho',
);

/**
 * Three groups: verbs of finishing, ways to say "only this", and ways to say "nothing more". The
 * bare "só" and "tudo" are among them, so this set is meant for a whole message and not for a
 * search inside a longer one.
 */
export const FECHA = frases(
  'prontinho, já é, fecha pra mim, fechar, fechado, fecha, fechou, finalizar, finaliza, encerrar, encerra, concluir, conclui, acabou, acabei, pronto, pode mandar, manda aí, pode fechar, pode finalizar, pode encerrar, pode trazer, pode enviar, fechar a conta, fecha a conta, fechar conta, fechar o pedido, fecha o pedido, fechar pedido, terminei, terminou',
  'só, é só, só isso, é só isso, somente isso, somente, apenas isso, apenas, é isso, era isso, era só isso, só isso aí, é isso aí, isso é tudo, é tudo, tudo, só, isso só, só mesmo',
  'mais nada, nada mais, não mais nada, mais nada não, não quero mais nada, nada além disso, tá bom assim, tá ótimo assim, já tá bom, tá bom, chega, basta, por enquanto só, por hoje só, acho que é isso, acho que é só, acho que só',
);
/**
 * "Não", "quero" and "pedido" are harmless only beside a closing phrase, as in "não, só isso";
 * without one they close nothing.
 */
export const EM_VOLTA_DO_FECHO = frases(
  'ok, tá bom, tá, tá ótimo, certo, beleza, sim, não, então, aí, pra mim, mesmo, por enquanto, por hoje, hoje, agora, acho que, acho, isso, assim, aí, também, já, ali, viu, por agora, no momento, de resto, e',
  'pode, pode ser, quero, prefiro, melhor, vou, eu, isso aí, ser, é, era, foi, tudo, perfeito, show',
  'o, a, meu, pedido, carrinho, compra, conta, pra entregar, pra retirar',
);

/**
 * Bare "cancela", "esquece" and "deixa pra lá" are left to DESISTE, because they may be about a
 * single item. Here the phrase names the order or everything, or is a plain word of giving up.
 * Adding a short, vague phrase here could empty a whole cart.
 */
export const LIMPA = frases(
  'limpar, limpa, limpa tudo, cancelar, recomeçar, começar de novo, apagar tudo, apaga tudo, zerar, zera, cancelar tudo, cancela tudo, cancela o pedido, cancela meu pedido, cancelar o pedido, cancelar pedido, cancela pedido, cancelar meu pedido, cancele o pedido, cancele, cancele tudo, cancela esse pedido, tira tudo, desisto, desisti, desistir, não quero mais, não vou querer mais, não vou mais querer, não quero mais o pedido, não quero mais pedir, esquece o pedido, esquece tudo, deixa pra lá o pedido',
);
/** Give up an order too, but only where nothing smaller can be meant. */
export const DESISTE = frases(
  'cancela, cancele, desisto, desisti, deixa pra lá, esquece, deixa quieto, deixa, não quero mais, não vou querer',
);

/**
 * Covers both the wish to order by message and the trouble that leads to it, such as a link that
 * does not open.
 */
export const AQUI = frases(
  'aqui, por aqui, aqui mesmo, pelo whats, pelo whatsapp, pelo zap, no whats, no whatsapp, no zap, por mensagem, pela conversa, com você, contigo, por você, sem link, sem site, sem aplicativo, não consigo abrir, não quero entrar no site, não abre, não tá abrindo, link não abre, o link não abre',
);
/**
 * Lets the phrase sit in a longer sentence: "não consigo abrir o link" is a phrase of AQUI
 * followed by "o" and "link" from here.
 */
export const EM_VOLTA_DO_AQUI = frases(
  'o, a, link, site, pode, ser, pode ser, quero, prefiro, melhor, vou, fechar, fecha, fazer, faz, finalizar, pedir, continuar, continua, segue, seguir, anota, anotar, mesmo, por, tudo, isso, eu, pedido, me, ajuda, não, sei, mexer, sim, e, é, no, nisso, entrar, consigo, quero, tenho, pagar',
);
