import { frases, simplificar } from '../../whatsapp/frases.ts';
import { procurarNoCatalogo } from '../../whatsapp/produtos/perguntaDeProduto.ts';
import { produtosDitos, produtosParecidos } from '../cadastro.ts';
import { JS_DO_CARRINHO_ATUAL } from '../caixa/leituras.ts';
import { jsDeTirar, jsDeTrocar } from '../caixa/venda.ts';
import { emReaisFalado } from '../dinheiroFalado.ts';
import { type CommandResult, comVirgula, ou, respostaDoComando } from '../falas.ts';
import { nomeInteiro } from '../nomesInteiros.ts';
import { rotulosDasOpcoes } from '../opcoes.ts';
import { lugarDoOrdinal } from '../respostas.ts';
import { marcaDoNome } from '../sons.ts';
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
    .map(({ quantidade, nome }) => `${comVirgula(quantidade)} ${nome}`)
    .join(', ');
  const outros = itens.length - LINHAS_FALADAS;
  return `Está dando ${emReaisFalado(total)}: ${lista}${outros > 0 ? `, e mais ${outros}` : ''}.`;
}

/** Takes one line out of the cart, or puts another product in its place. Between several lines it asks. */
export async function tirarOuTrocar(comando: Tirar | Trocar, mundo: Mundo): Promise<string> {
  mundo.programa.trocar('pdv');
  const carrinho = await lerOCarrinho(mundo.programa);
  if (!carrinho) return SEM_CAIXA;
  if (carrinho.comanda) return CONTA_DE_COMANDA;

  const termo = comando.tipo === 'tirar' ? comando.termo : comando.sai;
  const linhas = carrinho.itens.map(({ codigo, nome }) => ({ id: codigo, nome: nomeInteiro(nome) }));
  const achadas = comando.codigo
    ? linhas.filter(({ id }) => id === comando.codigo)
    : linhasDoTermo(termo, linhas);
  const [linha, outra] = achadas;
  if (!linha) return `Não tem ${termo} no carrinho.`;
  if (outra) {
    mundo.perguntar({
      tipo: 'duvidaTirar',
      termo,
      quantidade: comando.tipo === 'tirar' ? comando.quantidade : null,
      escolhas: achadas,
      oferecidas: achadas.length,
      ...(comando.tipo === 'trocar' && { entra: comando.entra }),
    });
    return `Qual ${termo}? No carrinho tem ${ou(rotulosDasOpcoes(achadas.map(({ nome }) => nome)))}.`;
  }
  return comando.tipo === 'tirar'
    ? tirarALinha(linha.id, comando.quantidade, mundo)
    : trocar(linha, comando, mundo);
}

const SO_O_LUGAR = frases('ultimo, ultima, primeiro, primeira, item, produto, coisa');

const linhasDoTermo = (termo: string, linhas: readonly Escolha[]): Escolha[] => {
  const dito = simplificar(termo);
  const lugar = SO_O_LUGAR.formam(dito) ? lugarDoOrdinal(dito) : undefined;
  if (lugar !== undefined) return linhas.slice(lugar).slice(0, 1);
  const ditas = produtosParecidos(termo, linhas);
  return ditas.length > 0 ? ditas : procurarNoCatalogo(termo, linhas);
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
  if (!feito?.ok) return feito?.motivo ?? 'Não consegui tirar agora.';
  const { nome, tirou, sobrou } = feito;
  return sobrou > 0
    ? `Tirei ${comVirgula(tirou)} ${nome}. Ficou ${comVirgula(sobrou)}.`
    : `Tirei ${nome} do carrinho.`;
}

async function trocar(linha: Escolha, { entra, produto: escolhido }: Trocar, mundo: Mundo): Promise<string> {
  if (escolhido) return trocarALinha(linha.id, escolhido, mundo);
  const achados = oQueEntra(linha, entra, mundo.catalogo);
  const [produto, outro] = achados;
  if (!produto) return `Não achei ${entra} no cadastro.`;
  if (outro) {
    const oferecidos = achados.slice(0, LINHAS_FALADAS);
    mundo.perguntar({
      tipo: 'duvidaEntrar',
      termo: entra,
      quantidade: 1,
      escolhas: achados.map(({ id, nome }) => ({ id, nome })),
      oferecidas: oferecidos.length,
      sai: linha,
    });
    return `Trocar por qual? Tem ${ou(rotulosDasOpcoes(oferecidos.map(({ nome }) => nome)))}.`;
  }
  return trocarALinha(linha.id, produto.id, mundo);
}

export async function trocarALinha(sai: string, entra: string, mundo: ComPrograma): Promise<string> {
  const feito = await mudarOTotal<{
    ok: boolean;
    motivo?: string;
    saiu: string;
    entrou: string;
    quantidade: number;
  }>(mundo, jsDeTrocar(sai, entra));
  return feito?.ok
    ? `Troquei ${comVirgula(feito.quantidade)} ${feito.saiu} por ${feito.entrou}.`
    : (feito?.motivo ?? 'Não consegui trocar agora.');
}

/** "Troca a coca lata pela de 2 litros": what is not said of the new one is the brand of the old. */
function oQueEntra(linha: Escolha, entra: string, catalogo: readonly TillProduct[]): TillProduct[] {
  const peloDito = produtosDitos(entra, catalogo);
  const marca = marcaDoNome(linha.nome);
  const pelaMarca =
    peloDito.length === 1 ? [] : produtosDitos(`${marca} ${entra.replace(/^d[eao] /, '')}`, catalogo);
  return (pelaMarca.length > 0 ? pelaMarca : peloDito).filter(({ id }) => id !== linha.id);
}
