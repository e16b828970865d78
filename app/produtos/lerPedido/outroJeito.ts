import type { Coisa } from '../../lingua/leitura.ts';
import { CONTAGEM } from '../../lingua/quantia.ts';
import { especieDe, lerNome } from '../procura/nome.ts';
import type { CartLine } from '../tipos.ts';
import type { Mesa } from './mesa.ts';

/** What is asked for like any other thing, and yet only changes what has come before. */

/**
 * What is ordered right behind one thing, and is only another kind of it: "faz o de 700", "com queijo", "2 deles de vinho",
 * "uma m e uma g" behind two of M. "E o de 700" and "um de 700" are one more.
 */
export function mudaOQueEntrou(mesa: Mesa, normal: string, coisas: readonly Coisa[]): readonly Coisa[] {
  const { pedidas, duvidas, mostrados, entraram, procurar } = mesa;
  const [linha, maisUma] = entraram;
  const [coisa, outra] = coisas;
  const nadaNoAr = pedidas.length + duvidas.length + mostrados.length === 0;
  if (!linha || maisUma || !nadaNoAr || !coisa || /^(?:(?:e|mais) |numero \d)/.test(normal)) return [];
  const { termo, quantia, delas } = coisa;
  const quantas = coisas.reduce((soma, uma) => soma + (uma.quantia?.valor ?? 0), 0);
  const soParte = quantas > 0 && quantas < linha.quantidade;
  if (delas && !outra && soParte && termo && procurar(termo).como !== 'nada') return coisas;
  const irmas = procurar.daEspecie(linha.nome);
  const qualDe = (uma: Coisa) => procurar.entre(uma.termo, irmas);
  const soNomeia = !outra && !quantia && !coisa.mais && termo !== '';
  if (soNomeia && ehOutraPeloNome(mesa, linha, termo)) return coisas;
  // "Faz duplo", behind a plain one.
  if (
    soNomeia &&
    /^(?:faz|muda|deixa|prefiro|melhor) (?!tamb[eé]m)/.test(normal) &&
    qualDe(coisa).como === 'certo'
  )
    return coisas;
  if (coisas.some((uma) => uma.mais || uma.termo === '' || qualDe(uma).como !== 'certo')) return [];
  if (outra) {
    // "X-bacon e x-egg", behind two of the first.
    const repete = coisas.some((uma) => qualDe(uma).achados.some(({ nome }) => nome === linha.nome));
    const semConta = coisas.every((uma) => !uma.quantia) && repete;
    if ((semConta ? coisas.length : quantas) !== linha.quantidade) return [];
    return semConta ? coisas.map((uma) => ({ ...uma, quantia: CONTAGEM })) : coisas;
  }
  // "Coxinha", and then "com catupiry".
  const dizMais = qualDe(coisa).achados.every(({ nome }) => nome.startsWith(`${linha.nome} `));
  const soMede = lerNome(termo).every(({ tipo, palavra }) => tipo !== 'nome' || /^\d{3,}$/.test(palavra));
  if (!quantia) return dizMais || soMede ? coisas : [];
  return dizMais && soParte ? [{ ...coisa, delas: true }] : [];
}

/** "Batata", and then "doce": a word that names nothing alone, and behind the one before another thing. */
function ehOutraPeloNome({ procurar }: Mesa, { nome }: CartLine, termo: string): boolean {
  if (termo === '' || procurar(termo).como !== 'nada') return false;
  const { como, achados, sobrou } = procurar(`${especieDe(nome)} ${termo}`);
  return como === 'certo' && !sobrou && achados.length === 1 && achados[0]?.nome !== nome;
}

/** "Na verdade faz 3 ravioli", "deixa só 1 ravioli", with 2 of them in the cart. */
export function contaDeNovo(mesa: Mesa, normal: string, coisa: Coisa): boolean {
  const { carrinho, procurar } = mesa;
  const { termo, quantia, mais, so } = coisa;
  if (querMetade(mesa, coisa)) return true;
  const corrige =
    so ||
    /^(?:na (?:verdade|vdd|real)|pensando bem|alias|faz|deixa)\b|\b(?:chega|basta|ja da|so da|da e sobra|e suficiente)$/.test(
      normal,
    );
  // "Minha irmã não come charque, deixa só um", with two of it in the cart.
  const [falado, outro] = mesa.falados;
  const doFalado =
    falado && !outro && carrinho.some(({ produto }) => falado.achados.some(({ id }) => id === produto));
  if (quantia && !termo && so && doFalado && mesa.mostrados.length + mesa.duvidas.length === 0) return true;
  if (!quantia || mais || !termo || !corrige) return false;
  const { como, achados } = procurar(termo);
  return como === 'certo' && carrinho.some(({ produto }) => achados.some(({ id }) => id === produto));
}

/** "Metade brahma", of the 12 that have just come in. */
const querMetade = ({ pedidas, duvidas, entraram }: Mesa, { termo, quantia }: Coisa): boolean =>
  termo !== '' && quantia?.metade === true && pedidas.length + duvidas.length === 0 && entraram.length === 1;
