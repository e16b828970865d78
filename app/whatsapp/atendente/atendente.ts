import type { RoboNaConversa } from '../../paginas/whatsapp/contrato/atendimento.ts';
import { type ChaveDaResposta, limparRespostas, modeloDaResposta } from '../pedido/respostas.ts';
import type { CartLine, MenuDish, PlacedOrder, ShopCapabilities } from '../pedido/tipos.ts';
import type { BotCatalogItem } from '../produtos/tipos.ts';
import { decidirOAudio } from './audio.ts';
import { decidir } from './decidir.ts';
import { type Dito, lembrarDoPedidoFeito, reabrirOPedido, seguirComoPedidoNovo } from './depoisDoPedido.ts';
import { dizer } from './frasesDaLoja.ts';
import { acaoDaIA } from './ia/acaoDaIA.ts';
import { anotarSugeridos, sugestaoNaFrase } from './ia/sugestao.ts';
import type { AiCartContext, AiReading, AiSuggestion } from './ia/tipos.ts';
import {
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
import { comOsPratos } from './pratos.ts';
import { presenca, SILENCIOS } from './presenca.ts';
import type {
  ConversationState,
  DadosDaLoja,
  HeardAudio,
  MensagemRecebida,
  MenuOption,
  ReplyPlan,
  Vez,
} from './tipos.ts';

export interface OpcoesDoAtendente extends Partial<DadosDaLoja> {
  /** Whether orders are taken in the chat; asked at each use. */
  pedidos?: () => boolean;
  /** Whether the AI can be asked now. */
  comIA?: () => boolean;
  agora?: () => number;
}

/** Far more than the longest order. Somebody who pastes a book must not hold the counter up. */
const LETRAS_LIDAS = 4000;

/**
 * The automatic attendant: decides what the robot answers to each message and remembers what that needs. It sends
 * nothing, knows no network, and forgets everything with the program.
 */
export class Atendente {
  readonly #memoria: Memoria = { conversas: new Map(), envios: [] };
  readonly #pedidos: () => boolean;
  readonly #comIA: () => boolean;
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

  constructor({
    pedidos = () => true,
    comIA = () => false,
    agora = Date.now,
    ...dados
  }: OpcoesDoAtendente = {}) {
    this.#pedidos = pedidos;
    this.#comIA = comIA;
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

  decidir(mensagem: MensagemRecebida): ReplyPlan {
    return this.#responder(mensagem, decidir);
  }

  /** `ouvido` is null when nobody could try to hear the message. */
  decidirOAudio(mensagem: MensagemRecebida, ouvido: HeardAudio | null): ReplyPlan {
    if (!ouvido) return this.decidir(mensagem);
    return this.#responder(mensagem, (vez, lida) => decidirOAudio(vez, lida, ouvido));
  }

  anotarPedidoFeito(telefone: string, pedido: PlacedOrder): void {
    lembrarDoPedidoFeito(this.#vez(telefone), pedido);
  }

  reabrirOPedido(telefone: string, carrinho: readonly CartLine[], dito?: Dito): void {
    reabrirOPedido(this.#vez(telefone), carrinho, dito);
  }

  seguirComoPedidoNovo(telefone: string, carrinho: readonly CartLine[]): ReplyPlan {
    return seguirComoPedidoNovo(this.#vez(telefone), carrinho);
  }

  /** What an AI needs to know of this chat beside its words. */
  contextoParaAIA(telefone: string): AiCartContext {
    const { pedido, mostrados } = this._estado(telefone);
    return {
      carrinho: (pedido?.carrinho ?? []).map(({ nome, quantidade }) => ({ nome, quantidade })),
      mostrados: mostrados.produtos.map(({ nome }) => nome),
    };
  }

  /** Null when nothing of the reading is for the robot to do; then the plan of its rules stands. */
  acaoDaIA(telefone: string, leitura: AiReading, planoDoRobo: ReplyPlan, texto: string): ReplyPlan | null {
    return acaoDaIA(this.#memoria, this.#vez(telefone), leitura, planoDoRobo, texto.slice(0, LETRAS_LIDAS));
  }

  anotarSugeridos(telefone: string, itens: readonly AiSuggestion[]): void {
    anotarSugeridos(this._estado(telefone), itens, this.#agora());
  }

  aceitaASugestao(telefone: string, texto: string): boolean {
    return sugestaoNaFrase(this._estado(telefone), texto, this.#agora()).length > 0;
  }

  /** An AI spoke in the place of this plan: she has been answered, and has never seen its numbers. */
  esquecerOQueNaoSaiu(telefone: string, plano: ReplyPlan): void {
    const estado = this._estado(telefone);
    if (plano.acao === 'menu') estado.menu = { em: this.#agora(), opcoes: [] };
    if (plano.acao === 'produto' && estado.oferta && estado.oferta.opcoes.length > 1) {
      estado.oferta = { ...estado.oferta, semNumeros: true };
    }
  }

  /** Something was said that the rules did not decide: by an AI, or about an order that is on its way. It counts too. */
  anotarFalaDaIA(telefone: string): void {
    contarResposta(this.#memoria, this._estado(telefone), this.#agora());
  }

  /** The shop's own words for a reply; null when it wrote none, or none that pass. */
  modeloDaResposta(chave: ChaveDaResposta): string | null {
    return modeloDaResposta(chave, this.#dados.respostas);
  }

  /** The shop's words for a reply to somebody; the robot's where the shop wrote none. */
  dizer(chave: ChaveDaResposta, aQuem: MensagemRecebida): string {
    return dizer(this.#dados, chave, aQuem);
  }

  /** The shop wrote in this chat; `porGente` when that was surely a person. */
  lojaFalou(telefone: string, { porGente = false } = {}): void {
    if (!telefone) return;
    const { estado, agora } = this.#vez(telefone);
    estado.lojaFalouEm = agora;
    if (porGente) estado.genteRespondeuEm = agora;
    pausado(estado, agora);
  }

  lojaEstaFalando(telefone: string): boolean {
    return lojaEstaFalando(this._estado(telefone), this.#agora());
  }

  /** An order is being put together in this chat. */
  montandoPedido(telefone: string): boolean {
    return this._estado(telefone).pedido !== null;
  }

  podeFalarAgora(telefone: string): boolean {
    return dentroDoTeto(this.#memoria, this._estado(telefone), this.#agora());
  }

  /** The shop takes the robot out of one chat; gives the end of the pause. */
  pausar(telefone: string): number {
    if (!telefone) return 0;
    const { estado, agora } = this.#vez(telefone);
    estado.pausadoAte = fimDaPausa(agora);
    return estado.pausadoAte;
  }

  /** Gives a chat back to the robot, whatever kept it out. */
  retomar(telefone: string): void {
    if (!telefone) return;
    const livre = { pausadoAte: 0, silencioAte: 0, lojaFalouEm: 0, genteRespondeuEm: 0 };
    Object.assign(this._estado(telefone), livre);
  }

  presenca(telefone: string): RoboNaConversa {
    return presenca(this.#memoria, this.#vez(telefone));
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

  /** The connection keeps `reservaDoVendedorEm` here. */
  _estado(telefone: string): ConversationState {
    return this.#vez(telefone).estado;
  }

  #vez(telefone: string): Vez {
    const agora = this.#agora();
    const { pedidos } = this;
    const estado = estadoDe(this.#memoria, telefone, agora);
    if (!pedidos) estado.pedido = null;
    return {
      ...this.#dados,
      aVenda: this.#aVenda,
      opcoes: this.opcoes,
      pedidos,
      comIA: this.#comIA(),
      estado,
      agora,
    };
  }

  #responder(
    mensagem: MensagemRecebida,
    responder: (vez: Vez, mensagem: MensagemRecebida) => ReplyPlan,
  ): ReplyPlan {
    const { telefone, nome, minha, quando } = mensagem;
    if (!this.ligado) return { acao: 'nada', motivo: 'atendimento desligado' };
    if (!telefone) return { acao: 'nada', motivo: 'sem telefone' };
    if (minha) {
      this.lojaFalou(telefone);
      return { acao: 'nada', motivo: 'quem falou foi a loja' };
    }
    if (mensagemVelha(quando, this.#agora())) return { acao: 'nada', motivo: 'mensagem velha' };

    const vez = this.#vez(telefone);
    vez.estado.nome = nome || vez.estado.nome;
    pausado(vez.estado, vez.agora, quando);
    const motivo = SILENCIOS[presenca(this.#memoria, vez).faz];
    if (motivo) return { acao: 'nada', motivo };
    const plano = responder(vez, { ...mensagem, texto: mensagem.texto.slice(0, LETRAS_LIDAS) });
    const { estado, agora } = vez;
    if (plano.acao !== 'nada') contarResposta(this.#memoria, estado, agora);
    if (estado.pedido && (plano.acao === 'pedido' || plano.acao === 'cardapio')) estado.pedido.desde = agora;
    return plano;
  }
}
