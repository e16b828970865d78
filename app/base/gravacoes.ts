import { mensagemDe } from './resposta.ts';

const pendentes = new Set<() => void>();

/**
 * For what changes many times a second (a window being resized, a bubble being dragged): each call of the answer
 * marks a change, and one write follows `ms` after the last of them.
 */
export function gravarDepois(ms: number, gravar: () => void): () => void {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  const agora = () => {
    clearTimeout(relogio);
    relogio = undefined;
    pendentes.delete(agora);
    gravar();
  };
  return () => {
    clearTimeout(relogio);
    relogio = setTimeout(agora, ms);
    pendentes.add(agora);
  };
}

/**
 * For what keeps changing and must not be lost: one write follows `ms` after the first change, however many come, and
 * another one after one that failed. It may take its time; with `jaSaindo` there is none, and all must be on disk when
 * `gravar` returns.
 */
export function gravarDentroDe(
  ms: number,
  oQue: string,
  gravar: (jaSaindo: boolean) => Promise<void> | void,
): () => void {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  let emCurso: Promise<void> | undefined;
  const jaSaindo = () => {
    clearTimeout(relogio);
    relogio = undefined;
    pendentes.delete(jaSaindo);
    gravar(true);
  };
  const comCalma = async () => {
    await emCurso;
    relogio = undefined;
    emCurso = (async () => gravar(false))().catch((erro) => {
      console.error(`não consegui guardar ${oQue}:`, mensagemDe(erro));
      relogio ??= setTimeout(comCalma, ms);
    });
    await emCurso;
    if (!relogio) pendentes.delete(jaSaindo);
  };
  return () => {
    relogio ??= setTimeout(comCalma, ms);
    pendentes.add(jaSaindo);
  };
}

/** Writes at once all that was waiting. Called before every way out: Windows' shutdown waits for nobody. */
export function guardarTudoAgora(): void {
  for (const gravar of [...pendentes]) {
    try {
      gravar();
    } catch (erro) {
      console.error('não consegui guardar antes de sair:', erro);
    }
  }
}
