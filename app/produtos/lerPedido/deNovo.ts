/*
 * Turns a wish to repeat something into an ordinary "quer" act, so that what reads it next needs
 * to know nothing of repeats. An open question is settled first, since "igual" then points at the
 * thing still in doubt; only with nothing open or shown does the cart count. From there the
 * readings run from the narrowest to the widest: doubling, an extreme of a kind, dozens, another
 * with a change, and last the plain "igual". The first that fits answers, and an act that fits
 * none comes back as it was.
 */
import { semAcentos, simplificar } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { lerSuperlativo } from '../procura/superlativo.ts';
import type { CartLine } from '../tipos.ts';
import { contagem, deVenda, linhasChamadas, type Mesa } from './mesa.ts';
import { pecasEm } from './quantas.ts';
import { irma } from './umaDelas.ts';

/** The same once more: "outro igual", "a mesma coisa pro meu marido", "tudo em dobro", "dobra o cheiro-verde". */

const COMECO = '(?:(?:e|ai|entao|quero|queria|manda|me ve|ve|bota|poe|faz|mais|agora|outro|outra) )*';
/**
 * Nothing but lead words may stand before "igual", so "mais um doritos igual" does not match here.
 * The one group keeps what follows, where a change may be named.
 */
const IGUAL = new RegExp(
  `^${COMECO}(?:(?:(?:um|uma|outr[oa]) )?igual(?:zinh[oa])?|igual(?:zinho)?|(?:a )?mesma coisa|tudo igual)\\b(?: (.+))?$`,
);
/** "Só que sem ovo", and no "pro meu marido". */
const SO_QUE = /\b((?:sem|com|bem|mal|mais|menos) .+)$/;
const DOBRA = /^(?:pode |ai |entao |me )*(?:dobr\w+|duplic\w+)(?: (?:tudo|o pedido|a quantidade))?$/;
/**
 * Would also take "tudo" for a name, so DOBRA has to be tried before it.
 */
const DOBRA_ISSO = /^(?:pode |ai |entao |me )*(?:dobr\w+|duplic\w+) (?:[oa]s? )?(.+)$/;

const OUTRA_ASSIM = /^(?:e |mais )*outr[oa] ((?:com|sem) .+|complet[oa]|normal)$/;
const MAIS_DAS = /^(?:e |ai )?mais (\w+) d[ao]s? (\w+)$/;

const SERVEM: ReadonlySet<string> = new Set(['quer', 'nota', 'conversa', 'corrige', 'escolhe']);

const deNovoDe = ({ nome }: CartLine, quantas: number, jeitos: readonly string[] = []): Coisa => ({
  ...SEM_NOME,
  dita: nome,
  termo: semAcentos(nome),
  quantia: contagem(quantas),
  conta: String(quantas),
  mais: true,
  jeitos,
});

export const deNovo =
  (mesa: Mesa) =>
  (um: Ato): Ato => {
    const { carrinho, entraram, duvidas, mostrados, ficam } = mesa;
    // "Um cadeado", "outro igual", and nobody knows yet which one.
    const [dita, outraDita] = um.coisas;
    const [duvida] = duvidas;
    // "Mais um doritos igual".
    const maisDela =
      um.ato === 'quer' && !outraDita && dita?.mais && duvida && simplificar(duvida.termo) === dita.termo;
    if (maisDela) {
      // A question open for 1 and "mais um" make 1 + 1 = 2, and the act is left with the bare
      // count "2", without a name.
      const quantas = duvida.quantidade + (dita.quantia?.valor ?? 1);
      const conta = String(quantas);
      return { ...um, normal: conta, coisas: [{ ...SEM_NOME, conta, quantia: contagem(quantas) }] };
    }
    if (duvida && IGUAL.test(um.normal))
      return {
        ...um,
        ato: 'quer',
        certeza: 1,
        coisas: [{ ...SEM_NOME, conta: 'outro', quantia: contagem(1), mais: true }],
      };
    if (carrinho.length === 0 || duvidas.length + mostrados.length > 0) return um;
    const pedir = (coisas: Coisa[]): Ato => ({ ...um, ato: 'quer', certeza: 1, coisas });
    // How many of a line stay; a line that "ficam" does not hold counts 0.
    const quantas = (linha: CartLine) => ficam.get(linha) ?? 0;
    // Stands before the check of SERVEM, so doubling counts whatever act it was read as. A line of
    // 3 asks for 3 more.
    if (DOBRA.test(um.normal) || /\btudo em dobro\b/.test(um.normal))
      return pedir(carrinho.map((linha) => deNovoDe(linha, quantas(linha))));
    if (!SERVEM.has(um.ato)) return um;
    const [, isso] = DOBRA_ISSO.exec(um.normal) ?? [];
    const [dobrada, outra] = isso ? linhasChamadas(mesa, isso) : [];
    if (dobrada && !outra) return pedir([deNovoDe(dobrada, quantas(dobrada))]);

    // "Mais uma da fininha", of needles of two sizes.
    const [, conta = '', qualDelas = ''] = MAIS_DAS.exec(um.normal) ?? [];
    // "Mais uma da fininha" is looked up as "mais fininha"; two that share the extreme pick
    // neither.
    const [aDaPonta, outraDaPonta] = conta
      ? (lerSuperlativo(`mais ${qualDelas}`)?.de(deVenda(mesa, carrinho)) ?? [])
      : [];
    const daPonta = outraDaPonta ? undefined : carrinho.find(({ nome }) => nome === aDaPonta?.nome);
    if (daPonta) return pedir([deNovoDe(daPonta, lerQuantia([conta])?.valor ?? 1)]);

    // Lines of the cart whose name has just come in, in the order of the cart.
    const deAgora = carrinho.filter(({ nome }) => entraram.some((uma) => uma.nome === nome));
    // "Mais uma dúzia igual": of what comes by the dozen.
    const duzias = um.coisas[0]?.quantia?.duzias ?? 0;
    const [emDuzias] =
      duzias > 0 && /\bigua(?:l|is)\b/.test(um.normal) ? deAgora.filter((uma) => pecasEm(uma) === 12) : [];
    // Counts packs and not pieces: one dozen of a line with 12 in it is 1 more.
    if (emDuzias) return pedir([deNovoDe(emDuzias, duzias)]);
    // "Marmitex sem arroz", and then "outra com tudo".
    const [, jeitoDaOutra] = OUTRA_ASSIM.exec(um.normal) ?? [];
    const [daqui, maisDaqui] = deAgora;
    if (jeitoDaOutra && daqui && !maisDaqui && quantas(daqui) === 1 && !um.coisas.some(({ termo }) => termo))
      return pedir([deNovoDe(daqui, 1, [jeitoDaOutra])]);
    const [igual, resto = ''] = IGUAL.exec(um.normal) ?? [];
    if (!igual) return um;
    const [, jeito] = SO_QUE.exec(resto) ?? [];
    // "Outra igual, mas pequena".
    const [, qual] = /\b(?:mas|so que|porem) (?:(?:a|o|e|eh|na) )*(\w+)$/.exec(resto) ?? [];
    const [unica, segunda] = deAgora;
    const outroTipo = qual && unica && !segunda ? irma(mesa, unica, qual) : undefined;
    if (outroTipo && unica)
      return pedir([{ ...deNovoDe(unica, 1), dita: outroTipo.nome, termo: semAcentos(outroTipo.nome) }]);
    // Another name beside "igual" makes it an order of its own.
    if (um.coisas.some(({ termo }) => termo && !/^(?:outr[oa]|igual)/.test(termo))) return um;
    const todas = /\b(?:mesma coisa|tudo igual)\b/.test(igual);
    // After 3 of one line, "a mesma coisa" asks for 3 and "outra igual" for 1; several lines
    // repeat in full either way. A change such as "sem ovo" goes to the first line alone.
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
