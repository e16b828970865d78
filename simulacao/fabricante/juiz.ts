import { type Rotas, texto } from './rotas.ts';

const MENSAGENS_LEMBRADAS = 10_000;

/** Each computer of a shop sees every message of its WhatsApp; only the first to ask for one may answer it. */
export function rotasDoJuiz(): Rotas {
  const donos = new Map<string, string>();
  return {
    'POST /robo/assumir': ({ corpo }) => {
      const aparelho = texto(corpo, 'aparelho', 'qual aparelho?');
      const mensagem = `${texto(corpo, 'loja', 'qual loja?')}/${texto(corpo, 'mensagem', 'qual mensagem?')}`;
      const dono = donos.get(mensagem) ?? aparelho;
      donos.set(mensagem, dono);
      for (const antiga of donos.keys()) {
        if (donos.size <= MENSAGENS_LEMBRADAS) break;
        donos.delete(antiga);
      }
      return { ok: true, meu: dono === aparelho };
    },
  };
}
