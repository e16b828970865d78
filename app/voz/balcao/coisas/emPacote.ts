import { simplificar } from '../../../lingua/frases.ts';
import { pecasEm } from '../../../produtos/lerPedido/quantas.ts';
import { lerNome } from '../../../produtos/procura/nome.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { RECIPIENTES } from './termo.ts';

const PACOTE = /\b(?:caixa|cartela|engradado|fard(?:o|inho)|kit|pack|pacot(?:e|inho))s?\b/;

const emPacote = (um: BotCatalogItem): boolean => pecasEm(um) > 1;

/** "Uma caixa de pizza" is no pack of them. */
const ehEmbalagem = ({ nome }: BotCatalogItem): boolean => PACOTE.test(simplificar(nome).split(' ')[0] ?? '');

/** "Um fardo de coca", where it comes in sixes. */
export const pedePacote = (dito: string, um: BotCatalogItem): boolean =>
  PACOTE.test(simplificar(dito)) && emPacote(um) && !ehEmbalagem(um);

const nomesEm = ({ nome }: BotCatalogItem): string =>
  lerNome(nome)
    .flatMap(({ tipo, palavra }) => (tipo === 'nome' && !RECIPIENTES.has(palavra) ? palavra : []))
    .join(' ');

/** "Duas heineken", sold singly and in packs of six: whoever wants a pack says so. */
export function soltasOuEmPacote(
  achados: readonly BotCatalogItem[],
  dito: string,
): readonly BotCatalogItem[] {
  const soltas = achados.filter((um) => !emPacote(um));
  if (soltas.length === 0 || soltas.length === achados.length || soltas.some(ehEmbalagem)) return achados;
  if (PACOTE.test(simplificar(dito))) return achados.filter(emPacote);
  const nomes = new Set(soltas.map(nomesEm));
  return achados.filter((um) => !emPacote(um) || !nomes.has(nomesEm(um)));
}
