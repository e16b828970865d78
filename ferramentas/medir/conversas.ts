/*
 * Measures the WhatsApp inbox in memory: registering, saving and restoring, writing as JSON, and
 * searching. `encher` fills inboxes with messages that `mensagem` makes from two numbers, so that
 * each run has the same conversations. Registering is timed in inboxes of three sizes, and the
 * largest is compared with the smallest to show whether the cost grows with the number of
 * conversations.
 */
import { CaixaDeEntrada, type InboxMessage } from '../../app/whatsapp/conversas.ts';
import { Habitos } from '../../app/whatsapp/habitosDaConversa.ts';
import { type Medida, mediana, medianaEmMs } from './medida.ts';

const CONVERSAS = 200;
const MENSAGENS = 50;
const INICIO = Date.now() - 60 * 60 * 1000;

/** The WhatsApp inbox of a busy shop, 200 conversations of 50 messages: what each use of it takes of the main loop. */
export async function medir(): Promise<Medida[]> {
  const caixa = encher(CONVERSAS);
  // Made beforehand, so that the JSON measure times only the writing.
  const guardada = caixa.paraGuardar();
  const [com20 = 0, com200 = 0, com2000 = 0] = registrarEntre([20, CONVERSAS, 2000]);

  return [
    { nome: 'WhatsApp: registrar uma mensagem entre 200 conversas', valor: com200, unidade: 'ms' },
    {
      nome: 'WhatsApp: registrar entre 2.000 conversas, contra 20',
      valor: com2000 / com20,
      unidade: 'vezes',
      alvo: 2,
    },
    {
      nome: 'WhatsApp: guardar e restaurar a caixa inteira',
      valor: await medianaEmMs(15, () => new CaixaDeEntrada({ conversas: caixa.paraGuardar() })),
      unidade: 'ms',
      alvo: 20,
    },
    {
      nome: 'WhatsApp: o JSON da caixa inteira, escrito de uma vez',
      valor: await medianaEmMs(15, () => JSON.stringify(guardada)),
      unidade: 'ms',
    },
    {
      nome: 'WhatsApp: procurar em todas as conversas e mensagens',
      valor: await medianaEmMs(15, () => procurar(caixa, 'marmita 49')),
      unidade: 'ms',
      alvo: 5,
    },
  ];
}

/**
 * Times both halves of a search, the filter over the conversations and the look into the messages
 * of each. "marmita 49" is in the last message that `encher` gives each conversation.
 */
function procurar(caixa: CaixaDeEntrada, texto: string): string[] {
  const lista = caixa.lista();
  Habitos.filtrarConversas(lista, { texto });
  return lista.flatMap(({ mensagens }) => Habitos.acharNaConversa(mensagens, texto));
}

/** The time of one message in inboxes of each size, taken in turns so that a busy moment weighs on all alike. */
function registrarEntre(tamanhos: number[]): number[] {
  const medidas = tamanhos.map((tamanho) => ({ tamanho, caixa: encher(tamanho), tempos: [] as number[] }));
  for (let rodada = 0; rodada < 30; rodada++) {
    for (const { tamanho, caixa, tempos } of medidas) {
      // Made before the clock starts. The numbers go on from what `encher` used, 50 to 2,049 in
      // the first round and 2,050 to 4,049 in the next, so that no id comes twice.
      const novas = Array.from({ length: 2000 }, (_, i) =>
        mensagem(i % tamanho, MENSAGENS + rodada * 2000 + i),
      );
      const inicio = performance.now();
      for (const nova of novas) caixa.registrar(nova, { aoVivo: true });
      // The mean over 2,000 messages, as a single one is too short to time well.
      tempos.push((performance.now() - inicio) / novas.length);
    }
  }
  return medidas.map(({ tempos }) => mediana(tempos));
}

function encher(conversas: number): CaixaDeEntrada {
  const caixa = new CaixaDeEntrada();
  // Goes round all conversations before the next message, so that times never run backwards and
  // the conversations interleave.
  for (let i = 0; i < MENSAGENS; i++) {
    for (let conversa = 0; conversa < conversas; conversa++) caixa.registrar(mensagem(conversa, i));
  }
  return caixa;
}

function mensagem(conversa: number, i: number): InboxMessage {
  // Has 13 digits for all sizes used here, so that number and `i` joined together give each
  // message an id of its own.
  const telefone = String(5511900000000 + conversa);
  // One in ten is a photo: 0, 10, 20 and so on. These are even, so photos come from the customer,
  // never from the shop.
  const foto = i % 10 === 0;
  return {
    id: `3EB0${telefone}${i}`,
    telefone,
    lid: null,
    jid: `${telefone}@s.whatsapp.net`,
    nome: `Cliente ${conversa}`,
    minha: i % 2 === 1,
    quando: INICIO + i * 1000,
    citacao: null,
    texto: foto ? '📷 Foto' : `Bom dia! Vocês entregam no centro? Queria uma marmita ${i}, sem cebola.`,
    tipo: foto ? 'imagem' : 'texto',
    ...(foto && { midia: true, mime: 'image/jpeg' }),
  };
}
