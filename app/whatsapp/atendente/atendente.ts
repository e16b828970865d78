import { textoDe } from '../../base/valores.ts';
import { simplificar } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import type { RoboNaConversa } from '../../paginas/whatsapp/contrato/atendimento.ts';
import type { BotCatalogItem, CartLine } from '../../produtos/tipos.ts';
import { numeroDoPedido, quemVeOPix } from '../pedido/pedidoFeito.ts';
import { type ChaveDaResposta, limparRespostas, modeloDaResposta } from '../pedido/respostas.ts';
import type { MenuDish, PlacedOrder, ShopCapabilities } from '../pedido/tipos.ts';
import { decidirOAudio } from './audio.ts';
import { conversaNova, estaMontando, pedidoNovo } from './conversa.ts';
import { decidir, responder } from './decidir.ts';
import { fechar } from './fechamento.ts';
import { nasPalavrasDaLoja } from './frasesDaLoja.ts';
import { SINTO_MUITO } from './gente.ts';
import { atosDaIA } from './ia/atosDaIA.ts';
import { falar } from './ia/falar.ts';
import type { AiCartContext, AiReading, AiSuggestion } from './ia/tipos.ts';
import {
  calar,
  contarResposta,
  dentroDoTeto,
  estadoDe,
  fimDaPausa,
  lojaEstaFalando,
  type Memoria,
  mensagemVelha,
  pausado,
} from './limites.ts';
import { montarMenu } from './menu.ts';
import { ouvir } from './ouvir.ts';
import { comOsPratos } from './pratos.ts';
import { presenca, SILENCIOS } from './presenca.ts';
import type {
  Conversa,
  ConversationState,
  DadosDaLoja,
  Decisao,
  Dito,
  HeardAudio,
  MensagemRecebida,
  MenuOption,
  MotivoDoSilencio,
  ReplyPlan,
  Vez,
} from './tipos.ts';

export interface OpcoesDoAtendente extends Partial<DadosDaLoja> {
  /** Whether orders are taken in the chat; asked at each use. */
  pedidos?: () => boolean;
  agora?: () => number;
}

const CERTEZA_DE_QUE_PEDE = 0.95;

/** Far more than the longest order. Somebody who pastes a book must not hold the counter up. */
const LETRAS_LIDAS = 4000;

/**
 * The automatic attendant: decides what the robot answers to each message and remembers what that needs. It sends
 * nothing, knows no network, and forgets everything with the program.
 */
export class Atendente {
  /** How the chat stands once an answer has left. */
  readonly #depois = new WeakMap<ReplyPlan, Decisao['depois']>();
  readonly #memoria: Memoria = { conversas: new Map(), envios: [] };
  readonly #pedidos: () => boolean;
  readonly #agora: () => number;
  #menu: { temCardapio: boolean; opcoes: readonly MenuOption[] } | null = null;
  #aVenda: readonly BotCatalogItem[] = [];
  #dados: DadosDaLoja = {
    ligado: false,
    nomeDaLoja: '',
    temPdv: true,
    cardapio: [],
    loja: null,
    catalogo: [],
    linkDaVitrine: '',
    boasVindas: '',
    linhaDoRobo: null,
    opcoesProprias: null,
    respostas: {},
  };

  constructor({ pedidos = () => true, agora = Date.now, ...dados }: OpcoesDoAtendente = {}) {
    this.#pedidos = pedidos;
    this.#agora = agora;
    this.configurar(dados);
  }

  get ligado(): boolean {
    return this.#dados.ligado;
  }
  get nomeDaLoja(): string {
    return this.#dados.nomeDaLoja;
  }
  get cardapio(): readonly MenuDish[] {
    return this.#dados.cardapio;
  }
  get loja(): ShopCapabilities | null {
    return this.#dados.loja;
  }
  get catalogo(): readonly BotCatalogItem[] {
    return this.#dados.catalogo;
  }
  /** The catalogue with today's dishes. */
  get aVenda(): readonly BotCatalogItem[] {
    return this.#aVenda;
  }
  get linkDaVitrine(): string {
    return this.#dados.linkDaVitrine;
  }
  get opcoes(): readonly MenuOption[] {
    // Orders open and close with the shop's AI key, which nobody tells of.
    const temCardapio = this.pedidos && this.#dados.cardapio.length > 0;
    if (this.#menu?.temCardapio !== temCardapio) {
      const { opcoesProprias, temPdv } = this.#dados;
      this.#menu = { temCardapio, opcoes: montarMenu(opcoesProprias, { temPdv, temCardapio }) };
    }
    return this.#menu.opcoes;
  }
  get pedidos(): boolean {
    return this.#pedidos();
  }

  /** Changes only what is given, from the next message on. No conversation forgets anything. */
  configurar(ajustes: Partial<DadosDaLoja>): void {
    const dados = { ...this.#dados, ...ajustes };
    // The search keeps the words of a list for as long as it is the same one.
    if (ajustes.catalogo || ajustes.cardapio) this.#aVenda = comOsPratos(dados.catalogo, dados.cardapio);
    this.#dados = { ...dados, respostas: limparRespostas(dados.respostas).respostas };
    this.#menu = null;
  }

  /** What a message does, before anything is made of it. */
  ouvir(telefone: string, texto: string): readonly Ato[] {
    return ouvir(this.#vez(telefone), texto.slice(0, LETRAS_LIDAS));
  }

  /** Decides and remembers at once, for whoever is sure to send the answer. */
  decidir(mensagem: MensagemRecebida): ReplyPlan {
    return this.#valerJa(mensagem, this.pensar(mensagem, null));
  }

  /** What the rules make of a message. Nothing of it counts before `valer`. */
  pensar(mensagem: MensagemRecebida, ouvido: HeardAudio | null): Decisao {
    const plano = this.decidirOAudio(mensagem, ouvido);
    return { plano, depois: this.#depois.get(plano) ?? this._estado(mensagem.telefone).conversa };
  }

  /** Their answer alone. `ouvido` is null when nobody could try to hear the message. */
  decidirOAudio(mensagem: MensagemRecebida, ouvido: HeardAudio | null): ReplyPlan {
    const { plano, depois } = this.#responder(mensagem, (vez, lida) =>
      ouvido ? decidirOAudio(vez, lida, ouvido) : decidir(vez, lida),
    );
    this.#depois.set(plano, depois);
    return plano;
  }

  /** What an AI reads in a message that the rules did not understand, done by them; null when that leads nowhere. */
  pensarPelaIA(
    mensagem: MensagemRecebida,
    leitura: AiReading,
    { naoAchei = [] }: { naoAchei?: readonly string[] } = {},
  ): Decisao | null {
    const vez = this.#vez(mensagem.telefone);
    const atos = atosDaIA(leitura, {
      atos: this.ouvir(mensagem.telefone, mensagem.texto),
      naoAchei,
      conhecidos: oQueConhece(vez.estado.conversa),
    });
    const decisao = atos && responder(vez, atos, mensagem);
    return !decisao || decisao.plano.naoEntendeu || decisao.plano.acao === 'nada' ? null : decisao;
  }

  /** An AI's own words, with the cart and its question below them. */
  falar(telefone: string, texto: string, sugeridos: readonly AiSuggestion[]): Decisao {
    return falar(this.#vez(telefone), texto, sugeridos);
  }

  /** What an AI needs to know of this chat beside its words. */
  contextoParaAIA(telefone: string): AiCartContext {
    const { pedido, assunto } = this._estado(telefone).conversa;
    return {
      carrinho: (pedido?.carrinho ?? []).map(({ nome, quantidade }) => ({ nome, quantidade })),
      mostrados: assunto.mostrados.map(({ nome }) => nome),
    };
  }

  /** The answer has left, or is kept back for the next one: this is how the chat stands now. */
  valer(telefone: string, { plano, depois }: Decisao, { leu = true } = {}): void {
    if (!telefone) return;
    const estado = this._estado(telefone);
    estado.conversa = leu ? depois : { ...depois, assunto: { ...depois.assunto, leu } };
    if (plano.acao === 'opcao' && plano.opcao.tipo === 'humano') {
      calar(estado, this.#agora());
      estado.reclamou = plano.opcao.texto.endsWith(SINTO_MUITO);
    }
  }

  /**
   * Something is said, also what the rules did not decide: by an AI, or about an order that is on its way. A reply that
   * fails to leave counts too: it must not be tried for ever.
   */
  contarResposta(telefone: string): void {
    contarResposta(this.#memoria, this._estado(telefone), this.#agora());
  }

  /** The order is in: what she asks for within the next hour can join it. */
  anotarPedidoFeito(telefone: string, pedido: PlacedOrder): void {
    const id = textoDe(pedido.id);
    const ultimoPedido = {
      id,
      numero: numeroDoPedido(pedido),
      em: this.#agora(),
      pix: quemVeOPix(pedido),
      pagou: false,
    };
    if (id) this.#mudar(telefone, { ultimoPedido });
  }

  /**
   * Her cart is open again, since the shop refused the order or the program has started anew. A refusal brings no
   * answers back: the way of delivery may be what was refused.
   */
  reabrirOPedido(telefone: string, carrinho: readonly CartLine[], dito: Dito = {}): void {
    const pedido = { ...pedidoNovo(this.#agora(), carrinho), aqui: true, ...dito };
    this.#mudar(telefone, { pedido: carrinho.length > 0 ? pedido : null });
  }

  /** The earlier order has left: what should have joined it becomes one of its own. */
  seguirComoPedidoNovo(telefone: string, carrinho: readonly CartLine[], dito: Dito = {}): ReplyPlan {
    const pedido = { ...pedidoNovo(this.#agora(), carrinho), junta: false, ...dito };
    const decisao = fechar(this.#vez(telefone), pedido, { comCarrinho: true });
    this.valer(telefone, decisao);
    return decisao.plano;
  }

  /** The shop's own words for a reply; null when it wrote none, or none that pass. */
  modeloDaResposta(chave: ChaveDaResposta): string | null {
    return modeloDaResposta(chave, this.#dados.respostas);
  }

  /** The shop's words for a reply to somebody; the robot's where the shop wrote none. */
  dizer(chave: ChaveDaResposta, aQuem: MensagemRecebida): string {
    return nasPalavrasDaLoja(this.#dados, chave, aQuem);
  }

  /** The shop wrote in this chat; `naTela` when that was surely a person. */
  lojaFalou(telefone: string, { naTela = false } = {}): void {
    if (!telefone) return;
    const [estado, agora] = [this._estado(telefone), this.#agora()];
    estado.lojaFalouEm = agora;
    if (naTela) estado.genteRespondeuEm = agora;
    pausado(estado, agora);
  }

  lojaEstaFalando(telefone: string): boolean {
    return lojaEstaFalando(this._estado(telefone), this.#agora());
  }

  /** An order is being put together in this chat. */
  montandoPedido(telefone: string): boolean {
    return estaMontando(this._estado(telefone).conversa.pedido);
  }

  podeFalarAgora(telefone: string): boolean {
    return dentroDoTeto(this.#memoria, this._estado(telefone), this.#agora());
  }

  /** The shop takes the robot out of one chat; gives the end of the pause. */
  pausar(telefone: string): number {
    if (!telefone) return 0;
    const fim = fimDaPausa(this.#agora());
    this._estado(telefone).pausadoAte = fim;
    return fim;
  }

  /** Gives a chat back to the robot, whatever kept it out. */
  retomar(telefone: string): void {
    if (!telefone) return;
    const livre = { pausadoAte: 0, silencioAte: 0, lojaFalouEm: 0, genteRespondeuEm: 0 };
    Object.assign(this._estado(telefone), livre);
  }

  presenca(telefone: string): RoboNaConversa {
    const estado = this._estado(telefone);
    return presenca(this.#memoria, { ligado: this.ligado, estado, agora: this.#agora() });
  }

  /** The end of the pause; 0 when there is none. */
  pausaDe(telefone: string): number {
    const fim = this.#memoria.conversas.get(telefone)?.pausadoAte ?? 0;
    return fim > this.#agora() ? fim : 0;
  }

  /** Asked for each message, it also pushes the end of the pause. */
  pausadoNaConversa(telefone: string, quando?: number): boolean {
    return this.pausaDe(telefone) > 0 && pausado(this._estado(telefone), this.#agora(), quando);
  }

  /** The maker's seller keeps `reservaDoVendedorEm` here. */
  _estado(telefone: string): ConversationState {
    const estado = estadoDe(this.#memoria, telefone, this.#agora());
    if (!this.pedidos && estado.conversa.pedido) estado.conversa = { ...estado.conversa, pedido: null };
    return estado;
  }

  #mudar(telefone: string, mudou: Partial<Conversa>): void {
    const estado = this._estado(telefone);
    estado.conversa = { ...estado.conversa, ...mudou };
  }

  #vez(telefone: string): Vez {
    return {
      ...this.#dados,
      aVenda: this.#aVenda,
      opcoes: this.opcoes,
      pedidos: this.pedidos,
      estado: this._estado(telefone),
      agora: this.#agora(),
    };
  }

  #responder(
    mensagem: MensagemRecebida,
    responder: (vez: Vez, mensagem: MensagemRecebida) => Decisao,
  ): Decisao {
    const { telefone, nome, minha, quando } = mensagem;
    const nada = (motivo: MotivoDoSilencio): Decisao => ({
      plano: { acao: 'nada', motivo },
      depois: telefone ? this._estado(telefone).conversa : conversaNova(),
    });
    if (!this.ligado) return nada('atendimento desligado');
    if (!telefone) return nada('sem telefone');
    if (minha) {
      this.lojaFalou(telefone);
      return nada('quem falou foi a loja');
    }
    const agora = this.#agora();
    if (mensagemVelha(quando, agora)) return nada('mensagem velha');

    const estado = this._estado(telefone);
    estado.nome = nome || estado.nome;
    pausado(estado, agora, quando);
    if (this.#pedeSemEsperar(estado, mensagem)) estado.silencioAte = 0;
    const motivo = SILENCIOS[this.presenca(telefone).faz];
    if (motivo) return nada(motivo);
    return responder(this.#vez(telefone), { ...mensagem, texto: mensagem.texto.slice(0, LETRAS_LIDAS) });
  }

  /**
   * "Tem gente aí?", and then "quero uma batata": nobody has come, and she is served. Whoever complained may mean what she
   * is owed.
   */
  #pedeSemEsperar(estado: ConversationState, { telefone, texto }: MensagemRecebida): boolean {
    const agora = this.#agora();
    const temCarrinho = (estado.conversa.pedido?.carrinho.length ?? 0) > 0;
    if (estado.silencioAte <= agora || lojaEstaFalando(estado, agora)) return false;
    if (estado.reclamou && !temCarrinho) return false;
    return this.ouvir(telefone, texto).some(
      ({ ato, coisas, certeza }) =>
        ato === 'quer' &&
        certeza >= CERTEZA_DE_QUE_PEDE &&
        coisas.some(({ termo, quantia }) => termo && (temCarrinho || quantia)),
    );
  }

  #valerJa({ telefone }: MensagemRecebida, decisao: Decisao): ReplyPlan {
    if (decisao.plano.acao !== 'nada') this.contarResposta(telefone);
    this.valer(telefone, decisao);
    return decisao.plano;
  }
}

/** Names that a message may only point at. */
const oQueConhece = ({ pedido, assunto }: Conversa): string[] =>
  [...(pedido?.carrinho ?? []), ...assunto.mostrados, ...assunto.entraram].map(({ nome }) =>
    simplificar(nome),
  );
