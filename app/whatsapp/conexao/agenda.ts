import { ehChaveDeLid, telefoneDoJid } from '../conversas.ts';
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

/** The shop phone's contact book. Answers how many changes it brought. */
export function receberContatos(conexao: ConexaoWhatsapp, contatos: Contato[], avisando = true): number {
  const { caixa, agendaDoAparelho: agenda } = conexao;
  let mudancas = 0;
  for (const { jids, salvo, proprio } of contatos) {
    const chaves = jids.map(telefoneDoJid);
    const telefone = chaves.find((chave) => chave && !ehChaveDeLid(chave));
    const lid = chaves.find(ehChaveDeLid);
    if (telefone && lid && caixa.fundir(lid, telefone)) mudancas += 1;

    const nome = salvo || proprio;
    const atual = telefone ? agenda.get(telefone) : undefined;
    // Every message brings the name its sender chose, which must not replace the one the shop gave her.
    if (!telefone || !nome || atual?.nome === nome || (atual?.salvo && !salvo)) continue;
    agenda.set(telefone, { nome, salvo: salvo !== '' });
    mudancas += 1;
  }
  for (const telefone of agenda.keys()) {
    if (agenda.size <= NOMES_GUARDADOS) break;
    agenda.delete(telefone);
  }

  if (mudancas > 0) batizarPelaAgenda(conexao);
  if (mudancas > 0 && avisando) avisar(conexao, { tipo: 'contatos', quantos: agenda.size });
  return mudancas;
}

export function batizarPelaAgenda({ caixa, agendaDoAparelho }: ConexaoWhatsapp): void {
  for (const conversa of caixa.lista()) {
    conversa.nome = agendaDoAparelho.get(conversa.telefone)?.nome ?? conversa.nome;
  }
}

export function contatosDoAparelho({ agendaDoAparelho }: ConexaoWhatsapp, busca = ''): ContatoDoAparelho[] {
  const procurado = busca.trim().toLowerCase();
  const digitos = procurado.replace(/\D/g, '');
  return [...agendaDoAparelho]
    .map(([telefone, { nome }]) => ({ telefone, nome }))
    .filter(
      ({ telefone, nome }) =>
        nome.toLowerCase().includes(procurado) || (digitos !== '' && telefone.includes(digitos)),
    );
}
