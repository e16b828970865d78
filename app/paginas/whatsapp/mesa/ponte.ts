import type { WhatsappDesktop } from '../contrato.ts';

type Sempre =
  'situacao' | 'conectar' | 'desconectar' | 'marcarLida' | 'enviar' | 'aoMudar' | 'aoPedirConversa';

/** The bridge as the page finds it: on a phone, an older program may stand behind it and lack the rest. */
export type Ponte = Pick<WhatsappDesktop, Sempre> & Partial<WhatsappDesktop>;
