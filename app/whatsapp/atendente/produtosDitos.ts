import { linhasDe } from '../../lingua/escrito/linhas.ts';
import { frases, simplificar } from '../../lingua/frases.ts';
import { type Ato, SEM_NOME } from '../../lingua/leitura.ts';
import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { dizNoLugar } from '../../produtos/lerPedido/atos.ts';
import { lerPedido } from '../../produtos/lerPedido.ts';
import type { ContextoDoPedido, PedidoLido } from '../../produtos/pedidoLido.ts';
import { COR, lerNome, type Peca } from '../../produtos/procura/nome.ts';
import { mostradosAgora, perguntaNoAr } from './conversa.ts';
import { desisteDeTudo } from './desistir.ts';
import type { SoNumeros } from './numeros.ts';
import type { Vez } from './tipos.ts';

/** What a message says of goods, with the chat at hand. */

export function lerOsProdutos(vez: Vez, atos: readonly Ato[], numeros: SoNumeros | null): PedidoLido {
  const { pedido: aberto, assunto } = vez.estado.conversa;
  // "Cancela tudo, quero só uma coca": of what she gave up nothing is changed.
  const pedido = desisteDeTudo(aberto, atos) ? null : aberto;
  const contexto: ContextoDoPedido = {
    aVenda: vez.aVenda,
    carrinho: pedido?.carrinho ?? [],
    entraram: assunto.entraram,
    faltaram: assunto.faltaram,
    mostrados: mostradosAgora(vez),
    antes: assunto.antes,
    duvidas: pedido?.duvidas ?? [],
  };
  // Without a catalogue nobody can say what there is not.
  const aindaVe = atos.some(({ ato }) => ato === 'espera');
  const deProdutos =
    vez.aVenda.length > 0
      ? atos.filter((ato) => falaDeProdutos(vez, ato) && !(aindaVe && ato.ato === 'sim'))
      : [];
  const tentado = lerPedido(comOQueLarga(deProdutos, contexto), contexto);
  // Nothing goes when what should come in its place is not there.
  const emVao = tentado.naoAchei.length > 0 && tentado.entram.length + tentado.duvidas.length === 0;
  const feito = emVao ? lerPedido(deProdutos, contexto) : tentado;
  const lido = semQuemEla(
    comCortesias(vez, comOQueDisseMais(vez, feito, atos, contexto), atos, contexto),
    atos,
  );
  return numeros?.pratos ? { ...lido, entram: numeros.pratos } : lido;
}

/** What a shop puts into the bag without selling it. */
const CORTESIAS = frases(
  'garfo, garfos, garfinho, faca, colher, colheres, colherzinha, talher, talheres, guardanapo, guardanapos, papelzinho',
  'canudo, canudos, canudinho, palito, palitos, hashi, hashis, copinho, pratinho, sacola, sacolinha, sachê, sachês',
  'ketchup, catchup, mostarda, maionese, sal, shoyu, molhinho, embalagem, cartão, cartãozinho, bilhete, bilhetinho, laço, fitinha',
);

const DE_GRACA = /\b(?:gratis|de graca|sem custo|sem cobrar|cortesia|so pedir)\b/;

const palavrasNosTextos = ({ opcoes }: Vez, servem = /(?:)/): ReadonlySet<string> =>
  new Set(
    opcoes
      .filter(({ tipo }) => tipo === 'texto')
      .flatMap(({ titulo, texto }) => linhasDe(titulo, texto))
      .map(({ texto }) => simplificar(texto))
      .filter((frase) => servem.test(frase))
      .flatMap((frase) => frase.split(' ')),
  );

/** "Tamanho 58", "2 pretas": how she wants what she has just named, and no thing of its own. */
const soDizComo = (dita: string): boolean => {
  const pecas = lerNome(dita).filter(({ tipo }) => tipo !== 'enfeite');
  return pecas.length > 0 && pecas.every(dizComo);
};
const dizComo = ({ palavra, tipo }: Peca): boolean =>
  tipo === 'tamanho' || /^\d+$/.test(palavra) || COR.test(palavra);

/**
 * "Bota um garfinho": where it has no price it is a wish, and no thing that the shop does not have. So is what the shop has
 * written that it gives: "molho de alho vai de graça, é só pedir".
 */
function comCortesias(
  vez: Vez,
  lido: PedidoLido,
  atos: readonly Ato[],
  { carrinho }: ContextoDoPedido,
): PedidoLido {
  if (lido.naoAchei.length === 0) return lido;
  const daCasa = palavrasNosTextos(vez, DE_GRACA);
  // "E um M", beside a "Capacete G", is another one, and the shop has none.
  const porTamanho = [...lido.entram, ...carrinho].some(({ nome }) => lerNome(nome).some(dizComo));
  const dadas = lido.naoAchei.filter((dita) => {
    const normal = simplificar(dita);
    if (soDizComo(dita)) return !porTamanho;
    return CORTESIAS.estaEm(normal) || (normal !== '' && normal.split(' ').every((uma) => daCasa.has(uma)));
  });
  if (dadas.length === 0 || carrinho.length + lido.entram.length + lido.duvidas.length === 0) return lido;
  const naoAchei = lido.naoAchei.filter((dita) => !dadas.includes(dita));
  // "Um cartão escrito parabéns, Helena".
  const comJeitos = (dita: string) => {
    const coisa = atos.flatMap(({ coisas }) => coisas).find((uma) => uma.dita === dita);
    const dito = [dita, ...(coisa?.jeitos ?? [])].join(' ');
    if (!soDizComo(dita)) return `mandar ${dito}`;
    const [unica, outra] = lido.entram.length > 0 ? lido.entram : carrinho;
    const quantas = coisa?.conta ? `${coisa.conta} ${dito}` : dito;
    return unica && !outra ? `${unica.nome}: ${quantas}` : quantas;
  };
  return { ...lido, naoAchei, notas: [...lido.notas, ...dadas.map(comJeitos)] };
}

/** "O sapato social número 41" is the "Sapato Social", and which of them she wants stands in no name. */
function comOQueDisseMais(
  vez: Vez,
  lido: PedidoLido,
  atos: readonly Ato[],
  { duvidas }: ContextoDoPedido,
): PedidoLido {
  if (lido.entram.length === 0) return lido;
  const nosTextos = palavrasNosTextos(vez);
  const dizQual = ({ palavra, tipo }: Peca) =>
    tipo === 'tamanho' ||
    (tipo === 'nome' && (/^\d+$/.test(palavra) || COR.test(palavra) || nosTextos.has(palavra)));
  const notar = (dita: string, nome: string): string[] => {
    const noNome = new Set(lerNome(nome).map(({ palavra }) => palavra));
    const pecas = lerNome(dita);
    const fala = pecas.some(({ palavra }) => noNome.has(palavra));
    // "Água 20", of an "Água 20L", says no more than its name.
    const numeros = new Set(simplificar(nome).match(/\d+/g));
    const sobram = pecas.filter(
      (uma) => !noNome.has(uma.palavra) && !numeros.has(uma.palavra) && dizQual(uma),
    );
    const jaNotou = lido.notas.some((nota) => nota.startsWith(`${nome}: `));
    return fala && sobram.length > 0 && !jaNotou ? [`${nome}: ${dita}`] : [];
  };
  const escolhidas = duvidas.flatMap(({ termo, opcoes }) => {
    const entrou = lido.entram.find(({ produto }) => opcoes.some((uma) => uma.produto === produto));
    return entrou ? notar(termo, entrou.nome) : [];
  });
  const ditas = atos.flatMap(({ ato, coisas }) => (PEDEM.includes(ato) ? coisas : []));
  const [unica, outra] = lido.entram;
  // Of several things that came in at once nobody can say whose words they were.
  const direta = unica && !outra && ditas.length === 1 ? notar(ditas[0]?.dita ?? '', unica.nome) : [];
  const notas = escolhidas.length > 0 ? escolhidas : direta;
  return notas.length > 0 ? { ...lido, notas: [...lido.notas, ...notas] } : lido;
}

const PEDEM: readonly string[] = ['quer', 'entra'];

/** "Sou manicure, me manda 5 esmaltes": who she is can't be found in any shop. */
function semQuemEla(lido: PedidoLido, atos: readonly Ato[]): PedidoLido {
  const ehEla = (dita: string) =>
    atos.some(({ normal }) =>
      new RegExp(`\\b(?:sou|somos) (?:\\w{1,3} )?${simplificar(dita)}\\b`).test(normal),
    );
  return { ...lido, naoAchei: lido.naoAchei.filter((dita) => !dita || !ehEla(dita)) };
}

const CERTEZA_PARA_TIRAR = 0.7;

/**
 * "Deixa, quero 2 coxinha" gives up what was asked last, or what came in last; "esquece, quero mais 2" gives up nothing.
 */
function comOQueLarga(atos: readonly Ato[], { duvidas, entraram }: ContextoDoPedido): Ato[] {
  const ultima = entraram.at(-1);
  const somam = atos.some(({ coisas }) => coisas.some(({ mais }) => mais));
  const quantia = ultima && !somam ? lerQuantia([String(ultima.quantidade)]) : null;
  const coisa = { ...SEM_NOME, quantia };
  return atos.map((ato, i) => {
    // "Troca por skin" goes by what comes in.
    if (ato.ato !== 'tira' || ato.coisas.length > 0 || atos[i + 1]?.ato === 'entra' || dizNoLugar(ato))
      return ato;
    // "1 miojo não" takes back nothing but that.
    if (ato.normal === 'nao' && atos[i - 1]?.ato === 'quer') return ato;
    if (duvidas.length > 0) return { ...ato, ato: 'nao' };
    // "Deixa com o porteiro" takes nothing out of her cart.
    return { ...ato, coisas: quantia && ato.certeza >= CERTEZA_PARA_TIRAR ? [coisa] : [] };
  });
}

const SO_AGRADECE = new Set('ok,okay,beleza,ta,certo,entendi,ta bom,tudo bem,ata,legal'.split(','));

const SEM_PRODUTOS: readonly PerguntaNoAr[] = ['como', 'pagamento', 'juntar'];

/** A yes buys only what was offered, "ok" behind a price thanks for it, and "2" may be the way to pay. */
function falaDeProdutos(vez: Vez, { ato, normal }: Ato): boolean {
  const pergunta = perguntaNoAr(vez);
  if (ato === 'escolhe') return !SEM_PRODUTOS.includes(pergunta);
  if (ato !== 'sim') return true;
  const temDuvida = (vez.estado.conversa.pedido?.duvidas.length ?? 0) > 0;
  return (pergunta === 'palpite' || pergunta === 'qual') && (temDuvida || !SO_AGRADECE.has(normal));
}
