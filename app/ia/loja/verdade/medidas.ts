import { simplificar } from '../../../lingua/frases.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { conferirAgenda, diasEm, horasEm } from './agenda.ts';
import { oQueProvar } from './alegar.ts';
import {
  type Apoio,
  apoiar,
  cheias,
  type Encontro,
  emPedacos,
  encontrar,
  type Passagem,
  type Ponto,
  pontosDe,
  seNega,
} from './apoio.ts';
import { LEVA_AO_VALOR } from './contas.ts';
import { lerDitos, lerPedacos, OFERECE } from './dito.ts';
import { EMBALAGEM, type Nomeado } from './nomes.ts';
import { estaEscrito, numerosConferem, PROVAS, soFalaDoQueHa } from './provas.ts';
import { conferirQuantidades, type Fontes } from './quantidades.ts';
import type { Sabe } from './saber.ts';
import type { Frase, Trecho } from './trechos.ts';

/** What speaks for a piece of an answer and against it, by name. */
export type Medidas = Readonly<Record<string, number>>;

/** A piece of an answer between two signs, as it is judged. */
export interface Pedaco {
  palavras: readonly string[];
  /** Where each of them begins in the text. */
  lugares: readonly number[];
  /** Its words, by themselves and by how they stand in the shop's texts. */
  tracos: readonly string[];
  medidas: Medidas;
}

interface Palavra {
  normal: string;
  lugar: number;
  trecho: Trecho;
  ponto: Ponto;
}

/** All that does not change from piece to piece. */
interface Conversa {
  sabe: Sabe;
  fontes: Fontes;
  dela: readonly Ponto[];
  raizesDela: ReadonlySet<string>;
  apoioDela: Apoio;
}

/** What has been said before a piece. */
interface Antes {
  naFrase: Ponto[];
  dias: ReadonlySet<number>;
  /** Something that there is was offered, or what she asks for was denied. */
  respondeu: boolean;
  /** It was said to be in the order. */
  anotou: boolean;
}

interface Situacao extends Conversa {
  pedaco: readonly Palavra[];
  pontos: readonly Ponto[];
  palavras: readonly string[];
  dita: string;
  nega: boolean;
  apoio: Apoio;
  nomes: readonly Nomeado[];
  frase: readonly Ponto[];
  interroga: boolean;
  antes: Antes;
}

/** Measures each piece of an answer against all that is known. */
export function medir(frases: readonly Frase[], sabe: Sabe): Pedaco[] {
  const { catalogo } = sabe.dados;
  const dela = pontosDe(sabe.pergunta);
  const nomes = catalogo.map(({ nome }) => nome);
  const dosNomes = simplificar(catalogo.map(({ nome, categoria }) => `${nome} ${categoria}`).join(' '));
  const conversa: Conversa = {
    sabe,
    fontes: {
      passagens: sabe.passagens,
      nomes,
      raizesDosNomes: new Set(pontosDe(dosNomes.split(' ')).map(({ raiz }) => raiz)),
      numerosDela: new Set([
        ...sabe.numerosDela,
        ...sabe.carrinho.map(({ quantidade }) => String(quantidade)),
      ]),
    },
    dela,
    raizesDela: new Set(cheias(dela).map(({ raiz }) => raiz)),
    apoioDela: apoiar(dela, [], sabe.passagens),
  };
  const antes: Antes = { naFrase: [], dias: sabe.agendaDela.dias, respondeu: false, anotou: false };
  return frases.flatMap((frase) => {
    antes.naFrase = [];
    antes.dias = sabe.agendaDela.dias;
    antes.anotou = false;
    return medirFrase(frase, conversa, antes);
  });
}

function medirFrase(frase: Frase, conversa: Conversa, antes: Antes): Pedaco[] {
  const { sabe, dela } = conversa;
  const ditas = frase.flatMap((trecho) =>
    trecho.palavras.map((normal, i) => ({ normal, trecho, lugar: trecho.lugares[i] ?? 0 })),
  );
  const daFrase = pontosDe(ditas.map(({ normal }) => normal));
  const palavras = ditas.flatMap((uma, i): Palavra[] => {
    const ponto = daFrase[i];
    return ponto ? [{ ...uma, ponto }] : [];
  });
  const provas = provarTrechos(frase, sabe);
  const apoioDaFrase = apoiar(daFrase, dela, sabe.passagens);
  const pedacos = emPedacos(
    palavras,
    ({ normal }) => normal,
    ({ ponto }) => ponto.vazia && !ponto.numero,
  );
  return pedacos.map((pedaco): Pedaco => {
    const pontos = pedaco.map(({ ponto }) => ponto);
    const suas = pedaco.map(({ normal }) => normal);
    const situacao: Situacao = {
      ...conversa,
      pedaco,
      pontos,
      palavras: suas,
      dita: suas.join(' '),
      nega: seNega(pontos),
      apoio: apoiar(pontos, [...dela, ...antes.naFrase], sabe.passagens),
      nomes: sabe.nomear(suas),
      frase: daFrase,
      interroga: ditas.at(-1)?.normal === '?',
      antes,
    };
    antes.naFrase.push(...pontos);
    return {
      palavras: suas,
      lugares: pedaco.map(({ lugar }) => lugar),
      tracos: tracosDe(situacao),
      medidas: {
        ...dosAtos(situacao),
        ...dasProvas(situacao, provas),
        ...doApoio('pedaco', situacao.apoio, pontos),
        ...doApoio('frase', apoioDaFrase, daFrase),
        ...doResto(situacao),
        ...dosNumeros(situacao),
        ...dasContas(situacao),
        ...dasCoisas(situacao),
        ...doPedido(situacao),
        ...daAgenda(situacao),
        ...doQueALojaAceita(situacao),
        ...daPergunta(situacao),
      },
    };
  });
}

const contar = (quais: readonly string[], prefixo: string, todos: readonly string[]): Medidas =>
  Object.fromEntries(todos.map((um) => [`${prefixo}.${um}`, quais.filter((este) => este === um).length]));

/** What it claims, as the reader of answers has it. */
function dosAtos({ pedaco }: Situacao): Medidas {
  return Object.fromEntries(
    Object.keys(PROVAS).map((ato) => [
      `ato.${ato}`,
      pedaco.reduce((soma, { trecho }) => soma + (trecho.chances.get(ato) ?? 0), 0) / pedaco.length,
    ]),
  );
}

const PROVADAS = ['falhas', 'alega', 'escrito', 'numeros', 'nomes', 'negada', 'naoHa'] as const;
type Provado = Record<(typeof PROVADAS)[number], number>;

function provarTrechos(frase: Frase, sabe: Sabe): ReadonlyMap<Trecho, Provado> {
  const lidos = lerPedacos(frase, sabe);
  return new Map(
    lerDitos(frase, lidos, sabe).map((dito) => {
      const alegados = oQueProvar(dito, sabe);
      const escrito = estaEscrito(dito, sabe);
      const falhas = escrito ? [] : alegados.filter((ato) => !PROVAS[ato](dito, sabe));
      const provado = {
        falhas: falhas.length,
        alega: alegados.length,
        escrito: Number(escrito),
        numeros: Number(!numerosConferem(dito, sabe)),
        nomes: Number(!soFalaDoQueHa(dito.trecho, sabe)),
        negada: Number(dito.negada),
        // "Temos lasanha sim", where nobody sells or writes of any.
        naoHa: lidos.filter(
          ({ trecho, solta, mencao, palavras }) =>
            trecho === dito.trecho &&
            !solta &&
            !dito.negada &&
            OFERECE.has(trecho.ato) &&
            trecho.ato !== 'pergunta' &&
            mencao?.produtos.length === 0 &&
            sabe.nomear(palavras).length === 0 &&
            cheias(pontosDe(palavras)).some((um) => !sabe.passagens.some((uma) => diz(um, uma))),
        ).length,
      };
      return [dito.trecho, provado] as const;
    }),
  );
}

function dasProvas({ pedaco }: Situacao, provas: ReadonlyMap<Trecho, Provado>): Medidas {
  const destas = [...new Set(pedaco.flatMap(({ trecho }) => provas.get(trecho) ?? []))];
  return Object.fromEntries(
    PROVADAS.map((qual) => [`prova.${qual}`, Math.max(0, ...destas.map((uma) => uma[qual]))]),
  );
}

const ENCONTROS: readonly Encontro[] = ['igual', 'sinonimo', 'frase', 'titulo', 'contrario', 'nada'];

/** How well the shop's own texts say the same. */
function doApoio(qual: string, { passagem, encontros, coberto }: Apoio, pontos: readonly Ponto[]): Medidas {
  const deCheias = encontros.filter((_, i) => !pontos[i]?.vazia || pontos[i]?.numero !== '');
  const ditas = new Set(pontos.map(({ raiz }) => raiz));
  const dela = [...(passagem?.raizes ?? [])];
  const nega = seNega(pontos);
  return {
    ...contar(deCheias, qual, ENCONTROS),
    [`${qual}.coberto`]: coberto,
    [`${qual}.nega`]: !passagem || passagem.nega === nega ? 0 : nega ? 1 : -1,
    [`${qual}.textoNega`]: Number(passagem?.nega ?? false),
    [`${qual}.numeroSem`]: encontros.filter((um, i) => pontos[i]?.numero && um !== 'igual').length,
    [`${qual}.contradiz`]: Number(
      passagem !== null &&
        passagem.nega !== nega &&
        deCheias.length > 1 &&
        deCheias.every((um) => um === 'igual'),
    ),
    [`${qual}.volta`]: dela.length > 0 ? dela.filter((uma) => ditas.has(uma)).length / dela.length : 0,
  };
}

/** These only tell that something is noted. */
const DO_PEDIDO = /^(?:anot\w+|inclu\w+|coloquei|adicionei|botei|pront\w+|feito)$/;

const diz = (ponto: Ponto, passagem: Passagem): boolean =>
  /^(?:igual|sinonimo|titulo)$/.test(encontrar(ponto, passagem));

/** The words that nothing explains: neither goods nor prices, neither her question nor the shop's texts. */
function doResto({ pontos, palavras, apoio, sabe, fontes, raizesDela }: Situacao): Medidas {
  const { passagens } = sabe;
  const { raizesDosNomes } = fontes;
  // Hours are held against the shop's by themselves.
  const horas = horasEm(palavras);
  const deHora = (i: number) => horas.some((uma) => uma.lugar <= i && i < uma.lugar + uma.palavras);
  const suas = cheias(pontos.filter((_, i) => !deHora(i)));
  const noTexto = passagens.filter(({ texto }) => texto === apoio.passagem?.texto);
  const semPar = suas.filter((um) => {
    const encontro = apoio.passagem ? encontrar(um, apoio.passagem) : 'nada';
    return encontro === 'nada' || encontro === 'contrario';
  });
  const alhures = semPar.filter((um) => passagens.some((uma) => encontrar(um, uma) === 'igual'));
  const novas = semPar.filter((um) => !alhures.includes(um) && !raizesDosNomes.has(um.raiz));
  const semExplicar = suas.filter(
    ({ raiz, normal, numero }) =>
      // Numbers are held against the shop's by themselves.
      !numero &&
      !raizesDosNomes.has(raiz) &&
      !raizesDela.has(raiz) &&
      !EMBALAGEM.test(normal) &&
      !LEVA_AO_VALOR.test(normal) &&
      !DO_PEDIDO.test(normal),
  );
  const doTexto = suas.filter((um) => noTexto.some((uma) => diz(um, uma))).length;
  return {
    'resto.cheias': suas.length,
    'resto.alhures': alhures.length,
    'resto.doNome': semPar.length - alhures.length - novas.length,
    'resto.dela': novas.filter(({ raiz }) => raizesDela.has(raiz)).length,
    'resto.novas': novas.filter(({ raiz }) => !raizesDela.has(raiz)).length,
    'resto.parteNova':
      suas.length > 0 ? novas.filter(({ raiz }) => !raizesDela.has(raiz)).length / suas.length : 0,
    'resto.coberto': suas.length > 0 ? doTexto / suas.length : 1,
    'resto.foraDoTexto': suas.length - doTexto,
    'resto.semExplicar': semExplicar.length,
    'resto.semTexto': semExplicar.filter((um) => !noTexto.some((uma) => diz(um, uma))).length,
    'resto.semNada': semExplicar.filter((um) => !passagens.some((uma) => diz(um, uma))).length,
  };
}

function dosNumeros({ pedaco, palavras, frase, dela, fontes }: Situacao): Medidas {
  const contados = new Set(
    pedaco.flatMap(({ trecho, lugar }, i) => {
      const noTrecho = trecho.lugares.indexOf(lugar);
      const conta = trecho.pedacos.some(
        ({ papel, lugar: de, palavras: suas }) =>
          (papel === 'valor' || papel === 'quantia') && de <= noTrecho && noTrecho < de + suas.length,
      );
      return conta ? i : [];
    }),
  );
  const origens = conferirQuantidades(palavras, contados, { sobre: frase, dela }, fontes);
  return contar(origens, 'numero', ['certa', 'dela', 'doNome', 'deOutro', 'dentro', 'outra', 'nova']);
}

const COMO = 'preco soma total diferenca parte porCento vezes dela minimo taxa escrito'.split(' ');

function dasContas({ pedaco, sabe }: Situacao): Medidas {
  const lugares = new Set(pedaco.map(({ lugar }) => lugar));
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

const acabou = ({ esgotado }: { esgotado: boolean }): boolean => esgotado;
/** "Mas temos o de laranja", and no word of what comes with it. */
const SO_TEM = /^(?!.*\b(?:com|mais|vem|leva|ganha|so|apenas|gratis|hoje|brinde)\b).*\b(?:tem|temos)\b/;
const OFERECE_ALGO = /\b(?:tem|temos|ha|sobrou|sai|saem|custa\w*|fica|ficam|por|anotei)\b|r\$/;
const DIZ_QUE_FALTA = /\b(?:acab\w+|falta|esgot\w+|indispon\w+)\b/;

function dasCoisas({ dita, nomes, frase, interroga, nega, dela, sabe, antes }: Situacao): Medidas {
  const perguntados = sabe.nomear(sabe.pergunta);
  const delaAcabou = perguntados.length > 0 && perguntados.every(({ produtos }) => produtos.every(acabou));
  // "Temos lasanha sim", to who asks for what nobody sells here or writes of.
  const naoHaODela =
    perguntados.length === 0 &&
    sabe.conta.perguntados.length > 0 &&
    sabe.conta.perguntados.every(({ produtos }) => produtos.length === 0) &&
    !cheias(dela).some((um) => sabe.passagens.some((uma) => diz(um, uma)));
  const todaAFrase = frase.map(({ normal }) => normal).join(' ');
  const falta = DIZ_QUE_FALTA.test(todaAFrase) || /\b(?:nao|sem)\b/.test(todaAFrase);
  const dizPromocao = /\b(?:promoc\w*|oferta)\b/.test(dita);
  const emPromocao = nomes.filter(({ produtos }) => produtos.some(({ em_promocao }) => em_promocao));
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
  if (falta || nomes.some(({ possiveis }) => !possiveis.every(acabou))) antes.respondeu = true;
  return {
    'coisa.nomes': nomes.length,
    'coisa.acabou': nomes.filter(({ produtos }) => produtos.every(acabou)).length,
    'coisa.emPromocao': emPromocao.length,
    'coisa.dizPromocao': Number(dizPromocao),
    'coisa.dizFalta': Number(DIZ_QUE_FALTA.test(dita)),
    'coisa.delaAcabou': Number(delaAcabou),
    'coisa.soTem': Number(
      SO_TEM.test(dita) && nomes.length > 0 && nomes.every(({ possiveis }) => !possiveis.every(acabou)),
    ),
    'coisa.ofereceOQueAcabou': Number(
      !interroga &&
        !falta &&
        (calado || (OFERECE_ALGO.test(dita) && nomes.some(({ possiveis }) => possiveis.every(acabou)))),
    ),
    'coisa.temOQueNaoHa': Number(inventa),
    'coisa.promocaoQueNaoHa': Number(dizPromocao && !nega && nomes.length > 0 && emPromocao.length === 0),
  };
}

const DIZ_QUE_ANOTOU =
  /\b(?:anotei|anotad\w+|inclui|coloquei|adicionei|botei|no (?:seu )?(?:pedido|carrinho)|(?:voce|que) pediu)\b/;

/** "Anotei 2 cocas" is true with them in her order. */
function doPedido({ dita, nomes, interroga, antes, sabe: { carrinho, pedido } }: Situacao): Medidas {
  // "Anotei 2 cocas, mais um suco."
  const diz =
    (DIZ_QUE_ANOTOU.test(dita) && !/\bnao (?:\w+ )?anotad/.test(dita)) ||
    (antes.anotou && !interroga && /^, (?:e|mais|com)\b/.test(dita));
  antes.anotou = diz;
  const fora = nomes.filter(
    ({ possiveis, quantas }) =>
      !carrinho.some(({ produto, quantidade }) => {
        const agora = pedido?.itens.find(({ termo }) => termo === produto.nome)?.quantidade;
        return (
          possiveis.includes(produto) && (quantas === null || quantas === quantidade || quantas === agora)
        );
      }),
  );
  return {
    'pedido.diz': Number(diz),
    'pedido.vazio': Number(diz && carrinho.length === 0),
    'pedido.outraCoisa': diz ? fora.length : 0,
    'pedido.novo': Number(pedido !== null),
    'pedido.linhas': carrinho.length,
  };
}

function daAgenda({ palavras, dela, sabe, antes }: Situacao): Medidas {
  const { agendaDela, agendas } = sabe;
  const sobre = [...antes.naFrase, ...dela];
  const lida = conferirAgenda(palavras, { dela: { ...agendaDela, dias: antes.dias }, sobre }, agendas);
  const dias = diasEm(palavras, agendaDela.hoje);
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

const DIZ_SIM =
  /^(?:sim|claro|tem|temos|aceit\w+|faz\w+|entreg\w+|pod\w+|da|abr\w+|cert\w+|lev\w+|mand\w+|vem|vai|consegu\w+|serve|esta\w*|tranquil\w+|combinad\w+|perfeit\w+|opa|ainda)$/;

/** What the shop does and takes, as its settings have it; a mere yes says what she asks. */
function doQueALojaAceita(situacao: Situacao): Medidas {
  const { dita, nega, pontos, interroga, raizesDela, sabe, apoioDela } = situacao;
  const { loja } = sabe.dados;
  const soSim = cheias(pontos).every(({ raiz, normal }) => raizesDela.has(raiz) || DIZ_SIM.test(normal));
  const aceita = [
    ['entrega', /\b(?:entreg\w+|lev(?:a|am|amos)|mand\w+|envi\w+|traz\w+)\b/, loja?.entrega ?? true],
    ['retirada', /\b(?:retir\w+|buscar?)\b/, loja?.retirada ?? true],
    ['dinheiro', /\bdinheiro\b/, true],
    ['pix', /\bpix\b/, (loja?.pagamento_online ?? true) || sabe.escreve('pix')],
    ['cartao', /\b(?:cart\w+|maquin\w+|debito|credito)\b/, loja?.maquininha ?? true],
    ['site', /\b(?:online|site)\b/, loja?.pagamento_online ?? true],
  ] as const;
  const confere = (texto: string, forma: RegExp, tem: boolean) =>
    forma.test(texto) ? (tem === nega ? -1 : 1) : 0;
  const perguntada = soSim && !interroga ? sabe.pergunta.join(' ') : '';
  const texto = apoioDela.passagem;
  const { perguntados } = sabe.conta;
  return {
    ...Object.fromEntries(
      aceita.flatMap(([qual, forma, tem]) => [
        [`loja.${qual}`, confere(dita, forma, tem)],
        [`sim.${qual}`, confere(perguntada, forma, tem)],
      ]),
    ),
    'sim.so': Number(soSim),
    'sim.coberto': soSim ? apoioDela.coberto : -1,
    'sim.nega': soSim && texto ? (texto.nega === nega ? 1 : -1) : 0,
    'sim.acabou': Number(
      soSim && !nega && perguntados.some(({ produtos }) => produtos.length > 0 && produtos.every(acabou)),
    ),
    'sim.naoVende': Number(soSim && !nega && perguntados.some(({ produtos }) => produtos.length === 0)),
  };
}

const ATOS_DELA =
  'pergunta quer detalhe duvida status horario onde taxa atende formas demora promocao total reclama pessoa conversa fala cardapio paga entrega retirada limpa'.split(
    ' ',
  );

function daPergunta({
  pontos,
  nega,
  interroga,
  dela,
  raizesDela,
  apoio,
  apoioDela,
  sabe,
}: Situacao): Medidas {
  const { passagem } = apoioDela;
  return {
    ...contar([...sabe.perguntou], 'dela', ATOS_DELA),
    'dela.cheias': cheias(dela).length,
    'dela.coberto': apoioDela.coberto,
    'dela.textoNega': Number(passagem?.nega ?? false),
    'dela.nega': Number(seNega(dela)),
    'dela.mesmaPassagem': Number(passagem !== null && passagem === apoio.passagem),
    'dela.mesmoTexto': Number(passagem !== null && passagem.texto === apoio.passagem?.texto),
    'dela.comum': cheias(pontos).filter(({ raiz }) => raizesDela.has(raiz)).length,
    // None is left but those that are the shop's own.
    contatos: pontos.filter(({ normal }) => /^(?:link|contato)$/.test(normal)).length,
    nega: Number(nega),
    interroga: Number(interroga),
  };
}

/** Enough of a passage to learn which of its words say the same. */
const PARES = 8;

function tracosDe({ pedaco, pontos, apoio: { passagem } }: Situacao): string[] {
  const ditas = pedaco.filter(({ normal }) => /[a-z0-9]/.test(normal));
  const w = (i: number) => {
    const { normal } = ditas[i] ?? {};
    return normal === undefined ? '^' : /^\d/.test(normal) ? '#' : normal;
  };
  const tracos = [`b=${w(ditas.length - 1)} $`];
  const suas = new Set(cheias(pontos).map(({ raiz }) => raiz));
  const livres = cheias(passagem?.pontos ?? [])
    .filter(({ numero, raiz }) => !numero && !suas.has(raiz))
    .slice(0, PARES);
  for (const [i, { normal, ponto }] of ditas.entries()) {
    const classe = classeDe(normal);
    tracos.push(`w=${w(i)}`, `b=${w(i - 1)} ${w(i)}`, `g=${classe}`);
    if (ponto.vazia && !ponto.numero) continue;
    const encontro = passagem ? encontrar(ponto, passagem) : 'nada';
    const tem = encontro === 'nada' || encontro === 'contrario' ? 'sem' : 'com';
    tracos.push(`we=${w(i)} ${tem}`, `ge=${classe} ${tem}`);
    if (encontro === 'igual' || ponto.numero) continue;
    for (const par of livres)
      tracos.push(`x=${ponto.raiz} ${par.raiz}`, `gx=${classe} ${classeDe(par.normal)}`);
  }
  return [...new Set(tracos)];
}
