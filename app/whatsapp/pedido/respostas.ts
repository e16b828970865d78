import { ehRegistro, registroDe } from '../../base/valores.ts';
import { type ChaveDaResposta, MARCADORES, type Marcador, RESPOSTAS } from './respostas/tabela.ts';

export {
  type ChaveDaResposta,
  MARCADORES,
  type Marcador,
  RESPOSTAS,
  type ReplyDefinition,
} from './respostas/tabela.ts';

/**
 * The robot's replies that the shop may word itself. The shop moves placeholders around; names, prices and lists
 * always come from the shop's records at the moment of replying. The robot and the WhatsApp page run this one
 * source, so that what the screen accepts is what goes out.
 */

const TETO_DA_RESPOSTA = 600;

/** Money written by hand goes stale: "R$ 5", "4,50", "3 reais", "10%". */
const DINHEIRO = /R\$\s*\d|\d[.,]\d\d(?!\d)|\d\s*(?:reais|real|contos?)\b|\d\s*%/i;

/** The shop's own texts; a reply without one goes out in the robot's words. */
export type RespostasDaLoja = Partial<Record<ChaveDaResposta, string>>;

export type ValoresDaResposta = Partial<Record<Marcador, string | null | undefined>>;

interface Recusa {
  chave: ChaveDaResposta;
  titulo: string;
  motivo: string;
}

interface CleanedReplies {
  respostas: RespostasDaLoja;
  recusadas: Recusa[];
}

// Maps, because keys and placeholder names come from a file or a page and may be any word, "constructor" too.
const PELA_CHAVE = new Map<string, (typeof RESPOSTAS)[number]>(RESPOSTAS.map((r) => [r.chave, r]));
const PELO_NOME = new Map(Object.entries(MARCADORES));
const EXEMPLOS: ValoresDaResposta = Object.fromEntries([...PELO_NOME].map(([nome, m]) => [nome, m.exemplo]));

/** An empty `texto` stands for the robot's own words. */
export function validarResposta(
  chave: string,
  bruto: unknown,
): { ok: true; texto: string } | { ok: false; motivo: string } {
  const recusar = (motivo: string) => ({ ok: false, motivo }) as const;
  const resposta = PELA_CHAVE.get(chave);
  if (!resposta) return recusar('Essa resposta não existe.');
  if (bruto !== undefined && bruto !== null && typeof bruto !== 'string') {
    return recusar('O texto tem de ser texto.');
  }

  const texto = normalizarMarcadores(bruto).trim();
  // A stored copy of the robot's words would hold the reply back when those words improve.
  if (!texto || texto === resposta.padrao) return { ok: true, texto: '' };
  if (texto.length > TETO_DA_RESPOSTA) {
    return recusar(`Passou do tamanho: são ${texto.length} letras, e o máximo é ${TETO_DA_RESPOSTA}.`);
  }

  const usados = marcadoresNoTexto(texto);
  const valem: readonly string[] = resposta.marcadores;
  const estranho = usados.find((nome) => !valem.includes(nome));
  if (estranho !== undefined) {
    const lista = valem.map((nome) => `{${nome}}`).join(', ');
    return recusar(`{${estranho}} não é um marcador desta resposta. Os que valem aqui: ${lista}.`);
  }
  const falta = resposta.obrigatorios.find((nome) => !usados.includes(nome));
  if (falta) {
    return recusar(
      `Falta o {${falta}} — é ${MARCADORES[falta].rotulo}. Ele pode mudar de lugar, mas não pode sair.`,
    );
  }
  const repetido = usados.find((nome, i) => PELO_NOME.get(nome)?.bloco && usados.indexOf(nome) < i);
  if (repetido !== undefined) {
    return recusar(`O {${repetido}} aparece mais de uma vez — a lista sairia repetida.`);
  }
  if (DINHEIRO.test(texto)) {
    return recusar(
      'Tem valor em dinheiro escrito no texto. O preço sai sempre do cadastro (pelo marcador), para nunca ficar diferente do da loja.',
    );
  }
  return { ok: true, texto };
}

/** Reads what a file or a page holds: only known replies whose text passes stay. */
export function limparRespostas(cru: unknown): CleanedReplies {
  return juntarTextos({}, cru);
}

/** A refused text leaves the shop's earlier one in force; an empty one brings the robot's words back. */
export function juntarRespostas(atuais: unknown, novas: unknown): CleanedReplies {
  return juntarTextos(limparRespostas(atuais).respostas, novas);
}

/** Null when the robot's own words are to be used. */
export function modeloDaResposta(chave: ChaveDaResposta, respostas: unknown): string | null {
  const validada = validarResposta(chave, registroDe(respostas)[chave]);
  return (validada.ok && validada.texto) || null;
}

/** Also null when nothing is left of the text: "{cliente}" alone, for somebody without a name. */
export function montarResposta(
  chave: ChaveDaResposta,
  respostas: unknown,
  valores: ValoresDaResposta,
): string | null {
  const modelo = modeloDaResposta(chave, respostas);
  return (modelo && preencher(modelo, valores)) || null;
}

/** The robot's own words for a reply, with their placeholders. */
export const padraoDaResposta = (chave: ChaveDaResposta): string => PELA_CHAVE.get(chave)?.padrao ?? '';

/**
 * Fills the placeholders in one pass: what a value holds is never read as a placeholder again. An empty value takes
 * the comma or dash with it that stood there only for its sake: "Oi, {cliente}!" becomes "Oi!".
 */
export function preencher(modelo: string, valores: ValoresDaResposta): string {
  const texto = comQuebrasSimples(modelo);
  let saida = '';
  let lido = 0;
  for (const { 0: par, 1: nome = '', index } of texto.matchAll(/\{([a-z_]+)\}/g)) {
    if (!ehMarcador(nome)) continue;
    saida += texto.slice(lido, index);
    lido = index + par.length;
    const valor = valores[nome] ?? '';
    saida += valor;
    if (valor) continue;
    saida = semSeparadorNoFim(saida);
    if (saida === '' || saida.endsWith('\n'))
      lido += /^[ \t]*,[ \t]*/.exec(texto.slice(lido))?.[0].length ?? 0;
  }
  saida += texto.slice(lido);
  return saida
    .split('\n')
    .map(semBrancosNoFim)
    .join('\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}

/** The reply as a customer would read it, with example values and everything that the robot may add. */
export function previaDaResposta(chave: string, texto: string): string {
  const resposta = PELA_CHAVE.get(chave);
  if (!resposta) return '';
  const modelo = normalizarMarcadores(texto).trim() || resposta.padrao;
  const usados = marcadoresNoTexto(modelo);
  let previa = preencher(modelo, EXEMPLOS);
  for (const { texto: complemento, seNaoUsar, mesmaLinha } of resposta.junta) {
    if (seNaoUsar && usados.includes(seNaoUsar)) continue;
    previa += `${mesmaLinha ? ' ' : '\n\n'}${preencher(complemento, EXEMPLOS)}`;
  }
  return previa;
}

/** What stands between braces, in order and with repetitions. Longer than 40 characters is no placeholder. */
function marcadoresNoTexto(texto: string | null | undefined): string[] {
  return Array.from(comQuebrasSimples(texto).matchAll(/\{([^{}\n]{0,40})\}/g), ([, nome = '']) => nome);
}

/** "{ Produtos }" is meant as "{produtos}". */
function normalizarMarcadores(texto: string | null | undefined): string {
  return comQuebrasSimples(texto).replace(
    /\{\s*([A-Za-z_]+)\s*\}/g,
    (_, nome: string) => `{${nome.toLowerCase()}}`,
  );
}

function juntarTextos(atuais: RespostasDaLoja, novas: unknown): CleanedReplies {
  const respostas = { ...atuais };
  const recusadas: Recusa[] = [];
  if (!ehRegistro(novas)) return { respostas, recusadas };
  for (const [qual, bruto] of Object.entries(novas)) {
    const resposta = PELA_CHAVE.get(qual);
    if (!resposta) continue;
    const { chave, titulo } = resposta;
    const validada = validarResposta(chave, bruto);
    if (!validada.ok) recusadas.push({ chave, titulo, motivo: validada.motivo });
    else if (validada.texto) respostas[chave] = validada.texto;
    else delete respostas[chave];
  }
  return { respostas, recusadas };
}

const ehMarcador = (nome: string): nome is Marcador => PELO_NOME.has(nome);

const comQuebrasSimples = (texto: string | null | undefined): string => (texto ?? '').replace(/\r\n?/g, '\n');

/** By hand: a pattern for blanks at the end tries again at every blank of the text. */
function semBrancosNoFim(texto: string): string {
  let fim = texto.length;
  while (fim > 0 && ' \t'.includes(texto.charAt(fim - 1))) fim--;
  return texto.slice(0, fim);
}

function semSeparadorNoFim(texto: string): string {
  const semBrancos = semBrancosNoFim(texto);
  return /[,—–-]$/.test(semBrancos) ? semBrancosNoFim(semBrancos.slice(0, -1)) : semBrancos;
}
