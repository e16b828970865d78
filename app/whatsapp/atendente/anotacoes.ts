import { frases, simplificar } from '../../lingua/frases.ts';
import type { Ato } from '../../lingua/leitura.ts';
import type { PerguntaNoAr } from '../../lingua/lerConversa.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import {
  entregasDaLoja,
  nomeDoPagamento,
  pagamentosDaLoja,
  pagamentosDitos,
} from '../pedido/fechamentoDoPedido.ts';
import type { ClosingRecord, Entrega, Pagamento } from '../pedido/tipos.ts';
import { achaAPorta, comOComeco, comOndeMora, juntarOEndereco, semORecado } from './endereco.ts';
import { FAZ_MAL } from './gente.ts';
import type { PedidoAberto, Vez } from './tipos.ts';

/** What she says of her order beside its products, asked or not: nothing of it is asked a second time. */

const LETRAS_DE_UMA_NOTA = 200;
const NOTAS_NO_MAXIMO = 20;

/** What joined a wish to the words beside it: "mas só depois das 20h", "hoje ainda, pode". */
const SOBRAS = /^[?!.,; ]+|^(?:e|mas|aí) +|[ ,]+(?:e|é|que|pode|mas|com|de|pra)$/gi;

interface Anotacao {
  pedido: PedidoAberto;
  /** Something of it is new. */
  anotou: boolean;
  /** What she said and cannot have. */
  avisos: readonly string[];
}

interface Contexto {
  pergunta: PerguntaNoAr;
  /** What "sem cebola" speaks of. */
  entraram: readonly CartLine[];
  /** What was said of single things: "X-Bacon: sem cebola". */
  notas: readonly string[];
}

export function anotar(vez: Vez, antes: PedidoAberto, ditos: readonly Ato[], contexto: Contexto): Anotacao {
  const atos = ditos.flatMap(quemEOnde);
  let { respostas, notas } = antes;
  const enderecoDeAntes = respostas.endereco;
  const avisos: string[] = [];
  const notar = (texto: string) => {
    const nota = texto.trim().replace(SOBRAS, '').slice(0, LETRAS_DE_UMA_NOTA);
    if (nota && !notas.includes(nota) && notas.length < NOTAS_NO_MAXIMO) notas = [...notas, nota];
  };
  const receber = (entrega: Entrega) => {
    if (entregasDaLoja(vez.loja).includes(entrega)) respostas = { ...respostas, entrega };
    else if (vez.loja) avisos.push(SEM_ESSA_ENTREGA[entrega]);
  };
  contexto.notas.forEach(notar);
  for (const [i, { ato, dito, normal, certeza, talvez }] of atos.entries()) {
    switch (ato) {
      case 'entrega':
      case 'retirada':
        // "Meu vizinho vai aí e traz."
        if (atos.some((um) => COMO_RECEBE.includes(um.ato) && um.certeza > certeza + BEM_MAIS_CERTO)) break;
        receber(ato === 'entrega' ? 'delivery' : 'pickup');
        if (ato === 'retirada' ? COM_RECADO.test(normal) : !dito.includes('?') && !SO_ENTREGA.formam(normal))
          notar(dito);
        break;
      case 'conversa':
      case 'fala': {
        // "Rua das Flores 10, procurar o Anderson", "a rapadura ela disse que é da escura": what may be for the courier,
        // or for whoever packs it, is not thrown away.
        const paraALoja = (talvez?.('nota') ?? 0) + (talvez?.('endereco') ?? 0) >= TALVEZ_PARA_A_LOJA;
        const depoisDaRua = ato === 'conversa' && atos[i - 1]?.ato === 'endereco';
        const pedindo = contexto.pergunta !== '' || atos.some((um) => um.ato === 'quer');
        const outroBusca = OUTRO_BUSCA.test(normal) && pedindo;
        const cabe =
          outroBusca || FAZ_MAL.test(normal) || (certeza < CERTEZA_DE_CONVERSA && (paraALoja || depoisDaRua));
        if (cabe && !dito.includes('?')) notar(dito);
        if (outroBusca && respostas.entrega === null) receber('pickup');
        break;
      }
      case 'endereco': {
        const { pergunta } = contexto;
        const antes = atos[i - 1];
        const [onde, recado] = semORecado(comOComeco(dito, antes?.dito));
        if (recado) notar(recado);
        const endereco = juntarOEndereco(respostas.endereco, onde, {
          // Of one message the second piece belongs to the first.
          deNovo: pergunta === 'endereco' && respostas.endereco === enderecoDeAntes,
          noResumo: pergunta === 'confere',
        });
        if (endereco === null) {
          avisos.push('Aqui na conversa eu não tenho o seu endereço guardado 😅');
          break;
        }
        respostas = endereco ? { ...respostas, endereco } : { ...respostas, ...SEM_ENDERECO };
        // Whoever was to come for it and now tells where she lives has changed her mind.
        if (respostas.entrega === null || (respostas.entrega === 'pickup' && achaAPorta(endereco)))
          receber('delivery');
        break;
      }
      case 'paga': {
        const { pagamento, aviso } = lerPagamento(vez, normal, respostas.pagamento);
        if (pagamento) respostas = { ...respostas, pagamento };
        if (aviso) avisos.push(aviso);
        if ((!pagamento && !aviso) || EM_VEZES.test(normal)) notar(dito);
        break;
      }
      case 'troco':
        // "Troco pra cinquenta", "não tenho trocado", and not "não precisa de troco".
        if (!/\d/.test(normal) && !normal.split(' ').some(ehNotaDeDinheiro) && !SEM_TROCADO.test(normal))
          break;
        notar(/\b(?:troc(?:ad)?o|nota)\b/.test(normal) ? dito : `troco: ${dito}`);
        // Who pays in another way needs none.
        respostas = { ...respostas, pagamento: 'cash' };
        break;
      case 'nome':
        // "Meu esposo vai buscar, é seu Raimundo" tells who comes.
        if (!SE_APRESENTA.test(normal) || atos[i - 1]?.ato === 'retirada') notar(dito);
        break;
      // "Marca na conta do Jorge" is for the shop to decide, and "meu filho é alérgico a amendoim" for whoever cooks.
      case 'fiado':
      case 'risco':
        notar(dito);
        break;
      case 'demora':
        // "Chega até meio dia?"
        if (/\d|\bmeio dia\b/.test(normal)) notar(dito);
        break;
      case 'hora':
      case 'nota':
        notar(ato === 'hora' ? dito : comOProduto(dito, normal, contexto.entraram));
        // "Toca a campainha" is said to a courier, and so is "pra entregar às 19h".
        if (respostas.entrega === null && DO_ENTREGADOR.estaEm(normal)) receber('delivery');
        break;
    }
  }
  const deQuebra = ditoDeQuebra(vez, atos);
  if (deQuebra.entrega) receber(deQuebra.entrega);
  if (deQuebra.pagamento) respostas = { ...respostas, pagamento: deQuebra.pagamento };
  const pedido = { ...antes, respostas, notas };
  return {
    pedido,
    avisos,
    anotou: !mesmasRespostas(respostas, antes.respostas) || notas.length > antes.notas.length,
  };
}

function quemEOnde(ato: Ato): Ato[] {
  const [quem, onde] = ato.ato === 'nome' ? comOndeMora(ato.dito) : [];
  return quem && onde
    ? [
        { ...ato, dito: quem, normal: simplificar(quem) },
        { ...ato, ato: 'endereco', dito: onde, normal: simplificar(onde) },
      ]
    : [ato];
}

/** "É a dona Ivone": the chat stands under her name. "Em nome da Ana" and "da escola" are for the shop. */
const SE_APRESENTA = /^(?:aqui )?(?:quem fala )?(?:eh?|sou) (?:[ao] )?(?:don[ao] |seu |sr )?\w+(?: aqui)?$/;

const FECHAM: readonly string[] = 'paga troco fecha hora nome nota entrega retirada'.split(' ');
const BUSCA =
  /\b(?:pego|busco|retiro) (?:ai |no |na |de |por |la |so )*(?:\d|umas?\b|pelas\b|hoje|amanha|cedo|manha|tarde|noite|fim|balcao|loja)|\b(?:vou|vamos|passo|eu) (?:ai )?(?:buscar|busco|pegar|pego|retirar|retiro)\b|\b(?:pra|para) (?:retirar|retirada|buscar)\b|\bquem (?:vai |vem )?(?:busca|pega|retira)r?\b|\b(?:e|vai ser) retirada\b/;
const MANDA = /\b(?:pra|para) (?:entregar|entrega)\b|\bpag\w+ (?:so )?na entrega\b|\b(?:e|vai ser) entrega\b/;
const PAGA =
  /\b(?:pag[ao]|pagar|pagamento|no|em) (?:(?:no|na|em|com|o|eh?|via) )*(?:pix|dinheiro|cartao|debito|credito|maquininha)\b/;

/** "O seu Almir que vai pegar, ele tá de moto vermelha." */
const OUTRO_BUSCA = /\b(?:quem|que) (?:vai |vem )?(?:ai )?(?:busca|pega|retira)r?\b/;

/** "Vou buscar e pago no pix" says two things, and may have been read as one of them. */
function ditoDeQuebra(
  { loja }: Vez,
  atos: readonly Ato[],
): Partial<Pick<ClosingRecord, 'entrega' | 'pagamento'>> {
  const disse = (...quais: string[]) => atos.some(({ ato }) => quais.includes(ato));
  const dito = atos.flatMap(({ ato, normal }) => (FECHAM.includes(ato) ? normal : [])).join(' ');
  const entrega = BUSCA.test(dito) ? 'pickup' : MANDA.test(dito) ? 'delivery' : null;
  const [pagamento = null, outro] = PAGA.test(dito) ? pagamentosDitos(dito) : [];
  return {
    ...(!disse('entrega', 'retirada', 'endereco') && { entrega }),
    ...(!disse('paga', 'troco') &&
      !outro &&
      pagamentosDaLoja(loja).includes(pagamento ?? 'cash') && { pagamento }),
  };
}

/** "Passo aí umas 18:15", "na hora do almoço", "pra viagem", "o Júnior busca": she does not come, or not now. */
const COM_RECADO =
  /\d|\b(?:viagem|meu|minha|uber|motoboy|mando|mandar|almoco|manha|amanha|tarde|noite|hoje|cedo|depois|volta|quem|busca|pega|passa|retira|leva|vai (?!ser)|vem)\b/;
/** What says no more than that it is to be brought: "deixa na secretaria da igreja" does. */
const SO_ENTREGA = frases(
  'entrega, entregar, entregam, entregue, entregues, entreguem, entregando, entregas, delivery, tele, tele entrega, motoboy, traz, trazer, trazem, traga, tragam, manda, mandar, mandam, mande, mandem, leva, levar, levam, leve, levem, deixa, deixar, deixe, vem, vir, vêm, enviar, envia, envie, despacha',
  'a, o, as, os, e, é, eh, um, uma, de, do, da, em, no, na, nos, nas, pra, pro, para, por, com, aí, ai, aqui, lá, cá, ali, casa, em casa, minha, meu, minha casa, me, mim, nós, gente, eu, você, vocês, vcs, vc, cê, cês, senhora, senhor',
  'pode, podem, poderia, poderiam, dá, tem, tem como, teria, como, quero, queria, prefiro, precisa, preciso, ser, vai, vou, seria, alguém, também, tb, tbm, então, mas, só, já, tá, ta, ok, né, ne, viu, sim, favor, por favor, pf, pfv, pfvr, gentileza, se, que, q, mesmo, mesma, melhor, hein, tudo, isso, ela, ele, bom, certo, obrigado, obrigada, consegue, conseguem, possível, menino, rapaz, moço, moça, rápido, rapidinho, receber, prefiro receber, entregasse, entregassem, entregarem, se puder, se puderem, pelo amor de Deus, faz favor, uai, tchê',
);
/** "Dá pra dividir em 3x?" */
const EM_VEZES = /\d ?x\b|\bvezes\b/;

const CERTEZA_DE_CONVERSA = 0.7;
const TALVEZ_PARA_A_LOJA = 0.3;
const BEM_MAIS_CERTO = 0.3;
const COMO_RECEBE: readonly string[] = ['entrega', 'retirada'];

const SEM_TROCADO =
  /\b(?:nao|sem|nem) (?:tenho |tem |to com )?troc|^(?!.*\bnao\b).*\b(?:precis\w+|leva\w*|traz\w*|mand\w+)\b.*\btroco\b/;

const ehNotaDeDinheiro = (palavra: string): boolean => (POR_EXTENSO.get(palavra) ?? 0) >= 10;

const SEM_ENDERECO = { endereco: '', latitude: null, longitude: null, semLocalizacao: false };

const SEM_ESSA_ENTREGA: Record<Entrega, string> = {
  delivery: 'Hoje a loja não está entregando 😕',
  pickup: 'Hoje a loja não está com retirada 😕',
};

/** "Metade no pix e metade em dinheiro", "50 no cartão e o resto no pix", "pix ou cartão". */
const REPARTE = /\d|\b(?:metade|parte|resto|pouco|meio a meio|dois|duas|ou)\b/;

function lerPagamento(
  { loja }: Vez,
  normal: string,
  antes: Pagamento | null,
): { pagamento: Pagamento | null; aviso?: string } {
  const ditos = pagamentosDitos(normal);
  // "Troca o pix por dinheiro": of two ways the one that was noted is the one that goes.
  const muda = ditos.length === 2 && !REPARTE.test(normal);
  const [forma, outra] = muda ? ditos.filter((um) => um !== antes) : ditos;
  if (outra) return { pagamento: null, aviso: 'Por aqui eu só consigo anotar um jeito de pagar 😅' };
  if (!forma) return { pagamento: null };
  return pagamentosDaLoja(loja).includes(forma)
    ? { pagamento: forma }
    : { pagamento: null, aviso: `Aqui não dá para pagar com ${nomeDoPagamento(forma)} 😕` };
}

const DO_ENTREGADOR = frases(
  'entrega, entregar, entregue, entregador, motoboy, campainha, interfone, portaria, porteiro, portão',
  'recepção, recepcionista, zelador, zeladora, vizinho, vizinha',
);

/** How a thing is made, and not what the courier is told. */
const DO_PREPARO = frases(
  'sem, com, bem, mal, mais, menos, pouco, pouca, bastante, muito, muita, gelada, gelado, cortado',
);

/** "Sem cebola" behind the one thing that has just come in is said of that. */
function comOProduto(dito: string, normal: string, [unica, outra]: readonly CartLine[]): string {
  return unica && !outra && DO_PREPARO.depoisDeUma(normal) !== null ? `${unica.nome}: ${dito}` : dito;
}

export const mesmasRespostas = (a: ClosingRecord, b: ClosingRecord): boolean =>
  a === b || JSON.stringify(a) === JSON.stringify(b);

/** As the shop reads them. What belonged to a product that has left the cart is gone with it. */
export function notasDoPedido(
  { notas, carrinho }: PedidoAberto,
  aVenda: readonly { nome: string }[],
): string[] {
  return notas.filter((nota) => {
    const [, nome = ''] = /^([^:]+): /.exec(nota) ?? [];
    return carrinho.some((linha) => linha.nome === nome) || !aVenda.some((produto) => produto.nome === nome);
  });
}
