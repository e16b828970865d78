import { createSocket } from 'node:dgram';
import { once } from 'node:events';

/**
 * Hears what is called out to a group on loopback, and answers whoever called. Many simulated shops share it: only
 * the computer with that address is on this one's network.
 */
export async function ouvirGrupo(
  grupo: string,
  porta: number,
  vizinho: string,
  responder: (pergunta: Buffer) => readonly (string | Buffer)[],
): Promise<() => void> {
  const tomada = createSocket({ type: 'udp4', reuseAddr: true });
  tomada.on('message', (pergunta, { address, port }) => {
    if (address !== vizinho) return;
    for (const resposta of responder(pergunta)) tomada.send(resposta, port, address, () => {});
  });
  tomada.bind(porta);
  await once(tomada, 'listening');
  tomada.addMembership(grupo, '127.0.0.1');
  return () => tomada.close();
}
