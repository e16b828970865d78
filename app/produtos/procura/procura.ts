import { semAcentos } from '../../lingua/frases.ts';
import { classeDe } from '../../lingua/marcador/classes.ts';
import { medidaQueSepara } from '../../lingua/medidas.ts';
import type { Procuravel } from '../tipos.ts';
import { abrirIndice, DE_SEM_QUILO, type Indice, PELA_PRATELEIRA } from './indice.ts';
import { COMUNS, lerNome, type Peca, SEM } from './nome.ts';
import { excluidos, nomeados, queSeChamam } from './nomeados.ts';
import { comOutrosNomes } from './outrosNomes.ts';
import { CORTES, ESPECIES_DA_MARCA, ehRecheada } from './palavras/especies.ts';
import { noSingular } from './plural.ts';
import { type Nota, PELO_SILENCIO, pontuar } from './pontos.ts';
import { lerSuperlativo } from './superlativo.ts';
import { lerTermo, nasPalavrasDaLoja, nomeiaAlgo, semNomeNenhum, soDizComo, soDizQual } from './termo.ts';

/** What a shop has of something that somebody named. */
export interface Procurado<T> {
  /**
   * `certo`: it is one of these, and of several only she can tell which. `palpite`: it may be one of these, and nobody
   * sells it unasked. `nada`: the shop has no such thing.
   */
  como: 'certo' | 'palpite' | 'nada';
  achados: readonly T[];
  /** How well they fit, from 0 to 1. */
  pontos: number;
  /** Her words held more than any name can: "saia 38", "capinha do moto". */
  sobrou: boolean;
  /** What else of its kind there is, where nothing was found: to be told, never to be sold in its place. */
  parecidos: readonly T[];
}

export interface Procura<T> {
  (termo: string): Procurado<T>;
  /** Only among these, where a word that tells them apart is name enough: "a de 2 litros". */
  entre(termo: string, quais: readonly T[]): Procurado<T>;
  /** Whether a term names a thing, and no package or way of wanting it. */
  nomeia(termo: string): boolean;
  /** Whether it only tells which one of something: "branca", "a grande". */
  dizQual(termo: string): boolean;
  /** All that is called by the same word as a term: "coca", of "coca lata". */
  daEspecie(termo: string): readonly T[];
}

const NADA = { como: 'nada', achados: [], pontos: 0, sobrou: false, parecidos: [] } as const;

/** The surer outcome first, then the one that leaves no word over, then the one that fits better. */
const valorDe = ({ como, sobrou, pontos }: Procurado<unknown>): number =>
  ({ nada: 0, palpite: 1, certo: 2 })[como] - (sobrou ? 0.5 : 0) + pontos / 10;

/** A synonym counts nearly as much as the word. */
const OUTRO_NOME = 0.97;

/** From here on there is no doubt left but which of several. */
const CERTO = 0.88;
/** An answer may be misspelt: there are only so many that it can mean. */
const ENTRE_POUCOS = 0.78;
const PALPITE = 0.6;
const MEIO = 0.5;
/** Products so close to each other fit equally well. */
const MARGEM = 0.05;

/** The one way from a customer's words to products. */
export function abrirProcura<T extends Procuravel>(
  lista: readonly T[],
  serve: (registro: T) => boolean = () => true,
): Procura<T> {
  const indice = abrirIndice(lista);
  const { lidos } = indice;
  const quais = (notas: readonly Nota[]): T[] => notas.flatMap(({ lugar }) => lista[lugar] ?? []);

  function avaliar(pecas: readonly Peca[], entre?: ReadonlySet<number>): Nota[] {
    return pontuar(pecas, indice, entre).filter(({ lugar }) => {
      const registro = lista[lugar];
      return registro !== undefined && serve(registro);
    });
  }

  /** With `destes`, only among these, as if there was nothing else. */
  function procurar(pecas: readonly Peca[], destes?: ReadonlySet<number>): Procurado<T> {
    const todas = avaliar(pecas).filter(({ lugar }) => !destes || destes.has(lugar));
    const fora = excluidos(pecas, indice);
    const notas = todas.filter(({ lugar }) => !fora.has(lugar));
    const parentes = daCabeca(pecas, todas);
    const nada = { ...NADA, parecidos: quais(parentes) };
    const [melhor] = notas;
    if (!melhor) return nada;
    if (semNomeNenhum(pecas) && !ehQuaseTudo(notas)) return oUnicoAssim(pecas, notas);
    const iguais = osChamadosAssim(pecas, melhores(notas));
    const semTamanho = pecas.length > 1 && peloTamanho(pecas, iguais, (resto) => procurar(resto, destes));
    if (semTamanho) return semTamanho;
    if (dizOContrario(melhor)) return nada;

    const { pontos, deCada } = melhor;
    const explica = (i: number) => (deCada[i] ?? 0) >= MEIO;
    const faltou = pecas.some(
      ({ tipo, depoisDe }, i) => tipo !== 'enfeite' && depoisDe !== 'para' && !explica(i),
    );
    const palavras = parentes.map(({ lugar }) => lidos[lugar]?.palavras ?? new Set<string>());
    const nomeiam = pecas.filter((uma, i) => explica(i) || !soDizComo(uma, palavras));
    if (faltou && parentes.length > 0 && nomeiam.length < pecas.length)
      return { ...procurar(nomeiam, destes), sobrou: true };

    // "De carne" is all of "pastel de carne" but what it is of.
    const deQue = pecas[0]?.depoisDe === 'de';
    const inteiros = osInteiros(pecas, iguais, deQue);
    const achados = quais(osMaisSimples(pecas, inteiros.length > 0 ? inteiros : iguais));
    // "Capinha pro samsung": whose it is, the shop has to read.
    const sobrou = pecas.some(
      ({ tipo, depoisDe }, i) => tipo === 'nome' && depoisDe === 'para' && !explica(i),
    );
    if (!faltou && pontos >= PALPITE) {
      const certo =
        pontos >= CERTO && (!soDizQual(pecas, indice) || soPodeSer(notas)) && !soEFeitoDisso(pecas, iguais);
      return { ...NADA, como: certo ? 'certo' : 'palpite', achados, pontos, sobrou };
    }
    // "Coxinha com catupiry" and "coxinha especial", where there is only the plain one.
    const soSemIsso = pecas.every(
      ({ tipo, depoisDe }, i) => tipo === 'enfeite' || depoisDe === 'com' || (deCada[i] ?? 0) >= CERTO,
    );
    const cabeca = pecas.findIndex(({ tipo }) => tipo === 'nome');
    const daEspecie = cabeca < 0 || explica(cabeca);
    const talvez = daEspecie && pontos >= MEIO && ((inteiros.length > 0 && !deQue) || soSemIsso);
    return talvez ? { ...NADA, como: 'palpite', achados, pontos } : nada;
  }

  /** Of several cakes "cenoura" is the one; the only omelette is no "queijo", and an extra of it is. */
  function soEFeitoDisso(pecas: readonly Peca[], [nota, outra]: readonly Nota[]): boolean {
    const [dita, mais] = pecas.filter(({ tipo }) => tipo === 'nome');
    if (!nota || outra || !dita || mais || dita.depoisDe) return false;
    const especie = lidos[nota.lugar]?.nomes[0]?.[0]?.palavra ?? '';
    const feito = nota.deCada[pecas.indexOf(dita)] === DE_SEM_QUILO;
    return feito && daMesmaEspecie([nota]) === 1 && !/^(?:adicional|extra|borda)$/.test(especie);
  }

  /** "Presunto" is "PRES COZ FAT" and no "CROISS PRES QJO". */
  function osChamadosAssim(pecas: readonly Peca[], notas: Nota[]): Nota[] {
    const cabeca = pecas.find(({ tipo }) => tipo === 'nome');
    if (!cabeca || pecas[0]?.depoisDe) return notas;
    const assim = queSeChamam([cabeca], indice);
    const deles = notas.filter(({ lugar }) => assim.has(lugar));
    return deles.length > 0 ? deles : notas;
  }

  /** "Rolo de 2,5 mm", where one thing alone comes so. */
  function oUnicoAssim(pecas: readonly Peca[], notas: readonly Nota[]): Procurado<T> {
    const assim = nomeados(pecas, indice);
    const embalado = pecas.length > 1 && pecas.some(({ tipo }) => tipo !== 'medida');
    const achados = quais(notas.filter(({ lugar }) => assim.has(lugar)));
    return embalado && achados.length === 1 ? { ...NADA, como: 'palpite', achados, pontos: PALPITE } : NADA;
  }

  /** Every word has to tell them apart: these are all of the kind, whatever they are called. */
  function procurarEntre(pecas: readonly Peca[], entre: ReadonlySet<number>): Procurado<T> {
    const notas = avaliar(pecas, entre);
    const [melhor] = notas;
    if (!melhor || pecas.length === 0) return NADA;
    const iguais = melhores(notas);
    // "A normal", of one with and one without sugar.
    if (pecas.every(({ palavra }, i) => COMUNS.has(palavra) && !melhor.deCada[i]))
      return { ...NADA, como: 'certo', achados: quais(osMaisSimples(pecas, iguais)), pontos: 1 };
    const todos: Procurado<T> = { ...NADA, como: 'certo', achados: quais(notas), pontos: 1 };
    const semTamanho = peloTamanho(pecas, iguais, (resto) =>
      resto.length > 0 ? procurarEntre(resto, entre) : todos,
    );
    if (semTamanho) return semTamanho.achados.length < notas.length ? semTamanho : NADA;
    const faltou = pecas.some(({ tipo }, i) => tipo !== 'enfeite' && (melhor.deCada[i] ?? 0) < MEIO);
    if (faltou || melhor.pontos < PALPITE) return NADA;
    // "Sem açúcar", of coffees whose names say nothing of sugar.
    const soTira = pecas.every(({ palavra }) => palavra.startsWith(SEM) && !indice.mencoes.has(palavra));
    if (soTira && iguais.length === notas.length) return todos;
    const semEspecie = osInteiros(pecas, iguais, true);
    // "Espresso", of one that is called just so and a double one.
    const inteiros = semEspecie.length > 0 ? semEspecie : osInteiros(pecas, iguais, false);
    return {
      ...NADA,
      como: melhor.pontos >= ENTRE_POUCOS ? 'certo' : 'palpite',
      achados: quais(osMaisSimples(pecas, inteiros.length > 0 ? inteiros : iguais)),
      pontos: melhor.pontos,
    };
  }

  /** "Coca grande", of a bottle and a can: a size that none of the names tells. */
  function peloTamanho(
    pecas: readonly Peca[],
    iguais: readonly Nota[],
    semEle: (pecas: readonly Peca[]) => Procurado<T>,
  ): Procurado<T> | null {
    const tamanho = pecas.findIndex(({ tipo }) => tipo === 'tamanho');
    if (tamanho < 0 || iguais.some(({ deCada }) => deCada[tamanho])) return null;
    const achado = semEle(pecas.toSpliced(tamanho, 1));
    return { ...achado, achados: doTamanho(achado.achados, pecas[tamanho]?.palavra ?? '') };
  }

  /** How many there are of the one kind to which all of these belong; 0 where they are of several. */
  function daMesmaEspecie(notas: readonly Nota[]): number {
    const primeira = (lugar: number) => lidos[lugar]?.nomes[0]?.[0]?.palavra;
    const qual = primeira(notas[0]?.lugar ?? -1);
    const mesma = notas.every(({ lugar }) => primeira(lugar) === qual);
    return mesma ? lidos.filter((_, lugar) => primeira(lugar) === qual).length : 0;
  }

  /** "Um de 500", where there is little but açaí. */
  const ehQuaseTudo = (notas: readonly Nota[]): boolean =>
    daMesmaEspecie(notas) > 0 && daMesmaEspecie(notas) * 5 >= lista.length;

  /** "2 pequenas e uma grande": of what else, where a kitchen fills lunch boxes? */
  const soPodeSer = (notas: readonly Nota[]): boolean =>
    notas.every(({ lugar }) => ehRecheada(lidos[lugar]?.nomes[0]?.[0]?.palavra)) ||
    (daMesmaEspecie(notas) > 1 && ehQuaseTudo(notas));

  /** Those whose name is said whole, but for size and package; `semEspecie` where the kind went without saying. */
  function osInteiros(pecas: readonly Peca[], notas: readonly Nota[], semEspecie: boolean): readonly Nota[] {
    // "Uma batata" is no whole portion where there is half a one, and "tilápia" no whole fish beside its fillet.
    const temMeia = notas.some(({ lugar }) => PARTES.some((uma) => lidos[lugar]?.palavras.has(uma)));
    // "Combo Família" is no plain "combo" beside a "Combo Casal".
    const temTamanho = ({ lugar }: Nota) => lidos[lugar]?.nomes[0]?.some(({ tipo }) => tipo === 'tamanho');
    const soAlgumas = notas.some(temTamanho) && !notas.every(temTamanho);
    // "Bolo de rolo" is no plain "bolo", nor "Café Gelado" a plain "café".
    const seDiz = ({ tipo, palavra, depoisDe }: Peca) =>
      // "SUCO LARANJA 300" tells its size.
      (tipo === 'nome' && !/^\d{3}$/.test(palavra)) ||
      COMUNS.has(palavra) ||
      palavra === 'mini' ||
      (/^(?:enfeite|embalagem)$/.test(tipo) && depoisDe === 'de') ||
      // "Doce de Leite em Barra" is as much a kind of its own as the one that is "Pastoso".
      (tipo === 'enfeite' && depoisDe === 'com') ||
      /^(?:gelad|quent)/.test(palavra) ||
      (soAlgumas && tipo === 'tamanho') ||
      (temMeia && INTEIRAS.includes(palavra));
    // Nor is it a pack of them, where single ones are sold.
    const avulsos = notas.some(({ lugar }) => lidos[lugar]?.nomes[0]?.[0]?.tipo === 'nome');
    return notas.filter(({ lugar }) =>
      lidos[lugar]?.nomes.some((nome) => {
        const emPacote = avulsos && VARIOS.has(nome[0]?.palavra ?? '') ? nome.slice(0, 1) : [];
        const dito = [...emPacote, ...(semEspecie ? nome.slice(1) : semMarca(nome)).filter(seDiz)];
        return dito.length > 0 && cobre(pecas, dito, indice);
      }),
    );
  }

  /** "Coxinha simples", of one with and one without cheese, where no name says "simples". */
  function osMaisSimples(pecas: readonly Peca[], notas: readonly Nota[]): readonly Nota[] {
    if (!pecas.some(({ palavra }, i) => COMUNS.has(palavra) && !notas[0]?.deCada[i])) return notas;
    const palavras = ({ lugar }: Nota) =>
      lidos[lugar]?.nomes[0]?.filter(({ tipo }) => tipo === 'nome').length;
    const menos = Math.min(...notas.map((nota) => palavras(nota) ?? 0));
    return notas.filter((nota) => palavras(nota) === menos);
  }

  /** "Marmita grande de strogonoff": what is in it is for the kitchen, unless the shop sells just that. */
  function procurarRecheada(pecas: readonly Peca[]): Procurado<T> | null {
    const recheio = pecas.findIndex(({ depoisDe }) => depoisDe === 'de' || depoisDe === 'com');
    if (recheio < 1 || !ehRecheada(pecas[0]?.palavra)) return null;
    const so = procurar(pecas.filter(({ tipo }, i) => i < recheio || tipo !== 'nome'));
    const toda = procurar(pecas);
    const vendeAssim = toda.como === 'certo' && toda.achados.every((um) => so.achados.includes(um));
    return vendeAssim || so.como !== 'certo' ? toda : { ...so, sobrou: true };
  }

  let copos: ReadonlySet<number> | undefined;
  /** What is sold by its size alone. */
  const lerCopos = (): ReadonlySet<number> =>
    new Set(
      [...lidos.keys()].filter((lugar) => {
        const [nome = []] = lidos[lugar]?.nomes ?? [];
        return nome.some(({ tipo }) => tipo === 'medida') && nome.every(({ tipo }) => tipo !== 'nome');
      }),
    );

  /** "Açaí de 500", where nearly all is sold by the cup and the names say no more than that. */
  function peloRecipiente(pecas: readonly Peca[]): Procurado<T> | null {
    const medidas = pecas.filter(({ tipo, palavra }) => tipo === 'medida' || /^\d{3,}$/.test(palavra));
    if (medidas.length === 0) return null;
    copos ??= lerCopos();
    if (copos.size * 10 < lista.length) return null;
    const achado = procurarEntre(medidas, copos);
    return achado.como === 'certo' ? { ...achado, como: 'palpite' } : null;
  }

  // One message looks for the same words many times.
  const ler = lembrando((termo) => lerTermo(termo, indice));
  function achar(termo: string): Procurado<T> {
    const chamados = (indice.chamados.get(semAcentos(termo)) ?? []).flatMap((lugar) => lista[lugar] ?? []);
    if (chamados.some(serve)) return { ...NADA, como: 'certo', achados: chamados.filter(serve), pontos: 1 };
    const pecas = ler(termo);
    const achado = acharPecas(pecas);
    const sabe = achado.como === 'certo' && !achado.sobrou;
    return sabe && nomeados(pecas, indice).size > 0 ? achado : comOutroNome(lerNome(termo), achado, sabe);
  }

  /**
   * What the register calls otherwise: "ox de 20" is an "Água Oxigenada 20 Volumes". With `sabe` it was found as said, though
   * no name says all of it: one that does is meant.
   */
  function comOutroNome(pecas: readonly Peca[], achado: Procurado<T>, sabe: boolean): Procurado<T> {
    let melhor = achado;
    let vale = valorDe(achado) - (sabe ? 0.2 : 0);
    const fora = excluidos(pecas, indice);
    for (const { pecas: outras, nome, chama, duvidoso } of comOutrosNomes(pecas)) {
      const dizem = nomeados(nome, indice);
      const assim = chama ? queSeChamam(outras, indice) : dizem;
      const destes = new Set([...dizem].filter((lugar) => assim.has(lugar) && !fora.has(lugar)));
      if (destes.size === 0 || (sabe && nomeados(outras, indice).size === 0)) continue;
      const outro = procurar(nasPalavrasDaLoja(outras, indice), destes);
      if (outro.como === 'nada') continue;
      const este: Procurado<T> = {
        ...outro,
        como: duvidoso ? 'palpite' : outro.como,
        pontos: outro.pontos * OUTRO_NOME,
      };
      if (valorDe(este) <= vale) continue;
      melhor = este;
      vale = valorDe(este);
    }
    return melhor;
  }

  function acharPecas(pecas: readonly Peca[]): Procurado<T> {
    const [primeira, ...resto] = pecas;
    // What helps against a headache is not for a robot to say.
    if (primeira?.palavra === 'remedio') return procurar(resto);
    const achado = procurarRecheada(pecas) ?? procurar(pecas);
    // "Lanche smash duplo" is a smash, and "2 lanches" any.
    const dizOGenero = GENEROS.has(noSingular(primeira?.palavra ?? '')) && !semNomeNenhum(resto);
    if (achado.como === 'nada' && dizOGenero) return procurar(resto);
    // "Pomada gelol", of a spray.
    const emOutraForma = achado.como === 'nada' && FORMAS.has(primeira?.palavra ?? '') && procurar(resto);
    if (emOutraForma && emOutraForma.como === 'certo') return { ...emOutraForma, como: 'palpite' };
    // "Manteiga de passar no pão", "lâmpada que gasta pouco", "fazer a sobrancelha".
    const verbo = pecas.findIndex(({ palavra }) => classeDe(palavra).startsWith('v'));
    const semVerbo = verbo === 0 ? resto : pecas.slice(0, verbo);
    const semUso = achado.como === 'nada' && verbo >= 0 && semVerbo.length > 0 && procurar(semVerbo);
    if (semUso && semUso.como !== 'nada') return { ...semUso, como: 'palpite', sobrou: true };
    const noCopo = achado.como === 'nada' ? peloRecipiente(pecas) : null;
    if (noCopo) return noCopo;
    // Without a coke there may be another soft drink.
    const especie = ESPECIES_DA_MARCA.get(primeira?.palavra ?? '');
    const semParecidos = achado.como === 'nada' && achado.parecidos.length === 0;
    return semParecidos && especie ? { ...achado, parecidos: procurar(lerNome(especie)).achados } : achado;
  }

  /** "O cimento mais barato". */
  function acharNaPonta(termo: string): Procurado<T> {
    const superlativo = lerSuperlativo(termo);
    const achado = superlativo?.resto ? achar(superlativo.resto) : null;
    const naPonta = achado?.como === 'certo' ? superlativo?.de(achado.achados) : [];
    if (achado && naPonta?.length) return { ...achado, achados: naPonta };
    const inteiro = achar(termo);
    // "Elástico largo", where the names only tell how many millimetres.
    const maisAssim = termo.replace(SO_O_PORTE, ' mais $1');
    const peloPorte = inteiro.como !== 'certo' && maisAssim !== termo ? acharNaPonta(maisAssim) : inteiro;
    return peloPorte.como === 'certo' ? peloPorte : inteiro;
  }

  /** "A mais comprida", "a lata maior". */
  function naPontaDestes(termo: string, estes: readonly T[]): Procurado<T> {
    const superlativo = lerSuperlativo(termo);
    if (!superlativo) return NADA;
    const { resto, de } = superlativo;
    // "O saco menor", "a mais curta serve".
    const nomeia = nomeiaAlgo(ler(resto)) && achar(resto).como !== 'nada';
    const entre = nomeia ? acharEntre(resto, estes).achados : estes;
    const achados = de(entre);
    return achados.length > 0 ? { ...NADA, como: 'certo', achados, pontos: 1 } : NADA;
  }

  function acharEntre(termo: string, estes: readonly T[]): Procurado<T> {
    const entre = new Set(estes.map((um) => lista.indexOf(um)));
    const pecas = ler(termo);
    const achado = procurarEntre(pecas, entre);
    if (achado.como !== 'nada') return achado;
    // "A grande pro labrador", and none of the names says for whom.
    const semPara = pecas.filter(({ depoisDe }) => depoisDe !== 'para');
    if (semPara.length > 0 && semPara.length < pecas.length) return procurarEntre(semPara, entre);
    // "O saco grande", where no name tells of sacks.
    const semEnfeites = pecas.filter(({ tipo }) => tipo !== 'enfeite');
    if (semEnfeites.length > 0 && semEnfeites.length < pecas.length) return procurarEntre(semEnfeites, entre);
    // "De queijo", of breads: "pão de queijo" is one word.
    const [cabeca = ''] = estes[0]?.nome.split(' ') ?? [];
    const juntas = ler(`${cabeca} ${termo}`);
    return juntas.length > pecas.length ? achado : procurarEntre(juntas, entre);
  }

  return Object.assign(lembrando(acharNaPonta), {
    entre(termo: string, estes: readonly T[]) {
      const naPonta = naPontaDestes(termo, estes);
      return naPonta.como === 'certo' ? naPonta : acharEntre(termo, estes);
    },
    nomeia: (termo: string) => nomeiaAlgo(ler(termo)),
    dizQual: (termo: string) => lerSuperlativo(termo)?.resto === '' || soDizQual(ler(termo), indice),
    daEspecie(termo: string) {
      const cabeca = ler(termo).find(({ tipo }) => tipo === 'nome');
      return cabeca ? quais(daCabeca([cabeca], avaliar([cabeca]))) : [];
    },
  });
}

function lembrando<R>(responder: (termo: string) => R): (termo: string) => R {
  const respostas = new Map<string, R>();
  return (termo) => {
    const resposta = respostas.get(termo) ?? responder(termo);
    respostas.set(termo, resposta);
    return resposta;
  };
}

const SO_O_PORTE = /(?<! mais) ((?:larg|gross|comprid|long|estreit|fin|curt)[oa]s?)$/;

const GENEROS = new Set(
  'folha lanche salgado salgadinho doce docinho bebida prato sanduiche hamburguer produto bife'.split(' '),
);

/** In which the same medicine comes. */
const FORMAS = new Set('pomada spray gotas xarope creme gel aerossol'.split(' '));

/** Where a name holds the word, those that only stand on such a shelf are others: "grão", beside ground coffee. */
function melhores(notas: readonly Nota[]): Nota[] {
  const iguais = notas.filter(({ pontos }) => pontos > (notas[0]?.pontos ?? 0) - MARGEM);
  const nomeiam = (i: number) => iguais.some(({ deCada }) => (deCada[i] ?? 0) > PELO_SILENCIO);
  return iguais.filter(({ deCada }) =>
    deCada.every((quanto, i) => (quanto !== PELA_PRATELEIRA && quanto !== PELO_SILENCIO) || !nomeiam(i)),
  );
}

/** A bottle is no can, and 5 kg are no 1 kg. */
const dizOContrario = ({ deCada }: Nota): boolean => deCada.some((quanto) => quanto < 0);

/** Those called by the first word that names. */
function daCabeca(pecas: readonly Peca[], notas: readonly Nota[]): Nota[] {
  const cabeca = pecas.findIndex(({ tipo }) => tipo === 'nome');
  return notas.filter(({ deCada }) => (deCada[cabeca] ?? 0) >= CERTO);
}

/** Behind its size a name tells who made it: "GALAO 20L CRYSTAL", "Gás P13 Ultragaz". */
function semMarca(nome: readonly Peca[]): readonly Peca[] {
  const medida = nome.findIndex(({ tipo }) => tipo === 'medida');
  return nome.filter(
    ({ palavra }, i) => medida < 0 || i < medida || !/^(?:marca|nova)$/.test(classeDe(palavra)),
  );
}

const cobre = (pecas: readonly Peca[], nome: readonly Peca[], { semelhantes }: Indice): boolean =>
  nome.every(({ palavra }) => pecas.some((dita) => (semelhantes(dita.palavra).get(palavra) ?? 0) > PALPITE));

const VARIOS = new Set(['pacote', 'caixa', 'fardo']);

const INTEIRAS = ['inteiro', 'inteira'];
const PARTES = ['meio', 'meia', ...CORTES];

/** Of things that only their measures tell apart, those of a size: the biggest is "grande". */
export function doTamanho<T extends { nome: string }>(quais: readonly T[], tamanho: string): readonly T[] {
  const medidas = medidaQueSepara(quais.map(({ nome }) => nome));
  if (!medidas) {
    // "Açaí grande", beside one that comes on a plate.
    const medidos = quais.filter(({ nome }) => lerNome(nome).some(({ tipo }) => tipo === 'medida'));
    return medidos.length > 1 && medidos.length < quais.length ? doTamanho(medidos, tamanho) : quais;
  }
  const emOrdem = [...new Set(medidas)].sort((a, b) => a - b);
  const lugar = /^(?:grande|gigante)$/.test(tamanho) ? 1 : tamanho === 'medio' ? 0.5 : 0;
  const qual = emOrdem[Math.floor((emOrdem.length - 1) * lugar)];
  return quais.filter((_, i) => medidas[i] === qual);
}
