import type { ContactsAnswer } from '../contrato.ts';

/** `whatsapp` is missing when the question itself failed. */
export type Agendas = Omit<ContactsAnswer, 'whatsapp'> & Partial<ContactsAnswer>;

interface AvisoDaAgenda {
  texto: string;
  /** A book could not be asked: the list is shorter than it should be. */
  ruim: boolean;
}

/** What happened to each book, so that a shorter list is never left unexplained. */
export function avisosDasAgendas(resposta: Agendas, procurado: string): AvisoDaAgenda[] {
  const { incompletos } = resposta;
  const fora = incompletos.pdv + incompletos.vitrine + incompletos.whatsapp;
  return [
    doCaixa(resposta.pdv),
    daVitrine(resposta.vitrine),
    resposta.whatsapp ? doCelular(resposta.whatsapp, procurado) : '',
    fora > 0 ? `${fora} contato(s) sem nome ou sem número ficaram de fora.` : '',
  ]
    .filter(Boolean)
    .map((texto) => ({ texto, ruim: texto.startsWith('Não consegui') }));
}

function doCaixa({ ok, motivo, temConta, semTelefone }: ContactsAnswer['pdv']): string {
  if (!ok) {
    return motivo === 'sem_caixa'
      ? 'Não há NuvraPDV instalado neste computador, então a agenda do caixa não entra na lista.'
      : 'Não consegui falar com o NuvraPDV agora — a agenda do caixa ficou de fora desta lista.';
  }
  if (!temConta) return 'O NuvraPDV desta máquina ainda não tem loja cadastrada.';
  if (semTelefone === 0) return '';
  return `${semTelefone} cliente(s) do caixa não têm telefone na ficha e não aparecem nesta lista.`;
}

const daVitrine = ({ ok, motivo }: ContactsAnswer['vitrine']): string =>
  ok ? '' : `Não consegui ler a agenda da Vitrine: ${motivo || 'motivo desconhecido'}.`;

function doCelular({ conectado, quantos }: ContactsAnswer['whatsapp'], procurado: string): string {
  if (!conectado) {
    return 'Conecte o WhatsApp para os contatos do celular da loja entrarem nesta lista, marcados (whatsapp).';
  }
  return quantos === 0 && procurado === ''
    ? 'Nenhum contato salvo no celular da loja chegou até aqui. Eles vêm quando o celular lê o código: para trazê-los agora, desconecte o WhatsApp e conecte de novo.'
    : '';
}

/** Why the list is empty. Nothing when a book could not be asked: nobody knows then whether it is. */
export function semContatos({ pdv, vitrine }: Agendas, procurado: string): string {
  if (procurado) return 'Nenhum contato encontrado.';
  const perguntadas = vitrine.ok && (pdv.ok || pdv.motivo === 'sem_caixa');
  return perguntadas ? 'Nenhum contato nas duas agendas ainda. Cadastre o primeiro aqui embaixo.' : '';
}

/** The answer to draw when the question itself failed. */
export const semAgendas = (motivo: string): Agendas => ({
  lista: [],
  pdv: { ok: false, motivo: 'caixa_nao_respondeu', temConta: true, semTelefone: 0, quantos: 0 },
  vitrine: { ok: false, motivo, quantos: 0 },
  incompletos: { pdv: 0, vitrine: 0, whatsapp: 0 },
});
