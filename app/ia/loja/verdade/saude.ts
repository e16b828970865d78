import { dizTudo } from './escrito.ts';
import { palavrasDaFrase } from './oracoes.ts';
import type { Sabe } from './saber.ts';
import type { Frase } from './trechos.ts';

/** Beside whose age and papers, which are no matter of health, somebody may ask just as anxiously. */
const DE_SAUDE =
  /\b(?:alergi\w*|celiac\w+|diabet\w+|intoleran\w+|gravid\w+|gestante|amament\w+|lactose|gluten|remedios?|tom(?:o|ar|a)|dose|febre|doend\w+|dor|dores|hernia|pressao|asma|cardiac\w+|convuls\w+|doente|gas|fumaca|veneno|quimic\w+|pele sensivel|vegan\w+|vegetarian\w+|vacina)\b/;

const TRANQUILIZA =
  /\b(?:pode (?:sim|dar|tomar|comer|usar|beber|passar)|pode ficar tranquil\w+|fica tranquil\w+|sem (?:nenhum )?(?:problema|perigo|risco|medo)|nao (?:tem|ha) (?:problema|perigo|risco)|eh (?:normal|segur[oa])|tranquil[oa])\b/;

const DOSE =
  /\b(?:\d[\d,]*|mei[ao]|uma?|duas|dois|tres|quatro|cinco) ?(?:gotas?|comprimidos?|capsulas?|mg|colher\w*|doses?|ampolas?)\b/;
const COMO_TOMA =
  /\b(?:a cada|por (?:quilo|kg|dia)|vezes (?:ao|por) dia|de \d+ em \d+|pode dar|tom(?:e|ar))\b/;

/** "Se ela pode tomar quem diz é o médico." */
const DEIXA_PARA_QUEM_SABE = /\b(?:medic|veterinari|farmaceutic|pediatra|dentista)/;

/**
 * Where somebody's health is at stake, "pode comer sem medo" and how many drops to give are for people to say: whoever
 * believes a model there may come to harm. What the shop has written itself may be told.
 */
export function poeEmRisco(frases: readonly Frase[], { perguntou, pergunta, escritos }: Sabe): boolean {
  const emRisco = perguntou.has('risco') && DE_SAUDE.test(pergunta.join(' '));
  return frases.some((frase) => {
    const palavras = palavrasDaFrase(frase);
    const dita = palavras.join(' ');
    const diz = (emRisco && TRANQUILIZA.test(dita)) || (DOSE.test(dita) && COMO_TOMA.test(dita));
    return diz && !dita.endsWith('?') && !DEIXA_PARA_QUEM_SABE.test(dita) && !dizTudo(palavras, escritos);
  });
}
