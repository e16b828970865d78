/** What the updater answers about a package of the point of sale; it goes back to it whole when it must be undone. */
export interface SeedResult {
  /** It put a package in place. */
  semeou: boolean;
  motivo: string;
  pasta?: string;
  publicadoEm?: string;
  ruim?: string;
}

/** The package that the point of sale runs on this computer. */
export interface PacoteDaqui {
  build: string;
  /** The newest one did not come up, and the one from before stands in for it. */
  anterior: boolean;
}

/**
 * Where the updater takes part in a start: it may put another package of the point of sale in place before the
 * start, and the previous one after a start that failed. A failure of its own changes nothing.
 */
export interface CanalDePacotes {
  /** `aindaPode` answers false once the start has gone on without waiting. */
  antesDeArrancar?(aindaPode: () => boolean): Promise<SeedResult>;
  aoNaoSubirComTeste?(teste: SeedResult): unknown;
  aoNaoSubirComTodos?(): Promise<SeedResult>;
  aoNaoSubirComOAnterior?(anterior: SeedResult): unknown;
  aoSubir?(): unknown;
  pacoteDaqui?(): PacoteDaqui | null;
  /** When the package of this shop's account was published, in ms since 1970; 0 when it runs everybody's. */
  quandoFoiPublicado?(): Promise<number>;
}
