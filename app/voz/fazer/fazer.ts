/*
 * Carries out a voice command and returns the sentence to say back. Screen changes and lists have
 * their own path in `fazer`; the other kinds go through one switch that builds code for the till,
 * has it run and words the result. `mundo` is handed down throughout: it holds the programme, and
 * its `perguntar` takes a question that waits for an answer. Lists and payments after a cart call
 * back into the same functions, so a command inside a list runs as it does alone, apart from the
 * stops between steps.
 */
import { JS_DE_FECHAR_O_CAIXA, jsDeAbrirOCaixa } from '../caixa/abertura.ts';
import { jsDoRelatorio } from '../caixa/leituras.ts';
import { conteudoDoModal, jsDoModal } from '../caixa/modal.ts';
import { jsDoPagamento } from '../caixa/pagamento.ts';
import { jsDaAbaDoCaixa, jsDoCarrinho } from '../caixa/venda.ts';
import { emReaisFalado } from '../dinheiroFalado.ts';
import { type CommandResult, respostaDoComando, type SalesFigures } from '../falas.ts';
import type { Aba, EmOrdem, FormaDita, Pagamento, VoiceCommand } from '../tipos.ts';
import { dizerOTotal, estaNoCarrinho, postosEmTexto, tirarOuTrocar } from './carrinho.ts';
import { fazerNoCaixa, lerNoCaixa, type Mundo, mexerNaVenda, mudarOTotal, SEM_CAIXA } from './programa.ts';
import { irPara } from './telas.ts';

export interface Feito {
  /** What was carried out in the end. */
  comando: VoiceCommand;
  resposta: string;
}

/** Carries a command out and says how it went. */
export async function fazer(comando: VoiceCommand, mundo: Mundo): Promise<Feito> {
  if (comando.tipo === 'irPara') {
    const resposta = await irPara(comando, mundo);
    // Null means that no screen has the name, and nothing else leads to the alternative: an
    // ambiguous name or a till that does not answer comes back as text and ends here.
    if (resposta === null && comando.alternativa) return fazer(comando.alternativa, mundo);
    return { comando, resposta: resposta ?? `Não achei nenhuma tela chamada ${comando.nome}.` };
  }
  if (comando.tipo === 'emOrdem') return { comando, resposta: await fazerEmOrdem(comando, mundo) };
  return { comando, resposta: await fazerEResponder(comando, mundo) };
}

/** What follows a question or a refusal was said for a cart that is not there yet: it is told, and not done. */
async function fazerEmOrdem({ comandos, faltou = [] }: EmOrdem, mundo: Mundo): Promise<string> {
  const textos: string[] = [];
  for (const [i, comando] of comandos.entries()) {
    let perguntou = false;
    // The wrapper passes the question on and notes that this step asked one. The flag is new for
    // each step, so an earlier question cannot stop a later one.
    const perguntar: Mundo['perguntar'] = (pergunta) => {
      perguntou = true;
      mundo.perguntar(pergunta);
    };
    // The switch only words these two kinds, so their question is put here, through the wrapper.
    if (comando.tipo === 'confirmar') perguntar({ tipo: 'confirmar', comando: comando.comando });
    if (comando.tipo === 'duvida') perguntar(comando);
    const { resposta } = await fazer(comando, { ...mundo, perguntar });
    const falta = comandos.slice(i + 1);
    // A refusal is known by its first words alone. Whoever rewords an answer such as "Não achei
    // nenhuma tela" must keep this pattern in step.
    const negou = /^(?:Não|O caixa não|O carrinho)/.test(resposta);
    // A question stops all that follows. A refusal stops it only where a payment is still to come:
    // in "cart, payment", a cart that was refused must not be charged. After the last command
    // nothing is left to put off.
    if (falta.length > 0 && (perguntou || (negou && falta.some(({ tipo }) => tipo === 'pagamento'))))
      return [...textos, 'O resto fica para depois.', resposta].join(' ');
    textos.push(resposta);
  }
  return [...textos, ...(faltou.length > 0 ? [`Não fiz: ${faltou.join(', ')}.`] : [])].join(' ');
}

async function fazerEResponder(comando: VoiceCommand, mundo: Mundo): Promise<string> {
  const noCaixa = (codigo: string) => fazerNoCaixa<CommandResult>(mundo, codigo);
  switch (comando.tipo) {
    case 'aba':
      return abrirAba(comando, mundo);
    case 'vendasDeHoje':
    case 'relatorio': {
      const dados = await lerNoCaixa<SalesFigures | { ok: false }>(
        mundo.programa,
        jsDoRelatorio(comando.periodo),
      );
      if (!dados?.ok) return respostaDoComando(comando, { ok: false });
      // The figures are spoken either way.
      await noCaixa(jsDoModal(conteudoDoModal(comando, dados))).catch(() => null);
      return respostaDoComando(comando, dados);
    }
    case 'orcamento': {
      // Here the drawing is the result itself, so a failure is told, whereas the report above
      // still has its figures to speak.
      const desenhado = await noCaixa(jsDoModal(conteudoDoModal(comando)));
      return desenhado ? respostaDoComando(comando) : SEM_CAIXA;
    }
    case 'abrirCaixa':
      if (comando.naoEntendiOValor) return respostaDoComando(comando);
      return respostaDoComando(comando, (await noCaixa(jsDeAbrirOCaixa(comando.valor))) ?? { ok: false });
    case 'fecharCaixa':
      return respostaDoComando(comando, (await noCaixa(JS_DE_FECHAR_O_CAIXA)) ?? { ok: false });
    case 'pagamento': {
      const { forma, recebido } = comando;
      // No answer from the till is turned into a refusal with its reason, so that both go through
      // the same wording below.
      const aberto = (await mexerNaVenda<CommandResult>(mundo, jsDoPagamento(forma, recebido))) ?? {
        ok: false,
        motivo: SEM_CAIXA,
      };
      return aberto.ok && forma
        ? pagamentoEmTexto({ ...comando, forma }, aberto.total ?? 0)
        : respostaDoComando(comando, aberto);
    }
    case 'totalDoCarrinho':
      return dizerOTotal(mundo);
    case 'tirar':
      // The alternative goes in as a list of one, because `fazerEmOrdem` is what puts the question
      // of a "confirmar" or a "duvida".
      return comando.senao && !(await estaNoCarrinho(comando.termo, mundo))
        ? fazerEmOrdem({ tipo: 'emOrdem', comandos: [comando.senao] }, mundo)
        : tirarOuTrocar(comando, mundo);
    case 'trocar':
      return tirarOuTrocar(comando, mundo);
    case 'carrinho': {
      const posto = await mudarOTotal<CommandResult>(mundo, jsDoCarrinho(comando.itens));
      const texto = postosEmTexto(comando, posto, SEM_CAIXA);
      if (!posto?.ok) return texto;
      const { duvida, cobrar, naoAchei } = comando;
      if (duvida) mundo.perguntar(duvida);
      // Both lists must be empty: what the phrase reading missed and what the till missed. An
      // answer without a list counts as incomplete, so nothing is charged then.
      const entrouTudo = naoAchei.length === 0 && posto.naoAchei?.length === 0;
      return cobrar && entrouTudo ? `${texto} ${await fazerEResponder(cobrar, mundo)}` : texto;
    }
    default:
      return respostaDoComando(comando);
  }
}

async function abrirAba(comando: Aba, mundo: Mundo): Promise<string> {
  if (comando.onde === 'programa') {
    mundo.programa.trocar(comando.aba);
    return respostaDoComando(comando);
  }
  // Null means that the till did not answer; `abriu: false` means that it answered and kept the
  // tab shut. The two get different sentences.
  const feito = await fazerNoCaixa<{ abriu: boolean }>(mundo, jsDaAbaDoCaixa(comando.aba));
  if (!feito) return SEM_CAIXA;
  return feito.abriu
    ? respostaDoComando(comando)
    : `O caixa não deixou abrir ${comando.nome}. O motivo está na tela.`;
}

const NA_FORMA: Record<FormaDita, string> = {
  PIX: 'no PIX',
  Cartão: 'no cartão de crédito',
  Débito: 'no débito',
  Dinheiro: 'em dinheiro',
};

function pagamentoEmTexto({ forma, recebido }: Pagamento & { forma: FormaDita }, total: number): string {
  const aberto = `Abri o pagamento ${NA_FORMA[forma]}`;
  if (recebido === undefined) return `${aberto}: ${emReaisFalado(total)}. Confirme na tela.`;
  // Rounded to cents, since 0.3 - 0.1 gives 0.19999999999999998. With 50 received for 32.90 the
  // change is 17.10; the exact amount gives 0 and takes the second sentence.
  const troco = Math.round((recebido - total) * 100) / 100;
  return troco < 0
    ? `${aberto}, mas ${emReaisFalado(recebido)} não cobre a conta de ${emReaisFalado(total)}. Confirme na tela.`
    : `${aberto}: recebendo ${emReaisFalado(recebido)}, o troco é ${emReaisFalado(troco)}. Confirme na tela.`;
}
