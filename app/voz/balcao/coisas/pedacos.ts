import type { Coisa } from '../../../lingua/leitura.ts';
import { lerQuantia, type Quantia } from '../../../lingua/quantia.ts';
import { comAOutra } from '../../../produtos/lerPedido/atos.ts';
import type { Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import { semMigalhas } from '../../unidades.ts';
import { comAlgarismos } from './algarismos.ts';
import { dizONumero } from './contas.ts';
import { comONomeDito, osDeCadaNumero } from './nomeDito.ts';
import { SO_EMBALAGEM } from './termo.ts';

/** One thing, read as several: what belongs together, in the words of an act. */
export function semPedacos(
  coisas: readonly Coisa[],
  normal: string,
  procurar: Procura<BotCatalogItem>,
): Coisa[] {
  const lidas: Coisa[] = [];
  const inteiras = coisas
    .map(comAOutra)
    .flatMap((uma) => osDeCadaNumero(uma, normal, coisas))
    .map((uma) => comONomeDito(uma, normal, procurar, coisas));
  for (const coisa of inteiras) {
    const ultima = lidas.at(-1);
    const junta = ultima && (emVezDe(ultima, coisa, normal) ?? juntar(ultima, coisa, procurar));
    if (junta) lidas.splice(-1, 1, junta);
    else lidas.push(coisa);
  }
  return lidas;
}

/** "Um quilo não, meio". */
function emVezDe(ultima: Coisa, { termo, quantia }: Coisa, normal: string): Coisa | null {
  if (termo !== '' || !quantia || !ultima.quantia || !normal.includes(`${ultima.conta} nao `)) return null;
  const medida = quantia.medida === 'unidades' ? ultima.quantia.medida : quantia.medida;
  return { ...ultima, quantia: { ...quantia, medida } };
}

/** Null where they are two things. */
function juntar(ultima: Coisa, coisa: Coisa, procurar: Procura<BotCatalogItem>): Coisa | null {
  const { termo, quantia, so, mais, outra } = coisa;
  const [, naBalanca] = /^(?:balanca|peso) (?:deu )?(.+)$/.exec(termo) ?? [];
  const pesou = naBalanca ? lerQuantia(naBalanca.split(' ')) : null;
  // "Três postas, na balança oitocentos e vinte".
  if (pesou) {
    const valor = pesou.medida === 'quilos' ? pesou.valor : pesou.valor / 1000;
    return { ...ultima, quantia: { ...pesou, valor, medida: 'quilos' } };
  }
  if (!quantia) return null;
  // "Silicone, dois tubos".
  if (!ultima.quantia && SO_EMBALAGEM.test(termo) && procurar(termo).como !== 'certo')
    return { ...ultima, quantia };
  // "Um quilo, trezentos e cinquenta de costela".
  const todo = ultima.termo === '' && ultima.quantia ? comOResto(ultima.quantia, quantia) : null;
  if (termo !== '') return todo ? { ...coisa, quantia: todo } : null;
  // "Peça de dois quilos, trezentos e vinte".
  if (/ quilos?$/.test(ultima.termo) && quantia.valor >= 50)
    return { ...ultima, termo: `${ultima.termo} ${coisa.conta}` };
  // "Uma rosa, só uma".
  if (so) return { ...ultima, quantia };
  const inteira = ultima.quantia && comOResto(ultima.quantia, quantia);
  if (inteira) return { ...ultima, quantia: inteira };
  // "Meia dúzia de lixa de ferro cem".
  const nome = comAlgarismos(`${ultima.termo} ${quantia.valor}`);
  const { como, achados } = procurar(nome);
  const chamaSe = como === 'certo' && achados.every((um) => dizONumero(um, quantia.valor));
  return ultima.termo !== '' && ultima.quantia && !mais && !outra && chamaSe
    ? { ...ultima, termo: nome }
    : null;
}

/** "Um quilo, trezentos e quarenta", "dois metros e cinquenta centímetros", "um quilo e meio"; null where it is no rest. */
function comOResto(antes: Quantia, { medida, valor }: Quantia): Quantia | null {
  if (antes.medida === 'unidades') return null;
  const gramas = medida === 'unidades' && valor >= 50 && valor < 1000 && Number.isInteger(antes.valor);
  if (!gramas && (valor >= 1 || (medida !== 'unidades' && medida !== antes.medida))) return null;
  return { ...antes, valor: semMigalhas(antes.valor + (gramas ? valor / 1000 : valor)) };
}
