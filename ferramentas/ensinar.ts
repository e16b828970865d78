/*
 * Learns anew the language models whose sources have changed and saves each as JSON. jaSabe
 * compares the origin stored in a model's file with the one worked out now, and only where they
 * differ does gravar learn and write. The first argument limits the run to one model; provar=N
 * sends the subjects to mostrar instead and skips the other models.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { aprender, voltasPara } from './ensinar/aprender.ts';
import { ASSUNTOS, type Assunto, abrirAssunto, arquivoDoModelo, origemDo } from './ensinar/assunto.ts';
import { aprenderDesfechos } from './ensinar/desfechos/aprender.ts';
import { DESFECHOS, lerExemplosDeDesfechos, origemDosDesfechos } from './ensinar/desfechos/desfechos.ts';
import {
  aprenderEscrito,
  ESCRITO,
  lerExemplosDoEscrito,
  origemDoEscrito,
} from './ensinar/escrito/escrito.ts';
import { aprenderLeitor, LEITOR, origemDoLeitor } from './ensinar/leitor/leitor.ts';
import {
  aprenderProdutos,
  lerExemplosDeProdutos,
  medirLojas,
  origemDosProdutos,
  PRODUTOS,
} from './ensinar/produtos/produtos.ts';
import { provar } from './ensinar/provar.ts';
import {
  aprenderVerdades,
  lerExemplosDeVerdade,
  origemDasVerdades,
  VERDADES,
} from './ensinar/verdades/verdades.ts';

/**
 * `npm run ensinar` learns anew where examples have changed; `npm run ensinar conversas` only looks at that subject.
 * `npm run ensinar conversas provar=8` leaves each eighth part out in turn, reads it and shows it as it was
 * marked and as it was read, wherever these differ.
 */
const [so, , partes] = /^(\w*) ?(provar=(\d+))?$/.exec(process.argv.slice(2).join(' '))?.slice(1) ?? [];
// `provar=8` alone leaves so empty and partes at 8, so each subject is tried; `conversas provar=8`
// fills both. The name of a model outside ASSUNTOS passes this loop without effect and is met by a
// block below.
for (const nome of ASSUNTOS.filter((um) => !so || um === so)) {
  const assunto = abrirAssunto(nome);
  for (const erro of assunto.erros) console.log(erro);
  // Ends the whole run, not just this subject, once all its errors are printed; models already
  // saved stay.
  if (assunto.erros.length > 0) process.exit(1);
  if (partes) await mostrar(nome, Number(partes));
  else if (jaSabe(nome, origemDo(nome))) console.log(`${nome}: em dia`);
  else await ensinar(nome, assunto);
}
if (!partes && (!so || so === LEITOR)) {
  // The reader learns from all subjects together, so they are opened here even when the loop above
  // passed them over.
  const assuntos = new Map(ASSUNTOS.map((nome) => [nome, abrirAssunto(nome)]));
  const exemplos = [...assuntos.values()].reduce((soma, um) => soma + um.exemplos.length, 0);
  const de = origemDoLeitor();
  if (jaSabe(LEITOR, de)) console.log(`${LEITOR}: em dia`);
  else gravar(LEITOR, exemplos, () => aprenderLeitor(assuntos, de));
}
if (!partes && (!so || so === PRODUTOS)) {
  const { lojas, dicionario, erros } = lerExemplosDeProdutos();
  for (const erro of erros) console.log(erro);
  if (erros.length > 0) process.exit(1);
  const de = origemDosProdutos();
  // Counted for the report alone. Measuring the shops waits inside the callback, so a model that
  // is up to date costs none of it.
  const ditos = lojas.reduce((soma, loja) => soma + loja.ditos.length, 0);
  if (jaSabe(PRODUTOS, de)) console.log(`${PRODUTOS}: em dia`);
  else await gravar(PRODUTOS, ditos, () => aprenderProdutos(medirLojas(lojas, dicionario), dicionario, de));
}
if (!partes && (!so || so === ESCRITO)) {
  const { perguntas, erros } = lerExemplosDoEscrito();
  for (const erro of erros) console.log(erro);
  if (erros.length > 0) process.exit(1);
  const de = origemDoEscrito();
  if (jaSabe(ESCRITO, de)) console.log(`${ESCRITO}: em dia`);
  else gravar(ESCRITO, perguntas.length, () => aprenderEscrito(perguntas, de));
}
// It judges what the reader of answers has read, so it learns after it.
if (!partes && (!so || so === VERDADES)) {
  const { pares, erros } = lerExemplosDeVerdade();
  for (const erro of erros) console.log(erro);
  if (erros.length > 0) process.exit(1);
  const de = origemDasVerdades();
  if (jaSabe(VERDADES, de)) console.log(`${VERDADES}: em dia`);
  else await gravar(VERDADES, pares.length, () => aprenderVerdades(de));
}
// So does what the till makes of what it has heard.
if (!partes && (!so || so === DESFECHOS)) {
  // The examples are read here for their errors and their number; aprenderDesfechos is handed only
  // the origin.
  const { falados, erros } = lerExemplosDeDesfechos();
  for (const erro of erros) console.log(erro);
  if (erros.length > 0) process.exit(1);
  const de = origemDosDesfechos();
  if (jaSabe(DESFECHOS, de)) console.log(`${DESFECHOS}: em dia`);
  else await gravar(DESFECHOS, falados.length, () => aprenderDesfechos(de));
}

/**
 * False when there is no file yet. What is learnt must carry its origin as `de`, or it would be
 * learnt again at each run.
 */
function jaSabe(nome: string, de: string): boolean {
  const arquivo = arquivoDoModelo(nome);
  return existsSync(arquivo) && JSON.parse(readFileSync(arquivo, 'utf8')).de === de;
}

async function ensinar(nome: string, assunto: Assunto): Promise<void> {
  const { exemplos, licoesDe } = assunto;
  await gravar(nome, exemplos.length, () => {
    // The passes follow the number of lessons, not of examples: 10,000 lessons give 15 passes,
    // 5,000 would give 30 but stop at 18, and 30,000 are raised from 5 to 7.
    const licoes = licoesDe(exemplos);
    return aprender(licoes, origemDo(nome), { voltas: voltasPara(licoes.length) });
  });
}

async function gravar(nome: string, exemplos: number, aprenderDeles: () => object): Promise<void> {
  const inicio = performance.now();
  const arquivo = arquivoDoModelo(nome);
  mkdirSync(dirname(arquivo), { recursive: true });
  // The model is complete before the file is opened, so learning that fails leaves the old one in
  // place.
  writeFileSync(arquivo, `${JSON.stringify(await aprenderDeles())}\n`);
  const segundos = ((performance.now() - inicio) / 1000).toFixed(0);
  console.log(`${nome}: ${exemplos} exemplos em ${segundos} s`);
}

/** The surest disagreements come first: there the mark may be wrong. */
async function mostrar(nome: string, partes: number): Promise<void> {
  const { palavras, certas, mensagens, desacordos } = await provar(nome, partes);
  for (const { onde, marcado, lido, certeza } of desacordos)
    console.log(`${onde} ${certeza.toFixed(1)}\n  ${marcado}\n  ${lido}`);
  const porCento = (parte: number, todo: number) => `${((100 * parte) / todo).toFixed(1)} %`;
  // Each disagreement counts as one misread message: 7 among 200 give 96.5 %.
  console.log(
    `palavras ${porCento(certas, palavras)}, mensagens ${porCento(mensagens - desacordos.length, mensagens)}`,
  );
}
