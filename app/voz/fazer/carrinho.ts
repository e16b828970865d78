/*
 * Carries out what is said about the cart: tells its total, takes lines out, swaps them, or sets
 * how many stay. A spoken change first shows the till and reads the cart, finds the line among
 * what was read, and then hands the till a script through `mudarOTotal`. Where several lines or
 * products fit, a question is left with `mundo.perguntar` and the cart stays as it is. Failures
 * come back as sentences to be said, like successes.
 */
import { frases, simplificar } from '../../whatsapp/frases.ts';
import { outrasEscritas } from '../../whatsapp/produtos/pedidoPorNome.ts';
import { procurarNoCatalogo } from '../../whatsapp/produtos/perguntaDeProduto.ts';
import { palavrasDe, produtosDitos, produtosParecidos } from '../cadastro.ts';
import { JS_DO_CARRINHO_ATUAL } from '../caixa/leituras.ts';
import { jsDeTirar, jsDeTrocar, jsDoCarrinho } from '../caixa/venda.ts';
import { emReaisFalado } from '../dinheiroFalado.ts';
import { type CommandResult, comVirgula, ou, respostaDoComando } from '../falas.ts';
import { nomeInteiro } from '../nomesInteiros.ts';
import { afinarAsOpcoes, preferenciasDaFrase, rotulosDasOpcoes } from '../opcoes.ts';
import { lugarDoOrdinal } from '../respostas.ts';
import { comOsNomesDoCaixa, EMBALAGEM } from '../sons.ts';
import type { Carrinho, Escolha, TillProduct, Tirar, Trocar } from '../tipos.ts';
import {
  type ComPrograma,
  lerNoCaixa,
  type Mundo,
  mudarOTotal,
  type ProgramBridge,
  SEM_CAIXA,
} from './programa.ts';

interface CarrinhoAtual {
  /** The bill of a table is on the screen. */
  comanda: boolean;
  total: number;
  itens: { codigo: string; nome: string; quantidade: number }[];
}

export const lerOCarrinho = (programa: ProgramBridge): Promise<CarrinhoAtual | null> =>
  lerNoCaixa(programa, JS_DO_CARRINHO_ATUAL);

export const CONTA_DE_COMANDA = 'Esta é a conta de uma comanda: o lançamento sai pelo ✕ da linha, na tela.';

/** `semCaixa` is said when the page is not there. */
export function postosEmTexto(pedido: Carrinho, posto: CommandResult | null, semCaixa: string): string {
  if (!posto || posto.motivo === 'sem-caixa') return semCaixa;
  if (posto.motivo === 'fechado') return 'O caixa está fechado. Abra o caixa para vender.';
  // Any other reason is said word for word; only without one is the answer made from the order.
  return posto.motivo ?? respostaDoComando(pedido, posto);
}

const LINHAS_FALADAS = 4;

export async function dizerOTotal(mundo: Mundo): Promise<string> {
  mundo.programa.trocar('pdv');
  const carrinho = await lerOCarrinho(mundo.programa);
  if (!carrinho) return SEM_CAIXA;
  const { itens, total } = carrinho;
  if (itens.length === 0) return 'O carrinho está vazio.';
  const lista = itens
    .slice(0, LINHAS_FALADAS)
    .map(({ quantidade, nome }) => `${comVirgula(quantidade)} ${nomeInteiro(nome)}`)
    .join(', ');
  const outros = itens.length - LINHAS_FALADAS;
  // Of six lines four are named, then "e mais 2". The total is the one that the till gave, not a
  // sum of the lines named.
  return `Está dando ${emReaisFalado(total)}: ${lista}${outros > 0 ? `, e mais ${outros}` : ''}.`;
}

/** Takes one line out of the cart, or puts another product in its place. Between several lines it asks. */
export async function tirarOuTrocar(comando: Tirar | Trocar, mundo: Mundo): Promise<string> {
  mundo.programa.trocar('pdv');
  const carrinho = await lerOCarrinho(mundo.programa);
  if (!carrinho) return SEM_CAIXA;
  // Refused before any search, so no question is asked about a line that can't be taken out from
  // here.
  if (carrinho.comanda) return CONTA_DE_COMANDA;

  const termo = comando.tipo === 'tirar' ? comando.termo : comando.sai;
  const linhas = carrinho.itens.map(({ codigo, nome }) => ({ id: codigo, nome: nomeInteiro(nome) }));
  // A code settles the line at once; the words are matched only without one.
  const achadas = comando.codigo
    ? linhas.filter(({ id }) => id === comando.codigo)
    : linhasDoTermo(termo, linhas);
  const [linha, outra] = achadas;
  if (!linha) return `Não tem ${termo} no carrinho.`;
  if (outra) {
    // The question keeps what is needed to finish the command later: the quantity, what is to come
    // in, and whether the number tells how many stay.
    mundo.perguntar({
      tipo: 'duvidaTirar',
      termo,
      quantidade: comando.quantidade ?? null,
      escolhas: achadas,
      oferecidas: achadas.length,
      ...(comando.tipo === 'trocar' && { entra: comando.entra }),
      ...(comando.tipo === 'tirar' && comando.ficam && { ficam: true }),
    });
    return `Qual ${termo}? No carrinho tem ${ou(rotulosDasOpcoes(achadas.map(({ nome }) => nome)))}.`;
  }
  const tinha = carrinho.itens.find(({ codigo }) => codigo === linha.id)?.quantidade ?? 0;
  if (comando.tipo === 'trocar') {
    // Without a quantity the whole line is swapped. More than it holds is brought down: 5 asked of
    // a line of 3 become 3.
    const { quantidade = tinha } = comando;
    return trocar(linha, { ...comando, quantidade: Math.min(quantidade, tinha) }, mundo, tinha);
  }
  const { quantidade, ficam } = comando;
  // Without `ficam` the number tells how many leave, with it how many remain.
  if (!ficam || quantidade === null) return tirarALinha(linha.id, quantidade, mundo);
  return deixar(linha, quantidade, tinha, mundo);
}

/** So many stay, whether there were more or fewer. */
async function deixar(linha: Escolha, ficam: number, tinha: number, mundo: Mundo): Promise<string> {
  // Of 5, with 2 to stay, 3 are taken out.
  if (ficam < tinha) return tirarALinha(linha.id, tinha - ficam, mundo);
  if (ficam > tinha) {
    // Only the difference is added: 2 that should be 5 need 3 more. Equal numbers change nothing
    // and get the same answer.
    const faltam = { ...linha, quantidade: ficam - tinha };
    const posto = await mudarOTotal<CommandResult>(mundo, jsDoCarrinho([faltam]));
    if (!posto?.ok)
      return postosEmTexto({ tipo: 'carrinho', itens: [faltam], naoAchei: [] }, posto, SEM_CAIXA);
  }
  return `Ficou ${comVirgula(ficam)} ${linha.nome}.`;
}

export async function estaNoCarrinho(termo: string, { programa }: ComPrograma): Promise<boolean> {
  // A cart that can't be read counts as empty, so the answer is then false.
  const itens = (await lerOCarrinho(programa))?.itens ?? [];
  return (
    linhasDoTermo(
      termo,
      itens.map(({ codigo, nome }) => ({ id: codigo, nome: nomeInteiro(nome) })),
    ).length > 0
  );
}

const SO_O_LUGAR = frases('ultimo, ultima, primeiro, primeira, item, produto, coisa');

const linhasDoTermo = (termo: string, linhas: readonly Escolha[]): Escolha[] => {
  const dito = simplificar(termo);
  // Position words are tried before names; without a position the search goes on by name.
  const lugar = SO_O_LUGAR.formam(dito) ? lugarDoOrdinal(dito) : undefined;
  // Two slices let a position count from the end: `slice(-1).slice(0, 1)` is the last line, while
  // `slice(-1, 0)` would be empty. A position past the end gives no line.
  if (lugar !== undefined) return linhas.slice(lugar).slice(0, 1);
  // The first writing that finds something ends the search: as it was said, then with the till's
  // names, then in other spellings.
  for (const escrito of [termo, comOsNomesDoCaixa(dito, linhas), ...outrasEscritas(dito)]) {
    const ditas = produtosParecidos(escrito, linhas);
    if (ditas.length > 0) return ditas;
  }
  // The catalogue's own search comes last, run over the cart's lines alone.
  return procurarNoCatalogo(termo, linhas);
};

/** Without a quantity the whole line leaves. */
export async function tirarALinha(
  codigo: string,
  quantidade: number | null,
  mundo: ComPrograma,
): Promise<string> {
  const feito = await mudarOTotal<{
    ok: boolean;
    motivo?: string;
    nome: string;
    tirou: number;
    sobrou: number;
  }>(mundo, jsDeTirar(codigo, quantidade));
  // Null, when no result came, and a refusal without a reason end in the same sentence.
  if (!feito?.ok) return feito?.motivo ?? 'Não consegui tirar agora.';
  const { tirou, sobrou } = feito;
  const nome = nomeInteiro(feito.nome);
  // Both sentences have to begin with "Tirei": `trocar` tells by that word whether the removal
  // worked before it adds the new product.
  return sobrou > 0
    ? `Tirei ${comVirgula(tirou)} ${nome}. Ficou ${comVirgula(sobrou)}.`
    : `Tirei ${nome} do carrinho.`;
}

async function trocar(
  linha: Escolha,
  { entra, produto: escolhido, quantidade = 0 }: Trocar,
  mundo: Mundo,
  tinha: number,
): Promise<string> {
  const porEste = async (produto: Escolha) => {
    // A whole line is swapped by one script. Part of it takes two changes: with 2 of 5, 2 leave
    // the old line and 2 of the new product are added.
    if (quantidade === tinha) return trocarALinha(linha.id, produto.id, mundo);
    const tirou = await tirarALinha(linha.id, quantidade, mundo);
    if (!tirou.startsWith('Tirei')) return tirou;
    const pedido: Carrinho = { tipo: 'carrinho', itens: [{ ...produto, quantidade }], naoAchei: [] };
    const posto = await mudarOTotal<CommandResult>(mundo, jsDoCarrinho(pedido.itens));
    // Each of the two changes has its own outcome, so both are said.
    return `${tirou} ${postosEmTexto(pedido, posto, SEM_CAIXA)}`;
  };
  // A product that is already chosen needs no search; `entra` then serves as its name.
  if (escolhido) return porEste({ id: escolhido, nome: entra });
  const achados = oQueEntra(linha, entra, mundo.catalogo);
  const [produto, outro] = achados;
  if (!produto) return `Não achei ${entra} no cadastro.`;
  if (outro) {
    // Only four are read aloud, but all that were found remain as choices.
    const oferecidos = achados.slice(0, LINHAS_FALADAS);
    // `trocados` is there only when part of the line is to be swapped; without it the whole line
    // is meant.
    mundo.perguntar({
      tipo: 'duvidaEntrar',
      termo: entra,
      quantidade: 1,
      escolhas: achados.map(({ id, nome }) => ({ id, nome })),
      oferecidas: oferecidos.length,
      sai: linha,
      ...(quantidade < tinha && { trocados: quantidade }),
    });
    return `Trocar por qual? Tem ${ou(rotulosDasOpcoes(oferecidos.map(({ nome }) => nome)))}.`;
  }
  return porEste({ id: produto.id, nome: produto.nome });
}

export async function trocarALinha(sai: string, entra: string, mundo: ComPrograma): Promise<string> {
  const feito = await mudarOTotal<{
    ok: boolean;
    motivo?: string;
    saiu: string;
    entrou: string;
    quantidade: number;
  }>(mundo, jsDeTrocar(sai, entra));
  // The names and the quantity are those that the till reports, not those that were asked for.
  return feito?.ok
    ? `Troquei ${comVirgula(feito.quantidade)} ${nomeInteiro(feito.saiu)} por ${nomeInteiro(feito.entrou)}.`
    : (feito?.motivo ?? 'Não consegui trocar agora.');
}

/** "Troca a coca lata pela de 2 litros", "pela média": what is not said of the new one is the name of the old. */
function oQueEntra(linha: Escolha, entra: string, catalogo: readonly TillProduct[]): TillProduct[] {
  const dito = entra.replace(/^d[eao] /, '');
  // True when the words may only pick a variety: a "de", "da" or "do" was cut off, a digit comes
  // first, or nothing is left beside the preferences.
  const soDizQual = dito !== entra || /^\d/.test(dito) || preferenciasDaFrase(dito).texto === '';
  for (const escrito of [dito, ...outrasEscritas(dito)]) {
    // The product that leaves can't be its own replacement.
    const peloDito = produtosDitos(escrito, catalogo).filter(({ id }) => id !== linha.id);
    if (peloDito.length === 0) continue;
    // Words of the old name that were not said again. They are what the new one is expected to
    // share.
    const doNome = nomesDe(linha.nome).filter((palavra) => !escrito.includes(palavra));
    const emComum = peloDito.map(
      ({ nome }) => nomesDe(nome).filter((palavra) => doNome.includes(palavra)).length,
    );
    // For "COCA COLA LATA" and "de 2 litros", a product with both "coca" and "cola" scores 2 and
    // beats one that shares neither. The floor of 1 means that sharing nothing makes no relation.
    const parentes = peloDito.filter((_, i) => emComum[i] === Math.max(1, ...emComum));
    // "Pela grande" is no other thing that is called so.
    if (parentes.length === 0 && soDizQual) continue;
    // Without relatives, what was said names another product, and all its matches stay in the
    // running.
    return afinarAsOpcoes(parentes.length > 0 ? parentes : peloDito, escrito);
  }
  return [];
}

/** Without sizes and packages: "LATA" makes no relation. */
const nomesDe = (nome: string): string[] =>
  palavrasDe(simplificar(nome)).filter((palavra) => /^[a-z]{4,}$/.test(palavra) && !EMBALAGEM.has(palavra));
