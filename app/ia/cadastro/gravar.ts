/*
 * Writes a checked list of products first into the till, one request for each, and then into the
 * web store, all in one request. Both sides report in the same form, a Gravacao, which contar
 * turns into the lines that the shopkeeper reads. A failure on one side becomes a problem in that
 * report and does not stop the other.
 */
import { type PdvLink, perguntarAoPrograma } from '../../base/programaLocal.ts';
import { mensagemDe, type Resposta } from '../../base/resposta.ts';
import { numeroDe, registroDe, textoDe } from '../../base/valores.ts';
import type { ProdutoParaCadastrar } from '../../paginas/whatsapp/contrato/atendimento.ts';
import { codigoNovo } from './codigo.ts';
import { conferirLista } from './lista.ts';

/**
 * The part of the shop's account needed for writing into the web store. A null token or an empty
 * store id is taken to mean that there is no store to write to.
 */
export interface ContaDoCadastro {
  sessao(): Readonly<{ pdv_db_id: string }> | null;
  tokenValido(): Promise<string | null>;
  atualizarLoja(): Promise<string>;
  chamar(
    caminho: string,
    opcoes: { method: string; token: string; corpo: object },
  ): Promise<{ status: number; dados: unknown; doServidor: boolean }>;
}

interface MundoDoCadastro {
  conta: ContaDoCadastro;
  /** How to reach the point of sale on this computer; null when there is none. */
  lerLigacao(): PdvLink | null;
  buscar: typeof fetch;
  agora(): number;
}

/** What became of the list on one side. */
interface Gravacao {
  novos: number;
  atualizados: number;
  /**
   * Sentences for the shopkeeper. One may stand for a single product or for the whole rest of the
   * list, so their number is not a number of products.
   */
  problemas: string[];
}

const SEGUNDOS_POR_PRODUTO = 15;
const PROBLEMAS_NO_MAXIMO = 5;

/**
 * Writes a reviewed list into the till and the web store. With `incompleto` something is missing on one side; writing
 * the same list again changes the same products.
 */
export async function gravarProdutos(
  crus: unknown,
  naVitrine: boolean,
  mundo: MundoDoCadastro,
): Promise<Resposta<{ recado: string; incompleto?: true }>> {
  // Looser than the check for barcodes made when reading, because by now a product may carry a
  // made-up code or one that the store gave it.
  const { produtos, recusados } = conferirLista(crus, (codigo) => /^[\w.-]{1,64}$/.test(codigo));
  if (produtos.length === 0) return { ok: false, erro: recusados[0]?.motivo ?? 'não veio nenhum produto' };
  // Missing codes are made up once, before either side is written, so that till and store know the
  // product by the same code.
  const lista = produtos.map((produto) => ({
    ...produto,
    codigo: produto.codigo || codigoNovo(mundo.agora()),
  }));

  const ligacao = mundo.lerLigacao();
  // With no till and the store not wanted, there is nowhere left to write.
  if (!ligacao && !naVitrine) {
    return { ok: false, erro: 'não achei o NuvraPDV neste computador — abra a aba NuvraPDV' };
  }
  // Null on either side means that it was not tried, as opposed to a Gravacao in which nothing
  // went in.
  const caixa = ligacao && (await gravarNoCaixa(lista, ligacao, mundo));
  const vitrine = naVitrine ? await gravarNaVitrine(lista, mundo) : null;
  // Counts the problems in full, even those that the message cuts off, plus the products refused
  // by the check.
  const problemas = [caixa, vitrine].flatMap((lado) => lado?.problemas ?? []).length + recusados.length;
  // Parts that do not apply are false or null here and are filtered out before the lines are
  // joined.
  const recado = [
    caixa ? contar('🧾 Caixa', caixa) : '🧾 Caixa: não achei o NuvraPDV neste computador.',
    vitrine && contar('🛍️ Vitrine', vitrine),
    ...recusados.map(({ nome, motivo }) => `• ${nome}: ${motivo}`).slice(0, PROBLEMAS_NO_MAXIMO),
    (caixa?.novos ?? 0) > 0 && 'Complete o NCM dos produtos novos no Estoque do caixa antes de emitir nota.',
  ];
  return { ok: true, recado: recado.filter(Boolean).join('\n'), ...(problemas > 0 && { incompleto: true }) };
}

async function gravarNoCaixa(
  produtos: readonly ProdutoParaCadastrar[],
  ligacao: PdvLink,
  { conta, buscar }: MundoDoCadastro,
): Promise<Gravacao> {
  const feito: Gravacao = { novos: 0, atualizados: 0, problemas: [] };
  // Sent along when the session has one, and otherwise left out of the request altogether.
  const db_id = conta.sessao()?.pdv_db_id;
  for (const [lugar, produto] of produtos.entries()) {
    try {
      const { corpo } = await perguntarAoPrograma(ligacao, {
        rota: '/api/atendimento/produto/gravar',
        campos: { produto, ...(db_id && { db_id }) },
        segundos: SEGUNDOS_POR_PRODUTO,
        buscar,
      });
      // A till that answers with a refusal spoils just this product, and the loop goes on to the
      // next.
      if (corpo?.success !== true) {
        feito.problemas.push(`${produto.nome}: ${textoDe(corpo?.error) || 'o caixa não aceitou'}`);
      } else if (corpo.criado) feito.novos++;
      else feito.atualizados++;
    } catch (erro) {
      // A till that does not answer would hold each of the others up as long.
      const faltam = produtos.length - lugar;
      // Counts the current product too: with three in the list, a failure on the first gives 3 and
      // on the last gives 1.
      feito.problemas.push(`${faltam} não entraram: o caixa não respondeu (${mensagemDe(erro)})`);
      break;
    }
  }
  return feito;
}

async function gravarNaVitrine(
  produtos: readonly ProdutoParaCadastrar[],
  { conta }: MundoDoCadastro,
): Promise<Gravacao> {
  // When the store fails as a whole, nothing counts as written and the one reason stands for the
  // full list.
  const falhou = (motivo: string): Gravacao => ({ novos: 0, atualizados: 0, problemas: [motivo] });
  try {
    const token = await conta.tokenValido();
    // The store is looked up once there is a token; without one the lookup is skipped.
    const store_id = token && (await conta.atualizarLoja());
    if (!token || !store_id) return falhou('a sua conta ainda não tem loja na Vitrine');
    const { status, dados, doServidor } = await conta.chamar('/api/importar-do-pdv', {
      method: 'POST',
      token,
      corpo: { store_id, modo: 'substituir', estoque: 'do_arquivo', arquivo: { formato: 1, produtos } },
    });
    const { error, criados, ignorados } = registroDe(dados);
    // A status of 200 is not enough: doServidor must be true as well for the counts to be
    // believed.
    if (status !== 200 || !doServidor) return falhou(textoDe(error) || `a Vitrine respondeu ${status}`);
    const problemas = (Array.isArray(ignorados) ? ignorados : []).map(registroDe).map((um) => {
      const nome = textoDe(um.nome) || textoDe(um.codigo);
      return [nome, textoDe(um.motivo) || 'não entrou'].filter(Boolean).join(': ');
    });
    const novos = numeroDe(criados) || 0;
    // The answer tells what was created and what was ignored, so the updated ones are what
    // remains: 3 sent, 2 created and 0 ignored leave 1. The floor of zero covers counts that do
    // not add up.
    return { novos, atualizados: Math.max(0, produtos.length - novos - problemas.length), problemas };
  } catch (erro) {
    return falhou(`não deu para falar com a Vitrine (${mensagemDe(erro)})`);
  }
}

/**
 * Two new and one updated read '2 novos e 1 atualizado.'. Of seven problems five are listed,
 * followed by '• e mais 2'.
 */
function contar(lado: string, { novos, atualizados, problemas }: Gravacao): string {
  const partes = [
    novos > 0 && `${novos} ${novos === 1 ? 'novo' : 'novos'}`,
    atualizados > 0 && `${atualizados} ${atualizados === 1 ? 'atualizado' : 'atualizados'}`,
  ].filter(Boolean);
  const mais = problemas.length - PROBLEMAS_NO_MAXIMO;
  return [
    `${lado}: ${partes.join(' e ') || 'nada entrou'}.`,
    ...problemas.slice(0, PROBLEMAS_NO_MAXIMO).map((problema) => `• ${problema}`),
    ...(mais > 0 ? [`• e mais ${mais}`] : []),
  ].join('\n');
}
