import { app, type BaseWindow, dialog } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { enderecosDoCobrador } from '../base/fabricante.ts';
import { mensagemDe } from '../base/resposta.ts';
import type { CanalDePacotes } from '../pdv/processo/canal.ts';
import { sairParaOInstalador } from './abertura.electron.ts';
import { criarCanal, type OpcoesDoCanal } from './canal.ts';
import { criarCanalDoCaixa } from './canalDoCaixa.ts';
import { abrirCobrador } from './cobrador.ts';
import { guardar } from './instaladorPendente.ts';
import { criarAtualizacaoNaHora } from './naHora.ts';
import type { VersionManifest } from './ponteiro.ts';
import { criarProcura } from './procura.ts';
import { anotarTentativa, consentir, falhaParaMostrar, lerTentativa } from './tentativa.ts';

const MINUTOS_ENTRE_PROCURAS = 120;

interface Opcoes {
  janela: BaseWindow;
  conta: OpcoesDoCanal['conta'];
  /** The tab bar, where the shopkeeper reads of new versions and asks for them. */
  abas: {
    eventos: { on(evento: 'atualizarAgora', fazer: () => void): unknown };
    avisarVersaoNova(versao: string): void;
    avisarFalhaDaAtualizacao(texto: string): void;
    avisarAndamentoDaAtualizacao(texto: string): void;
  };
  /** An accepted order whose receipt is on its way holds up every end of the program. */
  impressao: { terminar(): Promise<boolean>; perguntarSeSaiSemOCupom(): Promise<boolean> };
  /** The arguments of a start that the shopkeeper sees. */
  argumentos: string[];
}

interface Atualizacao {
  ehContaDeTeste(): boolean;
  /** For the keeper of the point of sale. */
  canalDoCaixa: CanalDePacotes;
}

/** The shop keeps the version it has. */
export const SEM_ATUALIZACAO: Atualizacao = { ehContaDeTeste: () => false, canalDoCaixa: {} };

/** How this program, and the package of the point of sale, come to their next version. */
export function criarAtualizacao(
  casa: Casa,
  { janela, conta, abas, impressao, argumentos }: Opcoes,
): Atualizacao {
  const { dirDados, registro } = casa;
  const versao = registro.version;
  const motor = process.versions.electron;
  const ponteiro = process.env.RAZIDI_URL_VERSAO || registro.urlDaVersao;
  const log = console.log;

  const canal = criarCanal({ conta, contasDeTeste: registro.contasDeTeste, ponteiro });
  const procura = criarProcura({ canal, dirDados, versao, motor, log });

  const podeSair = async () => (await impressao.terminar()) || impressao.perguntarSeSaiSemOCupom();

  /** By the same way out as from the tray: every subject is asked. */
  async function reiniciar(nova: string): Promise<boolean> {
    if (!(await podeSair())) return false;
    consentir(dirDados, nova);
    app.relaunch({ args: argumentos });
    app.quit();
    return true;
  }

  async function instalar(publicado: VersionManifest, caminho: string): Promise<boolean> {
    if (!(await podeSair())) return false;
    const { versao: nova, sha256_instalador: sha256 } = publicado;
    // The next start judges it: the file goes, and a version that did not rise is told in the bar.
    guardar(dirDados, { versao: nova, caminho, sha256, tentou: true });
    await casa.sair();
    try {
      await sairParaOInstalador({ caminho, sha256 });
    } catch (erro) {
      // Everything has stopped by now, so the program starts anew.
      anotarTentativa(dirDados, { aplicou: false, versao: nova, motivo: mensagemDe(erro) });
      app.relaunch({ args: argumentos });
      app.exit(0);
    }
    return true;
  }

  abas.eventos.on(
    'atualizarAgora',
    criarAtualizacaoNaHora({
      canal,
      procura,
      versao,
      motor,
      barra: abas,
      perguntar,
      explicar,
      reiniciar,
      instalar,
    }),
  );
  abas.avisarFalhaDaAtualizacao(falhaParaMostrar(lerTentativa(dirDados), versao));
  void procura.procurar();
  setInterval(procura.procurar, MINUTOS_ENTRE_PROCURAS * 60_000);
  janela.on('show', procura.procurarAoReabrir);

  return {
    ehContaDeTeste: canal.ehContaDeTeste,
    canalDoCaixa: criarCanalDoCaixa({
      canal,
      cobrador: abrirCobrador(enderecosDoCobrador(registro.enderecos), fetch),
      dirDados,
      log,
    }),
  };
}

async function perguntar(versao: string): Promise<boolean> {
  try {
    const { response } = await dialog.showMessageBox({
      type: 'info',
      title: 'Instalar a atualização',
      message: `A versão ${versao} está pronta para instalar.`,
      detail:
        'O programa vai FECHAR por alguns segundos e ABRIR SOZINHO, já na versão nova. O caixa fecha e volta junto — termine a venda que estiver no meio antes.\n\nSe preferir, deixe para depois: a versão baixada fica guardada e entra na próxima abertura.',
      buttons: ['Fechar e instalar agora', 'Depois'],
      defaultId: 0,
      cancelId: 1,
      noLink: true,
    });
    return response === 0;
  } catch {
    // What nobody could read, nobody agreed to.
    return false;
  }
}

function explicar(motivo: string): void {
  dialog
    .showMessageBox({
      type: 'warning',
      title: 'Não deu para atualizar agora',
      message: 'A atualização não entrou agora.',
      detail: `${motivo}\n\nO programa continua funcionando na versão de antes. Tente de novo pelo aviso da barra de cima.`,
      buttons: ['OK'],
    })
    .catch(() => {});
}
