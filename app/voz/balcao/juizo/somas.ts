import { conta, type Frase, type Medidas, numerosDitos } from '../../../lingua/desfechos/medidas.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import { daOValor, valoresDitos } from '../dinheiro/valorDito.ts';

const NOMEIA = /^(?:d[eoa]|numero|tamanho|aro|cada)$/;

/** What the numbers of a sentence come to, beside what would enter the sale. */
export function abrirSomas({ normais }: Frase): (acoes: readonly VoiceAction[]) => Medidas {
  const ditos = valoresDitos(normais);
  const contas = [...numerosDitos(normais)].filter(
    ([lugar, { valor }]) =>
      Number.isInteger(valor) &&
      !NOMEIA.test(normais[lugar - 1] ?? '') &&
      !ditos.some((dito) => dito.lugar === lugar && !dito.compra),
  );
  const contadas = contas.reduce((soma, [, { valor }]) => soma + valor, 0);
  const custa = ({ preco }: { preco: number }) => ditos.some(({ valor }) => valor === preco);
  return (acoes) => {
    const entram = acoes.filter((acao) => acao.tipo === 'colocar');
    const pecas = entram.reduce((soma, { quantidade }) => soma + quantidade, 0);
    return {
      // "Dez reais de pão" are half a kilo, and "o buquê de setenta" is none of those for more.
      valemODito: conta(entram, ({ produto, quantidade }) =>
        ditos.some(({ valor, compra }) => compra && daOValor(valor, quantidade, produto)),
      ),
      custamODito: conta(entram, ({ produto }) => custa(produto)),
      valoresDitos: ditos.length,
      // "Um plafon pra cozinha e um pra sala" are two.
      faltamPecas: contas.length > 1 && entram.length > 0 ? Math.max(0, contadas - pecas) : 0,
      sobramPecas: contas.length > 1 && entram.length > 0 ? Math.max(0, pecas - contadas) : 0,
    };
  };
}
