import { semAcentos } from '../../../lingua/frases.ts';
import { type Coisa, SEM_NOME } from '../../../lingua/leitura.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { numeroEm } from '../../../lingua/numeros.ts';
import { contagem } from '../../../produtos/lerPedido/mesa.ts';
import type { Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { AtoDito } from '../decidir.ts';
import { dizONumero } from './contas.ts';

/** "… mais a regulagem do freio, por favor". */
const OUTRO_DESEJO =
  /^ ?(?:e|mais|com) (?:(?:[oa]s?|uma?|mais) )*(.+?)(?: (?:tambem|ai|entao|por favor|de cada))* ?$/;

const LETRAS_DA_RAIZ = 6;

/** "Plastifica esses documentos", "formatei o dele, põe aí": a service by its verb, where only one is called so. */
function servicoFeito(normal: string, aVenda: readonly BotCatalogItem[]): Coisa[] {
  const raizes = normal.split(' ').flatMap((palavra) => {
    const verbo = /^(?:v|passado1)/.test(classeDe(palavra)) && palavra.length >= LETRAS_DA_RAIZ;
    return verbo ? new RegExp(`\\b${palavra.slice(0, LETRAS_DA_RAIZ)}`, 'i') : [];
  });
  const [feito, outro] = aVenda.filter(({ nome }) => raizes.some((raiz) => raiz.test(semAcentos(nome))));
  return feito && !outro ? [{ ...SEM_NOME, dita: feito.nome, termo: feito.nome }] : [];
}

/** "Dois anzóis quatro, dois oito": so many of another number of the same. */
function doMesmo(
  trecho: string,
  coisas: readonly Coisa[],
  procurar: Procura<BotCatalogItem>,
): Coisa | undefined {
  const [quantas = '', numero = ''] = trecho
    .trim()
    .replace(/^e | e$/g, '')
    .split(' ');
  const [conta, valor] = [numeroEm([quantas], 0)?.valor, numeroEm([numero], 0)?.valor];
  if (!conta || !valor || trecho.trim().split(' ').length > 3) return undefined;
  return coisas.flatMap(({ termo }): Coisa[] => {
    const [um, outro] = procurar.daEspecie(termo).filter((este) => dizONumero(este, valor));
    return um && !outro
      ? [{ ...SEM_NOME, dita: um.nome, termo: um.nome, quantia: contagem(conta), outra: true }]
      : [];
  })[0];
}

/**
 * What an order names behind all that was read as a thing: "corrente, e a regulagem do freio". Of several wishes none is
 * lost without a word.
 */
export function sobrasDe(
  { ato, normal, coisas }: AtoDito,
  procurar: Procura<BotCatalogItem>,
  aVenda: readonly BotCatalogItem[],
): Coisa[] {
  if (ato !== 'quer') return [];
  if (coisas.length === 0) return servicoFeito(normal, aVenda);
  const ditas = coisas
    // "Corante azul e vermelho, um de cada": the second is no way of the first.
    .flatMap(({ termo, conta, jeitos, quantia }) => [conta, termo, ...(quantia?.deCada ? [] : jeitos)])
    .map((dita) => semAcentos(dita))
    .filter(Boolean);
  const resto = ditas.reduce((falta, dita) => falta.replace(` ${dita} `, ' | '), ` ${normal} `);
  const ultima = coisas.findLast(({ termo }) => termo !== '')?.termo ?? '';
  return (
    resto
      .split('|')
      // "Pastilha da frente e lona de trás", of which the first may be lost.
      .flatMap((trecho, i) => (i > 0 ? trecho : (/^ (?!e |mais )(.+ e) $/.exec(trecho) ?? []).slice(1)))
      .map((trecho) => trecho.replace(/^(\S.+) e$/, ' e $1 '))
      .flatMap((trecho) => {
        const deOutra = doMesmo(trecho, coisas, procurar);
        if (deOutra) return [deOutra];
        const termo = OUTRO_DESEJO.exec(trecho)?.[1] ?? '';
        if (!/[a-z]{3}/.test(termo)) return [];
        const achado = procurar.dizQual(termo)
          ? procurar.entre(termo, procurar.daEspecie(ultima))
          : procurar(termo);
        const certo =
          !achado.sobrou &&
          achado.pontos > (achado.como === 'certo' ? 0.85 : 0.8) &&
          achado.achados.length > 0;
        return certo ? [{ ...SEM_NOME, dita: termo, termo, outra: true }] : [];
      })
  );
}
