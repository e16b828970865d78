/** Shows how a phone is written; nobody has it. */
export const TELEFONE_DE_EXEMPLO = '11 90000-0000';
