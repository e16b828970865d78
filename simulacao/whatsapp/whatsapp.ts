/**
 * A WhatsApp on this machine. The real client library talks its real protocol with it, at the real addresses; the
 * phones on the other side are plain objects in this process:
 *
 *     const whatsapp = await abrirWhatsapp();
 *     t.after(() => whatsapp.fechar());
 *     const maria = whatsapp.cliente('Maria');
 *
 *     const socket = makeWASocket({ auth });                    // nothing to configure: the way there is laid
 *     socket.ev.on('connection.update', ({ qr }) => qr && whatsapp.loja.lerCodigo(qr));
 *
 *     await maria.escrever('Tem pão de queijo?');               // arrives as `messages.upsert`
 *     await esperar(() => maria.recebidas.at(-1)?.texto === 'Tem sim!');
 *     maria.ler();                                              // the shop's message gets its blue ticks
 *     await whatsapp.loja.com(maria).escrever('Já separei.');   // typed on the shop's own phone
 *
 * A program on a simulated computer finds it by `ligarComputador({ terceiros: [whatsapp.terceiro] })`, a journey by
 * `montarLoja(t, whatsapp.terceiro)`. There `whatsapp.loja.lerTela(await pagina.screenshot())` reads the code.
 *
 * What was said before a device is linked reaches it as history. Everything can go wrong on request: see `Whatsapp`.
 */
import { desviar, type Terceiro } from '../rede/rede.ts';
import { Cliente, type Grupo, type Privacidade } from './cliente.ts';
import { Correio } from './correio.ts';
import type { Loja } from './loja.ts';
import { Pareamento } from './pareamento.ts';
import { type Humor, receberDeCasa, Servidor } from './servidor.ts';
import { Telefone } from './telefone.ts';

export type { Cliente, Grupo, Privacidade } from './cliente.ts';
export type { Conversa, Mensagem, Situacao } from './conversa.ts';
export type { Loja } from './loja.ts';
export type { Humor } from './servidor.ts';

export interface Whatsapp {
  /** The shop's own phone. */
  loja: Loja;
  clientes: readonly Cliente[];
  /** Somebody with a phone. Numbers are written with country and area code; without one, any free number. */
  cliente(nome: string, dados?: { numero?: string; privacidade?: Privacidade }): Cliente;
  grupo(nome: string, participantes: readonly Cliente[]): Grupo;
  /** A shop that has been talking for long: new customers, with whom this much was said in the last days. */
  encher(quanto: { conversas: number; mensagens: number }): Promise<void>;

  /** See `Humor`. */
  ficar(humor: Humor): void;
  /** All lines break now. */
  cortar(): void;
  /** They break after this many further words of the server. */
  cortarDepoisDe(palavras: number): void;
  /** The next device that comes back is cut off when it has just confirmed what had waited for it. */
  cortarAoPorEmDia(): void;
  /** Files neither go nor come, while texts do. */
  pararArquivos(parar: boolean): void;
  /** Files older than this moment must be brought again by the phone. */
  vencerArquivos(): void;
  /**
   * The shop has written to too many strangers: who never wrote to it gets nothing more (error 463), while the
   * chats that stand go on.
   */
  restringir(sim: boolean): void;
  /** Refuses every message of the linked devices with this error; null takes them again. */
  recusarMensagens(erro: string | null): void;

  /** For `ligarComputador` and `montarLoja`. */
  terceiro: Terceiro;
  fechar(): Promise<void>;
}

export async function abrirWhatsapp({
  numero = '5511999990000',
  nome = 'Lanches da Marina',
} = {}): Promise<Whatsapp> {
  const pareamento = new Pareamento();
  const correio = new Correio(new Telefone(numero, nome), pareamento);
  const servidor = await Servidor.ligar(correio, pareamento);
  receberDeCasa();
  const esquecerOCaminho = desviar(servidor.terceiro);

  let restrita = false;
  let erroDeTodas: string | null = null;
  correio.recusar = (cliente) => {
    if (erroDeTodas) return erroDeTodas;
    const conhecido = cliente && correio.loja.com(cliente).recebidas.length > 0;
    return restrita && !conhecido ? '463' : undefined;
  };

  const novoCliente: Whatsapp['cliente'] = (nomeDele, { numero: dele, privacidade = 'aberto' } = {}) => {
    const livre = `55119${80000000 + correio.clientes.length}`;
    const cliente = new Cliente(new Telefone(dele ?? livre, nomeDele), correio, privacidade);
    correio.clientes.push(cliente);
    return cliente;
  };

  return {
    loja: correio.loja,
    clientes: correio.clientes,
    cliente: novoCliente,
    encher: async ({ conversas, mensagens }) => {
      for (let i = 1; i <= conversas; i++) {
        const cliente = novoCliente(`Cliente ${i}`);
        for (let resta = mensagens; resta > 0; resta--) {
          const quando = Date.now() - (resta * conversas + i) * 60_000;
          if (resta % 2) await correio.loja.com(cliente).escrever(`Resposta ${resta}`, { quando });
          else await cliente.escrever(`Pergunta ${resta}`, { quando });
        }
      }
    },
    grupo: (nomeDele, participantes) => {
      const id = `1203630000000${1000 + correio.grupos.length}@g.us`;
      const grupo = { id, nome: nomeDele, participantes, desde: Date.now(), temporaria: false };
      correio.grupos.push(grupo);
      return grupo;
    },
    ficar: (humor) => servidor.ficar(humor),
    cortar: () => servidor.cortar(),
    cortarDepoisDe: (palavras) => servidor.cortarDepoisDe(palavras),
    cortarAoPorEmDia: () => {
      servidor.cortarAoPorEmDia = true;
    },
    pararArquivos: (parar) => {
      correio.arquivos.foraDoAr = parar;
    },
    vencerArquivos: () => correio.arquivos.vencer(),
    restringir: (sim) => {
      restrita = sim;
    },
    recusarMensagens: (erro) => {
      erroDeTodas = erro;
    },
    terceiro: servidor.terceiro,
    fechar: async () => {
      esquecerOCaminho();
      await servidor.desligar();
    },
  };
}
