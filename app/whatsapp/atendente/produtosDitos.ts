import { frases, simplificar } from '../../lingua/frases.ts';
import { type Ato, SEM_NOME } from '../../lingua/leitura.ts';
import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { dizNoLugar } from '../../produtos/lerPedido/atos.ts';
import { lerPedido } from '../../produtos/lerPedido.ts';
import type { ContextoDoPedido, PedidoLido } from '../../produtos/pedidoLido.ts';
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
  const lido = semQuemEla(
    comCortesias(emVao ? lerPedido(deProdutos, contexto) : tentado, atos, contexto),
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

/** "Bota um garfinho": where it has no price it is a wish, and no thing that the shop does not have. */
function comCortesias(lido: PedidoLido, atos: readonly Ato[], { carrinho }: ContextoDoPedido): PedidoLido {
  const dadas = lido.naoAchei.filter((dita) => CORTESIAS.estaEm(simplificar(dita)));
  if (dadas.length === 0 || carrinho.length + lido.entram.length + lido.duvidas.length === 0) return lido;
  const naoAchei = lido.naoAchei.filter((dita) => !dadas.includes(dita));
  // "Um cartão escrito parabéns, Helena".
  const comJeitos = (dita: string) => {
    const coisa = atos.flatMap(({ coisas }) => coisas).find((uma) => uma.dita === dita);
    return ['mandar', dita, ...(coisa?.jeitos ?? [])].join(' ');
  };
  return { ...lido, naoAchei, notas: [...lido.notas, ...dadas.map(comJeitos)] };
}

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
