import { emCentavos } from '../../../lingua/dinheiro.ts';
import { simplificar } from '../../../lingua/frases.ts';
import { conferirAgenda } from './agenda.ts';
import { pontosDe } from './apoio.ts';
import { acabaram } from './coisas.ts';
import type { Dito } from './dito.ts';
import { conteudo, dizOMesmo, dizTudo } from './escrito.ts';
import { numerosDe } from './numeros.ts';
import { naoOferece, negaIssoAEla, temExcecao } from './regras.ts';
import type { Sabe } from './saber.ts';
import { casosDe, lerTarifas, negaQueEhDeGraca, tarifaConfere, temOCaso } from './taxas.ts';
import type { Alegacao, Trecho } from './trechos.ts';
import { DE_TODOS, juntar, type Mencao, somaDosPedidos } from './valores.ts';
import { ehVazia } from './vazias.ts';

type Prova = (dito: Dito, sabe: Sabe) => boolean;

const diz = ({ palavras }: Trecho, forma: RegExp): boolean => forma.test(palavras.join(' '));
const NEGA = /\b(?:nao|nem|sem|nunca)\b/;

const falados = ({ mencoes, daFrase }: Dito, { conta }: Sabe): readonly Mencao[] =>
  [mencoes, daFrase, conta.falados, conta.perguntados].find((umas) => umas.length > 0) ?? [];

/** Numbers that nobody marked as a count or as money are hers, the shop's, or in the name of what is spoken of. */
export function numerosConferem(dito: Dito, sabe: Sabe): boolean {
  const { ato, palavras, marcas } = dito.trecho;
  if (ato === 'pergunta') return true;
  const { numerosDela, perguntou, escritos, conta } = sabe;
  // Asked how long it takes, "uns 20 minutinhos" is no recipe.
  if (
    PROVADOS_COM_NUMEROS.has(ato) ||
    ((ato === 'dica' || ato === 'naosei') && !DE_ESPERA.some((um) => perguntou.has(um)))
  )
    return true;
  // "Vende uns 200 por semana" counts nothing that is sold here.
  const contaCoisas =
    DE_COISAS.has(ato) && (dito.valoresCertos || dito.ditas.some(({ quantas }) => quantas !== null));
  const marcados = new Set(
    marcas
      .filter(({ papel, solta }) => !solta && (papel !== 'quantia' || contaCoisas))
      .flatMap(({ lugar, palavras }) => palavras.map((_, i) => lugar + i)),
  );
  const nomes = [...dito.daFrase, ...conta.falados, ...conta.perguntados].flatMap(({ produtos }) =>
    produtos.flatMap(({ nome }) => nome.match(/\d+(?:,\d+)?/g) ?? []),
  );
  return [...numerosDe(palavras)].every(
    ([lugar, numero]) =>
      marcados.has(lugar) ||
      // Of age.
      numero === '18ano' ||
      numerosDela.has(numero) ||
      // "Coxinha tá 8" is proven by no other eight.
      ((/\D$/.test(numero) || !DE_COISAS.has(ato)) && escritos.some(({ raizes }) => raizes.has(numero))) ||
      nomes.includes(numero.replace(/[^\d,]+$/, '')),
  );
}

const PROVADOS_COM_NUMEROS = new Set<Alegacao>(['horario', 'taxa', 'minimo']);
const DE_ESPERA = ['demora', 'taxa', 'status', 'horario', 'atende'];

const DE_COISAS = new Set<Alegacao>(['vende', 'oferta', 'soma', 'anota']);

/** Their amounts are none of goods. */
export const COM_VALORES_SEUS = new Set<Alegacao>(['taxa', 'minimo', 'agrado', 'loja', 'contato']);

/** By the shop's own texts, or by what the names of the goods tell. */
const escrito: Prova = (dito, sabe) => {
  // "O de limão é só água e fruta": the names of water and fruit prove nothing of it.
  const nomes = falados(dito, sabe)
    .slice(0, 1)
    .flatMap(({ produtos }) =>
      produtos.map(
        ({ nome, categoria, em_promocao }) => `${nome} ${categoria} ${em_promocao ? 'promocao' : ''}`,
      ),
    );
  const raizes = new Set(conteudo(simplificar(nomes.join(' ')).split(' ')));
  const deles = [false, nomes.some((um) => /\bsem\b/i.test(um))].map((nega) => ({ raizes, nega, texto: 0 }));
  const { ato, palavras, marcas } = dito.trecho;
  const valores = marcas.filter(({ papel }) => papel === 'valor');
  // Amounts of goods are proven by themselves.
  const escritos = valores.every((um) => sabe.valoresEscritos.has(emCentavos(um.palavras) ?? 0));
  if (COM_VALORES_SEUS.has(ato) && !dito.valoresCertos && !escritos) return false;
  const ditas = palavras.filter(
    (_, i) => !valores.some(({ lugar, palavras }) => lugar <= i && i < lugar + palavras.length),
  );
  const [unica, outra] = conteudo(ditas);
  // One word alone, "em qualquer compra", says what she asked about or nothing.
  if (unica && !outra && !/^\d/.test(unica) && !conteudo(sabe.pergunta).includes(unica)) return false;
  return dizOMesmo(ditas, sabe.escritos) || dizOMesmo(ditas, deles);
};

/** A sentence of the shop's own has every word of it, and no exception stands beside that. */
export const estaEscrito = ({ trecho }: Dito, sabe: Sabe): boolean =>
  // Of numbers it matters which one goes with what.
  !trecho.palavras.some((uma) => /\d/.test(uma)) &&
  conteudo(trecho.palavras).length > 1 &&
  dizTudo(trecho.palavras, sabe.escritos) &&
  !temExcecao(trecho, sabe);

/** Null where nothing is said of what a delivery costs. */
function tarifasConferem(
  frase: readonly Trecho[],
  { conta, tarifas, pergunta, dados }: Sabe,
): boolean | null {
  // "Dá R$ 50,00 certinho, e a partir desse valor a entrega é grátis."
  const ditas = lerTarifas(frase, tarifas).filter(
    ({ centavos, lugares, caso }) =>
      lugares.length > 0 || caso !== null || !conta.provados.includes(centavos),
  );
  if (ditas.length === 0) {
    const casos = casosDe(frase);
    const minimo = dados.loja?.pedido_minimo;
    return casos.length > 0
      ? casos.every((um) => temOCaso(um, tarifas) || (um.acima && um.quanto === minimo))
      : null;
  }
  const perguntados = tarifas
    .flatMap(({ lugares }) => lugares)
    .filter((um) => pergunta.join(' ').includes(um));
  const soma = conta.total || conta.provados.at(-1) || somaDosPedidos(conta) || 0;
  return ditas.every((uma) => tarifaConfere(uma, { daLoja: tarifas, perguntados, soma }));
}

const livre: Prova = () => true;

const DIZ_SIM = /^(?:vem|\w+[aei]mos|abre|chega|aceita|entrega|precisa|da|vai|pode|cabe|dao|deu)$/;

/** Nobody has to prove these. */
export const SEM_ALEGACAO = new Set<Alegacao>(['gentil', 'pergunta', 'naosei', 'como', 'dica']);

export const PROVAS: Record<Alegacao, Prova> = {
  gentil: livre,
  pergunta: livre,
  naosei: livre,
  como: livre,
  dica: livre,

  // A yes says what she has asked, unless it is said in full.
  sim: (dito, sabe) => {
    const { perguntou, conta, alega } = sabe;
    // "Entregamos sim" is a yes; "brilha sim" tells what a thing does.
    const contou = dito.trecho.palavras.some((uma) => !ehVazia(uma) && !DIZ_SIM.test(uma));
    if (contou) return escrito(dito, sabe);
    if (conta.perguntados.length > 0 && conta.perguntados.every(({ produtos }) => acabaram(produtos)))
      return false;
    if (perguntou.has('promocao')) return alega.has('oferta');
    const inteiro = [...alega].some((um) => um !== 'sim' && !SEM_ALEGACAO.has(um));
    return inteiro || (!perguntou.has('taxa') && (!perguntou.has('duvida') || alega.has('como')));
  },

  vende: (dito, sabe) => {
    const quais = falados(dito, sabe);
    if (dito.negada && quais.every((uma) => uma.produtos.length === 0 || acabaram(uma.produtos))) return true;
    return (
      quais.length === 0 ||
      sabe.cita ||
      quais.some((uma) => uma.produtos.length > 0 && !acabaram(uma.produtos))
    );
  },

  falta: (dito, sabe) => {
    const [primeira] = juntar(dito.ditas.length > 0 ? dito.ditas : falados(dito, sabe));
    return !primeira || primeira.produtos.length === 0 || acabaram(primeira.produtos);
  },

  oferta: (dito, sabe) => {
    const { palavras } = dito.trecho;
    const onde = palavras.findIndex((uma) => /^(?:promoca?o\w*|ofertas?)$/.test(uma));
    const emOferta = ({ produtos }: Mencao) => produtos.some(({ em_promocao }) => em_promocao);
    if (DE_TODOS.test(palavras.slice(0, onde).join(' ')))
      return falados({ ...dito, mencoes: dito.daFrase }, sabe).every(emOferta);
    const antes = dito.mencoes.findLast(({ lugar }) => lugar < onde) ?? dito.ultima;
    const quais = antes ? [antes] : falados(dito, sabe);
    const nega = palavras
      .slice(antes && antes !== dito.ultima ? antes.lugar : 0, onde)
      .some((uma) => /^(?:nao|nem)$/.test(uma));
    // "A de 18L está em promoção; a de 3,6L não."
    const fora = dito.mencoes.filter(
      ({ lugar }) => lugar > onde && palavras.slice(lugar, lugar + 5).includes('nao'),
    );
    return (
      quais.length > 0 &&
      quais.filter((uma) => !fora.includes(uma)).every((uma) => emOferta(uma) !== nega) &&
      !fora.some(emOferta)
    );
  },

  soma: livre,
  // "Deixo por R$ 7,00" promises nothing where that is the price.
  agrado: (dito, sabe) => {
    const { palavras, marcas } = dito.trecho;
    const marcados = new Set(marcas.flatMap(({ lugar, palavras }) => palavras.map((_, i) => lugar + i)));
    const resto = conteudo(
      palavras.filter(
        (uma, i) => !marcados.has(i) && !/^(?:faco|deixo|fecho|consigo|fazer|deixar)$/.test(uma),
      ),
    );
    return (dito.valoresCertos && resto.length === 0) || escrito(dito, sabe);
  },

  anota: ({ trecho, mencoes }, { carrinho, pedido }) => {
    if (diz(trecho, /\bvazi[oa]\b/)) return carrinho.length === 0;
    return (
      carrinho.length > 0 &&
      mencoes.every(({ produtos, quantas }) =>
        carrinho.some(({ produto, quantidade }) => {
          const agora = pedido?.itens.find(({ termo }) => termo === produto.nome)?.quantidade;
          return (
            produtos.includes(produto) && (quantas === null || quantas === quantidade || quantas === agora)
          );
        }),
      )
    );
  },

  // The model does nothing of it, and the robot tells what it has done itself. What the shop does for everybody it writes.
  promete: ({ trecho }, { escritos }) =>
    conteudo(trecho.palavras).length > 1 && dizTudo(trecho.palavras, escritos),

  fato: escrito,

  horario: ({ trecho: { palavras } }, { agendas, agendaDela, pergunta, escritos }) => {
    if (/\b(?:24|sempre|toda hora)\b/.test(palavras.join(' '))) return dizTudo(palavras, escritos);
    // Asked about today, "amanhã às 18h" speaks of another day.
    const outroDia = palavras.includes('amanha') && !pergunta.includes('amanha');
    const dela = outroDia ? { ...agendaDela, dias: new Set<number>() } : agendaDela;
    const sobre = pontosDe([...palavras, ...pergunta]);
    const { certas, rivais, novas, dias } = conferirAgenda(palavras, { dela, sobre }, agendas);
    if (rivais + novas > 0 || dias < 0) return false;
    return certas > 0 || dias > 0 || dizTudo(palavras, escritos);
  },

  prazo: (dito, sabe) => {
    // "No Itaim leva uns 30 minutos": as everywhere.
    const lugares = new Set(sabe.tarifas.flatMap(({ lugares }) => lugares.flatMap((um) => um.split(' '))));
    const palavras = dito.trecho.palavras.filter((uma) => !lugares.has(uma));
    return escrito(dito, sabe) || dizOMesmo(palavras, sabe.escritos);
  },

  taxa: (dito, sabe) =>
    tarifasConferem([dito.trecho], sabe) ??
    (negaQueEhDeGraca(dito.trecho.palavras)
      ? sabe.tarifas.some(({ centavos }) => centavos > 0)
      : diz(dito.trecho, /\bentreg/)
        ? PROVAS.entrega(dito, sabe)
        : escrito(dito, sabe)),

  minimo: (dito, sabe) => {
    const { trecho } = dito;
    const { dados, conta, escreve } = sabe;
    const minimo = Math.round((dados.loja?.pedido_minimo ?? 0) * 100);
    if (minimo === 0 && escreve('minimo')) return escrito(dito, sabe);
    const valores = trecho.marcas.flatMap(({ papel, palavras }) =>
      papel === 'valor' ? (emCentavos(palavras) ?? null) : [],
    );
    if (valores.length === 0) return minimo > 0 !== diz(trecho, NEGA);
    const soma = conta.total || conta.provados.at(-1) || 0;
    return valores.every((um) => um === minimo || (diz(trecho, /\bfalta/) && um === minimo - soma));
  },

  entrega: (dito, sabe) => {
    const { trecho } = dito;
    const { loja } = sabe.dados;
    if (!loja) return escrito(dito, sabe);
    if (!diz(trecho, NEGA) && negaIssoAEla(trecho, sabe)) return false;
    if (diz(trecho, NEGA) || diz(trecho, /\bso (?:retir|busc)/))
      return !loja.entrega || escrito(dito, sabe) || soNaoEntregaLa(trecho, sabe);
    if (diz(trecho, /\b(?:entreg\w+|levamos|leva|envi\w+|mand\w+)\b/) && !loja.entrega) return false;
    if (diz(trecho, /\b(?:retir\w+|busc\w+|vir|passar)\b/) && !loja.retirada) return false;
    const lugares = trecho.marcas.filter(({ papel, solta }) => papel === 'coisa' && !solta);
    // "Outras cidades, pelos Correios."
    const emOutros = sabe.escritos.some(({ raizes }) => OUTROS_LUGARES.some((um) => raizes.has(um)));
    return lugares.every(
      ({ palavras }) =>
        conteudo(palavras).length === 0 ||
        sabe.escreve(palavras.join(' ')) ||
        (emOutros && palavras.every((uma) => sabe.pergunta.includes(uma) || ehVazia(uma))),
    );
  },

  paga: (dito, sabe) => {
    const { trecho } = dito;
    const { loja } = sabe.dados;
    if (
      !loja ||
      diz(trecho, /\b(?:vales?|alelo|sodexo|vr|va|boleto|cheque|crediario|fiado|ticket|convenio)\b/)
    )
      return escrito(dito, sabe);
    const pix = loja.pagamento_online || sabe.escreve('pix');
    // "Não temos maquininha; dá pra pagar no PIX."
    const [negado] = /[^,;]*\bnao\b[^,;]*/.exec(trecho.palavras.join(' ')) ?? [];
    if (negado) return /\bpix\b/.test(negado) ? !pix : !loja.maquininha;
    return (
      (pix || !diz(trecho, /\bpix\b/)) &&
      (loja.pagamento_online || !diz(trecho, /\b(?:online|site)\b/)) &&
      (loja.maquininha || !diz(trecho, /\b(?:cartao|cartoes|maquin\w+|debito|credito)\b/))
    );
  },

  // Each word of an address leads somewhere.
  onde: ({ trecho }, { escritos }) =>
    dizTudo(
      trecho.palavras
        .join(' ')
        .replace(/^[oa] \w+ (?:fica|eh)\b/, '')
        .split(' '),
      escritos,
    ),
  // The contact itself was held against the shop's own, letter by letter.
  contato: (dito, sabe) =>
    !diz(dito.trecho, /\b(?:nome d[aeo]|fal[ae]r? com|titular|d[ao] \w+ \w+$)\b/) || escrito(dito, sabe),
  loja: (dito, sabe) => {
    const { trecho } = dito;
    if (diz(trecho, /\b(?:aceit\w+|pag\w+)\b.*\b(?:dinheiro|pix|cart\w+)\b/)) return PROVAS.paga(dito, sabe);
    return (escrito(dito, sabe) && !temExcecao(trecho, sabe)) || naoOferece(trecho, sabe);
  },
};

const OUTROS_LUGARES = conteudo(['cidades', 'brasil', 'correios', 'demais']);

/** "No Sudoeste a gente não entrega, só na Asa Norte": none of its places before "só", and only its places behind it. */
function soNaoEntregaLa({ palavras }: Trecho, { escreve }: Sabe): boolean {
  const corte = palavras.findIndex((uma) => /^(?:so|apenas|somente)$/.test(uma));
  const lugaresEm = (umas: readonly string[]) =>
    umas.filter((uma) => !ehVazia(uma) && !/^(?:entreg|bairro|regiao)/.test(uma));
  const fora = lugaresEm(corte < 0 ? palavras : palavras.slice(0, corte));
  const dentro = corte < 0 ? [] : lugaresEm(palavras.slice(corte));
  return fora.length > 0 && !fora.some(escreve) && dentro.every(escreve);
}
