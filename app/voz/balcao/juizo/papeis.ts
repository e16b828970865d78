import {
  conta,
  type Frase,
  LIGAM,
  type Medidas,
  mesmo,
  numerosDitos,
  palavrasDoNome,
  parecem,
} from '../../../lingua/desfechos/medidas.ts';
import { ADICIONAL } from '../coisas/adicionais.ts';
import type { NoBalcao } from '../decidir.ts';
import { comecoDe } from '../naVenda/apontadas.ts';
import type { mudancas } from '../naVenda/mudancas.ts';

const LIGA = /^(?:artigo|preposicao|numero)$/;

type Mudanca = ReturnType<typeof mudancas>[number];

function papelDe({ nome, muda, fica, tinha }: Mudanca): string {
  if (muda > 0 && ADICIONAL.test(nome)) return 'adicional';
  if (muda < 0) return fica === 0 ? 'sai' : 'menos';
  return tinha > 0 ? 'mais' : 'entra';
}

/** How much of a line of several goes. */
function parteQueSai({ muda, fica, tinha }: Mudanca): string {
  if (fica === 0) return 'toda';
  if (muda === -1) return 'uma';
  return mesmo(fica * 2, tinha) ? 'metade' : 'parte';
}

/** "Outra rodada", of three beers, are three more. */
const quantoAMais = ({ muda, tinha }: Mudanca): string[] => {
  if (tinha < 2 || muda <= 0) return [];
  return mesmo(muda, tinha) ? ['outro tanto'] : muda === 1 ? ['mais um'] : [];
};

const deVarias = ({ tinha, muda }: Mudanca): boolean => tinha > 1 && muda < 0;

const QUER = /^(?:quer|queria|quis|prefer(?:e|ia|iu)|pediu|desistiu)$/;

/** "Uma delas", "a do pai", "o Beto quer": one of those who buy, or one of what they buy. */
const falaDeUm = ({ normais, classes }: Frase): boolean =>
  normais.some((uma, i) => {
    const [seguinte = '', outra = ''] = [normais[i + 1], classes[i + 2]];
    if (/^uma?$/.test(uma)) return /^(?:d(?:ess|el|est)[ea]s|d[oa]s)$/.test(seguinte);
    if (/^[oa]$/.test(uma))
      return /^del[ea]$/.test(seguinte) || (/^d[oa]$/.test(seguinte) && /^(?:gente|nome)$/.test(outra));
    return QUER.test(uma);
  });

const CORRIGE = /^(?:nao|digo|alias|melhor|ou|opa|perdao|desculpa|pera|dizer)$/;

/** What a number that was said tells of a change, if anything. */
function papelDoNumero(valor: number, mudam: readonly Mudanca[]): string {
  const diz = (quanto: number) => mesmo(valor, quanto) || (valor >= 10 && mesmo(valor, quanto * 1000));
  const papeis = [
    mudam.some(({ muda }) => diz(Math.abs(muda))) ? 'muda' : '',
    mudam.some(({ tinha, fica }) => tinha > 0 && fica > 0 && diz(fica)) ? 'fica' : '',
    mudam.some(({ tinha }) => tinha > 0 && diz(tinha)) ? 'tinha' : '',
  ];
  return papeis.filter(Boolean).join('+') || 'nada';
}

/**
 * What part each name and number of a sentence has in an outcome, with the words beside it. "Com a extensão não precisa do
 * benjamim" takes out what stands behind "precisa do", "um novelo já dá" tells how many stay, and "a do pai" is one of three.
 */
export function papeisDeMudancas(
  mudam: readonly Mudanca[],
  frase: Frase,
  { linhas }: Pick<NoBalcao, 'linhas'>,
): { medidas: Medidas; tracos: string[] } {
  const { normais, classes } = frase;
  const numeros = [...numerosDitos(normais)].map(([de, { valor, ate }]) => ({
    ...{ de, ate, papel: papelDoNumero(valor, mudam) },
  }));
  const falada = (palavra: string) => normais.some((dita) => parecem(palavra, dita));
  /** It was called what it is, or something like it stands in the sale. */
  const temParente = (uma: Mudanca) =>
    falada(comecoDe(uma)) || linhas.some((linha) => comecoDe(linha) === comecoDe(uma));
  const inteiras = conta(mudam, (uma) => deVarias(uma) && uma.fica === 0);
  const umaDeVarias = conta(mudam, (uma) => deVarias(uma) && uma.fica > 0 && uma.muda === -1);
  const corrigidos = numeros.filter(({ de }) => CORRIGE.test(normais[de - 1] ?? ''));
  const medidas = {
    ...{ inteiras, umaDeVarias },
    umDeVarios: falaDeUm(frase) ? Math.sign(umaDeVarias - inteiras) : 0,
    resto: Number(normais.includes('resto')),
    // "Cinco, não, seis": the last number counts.
    ultimoNumeroFora: Number(numeros.at(-1)?.papel === 'nada'),
    corrigidoFora: conta(corrigidos, ({ papel }) => papel === 'nada'),
    corrigidoDito: conta(corrigidos, ({ papel }) => papel !== 'nada'),
    // "É a de cinquenta", of a teddy bear, is no package of balloons.
    semParente: conta(mudam, (uma) => uma.tinha === 0 && !temParente(uma)),
    saemFaladas: conta(mudam, (uma) => uma.muda < 0 && falada(comecoDe(uma))),
  };
  if (mudam.length === 0) return { medidas, tracos: [] };
  const envolvidas = [
    ...mudam.map((uma) => ({ papel: papelDe(uma), palavras: palavrasDoNome(uma.nome) })),
    ...linhas
      .filter(({ id }) => mudam.every((uma) => uma.id !== id))
      .map(({ nome }) => ({ papel: 'intacta', palavras: palavrasDoNome(nome) })),
  ];
  const aoRedor = (papel: string, de: number, ate: number) => [
    `${papel} < ${normais[de - 1] ?? '^'}`,
    `${papel} < ${normais[de - 2] ?? '^'} ${normais[de - 1] ?? '^'}`,
    `${papel} > ${normais[ate] ?? '$'}`,
    `${papel} <c ${classes[de - 2] ?? '^'} ${classes[de - 1] ?? '^'}`,
    `${papel} >c ${classes[ate] ?? '$'} ${classes[ate + 1] ?? '$'}`,
    `${papel} >> ${normais[ate] ?? '$'} ${normais[ate + 1] ?? '$'}`,
    `${papel} << ${normais.findLast((_, i) => i < de && !LIGA.test(classes[i] ?? '')) ?? '^'}`,
  ];
  const dosNomes = normais.flatMap((dita, i) => {
    // "Com" is no "combo".
    if (LIGAM.test(classes[i] ?? '')) return [];
    const chamadas = envolvidas.filter(({ palavras }) => palavras.some((uma) => parecem(uma, dita)));
    const [unica, outra] = chamadas;
    return unica && !outra ? aoRedor(unica.papel, i, i + 1) : [];
  });
  const partes = new Set([
    ...mudam.filter(deVarias).map(parteQueSai),
    ...mudam.flatMap(quantoAMais),
    ...envolvidas.flatMap(({ papel }) => (papel === 'adicional' ? papel : [])),
  ]);
  return {
    medidas,
    tracos: [
      ...dosNomes,
      ...numeros.flatMap(({ de, ate, papel }) => aoRedor(`n ${papel}`, de, ate)),
      ...[...partes].flatMap((parte) =>
        normais.flatMap((uma, i) => [
          `${parte}: ${uma}`,
          `${parte}: ${uma} ${normais[i + 1] ?? '$'}`,
          `${parte}: ${classes[i]} ${classes[i + 1] ?? '$'}`,
        ]),
      ),
    ],
  };
}
