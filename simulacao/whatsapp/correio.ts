/**
 * WhatsApp's post office: carries what is said between the customers' phones, the shop's own phone and the devices
 * that are linked to the shop's account. Phones hand each other what they say; only the linked devices are real
 * clients, so towards them everything is encrypted as it is in earnest.
 */
import { jidDecode, type proto } from 'baileys';
import type { Aparelho } from './aparelho.ts';
import { Arquivos } from './arquivos.ts';
import type { Cliente, Grupo } from './cliente.ts';
import type { Situacao } from './conversa.ts';
import { Loja } from './loja.ts';
import { exigirFilho, filho, filhos, type No, no, segundos, todosDe } from './nos.ts';
import type { Pareamento } from './pareamento.ts';
import { lerSinal } from './sinais.ts';
import { mesmoNumero, type Telefone } from './telefone.ts';

type Atributos = Record<string, string | number | undefined>;

/** What a receipt's type says; without a type the message has only arrived. */
const SITUACOES: Record<string, Situacao> = { read: 'lida', played: 'ouvida' };
const TIPOS: Partial<Record<Situacao, string>> = { lida: 'read', ouvida: 'played' };

export class Correio {
  readonly arquivos = new Arquivos();
  readonly clientes: Cliente[] = [];
  readonly grupos: Grupo[] = [];
  /** The shop's linked devices, by number. */
  readonly aparelhos = new Map<number, Aparelho>();
  /** Answers the error with which a message is refused, if it is. */
  recusar: (cliente: Cliente | undefined) => string | undefined = () => undefined;
  readonly loja: Loja;

  constructor(telefoneDaLoja: Telefone, pareamento: Pareamento) {
    this.loja = new Loja(telefoneDaLoja, this, pareamento);
  }

  /** Whoever has this address, written in any of WhatsApp's ways. */
  achar(endereco: string | undefined): Cliente | undefined {
    return this.clientes.find(({ telefone }) => temOEndereco(telefone, endereco));
  }

  /** Encrypted for each of the shop's devices, and kept until they confirm it. */
  paraOsAparelhos(
    de: Telefone,
    conteudo: proto.IMessage,
    atributos: Atributos,
    quais: Iterable<Aparelho> = this.aparelhos.values(),
  ): Promise<void> {
    return de.emOrdem(async () => {
      for (const aparelho of quais) await this.#cifrar(de, aparelho, conteudo, atributos);
    });
  }

  async #cifrar(de: Telefone, aparelho: Aparelho, conteudo: proto.IMessage, atributos: Atributos) {
    const nome = nomeDe(aparelho);
    const conhecer = () => de.cifra.conhecer(nome, aparelho.chaves, aparelho.deUmaVez.shift());
    if (!de.cifra.conhece(nome)) await conhecer();
    const fechada = await de.cifra.fechar(nome, conteudo);
    aparelho.entregar(no('message', atributos, [fechada]), () =>
      de.emOrdem(async () => {
        await conhecer();
        await this.#cifrar(de, aparelho, conteudo, atributos);
      }),
    );
  }

  /** A receipt of a customer for messages of the shop. */
  confirmarALoja(de: Cliente, ids: string[], situacao: Situacao): void {
    this.loja.com(de).confirmada(ids, situacao);
    for (const id of ids) {
      const recibo = no('receipt', { from: de.endereco, id, type: TIPOS[situacao], t: segundos(Date.now()) });
      for (const aparelho of this.aparelhos.values()) aparelho.entregar(recibo);
    }
  }

  avisarAparelhos(node: No): void {
    for (const aparelho of this.aparelhos.values()) aparelho.avisar(node);
  }

  /** What a linked device says on its own, apart from its questions. */
  async receber(aparelho: Aparelho, node: No): Promise<void> {
    switch (node.tag) {
      case 'message':
        return this.#receberMensagem(aparelho, node);
      case 'receipt':
        return this.#receberRecibo(aparelho, node);
      case 'ack':
        return aparelho.confirmar(node.attrs.class ?? '', node.attrs);
      case 'presence':
        if (node.attrs.type) aparelho.disponivel = node.attrs.type === 'available';
        return;
      case 'chatstate':
        return this.#receberSinal(aparelho, node);
    }
  }

  async #receberMensagem(aparelho: Aparelho, node: No): Promise<void> {
    const { id = '', to = '' } = node.attrs;
    const destinatario = this.achar(to);
    const error = this.recusar(destinatario);
    aparelho.avisar(no('ack', { class: 'message', id, from: to, t: segundos(Date.now()), error }));
    if (error) return;

    const direta = filho(node, 'enc');
    const partes = direta ? [no('to', { jid: to }, [direta])] : filhos(filho(node, 'participants'), 'to');
    for (const parte of partes) await this.#repartir(aparelho, parte, node.attrs);
  }

  /** Each phone and each further device of the shop gets a copy of its own. */
  async #repartir(de: Aparelho, parte: No, { id = '', type, to, edit }: No['attrs']): Promise<void> {
    const fechada = exigirFilho(parte, 'enc');
    const { jid = '' } = parte.attrs;
    const quando = Date.now();
    const numeroDoAparelho = jidDecode(jid)?.device ?? 0;
    const { telefone } = this.loja;
    if (!temOEndereco(telefone, jid)) {
      const cliente = this.achar(jid);
      await cliente?.telefone.quandoLigado(async () => {
        const aberta = await cliente.telefone.cifra.abrir(nomeDe(de), fechada).catch(() => undefined);
        if (aberta) return cliente.chegou(aberta, { id, quando });
        // The label tells that a message only changes an earlier one.
        if (!edit && type !== 'reaction') cliente.aguardar({ id, quando });
        cliente.pedirDeNovo(id, de);
      });
    } else if (numeroDoAparelho) {
      const from = jid.replace(`:${numeroDoAparelho}@`, `:${de.id}@`);
      const atributos = { from, recipient: to, id, type, edit, t: segundos(quando) };
      this.aparelhos.get(numeroDoAparelho)?.entregar(no('message', atributos, [fechada]));
    } else {
      await telefone.quandoLigado(async () => {
        // Whether the shop's own phone can open its copy is nothing to the customer.
        const aberta = await telefone.cifra.abrir(nomeDe(de), fechada).catch(() => undefined);
        const deviceSentMessage = aberta?.deviceSentMessage;
        const cliente = this.achar(deviceSentMessage?.destinationJid ?? undefined);
        if (!cliente || !deviceSentMessage?.message) return;
        this.loja.com(cliente).registrar(deviceSentMessage.message, { id, quando, minha: true });
      });
    }
  }

  async #receberRecibo(aparelho: Aparelho, node: No): Promise<void> {
    const { id = '', to, type = '', participant } = node.attrs;
    aparelho.avisar(no('ack', { class: 'receipt', id, from: to, type: type || undefined, participant }));
    if (type === 'server-error') {
      return this.loja.telefone.quandoLigado(() => this.loja.trazerArquivo(aparelho, node));
    }
    if (type === 'retry') {
      const novas = filho(node, 'keys');
      if (novas) {
        aparelho.chaves.assinada = exigirFilho(novas, 'skey');
        const deUmaVez = filho(novas, 'key');
        if (deUmaVez) aparelho.deUmaVez.unshift(deUmaVez);
      }
      return aparelho.pedirDeNovo(node.attrs);
    }
    const ids = [id, ...filhos(filho(node, 'list'), 'item').map(({ attrs }) => attrs.id ?? '')];
    for (const um of ids) aparelho.confirmar('message', { id: um });
    // A receipt for a post names who posted it; one for a chat goes to the other side of it.
    this.achar(participant ?? to)?.confirmada(ids, SITUACOES[type] ?? 'entregue');
  }

  #receberSinal({ disponivel }: Aparelho, node: No): void {
    const [sinal] = todosDe(node);
    const cliente = this.achar(node.attrs.to);
    if (!cliente || !sinal || !disponivel) return;
    cliente.outroEsta = lerSinal(sinal);
  }
}

const nomeDe = ({ id }: Aparelho) => `loja:${id}`;

export function temOEndereco({ lid, numero }: Telefone, endereco = ''): boolean {
  const { user = '', server } = jidDecode(endereco) ?? {};
  return server === 'lid' ? lid === `${user}@lid` : mesmoNumero(numero, user);
}
