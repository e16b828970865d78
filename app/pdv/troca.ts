import { type PdvLink, perguntarAoPrograma } from '../base/programaLocal.ts';
import { mensagemDe } from '../base/resposta.ts';
import { type Registro, textoDe } from '../base/valores.ts';
import type { PdvPanelReply } from '../conta/caixa.ts';
import type { CaixaDaqui, PanelAccount } from '../conta/conta.ts';
import { pedirONomeDaLoja } from './atendimento.ts';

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
  | { semConta: true; motivo: 'primeiro-login' }
  | CaixaSemVinculo
  /** This computer's till has sales and is not the account's; the ids of both. */
  | { semConta: true; motivo: 'dois-caixas'; loja: string; aqui: string; conta: string };

/** A till stands here that is not linked to the account. */
interface CaixaSemVinculo {
  semConta: true;
  motivo: 'vinculo';
  /** Whose it is: the account's own, one that the shopkeeper has let go, or somebody else's. */
  dono: 'meu' | 'solto' | 'outro';
  /** The name of its shop; empty when it did not tell. */
  loja: string;
  /** In the till's own words. */
  detalhe: string;
}

/** The till itself waits up to 10 s for its maker's server before it answers. */
const SEGUNDOS_DA_TROCA = 20;

export interface OpcoesDaTroca {
  lerLigacao(): PdvLink | null;
  /** Its token is the proof of who is signed in. */
  conta: Pick<PanelAccount, 'tokenValido' | 'sessaoVale' | 'sessao' | 'anotarCaixaDaqui'>;
  buscar: typeof fetch;
  log(linha: string): void;
}

export const enderecoDoCaixa = ({ porta }: PdvLink): string => `http://127.0.0.1:${porta}`;

/** The program proves its account to the till, which has accounts and a sign-in of its own. Nothing here fails. */
export function criarTroca({ lerLigacao, conta, buscar, log }: OpcoesDaTroca) {
  async function chamarContaDoPdv(rota: string, corpo: object = {}): Promise<PdvPanelReply> {
    const ligacao = lerLigacao();
    if (!ligacao) return { ok: false, erro: NAO_ABERTO };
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
      if (codigo) {
        conta.anotarCaixaDaqui('meu');
        return `${enderecoDoCaixa(ligacao)}/api/razidi/sessao?codigo=${encodeURIComponent(codigo)}`;
      }

      const detalhe = textoDe(resposta.error);
      if (detalhe) log(`login único no PDV: ${detalhe}`);
      // Once, for a server that refuses for another reason would be asked for ever.
      if (!deNovo && (await remediar(resposta))) return fazerOHandoffDoPdv(true);
      return await lerRecusa(resposta, ligacao);
    } catch (erro) {
      const detalhe = mensagemDe(erro);
      log(`login único no PDV falhou: ${detalhe}`);
      return { falhou: true, motivo: 'sem-resposta', detalhe };
    }
  }

  /** Whether the till may answer otherwise now. */
  async function remediar(recusa: Registro): Promise<boolean> {
    if (recusa.sessao_vencida) return (await conta.sessaoVale()) === true;
    // Its password is known to nobody, so only the program can mend that. What the shopkeeper has let go stays so.
    const devido = recusa.pode_retentar_vinculo && conta.sessao()?.caixa_daqui === 'sem-vinculo';
    return devido === true && (await vincularOCaixa()).ok;
  }

  /** The order counts: a till that is gone is not worth another try, and two tills are not to be linked. */
  async function lerRecusa(recusa: Registro, ligacao: PdvLink): Promise<HandoffOutcome> {
    const detalhe = textoDe(recusa.error);
    if (recusa.caixa_sumiu) {
      if (conta.sessao()?.caixa_daqui !== 'meu') conta.anotarCaixaDaqui('sumiu');
      return { falhou: true, motivo: 'caixa-sumiu', detalhe };
    }
    if (recusa.precisa_retentar) return { falhou: true, motivo: 'retentar', detalhe };
    if (recusa.sessao_vencida) return { falhou: true, motivo: 'sessao-vencida', detalhe };
    const perguntarALoja = () => pedirONomeDaLoja({ ligacao, buscar });
    if (recusa.dois_caixas) {
      return {
        semConta: true,
        motivo: 'dois-caixas',
        loja: await perguntarALoja(),
        aqui: textoDe(recusa.db_id_local),
        conta: textoDe(recusa.db_id_da_conta),
      };
    }
    if (recusa.precisa_vinculo) {
      const dono = donoDoCaixa(conta.sessao()?.caixa_daqui, Boolean(recusa.pode_retentar_vinculo));
      return { semConta: true, motivo: 'vinculo', dono, loja: await perguntarALoja(), detalhe };
    }
    if (recusa.precisa_primeiro_login) return { semConta: true, motivo: 'primeiro-login' };
    return { falhou: true, motivo: 'recusado', detalhe };
  }

  const vincularOCaixa = () => chamarContaDoPdv('/api/razidi/vincular');

  /**
   * A till that stands here stays: a new one would take its place, and its shop could not sell any more. Only what the
   * shopkeeper has let go himself makes room.
   */
  async function criarOCaixa(novo: object): Promise<PdvPanelReply> {
    const aqui = await fazerOHandoffDoPdv();
    // The account's own till has come meanwhile.
    if (typeof aqui === 'string') return { ok: true, dados: {} };
    const recusa = porQueNaoCriar(aqui);
    if (recusa) return { ok: false, ...recusa };
    const criado = await chamarContaDoPdv('/api/razidi/registrar', novo);
    if (criado.ok) conta.anotarCaixaDaqui(criado.dados.vinculado === false ? 'sem-vinculo' : 'meu');
    return criado;
  }

  return { fazerOHandoffDoPdv, criarOCaixa, vincularOCaixa };
}

/** `doMesmoEmail`: the till's own account has the e-mail of this one. */
function donoDoCaixa(daqui: CaixaDaqui | undefined, doMesmoEmail: boolean): CaixaSemVinculo['dono'] {
  if (daqui === 'solto' || (daqui === 'sumiu' && doMesmoEmail)) return 'solto';
  return doMesmoEmail ? 'meu' : 'outro';
}

const NAO_ABERTO = 'o NuvraPDV não está aberto neste computador';

/** Null where a new till takes nobody's place. */
function porQueNaoCriar(
  aqui: Exclude<HandoffOutcome, string>,
): Pick<Extract<PdvPanelReply, { ok: false }>, 'erro' | 'ocupado'> | null {
  if ('falhou' in aqui) {
    if (aqui.motivo === 'sem-ligacao') return { erro: NAO_ABERTO };
    return { erro: aqui.detalhe || 'não deu para falar com o caixa agora — tente de novo' };
  }
  if (aqui.motivo === 'primeiro-login') return null;
  if (aqui.motivo === 'vinculo' && aqui.dono === 'solto') return null;
  const qual = aqui.loja ? `o caixa da loja “${aqui.loja}”` : 'um caixa';
  return {
    erro: `Este computador já tem ${qual}, e um novo tomaria o lugar dele. A aba NuvraPDV mostra o que dá para fazer.`,
    ocupado: true,
  };
}
