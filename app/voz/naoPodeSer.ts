import { palavrasDoNome, parecem } from '../lingua/desfechos/medidas.ts';
import { frases, simplificar } from '../lingua/frases.ts';
import { numeroEm } from '../lingua/numeros.ts';
import { ADICIONAL } from './balcao/coisas/adicionais.ts';
import type { NoBalcao } from './balcao/decidir.ts';
import type { Desfecho } from './balcao/desfechos.ts';
import { algumaSeDiz, type DitasDosAtos } from './ditasDosAtos.ts';

/** What a sentence cannot have meant, whatever a learnt judge makes of it. */

/** "Mais três", with one in the sale, are three more, and never three in all. */
function contaAoTodo({ ordem: { acoes }, leitura }: Desfecho, { linhas }: NoBalcao): boolean {
  const normais = leitura.palavras.map(({ normal }) => normal);
  const aMais = normais.flatMap((uma, i) => (uma === 'mais' ? (numeroEm(normais, i + 1)?.valor ?? []) : []));
  return acoes.some((acao) => {
    if (acao.tipo !== 'colocar' || aMais.includes(acao.quantidade)) return false;
    const tinha = linhas.find(({ id }) => id === acao.produto.id)?.quantidade ?? 0;
    return tinha > 0 && aMais.includes(tinha + acao.quantidade);
  });
}

const PRA_CADA = /\b(?:pra|para) cada(?: uma?)?$/;

/** "Uma coca pra cada", with two dishes in the sale, is no single one. */
const contaSoUm = ({ ordem: { acoes } }: Desfecho, { linhas }: NoBalcao, simples: string): boolean =>
  PRA_CADA.test(simples) &&
  linhas.reduce((soma, { quantidade }) => soma + quantidade, 0) > 1 &&
  acoes.some((acao) => acao.tipo === 'colocar' && acao.quantidade === 1);

const MANDA_TIRAR = /\b(?:tir\w+|troc\w+|cancel\w+|menos|sem|lugar)\b/;

/** "Uma delas é com borda": what comes on top of a thing takes nothing away. */
const tiraPeloAdicional = ({ ordem: { acoes } }: Desfecho, simples: string): boolean =>
  !MANDA_TIRAR.test(simples) &&
  acoes.some(({ tipo }) => tipo === 'tirar') &&
  acoes.some((acao) => acao.tipo === 'colocar' && ADICIONAL.test(acao.produto.nome));

const O_PROXIMO = /\b(?:proxim[oa]|seguinte|em seguida)\b/;

/** "Fecha no pix, e o próximo quer um café": whoever pays now does not pay for that. */
function cobraDoProximo({ ordem: { acoes } }: Desfecho, { linhas }: NoBalcao, simples: string): boolean {
  const [antes = '', ...depois] = simples.split(O_PROXIMO);
  if (linhas.length === 0 || depois.length === 0 || acoes.every(({ tipo }) => tipo !== 'cobrar'))
    return false;
  const ditas = antes.split(' ');
  return acoes.some(
    (acao) =>
      acao.tipo === 'colocar' &&
      !palavrasDoNome(acao.produto.nome).some((uma) => ditas.some((dita) => parecem(uma, dita))),
  );
}

const PEDE_TEMPO = frases(
  'um segundo, um segundinho, um minuto, um minutinho, um instante, um instantinho, um momento, um momentinho',
  'so, ai, espera, pera, perai, aguarda, me da, por favor, ja volto',
);

/** "Só um segundo" is no single one of anything. */
const soPedeTempo = ({ ordem }: Desfecho, simples: string): boolean =>
  (ordem.acoes.length > 0 || ordem.pergunta !== null) && PEDE_TEMPO.formam(simples);

/** What is forbidden in so many words. */
const PROIBIDAS: DitasDosAtos = [
  // "Não cobra ainda, ele vai pagar no pix".
  [
    ['cobrar'],
    /\bnao (?:cobr|fech|pass|finaliz|encerr|receb)[ae]\b(?: \w+){0,3} (?:ainda|por enquanto)\b|\bainda nao (?:cobr|fech|pass|finaliz|encerr|receb)[ae]\b/,
  ],
  // "Estorna o pix", but "estorna o pix e passa no débito".
  [
    ['cobrar'],
    /\b(?:estorn|devolv)\w+ (?:(?:o|a|esse|essa|aquele|no|do|um) )*(?:pix|cartao|debito|credito|dinheiro|pagamento)\b(?!.* (?:fech|cobr|pass|vai|paga)\w*)/,
  ],
  // "Não precisa tirar a coca", but "não precisa tirar a coca, só o gelo".
  [
    ['tirar', 'trocar'],
    /\bnao (?:precisa|precisava|e pra|e para) (?:mais )?(?:tir|cancel|troc)ar\b(?!.* (?:e|so|mas|tir\w+|troc\w+|cancel\w+)\b)/,
  ],
];

const POR_UM = /\b(?:por|pel[oa]) uma?\b/;

/** "Troca as cocas por um suco" wants no two of them. */
const trocaTodasPorUma = ({ ordem: { acoes } }: Desfecho, { linhas }: NoBalcao, simples: string): boolean =>
  POR_UM.test(simples) &&
  acoes.some(
    (acao) =>
      acao.tipo === 'trocar' && linhas.some(({ id, quantidade }) => id === acao.sai.id && quantidade > 1),
  );

const PELO_OUTRO = /\b(?:pel[oa]s?|por (?:uma?|outr[oa])|pr[oa]) d[eoa] /;

/** "Troca a coca lata pela de dois litros" wants no Sprite, where the coke comes in two litres as well. */
const trocaPorMaisLonge = (
  { ordem: { acoes } }: Desfecho,
  { prateleira }: NoBalcao,
  simples: string,
): boolean =>
  PELO_OUTRO.test(simples) &&
  acoes.some((acao) => {
    if (acao.tipo !== 'trocar') return false;
    const { sai, entra } = acao;
    const tamanhos: readonly string[] = entra.nome.match(/\d+/g) ?? [];
    const daQueSai = palavrasDoNome(sai.nome);
    const emComum = (nome: string) => palavrasDoNome(nome).filter((uma) => daQueSai.includes(uma)).length;
    const deQuemEntra = emComum(entra.nome);
    return prateleira.produtos.some(
      ({ id, nome }) =>
        id !== sai.id &&
        nome.match(/\d+/g)?.some((um) => tamanhos.includes(um)) &&
        emComum(nome) > deQuemEntra,
    );
  });

const TIRA_DA_VENDA = /\b(?:tir|troc|cancel)\w+/;
/** They are called by what is in them. */
const PRATO =
  /^(?:x|xis|hamb\w*|burg\w*|pizzas?|past\w+|sand\w*|mist\w+|hot|dog\w*|cachorro\w*|tapiocas?|crepes?|coxinhas?|esfi\w+|tortas?|bolos?|pao|sucos?|vitamina|marmit\w+|omelete|lanche|beirute|baguete)$/;

/** "Sem salada", with an X SALADA in the sale, is how somebody wants it. */
function tiraPeloQueVaiDentro({ ordem: { acoes } }: Desfecho, simples: string): boolean {
  const sem = [...simples.matchAll(/\bsem (?:[oa]s? )?(\w+)/g)].flatMap(([, oQue = '']) => oQue);
  if (sem.length === 0 || TIRA_DA_VENDA.test(simples) || acoes.some(({ tipo }) => tipo !== 'tirar'))
    return false;
  return acoes.some((acao) => {
    const [primeira = '', ...outras] = acao.tipo === 'tirar' ? simplificar(acao.produto.nome).split(' ') : [];
    return outras.some(
      (uma, i) =>
        !outras.includes('sem') &&
        uma.length > 2 &&
        sem.some((oQue) => parecem(uma, oQue)) &&
        (PRATO.test(primeira) || /^c(?:om)?$/.test(outras[i - 1] ?? '')),
    );
  });
}

/** Whatever speaks for it, this cannot have been meant. */
export const naoPodeSer = (desfecho: Desfecho, balcao: NoBalcao, simples: string): boolean =>
  algumaSeDiz(PROIBIDAS, desfecho, simples) ||
  tiraPeloQueVaiDentro(desfecho, simples) ||
  trocaTodasPorUma(desfecho, balcao, simples) ||
  trocaPorMaisLonge(desfecho, balcao, simples) ||
  contaAoTodo(desfecho, balcao) ||
  contaSoUm(desfecho, balcao, simples) ||
  tiraPeloAdicional(desfecho, simples) ||
  soPedeTempo(desfecho, simples) ||
  cobraDoProximo(desfecho, balcao, simples);
