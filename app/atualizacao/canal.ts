import { registroDe } from '../base/valores.ts';
import { naOnda, percentualDe, urlDaOnda, urlDoPonteiroDeTeste } from './onda.ts';
import { lerVersaoPublicada, type VersionManifest } from './ponteiro.ts';
import { precisaAtualizar } from './versoes.ts';

export interface OpcoesDoCanal {
  conta: { estado(): { logado: boolean; email?: string; ultimo_email: string } };
  /** From the package record. */
  contasDeTeste: readonly string[];
  /** The version pointer of all shops; empty when this program does not renew itself. */
  ponteiro: string;
  buscar?: typeof fetch;
}

/** The till waits for this at each of its starts. */
const PRAZO_DA_ONDA_MS = 5000;

export type Canal = ReturnType<typeof criarCanal>;

/** Which of the maker's releases this shop sees: the test accounts the newest, then a growing part of the shops. */
export function criarCanal({ conta, contasDeTeste, ponteiro, buscar = fetch }: OpcoesDoCanal) {
  let onda = 0;

  /** Of who is signed in, or else of who last was: signing out for a night changes no program. */
  function emailDaContaParaOCanal(): string {
    const { email, ultimo_email } = conta.estado();
    return (email || ultimo_email).trim().toLowerCase();
  }

  const ehContaDeTeste = () => contasDeTeste.includes(emailDaContaParaOCanal());
  const recebeOTeste = () => ehContaDeTeste() || naOnda(emailDaContaParaOCanal(), onda);

  /** What could not be read changes nothing; a file that is not there ends the wave. */
  async function lerAOnda(): Promise<void> {
    const endereco = urlDaOnda(ponteiro);
    if (!endereco) return;
    try {
      const resposta = await buscar(`${endereco}?t=${Date.now()}`, {
        headers: { 'User-Agent': 'NuvraRazidi-onda' },
        signal: AbortSignal.timeout(PRAZO_DA_ONDA_MS),
      });
      const lida = resposta.ok ? await resposta.json() : await resposta.body?.cancel();
      onda = percentualDe(registroDe(lida).percentual);
    } catch {}
  }

  return {
    ponteiro,
    ehContaDeTeste,
    recebeOTeste,
    lerAOnda,

    /** The newest version for this shop, and the pointer that names it; null when it could not be read. */
    async lerPublicado(): Promise<{ de: string; publicado: VersionManifest | null }> {
      if (!ponteiro) return { de: '', publicado: null };
      await lerAOnda();
      const deTeste = recebeOTeste() ? urlDoPonteiroDeTeste(ponteiro) : '';
      const [paraTodos, paraTestar] = await Promise.all([
        lerVersaoPublicada(ponteiro, buscar),
        deTeste ? lerVersaoPublicada(deTeste, buscar) : null,
      ]);
      if (paraTestar && (!paraTodos || precisaAtualizar(paraTodos.versao, paraTestar.versao))) {
        return { de: deTeste, publicado: paraTestar };
      }
      return { de: ponteiro, publicado: paraTodos };
    },
  };
}
