import { createSocket, type Socket } from 'node:dgram';
import { isIPv4 } from 'node:net';
import { networkInterfaces } from 'node:os';
import { ehPrivado, enderecosNasRedes } from '../base/adaptadores.ts';

type Adaptadores = ReturnType<typeof networkInterfaces>;

/** By which of its addresses a television reaches this computer; null when it is on no network. */
export function enderecoParaATv(
  ipDaTv: string,
  adaptadores: Adaptadores = networkInterfaces(),
): string | null {
  const daqui = enderecosNasRedes(adaptadores);
  const vizinho = isIPv4(ipDaTv)
    ? daqui.find(
        ({ address, netmask }) => isIPv4(netmask) && rede(address, netmask) === rede(ipDaTv, netmask),
      )
    : undefined;
  return (vizinho ?? daqui.find(ehPrivado) ?? daqui[0])?.address ?? null;
}

const emNumero = (ip: string): number => ip.split('.').reduce((soma, parte) => soma * 256 + Number(parte), 0);

const rede = (ip: string, mascara: string): number => emNumero(ip) & emNumero(mascara);

/**
 * Sends one packet to a group out of every network adapter. Left to itself, the system takes one of its own choice,
 * and that is often a virtual one on which no television hangs.
 */
function gritarEmTodasAsRedes(
  tomada: Socket,
  pacote: Uint8Array,
  porta: number,
  destino: string,
  enderecos: readonly string[] = enderecosNasRedes(networkInterfaces()).map(({ address }) => address),
): void {
  const enviar = () => tomada.send(pacote, porta, destino, () => {});
  if (enderecos.length === 0) enviar();
  for (const endereco of enderecos) {
    try {
      tomada.setMulticastInterface(endereco);
      enviar();
    } catch {
      // An adapter that has just gone must not silence the others.
    }
  }
}

const MS_ATE_REPETIR = 400;
/** Anybody on the shop's network may answer, as often and as much as it likes. No device says more at once than this. */
const MAIOR_RESPOSTA = 9000;
/** Some routers pass on what all devices of another network say. */
const RESPOSTAS_DE_CADA_ENDERECO = 64;
const ENDERECOS_OUVIDOS = 64;

export interface Busca {
  ms?: number | undefined;
  /** The adapters to ask through; all of them, as they are at each sending, when left out. */
  enderecos?: readonly string[] | undefined;
}

interface Pergunta extends Busca {
  pacote: Uint8Array;
  destino: string;
  porta: number;
  aoResponder(resposta: Buffer, de: string): void;
}

/**
 * Asks a group twice, since datagrams get lost, and hears the answers until the time is up. Never fails. Who answers
 * without end is heard no further, and takes nobody else's turn.
 */
export function perguntarAoGrupo(pergunta: Pergunta): Promise<void> {
  const { pacote, destino, porta, enderecos, ms = 3000, aoResponder } = pergunta;
  return new Promise((resolve) => {
    const tomada = createSocket({
      type: 'udp4',
      reuseAddr: true,
      // Even an address is looked up, and a send that waits for that leaves through the adapter chosen last.
      lookup: (host, _, achado) => achado(null, host, 4),
    });
    const relogios: NodeJS.Timeout[] = [];
    const ouvidas = new Map<string, number>();
    const acabar = () => {
      relogios.forEach(clearTimeout);
      try {
        tomada.close();
      } catch {
        // It closed itself with its failure.
      }
      resolve();
    };
    const gritar = () => gritarEmTodasAsRedes(tomada, pacote, porta, destino, enderecos);
    tomada.once('error', acabar);
    tomada.on('message', (resposta, { address }) => {
      const vezes = ouvidas.get(address) ?? 0;
      const cabe = vezes > 0 ? vezes < RESPOSTAS_DE_CADA_ENDERECO : ouvidas.size < ENDERECOS_OUVIDOS;
      if (!cabe || resposta.length > MAIOR_RESPOSTA) return;
      ouvidas.set(address, vezes + 1);
      aoResponder(resposta, address);
    });
    tomada.bind(0, () => {
      relogios.push(setTimeout(gritar, MS_ATE_REPETIR), setTimeout(acabar, ms));
      gritar();
    });
  });
}
