import { frases } from '../../whatsapp/frases.ts';
import { palavrasDe, palavrasDoCadastro } from '../cadastro.ts';
import { abaDe, destinoPeloNome, ehChamadoAssim, palavrasDaTela } from '../destinos.ts';
import type { Aba, IrPara } from '../tipos.ts';
import { depoisDe, dizQuantidade, SEM_ARTIGO, semInicio } from './inicio.ts';

const ANTES = frases('e, ai, entao, agora');
const IR =
  /^(?:abre|abro|abra|abrir|vai|va|vamos|ir|entra|entrar|mostra|mostrar|me mostra|volta|voltar|(?:leva|me leva|me leve)(?= (?:pr[ao]|para)\b)|(?:passa|troca|pula)(?= (?:pr[ao]|para)\b)|quero ver|quero ir|ver|olha|olhar|da uma olhada|confere|conferir|checa) (.+)$/;
const PARA = frases('pra, para, pro, na, no, nas, nos, em, a, o, as, os, de, da, do, minha, meu');

/** What follows "abre a", "vai pra"; null without such words. */
function depoisDeIr(t: string): string | null {
  const resto = depoisDe(ANTES, IR, t)?.[1];
  return resto === undefined ? null : semInicio(PARA, resto).replace(SEM_ARTIGO, '').trim();
}

/** "Abre a tela de vendas" wants the screen, not the figures. */
export function pedeATela(t: string): boolean {
  const destino = depoisDeIr(t)?.replace(/^(?:tela|aba|parte) (?:de|da|do|das|dos) /, '');
  return (
    destino !== undefined &&
    destinoPeloNome(destino) !== null &&
    !/\b(?:hoje|ontem|semana|mes|relatorio|resumo)\b/.test(t)
  );
}

/** Without a verb of going only a name by itself is a place: "o cliente quer uma água" is none. */
export function aAbaDaFrase(t: string): Aba | IrPara | null {
  const pedido = depoisDeIr(t);
  const nome = pedido ?? t.replace(SEM_ARTIGO, '').trim();
  const destino = /\bgaveta\b/.test(nome) ? null : destinoPeloNome(nome);
  if (!destino || (pedido === null && palavrasDe(nome).length > 3)) return null;
  const aba = abaDe(destino);
  const peloNomeCerto = destino.chama.some((chamado) => ehChamadoAssim(nome, chamado));
  return !peloNomeCerto && pedido !== null && nome.includes(' ')
    ? { tipo: 'irPara', nome, alternativa: aba }
    : aba;
}

const ANTES_DE_ONDE = frases('e, ai, mano');
const ONDE =
  /^onde (?:(?:e que|que) )?(?:(?:eu|a gente) )?(?:ficam?|muda|mudo|mudar|troca|troco|trocar|configura|configuro|configurar|ajusta|ajusto|acho|encontro|vejo|ve|coloca|coloco|cadastra|cadastro|ativa|ativo|liga|ligo|desliga|desligo) (?:(?:o|a|os|as) )?(.+)$/;
const POR_EDUCACAO = frases('pra mim, por favor, ai, ae, aqui, la');
const ANTES_DO_NOME = frases('na, no, nas, nos, da, do, de, a, o, tela, aba, parte, cartao');

/** Any other screen, by whatever name it has. An order that was not understood is no screen. */
export function aTelaDaFrase(t: string, catalogo: readonly { nome: string }[]): IrPara | null {
  const dito = depoisDe(ANTES_DE_ONDE, ONDE, t)?.[1] ?? depoisDeIr(t);
  if (dito === null) return null;
  const nome = semInicio(ANTES_DO_NOME, POR_EDUCACAO.tirar(dito));
  const doCadastro = palavrasDoCadastro(catalogo);
  const ehPedido =
    dizQuantidade(nome) || palavrasDe(nome).some((palavra) => palavra.length >= 3 && doCadastro.has(palavra));
  return palavrasDaTela(nome).length > 0 && !ehPedido ? { tipo: 'irPara', nome } : null;
}
