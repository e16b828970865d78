import { type Ato, SEM_NOME } from '../../lingua/leitura.ts';
import type { PedidoLido } from '../../produtos/pedidoLido.ts';
import { codigoNaFrase, ehSoONumero } from './comanda.ts';
import {
  conversando,
  dizer,
  escreveuAntesDeLer,
  esperaALoja,
  estaMontando,
  falandoDe,
  ouviuQueVemGente,
  pedidoNovo,
  perguntaNoAr,
  semResposta,
  temMenu,
} from './conversa.ts';
import { type Informacao, informar, oQueResponde } from './daLoja.ts';
import { nasPalavrasDaLoja } from './frasesDaLoja.ts';
import {
  chamarGente,
  chamarPorViaDasDuvidas,
  comoChama,
  JA_CHAMEI,
  type ParaGente,
  precisaDeGente,
  soQuerSerOuvida,
  talvezDeGente,
} from './gente.ts';
import { aprender } from './girias.ts';
import { comALojaAte, lojaEstaFalando } from './limites.ts';
import { numeroEscolhido, opcaoPelaPalavra } from './menu.ts';
import { ehRotuloNosso } from './midia.ts';
import { comOQueDisse, type Ouvido, responderNoPedido } from './noPedido.ts';
import { lerNumeros, type SoNumeros } from './numeros.ts';
import { escolher, escolherNoMenu, mandarOMenu } from './opcaoDoMenu.ts';
import { ouvir, soConversa } from './ouvir.ts';
import { agradecerOPix, disseQuePagou } from './pagou.ts';
import { comAsPerguntas, oQuePerguntaAlem } from './perguntaEscondida.ts';
import { lerOsProdutos } from './produtosDitos.ts';
import { recente } from './recente.ts';
import { decidirORotulo } from './rotulo.ts';
import type { Decisao, MensagemRecebida, MenuOption, PedidoAberto, ReplyPlan, Vez } from './tipos.ts';

const MINUTOS_ESPERANDO_O_CODIGO = 10;
/** With less, a story may be a complaint, and silence would be the worst answer. */
const CERTEZA_DE_CONTO = 0.8;

/** What the robot does with a message that it may answer. Nothing counts before the answer has left. */
export function decidir(vez: Vez, mensagem: MensagemRecebida): Decisao {
  if (ehRotuloNosso(mensagem)) return decidirORotulo(vez, mensagem);
  const numeros = lerNumeros(vez, mensagem);
  const nada = numeros?.atos.length === 0 && !numeros.pratos;
  const { pedido, assunto } = vez.estado.conversa;
  // Behind goods that she was shown a number counts them.
  const viuProdutos = assunto.pergunta !== 'menu' && assunto.mostrados.length + assunto.antes.length > 0;
  const escolheNoMenu = !pedido && temMenu(vez) && !viuProdutos;
  const opcao = nada && escolheNoMenu ? numeroEscolhido(mensagem.texto) : null;
  if (opcao) return escolherNoMenu(vez, opcao);
  const ditos = numeros?.atos ?? ouvir(vez, mensagem.texto);
  const naoLeu = perguntaNoAr(vez) === 'qual' && escreveuAntesDeLer(vez, mensagem);
  const atos = naoLeu ? ditos.map(semOQueNaoLeu) : ditos;
  return responder(vez, atos, mensagem, numeros);
}

/** "Gás e água", "um de cada": that is none of the three kinds of gas that she has not been shown yet. */
const semOQueNaoLeu = (ato: Ato): Ato =>
  ato.coisas.length > 0 &&
  ato.coisas.every(({ termo, quantia }) => termo === '' && quantia?.deCada && quantia.valor === 1)
    ? { ...ato, ato: 'conversa', coisas: [] }
    : ato;

/** All that the message does, in one answer. People come first, then the order, then what the shop knows. */
export function responder(
  vez: Vez,
  ditos: readonly Ato[],
  mensagem: MensagemRecebida,
  numeros: SoNumeros | null = null,
): Decisao {
  const lidos = comAsPerguntas(vez, ditos);
  // While no orders are taken, whoever orders is told the price.
  const atos = vez.pedidos ? lidos : lidos.map((um) => (um.ato === 'quer' ? { ...um, ato: 'pergunta' } : um));
  const { estado, agora } = vez;
  // Whoever is being answered by a person is not talking to the robot. Its knowledge is still at hand for questions.
  const comGente = comALojaAte(estado, agora) > agora;
  if (disseQuePagou(vez, atos)) return agradecerOPix(vez);
  // The code of a tab is exact: only people whom she names come before it.
  const codigo = pedePessoa(vez, mensagem.texto) ? null : codigoDaComanda(vez, mensagem.texto);
  const porque = codigo ? null : precisaDeGente(vez, atos);
  if (porque) {
    if (comGente && porque !== 'chamou') return semResposta(vez, 'quem falou foi a loja');
    const { plano, depois } = chamarGente(
      vez,
      porque,
      porque === 'reclamou' ? oQuePerguntaAlem(vez, atos) : '',
    );
    return { plano: soQuerSerOuvida(vez, atos) ? { ...plano, cabeNaProxima: true } : plano, depois };
  }
  if (codigo) return dizer(vez, { acao: 'identificar', codigo }, { pediuOCodigoEm: agora });

  const lido = lerOsProdutos(vez, atos, numeros);
  const informacao = informar(vez, atos, lido, mensagem);
  const ouvido: Ouvido = { atos, lido, informacao, aviso: numeros?.aviso ?? '' };
  if (ehSoUmNome(vez, atos)) return semResposta(vez, 'quem falou foi a loja');
  const { paraGente } = informacao;
  const soGente = esperaGente(paraGente) && paraGente !== 'pergunta';
  if (soGente && !estado.conversa.pedido?.carrinho.length && lido.entram.length === 0)
    return comGente ? semResposta(vez, 'quem falou foi a loja') : contar(vez, informacao);
  const noPedido = vez.pedidos && !pedeSemLista(vez, atos) ? responderNoPedido(vez, ouvido) : null;
  if (noPedido) return aprender(vez, comOQueFaltou(vez, noPedido, ouvido), lido);

  const { plano, textos } = informacao;
  if (plano?.acao === 'cardapio') {
    const pedido = estado.conversa.pedido ?? pedidoNovo(agora);
    return dizer(vez, plano, { pedido, pergunta: 'mais' });
  }
  if (plano) return dizer(vez, plano, { pediuOCodigoEm: agora });
  if (textos.length > 0) return aprender(vez, contar(vez, informacao, comOQueDisse(vez, ouvido)), lido);
  const pelaPalavra = opcaoDita(vez, atos);
  if (pelaPalavra) return escolher(vez, pelaPalavra);
  if (comGente) return semResposta(vez, 'quem falou foi a loja');
  return paraGente ? contar(vez, informacao) : semEntender(vez, ouvido, mensagem);
}

/** Where nobody knows what the shop sells, no robot can take an order. */
const pedeSemLista = ({ aVenda, estado }: Vez, atos: readonly Ato[]): boolean =>
  aVenda.length === 0 &&
  !estado.conversa.pedido?.carrinho.length &&
  atos.some(({ ato, coisas }) => ato === 'quer' && coisas.some(({ termo }) => termo));

/** For the shop to learn its customers' words, for whoever knows more of them, and for what only people settle. */
function comOQueFaltou(vez: Vez, { plano, depois }: Decisao, { lido, informacao }: Ouvido): Decisao {
  const ditos = lido.naoAchei.filter(Boolean);
  const dePessoas = [...lido.combinar, ...lido.demais];
  // Her order has left, and somebody still has to answer what she asked beside her yes.
  if (plano.acao === 'pedido-fechado' && informacao.paraGente)
    return { plano: { ...plano, ficaComALoja: 'para ver' }, depois };
  if (plano.acao !== 'pedido') return { plano, depois };
  // 150 boxes, and no order that could go on without them.
  if (lido.demais.length > 0 && !depois.pedido?.carrinho.length)
    return {
      plano: { ...plano, ficaComALoja: 'chamando' },
      depois: { ...depois, pedido: null, deixouComALojaEm: vez.agora },
    };
  const { paraGente, falaDeProdutos } = informacao;
  const temPedido = (depois.pedido?.carrinho.length ?? 0) > 0 || estaMontando(vez.estado.conversa.pedido);
  const ficaComALoja = paraGente
    ? comoChama(paraGente, { temPedido, falaDeProdutos })
    : dePessoas.length > 0 && 'para ver';
  return {
    plano: {
      ...plano,
      ...(ditos.length > 0 && { naoAchei: ditos }),
      ...(ficaComALoja && { ficaComALoja }),
    },
    depois: esperaGente(paraGente) ? { ...depois, deixouComALojaEm: vez.agora } : depois,
  };
}

/** Whoever has probably had her answer waits for nobody. */
const esperaGente = (paraGente: ParaGente): boolean => paraGente !== '' && paraGente !== 'confirma';

/** A name alone may be the answer to the person of the shop who is writing here. */
function ehSoUmNome({ estado, agora }: Vez, atos: readonly Ato[]): boolean {
  const [ato, outro] = atos;
  const nome = ato?.coisas.length === 1 && ato.coisas[0]?.termo === ato.normal;
  return lojaEstaFalando(estado, agora) && nome && !outro;
}

/** Acts in which the name of an option chooses it: "a conta por favor", "delivery". */
const PODEM_ESCOLHER: readonly string[] = ['quer', 'nota', 'fecha', 'entrega', 'escolhe', 'conversa'];

const opcaoDita = ({ opcoes }: Vez, atos: readonly Ato[]): MenuOption | null => {
  const doMenu = opcoes.filter(({ tipo }) => tipo === 'conta' || tipo === 'pedido');
  const escolhas = atos.filter(({ ato }) => PODEM_ESCOLHER.includes(ato));
  return escolhas.map(({ normal }) => opcaoPelaPalavra(normal, doMenu)).find((opcao) => opcao) ?? null;
};

/** What the shop has, and what it has written down, outside of any order. */
function contar(
  vez: Vez,
  informacao: Informacao,
  pedido: PedidoAberto | null = vez.estado.conversa.pedido,
): Decisao {
  const { mostrados, oferece, falaDeProdutos, perdeu, paraGente, deSaude } = informacao;
  const temPedido = estaMontando(vez.estado.conversa.pedido);
  const plano: ReplyPlan = {
    acao: 'produto',
    texto: oQueResponde(informacao).join('\n\n'),
    achou: perdeu === '',
    ...(perdeu && { termo: perdeu, naoEntendeu: true, ficaComALoja: 'para ver' }),
    ...((paraGente === 'pergunta' || paraGente === 'confirma') && { naoEntendeu: true }),
    ...(paraGente && { ficaComALoja: comoChama(paraGente, { temPedido, falaDeProdutos }) }),
  };
  return dizer(vez, plano, {
    pedido,
    pergunta: PERGUNTA_DA_OFERTA[oferece],
    mostrados,
    talvez: paraGente === 'confirma',
    ...(deSaude && { deSaude }),
    ...((esperaGente(paraGente) || perdeu) && { deixouComALojaEm: vez.agora }),
  });
}

const PERGUNTA_DA_OFERTA = { '': '', um: 'qual', tudo: 'palpite' } as const;

const pedePessoa = ({ opcoes }: Vez, texto: string): boolean =>
  opcaoPelaPalavra(
    texto,
    opcoes.filter(({ tipo }) => tipo === 'humano'),
  ) !== null;

/** A bare number is a tab only for who was just asked for it. */
function codigoDaComanda({ estado, agora }: Vez, texto: string): string | null {
  const esperando = recente(estado.conversa.pediuOCodigoEm, MINUTOS_ESPERANDO_O_CODIGO, agora);
  return codigoNaFrase(texto) ?? (esperando && ehSoONumero(texto) ? texto.trim() : null);
}

/** The goods that she names, whatever she says of them. */
function nomeados(vez: Vez, atos: readonly Ato[]): PedidoLido['perguntados'] {
  const ditos = atos
    .filter(({ ato }) => ato !== 'cumprimenta')
    .map((um) => ({ ...um, ato: 'detalhe', coisas: [] }));
  return lerOsProdutos(vez, ditos, null).perguntados;
}

const TALVEZ_PERGUNTA = 0.1;

/** "Queimou a resistência do chuveiro": the price of what she names helps her more than a menu. */
function oQueCita(vez: Vez, atos: readonly Ato[]): Ato | null {
  // "As rosas murcharam no mesmo dia" wants no more of them.
  if (!atos.some(({ talvez }) => (talvez?.('pergunta') ?? 0) >= TALVEZ_PERGUNTA)) return null;
  const [citada] = nomeados(vez, atos);
  if (!citada) return null;
  const { dita } = citada;
  const coisas = [{ ...SEM_NOME, dita, termo: dita }];
  return { ato: 'pergunta', dito: dita, normal: dita, coisas, valores: [], certeza: 1 };
}

const TALVEZ_QUER = 0.2;

/** "Vou de cerveja hoje, seis. Tô de férias rs": what was told behind an order may have hidden it. */
function fraseAFrase(vez: Vez, atos: readonly Ato[], texto: string): readonly Ato[] {
  const frases = texto.split(/(?<=[.!?])\s+|\n+/).filter(Boolean);
  const talvezQuer = atos.some(({ talvez }) => (talvez?.('quer') ?? 0) >= TALVEZ_QUER);
  if (frases.length < 2 || !talvezQuer || !soConversa(atos)) return [];
  const lidas = frases.flatMap((frase) => ouvir(vez, frase));
  const { entram, duvidas } = lerOsProdutos(vez, lidas, null);
  return entram.length + duvidas.length > 0 ? lidas : [];
}

const MAL_LIDO = 0.5;
/** Behind what has probably answered her. */
const NAO_ERA_ISSO = /^\W*(?:mas |u[ée] |ah,? )?(?:n[aã]o|n|nada disso)(?![a-zà-ú])/i;

const NAO_PEDEM = new Set(['sim', 'nao', 'espera', 'fecha', 'limpa', 'retirada', 'hora']);

/** The menu goes first, but to whoever only talks on. */
function semEntender(vez: Vez, { atos, lido, informacao }: Ouvido, mensagem: MensagemRecebida): Decisao {
  const naoEra = vez.estado.conversa.assunto.talvez && conversando(vez) && NAO_ERA_ISSO.test(mensagem.texto);
  const paraPessoas = naoEra ? 'chamou' : talvezDeGente(vez, atos);
  if (paraPessoas) return chamarPorViaDasDuvidas(vez, paraPessoas);
  const aosPoucos = fraseAFrase(vez, atos, mensagem.texto);
  if (aosPoucos.length > 0) return responder(vez, aosPoucos, mensagem);
  const soFala = soConversa(atos);
  const cumprimenta = atos.some(({ ato }) => ato === 'cumprimenta');
  // "Oi?", while she waits for people: nobody has come.
  if (soFala && cumprimenta && esperaALoja(vez)) {
    const texto = 'Avisei a loja de novo 🙂 Alguém te responde em instantes.';
    return dizer(vez, { acao: 'produto', texto, achou: true, ficaComALoja: 'chamando' });
  }
  // Whatever it was read as, no question is met with silence.
  const pergunta = atos.some(({ ato, dito }) => ato !== 'cumprimenta' && dito.includes('?'));
  const malLido = atos.every(({ certeza }) => certeza < MAL_LIDO);
  // "Pode ser às 9h?", with nothing ordered.
  const perguntaAHora = pergunta && atos.some(({ ato }) => ato === 'hora');
  if ((soFala || malLido || perguntaAHora) && pergunta && !esperaALoja(vez)) {
    // With more behind the question she may be about to order.
    const falaDeProdutos = informacao.falaDeProdutos || !/\?\W*$/.test(mensagem.texto);
    return contar(vez, {
      ...informacao,
      falaDeProdutos,
      paraGente: perguntaAHora ? 'combina' : 'pergunta',
    });
  }
  // Thanks and stories want no menu.
  const agradece = atos.every(
    ({ ato, certeza }) => ato === 'agradece' || (ato === 'fala' && certeza >= CERTEZA_DE_CONTO),
  );
  // Neither does a yes, a no or an end to what was being spoken of.
  const naoPede =
    atos.length > 0 &&
    atos.every((ato) => soConversa([ato]) || (NAO_PEDEM.has(ato.ato) && ato.normal !== 'fechar'));
  if (naoPede && !cumprimenta && (conversando(vez) || agradece))
    return semResposta(vez, 'menu já foi há pouco', falandoDe(vez, lido.falados));
  // "Mas é só uma caixinha", of what somebody is to tell her: she wants no menu.
  if (ouviuQueVemGente(vez))
    return dizer(
      vez,
      { acao: 'produto', texto: JA_CHAMEI, achou: true, naoEntendeu: true, ficaComALoja: 'chamando' },
      { deixouComALojaEm: vez.agora },
    );
  const citada = temMenu(vez) ? null : oQueCita(vez, atos);
  if (citada) {
    const { plano, depois } = responder(vez, [citada], mensagem);
    return { plano: { ...plano, naoEntendeu: true }, depois };
  }
  const { plano, depois: comOMenu } = mandarOMenu(vez);
  // "Quebrou minha última agulha", and then "manda 2".
  const { mostrados = [] } = falandoDe(vez, nomeados(vez, atos)).assunto ?? {};
  const depois = { ...comOMenu, assunto: { ...comOMenu.assunto, mostrados } };
  if (plano.acao !== 'nada' && soFala && cumprimenta)
    return { plano: { ...plano, cabeNaProxima: true }, depois };
  // Whoever chooses nothing of it had something else to say.
  if (plano.acao !== 'nada')
    return { plano: { ...plano, naoEntendeu: true, ficaComALoja: 'para ver' }, depois };
  if (naoPede || plano.motivo === 'menu vazio') return { plano, depois };
  if (pedeSemLista(vez, atos)) return chamarPorViaDasDuvidas(vez, 'chamou');
  const pessoa = vez.opcoes.some(({ tipo }) => tipo === 'humano')
    ? ' Se preferir, responda *atendente* que uma pessoa te atende.'
    : '';
  const texto = `${nasPalavrasDaLoja(vez, 'nao_entendi', mensagem)}${pessoa}`;
  return dizer(vez, {
    acao: 'produto',
    texto,
    achou: true,
    naoEntendeu: true,
    ficaComALoja: 'para ver',
  });
}
