import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { emReaisFalado } from '../../dinheiroFalado.ts';

const ENTRE_DUAS =
  /\bdiferenca (?:(?:de|do|no) (?:preco|valor) )?(?:d[eoa]s?|entre [oa]s?|entre) (.+?) (?:pr[ao]s?|para|e) (?:[oa]s? |d[eoa]s? )*(.+)$/;

/** "Qual a diferença da batata pequena pra grande": null where nobody asks for one, or where either may be several things. */
export function diferencaDePreco(normal: string, aVenda: readonly BotCatalogItem[]): string | null {
  const [, dita = '', outraDita = ''] = ENTRE_DUAS.exec(normal) ?? [];
  if (!outraDita) return null;
  const procurar = abrirProcura(aVenda);
  const [uma, mais] = procurar(dita).achados;
  if (!uma || mais) return null;
  // "Pra grande", of chips too.
  const daMesma = procurar.entre(outraDita, procurar.daEspecie(dita));
  const { achados } = daMesma.como === 'certo' ? daMesma : procurar(outraDita);
  const [outra, maisOutra] = achados.filter((um) => um !== uma);
  if (!outra || maisOutra) return null;
  const precos = [uma, outra].map(({ nome, preco }) => `${nome} custa ${emReaisFalado(preco)}.`);
  return [...precos, `A diferença é ${emReaisFalado(Math.abs(uma.preco - outra.preco))}.`].join(' ');
}
