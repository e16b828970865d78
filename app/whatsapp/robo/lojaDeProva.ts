/*
 * Builds a complete shop in memory for the robot's tests: a real robot, attendant and inbox
 * between a fake WhatsApp connection and a fake server. What a test writes is put in the inbox and
 * handed to the attendant; what the robot sends lands in `ditas` and in the same inbox. All parts
 * read one clock, which a test can move. Options replace single pieces, and the returned object
 * exposes the parts so that a test can look at them or change them afterwards.
 */
import { ligarServidor } from '../../conta/servidor.ts';
import { API, type Rotas, servidorFalso } from '../../conta/servidorDeProva.ts';
import { CATALOGO_DE_PROVA } from '../../produtos/catalogoDeProva.ts';
import { Atendente, type OpcoesDoAtendente } from '../atendente/atendente.ts';
import { ACEITA_TUDO } from '../atendente/conversaDeProva.ts';
import type { ConnectionEvent } from '../conexao.ts';
import { CaixaDeEntrada, type InboxMessage, type SavedConversation } from '../conversas.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';
import { criarRobo, type OpcoesDoRobo } from './robo.ts';

export const ANA = '5511988887777';
const JUIZ = 'https://juiz.teste.example/robo/assumir';
const LOJA = '/api/stores/loja1';

/**
 * Method and path in one string serve twice: as the key of a route in `rotas`, and as the entry
 * that tests count in `pedidos`.
 */
export const CRIAR = `POST ${LOJA}/pedido-do-whatsapp`;
export const SOMAR = `POST ${LOJA}/pedidos/p1/somar-do-whatsapp`;
export const ASSUMIR = 'POST /robo/assumir';
export const CATALOGO = `GET ${LOJA}/catalogo-para-o-robo`;
export const ACEITA = `GET ${LOJA}/pode-pedir-pelo-whatsapp`;

interface Opcoes {
  rotas?: Rotas;
  atendente?: OpcoesDoAtendente;
  pdv?: Partial<OpcoesDoRobo['pdv']>;
  aparelho?: number;
  enviar?: ConexaoDoRobo['enviar'];
  /** What stands behind the messages, by their ids. */
  midias?: Map<string, { mime: string; bytes: Uint8Array }>;
  robo?: Pick<OpcoesDoRobo, 'ia' | 'ouvido' | 'boca' | 'vendedor' | 'desenharOCartaz' | 'pastaDosPedidos'>;
  /** What the last run of the program left in the inbox. */
  conversas?: SavedConversation[];
  /** What a wait of the robot really takes. */
  demora?: (ms: number) => Promise<unknown>;
}

/** No two messages have the same id, in whatever shop. */
let ultimo = 0;

/** A shop whose robot is at work: customers write, and what leaves for them comes back. No wait takes any time. */
export function abrirLoja({
  rotas = {},
  atendente: ajustes,
  pdv,
  aparelho = 7,
  enviar,
  demora,
  midias = new Map(),
  robo: doRobo,
  conversas,
}: Opcoes = {}) {
  // The clock stands still, late in the morning by local time, until a test changes
  // `relogio.agora`.
  const relogio = { agora: new Date(2026, 8, 5, 11, 30).getTime() };
  const agora = () => relogio.agora;
  const caixaDeEntrada = new CaixaDeEntrada({ agora, conversas });
  const eventos: ConnectionEvent[] = [];
  const esperas: number[] = [];
  const ditas: string[] = [];
  const presencas: string[] = [];

  // `campos` comes last and wins over the defaults, so an outgoing message sets `minha`, and one
  // with a promised id keeps it.
  const registrar = (campos: Partial<InboxMessage>): InboxMessage => {
    const mensagem: InboxMessage = {
      id: `m${aparelho}-${++ultimo}`,
      telefone: ANA,
      nome: 'Ana Prado',
      minha: false,
      quando: relogio.agora,
      tipo: 'texto',
      texto: '',
      ...campos,
    };
    caixaDeEntrada.registrar(mensagem, { aoVivo: true });
    return mensagem;
  };
  // The default senders note what left in `ditas` and register it in the inbox as the shop's own.
  // A test that passes its own `enviar` gets neither and has to keep its own record.
  const conexao: ConexaoDoRobo = {
    caixaDeEntrada,
    agendaDoAparelho: new Map(),
    enviadas: { semResposta: () => [] },
    socket: {
      // The device number follows the colon, so two shops opened with different `aparelho` are two
      // computers on one phone number.
      meuId: () => `5511999990000:${aparelho}@s.whatsapp.net`,
      presenca: async (estado) => void presencas.push(estado),
    },
    async midia(id) {
      const midia = midias.get(id);
      return midia ? { ok: true, nome: '', ...midia } : { ok: false, erro: 'sumiu' };
    },
    async enviarAudio(telefone, { segundos }) {
      // Voice and pictures are noted as text with a mark in front, which lets a test match them
      // like any other answer.
      ditas.push(`(${segundos} s de voz)`);
      registrar({ telefone, tipo: 'audio', texto: '🎤 Áudio', minha: true });
      return { ok: true, conversa: null };
    },
    async enviarImagem(telefone, _, legenda = '') {
      ditas.push(`(foto) ${legenda}`);
      registrar({ telefone, tipo: 'imagem', texto: legenda, minha: true });
      return { ok: true, conversa: null };
    },
    aoMudar: (evento) => void eventos.push(evento),
    enviar:
      enviar ??
      (async (telefone, texto, { id: pedido } = {}) => {
        ditas.push(texto);
        // The spread adds `id` only when the caller asked for one; an explicit undefined would
        // wipe out the id made in `registrar`.
        const { id } = registrar({ telefone, texto, minha: true, ...(pedido && { id: pedido }) });
        return { ok: true, id, conversa: null };
      }),
  };

  // A test's routes come last and replace the default with the same key.
  const servidor = servidorFalso({
    [CATALOGO]: () => Response.json({ link: '', produtos: CATALOGO_DE_PROVA }),
    [ACEITA]: () => Response.json(ACEITA_TUDO),
    [ASSUMIR]: () => Response.json({ ok: true, meu: true }),
    ...rotas,
  });
  const atendente = new Atendente({ ligado: true, nomeDaLoja: 'Mercadinho', agora, ...ajustes });
  const robo = criarRobo({
    atendente,
    // The function hands out the same object each time, so a method that a test replaces on
    // `conexao` counts from the next send on.
    conexao: () => conexao,
    conta: {
      tokenValido: async () => 'token',
      atualizarLoja: async () => 'loja1',
      chamar: ligarServidor(API, servidor.buscar),
    },
    pdv: {
      // By default no point of sale is connected, and nobody can be asked about a bill.
      lerLigacao: () => null,
      pedirAConta: async () => null,
      identificarAComanda: async () => null,
      ...pdv,
    },
    juiz: JUIZ,
    ...doRobo,
    buscar: servidor.buscar,
    // The length of a pause is noted rather than spent; only `demora` makes it take real time.
    async esperar(ms) {
      esperas.push(ms);
      await demora?.(ms);
    },
    agora,
  });

  return {
    relogio,
    robo,
    conexao,
    atendente,
    caixa: caixaDeEntrada,
    eventos,
    esperas,
    ditas,
    presencas,
    ...servidor,
    tiposDosEventos: () => eventos.map(({ tipo }) => tipo),
    /** Answers what the customer reads until the robot has nothing more to say. */
    async escrever(texto: string, campos: Partial<InboxMessage> = {}): Promise<string[]> {
      // What was said before this call is cut off, so the result holds just the answers that came
      // during it, in their order.
      const antes = ditas.length;
      const mensagem = registrar({ texto, ...campos });
      await robo.atendimento.atenderEmOrdem({ ...mensagem, chegouEm: relogio.agora });
      return ditas.slice(antes);
    },
  };
}
