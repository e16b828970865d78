import { esvazia } from '../../../app/voz/balcao/naVenda/mudancas.ts';
import type { LinhaDaVenda } from '../../../app/voz/balcao/naVenda/venda.ts';
import type { Ordem } from '../../../app/voz/balcao/ordem.ts';
import { linhaDa } from '../../../app/voz/maos/acoes.ts';
import type { VoiceAction } from '../../../app/voz/maos/tipos.ts';
import { semMigalhas } from '../../../app/voz/unidades.ts';
import type { Falado } from './exemplos.ts';
import { depoisDe, type Feito, fazer, quantoMuda } from './feito.ts';
import type { Veredito } from './juizo.ts';

const DE_FORA = /^(pag|tela|prog|caixa|desc|acr|mov|fechamento)(?::(.*))?$/;

/** Somebody who spoke to a customer hears that as well. */
const NADA_FOI_FEITO = /^(?:Não entendi\. Tente|Tudo bem|O carrinho está vazio)/;

const esperaOSim = (acao: VoiceAction): boolean =>
  linhaDa(acao).pergunta === 'sempre' || acao.tipo === 'pagar';

/**
 * Money that is given or taken waits for a yes, however plainly it was said, and so does what somebody is to owe, and what
 * leaves nothing of a sale: the till has understood when it asks for the right sum, the right customer, the right lines.
 */
export function julgar(ordem: Ordem, linhas: readonly LinhaDaVenda[], falado: Falado): Veredito {
  const { acoes, falas, pergunta } = ordem;
  const comOSim =
    pergunta?.tipo === 'certo' && (pergunta.acoes.some(esperaOSim) || esvazia(pergunta.acoes, { linhas }))
      ? { acoes: [...acoes, ...pergunta.acoes], falas: falas.slice(0, -1), pergunta: null }
      : null;
  return comOSim && julgarFeito(comOSim, linhas, falado) === 'certo'
    ? 'certo'
    : julgarFeito(ordem, linhas, falado);
}

/** `antes` is the sale before the first sentence, `linhas` the one before the last. */
function julgarFeito(
  ordem: Ordem,
  linhas: readonly LinhaDaVenda[],
  { loja, linhas: antes, certos }: Falado,
): Veredito {
  const feito = fazer(ordem, linhas, loja);
  const tinha = quantasDe(antes);
  const muda = diferenca(tinha, quantasDe(depoisDe(linhas, ordem, loja)));
  const dizendo = (falas: readonly string[]) =>
    certos.map((certo) => comparar(certo, { ...feito, muda, falas }, tinha));
  const como = dizendo(feito.falas);
  const podePerguntar = certos.some((certo, i) => certo.startsWith('?') && como[i] === 'tudo');
  // Nobody wants to hear more than what he asked for.
  const aMais = feito.falas.some((uma, i) => {
    const sem = dizendo(feito.falas.toSpliced(i, 1));
    return !NADA_FOI_FEITO.test(uma) && como.every((um, qual) => um !== 'tudo' || sem[qual] === 'tudo');
  });
  if (como.includes('tudo')) return aMais && !podePerguntar ? 'parado' : 'certo';
  // What sentences before this one have done it cannot help.
  const parado = feito.muda.size === 0 && feito.outros.size === 0;
  const soPerguntou = certos.every((certo) => certo.startsWith('diz '));
  const respondeuOutra =
    soPerguntou && (feito.respondeu || !/^(?:Não|Qual|Isso eu não)|\?$/.test(feito.falas.join(' ')));
  return como.includes('parte') || (parado && !respondeuOutra) ? 'parado' : 'errado';
}

const quantasDe = (linhas: readonly LinhaDaVenda[]) =>
  new Map(linhas.map(({ id, quantidade }) => [id, quantidade]));

const diferenca = (tinha: ReadonlyMap<string, number>, ficou: ReadonlyMap<string, number>) =>
  new Map(
    [...new Set([...tinha.keys(), ...ficou.keys()])]
      .map((id) => [id, semMigalhas((ficou.get(id) ?? 0) - (tinha.get(id) ?? 0))] as const)
      .filter(([, quanto]) => quanto !== 0),
  );

/** "19 reais e 50 centavos" and "R$ 1.860,00", as the examples may write them: 19,50 or 19,5, and 1860. */
const comAlgarismos = (fala: string): string =>
  [
    fala,
    ...[...fala.matchAll(/\b\d{1,3}(?:\.\d{3})+\b/g)].map(([milhares]) => milhares.replaceAll('.', '')),
    ...[...fala.matchAll(/(\d+) rea(?:l|is)(?: e (\d+) centavos?)?|(\d+) centavos?/g)].flatMap(
      ([, reais = '0', centavos, so]) => {
        const escrito = `${reais},${(centavos ?? so ?? '').padStart(2, '0')}`;
        return [escrito, escrito.replace(/0$/, '')];
      },
    ),
  ].join(' ');

/** "-2 p7; +1 p3". */
function noCarrinho(partes: readonly string[], tinha: ReadonlyMap<string, number>): Map<string, number> {
  const quer = new Map<string, number>();
  for (const parte of partes) {
    const [, sinal = '', quanto = '', id] = MUDA_A_VENDA.exec(parte) ?? [];
    if (id)
      quer.set(
        id,
        semMigalhas((quer.get(id) ?? 0) + (quanto === '*' ? -(tinha.get(id) ?? 0) : Number(sinal + quanto))),
      );
  }
  return quer;
}

const MUDA_A_VENDA = /^([+-])(\*|[\d.]+) (.+)$/;

/**
 * Where the sale stands after a sentence that others follow: `longe` when it has something that nobody wants in the end,
 * `perto` when it has come nearer to what is wanted.
 */
export function aCaminho(
  ordem: Ordem,
  linhas: readonly LinhaDaVenda[],
  { loja, linhas: antes, certos }: Falado,
): 'longe' | 'parado' | 'perto' {
  const tinha = quantasDe(antes);
  const muda = diferenca(tinha, quantasDe(depoisDe(linhas, ordem, loja)));
  const cabe = certos.some((certo) => {
    const quer = noCarrinho(certo.split('; '), tinha);
    return [...muda].every(([id, quanto]) => {
      const parte = quanto / (quer.get(id) ?? -quanto);
      return parte > 0 && parte <= 1;
    });
  });
  if (!cabe) return 'longe';
  return quantoMuda(ordem.acoes, linhas).size > 0 ? 'perto' : 'parado';
}

function comparar(
  certo: string,
  { muda, outros, falas }: Feito,
  tinha: ReadonlyMap<string, number>,
): 'tudo' | 'parte' | 'nada' {
  const fala = falas.join(' ');
  const partesDitas = certo.split('; ');
  const quer = noCarrinho(partesDitas, tinha);
  const pediu = new Map<string, string>();
  let disse = true;
  for (const parte of partesDitas) {
    if (MUDA_A_VENDA.test(parte)) continue;
    const [, qual, valor = ''] = DE_FORA.exec(parte) ?? [];
    const [, pergunta, texto = ''] = /^(\?|diz) ?(.*)$/.exec(parte) ?? [];
    if (qual) pediu.set(qual, valor);
    else if (pergunta === 'diz') disse &&= new RegExp(texto, 'i').test(comAlgarismos(fala));
    else if (pergunta) disse &&= /\?|Qual |Isso eu não faço/.test(fala) && new RegExp(texto, 'i').test(fala);
    else if (parte === 'recusa') disse &&= /não faço|na tela|^não achei/i.test(fala);
    else if (parte === '=') disse &&= !fala.includes('Coloco ');
    else throw new Error(`no outcome: ${parte}`);
  }
  const bate = (qual: string) => {
    const [querido, feito] = [pediu.get(qual), outros.get(qual)];
    if (querido === undefined || feito === undefined) return querido === feito;
    return qual === 'pag'
      ? querido === '' || feito === querido || feito === `${querido}:0`
      : feito === querido;
  };
  if (![...pediu.keys(), ...outros.keys()].every(bate)) return 'nada';
  const partes = [...muda].map(([id, quanto]) => quanto / (quer.get(id) ?? -quanto));
  if (muda.size === quer.size && partes.every((parte) => parte === 1) && disse) return 'tudo';
  return partes.every((parte) => parte > 0 && parte <= 1) && /não |\?|qual /i.test(fala) ? 'parte' : 'nada';
}
