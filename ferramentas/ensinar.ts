import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { abrirMarcador } from '../app/lingua/marcador/marcador.ts';
import { aprender } from './ensinar/aprender.ts';
import { ASSUNTOS, type Assunto, abrirAssunto, arquivoDoModelo, origemDo } from './ensinar/assunto.ts';
import type { Exemplo } from './ensinar/exemplos.ts';
import {
  aprenderVerdades,
  lerExemplosDeVerdade,
  origemDasVerdades,
  VERDADES,
} from './ensinar/verdades/verdades.ts';

/**
 * `npm run ensinar` learns anew where examples have changed; `npm run ensinar conversas` only looks at that subject.
 * `npm run ensinar conversas provar=8` leaves every eighth example out, reads it and shows what it read otherwise.
 */
const [so, , provar] = /^(\w*) ?(provar=(\d+))?$/.exec(process.argv.slice(2).join(' '))?.slice(1) ?? [];
for (const nome of ASSUNTOS.filter((um) => !so || um === so)) {
  const assunto = abrirAssunto(nome);
  for (const erro of assunto.erros) console.log(erro);
  if (assunto.erros.length > 0) process.exit(1);
  if (provar) experimentar(assunto, Number(provar));
  else if (jaSabe(nome, origemDo(nome))) console.log(`${nome}: em dia`);
  else ensinar(nome, assunto);
}
// It judges what the reader of answers has read, so it learns after it.
if (!provar && (!so || so === VERDADES)) {
  const { pares, erros } = lerExemplosDeVerdade();
  for (const erro of erros) console.log(erro);
  if (erros.length > 0) process.exit(1);
  const de = origemDasVerdades();
  if (jaSabe(VERDADES, de)) console.log(`${VERDADES}: em dia`);
  else gravar(VERDADES, pares.length, () => aprenderVerdades(pares, de));
}

function jaSabe(nome: string, de: string): boolean {
  const arquivo = arquivoDoModelo(nome);
  return existsSync(arquivo) && JSON.parse(readFileSync(arquivo, 'utf8')).de === de;
}

/** Few lessons are gone through more often. */
function voltasPara(licoes: number): number {
  return Math.min(18, Math.max(7, Math.round(150_000 / licoes)));
}

function ensinar(nome: string, { exemplos, licoesDe }: Assunto): void {
  gravar(nome, exemplos.length, () => {
    const licoes = licoesDe(exemplos);
    return aprender(licoes, origemDo(nome), { voltas: voltasPara(licoes.length) });
  });
}

function gravar(nome: string, exemplos: number, aprenderDeles: () => object): void {
  const inicio = performance.now();
  const arquivo = arquivoDoModelo(nome);
  mkdirSync(dirname(arquivo), { recursive: true });
  writeFileSync(arquivo, `${JSON.stringify(aprenderDeles())}\n`);
  const segundos = ((performance.now() - inicio) / 1000).toFixed(0);
  console.log(`${nome}: ${exemplos} exemplos em ${segundos} s`);
}

function experimentar({ exemplos, licoesDe, abrirLoja }: Assunto, cada: number): void {
  const separados = exemplos.filter((_, i) => i % cada === 0);
  const licoes = licoesDe(exemplos.filter((_, i) => i % cada !== 0));
  const marcar = abrirMarcador(aprender(licoes, '', { voltas: voltasPara(licoes.length) }));
  let inteiros = 0;
  let palavras = 0;
  let certas = 0;
  for (const um of separados) {
    const lidos = marcar(um.texto, { pergunta: um.pergunta, loja: abrirLoja(um.loja) });
    const errados = lidos.filter(({ rotulo }, i) => rotulo !== um.rotulos[i]).length;
    palavras += lidos.length;
    certas += lidos.length - errados;
    if (errados === 0) inteiros++;
    else console.log(comparar(um, lidos));
  }
  const porCento = (parte: number, todo: number) => `${((100 * parte) / todo).toFixed(1)} %`;
  console.log(`palavras ${porCento(certas, palavras)}, mensagens ${porCento(inteiros, separados.length)}`);
}

/** "dona lu⟨cumprimenta, e não conversa: 0.43⟩": what was read, where something else was marked. */
function comparar(
  um: Exemplo,
  lidos: readonly { normal: string; rotulo: string; certeza: number }[],
): string {
  const ditas = lidos.map(({ normal, rotulo, certeza }, i) =>
    rotulo === um.rotulos[i] ? normal : `${normal}⟨${rotulo}, e não ${um.rotulos[i]}: ${certeza.toFixed(2)}⟩`,
  );
  return `${um.arquivo}:${um.linha} ${um.pergunta}> ${ditas.join(' ')}`;
}
