import { tela } from './caixa.ts';

export const Recados = () => (
  <div class="recados" role="status">
    {tela.recados.map(({ id, texto, tipo }) => (
      <p key={id} class={tipo}>
        {texto}
      </p>
    ))}
  </div>
);
