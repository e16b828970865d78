import { frases, simplificar } from '../../lingua/frases.ts';
import { type Ato, SEM_NOME } from '../../lingua/leitura.ts';
import { lerConversa, type PerguntaNoAr } from '../../lingua/lerConversa.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { falaDeOutraForma, pagamentosDitos } from '../pedido/fechamentoDoPedido.ts';
import { estaMontando, ouviuQueVemGente, perguntaNoAr } from './conversa.ts';
import type { Vez } from './tipos.ts';

/** What a message does, as far as it was read surely enough to be acted on. */

/** More than the longest shopping list. Somebody who pastes a book must not hold the counter up. */
const PALAVRAS_LIDAS = 200;

/** The words that the robot itself teaches mean what it has said of them, wherever they stand alone. */
const ENSINADAS = new Map([
  ['fechar', 'fecha'],
  ['limpar', 'limpa'],
  ['cancelar', 'limpa'],
  ['atendente', 'pessoa'],
  ['aqui', 'aqui'],
  ['pular', 'nao'],
  ['sim', 'sim'],
  ['cardapio', 'cardapio'],
]);

export function ouvir(vez: Vez, texto: string): readonly Ato[] {
  const normal = simplificar(texto);
  const ato = ENSINADAS.get(normal);
  if (ato) return [{ ato, dito: texto.trim(), normal, coisas: [], valores: [], certeza: 1 }];
  const pergunta = perguntaNoAr(vez);
  const lidos = lerNaVez(vez, texto.split(' ', PALAVRAS_LIDAS).join(' '), pergunta);
  const atos = lidos
    .map(comORisco)
    .map((ato) => ondeFica(vez, ato))
    .map(seVoltaAtras)
    .map(seNadaSai)
    .map((ato, i) =>
      emTroca(lidos, i)
        ? { ...ato, coisas: ato.coisas.map((coisa) => ({ ...coisa, certeza: 1 })) }
        : seForCerto(porCima(vez, maisDessas(vez, seTemIsso(vez, soOQueNomeia(vez, ato)))), {
            pergunta,
            vemGente: ouviuQueVemGente(vez),
          }),
    );
  const outros = atos.filter((um) => um.coisas.length > 0 || !SO_CORTESIA.formam(um.normal));
  return comAResposta(vez, combinar(outros.length > 0 ? outros : atos, normal));
}

/** "Tira o protetor… não, deixa ele": it has hardly been said when it is taken back. */
const seVoltaAtras = (ato: Ato): Ato =>
  ato.ato === 'tira' && NAO_DEIXA.test(ato.dito) ? { ...ato, ato: 'espera', coisas: [] } : ato;

/** "Não esquece a calda" wants it, "não, esquece a calda" does not; and "só confirma a calda" gives up nothing else. */
const seNadaSai = (ato: Ato): Ato =>
  (ato.ato === 'tira' && NAO_TIRA.test(ato.dito)) ||
  (ato.coisas.some(({ so }) => so) && SO_CONFIRMA.test(ato.normal))
    ? { ...ato, ato: 'nota', coisas: [] }
    : ato;

const NAO_TIRA =
  /^(?:(?:e|mas|s[oó]|por favor|pfv?)[\s,]+)?n(?:[aã]o)? (?:(?:v[aá]i?|v[aã]o|pode[mr]?|precisa|se|me|é pra|quero que) )*(?:esque[cç]|tir|remov)\w+/i;

const SO_CONFIRMA = /^(?:\w+ )?so (?:me )?(?:confirm|confer|lembr|avis)/;

const NAO_DEIXA =
  /tir[ae]r?\b.*(?:[,.;!…\n]|\b(?:ali[aá]s|ah|opa|pera))\s*n(?:[aã]o)?\b[\s,]*(?:(?:pode|melhor) )?deix(?:a|ar|e)\b(?! (?:s[oó]|pra l[aá])\b)/is;

/** "Avenida Fernando Corrêa, 3100", and then "Coxipó": a piece of the address comes also where nobody asked for it. */
function lerNaVez({ aVenda, estado }: Vez, texto: string, pergunta: PerguntaNoAr): readonly Ato[] {
  const lidos = lerConversa(texto, pergunta, aVenda);
  const { endereco = '', entrega = null } = estado.conversa.pedido?.respostas ?? {};
  const vaiPraCasa = pergunta === 'mais' && (endereco !== '' || entrega === 'delivery');
  if (!vaiPraCasa || lidos.some(({ certeza }) => certeza >= CERTEZA.paraMexer)) return lidos;
  const comoEndereco = lerConversa(texto, 'endereco', aVenda);
  return comoEndereco.every(({ ato, certeza }) => ato === 'endereco' && certeza >= CERTEZA.paraMexer)
    ? comoEndereco
    : lidos;
}

const DE_SAUDE = /\b(?:pode|posso|podem|podemos) (?:tomar|misturar)\b/;

/** "Queria saber do farmacêutico se ele pode tomar ibuprofeno junto": nobody is sold what may harm him. */
const comORisco = (ato: Ato): Ato =>
  ato.ato === 'quer' && DE_SAUDE.test(ato.normal) && !ato.coisas.some(({ quantia }) => quantia?.contada)
    ? { ...ato, ato: 'risco', coisas: [] }
    : ato;

const DIVIDEM_A_CIDADE =
  /^(?:(?:eh?|fica|moro|aqui|la|so que) )*n[ao] (?:folha|quadra|superquadra|lote|setor|gleba|linha|vicinal|ramal|agrovila|modulo|trecho|km) \w+$/;

/** "É na folha 20", behind five sacks of mortar, names no thing: towns are divided into such. */
const ondeFica = ({ aVenda }: Vez, ato: Ato): Ato =>
  DIVIDEM_A_CIDADE.test(ato.normal) &&
  ato.coisas.every(({ onde, termo }) => onde && abrirProcura(aVenda)(termo).como === 'nada')
    ? { ...ato, ato: 'endereco', coisas: [] }
    : ato;

/** "Tira o formigueiro, só o pudim", "o carvão pode tirar": beside such a word, what her cart holds surely goes. */
function seTemIsso({ estado }: Vez, ato: Ato): Ato {
  const { carrinho = [] } = estado.conversa.pedido ?? {};
  const [sai] = ato.ato === 'tira' ? ato.coisas : [];
  if (!sai?.termo || (!MANDA_TIRAR.test(ato.normal) && !PODE_TIRAR.test(sai.atras))) return ato;
  if (carrinho.length === 0 || abrirProcura(carrinho)(sai.termo).como !== 'certo') return ato;
  const coisas = ato.coisas.filter(({ so }, i) => i === 0 || !so);
  return { ...ato, certeza: 1, coisas: coisas.map((uma) => ({ ...uma, certeza: 1 })) };
}

/** "Mais uma da fininha", of what she has. */
function maisDessas({ estado }: Vez, ato: Ato): Ato {
  const [, conta = '', termo = ''] =
    ato.ato === 'nota' ? (/^(?:e |ai )?mais (\w+) d[ao]s? (\w+)$/.exec(ato.normal) ?? []) : [];
  const quantia = conta ? lerQuantia([conta]) : null;
  if (!quantia || !estado.conversa.pedido?.carrinho.length) return ato;
  return {
    ...ato,
    ato: 'quer',
    certeza: 1,
    coisas: [{ ...SEM_NOME, dita: termo, termo, conta, quantia, mais: true }],
  };
}

/**
 * "Todos com leite em pó", of four cups; "um com morango e outro com nutella": what goes on top, where the shop sells
 * that. And "sem granola", of granola that is in her cart.
 */
function porCima({ aVenda, estado }: Vez, ato: Ato): Ato {
  const { carrinho = [] } = estado.conversa.pedido ?? {};
  const linha = carrinho.at(-1);
  if (ato.ato !== 'nota' || !linha) return ato;
  const [, sem = ''] = /^(?:e |mas |ah )*sem (.+)$/.exec(ato.normal) ?? [];
  const comIsso = carrinho.find(({ nome }) => simplificar(nome) === sem);
  if (comIsso)
    return { ...ato, ato: 'tira', certeza: 1, coisas: [{ ...SEM_NOME, dita: comIsso.nome, termo: sem }] };
  const [, todos = ''] = EM_TODOS.exec(ato.normal) ?? [];
  const cada = todos ? [todos] : (EM_CADA_UM.exec(ato.normal)?.slice(1) ?? []);
  const coisas = cada.flatMap((termo) => {
    const { como, pontos, achados, sobrou } = abrirProcura(aVenda, true)(termo);
    const [extra, outro] = como === 'certo' && pontos > 0.9 && !sobrou ? achados : [];
    if (!extra || outro || extra.preco * 2 > linha.preco) return [];
    const conta = todos ? String(linha.quantidade) : '1';
    const jeitos = todos ? [] : ['em um deles'];
    return { ...SEM_NOME, dita: extra.nome, termo, conta, quantia: lerQuantia([conta]), jeitos, mais: true };
  });
  return coisas.length > 0 && coisas.length === cada.length
    ? { ...ato, ato: 'quer', certeza: 1, coisas }
    : ato;
}

const EM_TODOS =
  /^(?:e |mas |quero )*(?:tod[oa]s|amb[oa]s|[oa]s (?:dois|duas|tres|quatro|\d+))(?: el[ea]s)? com (.+)$/;
const EM_CADA_UM = /^(?:e |mas |quero )*uma? com (.+?) (?:e )?(?:[oa] )?outr[oa] com (.+)$/;

const PODE_TIRAR =
  /^fora\b|^(?:(?:pode|podem|voc[eê]|n[aã]o|melhor) )*(?:tir[ae]r?|remov\w+|retir[ae]r?|exclu\w+|cancel\w+)\b/i;
const MANDA_TIRAR =
  /^(?:(?:pode|entao|nao|ah|opa|me|e|por favor|pf) )*(?:tir[ae]r?|remov\w+|retir[ae]r?|exclu\w+) /;

const CANCELA = /^(?:(?:pode|quero|queria|entao|nao|ah|me) )*(?:cancel|tir|remov|exclu)\w* (?:[oa]s? )?(.+)$/;

/** "Pode cancelar a mussarela", with more than that in her cart, gives up no more than that. */
function soOQueNomeia({ estado }: Vez, ato: Ato): Ato {
  const { carrinho = [] } = estado.conversa.pedido ?? {};
  const [, nome] = ato.ato === 'limpa' || ato.ato === 'tira' ? (CANCELA.exec(ato.normal) ?? []) : [];
  if (!nome || carrinho.length < 2 || ato.coisas.length > 1) return ato;
  const { como, achados, sobrou } = abrirProcura(carrinho)(nome);
  if (como !== 'certo' || achados.length > 1 || sobrou) return ato;
  const [dita = SEM_NOME] = ato.coisas;
  return { ...ato, ato: 'tira', certeza: 1, coisas: [{ ...dita, dita: nome, termo: nome, certeza: 1 }] };
}

/** What is settled between people, whatever goods it names: an estimate, a supply, a resale. */
const DE_COMBINAR = frases(
  'orçamento, orçamentos, fornecimento, fornecimentos, fornecedor, fornecedora, atacado, revenda, revender, convênio, parceria, representante',
  'por semana, por mês, semanais, mensais',
);

/** "Queria orçamento da decoração: altar, corredor e 18 mesas" orders no table, and names no address. */
const combinar = (atos: readonly Ato[], normal: string): readonly Ato[] =>
  DE_COMBINAR.estaEm(normal)
    ? atos.map((um) => (SE_COMBINAM.includes(um.ato) ? { ...um, ato: 'duvida', coisas: [] } : um))
    : atos;
const SE_COMBINAM: readonly string[] = [
  'quer',
  'pergunta',
  'detalhe',
  'endereco',
  'conversa',
  'fala',
  'hora',
];

/** What answers the question that waits, whatever else it was read as. */
function comAResposta(vez: Vez, atos: readonly Ato[]): readonly Ato[] {
  const [ato, outro] = atos;
  if (!ato || outro) return atos;
  // "Entrega em Santa Cruz?", before anything is ordered.
  if (ato.ato === 'entrega' && ato.dito.includes('?') && !estaMontando(vez.estado.conversa.pedido))
    return [{ ...ato, ato: 'atende' }];
  const pergunta = perguntaNoAr(vez);
  const { respostas, carrinho = [] } = vez.estado.conversa.pedido ?? {};
  const numeros = ato.normal.match(/\d+/g) ?? [];
  if ((pergunta === 'endereco' || pergunta === 'pino') && /^\d+$/.test(ato.normal))
    return [{ ...ato, ato: 'endereco' }];
  // "É 58 e não 85": the wrong one stands in her address, and counts nothing in her cart.
  const daCasa = (numero: string) =>
    respostas?.endereco.match(/\d+/g)?.includes(numero) &&
    !carrinho.some(({ quantidade }) => quantidade === Number(numero));
  if (ato.ato === 'corrige' && numeros.length === 2 && numeros.some(daCasa))
    return [{ ...ato, ato: 'endereco', coisas: [] }];
  if (ato.coisas.length > 0) return atos;
  // "Pode entregar", below a summary that says she comes for it.
  const outraEntrega = pergunta === 'confere' && ato.ato === 'sim' && comoQuer(ato.normal);
  if (outraEntrega && respostas?.entrega !== ENTREGAS[outraEntrega]) return [{ ...ato, ato: outraEntrega }];
  // "Não tenho trocado" refuses nothing.
  if (ato.ato === 'nao' && /\btroc(?:ad)?o\b/.test(ato.normal)) return [{ ...ato, ato: 'troco' }];
  const pagamentos = pagamentosDitos(ato.normal);
  // "Me chama quando chegar" is for the courier.
  const perguntaOutra = ato.ato === 'formas' && falaDeOutraForma(ato.normal);
  const escolhe = pergunta === 'pagamento' && ato.ato !== 'nota' && !perguntaOutra && pagamentos.length === 1;
  // "Meu pix tá fora do ar, cartão pode?"
  const muda =
    pergunta === 'confere' &&
    MUDAM_O_PAGAMENTO.includes(ato.ato) &&
    pagamentos.filter((um) => um !== respostas?.pagamento).length === 1;
  return escolhe || muda ? [{ ...ato, ato: 'paga' }] : atos;
}

const ENTREGAS = { entrega: 'delivery', retirada: 'pickup' } as const;
const comoQuer = (normal: string): keyof typeof ENTREGAS | null =>
  /\bentreg/.test(normal) ? 'entrega' : /\b(?:retir|busc)/.test(normal) ? 'retirada' : null;

const MUDAM_O_PAGAMENTO: readonly string[] = ['conversa', 'duvida', 'formas'];

/** "A casquinha vira cascão", "o boné preto, não o azul": what goes and what comes in its place vouch for each other. */
function emTroca(atos: readonly Ato[], i: number): boolean {
  const { ato, certeza, coisas } = atos[i] ?? { ato: '', certeza: 0, coisas: [] };
  const pares = ato === 'tira' ? ['entra', 'quer'] : ato === 'entra' || ato === 'quer' ? ['tira'] : [];
  const vizinhos = [atos[i - 1], atos[i + 1]].filter(
    (um) => um && pares.includes(um.ato) && um.coisas.length > 0,
  );
  return coisas.length > 0 && vizinhos.some((um) => certeza + (um?.certeza ?? 0) > 1);
}

const CERTEZA = { semPergunta: 0.5, comPergunta: 0.25, paraMexer: 0.6, paraAceitar: 0.85, comGente: 0.95 };
const DECIDEM = new Set('endereco entrega retirada paga troco sim limpa junta novo fecha aqui'.split(' '));

/** What was hardly read settles nothing: no order goes to "007", nothing leaves a cart by "o arroz", or enters by "ah". */
function seForCerto(ato: Ato, { pergunta, vemGente }: { pergunta: PerguntaNoAr; vemGente: boolean }): Ato {
  // "Ok, fico no aguardo", of the person who was promised, accepts no offer that stood beside.
  if (vemGente && pergunta === 'palpite' && ato.ato === 'sim' && ato.certeza < CERTEZA.comGente)
    return { ...ato, ato: 'agradece' };
  // "Repelente", alone behind "mais alguma coisa?", ends nothing.
  const basta = pergunta === '' || ato.ato === 'fecha';
  const bastante = basta ? CERTEZA.semPergunta : CERTEZA.comPergunta;
  if (DECIDEM.has(ato.ato) && ato.certeza < bastante) return { ...ato, ato: 'conversa' };
  const semDizerOQue = ato.ato === 'quer' && ato.coisas.length === 0;
  const paraMexer = semDizerOQue && pergunta === 'palpite' ? CERTEZA.paraAceitar : CERTEZA.paraMexer;
  if (ato.certeza >= paraMexer) return ato;
  if (semDizerOQue) return { ...ato, ato: 'conversa' };
  return ato.ato === 'tira' && ato.coisas.length > 0 ? { ...ato, ato: 'fala' } : ato;
}

/** It does nothing by itself, whatever stands beside it. */
const SO_CORTESIA = frases('por favor, por gentileza, pfv, pf, por favorzinho');

/** Nothing in it wants an answer. */
export const soConversa = (atos: readonly Ato[]): boolean =>
  atos.length > 0 &&
  atos.every(({ ato }) => ['conversa', 'fala', 'agradece', 'cumprimenta', 'nome'].includes(ato));
