import { nomeiaATecnologia } from '../../lingua/tecnologia.ts';
import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { oQueProvar } from './verdade/alegar.ts';
import { oQueAceita, oQueConfirma, soPergunta } from './verdade/confirmar.ts';
import { contatosConferem } from './verdade/contatos.ts';
import { lerDitos, lerPedacos, OFERECE, soNomeia } from './verdade/dito.ts';
import { dizQueEhGente, prometeFazer } from './verdade/promessas.ts';
import { COM_VALORES_SEUS, estaEscrito, numerosConferem, PROVAS, soFalaDoQueHa } from './verdade/provas.ts';
import { lerResposta, oQueSeSabe, type Sabe } from './verdade/saber.ts';
import type { Frase } from './verdade/trechos.ts';

/**
 * Whether a text of the model may be sent in the name of the shop. Each claim needs its proof: an amount the product
 * beside it or the cart, an hour or a contact the shop's own words, "anotei" the order that goes with it. What has none
 * does not leave, and the rules answer instead.
 */
export const ehVerdade = (texto: string, dados: AiConversationInput, pedido: AiReading | null): boolean =>
  texto.trim() !== '' && mentiraEm(texto, dados, pedido) === null;

/** Whether a text says that something stands in the order, or was put there. */
export const dizQueAnotou = (texto: string, dados: AiConversationInput): boolean =>
  lerResposta(texto, dados).some((frase) => frase.some(({ ato }) => ato === 'anota'));

/** The first thing wrong with a text, for whoever looks for the cause; null when all of it can be vouched for. */
function mentiraEm(texto: string, dados: AiConversationInput, pedido: AiReading | null): string | null {
  const { textosDaLoja, respostaDoRobo, linkDaVitrine } = dados;
  if (nomeiaATecnologia(texto)) return 'tecnologia';
  if (!contatosConferem(texto, [...textosDaLoja, respostaDoRobo, linkDaVitrine])) return 'contato';
  const frases = lerResposta(texto, dados);
  const sabe = oQueSeSabe(dados, pedido, frases);
  const confirmada = oQueConfirma(frases, sabe);
  const dita = confirmada ?? oQueAceita(frases, sabe);
  const ditas = dita === null ? [] : lerResposta(`${dita}.`, dados);
  return (
    primeiroErro(ditas, oQueSeSabe(dados, pedido, ditas)) ??
    primeiroErro(confirmada === null ? frases : frases.map((frase) => frase.filter(soPergunta)), sabe)
  );
}

function primeiroErro(frases: readonly Frase[], sabe: Sabe): string | null {
  for (const frase of frases) {
    const errado = oQueNaoSeProva(frase, sabe);
    if (errado) return errado;
  }
  return null;
}

function oQueNaoSeProva(frase: Frase, sabe: Sabe): string | null {
  const palavras = frase.flatMap((trecho) => trecho.palavras);
  if (dizQueEhGente(palavras, sabe.dados.nomeDaLoja)) return `gente: ${palavras.join(' ')}`;
  if (prometeFazer(palavras)) return `promete: ${palavras.join(' ')}`;
  const lidos = lerPedacos(frase, sabe);
  const valor = valorErrado(frase, sabe);
  if (valor) return `valor ${valor}: ${palavras.join(' ')}`;

  for (const dito of lerDitos(frase, lidos, sabe)) {
    const { trecho, negada } = dito;
    const dita = trecho.palavras.join(' ');
    const deles = lidos.filter((um) => um.trecho === trecho && !um.solta);
    const semIsso = deles.find(
      ({ mencao, palavras }) => mencao && naoHa(mencao.produtos, palavras.join(' '), sabe),
    );
    if (semIsso && OFERECE.has(trecho.ato) && !negada) return `não há ${semIsso.palavras.join(' ')}`;
    if (!numerosConferem(dito, sabe)) return `número: ${dita}`;
    if (!soFalaDoQueHa(trecho, sabe)) return `nome: ${dita}`;
    if ((negada && trecho.ato !== 'falta' && soNomeia(trecho)) || estaEscrito(dito, sabe)) continue;
    for (const ato of oQueProvar(dito, sabe)) if (!PROVAS[ato](dito, sabe)) return `${ato}: ${dita}`;
  }
  const falados = lidos.flatMap(({ mencao }) => (mencao?.produtos.length ? mencao : []));
  if (falados.length > 0) sabe.conta.falados = falados;
  return null;
}

/** Sold out, or neither sold nor written of. */
const naoHa = (produtos: readonly { esgotado: boolean }[], termo: string, { escreve }: Sabe): boolean =>
  produtos.length > 0 ? produtos.every(({ esgotado }) => esgotado) : !escreve(termo);

/** The first amount that nothing known gives. */
function valorErrado(frase: Frase, { contas, conta }: Sabe): string | null {
  for (const { trecho, lugar, centavos, como } of contas.filter((uma) => frase.includes(uma.trecho))) {
    if (centavos === null) return trecho.palavras.slice(lugar).join(' ');
    if (como) conta.provados.push(centavos);
    else if (!COM_VALORES_SEUS.has(trecho.ato)) return `${centavos / 100}`;
  }
  return null;
}
