import { simplificar } from '../../../whatsapp/frases.ts';
import { palavrasDe } from '../../cadastro.ts';
import { soaParecido } from '../../sons.ts';
import type { VoiceAction } from '../tipos.ts';
import { medidas } from './numeros.ts';

/**
 * The AI names products by their numbers in a long list. One line further stands another product, or the same in another
 * size, and its sentence still tells of the right one.
 */
export function ehOutroProduto(acoes: readonly VoiceAction[], falado: string): boolean {
  const nomes = acoes.flatMap(produtosDe);
  const ditas = palavrasDe(simplificar(falado)).filter(diz);
  const foiDito = (nome: string) => {
    const palavras = palavrasDe(simplificar(nome)).filter(diz);
    return palavras.length === 0 || palavras.some((palavra) => ditas.some((dita) => ehAMesma(dita, palavra)));
  };
  const tamanhos = nomes.flatMap(volumes);
  return (
    !nomes.every(foiDito) ||
    (nomes.length > 0 && !volumes(falado).every((tamanho) => tamanhos.includes(tamanho)))
  );
}

function produtosDe(acao: VoiceAction): string[] {
  if (acao.tipo === 'trocar') return [acao.sai.nome, acao.entra.nome];
  return 'produto' in acao && acao.produto ? [acao.produto.nome] : [];
}

const diz = (palavra: string): boolean => palavra.length >= 3 && !/\d/.test(palavra);

/** Tills shorten names: "REFRI GUAR ANT". */
const ehAMesma = (dita: string, doCadastro: string): boolean =>
  dita.startsWith(doCadastro) || doCadastro.startsWith(dita) || soaParecido(dita, doCadastro);

/** What is weighed has its weight in the quantity. */
const volumes = (texto: string): string[] => medidas(texto).filter((medida) => medida.endsWith('l'));
