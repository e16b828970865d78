import { FECHA, PEDE, TIRA, TROCA } from './verbos.ts';

const PERGUNTA = '(?:(?:ve|me diz|me fala|diz|fala) )?quanto';
const ABRE = '(?:abre|abra|mostra)';
/** What a part of a sentence wants, by the verb that it begins with. To charge comes before to order: "passa no pix". */
const VERBOS = [FECHA, PERGUNTA, TIRA, TROCA, ABRE, `(?:${PEDE}|mais)`];
const PEDIDO = VERBOS.length - 1;
const ESPECIES = VERBOS.map((verbos) => new RegExp(`^${verbos}\\b`));
const CORTE = new RegExp(
  `(?: ?[,.;] ?(?:e )?| e )(?:(?:ai|entao|depois|ja|agora|pode) )*(?=(?:${VERBOS.join('|')})\\b)`,
);

const FORMA = '(?:pix|cartao|credito|debito|dinheiro|especie)';
/** "Uma pá, ele vai pagar no pix": the form at the end of an order. */
const PAGA_NO_FIM = new RegExp(
  `^(.+?) ?[,.;]? (?:e )?((?:(?:el[ea]|[oa] cliente) )?(?:(?:vai|vou|quer) )?(?:(?:pagar|paga|pagando|passar|passa) )?(?:n[oa]|em|com) (?:o )?${FORMA}\\b.*)$`,
);

/** The parts of a sentence that want different things, in their order: "tira a fanta", "fecha no dinheiro". */
export function oracoes(normal: string): string[] {
  const partes: { especie: number; texto: string }[] = [];
  for (const texto of normal.split(CORTE)) {
    const especie = ESPECIES.findIndex((verbo) => verbo.test(texto));
    const ultima = partes.at(-1);
    if (ultima && (especie < 0 || especie === ultima.especie)) ultima.texto += ` , ${texto}`;
    // A sentence that begins with a count orders.
    else partes.push({ especie: especie < 0 ? PEDIDO : especie, texto });
  }
  const ultima = partes.at(-1);
  const [, pedido, forma] = (ultima?.especie === PEDIDO && PAGA_NO_FIM.exec(ultima.texto)) || [];
  if (ultima && pedido && forma) {
    ultima.texto = pedido;
    partes.push({ especie: 0, texto: forma });
  }
  return partes.map(({ texto }) => texto.replace(/^ve (?=quanto)/, ''));
}
