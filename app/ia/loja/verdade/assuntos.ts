import type { Sabe } from './saber.ts';
import type { Alegacao } from './trechos.ts';

/** What a subject is told in, and the words without which nothing is said of it. */
interface Assunto {
  alega: Alegacao;
  fala: RegExp;
  vocabulario: RegExp;
}

/** In the order in which they are looked for: who says "mínimo" speaks of nothing else. */
const ASSUNTOS: readonly Assunto[] = [
  {
    alega: 'minimo',
    fala: /\bminimo\b/,
    vocabulario: /^(?:pedidos?|minimo|faltam?|partir|chegar|entreg\w+|fech\w+|compra)$/,
  },
  {
    alega: 'taxa',
    fala: /\b(?:entreg\w+|taxas?|frete|motoboy|deslocamento)\b.*(?:\br\$|\breais\b|\bgratis\b|\bgratuit|\bde graca\b|\bsem (?:custo|taxa)\b)|(?:\br\$|\breais\b|\bgratis\b|\bgratuit|\bde graca\b).*\b(?:entreg\w+|taxas?|frete|motoboy|deslocamento)\b/,
    vocabulario:
      /^(?:entreg\w+|taxas?|frete|motoboy|deslocamento|gratis|gratuit\w+|graca|custo|bairros?|regiao|cidade|kms?|acima|abaixo|partir|desse?|disso|compras?|outros|demais|demora|minutos)$/,
  },
  {
    alega: 'horario',
    fala: /\b(?:abr\w+|fech\w+|entregamos|entregas|atend\w+|funcion\w+|servimos|aberto|fica(?:mos)?|estamos|vamos|vao|vai|das|ate|as \d\w*)\b/,
    vocabulario:
      /^(?:abr\w+|abert\w+|fech\w+|servi?\w*|atend\w+|funcion\w+|fica\w*|estamos|horarios?|expediente|almoco|jantar|entregas?|entregamos|segundas?|tercas?|quartas?|quintas?|sextas?|sabados?|domingos?|feriados?|feiras?|dias?|semana|uteis|manha|tarde|noite|madrugada|meio|partir|direto|normal|amanha|outros|demais|inclusive|h)$/,
  },
  {
    alega: 'paga',
    fala: /\b(?:aceit\w+|pag\w+|pode ser)\b.*\b(?:dinheiro|pix|cart\w+|maquin\w+|debito|credito|online|site)\b|\b(?:leva|temos|com) (?:a )?maquin\w+/,
    vocabulario:
      /^(?:aceit\w+|pag\w+|dinheiro|pix|cart(?:ao|oes)|maquin\w+|debito|credito|online|site|formas?|entreg\w+|leva|motoboy|na)$/,
  },
  {
    alega: 'entrega',
    fala: /\b(?:entregamos|entrega|entregar|retirada|retirar|retira|buscar)\b/,
    vocabulario: /^(?:entreg\w+|retir\w+|busc\w+|passar?|vir|casa|endereco|bairros?|regiao|cidade)$/,
  },
];

/**
 * The subject that explains every word of a part, beside goods, amounts and what the shop itself names: then nothing
 * else is said, whatever the reader made of it.
 */
export function assuntoDe(
  palavras: readonly string[],
  resto: readonly string[],
  temCoisas: boolean,
  { escreve, perguntou }: Pick<Sabe, 'escreve' | 'perguntou'>,
): Alegacao | null {
  // "É grátis sim", "sábado até as 13h": of what she asked about.
  const perguntado = [perguntou.has('entrega') && 'entrega', perguntou.has('horario') && 'estamos'].filter(
    Boolean,
  );
  const dito = [...(temCoisas ? [] : perguntado), ...palavras].join(' ');
  return (
    ASSUNTOS.find(
      ({ fala, vocabulario }) =>
        fala.test(dito) && resto.every((uma) => vocabulario.test(uma) || escreve(uma)),
    )?.alega ?? null
  );
}
