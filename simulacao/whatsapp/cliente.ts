/** Somebody with a phone who talks with the shop. */
import { encodeBigEndian, type proto } from 'baileys';
import type { Aparelho } from './aparelho.ts';
import { apagamento, deArquivo, deTexto, queSome } from './conteudos.ts';
import { Conversa, type Envio, novoId, type Situacao } from './conversa.ts';
import type { Correio } from './correio.ts';
import { no, segundos } from './nos.ts';
import { escreverSinal, type Sinal } from './sinais.ts';
import type { Telefone } from './telefone.ts';

/**
 * What the shop sees of a customer's number. Behind a hidden address the number usually comes along, in small
 * print; a secret one never does.
 */
export type Privacidade = 'aberto' | 'oculto' | 'secreto';

/** A status post, seen by the contacts for a day. */
interface Publicacao {
  id: string;
  /** Somebody of the shop has opened it. */
  vista: boolean;
}

/** A group that the shop takes part in. */
export interface Grupo {
  /** Its address. */
  id: string;
  nome: string;
  participantes: readonly Cliente[];
  /** Milliseconds since the epoch. */
  desde: number;
  /** What is written there disappears after a while, as its administrator has chosen. */
  temporaria: boolean;
}

const PUBLICACOES = 'status@broadcast';

export class Cliente extends Conversa {
  readonly telefone: Telefone;
  readonly publicacoes: Publicacao[] = [];
  privacidade: Privacidade;
  /** The profile picture shows only to her own contacts, and the shop is none. */
  fotoSoParaContatos = false;
  readonly #correio: Correio;

  constructor(telefone: Telefone, correio: Correio, privacidade: Privacidade) {
    super(correio.arquivos);
    this.telefone = telefone;
    this.privacidade = privacidade;
    this.#correio = correio;
  }

  get nome(): string {
    return this.telefone.nome;
  }
  /** Under which the shop finds her. */
  get endereco(): string {
    return this.privacidade === 'aberto' ? this.telefone.pn : this.telefone.lid;
  }
  protected get outro(): string {
    return this.privacidade === 'aberto' ? this.#correio.loja.telefone.pn : this.#correio.loja.telefone.lid;
  }

  /** Far away, or with an empty battery. */
  desligar = () => this.telefone.desligar();
  ligar = () => this.telefone.ligar();

  /** A message of the shop arrives on her phone. */
  chegou(crua: proto.IMessage, { id, quando }: { id: string; quando: number }): void {
    this.registrar(crua, { id, quando, minha: false });
    this.#correio.confirmarALoja(this, [id], 'entregue');
  }

  /** Her phone cannot open it and asks the device for it once more. */
  pedirDeNovo(id: string, de: Aparelho): void {
    const quando = segundos(Date.now());
    de.entregar(
      no('receipt', { from: this.endereco, id, type: 'retry', t: quando }, [
        no('retry', { count: 1, id, t: quando, v: 1 }),
        no('registration', {}, encodeBigEndian(this.telefone.cifra.registro)),
      ]),
    );
  }

  publicar = (texto: string) => this.#publicar(deTexto(texto));
  publicarFoto = async (jpeg: Buffer, legenda = '') =>
    this.#publicar(deArquivo('foto', await this.#correio.arquivos.guardar(jpeg, 'foto'), { legenda }));
  tirarPublicacao = (id: string) =>
    this.#publicar(apagamento({ remoteJid: PUBLICACOES, fromMe: true, id, participant: this.endereco }));

  escreverNoGrupo = ({ id, temporaria }: Grupo, conversation: string) =>
    this.#emPublico(id, temporaria ? queSome({ conversation }) : { conversation });

  override confirmada(ids: readonly string[], situacao: Situacao): void {
    super.confirmada(ids, situacao);
    for (const publicacao of this.publicacoes) {
      if (situacao !== 'entregue' && ids.includes(publicacao.id)) publicacao.vista = true;
    }
  }

  protected async levar(crua: proto.IMessage, { id, quando, tipo, edicao }: Envio): Promise<void> {
    if (!this.telefone.ligado) throw new Error(`${this.nome}'s phone is off`);
    await this.#correio.loja.telefone.quandoLigado(() => {
      this.#correio.loja.com(this).registrar(crua, { id, quando, minha: false });
      this.confirmada([id], 'entregue');
    });
    const { pn, lid, nome } = this.telefone;
    const oOutro = {
      aberto: { sender_lid: lid },
      oculto: { addressing_mode: 'lid', sender_pn: pn },
      secreto: { addressing_mode: 'lid' },
    }[this.privacidade];
    await this.#correio.paraOsAparelhos(this.telefone, crua, {
      from: this.endereco,
      ...oOutro,
      id,
      type: tipo,
      edit: edicao,
      notify: nome,
      t: segundos(quando),
    });
  }

  protected confirmar(ids: string[], situacao: 'lida' | 'ouvida'): void {
    this.#correio.confirmarALoja(this, ids, situacao);
  }

  protected sinalizar(sinal: Sinal): void {
    this.#correio.loja.com(this).outroEsta = sinal;
    this.#correio.avisarAparelhos(no('chatstate', { from: this.endereco }, [escreverSinal(sinal)]));
  }

  async #publicar(crua: proto.IMessage): Promise<string> {
    const id = await this.#emPublico(PUBLICACOES, crua);
    if (!crua.protocolMessage) this.publicacoes.push({ id, vista: false });
    return id;
  }

  async #emPublico(onde: string, crua: proto.IMessage): Promise<string> {
    const id = novoId();
    const { pn, lid, nome } = this.telefone;
    const oOutro = this.privacidade === 'aberto' ? { participant_lid: lid } : { participant_pn: pn };
    await this.#correio.paraOsAparelhos(this.telefone, crua, {
      from: onde,
      participant: this.endereco,
      ...oOutro,
      id,
      type: 'text',
      notify: nome,
      t: segundos(Date.now()),
    });
    return id;
  }
}
