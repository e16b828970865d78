import { emReais } from '../../base/reais.ts';
import { linhasDe } from '../../lingua/escrito/linhas.ts';
import { frases, semAcentos, simplificar } from '../../lingua/frases.ts';
import type { Ato, Coisa } from '../../lingua/leitura.ts';
import { MAXIMO_POR_ITEM } from '../../produtos/limites.ts';
import type { Mostrado, PedidoLido, Perguntado } from '../../produtos/pedidoLido.ts';
import { lerNome } from '../../produtos/procura/nome.ts';
import { noSingular } from '../../produtos/procura/plural.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { textoDoCardapio } from '../pedido/carrinhoDaConversa.ts';
import {
  entregasDaLoja,
  falaDeOutraForma,
  nomeDoPagamento,
  pagamentosDaLoja,
} from '../pedido/fechamentoDoPedido.ts';
import { modeloDaResposta } from '../pedido/respostas.ts';
import { responderPergunta, respostaDasPromocoes } from '../produtos/perguntaDeProduto.ts';
import { acabaDeMandarFoto, mostradosAgora, ouviuQueVemGente } from './conversa.ts';
import { FAZ_MAL, type ParaGente, SINTO_MUITO } from './gente.ts';
import { comOTitulo, opcaoDoAssunto, opcaoPelaPalavra } from './menu.ts';
import { type Escrito, NADA_ESCRITO, oQueEstaEscrito } from './oEscrito.ts';
import { lerOsProdutos } from './produtosDitos.ts';
import { emLista } from './textoDoPedido.ts';
import type { MensagemRecebida, ReplyPlan, Vez } from './tipos.ts';

/** What she asks the shop, answered from the shop's own texts and records. */

export interface Informacao {
  textos: readonly string[];
  /** Where the answer comes from elsewhere: the bill, the poster of today's menu. */
  plano: ReplyPlan | null;
  mostrados: readonly Mostrado[];
  /** The answer ends with the offer to put one of it, or all of it, into the order. */
  oferece: '' | 'um' | 'tudo';
  /** She asked about goods, and may be about to order them. */
  falaDeProdutos: boolean;
  /** A product that the shop does not have. */
  perdeu: string;
  /** What she has said of somebody's health. */
  deSaude: string;
  /** Why people have to answer her; empty where nobody need. */
  paraGente: ParaGente;
  /** She has just been told so of something else. */
  tambem: boolean;
}

/** With less it may be no question, and nobody is called for nothing. */
const CERTEZA = 0.5;
/** Enough where a wrong answer would do harm. */
const TALVEZ_RISCO = 0.3;

const PERGUNTAS = new Set([
  'horario',
  'onde',
  'taxa',
  'atende',
  'formas',
  'demora',
  'cardapio',
  'promocao',
  'duvida',
  'total',
  'pergunta',
  'detalhe',
]);

/** What no shop sells by a price list. */
const ENCOMENDA = frases(
  'encomenda, encomendas, encomendar, orçamento, orçamentos, festa, aniversário, casamento, evento, batizado',
  'formatura, personalizado, personalizada, decorado, decorada',
  'fornecimento, fornecimentos, fornecedor, fornecedora, atacado, revenda, revender, convênio, parceria, representante, por semana, por mês',
);
const PEDEM: readonly string[] = ['quer', 'pergunta', 'detalhe', 'duvida', 'atende'];

const QUANTO_CUSTA = /\b(?:quant[oa]s?|preco|valor|custa)\b/;

/**
 * "Com borda? Quanto é?", and the text says no more than that it costs extra; "quanto fica uma grande com entrega?", and it
 * tells only the fee.
 */
const dizOPreco = (texto: string, perguntados: readonly Perguntado[]): boolean => {
  const ditas = new Set(simplificar(texto).split(' ').map(noSingular));
  const nomeia = ({ nome }: { nome: string }) =>
    lerNome(nome).some(({ tipo, palavra }) => tipo === 'nome' && ditas.has(noSingular(palavra)));
  return /\d/.test(texto) && perguntados.some(({ achados }) => achados.some(nomeia));
};

const DA_ENTREGA = /\b(?:entrega|taxa|frete|tele)\b/;

/** In the shop's own text: which hours are free only its people know. "Por ordem de chegada, sem marcar" needs nobody. */
const COM_HORA_MARCADA =
  /^(?:(?!\b(?:sem|nao)\b).)*\b(?:marc(?:ar|amos|ad[ao]s?|ando|que)|agend\w+|reserv\w+)\b/;

const dependeDeHora = (texto: string): boolean =>
  semAcentos(texto)
    .split(/[.,;:!?\n]/)
    .some((parte) => COM_HORA_MARCADA.test(parte));

/** "Zona rural, consultar o vendedor", "o orçamento de um vendedor": whoever asks for just that has been told that people answer it. */
const COM_PESSOAS =
  /\b(?:(?:d[eo]|pel[oa]|com) (?:uma? |[oa] )?(?:vendedora?|atendente|gerente)|sob consulta|a combinar|consult(?:e|ar|em)|(?:fal(?:e|ar|ando)|combin(?:e|ar|ad[oa]s?)|trat(?:e|ar|ad[oa]s?)|acert(?:e|ar|ad[oa]s?)) (?:so |direto |antes )*com|quem \w+(?: \w+){0,2} eh? (?:[ao]|seu|dona))\b/;

/** "Quanto é o frete pra zona rural?", of a text that tells the fee of the town too. */
function deixaIssoComPessoas(dito: string, texto: string): boolean {
  const ditas = simplificar(dito).split(' ');
  const frases = linhasDe('', texto).map((linha) => simplificar(linha.texto).split(' '));
  return frases.some(
    (frase) =>
      COM_PESSOAS.test(frase.join(' ')) &&
      frase.some(
        (palavra) =>
          palavra.length >= LETRAS_QUE_DIZEM &&
          ditas.includes(palavra) &&
          !frases.some((outra) => outra !== frase && outra.includes(palavra)),
      ),
  );
}
const LETRAS_QUE_DIZEM = 5;

/** "Quero encomendar um bolo decorado pra sábado" asks nothing, however it was read. */
const querAlgo = ({ ato, normal, dito }: Ato): boolean =>
  ato === 'quer' || (QUER.test(normal) && !dito.includes('?') && !INTERROGA.test(normal));
const QUER =
  /\b(?:quer(?:o|ia|emos|iamos)|precis(?:o|ava|amos)|gostaria|encomend(?:ar|o) (?:um|uma|uns|umas|\d+))\b/;
const INTERROGA = /\b(?:saber|quant[oa]s?|quando|qual|quais|como)\b/;

const demaisParaUmPedido = ({ quantia }: Coisa): boolean =>
  quantia?.medida === 'unidades' && quantia.valor > MAXIMO_POR_ITEM;

/** Goods that the shop has need no arrangement, whatever they are for. */
function soPessoasCombinam(
  atos: readonly Ato[],
  { entram, duvidas, perguntados, combinar, naoAchei }: PedidoLido,
): boolean {
  // "Preciso de um bolo de três andares, é pro meu casamento. Podemos conversar?", and there is none on the shelves.
  const conversaria = naoAchei.length > 0 && duvidas.length === 0 && atos.some(({ ato }) => ato === 'duvida');
  // "Queria uns 600 doces finos": that is no word to be written in another way.
  const muitos = atos.some(({ ato, coisas }) => ato === 'quer' && coisas.some(demaisParaUmPedido));
  if (naoAchei.length > 0 && muitos && entram.length + duvidas.length === 0) return true;
  const pede = ({ ato }: Ato) => PEDEM.includes(ato) || (ato === 'conversa' && conversaria);
  return (
    // "Meia calabresa, meia portuguesa", and nothing else that could go on without a person.
    (combinar.length > 0 && entram.length + duvidas.length === 0) ||
    (entram.length === 0 &&
      // "Encomendar 50 brigadeiros": only the number is to be asked about.
      !duvidas.some(({ quantidade, opcoes }) => quantidade > MAXIMO_POR_ITEM && opcoes.length === 1) &&
      !perguntados.some(({ achados, palpite }) => achados.length > 0 && !palpite) &&
      atos.some((um) => pede(um) && ENCOMENDA.estaEm(um.normal)))
  );
}

const ehPergunta = ({ ato }: Ato): boolean => PERGUNTAS.has(ato);

/** "Fazem contrato?", and neither "tudo bem?" nor "que frio hoje, né?". */
const perguntaOutraCoisa = ({ ato, dito }: Ato): boolean =>
  (ato === 'conversa' || ato === 'fala') &&
  (dito.match(/[^.!?\n]+\?/g) ?? []).some((pergunta) => {
    const normal = simplificar(pergunta);
    return normal.split(' ').length > 2 && !SO_PARA_CONCORDAR.test(normal);
  });
const SO_PARA_CONCORDAR =
  / (?:ne|nao e|viu|visse|ta|ok|certo|hein|sabe|acredita|entende[us]?|beleza|blz|combinado|tudo (?:bem|bom))$/;

/** What she asks the shop to do may be answered by what it has written, and so may what somebody cannot eat. */
const DESEJOS: readonly string[] = ['nota', 'hora'];
const ehDeDieta = ({ normal }: Ato): boolean =>
  /\b(?:alergi|celiac|intoleran|diabet|gluten|lactose|acucar)/.test(normal) && !EH_GRAVE.test(normal);
/** "Posso dar mel pra minha neném de 8 meses?": she is told what stands written, and people come at once all the same. */
const PERGUNTA_SE_PODE = /\b(?:posso|pode|podem|podemos) (?:dar|comer|tomar|beber|usar|passar)\b/;
const EH_GRAVE = /\b(?:hospital|anafila|passando mal|passou mal|socorro|comeu|tomou|engoliu|inchou|inchad)/;

const CERTEZA_DO_ASSUNTO = 0.9;
const DIA_ESPECIAL = /\b(?:feriados?|natal|ano novo|reveillon|carnaval|pascoa)\b/;
/** The hours of every day help her, and may not be all. */
const ehOutroDia = (dito: string, texto: string): boolean =>
  DIA_ESPECIAL.test(simplificar(dito)) && !DIA_ESPECIAL.test(simplificar(texto));

const CERTEZA_DE_OUTRA = 0.8;

/** "Até que horas posso passar aí | pra pegar uma pizza?" is one question. */
const continua = (ato: Ato, antes: Ato | undefined, { texto }: MensagemRecebida): boolean =>
  antes !== undefined && ato.certeza < CERTEZA_DE_OUTRA && texto.includes(`${antes.dito} ${ato.dito}`);

const TALVEZ_O_ASSUNTO = 0.2;
const ASSUNTOS = ['horario', 'onde', 'taxa', 'atende', 'formas', 'demora'];

/** "Com essa chuva tá funcionando?": where the shop has written of what it may be about, that is the better answer. */
function comOAssuntoProvavel({ opcoes }: Vez, ato: Ato): Ato {
  if (ato.ato !== 'duvida' && !perguntaOutraCoisa(ato)) return ato;
  const chance = (assunto: string) => ato.talvez?.(assunto) ?? 0;
  const [provavel = ''] = ASSUNTOS.toSorted((a, b) => chance(b) - chance(a));
  const dele = { ...ato, ato: provavel };
  return chance(provavel) >= TALVEZ_O_ASSUNTO && opcaoDoAssunto(dele, opcoes) ? dele : ato;
}

const TALVEZ_DE_PRODUTOS = 0.3;

/** "Tem opção pra quem não come carne?": she may be about to order. */
const falaDeProdutos = ({ ato, talvez }: Ato): boolean =>
  ato === 'pergunta' ||
  ato === 'detalhe' ||
  (talvez?.('pergunta') ?? 0) + (talvez?.('detalhe') ?? 0) >= TALVEZ_DE_PRODUTOS;

/** "Tem esse?", "quanto fica?", "quero um igual", "olha a foto": without a name it is what she has sent. */
const falaDaFoto = (ato: Ato): boolean =>
  /\b(?:foto|imagem|print)\b/.test(ato.normal) ||
  (ehPergunta(ato) && ato.coisas.length === 0) ||
  ((ehPergunta(ato) || ato.ato === 'quer') &&
    /\b(?:d?ess[ae]s?|d?est[ae]s?|d?isso|igual)\b/.test(ato.normal));

/** There is no yes to these in a list of prices. */
const SEM_A_LISTA: ReadonlySet<ParaGente> = new Set(['queixa', 'risco', 'cuidado', 'combina', 'foto']);

/** The gravest comes first. `sabe`: the shop has surely written what she asks. */
function queSoGenteResolve(
  vez: Vez,
  atos: readonly Ato[],
  lido: PedidoLido,
  { sabe }: { sabe: boolean },
): ParaGente {
  const tem = (qual: string) => atos.some(({ ato, certeza }) => ato === qual && certeza >= CERTEZA);
  if (tem('reclama')) return 'queixa';
  const talvez =
    lido.entram.length === 0 && atos.some(({ talvez }) => (talvez?.('risco') ?? 0) >= TALVEZ_RISCO);
  const comMedo = atos.some(ehPergunta) && atos.some(({ normal }) => FAZ_MAL.test(normal));
  // A smell of gas is no question of what is in a thing, whatever the shop has written of its gas.
  if (talvez || comMedo || tem('risco')) return sabe && atos.some(ehDeDieta) ? 'cuidado' : 'risco';
  // "Tem sem glúten?": whoever asks no more than that may just like it better.
  if (lido.perguntados.some(({ fazMal }) => fazMal)) return 'cuidado';
  if (tem('fiado')) return 'fiado';
  if (soPessoasCombinam(atos, lido)) return 'combina';
  return acabaDeMandarFoto(vez) && lido.entram.length === 0 && atos.some(falaDaFoto) ? 'foto' : '';
}

export function informar(
  vez: Vez,
  atos: readonly Ato[],
  lido: PedidoLido,
  mensagem: MensagemRecebida,
): Informacao {
  const perguntados = lido.perguntados.filter(({ detalhe }) => !detalhe);
  const detalhes = lido.perguntados.filter(({ detalhe }) => detalhe);
  const textos: string[] = [];
  let plano: ReplyPlan | null = null;
  let naoSabe = false;
  let talvez = false;
  let falouDeProduto = false;
  const noPedido = (vez.estado.conversa.pedido?.carrinho.length ?? 0) > 0;
  // The sum of the cart stands below it.
  const perguntas = atos
    .map((ato) => comOAssuntoProvavel(vez, ato))
    // "Quanto fica com a entrega?"
    .map((ato) =>
      ato.ato === 'total' && noPedido && DA_ENTREGA.test(ato.normal) ? { ...ato, ato: 'taxa' } : ato,
    )
    // "Qual o valor?", of what she has just been shown.
    .map((ato) =>
      ato.ato === 'total' && !noPedido && mostradosAgora(vez).length > 0 ? { ...ato, ato: 'pergunta' } : ato,
    )
    .filter((ato) => ehPergunta(ato) && !(noPedido && ato.ato === 'total'));
  const soPergunta = perguntas.length === 1 && lido.entram.length === 0;
  const tudo = atos.map(({ dito }) => dito).join(' ');
  let escritas = 0;
  let comPessoas = false;
  const dizer = ({ texto, frase, certo }: Escrito) => {
    talvez ||= (!certo && !textos.includes(texto)) || ehOutroDia(tudo, texto);
    comPessoas ||= COM_PESSOAS.test(simplificar(frase)) || deixaIssoComPessoas(tudo, texto);
    textos.push(texto);
    escritas++;
  };
  for (const [i, ato] of perguntas.entries()) {
    // Her bill and today's dishes stand in no text.
    const nosRegistrosDeHoje = ato.ato === 'total' || (ato.ato === 'cardapio' && vez.cardapio.length > 0);
    const escrito = nosRegistrosDeHoje ? NADA_ESCRITO : oQueEstaEscrito(vez, soPergunta ? tudo : ato.dito);
    const achada = opcaoDoAssunto(ato, vez.opcoes);
    // "Tão fazendo teste de dengue?" is no question about their hours, however it was read.
    const soDisso = ato.certeza >= CERTEZA_DO_ASSUNTO;
    const pelaPalavra = achada !== null && opcaoPelaPalavra(ato.normal, [achada]) !== null;
    const opcao = achada && (soDisso || pelaPalavra || escrito.podeSer(achada.texto)) ? achada : null;
    const temProduto = ato.ato === 'pergunta' && perguntados.some(({ achados }) => achados.length > 0);
    // What she was read to ask about, and may ask for by her words.
    const duasVezes = opcao !== null && soDisso && escrito.podeSer(opcao.texto);
    const nosRegistros = soDisso && !opcao && ato.ato === 'formas' && DOS_REGISTROS[ato.ato]?.(vez, ato);
    const provavel =
      escrito.chance >= (ato.ato === 'pergunta' && ato.coisas.length > 0 ? CERTEZA_DE_OUTRA : 0);
    if (escrito.certo) {
      dizer(escrito);
      falouDeProduto ||=
        temProduto && QUANTO_CUSTA.test(ato.normal) && !dizOPreco(escrito.texto, perguntados);
    }
    // "O frango já vem com alguma coisa?" may ask for more than its price.
    else if (temProduto && ato.certeza >= escrito.chance) falouDeProduto = true;
    else if (escrito.texto && provavel && !duasVezes && !nosRegistros) dizer(escrito);
    else if (ato.ato === 'pergunta' && !opcao) falouDeProduto = true;
    else if (opcao) {
      textos.push(comOTitulo(opcao.titulo, opcao.texto));
      talvez ||= ehOutroDia(ato.dito, opcao.texto);
      comPessoas ||= deixaIssoComPessoas(tudo, opcao.texto);
    } else if (ato.ato === 'cardapio' && vez.pedidos && vez.cardapio.length > 0) {
      plano = { acao: 'cardapio', texto: cardapioDeHoje(vez) };
    } else if (ato.ato === 'total') {
      const conta = vez.opcoes.find(({ tipo }) => tipo === 'conta');
      if (conta) plano = { acao: 'opcao', opcao: conta };
      else naoSabe ||= ato.certeza >= CERTEZA;
    } else {
      const texto = DOS_REGISTROS[ato.ato]?.(vez, ato) ?? '';
      if (texto) textos.push(texto);
      else
        naoSabe ||=
          ato.certeza >= CERTEZA && !(textos.length > 0 && continua(ato, perguntas[i - 1], mensagem));
    }
  }
  // "Que horas é o treino das crianças?", read as no question to a shop, "sobem até o quintal?", as a wish, and "sou
  // intolerante a lactose, a lasanha pode?".
  const outras = atos.filter(perguntaOutraCoisa);
  const desejos = atos.filter(
    (ato) =>
      (DESEJOS.includes(ato.ato) ||
        (ato.ato === 'risco' && (ehDeDieta(ato) || PERGUNTA_SE_PODE.test(ato.normal)))) &&
      ato.dito.includes('?'),
  );
  if (perguntas.length === 0 && outras.length + desejos.length > 0) {
    const ditas = lido.entram.length === 0 ? [tudo] : [...outras, ...desejos].map(({ dito }) => dito);
    for (const dita of ditas) {
      const escrito = oQueEstaEscrito(vez, dita);
      if (escrito.certo || (escrito.texto && outras.length > 0)) dizer(escrito);
    }
  }
  // Whatever it was read as, no question beside an order is met with silence.
  naoSabe ||= outras.length > 0 && escritas === 0 && (noPedido || lido.entram.length > 0);
  const sabe = escritas > 0 && !talvez && !naoSabe;
  const soGente = queSoGenteResolve(vez, atos, lido, { sabe });
  // "Com quantos dias encomendo?" leaves nothing to arrange; "quero encomendar um bolo, com quantos dias?" does.
  const soPerguntou = escritas > 0 && escritas === perguntas.length && !atos.some(querAlgo);
  const deGente = soGente === 'combina' && soPerguntou ? '' : soGente;
  const marcaHora = perguntas.some(({ ato }) => ato === 'duvida') && textos.some(dependeDeHora);
  const soDeGente = SEM_A_LISTA.has(deGente) || (perguntados.length === 0 && detalhes.length > 0);
  const carrinho = vez.estado.conversa.pedido?.carrinho ?? [];
  const pedidos = perguntados.filter((um) => jaPediu(um, lido, carrinho));
  const outros = perguntados.filter((um) => !pedidos.includes(um));
  const daLista =
    !falouDeProduto || soDeGente
      ? null
      : pedidos.length > 0 && outros.length === 0
        ? { ...SEM_OFERTA, texto: temSim(pedidos, lido, carrinho) }
        : falarDosProdutos(vez, outros, mensagem);
  // People are called for it anyway: that the list has no such thing helps nobody.
  const dosProdutos = daLista?.perdeu && deGente ? null : daLista;
  const temMedo = deGente === 'risco' || deGente === 'cuidado';
  const vistos = [
    ...deQueSeFala(detalhes.map((um) => ({ ...um, parecidos: [] }))),
    ...((textos.length > 0 || temMedo) && detalhes.length === 0
      ? deQueTrata(vez, [...perguntas, ...outras, ...desejos], textos)
      : []),
  ];
  // What it costs is known, whatever else she asks of it.
  const precos =
    temMedo || textos.length > 0
      ? ''
      : vistos.map(({ nome, preco }) => `• ${nome} — ${emReais(preco)}`).join('\n');
  return {
    textos: [...new Set([...textos, dosProdutos?.texto ?? '', precos])].filter(Boolean),
    plano: textos.length === 0 && !dosProdutos ? plano : null,
    mostrados: dosProdutos?.mostrados ?? (vistos.length > 0 ? vistos : mostradosAgora(vez)),
    oferece: dosProdutos?.oferece ?? '',
    falaDeProdutos: atos.some(falaDeProdutos),
    deSaude: atos
      .flatMap(({ ato, normal, dito }) => (ato === 'risco' || FAZ_MAL.test(normal) ? dito : []))
      .join(' '),
    perdeu: dosProdutos?.perdeu ?? '',
    paraGente:
      deGente ||
      (marcaHora || comPessoas
        ? 'combina'
        : naoSabe || (falouDeProduto && !dosProdutos && lido.mudam.length === 0)
          ? 'pergunta'
          : talvez
            ? 'confirma'
            : ''),
    tambem: ouviuQueVemGente(vez),
  };
}

export const cardapioDeHoje = ({ cardapio, nomeDaLoja, respostas }: Vez): string =>
  textoDoCardapio(cardapio, nomeDaLoja, modeloDaResposta('cardapio', respostas));

/** What the shop has written nothing about, as far as its records tell. */
const DOS_REGISTROS: Readonly<Record<string, (vez: Vez, ato: Ato) => string>> = {
  // "Parcela em 2x?", "aceita vale?": of these its records know nothing.
  formas: ({ loja }, { normal }) =>
    loja && !falaDeOutraForma(normal)
      ? `Aqui você pode pagar com ${emLista(pagamentosDaLoja(loja).map(nomeDoPagamento))} 🙂`
      : '',
  atende({ loja }) {
    if (!loja) return '';
    return entregasDaLoja(loja).includes('delivery')
      ? 'Fazemos entrega sim 🛵'
      : 'Hoje a loja só está com retirada no balcão 🏪';
  },
  promocao: ({ catalogo, linkDaVitrine, cardapio }) =>
    catalogo.length > 0 ? respostaDasPromocoes(catalogo, { linkDaVitrine, cardapio }).texto : '',
  cardapio({ catalogo, linkDaVitrine }) {
    if (linkDaVitrine) return `Dá uma olhada em tudo o que temos: ${linkDaVitrine}`;
    const prateleiras = [...new Set(catalogo.map(({ categoria }) => categoria.trim()))].filter(Boolean);
    return prateleiras.length > 0
      ? `Temos ${emLista(prateleiras.slice(0, PRATELEIRAS))} 🙂 Me diz o que você procura que eu te passo os preços.`
      : '';
  },
};
const PRATELEIRAS = 12;

interface DosProdutos {
  texto: string;
  mostrados: readonly Mostrado[];
  oferece: Informacao['oferece'];
  perdeu: string;
}

/** "Tem carne de panela? Se tiver separa 3": what stands in the cart below, or is sold out, is offered to nobody. */
const jaPediu = (
  { achados }: Perguntado,
  { entram, duvidas, esgotados }: PedidoLido,
  carrinho: readonly CartLine[],
): boolean =>
  achados.length > 0 &&
  achados.every(
    ({ id, nome }) =>
      [...entram, ...carrinho].some(({ produto }) => produto === id) ||
      duvidas.some(({ opcoes }) => opcoes.some((um) => um.produto === id)) ||
      esgotados.includes(nome),
  );

const SEM_OFERTA: DosProdutos = { texto: '', mostrados: [], oferece: '', perdeu: '' };

/** The cart tells what all of them cost together. */
function temSim(
  pedidos: readonly Perguntado[],
  { entram, esgotados }: PedidoLido,
  carrinho: readonly CartLine[],
): string {
  const achados = pedidos.flatMap((um) => um.achados);
  if (achados.some(({ nome }) => esgotados.includes(nome))) return '';
  const varios = achados.filter(({ id }) =>
    [...entram.filter(({ quantidade }) => quantidade > 1), ...carrinho].some(({ produto }) => produto === id),
  );
  return ['Tem sim! 🙂', ...varios.map(({ nome, preco }) => `• ${nome} — ${emReais(preco)} cada`)].join('\n');
}

/** Prices and what there is; "quanto tá?" is asked of what was just shown. */
function falarDosProdutos(
  vez: Vez,
  perguntados: PedidoLido['perguntados'],
  mensagem: MensagemRecebida,
): DosProdutos | null {
  const { aVenda, catalogo, respostas, nomeDaLoja } = vez;
  const daqui = perguntados.length > 0 ? perguntados : mostradosDeNovo(vez);
  if (daqui.length === 0 || aVenda.length === 0) return null;
  const resposta = responderPergunta(daqui, catalogo, {
    ...oQueOferecer(vez),
    respostas,
    nomeDaLoja,
    cliente: mensagem.nome ?? '',
  });
  const vistos = deQueSeFala(daqui);
  return {
    texto: resposta.texto,
    mostrados: emOrdem(vistos, resposta.oferta ?? resposta.mostrados ?? vistos),
    oferece: !resposta.oferta ? '' : resposta.juntos || resposta.oferta.length === 1 ? 'tudo' : 'um',
    perdeu: resposta.achou ? '' : (daqui[0]?.dita ?? ''),
  };
}

/** "Quanto tá?", of what she has just been shown. */
const mostradosDeNovo = (vez: Vez): PedidoLido['perguntados'] =>
  mostradosAgora(vez).map(({ produto, nome, dita = nome, quantidade = 1 }) => ({
    dita,
    quantidade,
    achados: vez.aVenda.filter(({ id }) => id === produto),
    palpite: false,
    parecidos: [],
  }));

const deQueSeFala = (perguntados: PedidoLido['perguntados']): Mostrado[] =>
  perguntados.flatMap(({ dita, quantidade, achados, parecidos }) =>
    [...achados, ...parecidos].map(({ id, nome, preco }) => ({ produto: id, nome, preco, dita, quantidade })),
  );

const CITADOS_NO_MAXIMO = 6;

/**
 * What a text answered may be ordered in the next words: "o Picolé Zero é o único sem açúcar" and then "quero 4 desse", or
 * "se a jarra não servir posso trocar?" and then "guarde uma".
 */
function deQueTrata(vez: Vez, perguntas: readonly Ato[], textos: readonly string[]): readonly Mostrado[] {
  const dito = ` ${simplificar(textos.join('\n'))} `;
  const noTexto = vez.aVenda.filter(({ nome }) => dito.includes(` ${simplificar(nome)} `));
  const semCoisas = perguntas.map((ato) => ({ ...ato, ato: 'detalhe', coisas: [] }));
  const citados =
    noTexto.length > 0
      ? noTexto.map(({ id, nome, preco }) => ({ produto: id, nome, preco, dita: nome, quantidade: 1 }))
      : deQueSeFala(lerOsProdutos(vez, semCoisas, null).perguntados.filter(({ palpite }) => !palpite));
  const unicos = citados.filter((um, i) => citados.findIndex(({ produto }) => produto === um.produto) === i);
  return unicos.length <= CITADOS_NO_MAXIMO ? unicos : [];
}

/** As the answer numbers them. */
const emOrdem = (vistos: readonly Mostrado[], ditos: readonly Mostrado[]): Mostrado[] =>
  ditos.map((dito) => vistos.find(({ produto }) => produto === dito.produto) ?? dito);

const oQueOferecer = ({ catalogo, cardapio, linkDaVitrine, opcoes, pedidos, estado }: Vez) => ({
  cardapio,
  linkDaVitrine,
  ofereceOPedido: opcoes.some(({ tipo }) => tipo === 'pedido'),
  temAtendente: opcoes.some(({ tipo }) => tipo === 'humano'),
  anotaPeloNome: pedidos && catalogo.some(({ id }) => id !== ''),
  montandoPedido: estado.conversa.pedido !== null,
});

/** The shop is called for what only people know, and the robot goes on taking orders. */
export function oQueResponde({ textos, paraGente, tambem }: Informacao): readonly string[] {
  if (!paraGente) return textos;
  const naoSabe = paraGente === 'pergunta' || (paraGente === 'cuidado' && textos.length === 0);
  return [...textos, naoSabe ? (tambem ? TAMBEM : AVISO.pergunta) : AVISO[paraGente]];
}

const TAMBEM = 'Essa também já deixei na tela da loja 🙂 Quem vier te responde tudo de uma vez.';

const COMBINA =
  'Isso quem combina com você é uma pessoa da loja 🙂 Já deixei a sua mensagem na tela da loja — alguém te responde em instantes.';

const AVISO: Record<Exclude<ParaGente, ''>, string> = {
  queixa: SINTO_MUITO,
  risco:
    'Isso precisa de uma resposta certa, de uma pessoa 🙏 Já deixei a sua mensagem na tela da loja — alguém te responde em instantes. Se for uma emergência, ligue *192*.',
  cuidado:
    'Se for questão de saúde, espere a confirmação de uma pessoa 🙏 Já deixei a sua mensagem na tela da loja — alguém te responde em instantes.',
  fiado: COMBINA,
  combina: COMBINA,
  foto: 'A foto eu não consigo ver 😕 Já deixei a sua pergunta na tela da loja — alguém te responde em instantes.',
  confirma: 'Se não era bem isso, alguém da loja te responde em instantes. 🙂',
  pergunta:
    'Essa eu não sei te responder 😅 Já deixei a sua pergunta na tela da loja — alguém te responde em instantes.',
};
