/*
 * Puts the heard accents back into a command read from simplified text. `comOsAcentos` builds one
 * lookup from the phrase, and the writer made from it goes over the text fields of each kind
 * listed. Doubts may hold a further doubt in `depois`, and lists hold commands, so both are walked
 * recursively. Changed commands are new objects; the other kinds are returned as they came.
 */
import { simplificar } from '../../whatsapp/frases.ts';
import type { Carrinho, Duvida, VoiceCommand } from '../tipos.ts';

type Escrever = (texto: string) => string;

/** What the command says back, "Qual pão?", with the accents that were heard. */
export function comOsAcentos(comando: VoiceCommand, frase: string): VoiceCommand {
  // "pão" is stored under "pao". When two heard words simplify to the same key, the later one
  // wins.
  const ditas = new Map(
    frase
      .toLowerCase()
      .split(/[^\p{L}]+/u)
      .map((palavra) => [simplificar(palavra), palavra]),
  );
  // Single letters stay as they are, so an article "a" cannot pick up an accent from elsewhere.
  const escrever: Escrever = (texto) =>
    texto.replace(/[a-z]{2,}/g, (palavra) => ditas.get(palavra) ?? palavra);

  switch (comando.tipo) {
    case 'carrinho':
      return { ...comando, ...doCarrinho(comando, escrever) };
    case 'confirmar':
      return { ...comando, comando: doCarrinho(comando.comando, escrever) };
    case 'duvida':
      return { ...comando, ...daDuvida(comando, escrever) };
    case 'orcamento':
      return { ...comando, naoAchei: comando.naoAchei.map(escrever) };
    case 'tirar':
    case 'estoque':
    case 'preco':
      return { ...comando, termo: escrever(comando.termo) };
    case 'trocar':
      return { ...comando, sai: escrever(comando.sai), entra: escrever(comando.entra) };
    case 'irPara':
      return { ...comando, nome: escrever(comando.nome) };
    case 'emOrdem':
      return { ...comando, comandos: comando.comandos.map((um) => comOsAcentos(um, frase)) };
    default:
      return comando;
  }
}

const doCarrinho = (carrinho: Carrinho, escrever: Escrever): Carrinho => ({
  ...carrinho,
  naoAchei: carrinho.naoAchei.map(escrever),
  ...(carrinho.duvida && { duvida: daDuvida(carrinho.duvida, escrever) }),
});

const daDuvida = (duvida: Duvida, escrever: Escrever): Duvida => ({
  ...duvida,
  termo: escrever(duvida.termo),
  ...(duvida.naoAchei && { naoAchei: duvida.naoAchei.map(escrever) }),
  ...(duvida.depois && { depois: daDuvida(duvida.depois, escrever) }),
});
