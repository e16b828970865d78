/*
 * Measures a piece against the shop's settings and against her question. A bare yes or no carries
 * no subject of its own, so it is read as an answer about whatever she asked, and both functions
 * lean on the support already found for her question.
 */
import { cheias, seNega } from './apoio.ts';
import { contar, type Medidas, type Situacao } from './situacao.ts';

const DIZ_SIM =
  /^(?:sim|claro|tem|temos|aceit\w+|faz\w+|entreg\w+|pod\w+|da|abr\w+|cert\w+|lev\w+|mand\w+|vem|vai|consegu\w+|serve|esta\w*|tranquil\w+|combinad\w+|perfeit\w+|opa|ainda)$/;

const PAGA = new Set(['pix', 'cartao']);
/**
 * The tail takes in a list, so that "só pix ou cartão" is read whole and neither of the two counts
 * as left out.
 */
const SO_ASSIM =
  /\b(?:so|apenas|somente) (?:\w+ ){0,2}?(?:dinheiro|pix|cart(?:ao|oes))\b(?: (?:e|ou|ou no|e no) (?:dinheiro|pix|cart(?:ao|oes)))*/;

/** What the shop does and takes, as its settings have it; a mere yes says what she asks. */
export function doQueALojaAceita(situacao: Situacao): Medidas {
  const { dita, nega, pontos, interroga, raizesDela, sabe, apoioDela } = situacao;
  const { loja } = sabe.dados;
  // Words she used herself add nothing new, so "aceitamos pix" after "aceita pix?" is still a mere
  // yes. A piece with no full words passes as well, since every is true of an empty list.
  const soSim = cheias(pontos).every(({ raiz, normal }) => raizesDela.has(raiz) || DIZ_SIM.test(normal));
  const aceita = [
    ['entrega', /\b(?:entreg\w+|lev(?:a|am|amos)|mand\w+|envi\w+|traz\w+)\b/, loja?.entrega ?? true],
    ['retirada', /\b(?:retir\w+|buscar?)\b/, loja?.retirada ?? true],
    ['dinheiro', /\bdinheiro\b/, true],
    ['pix', /\bpix\b/, (loja?.pagamento_online ?? true) || sabe.escreve('pix')],
    ['cartao', /\b(?:cart\w+|maquin\w+|debito|credito)\b/, loja?.maquininha ?? true],
    ['site', /\b(?:online|site)\b/, loja?.pagamento_online ?? true],
  ] as const;
  // Gives 1 where the words agree with the setting, -1 where they go against it and 0 where the
  // subject is not named. "Não entregamos" from a shop without delivery has tem false and nega
  // true, which makes 1.
  const confere = (texto: string, forma: RegExp, tem: boolean) =>
    forma.test(texto) ? (tem === nega ? -1 : 1) : 0;
  // "Só dinheiro", where cards are taken.
  const [so = ''] = SO_ASSIM.exec(dita) ?? [];
  // Only pix and cards can be left out here; cash, delivery and the rest are not counted.
  const fora = so ? aceita.filter(([qual, forma, tem]) => PAGA.has(qual) && tem && !forma.test(so)) : [];
  // "Sim" after "aceita pix?" gives 0 for loja.pix and 1 for sim.pix, as her words are tested in
  // place of the answer's. A sentence that asks confirms nothing.
  const perguntada = soSim && !interroga ? sabe.pergunta.join(' ') : '';
  const texto = apoioDela.passagem;
  // For sim.coberto, -1 means that the piece is no mere yes, which keeps it apart from a yes with
  // no coverage at 0.
  return {
    ...Object.fromEntries(
      aceita.flatMap(([qual, forma, tem]) => [
        [`loja.${qual}`, confere(dita, forma, tem)],
        [`sim.${qual}`, confere(perguntada, forma, tem)],
      ]),
    ),
    'loja.soAssim': fora.length,
    'sim.so': Number(soSim),
    'sim.coberto': soSim ? apoioDela.coberto : -1,
    'sim.nega': soSim && texto ? (texto.nega === nega ? 1 : -1) : 0,
  };
}

const ATOS_DELA =
  'pergunta quer detalhe duvida status horario onde taxa atende formas demora promocao total reclama pessoa conversa fala cardapio paga entrega retirada limpa risco fiado'.split(
    ' ',
  );

export function daPergunta({
  pontos,
  nega,
  interroga,
  dela,
  raizesDela,
  apoio,
  apoioDela,
  sabe,
}: Situacao): Medidas {
  // May be null. The check for it in dela.mesmoTexto keeps two absent passages from passing as the
  // same text.
  const { passagem } = apoioDela;
  return {
    ...contar([...sabe.perguntou], 'dela', ATOS_DELA),
    'dela.cheias': cheias(dela).length,
    'dela.coberto': apoioDela.coberto,
    'dela.textoNega': Number(passagem?.nega ?? false),
    'dela.nega': Number(seNega(dela)),
    'dela.mesmoTexto': Number(passagem !== null && passagem.texto === apoio.passagem?.texto),
    'dela.comum': cheias(pontos).filter(({ raiz }) => raizesDela.has(raiz)).length,
    nega: Number(nega),
    interroga: Number(interroga),
  };
}
