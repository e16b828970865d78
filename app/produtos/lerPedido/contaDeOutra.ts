import { conjunto, semAcentos, simplificar } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { POR_EXTENSO } from '../../lingua/numeros.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { MAXIMO_POR_ITEM } from '../limites.ts';
import { lerNome } from '../procura/nome.ts';
import { deVenda, linhaDeAntes, linhasChamadas, type Mesa, soEsse, temPratos } from './mesa.ts';

/** Counts that were read beside a name, and are none of it. */

export const semContaAlheia = (mesa: Mesa, atos: readonly Ato[]): readonly Ato[] =>
  atos
    .filter((ato, i) => !ehMetroQuadrado(ato, atos[i - 1]))
    .map((ato) => ({
      ...ato,
      coisas: contaAtrasDaMedida(litroEMeio(deCadaUm(praQue(ato)).map(comOMeio).map(emCento)), ato.dito),
    }))
    .map((ato) => ({ ...ato, coisas: ato.coisas.map(comOResto(ato.normal)) }))
    .map((ato) => ({
      ...ato,
      coisas: comAMedida(mesa, { ...ato, coisas: ato.coisas.map(semAsPessoas(mesa, ato.normal)) })
        .flatMap(soNumeros(mesa, ato))
        .map(noSabor(mesa)),
    }))
    .map((ato, i, todos) => comOPerguntado(comEsse(mesa, contaOMostrado(mesa, ato)), todos[i - 1]))
    .map((ato) => soPorcoes(mesa, ato))
    .flatMap((ato, i, todos) => semOPreco(mesa, ato, todos[i + 1]));

/** "Paredes de 50 m2 no total", cut behind the "m". */
const ehMetroQuadrado = ({ ato, normal }: Ato, antes?: Ato): boolean =>
  ato === 'quer' && /^[23]\b/.test(normal) && /\d ?m$/.test(antes?.normal ?? '');

/** "Arroz 5kg feijao preto macarrao", without a sign between them: rice comes in bags of five kilos. */
const comAMedida = ({ procurar }: Mesa, { coisas, normal }: Ato): readonly Coisa[] => {
  const certas = [...coisas];
  for (const [i, coisa] of coisas.entries()) {
    const antes = certas[i - 1];
    const conta = simplificar(coisa.conta);
    if (!antes?.termo || antes.quantia || !coisa.termo || coisa.quantia?.medida === 'unidades' || !conta)
      continue;
    if (!normal.includes(`${antes.termo} ${conta} ${coisa.termo}`)) continue;
    const { como, sobrou } = procurar(`${antes.termo} ${conta}`);
    if (como !== 'certo' || sobrou) continue;
    certas[i - 1] = { ...antes, termo: `${antes.termo} ${conta}`, dita: `${antes.dita} ${coisa.conta}` };
    certas[i] = { ...coisa, quantia: null, conta: '' };
  }
  return certas;
};

/**
 * "Costela 500g, duas. Polenta frita, uma": behind a measure stands how many, and the next name begins behind a full
 * stop; so each of the counts belongs to what it follows.
 */
function contaAtrasDaMedida(coisas: readonly Coisa[], dito: string): readonly Coisa[] {
  const certas = [...coisas];
  for (const [i, coisa] of coisas.entries()) {
    const seguinte = coisas[i + 1];
    const pesada = coisa.termo && coisa.conta === '' && coisa.quantia && coisa.quantia.medida !== 'unidades';
    if (!pesada || !seguinte?.conta) continue;
    const fim = dito.indexOf(coisa.dita) + coisa.dita.length;
    const medida = dito
      .slice(fim, dito.indexOf(seguinte.conta, fim))
      .replace(/[\s,:–-]+$/, '')
      .trim();
    if (!/^\d[\d,.]* ?[a-zA-Z]+$/.test(medida)) continue;
    certas[i] = { ...coisa, dita: `${coisa.dita} ${medida}`, termo: `${coisa.termo} ${simplificar(medida)}` };
    for (let de = i; ; de++) {
      const [dela, outra] = [certas[de], certas[de + 1]];
      const fecha = outra?.conta && (outra.termo === '' || estaAtras(dito, outra));
      if (!dela || !outra || !fecha) break;
      const { conta, quantia } = outra;
      certas[de] = { ...dela, conta, quantia };
      certas[de + 1] = { ...outra, conta: '', quantia: null };
    }
    return certas.filter(({ termo, quantia, jeitos }) => termo || quantia || jeitos.length > 0);
  }
  return coisas;
}

/** Whether a sentence ends between the count and the name. */
const estaAtras = (dito: string, { conta, dita }: Coisa): boolean => {
  const antes = dito.slice(0, dito.indexOf(dita)).replace(/ +$/, '');
  return /[.;\n]$/.test(antes) && antes.replace(/[\s.;]+$/, '').endsWith(conta);
};

/** "A costela é pra 3 pessoas" counts who eats; "3 marmitas pra 3 pessoas" and a "Kit Festa 20 pessoas" count more. */
const semAsPessoas =
  ({ aVenda }: Mesa, normal: string) =>
  (coisa: Coisa): Coisa => {
    const [quem = '', pessoas = ''] = /\b(\w+) (?:pessoas|convidados|adultos|criancas)\b/.exec(normal) ?? [];
    const quantas = pessoas && coisa.quantia?.contada ? lerQuantia([pessoas])?.valor : undefined;
    if (!quantas || quantas !== coisa.quantia?.valor) return coisa;
    const ditas = normal.split(' ').filter((palavra) => lerQuantia([palavra])?.valor === quantas);
    const vendeAssim = aVenda.some(({ nome }) => simplificar(nome).includes(quem));
    return ditas.length > 1 || vendeAssim ? coisa : { ...coisa, conta: '', quantia: null };
  };

/** "1, 2 e 7 pra retirar", of today's menu: three dishes, and none of them counted. */
const soNumeros =
  (mesa: Mesa, { dito }: Ato) =>
  (coisa: Coisa): readonly Coisa[] => {
    const lista =
      temPratos(mesa) && /^\d{1,2}$/.test(coisa.termo) && dito.includes(`${coisa.conta}, ${coisa.dita}`);
    if (!lista || !coisa.conta) return [coisa];
    const prato = { ...coisa, conta: '', quantia: null };
    return [{ ...prato, dita: coisa.conta, termo: coisa.conta }, prato];
  };

/** "4 queijos e portuguesa", of pizzas with four of them. */
const noSabor =
  ({ procurar }: Mesa) =>
  (coisa: Coisa): Coisa => {
    const [extenso = ''] = [...POR_EXTENSO].find(([, valor]) => valor === coisa.quantia?.valor) ?? [];
    const termo = `${extenso} ${coisa.termo}`;
    const chamaSeAssim = /^\d$/.test(coisa.conta) && coisa.termo && procurar.comEscrito(termo).length > 0;
    return chamaSeAssim
      ? { ...coisa, dita: `${coisa.conta} ${coisa.dita}`, termo, conta: '', quantia: null }
      : coisa;
  };

/** "4 de carne e o resto frango". */
const comOResto =
  (normal: string) =>
  (coisa: Coisa): Coisa =>
    coisa.termo &&
    !coisa.quantia &&
    / (?:resto|restante) (?:(?:d[eoa]|em|tudo) )?$/.test(normal.split(coisa.termo)[0] ?? '')
      ? { ...coisa, oResto: true }
      : coisa;

/** "1 kg de prego e um cento de parafuso": a hundred of them, and no hundred grams. */
const emCento = (coisa: Coisa): Coisa =>
  /\bcentos?\b/i.test(coisa.conta) && coisa.quantia?.medida === 'quilos'
    ? { ...coisa, quantia: lerQuantia(simplificar(coisa.conta).split(' ')) }
    : coisa;

/** "3 espetinhos de cada", cut before the last words. */
const deCadaUm = (coisas: readonly Coisa[]): readonly Coisa[] =>
  coisas.flatMap((coisa, i) => {
    const soDeCada = (uma?: Coisa) => uma?.termo === '' && /^de cada$/i.test(uma.conta);
    const [antes, seguinte] = [coisas[i - 1], coisas[i + 1]];
    if (soDeCada(coisa) && antes?.termo && antes.quantia?.contada) return [];
    const { quantia } = coisa;
    return soDeCada(seguinte) && coisa.termo && quantia?.contada
      ? { ...coisa, conta: `${coisa.conta} de cada`, quantia: { ...quantia, deCada: true } }
      : coisa;
  });

/** "Resistência pro chuveiro lorenzetti" orders no shower. */
const praQue = ({ ato, normal, coisas }: Ato): readonly Coisa[] =>
  coisas.flatMap((coisa, i) => {
    const ehPraIsso = (antes?: Coisa, dita?: Coisa) =>
      ato === 'quer' &&
      !TROCA.test(normal) &&
      /^(?:pr[ao]s?|para(?: [oa]s?)?)$/i.test(antes?.atras ?? '') &&
      dita?.termo &&
      !dita.quantia &&
      !dita.outra;
    const seguinte = coisas[i + 1];
    if (ehPraIsso(coisas[i - 1], coisa)) return [];
    return seguinte && ehPraIsso(coisa, seguinte)
      ? { ...coisa, atras: `${coisa.atras} ${seguinte.dita}` }
      : coisa;
  });

/** "Água de litro e meio", whose half was read as another thing. */
const litroEMeio = (coisas: readonly Coisa[]): readonly Coisa[] =>
  coisas.flatMap((coisa, i) => {
    const meioDe = (litro?: Coisa, meio?: Coisa) =>
      /(?:^| )(?:litro|quilo|metro)$/.test(litro?.termo ?? '') &&
      meio?.termo === '' &&
      /^mei[oa]$/i.test(meio.conta);
    if (meioDe(coisas[i - 1], coisa)) return [];
    const meio = coisas[i + 1];
    if (!meio || !meioDe(coisa, meio)) return coisa;
    const e = ` e ${meio.conta}`;
    const jeitos = [...coisa.jeitos, ...meio.jeitos];
    return { ...coisa, dita: coisa.dita + e, termo: coisa.termo + e, jeitos };
  });

/** "Um quilo e meio", whose half was taken for the name of a thing. */
function comOMeio(coisa: Coisa): Coisa {
  const [, meio, termo = ''] = /^(mei[oa])(?: (?:d[eoa] )?(.+))?$/.exec(coisa.termo) ?? [];
  const contadas = simplificar(coisa.conta).split(' ');
  if (!meio || contadas.at(-1) !== 'e') return coisa;
  const dita = termo && coisa.dita.split(' ').slice(-termo.split(' ').length).join(' ');
  return { ...coisa, dita, termo, conta: `${coisa.conta} ${meio}`, quantia: lerQuantia([...contadas, meio]) };
}

/** "2 então, e protetor solar 1", behind the price of a repellent: an "e" parts the first count from the name. */
function contaOMostrado({ vistos, entraram }: Mesa, ato: Ato): Ato {
  const [coisa, seguinte, ...resto] = ato.coisas;
  const falandoDeUma = (vistos.length || entraram.length) === 1;
  if (ato.ato !== 'quer' || !falandoDeUma || !coisa?.termo || !coisa.quantia) return ato;
  const ateONome = ato.normal.slice(0, Math.max(0, ato.normal.indexOf(` ${coisa.termo}`)));
  // "Quero, e protetor solar 1" counts what it names.
  const [, antes = ''] = /^(.+) e(?: [oa]s?)?$/.exec(ateONome) ?? [];
  if (!antes || !` ${antes} `.includes(` ${simplificar(coisa.conta)} `)) return ato;
  const { conta, quantia, certeza } = coisa;
  const soConta = seguinte?.termo === '' && seguinte.quantia?.contada;
  const dela = soConta ? seguinte : SEM_NOME;
  return {
    ...ato,
    coisas: [
      { ...SEM_NOME, conta, quantia, certeza },
      { ...coisa, conta: dela.conta, quantia: dela.quantia },
      ...(seguinte && !soConta ? [seguinte] : []),
      ...resto,
    ],
  };
}

const PORCOES = conjunto('porcao pacote saco unidade caixinha bandeja pote');

/** "Duas porções", to "qual rolinho?": a package that none of them comes in picks none of them. */
function soPorcoes({ duvidas, mostrados }: Mesa, ato: Ato): Ato {
  const [coisa, outra] = ato.coisas;
  const opcoes = duvidas[0]?.opcoes ?? mostrados;
  if (!/^(?:quer|escolhe)$/.test(ato.ato) || outra || !coisa?.termo || !coisa.quantia?.contada) return ato;
  const pecas = lerNome(coisa.termo);
  const soConta = pecas.every(({ tipo, palavra }) => tipo === 'embalagem' || PORCOES.has(palavra));
  const ditas = new Set(opcoes.flatMap(({ nome }) => lerNome(nome).map(({ palavra }) => palavra)));
  if (!soConta || opcoes.length < 2 || pecas.some(({ palavra }) => ditas.has(palavra))) return ato;
  return { ...ato, ato: 'quer', coisas: [{ ...coisa, dita: '', termo: '' }] };
}

/** "Quero esse e um protetor solar": behind an "e", with nothing named before it. */
function comEsse({ vistos }: Mesa, ato: Ato): Ato {
  const aponta = ato.coisas[0]?.outra && ato.normal.split(' ').some(soEsse);
  return ato.ato === 'quer' && vistos.length === 1 && aponta
    ? { ...ato, coisas: [{ ...SEM_NOME, certeza: ato.certeza }, ...ato.coisas] }
    : ato;
}

/** "Tem biquíni azul M? Se tiver quero ele, a saída de praia e o chapéu": also what she has just asked for. */
function comOPerguntado(ato: Ato, antes: Ato | undefined): Ato {
  const [perguntada, outra] = antes?.ato === 'pergunta' ? antes.coisas : [];
  const [seguinte] = ato.coisas;
  if (ato.ato !== 'quer' || !perguntada?.termo || outra || !seguinte?.termo) return ato;
  const [ateONome = ''] = simplificar(ato.dito.replaceAll(',', ' e ')).split(seguinte.termo);
  const [, pronome = ''] =
    /(?<!\b(?:pra|para|pro|com|de|por)) (\w+) e (?:[oa]s? )?$/.exec(` ${ateONome}`) ?? [];
  return soEsse(pronome)
    ? { ...ato, coisas: [{ ...perguntada, conta: '', quantia: null, certeza: ato.certeza }, ...ato.coisas] }
    : ato;
}

/** "129 a picanha? Troca por cupim": what a thing of her cart, or one that she was shown, costs is no count of it. */
function semOPreco(mesa: Mesa, ato: Ato, seguinte?: Ato): readonly Ato[] {
  const [cara, ...outras] = ato.coisas;
  // "Na verdade são 30" counts, whatever one of them costs.
  const repete = cara && ato.dito.includes(`${cara.conta || cara.dita}?`);
  if (repete && soDizOPreco(mesa, cara)) return [{ ...ato, coisas: outras }];
  // "Diminui os kibes pra 5" counts, though each of them costs as much.
  const contaAtras = cara?.conta === '' && !ato.dito.includes('?');
  if (!cara?.definida || !cara.quantia?.contada || contaAtras) return [ato];
  const [chamada, outra] = linhasChamadas(mesa, cara.termo);
  // "54 a pizza?", of a "Grande Calabresa".
  const linha = chamada ?? (soDizOPreco(mesa, { ...cara, termo: '' }) ? linhaDeAntes(mesa) : undefined);
  const [visto, outroVisto] = mesa.procurar.entre(cara.termo, deVenda(mesa, mesa.mostrados)).achados;
  const custa = linha && !outra ? linha : outroVisto ? undefined : visto;
  if (!custa || Math.floor(custa.preco) !== cara.quantia.valor) return [ato];
  const coisa = { ...cara, conta: '', quantia: null, termo: chamada ? cara.termo : semAcentos(custa.nome) };
  const sai = { ...ato, ato: 'tira', normal: coisa.termo, coisas: [{ ...coisa, certeza: 1 }] };
  if (linha && outras.length > 0 && TROCA.test(ato.normal))
    return [sai, { ...ato, ato: 'entra', coisas: outras }];
  if (linha && seguinte?.ato === 'entra') return [sai];
  return outras.length > 0 ? [{ ...ato, coisas: outras }] : [{ ...ato, ato: 'pergunta', coisas: [coisa] }];
}

/** "189? Vou na menor então", of what she has just heard the price of. */
function soDizOPreco(mesa: Mesa, { termo, quantia }: Coisa): boolean {
  const valor = /^\d+$/.test(termo) ? Number(termo) : termo === '' ? (quantia?.valor ?? 0) : 0;
  const [visto, outro] = mesa.mostrados;
  const custa = visto ? (outro ? undefined : visto) : linhaDeAntes(mesa);
  return valor > MAXIMO_POR_ITEM && custa !== undefined && Math.floor(custa.preco) === valor;
}

/** One thing for another. */
export const TROCA = /\b(?:troc|mud|substitu)/;
