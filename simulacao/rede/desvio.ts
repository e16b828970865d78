/**
 * Leads the connections of this process: what is meant for a known host of a third party arrives at its stand-in
 * on loopback, and no other name of the internet is found. Whoever connects notices nothing: the host's name, the
 * port and the certificate are checked as ever.
 */
import { isIP, type LookupFunction, Socket, type TcpSocketConnectOpts } from 'node:net';
import { getCACertificates, setDefaultCACertificates } from 'node:tls';

/** A stand-in on loopback for some hosts, with the certificate that it shows for them. */
export interface Substituto {
  hosts: readonly string[];
  porta: number;
  certificado: string;
}

const portas = new Map<string, number>();

/** Answers the function that forgets these hosts again. */
export function desviar({ hosts, porta, certificado }: Substituto): () => void {
  if (Socket.prototype.connect !== conectarPorAqui) Socket.prototype.connect = conectarPorAqui;
  setDefaultCACertificates([...getCACertificates('default'), certificado]);
  for (const host of hosts) portas.set(host, porta);
  return () => {
    for (const host of hosts) if (portas.get(host) === porta) portas.delete(host);
  };
}

const conectar = Socket.prototype.connect;

/** All of Node's ways to connect, encrypted or not, end in this one method; its arguments come in three shapes. */
function conectarPorAqui(this: Socket, ...argumentos: unknown[]): Socket {
  const [opcoes, aoConectar] = (Array.isArray(argumentos[0]) ? argumentos[0] : argumentos) as [
    TcpSocketConnectOpts | number | string,
    () => void,
  ];
  if (typeof opcoes !== 'object' || !opcoes.host || !daInternet(opcoes.host)) {
    return Reflect.apply(conectar, this, argumentos);
  }
  const porta = portas.get(opcoes.host);
  const desviadas: TcpSocketConnectOpts = porta
    ? { ...opcoes, host: '127.0.0.1', port: porta }
    : { ...opcoes, lookup: naoAcha };
  return Reflect.apply(conectar, this, [desviadas, aoConectar]);
}

const daInternet = (host: string) => isIP(host) === 0 && host.includes('.') && !host.endsWith('.localhost');

const naoAcha: LookupFunction = (hostname, _, responder) => {
  const erro = new Error(`getaddrinfo ENOTFOUND ${hostname}`);
  responder(Object.assign(erro, { code: 'ENOTFOUND', syscall: 'getaddrinfo', hostname }), '');
};
