import type { proto } from 'baileys';
import { registroDe } from '../../base/valores.ts';
import type { BibliotecaDoWhatsapp } from './cliente.ts';
import type { Baileys } from './clienteDoWhatsapp/baileys.ts';
import { lerCredenciais } from './clienteDoWhatsapp/credenciais.ts';
import { prepararEscuta } from './clienteDoWhatsapp/escuta.ts';
import { clienteSobre, PRAZO_MS } from './clienteDoWhatsapp/operacoes.ts';
import { calarSessoes, silencioso } from './silencio.ts';

let sessoesCaladas = false;
const APARELHO: [string, string, string] = ['NuvraVitrine', 'Desktop', '1.0'];

/** Versions of the library have offered it in three places; a release candidate may move it again. */
export function escolherFabricaDoSocket(cliente: unknown): Baileys['makeWASocket'] | null {
  const { makeWASocket, default: padrao } = registroDe(cliente);
  const lugares = [makeWASocket, registroDe(padrao).makeWASocket, padrao];
  return (lugares.find((lugar) => typeof lugar === 'function') as Baileys['makeWASocket']) ?? null;
}

/** The WhatsApp library is heavy, and nothing but this file and its folder knows it. */
export async function carregarBiblioteca(): Promise<BibliotecaDoWhatsapp> {
  const baileys = await import('baileys');
  if (!sessoesCaladas) calarSessoes();
  sessoesCaladas = true;
  const criarSocket = escolherFabricaDoSocket(baileys);
  if (!criarSocket) throw new Error('a biblioteca do WhatsApp mudou');
  const { Message } = baileys.proto;

  return {
    codificar: (conteudo) => Message.encode(conteudo as proto.IMessage).finish(),
    decodificar: (bytes) => Message.decode(bytes),

    async versaoDeAgora() {
      const { version, error } = await baileys.fetchLatestWaWebVersion({
        signal: AbortSignal.timeout(PRAZO_MS.sinal),
      });
      return error ? null : version;
    },

    async lerPareamento(chaves) {
      const credenciais = await lerCredenciais(baileys, chaves);
      return {
        abrir({ versao, reenvios, enviadas }, eventos) {
          const { makeSignalRepository, escutar } = prepararEscuta(baileys);
          const socket = criarSocket({
            auth: credenciais,
            ...(versao && { version: versao }),
            browser: APARELHO,
            // Seen as online, this computer would take the notifications away from the shop's phone.
            markOnlineOnConnect: false,
            syncFullHistory: false,
            // The program files what it sends by itself.
            emitOwnEvents: false,
            logger: silencioso(),
            getMessage: async (chave) => enviadas.pegar(chave) as proto.IMessage | undefined,
            msgRetryCounterCache: reenvios,
            // Asked for once more, a message comes back under its own id: the word that the first copy was of no use must
            // reach WhatsApp before that, or it would count for the second.
            retryRequestDelayMs: 0,
            makeSignalRepository,
          });
          escutar(socket, eventos, () => void credenciais.salvar().catch(() => {}));
          return clienteSobre(baileys, socket, enviadas);
        },
      };
    },
  };
}
