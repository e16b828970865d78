/*
 * Reads a weight in the message as the size of whoever the goods are for, and swaps what she named
 * for the product whose range holds it. Names are tried first; only when none leads to a product
 * does the weight answer the first open question, or pick among what was last shown. Without a
 * weight, or without ranged goods on sale, the acts come back untouched.
 */
import { semAcentos } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { deVenda, type Mesa } from './mesa.ts';

/** Goods that are made for whoever weighs so much: "ANTIPULGA CAO 10-20KG", "Fralda até 5 kg". */

const ENTRE = /\b(\d+) ?(?:kg)? ?(?:-|a|ate) ?(\d+) ?kg/;
const ATE = /\bate ?(\d+) ?kg/;
const ACIMA = /(?:\b(?:acima|mais) (?:de )?|\+ ?)(\d+) ?kg/;

/**
 * The two-ended form must be tried first: "5 ate 10 kg" also matches ATE, which would give 0 to 10
 * instead of 5 to 10.
 */
function faixaDe(nome: string): readonly [number, number] | null {
  const normal = semAcentos(nome);
  const [, de, a] = ENTRE.exec(normal) ?? [];
  if (de && a) return [Number(de), Number(a)];
  const [, ate] = ATE.exec(normal) ?? [];
  if (ate) return [0, Number(ate)];
  const [, acima] = ACIMA.exec(normal) ?? [];
  return acima ? [Number(acima), Number.POSITIVE_INFINITY] : null;
}

const PESO = /(?:^| )(?:(?:de|com|ate|tem|pesa) )*(?:uns |umas )?(\d+) ?(?:kgs?|[kq]u?ilos?)\b/;

/** "Antipulga pra minha cachorra, ela pesa 14 quilos": the weight says which one, and not how much she wants. */
export function paraQuemPesa(mesa: Mesa, atos: readonly Ato[]): readonly Ato[] {
  const [, dito] = PESO.exec(atos.map(({ normal }) => normal).join(' ')) ?? [];
  if (!dito || !mesa.aVenda.some(({ nome }) => faixaDe(nome))) return atos;
  const peso = Number(dito);
  const serve = ({ nome }: BotCatalogItem) => {
    // A name without a range gets 1 to 0, which no weight fits. Both ends count, so 20 fits 10-20
    // and 20-40 alike, and the earlier in the list wins.
    const [de, a] = faixaDe(nome) ?? [1, 0];
    return de <= peso && peso <= a;
  };
  const chamar = (coisa: Coisa, [qual]: readonly BotCatalogItem[]): Coisa | null =>
    qual ? { ...coisa, dita: qual.nome, termo: semAcentos(qual.nome) } : null;
  const porNome = (coisa: Coisa): Coisa | null => {
    const termo = coisa.termo.replace(PESO, '').trim();
    const desses = mesa.procurar.daEspecie(termo).filter(serve);
    const { achados } = mesa.procurar.entre(`${termo} ${semAcentos(coisa.atras)}`.trim(), desses);
    return chamar(coisa, achados.length > 0 ? achados : desses);
  };
  if (atos.some(({ coisas }) => coisas.some(porNome))) {
    // Once a product is found, a nameless "14 quilos" must go, or it would stay as an order for 14
    // kilos.
    const soPesa = ({ termo, quantia }: Coisa) =>
      termo === '' && quantia?.medida === 'quilos' && quantia.valor === peso;
    return atos.map((um) => ({
      ...um,
      coisas: um.coisas.filter((coisa) => !soPesa(coisa)).map((coisa) => porNome(coisa) ?? coisa),
    }));
  }
  // "Ela pesa 14 quilos", to "qual antipulga?".
  const resposta = chamar(SEM_NOME, deVenda(mesa, mesa.duvidas[0]?.opcoes ?? mesa.mostrados).filter(serve));
  const [ato] = atos;
  return ato && resposta ? [{ ...ato, ato: 'escolhe', coisas: [resposta] }] : atos;
}
