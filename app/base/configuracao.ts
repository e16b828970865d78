import { readFileSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro } from './arquivos.ts';
import { codigoDe } from './resposta.ts';
import { ehRegistro } from './valores.ts';

/**
 * The settings of this counter computer. No key is required and each reader applies its own default; what is `unknown`
 * here is read with care by its subject. Keys in the file that this version does not know are kept as they are.
 */
export interface ProgramConfig {
  largura?: number;
  altura?: number;
  ultimaAba?: string;
  versaoVista?: string;
  /** Exact Windows name; empty or null is the Windows default printer. */
  impressora?: string | null;
  bolhaLigada?: boolean;
  bolhaPosicao?: { x: number; y: number };
  nomeDaLoja?: string;
  /** Whom this program signed the till's tab in as. */
  contaNoCaixa?: string;
  visorNaTela?: unknown;
  visorNaRede?: unknown;

  somDoWhatsapp?: boolean;
  toqueDoWhatsapp?: string;
  /** When the shop deleted which conversation. */
  conversasApagadas?: unknown;

  atendimentoLigado?: boolean;
  atendimentoBoasVindas?: string;
  atendimentoLinhaDoRobo?: string;
  atendimentoOpcoes?: unknown;
  atendimentoRespostas?: unknown;
  /** The options above are the shop's own; before, some texts stood behind a built-in menu. */
  atendimentoMenuProprio?: boolean;
  /** Empty when the shop answers only in writing. */
  atendimentoVoz?: unknown;
  /** The voices chosen in earlier versions have given way to the default. */
  atendimentoVozNoRafael?: boolean;

  /** The shop's key for the AI, protected by Windows; the open one is of earlier versions. */
  atendimentoGeminiCifrada?: string;
  atendimentoGemini?: string;
  atendimentoNomeDaIA?: unknown;
  atendimentoVozDaIA?: unknown;
  atendimentoFalaDaConversa?: unknown;
  atendimentoModoVendedor?: boolean;

  /** Addresses of a local test run; the program never writes them. */
  endereco?: string;
  enderecoInicio?: string;
  enderecoPdv?: string;
}

export interface Configuracao {
  /** Reads the file afresh, so that what one subject wrote is what the next one sees. Never throws. */
  lerConfig(): ProgramConfig;
  /** Lays the given keys over the stored ones and answers the whole. A failed write is silent. */
  gravarConfig(novos: ProgramConfig): ProgramConfig;
}

type Lido = { estado: 'bom' | 'ausente' | 'ocupado' | 'estragado'; config: ProgramConfig };

export function abrirConfiguracao(pasta: string, ler = readFileSync): Configuracao {
  const arquivo = join(pasta, 'config.json');
  // Windows may refuse a read for a moment; the preferences must not seem empty then, least of all to a write.
  let ultimaBoa: ProgramConfig | undefined;

  function reler(): Lido {
    try {
      const lido = objetoDe(ler(arquivo, 'utf8'));
      if (!lido) return { estado: 'estragado', config: ultimaBoa ?? {} };
      ultimaBoa = lido;
      return { estado: 'bom', config: lido };
    } catch (erro) {
      if (codigoDe(erro) === 'ENOENT') return { estado: 'ausente', config: {} };
      return { estado: 'ocupado', config: ultimaBoa ?? {} };
    }
  }

  return {
    lerConfig: () => reler().config,
    gravarConfig(novos) {
      const { estado, config } = reler();
      const tudo = { ...config, ...novos };
      // What stands in the file was never seen in this run, so there is nothing to lay the new keys over.
      if (estado === 'ocupado' && !ultimaBoa) return tudo;
      try {
        if (estado === 'estragado') renameSync(arquivo, `${arquivo}.estragado`);
        gravarInteiro(arquivo, JSON.stringify(tudo, null, 2));
        ultimaBoa = tudo;
      } catch (erro) {
        console.error('config.json não foi gravado:', erro);
      }
      return tudo;
    },
  };
}

function objetoDe(texto: string): ProgramConfig | null {
  try {
    // Windows' own editor may have put a mark before the first character.
    const valor: unknown = JSON.parse(texto.replace(/^\uFEFF/, ''));
    return ehRegistro(valor) ? valor : null;
  } catch {
    return null;
  }
}
