import { registroDe, textoDe } from '../base/valores.ts';
import { type BackendReply, deuCerto } from './servidor.ts';

/** A store as the server lists it for its owner; every field is empty when the server has none. */
interface LojaDaConta {
  id: string;
  nome: string;
  cnpj: string;
  chave: string;
}

export function lojasDe(resposta: BackendReply): LojaDaConta[] {
  if (!deuCerto(resposta)) return [];
  const { dados } = resposta;
  const lista = Array.isArray(dados) ? dados : dados.stores;
  if (!Array.isArray(lista)) return [];
  return lista.map(registroDe).map(({ id, name, cnpj, link_privado }) => ({
    id: textoDe(id),
    nome: textoDe(name),
    cnpj: textoDe(cnpj),
    chave: chaveDoLink(textoDe(link_privado)),
  }));
}

/** The server builds the private link of a store; the program only takes the key out of it. */
function chaveDoLink(link: string): string {
  const chave = /[?&]chave=([^&]*)/.exec(link)?.[1] ?? '';
  try {
    return decodeURIComponent(chave);
  } catch {
    return chave;
  }
}
