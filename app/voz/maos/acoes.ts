/*
 * Holds one table with a row for each kind of voice action: how it is done, which others it may be
 * done with, what is asked first and which numbers must have been spoken. `linhaDa` finds the row
 * from the action's `tipo`, and callers read the rules there instead of testing kinds themselves.
 * The work is done by the imported functions. The rows adapt their arguments where an action and
 * its function differ in shape.
 */
import { conjunto } from '../../lingua/frases.ts';
import { reaisDaVoz } from '../dinheiroFalado.ts';
import { itensEmTexto } from '../falas.ts';
import type { Escolha } from '../tipos.ts';
import { unidadeDe } from '../unidades.ts';
import { cadastrarCliente, cadastrarProduto, mudarProduto } from './cadastro.ts';
import { consultar, orcamento, perguntar, relatorio } from './consulta.ts';
import { abrirAGaveta, abrirCaixa, fecharCaixa, movimentar } from './dia.ts';
import { anotar } from './fiado.ts';
import type { Maos } from './maos.ts';
import { apertar, clicar, fecharAJanela, preencher } from './naTela.ts';
import { cobrar, darDesconto, fazerPor, pagar, pagarAvulso, porAcrescimo } from './pagamento.ts';
import { procurar } from './procura.ts';
import { irPara } from './telas.ts';
import type { Acao, ActionOutcome, ValorOuParte, VoiceAction } from './tipos.ts';
import { colocar, ficaria, tirar, total, trocar, troco } from './venda.ts';

/** All that there is to know of one action, whoever asks for it: the AI, or the program's own ear. */
interface LinhaDaAcao<A extends VoiceAction = VoiceAction> {
  /** Does it, with others like it that came along, and tells how it went. */
  fazer(acao: A, maos: Maos, juntas: readonly A[]): ActionOutcome | Promise<ActionOutcome>;
  /** What two of it need in common to be done at once. */
  junta?(acao: A): string;
  /** What the sale comes to follows from it. */
  mudaAVenda?: true;
  /** The numbers by which it moves money or stock: somebody has to have said them. */
  numeros?(acao: A): readonly (number | undefined)[];
  /** Dictated digit by digit. */
  codigos?(acao: A): readonly (string | undefined)[];
  /** It may be meant twice: as often as it was counted, or as anybody presses a key. */
  repete?: 'contada' | 'sempre';
  /** In which words the AI says that it did it. */
  ditoComo?: ReadonlySet<string>;
  /** What is asked before it is done, where nobody but the program's ear has heard it: if it has not heard well. */
  antes?(acao: A, juntas: readonly A[]): string;
  /** It moves money: that is asked, however well it was heard. */
  pergunta?: 'sempre';
}

/**
 * A percentage wins over an amount, and zero counts as a percentage given. 12.5 is said as
 * "12,5%", with the decimal comma of Portuguese.
 */
const quanto = ({ valor, percentual }: ValorOuParte): string =>
  percentual === undefined ? reaisDaVoz(valor ?? 0) : `${String(percentual).replace('.', ',')}%`;

/** Whatever leaves in fractions is weighed or cut. */
const tantoDe = ({ nome }: Escolha, quantidade: number): string =>
  itensEmTexto([
    { nome, quantidade, unidade: unidadeDe({ nome, vendido_por_peso: !Number.isInteger(quantidade) }) },
  ]);

/**
 * The mapped type demands a row for every kind in `VoiceAction`, so a new kind does not compile
 * until it has one. It also ties each row's functions to the fields of its own action.
 */
export const ACOES: { [T in VoiceAction['tipo']]: LinhaDaAcao<Acao<T>> } = {
  colocar: {
    // The group already includes the action itself, so the first argument is not needed. Adding it
    // again would put the product in twice.
    fazer: (_, maos, juntas) => colocar(juntas, maos),
    // A constant key: whatever is put in the sale belongs to one group, whichever product it is.
    // Three products said together become one call and one question.
    junta: () => 'carrinho',
    mudaAVenda: true,
    repete: 'contada',
    ditoComo: conjunto('coloquei botei pus adicionei acrescentei lancei'),
    // Names the whole group, because a single yes covers all of it.
    antes: (_, juntas) =>
      `Coloco ${itensEmTexto(
        juntas.map(({ produto, quantidade }) => ({
          nome: produto.nome,
          quantidade,
          unidade: unidadeDe(produto),
        })),
      )}?`,
  },
  tirar: {
    fazer: tirar,
    mudaAVenda: true,
    repete: 'contada',
    ditoComo: conjunto('tirei retirei removi apaguei'),
    // The amount is said only when part of it leaves. With 3 in the sale, taking 3 or null asks
    // just for the product, while taking 1 asks for that amount.
    antes: ({ produto, quantidade }) =>
      `Tiro ${quantidade === null || quantidade === produto.quantidade ? produto.nome : tantoDe(produto, quantidade)}?`,
  },
  trocar: {
    fazer: trocar,
    mudaAVenda: true,
    // Names both products, so that a mishearing of either one is noticed before the sale changes.
    antes: ({ sai, entra }) => `Troco ${sai.nome} por ${entra.nome}?`,
    ditoComo: conjunto('troquei mudei tirei coloquei botei pus'),
  },
  pagar: {
    fazer: pagar,
    ditoComo: conjunto('fechei finalizei encerrei cobrei abri lancei anotei coloquei botei pus'),
  },
  anotar: {
    // The customer can be taken from this one action, because the key below lets in only those
    // with the same customer.
    fazer: ({ cliente }, maos, juntas) => anotar(cliente, juntas, maos),
    // Items for two customers never share a group, so nobody's goods land on another's account.
    junta: ({ cliente }) => cliente,
    repete: 'contada',
    ditoComo: conjunto('anotei lancei coloquei botei pus'),
    pergunta: 'sempre',
    antes: ({ cliente, produto, quantidade }) =>
      `Anoto ${itensEmTexto([{ nome: produto.nome, quantidade, unidade: unidadeDe(produto) }])} na conta de ${cliente}?`,
  },
  abrir_caixa: {
    fazer: abrirCaixa,
    ditoComo: conjunto('abri coloquei'),
    // Only null, where no amount was said, leaves the amount out. Zero is an amount like any other
    // and is asked back.
    antes: ({ valor }) => (valor === null ? 'Abro o caixa?' : `Abro o caixa com ${reaisDaVoz(valor)}?`),
  },
  fechar_caixa: {
    fazer: (_, maos) => fecharCaixa(maos),
    ditoComo: conjunto('fechei encerrei finalizei'),
    antes: () => 'Fecho o caixa?',
  },
  ir_para: { fazer: irPara, ditoComo: conjunto('abri coloquei botei') },
  pix_avulso: {
    fazer: pagarAvulso,
    numeros: ({ valor }) => [valor],
    ditoComo: conjunto('cobrei gerei abri coloquei botei lancei'),
  },
  desconto: {
    fazer: darDesconto,
    mudaAVenda: true,
    // Both ways of saying a discount are listed. The one that was not used is undefined, which the
    // list allows.
    numeros: ({ valor, percentual }) => [valor, percentual],
    ditoComo: conjunto('dei tirei coloquei botei pus lancei'),
    pergunta: 'sempre',
    // Taking the product out leaves just the amount or percentage that `quanto` reads. When a
    // product was named, the question says so, since the discount then falls on it and not on the
    // sale.
    antes: ({ produto, ...resto }) =>
      `Dou ${quanto(resto)} de desconto${produto ? ` em ${produto.nome}` : ''}?`,
  },
  acrescimo: {
    fazer: porAcrescimo,
    mudaAVenda: true,
    numeros: ({ valor, percentual }) => [valor, percentual],
    ditoComo: conjunto('coloquei botei pus adicionei acrescentei lancei'),
    pergunta: 'sempre',
    antes: (acao) => `Ponho ${quanto(acao)} de acréscimo?`,
  },
  cadastrar_produto: {
    fazer: cadastrarProduto,
    // Stock is listed with the money because a wrong count does harm as well.
    numeros: ({ preco, custo, estoque }) => [preco, custo, estoque],
    // These are strings and stay apart from the numbers: as a number, a code that starts with zero
    // would lose that zero.
    codigos: ({ ncm, codigo }) => [ncm, codigo],
    ditoComo: conjunto('cadastrei registrei coloquei adicionei'),
  },
  editar_produto: {
    // Passes the product's id and the changes separately, because the stock entry below uses the
    // same function with a change of its own.
    fazer: ({ produto, mudar }, maos) => mudarProduto(produto.id, mudar, maos),
    numeros: ({ mudar: { preco, custo, estoque } }) => [preco, custo, estoque],
    codigos: ({ mudar: { ncm } }) => [ncm],
    ditoComo: conjunto('mudei troquei alterei atualizei coloquei botei pus zerei'),
  },
  entrada_estoque: {
    // Passes what arrived as an addition, not as the new stock. With 4 on the shelf and 6
    // arriving, the result should be 10, where `estoque: 6` would leave 6.
    fazer: ({ produto, quantidade }, maos) => mudarProduto(produto.id, { somarEstoque: quantidade }, maos),
    numeros: ({ quantidade }) => [quantidade],
    ditoComo: conjunto('dei lancei registrei coloquei adicionei acrescentei atualizei'),
  },
  cadastrar_cliente: {
    fazer: cadastrarCliente,
    ditoComo: conjunto('cadastrei registrei anotei adicionei coloquei'),
  },
  sangria: {
    fazer: movimentar,
    // Cash taken out and cash put in are both done by `movimentar`, which receives the whole
    // action and so its `tipo`. The amount is positive in speech either way, and the question
    // names the direction.
    numeros: ({ valor }) => [valor],
    ditoComo: conjunto('tirei retirei registrei lancei anotei'),
    pergunta: 'sempre',
    antes: ({ valor }) => `Registro a sangria de ${reaisDaVoz(valor)}?`,
  },
  suprimento: {
    fazer: movimentar,
    numeros: ({ valor }) => [valor],
    ditoComo: conjunto('coloquei botei pus adicionei registrei lancei anotei'),
    pergunta: 'sempre',
    antes: ({ valor }) => `Registro o suprimento de ${reaisDaVoz(valor)}?`,
  },
  abrir_gaveta: {
    fazer: (_, maos) => abrirAGaveta(maos),
    ditoComo: conjunto('abri'),
    pergunta: 'sempre',
    antes: () => 'Abro a gaveta?',
  },
  fechar_janela: {
    fazer: (_, maos) => fecharAJanela(maos),
    repete: 'sempre',
    ditoComo: conjunto('fechei tirei'),
  },
  clicar: { fazer: clicar, repete: 'sempre', ditoComo: conjunto('cancelei estornei') },
  preencher: { fazer: preencher, repete: 'sempre' },
  apertar: { fazer: apertar, repete: 'sempre' },
  loja: {
    // The whole action is handed over, `tipo` included, since the three kinds that go to `razidi`
    // share one entry point.
    fazer: (acao, { razidi }) => razidi.fazer(acao),
    ditoComo: conjunto('mudei troquei alterei atualizei coloquei abri fechei'),
  },
  vitrine: {
    fazer: (acao, { razidi }) => razidi.fazer(acao),
    ditoComo: conjunto('mudei alterei atualizei coloquei botei pus tirei retirei removi abri zerei'),
  },
  mostrar_razidi: { fazer: (acao, { razidi }) => razidi.fazer(acao), ditoComo: conjunto('abri coloquei') },
  consultar: { fazer: consultar },
  procurar: { fazer: ({ termo }, maos) => procurar(termo, maos) },
  cobrar: { fazer: cobrar, antes: () => 'Abro o pagamento?' },
  fazer_por: {
    fazer: fazerPor,
    mudaAVenda: true,
    pergunta: 'sempre',
    // The amount is what the sale ends at and not what is taken off: with 50 in the sale, 45 means
    // a discount of 5. The question says both things, so that the two are not confused.
    antes: ({ valor }) => `Dou desconto e deixo a venda por ${reaisDaVoz(valor)}?`,
  },
  total: { fazer: total },
  ficaria: { fazer: ficaria },
  troco: { fazer: troco },
  perguntar: { fazer: perguntar },
  relatorio: { fazer: relatorio },
  orcamento: { fazer: orcamento },
};

/**
 * The result accepts any action by its type, so callers must pass back the action with which they
 * looked up the row. This compiles because the interface declares methods. Written as function
 * properties, they would be rejected under `strictFunctionTypes`.
 */
export const linhaDa = ({ tipo }: VoiceAction): LinhaDaAcao => ACOES[tipo];
