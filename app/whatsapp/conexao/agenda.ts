import { ehRegistro } from '../../base/valores.ts';
import { type Conversation, ehChaveDeLid, telefoneDoJid } from '../conversas.ts';
import { avisar } from './avisos.ts';
import type { Contato } from './cliente.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import type { ContatoDoAparelho } from './tipos.ts';

const NOMES_GUARDADOS = 20_000;

export interface NomeNaAgenda {
  nome: string;
  /** Saved on the shop's phone, and not merely what the person calls herself. */
  salvo: boolean;
}

/** The names that the shop saved, by phone: WhatsApp tells them once, when the phone is linked. */
export type AgendaSalva = Readonly<Record<string, string>>;

export const lerAgenda = (salva: unknown): Map<string, NomeNaAgenda> =>
  new Map(
    Object.entries(ehRegistro(salva) ? salva : {}).flatMap(([telefone, nome]) =>
      typeof nome === 'string' ? [[telefone, { nome, salvo: true }]] : [],
    ),
  );

/** The shop phone's contact book. Answers how many changes it brought. */
export function receberContatos(conexao: ConexaoWhatsapp, contatos: Contato[], avisando = true): number {
  const { caixaDeEntrada, agendaDoAparelho: agenda } = conexao;
  let mudancas = 0;
  let salvos = 0;
  for (const { jids, salvo, proprio } of contatos) {
    const chaves = jids.map(telefoneDoJid);
    const telefone = chaves.find((chave) => chave && !ehChaveDeLid(chave));
    const lid = chaves.find(ehChaveDeLid);
    if (telefone && lid && caixaDeEntrada.fundir(lid, telefone)) mudancas += 1;

    const nome = salvo || proprio;
    const atual = telefone ? agenda.get(telefone) : undefined;
    // Every message brings the name its sender chose, which must not replace the one the shop gave her.
    if (!telefone || !nome || (atual?.salvo && !salvo)) continue;
    // She may call herself just as the shop does, until she changes her mind.
    if (atual?.nome === nome && (atual.salvo || !salvo)) continue;
    agenda.set(telefone, { nome, salvo: salvo !== '' });
    mudancas += 1;
    if (salvo) salvos += 1;
  }
  for (const telefone of agenda.keys()) {
    if (agenda.size <= NOMES_GUARDADOS) break;
    agenda.delete(telefone);
  }

  if (salvos > 0) guardarAgenda(conexao);
  if (mudancas > 0) batizarPelaAgenda(conexao);
  if (mudancas > 0 && avisando) avisar(conexao, { tipo: 'contatos', quantos: agenda.size });
  return mudancas;
}

/** The phone is no longer linked. The next one brings its own. */
export function esquecerAgenda(conexao: ConexaoWhatsapp): void {
  conexao.agendaDoAparelho.clear();
  guardarAgenda(conexao);
}

function guardarAgenda({ agendaDoAparelho, guardarAgenda: guardar }: ConexaoWhatsapp): void {
  guardar(
    Object.fromEntries(
      [...agendaDoAparelho].flatMap(([quem, { nome, salvo }]) => (salvo ? [[quem, nome]] : [])),
    ),
  );
}

export function batizarPelaAgenda(conexao: ConexaoWhatsapp): void {
  for (const conversa of conexao.caixaDeEntrada.lista()) batizar(conexao, conversa);
}

/** Every message brings the name that its sender chose, and the shop knows her by the one in its phone. */
export function batizar({ agendaDoAparelho }: ConexaoWhatsapp, conversa: Conversation): void {
  const { nome = null, salvo = false } = agendaDoAparelho.get(conversa.telefone) ?? {};
  if (salvo || !conversa.nome) conversa.nome = nome;
}

/** Those that stand in the phone's own contact list. */
export function contatosDoAparelho({ agendaDoAparelho }: ConexaoWhatsapp, busca = ''): ContatoDoAparelho[] {
  const procurado = busca.trim().toLowerCase();
  const digitos = procurado.replace(/\D/g, '');
  return [...agendaDoAparelho]
    .filter(([, { salvo }]) => salvo)
    .map(([telefone, { nome }]) => ({ telefone, nome }))
    .filter(
      ({ telefone, nome }) =>
        nome.toLowerCase().includes(procurado) || (digitos !== '' && telefone.includes(digitos)),
    );
}
