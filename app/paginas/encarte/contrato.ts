/** The name under which the flyer's page finds it. */
export const PONTE = 'tvDaLoja';

export type Orientacao = 'em_pe' | 'deitado';

/** A screen of the shop on which the video can run. The addresses of its network are not for a page of the web. */
export interface CastTarget {
  id: string;
  nome: string;
  tipo: 'dlna' | 'cast' | 'cabo';
  modelo?: string;
  orientacao?: Orientacao;
}

export type TvDaVez = Pick<CastTarget, 'id' | 'nome' | 'tipo'>;

export type TransmissionState = { quando?: number } & (
  | { estado: 'parada' }
  | { estado: 'ligando' | 'transmitindo'; tv: TvDaVez }
  | { estado: 'erro' | 'caiu'; tv: TvDaVez; motivo: string }
);

/** `motivo` is for the shopkeeper. */
export type RespostaDaTv<T extends object> = ({ ok: true } & T) | { ok: false; motivo: string };

export type Transmitida =
  | { ok: true; situacao: TransmissionState }
  /** `podeLiberarNoWindows`: the firewall may be what keeps the television out. */
  | { ok: false; motivo: string; podeLiberarNoWindows?: true };

export interface ContratoDaTv {
  perguntas: {
    procurar(): RespostaDaTv<{ tvs: CastTarget[] }>;
    /** `formato`: how the video was recorded. */
    transmitir(id: string, bytes: Uint8Array, titulo: string, formato: Orientacao): Transmitida;
    parar(): { ok: true };
    situacao(): TransmissionState;
    liberarNoWindows(): RespostaDaTv<{ recado: string }>;
  };
  ordens: object;
  eventos: { mudou: TransmissionState };
}
