/** Endings of verbs and of what is made of them, the longest first: "entregamos", "entrega" and "entregador" are one. */
const FINAIS = `
  adamente amente imento imentos amento amentos adores adoras ador adora edor idor ancias ancia encias encia agens agem
  acoes acao icoes icao coes cao antes ante aveis avel iveis ivel issimo issima ados adas ado ada idos idas ido ida
  aremos eremos iremos ariamos avamos ariam eriam iriam aria eria iria assem assemos armos ermos irmos amos emos imos
  ando endo indo aram eram iram avam avas ava arao erao irao arem erem irem ares eres ires ar er ir ou eu iu am em ei
  zinhos zinhas zinho zinha inhos inhas inho inha ais eis ns al as es os is a e o i s
`
  .trim()
  .split(/\s+/)
  .sort((a, b) => b.length - a.length);

const MENOR = 3;
const guardadas = new Map<string, string>();

/** What words of one family have in common. Made for comparing: both sides go through it. */
export function raizDe(palavra: string): string {
  const ja = guardadas.get(palavra);
  if (ja !== undefined) return ja;
  const raiz = acharRaiz(palavra);
  if (guardadas.size > 20_000) guardadas.clear();
  guardadas.set(palavra, raiz);
  return raiz;
}

function acharRaiz(palavra: string): string {
  if (!/^[a-z]+$/.test(palavra)) return palavra;
  const uma = palavra.replace(/(?:ae|oe|ao)s$/, 'ao').replace(/ns$/, 'm');
  const final = uma.endsWith('ao') && !/[cs]ao$/.test(uma) ? '' : FINAIS.find((um) => cabe(uma, um));
  const raiz = final ? uma.slice(0, -final.length) : uma;
  return raiz
    .replace(/(?<=..)i$/, '')
    .replace(/(?:qu|z)$/, 'c')
    .replace(/gu$/, 'g');
}

const cabe = (palavra: string, final: string): boolean =>
  palavra.endsWith(final) && palavra.length - final.length >= MENOR;
