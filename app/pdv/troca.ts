import { type PdvLink, perguntarAoPrograma } from '../base/programaLocal.ts';
import { mensagemDe } from '../base/resposta.ts';
import { type Registro, textoDe } from '../base/valores.ts';
import type { PdvPanelReply } from '../conta/caixa.ts';
import type { PanelAccount } from '../conta/conta.ts';

export type MotivoDaFalha =
  /** No till has left its link file here. */
  | 'sem-ligacao'
  | 'sessao-vencida'
  /** The link of the account leads to a till that no longer exists. Trying again can never help. */
  | 'caixa-sumiu'
  /** The till exists, and could not be brought here now. */
  | 'retentar'
  | 'recusado'
  | 'sem-resposta';

/** What the sign-on came to. A text is the address that the till's tab visits to be signed in. */
export type HandoffOutcome =
  | string
  | { falhou: true; motivo: MotivoDaFalha; detalhe?: string }
  | { semConta: true; motivo: 'vinculo' | 'primeiro-login' }
  /** This computer's till has sales and is not the account's; the ids of both. */
  | { semConta: true; motivo: 'dois-caixas'; aqui: string; conta: string };

/** The till itself waits up to 10 s for its maker's server before it answers. */
const SEGUNDOS_DA_TROCA = 20;

interface Opcoes {
  lerLigacao(): PdvLink | null;
  /** Its token is the proof of who is signed in. */
  conta: Pick<PanelAccount, 'tokenValido' | 'sessaoVale'>;
  buscar: typeof fetch;
  log(linha: string): void;
}

export const enderecoDoCaixa = ({ porta }: PdvLink): string => `http://127.0.0.1:${porta}`;

/** The program proves its account to the till, which has accounts and a sign-in of its own. Nothing here fails. */
export function criarTroca({ lerLigacao, conta, buscar, log }: Opcoes) {
  async function chamarContaDoPdv(rota: string, corpo: object = {}): Promise<PdvPanelReply> {
    const ligacao = lerLigacao();
    if (!ligacao) return { ok: false, erro: 'o NuvraPDV não está aberto neste computador' };
    const prova = await conta.tokenValido();
    if (!prova) return { ok: false, erro: 'entre na sua conta primeiro' };
    try {
      const resposta = await perguntarAoPrograma(ligacao, {
        rota,
        campos: { ...corpo, prova },
        segundos: SEGUNDOS_DA_TROCA,
        buscar,
      });
      const dados = resposta.corpo ?? {};
      if (dados.success) return { ok: true, dados };
      const erro = textoDe(dados.error) || 'não deu certo — tente de novo';
      return { ok: false, erro, motivo: textoDe(dados.motivo), dados };
    } catch (erro) {
      return { ok: false, erro: `não consegui falar com o NuvraPDV: ${mensagemDe(erro)}` };
    }
  }

  async function fazerOHandoffDoPdv(deNovo = false): Promise<HandoffOutcome> {
    try {
      const ligacao = lerLigacao();
      if (!ligacao) return { falhou: true, motivo: 'sem-ligacao' };
      const prova = await conta.tokenValido();
      if (!prova) return { falhou: true, motivo: 'sessao-vencida' };
      const { corpo } = await perguntarAoPrograma(ligacao, {
        rota: '/api/razidi/entrar',
        campos: { prova },
        segundos: SEGUNDOS_DA_TROCA,
        buscar,
      });
      const resposta = corpo ?? {};
      const codigo = textoDe(resposta.codigo);
      if (codigo) return `${enderecoDoCaixa(ligacao)}/api/razidi/sessao?codigo=${encodeURIComponent(codigo)}`;

      const detalhe = textoDe(resposta.error);
      if (detalhe) log(`login único no PDV: ${detalhe}`);
      // Once, for a server that refuses for another reason would be asked for ever.
      if (!deNovo && (await remediar(resposta))) return fazerOHandoffDoPdv(true);
      return lerRecusa(resposta, detalhe);
    } catch (erro) {
      const detalhe = mensagemDe(erro);
      log(`login único no PDV falhou: ${detalhe}`);
      return { falhou: true, motivo: 'sem-resposta', detalhe };
    }
  }

  /** Whether the till may answer otherwise now. */
  async function remediar(recusa: Registro): Promise<boolean> {
    if (recusa.sessao_vencida) return (await conta.sessaoVale()) === true;
    // A till created a moment ago whose link was never recorded: its password is known to nobody, so only the
    // program can mend that.
    return Boolean(recusa.pode_retentar_vinculo) && (await chamarContaDoPdv('/api/razidi/vincular')).ok;
  }

  return { chamarContaDoPdv, fazerOHandoffDoPdv };
}

/** The order counts: a till that is gone is not worth another try, and two tills are not to be linked. */
function lerRecusa(resposta: Registro, detalhe: string): HandoffOutcome {
  if (resposta.caixa_sumiu) return { falhou: true, motivo: 'caixa-sumiu', detalhe };
  if (resposta.precisa_retentar) return { falhou: true, motivo: 'retentar', detalhe };
  if (resposta.sessao_vencida) return { falhou: true, motivo: 'sessao-vencida', detalhe };
  if (resposta.dois_caixas) {
    const { db_id_local, db_id_da_conta } = resposta;
    return {
      semConta: true,
      motivo: 'dois-caixas',
      aqui: textoDe(db_id_local),
      conta: textoDe(db_id_da_conta),
    };
  }
  if (resposta.precisa_vinculo) return { semConta: true, motivo: 'vinculo' };
  if (resposta.precisa_primeiro_login) return { semConta: true, motivo: 'primeiro-login' };
  return { falhou: true, motivo: 'recusado', detalhe };
}
