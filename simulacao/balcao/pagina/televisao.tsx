/*
 * Draws the wall television purely from the state handed in; the button only sends a request, and
 * the picture changes when new state arrives.
 */
import type { Estado } from '../contrato.ts';
import { pedir } from './ligacao.ts';

/** The television on the shop's wall. */
export function Televisao({ nome, ligada, rodada }: Estado['televisao']) {
  // The round is the video's key, so going from 1 to 2 mounts a new element.
  return (
    <section class="televisao">
      <h2>{nome}</h2>
      <div class="quadroDaTv">
        {rodada > 0 ? (
          <video key={rodada} src={`/televisao/${rodada}`} autoplay muted />
        ) : (
          ligada && 'Sem vídeo'
        )}
      </div>
      <button type="button" class="botao" onClick={() => pedir({ tipo: 'televisao', ligada: !ligada })}>
        {ligada ? 'Desligar a TV' : 'Ligar a TV'}
      </button>
    </section>
  );
}
