import type { Frase } from '../../../lingua/desfechos/medidas.ts';
import { pecasEm } from '../../../produtos/lerPedido/quantas.ts';
import type { Acao, VoiceAction } from '../../maos/tipos.ts';
import { unidadeDe, vendeTanto } from '../../unidades.ts';
import { dizONumero } from '../coisas/contas.ts';
import { nomeiaONumero } from '../coisas/outraDaEspecie.ts';
import { quantasDeCada } from '../coisas/quantasDeCada.ts';
import { tantosDitos } from '../coisas/tantoDito.ts';
import type { NoBalcao } from '../decidir.ts';
import { type Ordem, tirar } from '../ordem.ts';
import { ultimaLinha } from './apontadas.ts';

/** The same goods in other numbers: as many as there are of what they go with, or as the shop packs them. */

/** Nothing where each count stays as it is. */
function recontar({ acoes, falas, pergunta }: Ordem, quantasDe: (acao: Acao<'colocar'>) => number): Ordem[] {
  let mudou = false;
  const outras = acoes.map((acao) => {
    if (acao.tipo !== 'colocar') return acao;
    const quantidade = quantasDe(acao);
    mudou ||= quantidade !== acao.quantidade;
    return { ...acao, quantidade };
  });
  return mudou ? [{ acoes: outras, falas, pergunta }] : [];
}

const EM_TODAS = /^(?:cada|tod[oa]s)$/;

/** "E as porcas", of six bolts in the sale, and "uma porca pra cada": as many as there are of those. */
export function tantasQuantasHa(ordem: Ordem, { normais, numeros }: Frase, balcao: NoBalcao): Ordem[] {
  const { quantidade = 0 } = ultimaLinha(balcao) ?? {};
  const saoNovas = ordem.acoes.every(
    (acao) =>
      acao.tipo === 'colocar' &&
      acao.quantidade === 1 &&
      balcao.linhas.every(({ id }) => id !== acao.produto.id),
  );
  // "Balanceia os quatro", of four tyres.
  const dizOutra = numeros.some((um) => um !== quantidade);
  if (ordem.pergunta || !saoNovas) return [];
  // "Uma coca pra cada", "bordado em todas": as many as stand in the whole sale.
  const todas = balcao.linhas.reduce((soma, linha) => soma + linha.quantidade, 0);
  const emTodas =
    balcao.linhas.length > 1 && Number.isInteger(todas) && normais.some((uma) => EM_TODAS.test(uma));
  return [
    ...(quantidade < 2 || dizOutra ? [] : recontar(ordem, () => quantidade)),
    ...(emTodas ? recontar(ordem, () => todas) : []),
  ];
}

/** "Hora e meia de serviço", read as half of one. */
export function naMedidaDita(ordem: Ordem, { normais }: Frase): Ordem[] {
  const [tanto] = tantosDitos(normais);
  return tanto ? recontar(ordem, ({ produto, quantidade }) => (unidadeDe(produto) ? tanto : quantidade)) : [];
}

/** "Depois das luzes ela fez hidratação", "no meio delas um girassol": what is in the sale is only spoken of. */
export function soOQueFalta({ acoes, falas, pergunta }: Ordem, { linhas, prateleira }: NoBalcao): Ordem[] {
  const novas = acoes.flatMap((acao): VoiceAction[] => {
    const entra = acao.tipo === 'trocar' ? prateleira.porId.get(acao.entra.id) : undefined;
    if (entra) return [{ tipo: 'colocar', produto: entra, quantidade: 1 }];
    const daVenda = acao.tipo === 'colocar' && linhas.some(({ id }) => id === acao.produto.id);
    return daVenda || acao.tipo === 'tirar' ? [] : [acao];
  });
  return novas.length > 0 && novas.some((acao, i) => acao !== acoes[i])
    ? [{ acoes: novas, falas, pergunta }]
    : [];
}

/** "Unha de três cachorros": the number in the middle counts the work. */
export function comONumeroDito(ordem: Ordem, { numeros }: Frase): Ordem[] {
  const [acao, outra] = ordem.acoes;
  const [dita = 0, mais] = numeros;
  if (acao?.tipo !== 'colocar' || outra || mais || ordem.pergunta || acao.quantidade !== 1) return [];
  return dita > 1 && Number.isInteger(dita) && !dizONumero(acao.produto, dita)
    ? recontar(ordem, () => dita)
    : [];
}

/** "Cola e fita, três de cada": the number counts both. */
export const tantosDeCada = (ordem: Ordem, { normais }: Frase): Ordem[] =>
  ordem.acoes.length > 1 && !ordem.pergunta && normais.includes('cada')
    ? recontar(ordem, ({ produto }) => quantasDeCada(normais)(produto))
    : [];

/** From so many on a number is also what a package holds: "mil cartões". */
const EM_PACOTE = 50;
const EM_METADES = /\b(?:cento|cto|d[uú]zia|dz)\b/i;

/**
 * "Dez sacos de lixo", which come in tens, are one package or ten of them, and "quinze copos" fifteen or two: the other way
 * to count them.
 */
export function contadosDoOutroJeito(ordem: Ordem, { numeros, normais }: Frase): Ordem[] {
  const meio = normais.some((uma) => /^mei[oa]$/.test(uma));
  return recontar(ordem, ({ produto, quantidade }) => {
    const pecas = pecasEm(produto);
    // "CARTAO VISITA 1000".
    if (pecas < 2) return quantidade >= EM_PACOTE && dizONumero(produto, quantidade) ? 1 : quantidade;
    if (numeros.includes(quantidade * pecas)) return quantidade * pecas;
    // "Meio cento de coxinha", and no half package of cups.
    if (meio && quantidade * 2 === pecas && EM_METADES.test(produto.nome)) return 0.5;
    return quantidade >= pecas && numeros.includes(quantidade) ? Math.ceil(quantidade / pecas) : quantidade;
  });
}

/**
 * "Troca pela diária", of four hours, and "leva o fardo", of six bottles: what comes in is one, and not as many as went. "O
 * encarregado quer a dele grande" changes one of seven, "metade dos beijinhos por brigadeiro" half of them, and "não, carioca"
 * those that came last.
 */
export function trocaContada(
  { acoes, falas, pergunta }: Ordem,
  { numeros, normais }: Frase,
  { linhas, mudaram, prateleira }: NoBalcao,
): Ordem[] {
  const [acao, outra] = acoes;
  if (acao?.tipo !== 'trocar' || outra || pergunta) return [];
  const { sai, entra } = acao;
  const tinha = linhas.find(({ id }) => id === sai.id)?.quantidade ?? 0;
  const produto = prateleira.porId.get(entra.id);
  if (!produto) return [];
  const dita = numeros.find((um) => um !== tinha && vendeTanto(produto, um) && !nomeiaONumero(entra, um));
  const quantidade = dita ?? 1;
  const metade = normais.includes('metade') && Number.isInteger(tinha / 2) ? tinha / 2 : 0;
  const agora = mudaram.find(({ id }) => id === sai.id)?.muda ?? 0;
  return [
    ...(quantidade === tinha ? [] : [{ saem: null, quantidade }]),
    ...[...new Set([quantidade, metade, agora])].flatMap((parte) =>
      parte > 0 && parte < tinha ? { saem: parte, quantidade: parte } : [],
    ),
  ].map(({ saem, quantidade }) => ({
    ...{ falas, pergunta },
    acoes: [tirar(sai, saem), { tipo: 'colocar', produto, quantidade }],
  }));
}
