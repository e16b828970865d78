import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { portaResponde } from '../../base/portaLocal.ts';
import type { Resposta } from '../../base/resposta.ts';
import { PORTA_PDV } from '../ligacao.ts';
import { type AoAndar, criarArranque } from './arranque.ts';
import { criarBilhete } from './bilhete.ts';
import type { CanalDePacotes } from './canal.ts';
import { type DecisaoDaAba, decidir, type PdvKeeperState } from './decisoes.ts';
import { type AoBaixar, criarExe } from './exe.ts';
import { criarFilho } from './filho.ts';
import { criarParadas } from './paradas.ts';
import { esperarAPortaFechar } from './porta.ts';

interface PdvKeeperOptions {
  /** The program's user data. */
  dirDados: string;
  /** The folder of the program's own executable. */
  dirPrograma: string;
  /** Origin of the maker's public storage. */
  armazem: string;
  log(linha: string): void;
  canal?: CanalDePacotes;
}

export interface PdvKeeperServices {
  buscar: typeof fetch;
  pausa(ms: number): Promise<unknown>;
  agora(): number;
  plataforma: string;
  segundosParaConferirVersao: number;
  segundosDoCanal: number;
}

/** `podeForcar`: the running till was not recognised or not released; the shopkeeper's own order could still stop it. */
export type PdvRestartAnswer = { ok: true } | { ok: false; erro: string; podeForcar: boolean };

interface ComoReiniciar {
  /** The shopkeeper knows that the cart on the till's screen is lost, and wants it all the same. */
  porOrdemDoLojista?: boolean;
  aoAndar?: AoAndar;
}

/**
 * The one owner of the point of sale as a process. It does nothing by itself, never fails, and stops only what this
 * program started, unless the shopkeeper orders otherwise.
 */
export interface PdvKeeper {
  caminhoDoExe(): string;
  exeExiste(): boolean;
  /** Looks at the port, and stops first what an earlier run of this program has left behind there. */
  estado(): Promise<PdvKeeperState>;
  decidir(estado: PdvKeeperState): DecisaoDaAba;
  /** To be asked while the port is closed. Answers when the till serves, or says why it does not. */
  arrancar(aoAndar?: AoAndar): Promise<Resposta>;
  /** The start or installation that is going on; null without one. */
  emCurso(): Promise<Resposta> | null;
  instalar(aoBaixar?: AoBaixar): Promise<Resposta>;
  /** Replaces the executable by a newer one; only that is a success. For the moment before a start. */
  atualizarSeHouverNova(aoBaixar: AoBaixar): Promise<Resposta>;
  /** Restarts a running till, which then takes the newest package; starts none that was not running. */
  reiniciarParaPegarAVersaoNova(como?: ComoReiniciar): Promise<PdvRestartAnswer>;
  /** Answers within 4 seconds; false when Windows did not confirm the end. `paraSempre` when the program ends. */
  encerrar(paraSempre?: boolean): Promise<boolean>;
  /** Stops what an earlier run of this program started and had no time to stop. True when it did. */
  varrerOrfao(): Promise<boolean>;
  /** Only on the shopkeeper's own order: whoever started that till, the cart on its screen is lost. */
  derrubarQuemEstaNaPorta(): Promise<Resposta>;
  /** When the running till was started, in ms since 1970; 0 when that is not known. */
  arrancadoEm(): number;
  /** Why the last start or installation failed; empty when it did not. */
  ultimoErro(): string;
  temFilho(): boolean;
}

export function criar(opcoes: PdvKeeperOptions, servicos: Partial<PdvKeeperServices> = {}): PdvKeeper {
  const { dirDados, dirPrograma, armazem, log, canal = {} } = opcoes;
  const mundo: PdvKeeperServices = {
    buscar: fetch,
    pausa,
    agora: Date.now,
    plataforma: process.platform,
    segundosParaConferirVersao: 90,
    segundosDoCanal: 150,
    ...servicos,
  };
  const pasta = join(dirDados, 'pdv');
  const bilhete = criarBilhete(join(pasta, 'caixa.pid'));
  const exe = criarExe({
    ...mundo,
    pasta,
    pastaInstalada: join(dirPrograma, 'pdv'),
    armazem: `${armazem}/pdv`,
    log,
  });
  const filho = criarFilho({ ...mundo, bilhete });
  const paradas = criarParadas({ ...mundo, filho, bilhete, log });
  const abrir = criarArranque({ ...mundo, exe, filho, canal, log });

  let emCurso: Promise<Resposta> | null = null;
  let ultimoErro = '';

  /** One start or installation at a time. */
  async function voar(trabalho: () => Promise<Resposta>): Promise<Resposta> {
    if (emCurso) return EM_ANDAMENTO;
    ultimoErro = '';
    emCurso = trabalho().finally(() => {
      emCurso = null;
    });
    const resposta = await emCurso;
    if (!resposta.ok) ultimoErro = resposta.erro;
    return resposta;
  }

  const exeExiste = () => exe.paraArrancar() !== undefined;
  const arrancar = (aoAndar: AoAndar = () => {}) => voar(() => abrir(aoAndar));

  function recusar(erro: string, podeForcar: boolean): PdvRestartAnswer {
    ultimoErro = erro;
    return { ok: false, erro, podeForcar };
  }

  /** Answers why the running till could not be stopped; empty when it was. */
  async function pararONosso(): Promise<string> {
    const eraFilho = filho.vivo();
    await filho.encerrar();
    const eraOrfao = await paradas.varrerOrfao();
    if (!eraFilho && !eraOrfao) return 'o caixa que está de pé não foi aberto por este programa';
    return (await esperarAPortaFechar(mundo.pausa)) ? '' : NAO_SOLTOU;
  }

  return {
    ...paradas,
    caminhoDoExe: () => exe.baixado,
    exeExiste,
    decidir,
    arrancar,
    emCurso: () => emCurso,
    instalar: (aoBaixar = () => {}) => voar(() => exe.instalar(aoBaixar)),
    atualizarSeHouverNova: exe.atualizarSeHouverNova,
    encerrar: filho.encerrar,
    arrancadoEm: () => bilhete.ler().desde,
    ultimoErro: () => ultimoErro,
    temFilho: filho.vivo,

    async estado() {
      const aberta = await portaResponde(PORTA_PDV);
      const nosso = filho.vivo();
      const portaAberta = aberta && (nosso || !(await paradas.varrerOrfao()));
      const intruso = portaAberta && !nosso ? await paradas.intrusoNaPorta() : null;
      return { portaAberta, intruso, exeExiste: exeExiste(), emVoo: emCurso !== null };
    },

    async reiniciarParaPegarAVersaoNova({ porOrdemDoLojista = false, aoAndar = () => {} } = {}) {
      if (emCurso) return { ...EM_ANDAMENTO, podeForcar: false };
      aoAndar({ passo: 'encerrando', pct: 4 });
      const motivo = await pararONosso();
      if (motivo) {
        if (!porOrdemDoLojista) return recusar(motivo, true);
        aoAndar({ passo: 'encerrando', pct: 10 });
        const parada = await paradas.derrubarQuemEstaNaPorta();
        if (!parada.ok) return recusar(parada.erro, false);
        if (!(await esperarAPortaFechar(mundo.pausa))) return recusar(NAO_SOLTOU, false);
      }
      const subida = await arrancar(aoAndar);
      return subida.ok ? subida : { ...subida, podeForcar: false };
    },
  };
}

const EM_ANDAMENTO = { ok: false, erro: 'já há um arranque em andamento' } as const;
const NAO_SOLTOU = 'o caixa não soltou a porta a tempo';
