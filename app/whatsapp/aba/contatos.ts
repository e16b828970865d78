import type { ContactsAnswer } from '../../paginas/whatsapp/contrato.ts';
import type { ContatoDoAparelho } from '../conexao.ts';
import { juntarAsAgendas } from './agenda.ts';
import type { abrirClientesDaVitrine } from './clientesDaVitrine.ts';

/** The till's customer book. Its list may always be walked; only `ok` tells an empty book from a till that is away. */
export type ClientesDoPdv =
  | { ok: true; temConta: boolean; semTelefone: number; clientes: readonly unknown[] }
  | { ok: false; motivo: ContactsAnswer['pdv']['motivo']; clientes: readonly unknown[] };

interface Opcoes {
  busca: string;
  pedirOsClientes(opcoes: { busca: string }): Promise<ClientesDoPdv>;
  vitrine: Pick<ReturnType<typeof abrirClientesDaVitrine>, 'procurar'>;
  /** Null while the shop's WhatsApp is not connected. */
  contatosDoAparelho(busca: string): ContatoDoAparelho[] | null;
}

/** Asks all three books at once; one that fails is named in the answer, and the others are there. */
export async function procurarContatos(opcoes: Opcoes): Promise<ContactsAnswer> {
  const { busca } = opcoes;
  const [pdv, vitrine] = await Promise.all([
    opcoes.pedirOsClientes({ busca }),
    opcoes.vitrine.procurar(busca),
  ]);
  const daVitrine = vitrine.ok ? vitrine.clientes : [];
  const doAparelho = opcoes.contatosDoAparelho(busca);
  return {
    ...juntarAsAgendas({ pdv: pdv.clientes, vitrine: daVitrine, whatsapp: doAparelho ?? [] }),
    pdv: {
      ok: pdv.ok,
      motivo: pdv.ok ? '' : pdv.motivo,
      temConta: !pdv.ok || pdv.temConta,
      semTelefone: pdv.ok ? pdv.semTelefone : 0,
      quantos: pdv.clientes.length,
    },
    vitrine: { ok: vitrine.ok, motivo: vitrine.ok ? '' : vitrine.erro, quantos: daVitrine.length },
    whatsapp: { conectado: doAparelho !== null, quantos: doAparelho?.length ?? 0 },
  };
}
