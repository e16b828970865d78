/*
 * Sets the program's own product search against MiniSearch, on the same 5,000 products and the
 * same misspelt words, for time and for right first answers. It also times the reading of long
 * orders through `lerConversa` and `lerPedido`. Fresh copies of the list come from `chegarOutro`,
 * and `tempoDe` times one piece of work on one of them.
 */
import MiniSearch from 'minisearch';
import { simplificar } from '../../app/lingua/frases.ts';
import { lerConversa } from '../../app/lingua/lerConversa.ts';
import { mercadoDeProva } from '../../app/produtos/catalogoDeProva.ts';
import { lerPedido } from '../../app/produtos/lerPedido.ts';
import { abrirProcura } from '../../app/produtos/procura/procura.ts';
import { type Medida, mediana, medianaEmMs } from './medida.ts';

const PRODUTOS = 5000;

/** What customers write, and the word of the product that they mean. */
const ESCRITAS = `
  heineiken heineken, heiniken heineken, raineken heineken, scol skol, iskol skol, brama brahma, antartica antarctica,
  budwaiser budweiser, budvaiser budweiser, estela stella, spatem spaten, itaipaiva itaipava, corrona corona,
  aisenbahn eisenbahn, boemia bohemia, amisteu amstel, amstell amstel, cocacola coca, guarna guarana, phanta fanta,
  sprait sprite, xueps schweppes, pepise pepsi, kuati kuat, doli dolly, jonny johnnie, balantines ballantines,
  daniel daniels, xivas chivas, smirnof smirnoff, absolute absolut, orlof orloff, monter monster, fusiom fusion,
  passatenpo passatempo, traquinas trakinas, negrezco negresco, bauduco bauducco, piraquer piraque, oreio oreo,
  lacata lacta, garotto garoto, nestre nestle, tallento talento, toblerona toblerone, heins heinz, helmans hellmanns,
  pomarolla pomarola, melita melitta, pilaum pilao, coracoens coracoes, ipe ype, brilhate brilhante, confort comfort,
  kiboa qboa, colgati colgate, protecs protex, recsona rexona, palmolivi palmolive, nivia nivea, pantenne pantene,
  feijaum feijao, asucar acucar, assucar acucar, farinia farinha, macarao macarrao, maionesi maionese, catchup ketchup,
  musarela mussarela, muzzarela mussarela, linguissa linguica, prezunto presunto, requejao requeijao,
  magarina margarina, iogurti iogurte, yogurte iogurte, salsixa salsicha, calabreza calabresa, xocolate achocolatado
`
  .split(',')
  .map((par) => par.trim().split(' ') as [escrita: string, querida: string]);

/**
 * The search that answers customers, beside a library made for searching: neither slower nor less often right on what
 * customers misspell.
 */
export async function medir(): Promise<Medida[]> {
  const mercado = mercadoDeProva(PRODUTOS);
  // With `fuzzy` at 0.2 a word of ten letters may differ by two edits. `nome` is stored because
  // results carry only stored fields, and `dela` reads it.
  const biblioteca = new MiniSearch({
    fields: ['nome', 'apelidos'],
    storeFields: ['nome'],
    // MiniSearch leaves out a term for which it gets null, so what `simplificar` empties isn't
    // indexed.
    processTerm: (termo) => simplificar(termo) || null,
    searchOptions: { fuzzy: 0.2, prefix: true, combineWith: 'AND' },
  });
  // MiniSearch knows each product by its `id`, which has to be there and may not repeat.
  biblioteca.addAll(mercado);

  /** What was searched for once is found at once, so that only the first search of a list counts. */
  const chegarOutro = () => {
    // A new array each time, with the first calls on it made here, before any clock runs.
    const outro = [...mercado];
    abrirProcura(outro);
    lerConversa('bom dia', '', outro);
    return outro;
  };
  // Only the first hit counts, and the answers keep the order of `ESCRITAS`, on which `erradas`
  // relies.
  const nossa = (lista: typeof mercado) => {
    const procurar = abrirProcura(lista);
    return ESCRITAS.map(([escrita]) => procurar(escrita).achados[0]?.nome);
  };
  const dela = () => ESCRITAS.map(([escrita]) => biblioteca.search(escrita)[0]?.nome);

  const semNada = {
    carrinho: [],
    entraram: [],
    faltaram: [],
    mostrados: [],
    antes: [],
    duvidas: [],
  };
  // Takes the message first and the list later, so that `tempoDe` can hand over a fresh list.
  const ler = (mensagem: string) => (lista: typeof mercado) =>
    lerPedido(lerConversa(mensagem, '', lista), { ...semNada, aVenda: lista });
  // Every 167th of 5,000, from 0 to 4,843, makes the 30 lines.
  const pedido = mercado.filter((_, i) => i % 167 === 0).map(({ nome }) => `2 ${nome}`);
  // The ending turns each word into something not sold: "scol" becomes "scolado".
  const naoTem = ESCRITAS.slice(0, 30).map(([escrita]) => `2 ${escrita}ado`);
  // The first measure copies the list inside the timed work, since there the preparing itself is
  // what counts. The second divides two times taken one right after the other and then takes the
  // median: 6 ms against 8 gives 0.75, within the target of 1.
  return [
    {
      nome: 'Busca: preparar 5.000 produtos, uma vez por catálogo',
      valor: await medianaEmMs(15, () => abrirProcura([...mercado])('amstel')),
      unidade: 'ms',
    },
    {
      nome: 'Busca com erros entre 5.000 produtos: o tempo da minisearch',
      valor: mediana(Array.from({ length: 20 }, () => tempoDe(nossa, chegarOutro()) / tempoDe(dela, null))),
      unidade: 'vezes',
      alvo: 1,
    },
    {
      nome: `Busca com erros: sem a resposta certa, de ${ESCRITAS.length} (alvo: a minisearch)`,
      valor: erradas(nossa(mercado)),
      unidade: 'erradas',
      alvo: erradas(dela()),
    },
    {
      nome: 'Pedido de 30 linhas entre 5.000 produtos',
      valor: mediana(Array.from({ length: 15 }, () => tempoDe(ler(pedido.join('\n')), chegarOutro()))),
      unidade: 'ms',
      alvo: 20,
    },
    {
      nome: 'Pedido de 30 produtos que a loja não tem, numa linha só',
      valor: mediana(Array.from({ length: 15 }, () => tempoDe(ler(naoTem.join(' e ')), chegarOutro()))),
      unidade: 'ms',
      alvo: 20,
    },
  ];
}

/**
 * An answer is right if the wanted word is a whole word of the simplified name: "cocada" wouldn't
 * do for "coca". The wanted words in `ESCRITAS` therefore have to be written without accents, as
 * "coracoes".
 */
const erradas = (achados: (string | undefined)[]): number =>
  ESCRITAS.filter(([, querida], i) => !simplificar(achados[i]).split(' ').includes(querida)).length;

/**
 * The argument is worked out before the call, so what `chegarOutro()` takes stays out of the time.
 * The work has to be synchronous: of a promise only the start would be timed.
 */
function tempoDe<De>(trabalho: (de: De) => unknown, de: De): number {
  const inicio = performance.now();
  trabalho(de);
  return performance.now() - inicio;
}
