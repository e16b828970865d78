import { simplificar } from '../../../lingua/frases.ts';
import { palavrasDe } from '../../cadastro.ts';
import type { VoiceAction } from '../../maos/tipos.ts';
import { soaParecido } from '../../sons.ts';
import { medidas } from './numeros.ts';

/**
 * The AI names products by their numbers in a long list. One line further stands another product, or the same in another
 * size, and its sentence still tells of the right one.
 */
export function ehOutroProduto(acoes: readonly VoiceAction[], falado: string): boolean {
  const nomes = acoes.flatMap(produtosDe);
  const tamanhos = nomes.flatMap(volumes);
  return (
    !nomes.every((nome) => foiDito(nome, falado)) ||
    (nomes.length > 0 && !volumes(falado).every((tamanho) => tamanhos.includes(tamanho)))
  );
}

/** By any word of its name, as far as that has any. */
export function foiDito(nome: string, falado: string): boolean {
  const nomesEm = (texto: string) => palavrasDe(simplificar(texto)).filter((uma) => /^[a-z]{3}/.test(uma));
  const [palavras, ditas] = [nomesEm(nome), nomesEm(falado)];
  return palavras.length === 0 || palavras.some((palavra) => ditas.some((dita) => ehAMesma(dita, palavra)));
}

function produtosDe(acao: VoiceAction): string[] {
  if (acao.tipo === 'trocar') return [acao.sai.nome, acao.entra.nome];
  return 'produto' in acao && acao.produto ? [acao.produto.nome] : [];
}

/** Tills shorten names: "REFRI GUAR ANT". */
const ehAMesma = (dita: string, doCadastro: string): boolean =>
  dita.startsWith(doCadastro) || doCadastro.startsWith(dita) || soaParecido(dita, doCadastro);

/** What is weighed has its weight in the quantity. */
const volumes = (texto: string): string[] => medidas(texto).filter((medida) => medida.endsWith('l'));
