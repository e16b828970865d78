import { createHash, X509Certificate } from 'node:crypto';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { type BrowserContext, type CDPSession, chromium, type Page } from 'playwright-core';
import { acharChromium } from '../../../ferramentas/chromium.ts';
import { devolverArmazens, lerArmazens } from './armazem.ts';
import { type LinhaDoPlaywright, linhaDoPlaywright, matarNavegador } from './interno.ts';
import { abrirLinha } from './linha.ts';

/** What Playwright adds and the shop's computer does not have: pages that never sleep, and no scroll bars. */
const DISPENSADOS = [
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  '--disable-renderer-backgrounding',
  '--hide-scrollbars',
];

/**
 * Of two such lists the browser takes the last, so Playwright's own is repeated here. The two of the address bar,
 * which nobody sees, cost more time at every start than all pages of a program.
 */
const DESLIGADAS = [
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'ThirdPartyStoragePartitioning',
];

/** Of the session that all programs share; each of their pages says the program's own name besides. */
const AGENTE_DO_COMPUTADOR =
  'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/154.0.0.0 Safari/537.36';

const ARGUMENTOS = [
  `--disable-features=${DESLIGADAS.join(',')}`,
  '--autoplay-policy=no-user-gesture-required',
  // A browser tries a page that failed again by itself; in Electron that is the program's to do.
  '--disable-auto-reload',
  '--allow-file-access-from-files',
  // Frames of other sites stay in their page's process, where the page's own line sees them.
  '--disable-site-isolation-trials',
  '--use-fake-device-for-media-stream',
  '--use-fake-ui-for-media-stream',
];

const PERMITIDAS = [
  'geolocation',
  'notifications',
  'clipboard-read',
  'clipboard-write',
  'camera',
  'microphone',
];

export interface PaginaAberta {
  pagina: Page;
  sessao: CDPSession;
  linha: LinhaDoPlaywright;
}

/** One store of cookies and page data, with a blank tab of its own that is in front when no view has the focus. */
export interface Particao {
  contexto: BrowserContext;
  /** A line to the browser that belongs to no view. */
  sessao: CDPSession;
  abrir(): Promise<PaginaAberta>;
  fechar(pagina: Page): Promise<void>;
  tirarOFoco(): Promise<void>;
  /** From now on a power cut does not take away what the pages keep. */
  gravar(): void;
  /** Ends the browser as a power cut does. */
  matar(): Promise<void>;
}

export interface Navegador {
  /** `agente` is how a session presents itself to sites, service workers included. */
  particao(nome: string, agente?: string): Promise<Particao>;
  /** What Electron forgets between two runs of a program, this browser, which goes on running, forgets too. */
  esquecerARodada(): Promise<void>;
  /** Writes all it keeps and ends. */
  fechar(): Promise<void>;
  matar(): Promise<void>;
}

const ATE_DESISTIR_MS = 5000;

interface Opcoes {
  /** What the microphone hears, from its beginning each time that a page opens it; silence without the file. */
  microfone?: string;
  regrasDeRede?: string[];
  /** Which it believes although nobody vouches for them, as PEM. */
  certificados?: string[];
  /** Whether its pages are heard on this machine. */
  comSom?: boolean | undefined;
}

/** Answers at once, as programs may start while the browser does; what is asked of it waits until it is there. */
export function ligarNavegador(pasta: string, opcoes: Opcoes = {}): Navegador {
  const { microfone = '', regrasDeRede = [], certificados = [], comSom = false } = opcoes;
  const executavel = acharChromium();
  const particoes = new Map<string, Promise<Particao>>();

  const lancar = async (nome: string, agente: string): Promise<Particao> => {
    const contexto = await chromium.launchPersistentContext(
      join(pasta, encodeURIComponent(nome || 'padrao')),
      {
        executablePath: executavel,
        headless: true,
        // Whoever switched the computer on also tidies up after Ctrl+C.
        handleSIGINT: false,
        handleSIGTERM: false,
        handleSIGHUP: false,
        viewport: null,
        ignoreDefaultArgs: comSom ? [...DISPENSADOS, '--mute-audio'] : DISPENSADOS,
        args: [
          ...ARGUMENTOS,
          `--use-file-for-fake-audio-capture=${microfone}%noloop`,
          `--host-resolver-rules=${regrasDeRede.join(',')}`,
          `--ignore-certificate-errors-spki-list=${certificados.map(resumoDaChave).join(',')}`,
          // A page's own line can change it for that page, but not for its service worker.
          `--user-agent=${agente}`,
        ],
        permissions: PERMITIDAS,
      },
    );
    return prepararParticao(contexto);
  };
  const padrao = lancar('', AGENTE_DO_COMPUTADOR);
  particoes.set('', padrao);
  // Whoever asks for the first page hears of a browser that does not start.
  padrao.catch(() => {});

  const lancadas = () =>
    Promise.all([...particoes].filter(([nome]) => noDisco(nome)).map(([, particao]) => particao));

  return {
    particao(nome, agente = AGENTE_DO_COMPUTADOR) {
      let particao = particoes.get(nome);
      if (!particao) {
        particao = noDisco(nome)
          ? lancar(nome, agente)
          : padrao.then(({ contexto }) => particaoSoNaMemoria(contexto));
        particoes.set(nome, particao);
      }
      return particao;
    },
    async esquecerARodada() {
      for (const [nome, particao] of particoes) {
        const { contexto } = await particao;
        if (noDisco(nome)) {
          const doDia = (await contexto.cookies()).filter(({ expires }) => expires === -1);
          await Promise.all(
            doDia.map(({ name, domain, path }) => contexto.clearCookies({ name, domain, path })),
          );
        } else {
          particoes.delete(nome);
          await contexto.close();
        }
      }
    },
    async fechar() {
      await Promise.all((await lancadas()).map(({ contexto }) => contexto.close()));
    },
    async matar() {
      await Promise.all((await lancadas()).map((particao) => particao.matar()));
    },
  };
}

const noDisco = (particao: string) => particao === '' || particao.startsWith('persist:');

async function particaoSoNaMemoria(padrao: BrowserContext): Promise<Particao> {
  const navegador = padrao.browser();
  if (!navegador) throw new Error('the browser has ended');
  const contexto = await navegador.newContext({ viewport: null, permissions: PERMITIDAS });
  await contexto.newPage();
  return prepararParticao(contexto);
}

async function prepararParticao(contexto: BrowserContext): Promise<Particao> {
  const navegador = contexto.browser();
  const [emBranco] = contexto.pages();
  if (!navegador || !emBranco) throw new Error('the browser opened without a page');
  const sessao = await navegador.newBrowserCDPSession();
  const linhaEmBranco = await contexto.newCDPSession(emBranco);
  const { targetInfo } = await linhaEmBranco.send('Target.getTargetInfo');

  // A page may arrive before the browser has said which one it made. One that nobody asked for is a window that
  // another page managed to open: the program hears of the wish from that page, and the window goes.
  let aCaminho = 0;
  const paginas = new Map<string, Page>();
  const chegadas = new Map<string, (pagina: Page) => void>();
  const fecharIntrusas = () => {
    if (aCaminho > 0) return;
    for (const pagina of paginas.values()) pagina.close().catch(() => {});
    paginas.clear();
  };
  contexto.on('page', (pagina) => {
    const { idDoAlvo } = linhaDoPlaywright(pagina);
    const esperada = chegadas.get(idDoAlvo);
    if (esperada) return esperada(pagina);
    paginas.set(idDoAlvo, pagina);
    fecharIntrusas();
  });

  let gravado: ReturnType<typeof lerArmazens> | undefined;
  const particao: Particao = {
    contexto,
    sessao: linhaEmBranco,
    async abrir() {
      aCaminho++;
      const { targetId } = await sessao.send('Target.createTarget', {
        url: 'about:blank',
        background: true,
        ...(targetInfo.browserContextId && { browserContextId: targetInfo.browserContextId }),
      });
      const pagina =
        paginas.get(targetId) ?? (await new Promise<Page>((chegou) => chegadas.set(targetId, chegou)));
      paginas.delete(targetId);
      chegadas.delete(targetId);
      aCaminho--;
      fecharIntrusas();
      return { pagina, sessao: await abrirLinha(pagina), linha: linhaDoPlaywright(pagina) };
    },
    async fechar(pagina) {
      if (pagina.isClosed()) return;
      const { idDoAlvo: targetId } = linhaDoPlaywright(pagina);
      const fim = pagina.close().then(() => true);
      // A page that is just arriving at its next document forgets that it was told to close.
      while (!(await Promise.race([fim, pausa(500, false)])))
        await sessao.send('Target.closeTarget', { targetId }).catch(() => {});
    },
    tirarOFoco: () => emBranco.bringToFront(),
    gravar() {
      gravado = lerArmazens(particao);
    },
    async matar() {
      if (gravado) {
        await devolverArmazens(particao, await gravado);
        // Only what has an orderly end is written; a page that stands still may keep the browser from it.
        await Promise.race([contexto.close(), pausa(ATE_DESISTIR_MS)]);
      }
      await matarNavegador(contexto);
    },
  };
  return particao;
}

function resumoDaChave(certificado: string): string {
  const chave = new X509Certificate(certificado).publicKey.export({ type: 'spki', format: 'der' });
  return createHash('sha256').update(chave).digest('base64');
}
