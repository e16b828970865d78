/*
 * Plays Electron's app object for a simulated program: its life from start to quit, its paths, its
 * single-instance lock and its start-up entries. ficarPronto opens the ready phase and lets go
 * what was held back until then. quit asks before-quit and closes the windows; the last one to
 * report through janelaFechou leads to will-quit and the end of the process, unless a refusal on
 * the way calls it off. The lock and the start-up entries lie in the computer's folder, outside
 * the process, so they outlast a single run.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { gravarArranque, lerArranque } from '../computador/arranque.ts';
import { pastaDasTravas } from '../computador/pastas.ts';
import { aqui, computador, dizerJa, PASTA_DO_COMPUTADOR } from './canal.ts';
import { codificar, decodificar } from './clone.ts';
import { conferirOpcoes, Emissor } from './emissor.ts';

const EVENTOS = [
  'ready',
  'will-finish-launching',
  'window-all-closed',
  'before-quit',
  'will-quit',
  'quit',
  'second-instance',
  'activate',
  'browser-window-focus',
  'browser-window-blur',
  'browser-window-created',
  'web-contents-created',
];

/** What the program needs closed before it can end; the windows register themselves. */
interface Fechavel {
  close(): void;
  destroy(): void;
}

const raiz = acharRaiz(dirname(process.argv[1] ?? ''));
const registro: { name?: string; productName?: string; version?: string } = JSON.parse(
  readFileSync(join(raiz, 'package.json'), 'utf8'),
);

type Oferecido =
  | 'exit'
  | 'getAppPath'
  | 'getLocale'
  | 'getLoginItemSettings'
  | 'getName'
  | 'getPath'
  | 'getVersion'
  | 'isPackaged'
  | 'isReady'
  | 'name'
  | 'quit'
  | 'relaunch'
  | 'requestSingleInstanceLock'
  | 'setAppUserModelId'
  | 'setLoginItemSettings'
  | 'userAgentFallback'
  | 'whenReady';

class Aplicativo extends Emissor implements Pick<Electron.App, Oferecido> {
  readonly isPackaged = true;
  readonly name = registro.productName ?? registro.name ?? 'Electron';
  /**
   * Blanks separate the products of a user agent, so they are taken out of the name: Meu App at
   * 1.2.0 becomes MeuApp/1.2.0. It reads this.name, which must therefore be initialised above.
   */
  userAgentFallback = [
    'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko)',
    `${this.name.replaceAll(' ', '')}/${registro.version}`,
    `Chrome/${process.versions.chrome} Electron/${process.versions.electron} Safari/537.36`,
  ].join(' ');
  readonly janelas = new Set<Fechavel>();
  #idNoWindows = '';
  #pronto = false;
  /**
   * A refusal can take this one back; #terminado, once set, stays.
   */
  #saindo = false;
  #terminado = false;
  #trava = false;
  #aguardando: (() => void)[] = [];
  readonly #quandoPronto: Promise<void>;

  constructor() {
    super('app', EVENTOS);
    // The folder is there as soon as this module is loaded, so the program can write to it before
    // ready.
    mkdirSync(this.getPath('userData'), { recursive: true });
    this.#quandoPronto = new Promise((pronto) => this.once('ready', () => pronto()));
  }

  /** The computer has answered and the main module has run to its end. */
  ficarPronto(): void {
    // Set before the events go out, so that listeners of ready already find isReady true and a
    // second start arriving meanwhile is not queued.
    this.#pronto = true;
    this.emit('will-finish-launching');
    this.contar('ready', {}, {});
    for (const contar of this.#aguardando.splice(0)) contar();
  }

  isReady(): boolean {
    return this.#pronto;
  }

  whenReady(): Promise<void> {
    return this.#pronto ? Promise.resolve() : this.#quandoPronto;
  }

  quit(): void {
    if (this.#saindo || this.#terminado) return;
    // A truthy answer means that the program refused; nothing has been changed yet, so there is
    // nothing to undo.
    if (this.contar('before-quit')) return;
    this.#saindo = true;
    if (this.janelas.size === 0) this.#terminar();
    // The copy fixes who is asked: a window that registers while the others close is not closed in
    // this pass.
    for (const janela of [...this.janelas]) janela.close();
  }

  /** A window that refuses to close calls the whole quit off. */
  desistirDeSair(): void {
    this.#saindo = false;
  }

  janelaFechou(janela: Fechavel): void {
    this.janelas.delete(janela);
    // After exit, #terminado is already set, so windows that report here while being destroyed do
    // not start a second ending.
    if (this.janelas.size > 0 || this.#terminado) return;
    // The last window ends a quit under way. Otherwise the program decides, and only when nobody
    // listens to window-all-closed does it quit by default.
    if (this.#saindo) this.#terminar();
    else if (!this.emit('window-all-closed')) this.quit();
  }

  #terminar(): void {
    if (this.contar('will-quit')) {
      // The windows are gone by now, but the program lives on and may call quit again later.
      this.#saindo = false;
      return;
    }
    this.#terminado = true;
    this.contar('quit', {}, 0);
    void computador.desligar().then(() => process.exit(0));
  }

  exit(codigo = 0): void {
    // Unlike quit, this asks nobody: before-quit and will-quit are not told, and windows are
    // destroyed instead of closed.
    this.#terminado = true;
    for (const janela of [...this.janelas]) janela.destroy();
    this.contar('quit', {}, codigo);
    // Before the message loop runs there is nothing to wind down, and the process ends inside this call.
    if (!this.#pronto) process.exit(codigo);
    // The rest of the caller's synchronous code still runs before the process ends.
    setImmediate(() => process.exit(codigo));
  }

  relaunch(opcoes: Electron.RelaunchOptions = {}): void {
    conferirOpcoes('relaunch', opcoes, ['args']);
    // This only leaves the request; the program goes on until it calls quit or exit itself.
    dizerJa({ tipo: 'reabrir', argumentos: opcoes.args ?? process.argv.slice(1) });
  }

  requestSingleInstanceLock(dados?: Record<string, unknown>): boolean {
    if (this.#trava) return true;
    // Encoding turns separators into plain characters, so a whole path fits in one file name:
    // C:\Dados becomes C%3A%5CDados. A long one loses its beginning, since the program's own name
    // stands at the end.
    const trava = encodeURIComponent(this.getPath('userData')).slice(-200);
    try {
      const arquivo = join(pastaDasTravas(PASTA_DO_COMPUTADOR), trava);
      // The flag wx fails when the file exists, so creating it is itself the decision: of two
      // starts at the same moment only one succeeds.
      writeFileSync(arquivo, process.env.SIMULACAO_PROGRAMA ?? '', { flag: 'wx' });
      this.#trava = true;
    } catch {
      dizerJa({
        tipo: 'segundaInstancia',
        trava,
        argv: process.argv,
        pasta: process.cwd(),
        dados: codificar(dados),
      });
    }
    return this.#trava;
  }

  /** Always told after `ready`, however early the other start came. */
  segundaInstancia(argv: string[], pasta: string, dados: string): void {
    const contar = () => this.contar('second-instance', {}, argv, pasta, decodificar(dados));
    if (this.#pronto) contar();
    else this.#aguardando.push(contar);
  }

  getAppPath(): string {
    return raiz;
  }

  getName(): string {
    return this.name;
  }

  getVersion(): string {
    return registro.version ?? '';
  }

  getLocale(): string {
    return 'pt-BR';
  }

  getPath(nome: Parameters<Electron.App['getPath']>[0]): string {
    const casa = process.env.USERPROFILE ?? '';
    const dados = process.env.APPDATA ?? '';
    const programa = join(PASTA_DO_COMPUTADOR, 'Programas', this.name);
    const pastas: Partial<Record<typeof nome, string>> = {
      home: casa,
      appData: dados,
      userData: join(dados, this.name),
      sessionData: join(dados, this.name),
      logs: join(dados, this.name, 'logs'),
      temp: process.env.TEMP ?? '',
      exe: join(programa, `${this.name}.exe`),
      desktop: join(casa, 'Desktop'),
      documents: join(casa, 'Documents'),
      downloads: join(casa, 'Downloads'),
    };
    // An unknown name and an empty value end alike: without TEMP in the environment, temp throws
    // too.
    const pasta = pastas[nome];
    if (!pasta) throw new Error(`Failed to get '${nome}' path`);
    return pasta;
  }

  setAppUserModelId(id: string): void {
    this.#idNoWindows = id;
  }

  get #nomeNoArranque(): string {
    // Setting another id later changes which entry is written, removed or looked up as the default
    // one.
    return this.#idNoWindows || this.name;
  }

  setLoginItemSettings({ openAtLogin, path, args, enabled, name }: Electron.Settings): void {
    const itens = lerArranque(PASTA_DO_COMPUTADOR);
    const nome = name ?? this.#nomeNoArranque;
    if (openAtLogin) {
      itens[nome] = {
        path: path ?? this.getPath('exe'),
        args: args ?? [],
        enabled: enabled ?? true,
        pastaDoPrograma: this.getAppPath(),
      };
    } else {
      // Only the name counts for removal; path and args are ignored.
      delete itens[nome];
    }
    gravarArranque(PASTA_DO_COMPUTADOR, itens);
  }

  /** The list holds the entries of the same executable; `openAtLogin` only knows the one of the default name. */
  getLoginItemSettings({
    path = this.getPath('exe'),
    args = [],
  }: Electron.LoginItemSettingsOptions = {}): Electron.LoginItemSettings {
    // Entries match by executable alone, so "C:\Loja\a.exe" --x and C:\Loja\a.exe belong together
    // whatever their arguments. The folder kept for the simulation is stripped, as Electron's
    // items have no such field.
    const launchItems = Object.entries(lerArranque(PASTA_DO_COMPUTADOR))
      .filter(([, item]) => executavelDe(item.path) === executavelDe(path))
      .map(([name, { pastaDoPrograma: _, ...item }]) => ({ name, scope: 'user' as const, ...item }));
    // Here the arguments do count: an entry stored with --oculto is listed when asked for without
    // args, yet openAtLogin is false, because the joined lines differ.
    const linha = [path, ...args].join(' ');
    return {
      openAtLogin: launchItems.some(
        (item) => item.name === this.#nomeNoArranque && [item.path, ...item.args].join(' ') === linha,
      ),
      executableWillLaunchAtLogin: launchItems.some((item) => item.enabled),
      wasOpenedAtLogin: false,
      status: 'not-registered',
      launchItems,
    };
  }
}

/** As Windows reads a command line: a blank ends the path unless quotes hold it together. */
const executavelDe = (linha: string) => /^"[^"]*"|^\S*/.exec(linha)?.[0].replaceAll('"', '');

/**
 * Looks in the folder and then upwards: from /loja/dist it goes on to /loja. At the root dirname
 * answers the same folder, which ends the search there even without a package.json.
 */
function acharRaiz(pasta: string): string {
  return existsSync(join(pasta, 'package.json')) || dirname(pasta) === pasta
    ? pasta
    : acharRaiz(dirname(pasta));
}

export const app = new Aplicativo();

/** For what Electron refuses before its `ready`, also where a program would get away with it here. */
export function exigirPronto(oQue: string): void {
  if (!app.isReady()) throw new Error(`${oQue} cannot be used before app is ready`);
}

aqui.segundaInstancia = (argv, pasta, dados) => app.segundaInstancia(argv, pasta, dados);
