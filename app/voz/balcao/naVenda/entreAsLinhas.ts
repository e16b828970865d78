import { type Frase, numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import type { Acao } from '../../maos/tipos.ts';
import { semMigalhas, vendeTanto } from '../../unidades.ts';
import { ehChamada } from '../coisas/outraDaEspecie.ts';
import { tantosDitos } from '../coisas/tantoDito.ts';
import type { NoBalcao } from '../decidir.ts';
import { fazer, type Ordem, tirar } from '../ordem.ts';
import { falaDeTodas } from './apontadas.ts';
import { acertar } from './contasDasLinhas.ts';
import { emLugarDela } from './repartidas.ts';
import type { LinhaDaVenda } from './venda.ts';

/**
 * What is said of all lines at once, or moves from one to another. `trocadas`: what may come in the place of each, the
 * likeliest first.
 */
export function entreAsLinhas(
  frase: Frase,
  balcao: NoBalcao,
  deCada: ReadonlyMap<string, number>,
  trocadas: readonly Acao<'trocar'>[],
): Ordem[] {
  if (balcao.linhas.length < 2) return [];
  const todas = falaDeTodas(frase, balcao);
  return [
    ...(todas ? [...tudoDeUma(frase, balcao), ...todasOutras(balcao, trocadas)] : []),
    ...emTantas(frase, balcao),
    ...deUmaPraOutra(frase, balcao, deCada),
  ];
}

/**
 * "Bota tudo coxinha", with kibes beside them: the one that is named comes in the place of all others. "Tudo cachaça, que
 * conhaque ninguém toma" names both.
 */
function tudoDeUma({ normais }: Frase, { linhas, prateleira }: NoBalcao): Ordem[] {
  return linhas
    .filter((linha) => ehChamada(normais, linha))
    .slice(0, FICAM)
    .flatMap((fica) => {
      const produto = prateleira.porId.get(fica.id);
      const saem = linhas.filter((linha) => linha !== fica);
      const quantidade = semMigalhas(saem.reduce((soma, linha) => soma + linha.quantidade, 0));
      return produto && vendeTanto(produto, quantidade)
        ? [fazer(...saem.map((linha) => tirar(linha)), { tipo: 'colocar', produto, quantidade })]
        : [];
    });
}

const FICAM = 2;

/** "Os dois no maior", "tudo G": each line is another one of its kind. */
function todasOutras({ linhas, prateleira }: NoBalcao, trocadas: readonly Acao<'trocar'>[]): Ordem[] {
  const entram = linhas.flatMap(({ id, quantidade }) => {
    const entra = trocadas.find(({ sai }) => sai.id === id)?.entra;
    const produto = entra && prateleira.porId.get(entra.id);
    return produto && vendeTanto(produto, quantidade)
      ? { tipo: 'colocar' as const, produto, quantidade }
      : [];
  });
  // What comes in the place of one line may be what another held: all of them go first.
  return entram.length === linhas.length ? [fazer(...linhas.map((linha) => tirar(linha)), ...entram)] : [];
}

/** "São quatro madrinhas", of three that are combed and made up. */
function emTantas({ normais, numeros }: Frase, { linhas, prateleira }: NoBalcao): Ordem[] {
  const [{ quantidade } = { quantidade: 0 }] = linhas;
  const fica = tantosDitos(normais)[0] ?? numeros.find((um) => um !== linhas.length);
  const iguais = quantidade > 1 && linhas.every((linha) => linha.quantidade === quantidade);
  const cabe = ({ id }: LinhaDaVenda) => {
    const produto = prateleira.porId.get(id);
    return fica !== undefined && produto !== undefined && vendeTanto(produto, fica);
  };
  return iguais && fica && linhas.every(cabe)
    ? [
        fazer(
          ...acertar(
            linhas.map((linha) => ({ linha, fica })),
            prateleira,
          ),
        ),
      ]
    : [];
}

const PASSA = /^(?:pass|troc|mud|tir|vir|convert)/;

/** "Passa uma de doce pra sal", of five of each. */
function deUmaPraOutra({ normais }: Frase, balcao: NoBalcao, deCada: ReadonlyMap<string, number>): Ordem[] {
  const { linhas, prateleira } = balcao;
  const nomeadas = linhas.filter(({ id }) => deCada.has(id));
  const [uma, outra] = nomeadas;
  if (!uma || !outra || nomeadas.length > 2 || !normais.some((dita) => PASSA.test(dita))) return [];
  const [{ valor: quantas } = { valor: 1 }] = numerosDitos(normais).values();
  return [[uma, outra] as const, [outra, uma] as const].flatMap(([sai, entra]) => {
    const produto = prateleira.porId.get(entra.id);
    return produto && quantas <= sai.quantidade
      ? emLugarDela(sai, [{ produto, quantidade: quantas }], balcao)
      : [];
  });
}
