import type { Coisa } from '../../lingua/leitura.ts';
import { numeroEm } from '../../lingua/numeros.ts';
import { abrirProcura } from '../../produtos/procura/procura.ts';
import { comOsNomesDoCaixa, corrigirPeloSom } from '../sons.ts';
import type { Prateleira } from './prateleira.ts';

/** Units as registers write them. */
const COMO_SE_ESCREVE: Readonly<Record<string, string>> = {
  ...{ giga: 'gb', gigas: 'gb', gigabytes: 'gb', mega: 'mb', tera: 'tb', watt: 'w', watts: 'w' },
  ...{ ampere: 'a', amperes: 'a', volt: 'v', volts: 'v', milimetro: 'mm', milimetros: 'mm' },
  ...{ miligrama: 'mg', miligramas: 'mg', polegada: 'pol', polegadas: 'pol' },
};

/** "Fio de dois e meio" is "fio de 2,5", and "cano de três quartos" one of 3/4. */
export function comAlgarismos(termo: string): string {
  const ditas = termo.split(' ');
  const escritas: string[] = [];
  for (let i = 0; i < ditas.length; i++) {
    const dita = ditas[i] ?? '';
    const numero = numeroEm(ditas, i);
    const depois = i + (numero?.palavras ?? 1);
    const valor = numero ? String(numero.valor) : dita === 'mil' && i > 0 ? '1000' : '';
    if (valor && ditas[depois] === 'e' && /^mei[oa]$/.test(ditas[depois + 1] ?? '')) {
      escritas.push(`${valor},5`);
      i = depois + 1;
    } else if ((numero || /^um$/.test(dita)) && /^quartos?$/.test(ditas[depois] ?? '')) {
      escritas.push(`${numero?.valor ?? 1}/4`);
      i = depois;
    } else if (dita === 'meia' && i > 0 && i === ditas.length - 1) escritas.push('1/2');
    else {
      escritas.push(valor || (COMO_SE_ESCREVE[dita] ?? dita));
      i = depois - 1;
    }
  }
  return escritas.join(' ');
}

/** "Chopp desse", "cocas iguais", "brahma aqui": whatever is pointed at has a name already. */
const APONTA = /\b(?:d?ess[ea]s?|d?est[ea]s?|d?aquel[ea]s?|mesm[oa]s?|igua(?:l|is)|aqui|ai|ali)\b/g;

const PACOTES = 'pacote|pacotinho|saco|saquinho|caixinha|pote|tubo|barra|rolo|vidro|unidade';
/** "Silicone, dois tubos" counts the silicone. */
export const SO_EMBALAGEM = new RegExp(`^(?:${PACOTES})s?$`);
/** "Caixinha de creme de leite", where no product is called a box. A little box of beer holds twelve. */
const EMBALADO = new RegExp(`^(?:${PACOTES})s? d[eao] `);
const EM_LATA = /\b(?:lata|long neck)\b/i;
/** What a register leaves out. */
const DE_SOBRA = new RegExp(
  `^(?:${PACOTES}|lata|galao|balde|garrafa)s? d[eao] |\\b(?:tamanho|porte|numero|modelo) `,
  'g',
);

/**
 * A thing by the name that the shop has for it: its numbers in digits, and what the ear misheard as it sounds. `palpite`
 * where that is good enough to ask, and not to sell.
 */
export function chamarPeloNome(coisa: Coisa, { aVenda }: Prateleira): { coisa: Coisa; palpite: boolean } {
  const apontado = coisa.termo.replace(APONTA, ' ').replace(/ +/g, ' ').trim();
  if (apontado === '') return { coisa, palpite: false };
  const termo = comAlgarismos(apontado);
  const procurar = abrirProcura(aVenda);
  const { como } = procurar(termo);
  const semCaixa = termo.replace(EMBALADO, '');
  const simples = como === 'palpite' && semCaixa !== termo ? procurar(semCaixa) : null;
  const cabe = simples?.como === 'certo' && simples.achados.every(({ nome }) => !EM_LATA.test(nome));
  const escritas = [
    cabe ? semCaixa : termo,
    termo.replace(DE_SOBRA, ''),
    // "Caixa d'água" is written in two ways.
    termo.replace(/\bd (?=[aeiou])/g, 'd'),
    comOsNomesDoCaixa(termo, aVenda),
  ];
  const achadas = escritas.map((uma) => procurar(uma).como);
  const certa = achadas.indexOf('certo');
  const escrita = escritas[certa < 0 ? achadas.indexOf('palpite') : certa];
  if (escrita) return { coisa: { ...coisa, termo: escrita }, palpite: false };
  const parecido = corrigirPeloSom(termo, aVenda);
  return parecido && procurar(parecido).como !== 'nada'
    ? { coisa: { ...coisa, termo: parecido }, palpite: true }
    : { coisa: { ...coisa, termo }, palpite: false };
}
