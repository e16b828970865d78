import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiroAosPoucos } from '../base/arquivos.ts';
import { baixarJson } from '../base/baixar.ts';
import { ehRegistro, registroDe, textoDe } from '../base/valores.ts';
import type { NewsPoster, StartPageCards, TipCard } from '../paginas/inicio/contrato.ts';

interface Opcoes {
  dirDados: string;
  /** Origin of the maker's site. */
  site: string;
  buscar?: typeof fetch;
}

/** Where the next tips begin in the site's own shuffled order. */
interface CardsMemory {
  semente: number | undefined;
  de: number;
}

const CARTOES_POR_VEZ = 3;
const MAXIMO_DE_CARTOES = 12;
const MAXIMO_DE_CARTAZES = 6;

/** The tips and the news of the start page, which the maker's site chooses. */
export function criarCartoes({ dirDados, site, buscar = fetch }: Opcoes) {
  const arquivo = join(dirDados, 'cartoes-da-tela-inicial.json');

  return {
    /** `instalados`: the programs that the tips may be about. Empty lists when the site could not be asked. */
    async proximos(instalados: readonly string[]): Promise<StartPageCards> {
      const lido = registroDe(await baixarJson(urlDosCartoes(site, lerMemoria(arquivo), instalados), buscar));
      await guardarMemoria(arquivo, lido);
      return limparResposta(lido);
    },
  };
}

function urlDosCartoes(site: string, { semente, de }: CardsMemory, instalados: readonly string[]): string {
  const url = new URL('/telainicio/cartoes', site);
  if (semente !== undefined) url.searchParams.set('semente', String(semente));
  url.searchParams.set('de', String(de));
  url.searchParams.set('qtd', String(CARTOES_POR_VEZ));
  url.searchParams.set('programas', [...instalados, 'razidi'].join());
  url.searchParams.set('cartazes', '1');
  return url.href;
}

const ehPosicao = (valor: unknown): valor is number => Number.isSafeInteger(valor) && Number(valor) >= 0;

function lerMemoria(arquivo: string): CardsMemory {
  try {
    const { semente, de } = registroDe(JSON.parse(readFileSync(arquivo, 'utf8')));
    return { semente: ehPosicao(semente) ? semente : undefined, de: ehPosicao(de) ? de : 0 };
  } catch {
    return { semente: undefined, de: 0 };
  }
}

/** Before anything is shown: a page that is closed at once has shown its tips all the same. */
async function guardarMemoria(arquivo: string, { semente, de }: Record<string, unknown>): Promise<void> {
  if (!ehPosicao(semente) || !ehPosicao(de)) return;
  // Without it the same tips come again, and that is all.
  await gravarInteiroAosPoucos(arquivo, JSON.stringify({ semente, de }), { firme: false }).catch(() => {});
}

function limparResposta({ cartoes, cartazes }: Record<string, unknown>): StartPageCards {
  return {
    cartoes: registrosDe(cartoes, MAXIMO_DE_CARTOES).map(
      (cartao): TipCard => ({
        ico: limpar(cartao.ico, 8),
        titulo: limpar(cartao.titulo, 120),
        texto: limpar(cartao.texto, 400),
        como: limpar(cartao.como, 300),
        programa: limpar(cartao.programa, 20),
      }),
    ),
    cartazes: registrosDe(cartazes, MAXIMO_DE_CARTAZES).map((cartaz): NewsPoster => {
      const [cor, link] = [textoDe(cartaz.cor), textoDe(cartaz.link)];
      return {
        titulo: limpar(cartaz.titulo, 120),
        texto: limpar(cartaz.texto, 500),
        cor: /^#[0-9a-f]{3,8}$/i.test(cor) ? cor : '#3B82F6',
        link: link.startsWith('https://') ? link : '',
        botao: limpar(cartaz.botao, 40),
      };
    }),
  };
}

const registrosDe = (lista: unknown, maximo: number) =>
  Array.isArray(lista) ? lista.filter(ehRegistro).slice(0, maximo) : [];

/** The site writes for a browser; here its words are shown as they are. */
const limpar = (valor: unknown, maximo: number): string =>
  textoDe(valor)
    .replace(/<[^>]*>/g, '')
    .replaceAll('&nbsp;', ' ')
    .slice(0, maximo);
