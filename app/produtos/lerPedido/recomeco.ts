import type { Ato } from '../../lingua/leitura.ts';
import { lerNome } from '../procura/nome.ts';
import { noSingular } from '../procura/plural.ts';
import { MEIA_CERTEZA, type Mesa, type Pedida } from './mesa.ts';

const TIRAM: ReadonlySet<string> = new Set(['tira', 'corrige', 'nao', 'limpa']);
const FALAM: ReadonlySet<string> = new Set(['conversa', 'fala']);

/**
 * "Quatro leites e um pão… não, pão eu faço. Quatro leites e uma farinha": behind a word about one thing she says her
 * order over again. What she counts once more is no second time of it, and the other thing she hardly wants.
 */
export function recomecar({ pedidas }: Mesa, antes: number, entre: readonly Ato[]): void {
  const [primeira] = pedidas.slice(antes);
  if (!primeira?.quantia?.contada || primeira.mais || primeira.outra) return;
  const ditas = pedidas.slice(0, antes);
  const largadas = ditas.filter((uma) => entre.some((ato) => FALAM.has(ato.ato) && cita(ato, uma)));
  if (largadas.length === 0 && !entre.some(({ ato }) => TIRAM.has(ato))) return;
  const deNovo = ditas.filter((uma) => !largadas.includes(uma) && igual(uma, primeira));
  if (deNovo.length === 0) return;
  for (const nova of pedidas.slice(antes)) {
    const ja = ditas.find((uma) => igual(uma, nova));
    if (!ja || nova.mais) continue;
    nova.certeza = Math.max(nova.certeza, ja.certeza);
    pedidas.splice(pedidas.indexOf(ja), 1);
  }
  for (const uma of largadas) uma.certeza = Math.min(uma.certeza, MEIA_CERTEZA / 2);
}

const igual = (uma: Pedida, outra: Pedida): boolean =>
  uma.achados.length > 0 &&
  uma.achados.length === outra.achados.length &&
  uma.achados.every((um) => outra.achados.includes(um)) &&
  (uma.quantia?.valor ?? 1) === (outra.quantia?.valor ?? 1) &&
  uma.jeitos.join() === outra.jeitos.join() &&
  // "Dois pra mim… e dois pro meu irmão".
  uma.atras === outra.atras;

function cita({ normal }: Ato, { termo }: Pedida): boolean {
  const nome = lerNome(termo).find(({ tipo }) => tipo === 'nome')?.palavra;
  return nome !== undefined && normal.split(' ').map(noSingular).includes(noSingular(nome));
}
