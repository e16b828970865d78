import { simplificar } from '../../../app/lingua/frases.ts';
import type { LeitorDoBalcao } from '../../../app/lingua/lerBalcao.ts';
import type { NoBalcao } from '../../../app/voz/balcao/decidir.ts';
import { type Desfecho, desfechosDe } from '../../../app/voz/balcao/desfechos.ts';
import { lembrar, NADA_DITO, noBalcao } from '../../../app/voz/balcao/lembrado.ts';
import { perguntando } from '../../../app/voz/balcao/ordem.ts';
import type { Pergunta } from '../../../app/voz/balcao/pergunta.ts';
import { esperaOSim } from '../../../app/voz/cautela.ts';
import type { Falado } from './exemplos.ts';
import { depoisDe } from './feito.ts';
import { aCaminho } from './veredito.ts';

/** What stands at the till when the last sentence is said. */
interface AntesDaUltima {
  balcao: NoBalcao;
  pergunta: Pergunta | null;
}

/**
 * What may stand there: first with what the till asks, where those before it were meant to empty the sale, as "é, cancela"
 * answers that; then as the likeliest readings leave it; then as they were meant. After a "trinco" and a "três" that went
 * otherwise nothing that "dobradiça" may come to could be right.
 */
export function* ateAUltima(falado: Falado, ler?: LeitorDoBalcao): Generator<AntesDaUltima> {
  if (falado.ditas.length > 1 && falado.linhas.length > 0) {
    const perguntado = seguir(falado, perguntandoAntes(comoSeQueria(falado)), ler);
    if (perguntado.pergunta?.tipo === 'certo') yield perguntado;
  }
  yield seguir(falado, ([primeiro]) => primeiro, ler);
  if (falado.ditas.length > 1) yield seguir(falado, comoSeQueria(falado), ler);
}

type Escolher = (
  desfechos: readonly Desfecho[],
  balcao: NoBalcao,
  dita: string,
) => Pick<Desfecho, 'ordem'> | undefined;

const perguntandoAntes =
  (escolher: (...entre: Parameters<Escolher>) => Desfecho | undefined): Escolher =>
  (desfechos, balcao, dita) => {
    const feito = escolher(desfechos, balcao, dita);
    const ordem = feito && esperaOSim(feito, balcao, simplificar(dita)) ? perguntando(feito.ordem) : null;
    return ordem ? { ordem } : feito;
  };

function seguir({ loja, linhas, ditas }: Falado, escolher: Escolher, ler?: LeitorDoBalcao): AntesDaUltima {
  const { prateleira } = loja;
  let balcao = noBalcao(prateleira, linhas);
  let lembrado = NADA_DITO;
  let pergunta: Pergunta | null = null;
  for (const dita of ditas.slice(0, -1)) {
    const feito = escolher(desfechosDe(dita, balcao, pergunta, ler), balcao, dita);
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
  (falado: Falado) =>
  (desfechos: readonly Desfecho[], { linhas }: NoBalcao): Desfecho | undefined => {
    const [primeiro] = desfechos;
    const foram = desfechos.map(({ ordem }) => aCaminho(ordem, linhas, falado));
    const faz = primeiro && (primeiro.ordem.acoes.length > 0 || primeiro.ordem.pergunta);
    if (foram[0] === 'perto' || (foram[0] === 'parado' && faz)) return primeiro;
    return desfechos[foram.indexOf('perto')] ?? desfechos[foram.indexOf('parado')] ?? primeiro;
  };
