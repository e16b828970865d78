/** One chat as one phone has it: what its owner sees there, and all that a thumb can do in it. */
import { randomBytes } from 'node:crypto';
import type { proto } from 'baileys';
import type { Arquivos, TipoDeArquivo } from './arquivos.ts';
import {
  apagamento,
  type Conteudo,
  citando,
  deArquivo,
  deContato,
  deLugar,
  deTexto,
  edicao,
  type Lugar,
  lerConteudo,
  lerOrdem,
  type Ordem,
  queSome,
  reacao,
  type SobreOArquivo,
} from './conteudos.ts';
import type { Sinal } from './sinais.ts';

const AGUARDANDO = deTexto('Aguardando mensagem. Isso pode demorar um pouco.');

/** What the ticks under an own message say. */
export type Situacao = 'enviada' | 'entregue' | 'lida' | 'ouvida';
const SITUACOES: Situacao[] = ['enviada', 'entregue', 'lida', 'ouvida'];

export interface Mensagem extends Conteudo {
  id: string;
  /** Sent from this side of the chat. */
  minha: boolean;
  /** Milliseconds since the epoch. */
  quando: number;
  situacao: Situacao;
  minhaReacao: string;
  reacaoDoOutro: string;
  editada: boolean;
  apagada: boolean;
  /** As it travelled. */
  crua: proto.IMessage;
}

export interface Envio {
  id: string;
  quando: number;
  /** What WhatsApp's servers are told of the content, which they cannot read. */
  tipo: 'text' | 'media' | 'reaction';
  /** Set when an earlier message changes. */
  edicao?: '1' | '7';
}

interface AoMandar {
  /** The message that this one answers. */
  citando?: string;
  quando?: number;
}

export abstract class Conversa {
  /** Oldest first. */
  readonly mensagens: Mensagem[] = [];
  outroEsta: Sinal = 'parado';
  /** Messages written from now on disappear after a week, as the owner has chosen for this chat. */
  temporaria = false;
  readonly #arquivos: Arquivos;

  constructor(arquivos: Arquivos) {
    this.#arquivos = arquivos;
  }

  /** The other one's address, as this phone writes it into what it says about messages. */
  protected abstract readonly outro: string;
  protected abstract levar(crua: proto.IMessage, envio: Envio): Promise<void>;
  protected abstract confirmar(ids: string[], situacao: 'lida' | 'ouvida'): void;
  protected abstract sinalizar(sinal: Sinal): void;

  /** What came from the other side. */
  get recebidas(): Mensagem[] {
    return this.mensagens.filter(({ minha }) => !minha);
  }

  escrever = (texto: string, opcoes?: AoMandar) => this.mandar(deTexto(texto), opcoes);
  mandarLugar = (lugar: Lugar, opcoes?: AoMandar) => this.mandar(deLugar(lugar), opcoes);
  mandarContato = (nome: string, numero: string, opcoes?: AoMandar) =>
    this.mandar(deContato(nome, numero), opcoes);
  mandarFoto = (jpeg: Buffer, opcoes?: SobreOArquivo & AoMandar) => this.#mandarArquivo('foto', jpeg, opcoes);
  mandarVideo = (mp4: Buffer, opcoes?: SobreOArquivo & AoMandar) => this.#mandarArquivo('video', mp4, opcoes);
  mandarVoz = (ogg: Buffer, opcoes?: SobreOArquivo & AoMandar) => this.#mandarArquivo('voz', ogg, opcoes);
  mandarDocumento = (dados: Buffer, opcoes?: SobreOArquivo & AoMandar) =>
    this.#mandarArquivo('documento', dados, opcoes);

  /** Any content that WhatsApp knows, for what has no gesture of its own here. Answers the message's id. */
  async mandar(conteudo: proto.IMessage, { citando: citada, quando = Date.now() }: AoMandar = {}) {
    let crua = conteudo;
    if (citada) {
      const { minha, crua: quotedMessage } = this.#achar(citada);
      const participant = minha ? null : this.outro;
      crua = citando(crua, { stanzaId: citada, participant, quotedMessage });
    }
    if (this.temporaria) crua = queSome(crua);
    const tipo = lerConteudo(crua).tipo === 'texto' ? 'text' : 'media';
    return this.#enviar(crua, { tipo, quando });
  }

  reagir(id: string, emoji: string) {
    return this.#enviar(reacao(this.#chave(id), emoji), { tipo: 'reaction' });
  }
  editar(id: string, texto: string) {
    return this.#enviar(edicao(this.#chave(id), texto), { tipo: 'text', edicao: '1' });
  }
  /** For everybody. */
  apagar(id: string) {
    return this.#enviar(apagamento(this.#chave(id)), { tipo: 'text', edicao: '7' });
  }

  /** Opens the chat: all that came is read. */
  ler(): void {
    this.#marcar(this.recebidas, 'lida');
  }
  ouvir(id: string): void {
    this.#marcar([this.#achar(id)], 'ouvida');
  }
  digitar = () => this.sinalizar('digitando');
  gravar = () => this.sinalizar('gravando');
  parar = () => this.sinalizar('parado');

  abrirArquivo({ crua }: Mensagem): Promise<Buffer> {
    return this.#arquivos.abrir(crua);
  }

  /** A content takes its place here, whoever sent it: as a new message, or in the one that it is about. */
  registrar(crua: proto.IMessage, { id, quando, minha }: Pick<Mensagem, 'id' | 'quando' | 'minha'>): void {
    const ordem = lerOrdem(crua);
    const jaEsta = this.mensagens.find((uma) => uma.id === id);
    if (ordem) {
      this.#obedecer(ordem, minha);
    } else if (jaEsta?.crua === AGUARDANDO) {
      Object.assign(jaEsta, lerConteudo(crua), { crua });
    } else if (!jaEsta) {
      if (!minha) this.outroEsta = 'parado';
      this.mensagens.push({
        ...lerConteudo(crua),
        id,
        minha,
        quando,
        situacao: 'enviada',
        minhaReacao: '',
        reacaoDoOutro: '',
        editada: false,
        apagada: false,
        crua,
      });
    }
  }

  /** What came and does not open yet has its place all the same. */
  aguardar(mensagem: Pick<Mensagem, 'id' | 'quando'>): void {
    this.registrar(AGUARDANDO, { ...mensagem, minha: false });
  }

  /** A phone drops without a word what names the wrong side, and lets people change only what is theirs. */
  #obedecer({ acao, alvo: id, propria, texto }: Ordem, minha: boolean): void {
    const alvo = this.mensagens.find((uma) => uma.id === id && (uma.minha === minha) === propria);
    if (!alvo || alvo.apagada) return;
    if (acao === 'reagir') alvo[minha ? 'minhaReacao' : 'reacaoDoOutro'] = texto;
    else if (propria)
      Object.assign(alvo, acao === 'editar' ? { texto, editada: true } : { texto, apagada: true });
  }

  /** A receipt for own messages; it never lowers what a former one said. */
  confirmada(ids: readonly string[], situacao: Situacao): void {
    for (const mensagem of this.mensagens.filter(({ id, minha }) => minha && ids.includes(id))) {
      if (depois(situacao, mensagem.situacao)) mensagem.situacao = situacao;
    }
  }

  async #mandarArquivo(tipo: TipoDeArquivo, dados: Buffer, opcoes: SobreOArquivo & AoMandar = {}) {
    return this.mandar(deArquivo(tipo, await this.#arquivos.guardar(dados, tipo), opcoes), opcoes);
  }

  async #enviar(crua: proto.IMessage, envio: Omit<Envio, 'id' | 'quando'> & { quando?: number }) {
    const id = novoId();
    const completo = { quando: Date.now(), ...envio, id };
    this.registrar(crua, { ...completo, minha: true });
    await this.levar(crua, completo);
    return id;
  }

  #marcar(mensagens: Mensagem[], situacao: 'lida' | 'ouvida'): void {
    const novas = mensagens.filter((uma) => depois(situacao, uma.situacao));
    for (const uma of novas) uma.situacao = situacao;
    if (novas.length) {
      this.confirmar(
        novas.map(({ id }) => id),
        situacao,
      );
    }
  }

  #achar(id: string): Mensagem {
    const achada = this.mensagens.find((uma) => uma.id === id);
    if (!achada) throw new Error(`no message ${id} in this chat`);
    return achada;
  }

  #chave(id: string): proto.IMessageKey {
    return { remoteJid: this.outro, fromMe: this.#achar(id).minha, id };
  }
}

const depois = (nova: Situacao, velha: Situacao) => SITUACOES.indexOf(nova) > SITUACOES.indexOf(velha);

/** As phones make them. */
export const novoId = () => `3A${randomBytes(9).toString('hex').toUpperCase()}`;
