/*
 * Plays scripted chats about voice messages and checks the robot's answers when the words were
 * heard, were not understood, were too long, or could not be listened to at all. A typed line, a
 * spoken one and a pause share one chat, so each expected answer depends on everything above it in
 * the script.
 */
import { test } from 'node:test';
import { conversar, MERCADINHO } from './conversaDeProva.ts';

// The spoken address comes while the order is closing, so it has to answer the question in the air
// just as typed words would.
test('a voice message that was heard is decided like a typed one, with its words first', () =>
  conversar(
    MERCADINHO,
    `
    [ouvido: Me manda duas coxinhas e um pão de queijo]
    🎤 Entendi: "Me manda duas coxinhas e um pão de queijo"
    • 2x Coxinha
    *Total: R$ 17,00*
    > fechar
    > 1
    [ouvido: Rua das Flores, número 10]
    🎤 Entendi: "Rua das Flores, número 10"
    Anotei o endereço 🏠
    `,
  ));

// The heard question about coxinha empties the count. After it the unclear, the long and the next
// unclear message make three, and the fourth meets silence. A message that is too long counts like
// any other. After 31 minutes the earlier tries no longer count.
test('who talks and is not understood is asked to repeat, three times at most', () =>
  conversar(
    MERCADINHO,
    `
    [não deu para entender o áudio]
    Olha, não entendi o seu áudio
    [não deu para entender o áudio]
    [ouvido: tem coxinha?]
    [não deu para entender o áudio]
    [o áudio é longo demais]
    Seu áudio ficou comprido demais
    [não deu para entender o áudio]
    Olha, não entendi o seu áudio
    [não deu para entender o áudio]
    (silêncio: já pedi para repetir o áudio vezes demais)
    [passam minutos: 31]
    [não deu para entender o áudio]
    Olha, não entendi o seu áudio
    `,
  ));

// Asking her to repeat must not drop the closing, so the pending question is asked again below the
// request.
test('a voice message that is not understood leaves the question of the closing in the air', () =>
  conversar(
    MERCADINHO,
    `
    > quero 1 coxinha
    > fechar
    [não deu para entender o áudio]
    Olha, não entendi o seu áudio
    Você prefere *entrega* ou *retirada*?
    `,
  ));

test('words that were heard and lead nowhere get an answer, thanks do not', () =>
  conversar(
    { ...MERCADINHO, respostas: { nao_entendi: 'Ih, {cliente}, não achei.' } },
    `
    > oi
    [ouvido: Tira uma]
    🎤 Entendi: "Tira uma"
    Ih, Ana, não achei. Se preferir, responda *atendente* que uma pessoa te atende.
    [ouvido: Valeu, obrigado]
    (silêncio: menu já foi há pouco)
    `,
  ));

test('while nobody can hear, the customer is told once', () =>
  conversar(
    MERCADINHO,
    `
    > (áudio)
    Recebi o seu áudio 🎤
    Ele ficou aqui para a loja escutar.
    (não diz Entendi)
    > (áudio)
    (silêncio: já avisei há pouco que não ouço áudio)
    `,
  ));
