import assert from 'node:assert/strict';
import { test } from 'node:test';
import { PNG } from 'pngjs';
import { CHAVE_DA_IA } from '../ferramentas/ajustes.ts';
import { esperar } from '../simulacao/computador/esperar.ts';
import { criarOCaixa } from './apoio.ts';
import { parear, perguntar } from './lojaNoWhatsapp.ts';

test('who asks for the menu gets the poster; a supplier’s table reaches the purchases', async (t) => {
  const { whatsapp, computador, fabricante } = await parear(t, {
    atendimentoLigado: true,
    atendimentoGemini: CHAVE_DA_IA,
  });
  await criarOCaixa(computador);
  const maria = whatsapp.cliente('Maria');
  await perguntar(maria, 'cardápio', /\*1\* — Feijoada.*Me manda os \*números\*/s);
  const [cartaz, ...mais] = maria.recebidas;
  assert.deepEqual([cartaz?.tipo, mais.length], ['foto', 0]);
  const png = await maria.abrirArquivo(cartaz ?? assert.fail());
  const { width, height, data } = PNG.sync.read(png);
  assert.deepEqual([width, height], [1080, 1080]);
  assert.ok(new Set(data).size > 50, 'something is painted on it');

  const { grupos, precos } = fabricante.compras;
  const joao = whatsapp.cliente('João do Atacado');
  const grupo = whatsapp.grupo('Atacado da Serra', [joao]);
  whatsapp.cortar();
  const oferecido = await esperar(() => grupos[0], { que: 'the group among those to mark' });
  assert.equal(oferecido.nome, 'Atacado da Serra');
  oferecido.marcado = true;
  const perguntas = () =>
    fabricante.visitas.filter(({ caminho }) => caminho === '/api/compras/grupos').length;
  const antes = perguntas();
  whatsapp.cortar();
  await esperar(() => perguntas() >= antes + 2, { que: 'the marks, asked for anew' });
  await joao.escreverNoGrupo(grupo, 'Bom dia!\nCOCA COLA 2LT ....... R$ 8,50\nARROZ 5KG 24,90');
  await esperar(() => precos.length === 2, { que: 'the prices' });
  assert.deepEqual(
    precos.map(({ produto, preco }) => [produto, preco]),
    [
      ['COCA COLA 2LT', 8.5],
      ['ARROZ 5KG', 24.9],
    ],
  );
});
