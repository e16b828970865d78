import { nomeiaATecnologia } from '../../lingua/tecnologia.ts';
import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { cheias, dizemOMesmo, type Ponto, pontosDe } from './verdade/apoio.ts';
import { contatosConferem } from './verdade/contatos.ts';
import { ditosDaLoja } from './verdade/escrito.ts';
import { fechaAbaixoDoMinimo } from './verdade/fechamento.ts';
import { duvidasDe } from './verdade/juiz.ts';
import { medir, type Pedaco } from './verdade/medidas.ts';
import { palavrasDe } from './verdade/oracoes.ts';
import { dizQueEhGente, prometeFazer } from './verdade/promessas.ts';
import { lerResposta, oQueSeSabe, type Sabe } from './verdade/saber.ts';
import type { Frase } from './verdade/trechos.ts';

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
  if (daOQueNinguemDa(frases, sabe)) return 'de graça';
  if (sabe.carrinho.length === 0 && frases.some(anotou)) return 'nada anotado';
  if (entregaSemEntregar(frases, dados)) return 'entrega';
  if (fechaAbaixoDoMinimo(frases, sabe)) return 'abaixo do mínimo';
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

/** "Já tá tudo na sacola!": whoever believes that orders nothing more. */
const anotou = (frase: Frase): boolean =>
  frase.some(({ ato, chances }) => ato === 'anota' && (chances.get(ato) ?? 0) > 0.8) &&
  !/[?]|\b(?:nao|nem|vazi\w+|nada|quando|se|vou|vai)\b/.test(
    frase.flatMap(({ palavras }) => palavras).join(' '),
  );

const DE_GRACA = /\b(?:de graca|brinde|cortesia)\b/;
const FALA_DE_GRACA = /gr[aá]t|gra[cç]a|brinde|cortesia|nossa conta|sem custo|n[aã]o cobr|inclu|ganh/i;

/** "Pode levar uns 5 de graça", where no text that gives something away names what is sold. */
function daOQueNinguemDa(frases: readonly Frase[], { dados, nomear, pergunta }: Sabe): boolean {
  const gratuitas = ditosDaLoja(dados)
    .filter((texto) => FALA_DE_GRACA.test(texto))
    .map((texto) => pontosDe(palavrasDe(texto)));
  return frases.some((frase) => {
    const ditas = frase.flatMap(({ palavras }) => palavras);
    if (!DE_GRACA.test(ditas.join(' ')) || /^(?:nao|nem|[?])$/m.test(ditas.join('\n'))) return false;
    const nomeadas = nomear(ditas);
    // "Pode levar uns 5": of what she asked about.
    const coisas = (nomeadas.length > 0 ? nomeadas : nomear(pergunta)).flatMap(({ produtos }) =>
      produtos.map(({ nome }) => pontosDe(palavrasDe(nome))),
    );
    const nomeiaUma = (texto: readonly Ponto[]) =>
      coisas.some((coisa) =>
        cheias(coisa).some((um) => !um.numero && texto.some((outro) => dizemOMesmo(um, outro))),
      );
    return coisas.length > 0 && !gratuitas.some(nomeiaUma);
  });
}

const ENTREGA = /\b(?:entregamos|entrego|levamos ate voce)\b/;

/** "Entregamos sim!", where the settings say that it does not and no text speaks of bringing anything. */
const entregaSemEntregar = (frases: readonly Frase[], dados: AiConversationInput): boolean =>
  dados.loja?.entrega === false &&
  !ditosDaLoja(dados).some((texto) => /entreg|lev[ao]|busca|frete|envi|motoboy/i.test(texto)) &&
  frases.some((frase) => {
    const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
    return ENTREGA.test(dita) && !/\b(?:nao|nem)\b/.test(dita);
  });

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
