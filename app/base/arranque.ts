import { codigoDe, mensagemDe } from './resposta.ts';

/** Why another program did not start, for the shopkeeper. Windows' own refusals have a way out that can be told. */
export function motivoDoArranque(erro: unknown, programa: string): string {
  const mensagem = mensagemDe(erro);
  if (/UNKNOWN|EPERM|EACCES/.test(`${codigoDe(erro)} ${mensagem}`)) {
    return `o Windows bloqueou o ${programa}. Para liberar: Segurança do Windows → Controle de aplicativos e do navegador → Controle Inteligente de Aplicativos → Desativado. Depois, toque em Tentar de novo.`;
  }
  return `não deu para arrancar (${mensagem})`;
}
