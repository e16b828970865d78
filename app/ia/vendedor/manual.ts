import { deQueSeFala } from '../loja/assunto.ts';

export interface Capitulo {
  titulo: string;
  texto: string;
}

interface Opcoes {
  paginas: readonly string[];
  buscar?: typeof fetch;
  agora?: () => number;
}

const UM_DIA_MS = 24 * 60 * 60_000;
const SEGUNDOS_DE_ESPERA = 15;
/** A page with fewer of them is an error page, or no manual any longer. */
const MENOS_CAPITULOS = 5;
const LETRAS_NO_CAPITULO = 1500;

/** The maker's site as a manual. A page that cannot be read leaves what it said before; null before the first. */
export function criarManual({ paginas, buscar = fetch, agora = Date.now }: Opcoes) {
  const lidas = paginas.map((endereco) => ({ endereco, capitulos: [] as readonly Capitulo[], valeAte: 0 }));

  return async (): Promise<readonly Capitulo[] | null> => {
    await Promise.all(
      lidas.map(async (lida) => {
        if (agora() < lida.valeAte) return;
        lida.valeAte = agora() + UM_DIA_MS;
        const capitulos = await lerPagina(lida.endereco, buscar);
        if (capitulos.length >= MENOS_CAPITULOS) lida.capitulos = capitulos;
      }),
    );
    const todos = lidas.flatMap(({ capitulos }) => capitulos);
    return todos.length > 0 ? todos : null;
  };
}

async function lerPagina(endereco: string, buscar: typeof fetch): Promise<Capitulo[]> {
  try {
    const resposta = await buscar(endereco, { signal: AbortSignal.timeout(SEGUNDOS_DE_ESPERA * 1000) });
    return resposta.ok ? capitulosDe(await resposta.text()) : [];
  } catch {
    return [];
  }
}

/** A heading and all that stands below it. */
function capitulosDe(pagina: string): Capitulo[] {
  const [, ...partes] = pagina.replace(/<(script|style|head)\b.*?<\/\1>/gis, '').split(/<h[2-4]\b[^>]*>/i);
  return partes.flatMap((parte) => {
    const [titulo = '', ...resto] = parte.split(/<\/h[2-4]>/i);
    const capitulo = {
      titulo: semMarcas(titulo),
      texto: semMarcas(resto.join(' ')).slice(0, LETRAS_NO_CAPITULO),
    };
    return capitulo.titulo && capitulo.texto ? [capitulo] : [];
  });
}

const SINAIS: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', nbsp: ' ', '#39': "'" };

const semMarcas = (html: string): string =>
  html
    .replace(/<[^>]*>/g, ' ')
    .replace(/&(#?\w+);/g, (inteiro, nome: string) => SINAIS[nome] ?? inteiro)
    .replace(/\s+/g, ' ')
    .trim();

const TRECHOS_NO_MAXIMO = 8;

/** What of the manual a conversation is about; its beginning where it is about nothing in it. */
export function trechosSobre(manual: readonly Capitulo[], conversa: string): Capitulo[] {
  const comNome = manual.map((capitulo) => ({ ...capitulo, nome: `${capitulo.titulo} ${capitulo.texto}` }));
  const achados = deQueSeFala(comNome, conversa);
  return (achados.length > 0 ? achados : comNome).slice(0, TRECHOS_NO_MAXIMO);
}
