import { semAcentos } from '../../lingua/frases.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import type { AtoDito } from './decidir.ts';
import type { LinhaDaVenda } from './venda.ts';

const CORRIGE = 'na verdade';
const NEGADAS = [
  /\bnao (?:(?:e|eh|era|d[aeo]|[ao]) )*([a-z0-9 ]+?)(?: nao)?$/,
  /, (?:d[aeo] )?([a-z0-9 ]+) nao$/,
];

/**
 * "A tinta é gelo e não branca", taken for talk by a reader that does not see the sale. Where a white one stands in it,
 * that is put right. Null otherwise.
 */
export function contrariadas(
  dita: string,
  ler: (texto: string) => AtoDito[],
  linhas: readonly LinhaDaVenda[],
): AtoDito[] | null {
  const texto = semAcentos(dita).replace(/[\s.!?]+$/, '');
  const naVenda = NEGADAS.some((forma) => {
    const [, negada = ''] = forma.exec(texto) ?? [];
    const { como, achados } = abrirProcura(linhas).entre(negada, linhas);
    return negada !== '' && como === 'certo' && achados.length === 1;
  });
  const atos = naVenda ? ler(`${CORRIGE} ${dita}`) : [];
  // What it is has to be said as well: "o vinho não é tinto" may be said of any.
  const dizQual = atos.flatMap(({ coisas }) => coisas).length > 1;
  return dizQual && atos.every(({ ato }) => ato === 'corrige') ? atos : null;
}
