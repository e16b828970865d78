/*
 * Finds the place that a spoken name means. The fixed tabs are matched by the phrases that people
 * use for them, with one winner or none. Entries handed in by the caller are matched word by word,
 * in rounds that ask for less each time, and ties all come back so that the caller can choose.
 * Nothing is opened here.
 */
import { conjunto, simplificar } from '../lingua/frases.ts';
import { palavrasDe } from './cadastro.ts';
import { parecido } from './sons.ts';
import type { ScreenEntry } from './tipos.ts';

/** A tab of the program, or of the till in it. */
export interface Destino {
  onde: 'programa' | 'caixa';
  aba: string;
  nome: string;
  /** What people call it. */
  chama: readonly string[];
}

/**
 * The phrases are split at a comma with one space, so the table has to keep to that. They stand in
 * lower case without accents, as the text they are compared with is simplified.
 */
const destino = (onde: Destino['onde'], aba: string, nome: string, chama: string): Destino => ({
  onde,
  aba,
  nome,
  chama: chama.split(', '),
});

export const DESTINOS: readonly Destino[] = [
  destino('programa', 'inicio', 'Início', 'inicio, tela inicial, comeco'),
  destino('programa', 'vitrine', 'Vitrine', 'vitrine, delivery, pedidos, razidi da loja'),
  destino('programa', 'whatsapp', 'WhatsApp', 'whatsapp, zap, mensagens'),
  destino('programa', 'encarte', 'Encarte', 'encarte, encartes, cartaz, ofertas'),
  destino('programa', 'loja', 'a sua loja', 'minha loja, ver loja, ver a loja, a loja, loja, sua loja'),
  destino(
    'programa',
    'config',
    'Configurações do programa',
    'configuracoes do programa, configuracao do programa',
  ),
  destino(
    'caixa',
    'vendas',
    'Vendas',
    'vendas, venda, tela de venda, nuvrapdv, nuvra pdv, pdv, ponto de venda',
  ),
  destino('caixa', 'caixa', 'Caixa', 'caixa'),
  destino('caixa', 'comandas', 'Comandas', 'comandas, comanda, mesas'),
  destino(
    'caixa',
    'clientes',
    'Clientes',
    'clientes, cliente, cadastro de clientes, clientes cadastrados, fregueses, fiado, fiados',
  ),
  destino(
    'caixa',
    'dashboard',
    'Dashboard',
    'dashboard, dash, painel, relatorio, relatorios, resultados, numeros',
  ),
  destino('caixa', 'estoque', 'Estoque', 'estoque, produtos, cadastro de produtos'),
  destino('caixa', 'notas', 'Notas fiscais', 'notas, nota, nota fiscal, notas fiscais'),
  destino('caixa', 'planos', 'Skins', 'skins, skin, tema, cores'),
  destino('caixa', 'config', 'Configurações do caixa', 'configuracoes, configuracao, config, ajustes'),
];

/** The ear is told to expect them. */
export const PALAVRAS_DA_DICA =
  'Dashboard, Vitrine, Comandas, Estoque, Clientes, Caixa, Vendas, WhatsApp, Encarte.';

/**
 * Whole words at either end count, not in the middle: "abre caixa" and "caixa agora" fit "caixa",
 * but "caixas" does not.
 */
const ehChamadoAssim = (texto: string, nome: string): boolean =>
  texto === nome || texto.startsWith(`${nome} `) || texto.endsWith(` ${nome}`);

/** The place that a simplified text names: by its own name, the longest first, or by one a letter away. */
export function destinoPeloNome(dito: string): Destino | null {
  const texto = dito.trim();
  if (texto === '') return null;
  const [primeira = ''] = texto.split(' ');
  const nomes = DESTINOS.flatMap((lugar) => lugar.chama.map((nome) => ({ nome, lugar })));
  const exatos = nomes.filter(({ nome }) => ehChamadoAssim(texto, nome));
  // Likeness looks at the first word alone, and only at single names of six letters or more: short
  // ones resemble too much.
  const quase = nomes.filter(
    ({ nome }) => nome.length >= 6 && !nome.includes(' ') && parecido(primeira, nome),
  );
  // "configuracoes do programa" also begins with the till's "configuracoes"; the longer name wins,
  // so the program's settings open. Names of equal length keep the order of the table.
  const [melhor] = (exatos.length > 0 ? exatos : quase).sort((a, b) => b.nome.length - a.nome.length);
  return melhor?.lugar ?? null;
}

/**
 * Words that tell no entry from another. Left in, they would have to be found in its name as well.
 */
const LIGACAO_DA_TELA = conjunto(`
  a o as os da do das dos de e tela aba parte cartao pra para no na em minha meu seu sua configuracao configuracoes
  config ajuste ajustes
`);

export const palavrasDaTela = (t: string): string[] =>
  palavrasDe(simplificar(t)).filter((palavra) => !LIGACAO_DA_TELA.has(palavra));

/** "Cupom" finds "Cupons", and "perigo" finds "perigosa". */
function serve(dita: string, daTela: string): boolean {
  if (dita === daTela) return true;
  // The beginnings must agree for the shorter length less one, and for at least four letters:
  // "cupom" and "cupons" share "cupo".
  const comeco = Math.max(4, Math.min(dita.length, daTela.length) - 1);
  if (dita.length >= 4 && daTela.length >= comeco && dita.slice(0, comeco) === daTela.slice(0, comeco))
    return true;
  return daTela.length >= 5 && parecido(dita, daTela);
}

/** The entries that a spoken name fits, the best first. Several that fit equally well all come. */
export function destinosDoMapa<T extends ScreenEntry>(nome: string, entradas: readonly T[]): T[] {
  const ditas = palavrasDaTela(nome);
  // With no words left every entry would fit, as none of none is missing.
  if (ditas.length === 0) return [];
  const telas = entradas
    .filter((entrada) => entrada.nome !== '')
    .map((entrada) => {
      const doNome = palavrasDaTela(entrada.nome);
      return { entrada, doNome, todas: [...doNome, ...palavrasDaTela(entrada.resumo ?? '')] };
    });
  const quantasServem = (palavras: readonly string[], daTela: readonly string[]) =>
    palavras.filter((dita) => daTela.some((palavra) => serve(dita, palavra))).length;

  // First each spoken word has to fit the name, then the name or the summary.
  let achadas = telas.filter(({ doNome }) => quantasServem(ditas, doNome) === ditas.length);
  if (achadas.length === 0)
    achadas = telas.filter(({ todas }) => quantasServem(ditas, todas) === ditas.length);
  if (achadas.length === 0) {
    const fortes = ditas.filter((dita) => dita.length >= 4);
    const notas = telas.map(({ todas }) => quantasServem(fortes, todas));
    // In the last round the most fitting words win, counting only those of four letters or more:
    // scores of 0, 2 and 2 give both twos. The floor of 1 keeps out entries that fit nothing.
    const melhor = Math.max(1, ...notas);
    achadas = telas.filter((_, i) => notas[i] === melhor);
  }
  // The name with the fewest words of its own comes first, as what was said covers more of it.
  return achadas.sort((a, b) => a.doNome.length - b.doNome.length).map(({ entrada }) => entrada);
}
