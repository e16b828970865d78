/*
 * Finds screens by their spoken name in a map joined from the till and the Vitrine, and opens the
 * one that is meant. `irPara` reads both maps anew, unless the command brings its screen along in
 * `escolhida`. Several matches become a question; `escolhaDaTela` turns its answer into a new
 * command with `escolhida`, which goes straight there. An entry's `onde` decides which page is
 * addressed and which `cartao` it takes: text for the Vitrine, a number for the till.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import { PRAZO_ESTOURADO } from '../../base/prazo.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { frases, simplificar } from '../../whatsapp/frases.ts';
import { JS_DO_MAPA_DO_CAIXA } from '../caixa/leituras.ts';
import { jsDeIrNoCaixa } from '../caixa/venda.ts';
import { destinosDoMapa } from '../destinos.ts';
import { ou } from '../falas.ts';
import { lugarDoOrdinal } from '../respostas.ts';
import type { IrPara, ScreenEntry } from '../tipos.ts';
import { fazerNoCaixa, lerNoCaixa, type Mundo, SEM_CAIXA } from './programa.ts';

const MAPA_DA_VITRINE = paraAPagina(() => Reflect.get(window, '__mapaDoRazidi') ?? null);
const OPCOES = 4;

const comLugar = ({ nome, onde }: ScreenEntry): string =>
  `${nome} ${onde === 'vitrine' ? 'na Vitrine' : 'no caixa'}`;

/** Goes to the one screen of that name; null when no page has any. */
export async function irPara({ nome, escolhida }: IrPara, mundo: Mundo): Promise<string | null> {
  const achadas = escolhida ? [escolhida] : telasPeloNome(nome, await lerOMapa(mundo));
  const [tela, outra] = achadas;
  if (!tela) return null;
  if (outra) {
    // The question and the spoken list share this cut, so "the second" points at the second one
    // heard.
    const opcoes = achadas.slice(0, OPCOES);
    mundo.perguntar({ tipo: 'duvidaIr', opcoes });
    return `Qual? ${ou(opcoes.map(comLugar))}.`;
  }
  const { onde, aba, secao, cartao } = tela;
  if (onde === 'vitrine') {
    mundo.programa.abrirNaVitrine(aba, typeof cartao === 'string' ? cartao : undefined);
  } else {
    // Absent fields are left out altogether. The test on `cartao` is for its type, so card 0 is
    // kept.
    const lugar = {
      aba,
      ...(secao !== undefined && { secao }),
      ...(typeof cartao === 'number' && { cartao }),
    };
    const feito = await fazerNoCaixa<{ ok: boolean }>(mundo, jsDeIrNoCaixa(lugar));
    if (!feito?.ok) return SEM_CAIXA;
  }
  return `Abrindo ${comLugar(tela)}.`;
}

/**
 * "recebimento no caixa" gives "recebimento" and "caixa"; "recebimento na vitrine" leaves the
 * second group unset, which stands for the Vitrine.
 */
const COM_O_LUGAR = /^(.+) [dn][ao] (?:(caixa)|vitrine)$/;

/** "Recebimento na Vitrine": as the question between two of them names one, so it is answered. */
function telasPeloNome(nome: string, mapa: readonly ScreenEntry[]): ScreenEntry[] {
  const [, soONome = '', doCaixa] = COM_O_LUGAR.exec(simplificar(nome)) ?? [];
  const doLugar = mapa.filter(({ onde }) => onde === (doCaixa ? 'caixa' : 'vitrine'));
  const achadas = destinosDoMapa(soONome, doLugar);
  // A place without such a screen, or a name that itself ends in those words, gets a second try:
  // the full name over both pages.
  return achadas.length > 0 ? achadas : destinosDoMapa(nome, mapa);
}

async function lerOMapa(mundo: Mundo): Promise<ScreenEntry[]> {
  // A till that does not answer adds no screens, and the Vitrine can still be searched.
  const doCaixa = (await lerNoCaixa<ScreenEntry[]>(mundo.programa, JS_DO_MAPA_DO_CAIXA)) ?? [];
  const lido = await mundo.programa.naVitrine(MAPA_DA_VITRINE);
  const { abas, cartoes } = registroDe(lido === PRAZO_ESTOURADO ? null : lido);
  const daVitrine = [abas, cartoes].flatMap((lista) =>
    (Array.isArray(lista) ? lista : []).map((cru): ScreenEntry => {
      // Tabs and cards share one shape. A card goes by its own name and keeps it in `cartao`; a
      // tab has no `cartao`, which is how `irPara` tells them apart.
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

/** The answer to "Qual?"; null when it picks none of them. */
export function escolhaDaTela(frase: string, opcoes: readonly ScreenEntry[]): IrPara | null {
  const dita = simplificar(frase);
  const lugar = lugarDoOrdinal(dita);
  const soUma = (telas: readonly ScreenEntry[]) => (telas.length === 1 ? telas[0] : undefined);
  // A place settles it only when a single option stands there. With two on the Vitrine, "na
  // vitrine" picks none, and the name is tried next.
  const de = (onde: ScreenEntry['onde']) => soUma(opcoes.filter((opcao) => opcao.onde === onde));
  const apontada =
    lugar !== undefined
      ? opcoes.at(lugar)
      : DO_CAIXA.estaEm(dita)
        ? de('caixa')
        : DA_VITRINE.estaEm(dita)
          ? de('vitrine')
          : undefined;
  const escolhida = apontada ?? soUma(destinosDoMapa(dita, opcoes));
  return escolhida ? { tipo: 'irPara', nome: escolhida.nome, escolhida } : null;
}
