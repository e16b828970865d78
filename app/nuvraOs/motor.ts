import { existsSync } from 'node:fs';
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { ESPERAS_POR_UM_PROGRAMA_MS, falhaDoDisco, insistir } from '../base/arquivos.ts';
import { baixar, receber } from '../base/baixar.ts';
import { extrair } from '../base/extrair.ts';
import type { Resposta } from '../base/resposta.ts';
import { type EngineDescription, enderecoDaDescricao, motorPublicadoValido } from './publicado.ts';

export type EngineProgress =
  { passo: 'baixando'; recebido?: number; total?: number } | { passo: 'instalando' | 'subindo' };

export type AoAndar = (andamento: EngineProgress) => void;

interface Opcoes {
  /** In the user's data, which the program's updates and its uninstaller leave alone. */
  pasta: string;
  /** The folder of the maker's storage that has the newest one. */
  armazem: string;
  log(linha: string): void;
  plataforma?: string;
}

const PRAZO_DA_DESCRICAO_MS = 15_000;
/** Screens are told of each hundredth of a download, and not of less than this. */
const MENOR_AVISO = 256 * 1024;

/** The engine of the service-order program: a folder with an interpreter, its libraries and the script that starts it. */
export function criarMotor({ pasta, armazem, log, plataforma = process.platform }: Opcoes) {
  const atual = join(pasta, 'motor');
  const novo = join(pasta, 'motor-novo');
  const velho = join(pasta, 'motor-velho');

  const arquivosDe = (motor: string) => ({
    roteiro: join(motor, 'iniciar.py'),
    interprete: join(motor, 'python', plataforma === 'win32' ? 'pythonw.exe' : 'python3'),
  });
  const faltaEm = (motor: string) => Object.values(arquivosDe(motor)).find((arquivo) => !existsSync(arquivo));
  const completo = (motor: string) => !faltaEm(motor);
  const versaoInstalada = () =>
    readFile(join(atual, '.versao'), 'utf8').then(
      (lida) => lida.trim(),
      () => '',
    );

  /** An exchange that was cut short has left the working engine beside its place. */
  async function recuperar(): Promise<void> {
    if (completo(atual) || !completo(velho)) return;
    await apagar(atual);
    await mover(velho, atual);
  }

  async function lerPublicado(): Promise<EngineDescription> {
    const resposta = await fetch(enderecoDaDescricao(armazem), {
      signal: AbortSignal.timeout(PRAZO_DA_DESCRICAO_MS),
    }).catch(() => desistir(SEM_INTERNET));
    if (!resposta.ok) desistir(`motor.json: HTTP ${resposta.status}`);
    return motorPublicadoValido(await resposta.json().catch(() => null)) ?? desistir('motor.json torto');
  }

  async function trazer({ url, sha256 }: EngineDescription, aoAndar: AoAndar): Promise<Uint8Array> {
    aoAndar({ passo: 'baixando' });
    const resposta = await baixar(url).catch(() => desistir(SEM_INTERNET));
    if (!resposta.ok) desistir(`motor: HTTP ${resposta.status}`);
    let contado = 0;
    const zip = await receber(resposta, (recebido, total) => {
      if (recebido - contado < Math.max(MENOR_AVISO, total / 100)) return;
      contado = recebido;
      aoAndar({ passo: 'baixando', recebido, total });
    });
    aoAndar({ passo: 'baixando', recebido: zip.length, total: zip.length });
    const sha = Buffer.from(await crypto.subtle.digest('SHA-256', zip));
    return sha.toString('hex') === sha256 ? zip : desistir('o motor baixado não bate com o publicado');
  }

  async function instalar(zip: Uint8Array, versao: string): Promise<void> {
    await apagar(novo);
    try {
      await mkdir(novo, { recursive: true });
      await extrair(zip, novo);
      const falta = faltaEm(novo);
      if (falta) desistir(`motor sem ${falta.slice(novo.length + 1)}`);
      await writeFile(join(novo, '.versao'), versao);
      await trocar();
    } catch (erro) {
      await apagar(novo).catch(() => {});
      throw erro;
    }
  }

  async function trocar(): Promise<void> {
    await apagar(velho);
    const havia = existsSync(atual);
    if (havia) await mover(atual, velho);
    try {
      await mover(novo, atual);
    } catch (erro) {
      if (havia) await mover(velho, atual);
      throw erro;
    }
    // What is still being read goes before the next exchange.
    await apagar(velho).catch(() => {});
  }

  async function atualizar(aoAndar: AoAndar): Promise<string> {
    await recuperar();
    const publicado = await lerPublicado();
    if (completo(atual) && (await versaoInstalada()) === publicado.versao) return 'em dia';
    const zip = await trazer(publicado, aoAndar);
    aoAndar({ passo: 'instalando' });
    await instalar(zip, publicado.versao);
    log(`Nuvra OS: motor ${publicado.versao} pronto`);
    return 'instalado';
  }

  return {
    arquivos: () => arquivosDe(atual),
    existe: () => completo(atual) || completo(velho),

    /** Brings the newest engine when it is not here. `ok` is whether there is one to start, whatever went wrong. */
    async preparar(aoAndar: AoAndar): Promise<{ ok: boolean; motivo: string }> {
      try {
        return { ok: true, motivo: await atualizar(aoAndar) };
      } catch (erro) {
        return { ok: completo(atual), motivo: falhaDoDisco(erro) || 'falha' };
      }
    },

    async remover(): Promise<Resposta> {
      try {
        for (const sobra of [velho, novo]) await apagar(sobra);
        // Without its mark, an engine of which only a part goes is brought anew.
        await rm(join(atual, '.versao'), { force: true });
        await apagar(atual);
      } catch (erro) {
        return { ok: false, erro: falhaDoDisco(erro) || 'não deu para apagar a pasta' };
      }
      log('Nuvra OS: motor removido deste computador');
      return { ok: true };
    },
  };
}

const SEM_INTERNET = 'sem internet para baixar o Nuvra OS Assistência';

function desistir(motivo: string): never {
  throw new Error(motivo);
}

const mover = (de: string, para: string): Promise<void> =>
  insistir(() => rename(de, para), ESPERAS_POR_UM_PROGRAMA_MS);

const apagar = (pasta: string): Promise<void> =>
  rm(pasta, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 });
