import type { Enderecos } from '../../app/base/fabricante.ts';
import type { Terceiro } from '../rede/rede.ts';
import { rotasDaApi } from './api.ts';
import { type Compras, criarCompras } from './compras.ts';
import { type Caixa, type Conta, criarContas, type NovaConta, type NovoCaixa } from './contas.ts';
import { criarEntradas } from './entradaPeloWhatsapp.ts';
import { rotasDoJuiz } from './juiz.ts';
import { criarLojas, type Loja } from './lojas.ts';
import { criarMotores, type Motores } from './motores.ts';
import { criarPacotes, type Pacotes } from './pacotes.ts';
import { servirPainel } from './painel.ts';
import { criarPedidos, type DadosDoPedido, type Pedido } from './pedidos.ts';
import { criarRecebimentos } from './recebimentos.ts';
import { servirJson, sobCaminho } from './rotas.ts';
import { type Humor, ligarServidor } from './servidor.ts';
import { servirSite } from './site.ts';
import { servirLojas } from './siteDasLojas.ts';
import { rotasDasVendas } from './vendas.ts';
import { criarVersoes, type Versoes } from './versoes.ts';
import { rotasDaVoz } from './voz.ts';

type NomeDoServidor = keyof Enderecos;

/** One answered request. Queries, headers and bodies are not kept: they carry keys and passwords. */
interface Visita {
  servidor: NomeDoServidor;
  metodo: string;
  caminho: string;
  status: number;
}

/** The maker's servers, each on a port of its own, and the hands of whoever tests against them. */
export interface Fabricante {
  /** For the package record, as `urlDaVersao`. */
  enderecos: Enderecos;
  urlDaVersao: string;
  contas: readonly Conta[];
  caixas: readonly Caixa[];
  lojas: readonly Loja[];
  /** What the shops' owners see of their suppliers; a group is marked by changing it here. */
  compras: Pick<Compras, 'grupos' | 'precos'>;
  /** An account with one public store, made by the rules of the sign-up. */
  criarConta(dados: { email: string; senha: string; nomeDaLoja: string } & Partial<NovaConta>): {
    conta: Conta;
    loja: Loja;
  };
  /** Whoever is signed in anywhere has to sign in again. */
  encerrarSessoes(): void;
  /** An account of the point of sale, linked to nothing yet. */
  criarCaixa(dados: NovoCaixa): Caixa;
  /** Deletes it and leaves the account that it belonged to linked to nothing. */
  apagarCaixa(id: string): void;
  /** Publishes a package of the point of sale, for everybody when no channel is named. */
  publicarPacote: Pacotes['publicar'];
  /** Publishes an engine of the service-order program, a whole one when no fault is named. */
  publicarMotor: Motores['publicar'];
  /** The host of its archives, for the computers that are to reach it. */
  entrega: Terceiro;
  /** The storage has another executable of the point of sale from now on. */
  publicarExe(): void;
  /** Publishes a version of this program, from the folder where it was packaged. */
  publicarVersao: Versoes['publicar'];
  definirOnda: Versoes['definirOnda'];
  /** An order arrives at the store; what is not said of it is made up. */
  novoPedido(loja: string, dados?: Partial<DadosDoPedido>): Pedido;
  /** A customer's bank pays the PIX code that she copied. False for a code that nobody waits for. */
  pagarPix(codigo: string): boolean;
  /** The shop does what a payment provider's page, opened in the browser, asks of it. False for any other address. */
  concluirNoNavegador(endereco: string): boolean;
  /** Whether a panel that is signed in to the store hears of its orders right now. */
  alguemOuve(loja: string): boolean;
  /** The orders of a store, newest first. */
  pedidos(loja: string): readonly Pedido[];
  /** Changes the weather of the named servers, of all when none is named. */
  ficar(humor: Humor, ...servidores: NomeDoServidor[]): void;
  /** What was answered so far, oldest first; only the last ones are kept. */
  visitas: readonly Visita[];
  desligar(): Promise<void>;
}

interface OpcoesDoFabricante {
  /** The servers' clock, by which tokens expire. */
  agora?: () => number;
  /** How long a slow server takes to answer, in ms. */
  demora?: number;
}

const VISITAS_GUARDADAS = 1000;

export async function ligarFabricante({
  agora = Date.now,
  demora = 90_000,
}: OpcoesDoFabricante = {}): Promise<Fabricante> {
  const contas = criarContas(agora);
  const lojas = criarLojas();
  const pedidos = criarPedidos(agora);
  const entradas = criarEntradas(agora);
  const recebimentos = criarRecebimentos(lojas);
  const compras = criarCompras();
  const visitas: Visita[] = [];

  const ligar = (servidor: NomeDoServidor) =>
    ligarServidor({
      demora,
      aoResponder: (metodo, caminho, status) => {
        visitas.push({ servidor, metodo, caminho, status });
        if (visitas.length > VISITAS_GUARDADAS) visitas.shift();
      },
    });
  const [painel, painelReserva, site, loja, api, armazem, cobrador] = await Promise.all([
    ligar('painel'),
    ligar('painelReserva'),
    ligar('site'),
    ligar('loja'),
    ligar('api'),
    ligar('armazem'),
    ligar('cobrador'),
  ]);
  const servidores = { painel, painelReserva, site, loja, api, armazem, cobrador };
  const pacotes = criarPacotes(agora, { api: api.origem, cobrador: cobrador.origem });
  const motores = await criarMotores(api.origem);

  const versoes = criarVersoes();

  armazem.atender(
    servirJson(
      { ...versoes.rotasDoArmazem, ...pacotes.rotasDoArmazem, ...motores.rotasDoArmazem, ...rotasDaVoz },
      [],
    ),
  );
  const rotasDoCobrador = { ...pacotes.rotasDoCobrador, ...rotasDoJuiz(), ...rotasDasVendas() };
  cobrador.atender(servirJson(rotasDoCobrador, []));
  site.atender(servirSite({ painel: painel.origem, loja: loja.origem }));
  loja.atender(servirLojas({ lojas, pedidos, entradas }));
  painel.atender(servirPainel(api.origem));
  painelReserva.atender(servirPainel(api.origem));
  api.atender(
    servirJson(
      {
        ...rotasDaApi({ contas, lojas, pedidos, entradas, recebimentos, compras, siteDasLojas: loja.origem }),
        ...sobCaminho('/cobrador', rotasDoCobrador),
      },
      [painel.origem, painelReserva.origem],
    ),
  );

  return {
    enderecos: {
      painel: painel.origem,
      painelReserva: painelReserva.origem,
      site: site.origem,
      loja: loja.origem,
      api: api.origem,
      armazem: armazem.origem,
      cobrador: cobrador.origem,
    },
    urlDaVersao: `${armazem.origem}/razidi/versao.json`,
    contas: contas.contas,
    caixas: contas.caixas,
    lojas: lojas.lojas,
    compras,
    criarConta: ({ nomeDaLoja, ...dados }) => {
      const conta = contas.registrar({
        nome: 'Marina Souza',
        whatsapp: '11900000101',
        pergunta: 'O nome da minha primeira cachorra',
        chaveMestre: 'Pipoca',
        ...dados,
      });
      return { conta, loja: lojas.abrir(conta.id, nomeDaLoja, '') };
    },
    encerrarSessoes: contas.encerrarSessoes,
    criarCaixa: contas.registrarCaixa,
    apagarCaixa: contas.apagarCaixa,
    publicarPacote: pacotes.publicar,
    publicarExe: pacotes.publicarExe,
    publicarMotor: motores.publicar,
    entrega: motores.host,
    publicarVersao: versoes.publicar,
    definirOnda: versoes.definirOnda,
    novoPedido: (loja, dados) => {
      if (!lojas.achar(loja)) throw new Error(`não há loja ${loja}`);
      return pedidos.novo(loja, dados);
    },
    pagarPix: pedidos.pagarPix,
    concluirNoNavegador: recebimentos.concluir,
    alguemOuve: pedidos.temOuvinte,
    pedidos: pedidos.ler,
    ficar: (humor, ...nomes) => {
      for (const [nome, servidor] of Object.entries(servidores)) {
        if (nomes.length === 0 || nomes.some((um) => um === nome)) servidor.ficar(humor);
      }
    },
    visitas,
    desligar: async () => {
      await Promise.all([motores.host, ...Object.values(servidores)].map((servidor) => servidor.desligar()));
    },
  };
}
