/*
 * Checks how today's menu reaches a customer who asks for it: as a picture with the list in its
 * caption, as a picture followed by the list, or as text alone. Each test opens a shop on a fake
 * till, writes "cardápio" and reads what came back. The drawing is a stub that also notes which
 * dishes it was given.
 */
import assert from 'node:assert/strict';
import { type TestContext, test } from 'node:test';
import { abrirCaixa } from '../pedido/caixaDeProva.ts';
import type { MenuDish } from '../pedido/tipos.ts';
import { abrirLoja } from './lojaDeProva.ts';
import type { OpcoesDoRobo } from './robo.ts';

const SOPA: MenuDish = { codigo: '1', nome: 'Sopa', preco: 12 };

async function lojaComCardapio(
  t: TestContext,
  pratos: MenuDish[],
  desenharOCartaz: NonNullable<OpcoesDoRobo['desenharOCartaz']> = async () => new Uint8Array(1),
) {
  // The same object goes to the till and back to the test, so new `pratos` set on it later are
  // what the robot finds next.
  const hoje = { pratos };
  const ligacao = await abrirCaixa(t, hoje);
  const desenhados: string[] = [];
  const loja = abrirLoja({
    atendente: { pedidos: () => true },
    pdv: { lerLigacao: () => ligacao },
    robo: {
      desenharOCartaz(lista, nomeDaLoja) {
        // Noted before the drawing, so a picture that comes out null is counted too.
        desenhados.push(`${nomeDaLoja}: ${lista.map(({ nome }) => nome)}`);
        return desenharOCartaz(lista, nomeDaLoja);
      },
    },
  });
  return { ...loja, hoje, desenhados };
}

test('who asks for the menu gets one picture with the numbered list below it, of what there is right now', async (t) => {
  const { escrever, relogio, hoje, desenhados } = await lojaComCardapio(t, [
    { codigo: '7', nome: 'Feijoada', preco: 34.9 },
    SOPA,
  ]);
  const [primeira = '', ...mais] = await escrever('cardápio');
  assert.match(
    primeira,
    /^\(foto\) \*Cardápio de hoje — Mercadinho\*\n\n\*1\* — Feijoada — R\$ 34,90\n\*2\*/,
  );
  assert.deepEqual(mais, []);

  relogio.agora += 40 * 60_000;
  // With the stew gone the soup moves from 2 to 1: the number to order by is the place in the
  // list, not the dish's `codigo`.
  hoje.pratos = [SOPA];
  assert.match((await escrever('cardápio')).join(), /^\(foto\).*\*1\* — Sopa/s);
  assert.deepEqual(desenhados, ['Mercadinho: Feijoada,Sopa', 'Mercadinho: Sopa']);
});

test('a list too long for a caption follows the picture, whole', async (t) => {
  // Codes run from 0 to 39 and list numbers from 1 to 40, so finding 40 below shows that the end
  // was not cut off.
  const muitos = Array.from({ length: 40 }, (_, i) => ({ codigo: i, nome: `Prato do dia ${i}`, preco: 20 }));
  const { escrever } = await lojaComCardapio(t, muitos);
  const [foto, lista = '', ...mais] = await escrever('cardápio');
  // The caption keeps just the title here, and the list follows as a second message.
  assert.equal(foto, '(foto) *Cardápio de hoje — Mercadinho*');
  assert.match(lista, /\*40\* — .*Me manda os \*números\*/s);
  assert.deepEqual(mais, []);
});

test('without a picture, or when WhatsApp refuses it, the list goes as text', async (t) => {
  const semCartaz = await lojaComCardapio(t, [SOPA], async () => null);
  assert.match((await semCartaz.escrever('cardápio')).join(), /^\*Cardápio de hoje.*\*1\* — Sopa/s);

  const recusada = await lojaComCardapio(t, [SOPA]);
  // The refused picture leaves no trace in `ditas`, so the list is the first thing read.
  recusada.conexao.enviarImagem = async () => ({ ok: false, erro: 'o WhatsApp recusou o envio' });
  assert.match((await recusada.escrever('cardápio')).join(), /^\*Cardápio de hoje.*\*1\* — Sopa/s);
});
