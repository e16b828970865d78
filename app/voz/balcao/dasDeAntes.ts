import type { Coisa } from '../../lingua/leitura.ts';
import { numeroEm } from '../../lingua/numeros.ts';
import type { Procura } from '../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../produtos/tipos.ts';

type Procurar = Procura<BotCatalogItem>;

/** What is called by what was named before it: "água sem gás duas, com gás uma", "hot dog duplo com batata e um simples". */
export function peloQueVeioAntes(coisas: readonly Coisa[], normal: string, procurar: Procurar): Coisa[] {
  return coisas.map((coisa, i) => {
    const antes = coisas.slice(0, i).filter(({ termo }) => termo !== '');
    const ultima = antes.at(-1);
    if (!ultima || !coisa.quantia) return coisa;
    if (coisa.termo === '') {
      const outra = doOutroJeito(ultima, normal);
      return outra && procurar(outra).como === 'certo' ? { ...coisa, dita: outra, termo: outra } : coisa;
    }
    if (coisa.termo.includes(' ') || procurar(coisa.termo).como !== 'nada') return coisa;
    for (const { termo } of antes.toReversed()) {
      const { como, achados } = procurar.entre(coisa.termo, procurar.daEspecie(termo));
      const [um, outro] = achados;
      const chamaSe = um?.nome.toLowerCase().includes(coisa.termo.slice(0, 5));
      if (como === 'certo' && um && !outro && chamaSe) return { ...coisa, termo: um.nome };
    }
    return coisa;
  });
}

/** "… com gás uma", of which only the count was read. */
function doOutroJeito({ termo }: Coisa, normal: string): string | null {
  const depois = normal.slice(normal.indexOf(termo) + termo.length);
  const [, jeito = '', conta = ''] = /\b((?:com|sem) \w+) (\w+)/.exec(depois) ?? [];
  const contada = /^uma?$/.test(conta) || numeroEm([conta], 0);
  return contada ? `${termo.replace(/ (?:com|sem) \w+$/, '')} ${jeito}` : null;
}
