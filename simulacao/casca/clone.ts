/**
 * The structured clone algorithm as text: what one process says to another arrives as equal data, never as the
 * same object, and what cannot travel is refused on the sending side.
 */
type No =
  | string
  | number
  | boolean
  | null
  | [tipo: 'indefinido']
  | [tipo: 'numero' | 'inteiro', valor: string]
  | [tipo: 'data', ms: number]
  | [tipo: 'regex', fonte: string, marcas: string]
  | [tipo: 'erro', nome: string, mensagem: string, pilha: string]
  | [tipo: 'bytes', classe: string, base64: string]
  | [tipo: 'lista' | 'conjunto', ...itens: number[]]
  | [tipo: 'mapa', ...pares: number[]]
  | [tipo: 'objeto', chaves: string[], ...valores: number[]];

/**
 * Names that survive the trip. An error whose name is not found here is sent as a plain `Error`,
 * and decoding falls back to `Error` as well.
 */
const ERROS: Record<string, new (mensagem: string) => Error> = {
  Error,
  EvalError,
  RangeError,
  ReferenceError,
  SyntaxError,
  TypeError,
  URIError,
};
/**
 * Both directions use these names. A Node `Buffer` carries the tag "Uint8Array", so it travels and
 * arrives as a `Uint8Array`.
 */
const VISTAS: Record<string, new (bytes: ArrayBuffer) => ArrayBufferView> = {
  Int8Array,
  Uint8Array,
  Uint8ClampedArray,
  Int16Array,
  Uint16Array,
  Int32Array,
  Uint32Array,
  Float32Array,
  Float64Array,
  BigInt64Array,
  BigUint64Array,
  DataView,
};

/**
 * Flattens the value into a list of nodes in which containers point to their contents by index, so
 * shared and circular references fit into JSON. For example, `[7, 'a']` becomes
 * `[["lista",1,2],7,"a"]`. The result is what `decodificar` reads.
 */
export function codificar(raiz: unknown): string {
  const nos: No[] = [];
  const vistos = new Map<object, number>();

  const guardar = (valor: unknown): number => {
    if (typeof valor === 'object' && valor !== null) {
      const visto = vistos.get(valor);
      if (visto !== undefined) return visto;
      // Noted before the contents are visited, with the index that the push below will give. A
      // list that holds itself therefore ends as `[["lista",0]]` instead of recursing without end.
      vistos.set(valor, nos.length);
    }
    // The null reserves the place: encoding the contents pushes further nodes, and this one must
    // keep the index already noted in `vistos`.
    const lugar = nos.push(null) - 1;
    nos[lugar] = no(valor);
    return lugar;
  };

  const no = (valor: unknown): No => {
    switch (typeof valor) {
      case 'undefined':
        return ['indefinido'];
      case 'string':
      case 'boolean':
        return valor;
      case 'number':
        // JSON would turn NaN and the infinities into null and -0 into 0, so these go as text: -0
        // becomes `['numero', '-0']`, which `Number` reads back as -0.
        return Number.isFinite(valor) && !Object.is(valor, -0)
          ? valor
          : ['numero', Object.is(valor, -0) ? '-0' : `${valor}`];
      case 'bigint':
        return ['inteiro', `${valor}`];
      case 'object':
        return valor === null ? null : objeto(valor);
      default:
        // Functions and symbols end here, also when nested deep inside the value; the throw leaves
        // `codificar` before any text exists.
        throw new Error('An object could not be cloned.');
    }
  };

  const objeto = (valor: object): No => {
    // `Array.from` also visits the holes of a sparse array, which arrive as undefined; `map` would
    // skip them and leave no index to point to.
    if (Array.isArray(valor)) return ['lista', ...Array.from(valor, guardar)];
    if (valor instanceof Date) return ['data', valor.getTime()];
    if (valor instanceof RegExp) return ['regex', valor.source, valor.flags];
    // Flattens one level, so keys and values alternate, while a key or value that is itself a list
    // stays whole.
    if (valor instanceof Map) return ['mapa', ...[...valor].flat().map(guardar)];
    if (valor instanceof Set) return ['conjunto', ...Array.from(valor, guardar)];
    if (valor instanceof ArrayBuffer) return ['bytes', 'ArrayBuffer', emBase64(new Uint8Array(valor))];
    if (ArrayBuffer.isView(valor)) {
      // Such as the memory of a model that runs on several threads: it belongs to its page alone.
      if (Object.prototype.toString.call(valor.buffer) === '[object SharedArrayBuffer]')
        throw new Error('An object could not be cloned.');
      const classe = Object.keys(VISTAS).find((nome) => nome === valor[Symbol.toStringTag as never]);
      // Takes the window that the view shows, not the whole buffer behind it; the copy on the
      // other side starts at offset 0.
      const bytes = new Uint8Array(valor.buffer, valor.byteOffset, valor.byteLength);
      return ['bytes', classe ?? 'DataView', emBase64(bytes)];
    }
    if (valor instanceof Error) {
      return ['erro', valor.name in ERROS ? valor.name : 'Error', valor.message, valor.stack ?? ''];
    }
    const marca = Object.prototype.toString.call(valor);
    if (marca !== '[object Object]' || valor instanceof Promise || valor instanceof WeakMap) {
      throw new Error('An object could not be cloned.');
    }
    // Own enumerable properties alone travel, so an instance of a class arrives as a plain object
    // without its methods.
    const pares = Object.entries(valor);
    return ['objeto', pares.map(([chave]) => chave), ...pares.map(([, item]) => guardar(item))];
  };

  guardar(raiz);
  return JSON.stringify(nos);
}

export function decodificar(texto: string): unknown {
  const nos: No[] = JSON.parse(texto);
  const prontos = new Map<number, unknown>();

  const tirar = (lugar: number): unknown => {
    // A place reached twice yields the same object, which keeps identity within one message.
    if (prontos.has(lugar)) return prontos.get(lugar);
    const no = nos[lugar];
    if (!Array.isArray(no)) return no;
    // Containers are registered while still empty, before their contents are read, so that a
    // reference back to them finds them.
    const guardar = <T>(valor: T): T => {
      prontos.set(lugar, valor);
      return valor;
    };
    switch (no[0]) {
      case 'indefinido':
        return undefined;
      case 'numero':
        return Number(no[1]);
      case 'inteiro':
        return BigInt(no[1]);
      case 'data':
        // The time of an invalid date is NaN, which JSON wrote as null; here it becomes an invalid
        // date again.
        return guardar(new Date(no[1] ?? Number.NaN));
      case 'regex':
        return guardar(new RegExp(no[1], no[2]));
      case 'erro': {
        const erro = guardar(new (ERROS[no[1]] ?? Error)(no[2]));
        erro.stack = no[3];
        return erro;
      }
      case 'bytes': {
        const bytes = deBase64(no[2]);
        if (no[1] === 'ArrayBuffer') return guardar(bytes.buffer);
        if (no[1] === 'Uint8Array') return guardar(bytes);
        return guardar(new (VISTAS[no[1]] ?? DataView)(bytes.buffer));
      }
      case 'lista': {
        const lista = guardar<unknown[]>([]);
        for (const item of no.slice(1) as number[]) lista.push(tirar(item));
        return lista;
      }
      case 'conjunto': {
        const conjunto = guardar(new Set());
        for (const item of no.slice(1) as number[]) conjunto.add(tirar(item));
        return conjunto;
      }
      case 'mapa': {
        const mapa = guardar(new Map());
        const pares = no.slice(1) as number[];
        for (let i = 0; i + 1 < pares.length; i += 2)
          mapa.set(tirar(pares[i] ?? 0), tirar(pares[i + 1] ?? 0));
        return mapa;
      }
      case 'objeto': {
        const [, chaves, ...valores] = no;
        const objeto = guardar<Record<string, unknown>>({});
        chaves.forEach((chave, i) => {
          // A key named "__proto__" is data here, not the object's ancestor.
          Object.defineProperty(objeto, chave, {
            value: tirar(valores[i] ?? 0),
            writable: true,
            enumerable: true,
            configurable: true,
          });
        });
        return objeto;
      }
    }
  };
  return tirar(0);
}

/**
 * Bytes handed to one `String.fromCharCode` call. Each byte is an argument there, and a large
 * array spread at once could exceed the engine's limit.
 */
const PEDACO = 0x8000;

function emBase64(bytes: Uint8Array): string {
  if (typeof Buffer !== 'undefined') {
    return Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength).toString('base64');
  }
  let texto = '';
  for (let i = 0; i < bytes.length; i += PEDACO) {
    texto += String.fromCharCode(...bytes.subarray(i, i + PEDACO));
  }
  return btoa(texto);
}

function deBase64(base64: string): Uint8Array<ArrayBuffer> {
  // The copy gives the bytes a buffer of their own. A small `Buffer` may lie in a shared pool, and
  // `decodificar` hands out `bytes.buffer` whole.
  if (typeof Buffer !== 'undefined') return new Uint8Array(Buffer.from(base64, 'base64'));
  const texto = atob(base64);
  const bytes = new Uint8Array(texto.length);
  for (let i = 0; i < texto.length; i++) bytes[i] = texto.charCodeAt(i);
  return bytes;
}
