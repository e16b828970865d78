import { parecem } from '../../lingua/desfechos/medidas.ts';
import { simplificar } from '../../lingua/frases.ts';
import { chamaSeAssim, ehJogo, especieDe, lerNome } from '../procura/nome.ts';
import { ESPECIES_DA_MARCA } from '../procura/palavras/especies.ts';
import { noSingular } from '../procura/plural.ts';
import type { Procurado } from '../procura/procura.ts';
import { lerSuperlativo } from '../procura/superlativo.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { deVenda, linhaDeAntes, type Mesa, type Pedida } from './mesa.ts';
import { soPeloTamanho } from './peloTamanho.ts';

/** What is being spoken of, and what a few words mean in its light. */

/** Something that is being spoken of: what follows may only say which one. */
type Assunto = Pick<Pedida, 'termo' | 'achados'>;

/** Of a long list nobody goes back to its beginning. */
const LEMBRADAS = 4;

/** What is being spoken of, the nearest first. */
export function assuntos(mesa: Mesa): Assunto[] {
  const ultima = mesa.pedidas.at(-1);
  if (ultima) {
    const todo = ultima.parteDe ?? ultima;
    const [unico, outro] = todo.achados;
    // "Dois livres e um infantil", of a "BUFFET LIVRE".
    // "O copo de 300 com confete e o de 400".
    const antes = mesa.pedidas.slice(-LEMBRADAS, -1).filter((uma) => uma !== todo);
    return [
      comEspecie(todo),
      ...(unico && !outro ? [{ termo: unico.nome, achados: todo.achados }] : []),
      ...antes.toReversed().map(comEspecie),
    ];
  }
  const linha = linhaDeAntes(mesa);
  return [
    ...[...mesa.perguntados.toReversed(), ...mesa.vistos].map(({ dita, achados }) => ({
      termo: dita,
      achados,
    })),
    ...(linha ? [{ termo: linha.nome, achados: deVenda(mesa, [linha]) }] : []),
    ...mesa.faltaram.map(({ termo, produtos }) => ({ termo, achados: deVenda(mesa, produtos) })),
    // "Minha mãe toma losartana, a de 50": what is only spoken of tells of what.
    ...mesa.falados.toReversed().map(({ dita, achados }) => ({ termo: dita, achados })),
  ];
}

/** "De 300" was said of an açaí. */
function comEspecie({ termo, achados }: Assunto): Assunto {
  const [primeira] = lerNome(termo);
  const [unico, outro] = achados;
  const nomeia = primeira?.tipo === 'nome' && primeira.depoisDe === '' && !/^\d/.test(primeira.palavra);
  return { termo: nomeia || !unico || outro ? termo : unico.nome, achados };
}

/** "De queijo", "a grande", "5 preta": only what was named before says of what. */
export function completar(
  mesa: Mesa,
  escrito: string,
  antes: readonly Assunto[],
  /** It comes in the place of that, so its like is meant before all else. */
  noLugar = false,
): Procurado<BotCatalogItem> & { assunto: string } {
  const { procurar, pedidas } = mesa;
  // "A de mil", of water tanks.
  const termo = escrito.replace(/^(de )?mil$/, '$11000');
  const achado = { ...(pelaMedida(mesa, termo) ?? procurar(termo)), assunto: '' };
  // "Um corte infantil e um corte", where one is called just so; "dois de carne e um de queijo", where they are called
  // "CARNE" and "QUEIJO".
  const nomeDela = pedidas.at(-1)?.termo.startsWith('de ') ? termo.replace(/^de /, '') : termo;
  const inteiro = achado.achados.find(({ nome }) => mesmoNome(nome, nomeDela));
  if (achado.como === 'certo' && inteiro && !noLugar) return { ...achado, achados: [inteiro] };
  // "Bacon extra", behind a burger, is what is sold on top, and no other burger that has it.
  const porCima = / (?:extra|adicional|a mais)$/.test(termo) && achado.como === 'certo';
  if (porCima && achado.achados.every(({ nome }) => /^adic/i.test(nome))) return achado;
  const pecas = lerNome(termo);
  // What stands behind "sem" names what it has not.
  const nomes = pecas.flatMap(({ tipo, palavra }) =>
    tipo === 'nome' && /^(?!sem(?:-|$))[a-z]{3}/.test(palavra) ? palavra : [],
  );
  const qualidade = procurar.dizQual(termo);
  const soDizQual = qualidade || pecas.every(({ tipo }) => tipo !== 'nome') || pecas[0]?.depoisDe !== '';
  for (const { termo: dito, achados } of antes) {
    // "4 tapiocas de frango, duas com queijo" are no other ones; "uma com catupiry" may be, of plain coxinhas, and "uma com
    // coco" behind "duas com queijo" is.
    const maisAlgo =
      pecas[0]?.depoisDe === 'com' && !lerNome(dito).some(({ depoisDe }) => depoisDe === 'com');
    // "Oito de carne, quatro de queijo": the cheese is in no kind of meat.
    if (ehRecheio(dito) && ehRecheio(termo) && !dizTudo(termo, dito)) continue;
    const especie = procurar.daEspecie(dito).filter(
      // "Classic e fritas" is no combo of both.
      ({ nome }) => (!maisAlgo || dizTudo(nome, dito)) && (!ehJogo(nome) || ehJogo(dito)),
    );
    for (const entre of [achados, especie]) {
      // "Branca mesmo", of paint that there is only in white.
      const destes = entre === achados && (pedidas.length === 0 || entre.length > 1);
      const todos = qualidade && !noLugar && destes;
      if (entre.length < 2 && !todos) continue;
      const qual = procurar.entre(termo, entre);
      if (qual.como !== 'certo') continue;
      // "Uma feijoada e um pudinzinho": what names none of them means none.
      const naPonta = lerSuperlativo(termo)?.resto === '';
      if (nomes.length > 0 && !naPonta && !qual.achados.some(({ nome }) => dizAlgumDe(nome, nomes))) continue;
      // "Uma calabresa grande e uma mussarela média", where the shop has just that, is no calabresa.
      const diz = ({ nome }: BotCatalogItem) => dizTudo(nome, termo);
      if (
        achado.como === 'certo' &&
        achado.achados.every(diz) &&
        !qual.achados.some(diz) &&
        pecas.some(({ tipo }) => tipo === 'nome')
      )
        continue;
      if (todos) return { ...qual, assunto: dito };
      if (qual.achados.length === entre.length) continue;
      // "Laranja" is a fruit where there are any, and else a juice; "um Amstel", after a draught beer, is one too.
      // "Um esparadrapo" is the "ESPARADR", whatever came before it.
      const temNome = chamaSeAssim(termo, achado);
      if (noLugar || soDizQual || !temNome || achado.como !== 'certo' || achado.pontos < 0.9) {
        return { ...qual, achados: comoA(qual.achados, achados), assunto: dito };
      }
    }
  }
  // "O de 10 matérias", of notebooks that stand somewhere in her cart.
  if (soDizQual && achado.como === 'nada')
    for (const { nome } of mesa.carrinho.toReversed()) {
      const especie = procurar.daEspecie(nome);
      const qual = procurar.entre(termo, especie);
      const nomeiaOutra = nomes.length > 0 && !qual.achados.some((um) => dizAlgumDe(um.nome, nomes));
      if (qual.como === 'certo' && qual.achados.length < especie.length && !nomeiaOutra)
        return { ...qual, assunto: nome };
    }
  // "Duas latas de coca e uma de guaraná".
  const ditos = antes[0]?.achados ?? [];
  return soDizQual ? { ...achado, achados: comoA(achado.achados, ditos) } : achado;
}

const mesmoNome = (nome: string, termo: string): boolean => {
  const [um, outro] = [nome, termo].map((qual) => simplificar(qual).split(' ').map(noSingular).join(' '));
  return um === outro;
};

/** "De queijo". */
function ehRecheio(termo: string): boolean {
  const [primeira] = lerNome(termo);
  return primeira?.tipo === 'nome' && primeira.depoisDe === 'de';
}

function pelaMedida(mesa: Mesa, termo: string): Procurado<BotCatalogItem> | null {
  const achados = soPeloTamanho(mesa, termo);
  return achados.length > 0 ? { como: 'certo', achados, pontos: 1, sobrou: false, parecidos: [] } : null;
}

const dizAlgumDe = (nome: string, palavras: readonly string[]): boolean =>
  lerNome(nome).some(({ palavra }) => palavras.some((dita) => dita === palavra || parecem(dita, palavra)));

/** Whether a name holds every word that names the other one. */
export const dizTudo = (nome: string, outro: string): boolean => {
  const palavras = new Set(lerNome(nome).map(({ palavra }) => noSingular(palavra)));
  return lerNome(outro).every(({ tipo, palavra }) => tipo !== 'nome' || palavras.has(noSingular(palavra)));
};

/** Other sizes and flavours, and other makers: guaraná comes for a sold out Fanta. */
export const saoIrmas = (umas: readonly BotCatalogItem[], outras: readonly BotCatalogItem[]): boolean => {
  const especies = new Set(
    [...umas, ...outras].map(({ nome }) => {
      const especie = especieDe(nome) ?? '';
      return ESPECIES_DA_MARCA.get(especie) ?? especie;
    }),
  );
  return umas.length > 0 && outras.length > 0 && especies.size === 1;
};

/** Of several, those in the size and package of the one that was named before: "a de calabresa grande e uma de queijo". */
function comoA(
  quais: readonly BotCatalogItem[],
  antes: readonly BotCatalogItem[],
): readonly BotCatalogItem[] {
  const [uma, outra] = antes;
  if (quais.length < 2 || !uma || outra) return quais;
  const jeitoDe = ({ nome }: BotCatalogItem) =>
    lerNome(nome).flatMap(({ tipo, palavra }) => (tipo === 'nome' || tipo === 'enfeite' ? [] : palavra));
  const jeito = jeitoDe(uma);
  const iguais = quais.filter((um) => jeitoDe(um).every((palavra) => jeito.includes(palavra)));
  return iguais.length > 0 ? iguais : quais;
}

/**
 * "A grande pela média", "o de morango por chocolate", of a cup of half a litre: what is not said of the new one is as it
 * was, what it is called before its size and package.
 */
export function parentes(achados: readonly BotCatalogItem[], saiu: string): readonly BotCatalogItem[] {
  const pecas = lerNome(saiu);
  const maisPerto = (quais: readonly BotCatalogItem[], soNomes: boolean) => {
    const vale = ({ tipo }: { tipo: string }) => !soNomes || tipo === 'nome';
    const tinha = pecas.filter(vale).map(({ palavra }) => palavra);
    const comuns = quais.map(
      ({ nome }) => lerNome(nome).filter((uma) => vale(uma) && tinha.includes(uma.palavra)).length,
    );
    const mais = Math.max(...comuns);
    return quais.filter((_, i) => comuns[i] === mais);
  };
  return maisPerto(maisPerto(achados, true), false);
}
