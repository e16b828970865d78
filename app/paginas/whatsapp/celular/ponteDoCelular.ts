import { mensagemDe } from '../../../base/resposta.ts';
import { numeroDe, registroDe, textoDe } from '../../../base/valores.ts';
import type { ConnectionEvent, WhatsappDesktop } from '../contrato.ts';
import { criarAssinantes } from './assinantes.ts';
import { base64De } from './base64.ts';

/** What the phone app gives this page, and no other. An older app lacks the optional ones. */
interface RoboAndroid {
  /** JSON of `{porta, chave}`; nothing while the robot is starting. */
  config(): string | null | undefined;
  diagnostico?(): string;
  tocar?(toque: string): void;
  salvarMidia(id: string, nome: string): string;
}

interface Elo {
  porta: number;
  chave: string;
}

const SEGUNDOS_ESPERANDO_O_ROBO = 45;
const MS_ENTRE_OLHADAS = 500;
const NAO_LIGOU = 'o WhatsApp deste aparelho não ligou — feche e abra o aplicativo';

interface Opcoes {
  robo: RoboAndroid;
  buscar?: typeof fetch;
  Fluxo?: typeof EventSource;
  pausar?: (ms: number) => Promise<void>;
  agora?: () => number;
  /** The tone chosen on the screen, for a phone whose robot does not answer. */
  toqueEscolhido?: () => string;
}

/**
 * The same bridge as on the computer, on top of the robot that runs inside the phone app and answers on a port of
 * its own. Unlike there, a request can fail here: the robot may not be up.
 */
export function criarPonteDoCelular({
  robo,
  buscar = fetch,
  Fluxo = globalThis.EventSource,
  pausar = (ms) => new Promise((resolve) => setTimeout(resolve, ms)),
  agora = Date.now,
  toqueEscolhido = () => '',
}: Opcoes): WhatsappDesktop & { pedirConversa(telefone: unknown): void } {
  const eventos = criarAssinantes<ConnectionEvent>();
  const conversasPedidas = criarAssinantes<string>();
  let elo: Elo | null = null;
  let fluxo: EventSource | null = null;

  async function esperarORobo(): Promise<Elo> {
    const ate = agora() + SEGUNDOS_ESPERANDO_O_ROBO * 1000;
    while (true) {
      elo ??= lerElo(robo);
      if (elo) return elo;
      if (agora() >= ate) throw new Error(NAO_LIGOU);
      await pausar(MS_ENTRE_OLHADAS);
    }
  }

  async function chamar<T>(nome: string, dados: object = {}): Promise<T> {
    try {
      const { porta, chave } = await esperarORobo();
      const resposta = await buscar(`http://127.0.0.1:${porta}/chamar/${nome}`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json', 'X-Chave': chave },
        body: JSON.stringify(dados),
      });
      // Another program may have this port now: the robot has restarted on a new one.
      if (resposta.status === 404) {
        elo = null;
        abrirFluxo();
      }
      // Taken as an answer, an error page would tell the shopkeeper that the message went.
      if (!resposta.ok) throw new Error(`o WhatsApp deste aparelho respondeu ${resposta.status}`);
      return await resposta.json();
    } catch (erro) {
      elo = null;
      throw Object.assign(new Error(mensagemDe(erro)), { diagnostico: diagnosticoDe(robo) });
    }
  }

  async function abrirFluxo(): Promise<void> {
    try {
      const { porta, chave } = await esperarORobo();
      fluxo?.close();
      const novo = new Fluxo(`http://127.0.0.1:${porta}/eventos?chave=${encodeURIComponent(chave)}`);
      fluxo = novo;
      novo.addEventListener('whatsapp', ({ data }) => {
        const evento = lerJson(data);
        if (evento) eventos.avisar(evento as ConnectionEvent);
      });
      novo.addEventListener('error', () => {
        if (fluxo !== novo) return;
        const outro = lerElo(robo);
        if (!outro || (outro.porta === elo?.porta && outro.chave === elo.chave)) return;
        elo = outro;
        abrirFluxo();
      });
    } catch {
      // No robot, no events: the next subscription or request tries again.
      fluxo = null;
    }
  }

  return {
    conectar: () => chamar('conectar'),
    situacao: () => chamar('situacao'),
    desconectar: () => chamar('desconectar'),
    conversa: (telefone) => chamar('conversa', { telefone }),
    marcarLida: (telefone) => chamar('marcarLida', { telefone }),
    enviar: (telefone, texto, primeiroContato, citar = null) =>
      chamar('enviar', { telefone, texto, primeiroContato: primeiroContato === true, citar }),
    enviarArquivo: (telefone, { nome, mime, bytes }, legenda, primeiroContato) =>
      chamar('enviarArquivo', {
        telefone,
        nome,
        mime,
        base64: base64De(bytes),
        legenda,
        primeiroContato: primeiroContato === true,
      }),
    enviarAudio: (telefone, { mime, bytes, segundos }, primeiroContato) =>
      chamar('enviarAudio', {
        telefone,
        mime,
        base64: base64De(bytes),
        segundos,
        primeiroContato: primeiroContato === true,
      }),
    midia: (id) => chamar('midia', { id }),
    async salvarMidia(id, nome) {
      try {
        await esperarORobo();
        // The app fetches the bytes from the robot itself.
        return JSON.parse(robo.salvarMidia(String(id), String(nome)));
      } catch {
        return { ok: false, erro: 'não consegui salvar no aparelho' };
      }
    },
    fotoDoContato: (telefone) => chamar('fotoDoContato', { telefone }),
    fotoGrandeDoContato: (telefone) => chamar('fotoGrandeDoContato', { telefone }),
    reagir: (telefone, id, emoji) => chamar('reagir', { telefone, id, emoji }),
    editarMensagem: (telefone, id, texto) => chamar('editarMensagem', { telefone, id, texto }),
    apagarMensagem: (telefone, id) => chamar('apagarMensagem', { telefone, id }),
    apagarParaMim: (telefone, id) => chamar('apagarParaMim', { telefone, id }),
    marcarConversa: (telefone, ajustes) => chamar('marcarConversa', { telefone, ajustes }),
    apagarConversa: (telefone) => chamar('apagarConversa', { telefone }),
    statusDosContatos: () => chamar('statusDosContatos'),
    verStatus: (id) => chamar('verStatus', { id }),
    pausarORobo: (telefone, pausar) => chamar('pausarORobo', { telefone, pausar: pausar !== false }),
    pausaDoRobo: (telefone) => chamar('pausaDoRobo', { telefone }),
    telefoneDaAgenda: (telefone) => chamar('telefoneDaAgenda', { telefone }),
    pedidosDoNumero: (telefone, todos) => chamar('pedidosDoNumero', { telefone, todos: todos === true }),
    usarLocalizacaoNoPedido: (pedidoId, latitude, longitude, substituirEndereco) =>
      chamar('localizacaoNoPedido', {
        pedidoId,
        latitude,
        longitude,
        substituirEndereco: substituirEndereco === true,
      }),
    somAoChegar: () => chamar('som'),
    definirSomAoChegar: (ligado) => chamar('som', { ligado: Boolean(ligado) }),
    definirToqueDoWhatsapp: (toque) => chamar('som', { toque: String(toque ?? '') }),
    async testarSom() {
      try {
        return await chamar('testarSom');
      } catch {
        // The shopkeeper hears at least whether the phone's own sound works.
        robo.tocar?.(toqueEscolhido() || 'whatsapp');
        return { tocou: true, semRobo: true };
      }
    },
    atendimento: () => chamar('atendimento'),
    definirAtendimento: (ajustes) => chamar('atendimento', ajustes),
    gemini: (pergunta) => chamar('gemini', pergunta),
    conversarComAIA: (historico = []) => chamar('iaConversar', { historico }),
    lerOPedidoDeCadastro: (historico = [], anexo = null) => chamar('iaLerCadastro', { historico, anexo }),
    cadastrarProdutos: (produtos = [], naVitrine) =>
      chamar('iaCadastrar', { produtos, naVitrine: naVitrine !== false }),
    contatos: (busca) => chamar('contatos', { busca }),
    adicionarContato: (nome, telefone) => chamar('adicionarContato', { nome, telefone }),
    editarContato: (id, nome, telefone) => chamar('editarContato', { id, nome, telefone }),
    excluirContato: (id) => chamar('excluirContato', { id }),
    aoMudar(callback) {
      if (!fluxo) abrirFluxo();
      return eventos.assinar(callback);
    },
    aoPedirConversa: conversasPedidas.assinar,
    pedirConversa: (telefone) => conversasPedidas.avisar(textoDe(telefone)),
  };
}

/** In the phone app, which has no desktop bridge, this page's own one; nothing anywhere else. */
export function ponteDoCelular(janela: Window): WhatsappDesktop | undefined {
  const { roboAndroid } = janela as { roboAndroid?: RoboAndroid };
  if (!roboAndroid) return undefined;
  const escolha = () => janela.document.getElementById('toqueDoWhatsapp');
  const ponte = criarPonteDoCelular({
    robo: roboAndroid,
    toqueEscolhido: () => textoDe(registroDe(escolha()).value),
  });
  // The app calls it when a customer's order asks for the conversation.
  Object.assign(janela, { __roboAbrirConversa: ponte.pedirConversa });
  return ponte;
}

function lerElo(robo: RoboAndroid): Elo | null {
  try {
    const { porta, chave } = registroDe(lerJson(robo.config()));
    return numeroDe(porta) > 0 && textoDe(chave) ? { porta: numeroDe(porta), chave: textoDe(chave) } : null;
  } catch {
    return null;
  }
}

function diagnosticoDe(robo: RoboAndroid): string {
  try {
    return textoDe(robo.diagnostico?.());
  } catch {
    return '';
  }
}

function lerJson(texto: unknown): unknown {
  try {
    return JSON.parse(textoDe(texto));
  } catch {
    return null;
  }
}
