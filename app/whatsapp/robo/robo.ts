import { channel } from 'node:diagnostics_channel';
import { join } from 'node:path';
import { setTimeout as esperar } from 'node:timers/promises';
import type { ContaDaLoja } from '../../base/contaDaLoja.ts';
import { criarFilas } from '../../base/filas.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import type { RoboNaConversa } from '../../paginas/whatsapp/contrato/atendimento.ts';
import type { Atendente } from '../atendente/atendente.ts';
import type { ReplyPlan } from '../atendente/tipos.ts';
import type { DesenharOCartaz } from '../cardapio/imagemDoCartaz.ts';
import { avisar } from '../conexao/avisos.ts';
import type { Atendimento, MensagemQueChegou } from '../conexao.ts';
import { Lembranca } from '../conversas/lembranca.ts';
import { type Conversation, ehChaveDeLid, escritaPorGente } from '../conversas.ts';
import type { OrderForNotice } from '../pedido/avisoDeStatus.ts';
import { informarNumeroConectado, salvarContatoNaAgenda } from './agendaDaVitrine.ts';
import { criarAvisosDoPedido, type NoticeOutcome } from './avisosDoPedido.ts';
import { abrirCarrinhos } from './carrinhosAbertos.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';
import { criarDadosDaLoja, type OpcoesDosDados } from './dadosDaLoja.ts';
import { criarFolego } from './folego.ts';
import { decidirComIA } from './ia/comIA.ts';
import { dadosParaAIA } from './ia/dados.ts';
import { enderecoDoPonto } from './ia/localDoMapa.ts';
import { type IaDoRobo, SEM_IA, type ShopDataForAI } from './ia/tipos.ts';
import { atenderComoVendedor, presencaDoVendedor, type Vendedor } from './ia/vendedor.ts';
import { type Boca, type Ouvido, ouvirOAudio } from './ia/voz.ts';
import { codigoDeLogin, confirmarLoginNoServidor, respostaDoLogin } from './loginPeloWhatsapp.ts';
import { type ContasDoPdv, cabeMaisUma, type Meios, type MensagemDaVez, respirar } from './meios.ts';
import { retomarPedidos } from './pedidosDaConversa.ts';
import { criarPromessas } from './promessas.ts';
import { criarQuemCalou } from './quemCalou.ts';
import { criarRelogioCerto } from './relogioCerto.ts';
import {
  acompanharOPedido,
  contarOQueNaoAchou,
  dizerODevido,
  pedidoPerguntado,
  responder,
} from './responder.ts';
import { criarSinais } from './sinais.ts';
import type { Marcas } from './tempos.ts';
import { criarUltimosPedidos } from './ultimosPedidos.ts';
import { aparelhoDoWhatsapp, estaMensagemEMinha } from './umRoboPorMensagem.ts';
import { criarVezDeResponder } from './vezDeResponder.ts';

export interface OpcoesDoRobo {
  atendente: Atendente;
  /** The shop's WhatsApp; asked for only once it has said something. */
  conexao(): ConexaoDoRobo;
  conta: ContaDaLoja;
  pdv: ContasDoPdv & Pick<OpcoesDosDados, 'lerLigacao'>;
  /** Where the shop's computers settle which of them answers. */
  juiz: string;
  ia?: IaDoRobo;
  vendedor?: Vendedor | undefined;
  ouvido?: Ouvido;
  boca?: Boca;
  /** Without one the menu goes as text. */
  desenharOCartaz?: DesenharOCartaz;
  /** Where it writes down customers' orders, and what it owes them. Without one all that ends with the program. */
  pastaDosPedidos?: string;
  buscar?: typeof fetch;
  esperar?: (ms: number) => Promise<unknown>;
  agora?: () => number;
}

/** For developers who look on. In a shop nobody does, and no log may hold what customers write. */
const DECISOES = channel('nuvrarazidi:robo');

const CONTATOS_LEMBRADOS = 5000;
/** Somebody who writes faster than anybody can answer is heard from her latest messages on. */
const ESPERANDO_NO_MAXIMO = 50;

/** What is answered without a look at the shop's goods. */
const SEM_PRODUTOS: ReadonlySet<ReplyPlan['acao']> = new Set(['nada', 'opcao', 'identificar']);

const umInstante = (loja: string): string =>
  `Oi! 👋 Aqui é o atendimento automático${loja && ` do *${loja}*`}. Só um instante, já te respondo 🙂`;

/** Lives with the shop's WhatsApp: answers as its attendant decides, and keeps the web store in touch with it. */
export function criarRobo(opcoes: OpcoesDoRobo) {
  const { atendente, conexao, conta, pdv, juiz, vendedor, buscar = fetch, agora = Date.now } = opcoes;
  const ultimosPedidos = criarUltimosPedidos(() => conexao().caixaDeEntrada);
  const fim = new AbortController();
  const arquivo = (nome: string) => (opcoes.pastaDosPedidos ? join(opcoes.pastaDosPedidos, nome) : '');
  const carrinhos = abrirCarrinhos(arquivo('whatsapp-carrinhos.json'), agora);
  const promessas = criarPromessas({
    arquivo: arquivo('whatsapp-promessas.json'),
    conexao,
    respirar: () => respirar(meios, 1000, 3000),
    agora,
  });
  const quemCalou = criarQuemCalou({ conexao, agora });
  const folego = criarFolego();
  const meios: Meios = {
    atendente,
    conexao,
    conta,
    pdv,
    ultimosPedidos,
    promessas,
    carrinhos,
    folego,
    ia: opcoes.ia ?? SEM_IA,
    ouvido: opcoes.ouvido ?? null,
    boca: opcoes.boca ?? null,
    desenharOCartaz: opcoes.desenharOCartaz ?? (async () => null),
    enquanto: criarSinais(conexao),
    enderecoDoPonto: (lat, lng) => enderecoDoPonto(lat, lng, { buscar }),
    esperar:
      opcoes.esperar ?? ((ms) => esperar(ms, undefined, { signal: fim.signal }).catch(() => undefined)),
    agora,
  };
  const dados = criarDadosDaLoja({ atendente, conta, lerLigacao: pdv.lerLigacao, agora });
  const relogio = criarRelogioCerto(agora);
  const salvos = new Lembranca<true>(CONTATOS_LEMBRADOS);
  /** How many of her messages wait for the shop's list of goods. */
  const adiadas = new Map<string, number>();
  let meuNumero: string | null = null;
  let numeroInformado: string | null = null;

  /** The first customer of the day finds them there. */
  const buscarOsDados = (): void => {
    if (atendente.ligado) void dados.adiantar();
  };

  async function pedirAMensagem(mensagem: string): Promise<boolean> {
    const loja = await conta.atualizarLoja();
    const aparelho = aparelhoDoWhatsapp(conexao().socket?.meuId());
    return estaMensagemEMinha(
      { loja, aparelho, mensagem },
      {
        juiz,
        async buscar(...pedido) {
          const resposta = await buscar(...pedido);
          relogio.acertar(resposta);
          return resposta;
        },
      },
    );
  }
  const avisarOStatus = criarAvisosDoPedido({ conexao, ultimosPedidos, agora });
  const naFila = criarFilas();
  const emCurso = new Set<Promise<unknown>>();
  const chaveDe = (telefone: string) => conexao().caixaDeEntrada.chaveDaConversa(telefone) ?? telefone;
  const vez = criarVezDeResponder({ pedirAMensagem, esperar: meios.esperar, agora });

  function genteRespondeu(telefone: string): void {
    quemCalou.seguiu(telefone);
    atendente.lojaFalou(telefone, { naTela: true });
  }

  async function atender(chegou: MensagemQueChegou): Promise<void> {
    const { telefone } = chegou;
    const { caixaDeEntrada } = conexao();
    if (chegou.minha) {
      const naTela = escritaPorGente(caixaDeEntrada.conversa(telefone)?.mensagens ?? [], chegou);
      return naTela ? genteRespondeu(telefone) : atendente.lojaFalou(telefone);
    }
    // The line broke over it, or the program ended.
    if (promessas.respondeA(chegou.id)) return;
    if (!caixaDeEntrada.podeResponder(telefone)) return;
    // A message that this computer took and did not answer would be missing on the one whose robot is on.
    if (!atendente.ligado && !(await pedidoPerguntado(meios, chegou))) {
      return DECISOES.publish({ ...chegou, plano: atendente.decidir(chegou) });
    }
    if (!(await vez.ehAMinhaVez(chegou))) return;

    const marcas: Marcas = { comecou: agora() };
    const mensagem = { ...chegou, escritaEm: chegou.quando, quando: relogio.noDaqui(chegou.quando) };
    if (vendedor?.ativo()) return atenderComoVendedor(meios, vendedor, mensagem, marcas);
    const sabeOQueVende = !atendente.ligado || (await dados.noPrazo());
    return !sabeOQueVende || adiadas.has(telefone)
      ? responderQuandoDer(mensagem, marcas)
      : responderAgora(mensagem, marcas);
  }

  /**
   * Nobody is told that the shop has no such thing because its list is still on the way: she hears that somebody is there,
   * and her answer follows with the list, those to what she writes meanwhile behind it.
   */
  async function responderQuandoDer(mensagem: MensagemDaVez, marcas: Marcas): Promise<void> {
    const { telefone } = mensagem;
    // People, bills and old messages have nothing to do with goods.
    if (SEM_PRODUTOS.has(atendente.pensar(mensagem, null).plano.acao))
      return responderAgora(mensagem, marcas);
    const antes = adiadas.get(telefone) ?? 0;
    adiadas.set(telefone, antes + 1);
    void responderNaVez(mensagem, async () => {
      await dados.buscar();
      const restam = (adiadas.get(telefone) ?? 1) - 1;
      if (restam > 0) adiadas.set(telefone, restam);
      else adiadas.delete(telefone);
      await responderAgora(mensagem, marcas);
    });
    if (antes === 0 && cabeMaisUma(meios, telefone))
      await conexao().enviar(telefone, umInstante(atendente.nomeDaLoja));
  }

  async function responderAgora(mensagem: MensagemDaVez, marcas: Marcas): Promise<void> {
    const { telefone } = mensagem;
    marcas.dados = agora();
    const ouvido = atendente.ligado ? await ouvirOAudio(meios, mensagem) : null;
    if (atendente.pausadoNaConversa(telefone, mensagem.quando)) return;
    if (await acompanharOPedido(meios, mensagem)) return;
    const decisao = await decidirComIA(meios, mensagem, ouvido);
    const { plano } = decisao;
    DECISOES.publish({ nome: mensagem.nome, texto: ouvido?.texto ?? mensagem.texto, plano });
    contarOQueNaoAchou(meios, plano);
    if (plano.acao === 'nada') quemCalou.insistiu(telefone);
    else {
      atendente.contarResposta(telefone);
      quemCalou.seguiu(telefone);
    }
    const { ficaComALoja } = plano;
    if (ficaComALoja && ficaComALoja !== 'chamando' && !plano.daIA)
      quemCalou.deixar(mensagem, { sabe: ficaComALoja === 'para conferir' });
    // What leaves for the server is settled with her yes, whatever becomes of the answer.
    const vaiParaALoja = plano.acao === 'pedido-fechado' || plano.acao === 'somar-ao-pedido';
    if (vaiParaALoja) atendente.valer(telefone, decisao);
    const saiu = await responder(meios, mensagem, plano, marcas, ouvido !== null);
    if (saiu && !vaiParaALoja) atendente.valer(telefone, decisao, { leu: saiu !== 'guardada' });
    // Not before: a message without its answer may come again.
    carrinhos.anotar(telefone, atendente._estado(telefone).conversa.pedido);
  }

  async function entrarNoSite(mensagem: MensagemQueChegou, codigo: string): Promise<void> {
    const { telefone } = mensagem;
    const nome = mensagem.nome ?? '';
    const resultado = await confirmarLoginNoServidor({ codigo, telefone, nome }, conta);
    const texto = respostaDoLogin(resultado, { nome, nomeDaLoja: atendente.nomeDaLoja });
    // She is in, whether she reads it here or not.
    if (!texto || !cabeMaisUma(meios, telefone)) return;
    await respirar(meios, 1000, 2500);
    await conexao().enviar(telefone, texto);
  }

  /** In the order of the chat, after what she is still waiting for. */
  function naVezDela<T>(telefone: string, trabalho: (atras: number) => Promise<T>): Promise<T> {
    const vez = naFila(telefone, async (atras) => {
      await promessas.cumprir(telefone);
      return trabalho(atras);
    });
    emCurso.add(vez);
    return vez.finally(() => emCurso.delete(vez));
  }

  function responderNaVez(
    { telefone, minha }: MensagemQueChegou,
    trabalho: () => Promise<void>,
  ): Promise<void> {
    if (!minha) folego.chegou(telefone);
    return naVezDela(telefone, async (atras) => {
      if (!minha) folego.ehAVez(telefone);
      if (atras < ESPERANDO_NO_MAXIMO) await trabalho();
      await dizerODevido(meios, telefone);
    }).catch((erro) => {
      // Its message may quote what the customer wrote.
      console.error('whatsapp: o robô deixou uma mensagem para a loja:', registroDe(erro).name);
    });
  }

  function cumprirPromessas(): void {
    for (const telefone of promessas.quemEspera()) void naVezDela(chaveDe(telefone), async () => {});
  }

  async function contarONumero(): Promise<void> {
    const numero = meuNumero;
    if (!numero || numero === numeroInformado) return;
    numeroInformado = numero;
    if (!(await informarNumeroConectado(numero, conta))) numeroInformado = null;
  }

  return {
    /** What it makes of whatever the connection brings. */
    atendimento: {
      atenderEmOrdem: (mensagem) => responderNaVez(mensagem, () => atender(mensagem)),
      confirmarLogin(mensagem) {
        const codigo = codigoDeLogin(mensagem.texto);
        if (codigo) void responderNaVez(mensagem, () => entrarNoSite(mensagem, codigo));
        return codigo !== null;
      },
      async salvarContato({ telefone, nome }: Conversation) {
        if (ehChaveDeLid(telefone) || salvos.tem(telefone)) return;
        salvos.anotar(telefone, true);
        const chamada = nome ?? conexao().agendaDoAparelho.get(telefone)?.nome ?? '';
        if (!(await salvarContatoNaAgenda({ nome: chamada, telefone }, conta))) salvos.tirar(telefone);
      },
      aoLigar(numero) {
        meuNumero = numero;
        buscarOsDados();
        cumprirPromessas();
        return contarONumero();
      },
    } satisfies Partial<Atendimento>,

    /** Once the connection is there: the last run of the program may have ended over somebody's order. */
    retomar(): void {
      retomarPedidos(meios);
      cumprirPromessas();
    },
    /** To be called once a minute: a person has to know of whoever waits too long. */
    conferir(): void {
      cumprirPromessas();
      quemCalou.conferir();
    },
    /**
     * The program ends: nobody takes breath any more. Done when who is being answered has her answer, and WhatsApp what
     * was promised; a line that has just broken may come back for it.
     */
    async terminar(): Promise<void> {
      fim.abort();
      while (emCurso.size > 0) await Promise.allSettled(emCurso);
      while (promessas.faltaAlgo()) await esperar(50);
    },

    /** Tells a customer how her order is getting on; after whatever the robot is telling her now. */
    avisarOStatus: (pedido: OrderForNotice, momento: string): Promise<NoticeOutcome> =>
      naVezDela(chaveDe(textoDe(pedido.cliente_telefone)), () => avisarOStatus(pedido, momento)),

    /** A person of the shop has just written to this customer, on this program's screen. */
    lojaFalou: (telefone: string): void => genteRespondeu(chaveDe(telefone)),

    /** Takes the robot out of one conversation, or gives it back. */
    pausar(telefone: string, pausar: boolean): void {
      const chave = chaveDe(telefone);
      if (pausar) atendente.pausar(chave);
      else atendente.retomar(chave);
      avisar(conexao(), { tipo: 'robo-pausado', telefone, pausadoAte: atendente.pausaDe(chave) });
    },
    /** Until when the shop has taken the robot out; 0 when it has not. */
    pausaDe: (telefone: string): number => atendente.pausaDe(chaveDe(telefone)),
    /** What becomes of her next message. */
    presenca(telefone: string): RoboNaConversa {
      const chave = chaveDe(telefone);
      const daqui = vendedor?.ativo() ? presencaDoVendedor(atendente, chave) : atendente.presenca(chave);
      const comOutroAte = vez.comOutroAte(chave);
      return daqui.faz === 'desligado' || !comOutroAte
        ? daqui
        : { faz: 'noutro-computador', ate: comOutroAte };
    },

    /** The shop as an AI may speak of it, asked for anew where that is due. */
    async dadosFrescosParaAIA(): Promise<ShopDataForAI> {
      await dados.noPrazo();
      return dadosParaAIA(atendente);
    },

    /** The shopkeeper has just switched the attendant on. */
    buscarOsDados,

    /** Another account is signed in, with another store. */
    mudouAConta(): void {
      dados.trocarDeLoja();
      buscarOsDados();
      numeroInformado = null;
      salvos.esquecer();
      void contarONumero();
    },
  };
}
