import { simplificar } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import type { CartLine } from '../tipos.ts';
import { contagem, linhasChamadas, type Mesa } from './mesa.ts';
import { pecasEm } from './quantas.ts';
import { irma } from './umaDelas.ts';

/** The same once more: "outro igual", "a mesma coisa pro meu marido", "tudo em dobro", "dobra o cheiro-verde". */

const COMECO = '(?:(?:e|ai|entao|quero|queria|manda|me ve|ve|bota|poe|faz|mais|agora) )*';
const IGUAL = new RegExp(
  `^${COMECO}(?:(?:um|uma|outr[oa]) igual(?:zinh[oa])?|igual(?:zinho)?|(?:a )?mesma coisa|tudo igual)\\b(?: (.+))?$`,
);
/** "Só que sem ovo", and no "pro meu marido". */
const SO_QUE = /\b((?:sem|com|bem|mal|mais|menos) .+)$/;
const DOBRA = /^(?:pode |ai |entao |me )*(?:dobr\w+|duplic\w+)(?: (?:tudo|o pedido|a quantidade))?$/;
const DOBRA_ISSO = /^(?:pode |ai |entao |me )*(?:dobr\w+|duplic\w+) (?:[oa]s? )?(.+)$/;

const SERVEM: ReadonlySet<string> = new Set(['quer', 'nota', 'conversa', 'corrige', 'escolhe']);

const deNovoDe = ({ nome }: CartLine, quantas: number, jeitos: readonly string[] = []): Coisa => ({
  ...SEM_NOME,
  dita: nome,
  termo: simplificar(nome),
  quantia: contagem(quantas),
  conta: String(quantas),
  mais: true,
  jeitos,
});

export const deNovo =
  (mesa: Mesa) =>
  (um: Ato): Ato => {
    const { carrinho, entraram, duvidas, mostrados, ficam } = mesa;
    if (carrinho.length === 0 || duvidas.length + mostrados.length > 0) return um;
    const pedir = (coisas: Coisa[]): Ato => ({ ...um, ato: 'quer', certeza: 1, coisas });
    const quantas = (linha: CartLine) => ficam.get(linha) ?? 0;
    if (DOBRA.test(um.normal) || /\btudo em dobro\b/.test(um.normal))
      return pedir(carrinho.map((linha) => deNovoDe(linha, quantas(linha))));
    if (!SERVEM.has(um.ato)) return um;
    const [, isso] = DOBRA_ISSO.exec(um.normal) ?? [];
    const [dobrada, outra] = isso ? linhasChamadas(mesa, isso) : [];
    if (dobrada && !outra) return pedir([deNovoDe(dobrada, quantas(dobrada))]);

    const deAgora = carrinho.filter(({ nome }) => entraram.some((uma) => uma.nome === nome));
    // "Mais uma dúzia igual": of what comes by the dozen.
    const duzias = um.coisas[0]?.quantia?.duzias ?? 0;
    const [emDuzias] =
      duzias > 0 && /\bigua(?:l|is)\b/.test(um.normal) ? deAgora.filter((uma) => pecasEm(uma) === 12) : [];
    if (emDuzias) return pedir([deNovoDe(emDuzias, duzias)]);
    const [igual, resto = ''] = IGUAL.exec(um.normal) ?? [];
    if (!igual) return um;
    const [, jeito] = SO_QUE.exec(resto) ?? [];
    // "Outra igual, mas pequena".
    const [, qual] = /\b(?:mas|so que|porem) (?:(?:a|o|e|eh|na) )*(\w+)$/.exec(resto) ?? [];
    const [unica, segunda] = deAgora;
    const outroTipo = qual && unica && !segunda ? irma(mesa, unica, qual) : undefined;
    if (outroTipo && unica)
      return pedir([{ ...deNovoDe(unica, 1), dita: outroTipo.nome, termo: simplificar(outroTipo.nome) }]);
    if (um.coisas.some(({ termo }) => termo && !/^(?:outr[oa]|igual)/.test(termo))) return um;
    const todas = /\b(?:mesma coisa|tudo igual)\b/.test(igual);
    return deAgora.length > 0
      ? pedir(
          deAgora.map((linha, i) =>
            deNovoDe(
              linha,
              todas || deAgora.length > 1 ? quantas(linha) : 1,
              jeito && i === 0 ? [jeito] : [],
            ),
          ),
        )
      : um;
  };
