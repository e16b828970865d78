import { existsSync, mkdirSync } from 'node:fs';
import { rename, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { ESPERAS_POR_UM_PROGRAMA_MS, insistir, shaDoArquivo } from '../../base/arquivos.ts';
import { baixar, gravarCorpo, QUEDA } from '../../base/baixar.ts';
import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import { mensagemDe, type Resposta } from '../../base/resposta.ts';
import { lerPublicado, type PublishedExeVersion } from './publicado.ts';
import { shaDoExe } from './shaDoExe.ts';
import { IMAGEM } from './windows.ts';

export type AoBaixar = (porcento: number) => void;

interface Opcoes {
  /** In the user's data, which the program's updates and its uninstaller leave alone. */
  pasta: string;
  /** Where the program's installer put its copy. */
  pastaInstalada: string;
  /** The folder of the maker's storage that has the newest one. */
  armazem: string;
  buscar: typeof fetch;
  segundosParaConferirVersao: number;
  log(linha: string): void;
}

export type Exe = ReturnType<typeof criarExe>;

/** The executable of the point of sale. Only the two copies that this program brought are ever started. */
export function criarExe(opcoes: Opcoes) {
  const { pasta, armazem, buscar, log } = opcoes;
  const baixado = join(pasta, IMAGEM);
  const parcial = `${baixado}.part`;
  const instalado = join(opcoes.pastaInstalada, IMAGEM);
  let descida: Promise<Resposta> | null = null;
  let aoDescer: AoBaixar = () => {};

  /** A download that nobody waits for any longer goes on; whoever asks next joins it. */
  function trazer(publicado: PublishedExeVersion, aoBaixar: AoBaixar): Promise<Resposta> {
    aoDescer = aoBaixar;
    descida ??= descer(publicado).finally(() => {
      descida = null;
    });
    return descida;
  }

  async function descer(publicado: PublishedExeVersion): Promise<Resposta> {
    // Windows replaces no program that runs: what came too late for one start waits for the next.
    const pronto = (await shaDoArquivo(parcial)) === publicado.sha256_exe;
    const erro = pronto ? '' : await receber(publicado);
    if (erro) {
      await rm(parcial, { force: true }).catch(() => {});
      return { ok: false, erro };
    }
    try {
      await insistir(() => rename(parcial, baixado), ESPERAS_POR_UM_PROGRAMA_MS);
    } catch (erro) {
      return { ok: false, erro: naoGravou(erro) };
    }
    log('🧾 NuvraPDV gravado na pasta do painel');
    return { ok: true };
  }

  /** Answers what went wrong; empty when the file is whole. */
  async function receber({ sha256_exe, tamanho_exe }: PublishedExeVersion): Promise<string> {
    const resposta = await baixar(`${armazem}/${IMAGEM}`, { buscar }).catch(() => null);
    if (!resposta) return 'sem internet para baixar o PDV';
    if (resposta.status !== 200 || !resposta.body) {
      await resposta.body?.cancel();
      return `o download respondeu ${resposta.status}`;
    }
    try {
      mkdirSync(pasta, { recursive: true });
      const sha = await gravarCorpo(resposta.body, parcial, (recebidos) => {
        aoDescer(Math.min(99, Math.round((100 * recebidos) / tamanho_exe)));
      });
      return sha === sha256_exe ? '' : 'o arquivo baixado não bate com o anunciado (sha256)';
    } catch (erro) {
      return mensagemDe(erro) === QUEDA ? QUEDA : naoGravou(erro);
    }
  }

  async function trocar(exe: string, aoBaixar: AoBaixar, aindaPode: () => boolean): Promise<Resposta> {
    const publicado = await lerPublicado(armazem, buscar);
    if (!publicado) return { ok: false, erro: 'não consegui ler a versão publicada' };
    const sha = await shaDoExe(exe, join(pasta, 'sha-do-exe.json'));
    if (sha === publicado.sha256_exe) return { ok: false, erro: '' };
    // Whatever keeps the file from being read would keep it from being replaced too.
    if (!sha) return { ok: false, erro: 'não consegui conferir a versão que está no disco' };
    if (!aindaPode()) return TARDE_DEMAIS;
    log('🧾 Há uma versão nova do NuvraPDV — baixando antes de arrancar');
    return trazer(publicado, (porcento) => {
      if (aindaPode()) aoBaixar(porcento);
    });
  }

  const paraArrancar = () => [baixado, instalado].find((copia) => existsSync(copia));

  return {
    baixado,

    /** The downloaded copy is never older than the installed one. */
    paraArrancar,

    async instalar(aoBaixar: AoBaixar): Promise<Resposta> {
      const publicado = await lerPublicado(armazem, buscar);
      if (publicado) return trazer(publicado, aoBaixar);
      return { ok: false, erro: 'não achei a versão publicada do PDV (sem internet?)' };
    },

    /** For the moment before a start, when nothing runs from the file. Only a real replacement is a success. */
    async atualizarSeHouverNova(aoBaixar: AoBaixar): Promise<Resposta> {
      const exe = paraArrancar();
      if (!exe) return { ok: false, erro: 'não há exe para atualizar' };
      let passou = false;
      const prazo = opcoes.segundosParaConferirVersao * 1000;
      const resposta = await comLimite(
        trocar(exe, aoBaixar, () => !passou),
        prazo,
      );
      passou = true;
      return resposta === PRAZO_ESTOURADO ? TARDE_DEMAIS : resposta;
    },
  };
}

const TARDE_DEMAIS = { ok: false, erro: 'a conferência de versão demorou demais' } as const;
const naoGravou = (erro: unknown) => `não deu para gravar o exe (${mensagemDe(erro)})`;
