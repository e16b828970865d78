import { semContatos } from '../../../app/ia/loja/verdade/contatos.ts';
import { medir } from '../../../app/ia/loja/verdade/medidas.ts';
import { type Entrada, entradaDe } from '../../../app/ia/loja/verdade/rede/entrada.ts';
import { lerResposta, oQueSeSabe } from '../../../app/ia/loja/verdade/saber.ts';
import type { Par } from './pares.ts';

/** Signs that no text has. They show where the untrue words lie once the contacts are taken out, as the reader does. */
const ABRE = '\u0001';
const FECHA = '\u0002';

/** An answer as it is judged, with what is known of it. */
export interface Julgada {
  dados: Par['dados'];
  entrada: Entrada;
  /** For each word of its pieces whether it is untrue. */
  falsas: readonly (readonly boolean[])[];
}

export function julgar({ dados, pedido, resposta, falsas }: Par): Julgada {
  const marcada = falsas.reduceRight(
    (texto, [de, ate]) => `${texto.slice(0, de)}${ABRE}${texto.slice(de, ate)}${FECHA}${texto.slice(ate)}`,
    resposta,
  );
  const nasFalsas: boolean[] = [];
  let dentro = false;
  for (const letra of semContatos(marcada)
    .normalize('NFC')
    .replace(/\bm[²³]/g, 'metro')
    .split('')) {
    if (letra === ABRE || letra === FECHA) dentro = letra === ABRE;
    else nasFalsas.push(dentro);
  }
  const frases = lerResposta(resposta, dados);
  const sabe = oQueSeSabe(dados, pedido, frases);
  const pedacos = medir(frases, sabe);
  return {
    dados,
    entrada: entradaDe(pedacos, sabe),
    falsas: pedacos.map(({ lugares, palavras }) =>
      lugares.map((lugar, i) => nasFalsas[lugar] === true && /[a-z0-9]/.test(palavras[i] ?? '')),
    ),
  };
}
