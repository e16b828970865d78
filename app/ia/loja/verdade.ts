import { emCentavos } from '../../lingua/dinheiro.ts';
import { lerConversa } from '../../lingua/lerConversa.ts';
import { separarPalavras } from '../../lingua/marcador/palavras.ts';
import { abrirPalavrasDaLoja } from '../../lingua/marcador/palavrasDaLoja.ts';
import type { AiReading } from '../../whatsapp/atendente/ia/tipos.ts';
import type { AiConversationInput } from '../../whatsapp/robo/ia/tipos.ts';
import { nomeiaATecnologia } from '../conferencia.ts';
import { assuntoDe } from './verdade/assuntos.ts';
import { abrirCoisas, contadas, diferencia, ehCoisa, nomeia, type Produtos } from './verdade/coisas.ts';
import { contatosConferem, semContatos } from './verdade/contatos.ts';
import { conteudo, ehVazia, escritosEm, numerosDe } from './verdade/escrito.ts';
import { diasEm, lerExpedientes } from './verdade/horas.ts';
import { prometeFazer } from './verdade/promessas.ts';
import {
  ACABOU,
  COM_VALORES_SEUS,
  type Dito,
  estaEscrito,
  NAO_HA,
  numerosConferem,
  PROVAS,
  type Sabe,
  SEM_ALEGACAO,
  soFalaDoQueHa,
  tarifasConferem,
} from './verdade/provas.ts';
import { lerTarifas, type Tarifa } from './verdade/taxas.ts';
import { type Alegacao, type Frase, lerFrases, type Trecho } from './verdade/trechos.ts';
import { centavosDe, type Lido, type Mencao, quantasEm, valorConfere } from './verdade/valores.ts';

/**
 * Whether a text of the model may be sent in the name of the shop. Each claim needs its proof: an amount the product
 * beside it or the cart, an hour or a contact the shop's own words, "anotei" the order that goes with it. What has none
 * does not leave, and the rules answer instead.
 */
export const ehVerdade = (texto: string, dados: AiConversationInput, pedido: AiReading | null): boolean =>
  texto.trim() !== '' && mentiraEm(texto, dados, pedido) === null;

/** Whether a text says that something stands in the order, or was put there. */
export const dizQueAnotou = (texto: string, { catalogo }: AiConversationInput): boolean =>
  lerFrases(texto, palavrasDa(catalogo)).some((frase) => frase.some(({ ato }) => ato === 'anota'));

/** Less likely than that is not looked after. */
const DUVIDA = 0.25;
/** As sure has to be what claims nothing. */
const QUASE_CERTO = 0.7;

/** The first thing wrong with a text; null when all of it can be vouched for. */
export function mentiraEm(
  texto: string,
  dados: AiConversationInput,
  pedido: AiReading | null,
): string | null {
  const { textosDaLoja, respostaDoRobo, linkDaVitrine, catalogo } = dados;
  if (nomeiaATecnologia(texto)) return 'tecnologia';
  if (!contatosConferem(texto, [...textosDaLoja, respostaDoRobo, linkDaVitrine])) return 'contato';
  const frases = lerFrases(semContatos(texto), palavrasDa(catalogo));
  const sabe = oQueSeSabe(dados, pedido, frases);
  for (const frase of frases) {
    const falta = oQueFaltaProvar(frase, sabe);
    if (falta) return falta;
  }
  return null;
}

/** What may be claimed without a word: "Coxinha, R$ 7,00". */
const DE_COISAS = new Set<Alegacao>(['sim', 'vende', 'falta', 'oferta', 'soma', 'anota']);
const OFERECE = new Set<Alegacao>(['pergunta', 'vende', 'anota', 'oferta', 'soma']);

function oQueFaltaProvar(frase: Frase, sabe: Sabe): string | null {
  const { conta } = sabe;
  const lidos = lerPedacos(frase, sabe);
  const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
  const negada = ACABOU.test(dita) || NAO_HA.test(dita) || frase.some(({ ato }) => ato === 'falta');
  for (const { papel, solta, palavras, trecho, mencao } of lidos) {
    const termo = palavras.join(' ');
    if (papel !== 'coisa' || solta || !OFERECE.has(trecho.ato) || negada || !mencao) continue;
    if (mencao.produtos.length === 0) {
      if (!sabe.escreve(termo)) return `não vende ${termo}`;
    } else if (mencao.produtos.every(({ esgotado }) => esgotado)) return `esgotado: ${termo}`;
  }
  if (DIZ_QUE_EH_GENTE.test(dita) && !/\b(?:automatic\w+|virtual|robo|sistema)\b/.test(dita))
    return `gente: ${dita}`;
  if (prometeFazer(dita.split(' '))) return `promete: ${dita}`;
  const deEntrega =
    (DE_ENTREGA.test(dita) || sabe.perguntou.has('entrega')) && tarifasConferem(frase, sabe) === true;
  for (const [i, { papel, palavras, trecho }] of lidos.entries()) {
    const centavos = papel === 'valor' ? emCentavos(palavras) : undefined;
    if (centavos === undefined) continue;
    const certo = centavos !== null && valorConfere(lidos, i, centavos, conta);
    if (!certo && COM_VALORES_SEUS.has(trecho.ato)) continue;
    if (centavos === null || (!deEntrega && !certo)) return `valor ${palavras.join(' ')}: ${dita}`;
    conta.provados.push(centavos);
  }
  const achadas = lidos.flatMap(({ mencao }) => (mencao?.produtos.length ? mencao : []));
  for (const trecho of frase) {
    const ditas = lidos.flatMap((um) => (um.trecho === trecho && !um.solta ? (um.mencao ?? []) : []));
    const mencoes = lidos.flatMap((um) =>
      um.trecho === trecho && um.mencao?.produtos.length ? um.mencao : [],
    );
    const valores = lidos.flatMap((um, i) =>
      um.trecho === trecho && um.papel === 'valor' ? [[i, emCentavos(um.palavras)] as const] : [],
    );
    const dito: Dito = {
      trecho,
      ditas,
      mencoes,
      daFrase: achadas,
      ultima: lidos.findLast(
        (um) => um.mencao?.produtos.length && frase.indexOf(um.trecho) < frase.indexOf(trecho),
      )?.mencao,
      negada,
      valoresCertos:
        valores.length > 0 &&
        valores.every(([i, centavos]) => !!centavos && valorConfere(lidos, i, centavos, conta)),
    };
    const ehPreco = (centavos: number) => {
      const ate = lidos.findLastIndex((um) => um.trecho === trecho) + 1;
      const valor: Lido = {
        papel: 'valor',
        solta: true,
        palavras: [],
        lugar: trecho.palavras.length,
        trecho,
      };
      return OFERECE.has(trecho.ato) && valorConfere([...lidos.slice(0, ate), valor], ate, centavos, conta);
    };
    if (!numerosConferem(dito, sabe, ehPreco)) return `número: ${trecho.palavras.join(' ')}`;
    if (!soFalaDoQueHa(trecho, sabe)) return `nome: ${trecho.palavras.join(' ')}`;
    const acabou = ACABOU.test(trecho.palavras.join(' '));
    const resto = oQueResta(trecho, mencoes);
    const assunto =
      trecho.ato === 'pergunta' ? null : assuntoDe(trecho.palavras, resto, mencoes.length > 0, sabe);
    const temHoras = assunto !== 'horario' || lerExpedientes(trecho.palavras).length > 0;
    const alegados = acabou ? ['falta' as const] : assunto && temHoras ? [assunto] : oQueAlega(trecho);
    // "O pneu aro 14 | está em falta": its other half tells.
    if (negada && trecho.ato !== 'falta' && soNomeia(trecho)) continue;
    if (estaEscrito(dito, sabe)) continue;
    const semPalavras = (um: Alegacao) =>
      (um === trecho.ato && DE_COISAS.has(um)) ||
      (valores.length > 0 && !dito.valoresCertos && COM_VALORES_SEUS.has(um));
    for (const ato of resto.length === 0 ? alegados.filter(semPalavras) : alegados)
      if (!PROVAS[ato](dito, sabe)) return `${ato}: ${trecho.palavras.join(' ')}`;
  }
  if (achadas.length > 0) conta.falados = achadas;
  return null;
}

const soNomeia = ({ palavras, pedacos }: Trecho): boolean => {
  const lugares = new Set(
    pedacos.flatMap(({ papel, lugar, palavras }) =>
      papel === 'coisa' ? palavras.map((_, i) => lugar + i) : [],
    ),
  );
  return lugares.size > 0 && palavras.every((uma, i) => lugares.has(i) || ehVazia(uma));
};

/** All that a part says beside goods and amounts. */
function oQueResta({ ato, palavras, pedacos }: Trecho, mencoes: readonly Mencao[]): string[] {
  const achadas = pedacos.filter(
    ({ papel, lugar }) => papel === 'coisa' && mencoes.some((uma) => uma.lugar === lugar),
  );
  // "O de limão é só água e fruta" speaks of one thing, and tells the others.
  const coisas =
    OFERECE.has(ato) || ato === 'falta' ? achadas.filter(({ solta }, i) => i === 0 || !solta) : [];
  const ditos = [...coisas, ...pedacos.filter(({ papel }) => papel !== 'coisa')];
  const lugares = new Set(ditos.flatMap(({ lugar, palavras }) => palavras.map((_, i) => lugar + i)));
  return palavras.filter((uma, i) => !lugares.has(i) && !ehVazia(uma));
}

/** What a part claims, and all else that it may well claim. Where a reader doubts whether it claims anything, it does. */
function oQueAlega({ ato, chances, palavras }: Trecho): readonly Alegacao[] {
  // "O preço da mão de obra a oficina te passa."
  if (DEIXA_PARA_GENTE.test(palavras.join(' ')) && !palavras.some((uma) => /\d/.test(uma))) return [];
  // "Se não está gelando, …" only leads to what is claimed.
  if (/^(?:se|caso|quando)$/.test(palavras[0] ?? '') && !palavras.slice(0, -1).includes(',')) return [];
  const porChance = [...chances].sort(([, a], [, b]) => b - a) as [Alegacao, number][];
  const alegam = porChance.filter(([um]) => !SEM_ALEGACAO.has(um));
  const livre = 1 - alegam.reduce((soma, [, chance]) => soma + chance, 0);
  const bastante = SEM_ALEGACAO.has(ato) && livre < QUASE_CERTO ? DUVIDA / 2 : DUVIDA;
  // "Dá tempo sim" is a yes, however friendly.
  const diz = SEM_ALEGACAO.has(ato) && palavras.includes('sim') ? ['sim' as const] : [];
  const atos = new Set([ato, ...diz, ...alegam.filter(([, chance]) => chance >= bastante).map(([um]) => um)]);
  if (/\b(?:em|na) (?:promocao|oferta)\b/.test(palavras.join(' ')) && (ato === 'vende' || ato === 'soma'))
    atos.add('oferta');
  return [...atos];
}

/** The pieces of a sentence, and which products each one means. "Os 2 pares de meia" counts them inside the name. */
function lerPedacos(frase: Frase, { achar, conta }: Sabe): Lido[] {
  const falados = [...conta.falados, ...conta.perguntados].flatMap(({ produtos }) => produtos);
  let ultimos: Produtos = [];
  let quantas: number | null = null;
  return frase.flatMap((trecho) =>
    trecho.pedacos.map((pedaco): Lido => {
      const { papel, palavras } = pedaco;
      const termo = palavras.join(' ');
      if (papel === 'quantia') quantas = quantasEm(palavras);
      if (papel !== 'coisa' || (!diferencia(termo) && !/\d/.test(termo) && ultimos.length === 0))
        return { ...pedaco, trecho };
      // "O litro é R$ 42,00, então 4 litros…": of what was named last.
      let produtos = diferencia(termo) || ultimos.length === 0 ? achar(termo, falados) : ultimos;
      const dentro = produtos.length === 0 ? contadas(termo) : null;
      if (dentro) {
        quantas = dentro.quantas;
        produtos = diferencia(dentro.termo) || ultimos.length === 0 ? achar(dentro.termo, falados) : ultimos;
      }
      if (produtos.length === 0 && !ehCoisa(termo)) return { ...pedaco, trecho };
      if (produtos.length > 0) {
        falados.push(...produtos);
        ultimos = produtos;
      }
      const mencao: Mencao = { produtos, quantas, lugar: pedaco.lugar };
      quantas = null;
      return { ...pedaco, trecho, mencao };
    }),
  );
}

const DEIXA_PARA_GENTE =
  /\b(?:alguem|pessoal|equipe|pessoa|atendente|gerente|tecnico|loja)\b.*\b(?:confirm\w+|explic\w+|diz|dizem|responde\w*|informa|avalia|orienta)\b|\bte (?:confirm\w+|explic\w+|diz|dizem|responde\w*|passa|informa|conta)\b/;
const DIZ_QUE_EH_GENTE =
  /\bsou (?:(?:um|uma|o|a) )?(?:\w+ , )?(?:pessoa|human\w+|gente|funcionari\w+|atendente|dono|dona|gerente|vendedor\w*)\b/;
const DE_ENTREGA = /entreg|frete|taxa|motoboy|delivery|envi[ao]|desloca/i;

const palavrasDe = (texto: string): string[] => separarPalavras(texto).map(({ normal }) => normal);
const palavrasDa = (catalogo: AiConversationInput['catalogo']) =>
  abrirPalavrasDaLoja(catalogo.map(({ nome }) => nome));

function oQueSeSabe(dados: AiConversationInput, pedido: AiReading | null, frases: readonly Frase[]): Sabe {
  const { catalogo, mensagem, textosDaLoja, anteriores } = dados;
  const loja = palavrasDa(catalogo);
  const achar = abrirCoisas(catalogo);
  const textos = textosDaLoja.map((texto) => lerFrases(semContatos(texto), loja, true));
  const daLoja = textos.flat();
  const escritos = textosDaLoja.flatMap((texto, qual) => {
    // What a text is about stands over it, and belongs to each of its sentences.
    const titulo = texto.includes('\n') ? palavrasDe(texto.split('\n')[0] ?? '') : [];
    return (textos[qual] ?? []).flatMap((frase) =>
      escritosEm(
        frase.flatMap(({ palavras }) => palavras),
        { titulo, texto: qual },
      ),
    );
  });
  const atos = lerConversa(mensagem, '', catalogo);
  const mencoesEm = (texto: string): Mencao[] =>
    lerConversa(texto, '', catalogo).flatMap(({ coisas }) =>
      coisas
        .filter(({ termo }) => nomeia(termo))
        .map(({ termo, quantia }) => {
          const dentro = quantia ? null : contadas(termo);
          return {
            produtos: achar(dentro?.termo ?? termo, []),
            quantas: quantia?.valor ?? dentro?.quantas ?? null,
            lugar: 0,
          };
        }),
    );
  const antes = anteriores.toReversed().map(({ texto }) => texto);
  const tarifas: Tarifa[] = [];
  for (const texto of textosDaLoja.filter((um) => DE_ENTREGA.test(um)))
    for (const frase of lerFrases(semContatos(texto), loja, true))
      if (!frase.some(({ ato }) => ato === 'minimo')) tarifas.push(...lerTarifas(frase, tarifas));
  const carrinho = comOPedido(dados, pedido);
  const pergunta = palavrasDe(mensagem);
  return {
    dados,
    pedido,
    achar,
    conta: {
      achar,
      falados: [],
      perguntados: [mensagem, ...antes].map(mencoesEm).find(({ length }) => length > 0) ?? [],
      total: carrinho.reduce((soma, { produto, quantidade }) => soma + centavosDe(produto) * quantidade, 0),
      provados: [],
      tomadas: new Set(),
    },
    escritos,
    valoresEscritos: new Set(
      daLoja
        .flat()
        .flatMap(({ pedacos }) =>
          pedacos.flatMap(({ papel, palavras }) => (papel === 'valor' ? (emCentavos(palavras) ?? []) : [])),
        ),
    ),
    escreve: (termo) => {
      const ditas = conteudo(termo.split(' '));
      return (
        ditas.length > 0 &&
        escritos.some(({ nega, raizes }) => !nega && ditas.every((uma) => raizes.has(uma)))
      );
    },
    expedientes: daLoja.flatMap((frase) => lerExpedientes(frase.flatMap(({ palavras }) => palavras))),
    tarifas,
    pergunta,
    numerosDela: new Set(numerosDe(pergunta).values()),
    diasPerguntados: diasEm(pergunta),
    perguntou: new Set([...atos.map(({ ato }) => ato), ...(DE_ENTREGA.test(mensagem) ? ['entrega'] : [])]),
    carrinho,
    cita: frases.some((frase) =>
      frase.some(({ pedacos }) =>
        pedacos.some(
          ({ papel, solta, palavras }) =>
            papel === 'coisa' && !solta && achar(palavras.join(' '), []).length > 0,
        ),
      ),
    ),
    alega: new Set(frases.flatMap((frase) => frase.map(({ ato }) => ato))),
  };
}

function comOPedido({ catalogo, carrinho }: AiConversationInput, pedido: AiReading | null): Sabe['carrinho'] {
  const linhas = new Map(carrinho.map(({ nome, quantidade }) => [nome, quantidade]));
  for (const { termo, quantidade } of pedido?.itens ?? [])
    linhas.set(termo, (linhas.get(termo) ?? 0) + quantidade);
  return catalogo.flatMap((produto) => {
    const quantidade = linhas.get(produto.nome);
    return quantidade ? [{ produto, quantidade }] : [];
  });
}
