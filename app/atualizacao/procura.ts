import { existsSync } from 'node:fs';
import { mensagemDe } from '../base/resposta.ts';
import type { Canal } from './canal.ts';
import { baixarSeHouverNovidade } from './carga.ts';
import { abrirDiario } from './diario.ts';
import { baixarOInstalador, type InstallerDownloadResult } from './instalador.ts';
import { guardar, ler } from './instaladorPendente.ts';
import { limparSobras } from './pastas.ts';
import { comoAtualizar, type VersionManifest } from './ponteiro.ts';
import { foiRecusada } from './recusadas.ts';
import { precisaAtualizar, versaoDeReferencia } from './versoes.ts';

const MINUTOS_AO_REABRIR = 10;
const SEGUNDOS_ATE_A_FAXINA = 20;

interface OpcoesDaProcura {
  canal: Pick<Canal, 'ehContaDeTeste' | 'lerPublicado' | 'ponteiro'>;
  dirDados: string;
  /** The running version, and that of the Electron it runs on. */
  versao: string;
  motor: string;
  log(linha: string): void;
  buscar?: typeof fetch;
  /** A clock that nobody sets: in ms, from any beginning. */
  agora?: () => number;
}

export type Procura = ReturnType<typeof criarProcura>;

/** Looks for a newer version and brings it, for the next start. It asks nothing, shows nothing and restarts nothing. */
export function criarProcura(opcoes: OpcoesDaProcura) {
  const { canal, dirDados, versao, motor, log, buscar = fetch, agora = () => performance.now() } = opcoes;
  const anotar = abrirDiario(dirDados, versao);
  let versaoBaixada = '';
  let procurando = false;
  let ultimaProcura = Number.NEGATIVE_INFINITY;
  let faxinaFeita = false;

  let fila: Promise<unknown> = Promise.resolve();
  /** One after the other: they share folders and file names. Whoever comes second finds what the first has brought. */
  function naVez<T>(trabalho: () => Promise<T>): Promise<T> {
    const este = fila.then(trabalho);
    fila = este.catch(() => {});
    return este;
  }

  /** Answers why there is no payload of this version for the next start; empty when there is. */
  function baixarACarga(publicado: VersionManifest): Promise<string> {
    return naVez(async () => {
      const versaoAtual = versaoDeReferencia(versao, versaoBaixada);
      const resultado = await baixarSeHouverNovidade({ publicado, versaoAtual, dirDados, buscar });
      if (!resultado.baixou) return resultado.motivo;
      // A program that runs for weeks brings many versions, and only the last one is ever used.
      if (versaoBaixada) await limparSobras(dirDados);
      versaoBaixada = resultado.versao;
      return '';
    });
  }

  const trazerInstalador = (publicado: VersionManifest): Promise<InstallerDownloadResult> =>
    naVez(() => baixarOInstalador({ publicado, dirDados, buscar }));

  async function trazerOMotorNovo(publicado: VersionManifest): Promise<string> {
    const { versao, sha256_instalador: sha256 } = publicado;
    if (foiRecusada(dirDados, sha256)) return 'instalador NÃO baixado: já rodou uma vez e a versão não subiu';
    const anotado = ler(dirDados);
    // The start compares the file itself; a hundred megabytes are not read at every search.
    if (anotado?.sha256 === sha256 && existsSync(anotado.caminho)) return 'instalador já baixado';
    const resultado = await trazerInstalador(publicado);
    if (!resultado.ok) return `instalador NÃO baixado: ${resultado.motivo}`;
    guardar(dirDados, { versao, caminho: resultado.caminho, sha256, tentou: false });
    return 'instalador baixado; roda na próxima abertura';
  }

  /** Answers the last line of this search in the diary. */
  async function procurarEBaixar(): Promise<string> {
    anotar(`procurando (conta de teste: ${canal.ehContaDeTeste()})`);
    const { de, publicado } = await canal.lerPublicado();
    anotar(`ponteiro: ${de}`);
    if (!publicado) return 'não consegui ler a versão publicada';
    const { versao: nova, electron } = publicado;
    if (!precisaAtualizar(versao, nova)) return `em dia (publicada ${nova})`;
    const como = comoAtualizar(publicado, motor);
    const decidido = `versão ${nova}: ${como} (motor aqui ${motor}, publicado ${electron})`;
    if (como === 'nada') return decidido;
    anotar(decidido);
    if (como === 'instalador') return trazerOMotorNovo(publicado);
    const motivo = await baixarACarga(publicado);
    return motivo ? `carga NÃO baixada: ${motivo}` : `carga ${nova} baixada; entra na próxima abertura`;
  }

  function agendarFaxina(): void {
    if (faxinaFeita) return;
    faxinaFeita = true;
    setTimeout(async () => {
      const quantas = await naVez(() => limparSobras(dirDados));
      if (quantas > 0) log(`Atualização: ${quantas} sobra(s) apagada(s).`);
    }, SEGUNDOS_ATE_A_FAXINA * 1000).unref();
  }

  async function procurar(): Promise<void> {
    if (!canal.ponteiro) return anotar('sem endereço de versão');
    if (procurando) return anotar('procura anterior ainda em andamento');
    procurando = true;
    ultimaProcura = agora();
    agendarFaxina();
    try {
      anotar(await procurarEBaixar());
    } catch (erro) {
      anotar(`falhou: ${mensagemDe(erro)}`);
    }
    procurando = false;
  }

  return {
    procurar,

    /** For the moment at which the window comes back from the tray. */
    procurarAoReabrir(): void {
      if (agora() - ultimaProcura >= MINUTOS_AO_REABRIR * 60_000) void procurar();
    },

    /** The payload that this run has laid ready; empty without one. */
    versaoBaixada: () => versaoBaixada,
    baixarACarga,
    trazerInstalador,
  };
}
