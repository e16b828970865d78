import { comLimite, PRAZO_ESTOURADO } from '../base/prazo.ts';
import { mensagemDe } from '../base/resposta.ts';

const ATE_ABRIR_MS = 60_000;

/** A window that nobody sees, with the page that does the work. */
export interface HiddenPageHandle<Pedido> {
  pronta: Promise<void>;
  enviar(pedido: Pedido): void;
  fechar(): void;
}

interface Opcoes<Pedido> {
  abrirJanela(): HiddenPageHandle<Pedido>;
  /** Open, it holds a good part of the memory of the computer that also runs the till. */
  ateFecharMs: number;
}

interface Falha {
  erro: string;
}

/** It did not answer in time. */
export const DEMOROU = 'a página parou de responder';

/** Opens for the first request, is given up when it hangs, and closes when nobody has asked for anything in a while. */
export function criarPaginaOculta<Pedido, Resposta extends { id: number }>({
  abrirJanela,
  ateFecharMs,
}: Opcoes<Pedido>) {
  let janela: { pagina: HiddenPageHandle<Pedido>; fechou: PromiseWithResolvers<Falha> } | undefined;
  const esperadas = new Map<number, (resposta: Resposta) => void>();
  let ultimoId = 0;
  let emCurso = 0;
  let ociosa: NodeJS.Timeout | undefined;

  function fechar(): void {
    clearTimeout(ociosa);
    const fechada = janela;
    janela = undefined;
    fechada?.fechou.resolve({ erro: 'a página fechou' });
    fechada?.pagina.fechar();
  }

  return {
    aberta: () => janela !== undefined,
    fechar,

    /** What the page answers to the request with this number, or why nothing came. Never fails. */
    async pedir(montar: (id: number) => Pedido, prazoMs: number): Promise<Resposta | Falha> {
      const id = ++ultimoId;
      emCurso++;
      clearTimeout(ociosa);
      let usada: typeof janela;
      try {
        janela ??= { pagina: abrirJanela(), fechou: Promise.withResolvers() };
        usada = janela;
        const { pagina, fechou } = janela;
        const naHora = async <T>(trabalho: Promise<T>, ms: number) => {
          const feito = await comLimite(Promise.race([trabalho, fechou.promise]), ms);
          if (feito === PRAZO_ESTOURADO) throw new Error(DEMOROU);
          return feito;
        };
        const semPagina = await naHora(pagina.pronta, ATE_ABRIR_MS);
        if (semPagina) return semPagina;
        const { promise, resolve } = Promise.withResolvers<Resposta>();
        esperadas.set(id, resolve);
        pagina.enviar(montar(id));
        return await naHora(promise, prazoMs);
      } catch (erro) {
        if (janela === usada) fechar();
        return { erro: mensagemDe(erro) };
      } finally {
        esperadas.delete(id);
        if (--emCurso === 0) ociosa = setTimeout(fechar, ateFecharMs).unref();
      }
    },

    /** What comes for a request that nobody waits for any longer is dropped. */
    receber: (resposta: Resposta): void => esperadas.get(resposta.id)?.(resposta),
  };
}
