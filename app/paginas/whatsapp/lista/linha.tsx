/*
 * Draws one row as a single button: photo, label, time, preview and marks. The row decides nothing
 * about order, texts or photo requests; these come ready from the list, and a click only reports
 * the row's phone back.
 */
import { memorar } from '../../pecas/memorar.ts';
import { Retrato } from '../imagens/retrato.tsx';

interface Props {
  telefone: string;
  nome: string | null;
  /**
   * What the row shows as its title: the name, or the number's label when there is none. The bare
   * name goes separately to the photo part.
   */
  rotulo: string;
  previa: string;
  quando: string;
  naoLidas: number;
  fixada: boolean;
  favorita: boolean;
  esperaGente: boolean;
  aberta: boolean;
  /**
   * Whether this row is still within the list's allowance of photo requests for the current
   * drawing.
   */
  pedirFoto: boolean;
  /**
   * Receives the phone as an argument, so one and the same function serves all rows instead of a
   * new closure for each.
   */
  aoAbrir: (telefone: string) => void;
}

/** One conversation of the list. It takes plain values only, so that an event redraws the one row that changed. */
export const Linha = memorar((props: Props) => {
  const { telefone, nome, rotulo, previa, quando, naoLidas, fixada, favorita, esperaGente, aberta } = props;
  return (
    <li>
      <button
        type="button"
        class={naoLidas > 0 ? 'linha nova' : 'linha'}
        data-espera={esperaGente}
        aria-current={aberta ? 'true' : undefined}
        onClick={() => props.aoAbrir(telefone)}
      >
        <Retrato telefone={telefone} nome={nome} pedir={props.pedirFoto} />
        <span class="nome">
          {rotulo}
          {fixada && ' 📌'}
          {favorita && ' ⭐'}
        </span>
        <time>{quando}</time>
        <span class="previa">
          {esperaGente && <strong>🙋 Espera por você</strong>} {previa}
        </span>
        {naoLidas > 0 && (
          <span class="nao-lidas" title="Mensagens não lidas">
            {naoLidas}
          </span>
        )}
      </button>
    </li>
  );
});
