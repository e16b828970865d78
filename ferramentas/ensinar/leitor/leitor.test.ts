/*
 * Checks the whole way from marked messages through learning in Python to reading in TypeScript.
 * Made-up sentences follow a rule that no word can settle by itself, so the network must use what
 * stands on both sides.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abrirPalavrasDaLoja } from '../../../app/lingua/marcador/palavrasDaLoja.ts';
import { abrirRede } from '../../../app/lingua/marcador/rede.ts';
import type { Exemplo } from '../exemplos.ts';
import { embaralhar, sorteio } from '../sorteio.ts';
import { aprenderLeitor, temTorch } from './leitor.ts';

/**
 * False runs the test; a string skips it and is shown as the reason.
 */
const skip = !temTorch() && 'python3-torch is not installed';

test('the program reads with a network as it was learnt: by what stands before and behind a word', {
  skip,
}, () => {
  // A fixed seed, so each run draws the same sentences.
  const sortear = sorteio(5);
  const vazia = abrirPalavrasDaLoja([]);
  const ditas = ['um', 'dois', 'tres', 'quatro', 'cinco'];
  const exemplos = Array.from({ length: 900 }, (): Exemplo => {
    const palavras = embaralhar([...ditas, ...ditas], sortear).slice(0, 5);
    // "Um" turns all that follow it, "dois" the one before it.
    const rotulos = palavras.map((_, i) =>
      palavras[i + 1] === 'dois' ? 'nota' : palavras.slice(0, i).includes('um') ? 'sim' : 'nao',
    );
    return { arquivo: '', linha: 0, loja: '', pergunta: '', texto: palavras.join(' '), palavras, rotulos };
  });
  // The first 100 sentences are held back from learning and used only for the check.
  const assunto = { exemplos: exemplos.slice(100), abrirLoja: () => vazia };
  const escrita = aprenderLeitor(new Map([['conversas', assunto]]), '');
  // Scores are looked up by their place in this list, though the labels were learnt in sorted
  // order.
  const rotulos = ['sim', 'nao', 'nota'];
  const { pontuar } = abrirRede(escrita)('conversas', rotulos);
  const erradas = exemplos.slice(0, 100).filter(({ palavras, rotulos: certos }) => {
    const lidos = pontuar({ palavras, naLoja: vazia.olhar(palavras), pergunta: '' }).map(
      (pontos) => rotulos[pontos.indexOf(Math.max(...pontos))],
    );
    return lidos.join() !== certos.join();
  });
  assert.ok(erradas.length <= 5, `${erradas.length} of 100`);
});
