/*
 * Turns one chat message into the acts it holds, such as an address, a way to pay or a complaint,
 * and the words left over for the product search. `ler` lays the normalized text on a single
 * Folha, and the readers go over it in turn, taking away what they understood so that no later one
 * reads it again. Calls for a person and complaints are tested on the whole text and take nothing.
 * What remains is read for short answers, then loses its small talk, and is last tried as a count.
 * The patterns are written in lower case without accents, so they must see the normalized text,
 * not the written one.
 */
import { Folha } from '../../lingua/folha.ts';
import { type Normal, normalizar } from '../../lingua/normal.ts';
import { type Frases, frases } from '../frases.ts';
import type { Entrega, Pagamento } from '../pedido/tipos.ts';
import { FALA_DO_PREPARO, pareceUmPedido } from '../produtos/pedidoPorNome.ts';
import type { Assunto, Ato, Leitura, NomeDoAto } from './atos.ts';
import { lerConta } from './conta.ts';
import { lerEndereco } from './endereco.ts';
import {
  AGRADECIMENTO,
  AQUI,
  CUMPRIMENTO,
  DESISTE,
  EM_VOLTA,
  EM_VOLTA_DO_AQUI,
  EM_VOLTA_DO_FECHO,
  ESPERA,
  FECHA,
  LIMPA,
  NAO,
  SIM,
} from './falas.ts';

/**
 * The one reading of a message. It knows no product and no cart: what names products stays in `resto`, for the search.
 * Each reader takes its words away, so their order matters: money and hours before streets, streets before counts.
 */
export function ler(escrito: string): Leitura {
  // Must come before the Folha and before `pergunta`: both work on the reworded text, where a
  // polite request no longer ends in a question mark.
  const normal = semRodeios(normalizar(escrito));
  const folha = new Folha(normal);
  const atos: Ato[] = [];
  const por = (...novos: Ato[]) => void atos.push(...novos);
  // Judged on the whole text, before anything is taken. A mark is not needed: "2 marmitas quanto
  // fica" counts by its last words.
  const pergunta =
    /\?\s*$/.test(normal.texto) ||
    COMECA_PERGUNTANDO.test(normal.texto) ||
    /\b(?:quanto(?: (?:e|ta|custa|fica|sai))?|qual o valor|tem ai)$/.test(normal.texto);

  // Taken and dropped without an act, so that the name of a person or firm does not reach the
  // search.
  folha.tirar(APRESENTACAO);
  for (const texto of rotulos(folha)) por({ ato: 'nota', texto });
  if (QUER_GENTE.test(normal.texto)) por({ ato: 'pessoa' });
  if (RECLAMA.test(normal.texto)) por({ ato: 'reclama' });
  // Has to run before the payment reader. "Aceita pix?" asks about the shop; read later, its "pix"
  // would be taken for the way she pays.
  for (const sobre of perguntasALoja(folha)) por({ ato: 'pergunta', sobre });
  // Takes the sum along with the words, so the 50 of "troco pra 50" cannot be read further down as
  // a quantity.
  for (const texto of folha.tirar(TROCO)) por({ ato: 'nota', texto });
  const formas = lerPagamento(folha);
  if (formas.length > 0) por({ ato: 'paga', formas });
  else if (atos.some((um) => um.ato === 'nota')) por({ ato: 'paga', formas: ['cash'] });
  // Hours and names become notes only after the payment step, which takes a note already in `atos`
  // for cash. Pushed earlier, "entrega às 18h" would come out as paid in cash.
  for (const texto of folha.tirar(HORA)) por({ ato: 'nota', texto });
  for (const texto of folha.tirar(NOME)) por({ ato: 'nota', texto });
  // These three leave no act. They go because their numbers and nouns would mislead: the 4 of "pra
  // 4 pessoas" is no quantity, and the pudding of "pra fazer um pudim" is not being ordered.
  folha.tirar(PESSOAS);
  folha.tirar(PROPOSITO);
  folha.tirar(PRECO);
  const endereco = lerEndereco(folha);
  if (endereco) por({ ato: 'endereco', ...endereco });
  // Her own words decide first. An address marked `certo` stands for delivery only when she named
  // no way herself, so a street beside "vou buscar" still gives pickup.
  const como = lerEntrega(folha);
  if (como) por({ ato: 'entrega', como });
  else if (endereco?.certo) por({ ato: 'entrega', como: 'delivery' });

  const { resto } = folha;
  // Gets `resto` and not `limpo`, since the greetings and thanks that `semConversa` drops are part
  // of what it looks for. The written text goes along for its final question mark, which may be
  // gone from the Folha by now.
  por(...lerCurta(resto, escrito));
  const limpo = semConversa(resto);
  const conta = lerConta(limpo);
  if (conta) por({ ato: 'conta', conta });
  else {
    // "Quero 2, um sem queijo".
    const [antes = '', ...depois] = limpo.split(/ ?, /);
    // The whole rest was no count, so the part before the first comma is tried alone, provided
    // every later part speaks of preparation. The length check matters because `every` is true for
    // an empty list: without a comma, the same text would be tried twice.
    const contou =
      depois.length > 0 && depois.every((parte) => FALA_DO_PREPARO.test(parte)) ? lerConta(antes) : null;
    if (contou) por({ ato: 'conta', conta: contou }, { ato: 'nota', texto: depois.join(', ') });
  }
  return {
    normal: normal.texto,
    atos,
    resto: limpo,
    // Worked out only when asked for, from the Folha after all the readers. `semConversa` has not
    // touched it, so it may hold small talk that `resto` lacks.
    get restoEscrito() {
      return folha.restoEscrito;
    },
    pergunta,
    tem: (...quais: NomeDoAto[]) => atos.some(({ ato }) => quais.includes(ato)),
    // Gives the first act of that name. A message can hold several `nota` or `pergunta` acts, so
    // whoever needs them all must go through `atos`.
    ato: (qual) => atos.find((um): um is never => um.ato === qual),
  };
}

/**
 * The part after the verb is only looked at, not matched: a number, an article, "por" or "mais"
 * must follow, and the text must end in a question mark. What she asks for therefore stays in
 * place.
 */
const PEDE_PERGUNTANDO =
  /\b(?:(?:voce|voces|ce) )?(?:poderia|poderiam|podia|pode|podem|consegue|conseguem|tem como|daria pra|da pra|teria como) (?:me )?(enviar|mandar|trazer|separar|anotar|reservar|preparar|fazer|ver|trocar|mudar|tirar|retirar|colocar|botar|incluir|adicionar)(?: (?:pra mim|por favor|ai))*(?= (?:\d|uma? |[oa]s? |por |mais )[^?]*\?\s*$)/;

/** "Poderia me enviar dois pacotes de café?" orders, for all its question mark. */
function semRodeios(normal: Normal): Normal {
  const [dito, verbo = ''] = PEDE_PERGUNTANDO.exec(normal.texto) ?? [];
  if (!dito) return normal;
  // "Poderia me enviar 2 pacotes?" matches 17 letters, "poderia me enviar", which become "manda"
  // and 12 spaces. The order words have at most 5 letters, fewer than any match, so the padding
  // always fits exactly.
  const ordem = /^(?:trocar|mudar)$/.test(verbo) ? 'troca' : /^(?:re)?tirar$/.test(verbo) ? 'tira' : 'manda';
  // As long as before, so that every letter keeps its place.
  const manda = ordem.padEnd(dito.length);
  // The mark gives way to a full stop, one letter for one. With the mark kept, `pergunta` would be
  // true and the sentence could be taken as a question to the shop.
  return { ...normal, texto: normal.texto.replace(dito, manda).replace(/\?(\s*)$/, '.$1') };
}

/** "Aqui é da Contábil Silva": who writes, and no thing to sell. */
const APRESENTACAO =
  /(?<=^|[,.!?\n] ?)(?:(?:oi|ola|bom dia|boa tarde|boa noite) ?,? )?(?:aqui (?:quem fala )?e|aqui quem fala|meu nome e|me chamo|quem fala e) [^,.!?\n:]{1,60}(?=[,.!?\n]|$)/g;

/** "Ana: marmita média": whose it is, a line each. */
function rotulos(folha: Folha): string[] {
  // One or two words before a colon, at the start of a line that goes on with letters. Only the
  // label matches; the order behind it stays for the search.
  const DE_QUEM = /(?<=^|\n ?,? ?)[a-z]+(?: [a-z]+)? :(?= [^\n]*[a-z])/g;
  // A lone label, as in "obs : sem cebola", is left alone. From two on they are read as people:
  // "ana : ..." and "bia : ..." give the single note "Nomes: ana, bia".
  if ((folha.texto.match(DE_QUEM) ?? []).length < 2) return [];
  const nomes = folha.tirar(DE_QUEM);
  return [`Nomes: ${nomes.map((nome) => nome.replace(/\s*:$/, '')).join(', ')}`];
}

/**
 * Expects normalized text, since a capital or accented letter would turn into a space. "sim, so
 * isso!" becomes "sim so isso", the form in which the phrase tables are asked.
 */
export const palavrasDe = (texto: string): string =>
  texto
    .replace(/[^a-z0-9 ]+/g, ' ')
    .replace(/ {2,}/g, ' ')
    .trim();

/**
 * Holds yes-words such as "sim" and "ok" too. Dropping them from the search loses nothing, because
 * `lerCurta` has read them from the uncleaned rest by then.
 */
const INTERJEICOES = frases(
  'oba, eba, uau, opa, ótimo, maravilha, perfeito, lista, segue a lista, minha lista, lista de compras, minha listinha, listinha, poxa, nossa, eita, puxa, vixe, ah tá, ah sim, ah bom, ah é, que bom, que pena, entendi, ah, hum, hmm, kkk, olha, então, bem, bom, ops, opa, show, legal, tá, sim, ok, beleza, certo, isso, por favor, deixa eu ver, vamos lá, vamos ver, seguinte, é o seguinte, meu amor, é isso',
);

/** Before what she wants, also where no comma parts it: "moça me vê 2". */
const COMECO = frases(
  'oi, oie, olá, opa, eai, e aí, eae, bom dia, boa tarde, boa noite, tudo bem, moço, moça, amigo, amiga, querida, querido, mano, vizinho, vizinha, chefe, por favor, então, ah, ai, olha',
);

/** Without the pieces that only greet, thank or sigh, as long as something else is said. */
function semConversa(resto: string): string {
  // A joining word at the end has lost what it joined, often to an earlier reader: "2 coxinha e"
  // becomes "2 coxinha". The split keeps its separators, so pieces sit at even places and the
  // marks between them at odd ones.
  const partes = resto
    .replace(/(?: (?:que|e|pra|para|mas|pois|porque|com|de))+$/, '')
    .split(/( ?[,.!?\n] ?)/);
  // Inside this function the name hides the module's own `diz`. A piece counts when words are left
  // after greetings, thanks, interjections and wrapping words are gone.
  const diz = (parte: string) => {
    const simples = palavrasDe(parte);
    return (
      simples !== '' &&
      EM_VOLTA.tirar(INTERJEICOES.tirar(AGRADECIMENTO.tirar(CUMPRIMENTO.tirar(simples)))) !== ''
    );
  };
  // "Fala Zé, …": whom she greets.
  const chama = (parte: string) => {
    const dita = palavrasDe(parte);
    // `nome !== dita` makes sure that a greeting really was taken. Without it the first piece of
    // "coxinha, 2 guarana" would pass for somebody's name and be lost.
    const [nome = ''] = CUMPRIMENTO.restos(dita);
    return nome !== dita && /^(?:(?:dona|seu|tio|tia) )?[a-z]{2,}$/.test(INTERJEICOES.tirar(nome));
  };
  // Each piece that stays brings the separator after it. "nossa, 2 coxinha, por favor" keeps "2
  // coxinha" and its comma, which the last line trims off. Only the first piece can be a person
  // greeted.
  const ficam = partes.flatMap((parte, i) =>
    i % 2 === 0 && diz(parte) && !(i === 0 && chama(parte)) ? [parte, partes[i + 1] ?? ''] : [],
  );
  const [primeira = ''] = ficam;
  // Opening words go from the first kept piece alone: "moca me ve 2" becomes "me ve 2". If nothing
  // but opening words is there, the piece stays as it was.
  if (primeira) ficam[0] = COMECO.restos(primeira)[0] || primeira;
  // A question mark at the end survives the trimming, unlike commas and full stops. When every
  // piece was small talk, the rest comes back whole, so a bare greeting is not turned into empty
  // text.
  return ficam.length > 0 ? ficam.join('').replace(/^[\s,.!?]+|[\s,.!]+$/g, '') : resto;
}

/** A phrase of the table, and around it nothing but what people wrap such words in. */
function diz(oQue: Frases, emVolta: Frases, simples: string): boolean {
  // Asked first because the wrapping words alone would also leave nothing behind, and would then
  // pass for the phrase itself.
  if (!oQue.estaEm(simples)) return false;
  return EM_VOLTA.tirar(emVolta.tirar(oQue.tirar(simples))) === '';
}

const SEM_MAIS = frases('');

/** "Deixa pra lá, vou jantar fora": she gives up, and says why. */
function desiste(resto: string): boolean {
  const partes = resto.split(/ ?[,.!] ?/).map(palavrasDe);
  // Finds the first clause that gives up with nothing of weight after it. "Cancela a coca" leaves
  // "a coca" behind the phrase, so it is not taken for giving up.
  const larga = partes.findIndex((dita) => {
    const [semAntes = dita] = ANTES_DE_DESISTIR.restos(dita);
    const depois = LARGA.depoisDeUma(semAntes || dita);
    return depois !== null && EM_VOLTA.tirar(depois) === '';
  });
  // One clause that reads as an order is enough to say no: she is changing her mind about
  // something, not leaving. Reasons such as "vou jantar fora" do no harm.
  return larga >= 0 && !partes.some((parte, i) => i !== larga && pareceUmPedido(parte));
}
/**
 * May stand before the phrase in the same clause: "melhor cancelar" loses "melhor", and the
 * "cancelar" left over is in the next table.
 */
const ANTES_DE_DESISTIR = frases(
  'mudei de ideia, ah, não, ai, ixi, xi, vixe, puts, putz, eita, poxa, então, moça, moço, desculpa, olha, ops, na verdade, pode, melhor, bom',
);
const LARGA = frases(
  'vou cancelar, preciso cancelar, vou ter que cancelar, vou precisar cancelar, deixa pra lá, desisto, desisti, vou desistir, cancela, cancelar, cancele, pode cancelar, não quero mais, não vou querer mais, não vou mais querer, não vou querer, esquece, mudei de ideia e não quero, não precisa mais, quero cancelar, deixa quieto',
);

/** What a message says that is one short thing, or several: "sim, só isso". */
function lerCurta(resto: string, escrito: string): Ato[] {
  // Empty when the earlier readers took everything, as they can with a message that only names a
  // payment. There is no short answer to look for then.
  const simples = palavrasDe(resto);
  if (simples === '') return [];
  const atos: Ato[] = [];
  const so = (oQue: Frases, emVolta = SEM_MAIS) => diz(oQue, emVolta, simples);
  // Three ways to give up lead to one act. The checks below do not exclude each other, so "sim, só
  // isso" can yield more than one act.
  if (so(LIMPA, EM_VOLTA_DO_FECHO) || DESISTE.eh(simples) || desiste(resto)) atos.push({ ato: 'limpa' });
  if (so(FECHA, EM_VOLTA_DO_FECHO)) atos.push({ ato: 'fecha' });
  if (so(AQUI, EM_VOLTA_DO_AQUI)) atos.push({ ato: 'aqui' });
  if (so(ESPERA)) atos.push({ ato: 'espera' });
  // Keeps "boa tarde" and "bom dia" from counting as agreement. The space in the pattern matters:
  // a bare "bom" is not held back here.
  if (so(SIM) && !/^(?:bom|boa) /.test(simples)) atos.push({ ato: 'sim' });
  if (so(NAO)) atos.push({ ato: 'nao' });
  if (so(AGRADECIMENTO)) atos.push({ ato: 'agradece' });
  if (so(CUMPRIMENTO, SEM_MAIS)) atos.push({ ato: 'cumprimenta' });
  // A question mark turns "tudo certo?" and "isso?" around.
  return escrito.trimEnd().endsWith('?')
    ? atos.filter(({ ato }) => ato === 'cumprimenta' || ato === 'aqui')
    : atos;
}

/**
 * Anchored at the start, but it skips greetings and small words first, so "oi moca quanto custa a
 * coca" counts. `ler` asks it of the whole message, `perguntasALoja` of each sentence.
 */
const COMECA_PERGUNTANDO =
  /^(?:(?:oi|ola|bom|boa|dia|tarde|noite|e|entao|mas|ah|moca|moco|voces?|ai|,) )*(?:quanto|quantos|quantas|qual|quais|quando|onde|cade|sera que|como (?:que )?(?:faco|faz|funciona|e)|que horas|ate que|tem como|voces? (?:tem|tem|entregam|fazem|aceitam|abrem|fecham)|queria saber|quero saber|gostaria de saber)\b/;

const GENTE =
  '(?:atendente|humano|pessoa(?! joao)|gerente|dono|dona da|responsavel|alguem|tecnico|vendedor|vendedora|funcionari[oa]|proprietari[oa]|gente de verdade)';
/**
 * One entry for each way of asking, joined into one pattern. It carries no `g` flag, because
 * `test` would then remember its place and could miss the next message. "Falar com voces" counts,
 * "falar com voce" does not.
 */
const QUER_GENTE = new RegExp(
  [
    `\\b(?:falar|conversar|tratar|resolver|fala|falo) (?:direto |logo |e )?(?:com|c) (?:o |a |os |um |uma |1 |outr[oa] |algum |alguma )?${GENTE}`,
    `\\b(?:quero|preciso de|preciso|queria|chama|chame|chamar|passa (?:pra|para)|me passa (?:pra|para)|me transfere (?:pra|para)|transfere (?:pra|para)|cade|tem|manda|pode chamar) (?:o |a |um |uma |1 |algum |alguma )?(?:atendente|humano|pessoa de verdade|pessoa real|ser humano|gerente|responsavel)\\b`,
    '\\b(?:nao quero|odeio|cansei de|para de|chega de) (?:falar com |de )?(?:o |esse |esta |essa |um )?(?:robo|maquina|bot)\\b',
    '\\b(?:me liga|me ligue|pode me ligar|liga pra mim|me ligar)\\b',
    '\\b(?:falar|conversar) com (?:voces|(?:o |a |algum |alguma )?(?!voce\\b|robo)[a-z]{2,})',
    '\\b(?:passa|passar|transfere|chama|chamar) (?:pra |para |o |a )?(?:alguem|uma pessoa|outra pessoa)\\b|\\batendimento humano\\b|\\balguem de verdade\\b',
    '\\bquero (?:um|uma|1) (?:pessoa|humano|atendente)(?! (?:pra|para) )\\b|\\b(?:para|chega|odeio)\\b.{1,20}\\b(?:automatic[oa]|robo)\\b',
    '\\balguem (?:que |ai |da loja |de voces )*(?:possa|pode|pra|para|consegue|vai)? ?(?:me )?(?:atender?|atenda|ajudar?|responder?|explicar?|ver|falar)\\b',
    '^(?:, )?(?:atendente|humano|atendimento humano)(?: por favor)?(?: [,.!?])*$',
  ].join('|'),
);

/** What went wrong with an order that came, or did not. */
const RECLAMA = new RegExp(
  [
    '\\b(?:veio|vieram|chegou|chegaram|mandaram|entregaram|recebi) (?:\\w+ ){0,3}?(?:errad[oa]s?|fri[oa]s?|quentes?|gelad[oa]s?|faltando|trocad[oa]s?|sem|cru[as]*|abert[oa]s?|derramad[oa]s?|amassad[oa]s?|estragad[oa]s?|vazi[oa]s?|chei[oa]s?|queimad[oa]s?|vencid[oa]s?|quebrad[oa]s?|pela metade|revirad[oa]s?|outr[oa])\\b',
    '\\b(?:faltou|faltaram|faltando)(?! (?:pedir|falar|dizer|eu|so|colocar|por))\\b|\\b(?:esqueceram|esqueceu de)\\b',
    '\\b(?:estava|tava|veio|chegou) (?:\\w+ ){0,2}(?:estragad[oa]|dur[oa]|cr[ua]+|azed[oa]|salgad[oa]|podre|mofad[oa]|sec[oa]|murch[oa]|ruim|horrivel)s?\\b',
    '\\b(?:erraram|errou (?:o|a|meu|minha|no|na)|voces? (?:sempre )?erra\\w*|nao gostei|mal educad[oa]|gross[oa]|grosseir[oa]|cancelaram|que demora|ninguem (?:entregou|veio|apareceu|responde|atende|trouxe))\\b',
    '\\besperando (?:faz|ha|desde|tem|a mais|o meu|meu|o pedido)\\b|\\bpedi\\b.{1,40}\\b(?:veio|mandaram|recebi)\\b',
    '\\bnao (?:veio|vieram|chegou|chegaram|recebi|entregaram|apareceu|resolveu|resolveram|funcionou|trouxeram)\\b',
    '\\b(?:atrasad[oa]s?|atrasou|demorando (?:muito|demais)|demora do caramba|faz (?:mais de |quase |uns |umas )?(?:\\d+|uma|meia) (?:horas?|minutos|min|h)\\b|mais de (?:\\d+|uma|meia) (?:horas?|minutos|min)|\\d+ horas? esperando|ate agora nada|ate agora nao)',
    '\\b(?:absurdo|vergonha|descaso|pessim[oa]|horrivel|palhacada|reclamar|reclamacao|procon|reembolso|estorno|dinheiro de volta|decepcionad[oa]|nunca mais (?:peco|compro)|falta de respeito|lixo|nojo|nojento|passei mal|cabelo (?:na|no))\\b',
    '\\b(?:cobrou|cobraram|cobrado|cobranca) (?:\\w+ )?(?:errad[oa]|a mais|2 vezes|duplicad[oa]|indevid[oa])\\b',
    '\\b(?:voltou com|mesmo) (?:o )?(?:mesmo )?defeito\\b|\\bcom defeito\\b',
  ].join('|'),
);

/**
 * The first subject that fits wins, so the narrower ones must stand before the wider. "Que horas
 * chega" fits both `demora` and `horario`, and comes out as `demora` by its place alone.
 */
const ASSUNTOS: readonly (readonly [Assunto, RegExp])[] = [
  [
    'taxa',
    /\b(?:taxa|frete|valor d[ae] entrega|quanto (?:(?:e|fica|ficaria|custa|ta|sai|seria|cobram?|voces|que|a|o|de|da|do|pra|pela|pelo|por|taxa) )*(?:entrega|entregar|frete|motoboy)|entrega (?:e|custa|fica|ta|sai) quanto|entrega gratis|cobram? (?:a )?(?:taxa|entrega))\b/,
  ],
  [
    'pedido',
    /\b(?:cade|onde (?:ta|esta)|ja saiu|saiu ja|ja ta vindo|ja esta vindo|a caminho|status|ta pronto|esta pronto|ficou pronto|ja vem)\b/,
  ],
  ['demora', /\b(?:demora\w*|quanto tempo|previsao|que horas (?:chega|vem|fica)|fica pronto)\b/],
  [
    'horario',
    /\b(?:que horas|quantas horas|horarios?|ate quando|abr(?:e|em|iu)|abert[oa]s?|fecha(?:m|d[oa]s?)?|funciona(?:m|ndo)?|atende(?:m|ndo)?|trabalham)\b/,
  ],
  [
    'onde',
    /\b(?:onde (?:fica|e|voces|ta|esta|que)|qual (?:e )?o endereco|endereco (?:de voces|da loja|ai)|localizacao (?:de voces|da loja)|como chego)\b/,
  ],
  [
    'pagamento',
    /\b(?:aceitam?|pega(?:m)?|passa(?:m)?|tem|da pra|posso|trabalham com|recebem?|qual a chave|chave|parcela\w*)\b.*\b(?:pix|cartao|credito|debito|dinheiro|maquininha|vale|ticket|fiado|parcela\w*|\d+ ?x)\b|\bforma de pagamento|\bformas de pagamento/,
  ],
  [
    'entrega',
    /\b(?:entregam|entregando|entrega (?:aqui|no|na|em|ai|hoje|pro|pra|ate|nesse|nessa|domingo|sabado)|faze?m? entregas?|tem entregas?|tem delivery|delivery|chega (?:aqui|no|na)|atendem? (?:o|a|no|na) )\b/,
  ],
];

/** What is asked about the shop itself, sentence by sentence. Products stay for the search. */
function perguntasALoja(folha: Folha): Assunto[] {
  const assuntos: Assunto[] = [];
  // Commas part sentences as well, so in "oi, aceita pix?" only the second piece is a question
  // about payment.
  folha.tirar(/[^,;.!?\n]+(?:\?|(?=[,;.!\n]|$))/g, ({ 0: parte }) => {
    const frase = parte.trim();
    const pergunta = frase.endsWith('?') || COMECA_PERGUNTANDO.test(frase);
    const assunto = pergunta && ASSUNTOS.find(([, forma]) => forma.test(frase))?.[0];
    // Nothing about the shop is asked here, so the sentence stays for the later readers and the
    // search.
    if (!assunto) return false;
    // "Quanto fica 2 coxinha pra entrega?" asks for the coxinha too.
    assuntos.push(assunto);
    return true;
  });
  return assuntos;
}

/**
 * Matches a bare number too, so it may only be used behind words that already speak of money, as
 * below.
 */
const DINHEIRO = '(?:r\\$ )?\\d+(?:[.,]\\d+)?(?: (?:reais|real|contos?|pilas?|pratas?|mangos?))?';
const TROCO = new RegExp(
  `\\b(?:(?:e|mas|com|leva|levar|leve|traz|trazer|traga|manda|mandar|mande|me|vou|preciso|precisa|precisar|precisando|quero|querer|nao|sem|de|o|vai|um|pode|favor|separa) ){0,6}troco(?: (?:nao|sim))?(?: (?:pra|para|pro|de|por|em))?(?: (?:uma |um |1 )?(?:nota|notas|cedula) de)?(?: ${DINHEIRO})?|\\b(?:(?:pago|pagar|vou|com|tenho|e|so|em) ){0,4}(?:uma |1 )?(?:nota|cedula) de ${DINHEIRO}|\\b(?:tenho )?(?:dinheiro )?trocado\\b|\\b(?:pago|pagar|dou|vou dar) com ${DINHEIRO}`,
  'g',
);

/**
 * Without the `g` flag, since these are tested again and again and a remembered place would spoil
 * the next test.
 */
const FORMAS: readonly (readonly [Pagamento, RegExp])[] = [
  ['cartao_na_entrega', /\b(?:cartao|credito|debito|maquininha|maquina)\b/],
  ['cash', /\b(?:dinheiro|especie|cash)\b/],
  ['pix', /\bpix\b/],
];
/**
 * The words ruled out at the end name goods: "cartao de memoria" and "maquina de lavar" are things
 * to buy, not ways to pay.
 */
const FORMA =
  '(?:pix|dinheiro|especie|cartao(?: d?e? ?(?:credito|debito))?|credito|debito|maquininha|maquina(?: de cartao)?)(?! de (?:memoria|aniversario|lavar|cortar|visita)| sd\\b| postal| em casa)';
/**
 * Taken along with the form, so that "vou pagar no pix" leaves no stray "vou pagar no" for the
 * search.
 */
const LEVA_A_FORMA =
  '(?:eu|e|vou|quero|queria|posso|prefiro|pode|ser|vai|melhor|pra|para|pagar|pago|paga|pagando|pagamento|passar|passo|passa|acerto|acertar|faco|fazer|faz|mando|mandar|cobra|cobrar|sera|com|no|na|em|via|por|pelo|pela|o|a|la|aqui|mesmo|leva|levar|traz|trazer|tudo|isso|agora|forma|de|metade|meio|parte|outra|resto|entao|hora|entrega|:|,)';
const PAGA = new RegExp(
  `\\b(?:${LEVA_A_FORMA} ){0,9}${FORMA}(?: (?:na entrega|na hora|no balcao|na loja|na retirada|no ato|mesmo|por favor|tambem|agora|ai|aqui|quando chegar|a vista))*`,
  'g',
);
const SEM_A_FORMA = /\b(?:nao (?:\w+ ){0,3}|sem |menos )(?:o |a |no |na )?$/;

function lerPagamento(folha: Folha): Pagamento[] {
  // A set, so a form said twice counts once. "Metade no pix, metade no cartao" gives two.
  const formas = new Set<Pagamento>();
  // Read before anything is taken, because the callback looks at the words around each match by
  // their place.
  const { texto } = folha;
  folha.tirar(PAGA, ({ 0: dito, index }) => {
    const forma = FORMAS.find(([, qual]) => qual.test(dito))?.[0];
    if (!forma) return false;
    // "Não tenho pix", "pix não".
    const lugar = index + dito.search(new RegExp(FORMA));
    // Looks back from the form itself, since the match may begin earlier: in "nao quero pagar no
    // pix" it starts at "quero". `Math.max` is needed because a negative start would make `slice`
    // count from the end.
    const negada =
      SEM_A_FORMA.test(texto.slice(Math.max(0, lugar - 30), lugar)) ||
      /^ nao\b/.test(texto.slice(index + dito.length));
    if (!negada) formas.add(forma);
    // A refused form is taken as well, only not added, so its name does not end up among the
    // products.
    return true;
  });
  return [...formas];
}

/**
 * Takes numbers that belong to time before they can pass for quantities. Words such as "almoco" or
 * "sexta" need "pra", "para", "ao" or "so" before them; alone they stay in the rest.
 */
const HORA = new RegExp(
  [
    '\\b(?:(?:pra|para|as|la pelas|pelas|por volta das|ate as|ate|umas|depois das|antes das|entregar|quero|e) ){0,3}(?:\\d{1,2}:\\d\\d|\\d{1,2} ?h(?:s|rs|oras?)?(?: ?\\d\\d)?|\\d{1,2} horas?)(?: e meia)?(?: da (?:manha|tarde|noite))?\\b',
    '\\b(?:daqui(?: a| uns| umas)?|em) \\d+ ?(?:min\\w*|horas?|h)\\b',
    '\\b(?:(?:pra|para|ao|as|so|no|la pelo) (?:o |a |as )?)?(?:meio dia|meia noite|amanha|hoje a noite|mais tarde)(?: (?:de manha|a tarde|a noite|cedo))?\\b',
    '\\b(?:pra|para|ao|so) (?:o |a |as )?(?:meio dia|meia noite|almoco|janta|jantar|amanha|hoje a noite|mais tarde|depois|sexta|sabado|domingo|segunda|terca|quarta|quinta)(?: (?:feira|de manha|a tarde|a noite|cedo))?\\b',
    '\\bja faz \\d+\\b|\\b\\d+ (?:horas?|minutos|min|dias?|semanas?|meses|anos?)\\b',
  ].join('|'),
  'g',
);
/** What it is for: "pra fazer um pudim". */
const PROPOSITO =
  /\b(?:pra|para) (?:fazer|preparar|rechear|acompanhar|completar|usar)(?: (?!e )[a-z]+){0,4}/g;
/**
 * The name must be followed by punctuation or the end. "Em nome de ana 2 coxinhas" is therefore
 * left whole, since the pattern cannot tell where the name stops.
 */
const NOME = /\b(?:em|no) nome d[aeo] [a-z]+(?: [a-z]+)?(?= ?(?:$|[,.!?\n]))/g;
const PESSOAS =
  /\b(?:(?:e|sao|somos|pra|para|em|serve|da pra|de) ){0,3}\d+ (?:pessoas?|criancas?|adultos?|convidados)\b/g;
/** A price that she tells: "o gelo de 12 reais". "5 reais de pão" asks for so much of it. */
const PRECO =
  /\b(?:(?:de|a|por|que custa|que e|do|da) )?(?:r\$ \d+(?:[.,]\d+)?|\d+(?:[.,]\d+)? (?:reais|real|contos?|pilas?))(?! de [a-z])(?: (?:cada|a unidade|o kg|o quilo))?/g;

/**
 * A verb of fetching means pickup only before these words, punctuation or the end. "Quero pegar 2
 * coxinhas" is an order, and the number after "pegar" keeps it from matching.
 */
const DEPOIS_DE_BUSCAR =
  '(?= ?(?:$|[,;:.!?\\n]|(?:ai|la|na|no|aqui|agora|eu|mesmo|mais tarde|depois|daqui|hoje|amanha|pessoalmente|quando|em|pra|e|obrigad|por favor|o pedido|meu pedido|de tarde|as|jaja|ja|entao|tudo)\\b))';
const BUSCA = new RegExp(
  `\\b(?:(?:eu|e|ja|vou|vamos|vai|quero|queria|prefiro|posso|pode|deixa|pra|para|que|so|mesmo|melhor|ser|meu|minha|filho|filha|marido|esposo|esposa|mulher|irmao|irma|motoboy|ele|ela|alguem|a gente|na verdade|entao|por|estou|to|ai) ){0,7}(?:(?:retirada|retirar|retiro|buscar|busco|busca|pegar|pego|pega|passar|passo)(?: (?:buscar|pegar|retirar))?${DEPOIS_DE_BUSCAR}|(?:indo|passando|chegando|buscando|pegando)(?= ?(?:$|[,.!]|ai|la|buscar|pegar|em))|(?:no|direto no) balcao|comer (?:ai|no local)|(?:vou|passo|to indo|estou indo|chego) (?:ai|la))(?: (?:ai|la|na loja|no balcao|no local|mesmo|aqui|eu mesmo|eu mesma|agora|buscar|pegar|retirar|o pedido|meu pedido|pessoalmente|jaja))*`,
  'g',
);
/**
 * Verbs such as "manda" and "traz" need a place after them, so "manda 2 coxinhas" says nothing
 * about delivery. "Jantar em casa" is kept out too.
 */
const MANDA_EM_CASA =
  /\b(?:(?:e|eu|quero|queria|prefiro|pode|pra|para|por|que|ser|voces|com|e pra|vai|melhor|entao|na verdade|de|a|favor) ){0,6}(?:entregar|entregue|entrega|entregas|entregarem|delivery|motoboy|(?:traz|trazer|traga|manda|mandar|mande|leva|levar|envia|enviar)(?: (?:pra|para|aqui|la|em|na|no|ate))* (?:aqui|minha casa|casa|meu endereco|meu trabalho|meu servico|minha porta)|(?<!comer |jantar |ficar )(?:aqui |la )?em casa|em domicilio)\b(?: (?:aqui|em casa|pra mim|mesmo|por favor|no endereco|aqui em casa|la em casa|em|no meu trabalho))*/g;
/**
 * Reaches over three words at most and over no comma. In "nao precisa entregar, eu busco" it
 * refuses the delivery and leaves the pickup standing.
 */
const NAO_VAI = /\b(?:nao|nem|sem)(?: \w+){0,3} ?$/;

/** How the order gets to her, in whatever words; the last one said counts. */
function lerEntrega(folha: Folha): Entrega | null {
  let como: { lugar: number; qual: Entrega } | null = null;
  const { texto } = folha;
  // Both ways are searched, and the later place wins: "ia buscar, mas entrega aqui" gives
  // delivery. Comparing places from two runs relies on the first run not shifting the words that
  // stay.
  for (const [forma, qual] of [
    [BUSCA, 'pickup'],
    [MANDA_EM_CASA, 'delivery'],
  ] as const) {
    folha.tirar(forma, ({ 0: dito, index }) => {
      // "Não precisa entregar, eu busco".
      const negada = NAO_VAI.test(texto.slice(Math.max(0, index - 30), index)) || /^nao\b/.test(dito);
      if (!negada && (!como || index > como.lugar)) como = { lugar: index, qual };
      // Taken even when refused or outdone by a later one, so that none of these words reach the
      // search.
      return true;
    });
  }
  // What refused the other way goes with it.
  if (como) folha.tirar(/\b(?:nao|nem|sem)(?: (?:precisa|precisar|quero|vou|vai|de|ser))* (?=, )/g);
  // The cast is for the type checker, which does not follow assignments made inside a callback and
  // would still hold `como` to be null.
  return (como as { qual: Entrega } | null)?.qual ?? null;
}
