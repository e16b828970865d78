import type { Ato } from '../leitura.ts';
import type { Marcada, Marcador } from '../marcador/marcador.ts';
import type { PalavrasDaLoja } from '../marcador/palavrasDaLoja.ts';
import { lerValor } from '../valor.ts';
import { coisasDe, pedacosDe } from './coisas.ts';
import {
  comAListaInteira,
  comAMedidaDoNome,
  comCitacoes,
  comMeiaMedida,
  comONomeInteiro,
  comOQueSobra,
  comOsNumerosTodos,
} from './marcas.ts';
import { agrupar, certezaDe, normalDe, porExtenso, trecho } from './palavras.ts';

/** Reads what a message does, in its order. Every word of it belongs to one act. */
export function lerAtos(
  escrito: string,
  { marcar, pergunta, loja }: { marcar: Marcador; pergunta: string; loja: PalavrasDaLoja },
): Ato[] {
  const texto = escrito.normalize('NFC');
  const marcadas = comCitacoes(texto, marcar(texto, { pergunta, loja }));
  const medidas = comAMedidaDoNome(comMeiaMedida(comOsNumerosTodos(marcadas)), loja);
  return agrupar(
    comOQueSobra(comONomeInteiro(comAListaInteira(medidas, loja))),
    (antes, depois) => antes.ato === depois.ato,
  ).map((palavras) => ({
    ato: palavras[0]?.ato ?? '',
    dito: porExtenso(trecho(texto, palavras)),
    normal: normalDe(palavras),
    coisas: coisasDe(texto, palavras),
    valores: pedacosDe(palavras)
      .filter(({ papel }) => papel === 'valor')
      .map(({ palavras }) => lerValor(palavras.map(({ normal }) => normal))),
    certeza: certezaDoAto(palavras),
    talvez: (ato) => Math.max(...palavras.map(({ chances }) => chances?.get(ato) ?? 0)),
  }));
}

/** Where an act ends among "e", "aí" and a greeting matters to nobody: what it names and counts does, or its surest word. */
function certezaDoAto(palavras: readonly Marcada[]): number {
  const marcadas = palavras.filter(({ papel }) => papel !== 'resto');
  return marcadas.length > 0 ? certezaDe(marcadas) : Math.max(...palavras.map(({ certeza }) => certeza));
}
