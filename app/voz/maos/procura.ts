import { simplificar } from '../../lingua/frases.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { criarVocabulario } from '../../produtos/procura/vocabulario.ts';
import { palavrasDe } from '../cadastro.ts';
import { reaisDaVoz } from '../dinheiroFalado.ts';
import type { Contexto } from './maos.ts';
import type { ActionOutcome } from './tipos.ts';

const MOSTRADOS = 30;

/** The products that the AI was not shown, under the numbers by which it may then ask for them. */
export function procurar(termo: string, { catalogo, numerado }: Contexto): ActionOutcome {
  const { achados } = abrirProcura(catalogo)(termo);
  const linhas = (achados.length > 0 ? achados : procurarDeLonge(termo, catalogo))
    .slice(0, MOSTRADOS)
    .map(({ id, nome, preco, estoque }) =>
      [numerado.porId.get(id), nome, reaisDaVoz(preco), `estoque ${estoque}`].join(' | '),
    );
  return { ok: true, texto: linhas.join('; ') || `nada com "${termo}" no cadastro` };
}

/** Shorter words are two letters away from too many others. */
const LETRAS_DE_UMA_MARCA = 5;
const ERROS = 2;

/** For brands that were said or heard wrong. The products that hold most of the spoken words come first. */
export function procurarDeLonge<T extends { nome: string }>(termo: string, catalogo: readonly T[]): T[] {
  const produtos = catalogo.map((produto) => ({
    produto,
    palavras: new Set(palavrasDe(simplificar(produto.nome))),
  }));
  const vocabulario = criarVocabulario(produtos.flatMap(({ palavras }) => [...palavras]));
  const ditas = palavrasDe(simplificar(termo))
    .filter((dita) => dita.length >= LETRAS_DE_UMA_MARCA)
    .map((dita) => [dita, ...vocabulario.parecidasCom(dita, () => ERROS)]);
  return produtos
    .map(({ produto, palavras }) => ({
      produto,
      pontos: ditas.filter((parecidas) => parecidas.some((palavra) => palavras.has(palavra))).length,
    }))
    .filter(({ pontos }) => pontos > 0)
    .sort((a, b) => b.pontos - a.pontos)
    .map(({ produto }) => produto);
}
