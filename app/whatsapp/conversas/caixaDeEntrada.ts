import { comDdi, ehChaveDeLid } from '../../base/telefones.ts';
import { jidDaChave, telefoneDoJid } from './enderecos.ts';
import { MarcasDeExclusao } from './exclusoes.ts';
import { formaGuardada, lerAnotadas, lerGuardadas } from './guardadas.ts';
import { Lembranca } from './lembranca.ts';
import { apagarParaTodos, atender, porReacao, recusar, subirRecibo, trocarTexto } from './mudancas.ts';
import type { Conversation, InboxMessage, SavedConversation, Telefone } from './tipos.ts';

export const MAXIMO_FIXADAS = 3;
const MENSAGENS_POR_CONVERSA = 50;
const IDS_LEMBRADOS = 5000;

export interface OpcoesDaCaixa {
  quantasGuardar?: number;
  /** Deletion marks of earlier runs, as `listaDeApagadas` gave them. */
  apagadas?: unknown;
  /** Conversations of earlier runs, as `paraGuardar` gave them. */
  conversas?: unknown;
  /** Messages that came after those conversations were saved. */
  anotadas?: unknown;
  /** Whether a message's file is still on this computer. */
  temMidia?: ((id: string) => boolean) | undefined;
  agora?: () => number;
}

/** Each mark changes only when it is exactly true or false. */
export interface Ajustes {
  fixada?: boolean;
  arquivada?: boolean;
  favorita?: boolean;
  /** False when somebody of the shop has seen to her; true when the robot leaves her to them. */
  esperaGente?: boolean;
}

/**
 * The shop's WhatsApp inbox: one conversation for each person, in memory. Every operation takes the phone in any
 * form, or a hidden-address key, and hands out the live conversation; null means that nothing changed or was found.
 */
export class CaixaDeEntrada {
  readonly #conversas = new Map<string, Conversation>();
  /** Hidden-address key, or a phone as people dial it → phone key of the same person. */
  readonly #apelidos = new Map<string, string>();
  readonly #apagadasParaMim = new Lembranca<true>(IDS_LEMBRADOS);
  /** Messages that made room for newer ones. WhatsApp may deliver one again, and that is no news. */
  readonly #jaSairam = new Lembranca<true>(IDS_LEMBRADOS);
  /** What overtook its message: WhatsApp may confirm or refuse a send before the send has ended here. */
  readonly #adiantadas = new Lembranca<Mudanca[]>(IDS_LEMBRADOS);
  readonly #exclusoes: MarcasDeExclusao;
  readonly #quantasGuardar: number;
  readonly #agora: () => number;
  #ultimaFixada = 0;

  constructor({
    quantasGuardar = MENSAGENS_POR_CONVERSA,
    apagadas,
    conversas,
    anotadas,
    temMidia = () => false,
    agora = Date.now,
  }: OpcoesDaCaixa = {}) {
    this.#quantasGuardar = quantasGuardar;
    this.#agora = agora;
    // The marks come first: a conversation the shop deleted must not come back through the file.
    this.#exclusoes = new MarcasDeExclusao(apagadas);
    const leitura = { agora: agora(), quantasGuardar, exclusoes: this.#exclusoes, temMidia };
    for (const conversa of lerGuardadas(conversas, leitura)) {
      this.#conversas.set(conversa.telefone, conversa);
      // Receipts and deletions may go on naming the address under which the person was first seen.
      for (const lid of enderecosEscondidos(conversa)) this.#apelidos.set(lid, conversa.telefone);
    }
    for (const mensagem of lerAnotadas(anotadas, temMidia)) {
      if (!this.registrar(mensagem, { aoVivo: true })) this.#copiarMarcas(mensagem);
    }
  }

  paraGuardar(): SavedConversation[] {
    return formaGuardada(this.lista(), this.#agora());
  }

  chaveDaConversa(telefone: Telefone): string | null {
    const chave = comDdi(telefone);
    return chave && (this.#apelidos.get(chave) ?? chave);
  }

  /**
   * Files a message. Null means that it is not news: a repeat, or history that stays out. `aoVivo` says that it is
   * new right now, sent by the shop or delivered by WhatsApp, after a time offline too. Such a message becomes the
   * last line whatever its time says: this computer's clock may run wrong.
   */
  registrar(mensagem: InboxMessage | null, { aoVivo = false } = {}): Conversation | null {
    const chave = this.chaveDaConversa(mensagem?.telefone);
    if (!mensagem || !chave) return null;
    if (mensagem.lid && !ehChaveDeLid(chave)) this.fundir(mensagem.lid, chave);

    const { id, quando, minha, nome, jid } = mensagem;
    const existente = this.#conversas.get(chave);
    if (id && (this.#apagadasParaMim.tem(id) || this.#jaSairam.tem(id))) return null;
    if (id && existente?.mensagens.some((m) => m.id === id)) return null;
    if (aoVivo ? !minha && this.#foiEntregueDeNovo(existente, quando) : this.#eVelha(chave, quando))
      return null;

    this.#exclusoes.esquecer(chave);
    const conversa = existente ?? this.#abrir(chave, jid);
    this.#guardar(conversa, { ...mensagem, telefone: chave }, aoVivo);
    if (!minha) {
      conversa.nome = nome || conversa.nome;
      conversa.jid = jid || conversa.jid;
      conversa.naoLidas += 1;
      if (aoVivo || quando > conversa.arquivadaEm) conversa.arquivada = false;
    }
    return conversa;
  }

  marcar(telefone: Telefone, ajustes?: Ajustes | null): { conversa: Conversation } | { erro: string } {
    const conversa = this.conversa(telefone);
    if (!conversa) return { erro: 'não achei essa conversa' };
    const { fixada, arquivada, favorita, esperaGente } = ajustes ?? {};

    if (fixada === true && !conversa.fixada) {
      if (conversa.arquivada && arquivada !== false) {
        return { erro: 'tire a conversa do arquivo antes de fixar' };
      }
      const fixadas = [...this.#conversas.values()].map((c) => c.fixada).filter(Boolean);
      if (fixadas.length >= MAXIMO_FIXADAS) {
        return { erro: `só dá para fixar ${MAXIMO_FIXADAS} conversas — solte uma antes` };
      }
      this.#ultimaFixada = Math.max(this.#ultimaFixada, ...fixadas) + 1;
      conversa.fixada = this.#ultimaFixada;
    }
    if (fixada === false) conversa.fixada = 0;
    if (arquivada === true) {
      conversa.arquivada = true;
      conversa.arquivadaEm = this.#agora();
      conversa.fixada = 0;
    }
    if (arquivada === false) conversa.arquivada = false;
    if (typeof favorita === 'boolean') conversa.favorita = favorita;
    if (esperaGente === true) conversa.esperaGenteDesde ||= this.#agora();
    // What is put away is dealt with.
    if (esperaGente === false || arquivada === true) conversa.esperaGenteDesde = 0;
    return { conversa };
  }

  marcarLida(telefone: Telefone): Conversation | null {
    const conversa = this.conversa(telefone);
    if (conversa) conversa.naoLidas = 0;
    return conversa;
  }

  /** Deleted for everyone: the line stays in its place and loses its content. */
  marcarApagada(telefone: Telefone, id: string | null): Conversation | null {
    return this.#mudar(telefone, id, apagarParaTodos);
  }

  marcarRecibo(telefone: Telefone, id: string | null, estado: unknown): Conversation | null {
    return this.#mudarQuandoVier(telefone, id, (mensagem) => subirRecibo(mensagem, estado));
  }

  /** WhatsApp took the shop's message and then refused it. */
  marcarRecusada(telefone: Telefone, id: string | null): Conversation | null {
    return this.#mudarQuandoVier(telefone, id, recusar);
  }

  marcarAtendida(telefone: Telefone, id: string | null): Conversation | null {
    return this.#mudar(telefone, id, atender);
  }

  reagir(telefone: Telefone, id: string | null, deQuem: string, emoji?: string | null): Conversation | null {
    const lado = deQuem === 'loja' ? 'loja' : 'cliente';
    return this.#mudar(telefone, id, (mensagem) => porReacao(mensagem, lado, emoji ?? ''));
  }

  /** Deleted on this computer only; the id is remembered so that history does not bring the message back. */
  apagarParaMim(telefone: Telefone, id: string | null): Conversation | null {
    const conversa = this.conversa(telefone);
    const posicao = id ? (conversa?.mensagens.findIndex((m) => m.id === id) ?? -1) : -1;
    if (!conversa || !id || posicao < 0) return null;
    conversa.mensagens.splice(posicao, 1);

    this.#apagadasParaMim.anotar(id, true);
    return conversa;
  }

  editar(telefone: Telefone, id: string | null, texto?: string | null): Conversation | null {
    return this.#mudar(telefone, id, (mensagem) => trocarTexto(mensagem, texto ?? ''));
  }

  apagarConversa(telefone: Telefone): { telefone: string; apagadaEm: number } | null {
    const conversa = this.conversa(telefone);
    if (!conversa) return null;
    this.#conversas.delete(conversa.telefone);
    this.#lembrarDasQueSairam(conversa.mensagens);
    // WhatsApp's clock may be ahead of this computer's, and then its last message lies after now.
    const apagadaEm = Math.max(this.#agora(), conversa.mensagens.at(-1)?.quando ?? 0);
    this.#exclusoes.anotar(conversa.telefone, apagadaEm);
    return { telefone: conversa.telefone, apagadaEm };
  }

  /**
   * The deletion marks, for the next start. Save them along with the conversations, not only after a deletion: a
   * customer who writes again lifts the mark. A mark that a merge brought onto a living conversation stays out,
   * since the next start would take that conversation for the deleted one.
   */
  listaDeApagadas(): Record<string, number> {
    return Object.fromEntries(this.#exclusoes.lista().filter(([chave]) => !this.#conversas.has(chave)));
  }

  /** The person behind a hidden address is known: from now on both keys lead to the phone's conversation. */
  fundir(chaveLid: Telefone, telefone: Telefone): Conversation | null {
    const chave = comDdi(telefone);
    if (!chaveLid || !ehChaveDeLid(chaveLid) || !chave || ehChaveDeLid(chave)) return null;
    this.#apelidos.set(chaveLid, chave);
    this.#exclusoes.mover(chaveLid, chave);

    const doTelefone = this.conversa(chave);
    const escondida = this.#conversas.get(chaveLid);
    if (!escondida) return doTelefone;
    this.#conversas.delete(chaveLid);
    for (const mensagem of escondida.mensagens) mensagem.telefone = chave;
    if (!doTelefone) {
      escondida.telefone = chave;
      this.#conversas.set(chave, escondida);
      return escondida;
    }

    const ids = new Set(doTelefone.mensagens.map((m) => m.id));
    const novas = escondida.mensagens.filter(({ id }) => !id || !ids.has(id));
    doTelefone.mensagens = [...doTelefone.mensagens, ...novas].sort(porTempo).slice(-this.#quantasGuardar);
    doTelefone.naoLidas += escondida.naoLidas;
    doTelefone.nome ||= escondida.nome;
    doTelefone.jid = escondida.jid || doTelefone.jid;
    doTelefone.favorita ||= escondida.favorita;
    doTelefone.esperaGenteDesde ||= escondida.esperaGenteDesde;
    doTelefone.fixada = Math.max(doTelefone.fixada, escondida.fixada);
    doTelefone.arquivada &&= escondida.arquivada;
    return doTelefone;
  }

  /**
   * WhatsApp has told the address of a phone, and it is that of another number: old accounts lack the ninth digit that
   * people dial. Answers the key under which the person's conversation is, or will be when she writes.
   */
  apelidar(chave: string, jid: string): string {
    const verdadeira = telefoneDoJid(jid);
    if (!verdadeira || ehChaveDeLid(verdadeira) || this.#conversas.has(chave)) return chave;
    this.#apelidos.set(chave, verdadeira);
    return verdadeira;
  }

  /** Pinned first, then whoever spoke last. */
  lista(): Conversation[] {
    return [...this.#conversas.values()].sort(
      (a, b) => b.fixada - a.fixada || (b.mensagens.at(-1)?.quando ?? 0) - (a.mensagens.at(-1)?.quando ?? 0),
    );
  }

  conversa(telefone: Telefone): Conversation | null {
    return this.#conversas.get(this.chaveDaConversa(telefone) ?? '') ?? null;
  }

  /**
   * The address the person really used; one rebuilt from the phone may reach nobody, without any error. Empty
   * when there is none.
   */
  jidPara(telefone: Telefone): string {
    return this.conversa(telefone)?.jid || jidDaChave(this.chaveDaConversa(telefone) ?? '');
  }

  /** The shop answers only people who wrote to it. */
  podeResponder(telefone: Telefone): boolean {
    return this.conversa(telefone)?.mensagens.some(({ minha }) => !minha) ?? false;
  }

  /** A message is noted once more when WhatsApp has answered for it, or the robot is done with it. */
  #copiarMarcas({ telefone, id, recibo, recusada, atendida }: InboxMessage): void {
    if (atendida) this.marcarAtendida(telefone, id);
    if (recibo) this.marcarRecibo(telefone, id, recibo);
    if (recusada) this.marcarRecusada(telefone, id);
  }

  #abrir(telefone: string, jid: string | null = null): Conversation {
    const conversa = {
      telefone,
      jid,
      nome: null,
      mensagens: [],
      naoLidas: 0,
      fixada: 0,
      arquivada: false,
      arquivadaEm: 0,
      favorita: false,
      esperaGenteDesde: 0,
    };
    this.#conversas.set(telefone, conversa);
    return conversa;
  }

  /** History that the shop deleted here, or older than a conversation that is full. */
  #eVelha(chave: string, quando: number): boolean {
    const maisVelha = this.#conversas.get(chave)?.mensagens.at(-this.#quantasGuardar);
    return this.#exclusoes.segura(chave, quando) || (maisVelha !== undefined && quando < maisVelha.quando);
  }

  /**
   * Delivered once more after a restart, when the ids of what has left are forgotten. The times of customers' messages
   * are WhatsApp's own, and only they can be compared.
   */
  #foiEntregueDeNovo(conversa: Conversation | undefined, quando: number): boolean {
    if (!conversa || conversa.mensagens.length < this.#quantasGuardar) return false;
    const maisVelhaDela = conversa.mensagens.find(({ minha }) => !minha);
    return maisVelhaDela !== undefined && quando < maisVelhaDela.quando;
  }

  #guardar({ mensagens }: Conversation, nova: InboxMessage, aoVivo: boolean): void {
    const lugar = aoVivo ? mensagens.length : mensagens.findLastIndex((m) => m.quando <= nova.quando) + 1;
    mensagens.splice(lugar, 0, nova);
    if (mensagens.length > this.#quantasGuardar) this.#lembrarDasQueSairam(mensagens.splice(0, 1));
    if (nova.id) for (const mudar of this.#adiantadas.tirar(nova.id) ?? []) mudar(nova);
  }

  #lembrarDasQueSairam(mensagens: readonly InboxMessage[]): void {
    for (const { id } of mensagens) if (id) this.#jaSairam.anotar(id, true);
  }

  #mudar(telefone: Telefone, id: string | null, mudanca: Mudanca): Conversation | null {
    const conversa = this.conversa(telefone);
    const mensagem = id ? conversa?.mensagens.find((m) => m.id === id) : undefined;
    return mensagem && mudanca(mensagem) ? conversa : null;
  }

  #mudarQuandoVier(telefone: Telefone, id: string | null, mudanca: Mudanca): Conversation | null {
    if (id && !this.conversa(telefone)?.mensagens.some((m) => m.id === id)) {
      this.#adiantadas.anotar(id, [...(this.#adiantadas.tirar(id) ?? []), mudanca]);
    }
    return this.#mudar(telefone, id, mudanca);
  }
}

/** Answers whether it applied. */
type Mudanca = (mensagem: InboxMessage) => boolean;

function porTempo(a: InboxMessage, b: InboxMessage): number {
  return a.quando - b.quando;
}

/** The hidden addresses that this person has used. */
function enderecosEscondidos({ jid, mensagens }: Conversation): string[] {
  const chaves = [telefoneDoJid(jid), ...mensagens.map(({ lid }) => lid)];
  return chaves.flatMap((chave) => (chave && ehChaveDeLid(chave) ? chave : []));
}
