import { semAcentos } from '../../lingua/frases.ts';
import type { Coisa } from '../../lingua/leitura.ts';
import { CONTAGEM, lerQuantia } from '../../lingua/quantia.ts';
import { chamaSeAssim } from '../procura/nome.ts';
import { dizTudo } from './assunto.ts';
import { contagem, type Mesa } from './mesa.ts';
import { porQuilo } from './quantas.ts';
import { ehSoVazio } from './vasilhame.ts';

/** A thing whose name holds how many or how much of it she wants: "racao filhote 2 unidades", "litro de leite". */
export const lerContada = (mesa: Mesa, coisa: Coisa): Coisa =>
  emCentos(
    mesa,
    comNumeroAtras(
      mesa,
      comPesoAtras(mesa, comMedida(mesa, deCadaTipo(comMeio(mesa, semPacote(mesa, semDono(coisa)))))),
    ),
  );

/** "200 coxinhas", of those that are also sold one by one, are two hundreds. */
function emCentos({ procurar }: Mesa, coisa: Coisa): Coisa {
  const { termo, quantia } = coisa;
  const centos = quantia?.contada && quantia.medida === 'unidades' ? quantia.valor / 100 : 0;
  if (!termo || centos < 1 || !Number.isInteger(centos) || /\b(?:cento|milheiro)\b/.test(termo)) return coisa;
  const { como, achados, sobrou } = procurar(`cento de ${termo}`);
  const vendeAssim =
    achados.length > 0 && achados.every(({ nome }) => /^cento\b/i.test(nome) && dizTudo(nome, termo));
  return como === 'certo' && !sobrou && vendeAssim ? { ...coisa, termo: `cento de ${termo}` } : coisa;
}

/** "A ração dela de 3 quilos", "um desse de 20": whose it is, no register tells. */
const semDono = (coisa: Coisa): Coisa => ({
  ...coisa,
  termo: coisa.termo
    .replace(/^tal d[eoa] (?=.)/, '')
    .replace(/ d[ao]s? (?=de )/, ' ')
    .replace(/(?:^| )d(?:el[ea]s?|aquel[ea]s?|ess[ea]s?)\b(?= |$)/, ''),
});

const VEM_EM =
  /^(?:(?:pacot|saquinh|caixinh|garraf|garrafinh|lat|latinh|bald|frasc|vidr|potinh|pot|bandej|barr|rol|sac|unidad)[aeo]s?|gal(?:ao|oes)|garraf(?:ao|oes)|botij(?:ao|oes)|bujao) (d[aeo]s? (.+))$/;

/**
 * "Lata de tinta branca", "galões de água de 20 litros", "2 pacotes da AA": what the shop calls by its name alone, in
 * whatever it comes.
 */
export function semPacote({ procurar }: Mesa, coisa: Coisa): Coisa {
  // "2 galões de 20": what everybody has brought in them.
  const [, deQuanto] =
    /^(?:gala?o(?:es)?|galoes|garrafao|garrafoes|bombonas?)((?: d[eoa])? (?:20|10)\b.*)$/.exec(coisa.termo) ??
    [];
  const chamado = deQuanto ? procurar(coisa.termo) : null;
  const cheio = chamado && (chamado.como !== 'certo' || ehSoVazio(coisa.termo, chamado));
  const agua = cheio ? procurar(`agua${deQuanto}`) : null;
  if (agua?.como === 'certo' && !agua.sobrou) return { ...coisa, termo: `agua${deQuanto}` };
  const [, deQue, dentro = ''] = VEM_EM.exec(coisa.termo) ?? [];
  const todo = deQue ? procurar(coisa.termo).como : 'certo';
  if (!deQue || todo === 'certo') return coisa;
  const { como, achados, sobrou } = procurar(dentro);
  if (como === 'certo' && !sobrou && chamaSeAssim(dentro, { achados })) return { ...coisa, termo: dentro };
  return todo === 'nada' ? { ...coisa, termo: deQue } : coisa;
}

/** Whether the shop sells it by that very word: "meio frango", "cento de coxinha". */
function vendeAssim({ procurar }: Mesa, termo: string, palavra: string): boolean {
  const { como, achados } = procurar(termo);
  const raiz = palavra.replace(/[oa]s?$/, '');
  return (
    como === 'certo' &&
    achados.every(({ nome }) =>
      semAcentos(nome)
        .split(/\W+/)
        .some((uma) => uma.replace(/[oa]s?$/, '') === raiz),
    )
  );
}

/** "Meio frango", "meia porção de fritas" and "metade da melancia", where the shop sells just that. */
export function comMeio(mesa: Mesa, coisa: Coisa): Coisa {
  const conta = semAcentos(coisa.conta).replace(/^(?:1|uma?|[oa]) /, '');
  const metade = coisa.quantia?.metade === true && !coisa.quantia.deCada;
  if (coisa.termo === '' || (!metade && !/^mei[ao]$/.test(conta))) return coisa;
  const ditas = metade ? [`${coisa.termo} metade`, `meia ${coisa.termo}`, `meio ${coisa.termo}`] : [];
  const termo = [...ditas, `${conta} ${coisa.termo}`].find((dita) =>
    vendeAssim(mesa, dita, /\b(?:metade|mei[ao])\b/.exec(dita)?.[0] ?? ''),
  );
  return termo
    ? { ...coisa, dita: `${conta || 'metade'} ${coisa.dita}`, termo, quantia: null, conta: '', so: false }
    : coisa;
}

/** "2 de cada sabor" counts, and names nothing. */
const deCadaTipo = (coisa: Coisa): Coisa =>
  /^(?:de )?cada(?: (?:sabor|tipo|cor|tamanho|um|uma))?$/.test(coisa.termo) ||
  (coisa.quantia?.deCada && /^(?:sabor|tipo|cor|tamanho|modelo|marca)$/.test(coisa.termo))
    ? { ...coisa, termo: '', quantia: { ...(coisa.quantia ?? CONTAGEM), deCada: true } }
    : coisa;

/** "Laranja 3 quilos", of what is weighed, and "álcool 3 litros", of bottles of one; "arroz 5 quilos" is a bag. */
export function comPesoAtras({ procurar }: Mesa, coisa: Coisa): Coisa {
  const [, termo = '', quanto = '', unidade = ''] =
    /^(.+?) (\w+(?:[.,]\d+)?) ?(kgs?|[kq]u?ilos?|litros?)$/.exec(coisa.termo) ?? [];
  // "Batata doce kg" is no kilo of any other.
  const quantia = coisa.quantia || !lerQuantia([quanto]) ? null : lerQuantia([quanto, unidade]);
  if (quantia?.medida !== 'quilos' && quantia?.medida !== 'litros') return coisa;
  const { como, achados } = procurar(termo);
  const soma = achados.every(porQuilo) || procurar(coisa.termo).como === 'nada';
  return como === 'certo' && soma ? { ...coisa, termo, quantia } : coisa;
}

/** "Cartão de memória 64" is one of 64 GB, and "skol 12" are twelve. */
function comNumeroAtras({ procurar }: Mesa, coisa: Coisa): Coisa {
  const { quantia, conta, termo, dita } = coisa;
  const { valor, medida, duzias } = quantia ?? CONTAGEM;
  if (conta !== '' || medida !== 'unidades' || duzias > 0 || termo === '') return coisa;
  const { como, achados } = procurar(`${termo} ${valor}`);
  // "Bucha 8" is one of 8 mm, and "coca 2" are two of them.
  const unidade = valor < MUITAS ? ' ?[cm]m\\b' : '(?: ?[ac-tv-z]\\w*| \\d|$)';
  const medeIsso = new RegExp(`(?:^|[^\\d/,.])${valor}${unidade}`, 'i');
  const dizem = achados.every(({ nome }) => medeIsso.test(nome));
  return como === 'certo' && achados.length > 0 && dizem
    ? { ...coisa, termo: `${termo} ${valor}`, dita: `${dita} ${valor}`, quantia: null }
    : coisa;
}

const MUITAS = 10;

/** What a thing comes as is no wish. */
const FORMA =
  /^em (?:barra|p[oó]|pedra|gel|pasta|spray|gotas|c[aá]psulas?|comprimidos?|lata|garrafa|caixa)$/i;

/** "1 litro de leite" and "um quilo de tomate" say how much, whoever else counts them as a thing. */
function comMedida(mesa: Mesa, coisa: Coisa): Coisa {
  // "Ração filhote 3kg 2 unidades", "sabão", and then "em barra".
  const [, nome, quantas] =
    /^(.+) (\d{1,2}) (?:un|und|unid|unidades?|pacotes?|pcts?|caixas?|sacos?)$/.exec(coisa.termo) ?? [];
  if (nome && quantas && !coisa.quantia) return { ...coisa, termo: nome, quantia: contagem(Number(quantas)) };
  const forma = coisa.jeitos.find((jeito) => FORMA.test(jeito));
  if (forma) {
    const jeitos = coisa.jeitos.filter((jeito) => jeito !== forma);
    return { ...coisa, dita: `${coisa.dita} ${forma}`, termo: `${coisa.termo} ${semAcentos(forma)}`, jeitos };
  }
  const [, muitas = '', deQue] = /^((?:cent|milheir|d[uú]zi)[oa]s?) d[eoa] (.+)$/.exec(coisa.termo) ?? [];
  if (deQue && !vendeAssim(mesa, coisa.termo, muitas))
    return { ...coisa, termo: deQue, quantia: lerQuantia([String(coisa.quantia?.valor ?? 1), muitas]) };
  const [, quanto = '', unidade = '', termo] =
    /^(\d+(?:[.,]\d+)? ?)?(kg|[kq]u?ilos?|quilinho|litros?|litrinho|gramas?|g|l|metros?) d[eoa] (.+)$/.exec(
      coisa.termo,
    ) ?? [];
  // "Uma G de carne" is a size.
  if (!termo || (/^[gl]$/.test(unidade) && !quanto)) return coisa;
  const { quantia } = coisa;
  if (quantia && quantia.medida !== 'unidades') return { ...coisa, termo };
  // "2 galões de 5 litros de desinfetante" are two.
  if (quanto && quantia?.contada && quantia.valor > 1)
    return { ...coisa, termo: `${termo} de ${quanto.trim()} ${unidade}` };
  const medida = lerQuantia([quanto.trim() || String(quantia?.valor ?? 1), unidade.replace('inho', 'o')]);
  return { ...coisa, termo, quantia: medida };
}
