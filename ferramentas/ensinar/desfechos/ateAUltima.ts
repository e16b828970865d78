import type { LeitorDoBalcao } from '../../../app/lingua/lerBalcao.ts';
import type { NoBalcao } from '../../../app/voz/balcao/decidir.ts';
import { type Desfecho, desfechosDe } from '../../../app/voz/balcao/desfechos.ts';
import { lembrar, NADA_DITO, noBalcao } from '../../../app/voz/balcao/lembrado.ts';
import type { Pergunta } from '../../../app/voz/balcao/pergunta.ts';
import type { Falado } from './exemplos.ts';
import { depoisDe } from './feito.ts';
import { aCaminho } from './veredito.ts';

/** What stands at the till when the last sentence is said. */
interface AntesDaUltima {
  balcao: NoBalcao;
  pergunta: Pergunta | null;
}

/**
 * What may stand there: first as the likeliest readings leave it; then as those before it were meant. After a "trinco" and a
 * "três" that went otherwise nothing that "dobradiça" may come to could be right.
 */
export function* ateAUltima(falado: Falado, ler?: LeitorDoBalcao): Generator<AntesDaUltima> {
  yield seguir(falado, ([primeiro]) => primeiro, ler);
  if (falado.ditas.length > 1) yield seguir(falado, comoSeQueria(falado), ler);
}

type Escolher = (desfechos: readonly Desfecho[], balcao: NoBalcao) => Desfecho | undefined;

function seguir({ loja, linhas, ditas }: Falado, escolher: Escolher, ler?: LeitorDoBalcao): AntesDaUltima {
  const { prateleira } = loja;
  let balcao = noBalcao(prateleira, linhas);
  let lembrado = NADA_DITO;
  let pergunta: Pergunta | null = null;
  for (const dita of ditas.slice(0, -1)) {
    const feito = escolher(desfechosDe(dita, balcao, pergunta, ler), balcao);
    if (!feito) continue;
    const { ordem } = feito;
    lembrado = lembrar(lembrado, ordem, balcao.linhas);
    balcao = noBalcao(prateleira, depoisDe(balcao.linhas, ordem, loja), lembrado);
    const semTroco = ordem.acoes.some((acao) => acao.tipo === 'abrir_caixa' && acao.valor === null);
    pergunta = semTroco ? { tipo: 'gaveta' } : ordem.pergunta;
  }
  return { balcao, pergunta };
}

/** That of the likeliest reading, unless it leads away, or nowhere while another one leads there. */
const comoSeQueria =
  (falado: Falado): Escolher =>
  (desfechos, { linhas }) => {
    const [primeiro] = desfechos;
    const foram = desfechos.map(({ ordem }) => aCaminho(ordem, linhas, falado));
    const faz = primeiro && (primeiro.ordem.acoes.length > 0 || primeiro.ordem.pergunta);
    if (foram[0] === 'perto' || (foram[0] === 'parado' && faz)) return primeiro;
    return desfechos[foram.indexOf('perto')] ?? desfechos[foram.indexOf('parado')] ?? primeiro;
  };
