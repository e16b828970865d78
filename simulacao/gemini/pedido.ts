/*
 * Turns the raw JSON body of a generation request into a PedidoLido. lerPedidoDaIA checks the
 * top-level fields first, then has lerFala read the turns of the conversation, and after that
 * looks at the generation settings. Attachments become text on the way, so the result holds only
 * words, a schema and a token limit. Any refusal on the way rejects the whole request with a
 * Recusada.
 */
import { escutar } from '../fala/escutar.ts';
import { conteudoDe } from './conteudo.ts';

/** A schema of the kind that Google documents: OpenAPI's, with the types in capitals. */
export interface Esquema {
  type: string;
  enum?: readonly string[];
  properties?: Record<string, Esquema>;
  items?: Esquema;
}

export interface Fala {
  daIA: boolean;
  texto: string;
  /** What the files beside it show or say. */
  arquivos: string[];
}

/** One request, as a model reads it. */
export interface PedidoLido {
  instrucao: string;
  conversa: Fala[];
  esquema: Esquema | null;
  tokens: number;
}

export class Recusada extends Error {}

const TIPOS_ACEITOS = /^(?:image\/(?:png|jpeg|webp|heic|heif)|audio\/|video\/|text\/|application\/pdf$)/;

type Solto = Record<string, unknown>;

/** Throws a `Recusada` with Google's own words for what the interface does not take. */
export async function lerPedidoDaIA(corpo: string): Promise<PedidoLido> {
  let cru: Solto;
  try {
    // Object() turns a JSON null into an empty object, so that body passes the field check and is
    // refused below for its missing contents.
    cru = Object(JSON.parse(corpo));
  } catch {
    throw new Recusada('Invalid JSON payload received.');
  }
  for (const campo of Object.keys(cru)) {
    if (!['systemInstruction', 'contents', 'generationConfig', 'safetySettings', 'tools'].includes(campo)) {
      throw new Recusada(`Invalid JSON payload received. Unknown name "${campo}": Cannot find field.`);
    }
  }
  // Turns are read concurrently, yet Promise.all keeps their order, which matters to readers that
  // take the last one as the newest.
  const conversa = await Promise.all(lista(cru.contents).map(lerFala));
  if (conversa.length === 0) {
    throw new Recusada('* GenerateContentRequest.contents: contents is not specified\n');
  }
  const { responseMimeType, responseSchema, maxOutputTokens }: Solto = Object(cru.generationConfig);
  if (responseSchema && responseMimeType !== 'application/json') {
    throw new Recusada(
      'Function calling with a response mime type: response_schema requires application/json',
    );
  }
  return {
    instrucao: lista(Object(cru.systemInstruction).parts)
      .map(({ text }) => String(text ?? ''))
      .join('\n'),
    conversa,
    esquema: responseSchema ? (responseSchema as Esquema) : null,
    tokens: Number(maxOutputTokens ?? 8192),
  };
}

async function lerFala({ role = 'user', parts }: Solto): Promise<Fala> {
  // The default covers only an absent role; an explicit null is refused.
  if (role !== 'user' && role !== 'model') throw new Recusada('Please use a valid role: user, model.');
  const partes = lista(parts);
  if (partes.length === 0) {
    throw new Recusada('* GenerateContentRequest.contents[0].parts: contents.parts must not be empty.\n');
  }
  const anexos = partes.flatMap(({ inlineData }) => (inlineData ? [inlineData] : []));
  const lidos = anexos.map((anexo) => {
    const { mimeType, data }: Solto = Object(anexo);
    if (!TIPOS_ACEITOS.test(String(mimeType))) throw new Recusada(`Unsupported MIME type: ${mimeType}`);
    return oQueDiz(String(mimeType), Buffer.from(String(data), 'base64'));
  });
  // A part without text still adds an empty string: "a", an image and "b" give "a", a blank line
  // and "b".
  const texto = partes.map(({ text }) => String(text ?? '')).join('\n');
  return { daIA: role === 'model', texto, arquivos: await Promise.all(lidos) };
}

/**
 * Audio goes to escutar only when conteudoDe yields nothing for it; other types then count as
 * empty text.
 */
const oQueDiz = async (mime: string, arquivo: Buffer): Promise<string> =>
  conteudoDe(mime, arquivo) || (mime.startsWith('audio/') ? await escutar(arquivo) : '');

/**
 * Anything but an array counts as empty, and Object() lets callers destructure null elements
 * without a throw.
 */
const lista = (valor: unknown): Solto[] => (Array.isArray(valor) ? valor.map(Object) : []);
