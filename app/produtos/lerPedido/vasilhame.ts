import { semAcentos } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import { lerNome } from '../procura/nome.ts';
import type { BotCatalogItem } from '../tipos.ts';
import type { Mesa } from './mesa.ts';

/**
 * What water and gas are brought in, and who has none buys too: "com o vasilhame", "completo com o casco"; gas that is wanted
 * "completo" comes with its bottle.
 */
const COM_VASILHAME =
  /^(?:complet[oa]|(?:complet[oa] )?(?:com|e) (?:[oa] |uma? )?(?:vasilhame|casco|garrafao|galao|botijao)(?: vazio)?)$/;
const SO_O_VASILHAME = /\b(?:vasilhame|vazi[oa]|casco)\b/;

export const querComVasilhame = (jeito: string): boolean => COM_VASILHAME.test(semAcentos(jeito));

const NAO_TEM =
  /\bn(?:ao)? (?:tenho|temos|to com|tem) (?:(?:[oa]|uma?|nenhum|mais|ainda) )*(?:vasilhame|casco|garrafao|galao|botijao)\b/;

/** "Não tenho galão vazio, então preciso de 2 galão também": empty ones. */
export function oVazioQueFalta(atos: readonly Ato[]): readonly Ato[] {
  const faltam = atos.some(({ ato, normal }) => SO_FALAM.has(ato) && NAO_TEM.test(normal));
  return faltam
    ? atos.map((um) => ({
        ...um,
        coisas: um.coisas.map((coisa) =>
          um.ato === 'quer' && /^(?:gal|garraf|botij)(?:ao|oes)$/.test(coisa.termo)
            ? { ...coisa, termo: `${coisa.termo} vazio` }
            : coisa,
        ),
      }))
    : atos;
}

/** "Uma água de 20, mas não tenho o galão": she is asked whether she wants one. */
export function ofereceOVasilhame(mesa: Mesa, atos: readonly Ato[]): void {
  if (!atos.some(({ ato, normal }) => SO_FALAM.has(ato) && NAO_TEM.test(normal))) return;
  const { pedidas, aVenda, carrinho } = mesa;
  const [cheia, outra] = pedidas.filter(({ achados: [um, mais] }) => um && !mais && vasilhameDe(um, aVenda));
  const [qual] = cheia?.achados ?? [];
  const vazia = qual && !outra ? vasilhameDe(qual, aVenda) : undefined;
  const jaTem = pedidas.some(({ achados }) => vazia && achados.includes(vazia));
  if (!cheia || !vazia || jaTem || carrinho.some(({ produto }) => produto === vazia.id)) return;
  const { nome } = vazia;
  const dela = {
    dita: nome.toLowerCase(),
    termo: semAcentos(nome),
    achados: [vazia],
    jeitos: [],
    parteDe: null,
  };
  pedidas.push({ ...cheia, ...dela, como: 'palpite', responde: null });
}

const SO_FALAM: ReadonlySet<string> = new Set(['conversa', 'fala', 'nota', 'nao']);

/** "Galão de 20" is water, and no empty bottle, where nobody calls it so. */
export const ehSoVazio = (termo: string, { achados }: { achados: readonly { nome: string }[] }): boolean =>
  !SO_O_VASILHAME.test(termo) &&
  achados.length > 0 &&
  achados.every(({ nome }) => SO_O_VASILHAME.test(semAcentos(nome)));

/** The empty one that belongs to it; none where several may. */
export function vasilhameDe(
  cheia: { nome: string },
  aVenda: readonly BotCatalogItem[],
): BotCatalogItem | undefined {
  if (SO_O_VASILHAME.test(semAcentos(cheia.nome))) return undefined;
  const dela = new Set(lerNome(cheia.nome).map(({ palavra }) => palavra));
  const comum = ({ nome }: BotCatalogItem) => lerNome(nome).filter(({ palavra }) => dela.has(palavra)).length;
  const vazias = aVenda.filter(
    (um) => um.nome !== cheia.nome && SO_O_VASILHAME.test(semAcentos(um.nome)) && comum(um) > 0,
  );
  const mais = Math.max(...vazias.map(comum));
  const [vazia, outra] = vazias.filter((um) => comum(um) === mais);
  return outra ? undefined : vazia;
}
