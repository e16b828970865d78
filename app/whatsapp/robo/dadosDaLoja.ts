import type { ContaDaLoja } from '../../base/contaDaLoja.ts';
import { comLimite } from '../../base/prazo.ts';
import { prepararProcura } from '../../produtos/procura/indice.ts';
import type { BotCatalog } from '../../produtos/tipos.ts';
import type { Atendente } from '../atendente/atendente.ts';
import { pedirOCardapio } from '../pedido/cardapio.ts';
import { oQueALojaAceita } from '../pedido/pedidoDaConversa.ts';
import { catalogoParaORobo } from '../produtos/catalogoDoRobo.ts';

/** A customer waits: what comes later serves her next message. */
const PRAZO_DOS_DADOS_MS = 4000;
const MINUTO = 60_000;
const MINUTOS_DE_CARDAPIO = 10;

export interface OpcoesDosDados {
  atendente: Atendente;
  conta: ContaDaLoja;
  /** How to reach the point of sale on this computer; null when there is none. */
  lerLigacao(): { chave: string; porta: number } | null;
  agora(): number;
}

/** Today's menu, what the shop accepts and what it sells, fetched when WhatsApp is there and when somebody writes. */
export function criarDadosDaLoja({ atendente, conta, lerLigacao, agora }: OpcoesDosDados) {
  /** The shop whose data are asked for; another object after every change of account. */
  let loja = {};
  let cardapioDe = '';
  /** What it sells is known, or nobody could tell: before that nobody can say what it has not. */
  let sabeOQueVende = false;
  /** What it sells is here, and being read. */
  let lendo = Promise.resolve();

  /** Without an answer the old one goes: an old price would be a promise. */
  async function lerOCatalogo(catalogo: BotCatalog | null, daLoja: object): Promise<void> {
    const { produtos, link: linkDaVitrine } = catalogo ?? { produtos: [], link: '' };
    await prepararProcura(produtos);
    if (daLoja !== loja) return;
    sabeOQueVende = true;
    atendente.configurar({ catalogo: produtos, linkDaVitrine });
  }

  /** Answers whether anybody could be asked. */
  const perguntas: (() => Promise<boolean>)[] = [
    async () => {
      const ligacao = lerLigacao();
      const hoje = new Date(agora()).toDateString();
      const cardapio = await pedirOCardapio({ ligacao });
      // A till that is closed for a moment takes no dish off the menu; yesterday's dishes are gone.
      if (cardapio || !ligacao || cardapioDe !== hoje) {
        atendente.configurar({ temPdv: ligacao !== null, cardapio: cardapio?.pratos ?? [] });
      }
      if (cardapio) cardapioDe = hoje;
      return cardapio !== null;
    },
    async () => {
      const daqui = loja;
      const aceita = await oQueALojaAceita(conta);
      if (aceita && daqui === loja) atendente.configurar({ loja: aceita });
      return aceita !== null;
    },
    async () => {
      const daqui = loja;
      const catalogo = await catalogoParaORobo(conta);
      lendo = lerOCatalogo(catalogo, daqui);
      await lendo;
      return catalogo !== null;
    },
  ];
  const proximas = perguntas.map(() => 0);
  const emCurso = perguntas.map(() => Promise.resolve());
  const [, ...daInternet] = perguntas;

  /** However many messages come, each question is asked once in ten minutes, and soon again when nobody could be. */
  async function perguntarOQueVenceu(quais = perguntas): Promise<void> {
    await Promise.all(
      quais.map((perguntar) => {
        const qual = perguntas.indexOf(perguntar);
        const falta = (proximas[qual] ?? 0) - agora();
        // More than that is a clock that was set back. Who writes while a question is open waits for its answer too.
        if (falta > 0 && falta <= MINUTOS_DE_CARDAPIO * MINUTO) return emCurso[qual];
        proximas[qual] = agora() + MINUTOS_DE_CARDAPIO * MINUTO;
        const respondida = perguntar().catch(() => false);
        emCurso[qual] = respondida.then((sim) => {
          if (!sim) proximas[qual] = agora() + MINUTO;
        });
        return emCurso[qual];
      }),
    );
  }

  return {
    /** Fresh data where they come in time. False while what the shop sells is still on its way. */
    async noPrazo(): Promise<boolean> {
      await comLimite(perguntarOQueVenceu(), PRAZO_DOS_DADOS_MS);
      // A busy computer takes its time to read it, and there is no faster answer than the right one.
      if (!sabeOQueVende) await lendo;
      return sabeOQueVende;
    },
    /** However long it takes. */
    buscar: () => perguntarOQueVenceu(),
    /**
     * What takes its time is there before anybody writes. The till answers at once, and may be opened after WhatsApp: its
     * menu is asked for when somebody wants it.
     */
    adiantar: () => perguntarOQueVenceu(daInternet),
    /** Another account is signed in: nothing of the old shop may be said in the name of the new one. */
    trocarDeLoja(): void {
      loja = {};
      sabeOQueVende = false;
      proximas.fill(0);
      atendente.configurar({ loja: null, catalogo: [], linkDaVitrine: '' });
    },
  };
}
