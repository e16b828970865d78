/*
 * Puts a pretend `whatsappDesktop` on the global object, answered from conversations held in
 * memory. A call is first noted in `chamadas`, then goes to a replacement in `respostas` or else
 * to the usual entry of `RESPOSTAS`, and the result returns as a copy. Operations that change a
 * conversation pass through `trocar`, which puts the new summary in its place in the shared list,
 * and the page hears of it through `eventos`. `bastidores` exposes that same state, so a test can
 * make messages arrive, replace answers and read what was asked.
 */
import type { ProgramConfig } from '../../../base/configuracao.ts';
import type { Ajustes, InboxMessage } from '../../../whatsapp/conversas.ts';
import { abrirAjustes } from '../../../whatsapp/robo/ajustes.ts';
import { criarAssinantes } from '../celular/assinantes.ts';
import type {
  ConnectionEvent,
  ConnectionSnapshot,
  ContactsAnswer,
  ConversationSummary,
  PedidoDoNumero,
  StatusPerson,
  WhatsappDesktop,
} from '../contrato.ts';
import { conversaNova } from '../mesa/regras.ts';
import { encherCaixa, resumir } from './conversas.ts';
import { ajustesDaIA, respostasDaIA } from './ia.ts';
import { audio, filme, foto, retrato } from './midias.ts';

/** What a test or a picture of the page may do behind its back. */
interface Bastidores {
  /**
   * The live state, not a copy: the operations below read it and write into it.
   */
  foto: ConnectionSnapshot;
  /** Answers of single operations in place of the usual ones. */
  respostas: Partial<Record<keyof WhatsappDesktop, (...args: never[]) => unknown>>;
  /** All that the page asked, in order. */
  chamadas: [string, ...unknown[]][];
  /**
   * Hands the event to the listeners and leaves `foto` as it is; use `chega` when the stored
   * conversation must change too.
   */
  emitir(evento: ConnectionEvent): void;
  /** Somebody writes, or something about a message changes when its id is known. */
  chega(telefone: string, mensagem: Partial<InboxMessage>): void;
  /**
   * Reaches those who subscribed through `aoPedirConversa`, a channel apart from the connection
   * events.
   */
  pedirConversa(telefone: string): void;
}

/**
 * Gives the global its type; the value is assigned at the end of the module.
 */
declare global {
  var bastidores: Bastidores;
}

const eventos = criarAssinantes<ConnectionEvent>();
const pedidas = criarAssinantes<string>();
const MINUTO = 60_000;

const mundo: Bastidores = {
  foto: {
    estado: 'ligado',
    qr: null,
    meuNumero: '5511999990000',
    conversas: emOrdem(encherCaixa(200, 50)),
    digitando: {},
  },
  respostas: {},
  chamadas: [],
  emitir: eventos.avisar,
  pedirConversa: pedidas.avisar,
  // Serves both for a new message and for a change to a stored one, told apart by whether
  // `parte.id` is found in the conversation. Sending, reacting, editing and deleting for everyone
  // all come through here.
  chega(telefone, parte) {
    const antes = conversaDe(telefone);
    const conhecida = antes.mensagens.find(({ id }) => id === parte.id);
    // Later spreads win: defaults first, then what is stored, then the given part. An edit that
    // carries just `id` and `texto` therefore keeps the old `quando`, `tipo` and `minha`.
    const mensagem: InboxMessage = {
      id: `nova-${Math.random()}`,
      telefone,
      nome: null,
      minha: false,
      quando: Date.now(),
      tipo: 'texto',
      texto: '',
      ...conhecida,
      ...parte,
    };
    // Compares by identity, so the stored version is dropped before the merged one goes in; for a
    // new message `conhecida` is undefined and nothing is removed.
    const outras = antes.mensagens.filter((outra) => outra !== conhecida);
    // Unread grows just for a new message from the other side: with 2 unread, an incoming one
    // makes 3, while an own message or an edit leaves 2. Messages are kept oldest first, so
    // `slice(-50)` drops the oldest ones.
    const conversa = trocar({
      ...antes,
      naoLidas: antes.naoLidas + (mensagem.minha || conhecida ? 0 : 1),
      mensagens: [...outras, mensagem].toSorted((a, b) => a.quando - b.quando).slice(-50),
    });
    // The copy keeps listeners from holding, and perhaps changing, the objects stored in `mundo`.
    eventos.avisar(
      structuredClone(
        conhecida ? { tipo: 'mensagem-mudou', telefone, conversa } : { tipo: 'mensagem', mensagem, conversa },
      ),
    );
  },
};

/**
 * An unknown number gets a fresh conversation that is not in the list yet; it enters when `trocar`
 * receives it.
 */
function conversaDe(telefone: string): ConversationSummary {
  return mundo.foto.conversas.find((conversa) => conversa.telefone === telefone) ?? conversaNova(telefone);
}

/**
 * Replaces the conversation of the same number, or adds it if there is none, and sorts again. What
 * is stored and returned is the result of `resumir`, not the argument, so callers should go on
 * with the returned value.
 */
function trocar(mudada: ConversationSummary): ConversationSummary {
  const conversa = resumir(mudada);
  const outras = mundo.foto.conversas.filter(({ telefone }) => telefone !== conversa.telefone);
  mundo.foto.conversas = emOrdem([...outras, conversa]);
  return conversa;
}

/**
 * Pinned conversations first, then the newest last message first. A pinned one from time 100 stays
 * above an unpinned one from time 500; one without a last message counts as time 0 and sinks to
 * the end of its group. Returns a new array.
 */
function emOrdem(conversas: ConversationSummary[]): ConversationSummary[] {
  const quando = ({ ultima }: ConversationSummary) => ultima?.quando ?? 0;
  return conversas.toSorted((a, b) => Number(b.fixada) - Number(a.fixada) || quando(b) - quando(a));
}

/**
 * The new id is unknown to `chega`, so this goes out as a 'mensagem' event, and `minha` keeps the
 * unread count still. The conversation is read again afterwards so that the answer includes the
 * message just sent.
 */
function mandar(telefone: string, parte: Partial<InboxMessage>) {
  const id = `minha-${Math.random()}`;
  mundo.chega(telefone, { id, minha: true, recibo: 1, ...parte });
  return { ok: true, id, conversa: conversaDe(telefone) };
}

/**
 * Shared and changeable: the two operations that set the sound write into this object, so later
 * reads of `somAoChegar` see the change.
 */
const SOM = {
  ligado: true,
  toque: 'whatsapp',
  toques: [
    { id: 'whatsapp', nome: 'Campainha (o de sempre)' },
    { id: 'sino', nome: 'Sino, duas vezes' },
    { id: 'curto', nome: 'Bipe discreto' },
    { id: 'subindo', nome: 'Três notas subindo' },
    { id: 'grave', nome: 'Grave e longo (loja barulhenta)' },
  ],
};

/**
 * The first order is dated when the module loads, so it stays recent; the second has a fixed date.
 */
const PEDIDOS: PedidoDoNumero[] = [
  {
    id: 'p2',
    numero: '#1042',
    status: 'preparing',
    payment_method: 'pix',
    created_at: new Date().toISOString(),
    total: 54.8,
    itens: [
      { quantidade: 2, nome: 'Marmita grande' },
      { quantidade: 1, nome: 'Guaraná 2 L' },
    ],
  },
  {
    id: 'p1',
    numero: '#998',
    status: 'delivered',
    delivery_type: 'pickup',
    payment_method: 'cash',
    created_at: '2026-01-10T15:00:00Z',
    total: 18.9,
    itens: [{ quantidade: 1, nome: 'Marmita pequena' }],
  },
];

/**
 * Built anew on each call, so the times stay relative to now and a status does not grow old while
 * the page is open.
 */
function pessoasComStatus(): StatusPerson[] {
  // The first `vistos` texts count as seen, and odd positions become pictures. With 3 texts and 1
  // seen, 2 are unseen, the second is an image, and they date from 110, 80 and 50 minutes ago,
  // oldest first.
  const pessoa = (telefone: string, nome: string, textos: string[], vistos: number): StatusPerson => ({
    telefone,
    nome,
    minha: telefone === 'eu',
    naoVistos: textos.length - vistos,
    ultimo: Date.now() - 20 * MINUTO,
    status: textos.map((texto, i) => ({
      id: `status-${telefone}-${i}`,
      telefone,
      minha: telefone === 'eu',
      quando: Date.now() - (20 + (textos.length - i) * 30) * MINUTO,
      nome,
      tipo: i % 2 ? 'imagem' : 'texto',
      texto,
      mime: 'image/png',
      midia: i % 2 === 1,
      participante: '',
      visto: i < vistos,
    })),
  });
  // The number 'eu' marks the shop's own status; both `minha` fields depend on that exact word.
  return [
    pessoa('eu', 'Meu status', ['Hoje tem feijoada completa! 🍲'], 1),
    pessoa('5511980000000', 'Ana Beatriz Nogueira', ['Bom dia ☀️', 'Que domingo lindo', 'Partiu praia'], 1),
    pessoa('5511980007919', 'Seu Raimundo', ['Flamengo!'], 0),
    pessoa('5511980015838', 'Dona Lurdes', ['Deus abençoe a semana de todos 🙏'], 1),
  ];
}

/**
 * The first two rows are the same name and number from two origins, one written without the
 * leading 55, which gives the page a pair to deal with.
 */
const CONTATOS: ContactsAnswer = {
  lista: [
    { nome: 'Ana Beatriz Nogueira', telefone: '11980000000', origem: 'pdv', marca: '(pdv)', divida: 37.5 },
    {
      id: '81',
      nome: 'Ana Beatriz Nogueira',
      telefone: '5511980000000',
      origem: 'vitrine',
      marca: '(vitrine)',
      divida: 0,
    },
    { nome: 'Ângela', telefone: '5511955554444', origem: 'whatsapp', marca: '(whatsapp)', divida: 0 },
    { id: '82', nome: 'Zuleica', telefone: '1133334444', origem: 'vitrine', marca: '(vitrine)', divida: 0 },
  ],
  pdv: { ok: true, motivo: '', temConta: true, semTelefone: 12, quantos: 1 },
  vitrine: { ok: true, motivo: '', quantos: 2 },
  whatsapp: { conectado: true, quantos: 1 },
  incompletos: { pdv: 0, vitrine: 1, whatsapp: 0 },
};

/**
 * Three ids get something special: a sound, a film and an upright picture. Any other id gives a
 * picture with the id as its seed, so asking again for the same message shows the same picture.
 */
async function midia(id: string) {
  if (id === 'tudo-4') return { ok: true, mime: 'audio/wav', nome: '', base64: await audio() };
  if (id === 'tudo-7') return { ok: true, mime: 'video/webm', nome: '', base64: await filme() };
  const base64 = await (id === 'tudo-1' ? foto(id, 900, 1200) : foto(id));
  return { ok: true, mime: 'image/png', nome: '', base64 };
}

/**
 * `esperaGente` is taken out so that it is not stored as a field. Just an explicit false clears
 * `esperaGenteDesde`; with true or nothing, `atendida` is false, and spreading false adds no
 * field.
 */
function marcar(telefone: string, { esperaGente, ...marcas }: Ajustes) {
  const atendida = esperaGente === false && { esperaGenteDesde: 0 };
  const conversa = trocar({ ...conversaDe(telefone), ...marcas, ...atendida });
  eventos.avisar({ tipo: 'mensagem-mudou', telefone, conversa: structuredClone(conversa) });
  return { ok: true };
}

/**
 * Must exist before `RESPOSTAS`, which reads its `mostrar` and `mudar` while being built.
 */
const atendimento = criarAtendimento();
/**
 * Ends of pauses in milliseconds by number; 0 means the same as no entry: not paused.
 */
const pausas = new Map<string, number>();
function naConversa(telefone: string) {
  const ate = pausas.get(telefone) ?? 0;
  return { ok: true, telefone, pausadoAte: ate, robo: { faz: ate ? 'pausado' : 'responde', ate } };
}

/** How the program would answer. */
const RESPOSTAS: Record<string, (...args: never[]) => unknown> = {
  // Hands out the live state, which is harmless because the wrapper in `perguntas` copies each
  // answer.
  situacao: () => mundo.foto,
  conectar: () => mundo.foto,
  // Writes into the shared state, so a later `situacao` also says 'desligado'.
  desconectar: () => Object.assign(mundo.foto, { estado: 'desligado' }),
  conversa: conversaDe,
  // Clears the count in the stored conversation before telling the listeners, so event, answer and
  // state agree.
  marcarLida(telefone: string) {
    const conversa = trocar({ ...conversaDe(telefone), naoLidas: 0 });
    eventos.avisar({ tipo: 'lida', conversa: structuredClone(conversa) });
    return conversa;
  },
  // The three ways of sending differ just in the part they give to `mandar`, which adds id,
  // receipt and owner.
  enviar: (telefone: string, texto: string) => mandar(telefone, { texto }),
  enviarArquivo: (telefone: string, { nome }: { nome: string }) =>
    mandar(telefone, { tipo: 'documento', texto: `📎 ${nome}`, midia: true }),
  enviarAudio: (telefone: string) => mandar(telefone, { tipo: 'audio', texto: '🎤 Áudio', midia: true }),
  midia,
  salvarMidia: () => ({ ok: true, caminho: 'C:\\Fotos' }),
  // Some contacts have no picture: a number whose last two digits divide by 3 gets null. 19 % 3 is
  // 1 and gives a portrait; 00 gives null.
  fotoDoContato: (telefone: string) => ({
    ok: true,
    url: Number(telefone.slice(-2)) % 3 ? retrato(telefone) : null,
  }),
  fotoGrandeDoContato: (telefone: string) => ({ ok: true, url: retrato(telefone) }),
  // `reacoes` is replaced as a whole, so reactions already on the message are lost in the merge.
  // An id that is not in the conversation would make `chega` add a message.
  reagir(telefone: string, id: string, loja: string) {
    mundo.chega(telefone, { id, reacoes: { loja } });
    return { ok: true };
  },
  editarMensagem(telefone: string, id: string, texto: string) {
    mundo.chega(telefone, { id, texto, editada: true });
    return { ok: true, conversa: conversaDe(telefone) };
  },
  // The message keeps its place in the conversation with its text replaced and a flag set; it is
  // not taken out of the list.
  apagarMensagem(telefone: string, id: string) {
    mundo.chega(telefone, { id, texto: 'Você apagou esta mensagem', apagada: true });
    return { ok: true, conversa: conversaDe(telefone) };
  },
  apagarParaMim: () => ({ ok: true }),
  marcarConversa: marcar,
  // Removes the summary itself, so this event carries just the number. A later message from it
  // starts from a fresh conversation.
  apagarConversa(apagada: string) {
    const { foto } = mundo;
    foto.conversas = foto.conversas.filter(({ telefone }) => telefone !== apagada);
    eventos.avisar({ tipo: 'conversa-apagada', telefone: apagada });
    return { ok: true };
  },
  statusDosContatos: () => ({ ok: true, pessoas: pessoasComStatus() }),
  verStatus: () => ({ ok: true }),
  // Without a second argument it pauses, for 20 minutes from now; false stores 0, which
  // `naConversa` reports as 'responde'.
  pausarORobo(telefone: string, pausar = true) {
    pausas.set(telefone, pausar ? Date.now() + 20 * MINUTO : 0);
    return naConversa(telefone);
  },
  pausaDoRobo: naConversa,
  telefoneDaAgenda: (telefone: string) => ({ telefone }),
  pedidosDoNumero: () => ({ ok: true, pedidos: PEDIDOS }),
  usarLocalizacaoNoPedido: () => ({ ok: true, endereco_do_mapa: 'Rua das Palmeiras, 120' }),
  atendimento: atendimento.mostrar,
  definirAtendimento: atendimento.mudar,
  somAoChegar: () => SOM,
  definirSomAoChegar: (ligado: boolean) => Object.assign(SOM, { ligado }),
  definirToqueDoWhatsapp: (toque: string) => Object.assign(SOM, { toque }),
  testarSom: () => ({ tocou: true }),
  // The search is compared as it comes with lower-cased names, so it must arrive in lower case:
  // 'ana' finds two rows. The counts for each origin stay those of the whole list.
  contatos: (busca = '') => ({
    ...CONTATOS,
    lista: CONTATOS.lista.filter(({ nome }) => nome.toLowerCase().includes(busca)),
  }),
  adicionarContato: () => ({ ok: true, jaExistia: false }),
  editarContato: () => ({ ok: true }),
  excluirContato: () => ({ ok: true }),
  ...respostasDaIA,
};

/** The program's own rules, over settings in memory. */
function criarAtendimento() {
  // Lives in this closure, so settings last until the page is loaded again.
  let config: ProgramConfig = { atendimentoLigado: true };
  // Merges, so a caller may save just the fields it changes. The object is replaced rather than
  // altered, and `lerConfig` picks up the new one because it reads the variable at each call.
  const gravarConfig = (novos: ProgramConfig) => {
    config = { ...config, ...novos };
    return config;
  };
  return abrirAjustes({
    config: { lerConfig: () => config, gravarConfig },
    outros: [ajustesDaIA],
    temPdv: () => true,
    aoMudar() {},
  });
}

const perguntas = Object.fromEntries(
  Object.entries(RESPOSTAS).map(([nome, responder]) => [
    nome,
    async (...args: never[]) => {
      // Noted before answering, so a call whose answer fails is in the record too.
      mundo.chamadas.push([nome, ...args]);
      // Looked up at the moment of the call, so a replacement can be set or removed while the page
      // is running.
      const outra = mundo.respostas[nome as keyof WhatsappDesktop];
      // Everything crosses as a copy, as it does between two processes.
      return structuredClone(await (outra ?? responder)(...args));
    },
  ]),
);

// The two subscriptions stay outside `perguntas`: they take a listener, are not noted in
// `chamadas`, and their results are not copied, as functions cannot pass through
// `structuredClone`.
Object.assign(globalThis, {
  bastidores: mundo,
  whatsappDesktop: { ...perguntas, aoMudar: eventos.assinar, aoPedirConversa: pedidas.assinar },
});
