import type { Coisa } from '../../lingua/leitura.ts';
import type { AddOffer } from '../../produtos/tipos.ts';
import { itensEmTexto, ou } from '../falas.ts';
import { linhaDa } from '../maos/acoes.ts';
import { perguntarPorTudo } from '../maos/confirmar.ts';
import type { Acao, VoiceAction } from '../maos/tipos.ts';
import { rotulosDasOpcoes } from './coisas/rotulos.ts';
import { ATOS, type AtoDito, formaDe, NAO_PELA_VOZ, type NoBalcao } from './decidir.ts';
import { type Duvida, lerVenda, type VendaLida } from './naVenda/venda.ts';
import type { Pergunta } from './pergunta.ts';
import { DE_QUE, perguntadosEm } from './perguntas/precos.ts';
import { comUmaPergunta } from './perguntas/umaPergunta.ts';

/** What becomes of a sentence: what is done, what is said with it, and what is asked at the end. */
export interface Ordem {
  acoes: readonly VoiceAction[];
  falas: readonly string[];
  pergunta: Pergunta | null;
  /** Whose price or stock it tells. */
  perguntados?: readonly AddOffer[];
}

export const NAO_ENTENDI = 'Não entendi. Tente de novo, falando o nome da aba ou do produto.';
/** Nothing was said that is for the till. */
export const NAO_ENTENDIDA: Ordem = { acoes: [], falas: [NAO_ENTENDI], pergunta: null };

export const fazer = (...acoes: VoiceAction[]): Ordem => ({ acoes, falas: [], pergunta: null });
/** So many of a line, or all of it. */
export const tirar = (produto: Acao<'tirar'>['produto'], quantidade: number | null = null): VoiceAction => ({
  ...{ tipo: 'tirar', produto, quantidade },
});
const dizer = (...falas: string[]): Ordem => ({ acoes: [], falas, pergunta: null });
const perguntar = (fala: string, pergunta: Pergunta): Ordem => ({ acoes: [], falas: [fala], pergunta });

/** The same, done only after a yes; null for what nobody asks about. */
export function perguntando({ acoes, pergunta }: Ordem): Ordem | null {
  const fala = pergunta ? null : perguntarPorTudo(acoes);
  return fala ? { acoes: [], falas: [fala], pergunta: { tipo: 'certo', acoes } } : null;
}

/** "Débito ou crédito?", "coca ou guaraná?": that is asked of the customer, and nothing is settled yet. */
const ofereceEscolha = ({ ato, normal, coisas }: AtoDito): boolean =>
  /^(?:paga|quer|corrige)$/.test(ato) && coisas.length > 1 && / ou (?!mais\b)/.test(normal);

/** "Tira não, deixa a caminha". */
const oQueFica = (ato: AtoDito): AtoDito =>
  ato.ato === 'tira' && /\btir[ae]r? não(?= ?[,.!]| deixa| viu|$)/i.test(ato.dito)
    ? { ...ato, ato: 'espera', coisas: [] }
    : ato;

/** "Não, pera, no crédito", after "no pix"; "não é no pix" only tells how not, and "espera o pix cair" is no other way. */
const deOutraForma = (ato: AtoDito): AtoDito =>
  ato.ato === 'espera' &&
  ato.coisas.some(({ termo }) => formaDe(termo) && !` ${ato.normal}`.includes(` o ${termo}`)) &&
  !/\bnao (?:eh|era|vai)\b/.test(ato.normal)
    ? { ...ato, ato: 'paga' }
    : ato;

const cobra = ({ tipo }: VoiceAction): boolean => tipo === 'cobrar';

export function ordenar(
  ditos: readonly AtoDito[],
  balcao: NoBalcao,
  pergunta: Pergunta | null = null,
): Ordem {
  const cobrava = balcao.fez.includes('cobrar') || (pergunta?.tipo === 'certo' && pergunta.acoes.some(cobra));
  const lidos = ditos.map(oQueFica).map((ato) => (cobrava ? deOutraForma(ato) : ato));
  const atos = comUmaPergunta(lidos).filter((ato) => !ofereceEscolha(ato));
  const tem = (...quais: AtoDito['ato'][]) => atos.some(({ ato }) => quais.includes(ato));
  // Whoever gives a sale up wants nothing else done to it.
  if (tem('cancela')) return dizer(NAO_PELA_VOZ);
  if (tem('outro')) return deOutro(atos, balcao);

  const duvidas = pergunta?.tipo === 'qual' ? pergunta.duvidas : [];
  const lida = lerVenda(atos, { ...balcao, duvidas });
  if (lida.qualLinha) {
    const { coisa, linhas } = lida.qualLinha;
    const nomes = ou(rotulosDasOpcoes(linhas.map(({ nome }) => nome)));
    return perguntar(`Qual ${coisa.dita}? No carrinho tem ${nomes}.`, {
      ...{ tipo: 'linha', atos, coisa, linhas },
    });
  }
  const falas = [...faltas(lida)];
  const acoes = naVenda(lida, balcao);
  const depois: VoiceAction[] = [];
  // "Não cobra ainda, ele vai pagar no pix"; "não é pix, é cartão" is something else.
  const naoCobra = !cobrava && atos.some(({ ato, coisas }) => ato === 'espera' && coisas.length === 0);
  // "Mais três e fecha", of nobody knows what: the sale is not whole yet.
  const espera = naoCobra || lida.semNome;
  for (const ato of atos) {
    if (!(ato.ato in ATOS) || (espera && ato.ato === 'paga')) continue;
    const feito = ATOS[ato.ato as keyof typeof ATOS](ato, balcao);
    if (!feito) continue;
    if ('diz' in feito) falas.push(feito.diz);
    else depois.push(feito);
  }
  const respondeu = duvidas.length > 0 && (acoes.length > 0 || lida.duvidas.length > 0);
  const todas = [
    ...acoes,
    ...juntarCobrancas(depois),
    ...(respondeu && pergunta?.tipo === 'qual' ? pergunta.depois : []),
  ];
  const perguntados = atos.flatMap(({ ato, coisas }) =>
    ato === 'preco' || ato === 'pergunta' ? perguntadosEm(coisas, balcao.prateleira) : [],
  );
  const ordem = { ...perguntarAntes(todas, falas, lida), perguntados };
  if (ordem.acoes.length > 0 || ordem.falas.length > 0 || ordem.pergunta) return ordem;
  const entraria =
    pergunta?.tipo === 'qual' ||
    (pergunta?.tipo === 'certo' && pergunta.acoes.some(({ tipo }) => tipo === 'colocar'));
  if (entraria && tem('nao')) return dizer('Tudo bem, não coloquei nada.');
  return dizer((pergunta && tem('nao')) || tem('espera') ? 'Tudo bem, deixei como está.' : NAO_ENTENDI);
}

const MUDA_O_PRECO: ReadonlySet<VoiceAction['tipo']> = new Set(['desconto', 'acrescimo', 'fazer_por']);

/** One payment, and after all that changes what is paid. */
function juntarCobrancas(acoes: readonly VoiceAction[]): VoiceAction[] {
  const cobrancas = acoes.filter((acao) => acao.tipo === 'cobrar');
  const formas = new Set(cobrancas.flatMap(({ forma }) => forma ?? []));
  const [forma = null] = formas;
  const recebido = cobrancas.find(({ recebido }) => recebido !== null)?.recebido ?? null;
  const outras = acoes.filter(({ tipo }) => tipo !== 'cobrar');
  return [
    ...outras.filter(({ tipo }) => MUDA_O_PRECO.has(tipo)),
    ...(cobrancas.length > 0
      ? [{ tipo: 'cobrar', forma: formas.size > 1 ? null : forma, recebido } as const]
      : []),
    ...outras.filter(({ tipo }) => !MUDA_O_PRECO.has(tipo)),
  ];
}

/** What is asked first holds back all that follows it. */
function perguntarAntes(
  acoes: readonly VoiceAction[],
  falas: readonly string[],
  { duvidas, soEstas, naoAchei }: VendaLida,
): Ordem {
  const [duvida] = duvidas;
  const comPergunta = acoes.findIndex(
    (acao) =>
      linhaDa(acao).pergunta === 'sempre' ||
      (linhaDa(acao).antes && soEstas) ||
      // "Não é roxa, é lilás", and there is none.
      (naoAchei.length > 0 && acao.tipo === 'tirar') ||
      // What is paid for waits for what is still asked, and for what was not found.
      ((duvida || naoAchei.length > 0) && acao.tipo === 'cobrar'),
  );
  const agora = comPergunta < 0 ? acoes : acoes.slice(0, comPergunta);
  const depois = acoes.slice(agora.length);
  // Whoever says which coke it is wants the rest as well.
  if (duvida)
    return {
      acoes: agora,
      falas: [...falas, perguntarQual(duvida)],
      pergunta: { tipo: 'qual', duvidas, depois },
    };
  const [primeira] = depois;
  if (!primeira) return { acoes, falas, pergunta: null };
  const iguais = depois.filter(({ tipo }) => tipo === primeira.tipo);
  const texto = linhaDa(primeira).antes?.(primeira, iguais) ?? '';
  return { acoes: agora, falas: [...falas, texto], pergunta: { tipo: 'certo', acoes: depois } };
}

const OPCOES_FALADAS = 4;

export function perguntarQual({ termo, quantidade, unidade, aGranel, palpite, opcoes }: Duvida): string {
  const [unica, outra] = opcoes;
  if (aGranel && unica && !outra) return `${unidade?.quanto ?? 'Quantos gramas'} de ${unica.nome}?`;
  if (unica && !outra) return `Você quis dizer ${itensEmTexto([{ nome: unica.nome, quantidade, unidade }])}?`;
  const nomes = opcoes.map(({ nome }) => nome);
  // "AA ou AAA?" tells nobody of what.
  const rotulos = palpite ? nomes : rotulosDasOpcoes(nomes);
  const lista = ou(rotulos.slice(0, OPCOES_FALADAS));
  const mais = rotulos.length > OPCOES_FALADAS ? ` (e mais ${rotulos.length - OPCOES_FALADAS})` : '';
  return palpite ? `Você quis dizer ${lista}?` : `Qual ${termo}? Tem ${lista}${mais}.`;
}

/** Ends what is said of a thing that was to go, and that the sale does not hold. */
export const NO_CARRINHO = ' no carrinho.';

function* faltas({ naoAchei, naoEstavam, inteiros, semNome }: VendaLida): Iterable<string> {
  if (naoAchei.length > 0) yield `Não achei ${naoAchei.join(', ')}.`;
  for (const dita of naoEstavam) yield `Não tem ${dita}${NO_CARRINHO}`;
  for (const dita of inteiros) yield `Só vendo inteiro: ${dita}.`;
  if (semNome) yield DE_QUE;
}

/** What it takes for these to come and go. */
export function naVenda(
  { entram, saem }: Pick<VendaLida, 'entram' | 'saem'>,
  { prateleira, linhas }: NoBalcao,
): VoiceAction[] {
  const [sai, outraSai] = saem;
  const [entra, outraEntra] = entram;
  const tinha = linhas.find(({ id }) => id === sai?.id)?.quantidade;
  // One thing in the place of another is told as that.
  if (sai && entra && !outraSai && !outraEntra && sai.quantidade === null && tinha === entra.quantidade)
    return [{ tipo: 'trocar', sai, entra }];
  return [
    ...saem.map(({ quantidade, ...produto }) => ({ tipo: 'tirar', produto, quantidade }) as const),
    ...entram.flatMap(({ id, quantidade }) => {
      const produto = prateleira.porId.get(id);
      return produto ? [{ tipo: 'colocar', produto, quantidade } as const] : [];
    }),
  ];
}

/** On a table's bill, or a customer's: never in the sale on the screen. */
function deOutro(atos: readonly AtoDito[], balcao: NoBalcao): Ordem {
  const { linhas } = balcao;
  const quem = atos
    .filter(({ ato }) => ato === 'outro')
    .flatMap(({ coisas }) => coisas)
    .find(({ termo }) => termo !== '');
  if (!quem)
    return atos.some(({ ato }) => ato === 'quer')
      ? dizer('Na conta de quem? Diga de novo, com o nome.')
      : { acoes: [{ tipo: 'cobrar', forma: 'Fiado', recebido: null }], falas: [], pergunta: null };
  if (ehMesa(quem))
    return dizer(`Isso vai na conta de ${quem.dita}, e não desta venda. Lance em Comandas, na tela.`);
  const lida = lerVenda(atos, { ...balcao, duvidas: [] });
  const { entram, duvidas } = lida;
  const [falta] = [...faltas(lida)];
  if (falta) return dizer(falta);
  if (duvidas[0]) return dizer(`${perguntarQual(duvidas[0])} Diga de novo, com o nome inteiro.`);
  const acoes = entram.flatMap(({ id, quantidade }): VoiceAction[] => {
    const produto = balcao.prateleira.porId.get(id);
    return produto ? [{ tipo: 'anotar', produto, quantidade, cliente: quem.dita }] : [];
  });
  if (acoes.length > 0)
    return perguntar(`Anoto ${itensEmTexto(entram)} na conta de ${quem.dita}?`, { tipo: 'certo', acoes });
  const pagar = {
    tipo: 'pagar',
    forma: 'Fiado',
    cliente: quem.dita,
    finalizar: false,
    recebido: null,
  } as const;
  return linhas.length > 0
    ? perguntar(`Boto esta venda no fiado de ${quem.dita}?`, { tipo: 'certo', acoes: [pagar] })
    : dizer(NAO_ENTENDI);
}

const ehMesa = ({ termo }: Coisa): boolean => /\b(?:mesa|comanda|\d+)\b/.test(termo);
