import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { conjunto, frases, simplificar } from '../../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro } from '../cadastro.ts';
import type { Tirar, Trocar } from '../tipos.ts';
import { depoisDe, dizQuantidade, NUMERO_DITO, semInicio } from './inicio.ts';

const ANTES = frases(`
  e, ai, pode, entao, agora, so, ne, nao, o, oh, ei, mano, cara, olha, opa, faz favor, por favor, tipo, assim
`);
const NO_CARRINHO =
  /\b(?:do|da|no|na|desse|dessa|desta|deste)(?: (?:meu|minha))? (?:carrinho|conta|venda|pedido|compra|comanda)\b/g;
const SOBRAS = frases(`
  aqui, ai, ae, essa, esse, esta, este, so, somente, apenas, pra mim, por favor, ta, la, fora
`);
const semSobras = (parte: string): string => SOBRAS.tirar(parte.replace(NO_CARRINHO, ' '));

const TROCA =
  /^(?:troca|trocar|troque|troco|muda|mudar|substitui|substituir) (?:(?:a|o|as|os|essa|esse) )?(.+?) (?:pelas?|pelos?|por|pra|para) (?:(?:as?|os?|uma?) )?(.+)$/;
const ANTES_DO_EM_VEZ = frases('e, ai, pode, entao');
const EM_VEZ =
  /^(?:em vez|ao inves|no lugar) (?:da|de|do|das|des|dos) (.+?) (?:coloca|bota|poe|manda|quero|me ve|me da) (?:(?:a|o|uma|um) )?(.+)$/;

export function oTrocarDaFrase(t: string): Trocar | null {
  const achado = depoisDe(ANTES, TROCA, t) ?? depoisDe(ANTES_DO_EM_VEZ, EM_VEZ, t);
  const [sai, entra] = [semSobras(achado?.[1] ?? ''), semSobras(achado?.[2] ?? '')];
  return sai && entra ? { tipo: 'trocar', sai, entra } : null;
}

const TIRA =
  /^(?:tira|tirar|tire|tiro|remove|remover|retira|retirar|desconta|cancela|cancelar|apaga|apagar|exclui|excluir) (.+)$/;
const PODE_SER_OUTRA_COISA = /\b(?:cancela|cancelar|apaga|apagar|exclui|excluir)\b/;
const ANTES_DO_QUE_SAI = frases('e, tipo, assim, ne');
const QUANTOS_SAEM = new RegExp(`^(?:(?:a|o|as|os) )?(${NUMERO_DITO})\\b *`);
const NAO_E_ITEM = frases('tudo, isso, item, esse item, a venda, venda, conta');

/** The line is looked for in the cart when the command is carried out. */
export function oTirarDaFrase(t: string, catalogo: readonly { nome: string }[]): Tirar | null {
  const dito = depoisDe(ANTES, TIRA, t)?.[1];
  if (dito === undefined) return null;
  const resto = semInicio(ANTES_DO_QUE_SAI, semSobras(dito));
  const [contado = '', numero] = QUANTOS_SAEM.exec(resto) ?? [];
  const quantidade = numero === undefined ? null : (POR_EXTENSO.get(numero) ?? Number(numero));
  const termo = resto
    .slice(contado.length)
    .replace(/^(?:a|o|as|os|de|da|do|das|dos) /, '')
    .replace(/(?:^| )(?:a|o|as|os)$/, '')
    .trim();

  if (termo === '' || NAO_E_ITEM.eh(termo) || quantidade === 0) return null;
  // "Cancela a mesa" takes no product out.
  const doCadastro = palavrasDoCadastro(catalogo);
  if (PODE_SER_OUTRA_COISA.test(t) && !palavrasDe(termo).some((palavra) => doCadastro.has(palavra)))
    return null;
  return { tipo: 'tirar', termo, quantidade };
}

/** "Quanto é o X-tudo?" */
function chamaUmProduto(t: string, catalogo: readonly { nome: string }[]): boolean {
  const [dito] = /[a-z0-9]+ (?:tudo|isso|conta|compra)\b/.exec(t) ?? [];
  return dito !== undefined && catalogo.some(({ nome }) => ` ${simplificar(nome)} `.includes(` ${dito} `));
}

const PERGUNTA_O_TOTAL =
  /\b(?:quanto|qto)\b.* (?:carrinho|conta|compra|tudo|isso)\b|\btotal d[oa] (?:carrinho|conta|compra|venda)\b/;
/** Those ask for a report, or for somebody's account. */
const DE_OUTRA_CONTA = conjunto(`
  hoje ontem semana mes ano dia vendi vendeu vendemos faturei faturou entrou movimento fiado devendo deve mesa comanda
`);

/** "Quanto deu?", with the customer at the counter. */
const SO_QUANTO =
  /^(?:e |ai |entao )*(?:quanto|qto)(?: que)? (?:ta|esta|deu|da|e|foi|ficou|fica|vai dar|ta dando)(?: (?:ai|agora|ate agora|entao|mesmo|pra ele|pra ela))*$/;

export function perguntaOTotalDoCarrinho(t: string, catalogo: readonly { nome: string }[]): boolean {
  if (SO_QUANTO.test(t)) return true;
  const semArtigos = t.replace(/\buma?\b/g, ' ');
  return (
    PERGUNTA_O_TOTAL.test(t) &&
    !chamaUmProduto(t, catalogo) &&
    !palavrasDe(t).some((palavra) => DE_OUTRA_CONTA.has(palavra)) &&
    !dizQuantidade(semArtigos)
  );
}
