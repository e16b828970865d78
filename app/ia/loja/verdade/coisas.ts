import { simplificar } from '../../../whatsapp/frases.ts';
import { noSingular } from '../../../whatsapp/produtos/procura/plural.ts';
import { abrirProcura } from '../../../whatsapp/produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../whatsapp/produtos/tipos.ts';

/** Products that one mention may mean. */
export type Produtos = readonly BotCatalogItem[];

/** What a text means by some words; empty where the shop has nothing of the kind. `falados` are spoken of already. */
export type Achar = (termo: string, falados: Produtos) => Produtos;

/** Packages, kinds and measures say nothing of which product is meant. */
const SEM_NOME =
  /^(?:pacot\w*|sac[oa]l?\w*|caix\w*|lat\w+|garraf\w+|pot\w+|unidade|peca|pagina|folha|copo|tamanho|opca\w+|sabor\w*|produto|item|servico|litro|quilo|kg|grama|metro|m|l|ml|g|par|mais|menor|maior|grande|pequen\w+|inteir\w+|avuls\w+|cada|uma?|outr\w+|ultim\w+|primeir\w+|d[aeo]|em|com|e|[ao]|n[ao]s?|noss\w+|mesm\w+)$/;

/** "O milheiro tem 1.000 tijolos." */
const QUANTOS = new Map([
  ['milheiro', '1000'],
  ['cento', '100'],
  ['duzia', '12'],
]);

const palavrasDe = (texto: string): string[] =>
  simplificar(texto.replace(/(\d)\.(?=\d{3})/g, '$1').replace(/(\d),(?=\d)/g, '$1virgula'))
    .replace(/(\d)(?=[a-z])|([a-z])(?=\d)/g, '$& ')
    .split(' ')
    .map(noSingular)
    .filter((uma) => uma !== '');

/** Whether some words name a thing, and not only its package. */
export const nomeia = (termo: string): boolean => palavrasDe(termo).some((uma) => !SEM_NOME.test(uma));

export function abrirCoisas(catalogo: Produtos): Achar {
  const procura = abrirProcura(catalogo);
  const nomes = new Map(
    catalogo.map((um) => {
      const dele = palavrasDe(`${um.nome} ${um.apelidos}`);
      return [um, new Set([...dele, ...dele.flatMap((uma) => QUANTOS.get(uma) ?? [])])];
    }),
  );
  const comTudo = (termo: string, quais: Produtos): Produtos => {
    const ditas = palavrasDe(termo).filter((uma) => !SEM_NOME.test(uma));
    return quais.filter((um) => ditas.every((uma) => nomes.get(um)?.has(uma)));
  };
  return (termo, falados) => {
    const { como, achados } = procura(termo);
    if (como === 'certo') {
      const deles = achados.filter((um) => falados.includes(um));
      return deles.length > 0 ? deles : achados;
    }
    const entre = falados.length > 0 ? procura.entre(termo, falados) : null;
    if (entre?.como === 'certo') return entre.achados;
    const dosFalados = comTudo(termo, falados);
    if (dosFalados.length > 0) return dosFalados;
    return nomeia(termo) ? comTudo(termo, catalogo) : falados;
  };
}
