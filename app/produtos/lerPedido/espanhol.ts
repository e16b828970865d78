/*
 * Rereads "dos" as the number two before things with no quantity, in all the acts as soon as one
 * of them holds a Spanish word.
 */
import type { Ato, Coisa } from '../../lingua/leitura.ts';
import { lerQuantia } from '../../lingua/quantia.ts';

const FALA_ESPANHOL =
  /\b(?:hola|quiero|quisiera|queremos|dame|deme|ponme|necesito|una|unos|y|con|gracias|porfa|por fa|buenos|buenas tardes|noches)\b/;

/** "Quiero dos x-tudo": in Portuguese that is "of the", and hers are two. */
export function contaEmEspanhol(atos: readonly Ato[]): readonly Ato[] {
  if (!atos.some(({ normal }) => FALA_ESPANHOL.test(normal))) return atos;
  const comConta = (normal: string) => (coisa: Coisa) => {
    // The space put in front lets a "dos" that opens the sentence match too, as in "dos x-tudo".
    const sao = coisa.termo && !coisa.quantia && ` ${normal}`.includes(` dos ${coisa.termo}`);
    return sao ? { ...coisa, conta: 'dos', quantia: lerQuantia(['2']) } : coisa;
  };
  return atos.map((um) => ({ ...um, coisas: um.coisas.map(comConta(um.normal)) }));
}
