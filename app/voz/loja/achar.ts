import { textoDe } from '../../base/valores.ts';
import { simplificar } from '../../lingua/frases.ts';
import { palavrasDe } from '../cadastro.ts';

/** Records of the till, which may lack any of it. */
interface ComNome {
  nome?: unknown;
}

/** "Dr. Alcides" is asked for as "o doutor Alcides". */
const TITULOS: ReadonlyMap<string, string> = new Map(
  `dr doutor, dra doutora, prof professor, profa professora, sr seu, senhor seu, sra dona, senhora dona, d dona, cel coronel,
  cap capitao, ten tenente, sgt sargento, pe padre, pr pastor, rest restaurante, lanch lanchonete, transp transportadora,
  ofic oficina, merc mercado, farm farmacia, const construtora, cond condominio, esc escola`
    .split(/,\s*/)
    .map((um) => um.split(' ') as [string, string]),
);
const porExtenso = (palavra: string): string => TITULOS.get(palavra) ?? palavra;

const palavrasDoNome = ({ nome }: ComNome): string[] =>
  palavrasDe(simplificar(textoDe(nome))).map(porExtenso);

/** Two letters may begin any name: they have to be the whole word. */
export const ehOuComeca = (palavra: string, dita: string): boolean =>
  palavra === dita || (dita.length >= 3 && palavra.startsWith(dita));

const temTodas = (palavras: readonly string[], ditas: readonly string[]): boolean =>
  ditas.length > 0 && ditas.every((dita) => palavras.some((palavra) => ehOuComeca(palavra, dita)));

const LIGAM = /^(?:d[aeo]s?|[ao]s?|e)$/;
const semLigar = (palavras: readonly string[]): string[] => palavras.filter((uma) => !LIGAM.test(uma));

/**
 * All who may be meant: whoever has exactly that name, or else everybody whose name holds each word of it, or else those
 * whose whole name is among the words: "a Rosângela da yoga", "a transportadora Veloz acumulou".
 */
export function clientesPeloNome<T extends ComNome>(nome: string, clientes: readonly T[]): T[] {
  const ditas = palavrasDe(simplificar(nome)).map(porExtenso);
  const doCliente = clientes.map((cliente) => ({ cliente, palavras: palavrasDoNome(cliente) }));
  const serve: readonly ((palavras: readonly string[]) => boolean)[] = [
    (palavras) => palavras.join(' ') === ditas.join(' '),
    (palavras) => temTodas(palavras, ditas),
    (palavras) => temTodas(palavras, semLigar(ditas)),
    (palavras) => palavras.length > 1 && semLigar(palavras).every((uma) => ditas.includes(uma)),
  ];
  for (const um of ditas.length > 0 ? serve : []) {
    const achados = doCliente.filter(({ palavras }) => um(palavras));
    if (achados.length > 0) return achados.map(({ cliente }) => cliente);
  }
  return [];
}

/** "5" is the number on the card, "MESA 05" or "TMP-005-7312"; any other term is in the name. */
export function comandasPeloTermo<T extends ComNome & { codigo_cartao?: unknown }>(
  termo: string,
  comandas: readonly T[],
): T[] {
  if (!/^\d+$/.test(termo))
    return comandas.filter((comanda) => temTodas(palavrasDoNome(comanda), palavrasDe(termo).map(porExtenso)));
  return comandas.filter(({ codigo_cartao }) => {
    const [numero] = /\d+/.exec(textoDe(codigo_cartao)) ?? [];
    return numero !== undefined && Number(numero) === Number(termo);
  });
}
