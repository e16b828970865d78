import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import { abrirIndice } from '../../../produtos/procura/indice.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import type { NoBalcao } from '../decidir.ts';
import type { Desfecho } from '../desfechos.ts';
import { mudancas } from '../naVenda/mudancas.ts';

/** A word of what would be done, as it is compared with those that were said. */
export interface Feita {
  /** What it tells of: what is done, a thing that enters or leaves, an answer, a question. */
  papel: 'faz' | 'entra' | 'mais' | 'sai' | 'menos' | 'outro' | 'fala' | 'pergunta';
  palavra: string;
  /** A count or an amount. */
  numero?: number;
  /** What one of so many costs. */
  preco?: number;
  /** Which word of which product's name. */
  doNome?: { lugar: number; palavra: number };
}

/** Longer answers say nothing more about what they answer. */
const DA_FALA = 14;
const DO_TEXTO = 6;
const DA_ACAO = 16;

export const palavrasDitas = (texto: string): string[] =>
  separarPalavras(texto)
    .map(({ normal }) => normal)
    .filter((uma) => /[a-z0-9]/.test(uma));

const contar = (papel: Feita['papel'], numero: number): Feita => ({ papel, palavra: '#', numero });

/** Counts, amounts and names of an action, however deep they stand in it. */
function doValor(valor: unknown): Feita[] {
  if (typeof valor === 'number') return [contar('outro', valor)];
  if (typeof valor === 'string')
    return palavrasDitas(valor)
      .slice(0, DO_TEXTO)
      .map((palavra) => ({ papel: 'outro', palavra }));
  if (!valor || typeof valor !== 'object') return [];
  return Object.entries(valor).flatMap(([nome, dele]) => (nome === 'id' ? [] : doValor(dele)));
}

/** All that is done beside the sale. */
function descreverAcao({ tipo, ...resto }: VoiceAction): Feita[] {
  if (tipo === 'colocar' || tipo === 'tirar' || tipo === 'trocar') return [];
  return [{ papel: 'faz', palavra: `:${tipo}` } as const, ...doValor(resto)].slice(0, DA_ACAO);
}

const NADA: Feita = { papel: 'faz', palavra: ':nada' };

/** What a sentence would come to, word by word, with the names of goods written out. */
export function descrever({ ordem: { acoes, falas, pergunta } }: Desfecho, balcao: NoBalcao): Feita[] {
  const { aVenda } = balcao.prateleira;
  const { produtos } = abrirIndice(aVenda).registro;
  const naVenda = mudancas(acoes, balcao).flatMap(({ id, nome, tinha, muda, fica }): Feita[] => {
    const papel = muda > 0 ? (tinha > 0 ? 'mais' : 'entra') : fica > 0 ? 'menos' : 'sai';
    const lugar = aVenda.findIndex((um) => um.id === id);
    const inteiras = produtos[lugar]?.nome.map(({ inteira }) => inteira) ?? palavrasDitas(nome);
    return [
      { papel: 'faz', palavra: `:${papel}` },
      { ...contar(papel, Math.abs(muda)), preco: aVenda[lugar]?.preco ?? 0 },
      ...(tinha > 0 && fica > 0 ? [contar('outro', fica)] : []),
      ...inteiras.map((inteira, palavra): Feita => ({ papel, palavra: inteira, doNome: { lugar, palavra } })),
    ];
  });
  const dito = falas
    .flatMap(palavrasDitas)
    .slice(0, DA_FALA)
    .map((palavra): Feita => ({ papel: 'fala', palavra }));
  const tudo: Feita[] = [
    ...naVenda,
    ...acoes.flatMap(descreverAcao),
    ...(pergunta ? [{ papel: 'pergunta', palavra: `?${pergunta.tipo}` } as const] : []),
    ...dito,
  ];
  return tudo.length > 0 ? tudo : [NADA];
}
