/** Said letter by letter, which the ear writes down as it sounds. "Esse", "ele" and "dê" are words, "eme" and "agá" are none. */
const SO_LETRAS: Readonly<Record<string, string>> = {
  ...{ bê: 'b', éfe: 'f', gê: 'g', agá: 'h', jota: 'j', éle: 'l', pê: 'p', érre: 'r', ésse: 's' },
  ...{ ême: 'm', eme: 'm', dáblio: 'w', cedê: 'cd', devedê: 'dvd' },
};
/** Letters beside another one: "dê eme i", "bê cê a a". */
const LETRAS: Readonly<Record<string, string>> = {
  ...SO_LETRAS,
  ...{ cê: 'c', dê: 'd', efe: 'f', ene: 'n', erre: 'r', esse: 's', tê: 't', vê: 'v', zê: 'z' },
};
/** Behind two others: "pê a" may go on with an article. */
const VOGAIS: Readonly<Record<string, string>> = { a: 'a', i: 'i', u: 'u', ó: 'o' };
/** "Tipo cê", "vitamina cê". */
const DIZ_QUAL = /^(?:tipo|vitamina|letra|tamanho|modelo|classe)$/;

const singular = (palavra: string): string => palavra.replace(/(?<=[êéá]|[êéá]\p{L}+|^e[fm]e)s$/u, '');

/** "Dois cabos agá dê eme i" and "fralda gê" as registers write them: "dois cabos hdmi", "fralda g". */
export function semSoletrar(dita: string): string {
  const palavras = dita.normalize('NFC').split(/(\s+|[,.!?;:]+)/);
  const escritas: string[] = [];
  for (let i = 0; i < palavras.length; ) {
    const letras: string[] = [];
    let fim = i;
    let certas = 0;
    for (let j = i; j < palavras.length; j += 2) {
      const palavra = singular((palavras[j] ?? '').toLowerCase());
      const letra = LETRAS[palavra] ?? (letras.length > 1 ? VOGAIS[palavra] : undefined);
      if (!letra) break;
      letras.push(letra);
      if (palavra in SO_LETRAS) certas++;
      fim = j + 1;
      if (palavras[fim]?.trim() !== '') break;
    }
    const qual = letras.length === 1 && DIZ_QUAL.test(palavras[i - 2]?.toLowerCase() ?? '');
    if (certas > 0 || qual) {
      escritas.push(letras.join(''));
      i = fim;
    } else escritas.push(palavras[i++] ?? '');
  }
  return escritas.join('');
}
