import { simplificar } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { linhasChamadas, type Mesa } from './mesa.ts';

/** Counts that were read beside a name, and are none of it. */

export const semContaAlheia = (mesa: Mesa, atos: readonly Ato[]): readonly Ato[] =>
  atos.map((ato) => contaOMostrado(mesa, ato)).flatMap((ato, i, todos) => semOPreco(mesa, ato, todos[i + 1]));

/** "Um quilo e meio", whose half was taken for the name of a thing. */
export const comOMeio = (ato: Ato): Ato => ({ ...ato, coisas: ato.coisas.map(contarOMeio) });

function contarOMeio(coisa: Coisa): Coisa {
  const [, meio, termo = ''] = /^(mei[oa])(?: (?:d[eoa] )?(.+))?$/.exec(coisa.termo) ?? [];
  const contadas = simplificar(coisa.conta).split(' ');
  if (!meio || contadas.at(-1) !== 'e') return coisa;
  const dita = termo && coisa.dita.split(' ').slice(-termo.split(' ').length).join(' ');
  return { ...coisa, dita, termo, conta: `${coisa.conta} ${meio}`, quantia: lerQuantia([...contadas, meio]) };
}

/** "2 então, e protetor solar 1", behind the price of a repellent: an "e" parts the first count from the name. */
function contaOMostrado({ vistos }: Mesa, ato: Ato): Ato {
  const [coisa, seguinte, ...resto] = ato.coisas;
  const parte = coisa?.termo && coisa.quantia?.contada && ato.normal.includes(` e ${coisa.termo}`);
  if (ato.ato !== 'quer' || vistos.length !== 1 || !parte) return ato;
  const { conta, quantia, certeza } = coisa;
  const soConta = seguinte?.termo === '' && seguinte.quantia?.contada;
  const dela = soConta ? seguinte : SEM_NOME;
  return {
    ...ato,
    coisas: [
      { ...SEM_NOME, conta, quantia, certeza },
      { ...coisa, conta: dela.conta, quantia: dela.quantia },
      ...(seguinte && !soConta ? [seguinte] : []),
      ...resto,
    ],
  };
}

/** "129 a picanha? Troca por cupim": what a thing of her cart costs is no count of it. */
function semOPreco(mesa: Mesa, ato: Ato, seguinte?: Ato): readonly Ato[] {
  const [cara, ...outras] = ato.coisas;
  const [linha, outra] = cara?.definida && cara.quantia?.contada ? linhasChamadas(mesa, cara.termo) : [];
  if (!cara || !linha || outra || Math.floor(linha.preco) !== cara.quantia?.valor) return [ato];
  const coisa = { ...cara, conta: '', quantia: null };
  const sai = { ...ato, ato: 'tira', normal: cara.termo, coisas: [{ ...coisa, certeza: 1 }] };
  if (outras.length > 0 && TROCA.test(ato.normal)) return [sai, { ...ato, ato: 'entra', coisas: outras }];
  return [seguinte?.ato === 'entra' ? sai : { ...ato, ato: 'pergunta', coisas: [coisa] }];
}

const TROCA = /\b(?:troc|mud|substitu)/;
