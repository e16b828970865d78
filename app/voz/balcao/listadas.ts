import { soDizCoisas } from '../../produtos/lerPedido/atos.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import type { AtoDito } from './decidir.ts';
import type { Prateleira } from './prateleira.ts';
import { chamarPeloNome } from './termo.ts';

const COLOCA = 'coloca';
const SO_NOMES = 0.9;

/**
 * "Barril de trinta litros e o aluguel da chopeira", taken for talk by a reader that knows neither word. Behind an
 * ordering verb it reads as an order; it is one where all of it names and counts what the shop has. Null otherwise.
 */
export function listadas(
  dita: string,
  ler: (texto: string) => AtoDito[],
  prateleira: Prateleira,
): AtoDito[] | null {
  const [pedido, outro] = ler(`${COLOCA} ${dita}`);
  if (!pedido || outro || pedido.ato !== 'quer' || pedido.coisas.length === 0) return null;
  const procurar = abrirProcura(prateleira.aVenda);
  const tem = pedido.coisas.every((coisa) => {
    const { como, sobrou } = procurar(chamarPeloNome(coisa, prateleira).coisa.termo);
    // "Sessenta o salame" tells what it costs.
    const ehPreco = coisa.definida && coisa.quantia !== null;
    return coisa.termo !== '' && como === 'certo' && !sobrou && !ehPreco;
  });
  const resto = pedido.normal.slice(COLOCA.length + 1).replaceAll(' com ', ' e ');
  if (!tem || !soDizCoisas(resto, pedido.coisas)) return null;
  // Nobody counts what he only speaks of.
  const contadas = pedido.coisas.some(({ quantia }) => quantia !== null);
  return [{ ...pedido, certeza: contadas ? 1 : SO_NOMES }];
}
