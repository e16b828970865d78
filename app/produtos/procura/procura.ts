import { conjunto, semAcentos, simplificar } from '../../lingua/frases.ts';
import { classeDe } from '../../lingua/marcador/classes.ts';
import { medidaQueSepara } from '../../lingua/medidas.ts';
import type { Procuravel } from '../tipos.ts';
import { lerEscrita } from './escrita.ts';
import { abrirIndice } from './indice.ts';
import { abrirJuiz, type Julgado } from './julgar.ts';
import { type Memoria, memoria } from './memoria.ts';
import { COMUNS, COR, especieDe, lerNome, type Peca } from './nome.ts';
import { ESPECIES_DA_MARCA, ehRecheada, PARA_QUEM } from './palavras/especies.ts';
import { noSingular } from './plural.ts';
import type { Registro } from './registro.ts';
import { ehOutroRemedio } from './remedios.ts';
import { lerSuperlativo } from './superlativo.ts';

/** What a shop has of something that somebody named. */
export interface Procurado<T> {
  /**
   * `certo`: it is one of these, and of several only she can tell which. `palpite`: it may be one of these, and nobody
   * sells it unasked. `nada`: the shop has no such thing.
   */
  como: 'certo' | 'palpite' | 'nada';
  achados: readonly T[];
  /** How surely they are meant, from 0 to 1. */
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
  /** Those whose names hold these very words one after the other; the last may go on. */
  comEscrito(palavras: string): readonly T[];
}

const NADA = { como: 'nada', achados: [], pontos: 0, sobrou: false, parecidos: [] } as const;

/** From here on a product is meant. */
const QUERIDO = 0.5;
/** One thing alone is sold unasked, and wrongly sold it costs a customer. */
const VENDE = 0.72;
/** Where a thing is only one of the kind that was named, it has to be surer: cat food comes in bags too. */
const VENDE_PELO_TIPO = 0.85;
const PALPITE = 0.25;
/** So many times as likely is one of two things that both may be meant: "garrafa de água de coco" is no cup of it. */
const BEM_MAIS = 50;
/** What is written so is meant though the search finds it unlikely. */
const ESCRITO = 0.1;
/** With less nobody is asked whether it is this. */
const TALVEZ = 0.33;
/** Nor is anybody about what says less of it, unless it is likely. */
const QUASE_METADE = 0.4;
const QUASE = 0.2;
/** Of a whole kind. */
const TAMBEM_SERVE = 0.1;

/** What a term means, by the places of the products. */
type Achado = Procurado<number>;

/** More than a long conversation speaks of. */
const ACHADOS_LEMBRADOS = 4000;

/** Robot and till read a message in several ways, which share most of their words. */
const lembrados = new WeakMap<Registro, Memoria<Achado>>();

function oQueSeLembraDe(registro: Registro): Memoria<Achado> {
  const lembrar = lembrados.get(registro) ?? memoria<Achado>(ACHADOS_LEMBRADOS);
  lembrados.set(registro, lembrar);
  return lembrar;
}

/** The one way from a customer's words to products; with `soComId`, only to those that can be ordered. */
export function abrirProcura<T extends Procuravel>(lista: readonly T[], soComId = false): Procura<T> {
  const { registro, chamados, lugarDe, comEscrito, julgar } = abrirIndice(lista);
  const lembrar = oQueSeLembraDe(registro);
  const serve = (lugar: number): boolean => !soComId || lista[lugar]?.id !== '';
  const quais = (lugares: readonly number[]): T[] => lugares.flatMap((lugar) => lista[lugar] ?? []);

  function achar(termo: string): Procurado<T> {
    const achado = lembrar(`${soComId}|${termo}`, () => acharLugares(termo));
    return { ...achado, achados: quais(achado.achados), parecidos: quais(achado.parecidos) };
  }

  function acharLugares(termo: string): Achado {
    const ensinados = (chamados.get(semAcentos(termo)) ?? []).filter(serve);
    if (ensinados.length > 0) return { ...NADA, como: 'certo', achados: ensinados, pontos: 1 };
    const julgados = semOutraMarca(
      termo,
      julgar(termo).filter(({ lugar }) => serve(lugar)),
    );
    const feitos = feitosDisso(termo, julgados);
    if (feitos.length > 0) return { ...NADA, como: 'certo', achados: emOrdem(feitos), pontos: 1 };
    const achado = decidir(termo, julgados);
    // "2 pequenas": of what else, where a kitchen fills lunch boxes?
    const daCozinha = quais(achado.achados).every(({ nome }) => ehRecheada(especieDe(nome)));
    const soQual = dizQual(termo) && !daCozinha && !ehCodigo(termo, achado.achados);
    const outroRemedio = quais(achado.achados).some(({ nome }) => ehOutroRemedio(termo, nome));
    const duvidoso = achado.como === 'certo' && (malEscrita(termo) || outroRemedio || soQual);
    return duvidoso ? { ...achado, como: 'palpite' } : achado;
  }

  /** "Um p13": letters and a number as they stand in its name. */
  function ehCodigo(termo: string, [unico, outro]: readonly number[]): boolean {
    const dito = simplificar(termo);
    const escrito = /^(?!de |com |n )[a-z]+ ?\d+$/.test(dito)
      ? [dito, dito.replace(' ', '')].flatMap(comEscrito)
      : [];
    return unico !== undefined && outro === undefined && escrito.includes(unico);
  }

  /** A "Pack Brahma" is beer like a can of it, and a "Galão de Água" water. */
  function lugarDaEspecie({ lugar, medidas: { lugarNoNome = 0 } }: Julgado): number {
    const emPacote = lugarNoNome > 0 && PACOTES.has(registro.produtos[lugar]?.nome[0]?.palavra ?? '');
    return emPacote ? lugarNoNome - 1 : lugarNoNome;
  }

  function decidir(termo: string, julgados: readonly Julgado[]): Achado {
    const [melhor] = julgados;
    const pontos = melhor?.chance ?? 0;
    const parecidos = emOrdem(
      julgados.filter(({ medidas }) => (medidas.primeira ?? 0) > 0.8 && medidas.lugarDaPrimeira === 0),
    );
    const { cobre = 0, primeira = 0 } = melhor?.medidas ?? {};
    const dizPouco = cobre < QUASE_METADE || (cobre <= 0.5 && primeira === 0);
    if (!melhor || pontos < (dizPouco ? QUERIDO : TALVEZ)) return { ...NADA, parecidos };
    // "Coxinha" is the one that is called so, and none "com catupiry".
    // "Bonito" is the trip whose name begins so, and no "BONÉ"; "parma" is the ham, and no "PARM".
    const escrito = julgados.some(
      (um) => um.chance >= QUERIDO && ehOQueSeDisse(um) && (um === melhor || um.medidas.lugarNoNome === 0),
    );
    const inteiros = julgados.filter((um) => ehONomeInteiro(um) && (!escrito || um.medidas.pior === 1));
    if (inteiros.length > 0) return { ...NADA, como: 'certo', achados: emOrdem(inteiros), pontos: 1 };
    // "Dois lanches" are any of them, whichever comes nearest.
    const [cabeca, outra] = lerEscrita(termo);
    if (cabeca && !outra && GENEROS.has(cabeca.palavra) && (melhor.medidas.primeira ?? 0) < 1) {
      const quais = emOrdem(julgados.filter(({ chance }) => chance >= TAMBEM_SERVE));
      return { ...NADA, como: quais.length > 1 ? 'certo' : 'palpite', achados: quais, pontos };
    }
    // "Gás" is the bottle, and no regulator for it.
    const chamados = julgados.filter(
      (um) =>
        um.chance >= PALPITE &&
        um.medidas.ditas === 1 &&
        um.medidas.lugarNoNome === 0 &&
        !um.medidas.peloTipo &&
        !um.medidas.peloOutroNome &&
        // "Uma dose", of cachaça, is no "DOCE".
        (um.medidas.primeira ?? 0) >= (melhor.medidas.primeira ?? 0) &&
        // "Pequeno de brigadeiro" is a cake.
        um.sobram.length === 0 &&
        // "Nescau" is the one whose name says it, and no Toddy.
        !mesmaCabeca(um, melhor),
    );
    // "Nescau" stands behind "achocolatado", and no chocolate bar is one.
    const ehDessas = abrirJuiz().dicionario.ehDoTipo(cabeca?.palavra ?? '', cabecaInteiraDe(melhor));
    const soTem =
      (melhor.medidas.lugarNoNome ?? 0) > 0 && !ehDessas && !ESPECIES_DA_MARCA.has(especieDe(termo) ?? '');
    if (soTem && !melhor.medidas.peloOutroNome && chamados.length > 0)
      return { ...NADA, como: 'certo', achados: emOrdem(chamados), pontos };
    // "Pingado" is the coffee whose name says it, and no other one that people call so.
    const escritos = julgados.filter(
      (um) =>
        um.chance >= ESCRITO &&
        um.medidas.cobre === 1 &&
        um.sobram.length === 0 &&
        !um.medidas.peloOutroNome &&
        mesmaCabeca(um, melhor),
    );
    if (melhor.medidas.peloOutroNome && escritos.length > 0)
      return { ...NADA, como: 'certo', achados: emOrdem(escritos), pontos };
    const peloQueDiz = melhor.medidas.peloTipo ? VENDE_PELO_TIPO : VENDE;
    // "Com leite" is all of what tells that coffee from the others.
    const vende = vemComIsso(termo, melhor) ? QUERIDO : peloQueDiz;
    const todos = julgados.filter(
      (um) =>
        (um.chance >= QUERIDO && !soLeva(termo, um, melhor) && !ficaLonge(um, melhor)) ||
        (pontos >= QUERIDO &&
          (serveIgual(um, melhor, lugarDaEspecie) ||
            soMudaOTamanho(um, melhor) ||
            soMudaAMarca(um, melhor) ||
            vemComIsso(termo, um))) ||
        // Where she is asked anyway, she is asked about all that come near.
        (pontos < vende && um.chance > pontos * 0.7),
    );
    const simples = osSimples(todos);
    // "Vaso" is no bolt for one, however plain the bolt is.
    const soPara =
      simples.length > 0 &&
      melhor.medidas.lugarNoNome === 0 &&
      simples.every((um) => lugarDaEspecie(um) !== 0);
    const ditos = soPara ? todos.filter((um) => mesmaCabeca(um, melhor)) : simples;
    const achados = semSoParecidos(termo, melhor, ditos.length > 0 ? ditos : todos);
    // "De queijo" says itself that it is no cheese.
    const certo =
      pontos >= vende &&
      // "Refrigerante", of a "coca": which one comes she has to know.
      !melhor.medidas.peloGeral &&
      !ehOutraMarca(termo, melhor) &&
      !melhor.sobram.some((uma) => FARDO.test(uma)) &&
      (lerEscrita(termo)[0]?.liga !== '' || !soVemNele(melhor));
    // "Sem catupiry" is said by choosing the plain one, where there is another.
    const semEles = new Set(
      lerEscrita(termo).flatMap(({ liga, palavra }) =>
        liga === 'sem' && julgados.some(({ lugar }) => registro.mencoesDe(palavra).has(lugar)) ? palavra : [],
      ),
    );
    return {
      como: certo ? 'certo' : 'palpite',
      achados: emOrdem(achados),
      pontos,
      sobrou: certo && melhor.sobram.some((palavra) => !ehEnfeite(palavra) && !semEles.has(palavra)),
      parecidos: [],
    };
  }

  /** "Coca de dois litros", where there is a "Dolly Cola 2L": what only sounds like it goes, where it stands written. */
  function semSoParecidos(termo: string, melhor: Julgado, estes: readonly Julgado[]): readonly Julgado[] {
    const [dita] = lerEscrita(termo).filter(({ medida }) => !medida);
    const escritos = new Set(
      registro.escritaEm(dita?.palavra ?? '').flatMap(({ lugar, como }) => (como === 0 ? lugar : [])),
    );
    if (!escritos.has(melhor.lugar)) return estes;
    // "Toddy" is the one whose name says it, and hardly a chocolate bar.
    return estes.filter(
      ({ lugar, medidas, chance }) =>
        escritos.has(lugar) || medidas.peloTipo || (medidas.peloOutroNome && chance > melhor.chance * 0.7),
    );
  }

  /** One that is left alone is sold unasked: only what is the same in another way may have gone. */
  function osSimples(todos: readonly Julgado[]): readonly Julgado[] {
    const possiveis = todos.filter((um) => !cala(um, SO_QUANDO_DITO));
    const simples = possiveis.filter((um) => !cala(um, DE_OUTRO_JEITO));
    const [unico, outro] = simples;
    if (!unico || outro) return simples;
    const chamado = nomesDe(unico);
    return possiveis.filter((um) => um === unico || !chamado.every((uma) => nomesDe(um).includes(uma)));
  }
  const nomesDe = ({ lugar }: Julgado): string[] =>
    lerNome(lista[lugar]?.nome ?? '').flatMap(({ tipo, palavra }) =>
      tipo === 'nome' && !/^\d{3}/.test(palavra) ? palavra : [],
    );

  /** "Caixa d'água", of which there is one of 500 and one of 1000 litres: nobody has said which. */
  function soMudaOTamanho(um: Julgado, melhor: Julgado): boolean {
    const { medidasContrarias, porteDito } = um.medidas;
    // "De segunda" says which, though no name has that word.
    const disseQual =
      melhor.medidas.medidasIguais || medidasContrarias || porteDito || melhor.sobram.length > 0;
    if (um.chance < TAMBEM_SERVE || disseQual) return false;
    return semMedidas(um) === semMedidas(melhor);
  }
  const semMedidas = ({ lugar }: Julgado): string =>
    (registro.produtos[lugar]?.nome ?? [])
      .flatMap(({ medida, numero, palavra }) => (medida || numero !== undefined ? [] : palavra))
      .join(' ');

  /** "Com sorvete" may be the waffle no less than ice cream. */
  const vemComIsso = (termo: string, { lugar, medidas, sobram }: Julgado): boolean =>
    lerEscrita(termo)[0]?.liga === 'com' &&
    sobram.length === 0 &&
    registro.produtos[lugar]?.nome[medidas.lugarDaPrimeira ?? -1]?.liga === 'com';

  /** "Banana" is the fruit, and no cake of it, where both are sold; a "REFRIG COCA" is a coke like any other. */
  function soLeva(termo: string, um: Julgado, melhor: Julgado): boolean {
    const [dita, outra] = lerEscrita(termo);
    if (
      !dita ||
      outra ||
      (melhor.medidas.comoPrimeira ?? 0) > ESCRITA_OU_CURTA ||
      lugarDaEspecie(melhor) !== 0
    )
      return false;
    const deOutraCoisa = lugarDaEspecie(um) > 0 && lerNome(lista[um.lugar]?.nome ?? '')[0]?.tipo === 'nome';
    return deOutraCoisa && !abrirJuiz().dicionario.ehDoTipo(dita.palavra, cabecaInteiraDe(um));
  }

  /** Whoever says "Nescau" where there is one means no Toddy. */
  function semOutraMarca(termo: string, julgados: readonly Julgado[]): readonly Julgado[] {
    const temEla = julgados.some(
      ({ chance, medidas, sobram }) =>
        chance >= PALPITE && medidas.cobre === 1 && sobram.length === 0 && !medidas.peloOutroNome,
    );
    return temEla ? julgados.filter((um) => !ehOutraMarca(termo, um)) : julgados;
  }

  /** "Nescau", where there is only a Toddy: of one kind, and nobody takes the other unasked. */
  function ehOutraMarca(termo: string, { lugar, medidas, tracos }: Julgado): boolean {
    if (!medidas.peloOutroNome) return false;
    const { dicionario } = abrirJuiz();
    const doNome = (registro.produtos[lugar]?.nome ?? []).map(({ inteira }) => inteira);
    const naoDitas = doNome.filter((uma) => tracos.semDizer.includes(`c:${uma}`));
    // "Papel higiênico" is one kind.
    const especies = [...doNome, ...doNome.map((uma, i) => `${uma} ${doNome[i + 1]}`)];
    return lerEscrita(termo).some(({ palavra }) =>
      especies.some(
        (especie) =>
          dicionario.ehDoTipo(palavra, especie) && naoDitas.some((uma) => dicionario.ehDoTipo(uma, especie)),
      ),
    );
  }

  const cabecaInteiraDe = ({ lugar }: Julgado): string => registro.produtos[lugar]?.nome[0]?.inteira ?? '';

  const cabecaDe = ({ lugar }: Julgado): string => registro.produtos[lugar]?.nome[0]?.palavra ?? '';
  const mesmaCabeca = (um: Julgado, outro: Julgado): boolean => cabecaDe(um) === cabecaDe(outro);

  /** "De queijo" is the bread, and no cheese, where there is such a bread; of several the plainest. */
  function feitosDisso(termo: string, julgados: readonly Julgado[]): readonly Julgado[] {
    if (lerEscrita(termo)[0]?.liga !== 'de') return [];
    const feitos = julgados.filter(
      ({ lugar, medidas, sobram }) =>
        sobram.length === 0 &&
        (medidas.comoPrimeira ?? 0) <= ESCRITA_OU_CURTA &&
        registro.produtos[lugar]?.nome[medidas.lugarNoNome ?? 0]?.liga === 'de',
    );
    const menos = Math.min(...feitos.map(({ tracos }) => tracos.semDizer.length));
    return feitos.filter(({ tracos }) => tracos.semDizer.length === menos);
  }

  /** "Gás", of water with gas; "linguiça calabresa", of a pizza. */
  function soVemNele({ lugar, medidas }: Julgado): boolean {
    const primeira = registro.produtos[lugar]?.nome[medidas.lugarNoNome ?? 0];
    const outraCoisa = (medidas.primeira ?? 0) < 0.35 && (medidas.termoPartido ?? 0) > 0;
    // "Cenoura" is a carrot where things are sold by the kilo, and elsewhere a cake.
    const feitoDisso = primeira?.liga === 'de' && lista.some(({ nome }) => /\bkg\b/i.test(nome));
    // "Pia de inox" is no valve for one.
    const paraIsso = (medidas.lugarNoNome ?? 0) > 0 && primeira?.liga === 'para';
    return outraCoisa || paraIsso || (medidas.ditas === 1 && (primeira?.liga === 'com' || feitoDisso));
  }

  /** Without a coke there may be another soft drink; and "Refrigerante 2L", which names none, may be one. */
  function comParecidos(termo: string, achado: Procurado<T>): Procurado<T> {
    const marca = especieDe(termo) ?? '';
    const especie = ESPECIES_DA_MARCA.get(marca);
    if (achado.como !== 'nada' || achado.parecidos.length > 0 || !especie) return achado;
    const semMarca = achar(simplificar(termo).replace(marca, especie));
    const dizemSoAEspecie = semMarca.achados.filter(({ nome }) =>
      lerNome(nome).every(({ tipo, palavra }) => tipo !== 'nome' || palavra === especie),
    );
    return dizemSoAEspecie.length > 0
      ? { ...semMarca, como: 'palpite', achados: dizemSoAEspecie }
      : { ...achado, parecidos: achar(especie).achados };
  }

  /** "Litrão de Brahma" is "Brahma 1 litro", and a "latão" alone is beer; unless the shop calls something so itself. */
  function peloTamanhoQueTem(termo: string): string {
    const dito = simplificar(termo);
    const [chamada, medida] = CHAMADAS_PELO_TAMANHO.find(([forma]) => forma.test(dito)) ?? [];
    if (!chamada || comEscrito(chamada.exec(dito)?.[0] ?? '').length > 0) return termo;
    const resto = dito
      .replace(chamada, ' ')
      .replace(/^\s*d[aeo] /, '')
      .trim();
    return `${resto || 'cerveja'} ${medida}`;
  }

  /** "Colgate pequeno" is the smallest of them, where their names only tell how much is in it. */
  function acharPeloPorte(termo: string): Procurado<T> | null {
    const dito = simplificar(termo);
    const superlativo = PORTE.test(dito) ? lerSuperlativo(dito.replace(PORTE, ' mais $1')) : null;
    const achado = superlativo?.resto ? achar(superlativo.resto) : null;
    if (achado?.como !== 'certo' || achado.achados.some(({ nome }) => DIZ_O_PORTE.test(simplificar(nome))))
      return null;
    // "Pilha pequena" is no pack of two, beside one of four.
    const semConta = achado.achados.map((um, i) => ({ ...um, i, nome: um.nome.replace(DE_TANTOS, '') }));
    const naPonta = (superlativo?.de(semConta) ?? []).flatMap(({ i }) => achado.achados[i] ?? []);
    return naPonta.length > 0 && naPonta.length < achado.achados.length
      ? { ...achado, achados: naPonta }
      : null;
  }

  /** "O cimento mais barato". */
  function acharNaPonta(termo: string): Procurado<T> {
    const peloTamanho = acharPeloPorte(termo);
    if (peloTamanho) return peloTamanho;
    const superlativo = lerSuperlativo(termo);
    const achado = superlativo?.resto ? achar(superlativo.resto) : null;
    const naPonta = achado?.como === 'certo' ? superlativo?.de(achado.achados) : [];
    if (achado && naPonta?.length) return { ...achado, achados: naPonta };
    const medido = peloTamanhoQueTem(termo);
    const pelaMedida = medido === termo ? null : achar(medido);
    const inteiro = pelaMedida?.como === 'certo' ? pelaMedida : comParecidos(termo, achar(termo));
    return inteiro.como === 'certo' ? inteiro : (acharPelaForma(termo) ?? inteiro);
  }

  /** "Elástico largo", where the names only tell how many millimetres; "sal grosso" is no other salt. */
  function acharPelaForma(termo: string): Procurado<T> | null {
    const maisAssim = termo.replace(SO_O_PORTE, ' mais $1');
    const resto = maisAssim === termo ? '' : (lerSuperlativo(maisAssim)?.resto ?? '');
    const { achados } = resto ? achar(resto) : NADA;
    if (achados.length < 2 || achados.some(({ nome }) => DIZ_A_FORMA.test(simplificar(nome)))) return null;
    const naPonta = acharNaPonta(maisAssim);
    return naPonta.como === 'certo' ? naPonta : null;
  }

  function acharEntre(termo: string, estes: readonly T[]): Procurado<T> {
    const dito = simplificar(termo);
    // "Só isso" and "pode ser" name none of them.
    if (dito.split(' ').every((palavra) => NADA_NOMEIA.test(palavra))) return NADA;
    const todos = { ...NADA, como: 'certo', achados: estes, pontos: 1 } as const;
    if (QUALQUER.test(dito)) return todos;
    if (NENHUM.test(dito)) return NADA;
    const daOrdem = pelaOrdem(dito, estes);
    if (daOrdem) return { ...todos, achados: [daOrdem] };
    const superlativo = lerSuperlativo(dito);
    if (superlativo) {
      const { resto, de } = superlativo;
      const achados = de(resto === '' ? estes : acharEntre(resto, estes).achados);
      if (achados.length > 0) return { ...todos, achados };
    }
    const [falta, outra] = lerEscrita(termo);
    const tem = falta?.liga === 'sem' && !outra ? registro.mencoesDe(falta.palavra) : null;
    const semIsso = estes.filter((um) => !tem?.has(lugarDe(um) ?? -1));
    if (tem && semIsso.length > 0 && semIsso.length < estes.length) return { ...todos, achados: semIsso };
    const lugares = estes.flatMap((um) => lugarDe(um) ?? []);
    const achado = lembrar(`${lugares.join()}|${termo}`, () => acharNosLugares(termo, lugares));
    const comuns = achado.como === 'certo' ? [] : osComuns(termo, estes);
    if (comuns.length > 0) return { ...todos, achados: comuns };
    return { ...achado, achados: quais(achado.achados), parecidos: [] };
  }

  function acharNosLugares(termo: string, lugares: readonly number[]): Achado {
    const julgados = julgar(termo, lugares);
    const pontos = julgados[0]?.chance ?? 0;
    const queridos = julgados.filter(({ chance }) => chance >= QUERIDO);
    if (queridos.length === 0) return NADA;
    return {
      ...NADA,
      como: pontos >= ENTRE_POUCOS ? 'certo' : 'palpite',
      achados: emOrdem(queridos),
      pontos,
    };
  }

  function ehCabeca(palavra: string, acima = BEM_ESCRITA): boolean {
    for (const { de, ate, quanto } of registro.mencoesDe(noSingular(palavra)).values())
      if (de === 0 && ate > 0 && quanto > acima) return true;
    return false;
  }

  // "Cinco pratinhos", where plates are sold.
  const soContem = (palavra: string) =>
    RECIPIENTES.has(noSingular(palavra)) && !ehCabeca(palavra, EM_OUTRO_PORTE);
  /** "ROLO LA 23CM" is a roller, where other shops sell tape in rolls. */
  const ehCoisaAqui = ({ tipo, palavra }: Peca) =>
    tipo === 'enfeite' && TAMBEM_COISAS.has(palavra) && ehCabeca(palavra);

  const dizQual = (termo: string): boolean =>
    lerSuperlativo(termo)?.resto === '' ||
    lerNome(termo).every(
      ({ palavra, tipo }) =>
        (tipo !== 'nome' || COR.test(palavra) || /^\d/.test(palavra)) &&
        (tipo === 'tamanho' || !ehCabeca(palavra)),
    );

  /** "Coxnha", alone, may be another word. */
  function malEscrita(termo: string): boolean {
    const [uma, outra] = lerEscrita(termo);
    const { dicionario } = abrirJuiz();
    if (!uma || outra || dicionario.conhece(uma.palavra)) return false;
    if (registro.escritaEm(uma.palavra).some(({ como }) => como === 0)) return false;
    const quanto = Math.max(
      0,
      ...[...registro.mencoesDe(uma.palavra).values()].map((mencao) => mencao.quanto),
    );
    return quanto < BEM_ESCRITA || (quanto < 1 && dicionario.corrigir(uma.palavra) !== uma.palavra);
  }

  function daEspecie(dito: string): Achado {
    // "De carne", of skewers, is one of them and no other meat.
    const [feito, outro] = /^de [a-z]/.test(dito) ? achar(dito).achados : [];
    const termo = feito && !outro ? feito.nome : dito;
    const cabeca = lerNome(termo).find(({ tipo }) => tipo === 'nome');
    if (!cabeca) return NADA;
    const chamadosPor = (palavra: string) =>
      julgar(palavra).filter(({ medidas }) => (medidas.primeira ?? 0) > 0.8);
    const pelaCabeca = chamadosPor(cabeca.palavra);
    // "Cabo iPhone" is one word there, and still a "cabo".
    const chamados = pelaCabeca.length > 0 ? pelaCabeca : chamadosPor(lerEscrita(termo)[0]?.palavra ?? '');
    // "Barra de proteína" is a bar, and whey no bar, though it is protein.
    const escritos = chamados.filter(({ medidas }) => (medidas.comoPrimeira ?? 0) <= ESCRITA_OU_CURTA);
    // "Canastra" is the second word of all cheeses that are one.
    const primeiro = Math.min(...(escritos.length > 0 ? escritos : chamados).map(lugarDaEspecie));
    return { ...NADA, achados: emOrdem(chamados.filter((um) => lugarDaEspecie(um) === primeiro)) };
  }

  return Object.assign(acharNaPonta, {
    entre: acharEntre,
    comEscrito: (palavras: string) => quais(comEscrito(palavras)),
    nomeia: (termo: string) =>
      lerNome(termo).some((peca) => (nomeiaAlgo(peca) && !soContem(peca.palavra)) || ehCoisaAqui(peca)),
    dizQual,
    daEspecie: (dito: string) => quais(lembrar(`especie ${soComId}|${dito}`, () => daEspecie(dito)).achados),
  });
}

const emOrdem = (julgados: readonly Julgado[]): number[] =>
  julgados.map(({ lugar }) => lugar).sort((a, b) => a - b);

const DE_TANTOS = / (?:com|c\/) ?\d+\b/i;
const PORTE = / (pequen[oa]s?|grandes?)$/;
const DIZ_O_PORTE = /\b(?:pequen\w+|medi[oa]s?|grandes?|pp|p|m|gg?|xg|broto|mini|familia|gigante)\b/;

/** Bottles and cans that are called by how much they hold. */
const CHAMADAS_PELO_TAMANHO = [
  [/\blitr(?:ao|oes)\b/, '1 litro'],
  [/\blat(?:ao|oes)\b/, 'lata 473ml'],
] as const;

const DIZ_A_FORMA = /\b(?:larg|gross|gros|comprid|long|estreit|fin|curt)[oa]?s?\b/;
const SO_O_PORTE = /(?<! mais) ((?:larg|gross|comprid|long|estreit|fin|curt)[oa]s?)$/;

const ENTRE_POUCOS = 0.6;

/** Of several, the one that is nothing else: "um corte infantil e um adulto". */
export const DIZ_O_COMUM = /^(?:norma(?:l|is)|comu(?:m|ns)|adult[oa]s?)$/;

/** "A normal", of a coke and one without sugar: those whose names say nothing besides. */
function osComuns<T extends Procuravel>(termo: string, estes: readonly T[]): readonly T[] {
  if (!DIZ_O_COMUM.test(termo)) return [];
  const palavrasDe = ({ nome }: T) => lerNome(nome).map(({ palavra }) => palavra);
  const dizMais = (um: T, outro: T) => {
    const [dele, doOutro] = [palavrasDe(um), palavrasDe(outro)];
    return dele.length > doOutro.length && doOutro.every((palavra) => dele.includes(palavra));
  };
  const comuns = estes.filter((um) => !estes.some((outro) => dizMais(um, outro)));
  return comuns.length === 1 ? comuns : [];
}

/** Of a whole pack nobody sells one can. */
const FARDO = /^(?:fard(?:o|inho)|engradado|pack|grade)$/;

/** A word of the term stands there, whole or shortened, and no other name for it. */
const ESCRITA_OU_CURTA = 1;

const PACOTES = conjunto('pack fardo fd caixa cx engradado galao garrafao garrafa lata');

const NADA_NOMEIA = /^(?:|so|isso|esse|essa|mesmo|sim|ok|ta|bom|pode|ser|seja|claro|certo|beleza|e|o|a)$/;
const QUALQUER = /\b(?:tanto f[ae]z|qualquer|as duas|os dois|tod[oa]s|amb[oa]s)\b/;
const NENHUM = /\b(?:nenhum\w*|nao quero|melhor nao|deixa|nem um)\b/;
const LUGARES: readonly (readonly [RegExp, number])[] = [
  [/^(?:[oa] )?(?:primeir[oa]|de cima)$/, 0],
  [/^(?:[oa] )?segund[oa]$/, 1],
  [/^(?:[oa] )?terceir[oa]$/, 2],
  [/^(?:[oa] )?(?:ultim[oa]|de baixo)$/, -1],
];
const pelaOrdem = <T>(termo: string, quais: readonly T[]): T | undefined => {
  const [, lugar] = LUGARES.find(([forma]) => forma.test(termo)) ?? [];
  return lugar === undefined ? undefined : quais.at(lugar);
};

/** "Caixa de cerveja" is one of every brand. */
const soMudaAMarca = (um: Julgado, melhor: Julgado): boolean =>
  um.chance >= TAMBEM_SERVE &&
  um.medidas.peloTipo === 1 &&
  DIZEM_O_MESMO.every((qual) => um.medidas[qual] === melhor.medidas[qual]);
const DIZEM_O_MESMO = ['peloTipo', 'cobre', 'faltam', 'lugarNoNome', 'caladas', 'medidasIguais', 'porte'];

/** "Fraldinha" may be a small nappy, and is a cut of beef where there is one. */
const TAO_BEM_DITO = 0.07;

/** Who asks for beer is told of every brand, and who asks for water of the big bottle too. */
const serveIgual = (um: Julgado, melhor: Julgado, lugarDe: (um: Julgado) => number): boolean =>
  um.medidas.ditas === 1 &&
  um.sobram.length === 0 &&
  (um.medidas.medidasIguais ?? 0) >= (melhor.medidas.medidasIguais ?? 0) &&
  (um.medidas.peloTipo === 1 || (um.medidas.cobre ?? 0) > (melhor.medidas.cobre ?? 0) - TAO_BEM_DITO) &&
  (um.medidas.peloTipo === 1 && melhor.medidas.peloTipo === 1
    ? um.chance >= PALPITE
    : um.chance >= QUASE &&
      (um.medidas.peloTipo === 1 ||
        lugarDe(um) === lugarDe(melhor) ||
        // "Amendoim", of a bar and of a spread.
        (um.chance >= TALVEZ && lugarDe(um) > 0 && lugarDe(melhor) > 0)));

const caladas = (palavras: string): ReadonlySet<string> =>
  new Set(palavras.split(' ').map((uma) => `c:${uma}`));
/** Whoever wants these says so: "coca" is not the one without sugar, and "gás" no empty bottle. */
const SO_QUANDO_DITO = caladas(
  'diet light descafeinado vegano vegetariano condensado sanitaria vasilhame vazio casco',
);
/** Nor is it a box of twelve; but some pins come in boxes, and others in bags. */
const DE_OUTRO_JEITO = caladas('zero 0 caixa fardo kit cento');
const cala = ({ tracos }: Julgado, estas: ReadonlySet<string>): boolean =>
  tracos.semDizer.some((um) => estas.has(um));

const emVezes = (chance: number): number => chance / (1.001 - chance);
/** Of a term that says more than a kind of thing. */
const ficaLonge = (um: Julgado, melhor: Julgado): boolean =>
  (melhor.medidas.ditas ?? 0) > 1 && emVezes(um.chance) * BEM_MAIS < emVezes(melhor.chance);

/** Each word stands in its name, and no other one for it. */
const ehOQueSeDisse = ({ medidas, sobram }: Julgado): boolean =>
  sobram.length === 0 && medidas.pior === 1 && !medidas.peloOutroNome && !medidas.peloTipo;

/** Whether a term says all of a name and nothing else. */
const ehONomeInteiro = ({ medidas, tracos, sobram }: Julgado): boolean =>
  tracos.semDizer.length === 0 &&
  sobram.length === 0 &&
  (medidas.pior ?? 0) > BEM_DITO &&
  !medidas.primeiraVemJunto &&
  !medidas.peloOutroNome &&
  !medidas.peloTipo &&
  !medidas.talvez &&
  !medidas.pelaPrateleira;
/** A letter may be missing. */
const BEM_DITO = 0.75;
const BEM_ESCRITA = 0.9;
/** "Pratinho" is a "prato", though both are words by themselves. */
const EM_OUTRO_PORTE = 0.6;

/** What a thing is in general, before what it is. */
const GENEROS = new Set('lanche salgado salgadinho doce docinho bebida prato sanduiche produto'.split(' '));

/** Ripe, cold, what is done with it and in which package: nobody writes it down. */
const ehEnfeite = (palavra: string): boolean =>
  GENEROS.has(palavra) ||
  /^(?:bom|v[a-z]+)$/.test(classeDe(palavra)) ||
  [palavra, `${palavra}s`].some((uma) => lerNome(uma)[0]?.tipo !== 'nome');

const nomeiaAlgo = ({ tipo, palavra }: Peca): boolean =>
  (tipo !== 'enfeite' || COMUNS.has(palavra)) && palavra !== 'caixa' && !PARA_QUEM.has(palavra);

/** Packages of one thing, or how it is wanted, and things themselves of another. */
const TAMBEM_COISAS = new Set(
  'rolo copo pote barra jogo saco bandeja garrafa tubo fatia dose caixinha pe cabeca peca geladinho'.split(
    ' ',
  ),
);

/** Containers that only some shops sell by that name. */
const RECIPIENTES = new Set(
  'copao copinho potinho tigela tigelinha cumbuca travessa pratinho baldinho sacolinha'.split(' '),
);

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
