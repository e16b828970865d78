/** Strokes on a 16-px grid. */
const TRACOS = {
  minimizar: 'M3 8h10',
  maximizar: 'M3.5 3.5h9v9h-9z',
  restaurar: 'M3.5 5.5h7v7h-7zM5.5 5.5v-2h7v7h-2',
  fechar: 'M3.5 3.5l9 9M12.5 3.5l-9 9',
  marcado: 'M3.5 8.5l3 3 6-7',
  escolhido: 'M8 5.5a2.5 2.5 0 1 0 .01 0z',
  adiante: 'M6 3.5L10.5 8 6 12.5',
  energia: 'M8 2v5.5M4.6 4.2a5 5 0 1 0 6.8 0',
  tomada: 'M5.5 2v3.5M10.5 2v3.5M3.5 5.5h9v2a4.5 4.5 0 0 1-9 0zM8 12v2.5',
  internet: 'M2 8h12M8 2a6 6 0 1 0 .01 0zM8 2c-4 4-4 8 0 12M8 2c4 4 4 8 0 12',
  monitor: 'M2 3h12v8H2zM6 13.5h4M8 11v2.5',
  pedido: 'M4 2h8v12l-2-1.3L8 14l-2-1.3L4 14zM6 5.5h4M6 8.5h4',
  som: 'M2.5 6h2.5L8.5 3v10L5 10H2.5zM10.5 6a3 3 0 0 1 0 4M12.3 4a6 6 0 0 1 0 8',
  silencio: 'M2.5 6h2.5L8.5 3v10L5 10H2.5z',
  telefone: 'M4.5 1.5h7v13h-7zM7 12.5h2',
  lateral: 'M2 3h12v10H2zM10 3v10',
} as const;

/**
 * Follows the keys of the table, so a new drawing there is at once a valid name and a misspelt one
 * does not compile.
 */
export type NomeDoIcone = keyof typeof TRACOS;

/**
 * Hidden from screen readers, so a button that shows nothing else needs a title or label of its
 * own. Stroke and fill are left to the `icone` class.
 */
export const Icone = ({ nome }: { nome: NomeDoIcone }) => (
  <svg class="icone" viewBox="0 0 16 16" aria-hidden="true">
    <path d={TRACOS[nome]} />
  </svg>
);
