import { randomBytes } from 'node:crypto';
import { Recusa } from './recusa.ts';
import { confere, guardar, respostaDe, type Segredo } from './segredo.ts';

export interface Conta {
  id: number;
  email: string;
  nome: string;
  /** Digits with the area code; empty for an account born from a till's. */
  whatsapp: string;
  /** Null while the account is entered only by its till's password. */
  senha: Segredo | null;
  pergunta: string;
  chaveMestre: Segredo | null;
  /** The id of the linked till; empty without one. */
  caixa: string;
  /** The maker's own people administrate. No sign-up makes one of them. */
  tipo: 'store_owner' | 'admin';
}

/** An account of the point of sale, which had customers before the panel existed. */
export interface Caixa {
  id: string;
  /** Empty once retired: the till keeps its sales, and the e-mail is free for a new one. */
  email: string;
  senha: Segredo;
  chaveMestre: Segredo | null;
  nomeDaLoja: string;
  cnpj: string;
}

export interface NovaConta {
  nome: string;
  email: string;
  senha: string;
  whatsapp: string;
  pergunta: string;
  chaveMestre: string;
}

export interface NovoCaixa {
  email: string;
  senha: string;
  chaveMestre?: string;
  nomeDaLoja?: string;
  cnpj?: string;
}

interface Entrada {
  access_token: string;
  refresh_token: string;
  user_type: string;
  user_id: number;
}

interface Token {
  conta: Conta;
  tipo: 'acesso' | 'renovacao';
  ate: number;
}

const VIDA_DO_ACESSO_MS = 3600 * 1000;
const MENOR_SENHA = 6;

const emailDe = (escrito: string) => escrito.trim().toLowerCase();

export type Contas = ReturnType<typeof criarContas>;

/** The accounts, the tills linked to them and the tokens that stand for them. */
export function criarContas(agora: () => number) {
  const contas: Conta[] = [];
  const caixas: Caixa[] = [];
  const tokens = new Map<string, Token>();

  function emitir(conta: Conta, tipo: Token['tipo']): string {
    const token = randomBytes(32).toString('base64url');
    tokens.set(token, {
      conta,
      tipo,
      ate: tipo === 'acesso' ? agora() + VIDA_DO_ACESSO_MS : Number.POSITIVE_INFINITY,
    });
    return token;
  }

  function donoDoToken(token: string, tipo: Token['tipo']): Conta {
    const achado = tokens.get(token);
    if (!achado || achado.tipo !== tipo) throw new Recusa(401, 'sessão inválida — entre de novo');
    if (agora() >= achado.ate) throw new Recusa(401, 'sessão vencida');
    return achado.conta;
  }

  const abrirSessao = (conta: Conta): Entrada => ({
    access_token: emitir(conta, 'acesso'),
    refresh_token: emitir(conta, 'renovacao'),
    user_type: conta.tipo,
    user_id: conta.id,
  });

  function contaDoEmail(email: string): Conta {
    const conta = contas.find((uma) => uma.email === emailDe(email));
    if (!conta) throw new Recusa(404, 'não existe conta com este e-mail');
    return conta;
  }

  function criar(dados: Omit<Conta, 'id' | 'caixa' | 'tipo'>): Conta {
    if (contas.some((uma) => uma.email === dados.email)) {
      throw new Recusa(409, 'já existe uma conta com este e-mail');
    }
    const conta: Conta = { ...dados, id: 1001 + contas.length, caixa: '', tipo: 'store_owner' };
    contas.push(conta);
    return conta;
  }

  function acharCaixa(email: string): Caixa {
    const caixa = caixas.find((um) => um.email === emailDe(email));
    if (!caixa) throw new Recusa(404, 'não existe caixa com este e-mail');
    return caixa;
  }

  return {
    contas: contas as readonly Conta[],
    caixas: caixas as readonly Caixa[],

    registrar({ nome, email, senha, whatsapp, pergunta, chaveMestre }: NovaConta): Conta {
      if (!/^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(emailDe(email))) throw new Recusa(422, 'e-mail inválido');
      if (!/^\d{10,11}$/.test(whatsapp)) throw new Recusa(422, 'informe o seu WhatsApp com DDD');
      conferirSenhaNova(senha);
      return criar({
        nome: nome.trim(),
        email: emailDe(email),
        whatsapp,
        senha: guardar(senha),
        pergunta: pergunta.trim(),
        chaveMestre: guardar(respostaDe(chaveMestre)),
      });
    },

    entrar(email: string, senha: string): Entrada {
      const conta = contaDoEmail(email);
      if (!confere(senha, conta.senha)) throw new Recusa(401, 'senha errada');
      return abrirSessao(conta);
    },

    abrirSessao,
    contaDoAcesso: (token: string): Conta => donoDoToken(token, 'acesso'),
    renovar: (token: string): string => emitir(donoDoToken(token, 'renovacao'), 'acesso'),
    /** Every session that is open now, as after a new key on the servers. */
    encerrarSessoes: (): void => tokens.clear(),

    perguntaDaChave: (email: string): string => contaDoEmail(email).pergunta,

    recuperarSenha(email: string, resposta: string, nova: string): void {
      const conta = contaDoEmail(email);
      if (!confere(respostaDe(resposta), conta.chaveMestre)) throw new Recusa(403, 'a resposta não confere');
      conferirSenhaNova(nova);
      conta.senha = guardar(nova);
    },

    registrarCaixa({ email, senha, chaveMestre, nomeDaLoja = '', cnpj = '' }: NovoCaixa): Caixa {
      if (caixas.some((um) => um.email === emailDe(email))) {
        throw new Recusa(409, 'já existe um caixa com este e-mail', { motivo: 'email_em_uso' });
      }
      if (cnpj && caixas.some((um) => um.email && um.cnpj === cnpj)) {
        throw new Recusa(409, 'já existe um caixa com este CNPJ', { motivo: 'cnpj_em_uso' });
      }
      const caixa: Caixa = {
        id: randomBytes(6).toString('hex'),
        email: emailDe(email),
        senha: guardar(senha),
        chaveMestre: chaveMestre ? guardar(respostaDe(chaveMestre)) : null,
        nomeDaLoja: nomeDaLoja.trim(),
        cnpj,
      };
      caixas.push(caixa);
      return caixa;
    },

    /** The till's e-mail and password open the account it belongs to, which is born here when there is none. */
    entrarPeloCaixa(email: string, senha: string): Entrada {
      const caixa = acharCaixa(email);
      if (!confere(senha, caixa.senha)) throw new Recusa(401, 'e-mail ou senha do caixa errados');
      const conta =
        contas.find((uma) => uma.caixa === caixa.id) ??
        contas.find((uma) => uma.email === caixa.email) ??
        criar({ nome: '', email: caixa.email, whatsapp: '', senha: null, pergunta: '', chaveMestre: null });
      conta.caixa = caixa.id;
      return abrirSessao(conta);
    },

    /** The till that the account is linked to; null for one that no longer exists. */
    caixaDaConta: (conta: Conta): Caixa | null => caixas.find(({ id }) => id === conta.caixa) ?? null,

    /** The account goes on pointing to it, as after a cleaning of the server's that went too far. */
    apagarCaixa(id: string): void {
      const lugar = caixas.findIndex((um) => um.id === id);
      if (lugar >= 0) caixas.splice(lugar, 1);
    },

    /** A till on somebody's counter belongs to the account that proves itself there. */
    vincularCaixa(conta: Conta, id: string): void {
      if (conta.caixa === id) return;
      if (conta.caixa) {
        throw new Recusa(409, 'esta conta já está ligada a outro caixa', { motivo: 'caixa_vivo' });
      }
      if (!caixas.some((um) => um.id === id)) throw new Recusa(404, 'este caixa não existe');
      if (contas.some((uma) => uma.caixa === id)) {
        throw new Recusa(409, 'este caixa já está ligado a outra conta');
      }
      conta.caixa = id;
    },

    /** Whoever forgot the till's password may prove it by the answer to the till's own question. */
    ligarCaixa(conta: Conta, email: string, senha: string): void {
      const caixa = acharCaixa(email);
      if (!confere(senha, caixa.senha) && !confere(respostaDe(senha), caixa.chaveMestre)) {
        throw new Recusa(403, 'e-mail ou senha do caixa errados');
      }
      if (contas.some((uma) => uma !== conta && uma.caixa === caixa.id)) {
        throw new Recusa(409, 'este caixa já está ligado a outra conta');
      }
      conta.caixa = caixa.id;
    },

    soltarCaixa(conta: Conta): void {
      const caixa = caixas.find((um) => um.id === conta.caixa);
      if (caixa) caixa.email = '';
      conta.caixa = '';
    },
  };
}

function conferirSenhaNova(senha: string): void {
  if (senha.length < MENOR_SENHA) {
    throw new Recusa(422, `a senha precisa de pelo menos ${MENOR_SENHA} caracteres`);
  }
}
