import type { HandoffOutcome, MotivoDaFalha } from './troca.ts';

const PRAZO_MS = 3000;

/** Failures that a missing internet explains. The others belong to the till or the account, and hold without it. */
const PELA_FALTA_DE_INTERNET: readonly MotivoDaFalha[] = [
  'recusado',
  'sessao-vencida',
  'sem-resposta',
  'retentar',
];
/** Failures in which it is the maker's server that failed. */
const PELO_SERVIDOR_FORA: readonly MotivoDaFalha[] = ['retentar', 'sessao-vencida'];

interface OpcoesDaSonda {
  /** Independent of each other, so that one server under repair is not taken for a missing internet. */
  enderecos: readonly string[];
  buscar?: typeof fetch;
  prazoMs?: number;
}

/**
 * Whether nothing out there answers. Windows' own word for it does not count: a shop is often on a network that leads
 * nowhere. Never fails, and any answer at all means that there is internet.
 */
export async function semInternetAgora({
  enderecos,
  buscar = fetch,
  prazoMs = PRAZO_MS,
}: OpcoesDaSonda): Promise<boolean> {
  const perguntas = enderecos.map((endereco) =>
    buscar(endereco, { method: 'HEAD', redirect: 'manual', signal: AbortSignal.timeout(prazoMs) }),
  );
  return Promise.any(perguntas).then(
    () => false,
    () => true,
  );
}

interface OpcoesDaEntrada {
  fazerOHandoff(): Promise<HandoffOutcome>;
  /** The till's own address; empty without a till. */
  direto: string;
  semInternet(): Promise<boolean>;
  /** The tab is still signed in by its cookie, which the till honours without asking anybody. */
  temSessaoNoCaixa(): Promise<boolean>;
  log(linha: string): void;
}

/** Signs on, and opens the till directly when what failed is the way to the maker: selling needs no internet. */
export async function entrarComOuSemInternet({
  fazerOHandoff,
  direto,
  semInternet,
  temSessaoNoCaixa,
  log,
}: OpcoesDaEntrada): Promise<HandoffOutcome> {
  const sonda = semInternet();
  const troca = fazerOHandoff();
  if (!direto) return troca;

  const resultado = await Promise.race([troca, soSeFaltar(sonda)]);
  if (resultado === SEM_INTERNET) {
    log('sem internet — abrindo o caixa direto');
    return direto;
  }
  if (typeof resultado === 'string' || !('falhou' in resultado)) return resultado;
  const { motivo } = resultado;
  if (PELA_FALTA_DE_INTERNET.includes(motivo) && (await sonda)) {
    log(`${motivo} e sem internet — abrindo o caixa direto`);
    return direto;
  }
  if (PELO_SERVIDOR_FORA.includes(motivo) && (await temSessaoNoCaixa().catch(() => false))) {
    log(`${motivo}: o servidor não respondeu, e o caixa tem a sessão dele — abrindo direto`);
    return direto;
  }
  return resultado;
}

const SEM_INTERNET = Symbol('sem internet');

/** Stays silent when there is internet: then only the sign-on itself decides. */
const soSeFaltar = (sonda: Promise<boolean>): Promise<typeof SEM_INTERNET> =>
  new Promise((responder) => {
    sonda.then((falta) => falta && responder(SEM_INTERNET));
  });
