/*
 * Takes the shopkeeper to a screen by its spoken name, in the program's own tabs, in the till or
 * in the Vitrine. A name that a destination is called by exactly is opened at once; otherwise the
 * maps of both pages are read and searched, and the looser match is only the last resort. Several
 * hits leave a question behind, whose options the last function here matches with the answer. An
 * entry already chosen skips the whole search.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import { PRAZO_ESTOURADO } from '../../base/prazo.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { frases, simplificar } from '../../lingua/frases.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { JS_DO_MAPA_DO_CAIXA } from '../caixa/leituras.ts';
import { jsDaAbaDoCaixa, jsDeIrNoCaixa } from '../caixa/venda.ts';
import { type Destino, destinoPeloNome, destinosDoMapa } from '../destinos.ts';
import { ou } from '../falas.ts';
import type { ScreenEntry } from '../tipos.ts';
import { fazerNoCaixa, lerNoCaixa, type Mundo, SEM_CAIXA } from './programa.ts';
import { naoDeu } from './resultado.ts';
import type { Acao, ActionOutcome } from './tipos.ts';

const MAPA_DA_VITRINE = paraAPagina(() => Reflect.get(window, '__mapaDoRazidi') ?? null);
const OPCOES = 4;

const comLugar = ({ nome, onde }: ScreenEntry): string =>
  `${nome} ${onde === 'vitrine' ? 'na Vitrine' : 'no caixa'}`;

/** Goes to the one screen of that name. The program's own tabs are on no page's list. */
export async function irPara(
  { tela: dita, escolhida }: Acao<'ir_para'>,
  maos: Mundo,
): Promise<ActionOutcome> {
  const destino = escolhida ? null : destinoPeloNome(simplificar(dita));
  // Only an exact name goes ahead of the maps. A looser match waits, since a page may have a
  // screen that fits better.
  if (destino?.chama.includes(simplificar(dita))) return abrirAba(destino, maos);
  const achadas = escolhida ? [escolhida] : telasPeloNome(dita, await lerOMapa(maos));
  const [tela, outra] = achadas;
  if (!tela) return destino ? abrirAba(destino, maos) : naoDeu(`Não achei nenhuma tela chamada ${dita}.`);
  if (outra) {
    // The question keeps the same cut list that is read out, so that "a segunda" counts among the
    // options that were heard.
    const opcoes = achadas.slice(0, OPCOES);
    maos.perguntar({ tipo: 'tela', opcoes });
    const texto = `Qual? ${ou(opcoes.map(comLugar))}.`;
    return { ok: true, texto, dizer: texto };
  }
  const { onde, aba, secao, cartao } = tela;
  if (onde === 'vitrine') {
    maos.programa.abrirNaVitrine(aba, typeof cartao === 'string' ? cartao : undefined);
  } else {
    // A card is a number in the till and a text in the Vitrine; one of the other kind is dropped,
    // and the tab is opened without it.
    const lugar = {
      aba,
      ...(secao !== undefined && { secao }),
      ...(typeof cartao === 'number' && { cartao }),
    };
    const feito = await fazerNoCaixa<{ ok: boolean }>(maos, jsDeIrNoCaixa(lugar));
    if (!feito?.ok) return naoDeu(SEM_CAIXA);
  }
  return { ok: true, texto: `Abrindo ${comLugar(tela)}.` };
}

/**
 * Null means that no page answered; `abriu` false means that the till is there and refused.
 */
async function abrirAba({ onde, aba, nome }: Destino, maos: Mundo): Promise<ActionOutcome> {
  if (onde === 'programa') maos.programa.trocar(aba);
  else {
    const feito = await fazerNoCaixa<{ abriu: boolean }>(maos, jsDaAbaDoCaixa(aba));
    if (!feito) return naoDeu(SEM_CAIXA);
    if (!feito.abriu) return naoDeu(`O caixa não deixou abrir ${nome}. O motivo está na tela.`);
  }
  return { ok: true, texto: `Abrindo ${nome}.` };
}

/**
 * Only "caixa" is captured: a match without the second group means the Vitrine.
 */
const COM_O_LUGAR = /^(.+) [dn][ao] (?:(caixa)|vitrine)$/;

/** "Recebimento na Vitrine": as the question between two of them names one, so it is answered. */
function telasPeloNome(nome: string, mapa: readonly ScreenEntry[]): ScreenEntry[] {
  // "Recebimento na Vitrine" gives "recebimento", looked for among the Vitrine's screens alone.
  // When that finds nothing, the whole name is tried on the whole map, for a screen that has such
  // words in its own name.
  const [, soONome = '', doCaixa] = COM_O_LUGAR.exec(simplificar(nome)) ?? [];
  const doLugar = mapa.filter(({ onde }) => onde === (doCaixa ? 'caixa' : 'vitrine'));
  const achadas = destinosDoMapa(soONome, doLugar);
  return achadas.length > 0 ? achadas : destinosDoMapa(nome, mapa);
}

async function lerOMapa(mundo: Mundo): Promise<ScreenEntry[]> {
  // A page that is closed or late adds no screens, and those of the other can still be found.
  const doCaixa = (await lerNoCaixa<ScreenEntry[]>(mundo.programa, JS_DO_MAPA_DO_CAIXA)) ?? [];
  const lido = await mundo.programa.naVitrine(MAPA_DA_VITRINE);
  const { abas, cartoes } = registroDe(lido === PRAZO_ESTOURADO ? null : lido);
  const daVitrine = [abas, cartoes].flatMap((lista) =>
    (Array.isArray(lista) ? lista : []).map((cru): ScreenEntry => {
      const { aba, nome, cartao, resumo } = registroDe(cru);
      return {
        onde: 'vitrine',
        aba: textoDe(aba),
        nome: textoDe(cartao) || textoDe(nome),
        resumo: textoDe(resumo),
        ...(textoDe(cartao) && { cartao: textoDe(cartao) }),
      };
    }),
  );
  return [...doCaixa, ...daVitrine];
}

const DO_CAIXA = frases('caixa, pdv, nuvrapdv');
const DA_VITRINE = frases('vitrine, delivery, razidi, loja');

/** The answer to "Qual?"; undefined when it picks none of them. */
export function escolhaDaTela(dita: string, opcoes: readonly ScreenEntry[]): ScreenEntry | undefined {
  // Two that fit are as good as none: the answer has not picked one.
  const soUma = (telas: readonly ScreenEntry[]) => (telas.length === 1 ? telas[0] : undefined);
  const de = (onde: ScreenEntry['onde']) => soUma(opcoes.filter((opcao) => opcao.onde === onde));
  if (DO_CAIXA.estaEm(dita)) return de('caixa');
  if (DA_VITRINE.estaEm(dita)) return de('vitrine');
  const lugar = lerQuantia(dita.split(' '))?.lugar;
  // Places count from 1, or from the end when negative: 2 takes index 1, and -1 the last. One
  // beyond the list gives undefined.
  return lugar ? opcoes.at(lugar > 0 ? lugar - 1 : lugar) : soUma(destinosDoMapa(dita, opcoes));
}
