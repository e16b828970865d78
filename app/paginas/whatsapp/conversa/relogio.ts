import { useEffect, useReducer } from 'preact/hooks';
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';

/** The time, with a new drawing at least this often. */
export function useAgora(cadaMs: number): number {
  const [, desenhar] = useReducer((vez: number) => vez + 1, 0);
  useEffect(() => {
    const relogio = setInterval(() => desenhar(undefined), cadaMs);
    return () => clearInterval(relogio);
  }, [cadaMs]);
  return Date.now();
}

/** Whether the last sign of typing still counts; draws again when it no longer does. */
export function useDigitando(desde: number): boolean {
  const [, desenhar] = useReducer((vez: number) => vez + 1, 0);
  const digitando = Habitos.aindaDigitando(desde);
  useEffect(() => {
    if (!digitando) return;
    const resta = desde + Habitos.VALIDADE_DO_DIGITANDO - Date.now();
    const relogio = setTimeout(() => desenhar(undefined), Math.max(250, resta));
    return () => clearTimeout(relogio);
  }, [desde, digitando]);
  return digitando;
}
