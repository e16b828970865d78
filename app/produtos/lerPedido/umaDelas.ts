import { semAcentos, simplificar } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { especieDe, lerNome } from '../procura/nome.ts';
import type { BotCatalogItem, CartLine } from '../tipos.ts';
import { parentes } from './assunto.ts';
import { contagem, deVenda, linhaDeAntes, linhasChamadas, type Mesa } from './mesa.ts';

/** What she has, or some of it, becomes another one of its kind. */

/** "Um deles", "uma das cocas", "a outra". */
const DELAS = /\b(?:uma?|duas|dois|tres|\d+) (?:del[ea]s|d[ao]s)\b/;
const PASSA_A_SER =
  /^ (?:(?:tamb[eé]m|tbm?|entao|melhor|[oa]) )*(?:pode(?:m|ria)? (?:ser|mudar|trocar|vir)|vira|fica|faz|seja|muda|troca|e|eh|quero|tem que ser)\b/;
const PREFERE =
  /^(?:(?:ah|hum|entao|nesse caso|acho que) )*(?:prefiro|melhor|(?:vou )?fic(?:o|ar) com|troca por) (?:ess[ea]|est[ea]|el[ea])\b/;
const SO_DIZ_QUAL = /^(?:.* )?uma? del[ea]s (?:(?:pode|vai|quero|e|eh|faz|que|seja|ser) )+(.+)$/;

/** The one of its kind that a word means, but for itself: in size and package as near to it as there is. */
export function irma(mesa: Mesa, linha: CartLine, termo: string): BotCatalogItem | undefined {
  // "Um deles pode ser sem", of what comes with it.
  const [com] = lerNome(linha.nome).filter(({ depoisDe }) => depoisDe === 'com');
  const dito = termo === 'sem' && com ? `sem ${com.palavra}` : termo;
  const outras = mesa.procurar.daEspecie(linha.nome).filter(({ nome }) => nome !== linha.nome);
  const peloNome = mesa.procurar.entre(dito, outras);
  const achados =
    peloNome.como === 'certo'
      ? peloNome.achados
      : mesa.procurar(`${especieDe(linha.nome)} ${dito}`).achados.filter((um) => outras.includes(um));
  const [qual, mais] = parentes(achados, linha.nome);
  return mais ? undefined : qual;
}

const chamar = ({ nome }: { nome: string }, quantas: number): Coisa => ({
  ...SEM_NOME,
  dita: nome,
  termo: semAcentos(nome),
  quantia: contagem(quantas),
  conta: String(quantas),
});

/** "E dois x-salada… ah, um dos x-salada é sem tomate" orders no third one. */
export function ehUmaDasDitas({ pedidas, procurar }: Mesa, normal: string, coisa: Coisa): boolean {
  const { termo, conta, quantia, jeitos } = coisa;
  const deQuais = ['das', 'dos'].map((de) => ` ${simplificar(conta)} ${de} ${termo} `);
  if (!termo || !quantia || !deQuais.some((dito) => ` ${normal} `.includes(dito))) return false;
  const { achados } = procurar(termo);
  const dela = pedidas.find(
    (uma) => (uma.quantia?.valor ?? 1) > quantia.valor && uma.achados.some((um) => achados.includes(um)),
  );
  if (dela) dela.jeitos = [...dela.jeitos, ...jeitos.map((jeito) => `${conta} ${jeito}`)];
  return dela !== undefined;
}

const TUDO_DE_UMA =
  /(?:^|\b)(?:ou melhor|alias|digo|nao|melhor|pensando bem) (?:(?:faz|poe|quero|bota|manda|pode ser) )*tud[oa] (?:d[eo] )?(.+)$/;

/** "3 monster e 3 red bull, ou melhor, tudo monster". */
export function tudoDeUma(atos: readonly Ato[]): readonly Ato[] {
  return atos.flatMap((um, i) => {
    const [, dita] = TUDO_DE_UMA.exec(um.normal) ?? [];
    const ultima = um.coisas.at(-1);
    const noMesmo = um.coisas.length > 2;
    const antes = noMesmo ? um.coisas.slice(0, -1) : um.ato === 'corrige' ? (atos[i - 1]?.coisas ?? []) : [];
    const seguinte = atos[i + 1];
    // The order that the next act makes one of.
    if (
      !dita &&
      um.ato === 'quer' &&
      um.coisas.length > 1 &&
      seguinte?.ato === 'corrige' &&
      TUDO_DE_UMA.test(seguinte.normal)
    )
      return [];
    if (!dita || !ultima || ultima.quantia || ultima.termo !== dita || antes.length < 2) return um;
    const quantas = antes.reduce((soma, { quantia }) => soma + (quantia?.valor ?? 1), 0);
    const coisa = { ...ultima, certeza: 1, conta: String(quantas), quantia: contagem(quantas) };
    return { ...um, ato: 'quer', coisas: [coisa] };
  });
}

export const umaDelas =
  (mesa: Mesa) =>
  (um: Ato): readonly Ato[] => {
    const { carrinho, ficam, duvidas } = mesa;
    if (carrinho.length === 0 || duvidas.length > 0) return [um];
    const trocar = (linha: CartLine, qual: BotCatalogItem | undefined, quantas: number): readonly Ato[] => {
      const tem = ficam.get(linha) ?? 0;
      if (!qual || quantas <= 0 || quantas > tem || !deVenda(mesa, [linha])[0]) return [um];
      return [
        { ...um, ato: 'tira', normal: simplificar(linha.nome), coisas: [chamar(linha, quantas)] },
        { ...um, ato: 'entra', coisas: [{ ...chamar(qual, quantas), mais: true }] },
      ];
    };
    // "Prefiro esse", of another headset that she has just been shown.
    const [visto, outroVisto] = PREFERE.test(um.normal) ? deVenda(mesa, mesa.mostrados) : [];
    const iguais = carrinho.filter(
      ({ nome }) => visto && nome !== visto.nome && especieDe(nome) === especieDe(visto.nome),
    );
    if (visto && !outroVisto && iguais[0] && !iguais[1])
      return trocar(iguais[0], visto, ficam.get(iguais[0]) ?? 0);
    const [uma, outra, mais] = um.coisas;
    // "Troca pra 15", of lamps that come in 9 and in 15 watts.
    const conta =
      um.ato === 'corrige' && uma?.termo === '' && !outra && /\btroc/.test(um.normal) ? uma.quantia : null;
    const deAntes = conta?.contada ? linhaDeAntes(mesa) : undefined;
    const doTamanho = deAntes && irma(mesa, deAntes, `de ${conta?.valor}`);
    if (deAntes && doTamanho) return trocar(deAntes, doTamanho, ficam.get(deAntes) ?? 0);
    // "Um deles pode ser sem", read as a wish.
    const [, soQual] = um.coisas.length === 0 ? (SO_DIZ_QUAL.exec(um.normal) ?? []) : [];
    const ditas = soQual
      ? { ...SEM_NOME, termo: soQual, delas: true }
      : um.ato === 'corrige'
        ? uma
        : undefined;
    if (!ditas?.termo || mais) return [um];

    if (!outra) {
      const { termo, quantia, atras, definida } = ditas;
      // "O de 700 pode mudar pra 500".
      const numero = quantia?.contada && quantia.valor >= 50 && definida && PASSA_A_SER.test(` ${atras}`);
      const [chamada, ambigua] = numero ? linhasChamadas(mesa, termo) : [];
      if (chamada && !ambigua)
        return trocar(chamada, irma(mesa, chamada, `de ${quantia?.valor}`), ficam.get(chamada) ?? 0);
      // "Um deles tem que ser de 32", of several.
      if (!ditas.delas || !(soQual || DELAS.test(um.normal))) return [um];
      const varias = carrinho.filter((linha) => (ficam.get(linha) ?? 0) > 1).toReversed();
      const linha = varias.find((esta) => irma(mesa, esta, termo));
      return linha ? trocar(linha, irma(mesa, linha, termo), quantia?.valor ?? 1) : [um];
    }
    const [linha, maisLinhas] = linhasChamadas(mesa, ditas.termo);
    const entre = um.normal.slice(um.normal.indexOf(ditas.termo) + ditas.termo.length);
    const tem = linha ? (ficam.get(linha) ?? 0) : 0;
    if (!linha || maisLinhas || outra.quantia?.medida === 'quilos') return [um];
    const ja = ditas.quantia?.contada || ditas.so ? (ditas.quantia?.valor ?? 0) : 0;
    // "Faz só uma grande, a outra pode ser pequena".
    if (ja > 0 && ja < tem && /\b[oa]s? outr[oa]s?\b/.test(entre))
      return trocar(linha, irma(mesa, linha, outra.termo), tem - ja);
    if (ditas.quantia) return [um];
    // "Das cocas uma é zero", "dos sachês faz metade frango", "a de frango pode ser pequena".
    const parte = outra.quantia?.metade ? Math.ceil(tem / 2) : (outra.quantia?.valor ?? tem);
    const muda = outra.delas || /^d[ao]s /.test(um.normal) || PASSA_A_SER.test(entre);
    return muda ? trocar(linha, irma(mesa, linha, outra.termo), parte) : [um];
  };
