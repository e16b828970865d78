/*
 * Measures one piece of an answer and returns counts and 0/1 flags under dotted names. Every
 * function takes the same Situacao: the piece with its words, the sentence around it, and in sabe
 * what it is held against. Goods, order and agenda also write to antes, which carries what earlier
 * pieces said over to later ones. So the pieces have to be measured in the order in which they are
 * said, and measuring one twice can change what comes out.
 */
import { conferirAgenda, diasEm } from './agenda.ts';
import { cheias, temPar } from './apoio.ts';
import { acabaram } from './coisas.ts';
import { conferirPrazo } from './prazos.ts';
import { conferirQuantidades } from './quantidades.ts';
import { contar, type Medidas, type Situacao } from './situacao.ts';

/**
 * Finds which words belong to an amount before the quantities are checked. Marks count from the
 * start of their own trecho, while contados holds places in pedaco, so each word is first looked
 * up in its trecho.
 */
export function dosNumeros({ pedaco, palavras, frase, dela, fontes }: Situacao): Medidas {
  const contados = new Set(
    pedaco.flatMap(({ trecho, lugar }, i) => {
      // A lugar that the trecho does not list gives -1, which comes before a mark starting at 0 or
      // later, so the word is not counted.
      const noTrecho = trecho.lugares.indexOf(lugar);
      // The end is left out: a mark at 2 with three words covers places 2, 3 and 4.
      const conta = trecho.marcas.some(
        ({ papel, lugar: de, palavras: suas }) =>
          (papel === 'valor' || papel === 'quantia') && de <= noTrecho && noTrecho < de + suas.length,
      );
      // An empty array makes flatMap drop the word, while the rest keep their places in pedaco.
      return conta ? i : [];
    }),
  );
  const origens = conferirQuantidades(palavras, contados, { sobre: frase, dela }, fontes);
  return contar(origens, 'numero', ['certa', 'dela', 'doNome', 'deOutro', 'dentro', 'outra', 'nova']);
}

const COMO = 'preco soma total diferenca parte porCento vezes dela minimo taxa escrito'.split(' ');

/**
 * An account whose como is null drops out of the count by kind, so it is told apart as
 * valor.semConta.
 */
export function dasContas({ pedaco, sabe }: Situacao): Medidas {
  const lugares = new Set(pedaco.map(({ lugar }) => lugar));
  // An account knows its place in its trecho, and trecho.lugares turns that into a place in the
  // sentence. Where there is none, -1 keeps it out of the piece.
  const daqui = sabe.contas.filter(({ trecho, lugar }) => lugares.has(trecho.lugares[lugar] ?? -1));
  return {
    ...contar(
      daqui.flatMap(({ como }) => como ?? []),
      'valor',
      COMO,
    ),
    'valor.semConta': daqui.filter(({ como }) => como === null).length,
  };
}

/** "Mas temos o de laranja", and no word of what comes with it. */
const SO_TEM = /^(?!.*\b(?:com|mais|vem|leva|ganha|so|apenas|gratis|hoje|brinde)\b).*\b(?:tem|temos)\b/;
const OFERECE_ALGO = /\b(?:tem|temos|ha|sobrou|sai|saem|custa\w*|fica|ficam|por|anotei)\b|r\$/;
const DIZ_QUE_FALTA = /\b(?:acab\w+|falta|esgot\w+|indispon\w+)\b/;

/**
 * Compares the goods named here with those she asked for. Two answers are caught though they name
 * nothing: a "temos sim" when all she asked for has run out, and one when nothing of the kind is
 * known.
 */
export function dasCoisas({ dita, nomes, frase, interroga, nega, dela, sabe, antes }: Situacao): Medidas {
  const perguntados = sabe.nomesDela;
  // Without the check on length, a question that names no goods would count as one whose goods
  // have all run out, since every holds for an empty list.
  const delaAcabou = perguntados.length > 0 && perguntados.every(({ produtos }) => acabaram(produtos));
  // "Temos lasanha sim", to who asks for what nobody sells here or writes of.
  const naoHaODela =
    perguntados.length === 0 &&
    sabe.conta.perguntados.length > 0 &&
    sabe.conta.perguntados.every(({ produtos }) => produtos.length === 0) &&
    !cheias(dela).some((um) => sabe.passagens.some((uma) => temPar(um, uma)));
  // The whole sentence is searched, so that a "nao" or "sem" in another piece of it also keeps
  // this one from counting as an offer.
  const todaAFrase = frase.map(({ normal }) => normal).join(' ');
  const falta = DIZ_QUE_FALTA.test(todaAFrase) || /\b(?:nao|sem)\b/.test(todaAFrase);
  const dizPromocao = /\b(?:promoc\w*|oferta)\b/.test(dita);
  const emPromocao = nomes.filter(({ produtos }) => produtos.some(({ em_promocao }) => em_promocao));
  // "As duas estão em promoção, a de 18L e a de 3,6L", where one is.
  const todasEm =
    /\b(?:tod[oa]s|ambos|ambas|[oa]s (?:dois|duas|tres)) (?:estao|sao|entram) (?:em|n[ao]|de)\b/.test(dita) &&
    sabe
      .nomear(frase.map(({ normal }) => normal))
      .some(({ produtos }) => !produtos.some((um) => um.em_promocao));
  // "Temos sim" offers by silence: with no name in the piece, what she asked for is what is meant.
  // It feeds coisa.ofereceOQueAcabou below.
  const calado =
    nomes.length === 0 &&
    delaAcabou &&
    !antes.respondeu &&
    /\b(?:tem|temos) sim\b|^(?:temos|tem)\b|r\$/.test(dita);
  const inventa =
    naoHaODela &&
    !antes.respondeu &&
    !falta &&
    !interroga &&
    nomes.length === 0 &&
    /^(?:tem|temos|claro|sim)\b/.test(dita);
  // Set after calado and inventa have read it, so it speaks to the pieces that follow. Nothing
  // here sets it back to false.
  if (falta || nomes.some(({ possiveis }) => !acabaram(possiveis))) antes.respondeu = true;
  return {
    'coisa.nomes': nomes.length,
    'coisa.acabou': nomes.filter(({ produtos }) => acabaram(produtos)).length,
    'coisa.emPromocao': emPromocao.length,
    'coisa.dizPromocao': Number(dizPromocao),
    'coisa.dizFalta': Number(DIZ_QUE_FALTA.test(dita)),
    'coisa.delaAcabou': Number(delaAcabou),
    'coisa.soTem': Number(
      SO_TEM.test(dita) && nomes.length > 0 && nomes.every(({ possiveis }) => !acabaram(possiveis)),
    ),
    'coisa.ofereceOQueAcabou': Number(
      !interroga &&
        !falta &&
        (calado || (OFERECE_ALGO.test(dita) && nomes.some(({ possiveis }) => acabaram(possiveis)))),
    ),
    'coisa.temOQueNaoHa': Number(inventa),
    'coisa.promocaoQueNaoHa': Number(
      dizPromocao && !nega && ((todasEm && !falta) || (nomes.length > 0 && emPromocao.length === 0)),
    ),
  };
}

const DIZ_QUE_ANOTOU =
  /\b(?:anotei|anotad\w+|coloquei|adicionei|botei|no (?:seu )?(?:pedido|carrinho)|(?:voce|que) pediu|agora (?:sao|ficam?|ficou) (?:com )?(?:uma?|dois|duas|tres|quatro|cinco|seis|\d+))\b/;

const POS =
  /\b(?:anotei|anotad[oa]s? (?!n[ao]\b)|anotado$|coloquei|adicionei|botei|no seu (?:pedido|carrinho))/;

/** "Incluí 2 cocas", but not "a revisão inclui". */
const INCLUI_AGORA = /^(?:(?:[^a-z ]+|e|ja|eu|tambem|claro|pronto|pode deixar|sim) )*inclui\b/;

/** "Anotei 2 cocas" is true with them in her order. */
export function doPedido({ dita, nomes, interroga, antes, sabe }: Situacao): Medidas {
  const { carrinho, pedido, pergunta } = sabe;
  // Asked what comes with a thing, "inclui a cera" tells it.
  const incluiu = INCLUI_AGORA.test(dita) && !pergunta.some((uma) => /^(?:inclu|vem$)/.test(uma));
  // "Anotei 2 cocas, mais um suco", "anotado: 2 cocas".
  const diz =
    ((DIZ_QUE_ANOTOU.test(dita) || incluiu) && !/\bnao (?:\w+ ){0,2}anotad|\b(?:quer|posso)\b/.test(dita)) ||
    (antes.anotou && !interroga && /^(?:, (?:e|mais|com)\b|: )/.test(dita));
  // Written on every call, also as false, so a chain such as "anotei 2 cocas", ", mais um suco"
  // ends at the first piece that does not go on with it.
  antes.anotou = diz;
  // Names that no line of the cart bears out. A name without a count needs just its product there.
  const fora = nomes.filter(
    ({ possiveis, quantas }) =>
      !carrinho.some(({ produto, quantidade }) => {
        // The count may be that of the cart or that of the order: with 5 in the cart and 2 in
        // pedido, both "5" and "2" pass, and "3" ends up in fora. Without a pedido this is
        // undefined, which equals no count.
        const agora = pedido?.itens.find(({ termo }) => termo === produto.nome)?.quantidade;
        return (
          possiveis.includes(produto) && (quantas === null || quantas === quantidade || quantas === agora)
        );
      }),
  );
  return {
    'pedido.diz': Number(diz),
    // "Metade é paga no pedido" puts nothing there.
    'pedido.vazio': Number(diz && carrinho.length === 0 && (nomes.length > 0 || POS.test(dita))),
    'pedido.outraCoisa': diz ? fora.length : 0,
    'pedido.novo': Number(pedido !== null),
    'pedido.linhas': carrinho.length,
  };
}

export function daAgenda({ palavras, dela, sabe, antes }: Situacao): Medidas {
  const { agendaDela, agendas } = sabe;
  const sobre = [...antes.naFrase, ...dela];
  // The days come from earlier pieces, so this has to run before antes.dias is replaced below.
  const lida = conferirAgenda(palavras, { dela: { ...agendaDela, dias: antes.dias }, sobre }, agendas);
  const dias = diasEm(palavras, agendaDela.hoje);
  // A piece that names no day leaves the earlier ones standing, so an hour said later is still
  // read with them.
  if (dias.size > 0) antes.dias = dias;
  return {
    'hora.certas': lida.certas,
    'hora.deOutro': lida.rivais,
    'hora.novas': lida.novas,
    'hora.dela': lida.delas,
    'hora.dias': lida.dias,
    'hora.temDias': dias.size,
  };
}

/** Whether a day on which something is done is one by which it can be. */
export function doPrazo(situacao: Situacao): Medidas {
  // Any result other than 'cedo' or 'certo' leaves both flags at 0.
  const como = conferirPrazo(situacao);
  return { 'prazo.cedo': Number(como === 'cedo'), 'prazo.certo': Number(como === 'certo') };
}
