import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Recusa } from '../fabricante/recusa.ts';

/** What came of a message: it went by the shop's own number, or somebody must send it in a window of WhatsApp's. */
export type Envio = { enviado: true } | { enviado: false; link: string };

interface ClienteDaVitrine {
  id: string;
  nome: string;
  telefone: string;
}

/**
 * The point of sale has no WhatsApp of its own. Another program of its maker's may have one, and then leaves word of
 * itself beside the link file. No file, no program: nobody waits for a port that does not answer.
 */
export function criarWhatsapp(pastaDeDados: string) {
  async function pedir(rota: string, corpo: object): Promise<Record<string, unknown> | null> {
    let porta: number;
    let chave: string;
    try {
      ({ porta, chave } = JSON.parse(readFileSync(join(pastaDeDados, 'razidi.json'), 'utf8')));
    } catch {
      return null;
    }
    try {
      const resposta = await fetch(`http://127.0.0.1:${porta}${rota}`, {
        method: 'POST',
        body: JSON.stringify({ chave, ...corpo }),
        signal: AbortSignal.timeout(60_000),
      });
      return await resposta.json();
    } catch {
      return null;
    }
  }

  return {
    async enviar(telefone: string, texto: string): Promise<Envio> {
      const resposta = await pedir('/whatsapp/enviar', { telefone, texto });
      if (resposta?.ok) return { enviado: true };
      // With the shop's number on the line, the reason is the customer's number and no other way helps.
      if (resposta?.conectado) throw new Recusa(409, String(resposta.erro));
      const numero = telefone.replace(/\D/g, '').slice(-11);
      return { enviado: false, link: `https://wa.me/55${numero}?text=${encodeURIComponent(texto)}` };
    },

    async clientesDaVitrine(busca: string): Promise<ClienteDaVitrine[]> {
      const resposta = await pedir('/clientes', { busca });
      if (!resposta?.ok)
        throw new Recusa(503, String(resposta?.erro ?? 'a agenda da Vitrine não está aberta'));
      return resposta.clientes as ClienteDaVitrine[];
    },
  };
}
