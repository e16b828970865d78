/*
 * Turns a sentence into one list of events in the order of its words: names, allusions to what was
 * named, and amounts with the words around them. The parts of the sentence are first joined into
 * one run of words, so that places can be compared across them. Names and amounts are found first,
 * because an allusion counts only where neither of them already covers the word. Each kind is
 * gathered in its own pass, and the last step sorts them together.
 */
import { emCentavos } from '../../../lingua/dinheiro.ts';
import { POR_EXTENSO } from '../../../lingua/numeros.ts';
import type { ValorDito } from './contas.ts';
import { EMBALAGEM, type Nomeado, quantasAntes, TAMANHO } from './nomes.ts';
import type { Sabe } from './saber.ts';
import type { Frase, Trecho } from './trechos.ts';
import { ehVazia } from './vazias.ts';

/** What stands in a sentence, in its order. */
export type Evento =
  /** `doAnterior` says of which kind the one before it is: "o zíper da calça". */
  | { tipo: 'nome'; nome: Nomeado; doAnterior: boolean }
  /** "Quatro ficam", "as pequenas": more of what was named, or another size of it. */
  | { tipo: 'alusao'; quantas: number | null; tamanho: string; avulso: boolean }
  | {
      tipo: 'valor';
      valor: ValorDito;
      /**
       * The words since the amount before, and those behind this one up to the end of its clause.
       */
      perto: string;
      frase: string;
      porUm: boolean;
      governa: string;
      doSujeito: boolean;
    }
  | { tipo: 'fim' };

export function eventosDe(frase: Frase, { nomear }: Pick<Sabe, 'nomear'>): Evento[] {
  const palavras = frase.flatMap((trecho) => trecho.palavras);
  const nomes = nomear(palavras);
  const valores: { de: number; ate: number; trecho: Trecho; lugar: number; centavos: number | null }[] = [];
  let inicio = 0;
  for (const trecho of frase) {
    for (const { papel, lugar, palavras: suas } of trecho.marcas) {
      // A mark counts its place from the start of its own part, so the lengths of the parts before
      // are added: place 2 in a part that follows five words is 7. That is why `inicio` grows only
      // after the marks are read.
      const de = inicio + lugar;
      const centavos = papel === 'valor' ? emCentavos(suas) : undefined;
      if (centavos !== undefined) valores.push({ de, ate: de + suas.length, trecho, lugar, centavos });
    }
    inicio += trecho.palavras.length;
  }
  const eventos: (Evento & { em: number })[] = [];
  const soltos = nomes.filter((nome) => !valores.some(({ de, ate }) => nome.de >= de && nome.de < ate));
  for (const [i, nome] of soltos.entries()) {
    // For the first name this is empty, so it never belongs to one before it.
    const entre = palavras.slice(soltos[i - 1]?.ate ?? nome.de, nome.de);
    const doAnterior = entre.length === 1 && /^d[aeo]s?$/.test(entre[0] ?? '');
    eventos.push({ tipo: 'nome', nome, doAnterior, em: nome.de });
  }
  // A name also covers the one word behind it, and an amount the three behind it unless a sign,
  // "e" or "mas" comes between. So "unidade" in "R$ 5,00 a unidade" is no allusion.
  const dentro = (i: number) =>
    soltos.some(({ de, ate }) => de <= i && i < ate + 1) ||
    valores.some(
      ({ de, ate }) =>
        de <= i && i < ate + 3 && !palavras.slice(ate, i).some((uma) => /^(?:[,;:.()]|e|mas)$/.test(uma)),
    );
  for (const [i, palavra] of palavras.entries()) {
    const tamanho = TAMANHO.test(palavra) ? tamanhoDe(palavra) : '';
    if ((tamanho || EMBALAGEM.test(palavra)) && !dentro(i))
      eventos.push({
        tipo: 'alusao',
        quantas: quantasAntes(palavras, i),
        tamanho,
        avulso: /^(?:avuls|solt)/.test(palavra),
        em: i,
      });
    // "Se levar quatro, ficam…"
    else if (
      DA_CONTA.test(palavra) &&
      !soltos.some(({ de, ate }) => de < i && i <= ate) &&
      quantasAntes(palavras, i) !== null &&
      numeroSolto(palavras[i - 1])
    )
      eventos.push({
        tipo: 'alusao',
        quantas: quantasAntes(palavras, i),
        tamanho: '',
        avulso: false,
        em: i,
      });
  }
  for (const [i, { de, ate, trecho, lugar, centavos }] of valores.entries()) {
    const antes = palavras.slice(valores[i - 1]?.ate ?? 0, de);
    const depois = palavras.slice(ate, valores[i + 1]?.de).join(' ');
    // "No Centro R$ 4,00 e na Vila Nova R$ 6,00": what follows belongs to the next one.
    const fim = valores[i + 1] ? /(?:^| )(?:[,;:.]|e|mas) / : /(?:^| )[,;:.] /;
    const perto = `${antes.join(' ')} ${depois.split(fim)[0]}`;
    const porUm = antes.at(-1) === 'a' || POR_UM.test(depois);
    // Where the last clause before the amount begins, counted within `antes`; 0 if nothing divides
    // it.
    const oracao = antes.findLastIndex((uma) => /^(?:[,;:()]|e|mas)$/.test(uma)) + 1;
    // "Vem com arroz, couve e torresmo, e custa R$ 72,00": not the last of them.
    const doSujeito =
      LISTA.test(antes.slice(0, oracao).join(' ')) &&
      antes.slice(oracao).every((uma) => ehVazia(uma) || LEVA_AO_VALOR.test(uma));
    // Names are placed in the whole sentence and `antes` starts later, so their ends are shifted:
    // if `antes` starts at 6, a name that ends at 8 gives 2. Names before `antes` come out at zero
    // or below and cannot win over `oracao`.
    const comeco = Math.max(
      oracao,
      ...soltos.filter(({ ate: fim }) => fim <= de).map(({ ate: fim }) => fim - (de - antes.length)),
    );
    // What is left between the last name or clause and the amount once the words that only lead to
    // it are gone; empty when nothing else is said there.
    const governa = antes
      .slice(comeco)
      .filter(
        (uma) => !ehVazia(uma) && !LEVA_AO_VALOR.test(uma) && !TAMANHO.test(uma) && !EMBALAGEM.test(uma),
      )
      .join(' ');
    eventos.push({
      tipo: 'valor',
      valor: { trecho, lugar, centavos, como: null },
      perto,
      frase: palavras.join(' '),
      porUm,
      governa,
      doSujeito,
      em: de,
    });
  }
  return eventos.sort((a, b) => a.em - b.em);
}

const LISTA =
  /\b(?:(?:vem|vai|vao|acompanha\w*) (?:\w+ )?com|acompanha\w*|inclui\w*|leva|serve\w*|rende\w*|tem)\b/;
const POR_UM =
  /^(?:cada|[oa] (?:quilo|kg|metro|litro|unidade|saco|par|duzia|cento|pacote|lata|hora|dia|peca|pagina))\b/;
/**
 * Whatever is neither big nor medium comes out as "pequeno", so ask only about a word that
 * `TAMANHO` has matched.
 */
const tamanhoDe = (palavra: string): string =>
  /^(?:grande|maior|gigante)/.test(palavra) ? 'grande' : /^medi/.test(palavra) ? 'medio' : 'pequeno';

/** These only lead to an amount. */
export const LEVA_AO_VALOR =
  /^(?:cust\w+|sai\w*|saem|fic\w+|val\w+|prec\w+|d[ao]|dao|dari\w+|deu|deram|tot\w+|som\w+|seri\w+|por|cada|cair\w*|avist\w*|fech\w+|ent[ao]+|agora|hoje|unidade|quilo|kg|litro|metro|separad\w+|avuls\w+|junt\w+|promoca\w*|oferta|real|reais|apenas|so|mais|menos|normal\w*|atual\w*|tudo|conta|ele|ela|mesmo|temos|tem|pedido|carrinho|esta\w*|aqui|pra|pro|seu|cart\w+|pix|dinheiro|vista|barat\w+|car[oa]s?|conta|boa|nosso|nossa|a|o|e|servic\w+|ite[mn]s?|produt\w+|exemplar\w*|model\w+|opcao|tenho|continua\w*|falt\w+|cheg\w+|complet\w+|vir\w+|volta|ida|dobro|parte)$/;

/** Behind a bare number, these say what it comes to. */
const DA_CONTA = /^(?:ficam?|saem|sai|dao|dariam|custam|sairiam|ficariam|seriam|por|,)$/;
/**
 * "Um" does not count, being as often an article; in digits, up to three of them do.
 */
const numeroSolto = (palavra = ''): boolean =>
  /^\d{1,3}$/.test(palavra) || (POR_EXTENSO.get(palavra) ?? 0) > 1;
