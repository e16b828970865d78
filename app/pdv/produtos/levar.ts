/*
 * Carries one product between a program on this computer and the web store, in either direction.
 * Each direction reads the product from one side, hands it to the other and returns a Resposta
 * with what the shopkeeper should be told. chamarOPrograma and chamarAVitrine turn refusals,
 * failed connections and unreadable replies into `ok: false` with a sentence, so the two exported
 * functions simply return the first failure and go no further. Nothing is kept here between calls.
 */
import { type PdvLink, perguntarAoPrograma } from '../../base/programaLocal.ts';
import { mensagemDe, type Resposta } from '../../base/resposta.ts';
import { type Registro, registroDe, textoDe } from '../../base/valores.ts';
import type { PanelAccount } from '../../conta/conta.ts';

/** The program on this computer whose products travel. */
export interface ProgramaComProdutos {
  nome: string;
  /** Null when it was never opened here. */
  ligacao: PdvLink | null;
  /** Which of its accounts; empty where it has only one. */
  dbId: string;
}

export type ContaDosProdutos = Pick<PanelAccount, 'chamar' | 'dadosDaLoja' | 'sessao' | 'tokenValido'>;

interface Mundo {
  conta: ContaDosProdutos;
  buscar: typeof fetch;
}

/**
 * `criado` false means that the product was there already and has been changed.
 */
export type NaVitrine = Resposta<{ nome: string; criado: boolean; semFoto: boolean }>;
export type NoCaixa = Resposta<{ nome: string; criado: boolean; codigoGerado: boolean; codigo: string }>;

/**
 * Holds for the calls to the local program only; those to the web store get no limit from here.
 */
const SEGUNDOS_DE_ESPERA = 15;

/** What of a product counts on which side is decided there: here it only passes through, whole. */
export async function levarParaAVitrine(
  codigo: string,
  programa: ProgramaComProdutos,
  mundo: Mundo,
): Promise<NaVitrine> {
  const lido = await chamarOPrograma('/api/atendimento/produto', { codigo }, programa, mundo);
  if (!lido.ok) return lido;
  const produto = registroDe(lido.dados.produto);

  const { conta } = mundo;
  // A store that was opened after the sign-in is not known here yet.
  await conta.dadosDaLoja();
  // Read only after dadosDaLoja has finished, since the session may have gained its store by that
  // call.
  const store_id = conta.sessao()?.store_id;
  if (!store_id) {
    return {
      ok: false,
      erro: 'a sua conta ainda não tem loja na Vitrine — crie a loja na aba Vitrine primeiro',
    };
  }
  const importado = await chamarAVitrine('/api/importar-do-pdv', conta, {
    store_id,
    // The shopkeeper has just typed the name and the price.
    modo: 'substituir',
    estoque: 'do_arquivo',
    arquivo: { formato: 1, produtos: [produto] },
  });
  if (!importado.ok) return importado;
  const { criados, sem_foto, ignorados } = importado.dados;
  // One product was sent, so the first refusal is the one that matters. It is looked at before
  // `criados`: a reply with criados 1 and a refusal still counts as a failure.
  const [recusado] = Array.isArray(ignorados) ? ignorados : [];
  if (recusado) return { ok: false, erro: `a Vitrine não aceitou: ${textoDe(registroDe(recusado).motivo)}` };
  // A count that is absent becomes NaN, and NaN > 0 is false: the product is then reported as
  // changed and with a photo.
  return {
    ok: true,
    nome: textoDe(produto.nome),
    criado: Number(criados) > 0,
    semFoto: Number(sem_foto) > 0,
  };
}

export async function levarParaOCaixa(
  id: string,
  programa: ProgramaComProdutos,
  mundo: Mundo,
): Promise<NoCaixa> {
  // The id is encoded to stay one piece of the path: 'a/b' becomes 'a%2Fb'.
  const lido = await chamarAVitrine(`/api/products/${encodeURIComponent(id)}/para-o-caixa`, mundo.conta);
  if (!lido.ok) return lido;
  const produto = lido.dados;
  const gravado = await chamarOPrograma('/api/atendimento/produto/gravar', { produto }, programa, mundo);
  if (!gravado.ok) return gravado;
  // The answer is put together from both sides: the till knows whether the product is new there,
  // the web store whether it had to make up a code.
  return {
    ok: true,
    nome: textoDe(produto.nome),
    criado: Boolean(gravado.dados.criado),
    codigoGerado: Boolean(produto.codigo_gerado),
    codigo: textoDe(produto.codigo),
  };
}

type Lida = Resposta<{ dados: Registro }>;

async function chamarOPrograma(
  rota: string,
  campos: object,
  { nome, ligacao, dbId }: ProgramaComProdutos,
  { buscar }: Mundo,
): Promise<Lida> {
  // An empty dbId adds no `db_id` field at all, for a program with a single account.
  if (!ligacao) return { ok: false, erro: `não achei o ${nome} neste computador — abra a aba ${nome}` };
  try {
    const { status, corpo } = await perguntarAoPrograma(ligacao, {
      rota,
      campos: { ...campos, ...(dbId && { db_id: dbId }) },
      segundos: SEGUNDOS_DE_ESPERA,
      buscar,
    });
    // Only the boolean true counts. A reply of `success: 1` with status 202 and no error text ends
    // as "o caixa respondeu 202".
    if (corpo?.success === true) return { ok: true, dados: corpo };
    return { ok: false, erro: textoDe(corpo?.error) || `o caixa respondeu ${status}` };
  } catch (erro) {
    return { ok: false, erro: `não consegui falar com o ${nome} (${mensagemDe(erro)})` };
  }
}

async function chamarAVitrine(caminho: string, conta: ContaDosProdutos, corpo?: object): Promise<Lida> {
  try {
    // Inside the try, so that a failure to get the token also comes back as an answer. Without a
    // token the call is still made, just without that field.
    const token = await conta.tokenValido();
    const resposta = await conta.chamar(caminho, {
      method: 'POST',
      ...(token && { token }),
      ...(corpo && { corpo }),
    });
    const dados = registroDe(resposta.dados);
    // The status is judged before the origin, so a 503 is reported by its number whoever sent it.
    if (resposta.status !== 200) {
      return { ok: false, erro: textoDe(dados.error) || `a Vitrine respondeu ${resposta.status}` };
    }
    // A proxy's friendly page: nobody there has seen the product.
    if (!resposta.doServidor) throw new Error('resposta ilegível do servidor');
    return { ok: true, dados };
  } catch (erro) {
    return { ok: false, erro: `não deu para falar com a Vitrine (${mensagemDe(erro)})` };
  }
}
