import type { Coisa } from '../../lingua/leitura.ts';
import { comAOutra } from '../../produtos/lerPedido/atos.ts';
import { contagem } from '../../produtos/lerPedido/mesa.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { abrirBalanca } from './balanca.ts';
import { contasNoNome } from './contas.ts';
import type { AtoDito, NoBalcao } from './decidir.ts';
import { sobrasDe } from './sobras.ts';
import { chamarPeloNome, SO_EMBALAGEM } from './termo.ts';

/** Nobody says "vinte de cerveja" of bottles. */
const SO_DINHEIRO = 10;

/** All things as the shop calls them, with those that were perhaps not ordered. */
export function chamarTodos(
  atos: readonly AtoDito[],
  { prateleira, linhas, entraram }: NoBalcao,
): { pelosNomes: AtoDito[]; palpites: Set<string> } {
  const palpites = new Set<string>();
  const procurar = abrirProcura(prateleira.aVenda);
  const ultima = linhas.findLast(({ id }) => entraram.includes(id)) ?? linhas.at(-1);
  const balanca = abrirBalanca(prateleira, ultima?.nome ?? '');
  /** "Meio frango", where halves are sold. */
  const emMetades = (termo: string) =>
    [`meia ${termo}`, `meio ${termo}`].find((metade) => {
      const { como, achados } = procurar(metade);
      return como === 'certo' && achados.every(({ nome }) => /\bmei[oa]\b/i.test(nome));
    });

  const chamar = (escrita: Coisa, ato: AtoDito): Coisa => {
    const { coisa, palpite } = chamarPeloNome(balanca.nomear(escrita), prateleira);
    // "Tosa completa, sessenta reais" may only tell the price.
    if (palpite || (ato.valores.length > 0 && !coisa.quantia)) palpites.add(coisa.dita);
    const { termo, conta, partitivo } = coisa;
    const quantia = balanca.pesar(coisa, ato);
    if (quantia?.medida !== 'unidades') return { ...coisa, quantia };
    // "Vinte de crédito no celular" are reais.
    const soNumero = quantia.duzias + quantia.pares === 0 && !/\b(?:cento|milheiro)/i.test(conta);
    if (partitivo && quantia.valor >= SO_DINHEIRO && soNumero) palpites.add(coisa.dita);
    const metade = quantia.valor === 0.5 && termo !== '' ? emMetades(termo) : undefined;
    if (metade) return { ...coisa, termo: metade, quantia: contagem(1) };
    // "As duas médias" are two of that size, and not all that were offered.
    return ato.ato === 'escolhe' && termo !== '' && quantia.todas
      ? { ...coisa, quantia: contagem(quantia.valor) }
      : { ...coisa, quantia };
  };

  const pelosNomes = atos.map((ato) => {
    const sobras = sobrasDe(ato, procurar, prateleira.aVenda);
    for (const { dita } of sobras) palpites.add(dita);
    const ehCoisa = (termo: string) => procurar(termo).como === 'certo';
    const ditas = comORestoDaMedida(ato.coisas.map(comAOutra), ehCoisa)
      .flatMap((coisa) => contasNoNome(coisa, procurar))
      // What was badly read is asked about as a whole.
      .map((coisa) => ({ ...chamar(coisa, ato), certeza: 1 }));
    return { ...ato, coisas: [...ditas, ...sobras] };
  });
  return { pelosNomes, palpites };
}

/** "Dois metros de corrente e cinquenta centímetros" are one length; "silicone, dois tubos" and "uma rosa, só uma" say it of one thing. */
function comORestoDaMedida(coisas: readonly Coisa[], ehCoisa: (termo: string) => boolean): Coisa[] {
  const lidas: Coisa[] = [];
  for (const coisa of coisas) {
    const ultima = lidas.at(-1);
    const antes = ultima?.quantia;
    const { termo, quantia } = coisa;
    const deNovo = coisa.so && termo === '';
    if (ultima && quantia && (deNovo || (!antes && SO_EMBALAGEM.test(termo) && !ehCoisa(termo)))) {
      lidas.splice(-1, 1, { ...ultima, quantia });
      continue;
    }
    const resto = termo === '' && quantia && quantia.medida !== 'unidades' && quantia.valor < 1;
    if (resto && lidas.length > 0 && antes?.medida === quantia.medida) {
      const valor = Math.round((antes.valor + quantia.valor) * 1000) / 1000;
      lidas.push({ ...(lidas.pop() ?? coisa), quantia: { ...antes, valor } });
    } else lidas.push(coisa);
  }
  return lidas;
}
