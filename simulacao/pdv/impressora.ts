import { enfileirar, lerImpressoras } from '../impressora/impressoras.ts';
import { METADE_ALTA } from '../impressora/paginasDeCodigo.ts';

/** How a printing went, as the point of sale tells other programs. */
type Impressao = { ok: true; impressora: string } | { ok: false; erro: string };

/** Code page 850, then the text, then the cut. */
const INICIO = Buffer.from('\x1b@\x1bt\x02');
const FIM = Buffer.from('\n\n\n\n\x1dVB\0');

/** Prints on the default printer of the simulated computer on which this point of sale runs. */
export function imprimir(
  documento: string,
  linhas: readonly string[],
  pastaDoComputador = process.env.SIMULACAO_PASTA,
): Impressao {
  const impressora =
    pastaDoComputador && lerImpressoras(pastaDoComputador).find(({ padrao }) => padrao)?.nome;
  if (!impressora) return { ok: false, erro: 'este computador não tem impressora' };
  const bytes = Buffer.concat([INICIO, emPagina850(linhas.join('\n')), FIM]);
  enfileirar(pastaDoComputador, { impressora, documento, tipo: 'raw' }, bytes);
  return { ok: true, impressora };
}

const emPagina850 = (texto: string): Buffer =>
  Buffer.from(
    Array.from(texto, (letra) => {
      const codigo = letra.charCodeAt(0);
      const alta = METADE_ALTA[2]?.indexOf(letra) ?? -1;
      return codigo < 0x80 ? codigo : alta < 0 ? 0x3f : 0x80 + alta;
    }),
  );
