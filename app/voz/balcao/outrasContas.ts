import type { Frase } from '../../lingua/desfechos/medidas.ts';
import { pecasEm } from '../../produtos/lerPedido/quantas.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import { unidadeDe } from '../unidades.ts';
import type { NoBalcao } from './decidir.ts';
import type { Ordem } from './ordem.ts';
import { tantosDitos } from './tantoDito.ts';
import { quantosDeCada } from './umDeCada.ts';

/** The same goods in other numbers: as many as there are of what they go with, or as the shop packs them. */

/** "E as porcas", of six bolts in the sale, and "uma porca pra cada": as many as there are of those. */
export function tantasQuantasHa(
  { acoes, falas, pergunta }: Ordem,
  { numeros }: Frase,
  { linhas, entraram }: NoBalcao,
): Ordem[] {
  const ultima = linhas.findLast(({ id }) => entraram.includes(id)) ?? linhas.at(-1);
  if (!ultima || ultima.quantidade < 2 || pergunta || acoes.length === 0) return [];
  // "Balanceia os quatro", of four tyres.
  if (numeros.some((um) => um !== ultima.quantidade)) return [];
  const outras = acoes.map((acao) =>
    acao.tipo === 'colocar' && acao.quantidade === 1 && linhas.every(({ id }) => id !== acao.produto.id)
      ? { ...acao, quantidade: ultima.quantidade }
      : acao,
  );
  return outras.every((acao, i) => acao !== acoes[i]) ? [{ acoes: outras, falas, pergunta }] : [];
}

/** "Hora e meia de serviço", read as half of one. */
export function naMedidaDita({ acoes, falas, pergunta }: Ordem, { normais }: Frase): Ordem[] {
  const [tanto] = tantosDitos(normais);
  const outras = acoes.map((acao) =>
    acao.tipo === 'colocar' && tanto && acao.quantidade !== tanto && unidadeDe(acao.produto)
      ? { ...acao, quantidade: tanto }
      : acao,
  );
  return outras.some((acao, i) => acao !== acoes[i]) ? [{ acoes: outras, falas, pergunta }] : [];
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

/** "Unha de três cachorros": the number in the middle counts the work; "cola e fita, três de cada", all of it. */
export function comONumeroDito({ acoes, falas, pergunta }: Ordem, { numeros, normais }: Frase): Ordem[] {
  const [acao, outra] = acoes;
  const [quantidade = 0, mais] = numeros;
  if (outra && !pergunta && normais.includes('cada')) {
    const deCada = quantosDeCada(normais);
    const todas = acoes.map((uma) => (uma.tipo === 'colocar' ? { ...uma, quantidade: deCada } : uma));
    return [{ acoes: todas, falas, pergunta }];
  }
  if (acao?.tipo !== 'colocar' || outra || mais || pergunta || acao.quantidade !== 1) return [];
  const chamaSe = acao.produto.nome.match(/\d+/g)?.includes(String(quantidade));
  return quantidade > 1 && Number.isInteger(quantidade) && !chamaSe
    ? [{ acoes: [{ ...acao, quantidade }], falas, pergunta }]
    : [];
}

/** From so many on a number is also what a package holds: "mil cartões". */
const EM_PACOTE = 50;

/**
 * "Dez sacos de lixo", which come in tens, are one package or ten of them, and "quinze copos" fifteen or two: the other way
 * to count them.
 */
export function contadosDoOutroJeito(
  { acoes, falas, pergunta }: Ordem,
  { numeros, normais }: Frase,
): Ordem[] {
  const outras = acoes.map((acao) => {
    if (acao.tipo !== 'colocar') return acao;
    const { produto, quantidade } = acao;
    const pecas = pecasEm(produto);
    // "CARTAO VISITA 1000".
    if (pecas < 2 && quantidade >= EM_PACOTE && produto.nome.split(' ').includes(String(quantidade)))
      return { ...acao, quantidade: 1 };
    if (pecas < 2) return acao;
    if (numeros.includes(quantidade * pecas)) return { ...acao, quantidade: quantidade * pecas };
    // "Meio cento de coxinha".
    if (normais.includes('meio') && quantidade * 2 === pecas) return { ...acao, quantidade: 0.5 };
    return quantidade >= pecas && numeros.includes(quantidade)
      ? { ...acao, quantidade: Math.ceil(quantidade / pecas) }
      : acao;
  });
  return outras.some((acao, i) => acao !== acoes[i]) ? [{ acoes: outras, falas, pergunta }] : [];
}

/**
 * "Troca pela diária", of four hours, and "leva o fardo", of six bottles: what comes in is one, and not as many as went. "Uma
 * vira grande" changes one of them.
 */
export function trocaContada(
  { acoes, falas, pergunta }: Ordem,
  { numeros, normais }: Frase,
  { linhas, prateleira }: NoBalcao,
): Ordem[] {
  const [acao, outra] = acoes;
  if (acao?.tipo !== 'trocar' || outra || pergunta) return [];
  const { sai, entra } = acao;
  const tinha = linhas.find(({ id }) => id === sai.id)?.quantidade ?? 0;
  const produto = prateleira.porId.get(entra.id);
  const doNome: readonly string[] = entra.nome.match(/\d+/g) ?? [];
  const dita = numeros.find((um) => um !== tinha && !doNome.includes(String(um)));
  const quantidade = dita ?? 1;
  if (!produto || quantidade === tinha) return [];
  const emParte = quantidade < tinha && (dita || normais.some((uma) => /^uma?$/.test(uma)));
  return [null, ...(emParte ? [quantidade] : [])].map((saem) => ({
    ...{ falas, pergunta },
    acoes: [
      { tipo: 'tirar', produto: sai, quantidade: saem },
      { tipo: 'colocar', produto, quantidade },
    ],
  }));
}
