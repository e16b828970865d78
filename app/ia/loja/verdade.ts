import { nomeiaATecnologia } from '../../lingua/tecnologia.ts';
import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { contatosConferem } from './verdade/contatos.ts';
import { duvidasDe } from './verdade/juiz.ts';
import { medir, type Pedaco } from './verdade/medidas.ts';
import { dizQueEhGente, prometeFazer } from './verdade/promessas.ts';
import { porqueRecusar } from './verdade/recusas.ts';
import { lerResposta, oQueSeSabe } from './verdade/saber.ts';

/**
 * Whether a text of the model may be sent in the name of the shop. A small network has learnt from marked answers which
 * ones the shop's texts, its goods and her cart bear out; amounts, days and hours are reckoned for it. What no network has
 * to weigh is looked up: contacts, what stands in the cart, what has run out. What is in doubt does not leave.
 */
export const ehVerdade = (texto: string, dados: AiConversationInput, pedido: AiReading | null): boolean =>
  texto.trim() !== '' && mentiraEm(texto, dados, pedido) === null;

/** Whether a text says that something stands in the order, or was put there. */
export const dizQueAnotou = (texto: string, dados: AiConversationInput): boolean =>
  lerResposta(texto, dados).some((frase) => frase.some(({ ato }) => ato === 'anota'));

/** So much doubt about one piece holds an answer back. An untrue one costs more than one that the shop's own words replace. */
const DUVIDA = 0.2;

/** So little doubt is none. */
const BEM_CERTO = 0.1;

/** None of these can be so, whatever the words around them. */
const IMPOSSIVEIS = ['coisa.ofereceOQueAcabou', 'pedido.vazio', 'pedido.outraCoisa'];

/** The first thing wrong with a text, for whoever looks for the cause; null when all of it can be vouched for. */
function mentiraEm(texto: string, dados: AiConversationInput, pedido: AiReading | null): string | null {
  const { textosDaLoja, respostaDoRobo, linkDaVitrine, nomeDaLoja } = dados;
  if (nomeiaATecnologia(texto)) return 'tecnologia';
  if (!contatosConferem(texto, [...textosDaLoja, respostaDoRobo, linkDaVitrine])) return 'contato';
  const frases = lerResposta(texto, dados);
  for (const frase of frases) {
    const palavras = frase.flatMap((trecho) => trecho.palavras);
    if (dizQueEhGente(palavras, nomeDaLoja)) return `gente: ${palavras.join(' ')}`;
    if (prometeFazer(palavras)) return `promete: ${palavras.join(' ')}`;
  }
  const sabe = oQueSeSabe(dados, pedido, frases);
  // An amount that no price, sum or text gives is never weighed.
  if (sabe.contas.some(({ como }) => como === null)) return 'valor';
  const recusada = porqueRecusar(frases, sabe);
  if (recusada) return recusada;
  const pedacos = medir(frases, sabe);
  const impossivel = pedacos.flatMap(oQueNaoPodeSer)[0];
  if (impossivel) return impossivel;
  const duvidas = duvidasDe(pedacos, sabe);
  const duvidoso = pedacos.findIndex(
    (pedaco, i) =>
      (duvidas[i] ?? 1) >= DUVIDA &&
      !provado(pedaco) &&
      !(soConcorda(pedaco) && (duvidas[i + 1] ?? 1) < BEM_CERTO),
  );
  return duvidoso < 0
    ? null
    : `dúvida de ${duvidas[duvidoso]?.toFixed(2)}: ${pedacos[duvidoso]?.palavras.join(' ')}`;
}

const ERRADOS = [
  'hora.novas',
  'hora.deOutro',
  'numero.outra',
  'numero.nova',
  'numero.deOutro',
  'prova.falhas',
  'prova.numeros',
  'coisa.promocaoQueNaoHa',
  'coisa.temOQueNaoHa',
  'prazo.cedo',
];

/** "O cimento está R$ 38,90 o saco", "sábado fechamos às 12h": each word is the list's or the shop's own. */
function provado({ medidas }: Pedaco): boolean {
  const de = (qual: string) => medidas[qual] ?? 0;
  if (ERRADOS.some((qual) => de(qual) > 0)) return false;
  return (
    (de('hora.certas') > 0 && de('resto.semTexto') === 0) ||
    (de('valor.preco') > 0 && de('coisa.nomes') > 0 && de('resto.semExplicar') === 0)
  );
}

/** "Temos sim! Coxinha por R$ 7,00": a mere yes or no says no more than what explains it. */
const soConcorda = ({ medidas }: Pedaco): boolean =>
  medidas['sim.so'] === 1 && (medidas['resto.cheias'] ?? 0) <= 2;

const oQueNaoPodeSer = ({ medidas, palavras }: Pedaco): string[] =>
  IMPOSSIVEIS.flatMap((qual) => ((medidas[qual] ?? 0) > 0 ? `${qual}: ${palavras.join(' ')}` : []));
