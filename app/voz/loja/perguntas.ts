import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { frases, simplificar } from '../../whatsapp/frases.ts';
import { LETRAS_DE_UMA_FRASE } from '../frase/inicio.ts';

export type CampoDaLoja =
  | 'cnpj'
  | 'razao_social'
  | 'nome_fantasia'
  | 'nome'
  | 'endereco'
  | 'telefone'
  | 'cep'
  | 'email'
  | 'cnae_descricao';

/** What the shopkeeper wants to know of the shop itself, and not of a product. */
export type ShopQuestion =
  | { tipo: 'dadosDaLoja'; campo: CampoDaLoja }
  /** Whether the till is open, and the cash that has to be in it. */
  | { tipo: 'caixaAgora' }
  | { tipo: 'comandas' }
  /** The number of a table in digits, or a word of its name. */
  | { tipo: 'comanda'; termo: string }
  | { tipo: 'devedores' }
  /** What one customer owes. */
  | { tipo: 'fiado'; nome: string }
  | { tipo: 'acabando' };

/** An order and no question: "abre o caixa", "mostra as comandas". */
const ORDEM = frases(`
  abre, abrir, abra, fecha, fechar, feche, coloca, poe, bota, adiciona, lanca, cancela, vai, ir, mostra
`);

/** The question in a phrase, the first kind that fits; null for anything else that is said at a counter. */
export function perguntaDaLoja(frase: string): ShopQuestion | null {
  const t = simplificar(frase);
  if (t === '' || t.length > LETRAS_DE_UMA_FRASE || ORDEM.depoisDeUma(t) !== null) return null;
  return (
    dosDadosDaLoja(t, frase) ??
    (perguntaDoCaixa(t) ? { tipo: 'caixaAgora' } : null) ??
    (perguntaDasComandas(t) ? { tipo: 'comandas' } : null) ??
    deUmaComanda(t) ??
    (perguntaQuemDeve(t) ? { tipo: 'devedores' } : null) ??
    doFiado(t, frase) ??
    (perguntaOQueAcaba(t) ? { tipo: 'acabando' } : null)
  );
}

const QUANTO = frases('quanto, qto');

const CAMPO: Record<string, CampoDaLoja> = {
  cnpj: 'cnpj',
  'razao social': 'razao_social',
  endereco: 'endereco',
  telefone: 'telefone',
  cep: 'cep',
  'nome fantasia': 'nome_fantasia',
  'nome da loja': 'nome',
  'nome da empresa': 'nome',
  cnae: 'cnae_descricao',
  atividade: 'cnae_descricao',
  email: 'email',
  'e mail': 'email',
};
const DITO_O_CAMPO = new RegExp(`\\b(?:${Object.keys(CAMPO).join('|')})\\b`);
const PEDE_O_DADO = frases('qual, quais, me fala, me diz, fala, diz, como, onde, tem');
/** "Qual o telefone do Zé?" asks of somebody else. */
const DA_LOJA = frases(`
  loja, empresa, nosso, nossa, meu, minha, da gente, cnpj, razao social, fantasia, cnae
`);

function dosDadosDaLoja(t: string, frase: string): ShopQuestion | null {
  const campo = CAMPO[DITO_O_CAMPO.exec(t)?.[0] ?? ''];
  const pergunta = PEDE_O_DADO.estaEm(t) || /\?\s*$/.test(frase);
  return campo && pergunta && DA_LOJA.estaEm(t) ? { tipo: 'dadosDaLoja', campo } : null;
}

const CAIXA = frases('caixa, gaveta');
const COMO_ESTA = /\b(?:ta|esta) (?:aberto|fechado)\b|\b(?:aberto|fechado)$/;
const TEM = frases('tem, ha, deve ter, era pra ter, tenho');
const NO_CAIXA = frases('no caixa, na gaveta, em dinheiro, de dinheiro');

const perguntaDoCaixa = (t: string): boolean =>
  CAIXA.estaEm(t) && (COMO_ESTA.test(t) || (QUANTO.estaEm(t) && TEM.estaEm(t) && NO_CAIXA.estaEm(t)));

const QUANTAS_COMANDAS = /\b(?:quantas|quais)\b.* (?:comanda|mesa)s?\b/;
const COMANDAS_ABERTAS = /\b(?:comanda|mesa)s? (?:aberta|ativa)s?\b|\bquanto .*\bnas (?:comanda|mesa)s\b/;
const COMANDAS = frases('comanda, comandas, mesa, mesas');
const DINHEIRO = frases('dinheiro, total, valor');

const perguntaDasComandas = (t: string): boolean =>
  QUANTAS_COMANDAS.test(t) ||
  COMANDAS_ABERTAS.test(t) ||
  // "O total da comanda do balcão" is asked of one: the sum of all would be charged to it.
  (QUANTO.estaEm(t) && DINHEIRO.estaEm(t) && COMANDAS.estaEm(t) && !comandaDita(t)?.certa);

/** In "a comanda da mesa 5" it is the table that is named. */
const UMA_COMANDA = /\b(?:mesa|comanda)( d[oa]s?)? (?!d[oa]s? |mesa\b|comanda\b)([a-z0-9]+)(?: e ([a-z]+))?/;
const DE_UMA = frases('quanto, qto, conta, total, deu, da quanto');

function deUmaComanda(t: string): ShopQuestion | null {
  const dita = DE_UMA.estaEm(t) ? comandaDita(t) : null;
  return dita && { tipo: 'comanda', termo: dita.termo };
}

/** `certa`: "mesa 5" and "comanda do Zé" name one; "em comanda eu tenho" may name none. */
function comandaDita(t: string): { termo: string; certa: boolean } | null {
  const [, de, palavra = '', outra = ''] = UMA_COMANDA.exec(t) ?? [];
  if (/^\d+$/.test(palavra)) return { termo: palavra, certa: true };
  const numero = POR_EXTENSO.get(palavra);
  if (numero === undefined) {
    return palavra === '' || NAO_E_NOME.eh(palavra) ? null : { termo: palavra, certa: de !== undefined };
  }
  // "Vinte e cinco" is one table, "cinco e seis" are two.
  const unidade = POR_EXTENSO.get(outra) ?? 0;
  const inteiro = numero >= 20 && numero % 10 === 0 && unidade < 10 ? numero + unidade : numero;
  return { termo: String(inteiro), certa: true };
}

const QUEM_DEVE = /\b(?:quem|alguem)\b.* (?:deve|pendur)|\bdevedor(?:es)?\b|\bfiados? (?:total|geral)\b/;
const A_RECEBER = frases('fiado, tenho, tem, falta');

const perguntaQuemDeve = (t: string): boolean =>
  QUEM_DEVE.test(t) || (QUANTO.estaEm(t) && /\breceber\b/.test(t) && A_RECEBER.estaEm(t));

/** "Quanto deve dar dois açaí?" is nobody's debt. */
const DEVE =
  /\b(?:deve(?! (?:dar|ter|ser|estar|custar|sair|ficar)\b)|devendo|devem)\b|\b(?:divida|fiado|conta|pendura[a-z]*) d[aeo]\b|\b(?:de|no|em) fiado\b/;
const QUANTO_OU_QUAL = frases('quanto, qto, qual');
const MESA = frases('mesa, comanda');
/** What people say around a customer's name. */
const NAO_E_NOME = frases(`
  quanto, qto, qual, quais, e, o, a, os, as, do, da, de, dos, das, me, fala, diz, diga, ai, ainda, total, deve, devendo,
  devem, esta, ta, ficou, fica, divida, fiado, conta, pendura, pendurou, pendurado, no, na, pra, para, mim, loja,
  cliente, senhor, senhora, seu, dona, dono, que, tem, hoje, agora, ate, deu, da, vai, aqui, la, ve, veja, olha, olhe, sabe, saber, confere,
  confira, checa, procura, mano, cara, tipo, assim, velho, ne, oh, ei, pro, ativa, ativas, aberta, abertas,
  alguma, coisa, nada
`);

/** "Quanto deu a conta da Cida?" */
function doFiado(t: string, frase: string): ShopQuestion | null {
  const pergunta = QUANTO_OU_QUAL.estaEm(t) || /\bdevendo\b.*\?\s*$/.test(frase);
  if (!DEVE.test(t) || !pergunta || MESA.estaEm(t)) return null;
  const nome = NAO_E_NOME.tirar(t)
    .split(' ')
    .filter((palavra) => !/^\d*$/.test(palavra))
    .join(' ');
  return nome ? { tipo: 'fiado', nome } : { tipo: 'devedores' };
}

const O_QUE = frases('o que, oque, quais, qual');
const ACABANDO = /\b(?:acaban|acabou|acabaram|faltan|pouco|baix|repor|comprar|em falta\b)/;
const ESTOQUE_BAIXO = frases('estoque baixo, estoque acabando, estoque fraco, pouco estoque');
/** "Qual a mais barata pra comprar?" and "qual o preço mais baixo?" */
const PRECO = frases('preco, precos, barato, barata, baratos, baratas, em conta');

/** "A coca acabou?" is asked of one product. */
const perguntaOQueAcaba = (t: string): boolean =>
  (O_QUE.estaEm(t) && ACABANDO.test(t) && !PRECO.estaEm(t)) || ESTOQUE_BAIXO.estaEm(t);
