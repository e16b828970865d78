/*
 * Reads a spoken order into items, doubts and words not found. `lerProdutos` first rewrites the
 * text into forms that the patterns know: decimals, units said once for two goods, counts said
 * after the name. `lerOsPesados` then takes the weighed goods out, and `ler` reads what remains as
 * goods sold by the piece. Trial searches in the goods by weight and by unit decide what a number
 * without a unit means, so the same phrase can be read differently in two shops.
 */
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { simplificar } from '../../whatsapp/frases.ts';
import { lerPedidoPorNome } from '../../whatsapp/produtos/pedidoPorNome.ts';
import type {
  BotCatalogItem,
  NameOrderReading,
  OrderDoubt,
  ProdutoPedido,
} from '../../whatsapp/produtos/tipos.ts';
import { lidoUmaVez, palavrasDe } from '../cadastro.ts';
import { afinarAsOpcoes, preferenciasDaFrase, temPreferencia } from '../opcoes.ts';
import type { Pesado, TillProduct } from '../tipos.ts';
import { NUMERO_DITO } from './inicio.ts';

interface Leitura {
  /**
   * With `pesado` set, `quantidade` is in kilos: 300 grams stand as 0.3.
   */
  itens: (ProdutoPedido & Pesado)[];
  duvidas: (OrderDoubt & Pesado)[];
  naoAchei: string[];
}

const paraLer = lidoUmaVez((catalogo: readonly TillProduct[]): BotCatalogItem[] =>
  catalogo.map(({ id, nome, preco }) => ({
    id,
    nome,
    preco,
    em_promocao: false,
    apelidos: '',
    categoria: '',
    // What stands on the counter can be sold, whatever the count says.
    esgotado: false,
    com_escolha: false,
  })),
);
const porPeso = lidoUmaVez((catalogo: readonly TillProduct[]) =>
  catalogo.filter(({ vendido_por_peso }) => vendido_por_peso),
);
/**
 * The complement of `porPeso`: a product without the mark counts as sold by unit, so none falls
 * between the two.
 */
const porUnidade = lidoUmaVez((catalogo: readonly TillProduct[]) =>
  catalogo.filter(({ vendido_por_peso }) => !vendido_por_peso),
);

const SO_A_CONTA = new RegExp(`^(?:mais )?(?:${NUMERO_DITO})$`);
/** A shop sells by the pallet, too; what is beyond it was a bar code or a telephone. */
const MAXIMO_NO_CAIXA = 9999;

/** The products that a phrase asks for, and all else that it asks for. */
export function lerProdutos(texto: string, catalogo: readonly TillProduct[]): Leitura {
  // The order matters. "1 5 kg" must be "1,5 kg" before weights are compared, and a repeated unit
  // or a count said last must be in place before `PESADO` looks for a weight in front of its
  // product.
  const { resto, pesados } = lerOsPesados(
    comAContaNaFrente(
      comAMedidaRepetida(texto.replace(DECIMAL, '$1,$2').replace(QUILO_E_TANTO, '$1 e $2'), catalogo),
    ),
    catalogo,
  );
  const { itens, duvidas, naoAchei, demais, numeros, notas } = ler(resto, catalogo);
  // "Kibe, três" and "duas skol e uma…": nobody knows what that counts.
  if (numeros.some((numero) => SO_A_CONTA.test(numero))) return { itens: [], duvidas: [], naoAchei: numeros };
  // The weighed goods were read first, so the spoken order is restored here. Notes lose everything
  // up to their last ": ", which leaves what was said.
  return {
    itens: naOrdemDita([...pesados.itens, ...itens], texto),
    duvidas: [...pesados.duvidas, ...duvidas],
    naoAchei: [
      ...pesados.naoAchei,
      ...naoAchei,
      ...demais,
      ...numeros,
      ...notas.map((nota) => nota.replace(/^.*: /, '')),
    ],
  };
}

function naOrdemDita<T extends { nome: string }>(itens: readonly T[], texto: string): T[] {
  // A product stands where the first word of its name, of three letters or more, occurs in the
  // text. With no such word the place is 0, and it moves to the front. Equal places keep their
  // order.
  const lugar = ({ nome }: T) => {
    const [primeira = ''] = palavrasDe(simplificar(nome)).filter(
      (palavra) => palavra.length >= 3 && texto.includes(palavra),
    );
    return texto.indexOf(primeira);
  };
  return itens.toSorted((a, b) => lugar(a) - lugar(b));
}

/**
 * A doubt that is a mere `palpite` does not count as found, so a guess cannot decide between
 * weight and unit.
 */
const acha = ({ itens, duvidas }: NameOrderReading): boolean =>
  itens.length > 0 || duvidas.some(({ palpite }) => !palpite);

const ler = (texto: string, catalogo: readonly TillProduct[]): NameOrderReading =>
  lerPedidoPorNome(texto, paraLer(catalogo), {
    numerosSaoQuantidade: true,
    aoPeDaLetra: true,
    maximo: MAXIMO_NO_CAIXA,
    // Where the term holds a preference, the search runs without those words and the finds are
    // then narrowed by them; null leaves the plain search.
    peloJeito: (termo) => {
      const preferencias = preferenciasDaFrase(termo);
      return temPreferencia(preferencias)
        ? {
            termo: preferencias.texto,
            escolher: (achados) => afinarAsOpcoes(achados, termo, preferencias),
          }
        : null;
    },
  });

const PACOTES =
  '(?:sacos?|pacotes?|caixas?|caixinhas?|unidades?|latas?|garrafas?|pecas?|barras?|rolos?|potes?)';
const PACOTES_OU_PESO = `(?:${PACOTES}|metros?|quilos?|kg|gramas)`;
/** "Argamassa, quatro sacos": of what was named before. */
const DEPOIS_DA_CONTA = '(?= ?[,.;]| ?$| e )';
/**
 * "argamassa, 4 sacos" becomes "4 sacos de argamassa". The name may not begin with a count, so a
 * part that is already in order, or was just turned, is left alone. The second form needs no comma
 * and takes packages only, not weights.
 */
const CONTA_ATRAS = [
  new RegExp(
    `((?:^|[,.;] )(?:coloca )?)((?!\\d|uma? |coloca |sao |eh |so |mais |foram |eram |uns |umas )[a-z][^,.;]*?) ?[,;] (\\d+(?:,\\d+)? ${PACOTES_OU_PESO})${DEPOIS_DA_CONTA}`,
    'g',
  ),
  new RegExp(
    `((?:^|[,.;] )(?:coloca )?)((?!\\d|uma? |coloca |sao |eh |so |mais |foram |eram |uns |umas )[a-z][^,.;\\d]*?) (\\d+ ${PACOTES})${DEPOIS_DA_CONTA}`,
    'g',
  ),
];
const comAContaNaFrente = (texto: string): string =>
  CONTA_ATRAS.reduce((dito, forma) => dito.replace(forma, '$1$3 de $2'), texto);

const QUILOS = '(?:kgs?|quilos?|kilos?)';
const GRAMAS = '(?:g|gr|gramas?)';
/**
 * Captures all up to the second number, then that number. Its product is only looked at ahead, so
 * the replacement leaves it in place.
 */
const OUTRO_PESO = new RegExp(
  `(\\b(?:meio|${NUMERO_DITO}|\\d+,\\d+) ?(?:(${QUILOS})|${GRAMAS})(?: e (?:meio|\\d{2,3}))? d[eoa] [^,.;]*?(?: ?,? e | ?, ))(meio|uma?|\\d+)(?= de ([^,.;]+?)(?: ?[,.;]| e | ?$))`,
);

const UM_DE_TANTOS_QUILOS = new RegExp(
  `\\buma? ([a-z]+(?: [a-z]+)?) de ((?:meio|uma?|\\d+(?:,\\d+)?) ?(?:${QUILOS}|${GRAMAS})(?: e (?:meio|\\d{3}))?)(?= ?[,.;]| e | ?$)`,
  'g',
);

/** "300 gramas de presunto e 200 de mussarela": the second weight has the unit of the first. */
function comAMedidaRepetida(texto: string, catalogo: readonly TillProduct[]): string {
  // Found by weight and not by unit. Where a shop has both, the number stays a count; three digits
  // ending in 00 or 50 are the exception, for which being found by weight is enough.
  const soPorPeso = (termo: string) =>
    acha(ler(`coloca ${termo}`, porPeso(catalogo))) && !acha(ler(`coloca ${termo}`, porUnidade(catalogo)));
  const completo = texto.replace(
    OUTRO_PESO,
    (dito, antes: string, quilos: string | undefined, outro: string, termo: string) => {
      if (outro === 'meio') return `${antes}meio quilo`;
      // From 20 on it is grams even after kilos: "1 quilo de presunto e 200 de mussarela" gets
      // "200 gramas". Below that, kilos are repeated only after kilos and for goods sold by weight
      // alone.
      if (Number(outro) >= 20) return `${antes}${outro} gramas`;
      return quilos && soPorPeso(termo) ? `${antes}${outro} quilos` : dito;
    },
  );
  // One number is completed per call, and its new unit keeps it from matching again, so a list of
  // three or more is worked through and the recursion ends once nothing changes.
  if (completo !== texto) return comAMedidaRepetida(completo, catalogo);
  // "100 de presunto": nobody buys a hundred hams. "Dois e meio de banana".
  return (
    texto
      .replace(
        /\b(\d+|uma?) e ([1-9]\d0) de ([a-z]+)/g,
        (dito, quilos: string, gramas: string, termo: string) =>
          soPorPeso(termo) ? `${quilos} quilos e ${gramas} de ${termo}` : dito,
      )
      .replace(/\b(\d+|uma?) e mei[oa] de ([a-z]+)/g, (dito, quilos: string, termo: string) =>
        soPorPeso(termo) ? `${quilos} quilos e meio de ${termo}` : dito,
      )
      .replace(/\b([1-9]\d{2}) de ([a-z]+)/g, (dito, gramas: string, termo: string) =>
        soPorPeso(termo) || (/[05]0$/.test(gramas) && acha(ler(`coloca ${termo}`, porPeso(catalogo))))
          ? `${gramas} gramas de ${termo}`
          : dito,
      )
      // "Um frango de dois quilos."
      .replace(UM_DE_TANTOS_QUILOS, (dito, termo: string, peso: string) =>
        soPorPeso(termo) ? `${peso} de ${termo}` : dito,
      )
  );
}

/** "Um quilo, seiscentos e cinquenta de frango." */
const QUILO_E_TANTO = /\b(quilos?) ?,? (\d{3})(?= de )/g;
/** "1,5 kg" has lost its comma in a simplified text. */
const DECIMAL = new RegExp(`\\b(\\d{1,2}) (\\d{1,3} ?${QUILOS})\\b`, 'g');
/** "Meio quilo de", "1,5 kg de", "um quilo e duzentos de", "300 gramas de". */
const PESADO = new RegExp(
  `\\b(?:(meio|${NUMERO_DITO})(?:[,.](\\d+))? ?${QUILOS}(?: e (?:(meio)|(\\d{2,3})(?: ?${GRAMAS})?))?|(\\d+) ?${GRAMAS}) ` +
    `(?:d[eoa] )?([^,.;]+?)(?= e | mais | (?:meio|${NUMERO_DITO})\\b| ?[,.;]| ?$)`,
  'g',
);

/** Goods from the scales. Where the shop has a package of that very weight, the package is meant. */
function lerOsPesados(texto: string, catalogo: readonly TillProduct[]) {
  const pesados: Leitura = { itens: [], duvidas: [], naoAchei: [] };
  const resto = texto.replace(
    PESADO,
    (dito: string, inteiro = '', decimais = '', meio = '', quebrado = '', gramas = '', termo = '') => {
      // "1 quilo e 200" gives 0.2 + 1 = 1.2; "1,5 kg" is joined to "1.5"; for "300 gramas" the
      // last part is 0 and 0.3 remains. Groups that did not match arrive as empty text and add
      // nothing.
      const quilos =
        Number(gramas || quebrado) / 1000 +
        (meio ? 0.5 : 0) +
        (inteiro === 'meio' ? 0.5 : Number(`${POR_EXTENSO.get(inteiro) ?? inteiro}.${decimais || 0}`));
      const soUmPeso = !decimais && !meio && !quebrado;
      if (quilos === 0 || (soUmPeso && acha(ler(dito, porUnidade(catalogo))))) return dito;
      const lido = ler(`coloca ${termo}`, porPeso(catalogo));
      if (!acha(lido)) {
        // A plain weight without a product goes back into the text for the unit reading. One with
        // "e meio" or "e 200" is taken out and reported as not found.
        if (!meio && !quebrado) return dito;
        pesados.naoAchei.push(termo);
      }
      // Rounded to whole grams. Spread last below, it replaces the quantity that was read, and a
      // doubt carries it too, so the weight is there once the product is chosen.
      const peso = { quantidade: Math.round(quilos * 1000) / 1000, pesado: true } as const;
      pesados.itens.push(...lido.itens.map((item) => ({ ...item, ...peso })));
      pesados.duvidas.push(...lido.duvidas.map((duvida) => ({ ...duvida, ...peso })));
      // The comma keeps the words on either side from running together into one name.
      return ' , ';
    },
  );
  return { resto, pesados };
}
