import { join } from 'node:path';
import { app, nativeImage, protocol } from 'electron';
import { aplicarAtualizacaoPendente } from './atualizacao/atualizacao.ts';
import { abrirConfiguracao } from './base/configuracao.ts';
import { ID_DO_PROGRAMA } from './base/fabricante.ts';
import { gravarDepois, guardarTudoAgora } from './base/gravacoes.ts';
import { lerRegistro } from './base/registro.ts';
import { semDdi } from './base/telefones.ts';
import { concessao } from './conta/concessao.ts';
import { criar as criarConta } from './conta/conta.ts';
import { cofreDoSistema, criarTelasDeConta } from './conta/telas.electron.ts';
import { criarImpressao } from './impressao/impressao.electron.ts';
import { type Abas, criar as criarAbas } from './janela/abas/abas.electron.ts';
import { abaInicial } from './janela/abas/abas.ts';
import { mostrarAbrindo } from './janela/abrindo.electron.ts';
import { criarBandeja, NA_BANDEJA } from './janela/bandeja/bandeja.electron.ts';
import { criarBolha } from './janela/bolha/bolha.electron.ts';
import { criarQuadro } from './janela/quadro.electron.ts';
import { ENDERECO_DO_PDV, lerLigacao } from './pdv/ligacao.ts';
import { enderecoDoEncarte, enderecoDoPainel } from './vitrine/origens.ts';
import { atenderCapturaDeTela, criarVitrine } from './vitrine/vitrine.electron.ts';
import { criarJanelaDoWhatsapp } from './whatsapp/janelaWeb.electron.ts';

const registro = lerRegistro(app.getAppPath());
const naBandeja = process.argv.includes(NA_BANDEJA);
let mostrarJanela = () => {};

// Windows keeps the first scheme list it is given, and only before the program is ready.
protocol.registerSchemesAsPrivileged([
  { scheme: 'voz', privileges: { standard: true, secure: true, supportFetchAPI: true } },
]);

// A second start only hands over: it must not touch a file that the first one is using.
if (app.requestSingleInstanceLock()) {
  aplicarAtualizacaoPendente();
  app.setAppUserModelId(ID_DO_PROGRAMA);
  app.on('second-instance', (_evento, argumentos) => {
    if (!argumentos.includes(NA_BANDEJA)) mostrarJanela();
  });
  // The program lives in the tray; it ends only from there.
  app.on('window-all-closed', () => {});
  app.whenReady().then(abrir);
} else {
  app.quit();
}

async function abrir(): Promise<void> {
  const dirDados = app.getPath('userData');
  const icone = nativeImage.createFromPath(join(app.getAppPath(), 'icone.png'));
  const config = abrirConfiguracao(dirDados);
  const { endereco, enderecoInicio, enderecoPdv, ultimaAba, versaoVista, bolhaLigada } = config.lerConfig();
  const { enderecos, version } = registro;

  const abrindo = naBandeja ? undefined : mostrarAbrindo(icone);
  atenderCapturaDeTela(enderecos);

  // Subjects meet only here. These calls happen after all of them stand, save the first switch of tabs.
  let abas: Abas;
  let abaDeAgora = '';
  let contaAberta = false;
  let saindo = false;
  // Not within the switch: a busy old disk takes its time.
  const lembrarDaAba = gravarDepois(400, () => {
    config.gravarConfig({ ultimaAba: abaDeAgora, versaoVista: version });
  });

  const quadro = criarQuadro({
    config,
    icone,
    saindo: () => saindo,
    aoSerOlhada: () => bolha.zerarSeOlhando(),
  });
  const { janela } = quadro;
  mostrarJanela = quadro.mostrar;
  abrindo?.fecharQuandoAparecer(janela);

  const conta = criarConta({ dirDados, api: enderecos.api, log: console.log, cofre: cofreDoSistema });
  const impressao = criarImpressao({
    config,
    versao: version,
    nomeDaLoja: () => conta.sessao()?.nome_loja ?? '',
  });
  const whatsappWeb = criarJanelaDoWhatsapp(icone);

  const bolha = criarBolha({
    config,
    olhar: () => ({
      visivel: janela.isVisible(),
      minimizada: janela.isMinimized(),
      focada: janela.isFocused(),
      aba: contaAberta ? null : abaDeAgora,
    }),
    mostrarJanela,
    abas: {
      trocar(id) {
        telas.fecharTelaDeConta();
        abas.trocar(id);
      },
      avisar: (id) => abas.avisar(id),
    },
  });

  const vitrine = criarVitrine({
    pagina: () => abas.daPonte(),
    enderecos,
    configurado: endereco,
    conta: {
      ...conta,
      concessao: (origens) => concessao(conta.sessao(), origens),
      sair: () => telas.sair(),
    },
    abas: {
      trocar: (id) => abas.trocar(id),
      avisarAAba: (id, nome, dados) => abas.avisarAAba(id, nome, dados),
      lojaEscolhida: (loja) => abas.lojaEscolhida(loja),
    },
    impressao,
    aoChegarPedido: bolha.chegouPedido,
    aoTocarNoAviso: bolha.abrirPedidos,
    aoMudarQuemToca: () => bandeja.montarMenu(),
    abrirWhatsapp: whatsappWeb.abrirConversa,
    telefoneDaAgenda: semDdi,
  });

  const enderecoDaVitrine = endereco || enderecoDoPainel(enderecos);
  abas = criarAbas({
    janela,
    enderecos: {
      inicio: enderecoInicio,
      vitrine: enderecoDaVitrine,
      encarte: enderecoDoEncarte(enderecoDaVitrine),
      pdv: enderecoPdv || ENDERECO_DO_PDV,
      loja: enderecos.loja,
    },
    primeira: abaInicial({ ultimaAba, versaoVista, versaoAtual: version }),
    conta,
    abrirConta: (tela) => telas.abrirTelaDeConta(tela),
    aoTrocar(id) {
      abaDeAgora = id;
      bolha.zerarSeOlhando();
      lembrarDaAba();
    },
    aoPronto() {
      if (!naBandeja) janela.show();
      if (!conta.estado().logado) telas.abrirTelaDeConta();
    },
  });
  const telas = criarTelasDeConta({
    janela,
    conta,
    abas,
    aoCobrir(cobertas) {
      contaAberta = cobertas;
      bolha.zerarSeOlhando();
    },
  });
  const painel = abas.daPonte();
  if (painel) vitrine.acompanhar(painel);

  if (bolhaLigada !== false) bolha.ligar(true);

  const bandeja = criarBandeja({
    config,
    icone,
    listarImpressoras: async () => {
      const pagina = abas.daPonte();
      return pagina ? impressao.listarImpressoras(pagina) : [];
    },
    lerSeToca: vitrine.lerSeEsteComputadorToca,
    definirSeToca: vitrine.definirSeEsteComputadorToca,
    ligarBolha: bolha.ligar,
    temPdv: () => lerLigacao() !== null,
    fazer: {
      mostrarJanela,
      abrirWhatsapp: whatsappWeb.abrir,
      imprimirTeste: impressao.imprimirTeste,
      recarregar: () => abas.daFrente()?.reloadIgnoringCache(),
      sair() {
        janela.hide();
        // Whoever opened the window again while the last receipt was on its way wants the program to stay.
        void impressao.terminar().finally(() => {
          if (!janela.isVisible()) app.quit();
        });
      },
    },
  });

  app.on('before-quit', () => {
    saindo = true;
    bolha.ligar(false);
    guardarTudoAgora();
  });
  // Windows shuts down without asking the program to quit.
  janela.on('session-end', guardarTudoAgora);

  await bandeja.montarMenu();
}
