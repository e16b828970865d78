import { randomInt } from 'node:crypto';
import type { Caixa, Conta, Contas } from './contas.ts';
import { conferirCnpj } from './lojas.ts';
import { type Chegada, type Rotas, texto, textoSeVier } from './rotas.ts';

/** A till's account as the server hands it to the till itself, which also signs in on a day without internet. */
export type CaixaNoServidor = Omit<Caixa, 'id'> & { db_id: string };

/** What the server tells a till about the account whose token was shown to it. */
export interface QuemProvou {
  email: string;
  /** Empty while the account is linked to no till. */
  db_id: string;
  /** Null also when the link leads to a till that no longer exists. */
  caixa: CaixaNoServidor | null;
}

const noCaixa = ({ id: db_id, ...caixa }: Caixa): CaixaNoServidor => ({ db_id, ...caixa });

/** The server's side of the points of sale on the shops' counters: who they belong to, and their fiscal notes. */
export function rotasDosCaixas(contas: Contas): Rotas {
  const comConta = (atender: (conta: Conta, chegada: Chegada) => unknown) => (chegada: Chegada) =>
    atender(contas.contaDoAcesso(chegada.token), chegada);

  return {
    'GET /api/pdv/conta': comConta((conta): QuemProvou => {
      const caixa = contas.caixaDaConta(conta);
      return { email: conta.email, db_id: conta.caixa, caixa: caixa && noCaixa(caixa) };
    }),

    'POST /api/pdv/caixas': comConta((conta, { corpo }) => {
      const caixa = contas.registrarCaixa({
        email: conta.email,
        senha: texto(corpo, 'senha', 'escolha uma senha'),
        chaveMestre: textoSeVier(corpo, 'chave_mestre') ?? '',
        nomeDaLoja: texto(corpo, 'nome_loja', 'dê um nome à loja'),
        cnpj: conferirCnpj(textoSeVier(corpo, 'cnpj')),
      });
      return Response.json(noCaixa(caixa), { status: 201 });
    }),

    'POST /api/pdv/vinculo': comConta((conta, { corpo }) => {
      contas.vincularCaixa(conta, texto(corpo, 'db_id', 'qual caixa?'));
      return { ok: true };
    }),

    /** Hands the sale to the tax authority, which answers with the 44 digits under which it keeps the note. */
    'POST /api/pdv/nfce': ({ corpo }) => {
      texto(corpo, 'db_id', 'qual caixa?');
      return { chave: Array.from({ length: 44 }, () => randomInt(10)).join('') };
    },
  };
}
