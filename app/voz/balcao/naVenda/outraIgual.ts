import type { Coisa } from '../../../lingua/leitura.ts';
import type { Procura } from '../../../produtos/procura/procura.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { LinhaDaVenda } from './venda.ts';

const APONTA = /^(?:d?ess[ea]s?|d?est[ea]s?|igua(?:l|is))\b/;

/**
 * "Mais uma coca", "outra coxinha dessa", with the one without sugar in the sale: she has another of those, and no plain
 * one, though the register has it. "Mais uma coca lata" says which.
 */
export function outraIgual(
  { termo, mais, atras, jeitos }: Coisa,
  linhas: readonly LinhaDaVenda[],
  procurar: Procura<BotCatalogItem>,
): LinhaDaVenda | null {
  const soChama = /^[a-z]+$/.test(termo) && atras === '' && jeitos.length === 0;
  if (!mais || termo === '' || linhas.length === 0 || !(soChama || APONTA.test(atras))) return null;
  const [linha, outra] = abrirProcura(linhas)(termo).achados;
  const { como, achados } = procurar(termo);
  if (!linha || outra || como !== 'certo' || achados.some(({ id }) => linhas.some((uma) => uma.id === id)))
    return null;
  return procurar.daEspecie(termo).some(({ id }) => id === linha.id) ? linha : null;
}
