/*
 * Reads an utterance as the answer to the question still open at the till. A plain yes releases
 * the actions that were held, a chosen screen is opened, and a chosen line sends the earlier
 * sentence through ordenar once more. ehSoSim works on the bare words instead, and takes the verb
 * of the question itself for a yes.
 */
import { frases, simplificar } from '../../lingua/frases.ts';
import { escolher } from '../../produtos/lerPedido/escolher.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { perguntarPorTudo } from '../maos/confirmar.ts';
import { escolhaDaTela } from '../maos/telas.ts';
import type { AtoDito, NoBalcao } from './decidir.ts';
import type { LinhaDaVenda } from './naVenda/venda.ts';
import { type Ordem, ordenar } from './ordem.ts';
import type { Pergunta } from './pergunta.ts';

export const SIM = frases(
  'sim, isso, exato, exatamente, claro, certo, certeza, com certeza, pode, ok, confirma, confirmo, confirmado, uhum, aham',
  'sim senhor, sim senhora, sim mesmo, isso mesmo, sim tudo, sim por favor, pode por favor',
);

/** "Tiro a coca?", "sim", "isso mesmo", "pode tirar": a yes and nothing else, of which there is nothing to weigh. */
export function ehSoSim(simples: string, { acoes }: Extract<Pergunta, { tipo: 'certo' }>): boolean {
  // The verb comes from the question's first word: "tiro" gives "tira", so "tira" and "tirar" both
  // count as "sim", and "pode tirar" is checked as "pode sim".
  const [perguntou = ''] = simplificar(perguntarPorTudo(acoes)).split(' ');
  const faz = perguntou.replace(/o$/, 'a');
  return SIM.formam(
    simples
      .split(' ')
      .map((uma) => (uma === faz || uma === `${faz}r` ? 'sim' : uma))
      .join(' '),
  );
}

/** What the utterance after a question settles; null when it answers nothing, and is read as any other. */
export function responder(atos: readonly AtoDito[], pergunta: Pergunta, balcao: NoBalcao): Ordem | null {
  // At least one act of this kind, and beside it nothing but talk: a yes that comes with an order
  // does not pass.
  const so = (ato: AtoDito['ato']) =>
    atos.some((um) => um.ato === ato) && atos.every((um) => um.ato === ato || um.ato === 'conversa');
  switch (pergunta.tipo) {
    case 'certo':
      // Nothing that was held is done without a plain yes.
      return so('sim') ? { acoes: pergunta.acoes, falas: [], pergunta: null } : null;
    case 'tela': {
      const dita = atos.find(({ ato }) => ato === 'escolhe' || ato === 'tela')?.normal ?? '';
      const escolhida = escolhaDaTela(dita, pergunta.opcoes);
      return escolhida
        ? { acoes: [{ tipo: 'ir_para', tela: escolhida.nome, escolhida }], falas: [], pergunta: null }
        : null;
    }
    case 'linha': {
      const linhas = asEscolhidas(atos, pergunta.linhas);
      if (linhas.length === 0) return null;
      // Only the thing in doubt is replaced, by one copy for each chosen line under its full name;
      // each copy keeps the quantity said before, and the rest of the sentence stays.
      const relidos = pergunta.atos.map((ato) => ({
        ...ato,
        coisas: ato.coisas.flatMap((coisa) =>
          coisa.dita === pergunta.coisa.dita ? linhas.map(({ nome }) => ({ ...coisa, termo: nome })) : coisa,
        ),
      }));
      return ordenar(relidos, balcao);
    }
    default:
      return null;
  }
}

/** "A lata", "a primeira", "as duas". */
function asEscolhidas(atos: readonly AtoDito[], linhas: readonly LinhaDaVenda[]): LinhaDaVenda[] {
  const ofertas = linhas.map(({ id, nome }) => ({ produto: id, nome, preco: 0 }));
  return atos
    .filter(({ ato }) => ato === 'escolhe' || ato === 'quer' || ato === 'tira')
    .flatMap(({ coisas }) => coisas)
    .flatMap((coisa) => {
      const escolhidas = escolher(coisa, ofertas);
      if (escolhidas) return linhas.filter(({ id }) => escolhidas.some(({ produto }) => produto === id));
      const { como, achados } = abrirProcura(linhas).entre(coisa.termo, linhas);
      // A name that fits all the lines offered tells none of them apart, so it counts as no
      // answer.
      return como === 'certo' && achados.length < linhas.length ? achados : [];
    });
}
