import { EventEmitter } from 'node:events';
import { dirname } from 'node:path';
import { app, session } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { mesmaOrigem } from '../base/enderecos.ts';
import { paginaLocal } from '../base/janelas.electron.ts';
import { recadoNoPrograma, rodarQuandoPronta, type TipoDeRecado } from '../base/paginaAlheia.ts';
import { comLimite } from '../base/prazo.ts';
import { textoDe } from '../base/valores.ts';
import type { CaixaDaConta } from '../conta/caixa.ts';
import type { PanelAccount } from '../conta/conta.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import type { PdvTabScreen } from '../paginas/sem-pdv/contrato.ts';
import { criarFluxoDaAba } from './aba.ts';
import { criarEntradaNoCaixa } from './entrada.ts';
import { ENDERECO_DO_PDV, lerLigacao } from './ligacao.ts';
import { perguntasAoPdv } from './perguntasAoPdv.ts';
import { apagarPonte } from './ponte/ponte.ts';
import type { CanalDePacotes } from './processo/canal.ts';
import { criarProcesso } from './processo/processo.ts';
import * as roteiros from './roteiros.ts';

/** The window paints itself first, and what rings and prints comes up. */
const SEGUNDOS_ATE_ARRANCAR_O_CAIXA = 3;
const LIMITE_DO_FIM_MS = 6000;
/** A page that does not answer by then is busy, and what it is busy with may be a sale. */
const LIMITE_DA_VENDA_MS = 1000;

export type Pdv = ReturnType<typeof criarPdv>;

interface Opcoes {
  abas: Abas;
  conta: PanelAccount;
  /** Which package of the point of sale this shop runs. */
  canal: CanalDePacotes;
}

/** The shop's point of sale, a program of its own on this computer: kept running, and signed in to in its tab. */
export function criarPdv(casa: Casa, { abas, conta, canal }: Opcoes) {
  const { enderecos } = casa.registro;
  const endereco = textoDe(casa.config.lerConfig().enderecoPdv) || ENDERECO_DO_PDV;
  const log = console.log;
  const eventos = new EventEmitter<{
    /** The till's page wants today's menu on the web store, off it, or sent to the customers. */
    cardapio: [destino: 'vitrine' | 'esconder' | 'whatsapp'];
  }>();

  const contaAgora = () => {
    const minha = conta.sessao();
    return minha ? String(minha.user_id) || minha.email || 'conta' : '';
  };
  const processo = criarProcesso({
    dirDados: casa.dirDados,
    dirPrograma: dirname(app.getPath('exe')),
    enderecos,
    log,
    canal,
    recarregarOPdv: () => fluxo.carregarPdv(),
  });
  const entrada = criarEntradaNoCaixa({
    conta,
    sondas: [`${enderecos.painel}/`, `${enderecos.painelReserva}/`],
    async sessoesDaAba(url) {
      const cookies = await aba.pagina()?.session.cookies.get({ url, name: 'session' });
      return (cookies ?? []).map(({ value }) => value);
    },
    // Somebody may have signed in before the till had its answer ready, and is not to be signed out.
    navegarOPdvPara: async (destino) => !contaAgora() && mesmaOrigem(destino, endereco) && ir(destino),
    log,
  });
  const fluxo = criarFluxoDaAba({
    endereco,
    aba: {
      enderecoAgora() {
        const pagina = aba.pagina();
        return pagina && (pagina.isCrashed() ? '' : pagina.getURL());
      },
      mostrar: ir,
      mostrarSemPdv,
      async temVenda() {
        // Through the frame: the page itself would keep the script until it has loaded.
        const resposta =
          aba.pagina()?.mainFrame.executeJavaScript(roteiros.TEM_VENDA) ?? Promise.resolve(false);
        return (await comLimite(resposta, LIMITE_DA_VENDA_MS).catch(() => false)) !== false;
      },
      async esquecerSessao() {
        const { cookies } = session.defaultSession;
        await cookies.remove(endereco, 'session');
        // Otherwise a power cut within the next half minute would bring it back.
        await cookies.flushStore();
      },
      lerDono: () => textoDe(casa.config.lerConfig().contaNoCaixa),
      anotarDono(dono) {
        if (dono !== textoDe(casa.config.lerConfig().contaNoCaixa))
          casa.config.gravarConfig({ contaNoCaixa: dono });
      },
    },
    cuidador: processo.cuidador,
    conta: contaAgora,
    entrada,
    atualizarOCaixa: processo.atualizarOCaixa,
  });

  /** False while there is no tab. */
  async function ir(destino: string): Promise<boolean> {
    const pagina = aba.pagina();
    // A page that did not load is replaced by the tab's own notice.
    await pagina?.loadURL(destino).catch(() => {});
    return pagina !== null;
  }

  function mostrarSemPdv(tela: PdvTabScreen): void {
    aba
      .pagina()
      ?.loadFile(paginaLocal('sem-pdv'), { query: { ...tela } })
      .catch(() => {});
  }

  const abrirConta = (tela: string) => () => abas.eventos.emit('abrirConta', tela);

  /** The link between the account and the till that stands here. */
  async function amarrarOCaixa(): Promise<void> {
    const amarrado = await entrada.vincularOCaixa();
    if (amarrado.ok) await Promise.all([conta.atualizarPdv(true), fluxo.carregarPdv()]);
    else {
      const motivo = conta.sessao()?.caixa_daqui === 'solto' ? 'solto' : 'meu';
      mostrarSemPdv({ estado: 'sem-vinculo', motivo, erro: amarrado.erro });
    }
  }

  /** The till of the account's link is gone for good: a new one takes its place. */
  async function soltarOCaixa(): Promise<void> {
    const solto = await conta.desvincularPdv();
    if (solto.ok) {
      abas.mudouAConta();
      abrirConta('pdv')();
    } else {
      mostrarSemPdv({ estado: 'sem-entrada', motivo: 'caixa-sumiu', erro: solto.erro });
    }
  }

  const recadoNoPdv = (texto: string, tipo: TipoDeRecado = 'success') =>
    aba.rodar(recadoNoPrograma(texto, tipo));

  const conversas = perguntasAoPdv(conta);
  const { produtos } = conversas;

  const ordens = new Map<string, () => unknown>([
    ['acao-tentar-de-novo', fluxo.cuidarDaAbaPdv],
    ['acao-instalar-pdv', fluxo.instalarPdv],
    ['acao-atualizar-caixa', fluxo.atualizarOCaixaNaFrente],
    ['acao-entrar-direto-no-caixa', () => ir(endereco)],
    ['acao-amarrar-caixa', amarrarOCaixa],
    ['acao-criar-conta-pdv', abrirConta('pdv')],
    ['acao-ligar-conta-pdv', abrirConta('pdv-ligar')],
    ['acao-abrir-conta', abrirConta('')],
    ['acao-desvincular-caixa', soltarOCaixa],
    ['acao-publicar-cardapio', () => eventos.emit('cardapio', 'vitrine')],
    ['acao-esconder-cardapio', () => eventos.emit('cardapio', 'esconder')],
    ['acao-cardapio-whatsapp', () => eventos.emit('cardapio', 'whatsapp')],
  ]);

  const aba = abas.acrescentar('pdv', {
    endereco: () => endereco,
    carregar: fluxo.cuidarDaAbaPdv,
    // The barcode reader.
    grava: ['video'],
    paginaDeErro: 'sem-pdv',
    // What the till orders of a program that cannot do it is still no page.
    obedecer: (ordem) => ordens.get(ordem) ?? produtos.doCaixa.obedecer(ordem, recadoNoPdv) ?? (() => {}),
    aoMostrar: fluxo.cuidarDaAbaPdv,
    aoMudarConta: fluxo.renovarSessaoDoPdv,
  });
  aba.aoNascer((pagina) => {
    pagina.on('did-finish-load', () => aba.rodar(produtos.doCaixa.aviso));
  });

  conta.eventos.on('voltou', fluxo.contaVoltou);
  abas.eventos.on('trocou', processo.aoTrocarDeAba);
  casa.aoSair(processo.encerrar, LIMITE_DO_FIM_MS);
  setTimeout(aba.garantir, SEGUNDOS_ATE_ARRANCAR_O_CAIXA * 1000);
  processo.vigiar();
  apagarPonte();

  return {
    eventos,
    /** Brought by this program, or opened here by hand. */
    instalado: () => processo.cuidador.exeExiste() || lerLigacao() !== null,
    /** What the account's screens do with the till. */
    daConta: {
      garantirOCaixaDePe: processo.garantirOCaixaDePe,
      criarOCaixa: entrada.criarOCaixa,
      vincularOCaixa: entrada.vincularOCaixa,
      renovarSessaoDoPdv: fluxo.renovarSessaoDoPdv,
    } satisfies CaixaDaConta,

    ...conversas,

    /** What the settings page shows of it and does with it. */
    dasConfiguracoes: {
      lerLigacao,
      estadoDaNota: conversas.estadoDaNota,
      async reiniciarOCaixa(porOrdemDoLojista: boolean) {
        const resposta = await processo.pegarAVersaoNova(porOrdemDoLojista);
        // Its page still runs the scripts of the old package.
        if (resposta.ok) void fluxo.carregarPdv();
        return resposta;
      },
    },

    recadoNoPdv,
    marcarCardapioNoPdv: (ligado: boolean | null) => aba.rodar(roteiros.marcaDoCardapio(ligado)),
    async noCaixa(codigo: string): Promise<unknown> {
      // Where there is no till, nobody waits for its page.
      if (!lerLigacao()) return null;
      aba.garantir();
      return rodarQuandoPronta(aba.alheia, roteiros.CAIXA_PRONTO, codigo);
    },
  };
}
