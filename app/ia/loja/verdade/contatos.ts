import { semAcentos } from '../../../lingua/frases.ts';

/** Ways to reach somebody, or to pay him: each must be the shop's own, letter by letter. */
const CONTATOS: readonly RegExp[] = [
  // With any ending: who pays does not ask whether the address is a common one.
  /(?:https?:\/\/|www\.)\S+/gi,
  /(?<![\w@.-])(?:[a-z0-9-]+\.)+[a-z]{2,}\/\S*/gi,
  /(?<![\w@.-])(?:[a-z0-9-]+\.)+(?:com|br|net|org|info|app|shop|store|link|site|online|page|bio|io|ly|me|gl|co|tv|xyz|example|pay|top|vip|club|live|pro|dev|cc|gg|to)\b/gi,
  /[\w.+-]*@[\w.-]+/gi,
  /\b[0-9a-f]{8}-[0-9a-f]{4}\S*/gi,
];
/** Phones, documents, codes of payment. */
const ALGARISMOS = /\d(?:[\s().\-/]{0,2}\d){7,}/g;

const limpo = (texto: string): string =>
  semAcentos(texto)
    .replace(/https?:\/\/(?:www\.)?/g, '')
    .replace(/[)\]}>.,;:!?*_~"'”»/]+$/, '');

/** The contacts in a text, and what is left of it. */
function separar(texto: string): { contatos: string[]; resto: string } {
  const contatos: string[] = [];
  const resto = [...CONTATOS, ALGARISMOS].reduce(
    (falta, forma) =>
      falta.replace(forma, (achado) => {
        contatos.push(forma === ALGARISMOS ? achado.replace(/\D/g, '') : limpo(achado));
        return forma === ALGARISMOS ? ' contato ' : ' link ';
      }),
    texto,
  );
  return { contatos, resto };
}

/** With a word in the place of each. */
export const semContatos = (texto: string): string => separar(texto).resto;

export function contatosConferem(texto: string, nossos: readonly string[]): boolean {
  const deles = new Set(nossos.flatMap((nosso) => separar(nosso).contatos));
  return separar(texto).contatos.every((contato) => deles.has(contato));
}
