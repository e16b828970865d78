import { comoMandarOCardapio } from '../cardapio/cartazDoCardapio.ts';
import { type Meios, respirar } from './meios.ts';

/**
 * Today's menu as one picture with the list below it, drawn at this moment: a dish that has just run out must not look
 * like one to order. The whole list always arrives as text; `lista` is for where no picture does.
 */
export async function mandarOCardapio(meios: Meios, telefone: string, lista: string): Promise<boolean> {
  const { atendente, conexao, desenharOCartaz } = meios;
  const { cardapio, nomeDaLoja } = atendente;
  const modelo = atendente.modeloDaResposta('cardapio');
  const { legenda, textoAparte } = comoMandarOCardapio(cardapio, nomeDaLoja, modelo);
  const cartaz = await desenharOCartaz(cardapio, nomeDaLoja);
  const foi = cartaz !== null && (await conexao().enviarImagem(telefone, cartaz, legenda)).ok;
  if (foi && !textoAparte) return true;
  if (foi) await respirar(meios, 1000, 3000);
  const { ok } = await conexao().enviar(telefone, foi ? textoAparte : lista);
  return foi || ok;
}
