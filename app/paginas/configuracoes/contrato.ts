import type { NaPagina, Ouvir } from '../../base/ponte/contrato.ts';
import type { Resposta } from '../../base/resposta.ts';
import type { StoreReceiving } from '../../conta/loja.ts';
import type { FiscalNoteState } from '../../pdv/notaFiscal.ts';
import type { NewVersionAnswer } from '../../pdv/processo/reinicios.ts';
import type { ContratoDoCartaoDoVisor } from './contratoDoVisor.ts';

export type { FiscalNoteState, NewVersionAnswer };

export const PONTE = 'configDesktop';

/** What a program of this computer says of its payment token. Without `sabe` it could not be asked, or does not know. */
export interface CofreDoToken {
  sabe: boolean;
  configurado: boolean;
  /** Why it does not know, in its own words. */
  motivo?: string;
}

export type SettingsState =
  | { logado: false }
  | {
      logado: true;
      email: string;
      vitrine: StoreReceiving;
      caixa: { sem_pdv: true } | ({ sem_pdv: false } & CofreDoToken);
      /** Null while this account is not offered the service-order program. */
      nuvraos: { sem_os: true } | ({ sem_os: false } & CofreDoToken) | null;
    };

/** What is saved along with a token, as it was typed. */
export interface ExtrasDoToken {
  public_key?: string;
  /** With a point; empty for the fee that is there already. */
  taxa_cartao?: string;
}

export interface Falas {
  /** Further good news. */
  recado: string;
  /** The half that is missing; it counts more than the success. */
  aviso: string;
}

export type SettingsSaveOutcome = Resposta<Extract<StoreReceiving, { ok: true }> & Falas>;

export interface InfinitePayState {
  situacao: 'sem_tag' | 'aguardando_verificacao' | 'ativo' | 'guardado';
  /** Without its "$". */
  tag: string;
  /** The page on which the shop pays R$ 1,00 to itself. */
  link_do_teste: string;
  teste_pago: boolean;
  recebe_online: boolean;
  /** "declarada" when nothing was paid. */
  verificada_como: string;
  tem_mercadopago: boolean;
  erro_do_link: string;
}

export interface ContratoDasConfiguracoes {
  perguntas: {
    estado(): SettingsState;
    /** Only what is given changes: the token, or whether each program has its own. */
    salvar(token?: string, separado?: boolean, extras?: ExtrasDoToken): SettingsSaveOutcome;
    /** For the programs of this computer alone. */
    tokenDoCaixa(token: string): Resposta<Falas>;
    desconectarToken(): SettingsSaveOutcome;
    conectarMercadoPago(): Resposta;
    desconectarMercadoPago(): Resposta<{ ainda_recebe: boolean }>;
    infinitePay(acao: string, corpo?: object): Resposta<{ dados: InfinitePayState }>;
    abrirLinkDaInfinitePay(url: string): Resposta;
    notaFiscal(): FiscalNoteState;
    reiniciarOCaixa(porOrdemDoLojista: boolean): NewVersionAnswer;
  };
  ordens: {
    irParaOCaixa(): void;
    abrirLogin(): void;
  };
  eventos: {
    /** Somebody looks at the page again. */
    voltou: null;
  };
}

export interface ConfigDesktop extends NaPagina<ContratoDasConfiguracoes>, NaPagina<ContratoDoCartaoDoVisor> {
  aoVoltar: Ouvir<null>;
  aoMudaremAsTelas: Ouvir<null>;
}

declare global {
  var configDesktop: ConfigDesktop;
}
