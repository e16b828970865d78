/*
 * Reads marked lines with `lerExemplos`, cuts their plain text into words anew and expects
 * `escreverMarcado` to give back the very same line.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { separarPalavras } from '../../app/lingua/marcador/palavras.ts';
import { escreverMarcado } from './escrever.ts';
import { lerExemplos } from './exemplos.ts';

it('a message is written with the marks that it was read with', () => {
  for (const linha of [
    '[cumprimenta] oi, [quer] me vê <2> {pão de queijo} ~bem quente~ e <um> {café}. [fecha] só isso!',
    '[quer] {coca} {guaraná}, <meia dúzia> de {ovos} ⏎ [paga] no pix',
    '[tira] troca a {skol} [entra] por {brahma}',
    '[paga] |vinte| no {pix} e o resto no {cartão}',
  ]) {
    // The `> ` stands for an empty question; the reader takes it off, so it is not part of what
    // comes back.
    const [lido] = lerExemplos(`> ${linha}`, '').exemplos;
    assert.ok(lido);
    const marcadas = separarPalavras(lido.texto).map((palavra, i) => ({
      ...palavra,
      rotulo: lido.rotulos[i] ?? '',
    }));
    assert.equal(escreverMarcado(lido.texto, marcadas), linha);
  }
});
