/*
 * Joins the account and the till behind two groups of requests, `daConta` and `doCaixa`, which
 * answer with results a page can show. A successful change of account goes through `mudando`,
 * which tells the rest of the program; a till that has become linked goes through `caixaLigado`,
 * which renews its session and has the account look at the link again. Nothing is stored here:
 * state stays with the two objects passed in.
 */
import { mensagemDe, type Resposta } from '../base/resposta.ts';
import { registroDe, textoDe } from '../base/valores.ts';
import type { CaixaCriado, CaixaJunto, ContaCriada, NovoCaixa, Passo } from '../paginas/entrar/contrato.ts';
import type { CaixaDaConta, PdvPanelReply } from './caixa.ts';
import type { DadosDoRegistro, PanelAccount } from './conta.ts';
import { semConexao } from './frases.ts';
import { deuCerto, erroDe } from './servidor.ts';

interface Opcoes {
  conta: PanelAccount;
  caixa: CaixaDaConta;
  aoMudarConta: () => void;
  avisarOAndamento: (passo: Passo) => void;
}

/** What the account screens ask for, and in which order it is done. */
export function criarPerguntas({ conta, caixa, aoMudarConta, avisarOAndamento }: Opcoes) {
  // Neither call is waited for, so the page has its answer before the account has caught up with
  // the new link.
  function caixaLigado(): void {
    caixa.renovarSessaoDoPdv();
    conta.atualizarPdv(true);
  }

  // A refusal is handed back without an announcement, and a rejection passes straight to the
  // caller.
  async function mudando<T extends Resposta>(pedido: Promise<T>): Promise<T> {
    const resposta = await pedido;
    if (resposta.ok) aoMudarConta();
    return resposta;
  }

  /** Tried while the answer to the security question is still at hand: the program never keeps it. */
  async function criarOCaixaJunto(dados: DadosDoRegistro): Promise<CaixaJunto> {
    const { nomeLoja = '', cnpj = '', chaveMestre, pergunta } = dados;
    // The result is not looked at: creation is tried either way, and its reply tells whether there
    // is a till.
    await caixa.garantirOCaixaDePe();
    const resposta = await caixa.criarOCaixa({
      nome_loja: nomeLoja,
      cnpj,
      chave_mestre: chaveMestre,
      chave_mestre_pergunta: pergunta,
    });
    if (!resposta.ok) {
      // Only an occupied till is worth telling at sign-up; any other refusal, such as no till on
      // this computer, gives an empty `impedimento`.
      return { ok: false, impedimento: resposta.ocupado ? resposta.erro : '' };
    }
    caixaLigado();
    // A reply that leaves `vinculado` out counts as linked; only an explicit false does not.
    return { ok: true, vinculado: resposta.dados.vinculado !== false };
  }

  return {
    daConta: {
      estado: () => conta.estado(),
      entrar: (email: string, senha: string) => mudando(conta.entrar(email, senha)),
      entrarComPdv: (email: string, senha: string) => mudando(conta.entrarComPdv(email, senha)),

      async registrar(dados: DadosDoRegistro): Promise<ContaCriada> {
        const criada = await mudando(conta.registrar(dados));
        // The till's result is nested under `caixa`, so a refusal there leaves the `ok` of the new
        // account as it was.
        return criada.ok ? { ...criada, caixa: await criarOCaixaJunto(dados) } : criada;
      },

      sair(): { ok: true } {
        conta.sair();
        aoMudarConta();
        return { ok: true };
      },

      // Only a rejection becomes the no-connection phrase; a refusal that the account resolves
      // with keeps its own text.
      perguntaDaChave: (email: string) => conta.perguntaDaChave(email).catch(semConexao),
      recuperarSenha: (email: string, resposta: string, nova: string) =>
        conta.recuperarSenha(email, resposta, nova).catch(semConexao),
      dadosDaLoja: () => conta.dadosDaLoja(),
    },

    doCaixa: {
      async registrar({ nomeLoja, cnpj }: NovoCaixa): Promise<CaixaCriado> {
        avisarOAndamento('ligando-o-caixa');
        await caixa.garantirOCaixaDePe();
        avisarOAndamento('criando-a-loja');
        const resposta = await caixa.criarOCaixa({ nome_loja: nomeLoja, cnpj });
        // Whole, so that the page reads its `motivo`: the way out may be to link the till that exists.
        if (!resposta.ok) return resposta;
        // Told only once the till exists, so a refused creation stops at 'criando-a-loja'.
        avisarOAndamento('ligando-as-contas');
        const vinculado = resposta.dados.vinculado !== false;
        if (vinculado) caixaLigado();
        return { ok: true, vinculado };
      },

      async vincular(): Promise<PdvPanelReply> {
        const resposta = await caixa.vincularOCaixa();
        if (resposta.ok) caixaLigado();
        return resposta;
      },

      // Unlinking is announced like a change of account, whereas linking goes through
      // `caixaLigado`.
      desvincular: () => mudando(conta.desvincularPdv()),

      async ligar(email: string, senha: string): Promise<Resposta> {
        const token = await conta.tokenValido();
        if (!token) return { ok: false, erro: 'entre na sua conta primeiro' };
        try {
          const resposta = await conta.chamar('/api/auth/vincular-pdv', {
            method: 'POST',
            token,
            corpo: { email, senha },
          });
          if (!deuCerto(resposta)) {
            const { erro } = registroDe(resposta.dados);
            // The server's `error` comes first, then its `erro`, then the fixed phrase: a 403 with
            // `error: 'errada'` shows 'errada'.
            return { ok: false, erro: erroDe(resposta, textoDe(erro) || 'não deu certo') };
          }
        } catch (erro) {
          return { ok: false, erro: `não consegui falar com o servidor: ${mensagemDe(erro)}` };
        }
        // Reached only after the server has confirmed the link, since both failures return
        // earlier.
        caixaLigado();
        return { ok: true };
      },
    },
  };
}
