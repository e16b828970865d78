import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { lerPedidoPorNome } from '../../whatsapp/produtos/pedidoPorNome.ts';
import type {
  BotCatalogItem,
  NameOrderReading,
  OrderDoubt,
  ProdutoPedido,
} from '../../whatsapp/produtos/tipos.ts';
import { lidoUmaVez } from '../cadastro.ts';
import type { Pesado, TillProduct } from '../tipos.ts';
import { NUMERO_DITO } from './inicio.ts';

interface Leitura {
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
const porUnidade = lidoUmaVez((catalogo: readonly TillProduct[]) =>
  catalogo.filter(({ vendido_por_peso }) => !vendido_por_peso),
);

const SO_A_CONTA = new RegExp(`^(?:mais )?(?:${NUMERO_DITO})$`);

/** The products that a phrase asks for. What was asked for in too great a number counts as not found, too. */
export function lerProdutos(texto: string, catalogo: readonly TillProduct[]): Leitura {
  const { resto, pesados } = lerOsPesados(texto.replace(DECIMAL, '$1·$2'), catalogo);
  const { itens, duvidas, naoAchei, demais, numeros } = ler(resto, catalogo);
  // "Kibe, três" and "duas skol e uma…": nobody knows what that counts.
  if (numeros.some((numero) => SO_A_CONTA.test(numero))) return { itens: [], duvidas: [], naoAchei: numeros };
  return {
    itens: [...pesados.itens, ...itens],
    duvidas: [...pesados.duvidas, ...duvidas],
    naoAchei: [...pesados.naoAchei, ...naoAchei, ...demais, ...numeros],
  };
}

const acha = ({ itens, duvidas }: NameOrderReading): boolean =>
  itens.length > 0 || duvidas.some(({ palpite }) => !palpite);

const ler = (texto: string, catalogo: readonly TillProduct[]): NameOrderReading =>
  lerPedidoPorNome(texto, paraLer(catalogo), { numerosSaoQuantidade: true, aoPeDaLetra: true });

const QUILOS = '(?:kgs?|quilos?|kilos?)';
const GRAMAS = '(?:g|gr|gramas?)';
/** "1,5 kg" has lost its comma in the simplified text. */
const DECIMAL = new RegExp(`\\b(\\d{1,2}) (\\d{1,3} ?${QUILOS})\\b`, 'g');
/** "Meio quilo de", "1,5 kg de", "um quilo e duzentos de", "300 gramas de". */
const PESADO = new RegExp(
  `\\b(?:(meio|${NUMERO_DITO})(?:·(\\d+))? ?${QUILOS}(?: e (?:(meio)|(\\d{2,3})(?: ?${GRAMAS})?))?|(\\d+) ?${GRAMAS}) ` +
    `(?:d[eoa] )?(.+?)(?= e | mais | (?:meio|${NUMERO_DITO})\\b|$)`,
  'g',
);

/** Goods from the scales. Where the shop has a package of that very weight, the package is meant. */
function lerOsPesados(texto: string, catalogo: readonly TillProduct[]) {
  const pesados: Leitura = { itens: [], duvidas: [], naoAchei: [] };
  const resto = texto.replace(
    PESADO,
    (dito: string, inteiro = '', decimais = '', meio = '', quebrado = '', gramas = '', termo = '') => {
      const quilos =
        Number(gramas || quebrado) / 1000 +
        (meio ? 0.5 : 0) +
        (inteiro === 'meio' ? 0.5 : Number(`${POR_EXTENSO.get(inteiro) ?? inteiro}.${decimais || 0}`));
      const soUmPeso = !decimais && !meio && !quebrado;
      if (quilos === 0 || (soUmPeso && acha(ler(dito, porUnidade(catalogo))))) return dito;
      const lido = ler(`coloca ${termo}`, porPeso(catalogo));
      if (!acha(lido)) {
        if (!meio && !quebrado) return dito;
        pesados.naoAchei.push(termo);
      }
      const peso = { quantidade: quilos, pesado: true } as const;
      pesados.itens.push(...lido.itens.map((item) => ({ ...item, ...peso })));
      pesados.duvidas.push(...lido.duvidas.map((duvida) => ({ ...duvida, ...peso })));
      return ' ';
    },
  );
  return { resto, pesados };
}
