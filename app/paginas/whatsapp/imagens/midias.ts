import { useEffect, useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import type { Ponte } from '../mesa/ponte.ts';
import { abreComo, type TipoQueAbre } from './tipos.ts';

/** Files that nobody looks at any longer stay at hand up to here, so that going back to a conversation is quick. */
const BYTES_GUARDADOS = 48 * 1024 * 1024;

interface Midia {
  /** An address inside this page. */
  url: string;
  mime: string;
  bytes: number;
}

export type ResultadoDaMidia = { ok: true; midia: Midia } | { ok: false; erro: string };

/** One use of a file. Whoever no longer shows it says so, and only then may its memory go. */
interface Uso {
  resultado: Promise<ResultadoDaMidia>;
  largar(): void;
}

export interface Midias {
  pegar(id: string, tipo: TipoQueAbre): Uso;
}

interface Guardada {
  resultado: Promise<ResultadoDaMidia>;
  midia?: Midia;
  emUso: number;
}

export function criarMidias(ponte: Pick<Ponte, 'midia'>): Midias {
  /** In the order in which they were last wanted. */
  const guardadas = new Map<string, Guardada>();

  async function buscar(id: string, tipo: TipoQueAbre): Promise<ResultadoDaMidia> {
    if (!ponte.midia) return { ok: false, erro: '' };
    const resposta = await respostaDe(ponte.midia(id), 'não consegui abrir este arquivo');
    if (!resposta.ok) return resposta;
    const mime = abreComo(tipo, resposta.mime);
    if (!mime) return { ok: false, erro: 'este tipo de arquivo só dá para salvar' };
    const dados = bytesDe(resposta.base64);
    const url = URL.createObjectURL(new Blob([dados], { type: mime }));
    return { ok: true, midia: { url, mime, bytes: dados.length } };
  }

  function fazerLugar(): void {
    let total = 0;
    for (const { midia } of guardadas.values()) total += midia?.bytes ?? 0;
    for (const [id, { midia, emUso }] of guardadas) {
      if (total <= BYTES_GUARDADOS) return;
      if (!midia || emUso > 0) continue;
      URL.revokeObjectURL(midia.url);
      guardadas.delete(id);
      total -= midia.bytes;
    }
  }

  return {
    pegar(id, tipo) {
      const guardada = guardadas.get(id) ?? { resultado: buscar(id, tipo), emUso: 0 };
      guardada.emUso++;
      guardadas.delete(id);
      guardadas.set(id, guardada);
      const resultado = guardada.resultado.then((resultado) => {
        if (resultado.ok) {
          guardada.midia = resultado.midia;
          fazerLugar();
        } else if (guardadas.get(id) === guardada) {
          // A failure is not remembered: the next time it is wanted it may be there.
          guardadas.delete(id);
        }
        return resultado;
      });
      return {
        resultado,
        largar() {
          guardada.emUso--;
          fazerLugar();
        },
      };
    },
  };
}

function bytesDe(base64: string): Uint8Array<ArrayBuffer> {
  const letras = atob(base64);
  const bytes = new Uint8Array(letras.length);
  for (let i = 0; i < letras.length; i++) bytes[i] = letras.charCodeAt(i);
  return bytes;
}

/**
 * The file while the component shows it; null until it is there. Nothing is fetched while `querer` is false, and
 * another `vez` asks again.
 */
export function useMidia(
  midias: Midias,
  id: string,
  tipo: TipoQueAbre,
  querer = true,
  vez = 0,
): ResultadoDaMidia | null {
  const [resultado, mudar] = useState<ResultadoDaMidia | null>(null);
  useEffect(() => {
    if (!querer) return;
    mudar(null);
    let aVista = true;
    const uso = midias.pegar(id, tipo);
    uso.resultado.then((novo) => {
      if (aVista) mudar(novo);
    });
    return () => {
      aVista = false;
      uso.largar();
    };
  }, [midias, id, tipo, querer, vez]);
  return resultado;
}
