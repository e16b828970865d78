import type { Conta, Contas } from './contas.ts';
import type { Loja, Lojas } from './lojas.ts';
import { Recusa } from './recusa.ts';
import type { Chegada } from './rotas.ts';

export type Donos = ReturnType<typeof criarDonos>;

/** Routes for whoever is signed in, and for the owner of the store that stands in the path as ":loja". */
export function criarDonos(contas: Contas, lojas: Lojas) {
  const comConta = (atender: (conta: Conta, chegada: Chegada) => unknown) => (chegada: Chegada) =>
    atender(contas.contaDoAcesso(chegada.token), chegada);

  const comLoja = (atender: (loja: Loja, chegada: Chegada) => unknown) =>
    comConta((conta, chegada) => {
      const loja = lojas.de(conta.id).find(({ id }) => id === chegada.partes.loja);
      if (!loja) throw new Recusa(404, 'esta loja não é desta conta');
      return atender(loja, chegada);
    });

  return { comConta, comLoja };
}
