import { semAcentos } from '../../lingua/frases.ts';
import type { Coisa } from '../../lingua/leitura.ts';
import { classeDe } from '../../lingua/marcador/classes.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { contagem, type Mesa, type Pedida, por } from './mesa.ts';
import { pecasEm } from './quantas.ts';

/** Orders that only somebody of the shop can take: what they hold or cost stands in no register. */

export const soPessoaSabe = (mesa: Mesa, coisa: Coisa): boolean =>
  querMeias(mesa, coisa) || querOsSortidos(mesa, coisa) || querRemedio(mesa, coisa);

/** "Faz meia atum, meia marguerita?" */
export function perguntaAPessoas(mesa: Mesa, coisa: Coisa): boolean {
  const { pedidas } = mesa;
  const antes = pedidas.length;
  const dePessoas = soPessoaSabe(mesa, coisa) && pedidas.at(-1)?.combinar === true;
  if (!dePessoas) pedidas.length = antes;
  return dePessoas;
}

const MEIA = /\b(?:mei[ao]|metade) .+ (?:mei[ao]|metade) |\b(?:dois|tres|2|3) sabores\b/;

/** "Meia calabresa, meia portuguesa": what that costs only the shop knows, unless it sells just that. */
function querMeias(mesa: Mesa, coisa: Coisa): boolean {
  if (!MEIA.test(coisa.termo)) return false;
  const aMeias = vendidaAMeias(mesa, coisa.termo);
  por(mesa, coisa, aMeias ? { ...aMeias, jeitos: [coisa.dita, ...coisa.jeitos] } : { combinar: true });
  return true;
}

const SE_VENDE_COMO = ['meio a meio', '2 sabores'];

const tamanhosEm = (nome: string): readonly string[] =>
  nome.split(' ').filter((palavra) => classeDe(palavra) === 'tamanho');

/** "Uma grande meia calabresa…" is the "Grande 2 Sabores", and no small one is. */
function vendidaAMeias({ procurar }: Mesa, termo: string): Partial<Pedida> | null {
  const ditos = tamanhosEm(termo);
  const deOutro = ({ nome }: BotCatalogItem) => {
    const dele = tamanhosEm(semAcentos(nome));
    return ditos.length > 0 && dele.length > 0 && !dele.some((um) => ditos.includes(um));
  };
  for (const nome of SE_VENDE_COMO) {
    const achado = procurar(nome);
    const achados = achado.achados.filter((um) => !deOutro(um));
    if (achado.como === 'certo' && achados.length > 0) return { ...achado, achados };
  }
  return null;
}

/** "Faz meia atum, meia calabresa?", where that is sold. */
export function comoSeVende(mesa: Mesa, coisa: Coisa): Coisa {
  const { achados = [] } = (MEIA.test(coisa.termo) && vendidaAMeias(mesa, coisa.termo)) || {};
  const [um, outro] = achados;
  if (!um) return coisa;
  const termo = outro ? (SE_VENDE_COMO.find((nome) => mesa.procurar(nome).como === 'certo') ?? '') : um.nome;
  return { ...coisa, termo: semAcentos(termo) };
}

/** "Meia calabresa e meia atum", read as two things, is one, unless the shop sells socks. */
export function comAOutraMetade(mesa: Mesa, coisas: readonly Coisa[]): readonly Coisa[] {
  const juntas: Coisa[] = [];
  for (const coisa of coisas) {
    const antes = juntas.at(-1);
    const outra = comAMetade(coisa);
    // "30 esfihas, metade carne e metade queijo" counts them.
    const umaSo = (antes?.quantia?.valor ?? 1) === 1 || !outra.termo.startsWith('metade');
    const ehMetade = /^(?:meia|metade) \w/.test(outra.termo) && umaSo;
    if (
      antes &&
      ehMetade &&
      /\b(?:meia|metade) \w/.test(antes.termo) &&
      mesa.procurar('meia').como === 'nada'
    )
      juntas[juntas.length - 1] = {
        ...antes,
        dita: `${antes.dita} ${outra.dita}`,
        termo: `${antes.termo} ${outra.termo}`,
        jeitos: [...antes.jeitos, ...coisa.jeitos],
      };
    else juntas.push(coisa);
  }
  return juntas;
}

/** "Meia", read as how much of it she wants. */
const comAMetade = ({ conta, dita, termo, quantia }: Coisa): Pick<Coisa, 'dita' | 'termo'> =>
  termo && quantia?.valor === 0.5 && quantia.medida === 'unidades'
    ? { dita: `${conta} ${dita}`, termo: `${semAcentos(conta)} ${termo}` }
    : { dita, termo };

const SORTIDOS = / (?:sortid|variad|misturad)[oa]s?\b/;

/** "10 espetos sortidos": the shop chooses. */
function querOsSortidos(mesa: Mesa, coisa: Coisa): boolean {
  // Some are read as what they are called, and some as how she wants them.
  const termo = [coisa.termo, ...coisa.jeitos.map(semAcentos)].join(' ');
  if (!coisa.termo || !SORTIDOS.test(termo)) return false;
  const { como, achados } = mesa.procurar(coisa.termo.replace(SORTIDOS, ''));
  const inteiros = mesa.procurar(termo).achados;
  const vendeSortidos = [...achados, ...inteiros].some(({ nome }) => SORTIDOS.test(semAcentos(nome)));
  if (como !== 'certo' || achados.length < 2 || vendeSortidos) return false;
  por(mesa, coisa, { combinar: true });
  return true;
}

/** "Remédio pra dor de cabeça": what helps is not for a robot to say. */
function querRemedio(mesa: Mesa, coisa: Coisa): boolean {
  if (!/^remedios? (?:pra|para|pro|de|do|que|bom) /.test(coisa.termo)) return false;
  // "Remédio de verme", of a shop for animals.
  const { achados } = mesa.procurar(coisa.termo);
  if (achados.length > 0 && achados.every(({ nome }) => DE_BICHO.test(semAcentos(nome)))) return false;
  por(mesa, coisa, { combinar: true });
  return true;
}

const DE_BICHO =
  /\b(?:ca(?:o|es)|cachorros?|gatos?|pets?|bovinos?|equinos?|aves|vermifugos?|antipulgas?|carrapat\w+)\b/;

const CAIXA = /^(?:caixa|caixinha|fardo|fardinho|pack|engradado)s? (?:de |com )?/;

/** "Clipes 100 Unidades" are more than one. */
const vemVarios = (um: BotCatalogItem): boolean => pecasEm(um) > 1;

/** "Caixa de skol com 12", where only single ones are sold: twelve, if she says so. */
export function daCaixa({ procurar }: Mesa, { termo, quantia }: Coisa): Partial<Pedida> | null {
  if (!CAIXA.test(termo)) return null;
  const dentro = termo.replace(CAIXA, '');
  const [, antes, comeco, depois, nome] =
    /^(?:(\d+) (?:de )?(.+)|(.+?) (?:com|de) (\d+))$/.exec(dentro) ?? [];
  const unidades = Number(antes ?? nome ?? 0);
  const achado = procurar(comeco ?? depois ?? dentro);
  if (achado.como !== 'certo') return null;
  // "Caixa de clipes", of clips that come by the hundred, is hardly more than one of those. How many there are in any
  // other only the shop knows.
  const emCaixas = achado.achados.filter(vemVarios);
  if (unidades === 0)
    return emCaixas.length > 0 ? { ...achado, como: 'palpite', achados: emCaixas } : { combinar: true };
  return { ...achado, como: 'palpite', quantia: contagem(unidades * (quantia?.valor ?? 1)) };
}
