/**
 * Turns stored messages and conversation rows into what the screen shows: day separators, receipt
 * and robot marks, search hits, tab counts, scroll position and photo names. The functions keep no
 * state between calls; a result hangs on the arguments, the local time zone and, where no moment
 * is given, the clock. Doubtful input goes first through the small helpers at the end, which put
 * an empty list, zero or 1970 in the place of what is missing or malformed. The list filter and
 * the tab counts follow the same rules about archived rows, so change them together.
 */
const UM_DIA = 24 * 60 * 60 * 1000;
/**
 * In seconds, unlike the other durations here, which are milliseconds; marcaDoRobo multiplies it
 * by 1000.
 */
const SEGUNDOS_PARA_SER_DEMORA = 60;
const VALIDADE_DO_DIGITANDO = 8000;
const FOLGA_DO_FIM = 80;

/**
 * Indexed by Date.getDay(), where 0 is Sunday, so the order must stay.
 */
const DIAS_DA_SEMANA = [
  'domingo',
  'segunda-feira',
  'terça-feira',
  'quarta-feira',
  'quinta-feira',
  'sexta-feira',
  'sábado',
] as const;

/** The message-status numbers of the WhatsApp client; the inbox stores them as they come. */
const RECIBO = { PENDENTE: 0, ENVIADA: 1, SERVIDOR: 2, ENTREGUE: 3, LIDA: 4, TOCADA: 5 } as const;

// A Map, because the type is declared by whoever sent the photo and may be any word, "constructor" too.
const EXTENSAO_DA_FOTO = new Map([
  ['image/jpeg', 'jpg'],
  ['image/jpg', 'jpg'],
  ['image/png', 'png'],
  ['image/webp', 'webp'],
  ['image/gif', 'gif'],
  ['image/heic', 'heic'],
]);

/**
 * The first of each pair is also a key of TemposDoRobo, and the order here is the order of the
 * lines in the robot's tooltip.
 */
const ETAPAS_DO_ROBO = [
  ['chegada', 'a mensagem levou para chegar a este computador'],
  ['fila', 'esperando a mensagem anterior dela ser respondida'],
  ['dados', 'buscando os dados da loja'],
  ['pensar', 'decidindo a resposta'],
  ['pausa', 'pausa para não parecer máquina'],
  ['envio', 'o WhatsApp levou para aceitar o envio'],
] as const;

type Talvez<T> = T | null | undefined;
/**
 * Both the list and single items in it may be missing; presentes and itensDe take care of that.
 */
type Lista<T> = Talvez<readonly Talvez<T>[]>;

type TemposDoRobo = {
  total: number | null;
  a?: Talvez<{ quando: number | null; texto?: Talvez<string> }>;
} & {
  [etapa in (typeof ETAPAS_DO_ROBO)[number][0]]?: Talvez<number>;
};

type MensagemDaLoja = { minha: boolean; recibo?: Talvez<number>; robo?: Talvez<TemposDoRobo> };
type MensagemComTexto = { id: string | null; texto: string; apagada?: Talvez<boolean> };
type LinhaDaLista = {
  telefone: string;
  nome: string | null;
  naoLidas: number;
  arquivada: boolean;
  favorita: boolean;
};

type DaySeparator = { separador: string };
type ReceiptMark = { marca: string; lida: boolean; titulo: string };
type RobotMark = { marca: string; lenta: boolean; titulo: string };
type ScrollMeasures = {
  abriuAgora: boolean;
  lojaMandou: boolean;
  topo: number;
  alturaVisivel: number;
  alturaAntes: number;
  alturaDepois: number;
};
export type ListTab = 'todas' | 'naoLidas' | 'favoritas' | 'arquivadas';
type ListFilter = { texto?: Talvez<string>; aba?: Talvez<ListTab> };
type TabCounts = { naoLidas: number; favoritas: number; arquivadas: number };

/**
 * How a WhatsApp conversation is shown. The main process and the WhatsApp page both run this one source, so it
 * imports nothing, and it never throws: one odd message must not leave the shop with an empty screen.
 */
export const Habitos = {
  DIAS_DA_SEMANA,
  RECIBO,
  VALIDADE_DO_DIGITANDO,
  FOLGA_DO_FIM,
  meiaNoiteDe,
  rotuloDoDia,
  comSeparadores,
  marcaDoRecibo,
  tempoCurto,
  marcaDoRobo,
  aindaDigitando,
  resumoDaCitacao,
  ondeFicaARolagem,
  nomeDaFoto,
  filtrarConversas,
  contagemDasAbas,
  acharNaConversa,
};

function meiaNoiteDe(quando: Talvez<number>): number {
  return dataDe(quando).setHours(0, 0, 0, 0);
}

function rotuloDoDia(quando: Talvez<number>, agora = Date.now()): string {
  const data = dataDe(quando);
  // Positive for the past and negative for the future; a future day falls through to the written
  // date.
  const diasAtras = diaDoCalendario(dataDe(agora)) - diaDoCalendario(data);
  if (diasAtras === 0) return 'Hoje';
  if (diasAtras === 1) return 'Ontem';
  const diaDaSemana = DIAS_DA_SEMANA[data.getDay()];
  // Stops at six days: seven days ago has the same weekday name as today and would be mistaken for
  // it.
  if (diasAtras > 1 && diasAtras < 7 && diaDaSemana) return diaDaSemana;
  return `${doisDigitos(data.getDate())}/${doisDigitos(data.getMonth() + 1)}/${anoDe(data)}`;
}

/**
 * Compares each message with the one before it only, so the list must come in time order;
 * otherwise a day gets more than one separator.
 */
function comSeparadores<M extends { quando: number }>(
  mensagens: Lista<M>,
  agora = Date.now(),
): (M | DaySeparator)[] {
  const linhas: (M | DaySeparator)[] = [];
  // Starts undefined, which no midnight equals, so the first message gets its separator too.
  let diaAnterior: number | undefined;
  for (const mensagem of presentes(mensagens)) {
    const dia = meiaNoiteDe(mensagem.quando);
    if (dia !== diaAnterior) linhas.push({ separador: rotuloDoDia(mensagem.quando, agora) });
    linhas.push(mensagem);
    diaAnterior = dia;
  }
  return linhas;
}

function marcaDoRecibo(mensagem: Talvez<MensagemDaLoja>): ReceiptMark | null {
  if (!mensagem?.minha) return null;
  const recibo = Number(mensagem.recibo);
  // Tested from the highest down: TOCADA (5) counts as read and SERVIDOR (2) as sent. A missing
  // receipt becomes NaN or 0, fails all three tests and gets the clock.
  if (recibo >= RECIBO.LIDA) return { marca: '✓✓', lida: true, titulo: 'Lida' };
  if (recibo >= RECIBO.ENTREGUE) return { marca: '✓✓', lida: false, titulo: 'Entregue no aparelho' };
  if (recibo >= RECIBO.ENVIADA) return { marca: '✓', lida: false, titulo: 'Enviada' };
  return { marca: '🕓', lida: false, titulo: 'Saindo…' };
}

/**
 * Rounds at each step before choosing the unit, so "60 s" or "60 min" cannot appear: 3,570,000 ms
 * are 3570 s, 59.5 min, rounded to 60, and give "1 h 00". Negative or non-finite durations give "0
 * s".
 */
function tempoCurto(duracao: number): string {
  const segundos = Math.max(0, Math.round(numeroOuZero(duracao) / 1000));
  if (segundos < 60) return `${segundos} s`;
  const minutos = Math.round(segundos / 60);
  if (minutos < 60) return `${minutos} min`;
  return `${Math.floor(minutos / 60)} h ${doisDigitos(minutos % 60)}`;
}

function marcaDoRobo(mensagem: Talvez<MensagemDaLoja>): RobotMark | null {
  const robo = mensagem?.minha ? mensagem.robo : null;
  if (!robo || !ehNumero(robo.total)) return null;

  const total = tempoCurto(robo.total);
  // Judged on the exact milliseconds and not on the rounded text: 59,600 ms read "1 min" but are
  // not slow.
  const lenta = robo.total >= SEGUNDOS_PARA_SER_DEMORA * 1000;
  const linhas = [`O robô respondeu ${total} depois da mensagem dela.`];
  if (ehNumero(robo.a?.quando)) {
    const data = dataDe(robo.a.quando);
    const hora = `${doisDigitos(data.getHours())}:${doisDigitos(data.getMinutes())}`;
    linhas.push(`Respondendo à mensagem das ${hora}${robo.a.texto ? `: "${robo.a.texto}"` : ''}`);
  }
  for (const [etapa, oQueFoi] of ETAPAS_DO_ROBO) {
    const tempo = robo[etapa];
    // Tests for a number and not for truth, so a step that took 0 ms still gets its line.
    if (ehNumero(tempo)) linhas.push(`• ${tempoCurto(tempo)}: ${oQueFoi}`);
  }
  return { marca: `🤖 ${total}${lenta ? ' ⚠' : ''}`, lenta, titulo: linhas.join('\n') };
}

/**
 * False for a missing or zero start, and again from exactly 8000 ms on.
 */
function aindaDigitando(desde: Talvez<number>, agora = Date.now()): boolean {
  return !!desde && agora - desde < VALIDADE_DO_DIGITANDO;
}

/**
 * The ceiling counts UTF-16 units and includes the ellipsis: with 90, a text of 91 keeps its first
 * 89.
 */
function resumoDaCitacao(texto: Talvez<string>, teto = 90): string {
  const linha = (texto ?? '').replace(/\s+/g, ' ').trim();
  if (linha.length <= teto) return linha;
  // Half an emoji left at the cut would be drawn as a broken character.
  return `${linha.slice(0, teto - 1).replace(/[\uD800-\uDBFF]$/, '')}…`;
}

function ondeFicaARolagem(medidas: ScrollMeasures): number {
  const { abriuAgora, lojaMandou, alturaVisivel, alturaAntes, alturaDepois } = medidas;
  const topo = numeroOuZero(medidas.topo);
  const fim = Math.max(0, alturaDepois - alturaVisivel);
  // Measured with the height before the new content; the later height would make a reader at the
  // end seem scrolled up. With 2000 before, 600 visible and a top of 1350, 50 are left, within the
  // 80, so the view follows to the new end.
  const estavaNoFim = alturaAntes - topo - alturaVisivel <= FOLGA_DO_FIM;
  if (abriuAgora || lojaMandou || estavaNoFim) return fim;
  // The list may have become shorter, so the old position is held between 0 and the new end.
  return Math.min(Math.max(0, topo), fim);
}

function nomeDaFoto(tipo: Talvez<string>, momento?: Talvez<number | Date>): string {
  const [tipoSemParametros = ''] = (tipo ?? '').toLowerCase().split(';');
  const extensao = EXTENSAO_DA_FOTO.get(tipoSemParametros.trim()) ?? 'jpg';
  const pedida = new Date(momento ?? Date.now());
  // An unreadable moment becomes now, and not 1970 as in dataDe.
  const data = Number.isNaN(pedida.getTime()) ? new Date() : pedida;
  const dia = `${anoDe(data)}-${doisDigitos(data.getMonth() + 1)}-${doisDigitos(data.getDate())}`;
  const hora = [data.getHours(), data.getMinutes(), data.getSeconds()].map(doisDigitos).join('');
  return `foto-${dia}-${hora}.${extensao}`;
}

function filtrarConversas<C extends LinhaDaLista>(conversas: Lista<C>, filtro?: Talvez<ListFilter>): C[] {
  const termo = termoDe(filtro?.texto);
  return presentes(conversas).filter((conversa) => {
    if (termo && !contem(conversa.nome, termo) && !contem(conversa.telefone, termo)) return false;
    // Who searches for a person wants to find them, put away or not.
    const aVista = termo !== '' || conversa.arquivada !== true;
    // Favourites include archived rows, even without a search. An unknown or missing tab behaves
    // like 'todas'.
    switch (filtro?.aba) {
      case 'naoLidas':
        return aVista && conversa.naoLidas > 0;
      case 'favoritas':
        return conversa.favorita === true;
      case 'arquivadas':
        return conversa.arquivada === true;
      default:
        return aVista;
    }
  });
}

/**
 * Matches what the tabs show without a search: an archived row with unread messages counts as
 * archived and not as unread, while an archived favourite counts in both.
 */
function contagemDasAbas(conversas: Lista<LinhaDaLista>): TabCounts {
  const contagem = { naoLidas: 0, favoritas: 0, arquivadas: 0 };
  for (const { naoLidas, favorita, arquivada } of presentes(conversas)) {
    if (favorita === true) contagem.favoritas++;
    if (arquivada === true) contagem.arquivadas++;
    else if (naoLidas > 0) contagem.naoLidas++;
  }
  return contagem;
}

function acharNaConversa(mensagens: Lista<MensagemComTexto>, procurado: Talvez<string>): string[] {
  const termo = termoDe(procurado);
  const achadas: string[] = [];
  // An empty search finds nothing here, while in filtrarConversas it lets the rows through.
  if (!termo) return achadas;
  for (const mensagem of itensDe(mensagens)) {
    if (mensagem?.id && !mensagem.apagada && contem(mensagem.texto, termo)) achadas.push(mensagem.id);
  }
  return achadas;
}

/**
 * Only case and outer spaces are evened out; accents stay, so "joao" does not find "João".
 */
function termoDe(digitado: Talvez<string>): string {
  return (digitado ?? '').trim().toLowerCase();
}

/**
 * The term must already be lower case, and an empty one matches any text, which is why callers
 * test for it first.
 */
function contem(texto: Talvez<string>, termo: string): boolean {
  return (texto ?? '').toLowerCase().includes(termo);
}

function presentes<T>(lista: Lista<T>): T[] {
  return itensDe(lista).filter((item) => item != null);
}

function itensDe<T>(lista: Lista<T>): readonly Talvez<T>[] {
  return Array.isArray(lista) ? lista : [];
}

/**
 * Missing or invalid moments become the start of 1970, so the getters never return NaN.
 */
function dataDe(quando: Talvez<number>): Date {
  const data = new Date(Number(quando));
  return Number.isNaN(data.getTime()) ? new Date(0) : data;
}

// Counted on the calendar and not in elapsed hours: the day a clock changes has 23 or 25 of them.
function diaDoCalendario(data: Date): number {
  // The local date is read as if it were UTC, where each day has 24 hours, so neighbouring days
  // differ by exactly 1.
  return Date.UTC(data.getFullYear(), data.getMonth(), data.getDate()) / UM_DIA;
}

/**
 * Does not convert: the string "5", NaN and Infinity are all refused.
 */
function ehNumero(valor: unknown): valor is number {
  return Number.isFinite(valor);
}

function numeroOuZero(valor: number): number {
  return ehNumero(valor) ? valor : 0;
}

function doisDigitos(numero: number): string {
  return String(numero).padStart(2, '0');
}

function anoDe(data: Date): string {
  return String(data.getFullYear()).padStart(4, '0');
}
