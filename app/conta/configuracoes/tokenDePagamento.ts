import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { PdvLink } from '../../base/programaLocal.ts';
import type { Resposta } from '../../base/resposta.ts';
import type {
  ExtrasDoToken,
  Falas,
  SettingsSaveOutcome,
  SettingsState,
} from '../../paginas/configuracoes/contrato.ts';
import type { PanelAccount } from '../conta.ts';
import type { StoreReceiving } from '../loja.ts';
import {
  consultarToken,
  mandarTokenAoPdv,
  removerTokenDoPdv,
  type TillTokenOutcome,
  type TokenDestination,
} from './cofres.ts';

/** The page shows nothing before the first reading, and the programs of this computer answer at once. */
const LIMITE_DA_VITRINE_MS = 10_000;

export interface OpcoesDoToken {
  conta: Pick<
    PanelAccount,
    'estado' | 'sessao' | 'atualizarLoja' | 'recebimentoDaLoja' | 'salvarRecebimento'
  >;
  pdv: { lerLigacao(): PdvLink | null };
  /** Null while this account is not offered the service-order program. */
  nuvraOs(): { lerLigacao(): PdvLink | null } | null;
  buscar?: typeof fetch;
}

type Dentro = Extract<SettingsState, { logado: true }>;

/**
 * The shop's payment token, which lies in its store on the maker's server and in the vault of each program of this
 * computer. It is written here and never read back.
 */
export function criarTokenDePagamento({ conta, pdv, nuvraOs, buscar }: OpcoesDoToken) {
  const prova = () => conta.sessao()?.access_token ?? '';
  const destinoDoCaixa = (): TokenDestination => ({
    nome: 'NuvraPDV',
    ligacao: pdv.lerLigacao(),
    dbId: conta.sessao()?.pdv_db_id ?? '',
    prova: prova(),
  });
  const destinoDoNuvraOs = (): TokenDestination | null => {
    const programa = nuvraOs();
    return programa && { nome: 'Nuvra OS', ligacao: programa.lerLigacao(), prova: prova() };
  };

  async function lerVitrine(): Promise<StoreReceiving> {
    // A sign-in on a bad line knows its account, and not yet its store.
    const leitura = conta.atualizarLoja().then(conta.recebimentoDaLoja);
    const lida = await comLimite(leitura, LIMITE_DA_VITRINE_MS);
    return lida === PRAZO_ESTOURADO ? { ok: false, erro: 'o servidor está demorando para responder' } : lida;
  }

  async function lerCaixa(): Promise<Dentro['caixa']> {
    const resposta = await consultarToken(destinoDoCaixa(), buscar);
    if (resposta === null) return { sem_pdv: true };
    return { sem_pdv: false, ...(resposta ?? { sabe: false, configurado: false }) };
  }

  async function lerNuvraOs(): Promise<Dentro['nuvraos']> {
    const destino = destinoDoNuvraOs();
    if (!destino) return null;
    // Its link file stays when it closes.
    const resposta = await consultarToken(destino, buscar);
    return resposta ? { sem_os: false, ...resposta } : { sem_os: true };
  }

  /** Closed, the service-order program is passed over without a word: it takes the token at the next save. */
  async function noNuvraOs(
    mudar: (destino: TokenDestination) => Promise<TillTokenOutcome>,
    feito: string,
  ): Promise<Falas> {
    const destino = destinoDoNuvraOs();
    return destino ? falasDe(await mudar(destino), { feito, naoFoi: 'O Nuvra OS não recebeu: ' }) : CALADO;
  }

  return {
    async estado(): Promise<SettingsState> {
      const quem = conta.estado();
      if (!quem.logado) return { logado: false };
      // The store first: asking for it also renews the proof that the others get.
      const vitrine = await lerVitrine();
      const [caixa, nuvraos] = await Promise.all([lerCaixa(), lerNuvraOs()]);
      return { logado: true, email: quem.email, vitrine, caixa, nuvraos };
    },

    async salvar(
      escrito?: string,
      separado?: boolean,
      extras: ExtrasDoToken = {},
    ): Promise<SettingsSaveOutcome> {
      // An empty one would take away the token that is there.
      const token = escrito?.trim() || undefined;
      await conta.atualizarLoja();
      const salvo = await conta.salvarRecebimento({ token, separado, public_key: extras.public_key });
      if (!salvo.ok) return salvo;
      // The stored mode decides, whatever the page shows: the till may have a token of its own.
      if (!token || salvo.separado) return { ...salvo, ...CALADO };
      const mandar = (destino: TokenDestination) => mandarTokenAoPdv(token, extras, destino, buscar);
      const doCaixa = falasDe(await mandar(destinoDoCaixa()), {
        feito: PASSOU_NO_CAIXA,
        naoFoi: 'Salvo na Vitrine, mas o CAIXA não recebeu: ',
        ausente:
          'Salvo na Vitrine. O NuvraPDV não estava aberto neste computador — abra a aba NuvraPDV e salve de novo para o caixa receber o token.',
      });
      return { ...salvo, ...juntar(doCaixa, await noNuvraOs(mandar, PASSOU_NO_OS)) };
    },

    async tokenDoCaixa(escrito: string): Promise<Resposta<Falas>> {
      const token = escrito.trim();
      if (!token) return { ok: false, erro: 'cole o token do caixa' };
      const mandar = (destino: TokenDestination) => mandarTokenAoPdv(token, {}, destino, buscar);
      const noCaixa = await mandar(destinoDoCaixa());
      const doNuvraOs = await noNuvraOs(mandar, PASSOU_NO_OS);
      if (!noCaixa.ok) return { ok: false, erro: noCaixa.erro };
      return { ok: true, ...juntar({ recado: PASSOU_NO_CAIXA, aviso: '' }, doNuvraOs) };
    },

    /** Every vault at once: a token left in a till would go on charging into the account that was taken away. */
    async desconectarToken(): Promise<SettingsSaveOutcome> {
      await conta.atualizarLoja();
      const salvo = await conta.salvarRecebimento({ token: '' });
      if (!salvo.ok) return salvo;
      const remover = (destino: TokenDestination) => removerTokenDoPdv(destino, buscar);
      const doCaixa = falasDe(await remover(destinoDoCaixa()), {
        feito: 'O seu NuvraPDV também parou de usar este token.',
        naoFoi: 'Desconectado na Vitrine, mas o CAIXA não recebeu: ',
      });
      return { ...salvo, ...juntar(doCaixa, await noNuvraOs(remover, 'O Nuvra OS também parou.')) };
    },
  };
}

const PASSOU_NO_CAIXA = 'O seu NuvraPDV também passou a usar este token.';
const PASSOU_NO_OS = 'O seu Nuvra OS também passou a usar este token.';

const CALADO: Falas = { recado: '', aviso: '' };

function falasDe(
  resultado: TillTokenOutcome,
  { feito, naoFoi, ausente = '' }: { feito: string; naoFoi: string; ausente?: string },
): Falas {
  if (resultado.ok) return { recado: feito, aviso: '' };
  return { recado: '', aviso: resultado.sem_pdv ? ausente : naoFoi + resultado.erro };
}

const juntar = (umas: Falas, outras: Falas): Falas => ({
  recado: [umas.recado, outras.recado].filter(Boolean).join(' '),
  aviso: [umas.aviso, outras.aviso].filter(Boolean).join(' '),
});
