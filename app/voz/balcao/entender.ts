import { frases, simplificar } from '../../lingua/frases.ts';
import { esperaOSim } from '../cautela.ts';
import type { ShopQuestion } from '../loja/perguntas.ts';
import { naoPodeSer } from '../naoPodeSer.ts';
import { pesoDoErrado } from '../pesoDoErrado.ts';
import type { NoBalcao } from './decidir.ts';
import { perguntarDeNovo } from './deNovo.ts';
import { aoTodo, type Desfecho, desfechosDe } from './desfechos.ts';
import { type Julgado, julgar } from './juizo/juizo.ts';
import { mudancas } from './naVenda/mudancas.ts';
import { fazer, NAO_ENTENDI, NAO_ENTENDIDA, type Ordem, perguntando } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';
import { ehSoSim, SIM } from './responder.ts';

/** Of all readings of a sentence. */
const MUITAS = 0.6;

const bemLido = ({ parte }: Desfecho): boolean => parte > MUITAS;

/** What a yes brings about is worth less than what is done at once. */
const VALE_A_PERGUNTA = 0.25;

const perguntaPor = ({ ordem: { acoes } }: Desfecho, qual: ShopQuestion['tipo']): boolean =>
  acoes.some((acao) => acao.tipo === 'perguntar' && acao.pergunta.tipo === qual);

/** "Quem tá devendo", "como anda o fiado". */
const DE_TODOS = /\b(?:quem|fiados?|clientes?|pessoal|lista|caderneta)\b/;

/**
 * What others owe the shop is told to nobody who asks about one customer: "quanto o José deve?"; or who stands at the counter
 * and asks what this sale comes to: "quanto eu te devo?"
 */
function semDevedores(
  desfechos: readonly Desfecho[],
  { linhas }: NoBalcao,
  simples: string,
): readonly Desfecho[] {
  const deUm = desfechos.some((um) => bemLido(um) && perguntaPor(um, 'fiado'));
  return deUm || (linhas.length > 0 && !DE_TODOS.test(simples))
    ? desfechos.filter((um) => !perguntaPor(um, 'devedores'))
    : desfechos;
}

/** No shop of the examples has an open table: whether somebody asks about one only the reader can tell. */
const certezaDe = (desfecho: Desfecho, { certo }: Julgado): number =>
  perguntaPor(desfecho, 'comanda') ? desfecho.parte : certo;

/** "Paga no pix", with nothing in the sale, changes nothing: the till says so itself, instead of that it has not understood. */
const pagamentoDeNada = (desfechos: readonly Desfecho[], { linhas }: NoBalcao): Ordem | undefined =>
  linhas.length > 0
    ? undefined
    : desfechos.find(
        (um) => bemLido(um) && um.ordem.acoes[0] && um.ordem.acoes.every(({ tipo }) => tipo === 'cobrar'),
      )?.ordem;

const NAO = frases('não, isso não, não é isso, não era isso, não foi isso, nada disso, errado, tá errado');

/** "Não", said right after an order, with nothing asked: whether all of it is to go back. */
function tudoDeVolta(desfechos: readonly Desfecho[], balcao: NoBalcao): Ordem | null {
  const { mudaram } = balcao;
  const volta = desfechos.find(({ ordem: { acoes } }) => {
    const agora = mudancas(acoes, balcao);
    return (
      agora.length === mudaram.length &&
      mudaram.every(({ id, muda }) => agora.some((uma) => uma.id === id && uma.muda === -muda))
    );
  });
  return mudaram.length > 0 && volta ? perguntando(volta.ordem) : null;
}

/** A plain no to what was asked: as with a plain yes, there is nothing to weigh. */
const soRecusa = ({ leitura, ordem }: Desfecho): boolean =>
  ordem.acoes.length === 0 && !ordem.pergunta && leitura.atos.every(({ ato }) => ato === 'nao');

/** What becomes of a sentence: of all that it may mean, what is worth doing, or asking about. */
export function entender(dita: string, balcao: NoBalcao, pergunta: Pergunta | null): Ordem {
  // The ear writes down a noise as ".": what stands in the sale does not tell what was meant.
  const simples = simplificar(dita);
  if (simples === '') return NAO_ENTENDIDA;
  if (pergunta?.tipo === 'certo' && ehSoSim(simples, pergunta)) return fazer(...pergunta.acoes);
  const desfechos = semDevedores(desfechosDe(dita, balcao, pergunta), balcao, simples);
  // "Qual pão?", "o primeiro"; "qual tela?", "a da Vitrine": what was asked for was plain before.
  const resposta =
    (pergunta?.tipo === 'linha' || pergunta?.tipo === 'tela') &&
    desfechos.find(
      (um) =>
        bemLido(um) && um.ordem.acoes.length > 0 && um.leitura.atos.every(({ ato }) => ato === 'escolhe'),
    );
  if (resposta) return resposta.ordem;
  // "Com mais um desse dá quanto?": nothing else may be told for that, and nothing is to be done.
  const suposta = desfechos.find(({ origem }) => origem === 'suposta');
  if (suposta) return suposta.ordem;
  if (NAO.formam(simples)) {
    const nada = pergunta ? desfechos.find(soRecusa)?.ordem : tudoDeVolta(desfechos, balcao);
    if (nada) return nada;
  }
  // "Sim, ela desistiu", "tira tudo" once more: what was asked waits for no other yes.
  const perguntado = pergunta?.tipo === 'certo' ? aoTodo(fazer(...pergunta.acoes), balcao) : null;
  // "Pode", said to a customer: where nothing was asked, nothing leaves the sale for it.
  const aNinguem = !pergunta && SIM.formam(simples);
  const [melhor] = julgar(dita, desfechos, balcao, pergunta)
    .flatMap((juizo, i) => {
      const desfecho = desfechos[i];
      if (!desfecho || naoPodeSer(desfecho, balcao, simples)) return [];
      if (aNinguem && desfecho.ordem.acoes.some(({ tipo }) => tipo === 'tirar' || tipo === 'trocar'))
        return [];
      const { ordem, qual } = desfecho;
      const certo = certezaDe(desfecho, juizo);
      const perguntada = qual ?? perguntando(ordem);
      const peso = pesoDoErrado(desfecho, { pergunta, dita });
      const espera = aoTodo(ordem, balcao) !== perguntado && esperaOSim(desfecho, balcao, simples);
      return [
        ...(espera ? [] : [{ ordem, valor: certo - peso * juizo.errado }]),
        ...(perguntada ? [{ ordem: perguntada, valor: VALE_A_PERGUNTA * certo }] : []),
      ];
    })
    .sort((a, b) => b.valor - a.valor);
  const ordem = melhor?.ordem ?? NAO_ENTENDIDA;
  const deNada = !pergunta && ordem.falas[0] === NAO_ENTENDI && pagamentoDeNada(desfechos, balcao);
  return perguntarDeNovo(deNada || ordem, pergunta, dita);
}
