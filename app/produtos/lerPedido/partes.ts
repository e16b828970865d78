import { conjunto, semAcentos } from '../../lingua/frases.ts';
import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { COR, chamaSeAssim, ehJogo, especieDe, lerNome } from '../procura/nome.ts';
import { ehRecheada } from '../procura/palavras/especies.ts';
import { noSingular } from '../procura/plural.ts';
import type { Procurado } from '../procura/procura.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { dizTudo } from './assunto.ts';
import { contagem, linhaDeAntes, type Mesa, por, soRepete } from './mesa.ts';
import { quer } from './quer.ts';

/** What one part of a count is: a product of its own, or the same thing wanted in some way. */
interface Parte {
  coisa: Coisa;
  quantas: number;
  /** Null for what is only wanted otherwise than the rest. */
  qual: Procurado<BotCatalogItem> | null;
}

/**
 * "3 cafés: um puro, um com leite, um você escolhe": things that make up what was counted before them. Gives how many
 * of the things it has read; none where they add up to nothing.
 */
export function querEmPartes(mesa: Mesa, [dito, ...seguintes]: readonly Coisa[]): number {
  if (!dito) return 0;
  const todo = doQueSeFala(mesa, dito, seguintes);
  const daLista = todo.abreLista && !todo.quantia ? querDaLista(mesa, todo, seguintes) : 0;
  // "Café da manhã pro escritório: 3 mistos, 3 sucos" orders no coffee.
  const ehOcasiao = todo.abreLista && !todo.quantia && seguintes.length > 1 && seguintes[0]?.quantia;
  if (daLista > 0 || ehOcasiao || ehSoTitulo(mesa, todo, seguintes)) return 1 + daLista;
  const emMetades = querMetades(mesa, todo, seguintes);
  if (emMetades > 0) return emMetades;
  const total = todo.quantia?.contada && !todo.quantia.deCada ? todo.quantia.valor : 0;
  if (total < 2 || seguintes.length < 2 || todo.termo === '' || soRepete(todo.termo)) return 0;
  // "3 canetas azuis, 2 pretas e 1 vermelha" are six, whatever the others add up to.
  const temCor = (termo: string) => termo.split(' ').some((uma) => COR.test(uma));
  if (temCor(todo.termo) && seguintes.slice(0, 2).every(({ termo }) => temCor(termo))) return 0;
  const achado = mesa.procurar(todo.termo);
  if (achado.como !== 'certo') return 0;
  // "2 casquinhas, simples mesmo, uma de ninho e outra de uva": which ones, before the parts are told.
  const [definida, ...depois] = seguintes;
  const qual = definida?.termo ? mesa.procurar.entre(definida.termo, achado.achados) : null;
  const soQual = definida && !definida.quantia && !definida.mais && !definida.oResto && depois[0]?.quantia;
  if (soQual && qual?.como === 'certo' && qual.achados.length < achado.achados.length) {
    const lidas = querEmPartes(mesa, [{ ...todo, termo: `${todo.termo} ${definida.termo}` }, ...depois]);
    if (lidas > 0) return lidas + 1;
  }
  // "5 coxinhas, 2 com catupiry" are of the kind; "3 espetos de carne, 2 de frango, 1 de queijo" are six.
  const nomes = lerNome(todo.termo).filter(({ tipo, palavra }) => tipo === 'nome' && !/^\d/.test(palavra));
  // "2 marmitas médias e uma grande", "6 joelhos de 25 e 4 de 20": the others are none of them.
  const temNumero = (termo: string) => lerNome(termo).some(({ palavra }) => /^(?:\d|#)/.test(palavra));
  const temTamanho =
    lerNome(todo.termo).some(({ tipo }) => tipo === 'tamanho') ||
    (temNumero(todo.termo) && seguintes.slice(0, 2).some(({ termo }) => temNumero(termo)));
  const soAEspecie = nomes.length < 2 && !temTamanho;
  // "3 gelo, 2 carvão e 1 acendedor": charcoal on the shelf "Gelo e carvão" is no ice.
  const especie = especieDe(todo.termo);
  const seChamam = achado.achados.every(({ nome }) => especieDe(nome) === especie);
  const daEspecie = soAEspecie
    ? mesa.procurar
        .daEspecie(todo.termo)
        .filter(({ nome }) => !ehJogo(nome) && (!seChamam || especieDe(nome) === especie))
    : [];
  const entre = [achado.achados, daEspecie];
  const partes: Parte[] = [];
  let faltam = total;
  for (const coisa of seguintes) {
    const quantas = quantasSao(coisa, { total, faltam });
    const parte =
      quantas > 0 && quantas <= faltam
        ? lerParte(mesa, todo.termo, entre, comOQueFalta(coisa, partes))
        : null;
    if (!parte) return 0;
    partes.push({ ...parte, quantas });
    faltam -= quantas;
    if (faltam === 0) break;
  }
  if (faltam > 0 || partes.length < 2) return 0;
  const ditas = new Set(partes.flatMap(({ qual }) => qual?.achados ?? []));
  const restam = achado.achados.filter((um) => !ditas.has(um));
  const iguais = partes.filter(({ qual }) => !qual);
  const { quantia } = todo;
  const so = (valor: number) => (quantia ? { ...quantia, valor } : contagem(valor));
  if (iguais.length > 0) {
    por(mesa, todo, {
      ...achado,
      achados: restam.length > 0 ? restam : achado.achados,
      quantia: so(iguais.reduce((soma, { quantas }) => soma + quantas, 0)),
      jeitos: [...todo.jeitos, ...iguais.map(({ coisa }) => comoQuer(coisa)).filter(Boolean)],
      certeza: 1,
    });
  }
  for (const { coisa, quantas, qual } of partes)
    if (qual)
      por(mesa, coisa, {
        ...qual,
        quantia: so(quantas),
        jeitos: [...todo.jeitos, ...coisa.jeitos],
        certeza: 1,
      });
  return partes.length + 1;
}

/** "8 latas, metade skol metade brahma", "um cento de docinho, metade brigadeiro metade beijinho": what no shop sells by that name. */
function querMetades(mesa: Mesa, todo: Coisa, seguintes: readonly Coisa[]): number {
  const metades = seguintes.slice(0, 2).filter(({ quantia, termo }) => quantia?.metade && termo);
  const [, muitas = '', deQue = todo.termo] = /^(cento|duzia|milheiro)s? d[eoa] (.+)$/.exec(todo.termo) ?? [];
  const total = (todo.quantia?.valor ?? 1) * (lerQuantia([muitas])?.valor ?? 1);
  const generica = ehGenerica(deQue) || lerNome(deQue).every(({ tipo }) => tipo === 'embalagem');
  if (metades.length < 2 || total < 2 || !generica) return 0;
  const inteiras = metades.map((uma) => {
    const naEmbalagem = muitas ? null : mesa.procurar(`${uma.termo} ${deQue}`);
    return naEmbalagem?.como === 'certo' && !naEmbalagem.sobrou ? naEmbalagem : mesa.procurar(uma.termo);
  });
  if (inteiras.some(({ como }) => como !== 'certo')) return 0;
  for (const [i, uma] of metades.entries())
    quer(mesa, {
      ...uma,
      termo: muitas ? uma.termo : `${uma.termo} ${deQue}`,
      quantia: contagem(i === 0 ? Math.ceil(total / 2) : Math.floor(total / 2)),
      conta: '',
    });
  return 3;
}

/** "Quero 2, um com camarão e outro sem", of what has just come in or was shown. */
function doQueSeFala(mesa: Mesa, todo: Coisa, [uma, outra]: readonly Coisa[]): Coisa {
  const contam = todo.termo === '' && todo.quantia?.contada && uma?.quantia && outra?.quantia;
  const soma = (uma?.quantia?.valor ?? 0) + (outra?.quantia?.valor ?? 0);
  if (!contam || todo.quantia?.valor !== soma || mesa.pedidas.length > 0) return todo;
  const termo = especieDe(linhaDeAntes(mesa)?.nome ?? mesa.vistos[0]?.achados[0]?.nome ?? '') ?? '';
  return { ...todo, dita: termo, termo };
}

/** "30 esfihas metade carne, metade queijo", read as one name; one pizza of two kinds is another thing. */
export function comAsMetades(dita: Coisa): readonly Coisa[] {
  const [jeito = '', ...jeitos] = dita.jeitos;
  // "4 zíper 20 cm metade preto metade branco", whose halves were read as a wish.
  const coisa =
    dita.termo && /(?:^| )metade \S+ (?:e )?metade \S+$/.test(semAcentos(jeito))
      ? { ...dita, termo: `${dita.termo} ${semAcentos(jeito)}`, jeitos }
      : dita;
  const { termo, quantia } = coisa;
  if (termo === '') return [coisa];
  // "Metade de cada, carne e queijo".
  const deCada = quantia?.metade && quantia.deCada;
  const [todo = '', ...partes] = deCada
    ? ['', ...termo.split(' e ')]
    : termo.split(/(?:^| )metade (?:d[eoa] )?/);
  const deCadaTipo = todo === '' || ((quantia?.valor ?? 1) > 1 && !/^pizza/.test(todo));
  if (partes.length === 0 || (partes.length > 1 && !deCadaTipo)) return [coisa];
  const metade = lerQuantia(['metade']);
  return [
    ...(todo ? [{ ...coisa, dita: todo, termo: todo }] : []),
    ...partes.map((parte) => ({ ...SEM_NOME, dita: parte, termo: parte, quantia: metade })),
  ];
}

/** "2 abarás, um com camarão e outro sem", read as one wish, where the shop sells both. */
export function comOSem(mesa: Mesa, coisas: readonly Coisa[]): readonly Coisa[] {
  return coisas.flatMap((coisa, i) => {
    const [, com, isso] =
      /^(com (.+)) e (?:outr[oa]|uma?) sem$/.exec(semAcentos(coisa.jeitos[0] ?? '')) ?? [];
    if (!com || coisa.termo) return coisa;
    const deQue = coisas[i - 1]?.termo || linhaDeAntes(mesa)?.nome || mesa.vistos[0]?.dita || '';
    const especie = mesa.procurar.daEspecie(deQue);
    const [um, outro] = [com, `sem ${isso}`].map((termo) => mesa.procurar.entre(termo, especie));
    const vendeOsDois =
      um?.como === 'certo' &&
      outro?.como === 'certo' &&
      !um.achados.some((qual) => outro.achados.includes(qual));
    return vendeOsDois
      ? [com, `sem ${isso}`].map((termo) => ({ ...coisa, dita: termo, termo, jeitos: [] }))
      : coisa;
  });
}

/** "4 eno, 2 limão 2 guaraná", whose parts were read as one name. */
export const comContaNoMeio =
  ({ procurar }: Mesa) =>
  (coisa: Coisa): readonly Coisa[] => {
    const [, antes, conta = '', depois] = /^([a-z ]+) (\d{1,2}) ([a-z ]+)$/.exec(coisa.termo) ?? [];
    // "De 2 litros" is one thing.
    const [primeira, ...resto] = lerNome(coisa.termo);
    const saoDuas =
      primeira?.tipo === 'nome' && resto.length > 1 && resto.every(({ tipo }) => tipo === 'nome');
    if (!antes || !depois || !coisa.quantia || !saoDuas) return [coisa];
    if (procurar(coisa.termo).como !== 'nada') return [coisa];
    const outra = { dita: depois, termo: depois, conta, quantia: contagem(Number(conta)) };
    return [
      { ...coisa, dita: antes, termo: antes, jeitos: [] },
      { ...SEM_NOME, ...outra, jeitos: coisa.jeitos },
    ];
  };

/** What names nothing that a shop sells, and only tells what the following are. */
const GENERICAS = conjunto(
  'lanche salgado salgadinho doce docinho bebida almoco janta refeicao prato comida item coisa produto',
);

export function ehGenerica(termo: string): boolean {
  // "2 lanches smash duplo" are no title of what follows.
  const nomes = lerNome(termo).filter(({ tipo }) => tipo === 'nome');
  const [primeiro] = nomes;
  return nomes.every(
    (um) => GENERICAS.has(noSingular(um.palavra)) || (um.depoisDe !== '' && primeiro?.depoisDe === ''),
  );
}

/** "Potes de sorvete: 2 de flocos, 1 de uva", "4 almoços, 2 frango e 2 tropeiro". */
function ehSoTitulo({ procurar, pedidas, vistos }: Mesa, todo: Coisa, seguintes: readonly Coisa[]): boolean {
  const { termo, quantia, abreLista } = todo;
  const antes = pedidas.at(-1);
  // "Ravióli dois pacotes, molho e parmesão", "dois maços, um alho e uma couve": of what stands before it, or was shown.
  const soConta = lerNome(termo).every(({ tipo }) => tipo !== 'nome');
  if (soConta && (antes ? !antes.quantia : vistos.length > 0)) return false;
  if (termo === '' || seguintes.length === 0) return false;
  if (quantia && ehAPrateleira(procurar, termo, queSomam(seguintes, quantia.valor))) return true;
  if (!ehGenerica(termo) && procurar(termo).como === 'certo') return false;
  if (!quantia) return abreLista;
  const partes = queSomam(seguintes, quantia.valor);
  return (
    (abreLista || ehGenerica(termo)) &&
    partes.length > 1 &&
    partes.every((uma) => procurar(uma.termo).como !== 'nada')
  );
}

/** "2 pizzas, uma portuguesa e uma calabresa", where only the shelf is called so. */
const ehAPrateleira = (procurar: Mesa['procurar'], termo: string, partes: readonly Coisa[]): boolean =>
  partes.length > 1 &&
  !chamaSeAssim(termo, procurar(termo)) &&
  partes.every((parte) => {
    const { como, achados } = procurar(parte.termo);
    return como === 'certo' && achados.some(({ categoria }) => dizTudo(categoria, termo));
  });

/** "De pote: 2 de ninho, 1 de uva": the pots, and no cake that is called so too. */
function querDaLista(mesa: Mesa, { termo }: Coisa, seguintes: readonly Coisa[]): number {
  const { achados } = mesa.procurar(termo);
  const ate = seguintes.findIndex((coisa) => {
    const qual = mesa.procurar.entre(coisa.termo, achados);
    const daLista = coisa.termo !== '' && qual.como === 'certo' && qual.achados.length < achados.length;
    if (daLista) por(mesa, coisa, qual);
    return !daLista;
  });
  return ate < 0 ? seguintes.length : ate;
}

/** The first ones that make up so many; none where no number of them does. */
function queSomam(coisas: readonly Coisa[], total: number): readonly Coisa[] {
  let faltam = total;
  const ultima = coisas.findIndex(({ quantia }) => {
    faltam -= quantia?.valor ?? 1;
    return faltam <= 0;
  });
  return faltam === 0 ? coisas.slice(0, ultima + 1) : [];
}

function quantasSao(
  { quantia, oResto }: Coisa,
  { total, faltam }: { total: number; faltam: number },
): number {
  if (oResto) return faltam;
  if (quantia?.deCada) return 0;
  return quantia?.metade ? total * quantia.valor : (quantia?.valor ?? 1);
}

/** "Uma com catupiry e uma sem". */
function comOQueFalta(coisa: Coisa, partes: readonly Parte[]): Coisa {
  const antes = partes.at(-1)?.coisa;
  const [, com] = /(?:^| )com (.+)$/.exec([antes?.termo, ...(antes?.jeitos ?? [])].join(' ')) ?? [];
  const soSem = coisa.termo === 'sem' || (coisa.termo === '' && (coisa.jeitos[0] ?? coisa.atras) === 'sem');
  return soSem && com ? { ...coisa, dita: '', termo: '', jeitos: [`sem ${com}`] } : coisa;
}

/** Null for something else altogether, which was only said behind it. */
function lerParte(
  { procurar }: Pick<Mesa, 'procurar'>,
  todo: string,
  entre: readonly (readonly BotCatalogItem[])[],
  coisa: Coisa,
): Omit<Parte, 'quantas'> | null {
  // "1 pequena sem feijão, 2 grandes completas": as it comes.
  const [, semDizerComo = ''] = /^(.+) complet[oa]s?$/.exec(coisa.termo) ?? [];
  if (semDizerComo) {
    const [dita = semDizerComo] = coisa.dita.split(/ complet/i);
    const parte = lerParte({ procurar }, todo, entre, { ...coisa, dita, termo: semDizerComo });
    if (parte?.qual) return { ...parte, coisa: { ...coisa, jeitos: ['completa', ...coisa.jeitos] } };
  }
  const { termo, partitivo, com } = coisa;
  const nomeia = termo !== '' && procurar.nomeia(termo);
  const [jeito = coisa.atras, ...jeitos] = nomeia ? [termo, ...coisa.jeitos] : coisa.jeitos;
  const qual = entre
    .map((estes) => ({ ...procurar.entre(semAcentos(jeito), estes), de: estes.length }))
    .find(({ como, achados, de }) => como === 'certo' && achados.length < de);
  if (jeito && qual) return { coisa: nomeia ? coisa : { ...coisa, dita: jeito, jeitos }, qual };
  // "3 papéis crepom, dois vermelhos e um amarelo".
  if (!nomeia || COR.test(termo)) return { coisa, qual: null };
  const depoisDe = lerNome(termo)[0]?.depoisDe;
  const dizDeQue = partitivo || depoisDe === 'de';
  // "2 pastéis, um de camarão", of which there is none: she is told so.
  if (dizDeQue) return ehRecheada(especieDe(todo)) ? { coisa, qual: null } : null;
  return com || depoisDe === 'com' || procurar(termo).como === 'nada' ? { coisa, qual: null } : null;
}

/** "Um puro", for the kitchen. */
const comoQuer = ({ conta, dita, jeitos, atras, com }: Coisa): string => {
  const como = [com && !/^com /i.test(dita) ? `com ${dita}` : dita, ...jeitos, dita ? '' : atras]
    .filter(Boolean)
    .join(', ');
  return como && `${conta || 'outra'} ${como}`;
};
