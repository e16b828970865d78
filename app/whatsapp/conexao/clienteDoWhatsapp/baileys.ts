import type { WASocket } from 'baileys';

/** The library as it was loaded. Only the files of this folder know it. */
export type Baileys = typeof import('baileys');

/** Sockets that this program is logging out; the library reports that like a removal on the phone. */
export const saindo = new WeakSet<WASocket>();
