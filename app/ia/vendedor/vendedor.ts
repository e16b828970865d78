import type { ParaOVendedor, Vendedor } from '../../whatsapp/robo/ia/vendedor.ts';
import type { Gemini, Respondida } from '../gemini/gemini.ts';
import { conversaDeVenda, type OQueVende } from './conversar.ts';
import type { ModoVendedor } from './modo.ts';

const SEGUNDOS = 30;

interface Opcoes {
  gemini: Gemini;
  modo: ModoVendedor;
  lerNome(): string;
  tabela(): Promise<OQueVende['tabela']>;
  manual(): Promise<OQueVende['manual']>;
  /** Origins of the maker's own sites, the public one first. */
  nossos: readonly [site: string, ...outros: string[]];
}

export type VendedorAberto = ReturnType<typeof abrirVendedor>;

/** Sells the maker's programs, at the prices of today and by what the maker's site says. */
export function abrirVendedor({ gemini, modo, lerNome, tabela, manual, nossos }: Opcoes) {
  /** An empty text is an answer that may not be said. */
  async function responder(dados: ParaOVendedor): Promise<Respondida<{ texto: string }>> {
    const [precos, capitulos] = await Promise.all([tabela(), manual()]);
    const { pergunta, vale } = conversaDeVenda(
      dados,
      { tabela: precos, manual: capitulos },
      { nomeDaIA: lerNome(), nossos },
    );
    const resposta = await gemini.perguntar(pergunta, { segundos: SEGUNDOS });
    if (!resposta.ok || vale(resposta.texto)) return resposta;
    gemini.barrar();
    return { ok: true, texto: '' };
  }

  return {
    responder,
    doRobo: {
      ativo: modo.ativo,
      async conversar(dados) {
        const resposta = await responder(dados);
        return (resposta.ok && resposta.texto) || null;
      },
      site: nossos[0],
    } satisfies Vendedor,
  };
}
