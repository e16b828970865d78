import { JS_DE_FECHAR_O_CAIXA, jsDeAbrirOCaixa } from '../caixa/abertura.ts';
import { jsDoRelatorio } from '../caixa/leituras.ts';
import { conteudoDoModal, jsDoModal } from '../caixa/modal.ts';
import { jsDoPagamento } from '../caixa/pagamento.ts';
import { jsDaAbaDoCaixa, jsDoCarrinho } from '../caixa/venda.ts';
import { emReaisFalado } from '../dinheiroFalado.ts';
import { type CommandResult, respostaDoComando, type SalesFigures } from '../falas.ts';
import type { Aba, FormaDita, Pagamento, VoiceCommand } from '../tipos.ts';
import { dizerOTotal, postosEmTexto, tirarOuTrocar } from './carrinho.ts';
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
    if (resposta === null && comando.alternativa) return fazer(comando.alternativa, mundo);
    return { comando, resposta: resposta ?? `Não achei nenhuma tela chamada ${comando.nome}.` };
  }
  return { comando, resposta: await fazerEResponder(comando, mundo) };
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
    case 'trocar':
      return tirarOuTrocar(comando, mundo);
    case 'carrinho': {
      const posto = await mudarOTotal<CommandResult>(mundo, jsDoCarrinho(comando.itens));
      const texto = postosEmTexto(comando, posto, SEM_CAIXA);
      if (!posto?.ok) return texto;
      const { duvida, cobrar, naoAchei } = comando;
      if (duvida) mundo.perguntar(duvida);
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
  const troco = Math.round((recebido - total) * 100) / 100;
  return troco < 0
    ? `${aberto}, mas ${emReaisFalado(recebido)} não cobre a conta de ${emReaisFalado(total)}. Confirme na tela.`
    : `${aberto}: recebendo ${emReaisFalado(recebido)}, o troco é ${emReaisFalado(troco)}. Confirme na tela.`;
}
