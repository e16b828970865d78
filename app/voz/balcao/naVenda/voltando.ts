import type { Frase } from '../../../lingua/desfechos/medidas.ts';
import { semMigalhas, vendeTanto } from '../../unidades.ts';
import type { LinhaMudada, NoBalcao } from '../decidir.ts';
import { fazer, naVenda, type Ordem } from '../ordem.ts';
import { linhasNomeadas } from './apontadas.ts';
import { mudancas } from './mudancas.ts';

/** The last order taken back, or put right: "desfaz", "botei um a mais", "não, deixa os ovos", "quer dizer, o feijão". */

/** The last order was not what was wanted, */
const ERREI =
  /^(?:nao|nem|err|engan|confund|desculp|perdao|alias|digo$|dizer$|verdade$|op[as]|pera|espera|melhor|minto$|mud|troc|volt|desf|anul|desist|arrepend)/;
/** what came with it goes, */
const SAI = /^(?:tir|retir|remov|apag|cancel|esquec|larg|deix|devolv|sem$|menos$|nada$|precis|sobr)/;
/** or what went stays. */
const FICA = /^(?:mant|fi[cq]|lev|quer|quis|ainda$|sim$|mesm|nov[oa]$)/;
/** "Botei um a mais", "uma delas não". */
const EM_PARTE = /\b(?:a mais|a menos|demais|sobr\w+|so|tir[ae]r?|uma? d(?:el|ess)[ae]s)\b/;
const SO = /^(?:so|somente|apenas)$/;

const diz = ({ normais }: Frase, ...formas: RegExp[]): boolean =>
  normais.some((uma) => formas.some((forma) => forma.test(uma)));

const aoContrario = ({ muda, ...linha }: LinhaMudada): LinhaMudada => ({ ...linha, muda: -muda });

/** So much more of each, or less. */
function mudar(quais: readonly LinhaMudada[], balcao: NoBalcao): Ordem {
  const tem = (id: string) => balcao.linhas.find((uma) => uma.id === id)?.quantidade ?? 0;
  const saem = quais.flatMap(({ id, nome, muda }) =>
    muda < 0 && tem(id) > 0 ? { id, nome, quantidade: -muda < tem(id) ? -muda : null } : [],
  );
  const entram = quais.flatMap(({ id, nome, muda }) => (muda > 0 ? { id, nome, quantidade: muda } : []));
  return fazer(...naVenda({ saem, entram }, balcao));
}

/** The sale as it was before the last order, or a part of that. */
export function voltar(frase: Frase, balcao: NoBalcao): Ordem[] {
  const { mudaram } = balcao;
  const [unica, outra] = mudaram;
  if (!unica) return [];
  const nomeadas = linhasNomeadas(frase, mudaram);
  // "Quer um café" wants nothing back.
  const deOutra = nomeadas.length === 0 && frase.daLoja.length > 0;
  const voltam = [
    ...(diz(frase, ERREI, SAI) || (!deOutra && diz(frase, FICA)) ? [mudaram, nomeadas] : []),
    // "Só a bermuda", of all that came in with it.
    ...(diz(frase, SO) && nomeadas.length > 0 ? [mudaram.filter((uma) => !nomeadas.includes(uma))] : []),
    ...(EM_PARTE.test(frase.normais.join(' '))
      ? (nomeadas.length > 0 ? nomeadas : mudaram).map((uma) => [{ ...uma, muda: Math.sign(uma.muda) }])
      : []),
  ];
  return [
    ...voltam.map((quais) => mudar(quais.map(aoContrario), balcao)),
    ...(outra ? [] : [...eramTantas(unica, frase, balcao), ...saiOutra(unica, frase, balcao)]),
  ].filter(({ acoes }) => acoes.length > 0);
}

/** "Não, três", of two more that came to a line: three more. */
function eramTantas({ muda, ...linha }: LinhaMudada, frase: Frase, balcao: NoBalcao): Ordem[] {
  const produto = balcao.prateleira.porId.get(linha.id);
  const tem = balcao.linhas.find(({ id }) => id === linha.id)?.quantidade ?? 0;
  const eram = frase.numeros[0] ?? (diz(frase, /^uma?$/) ? 1 : 0);
  const falta = semMigalhas(Math.sign(muda) * eram - muda);
  return produto && eram > 0 && falta + tem >= 0 && vendeTanto(produto, eram)
    ? [mudar([{ ...linha, muda: falta }], balcao)]
    : [];
}

/** "Tira o café", "não, o açúcar". */
function saiOutra(unica: LinhaMudada, frase: Frase, balcao: NoBalcao): Ordem[] {
  const { linhas } = balcao;
  if (unica.muda > 0 || !diz(frase, ERREI)) return [];
  const saiuToda = linhas.every(({ id }) => id !== unica.id);
  return linhasNomeadas(frase, linhas)
    .filter(({ id }) => id !== unica.id)
    .slice(0, 1)
    .map(({ id, nome, quantidade }) => {
      const sai = saiuToda ? quantidade : Math.min(quantidade, -unica.muda);
      return mudar([aoContrario(unica), { id, nome, muda: -sai }], balcao);
    });
}

/** "Dois pastéis", "não, um pastel e um quibe": this instead of what was done last. */
export function emVezDoUltimo({ acoes, falas, pergunta }: Ordem, frase: Frase, balcao: NoBalcao): Ordem[] {
  const { mudaram } = balcao;
  if (mudaram.length === 0 || pergunta || !diz(frase, ERREI)) return [];
  const agora = mudancas(acoes, balcao);
  const jaVolta = agora.some(({ id, muda }) => mudaram.some((uma) => uma.id === id && uma.muda * muda < 0));
  if (agora.length === 0 || jaVolta) return [];
  const muda = new Map<string, LinhaMudada>();
  for (const uma of [...mudaram.map(aoContrario), ...agora])
    muda.set(uma.id, {
      ...{ id: uma.id, nome: uma.nome },
      muda: semMigalhas((muda.get(uma.id)?.muda ?? 0) + uma.muda),
    });
  const outras = acoes.filter(({ tipo }) => !/^(?:colocar|tirar|trocar)$/.test(tipo));
  const { acoes: mudam } = mudar([...muda.values()], balcao);
  return mudam.length > 0 ? [{ acoes: [...mudam, ...outras], falas, pergunta }] : [];
}
