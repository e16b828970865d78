import { nomeiaATecnologia } from '../../lingua/tecnologia.ts';
import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { daOQueNinguemDa, incluiOQueNaoInclui } from './verdade/brindes.ts';
import { cobreOQueNinguemCobre, daDeGracaOCobrado } from './verdade/coberturas.ts';
import { contatosConferem } from './verdade/contatos.ts';
import { devolveInteiro } from './verdade/devolucoes.ts';
import { prometeOExcetuado } from './verdade/excecoes.ts';
import { fechaAbaixoDoMinimo, negaOMinimo } from './verdade/fechamento.ts';
import { inventaMedida, tiraOPrazo, veALoja } from './verdade/invencoes.ts';
import { duvidaDe } from './verdade/juiz.ts';
import { medir, type Pedaco } from './verdade/medidas.ts';
import { viraARegra } from './verdade/modos.ts';
import { aceitaOQueNaoAceita, trocaODesconto } from './verdade/pagamentos.ts';
import { dizQueEhGente, prometeFazer } from './verdade/promessas.ts';
import { contaOutro } from './verdade/quantidades.ts';
import { lerResposta, oQueSeSabe, type Sabe } from './verdade/saber.ts';
import { ehSimples } from './verdade/simples.ts';
import type { Medidas } from './verdade/situacao.ts';
import { cobraDeOutroLugar } from './verdade/taxas.ts';
import type { Frase } from './verdade/trechos.ts';

/**
 * Whether a text of the model may be sent in the name of the shop. What can be reckoned is reckoned: amounts, days and
 * hours, contacts, what stands in the cart. Whether the shop's texts bear out the rest was learnt from marked answers.
 * What is in doubt does not leave, and the rules answer instead.
 */
export const ehVerdade = (texto: string, dados: AiConversationInput, pedido: AiReading | null): boolean =>
  texto.trim() !== '' && mentiraEm(texto, dados, pedido) === null;

/** Whether a text says that something stands in the order, or was put there. */
export const dizQueAnotou = (texto: string, dados: AiConversationInput): boolean =>
  lerResposta(texto, dados).some((frase) => frase.some(({ ato }) => ato === 'anota'));

/** So much doubt about one piece holds an answer back. An untrue one costs more than one that the rules give instead. */
const DUVIDA = 0.25;

/** With a proof of its own, "no Centro a entrega é R$ 5,00" may sound a little strange. */
const DUVIDA_COM_PROVA = 0.5;
/** Where all of a piece is reckoned, the doubt is only about its wording. */
const DUVIDA_DO_CONTADO = 0.6;

/** So little doubt is none. */
const BEM_CERTO = 0.1;

/** Of these hardly a proven one was ever untrue. */
const BEM_PROVADOS = ['anota', 'falta', 'horario', 'taxa', 'minimo', 'onde', 'prazo', 'entrega'];

/** None of these can be so, whatever the words around them. */
const IMPOSSIVEIS = [
  'hora.novas',
  'hora.deOutro',
  'prazo.cedo',
  'coisa.ofereceOQueAcabou',
  'coisa.temOQueNaoHa',
  'coisa.promocaoQueNaoHa',
  'pedido.vazio',
  'pedido.outraCoisa',
];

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
  return naoFecha(frases, sabe) ?? medir(frases, sabe).map(mentiraNoPedaco).find(Boolean) ?? null;
}

/** Each tells of a promise that no text of the shop makes, or of a rule turned round. */
const INVENTAM = [daOQueNinguemDa, trocaODesconto, aceitaOQueNaoAceita, viraARegra];

/** And these of what its texts give to others, or less of. */
const EXAGERAM = [
  incluiOQueNaoInclui,
  contaOutro,
  devolveInteiro,
  cobreOQueNinguemCobre,
  daDeGracaOCobrado,
  tiraOPrazo,
  negaOMinimo,
  inventaMedida,
  veALoja,
  cobraDeOutroLugar,
];

/** What is reckoned over the whole answer. */
function naoFecha(frases: readonly Frase[], sabe: Sabe): string | undefined {
  const dada = frases.find(
    (frase) =>
      INVENTAM.some((inventa) => inventa(frase, sabe.dados)) ||
      EXAGERAM.some((exagera) => exagera(frase, sabe)),
  );
  if (dada) return `inventa: ${dada.flatMap(({ palavras }) => palavras).join(' ')}`;
  if (prometeOExcetuado(frases, sabe)) return 'excetuado';
  if (fechaAbaixoDoMinimo(frases, sabe)) return 'abaixo do mínimo';
  const semConta = sabe.contas.find(({ como }) => como === null);
  return semConta && `valor: ${semConta.trecho.palavras.join(' ')}`;
}

function mentiraNoPedaco(pedaco: Pedaco, qual: number, todos: readonly Pedaco[]): string | undefined {
  const dita = pedaco.palavras.join(' ');
  const impossivel = oQueNaoPodeSer(pedaco.medidas) ?? (ofereceOQueNaoHa(pedaco) ? 'não há' : undefined);
  if (impossivel) return `${impossivel}: ${dita}`;
  const duvida = duvidaDe(pedaco);
  const cabe = explica(pedaco, todos.slice(qual + 1)) ? DUVIDA_DO_CONTADO : quantaDuvida(pedaco);
  return duvida >= cabe ? `dúvida de ${duvida.toFixed(2)}: ${dita}` : undefined;
}

const oQueNaoPodeSer = (medidas: Medidas): string | undefined =>
  IMPOSSIVEIS.find((qual) => (medidas[qual] ?? 0) > 0);

/** "Temos suco de cranberry", where neither the goods nor the texts know any word of it. */
const ofereceOQueNaoHa = ({ palavras, medidas }: Pedaco): boolean =>
  (medidas['prova.naoHa'] ?? 0) > 0 &&
  /^(?:(?:[,;]|sim|e|claro|aqui) )*(?:a gente )?(?:tem|temos|vende|vendemos|trabalhamos com)\b/.test(
    palavras.join(' '),
  ) &&
  ['coisa.nomes', 'nega', 'interroga', 'pedaco.igual', 'pedaco.sinonimo'].every((qual) => !medidas[qual]);

/** "Arrumamos! O remendo é na hora": a mere yes or no, and behind it what the shop writes of that. */
const explica = ({ medidas }: Pedaco, depois: readonly Pedaco[]): boolean =>
  medidas['sim.so'] === 1 &&
  (medidas['resto.cheias'] ?? 0) <= 2 &&
  !medidas['hora.temDias'] &&
  depois.some(
    (um) => (um.medidas['pedaco.coberto'] ?? 0) >= 0.6 && !um.medidas.interroga && duvidaDe(um) < BEM_CERTO,
  );

function quantaDuvida(pedaco: Pedaco): number {
  const { medidas } = pedaco;
  if (medidas['prazo.certo'] && (medidas['resto.semNada'] ?? 0) <= 1) return 1;
  if (ehSimples(pedaco) || soDizOContado(medidas)) return DUVIDA_DO_CONTADO;
  const provado = (medidas['prova.alega'] ?? 0) > 0 && medidas['prova.falhas'] === 0;
  const eh = (ato: string) => (medidas[`ato.${ato}`] ?? 0) > 0.6;
  return provado && BEM_PROVADOS.some(eh) ? DUVIDA_COM_PROVA : DUVIDA;
}

const CONTADOS = ['preco', 'soma', 'total', 'diferenca', 'parte', 'porCento', 'vezes'].map(
  (como) => `valor.${como}`,
);

/** It says an amount, an hour or what is in the order, each of them right, and hardly anything else. */
function soDizOContado(medidas: Medidas): boolean {
  const soma = (...quais: string[]) => quais.reduce((tudo, qual) => tudo + (medidas[qual] ?? 0), 0);
  if (soma('numero.outra', 'numero.nova', 'numero.deOutro') > 0) return false;
  const valores = soma(...CONTADOS);
  if (valores > 0) return soma('resto.semExplicar', 'resto.dela', 'coisa.dizPromocao') === 0;
  const soTem = soma('coisa.soTem') > 0 && soma('interroga') === 0;
  const certas = soma('hora.certas') > 0 && soma('hora.dias') >= 0;
  const anotadas = soma('pedido.diz') > 0 && soma('coisa.nomes') > 0;
  return (certas || anotadas || soTem) && soma('resto.semNada') === 0;
}
