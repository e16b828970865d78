import type { Ato, Coisa } from '../../lingua/leitura.ts';
import type { PedidoLido } from '../pedidoLido.ts';
import { lerNome } from '../procura/nome.ts';
import { noSingular } from '../procura/plural.ts';
import { lerSuperlativo } from '../procura/superlativo.ts';
import { dizAOrdem } from './escolher.ts';
import { MEIA_CERTEZA, type Mesa, naoNomeia } from './mesa.ts';
import { ehGenerica } from './partes.ts';
import { UMA_A_UMA } from './peloNome.ts';

/** What takes back or changes what was said in the same breath. */
const MUDAM: ReadonlySet<string> = new Set(['tira', 'entra', 'corrige', 'limpa', 'nao']);

/**
 * What she surely asked for, and what ended neither in the cart nor in a question nor in a note. However a message was
 * read, nobody may wait for goods that the shop has never heard of.
 */
export function perdidas(mesa: Mesa, atos: readonly Ato[], lido: PedidoLido): readonly Coisa[] {
  if (atos.some(({ ato }) => MUDAM.has(ato))) return [];
  const pedidas = atos.flatMap(({ ato, coisas }) => (ato === 'quer' ? coisas : []));
  const ditas = oQueSeDisse(lido).flatMap(palavrasEm);
  const produtos = new Set([
    ...lido.entram.map(({ produto }) => produto),
    ...mesa.carrinho.map(({ produto }) => produto),
    ...lido.duvidas.flatMap(({ opcoes }) => opcoes.map(({ produto }) => produto)),
  ]);
  // "Pão eu faço".
  const largou = (dita: string) =>
    mesa.pedidas.some((uma) => uma.dita === dita && uma.certeza < MEIA_CERTEZA);
  return pedidas.filter(({ termo, dita, certeza, abreLista }) => {
    if (
      certeza < MEIA_CERTEZA ||
      abreLista ||
      largou(dita) ||
      naoNomeia(mesa, termo) ||
      !nomeiaSozinho(termo)
    )
      return false;
    const achados = mesa.procurar(termo).achados;
    return (
      !achados.some(({ id }) => produtos.has(id)) && !palavrasEm(termo).some((uma) => ditas.includes(uma))
    );
  });
}

/** "2 caixinhas", "o número 4", "uma de mil", "outra igual", "um dos cafés" and "a maior" are said of something else. */
const nomeiaSozinho = (termo: string): boolean =>
  /[a-z]{3}/.test(termo.replace(/\b(?:numero|sem|mil)\b/, '')) &&
  !/^d(?:[ao]|ess[ea]|aquel[ea]|el[ea])s? /.test(termo) &&
  !dizAOrdem(termo) &&
  lerSuperlativo(termo)?.resto !== '' &&
  lerSuperlativo(`mais ${termo}`)?.resto !== '' &&
  !UMA_A_UMA.test(termo) &&
  !ehGenerica(termo);

const oQueSeDisse = (lido: PedidoLido): string[] => [
  ...[...lido.entram, ...lido.duvidas.flatMap(({ opcoes }) => opcoes)].map(({ nome }) => nome),
  ...lido.mudam.map(({ linha }) => linha.nome),
  ...[...lido.duvidas, ...lido.respondidas].map(({ termo }) => termo),
  ...[lido.naoAchei, lido.esgotados, lido.comEscolha, lido.demais, lido.combinar, lido.notas].flat(),
];

const palavrasEm = (texto: string): string[] => lerNome(texto).map(({ palavra }) => noSingular(palavra));
