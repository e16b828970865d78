import { setTimeout as pausa } from 'node:timers/promises';
import { mesmaOrigem } from '../base/enderecos.ts';
import { mensagemDe, type Resposta } from '../base/resposta.ts';
import type { Registro } from '../base/valores.ts';
import type { PdvTabScreen } from '../paginas/sem-pdv/contrato.ts';
import { destinoDoHandoff, precisaRefazerAEntrada } from './destino.ts';
import type { DecisaoDaAba, PdvKeeperState } from './processo/decisoes.ts';
import type { HandoffOutcome } from './troca.ts';

interface Andamento {
  passo: string;
  pct: number;
}

interface Opcoes {
  /** The till's own address. */
  endereco: string;
  aba: {
    /** Empty while nothing has loaded; null while there is no tab. */
    enderecoAgora(): string | null;
    mostrar(endereco: string): void;
    mostrarSemPdv(tela: PdvTabScreen): void;
    /** Whether the page now shown has something in its cart. */
    temVenda(): Promise<boolean>;
    /** Signs the tab out by itself, whether the till answers or not. */
    esquecerSessao(): Promise<void>;
    /** Whom this program signed the tab in as, also after a restart: the tab's session lasts for a month. */
    lerDono(): string;
    anotarDono(conta: string): void;
  };
  cuidador: {
    estado(): Promise<PdvKeeperState>;
    decidir(estado: PdvKeeperState): DecisaoDaAba;
    arrancar(aoAndar: (andamento: Andamento) => void): Promise<Resposta>;
    instalar(aoBaixar: (porcento: number) => void): Promise<Resposta>;
  };
  /**
   * The id of the account that is signed in to the program, also while its session has to be opened again; empty without
   * one.
   */
  conta(): string;
  entrada: {
    entrarNoPdvComCodigo(): Promise<HandoffOutcome>;
    conferirASessaoDoCaixa(): Promise<Registro | null>;
    sairDoPdvJunto(): Promise<boolean>;
  };
  /** Restarts the till on its newer package. */
  atualizarOCaixa(): Promise<Resposta>;
}

const SEGUNDOS_ENTRE_OLHADAS = 2;
/** Stands for an account that has gone, and is the id of none. */
const QUEM_SAIU = '?';

/**
 * What the till's tab does when it is shown, and when one of its pages asks for something. The cart of a sale lives in
 * the till's page alone, so nothing here loads over one.
 */
export function criarFluxoDaAba({ endereco, aba, cuidador, conta, entrada, atualizarOCaixa }: Opcoes) {
  let entrando: Promise<void> | null = null;
  /** Counts the sign-ons: what an earlier one still brings is dropped. */
  let vez = 0;
  /** A sale held a new sign-on back. */
  let trocaDevida = false;
  let decidindo = false;
  /** The screen shows how a start, an installation or a restart goes on. */
  let ocupada = false;

  const mostraOCaixa = (): boolean => mesmaOrigem(aba.enderecoAgora() ?? '', endereco);

  /** How a till that is on its way gets on. The shopkeeper may have opened one by hand meanwhile. */
  function contar(tela: PdvTabScreen): void {
    if (!mostraOCaixa()) aba.mostrarSemPdv(tela);
  }

  /** Answers why it failed; empty when it did not. */
  async function ocupar(trabalho: Promise<Resposta>, semMotivo: string): Promise<string> {
    ocupada = true;
    try {
      const resposta = await trabalho;
      return resposta.ok ? '' : resposta.erro || semMotivo;
    } catch (erro) {
      return mensagemDe(erro) || semMotivo;
    } finally {
      ocupada = false;
    }
  }

  /** Loads the till, signed in. Whoever asks while a sign-on is going on gets that one. */
  async function carregarPdv(): Promise<void> {
    if (entrando) return entrando;
    if (aba.enderecoAgora() === null) return;
    const minha = ++vez;
    entrando = entrar(() => vez === minha).finally(() => {
      if (vez === minha) entrando = null;
    });
    return entrando;
  }

  /** The tab is still signed in as somebody who has left the program. */
  const deOutro = (): boolean => aba.lerDono() !== '' && aba.lerDono() !== conta();

  async function largarSessao(): Promise<void> {
    try {
      await aba.esquecerSessao();
      aba.anotarDono('');
    } catch {
      // Still owed: the next touch tries again.
    }
  }

  async function entrar(aindaVale: () => boolean): Promise<void> {
    const jaMostrava = mostraOCaixa();
    if (deOutro() && !(jaMostrava && (await aba.temVenda()))) await largarSessao();
    const destino = conta() ? await destinoComAConta() : { url: endereco };
    // Whoever entered by the till's own sign-in meanwhile may be selling.
    const venda = mostraOCaixa() && (!jaMostrava || (await aba.temVenda()));
    if (!aindaVale()) return;
    trocaDevida = venda && jaMostrava;
    if (venda) return;
    if (!('url' in destino)) return aba.mostrarSemPdv(destino);
    aba.mostrar(destino.url);
    if (conta()) aba.anotarDono(conta());
  }

  /** Who is selling finishes first: the tab leaves when it is next touched, or with the next start. */
  async function sair(): Promise<void> {
    if (!aba.lerDono()) aba.anotarDono(QUEM_SAIU);
    if (mostraOCaixa() && (await aba.temVenda())) return;
    const saiuJunto = await entrada.sairDoPdvJunto();
    // Somebody may have signed in meanwhile, and has the tab now.
    if (conta()) return;
    await largarSessao();
    if (!saiuJunto && mostraOCaixa()) aba.mostrar(endereco);
  }

  const destinoComAConta = () =>
    entrada
      .entrarNoPdvComCodigo()
      .then(destinoDoHandoff, (erro) =>
        destinoDoHandoff({ falhou: true, motivo: 'sem-resposta', detalhe: mensagemDe(erro) }),
      );

  /** Only when the tab is shown, never by the clock: two computers on one account would sign each other out for ever. */
  async function conferirASessao(): Promise<void> {
    if (!conta()) {
      if (deOutro()) await sair();
      return;
    }
    const refazer =
      trocaDevida || deOutro() || precisaRefazerAEntrada(await entrada.conferirASessaoDoCaixa());
    if (refazer && mostraOCaixa() && conta()) await carregarPdv();
  }

  async function arrancar(): Promise<void> {
    let contado = '';
    const arranque = cuidador.arrancar(({ passo, pct }) => {
      const agora = `${passo} ${Math.floor(pct / 10)}`;
      if (agora !== contado) contar({ estado: 'subindo', pct: String(pct), passo });
      contado = agora;
    });
    const erro = await ocupar(arranque, 'o PDV não respondeu');
    if (erro) contar({ estado: 'falhou', erro });
    else if (!mostraOCaixa()) await carregarPdv();
  }

  /** Another part of the program starts the till, and tells this tab nothing. */
  async function esperarOsOutros(): Promise<void> {
    contar({ estado: 'subindo', pct: '0', passo: '' });
    await ocupar(pausa(SEGUNDOS_ENTRE_OLHADAS * 1000, { ok: true }), '');
    await cuidarDaAbaPdv();
  }

  async function olhar() {
    const estado = await cuidador.estado();
    const decisao = cuidador.decidir(estado);
    // The page of a till that was closed still holds its cart, and can sell again when the till is back.
    return {
      decisao,
      intruso: estado.intruso ?? '',
      fica: mostraOCaixa() && (decisao === 'carregar' || (await aba.temVenda())),
    };
  }

  async function cuidarDaAbaPdv(): Promise<void> {
    // Whoever is still looking acts for both.
    if (decidindo || aba.enderecoAgora() === null) return;
    decidindo = true;
    const { decisao, intruso, fica } = await olhar().finally(() => {
      decidindo = false;
    });
    switch (decisao) {
      case 'carregar':
        return fica ? conferirASessao() : carregarPdv();
      case 'arrancar':
        if (!fica) aba.mostrarSemPdv({ estado: 'subindo', pct: '0', passo: 'conferindo' });
        return arrancar();
      case 'desocupar':
        return fica ? undefined : aba.mostrarSemPdv({ estado: 'ocupado', programa: intruso });
      case 'instalar':
        return fica ? undefined : aba.mostrarSemPdv({ estado: 'ausente' });
      case 'aguardar':
        return ocupada || mostraOCaixa() ? undefined : esperarOsOutros();
    }
  }

  /** The account, or its till, is another one now: what a sign-on from before still brings is not for this tab. */
  function renovarSessaoDoPdv(): Promise<void> {
    vez++;
    entrando = null;
    if (!conta()) return sair();
    return mostraOCaixa() ? carregarPdv() : cuidarDaAbaPdv();
  }

  return {
    cuidarDaAbaPdv,
    carregarPdv,
    renovarSessaoDoPdv,

    /** The account can be shown to the till again: whoever sells there needs nothing. */
    async contaVoltou(): Promise<void> {
      if (!mostraOCaixa()) await cuidarDaAbaPdv();
    },

    /** Only the shopkeeper's own press comes here. */
    async instalarPdv(): Promise<void> {
      if (ocupada) return;
      aba.mostrarSemPdv({ estado: 'baixando', pct: '0' });
      let faixa = -1;
      const instalacao = cuidador.instalar((porcento) => {
        const nova = Math.floor(porcento / 10);
        if (nova > faixa) contar({ estado: 'baixando', pct: String(nova * 10) });
        faixa = Math.max(faixa, nova);
      });
      const erro = await ocupar(instalacao, 'não deu para baixar');
      if (erro) contar({ estado: 'falhou', erro });
      else await cuidarDaAbaPdv();
    },

    /** The old page goes at once: its cart is lost with the restart, and a sale rung up there would go nowhere. */
    async atualizarOCaixaNaFrente(): Promise<void> {
      if (ocupada) return;
      aba.mostrarSemPdv({ estado: 'subindo', pct: '5', passo: 'encerrando' });
      const erro = await ocupar(atualizarOCaixa(), 'o caixa não voltou');
      if (erro) aba.mostrarSemPdv({ estado: 'falhou', erro });
      else await carregarPdv();
    },
  };
}
