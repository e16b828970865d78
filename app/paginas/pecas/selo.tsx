export type Tom = 'bom' | 'neutro' | 'ruim';

/** One or two words on how something stands. */
export const Selo = ({ tom, texto }: { tom: Tom; texto: string }) => (
  <span class={`selo ${tom}`} role="status">
    {texto}
  </span>
);
