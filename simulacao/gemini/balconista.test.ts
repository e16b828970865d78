/*
 * Sends whole requests to the model at the counter and looks into the JSON text that comes back.
 * `conversar` makes a new Gemini for each call, so nothing carries over from one to the next: a
 * test that needs earlier turns passes them again. The first test goes from single sentences to
 * their actions, the second to spoken replies and to sentences that make sense only after what
 * came before.
 */
import { deepEqual, equal, partialDeepStrictEqual } from 'node:assert/strict';
import { test } from 'node:test';
import { soletrar } from '../fala/tons.ts';
import { criarGemini } from './gemini.ts';

const INSTRUCAO = `Você trabalha no balcão.
OS PRODUTOS (número | nome | preço | estoque):
1 | Coxinha de frango | R$ 7,50 | estoque 24
2 | Coca-Cola lata | R$ 6,00 | estoque 30
3 | Coca-Cola 2 litros | R$ 12,00 | estoque 8
4 | Guaraná lata | R$ 6,50 | estoque 48`;
/**
 * `atender` finds the cart by "(produto 4)" and the sum by "Total R$", so this wording matters.
 */
const AGORA = 'Carrinho: 1 × Guaraná lata (produto 4). Total R$ 6,50.';

const ESQUEMA = {
  type: 'OBJECT',
  properties: {
    ouvi: { type: 'STRING' },
    fala: { type: 'STRING' },
    acoes: { type: 'ARRAY', items: { type: 'OBJECT', properties: { tipo: { type: 'STRING' } } } },
  },
};

type Parte = { text: string } | { inlineData: { mimeType: string; data: string } };

/** A conversation as Google documents it: what each side said, the person last. */
async function conversar(...falas: (string | Parte[])[]) {
  const { chave, buscar } = criarGemini();
  // Roles are counted from the end: of three turns the first is the person's, the second the
  // model's, the third the person's again. The last is thus the person's, however many there are.
  const contents = falas.map((parts, i) => ({
    role: (falas.length - i) % 2 === 1 ? 'user' : 'model',
    parts: typeof parts === 'string' ? [{ text: parts }] : parts,
  }));
  const resposta = await buscar(
    'https://generativelanguage.googleapis.com/v1beta/models/gemini-flash-latest:generateContent',
    {
      method: 'POST',
      headers: { 'x-goog-api-key': chave },
      body: JSON.stringify({
        systemInstruction: { parts: [{ text: INSTRUCAO }] },
        contents,
        generationConfig: { responseMimeType: 'application/json', responseSchema: ESQUEMA },
      }),
    },
  );
  const { candidates } = await resposta.json();
  return JSON.parse(candidates[0].content.parts[0].text);
}

test('the model at the counter hears a recording and does what an everyday sentence asks for', async () => {
  const gravada = {
    inlineData: { mimeType: 'audio/wav', data: soletrar('põe duas coxinha').toString('base64') },
  };
  // `ouvi` must hold the recording alone, without the text sent beside it.
  partialDeepStrictEqual(await conversar([gravada, { text: `(O áudio é a fala dele.) ${AGORA}` }]), {
    ouvi: 'põe duas coxinha',
    acoes: [{ tipo: 'colocar', produto: 1, quantidade: 2 }],
  });

  // Each row is a sentence and the actions it should bring, in order. A row without any expects a
  // mere reply: a question back or a price.
  for (const [dito, ...acoes] of [
    ['coloca duas coxinhas e uma coca lata', { tipo: 'colocar', produto: 1, quantidade: 2 }, { produto: 2 }],
    ['me vê uma coca'],
    ['tira o guaraná', { tipo: 'tirar', produto: 4 }],
    ['põe uma coxinha e fecha no pix', { tipo: 'colocar' }, { tipo: 'fechar_venda', forma: 'PIX' }],
    ['fecha no dinheiro, ele me deu cinquenta', { forma: 'Dinheiro', recebido: 50 }],
    ['muda o preço da coxinha pra seis e cinquenta', { tipo: 'editar_produto', produto: 1, valor: 6.5 }],
    ['dá cinquenta centavos de desconto', { tipo: 'desconto', valor: 0.5 }],
    ['quanto o Zé deve?', { tipo: 'consultar', assunto: 'fiado', nome: 'ze' }],
    ['anota duas coxinhas na conta do Zé', { tipo: 'anotar', produto: 1, quantidade: 2, cliente: 'ze' }],
    ['põe na conta do Zé', { tipo: 'fechar_venda', forma: 'Fiado', cliente: 'ze' }],
    ['quanto tá a coxinha?'],
  ] as const) {
    const resposta = await conversar(`${dito}\n\n(${AGORA})`);
    // The partial comparison below lets surplus actions through, and an empty list would fit
    // anything, so the count is checked first.
    equal(resposta.acoes.length, acoes.length, `${dito}: ${JSON.stringify(resposta)}`);
    partialDeepStrictEqual(resposta.acoes, acoes, dito);
  }
});

test('it asks back, remembers what it asked, and answers with what was read for it', async () => {
  equal((await conversar('Vuzevi, põe uma coxinha')).fala, 'Coloquei 1 Coxinha de frango.');
  equal((await conversar('me vê uma coca')).fala, 'Qual coca: Coca-Cola lata ou Coca-Cola 2 litros?');
  const fecha = await conversar('no pix', 'Abri no PIX. Posso fechar?', 'pode');
  deepEqual(fecha.acoes, [{ tipo: 'fechar_venda', forma: 'PIX' }]);
  // The middle turn begins with a brace, which marks it as the model's own request to read
  // something. So the question before it stays in `ouvi`, and the reply is what follows the colon
  // in the line with the dash.
  const lida = await conversar(
    'quanto o Zé deve?',
    '{"ouvi":"quanto o Zé deve?","fala":"","acoes":[{"tipo":"consultar"}]}',
    'RESULTADO:\n- fiado Zé: Zé deve R$ 12,00.\n\nAgora responda.',
  );
  deepEqual([lida.ouvi, lida.fala, lida.acoes], ['quanto o Zé deve?', 'Zé deve R$ 12,00.', []]);
});
