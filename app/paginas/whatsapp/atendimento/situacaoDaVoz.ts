import type { AttendantRecord } from '../contrato.ts';

const PRONTA = '✅ Voz pronta: quem mandar áudio recebe áudio.';

const PORQUES: Readonly<Record<string, string>> = {
  'ainda-baixando': 'a voz ainda estava baixando',
  'download-falhou': 'a voz não tinha baixado',
  'fila-cheia': 'havia muitas respostas em áudio na fila ao mesmo tempo',
  demorou: 'o computador demorou demais para gerar a voz',
  erro: 'a voz deu erro ao ser gerada',
};

/** Whether a customer who speaks is answered by a voice, and why the last one was not; empty when nothing is known. */
export function situacaoDaVoz({ voz, memoriaGB, vozSituacao }: Partial<AttendantRecord>): string {
  if (!voz || !vozSituacao) return '';
  const { estado, ultimaFalha, ultimaFala } = vozSituacao;
  switch (estado) {
    case 'sem-memoria':
      return `${semMemoria('a voz', memoriaGB)}: quem mandar áudio recebe a resposta por escrito.`;
    case 'nao-publicada':
      return 'A voz do robô ainda não foi publicada: quem mandar áudio recebe a resposta por escrito.';
    case 'baixando':
      return '⏳ Baixando a voz do robô (uns 385 MB, uma vez só). Até terminar, quem mandar áudio recebe a resposta por escrito.';
    case 'falhou':
      return '⚠️ A voz não baixou (internet?). O programa tenta de novo sozinho em até 30 minutos; até lá, a resposta vai por escrito.';
  }
  const pronta = estado === 'pronto';
  const porque = ultimaFalha && PORQUES[ultimaFalha.motivo];
  if (!porque || (ultimaFala && ultimaFala.quando > ultimaFalha.quando)) return pronta ? PRONTA : '';
  const hora = new Date(ultimaFalha.quando).toLocaleTimeString('pt-BR', { timeStyle: 'short' });
  return `A última resposta em áudio (${hora}) foi por escrito porque ${porque}.${pronta ? ' A voz já está pronta agora.' : ''}`;
}

/** Why Windows' voice answers at the till although the shop wants the AI's own; empty when the AI speaks. */
export function quemFalaNoCaixa({ memoriaGB, vozSituacao }: Partial<AttendantRecord>): string {
  switch (vozSituacao?.estado) {
    case 'sem-memoria':
      return `${semMemoria('a voz da IA', memoriaGB)}: quem fala é a do Windows.`;
    case 'nao-publicada':
      return 'A voz da IA ainda não foi publicada: por enquanto, quem fala é a do Windows.';
    case 'baixando':
      return '⏳ Baixando a voz da IA (uns 385 MB, uma vez só). Até terminar, quem fala é a do Windows.';
    case 'falhou':
      return '⚠️ A voz da IA não baixou (internet?). O programa tenta de novo sozinho em até 30 minutos; até lá, quem fala é a do Windows.';
    default:
      return '';
  }
}

const semMemoria = (oQue: string, memoriaGB?: number): string =>
  `Este computador tem ${memoriaGB?.toLocaleString('pt-BR') ?? 'pouca'} GB de memória, e ${oQue} precisa de um computador de 6 GB`;
