import { conta, dizendo, type Frase, type Medidas } from '../../../lingua/desfechos/medidas.ts';
import { semMigalhas } from '../../unidades.ts';
import type { NoBalcao } from '../decidir.ts';
import { mudancas } from '../naVenda/mudancas.ts';
import type { Ordem } from '../ordem.ts';
import type { Pergunta } from '../pergunta.ts';

/**
 * What an outcome does to what the last order changed: takes it back whole, or in part, puts something else in its place,
 * goes on with it, or leaves it alone, and changes what stood there before, or only puts in more, or nothing.
 */
type Como = 'volta' | 'emVez' | 'emParte' | 'segue' | 'deAntes' | 'mais' | 'nada';

interface ComAUltima {
  como: Como;
  /** By product, how many more or fewer there are than before the last order. */
  desdeAntes: ReadonlyMap<string, number>;
}

/** Null where nothing was changed before. */
export function comAUltima({ acoes }: Ordem, balcao: NoBalcao): ComAUltima | null {
  const { mudaram, linhas } = balcao;
  if (mudaram.length === 0) return null;
  const agora = new Map<string, number>();
  for (const { id, muda } of mudancas(acoes, balcao)) agora.set(id, semMigalhas((agora.get(id) ?? 0) + muda));
  const daUltima = mudaram.map(({ id, muda }) => ({ muda, agora: agora.get(id) ?? 0 }));
  const voltam = conta(daUltima, (uma) => uma.agora === -uma.muda);
  const outras = [...agora.keys()].filter((id) => mudaram.every((uma) => uma.id !== id));
  const desdeAntes = new Map(mudaram.map(({ id, muda }) => [id, semMigalhas(muda + (agora.get(id) ?? 0))]));
  const como = (): Como => {
    if (agora.size === 0) return 'nada';
    if (voltam === mudaram.length) return outras.length > 0 ? 'emVez' : 'volta';
    if (outras.some((id) => linhas.some((linha) => linha.id === id))) return 'deAntes';
    if (daUltima.some((uma) => uma.agora * uma.muda < 0)) return 'emParte';
    return daUltima.some((uma) => uma.agora !== 0) ? 'segue' : 'mais';
  };
  return { como: como(), desdeAntes };
}

const NA_VENDA = /^(?:colocar|tirar|trocar)$/;

/** "Deixa" takes back what went, and leaves what came: each word speaks for something else after another order. */
export function daUltima(
  ordem: Ordem,
  pergunta: Pergunta | null,
  { normais, numeros }: Frase,
  balcao: NoBalcao,
): { medidas: Medidas; tracos: string[] } {
  const { mudaram, fez } = balcao;
  const ultima = comAUltima(ordem, balcao);
  const eh = (como: Como) => Number(ultima?.como === como);
  const [entraram, sairam] = [conta(mudaram, ({ muda }) => muda > 0), conta(mudaram, ({ muda }) => muda < 0)];
  // "Dou cinco reais de desconto?", "não, dez".
  const foraDaVenda = [
    ...fez,
    ...(pergunta?.tipo === 'certo' ? pergunta.acoes.map(({ tipo }) => tipo) : []),
  ].filter((tipo) => !NA_VENDA.test(tipo));
  const medidas = {
    ...{ entraram, sairam },
    volta: eh('volta'),
    emVez: eh('emVez'),
    emParte: eh('emParte'),
    segue: eh('segue'),
    deAntes: eh('deAntes'),
    // "Não, três", of two more that came to a line.
    desdeAntesDitos: conta([...(ultima?.desdeAntes.values() ?? [])], (quanto) =>
      dizendo(numeros)(Math.abs(quanto)),
    ),
    cobrouAntes: Number(foraDaVenda.includes('cobrar')),
    fazOMesmo: conta(ordem.acoes, ({ tipo }) => foraDaVenda.includes(tipo)),
  };
  if (!ultima) return { medidas, tracos: [] };
  const antes = sairam === 0 ? 'entrou' : entraram === 0 ? 'saiu' : 'trocou';
  const faz = `${antes} ${ultima.como}`;
  return {
    medidas,
    tracos: [
      faz,
      ...normais.flatMap((uma, i) => [`${faz}: ${uma}`, `${faz}: ${uma} ${normais[i + 1] ?? '$'}`]),
    ],
  };
}
