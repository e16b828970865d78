import { semAcentos } from '../../../lingua/frases.ts';
import type { Coisa } from '../../../lingua/leitura.ts';
import { contagem } from '../../../produtos/lerPedido/mesa.ts';
import { abrirProcura, type Procura } from '../../../produtos/procura/procura.ts';
import type { BotCatalogItem } from '../../../produtos/tipos.ts';
import type { AtoDito, NoBalcao } from '../decidir.ts';
import { ultimaLinha } from '../naVenda/apontadas.ts';
import { linhasDitas } from '../naVenda/linhasDitas.ts';
import { outraIgual } from '../naVenda/outraIgual.ts';
import { abrirBalanca } from './balanca.ts';
import { contasNoNome } from './contas.ts';
import { PELO_OUTRO, peloQueVeioAntes } from './dasDeAntes.ts';
import { semPedacos } from './pedacos.ts';
import { peloPrecoAoLado } from './peloPreco.ts';
import { sobrasDe } from './sobras.ts';
import { chamarPeloNome } from './termo.ts';

/** Nobody says "vinte de cerveja" of bottles. */
const SO_DINHEIRO = 10;

/** All things as the shop calls them, with those that were perhaps not ordered. */
export function chamarTodos(
  atos: readonly AtoDito[],
  naVenda: NoBalcao,
): { pelosNomes: AtoDito[]; palpites: Set<string> } {
  const { prateleira } = naVenda;
  const palpites = new Set<string>();
  const procurar = abrirProcura(prateleira.aVenda);
  const ultima = ultimaLinha(naVenda);
  const balanca = abrirBalanca(prateleira, ultima?.nome ?? '');
  /** "Meio frango", where halves are sold. */
  const emMetades = (termo: string) =>
    [`meia ${termo}`, `meio ${termo}`].find((metade) => {
      const { como, achados } = procurar(metade);
      return como === 'certo' && achados.every(({ nome }) => /\bmei[oa]\b/i.test(nome));
    });

  const peloQueCusta = (coisa: Coisa, { normal, valores }: AtoDito): Coisa => {
    const custa = valores.length > 0 ? peloPrecoAoLado(coisa.termo, normal, prateleira.aVenda) : undefined;
    return custa ? { ...coisa, termo: custa.nome } : coisa;
  };

  const chamar = (escrita: Coisa, ato: AtoDito): Coisa => {
    const { coisa, palpite } = chamarPeloNome(
      peloQueCusta(balanca.nomear(peloJeito(escrita)), ato),
      prateleira,
    );
    // "Tosa completa, sessenta reais" may only tell the price.
    if (palpite || (ato.valores.length > 0 && !coisa.quantia)) palpites.add(coisa.dita);
    const { conta, partitivo } = coisa;
    const igual = ato.ato === 'quer' ? outraIgual(coisa, naVenda.linhas, procurar) : null;
    const termo = igual?.nome ?? coisa.termo;
    const quantia = balanca.pesar(coisa, ato);
    if (igual || quantia?.medida !== 'unidades') return { ...coisa, termo, quantia };
    // "Vinte de crédito no celular" are reais.
    const soNumero = quantia.duzias + quantia.pares === 0 && !/\b(?:cento|milheiro)/i.test(conta);
    if (partitivo && quantia.valor >= SO_DINHEIRO && soNumero) palpites.add(coisa.dita);
    const metade = quantia.valor === 0.5 && termo !== '' ? emMetades(termo) : undefined;
    if (metade) return { ...coisa, termo: metade, quantia: contagem(1) };
    const junto = emConjunto(coisa, ato.normal, procurar);
    if (junto) return junto;
    // "As duas médias" are two of that size, and not all that were offered.
    return ato.ato === 'escolhe' && termo !== '' && quantia.todas
      ? { ...coisa, quantia: contagem(quantia.valor) }
      : { ...coisa, quantia };
  };

  /** What is spoken of when this begins. */
  const antesDela = ({ ato, normal }: AtoDito, deAntes: AtoDito | undefined): string => {
    const saiu = ato === 'entra' && PELO_OUTRO.test(normal) ? deAntes?.coisas[0] : undefined;
    if (!saiu) return (ato === 'quer' && ultima?.nome) || '';
    const [linha, outra] = linhasDitas(saiu, naVenda.linhas);
    return linha && !outra ? linha.nome : saiu.termo;
  };

  const pelosNomes = atos.map((ato, i) => {
    const sobras = sobrasDe(ato, procurar, prateleira.aVenda);
    for (const { dita } of sobras) palpites.add(dita);
    // "Tira a banana do açaí" leaves the açaí.
    const saem = ato.coisas.filter(
      ({ termo }, i) => i === 0 || !/ d[eoa]s? $/.test(antesDe(termo, ato.normal)),
    );
    const pelasDeAntes = peloQueVeioAntes(
      ato.ato === 'tira' ? saem : ato.coisas,
      ato.normal,
      procurar,
      antesDela(ato, atos[i - 1]),
    );
    const ditas = semPedacos(pelasDeAntes, ato.normal, procurar)
      .flatMap((coisa) => contasNoNome(coisa, procurar))
      // What was badly read is asked about as a whole.
      .map((coisa) => ({ ...chamar(coisa, ato), certeza: 1 }));
    return { ...ato, coisas: [...ditas, ...sobras] };
  });
  return { pelosNomes, palpites };
}

const CONJUNTOS = [
  ['meio cento', 50],
  ['cento', 100],
  ['milheiro', 1000],
  ['par', 2],
] as const;

/** "Um cento de coxinha", "dois pares de cópia": where that is sold by itself, beside the single one. */
function emConjunto(coisa: Coisa, normal: string, procurar: Procura<BotCatalogItem>): Coisa | null {
  const { termo, quantia, conta } = coisa;
  if (termo === '' || !quantia) return null;
  const [nome, pecas] =
    CONJUNTOS.find(([nome, pecas]) =>
      pecas === 2
        ? quantia.pares > 0
        : quantia.valor % pecas === 0 && new RegExp(`\\b${nome}s?\\b`).test(semAcentos(conta) || normal),
    ) ?? [];
  if (!nome) return null;
  const { como, achados, sobrou, pontos } = procurar(`${nome} de ${termo}`);
  const [unico, outro] = achados;
  if (como !== 'certo' || sobrou || pontos < SEM_DUVIDA || !unico || outro) return null;
  return procurar(termo).achados.includes(unico)
    ? null
    : { ...coisa, termo: unico.nome, quantia: contagem(quantia.valor / pecas) };
}

const SEM_DUVIDA = 0.95;

/** "Trezentas da apimentada", read as a way of having nobody knows what. */
function peloJeito(coisa: Coisa): Coisa {
  const [jeito = '', ...jeitos] = coisa.jeitos;
  const termo = semAcentos(jeito).replace(/^d[aeo]s? /, '');
  if (coisa.termo !== '' || !coisa.quantia || termo === semAcentos(jeito)) return coisa;
  return { ...coisa, dita: jeito, termo, jeitos, partitivo: true };
}

const antesDe = (termo: string, normal: string): string => normal.slice(0, normal.lastIndexOf(termo));
