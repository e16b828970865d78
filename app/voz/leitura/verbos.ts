/** The verbs by which a wish is known, as patterns. Every rule takes them from here. */

export const PEDE =
  '(?:(?:me |pode (?:me )?)?(?:vou querer|vou levar|vou de|fico com|arruma|arranja|coloca|coloque|colocar|bota|bote|botar|poe|ponha|manda ver|manda|mande|mandar|adiciona|adicione|adicionar|adiciono|acrescenta|acrescente|lanca|lance|lancar|passa|passe|registra|registre|inclui|inclua|joga|separa|separe|anota|anote|pega|traz|traga|da|ve(?! (?:se|quant|qual|onde|como|o preco|o valor))|quero|queria|mete|solta|desce|soma|pesa|pese|cobra|cobre)(?: ai)?)';
export const TIRA = '(?:tira|tire|tirar|retira|remove|desconta)';
export const TROCA = '(?:troca|troque|substitui)';
export const FECHA = '(?:fecha|feche|cobra|cobre|finaliza|passa n[oa]|paga n[oa]|paga em)';
