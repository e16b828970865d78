import { type Registro, registroDe } from '../../base/valores.ts';
import type { VoiceModalContent } from '../caixa/modal.ts';

/** What the shopkeeper hears, and what the voice's window shows with it. */
export interface ShopAnswer {
  resposta: string;
  modal: VoiceModalContent | null;
}

export const responder = (resposta: string, modal: VoiceModalContent | null = null): ShopAnswer => ({
  resposta,
  modal,
});

export const emLista = (valor: unknown): Registro[] => (Array.isArray(valor) ? valor.map(registroDe) : []);
