/**
 * A page lives in two script worlds over one document: its own, and the isolated one of the program's preload.
 * Both run this file and talk through events on a node that only they hold. Values cross as copies; functions
 * and promises cross as proxies. The page may later replace every global and prototype, so whatever touches
 * the node is taken here, before the page's first script.
 */
const { apply } = Reflect;
const ouvir = EventTarget.prototype.addEventListener;
const disparar = EventTarget.prototype.dispatchEvent;
const Evento = CustomEvent;
const lerDetalhe = Object.getOwnPropertyDescriptor(CustomEvent.prototype, 'detail')?.get ?? (() => undefined);

type Pacote =
  | { tipo: 'valor'; valor: unknown }
  | { tipo: 'funcao' | 'promessa'; id: number }
  | { tipo: 'lista'; itens: Pacote[] }
  | { tipo: 'objeto'; pares: [string, Pacote][] }
  | { tipo: 'erro'; mensagem: string };

type Desfecho = { ok: true; valor: Pacote } | { ok: false; erro: Pacote };

type Funcao = (...args: unknown[]) => unknown;

type Lado = 'programa' | 'pagina';

export interface Travessia {
  /** Calls the function that the other side registered under a name. */
  chamar(nome: string, ...args: unknown[]): unknown;
  atender(nome: string, funcao: Funcao): void;
}

export function atravessar(no: EventTarget, lado: Lado): Travessia {
  const outro: Lado = lado === 'pagina' ? 'programa' : 'pagina';
  const funcoes = new Map<number | string, Funcao>();
  const promessas = new Map<number, { cumprir: (v: unknown) => void; falhar: (e: unknown) => void }>();
  let contador = 0;

  const dizer = (nome: string, detail: unknown) =>
    apply(disparar, no, [new Evento(`${nome}.${outro}`, { detail })]);
  const escutar = (nome: string, ouvinte: (detalhe: never) => void) =>
    apply(ouvir, no, [`${nome}.${lado}`, (evento: Event) => ouvinte(apply(lerDetalhe, evento, []) as never)]);

  const embrulhar = (valor: unknown): Pacote => {
    if (typeof valor === 'function') {
      const id = ++contador;
      funcoes.set(id, valor as Funcao);
      return { tipo: 'funcao', id };
    }
    if (valor instanceof Promise) {
      const id = ++contador;
      valor.then(
        (v) => dizer('cumprida', { id, ok: true, valor: embrulhar(v) }),
        (e) => dizer('cumprida', { id, ok: false, erro: embrulhar(e) }),
      );
      return { tipo: 'promessa', id };
    }
    if (valor instanceof Error) return { tipo: 'erro', mensagem: valor.message };
    if (Array.isArray(valor)) return { tipo: 'lista', itens: valor.map(embrulhar) };
    if (valor && typeof valor === 'object' && Object.prototype.toString.call(valor) === '[object Object]') {
      return {
        tipo: 'objeto',
        pares: Object.entries(valor).map(([chave, item]): [string, Pacote] => [chave, embrulhar(item)]),
      };
    }
    return { tipo: 'valor', valor };
  };

  const abrir = (pacote: Pacote): unknown => {
    switch (pacote.tipo) {
      case 'valor':
        return pacote.valor;
      case 'erro':
        return new Error(pacote.mensagem);
      case 'lista':
        return pacote.itens.map(abrir);
      case 'objeto':
        return Object.fromEntries(pacote.pares.map(([chave, item]) => [chave, abrir(item)]));
      case 'funcao':
        return (...args: unknown[]) => pedir(pacote.id, args);
      case 'promessa':
        return new Promise((cumprir, falhar) => promessas.set(pacote.id, { cumprir, falhar }));
    }
  };

  // Events are dispatched synchronously, so the answer has arrived when the call's dispatch returns.
  const respostas: Desfecho[] = [];
  const pedir = (funcao: number | string, args: unknown[]): unknown => {
    dizer('chamada', { funcao, args: args.map(embrulhar) });
    const desfecho = respostas.pop();
    if (!desfecho) throw new Error('An object could not be cloned.');
    if (!desfecho.ok) throw abrir(desfecho.erro);
    return abrir(desfecho.valor);
  };

  escutar('resposta', (desfecho: Desfecho) => respostas.push(desfecho));
  escutar('chamada', ({ funcao, args }: { funcao: number | string; args: Pacote[] }) => {
    let desfecho: Desfecho;
    try {
      desfecho = { ok: true, valor: embrulhar(funcoes.get(funcao)?.(...args.map(abrir))) };
    } catch (erro) {
      desfecho = { ok: false, erro: embrulhar(erro) };
    }
    dizer('resposta', desfecho);
  });
  escutar('cumprida', ({ id, ...desfecho }: { id: number } & Desfecho) => {
    const promessa = promessas.get(id);
    promessas.delete(id);
    if (desfecho.ok) promessa?.cumprir(abrir(desfecho.valor));
    else promessa?.falhar(abrir(desfecho.erro));
  });

  return {
    chamar: (nome, ...args) => pedir(nome, args),
    atender: (nome, funcao) => funcoes.set(nome, funcao),
  };
}
