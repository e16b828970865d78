import type { TipoDeRecado } from '../../base/paginaAlheia.ts';
import type { PdvLink } from '../../base/programaLocal.ts';
import { mensagemDe } from '../../base/resposta.ts';
import { AVISO_LEVA_PRODUTO, AVISO_LEVA_PRODUTO_PARA_A_VITRINE } from './avisos.ts';
import {
  type ContaDosProdutos,
  levarParaAVitrine,
  levarParaOCaixa,
  type ProgramaComProdutos,
} from './levar.ts';
import { recadoDaVitrine, recadoDoCaixa, type TabNotice } from './recados.ts';
import { type ProductSentinel, produtoDaSentinela } from './sentinela.ts';

/** Shows a notice in the page that asked. */
type Recado = (texto: string, tipo: TipoDeRecado) => void;

interface Opcoes {
  conta: ContaDosProdutos;
  lerLigacao(): PdvLink | null;
  buscar?: typeof fetch;
}

/** Products on their way between the web store and the programs of this computer. */
export function criarProdutos({ conta, lerLigacao, buscar = fetch }: Opcoes) {
  const emAndamento = new Set<string>();

  async function levar({ destino, id }: ProductSentinel, programa: ProgramaComProdutos): Promise<TabNotice> {
    return destino === 'vitrine'
      ? recadoDaVitrine(await levarParaAVitrine(id, programa, { conta, buscar }))
      : recadoDoCaixa(await levarParaOCaixa(id, programa, { conta, buscar }));
  }

  async function cuidarDoProduto(
    pedido: ProductSentinel,
    programa: ProgramaComProdutos,
    recado: Recado,
  ): Promise<void> {
    const viagem = JSON.stringify([programa.nome, pedido.destino, pedido.id]);
    // A double tap would make two products: the web store takes a barcode twice.
    if (emAndamento.has(viagem)) return recado('Esse produto já está indo — um instante.', 'info');
    emAndamento.add(viagem);
    try {
      recado(`Mandando para ${pedido.destino === 'vitrine' ? 'a Vitrine' : 'o caixa'}…`, 'info');
      const { texto, tipo } = await levar(pedido, programa);
      recado(texto, tipo);
    } catch (erro) {
      recado(`Não deu certo: ${mensagemDe(erro)}`, 'error');
    } finally {
      emAndamento.delete(viagem);
    }
  }

  /** Null when the order is about no product at all. */
  function obedecer(
    ordem: string,
    destino: ProductSentinel['destino'],
    programa: () => ProgramaComProdutos,
    recado: Recado,
  ): (() => void) | null {
    if (!ordem.startsWith('acao-produto-')) return null;
    const pedido = produtoDaSentinela(ordem);
    // What cannot be carried out is still no page, and the tab keeps the one it has.
    return pedido?.destino === destino ? () => void cuidarDoProduto(pedido, programa(), recado) : () => {};
  }

  const pdv = (): ProgramaComProdutos => ({
    nome: 'NuvraPDV',
    ligacao: lerLigacao(),
    dbId: conta.sessao()?.pdv_db_id ?? '',
  });

  /** Each page sends its products one way. After each load it runs `aviso`. */
  return {
    doCaixa: {
      aviso: AVISO_LEVA_PRODUTO,
      obedecer: (ordem: string, recado: Recado) => obedecer(ordem, 'vitrine', pdv, recado),
    },
    doPainel: {
      aviso: AVISO_LEVA_PRODUTO,
      obedecer: (ordem: string, recado: Recado) => obedecer(ordem, 'caixa', pdv, recado),
    },
    doNuvraOs: {
      aviso: AVISO_LEVA_PRODUTO_PARA_A_VITRINE,
      obedecer: (ordem: string, recado: Recado, nuvraOs: () => ProgramaComProdutos) =>
        obedecer(ordem, 'vitrine', nuvraOs, recado),
    },
  };
}
