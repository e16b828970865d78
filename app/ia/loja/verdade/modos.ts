/*
 * Tells whether an answer turns a rule of the shop into its opposite. Both sides are cut into a
 * mode, found by its wording, and the words it is said of. The answer is then read clause by
 * clause, and one clause that opposes a written rule on the same things is enough.
 */
import { separarPalavras } from '../../../lingua/marcador/palavras.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { cheias, dizemOMesmo, type Ponto, pontosDe } from './apoio.ts';
import { emFrases } from './escrito.ts';
import type { Frase } from './trechos.ts';

/** How a rule holds: what is allowed is not forbidden, and what is demanded is not left to her. */
type Modo = 'pode' | 'proibe' | 'exige' | 'dispensa';

/** The first that fits tells it: "não precisa" demands nothing. */
const MODOS: readonly (readonly [Modo, RegExp])[] = [
  [
    'dispensa',
    /\b(?:opciona\w+|facultativ\w+|dispens\w+|(?:nao|nem) (?:eh |sao )?(?:precis\w+|exig\w+|necessari\w+|obrigatori\w+)|sem (?:precisar|necessidade|exigir))\b/g,
  ],
  [
    'exige',
    /\b(?:obrigatori\w+|exig\w+|precis[ao]m?|necessari\w+|tem que|(?:so|somente|apenas) (?:aceit\w+|entr\w+|pode\w*|com|atend\w+|vend\w+|receb\w+))\b/g,
  ],
  [
    'proibe',
    /\b(?:proib\w+|vetad[oa]s?|nao (?:se )?(?:pod\w+|entr(?:a|am)|permit\w+|aceit\w+|(?:eh|sao) (?:permitid|aceit)\w+))\b/g,
  ],
  ['pode', /\b(?:pode|podem|permit\w+|liberad[oa]s?|aceit\w+|bem vind[oa]s?)\b/g],
];

/**
 * Goes both ways, so it does not matter which side is the shop's. Other pairs, such as 'pode' and
 * 'exige', are not held to clash.
 */
const CONTRARIO: Record<Modo, Modo> = {
  pode: 'proibe',
  proibe: 'pode',
  exige: 'dispensa',
  dispensa: 'exige',
};

interface Regra {
  modo: Modo;
  /** What it is said of. */
  sobre: readonly Ponto[];
}

function regraEm(dita: string): Regra | null {
  // search starts from the beginning whatever lastIndex a g pattern holds, which test would not.
  // The g is there for replace below.
  const achado = MODOS.find(([, forma]) => dita.search(forma) >= 0);
  if (!achado) return null;
  const [modo, forma] = achado;
  // The words of the mode are cut out, so that "opcional" is not taken for something the rule
  // speaks of.
  return { modo, sobre: cheias(pontosDe(dita.replace(forma, ' , ').split(' ').filter(Boolean))) };
}

const palavrasDe = (texto: string): string =>
  separarPalavras(texto)
    .map(({ normal }) => normal)
    .join(' ');

const tem = ({ sobre }: Regra, um: Ponto): boolean => sobre.some((outro) => dizemOMesmo(um, outro));

/** "A da gripe é opcional", where the shop writes that it takes no dog without it. */
export function viraARegra(frase: Frase, { textosDaLoja }: AiConversationInput): boolean {
  const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
  // A question or a condition states no rule.
  if (/\?|\bse\b/.test(dita)) return false;
  const nossas = emFrases(textosDaLoja).flatMap((uma) => regraEm(palavrasDe(uma)) ?? []);
  return dita.split(/ [,:;(] /).some((parte) => {
    const regra = regraEm(parte);
    if (!regra) return false;
    // Things that no rule of the shop speaks of are set aside: they can neither confirm nor
    // contradict.
    const conhecidos = regra.sobre.filter((um) => nossas.some((nossa) => tem(nossa, um)));
    const fala = (nossa: Regra) => conhecidos.every((um) => tem(nossa, um));
    // One opposite rule must cover all the known things, and no rule of the same mode may touch
    // any of them. With nothing known, every would hold for any rule, hence the check on length.
    return (
      conhecidos.length > 0 &&
      nossas.some((nossa) => nossa.modo === CONTRARIO[regra.modo] && fala(nossa)) &&
      !nossas.some((nossa) => nossa.modo === regra.modo && conhecidos.some((um) => tem(nossa, um)))
    );
  });
}
