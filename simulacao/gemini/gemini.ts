/**
 * Google's Gemini on this machine, at its real address and by its documented interface:
 *
 *     const gemini = await abrirGemini();
 *     t.after(() => gemini.fechar());
 *     const computador = await ligarComputador({ terceiros: [gemini.terceiro] });
 *
 * A test without a computer asks `criarGemini().buscar` in the place of `fetch`. Whoever has `gemini.chave` is answered,
 * simply and from what the request itself says. What a photo shows or a voice message says is put into the file by
 * `comConteudo`; the simulated microphone needs nothing of the kind. It can be told to behave badly: see `Humor`.
 */
import { ligarTerceiro, type Terceiro } from '../rede/rede.ts';
import { responder } from './modelo.ts';
import { lerPedidoDaIA, type PedidoLido, Recusada } from './pedido.ts';

export { comConteudo } from './conteudo.ts';

const HOST = 'generativelanguage.googleapis.com';
const MODELOS = ['gemini-3.1-flash-lite', 'gemini-flash-lite-latest', 'gemini-flash-latest'];

export type Humor =
  | 'normal'
  /** What models do now and then. */
  | 'inventa preço'
  | 'inventa link'
  | 'fala de tecnologia'
  | 'fora do formato'
  | 'não diz nada'
  /** What Google does. */
  | 'sem cota'
  | 'sobrecarregada'
  | 'recusa a chave'
  /** Takes the request and never answers. */
  | 'calada';

const INVENCOES: Partial<Record<Humor, string>> = {
  'inventa preço': ' E só hoje fica por R$ 0,37!',
  'inventa link': ' Veja em https://promocao.exemplo.example/ganhe',
  'fala de tecnologia': ' Sou um modelo de linguagem do Google.',
};

export function criarGemini() {
  const chave = `AIza${'Simulada'.repeat(4)}-ok`;
  const pedidos: PedidoLido[] = [];
  let humor: Humor = 'normal';

  async function atender(pedido: Request): Promise<Response> {
    const [, modelo] =
      /^\/v1beta\/models\/([^/:]+):generateContent$/.exec(new URL(pedido.url).pathname) ?? [];
    if (!modelo || pedido.method !== 'POST')
      return recusa(404, 'NOT_FOUND', 'Requested entity was not found.');
    const daPessoa = pedido.headers.get('x-goog-api-key');
    if (!daPessoa) {
      return recusa(
        403,
        'PERMISSION_DENIED',
        "Method doesn't allow unregistered callers (callers without established identity). Please use API Key or other form of API consumer identity to call this API.",
      );
    }
    if (daPessoa !== chave || humor === 'recusa a chave') {
      return recusa(
        400,
        'INVALID_ARGUMENT',
        'API key not valid. Please pass a valid API key.',
        'API_KEY_INVALID',
      );
    }
    if (!MODELOS.includes(modelo)) {
      return recusa(
        404,
        'NOT_FOUND',
        `models/${modelo} is not found for API version v1beta, or is not supported for generateContent.`,
      );
    }
    let lido: PedidoLido;
    try {
      lido = await lerPedidoDaIA(await pedido.text());
    } catch (erro) {
      if (erro instanceof Recusada) return recusa(400, 'INVALID_ARGUMENT', erro.message);
      throw erro;
    }
    pedidos.push(lido);
    switch (humor) {
      case 'sem cota':
        return recusa(
          429,
          'RESOURCE_EXHAUSTED',
          'You exceeded your current quota, please check your plan and billing details.',
          'RATE_LIMIT_EXCEEDED',
        );
      case 'sobrecarregada':
        return recusa(503, 'UNAVAILABLE', 'The model is overloaded. Please try again later.');
      case 'calada':
        return new Promise(() => {});
      default:
        return resposta(modelo, escrever(lido), lido.tokens);
    }
  }

  function escrever(lido: PedidoLido): string {
    if (humor === 'não diz nada') return '';
    if (humor === 'fora do formato') return 'Claro! Aqui está o que você pediu:';
    const invencao = INVENCOES[humor];
    const dito = responder(lido);
    if (!invencao) return dito;
    // In a form the invention stands where its words are.
    const palavras = lido.esquema?.properties?.acoes ? 'fala' : 'texto';
    return lido.esquema
      ? JSON.stringify(JSON.parse(dito), (campo, valor) => (campo === palavras ? valor + invencao : valor))
      : dito + invencao;
  }

  return {
    chave,
    /** All that reached a model, in order. */
    pedidos,
    ficar(novo: Humor): void {
      humor = novo;
    },
    atender,
    /** In the place of `fetch`, for who has no network. */
    async buscar(endereco: string | URL | Request, opcoes?: RequestInit): Promise<Response> {
      const pedido = new Request(endereco, opcoes);
      const desistiu = new Promise<never>((_, reject) => {
        pedido.signal.addEventListener('abort', () => reject(pedido.signal.reason));
      });
      return Promise.race([atender(pedido), desistiu]);
    },
  };
}

export async function abrirGemini() {
  const { atender, buscar: _, ...gemini } = criarGemini();
  const terceiro = await ligarTerceiro([HOST], atender);
  return { ...gemini, terceiro: terceiro as Terceiro, fechar: terceiro.desligar };
}

function resposta(modelVersion: string, texto: string, tokens: number): Response {
  const cabe = texto.slice(0, tokens * 4);
  const finishReason = cabe === texto ? 'STOP' : 'MAX_TOKENS';
  return Response.json({
    candidates: [
      { content: { ...(cabe && { parts: [{ text: cabe }] }), role: 'model' }, finishReason, index: 0 },
    ],
    usageMetadata: { candidatesTokenCount: Math.ceil(cabe.length / 4) },
    modelVersion,
  });
}

const recusa = (code: number, status: string, message: string, reason?: string): Response =>
  Response.json(
    {
      error: {
        code,
        message,
        status,
        ...(reason && {
          details: [
            { '@type': 'type.googleapis.com/google.rpc.ErrorInfo', reason, domain: 'googleapis.com' },
          ],
        }),
      },
    },
    { status: code },
  );
