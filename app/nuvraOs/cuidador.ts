import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { portaResponde } from '../base/portaLocal.ts';
import { perguntarAoPrograma } from '../base/programaLocal.ts';
import type { Resposta } from '../base/resposta.ts';
import { textoDe } from '../base/valores.ts';
import { criarFilho, type ProgramaAberto } from './filho.ts';
import { ENDERECO_DO_NUVRA_OS, lerLigacaoDoNuvraOs, PORTA, pastaDeDadosDoNuvraOs } from './ligacao.ts';
import { type AoAndar, criarMotor } from './motor.ts';
import { medirOMotor } from './publicado.ts';

interface EngineKeeperState {
  /** Something serves on the program's port, whoever started it. */
  portaAberta: boolean;
  motorExiste: boolean;
  /** A start, an installation or a removal is going on. */
  emVoo: boolean;
}

interface ServiceOrderKeeperOptions {
  /** The program's user data. */
  dirDados: string;
  /** Origin of the maker's public storage. */
  armazem: string;
  log(linha: string): void;
  esperar?: (ms: number) => Promise<unknown>;
}

export type ServiceOrderKeeper = ReturnType<typeof criar>;

const SONDA_MS = 800;
const SEGUNDOS_ATE_DESISTIR = 120;
const TENTATIVAS_DE_SUBIR = 2;
const ENTRE_TENTATIVAS_MS = 1500;
/** The program itself asks its maker's server before it answers. */
const SEGUNDOS_DA_ENTRADA = 20;

/** Unlike the till, this program is left alone while it is being started or removed, even when its port answers. */
function decidir({ portaAberta, motorExiste, emVoo }: EngineKeeperState) {
  if (emVoo) return 'aguardar';
  if (portaAberta) return 'carregar';
  return motorExiste ? 'arrancar' : 'preparar';
}

/**
 * The one owner of the service-order program as a process. It does nothing by itself, never fails, and stops only
 * what it started.
 */
export function criar({ dirDados, armazem, log, esperar = pausa }: ServiceOrderKeeperOptions) {
  const armazemDoMotor = `${armazem}/os`;
  const motor = criarMotor({ pasta: join(dirDados, 'nuvraos'), armazem: armazemDoMotor, log });
  const filho = criarFilho();
  let emCurso: 'subida' | 'remocao' | null = null;

  /** Null when something else is going on: it answers to whoever asked for it. */
  async function voar<T>(qual: 'subida' | 'remocao', trabalho: () => Promise<T>): Promise<T | null> {
    if (emCurso) return null;
    emCurso = qual;
    return trabalho().finally(() => {
      emCurso = null;
    });
  }

  async function esperarAPorta(programa: ProgramaAberto): Promise<boolean> {
    for (let segundo = 0; segundo < SEGUNDOS_ATE_DESISTIR; segundo++) {
      if (await portaResponde(PORTA, SONDA_MS)) return true;
      if (!programa.vivo()) return false;
      await esperar(1000);
    }
    return false;
  }

  async function subir(): Promise<Resposta> {
    const { interprete, roteiro } = motor.arquivos();
    for (let tentativa = 1; ; tentativa++) {
      const programa = filho.abrir(interprete, roteiro);
      if (await esperarAPorta(programa)) return { ok: true };
      if (programa.vivo()) return { ok: false, erro: 'o Nuvra OS Assistência não respondeu a tempo' };
      const linha = ultimaLinhaDoLog();
      log(`Nuvra OS: fechou ao subir na tentativa ${tentativa} — ${programa.motivo() || linha || 'sem log'}`);
      if (tentativa === TENTATIVAS_DE_SUBIR) {
        const fechou = `o Nuvra OS Assistência fechou ao subir (${linha || 'veja iniciar.log'})`;
        return { ok: false, erro: programa.motivo() || fechou };
      }
      await esperar(ENTRE_TENTATIVAS_MS);
    }
  }

  return {
    decidir,
    motorExiste: motor.existe,
    estaInstalando: () => emCurso === 'subida',
    encerrar: filho.encerrar,
    /** How many bytes an installation downloads; 0 when nobody tells. */
    medirOMotor: () => medirOMotor(armazemDoMotor),

    async estado(): Promise<EngineKeeperState> {
      const portaAberta = await portaResponde(PORTA, SONDA_MS);
      return { portaAberta, motorExiste: motor.existe(), emVoo: emCurso !== null };
    },

    /** To be asked while the port is closed. Answers null at once when another start or installation is going on. */
    arrancar: (aoAndar: AoAndar) =>
      voar('subida', async (): Promise<Resposta> => {
        // The one of a start that was given up may still be on its way up: two of ours never run together.
        await filho.encerrar();
        const { ok, motivo } = await motor.preparar(aoAndar);
        if (!ok) return { ok: false, erro: motivo };
        aoAndar({ passo: 'subindo' });
        return subir();
      }),

    async instalar(aoAndar: AoAndar): Promise<Resposta> {
      const preparo = await voar('subida', () => motor.preparar(aoAndar));
      if (!preparo) return { ok: false, erro: 'já está instalando' };
      return preparo.ok ? { ok: true } : { ok: false, erro: preparo.motivo };
    },

    /** The shop's orders and its account lie elsewhere, and are there again after another installation. */
    async remover(): Promise<Resposta> {
      const remocao = await voar('remocao', async (): Promise<Resposta> => {
        await filho.encerrar();
        if (await portaResponde(PORTA, SONDA_MS)) {
          return { ok: false, erro: 'o Nuvra OS Assistência ainda está aberto; feche-o e tente de novo' };
        }
        return motor.remover();
      });
      return remocao ?? { ok: false, erro: 'o Nuvra OS Assistência está sendo instalado agora' };
    },

    /** Where the tab is signed in, once, for whoever the proof names; null when it cannot be. */
    async enderecoDeEntrada(prova: string): Promise<string | null> {
      const ligacao = lerLigacaoDoNuvraOs();
      if (!ligacao) return null;
      try {
        const { corpo } = await perguntarAoPrograma(ligacao, {
          rota: '/api/razidi/entrar',
          campos: { prova },
          segundos: SEGUNDOS_DA_ENTRADA,
        });
        const codigo = textoDe(corpo?.codigo);
        const sessao = `${ENDERECO_DO_NUVRA_OS}/api/razidi/sessao`;
        return codigo ? `${sessao}?codigo=${encodeURIComponent(codigo)}` : null;
      } catch {
        return null;
      }
    },
  };
}

/** What the engine last said of its start; empty when it said nothing. */
function ultimaLinhaDoLog(): string {
  try {
    const linhas = readFileSync(join(pastaDeDadosDoNuvraOs(), 'iniciar.log'), 'utf8').split('\n');
    const escritas = linhas.map((linha) => linha.trim()).filter((linha) => linha);
    return escritas.at(-1)?.slice(0, 160) ?? '';
  } catch {
    return '';
  }
}
