/*
 * Searches, adds, edits and deletes customers through calls made with the shop's account, and
 * turns each outcome into a `Resposta` whose error is a sentence for the shopkeeper. The three
 * changes share one function that sends the request and reads the reply, while the search reads
 * its own. Names and numbers are checked before anything is sent. A failure is told apart by how
 * far the call got: never sent, sent without a reply, or refused with a status.
 */
import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';
import type { Resposta } from '../../base/resposta.ts';
import { soDigitos, TELEFONE_DE_EXEMPLO } from '../../base/telefones.ts';
import { registroDe, textoDe } from '../../base/valores.ts';

const SEGUNDOS_DE_ESPERA = 20;

/** The web store's customer book on the maker's server, which every computer of the shop sees. */
export function abrirClientesDaVitrine(conta: ContaDaLoja) {
  async function mudar(
    method: 'POST' | 'PUT' | 'DELETE',
    id: string | null,
    corpo?: object,
  ): Promise<Resposta<{ jaExistia: boolean }>> {
    // The id is encoded so that a slash or a question mark in it cannot change the route.
    const rota = id === null ? 'clientes' : `clientes/${encodeURIComponent(id)}`;
    const resposta = await chamarPelaLoja(conta, rota, {
      method,
      segundos: SEGUNDOS_DE_ESPERA,
      ...(corpo && { corpo }),
    });
    if (resposta.ok) return { ok: true, jaExistia: false };
    if (resposta.status === null) {
      // A request that never left points to the account, so the reason is looked up there instead
      // of blaming the network.
      if (!resposta.enviado) return { ok: false, erro: await porqueSemLoja(conta) };
      const fazer = method === 'DELETE' ? 'apagar' : 'salvar';
      return { ok: false, erro: `não consegui ${fazer} agora (${resposta.erro})` };
    }
    // Adding somebody who is already there counts as success, and `jaExistia` lets the caller say
    // so. A 409 to an edit or a deletion goes on to the errors below.
    if (resposta.status === 409 && method === 'POST') return { ok: true, jaExistia: true };
    // The server's own words come first, and the bare status is told only when it gave none.
    const motivo = textoDe(registroDe(resposta.dados).error);
    return { ok: false, erro: motivo || respondeu(resposta.status) };
  }

  return {
    /** Its rows as the server gave them. "Could not ask" is an answer of its own, never an empty book. */
    async procurar(busca: string): Promise<Resposta<{ clientes: readonly unknown[] }>> {
      // An empty search leaves the query out and asks for `clientes` alone; "ana maria" becomes
      // `clientes?busca=ana%20maria`.
      const rota = `clientes${busca && `?busca=${encodeURIComponent(busca)}`}`;
      const resposta = await chamarPelaLoja(conta, rota, { segundos: SEGUNDOS_DE_ESPERA });
      if (resposta.ok) {
        const { clientes } = registroDe(resposta.dados);
        return { ok: true, clientes: Array.isArray(clientes) ? clientes : [] };
      }
      if (resposta.status !== null) return { ok: false, erro: respondeu(resposta.status) };
      return { ok: false, erro: resposta.enviado ? resposta.erro : 'entre na conta da loja no painel' };
    },

    async adicionar(nome: string, telefone: string): Promise<Resposta<{ jaExistia: boolean }>> {
      const cliente = conferir(nome, telefone);
      return cliente.ok ? mudar('POST', null, cliente.corpo) : cliente;
    },

    async editar(id: string, nome: string, telefone: string): Promise<Resposta> {
      // Only contacts from the web store's book are listed with an id. An empty one must stop
      // here, since it is not null and would make the route `clientes/`.
      if (!id) return { ok: false, erro: 'Este contato é do NuvraPDV — edite pelo caixa.' };
      const cliente = conferir(nome, telefone);
      return cliente.ok ? mudar('PUT', id, cliente.corpo) : cliente;
    },

    async excluir(id: string): Promise<Resposta> {
      if (!id) return { ok: false, erro: 'Este contato é do NuvraPDV — apague pelo caixa.' };
      return mudar('DELETE', id);
    },
  };
}

const respondeu = (status: number): string => `a Vitrine respondeu HTTP ${status}`;

/**
 * A valid token means that the account itself is fine, which leaves the missing shop as the
 * reason.
 */
const porqueSemLoja = async (conta: ContaDaLoja): Promise<string> =>
  (await conta.tokenValido()) ? 'A sua conta ainda não tem uma loja na Vitrine.' : 'O painel está sem conta.';

/** Ten digits are an old number with its area code; thirteen, a new one with the country's too. */
function conferir(nome: string, telefone: string): Resposta<{ corpo: { nome: string; telefone: string } }> {
  // The length is measured on the digits alone, and the same trimmed name and bare digits are what
  // is sent.
  const corpo = { nome: nome.trim(), telefone: soDigitos(telefone) };
  if (!corpo.nome) return { ok: false, erro: 'Escreva o nome do contato.' };
  if (corpo.telefone.length < 10 || corpo.telefone.length > 13) {
    const erro = `Telefone com DDD, por favor — por exemplo ${TELEFONE_DE_EXEMPLO}.`;
    return { ok: false, erro };
  }
  return { ok: true, corpo };
}
