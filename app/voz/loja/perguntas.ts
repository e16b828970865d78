export type CampoDaLoja =
  | 'cnpj'
  | 'razao_social'
  | 'nome_fantasia'
  | 'nome'
  | 'endereco'
  | 'telefone'
  | 'cep'
  | 'email'
  | 'cnae_descricao';

/** What the shopkeeper wants to know of the shop itself, and not of a product. */
export type ShopQuestion =
  | { tipo: 'dadosDaLoja'; campo: CampoDaLoja }
  /** Whether the till is open, and the cash that has to be in it. */
  | { tipo: 'caixaAgora' }
  | { tipo: 'comandas' }
  /** The number of a table in digits, or a word of its name. */
  | { tipo: 'comanda'; termo: string }
  | { tipo: 'devedores' }
  /** What one customer owes. */
  | { tipo: 'fiado'; nome: string }
  | { tipo: 'acabando' };

const CAMPOS: readonly (readonly [RegExp, CampoDaLoja])[] = [
  [/\bcnpj\b/, 'cnpj'],
  [/\brazao social\b/, 'razao_social'],
  [/\bfantasia\b/, 'nome_fantasia'],
  [/\bnome\b/, 'nome'],
  [/\bendereco\b/, 'endereco'],
  [/\btelefone\b/, 'telefone'],
  [/\bcep\b/, 'cep'],
  [/\be ?mail\b/, 'email'],
  [/\b(?:cnae|atividade)\b/, 'cnae_descricao'],
];

export const campoDaLoja = (dito: string): CampoDaLoja | undefined =>
  CAMPOS.find(([forma]) => forma.test(dito))?.[1];
