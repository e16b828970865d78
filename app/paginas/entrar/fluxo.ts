/*
 * Holds the state and the rules of the account screens: signing in, recovering a password, signing
 * up, and creating, linking or releasing the till. The whole state is one object that `mudar`
 * replaces and hands to `desenhar`, so the view only reads it and sends typing and clicks back.
 * Button requests go through `pedir`, which keeps the busy mark and the error, and the method that
 * asked then decides the next screen. `iniciar` has to run first, since it attaches the till's
 * listeners and picks the opening screen. After a wait, `estado` is read anew, because the person
 * may have typed meanwhile.
 */
import { ehFalha } from '../../base/ponte/contrato.ts';
import type { CaixaJunto, ContaDesktop, Passo, PdvContaDesktop } from './contrato.ts';
import { ehEmail, whatsappDe } from './regras.ts';

/**
 * The names are also the keys of `erros`, so each screen keeps its own message while another is
 * shown.
 */
export type Tela =
  | 'telaEntrar'
  | 'telaRecuperar'
  | 'telaRegistro'
  | 'telaLogada'
  | 'telaContaPdv'
  | 'telaLigarPdv'
  | 'telaPdvSemVinculo'
  | 'telaPdvPronto';

/**
 * The starting form, and the source of the `Campos` type: a field added here exists everywhere.
 * Some names are also passed to `focar` as ids, so renaming one means changing the element too.
 */
const VAZIOS = {
  email: '',
  senha: '',
  recEmail: '',
  recResposta: '',
  recNova: '',
  recNova2: '',
  regNome: '',
  regWhatsapp: '',
  regEmail: '',
  regSenha: '',
  regLoja: '',
  regCnpj: '',
  regIndicacao: '',
  regPergunta: '',
  regChave: '',
  pdvLoja: '',
  pdvCnpj: '',
  ligarEmail: '',
  ligarSenha: '',
};
export type Campos = typeof VAZIOS;
export type Campo = keyof Campos;

const TENTE_DE_NOVO = 'não deu certo — tente de novo';

/** Each button that sends a request: the screen that reads of its failure, and what it reads without a reason. */
const BOTOES = {
  entrar: { tela: 'telaEntrar', senao: TENTE_DE_NOVO },
  perguntar: { tela: 'telaRecuperar', senao: 'não achei uma chave mestre para este e-mail.' },
  trocarSenha: { tela: 'telaRecuperar', senao: 'não deu certo — confira a resposta.' },
  registrar: { tela: 'telaRegistro', senao: TENTE_DE_NOVO },
  sair: { tela: 'telaLogada', senao: TENTE_DE_NOVO },
  desvincular: { tela: 'telaLogada', senao: TENTE_DE_NOVO },
  criarCaixa: { tela: 'telaContaPdv', senao: TENTE_DE_NOVO },
  ligar: { tela: 'telaLigarPdv', senao: 'não deu certo' },
  vincular: { tela: 'telaPdvSemVinculo', senao: 'ainda não deu' },
} as const satisfies Record<string, { tela: Tela; senao: string }>;
type Botao = keyof typeof BOTOES;

/**
 * The width only grows: 6 at the click, then 15, 60 and 88 as the steps are told, and 100 on
 * success.
 */
const PASSOS: Record<Passo, Andamento> = {
  'ligando-o-caixa': { largura: 15, texto: 'Ligando o NuvraPDV neste computador…' },
  'criando-a-loja': { largura: 60, texto: 'Criando a sua loja no caixa…' },
  'ligando-as-contas': { largura: 88, texto: 'Ligando as duas contas…' },
};

/** The shop has a till already: a second one would be a second, empty store. */
const JA_TEM_CAIXA = ['cnpj_em_uso', 'email_em_uso', 'caixa_vivo'];

const COM_CAIXA = 'A Vitrine e o NuvraPDV já entram com esta conta.';
/** The till's tab knows the way on: install it, create it or link it. */
const SEM_CAIXA = 'A Vitrine já entra com esta conta. Para usar o NuvraPDV também, abra a aba dele.';
const notaDe = ({ pdv_vinculado }: { pdv_vinculado: boolean }) => (pdv_vinculado ? COM_CAIXA : SEM_CAIXA);

/**
 * The account exists whatever happened to the till, so this is a note and not an error. An
 * `impedimento` is shown as it came; an empty one, or no `caixa` at all, gives the invitation to
 * create it.
 */
function notaDoCaixa(caixa?: CaixaJunto): string {
  if (caixa?.ok) return 'O seu caixa já foi criado. A Vitrine e o NuvraPDV entram com esta conta.';
  return (
    caixa?.impedimento || 'Falta criar o seu caixa — abra a aba NuvraPDV e clique em criar. É um clique.'
  );
}

/** Where the keyboard begins on each screen. */
const PRIMEIRO: Record<Tela, string> = {
  telaEntrar: 'email',
  telaRecuperar: 'recEmail',
  telaRegistro: 'regNome',
  telaLogada: 'continuar',
  telaContaPdv: 'pdvLoja',
  telaLigarPdv: 'ligarEmail',
  telaPdvSemVinculo: 'tentarDeNovo',
  telaPdvPronto: 'comecar',
};

interface Andamento {
  largura: number;
  texto: string;
}

export interface Estado {
  tela: Tela;
  campos: Campos;
  erros: Partial<Record<Tela, string>>;
  /**
   * One mark for each button, so a slow request blocks only its own button. A missing key counts
   * as free.
   */
  ocupado: Partial<Record<Botao, boolean>>;
  /** Nobody signed out: the server has ended the session. */
  terminou: boolean;
  /** The password was just recovered and waits to be used once. */
  senhaTrocada: boolean;
  /** The security question; empty until it is known. */
  pergunta: string;
  logada: { email: string; nota: string; podeDesvincular: boolean };
  /** The unlinking waits for a yes or a no. */
  confirmando: boolean;
  desvinculado: boolean;
  /**
   * True once the account's data have brought a store name; what the person typed does not count.
   */
  lojaConhecida: boolean;
  /**
   * Null while there is no progress to show. After a success it stays at 100.
   */
  andamento: Andamento | null;
  /** Why the till is to be linked and not created; empty when nobody refused anything. */
  motivoDeLigar: string;
}

interface Opcoes {
  conta: ContaDesktop;
  caixa: PdvContaDesktop;
  /** Called after every change, and done when it returns. */
  desenhar(estado: Estado): void;
  /**
   * Called after the drawing, so that the element with this id is already there.
   */
  focar(id: string): void;
}

export type Fluxo = ReturnType<typeof criarFluxo>;

/** What happens on the account screens, apart from how they look. */
export function criarFluxo({ conta, caixa, desenhar, focar }: Opcoes) {
  // The only copy of the state. It is replaced and not altered in place, so a reference taken
  // before a wait still holds the old values.
  let estado: Estado = {
    tela: 'telaEntrar',
    campos: VAZIOS,
    erros: {},
    ocupado: {},
    terminou: false,
    senhaTrocada: false,
    pergunta: '',
    logada: { email: '', nota: '', podeDesvincular: false },
    confirmando: false,
    desvinculado: false,
    lojaConhecida: false,
    andamento: null,
    motivoDeLigar: '',
  };

  function mudar(parte: Partial<Estado>): void {
    estado = { ...estado, ...parte };
    desenhar(estado);
  }

  // Merges into the fields as they are at this moment, so filling one after a wait does not undo
  // what was typed in the others.
  const preencher = (campos: Partial<Campos>) => mudar({ campos: { ...estado.campos, ...campos } });
  const dizerErro = (tela: Tela, erro: string) => mudar({ erros: { ...estado.erros, [tela]: erro } });

  // Leaving or reopening a screen also withdraws a pending question about unlinking, so it cannot
  // be found open later.
  function mostrar(tela: Tela, foco = PRIMEIRO[tela]): void {
    mudar({ tela, confirmando: false });
    focar(foco);
  }

  /** One request for each button at a time. Null when the request itself failed, or another is on its way. */
  async function pedir<R extends { ok: boolean; erro?: string }>(
    botao: Botao,
    pedido: () => Promise<R>,
  ): Promise<R | null> {
    // Checked and marked without a wait in between, so two clicks in a row cannot both get
    // through.
    if (estado.ocupado[botao]) return null;
    const { tela, senao } = BOTOES[botao];
    mudar({ ocupado: { ...estado.ocupado, [botao]: true }, erros: { ...estado.erros, [tela]: '' } });
    let resposta: R | null = null;
    try {
      resposta = await pedido();
    } catch {
      // Said below like any other failure.
    }
    // An empty `erro` falls back to the button's text just as a missing answer does, so a failure
    // is never silent.
    const erro = resposta?.ok ? '' : resposta?.erro || senao;
    // Runs before the caller sees the answer. A caller that wants another message, or none, has to
    // change it afterwards.
    mudar({ ocupado: { ...estado.ocupado, [botao]: false }, erros: { ...estado.erros, [tela]: erro } });
    return resposta;
  }

  // Null when the state cannot be learned, whether the call threw or `ehFalha` recognised the
  // answer as a failure. The flow then goes on as if nobody were signed in.
  async function quemEsta() {
    try {
      const quem = await conta.estado();
      return ehFalha(quem) ? null : quem;
    } catch {
      return null;
    }
  }

  async function mostrarEntrada(): Promise<void> {
    const quem = await quemEsta();
    const ultimo = quem?.ultimo_email ?? '';
    mudar({ terminou: quem?.logado === false && quem.terminou });
    // Without a remembered e-mail the field keeps what it holds, and the keyboard starts there
    // instead of at the password.
    if (ultimo) preencher({ email: ultimo });
    mostrar('telaEntrar', ultimo ? 'senha' : 'email');
  }

  function entrou({ email }: { email: string }, nota: string): void {
    // Clears the messages of all screens: one from a failed sign-in would otherwise be read again
    // after signing out.
    mudar({ logada: { email, nota, podeDesvincular: false }, senhaTrocada: false, erros: {} });
    // What was a secret a moment ago has no business in a hidden form.
    preencher({ senha: '', regSenha: '', regChave: '' });
    mostrar('telaLogada');
  }

  function esquecerRespostas(): void {
    mudar({ pergunta: '' });
    preencher({ recResposta: '', recNova: '', recNova2: '' });
  }

  async function irParaCriarCaixa(): Promise<void> {
    // Shown before the data arrive, so the person can begin typing at once.
    mostrar('telaContaPdv');
    try {
      const quem = await quemEsta();
      if (!quem?.logado) return;
      const resposta = await conta.dadosDaLoja();
      const loja = ehFalha(resposta) ? quem : resposta;
      const nome = loja.nome_loja || quem.nome_loja;
      // Read only after the waits, so a name typed meanwhile wins. With "Escrito à mão" typed and
      // the CNPJ left empty, only the CNPJ is filled.
      const { pdvLoja, pdvCnpj } = estado.campos;
      preencher({ pdvLoja: pdvLoja || nome, pdvCnpj: pdvCnpj || loja.cnpj || quem.cnpj });
      mudar({ lojaConhecida: nome !== '' });
    } catch {
      // The shopkeeper types it.
    }
  }

  function irParaLigar(motivoDeLigar = ''): void {
    mudar({ motivoDeLigar });
    mostrar('telaLigarPdv');
  }

  /** False for a name that is no screen of its own. */
  function mostrarPedida(nome: string): boolean {
    // Not awaited: the screen is shown before its first wait, and its failures are caught inside.
    if (nome === 'pdv') irParaCriarCaixa();
    else if (nome === 'pdv-ligar') irParaLigar();
    else return false;
    return true;
  }

  return {
    async iniciar(telaPedida: string): Promise<void> {
      // Both listeners are attached before the first wait, so nothing told while the account is
      // being asked is missed.
      caixa.aoMostrar(mostrarPedida);
      caixa.aoAndar((passo) => {
        // A step that is not in the table gives undefined and is passed over.
        const andamento = PASSOS[passo];
        // Steps of a creation that an earlier page began have no end to wait for here.
        if (andamento && estado.ocupado.criarCaixa) mudar({ andamento });
      });
      const quem = await quemEsta();
      if (!quem?.logado) return mostrarEntrada();
      // Set even when a till screen opens first, because the account screen may be reached later.
      mudar({ logada: { email: quem.email, nota: notaDe(quem), podeDesvincular: quem.pdv_vinculado } });
      if (!mostrarPedida(telaPedida)) mostrar('telaLogada');
    },

    digitar(campo: Campo, valor: string): void {
      // Another account has another question.
      if (campo === 'recEmail') esquecerRespostas();
      preencher({ [campo]: valor });
    },
    mostrar,
    irParaCriarCaixa,
    irParaLigar,

    async entrar(): Promise<void> {
      const { email, senha } = estado.campos;
      const resposta = await pedir('entrar', () => conta.entrar(email.trim(), senha));
      if (!resposta?.ok) return;
      // The sign-in's answer is not used to judge the till, so the state is asked for again. If
      // that fails, the note promises no till.
      const quem = await quemEsta();
      entrou(resposta, notaDe({ pdv_vinculado: quem?.logado === true && quem.pdv_vinculado }));
    },

    esqueciASenha(): void {
      mudar({ erros: { ...estado.erros, telaRecuperar: '' } });
      esquecerRespostas();
      // Carries over the address already typed for the sign-in. It has to come after the answers
      // are forgotten, which would not touch it, and before the screen is shown.
      preencher({ recEmail: estado.campos.email.trim() });
      mostrar('telaRecuperar');
    },

    async perguntar(): Promise<void> {
      const { recEmail } = estado.campos;
      const resposta = await pedir('perguntar', () => conta.perguntaDaChave(recEmail.trim()));
      // Drops an answer about an address that has been edited since: its question would belong to
      // another account.
      if (!resposta?.ok || recEmail !== estado.campos.recEmail) return;
      // `pedir` saw a success and left no error, so the missing question has to be told here.
      if (!resposta.pergunta) return dizerErro('telaRecuperar', BOTOES.perguntar.senao);
      mudar({ pergunta: resposta.pergunta });
      focar('recResposta');
    },

    async trocarSenha(): Promise<void> {
      const { recEmail, recResposta, recNova, recNova2 } = estado.campos;
      if (recNova !== recNova2) return dizerErro('telaRecuperar', 'As duas senhas novas não são iguais.');
      const email = recEmail.trim();
      const resposta = await pedir('trocarSenha', () => conta.recuperarSenha(email, recResposta, recNova));
      if (!resposta?.ok) return;
      mudar({ senhaTrocada: true, erros: {} });
      esquecerRespostas();
      // The address moves to the sign-in form and the old password goes, leaving only the new one
      // to type.
      preencher({ email, senha: '', recEmail: '' });
      mostrar('telaEntrar', 'senha');
    },

    async registrar(): Promise<void> {
      const { campos } = estado;
      const email = campos.regEmail.trim();
      // The checks stop at the first fault, so one message is shown and the keyboard goes to the
      // field it speaks of.
      if (!ehEmail(email)) {
        dizerErro('telaRegistro', 'escreva um e-mail de verdade (ex.: maria@exemplo.com)');
        return focar('regEmail');
      }
      // What is sent is this cleaned number and not the text typed: +55 (11) 98765-4321 goes out
      // as 11987654321.
      const whatsapp = whatsappDe(campos.regWhatsapp);
      if (!whatsapp) {
        dizerErro(
          'telaRegistro',
          'Informe o seu WhatsApp com DDD — é por ele que a gente te ajuda a começar.',
        );
        return focar('regWhatsapp');
      }
      const resposta = await pedir('registrar', () =>
        conta.registrar({
          nome: campos.regNome.trim(),
          whatsapp,
          email,
          senha: campos.regSenha,
          nomeLoja: campos.regLoja.trim(),
          cnpj: campos.regCnpj.trim(),
          chaveMestre: campos.regChave.trim(),
          pergunta: campos.regPergunta.trim(),
          indicacao: campos.regIndicacao.trim(),
        }),
      );
      if (!resposta?.ok) return;
      entrou(resposta, notaDoCaixa(resposta.caixa));
    },

    async sair(): Promise<void> {
      const resposta = await pedir('sair', () => conta.sair());
      if (resposta?.ok) await mostrarEntrada();
    },

    confirmarDesvinculo(): void {
      dizerErro('telaLogada', '');
      mudar({ confirmando: true });
      focar('manterCaixa');
    },

    manterCaixa: () => mostrar('telaLogada', 'soltarCaixa'),

    async desvincular(): Promise<void> {
      const resposta = await pedir('desvincular', () => caixa.desvincular());
      // Closes the question; the message that `pedir` left for this screen stays readable.
      if (!resposta?.ok) return mostrar('telaLogada', 'soltarCaixa');
      mudar({ desvinculado: true, logada: { ...estado.logada, podeDesvincular: false } });
      await irParaCriarCaixa();
    },

    async criarCaixa(): Promise<void> {
      // `pedir` would refuse a second call too, but by returning null, and the lines below would
      // then remove the progress of the creation still running.
      if (estado.ocupado.criarCaixa) return;
      const { pdvLoja, pdvCnpj } = estado.campos;
      mudar({ andamento: { largura: 6, texto: 'Começando…' } });
      const resposta = await pedir('criarCaixa', () =>
        caixa.registrar({ nomeLoja: pdvLoja.trim(), cnpj: pdvCnpj.trim() }),
      );
      if (resposta?.ok) {
        mudar({ andamento: { largura: 100, texto: 'Pronto.' } });
        return mostrar(resposta.vinculado ? 'telaPdvPronto' : 'telaPdvSemVinculo');
      }
      mudar({ andamento: null });
      const motivo = resposta && 'motivo' in resposta ? resposta.motivo : '';
      // Only the reasons in the list lead on to linking. With `sem_internet` the person stays here
      // and reads the message `pedir` has left.
      if (!resposta || !JA_TEM_CAIXA.includes(motivo ?? '')) return;
      // The same words are about to be shown as the reason for linking, so they leave the creation
      // screen.
      dizerErro('telaContaPdv', '');
      irParaLigar(resposta.erro);
      // Overrides the e-mail field that `irParaLigar` has just focused, as the next lines fill it
      // in when it is empty.
      focar('ligarSenha');
      const quem = await quemEsta();
      if (quem?.logado && !estado.campos.ligarEmail) preencher({ ligarEmail: quem.email });
    },

    async ligar(): Promise<void> {
      const { ligarEmail, ligarSenha } = estado.campos;
      const resposta = await pedir('ligar', () => caixa.ligar(ligarEmail.trim(), ligarSenha));
      if (!resposta?.ok) return;
      // Only after success: a refused password stays in the field to be corrected.
      preencher({ ligarSenha: '' });
      mostrar('telaPdvPronto');
    },

    async vincular(): Promise<void> {
      const resposta = await pedir('vincular', () => caixa.vincular());
      if (resposta?.ok) mostrar('telaPdvPronto');
    },

    /** Without the bridge, whoever holds the page takes this address as the wish to close. */
    fechar(): void {
      // With no bridge `conta` is undefined, so the call itself throws and the address below is
      // used.
      try {
        conta.fecharLogin();
      } catch {
        location.href = 'acao-fechar-conta';
      }
    },
  };
}
