import { semAcentos, simplificar } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { lerNome } from '../procura/nome.ts';
import { apontaUm } from './apontada.ts';
import { parentes } from './assunto.ts';
import { TROCA } from './contaDeOutra.ts';
import { deNovo } from './deNovo.ts';
import { CERTEZA, deVenda, linhaDeAntes, linhasChamadas, type Mesa, temPratos } from './mesa.ts';
import { comMudancas, SO_FALA } from './mudancas.ts';
import { paraQuemPesa } from './peloPeso.ts';
import { umaDelas } from './umaDelas.ts';
import { oVazioQueFalta, querComVasilhame, vasilhameDe } from './vasilhame.ts';

/** What a message does, as whoever knows the shop and its last question reads it, in the order in which it counts. */
export function aLuzDaMesa(mesa: Mesa, ditos: readonly Ato[]): readonly Ato[] {
  const mudancas = comMudancas(mesa, oVazioQueFalta(ditos)).map(deNovo(mesa)).flatMap(umaDelas(mesa));
  const semSobras = comOQueVaiNele(semDizerDeNovo(semOQueRecusa(mudancas)));
  const nomeados = comAConta(paraQuemPesa(mesa, semSobras))
    .map(comONomeAoLado(mesa))
    .map(emUmNome(mesa))
    .map(comALista)
    .flatMap(todasAssim(mesa))
    .flatMap(oQueLarga(mesa))
    .flatMap(emTroca(mesa));
  const corrigidos = eEsseTambem(mesa, naoEEssa(mesa, naVerdade(mesa, oQueListou(nomeados))));
  return oQueSaiAntes(soONome(mesa, comOQueEntra(corrigidos)));
}

/** "1 miojo não, não tenho onde fazer": the word behind it takes back what was hardly named. */
const semOQueRecusa = (atos: readonly Ato[]): readonly Ato[] =>
  atos.flatMap((um, i) => {
    const recusa = (outro?: Ato) => outro?.ato === 'tira' && outro.normal === 'nao';
    const emVez = atos[i + 2] && /^(?:entra|corrige)$/.test(atos[i + 2]?.ato ?? '');
    if (recusa(um) && atos[i - 1]?.ato === 'quer') return [];
    return um.ato === 'quer' && recusa(atos[i + 1]) && !emVez
      ? { ...um, coisas: um.coisas.slice(0, -1) }
      : um;
  });

/** "3 sem gás e 2 com", whose last word was read as a wish. */
function comOuSemIsso(coisa: Coisa, _: number, todas: readonly Coisa[]): Coisa {
  const [jeito = '', ...jeitos] = coisa.jeitos;
  if (!coisa.quantia || !/^(?:com|sem)$/i.test(jeito)) return coisa;
  const ditas = todas.flatMap((uma) => [uma.termo, ...(coisa.termo ? uma.jeitos.map(simplificar) : [])]);
  const [isso] = ditas.flatMap((dita) => /(?:^| )(?:com|sem) (\S+)$/.exec(dita)?.[1] ?? []);
  const termo = `${jeito.toLowerCase()} ${isso}`;
  if (!isso) return coisa;
  // "3 acarajé sem camarão e 1 abará com".
  return coisa.termo ? { ...coisa, jeitos: [termo, ...jeitos] } : { ...coisa, dita: termo, termo, jeitos };
}

/** "Uma com e uma sem gás". */
export function comAOutra(coisa: Coisa, _: number, todas: readonly Coisa[]): Coisa {
  if (!/^(?:com|sem)$/.test(coisa.termo)) return coisa;
  const [gas] = todas.flatMap(({ termo }) => /^(?:com|sem) (.+)$/.exec(termo)?.[1] ?? []);
  return gas ? { ...coisa, termo: `${coisa.termo} ${gas}`, dita: `${coisa.dita} ${gas}` } : coisa;
}

/** "Kit regulador e mangueira", "casquinha 1 bola": two things, where the shop has no one thing that is called so. */
const emUmNome =
  ({ procurar }: Mesa) =>
  (ato: Ato): Ato => {
    const coisas: Coisa[] = [];
    // "Uma com e uma sem gás".
    for (const coisa of (ato.ato === 'escolhe' ? ato.coisas.map(comAOutra) : ato.coisas).map(comOuSemIsso)) {
      const antes = coisas.at(-1);
      // "400 g de mussarela", whose grams were taken for a thing.
      const pesada = antes?.quantia?.contada && coisa.partitivo && !coisa.quantia && MEDIDA.test(antes.termo);
      if (pesada) {
        const conta = `${antes.conta} ${antes.dita}`;
        coisas[coisas.length - 1] = { ...coisa, conta, quantia: lerQuantia([antes.conta, antes.termo]) };
        continue;
      }
      // "4 lã rosa bebê 100g", "3 forminhas n 5": behind a count another one only tells which.
      const medido = `${antes?.termo} ${simplificar(coisa.conta)}`;
      const atras = coisa.termo === '' && coisa.quantia && ato.normal.includes(medido);
      if (atras && antes?.termo && antes.quantia?.medida === 'unidades') {
        const { como, sobrou, achados } = procurar(medido);
        const diz = ({ nome }: { nome: string }) =>
          new RegExp(`(?<!\\d)${coisa.quantia?.valor}(?!\\d)`).test(nome);
        const mede = coisa.quantia?.medida !== 'unidades';
        if (como === 'certo' && !sobrou && (mede || achados.every(diz))) {
          const jeitos = [...antes.jeitos, ...coisa.jeitos];
          coisas[coisas.length - 1] = {
            ...antes,
            termo: medido,
            dita: `${antes.dita} ${coisa.conta}`,
            jeitos,
          };
          continue;
        }
      }
      const comeco = antes?.termo ? ato.normal.indexOf(antes.termo) : -1;
      const meio = comeco + (antes?.termo.length ?? 0);
      const fim = ato.normal.indexOf(coisa.termo, meio) + coisa.termo.length;
      const [, ligado] = /^ (e|com|\d+) $/.exec(ato.normal.slice(meio, fim - coisa.termo.length)) ?? [];
      const termo = ato.normal.slice(comeco, fim);
      const juncao = `${antes?.termo.split(' ').at(-1)} ${ligado} ${coisa.termo.split(' ')[0]}`;
      const comAJuncao = ligado ? procurar.comEscrito(juncao) : [];
      const eUm = comAJuncao.length > 0 && procurar(termo).achados.some((um) => comAJuncao.includes(um));
      if (antes && eUm) {
        const dita = `${antes.dita} ${ligado} ${coisa.dita}`;
        coisas[coisas.length - 1] = { ...antes, termo, dita, jeitos: [...antes.jeitos, ...coisa.jeitos] };
      } else coisas.push(coisa);
    }
    return { ...ato, coisas };
  };

const MEDIDA = /^(?:kgs?|[kq]u?ilos?|g|gr|gramas?|ml|l|litros?|metros?)$/;

/** "Uma imagem dele", "santo antônio 1": what she counts stands beside the count, and was read as nothing. */
const comONomeAoLado =
  (mesa: Mesa) =>
  (ato: Ato): Ato => {
    const { procurar, mostrados } = mesa;
    // "Prato 2" is the second one.
    if (ato.ato !== 'quer' || mostrados.length > 0 || temPratos(mesa)) return ato;
    const nomear = (coisa: Coisa, ditas: string): Coisa => {
      const palavras = ditas.split(' ');
      const quantas = palavras.findLastIndex((_, i) => {
        const nome = palavras.slice(0, i + 1).join(' ');
        const { como, pontos, sobrou } = procurar.nomeia(nome) ? procurar(nome) : SEM_ACHADO;
        return como === 'certo' && pontos > 0.9 && !sobrou;
      });
      const termo = palavras.slice(0, quantas + 1).join(' ');
      return termo ? { ...coisa, dita: termo, termo, atras: palavras.slice(quantas + 1).join(' ') } : coisa;
    };
    const [unica, outra] = ato.coisas;
    const soConta = unica?.termo === '' && unica.quantia?.contada && !outra;
    if (soConta && unica.atras === '') {
      // "Põe mais dois" names nothing, whatever is called "mais" somewhere.
      const ditas = ato.normal
        .replace(PEDE, '')
        .replace(/ \d+$/, '')
        .split(' ')
        .filter((uma) => uma !== simplificar(unica.conta) && !NADA_NOMEIA.test(uma));
      return ditas.length > 0 ? { ...ato, coisas: [nomear(unica, ditas.join(' '))] } : ato;
    }
    // "20 peças e um temaki", of a platter that is called so.
    const peloNumero = (coisa: Coisa): Coisa => {
      const dito = `${coisa.quantia?.valor} ${coisa.termo}`;
      const [qual, outro] =
        coisa.termo && coisa.quantia?.contada
          ? procurar.comEscrito(dito).filter(({ nome }) => simplificar(nome).endsWith(` ${dito}`))
          : [];
      const soEsse = qual && !outro && procurar(coisa.termo).como === 'nada';
      const nome = soEsse ? semAcentos(qual.nome) : '';
      return nome ? { ...coisa, dita: qual?.nome ?? '', termo: nome, quantia: null, conta: '' } : coisa;
    };
    const coisas = ato.coisas
      .map(peloNumero)
      .map((coisa) =>
        coisa.termo === '' && coisa.quantia && coisa.atras ? nomear(coisa, simplificar(coisa.atras)) : coisa,
      );
    return { ...ato, coisas };
  };

const SEM_ACHADO = { como: 'nada', pontos: 0, sobrou: false } as const;

/** "1 coca", and then "não, coca zero": the other one of its kind. */
const naoEEssa = (mesa: Mesa, atos: readonly Ato[]): readonly Ato[] =>
  atos.map((um, i) => {
    const [coisa, outra] = um.coisas;
    const linha = mesa.entraram.at(-1);
    const nega = um.ato === 'quer' && atos[i - 1]?.ato === 'nao' && mesa.duvidas.length === 0;
    if (!nega || !linha || !coisa?.termo || outra || coisa.quantia || coisa.mais) return um;
    const { como } = mesa.procurar.entre(coisa.termo, mesa.procurar.daEspecie(linha.nome));
    return como === 'certo' ? { ...um, ato: 'entra' } : um;
  });

/** "Tira o gelo", and then "e o carvão", which the cart holds: that goes too. */
const eEsseTambem = (mesa: Mesa, todos: readonly Ato[]): readonly Ato[] => {
  // "Tira um bife e uma coca", whose second half was hardly read.
  const atos = todos.map((um, i) => {
    const antes = todos[i - 1];
    const segue =
      antes?.ato === 'tira' &&
      antes.coisas.length > 0 &&
      /^(?:quer|entra)$/.test(um.ato) &&
      /^e (?!(?:bot|p[oõ]e|coloc|mand|tra[gz]|quer|adicion|inclu))/.test(um.normal);
    const tem = um.coisas.every(({ termo }) => termo && linhasChamadas(mesa, termo).length === 1);
    return segue && um.certeza < METADE && um.coisas.length > 0 && tem
      ? { ...um, ato: 'tira', coisas: um.coisas.map((uma) => ({ ...uma, certeza: 1 })) }
      : um;
  });
  const [ato, outro] = atos;
  const tirou = mesa.faltaram.some(({ saiu }) => saiu);
  if (!tirou || ato?.ato !== 'quer' || outro || ato.coisas.length === 0) return atos;
  const tem = ato.coisas.every(
    ({ termo, quantia, mais }) => termo && !quantia && !mais && linhasChamadas(mesa, termo).length === 1,
  );
  return tem && soDizCoisas(ato.normal, ato.coisas) ? [{ ...ato, ato: 'tira' }] : atos;
};

/** "Só 1 red bull", and then "na verdade". */
const naVerdade = (mesa: Mesa, atos: readonly Ato[]): readonly Ato[] =>
  atos.map((um, i) => {
    const seguinte = atos[i + 1];
    const corrigido = um.ato === 'quer' && seguinte?.ato === 'corrige' && seguinte.coisas.length === 0;
    // "Mais um x-tudo, na verdade" is one more all the same.
    const temTodas = um.coisas.every(
      ({ termo, mais }) => termo && !mais && linhasChamadas(mesa, termo).length === 1,
    );
    return corrigido && um.coisas.length > 0 && temTodas ? { ...um, ato: 'corrige' } : um;
  });

/**
 * "Muda 2 frango pra bife" and "é o disjuntor de 32, não de 20", read as one correction: something goes, and something
 * comes in its place.
 */
const emTroca =
  (mesa: Mesa) =>
  (um: Ato): readonly Ato[] => {
    const [coisa, vem, outra] = um.coisas;
    if (um.ato !== 'corrige' || !coisa?.termo || outra) return [um];
    const tira = (sai: Coisa) => ({
      ...um,
      ato: 'tira',
      normal: sai.termo,
      coisas: [{ ...sai, certeza: 1 }],
    });
    const entra = (uma: Coisa) => ({ ...um, ato: 'entra', coisas: [{ ...uma, certeza: 1 }] });
    if (vem) {
      const entre = um.normal.slice(um.normal.indexOf(coisa.termo) + coisa.termo.length);
      const porIsso = TROCA.test(um.normal) && /^ (?:por|pel[oa]s?|pr[oa]s?|para)\b/.test(entre);
      return porIsso && linhasChamadas(mesa, coisa.termo).length === 1 ? [tira(coisa), entra(vem)] : [um];
    }
    const [, negado = ''] = /\bnao (?:(?:eh?|[oa]s?) )*(.+)$/.exec(um.normal) ?? [];
    const palavras = negado.split(' ', PALAVRAS_DE_UM_NOME);
    const noCarrinho = deVenda(mesa, mesa.carrinho);
    for (let quantas = negado ? palavras.length : 0; quantas > 0; quantas--) {
      const termo = palavras.slice(0, quantas).join(' ');
      // "Não, melhor 8 casquinhas" calls nothing "melhor".
      if (apontaUm(termo)) continue;
      const { como, achados } = mesa.procurar.entre(termo, noCarrinho);
      const [errado, mais] = como === 'certo' ? achados : [];
      if (errado && !mais && !mesa.procurar(coisa.termo).achados.includes(errado))
        return [tira({ ...SEM_NOME, dita: errado.nome, termo: semAcentos(errado.nome) }), entra(coisa)];
    }
    return [um];
  };

const TODAS_ASSIM =
  /^(?:(?:na verdade|entao|pode ser|podem ser|quero|faz|poe|bota|deixa|melhor|coloca|manda|e) )*(?:tod[oa]s|tudo)(?: (?:[oa]s|eles|elas))? (.+?)(?: (?:podem? ser|por favor|mesmo|entao|ta))*$/;

const VIRAM: ReadonlySet<string> = new Set(['quer', 'corrige', 'entra', 'escolhe', 'nota', 'pergunta']);

/** "Todos de doce de leite, pode ser?", with two of them and two others of their kind in the cart. */
const todasAssim =
  (mesa: Mesa) =>
  (um: Ato): readonly Ato[] => {
    const { carrinho, procurar, ficam } = mesa;
    const [, dito = ''] = VIRAM.has(um.ato) ? (TODAS_ASSIM.exec(um.normal) ?? []) : [];
    if (!dito || (um.ato === 'pergunta' && !/\bpodem? ser\b/.test(um.normal))) return [um];
    for (const linha of carrinho.toReversed()) {
      const especie = procurar.daEspecie(linha.nome);
      const delas = carrinho.filter((outra) => deVenda(mesa, [outra]).some((um) => especie.includes(um)));
      if (delas.length < 2) continue;
      const { como, achados } = procurar.entre(dito, especie);
      const [qual, outro] = como === 'certo' ? parentes(achados, linha.nome) : [];
      if (!qual || outro) continue;
      const quantas = delas.reduce((soma, uma) => soma + (ficam.get(uma) ?? 0), 0);
      const chamar = (nome: string): Coisa => ({ ...SEM_NOME, dita: nome, termo: semAcentos(nome) });
      return [
        ...delas
          .filter(({ nome }) => nome !== qual.nome)
          .map(({ nome }) => ({ ...um, ato: 'tira', normal: simplificar(nome), coisas: [chamar(nome)] })),
        { ...um, ato: 'entra', coisas: [{ ...chamar(qual.nome), quantia: lerQuantia([String(quantas)]) }] },
      ];
    }
    return [um];
  };

const PALAVRAS_DE_UM_NOME = 5;

/** What she gives up beside something else, or in words that were hardly read as that. */
const oQueLarga =
  (mesa: Mesa) =>
  (um: Ato): readonly Ato[] => {
    const tem = ({ termo }: Coisa) => termo !== '' && linhasChamadas(mesa, termo).length === 1;
    const tira = (quais: readonly Coisa[]) => ({
      ...um,
      ato: 'tira',
      coisas: quais.map((uma) => ({ ...uma, certeza: 1 })),
    });
    const [primeira, outra] = um.coisas;
    // "O vermelho não", and not "o vermelho não acho bonito".
    const recusa = um.ato === 'tira' ? /^não\b/i : um.ato === 'fala' ? /^não(?: quero)?(?: mais)?$/i : null;
    if (recusa && primeira && !outra && recusa.test(primeira.atras) && tem(primeira))
      return [tira([primeira])];
    // "Faz 10 brigadeiros e deixa os beijinhos pra lá": one is counted anew, and the other goes.
    const largadas = /^(?:quer|corrige)$/.test(um.ato)
      ? um.coisas.filter((uma) => PRA_LA.test(simplificar(uma.atras)) && tem(uma))
      : [];
    if (largadas.length > 0) {
      const ficam = um.coisas.filter((uma) => !largadas.includes(uma));
      return [...(ficam.length > 0 ? [{ ...um, coisas: ficam }] : []), tira(largadas)];
    }
    // "A de chocolate deixa, só as duas salgadas".
    const deixa = um.ato === 'corrige' && primeira && um.normal.includes(`${primeira.termo} deixa`);
    return deixa && tem(primeira) ? [tira([primeira])] : [um];
  };

const PRA_LA = /^(?:pr[ao]|para) la\b/;

/** "Em vez dessa", and no word of what should go. */
export const dizNoLugar = ({ normal }: Ato): boolean => /\b(?:em vez|ao inves|no lugar)\b/.test(normal);

/** "O arroz pode ser o de 1 kg em vez do grande": what should go was named already. */
const semDizerDeNovo = (atos: readonly Ato[]): readonly Ato[] =>
  atos.filter(
    (um, i) =>
      !(um.ato === 'tira' && dizNoLugar(um) && atos[i - 1]?.ato === 'entra' && atos[i - 2]?.ato === 'tira'),
  );

/** "No de 700 põe nutella" takes nothing away: it goes on top. */
const comOQueVaiNele = (atos: readonly Ato[]): readonly Ato[] =>
  atos.flatMap((um, i) => {
    const nele = (outro?: Ato) =>
      outro?.ato === 'tira' &&
      outro.coisas.length > 0 &&
      /^n[ao]s? /.test(outro.normal) &&
      outro.coisas.every(({ onde }) => onde);
    if (nele(um) && atos[i + 1]?.ato === 'entra') return [];
    return nele(atos[i - 1]) && um.ato === 'entra' ? { ...um, ato: 'quer' } : um;
  });

/** "Troca a tinta pela… pequena, que serve": what comes in was taken for talk; "bota suco… no lugar": for more. */
const comOQueEntra = (atos: readonly Ato[]): readonly Ato[] =>
  atos.flatMap((um, i) => {
    const [antes, seguinte] = [atos[i - 1], atos[i + 1]];
    // "Deixa só um de camarão e bota um de queijo": nothing has left for it, so it comes besides.
    const alem =
      um.ato === 'entra' && um.certeza < METADE && antes?.ato === 'corrige' && /^e /.test(um.normal);
    if (alem && antes.coisas.some(({ quantia }) => quantia))
      return { ...um, ato: 'quer', coisas: um.coisas.map((uma) => ({ ...uma, certeza: 1 })) };
    const soDizOnde = (uma?: Ato) =>
      uma?.coisas.length === 0 && (uma.ato === 'entra' || (uma.ato === 'tira' && dizNoLugar(uma)));
    const pede = (uma?: Ato) => uma?.ato === 'quer' && uma.coisas.length > 0;
    if (pede(um) && soDizOnde(seguinte)) return { ...um, ato: 'entra' };
    // "Muda 6 pra brahma".
    const soConta = um.ato === 'corrige' && um.coisas.every(({ termo, quantia }) => !termo && quantia);
    if (soConta && um.coisas.length > 0 && seguinte?.ato === 'entra')
      return { ...um, ato: 'tira', coisas: um.coisas.map((uma) => ({ ...uma, certeza: 1 })) };
    const semNada = soDizOnde(um) || (um.ato === 'corrige' && um.coisas.length === 0);
    if (soDizOnde(um) && pede(antes)) return [];
    return semNada && seguinte?.ato === 'conversa'
      ? { ...um, normal: `${um.normal} ${seguinte.normal}` }
      : um;
  });

/** "Uma dessas é p", "uma das cocas é zero": the count was taken for one more. */
const comAConta = (atos: readonly Ato[]): readonly Ato[] =>
  atos.flatMap((um, i) => {
    const contaDe = (outro?: Ato) => {
      const [coisa, mais] = outro && /^(?:quer|escolhe)$/.test(outro.ato) ? outro.coisas : [];
      return coisa?.termo === '' && !mais ? coisa.quantia : null;
    };
    const soDizQual = (outro?: Ato) =>
      outro?.ato === 'corrige' &&
      (outro.coisas.length === 1 || (outro.coisas.length === 2 && /^d[ao]s /.test(outro.normal))) &&
      !outro.coisas[0]?.quantia;
    if (contaDe(um) && soDizQual(atos[i + 1])) return [];
    const quantia = contaDe(atos[i - 1]);
    if (!quantia || !soDizQual(um)) return um;
    return {
      ...um,
      coisas: um.coisas.map((uma, lugar) => (lugar === 0 ? { ...uma, quantia, delas: true } : uma)),
    };
  });

/** Half surely read, and the last of several that she surely orders: where a list ends it is hard to tell alone. */
function comALista(um: Ato): Ato {
  const certas = um.coisas.filter(({ certeza }) => certeza >= CERTEZA).length;
  const quase = certas > 1 && certas === um.coisas.length - 1;
  if (um.ato !== 'quer' || !quase) return um;
  return { ...um, coisas: um.coisas.map((uma) => (uma.certeza > METADE ? { ...uma, certeza: 1 } : uma)) };
}

const METADE = 0.5;

const SO_TALVEZ = 0.9;

/** "Farinha, fermento, leite": in the middle of what she orders, names alone are ordered too. */
const oQueListou = (atos: readonly Ato[]): readonly Ato[] =>
  atos.map((um, i) => {
    const naLista = [atos[i - 1], atos[i + 1]].some((outro) => outro?.ato === 'quer');
    if (um.ato !== 'fala' || um.coisas.length === 0) return um;
    if (naLista && soDizCoisas(um.normal, um.coisas)) return { ...um, ato: 'quer' };
    // "Guaraná e sal, o sal é o do potinho", hardly taken for talk: she is asked, and never left without an answer.
    const [primeira, outra] = um.coisas;
    const comeca = outra && primeira?.termo && um.normal.startsWith(primeira.termo) && um.certeza < CERTEZA;
    const talvez = ({ certeza, ...uma }: Coisa) => ({ ...uma, certeza: Math.min(certeza, SO_TALVEZ) });
    return comeca ? { ...um, ato: 'quer', coisas: um.coisas.map(talvez) } : um;
  });

const SO_QUANTAS = /^(?:(?:so|apenas|quero|manda) )*(\w+)(?: (?:so|apenas|unidades?))*$/;

/**
 * "Pão de queijo", and no word beside it, can hardly mean anything else. Neither can "dágua" behind "qual farinha?",
 * nor "só um" behind an offer.
 */
function soONome(mesa: Mesa, atos: readonly Ato[]): readonly Ato[] {
  const { duvidas, mostrados, procurar } = mesa;
  const [ato, outro] = atos;
  if (!ato || outro) return atos;
  const { normal, dito, coisas } = ato;
  const nadaAEscolher = ato.ato === 'escolhe' && duvidas.length + mostrados.length === 0;
  const contadas = coisas.length > 0 && coisas.every(({ termo, quantia }) => termo && quantia);
  if ((ato.ato === 'quer' && coisas.length > 0) || (nadaAEscolher && contadas))
    if (soDizCoisas(normal, coisas))
      return [{ ...ato, ato: 'quer', coisas: coisas.map((uma) => ({ ...uma, certeza: 1 })) }];
  // "O formigueiro, inteiro": nobody only talks in the very name of a thing. She is asked.
  const pedido = normal.replace(PEDE, '');
  const [, conta = '', nome = pedido] = CONTADA.exec(pedido) ?? [];
  const quantia = lerQuantia([conta]);
  // "Uma com ovo" is a wish.
  // "Tenho os garrafões vazios" wants none.
  const chama = SO_FALA.includes(ato.ato) && lerNome(nome)[0]?.depoisDe === '' && !JA_TEM.test(normal);
  const nomeado = chama && nome.split(' ').length < 6 ? procurar(nome) : null;
  if (nomeado?.como === 'certo' && nomeado.pontos > 0.9 && !nomeado.sobrou) {
    const dita = dito
      .trim()
      .split(' ')
      .slice(quantia ? 1 : 0)
      .join(' ');
    const coisa = { ...SEM_NOME, dita, termo: nome, quantia, conta, certeza: 0.8 };
    return [{ ...ato, ato: 'quer', coisas: [coisa] }];
  }
  // "Isso, com o garrafão", behind the water.
  const linha = linhaDeAntes(mesa);
  const vazia =
    linha && querComVasilhame(normal.replace(/^(?:isso|sim|e|mas) /, ''))
      ? vasilhameDe(linha, mesa.aVenda)
      : null;
  if (linha && vazia) {
    const coisa = { ...SEM_NOME, dita: vazia.nome, termo: semAcentos(vazia.nome) };
    return [{ ...ato, ato: 'quer', coisas: [{ ...coisa, quantia: lerQuantia([String(linha.quantidade)]) }] }];
  }
  // Behind the lunch box that has just come in, and sold by itself: the kitchen reads the wish all the same.
  const [, porCima = '', onde = ''] = ato.ato === 'nota' ? (COM_POR_CIMA.exec(normal) ?? []) : [];
  const extra = porCima && linhaDeAntes(mesa) ? procurar(porCima) : null;
  if (extra?.como === 'certo' && extra.achados.every((um) => simplificar(um.nome) === porCima))
    return [
      { ...ato, ato: 'quer', coisas: [{ ...SEM_NOME, dita: porCima, termo: porCima, atras: onde }] },
      ato,
    ];
  const opcoes = deVenda(mesa, duvidas[0]?.opcoes ?? mostrados);
  const mudanca = SO_FALA.includes(ato.ato) && opcoes.length === 0 ? oQueMuda(mesa, normal) : [];
  if (mudanca.length > 0) return [{ ...ato, ato: 'corrige', coisas: mudanca }];
  if (coisas.length > 0 || opcoes.length === 0) return atos;
  // "Manda um para o restaurante, entrar pela porta de trás", of what she was shown, taken for a wish alone.
  const [, tantas = ''] = ato.ato === 'nota' ? (MANDA_TANTAS.exec(normal) ?? []) : [];
  const mandadas = lerQuantia([tantas]);
  if (mandadas && opcoes.length === 1)
    return [{ ...ato, ato: 'quer', coisas: [{ ...SEM_NOME, conta: tantas, quantia: mandadas }] }, ato];
  const quantas = lerQuantia([SO_QUANTAS.exec(normal)?.[1] ?? '']);
  if (quantas && opcoes.length === 1)
    return [{ ...ato, ato: 'quer', coisas: [{ ...SEM_NOME, quantia: quantas }] }];
  const comESem = UMA_COM_OUTRA_SEM.test(normal) ? comESemIsso(opcoes) : [];
  if (comESem.length > 0) return [{ ...ato, ato: 'escolhe', coisas: comESem }];
  const { como, achados } = procurar.entre(normal, opcoes);
  // "Só o gás" names what she was asked about, and refuses nothing.
  if (ato.ato === 'nao' && como === 'certo' && achados.length === opcoes.length) return [];
  const escolheu = como === 'certo' && achados.length < opcoes.length;
  return escolheu
    ? [{ ...ato, ato: 'escolhe', coisas: [{ ...SEM_NOME, dita: dito.trim(), termo: normal }] }]
    : atos;
}

const UMA_COM_OUTRA_SEM = /^(?:uma?|1|metade) com e (?:[oa] )?(?:outr[oa]|uma?|1|metade) sem$/;

/** "Uma com e outra sem", to "qual água?". */
function comESemIsso(opcoes: readonly { nome: string }[]): Coisa[] {
  const [sem] = opcoes.flatMap(({ nome }) => /\bsem (.+)$/.exec(simplificar(nome))?.[1] ?? []);
  const termos =
    sem && opcoes.some(({ nome }) => simplificar(nome).includes(`com ${sem}`))
      ? [`com ${sem}`, `sem ${sem}`]
      : [];
  return termos.map((termo) => ({ ...SEM_NOME, dita: termo, termo }));
}

const JA_TEM = /^(?:eu |ja |aqui )*(?:tenho|temos|tinha|comprei|ganhei)\b/;

/** "Com ovo frito em cima", "com uma bola de sorvete em cada". */
const COM_POR_CIMA = /^com (?:uma? )?(.+) ((?:em|por) cima|em cada)(?: \w+)?$/;

const MANDA_TANTAS =
  /^(?:entao |me )*(?:manda|ve|traz|traga|mande|separa|separe|quero|bota|coloca) (\w+) (?:pr[oa]|para|ai|aqui|por favor)\b/;

const MUDA = /^(?:(.+) )?(?:pode ser|na (?:vdd|verdade|real)|(?:nao )?pera) (.+?)(?: ta bom| so| mesmo)?$/;

/** "Pode ser de frango", "na vdd de 700", "o café pode ser pequeno": another one of what she has just ordered. */
function oQueMuda(mesa: Mesa, normal: string): Coisa[] {
  const { procurar } = mesa;
  const [, deQue = '', qual = ''] = MUDA.exec(normal) ?? [];
  const citadas = deQue ? linhasChamadas(mesa, deQue.replace(/^[oa]s? /, '')) : [];
  const linha = deQue === '' || deQue === 'nao' ? linhaDeAntes(mesa) : citadas[0];
  if (!qual || !linha || citadas.length > 1) return [];
  const chamar = (termo: string): Coisa => ({ ...SEM_NOME, dita: termo, termo });
  if (/^\d{1,2}$/.test(qual)) return [{ ...SEM_NOME, quantia: lerQuantia([qual]) }];
  const { como, achados } = procurar.entre(qual, procurar.daEspecie(linha.nome));
  const outra = como === 'certo' && achados.length === 1 && achados[0]?.nome !== linha.nome;
  return outra ? [...(citadas.length > 0 ? [chamar(linha.nome)] : []), chamar(qual)] : [];
}

/** "10 olhos de sogra". */
const CONTADA = /^(\d{1,2}|uma?|d(?:ois|uas)|tres|quatro|cinco|seis) (.+)$/;

const NADA_NOMEIA = /^(?:mais|outr[oa]s?|[dn]?el[ea]s?|d?ess[ea]s?|so|ai|e|entao|por|favor|pf|tambem|tb)$/;

const PEDE = /^(?:quero|queria|me ve|manda|traz|poe|bota|coloca) | (?:nel[ea]|junto|ai|tambem)$/g;

const ENTRE_COISAS = /^(?:e|mais|d[eoa]|[oa]s?|cada|\d.*|kgs?|g|gramas?|quilos?|kilos?|unidades?|un|x)$/;

/** "Cebola, batata e alho, um quilo de cada": names and counts, and not a word beside them. */
export function soDizCoisas(normal: string, coisas: readonly Coisa[]): boolean {
  const nomes = new Set(coisas.flatMap(({ termo }) => termo.split(' ')));
  return normal
    .split(' ')
    .every((palavra) => nomes.has(palavra) || ENTRE_COISAS.test(palavra) || POR_EXTENSO.has(palavra));
}

/** "Quero guaraná no lugar da coca": what comes in the place of something is read after it. */
const oQueSaiAntes = (atos: readonly Ato[]): readonly Ato[] =>
  atos.flatMap((ato, i) => {
    const troca = (de: number) => atos[de]?.ato === 'entra' && atos[de + 1]?.ato === 'tira';
    const trocado = (de: number) => troca(de) && atos[de - 1]?.ato !== 'tira';
    if (trocado(i)) return atos.slice(i, i + 2).toReversed();
    return trocado(i - 1) ? [] : ato;
  });
