export interface PdvKeeperState {
  /** Something serves on the till's port, whoever started it. */
  portaAberta: boolean;
  /** It is another program, with this name; empty when Windows does not tell the name. Null: it is none. */
  intruso: string | null;
  exeExiste: boolean;
  /** A start or an installation is going on. */
  emVoo: boolean;
}

export type DecisaoDaAba = 'carregar' | 'aguardar' | 'arrancar' | 'instalar' | 'desocupar';

/** What the till's tab does next. It never installs by itself. */
export function decidir({ portaAberta, intruso, emVoo, exeExiste }: PdvKeeperState): DecisaoDaAba {
  if (intruso !== null) return 'desocupar';
  if (portaAberta) return 'carregar';
  if (emVoo) return 'aguardar';
  return exeExiste ? 'arrancar' : 'instalar';
}

const MINUTOS_DE_ABA_PARADA = 10;

/** Times are milliseconds since 1970, and 0 when they are not known. */
interface FatosDoCaixa {
  /** When the package that this shop should run was published. */
  publicadoEm: number;
  /** When the running till was started: it runs the package of that moment. */
  arrancadoEm: number;
  /** What the till's screen says of itself; null when it cannot tell, which never counts as free. */
  caixaOcioso: boolean | null;
}

interface RestartCheckInput extends FatosDoCaixa {
  temCaixaDePe: boolean;
  abaAtual: string;
  /** When the shopkeeper last went from the till's tab to another. */
  saiuDoCaixaEm: number;
  agora: number;
}

/**
 * Whether the running till may be restarted for a newer package. A restart loses the cart on its screen, which only
 * the till can see, so anything that is not known holds it back.
 */
export function decidirSeReinicia(fatos: RestartCheckInput) {
  const { publicadoEm, arrancadoEm, saiuDoCaixaEm, agora } = fatos;
  if (!fatos.temCaixaDePe) return 'sem-caixa';
  if (!publicadoEm) return 'nao-sei-a-publicacao';
  if (!arrancadoEm) return 'nao-sei-a-idade';
  if (publicadoEm <= arrancadoEm) return 'ja-esta-novo';
  if (fatos.abaAtual === 'pdv') return fatos.caixaOcioso === true ? 'reiniciar-ocioso' : 'no-caixa-agora';
  if (!saiuDoCaixaEm || agora - saiuDoCaixaEm < MINUTOS_DE_ABA_PARADA * 60_000) return 'saiu-agora';
  return 'reiniciar';
}

interface StartupCheckInput extends FatosDoCaixa {
  programaArrancouEm: number;
}

/**
 * The same for a till that went on running while this program was updated. The page that could have held a sale is
 * gone with the old program, so only a screen that says it has one holds the restart back.
 */
export function decidirNoArranque(fatos: StartupCheckInput) {
  const { publicadoEm, arrancadoEm, programaArrancouEm } = fatos;
  if (!arrancadoEm) return 'nao-sei-a-idade';
  if (programaArrancouEm && arrancadoEm >= programaArrancouEm) return 'ja-esta-novo';
  if (!publicadoEm) return 'nao-sei-a-publicacao';
  if (publicadoEm <= arrancadoEm) return 'ja-esta-novo';
  return fatos.caixaOcioso === false ? 'venda-na-tela' : 'reiniciar-no-arranque';
}
