const VOGAL = /[aeiou]/;
/** Salt is no short "salgadinho". */
const INTEIRAS = new Set(
  'sal mel gel gas sol gin kit pet cor giz luz noz bis mix flor anel papel pastel sabor som fio rum bar'.split(
    ' ',
  ),
);
const CONSOANTE = /[^aeiou]/;

/** "REFRIG", "CERV" and "AMAC"; "LTE", "FRG" and "QJO". */
export function encurta(curta: string, inteira: string): boolean {
  if (curta.length < 3 || curta.length + 1 >= inteira.length || INTEIRAS.has(curta)) return false;
  if (inteira.startsWith(curta)) return !VOGAL.test(curta.slice(-1));
  if (curta.length > 5 || VOGAL.test(curta.slice(1, -1))) return false;
  // "ANT" leaves too much out for an "amaciante".
  if (CONSOANTE.exec(curta)?.[0] !== CONSOANTE.exec(inteira)?.[0]) return false;
  let lugar = 0;
  for (const letra of curta) {
    lugar = inteira.indexOf(letra, lugar) + 1;
    if (lugar === 0) return false;
  }
  return true;
}
