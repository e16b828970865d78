/*
 * Starts the desktop program and wires its parts together. One instance holds the lock; a second
 * one quits, and its arguments reach the first as an event. Once Electron is ready, the parts are
 * built one after another, each given the earlier ones it depends on, and the tabs open after
 * their listener is in place. Quitting is held back until the shared base has closed down, and a
 * start that fails ends in a message and an exit.
 */
import { app, dialog, protocol } from 'electron';
import { instalarOMotorNovoSeEstiverEsperando, trocarDeVersao } from './atualizacao/abertura.electron.ts';
import { criarAtualizacao, SEM_ATUALIZACAO } from './atualizacao/atualizacao.electron.ts';
import { abrirCasa } from './base/casa.electron.ts';
import { ID_DO_PROGRAMA, NOME_DO_PROGRAMA } from './base/fabricante.ts';
import { lerRegistro } from './base/registro.ts';
import { mensagemDe } from './base/resposta.ts';
import { cofreDoSistema } from './conta/cofre.electron.ts';
import { criarConfiguracoes } from './conta/configuracoes/configuracoes.electron.ts';
import { criar as criarConta } from './conta/conta.ts';
import { criarTelasDeConta } from './conta/telas.electron.ts';
import { criarFala } from './fala/fala.electron.ts';
import { abrirAssistente } from './ia/assistente.ts';
import { apagarACabecaBaixada } from './ia/cabecaAntiga.ts';
import { criarImpressao } from './impressao/impressao.electron.ts';
import { criarAbas } from './janela/abas/abas.electron.ts';
import { mostrarAbrindo } from './janela/abrindo.electron.ts';
import { criarBandeja, NA_BANDEJA } from './janela/bandeja/bandeja.electron.ts';
import { criarBolha } from './janela/bolha/bolha.electron.ts';
import { criarQuadro } from './janela/quadro.electron.ts';
import { criarNuvraOs } from './nuvraOs/nuvraOs.electron.ts';
import { criarPdv } from './pdv/pdv.electron.ts';
import { semPdv } from './pdv/perguntasAoPdv.ts';
import { criarPonteDoPdv } from './pdv/ponte/ponteDoPdv.ts';
import { criarInicio } from './programas/inicio.electron.ts';
import { criarTv } from './tv/tv.electron.ts';
import { ligarOVisorDoCliente } from './visor/visor.electron.ts';
import { SEM_WHATSAPP, type Whatsapp } from './vitrine/servicos.ts';
import { criarVitrine } from './vitrine/vitrine.electron.ts';
import { ligarVoz } from './voz/microfone.electron.ts';
import { criarCardapioDoDia } from './whatsapp/cardapio/cardapioDoDia.ts';
import { criarJanelaDoWhatsapp } from './whatsapp/janelaWeb.electron.ts';
import { criarWhatsapp, type WhatsappDaLoja } from './whatsapp/whatsapp.electron.ts';

const registro = lerRegistro(app.getAppPath());
/**
 * A start with this flag shows no opening screen and leaves the window hidden; the rest is built
 * as in any other start.
 */
const naBandeja = process.argv.includes(NA_BANDEJA);
/** For a start that somebody waits for. */
const argumentos = process.argv.slice(1).filter((um) => um !== NA_BANDEJA);

// Windows keeps the first scheme list it is given, and only before the program is ready.
protocol.registerSchemesAsPrivileged([
  { scheme: 'voz', privileges: { standard: true, secure: true, supportFetchAPI: true } },
]);

// A second start only hands over: it must not touch a file that the first one is using.
if (!app.requestSingleInstanceLock()) {
  // The arguments of this start still reach the first instance, through its "second-instance"
  // event.
  app.quit();
} else if (!trocarDeVersao(registro)) {
  // Electron would ask somebody to click a message away first, and orders would wait for it.
  process.on('uncaughtException', (erro) => console.error('um erro que ninguém esperava:', erro));
  app.setAppUserModelId(ID_DO_PROGRAMA);
  // The program lives in the tray; it ends only from there.
  app.on('window-all-closed', () => {});
  // Windows can be made only once Electron is ready. Whatever `abrir` throws or rejects with, up
  // to the tray at its end, lands in `desistir`.
  app.whenReady().then(abrir).catch(desistir);
}

/** In order of birth: nothing is used above the line that makes it. What is made later hears what is made earlier. */
async function abrir(): Promise<void> {
  const casa = abrirCasa(registro);
  const abrindo = naBandeja ? undefined : mostrarAbrindo(casa.icone);
  // A true answer ends the start here, before the main window, the account and the other parts
  // exist.
  if (await instalarOMotorNovoSeEstiverEsperando(registro)) return;
  const quadro = criarQuadro(casa);
  abrindo?.fecharQuandoAparecer(quadro.janela);
  // `argv` belongs to the other start, not to this one. If that one was meant for the tray, the
  // window stays as it is.
  app.on('second-instance', (_evento, argv) => {
    if (!argv.includes(NA_BANDEJA)) quadro.mostrar();
  });

  const { dirDados } = casa;
  const conta = criarConta({
    dirDados,
    api: registro.enderecos.api,
    log: console.log,
    cofre: cofreDoSistema,
  });
  // A function rather than a string, so that each call reads the session of that moment; signing
  // in or out later needs no rewiring. Without a session or a name it gives an empty string.
  const nomeDaLoja = () => conta.sessao()?.nome_loja ?? '';
  const impressao = criarImpressao(casa, { nomeDaLoja });
  const abas = criarAbas(casa, { janela: quadro.janela, conta });
  const atualizacao = casa.parte('atualização', SEM_ATUALIZACAO, () =>
    criarAtualizacao(casa, {
      janela: quadro.janela,
      conta,
      abas,
      impressao,
      argumentos,
    }),
  );
  // Has to come after the update part, whose `canalDoCaixa` it takes, and before the account
  // screens, the assistant and WhatsApp, which take pieces of it.
  const pdv = casa.parte('pdv', semPdv(conta), () =>
    criarPdv(casa, { abas, conta, canal: atualizacao.canalDoCaixa }),
  );
  const telas = criarTelasDeConta({ janela: quadro.janela, conta, abas, caixa: pdv.daConta });
  const bolha = criarBolha(casa, { quadro, abas, telas });
  const assistente = abrirAssistente({
    config: casa.config,
    cofre: cofreDoSistema,
    conta,
    enderecos: registro.enderecos,
    lerLigacao: pdv.doWhatsapp.lerLigacao,
  });
  const fala = casa.parte('fala', undefined, () => criarFala(casa));
  const whatsapp = casa.parte<
    Whatsapp & Partial<Pick<WhatsappDaLoja, 'atendente' | 'paraOPdv' | 'paraOCardapio'>>
  >('whatsapp', SEM_WHATSAPP, () =>
    criarWhatsapp(casa, {
      janela: quadro.janela,
      trazerAFrente() {
        quadro.mostrar();
        telas.fecharTelaDeConta();
      },
      abas,
      conta,
      pdv: pdv.doWhatsapp,
      nomeDaLoja,
      ia: assistente.doWhatsapp,
      fala: fala?.doWhatsapp,
    }),
  );
  if (whatsapp.paraOPdv) criarPonteDoPdv(casa, whatsapp.paraOPdv);
  casa.parte('cardápio', undefined, () => {
    const cardapio = criarCardapioDoDia({
      dirDados,
      conta,
      pdv: {
        lerLigacao: pdv.doWhatsapp.lerLigacao,
        recado: pdv.recadoNoPdv,
        marcar: pdv.marcarCardapioNoPdv,
      },
      whatsapp: whatsapp.paraOCardapio,
    });
    // `cuidar` is handed over detached from its object, so it must not rely on `this`.
    pdv.eventos.on('cardapio', cardapio.cuidar);
  });
  const whatsappWeb = criarJanelaDoWhatsapp(casa.icone);
  const vitrine = criarVitrine(casa, {
    conta,
    abas,
    pdv,
    telas,
    impressao,
    bolha,
    whatsapp,
    whatsappWeb,
    lerChaveDaGemini: assistente.lerChave,
  });
  apagarACabecaBaixada(dirDados);
  // The start page is made inside the same part because it needs the real `os`, not the null that
  // the outer constant may hold.
  const nuvraOs = casa.parte('meus programas', null, () => {
    const os = criarNuvraOs(casa, {
      abas,
      conta,
      ehContaDeTeste: atualizacao.ehContaDeTeste,
      produtos: pdv.produtos.doNuvraOs,
    });
    criarInicio(casa, { abas, pdv, nuvraOs: os });
    return os;
  });
  const configuracoes = casa.parte('configurações', { pagina: () => null }, () =>
    criarConfiguracoes({
      janela: quadro.janela,
      abas,
      conta,
      pdv: pdv.dasConfiguracoes,
      // Asked at the time of the call; null stands both for a missing part and for one that gives
      // no answer.
      nuvraOs: () => nuvraOs?.liberadoAqui() ?? null,
    }),
  );
  const visor = casa.parte('visor do cliente', null, () =>
    ligarOVisorDoCliente(casa, { caixa: pdv.doVisor, configuracoes }),
  );
  // Takes the showcase's `encarte` and the customer display, so it must stay below both; `visor`
  // may be null.
  casa.parte('tv', undefined, () => criarTv(casa, { encarte: vitrine.encarte, visor }));

  // Voice control spreads `fala.daVoz` into its options, so without speech there is nothing to
  // build it from.
  if (fala) {
    casa.parte('voz', undefined, () =>
      ligarVoz(casa, {
        janela: quadro.janela,
        barra: abas.barra,
        programa: {
          trocar: abas.trocar,
          noCaixa: pdv.noCaixa,
          naVitrine: vitrine.naVitrine,
          abrirNaVitrine: vitrine.abrirNaVitrine,
        },
        ...fala.daVoz,
        ia: { ...assistente.daVoz, nomeDaLoja },
      }),
    );
  }

  // Registered before `abas.abrir()` so that the event can't be missed. The account screen opens
  // for whoever is signed out even on a tray start, while the window itself stays hidden.
  abas.eventos.once('pronto', () => {
    if (!naBandeja) quadro.janela.show();
    if (!conta.estado().logado) telas.abrirTelaDeConta();
  });
  abas.abrir();

  // Lets the second quit through. The first is cancelled while `casa.sair()` runs, then
  // `app.quit()` raises "before-quit" again and finds this true; without it the program would
  // cancel its own quit forever.
  let parado = false;
  app.on('before-quit', (evento) => {
    if (parado) return;
    // Must run before anything asynchronous, since Electron looks at the event as soon as the
    // listener returns.
    evento.preventDefault();
    // Whoever closes the program and opens it again at once would be left without it.
    app.once('second-instance', () => app.relaunch({ args: argumentos }));
    // `finally` rather than `then`: a failure while closing down must not keep the program alive.
    void casa.sair().finally(() => {
      parado = true;
      app.quit();
    });
  });
  // Awaited so that a tray that fails to appear rejects `abrir` and is reported.
  await criarBandeja(casa, {
    quadro,
    abas,
    bolha,
    vitrine,
    impressao,
    pdv,
    whatsappWeb,
    atendente: whatsapp.atendente,
  });
}

/** Without its tray the program could be ended by nobody, and would keep the next start from opening. */
function desistir(erro: unknown): void {
  console.error('não abriu:', erro);
  dialog.showErrorBox(
    `O ${NOME_DO_PROGRAMA} não conseguiu abrir`,
    `Os pedidos NÃO estão sendo recebidos neste computador. Abra o programa de novo; se acontecer outra vez, chame o suporte e mostre esta mensagem.\n\n${mensagemDe(erro)}`,
  );
  // Unlike `app.quit()`, this raises no "before-quit", so the listener that holds a quit back
  // can't delay it.
  app.exit(1);
}
