/*
 * Sends a single checked action to the method that carries it out and returns its one outcome.
 * `colocar` and `anotar` are excluded by type, since neighbours of those kinds are grouped and
 * handled before this point. Questions about the shop are answered here: sales go through the
 * rules as a report command, and the other subjects become a `ShopQuestion` put to the till.
 * Errors are not caught in these methods, so they reach `darOPasso`'s caller, which turns them
 * into outcomes.
 */
import { simplificar } from '../../../whatsapp/frases.ts';
import { perguntarAoCaixa } from '../../loja/perguntarAoCaixa.ts';
import type { ShopQuestion } from '../../loja/perguntas.ts';
import type { Acao, ActionOutcome, VoiceAction } from '../tipos.ts';
import { cadastrarCliente, cadastrarProduto, mudarProduto } from './cadastro.ts';
import { tirar, trocar } from './carrinho.ts';
import { abrirAGaveta, abrirCaixa, fecharCaixa, movimentar } from './dia.ts';
import type { Maos } from './maos.ts';
import { darDesconto, pagar, pagarAvulso, porAcrescimo } from './pagamento.ts';
import { procurar } from './procura.ts';
import { pelasRegras } from './resultado.ts';
import { apertar, clicar, fecharAJanela, irPara, preencher } from './tela.ts';

/** Does what stands by itself. */
export async function umaAcao(
  acao: Exclude<VoiceAction, Acao<'colocar' | 'anotar'>>,
  maos: Maos,
): Promise<ActionOutcome> {
  switch (acao.tipo) {
    case 'consultar':
      return consultar(acao, maos);
    case 'procurar':
      return procurar(acao.termo, maos);
    case 'tirar':
      return tirar(acao, maos);
    case 'trocar':
      return trocar(acao, maos);
    case 'pagar':
      return pagar(acao, maos);
    case 'pix_avulso':
      return pagarAvulso(acao, maos);
    case 'desconto':
      return darDesconto(acao, maos);
    case 'acrescimo':
      return porAcrescimo(acao, maos);
    case 'abrir_caixa':
      return abrirCaixa(acao, maos);
    case 'fechar_caixa':
      return fecharCaixa(maos);
    // Both directions share one method, because `movimentar` reads `tipo` again to build the
    // script and the sentence.
    case 'sangria':
    case 'suprimento':
      return movimentar(acao, maos);
    case 'abrir_gaveta':
      return abrirAGaveta(maos);
    case 'cadastrar_produto':
      return cadastrarProduto(acao, maos);
    case 'editar_produto':
      return mudarProduto(acao.produto.id, acao.mudar, maos);
    // Incoming stock is a product edit that carries an amount to add, so 5 is passed as
    // `somarEstoque: 5` and not as the new stock.
    case 'entrada_estoque':
      return mudarProduto(acao.produto.id, { somarEstoque: acao.quantidade }, maos);
    case 'cadastrar_cliente':
      return cadastrarCliente(acao, maos);
    case 'ir_para':
      return irPara(acao, maos);
    case 'fechar_janela':
      return fecharAJanela(maos);
    case 'clicar':
      return clicar(acao, maos);
    case 'preencher':
      return preencher(acao, maos);
    case 'apertar':
      return apertar(acao, maos);
    // `razidi` is made once with the hands and not for each turn, so these actions reach the same
    // object throughout the conversation.
    case 'loja':
    case 'vitrine':
    case 'mostrar_razidi':
      return maos.razidi.fazer(acao);
    // A type without a case above gets a spoken refusal instead of an undefined outcome.
    default:
      return { ok: false, texto: 'Não sei fazer isso pela voz.' };
  }
}

/**
 * Sales are split off first, which is why `perguntaSobre` can leave `vendas` out of its subjects.
 * `periodo` matters to the sales report alone, and `nome` to the other subjects.
 */
async function consultar({ assunto, nome, periodo }: Acao<'consultar'>, maos: Maos): Promise<ActionOutcome> {
  if (assunto === 'vendas') {
    return pelasRegras({ tipo: 'relatorio', periodo, foco: 'resumo' }, 'Não consegui ler as vendas.', maos);
  }
  // Whatever sentence comes back counts as a success, even one that says nothing was found. A
  // failure shows up here just as a thrown error.
  return { ok: true, texto: await perguntarAoCaixa(perguntaSobre(assunto, nome), maos.programa) };
}

function perguntaSobre(assunto: Exclude<Acao<'consultar'>['assunto'], 'vendas'>, nome: string): ShopQuestion {
  const dito = simplificar(nome);
  switch (assunto) {
    case 'fiado':
      return { tipo: 'fiado', nome: dito };
    case 'comanda':
      // The first run of digits wins: `comanda 12` asks for `12`. With no digits the whole
      // simplified name is the search term, so a tab can be asked for by name.
      return { tipo: 'comanda', termo: /\d+/.exec(dito)?.[0] ?? dito };
    case 'caixa':
      return { tipo: 'caixaAgora' };
    default:
      return { tipo: assunto };
  }
}
