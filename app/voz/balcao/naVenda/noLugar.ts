import { type Frase, LIGAM } from '../../../lingua/desfechos/medidas.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import { pedacosDe } from '../coisas/indice.ts';
import type { NoBalcao } from '../decidir.ts';
import { NO_CARRINHO, type Ordem, tirar } from '../ordem.ts';
import { daEspecieDela, ultimaLinha } from './apontadas.ts';
import type { LinhaDaVenda } from './venda.ts';

/** One thing is to come in another's place. */
export const TROCA =
  /^(?:troc\w+|mud\w+|vir[ao]u?|viram|vez|lugar|melhor|prefer\w+|inves|sai|compensa|eram?|d(?:ess|el)[ae]s|combo|kit)$/;

/**
 * "Vale mais o pacote, troca os quatro", "uma dessas era Brahma", "isso dá o combo pé e mão": what is ordered comes in the
 * place of the line of its kind, of so many of it, or of all. "Buquê grande, e a entrega é Vila Velha" puts two lines right.
 */
export function noLugarDaLinha(
  { acoes, falas, pergunta }: Ordem,
  { normais }: Frase,
  balcao: NoBalcao,
): Ordem[] {
  const { linhas, prateleira } = balcao;
  const entram = acoes.flatMap((acao) => (acao.tipo === 'colocar' ? acao : []));
  const [entra, outra] = entram;
  const troca = normais.some((uma) => TROCA.test(uma));
  if (!entra || pergunta || linhas.length === 0 || entram.length < acoes.length || !(troca || outra))
    return [];
  if (entram.some(({ produto }) => linhas.some(({ id }) => id === produto.id))) return [];
  const procurar = abrirProcura(prateleira.aVenda);
  const daEspecie = ({ produto }: (typeof entram)[number]) =>
    linhas.find((linha) =>
      daEspecieDela(linha, procurar.daEspecie(linha.nome), prateleira.aVenda).some(
        ({ id }) => id === produto.id,
      ),
    );
  const trocando = (saem: readonly VoiceAction[], porEstas = acoes): Ordem => ({
    acoes: [...saem, ...porEstas],
    // "Não tem dois no carrinho", of "troca os dois pelo kit".
    ...{ falas: falas.filter((fala) => !fala.endsWith(NO_CARRINHO)), pergunta },
  });
  if (outra) {
    const saem = entram.flatMap((uma) => daEspecie(uma) ?? []);
    return new Set(saem).size === entram.length ? [trocando(saem.map((uma) => tirar(uma)))] : [];
  }
  const sai = daEspecie(entra) ?? comoEla(entra.produto, linhas) ?? ultimaLinha(balcao);
  if (!sai) return [];
  return [
    trocando([tirar(sai)]),
    // "Sete marmitas, melhor fazer logo o kit".
    ...(entra.quantidade > 1 && entra.quantidade === sai.quantidade
      ? [trocando([tirar(sai)], [{ ...entra, quantidade: 1 }])]
      : []),
    ...(entra.quantidade < sai.quantidade ? [trocando([tirar(sai, entra.quantidade)])] : []),
    ...(linhas.length > 1 && linhas.length <= CABEM_NUM_COMBO
      ? [trocando(linhas.map((uma) => tirar(uma)))]
      : []),
  ];
}

const CABEM_NUM_COMBO = 3;

/** "BRAHMA 600" is more like "ORIG 600" than like chips, though neither name tells that it is beer. */
function comoEla({ nome }: { nome: string }, linhas: readonly LinhaDaVenda[]): LinhaDaVenda | undefined {
  const seus = pedacosDe(nome).filter((um) => !LIGAM.test(classeDe(um)));
  return linhas.find((linha) => pedacosDe(linha.nome).some((um) => seus.includes(um)));
}
