import { type PdvLink, perguntarAoPrograma } from '../base/programaLocal.ts';
import { mensagemDe } from '../base/resposta.ts';
import { ehRegistro, type Registro, textoDe } from '../base/valores.ts';
import { entrarComOuSemInternet, semInternetAgora } from './comOuSemInternet.ts';
import { precisaRefazerAEntrada } from './destino.ts';
import { lerLigacao as lerDoDisco } from './ligacao.ts';
import { criarTroca, enderecoDoCaixa, type HandoffOutcome, type OpcoesDaTroca } from './troca.ts';

const SEGUNDOS_DA_SAIDA = 10;
const PRAZO_DA_CONFERENCIA_MS = 4000;

interface OpcoesDaEntrada {
  conta: OpcoesDaTroca['conta'];
  /** Two addresses of the maker's, on different hosts, which tell whether there is internet. */
  sondas: readonly string[];
  /** The values of the cookie "session" that the till's tab holds for this address. May fail. */
  sessoesDaAba(endereco: string): Promise<readonly string[]>;
  /** Takes the till's tab there; false when there is none, or the address is not the till's. */
  navegarOPdvPara(endereco: string): Promise<boolean>;
  log(linha: string): void;
  lerLigacao?: () => PdvLink | null;
  buscar?: typeof fetch;
}

/**
 * The program's one account in the till's tab. The till's session is a cookie of that tab: this program only obtains
 * the codes, and the tab itself visits the addresses that spend them. Nothing here fails.
 */
export function criarEntradaNoCaixa(opcoes: OpcoesDaEntrada) {
  const { conta, sondas, sessoesDaAba, navegarOPdvPara, log } = opcoes;
  const { lerLigacao = lerDoDisco, buscar = fetch } = opcoes;
  const { fazerOHandoffDoPdv, ...comAConta } = criarTroca({ lerLigacao, conta, buscar, log });

  /** What the till says of the tab's session; null when it could not be asked. */
  async function conferirASessaoDoCaixa(): Promise<Registro | null> {
    const ligacao = lerLigacao();
    if (!ligacao) return null;
    try {
      const endereco = enderecoDoCaixa(ligacao);
      const [sessao] = await sessoesDaAba(endereco);
      if (sessao === undefined) return { logged_in: false };
      const resposta = await buscar(`${endereco}/api/auth/status`, {
        headers: { Cookie: `session=${sessao}` },
        signal: AbortSignal.timeout(PRAZO_DA_CONFERENCIA_MS),
      });
      const situacao: unknown = await resposta.json();
      return ehRegistro(situacao) ? situacao : null;
    } catch {
      return null;
    }
  }

  return {
    ...comAConta,

    entrarNoPdvComCodigo(): Promise<HandoffOutcome> {
      const ligacao = lerLigacao();
      const direto = ligacao ? enderecoDoCaixa(ligacao) : '';
      return entrarComOuSemInternet({
        fazerOHandoff: fazerOHandoffDoPdv,
        direto,
        semInternet: () => semInternetAgora({ enderecos: sondas, buscar }),
        temSessaoNoCaixa: async () =>
          (await sessoesDaAba(direto)).length > 0 && !precisaRefazerAEntrada(await conferirASessaoDoCaixa()),
        log: (linha) => log(`login único no PDV: ${linha}`),
      });
    },

    conferirASessaoDoCaixa,

    /** After the account has signed out: true when the till's tab was sent to sign out too. */
    async sairDoPdvJunto(): Promise<boolean> {
      const ligacao = lerLigacao();
      if (!ligacao) return false;
      try {
        const { corpo } = await perguntarAoPrograma(ligacao, {
          rota: '/api/razidi/sair',
          segundos: SEGUNDOS_DA_SAIDA,
          buscar,
        });
        const codigo = textoDe(corpo?.codigo);
        if (!corpo?.success || !codigo) return false;
        return await navegarOPdvPara(
          `${enderecoDoCaixa(ligacao)}/api/razidi/saida?codigo=${encodeURIComponent(codigo)}`,
        );
      } catch (erro) {
        log(`saída conjunta: não consegui deslogar o caixa (${mensagemDe(erro)})`);
        return false;
      }
    },
  };
}
