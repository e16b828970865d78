import { createSocket } from 'node:dgram';
import { once } from 'node:events';

/** What the program says of a message that it decided about. */
interface Decisao {
  nome: string | null;
  texto: string;
  plano: { acao: string; texto?: string };
}

/** Tells, line by line, what the shop's robot decides and why, as no log of the program does. */
export async function ouvirORobo(contar: (linha: string) => void) {
  const ouvido = createSocket('udp4');
  ouvido.on('message', (dito) => contar(emLinha(JSON.parse(String(dito)))));
  ouvido.bind(0, '127.0.0.1');
  await once(ouvido, 'listening');
  return {
    /** What a program needs in its environment to be overheard. */
    ambiente: { SIMULACAO_ROBO: String(ouvido.address().port) },
    fechar: (): void => void ouvido.close(),
  };
}

/** The answer itself is on the customer's phone. */
function emLinha({ nome, texto, plano: { acao, texto: _, ...porque } }: Decisao): string {
  const motivo = Object.keys(porque).length > 0 ? ` ${JSON.stringify(porque)}` : '';
  return `🤖 ${nome ?? 'alguém'}: “${texto}” → ${acao}${motivo}`;
}
