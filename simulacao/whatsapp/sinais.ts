/** What a chat shows of the other side while nothing is written yet. */
import { type No, no } from './nos.ts';

export type Sinal = 'digitando' | 'gravando' | 'parado';

export const escreverSinal = (sinal: Sinal): No =>
  sinal === 'parado' ? no('paused') : no('composing', { media: sinal === 'gravando' ? 'audio' : undefined });

export const lerSinal = ({ tag, attrs }: No): Sinal =>
  tag === 'paused' ? 'parado' : attrs.media === 'audio' ? 'gravando' : 'digitando';
