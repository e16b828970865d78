import { timingSafeEqual } from 'node:crypto';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as esperar } from 'node:timers/promises';
import { Recusa } from '../fabricante/recusa.ts';
import { type Chegada, type Corpo, type Rotas, servirJson } from '../fabricante/rotas.ts';
import { ligarServidor } from '../fabricante/servidor.ts';
import { rotasDoAtendimento } from './atendimento.ts';
import { rotasDoBalcao } from './balcao.ts';
import { rotasDasContas } from './contas.ts';
import { criarEntrada } from './entrada.ts';
import { abrirLivro, type Livro, novoCodigo } from './livro.ts';
import { ligarMatriz } from './matriz.ts';
import { rotasDosNumeros } from './numeros.ts';
import { servirTela } from './tela.ts';
import { type CenaDoCliente, criarVisor } from './visor.ts';
import { criarWhatsapp } from './whatsapp.ts';

/**
 * How a point of sale can trouble the programs that talk to it:
 * - `lento`: every answer comes after `demora`;
 * - `mudo`: it takes every request and never answers;
 * - `recusando`: it turns away whoever shows the key of its link file.
 */
type HumorDoCaixa = 'normal' | 'lento' | 'mudo' | 'recusando';

interface OpcoesDoCaixa {
  /** 5000 on a shop's computer; any free one when absent. */
  porta?: number;
  /** Where it keeps its book and leaves the link file `atendimento.json`: `NUVRA_PDV` in the user's data. */
  pastaDeDados: string;
  /** Origin of its maker's API server. */
  fabricante: string;
  /** The program for repair shops is a copy of this one, with a page and with accounts of its own. */
  assistencia?: boolean;
  /** Whether its maker has published a newer package than the one that runs here. */
  saiuVersaoNova?: () => Promise<boolean>;
  /** How long it takes while it is slow, in ms: more than a customer on WhatsApp is kept waiting. */
  demora?: number;
}

export interface OrdemAoCaixa {
  humor?: HumorDoCaixa;
  /** Written into its book as if it had happened at the counter. */
  livro?: Partial<Livro>;
  /** The same account signs in at another computer. */
  substituir?: boolean;
  /** What it tells the customer's screen. */
  visor?: CenaDoCliente;
}

/** Reaches a running point of sale from any process, whatever its mood. */
export async function mandarNoCaixa(endereco: string, ordem: OrdemAoCaixa): Promise<void> {
  await fetch(`${endereco}/simulacao`, { method: 'POST', body: JSON.stringify(ordem) });
}

interface CaixaAberto {
  endereco: string;
  /** What it keeps. To change it, give an order. */
  livro: Readonly<Livro>;
  fechar(): Promise<void>;
}

/** Another program of the same maker, as it stands open on a shop's computer: its local server and its page. */
export async function abrirCaixa({
  porta = 0,
  pastaDeDados,
  fabricante,
  assistencia = false,
  saiuVersaoNova = async () => false,
  demora = 6000,
}: OpcoesDoCaixa): Promise<CaixaAberto> {
  const livro = abrirLivro(pastaDeDados);
  const matriz = ligarMatriz(fabricante);
  const chave = novoCodigo();
  let humor: HumorDoCaixa = 'normal';

  const conferirChave = (corpo: Corpo) => {
    if (humor === 'recusando' || !igual(corpo.chave, chave))
      throw new Recusa(403, 'chave de atendimento inválida');
  };
  const entrada = criarEntrada({ livro, matriz, conferirChave, assistencia });
  const { estaDentro, dentro } = entrada;
  const tela = servirTela(estaDentro, assistencia);
  const visor = criarVisor({
    nomeDaLoja: () => livro.dados.conta?.nomeDaLoja ?? '',
    conferirChave,
    estaDentro,
  });

  function obedecer(ordem: OrdemAoCaixa): void {
    if (ordem.humor) humor = ordem.humor;
    if (ordem.livro) livro.mudar(ordem.livro);
    if (ordem.substituir) entrada.substituir();
    if (ordem.visor) visor.mostrar(ordem.visor);
  }

  const api = servirJson(
    doCaixa({
      ...entrada.rotas,
      ...visor.rotas,
      ...rotasDoAtendimento({ livro, matriz, conferirChave }),
      ...rotasDasContas({ livro, dentro }),
      ...rotasDosNumeros({ livro, dentro }),
      ...rotasDoBalcao({ livro, dentro, saiuVersaoNova, whatsapp: criarWhatsapp(pastaDeDados) }),
    }),
    [],
  );

  const servidor = await ligarServidor({
    porta,
    demora,
    aoResponder: () => {},
  });
  servidor.atender(async (pedido) => {
    const { pathname } = new URL(pedido.url);
    if (pathname === '/simulacao') {
      obedecer(await pedido.json());
      return new Response();
    }
    if (humor === 'lento') await esperar(demora);
    if (humor === 'mudo') await new Promise(() => {});
    return pathname.startsWith('/api/') ? api(pedido) : tela(pedido);
  });

  const portaAberta = Number(new URL(servidor.origem).port);
  writeFileSync(
    join(pastaDeDados, 'atendimento.json'),
    JSON.stringify({ chave, porta: portaAberta, versao: 3 }),
  );

  return {
    endereco: servidor.origem,
    livro: livro.dados,
    fechar: servidor.desligar,
  };
}

/** Whatever this program says no to, it says with `success` false. */
const doCaixa = (rotas: Rotas): Rotas =>
  Object.fromEntries(
    Object.entries(rotas).map(([nome, atender]) => [
      nome,
      async (chegada: Chegada) => {
        try {
          return await atender(chegada);
        } catch (erro) {
          if (!(erro instanceof Recusa)) throw erro;
          throw new Recusa(erro.status, erro.message, { success: false, ...erro.dados });
        }
      },
    ]),
  );

function igual(recebida: unknown, chave: string): boolean {
  const bytes = Buffer.from(typeof recebida === 'string' ? recebida : '');
  return bytes.length === Buffer.byteLength(chave) && timingSafeEqual(bytes, Buffer.from(chave));
}
