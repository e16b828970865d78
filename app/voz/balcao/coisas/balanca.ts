import { simplificar } from '../../../lingua/frases.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { POR_EXTENSO } from '../../../lingua/numeros.ts';
import { lerQuantia, type Quantia } from '../../../lingua/quantia.ts';
import { abrirProcura } from '../../../produtos/procura/procura.ts';
import { ehCombustivel, ehPesado } from '../../unidades.ts';
import type { AtoDito } from '../decidir.ts';
import type { Prateleira } from './prateleira.ts';

/** From so many on a bare number is no count of kilos. */
const GRAMAS = 50;
/** After a weight in grams, a smaller number is one as well. */
const MENOS_GRAMAS = 10;
const EM_OUTRA_MEDIDA: ReadonlySet<Quantia['medida']> = new Set(['metros', 'litros']);
const EM_GRAMAS = /\bgramas?\b|\d ?g\b/;
/** Sold by weight, and counted all the same. */
const EM_PECAS = /^(?:pao|paes|paozinho|paezinho|salgad|docinh|bolinh|coxinh|esfi)/;
const PESOU = /\b(?:deu|deram|pesou|pesaram|balanca)\b/;
const SO_BALANCA = /^(?:quilo|peso|balanca|prato|comida)?$/;
const NO_PRATO = /\b(?:self|buffet|bufe|comida|refeicao|almoco)\b/i;
/** Fewer may be litres. */
const NA_BOMBA = 10;
/** "Dois e cinquenta de alho" is money, as nobody reads a weight like that. */
const EM_DINHEIRO = /^\w+ e (?:dez|vinte|trinta|quarenta|cinquenta|sessenta|setenta|oitenta|noventa)$/;
const DE_PESO = /^(?:e|mei[ao]|quilos?|kgs?|kilos?|gramas?|\d+(?:,\d+)?)$/;

/** Tells weights from counts, thing by thing, in the order in which they are said. */
interface Balanca {
  /** The thing by what lies on the scales, where only its weight or its name with the weight was said. */
  nomear(coisa: Coisa): Coisa;
  /** How much of it, in kilos where a number weighs it. */
  pesar(coisa: Coisa, ato: AtoDito): Quantia | null;
}

/** `falada`: what was spoken of last. */
export function abrirBalanca({ aVenda, porId, produtos }: Prateleira, falada: string): Balanca {
  const procurar = abrirProcura(aVenda);
  const pesado = ({ id }: { id: string }) => ehPesado(porId.get(id));
  const naBalanca = (termo: string) => {
    const { achados } = procurar(termo);
    return achados.length > 0 && achados.every(pesado);
  };
  const naBomba = (termo: string) => {
    const { achados } = procurar(termo);
    return achados.length > 0 && achados.every(ehCombustivel);
  };
  let ultima = falada;
  let emQuilos = false;
  let emGramas = false;

  /** What a restaurant sells by the weight of the plate; undefined where it may be several things. */
  function prato(): string | undefined {
    const pesados = produtos.filter(pesado);
    const pratos = pesados.length > 1 ? pesados.filter(({ nome }) => NO_PRATO.test(nome)) : pesados;
    return pratos.length === 1 ? pratos[0]?.nome : undefined;
  }

  /** "Peça de picanha de um quilo e duzentos", read as one name. */
  function comPeso(coisa: Coisa): Coisa {
    const palavras = coisa.termo.split(' ');
    const nome = palavras.findLastIndex((uma) => !DE_PESO.test(uma) && !POR_EXTENSO.has(uma)) + 1;
    const peso = lerQuantia(palavras.slice(nome));
    const inteiro = palavras.slice(0, nome).join(' ');
    const termo = inteiro.replace(/ d[eo]$/, '');
    return peso?.medida === 'quilos' && naBalanca(termo) ? { ...coisa, termo, quantia: peso } : coisa;
  }

  return {
    nomear(escrita) {
      const coisa = comPeso(escrita);
      const { termo, quantia } = coisa;
      const pesou =
        quantia &&
        (quantia.medida === 'quilos' ||
          (!EM_OUTRA_MEDIDA.has(quantia.medida) && (quantia.valor >= GRAMAS || quantia.valor % 1 > 0)));
      if (!pesou) return coisa;
      const noPrato = SO_BALANCA.test(termo) && !naBalanca(ultima) ? prato() : undefined;
      if (noPrato) return { ...coisa, dita: noPrato, termo: noPrato };
      // "Trezentas de manteiga", which is a cheese where the butter comes in a jar.
      const { achados } = quantia.medida === 'quilos' && termo !== '' ? procurar(termo) : { achados: [] };
      if (achados.length === 0 || achados.some(pesado)) return coisa;
      const [unico, outro] = procurar.entre(termo, aVenda.filter(pesado)).achados;
      return unico && !outro ? { ...coisa, termo: unico.nome } : coisa;
    },

    pesar({ termo, quantia, conta, partitivo }, { ato, normal }) {
      // "Duzentos e cinquenta" are grams.
      const emDinheiro =
        quantia?.medida === 'unidades' && quantia.valor % 1 > 0 && EM_DINHEIRO.test(simplificar(conta));
      // "Quatro e cinquenta de pão", where bread is toasted by the piece too.
      if (emDinheiro && partitivo && procurar(termo).achados.some(pesado))
        return { ...quantia, medida: 'reais' };
      const deQue = partitivo || / d[ao] $/.test(normal.slice(0, Math.max(0, normal.indexOf(termo))));
      if (deQue && quantia?.medida === 'unidades' && quantia.valor >= NA_BOMBA && naBomba(termo))
        return { ...quantia, medida: 'reais' };
      const antes = emQuilos;
      ultima = termo || ultima;
      // "Meio de fígado e um de moela".
      const meio = quantia !== null && quantia.valor % 1 > 0 && partitivo && naBalanca(termo);
      emQuilos = quantia?.medida === 'quilos' || meio;
      if (quantia?.medida === 'quilos') emGramas = quantia.valor < 1 && EM_GRAMAS.test(normal);
      if (quantia?.medida !== 'unidades') return quantia;
      // "Castanha duzentos e cinquenta", and "cúrcuma trinta gramas, orégano vinte": said behind the thing, as on the scales.
      const atras = conta === '' && termo !== '' && !EM_PECAS.test(termo);
      // "Picanha setenta e nove" may tell what the kilo costs.
      const ehPreco = () => procurar(termo).achados.some(({ preco }) => preco === quantia.valor);
      if (atras && quantia.valor >= (emGramas ? MENOS_GRAMAS : GRAMAS) && naBalanca(termo) && !ehPreco())
        return { ...quantia, valor: quantia.valor / 1000, medida: 'quilos' };
      // "3 quilos de limão, não, um de limão".
      if (antes && partitivo && termo !== '' && quantia.valor < GRAMAS && naBalanca(termo)) {
        emQuilos = true;
        return { ...quantia, medida: 'quilos' };
      }
      // "100 de presunto", and "deu quatrocentas" of what lies on the scales.
      const pesa = partitivo || termo === '' || ato === 'corrige' || PESOU.test(normal);
      return pesa && quantia.valor >= GRAMAS && naBalanca(ultima)
        ? { ...quantia, valor: quantia.valor / 1000, medida: 'quilos' }
        : quantia;
    },
  };
}
