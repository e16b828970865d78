import { gravarInteiro } from '../../base/arquivos.ts';
import { mensagemDe } from '../../base/resposta.ts';
import { ehRegistro, numeroDe, type Registro, textoDe } from '../../base/valores.ts';
import type { CartLine } from '../../produtos/tipos.ts';
import { avisar } from '../conexao/avisos.ts';
import type { PlacedOrder } from '../pedido/tipos.ts';
import type { ConexaoDoRobo } from './conexaoDoRobo.ts';
import { lerCarrinho, lerRegistros, registros } from './doDisco.ts';

/** Whoever waits longer for a code to pay with writes to another shop. */
const MS_ATE_CHAMAR_GENTE = 5 * 60_000;
/** The connection itself goes on for as long with what a broken line has swallowed. */
const VALIDADE_MS = 60 * 60_000;

/** What a customer is to read after her yes to an order. */
export interface Promessa {
  /** Her message that it answers. */
  mensagem: string;
  telefone: string;
  desde: number;
  /** Each leaves under its id, however often it has to: her phone shows it once. Empty when she has them. */
  falas: readonly { id: string; texto: string }[];
  /** For a person of the shop, when they do not reach her in time. */
  recado: string;
  /** A person has something to do even when they do. */
  chamar: boolean;
  pedido: PlacedOrder | null;
  /** What is in her cart again. */
  carrinho: readonly CartLine[];
}

interface Opcoes {
  /** Without one, promises end with the program. */
  arquivo: string;
  conexao(): Pick<ConexaoDoRobo, 'aoMudar' | 'caixaDeEntrada' | 'enviadas' | 'enviar'>;
  /** Between two messages. */
  respirar(): Promise<unknown>;
  agora(): number;
}

export type Promessas = ReturnType<typeof criarPromessas>;

/**
 * Whoever said yes to an order waits for a word, and often for the code to pay with. It stands here until WhatsApp has
 * it: a line that breaks, or a program that ends, only delays it. Her order is remembered for an hour, over restarts.
 */
export function criarPromessas({ arquivo, conexao, respirar, agora }: Opcoes) {
  const promessas = new Map(
    lerRegistros(arquivo)
      .map(lerPromessa)
      .map((uma) => [uma.mensagem, uma]),
  );
  const idade = ({ desde }: Promessa) => agora() - desde;
  const deAntes = [...promessas.values()].filter((uma) => idade(uma) < VALIDADE_MS);
  const abertas = () => [...promessas.values()].filter(({ falas }) => falas.length > 0);
  const ditas = new Set<string>();
  const jaChamou = new Set<string>();
  const chave = (telefone: string) => conexao().caixaDeEntrada.chaveDaConversa(telefone);

  function guardar(): void {
    for (const [mensagem, uma] of promessas) {
      if (uma.falas.length === 0 && idade(uma) >= VALIDADE_MS) promessas.delete(mensagem);
    }
    if (!arquivo) return;
    try {
      gravarInteiro(arquivo, JSON.stringify([...promessas.values()]));
    } catch (erro) {
      // The order goes on all the same: nothing is forgotten while the program runs.
      console.error('não consegui guardar o que o robô deve a um cliente:', mensagemDe(erro));
    }
  }

  function chamarGente({ mensagem, telefone, recado }: Promessa): void {
    if (jaChamou.has(mensagem)) return;
    jaChamou.add(mensagem);
    avisar(conexao(), { tipo: 'pedido-do-whatsapp-falhou', telefone, erro: recado });
  }

  function ondeEsta(telefone: string, id: string): 'aqui' | 'a caminho' | 'com ela' | 'recusada' {
    const { caixaDeEntrada, enviadas } = conexao();
    const mensagem = caixaDeEntrada.conversa(telefone)?.mensagens.find((uma) => uma.id === id);
    // The shop may have deleted the line that she has read.
    if (!mensagem) return ditas.has(id) ? 'com ela' : 'aqui';
    if (mensagem.recusada) return 'recusada';
    // A receipt may be lost with the program; then only the connection knows that nothing is missing.
    const respondida = enviadas?.semResposta().every((uma) => uma.id !== id);
    return mensagem.recibo || respondida ? 'com ela' : 'a caminho';
  }

  /** False when the line does not carry it now. */
  async function dizer({ telefone, falas }: Promessa): Promise<boolean> {
    const faltam = falas.filter(({ id }) => ondeEsta(telefone, id) === 'aqui');
    for (const [vez, { id, texto }] of faltam.entries()) {
      if (vez > 0) await respirar();
      if (!(await conexao().enviar(telefone, texto, { id })).ok) return false;
      ditas.add(id);
    }
    return true;
  }

  /** Looks at what has become of it, and calls a person where it has taken too long. */
  function conferir(promessa: Promessa): void {
    const lugares = promessa.falas.map(({ id }) => ondeEsta(promessa.telefone, id));
    const chegou = lugares.every((lugar) => lugar === 'com ela');
    if (!chegou && (lugares.includes('recusada') || idade(promessa) > MS_ATE_CHAMAR_GENTE)) {
      chamarGente(promessa);
    }
    if (chegou || idade(promessa) >= VALIDADE_MS) promessa.falas = [];
  }

  return {
    /** Of the last run of the program, as far as it still matters. */
    deAntes: deAntes as readonly Promessa[],
    /** What she ordered within the last hour, as the server first answered it. */
    pedidoDe: (telefone: string): PlacedOrder | null =>
      [...promessas.values()].findLast((uma) => uma.pedido && chave(uma.telefone) === chave(telefone))
        ?.pedido ?? null,
    /** This message has its answer, or has it coming, whenever it is heard again. */
    respondeA: (mensagem: string | null): boolean => promessas.has(mensagem ?? ''),
    quemEspera: (): string[] => [...new Set(abertas().map(({ telefone }) => telefone))],
    /** Something has yet to leave, or may still be lost with the line. */
    faltaAlgo: (): boolean =>
      abertas().some(({ telefone, falas }) =>
        falas.some(({ id }) => ['aqui', 'a caminho'].includes(ondeEsta(telefone, id))),
      ),

    /** On the disk when it returns. What was promised for the same message before gives way. */
    fazer(promessa: Promessa): void {
      promessas.set(promessa.mensagem, promessa);
      guardar();
    },

    /** The order has another total, and another code to pay with: the one before must not reach her any more. */
    esquecerOCodigo(pedidoId: string): void {
      for (const promessa of promessas.values()) {
        if (textoDe(promessa.pedido?.id) === pedidoId) promessa.falas = promessa.falas.slice(0, 1);
      }
    },

    /** Says to one customer what can be said now. Only in the order of her chat. */
    async cumprir(telefone: string): Promise<void> {
      const dela = abertas().filter((uma) => chave(uma.telefone) === chave(telefone));
      let linhaBoa = true;
      for (const promessa of dela) {
        if (promessa.chamar) chamarGente(promessa);
        // A clock that was set back would keep her waiting for as long.
        promessa.desde = Math.min(promessa.desde, agora());
        if (linhaBoa && idade(promessa) < VALIDADE_MS) linhaBoa = await dizer(promessa);
        conferir(promessa);
      }
      if (dela.some(({ falas }) => falas.length === 0)) guardar();
    },
  };
}

const lerPromessa = (lida: Registro): Promessa => ({
  mensagem: textoDe(lida.mensagem),
  telefone: textoDe(lida.telefone),
  desde: numeroDe(lida.desde) || 0,
  falas: registros(lida.falas).map(({ id, texto }) => ({ id: textoDe(id), texto: textoDe(texto) })),
  recado: textoDe(lida.recado),
  chamar: lida.chamar === true,
  pedido: ehRegistro(lida.pedido) ? lida.pedido : null,
  carrinho: lerCarrinho(lida.carrinho),
});
