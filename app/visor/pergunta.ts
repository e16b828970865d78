import { type Registro, textoDe } from '../base/valores.ts';
import type { DisplayScene } from '../paginas/visor/contrato.ts';

const INTERVALO = 600;

interface Opcoes {
  /** The till's answer to "what changed since this number?". Null: there was no answer. */
  pedirACena(desde: unknown): Promise<Registro | null>;
  /** Null: nothing has changed. */
  aoResponder(cena: DisplayScene | null): void;
}

/** Asks the till over and over what the customer is to see; a slow till is never asked twice at a time. */
export function criarPergunta({ pedirACena, aoResponder }: Opcoes) {
  let relogio: ReturnType<typeof setInterval> | undefined;
  /** An answer to an earlier run belongs to nobody. */
  let corrida = 0;

  function comecar(): void {
    if (relogio) return;
    const minha = ++corrida;
    let numero: unknown = null;
    let perguntando = false;
    let recebida = '';
    let caiu = false;

    async function perguntar(): Promise<void> {
      if (perguntando) return;
      perguntando = true;
      const resposta = await pedirACena(numero).catch(() => null);
      perguntando = false;
      if (minha !== corrida) return;
      // A till that started again counts from the beginning, and may come to the number that we know.
      numero = resposta?.numero ?? (resposta ? numero : null);
      const voltou = caiu;
      caiu = !resposta;
      if (!resposta) return;
      const cena = cenaValida(resposta);
      const texto = JSON.stringify(cena);
      // What it tells again only because it was asked for everything has had its turn.
      aoResponder(voltou && texto === recebida ? null : cena);
      if (cena) recebida = texto;
    }

    relogio = setInterval(perguntar, INTERVALO);
    relogio.unref();
    void perguntar();
  }

  return {
    comecar,
    parar(): void {
      clearInterval(relogio);
      relogio = undefined;
      corrida++;
    },
  };
}

function cenaValida({ success, mudou, acao, pedacos }: Registro): DisplayScene | null {
  if (success !== true || mudou !== true || !textoDe(acao) || !Array.isArray(pedacos)) return null;
  return { acao: textoDe(acao), pedacos };
}
