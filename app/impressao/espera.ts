/** A receipt that Windows took and keeps for later, because its printer does not print. */
export interface Espera {
  /** What is wrong with the printer, to be read after "a impressora está". */
  motivo: string;
  /** Settles when it waits no longer, or when nobody can tell any more. */
  fim: Promise<void>;
  /** Nobody needs to know the end. */
  largar(): void;
}

/**
 * The flags that Windows documents for a job, for a printer and for a printer's attributes. A printer often shows
 * several at once, so the reason that tells most comes first.
 */
const MOTIVOS = [
  { motivo: 'sem papel', trabalho: 0x40, impressora: 0x10, atributos: 0 },
  { motivo: 'com a tampa aberta', trabalho: 0, impressora: 0x40_0000, atributos: 0 },
  { motivo: 'pausada no Windows', trabalho: 0, impressora: 0x1, atributos: 0 },
  { motivo: 'desligada ou desconectada', trabalho: 0x20, impressora: 0x1080, atributos: 0x400 },
  // Error, paper jam, a blocked queue, somebody is needed at the printer.
  { motivo: 'com problema', trabalho: 0x602, impressora: 0x10_000a, atributos: 0 },
] as const;

const LINHA = /^ESPERA (\d+) (\S+) (\S+) (\S+)$/;
/** Half a minute of them. */
const LINHAS_ATE_DECIDIR = 10;

/**
 * Why a receipt that Windows took is waiting, by all that the print command has told so far: undefined while that is
 * open, null when it came out or nobody knows. `acabou`: the command tells nothing more.
 */
export function lerDestino(ditas: readonly string[], acabou: boolean): string | null | undefined {
  if (ditas.includes('SAIU')) return null;
  const lidas = ditas.flatMap((dita) => {
    const [lugar, trabalho = 0, impressora = 0, atributos = 0] = LINHA.exec(dita)?.slice(1).map(Number) ?? [];
    const achado = MOTIVOS.find(
      (um) => um.trabalho & trabalho || um.impressora & impressora || um.atributos & atributos,
    );
    return lugar === undefined ? [] : [{ lugar, motivo: achado?.motivo }];
  });
  const [primeira, ultima] = [lidas[0], lidas.at(-1)];
  if (ultima?.motivo) return ultima.motivo;
  if (!acabou && lidas.length < LINHAS_ATE_DECIDIR) return undefined;
  // A printer that works off its queue only has much to do.
  return ultima && ultima.lugar === primeira?.lugar ? 'parada' : null;
}

/** Who dismissed the notification yesterday does not know that today's receipts wait too. */
const LEMBRAR_APOS_MS = 60 * 60_000;

interface Parada {
  avisadaEm: number;
  tirarAviso(): void;
  /** Receipts come out in the order in which Windows took them: with this one, all are out. */
  ultima: Espera;
}

/**
 * Tells the shopkeeper about a stopped printer, once for each stop and hour: ten orders must not raise ten
 * notifications. Gets every receipt that waits, and takes its word back when none does any more.
 */
export function criarAvisoDeEspera(
  notificar: (titulo: string, corpo: string) => () => void,
  agora = () => performance.now(),
) {
  const paradas = new Map<string, Parada>();
  return (impressora: string, ultima: Espera): void => {
    const antes = paradas.get(impressora);
    antes?.ultima.largar();
    const avisada = antes && agora() - antes.avisadaEm < LEMBRAR_APOS_MS;
    if (!avisada) antes?.tirarAviso();
    const parada = avisada ? { ...antes, ultima } : avisar(impressora, ultima);
    paradas.set(impressora, parada);
    ultima.fim.then(() => {
      if (paradas.get(impressora) !== parada) return;
      parada.tirarAviso();
      paradas.delete(impressora);
    });
  };

  function avisar(impressora: string, ultima: Espera): Parada {
    const tirarAviso = notificar(
      `Impressora ${ultima.motivo}`,
      `Os cupons dos pedidos esperam pela “${impressora}” e saem sozinhos quando ela voltar. Não precisa imprimir de novo.`,
    );
    return { avisadaEm: agora(), tirarAviso, ultima };
  }
}
