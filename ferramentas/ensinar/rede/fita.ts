/*
 * Runs a network's forward pass and then finds how strongly the result depends on each weight, by
 * reverse-mode differentiation. An operation gets its result through `super` and puts a closure
 * into `#passos`, which later takes the errors of that result and adds their share to the errors
 * of its inputs. The caller runs the network, fills in the errors of the last matrix through
 * `errosDe`, then calls `voltar` once. The closures read the forward numbers again, so these must
 * stay unchanged until then. Matrices and errors come from `reservar`, because the WebAssembly
 * multiplication works on that memory alone.
 */
import {
  acharOlhar,
  Contas,
  fatorDa,
  linhasDe,
  type Matriz,
  type Olhar,
  type Par,
  type Parte,
  type Tracos,
} from '../../../app/ia/loja/verdade/rede/contas.ts';
import { multiplicar, multiplicarVirada, reservar } from './matrizes.ts';

/** Counts like the program, and remembers each step so that what came out wrong can be followed back to the weights. */
export class Fita extends Contas {
  /**
   * Keyed by the matrix object, not by its numbers: a matrix used in several operations gathers
   * all their shares in one array.
   */
  readonly #erros = new Map<Matriz, Float32Array>();
  readonly #passos: (() => void)[] = [];
  readonly #sortear: () => number;
  /**
   * The share of numbers to leave out, from 0 to below 1.
   */
  readonly #calados: number;

  /** `pesos` gives the errors of what is learnt; those of all other numbers are forgotten with the tape. */
  constructor(pesos: ReadonlyMap<Matriz, Float32Array>, calados: number, sortear: () => number) {
    super();
    // The map is copied but its arrays are shared: `voltar` adds onto whatever the caller's arrays
    // already hold, while the caller's map gains no entries.
    for (const [um, erros] of pesos) this.#erros.set(um, erros);
    this.#calados = calados;
    this.#sortear = sortear;
  }

  /**
   * Hands out the live array, not a copy. A matrix met for the first time starts with zeros, so a
   * result that nothing used later passes nothing back.
   */
  errosDe(matriz: Matriz): Float32Array {
    const ja = this.#erros.get(matriz);
    if (ja) return ja;
    const novos = reservar(matriz.valores.length);
    this.#erros.set(matriz, novos);
    return novos;
  }

  /** From the errors of the last step to those of all weights. */
  voltar(): void {
    // The errors of a matrix are complete only once all later steps that used it have run, hence
    // the reverse order. The steps stay in the list, so a second call would add their shares
    // again.
    for (const passo of this.#passos.toReversed()) passo();
  }

  override nova(linhas: number, colunas: number): Matriz {
    return { linhas, colunas, valores: reservar(linhas * colunas) };
  }

  override multiplicar(...dados: Parameters<typeof multiplicar>): void {
    multiplicar(...dados);
  }

  override significar(palavras: readonly Tracos[], tabela: Matriz): Matriz {
    const inteiro = super.significar(palavras, tabela);
    const fica = this.#calar(inteiro.valores.length);
    // Going through `super` avoids the `vezes` below, which would record steps of its own; the
    // closure here already applies `fica` on the way to the table.
    const x = super.vezes(inteiro, { ...inteiro, valores: fica });
    const { colunas } = tabela;
    this.#passos.push(() => {
      const erros = this.errosDe(x);
      const daTabela = this.errosDe(tabela);
      for (const [i, tracos] of palavras.entries())
        for (const [linha, parte] of tracos)
          for (let c = 0; c < colunas; c++)
            daTabela[linha * colunas + c] =
              (daTabela[linha * colunas + c] as number) +
              parte * (erros[i * colunas + c] as number) * (fica[i * colunas + c] as number);
    });
    return x;
  }

  override linear(x: Matriz, pesos: Matriz, base: Matriz): Matriz {
    const y = super.linear(x, pesos, base);
    this.#passos.push(() => {
      const erros = this.errosDe(y);
      const daBase = this.errosDe(base);
      for (let i = 0; i < erros.length; i++)
        daBase[i % y.colunas] = (daBase[i % y.colunas] as number) + (erros[i] as number);
      // For y = x · pesos + base, the errors of x (m×n) grow by those of y (m×k) times the turned
      // weights (k×n), and the weights' errors by x turned times those of y.
      const medidas = { m: x.linhas, k: y.colunas, n: x.colunas };
      multiplicar(this.errosDe(x), erros, this.virar(pesos).valores, medidas);
      multiplicarVirada(this.errosDe(pesos), x.valores, erros, { m: x.colunas, k: x.linhas, n: y.colunas });
    });
    return y;
  }

  override igualar(x: Matriz, ganho: Matriz): Matriz {
    const y = super.igualar(x, ganho);
    const { linhas, colunas, valores } = x;
    this.#passos.push(() => {
      const erros = this.errosDe(y);
      const doX = this.errosDe(x);
      const doGanho = this.errosDe(ganho);
      for (let i = 0; i < linhas; i++) {
        const de = i * colunas;
        const fator = fatorDa(valores, de, colunas);
        // `fator` depends on the whole row, so each number of x also moves all other results of
        // its row; `junto` gathers that effect before any error of x is written.
        let junto = 0;
        for (let c = 0; c < colunas; c++) {
          const erro = erros[de + c] as number;
          const valor = valores[de + c] as number;
          doGanho[c] = (doGanho[c] as number) + erro * valor * fator;
          junto += erro * (ganho.valores[c] as number) * valor;
        }
        // With x = [1, 1], `fator` 1, `ganho` [1, 1] and errors [1, 0], `junto` is 1 and `puxa`
        // 0.5, so x gets [0.5, -0.5].
        const puxa = (junto * fator ** 3) / colunas;
        for (let c = 0; c < colunas; c++)
          doX[de + c] =
            (doX[de + c] as number) +
            (erros[de + c] as number) * (ganho.valores[c] as number) * fator -
            (valores[de + c] as number) * puxa;
      }
    });
    return y;
  }

  override positivo(x: Matriz): Matriz {
    const y = super.positivo(x);
    const fica = reservar(y.valores.length);
    for (let i = 0; i < fica.length; i++) fica[i] = (y.valores[i] as number) > 0 ? 1 : 0;
    return this.#cadaUm(y, x, fica);
  }

  /** What is added is left out here and there, so that nothing decides alone. */
  override somar(x: Matriz, outra: Matriz): Matriz {
    // Only `outra` is masked, while `x` passes whole. Both recorded steps merely read the errors
    // of `y`, so their order does not matter.
    const fica = this.#calar(outra.valores.length);
    const y = super.somar(x, super.vezes(outra, { ...outra, valores: fica }));
    this.#cadaUm(y, x, null);
    return this.#cadaUm(y, outra, fica);
  }

  override vezes(x: Matriz, outra: Matriz): Matriz {
    const y = super.vezes(x, outra);
    // The product rule: the errors of one side are scaled by the numbers of the other. If both are
    // the same matrix, both shares land in one array, as a square needs.
    this.#cadaUm(y, x, outra.valores);
    return this.#cadaUm(y, outra, x.valores);
  }

  override aoLado(...todas: readonly Matriz[]): Matriz {
    const y = super.aoLado(...todas);
    this.#passos.push(() => {
      const erros = this.errosDe(y);
      let de = 0;
      for (const uma of todas) {
        const seus = this.errosDe(uma);
        for (let i = 0; i < uma.linhas; i++)
          for (let c = 0; c < uma.colunas; c++)
            seus[i * uma.colunas + c] =
              (seus[i * uma.colunas + c] as number) + (erros[i * y.colunas + de + c] as number);
        de += uma.colunas;
      }
    });
    return y;
  }

  override comVizinhas(x: Matriz, partes: readonly Parte[]): Matriz {
    const y = super.comVizinhas(x, partes);
    const { colunas } = x;
    // Row i was laid out as three stretches: the row before, itself, the row after. For i = 4 they
    // are stretches 12, 13 and 14. Neighbours beyond the part's ends are skipped, so no errors
    // cross into another part.
    this.#passos.push(() => {
      const erros = this.errosDe(y);
      const doX = this.errosDe(x);
      for (const [de, ate] of partes)
        for (let i = de; i < ate; i++)
          for (let j = Math.max(de, i - 1); j < Math.min(ate, i + 2); j++)
            for (let c = 0; c < colunas; c++)
              doX[j * colunas + c] =
                (doX[j * colunas + c] as number) + (erros[(3 * i + 1 + j - i) * colunas + c] as number);
    });
    return y;
  }

  override olhar(
    vistas: readonly [Matriz, Matriz, Matriz],
    olhares: readonly Olhar[],
    pares: readonly Par[] = [],
    atraem: Matriz = this.nova(1, 0),
  ): ReturnType<Contas['olhar']> {
    const olhada = super.olhar(vistas, olhares, pares, atraem);
    const [quem, para, dizem] = vistas;
    const { achado, comum, atencoes } = olhada;
    const D = quem.colunas;
    // Goes back through attention: from what was found to the shares, from these to the scores,
    // then to `quem` and `para`. The subarrays are views, so the products add straight into the
    // tape's own errors.
    this.#passos.push(() => {
      const doAchado = this.errosDe(achado);
      const doComum = this.errosDe(comum);
      const lugarDe = acharOlhar(olhares);
      const dasAtencoes = olhares.map(({ quem: [de, ate], para: [dePara, atePara] }, qual) => {
        const atencao = atencoes[qual] as Matriz;
        const erros = reservar(atencao.valores.length);
        const suas = doAchado.subarray(de * D, ate * D);
        const ditas = this.virar(linhasDe(dizem, dePara, atePara)).valores;
        multiplicar(erros, suas, ditas, { m: atencao.linhas, k: D, n: atencao.colunas });
        const dasDitas = this.errosDe(dizem).subarray(dePara * D, atePara * D);
        multiplicarVirada(dasDitas, atencao.valores, suas, { m: atencao.colunas, k: atencao.linhas, n: D });
        return erros;
      });
      // The shares also fed `comum`, so its errors have to join before `antesDasPartes` turns
      // errors of shares into errors of scores.
      for (const [i, j, tipo] of pares) {
        const { qual, lugar } = lugarDe(i, j);
        const erros = dasAtencoes[qual] as Float32Array;
        erros[lugar] = (erros[lugar] as number) + (doComum[i * comum.colunas + tipo] as number);
      }
      for (const [qual, erros] of dasAtencoes.entries()) antesDasPartes(atencoes[qual] as Matriz, erros);
      // `atraem` joins the scores after their scaling, so it takes its errors here, before they
      // are multiplied by `escala`.
      const doQueAtrai = this.errosDe(atraem);
      for (const [i, j, tipo] of pares) {
        const { qual, lugar } = lugarDe(i, j);
        doQueAtrai[tipo] =
          (doQueAtrai[tipo] as number) + ((dasAtencoes[qual] as Float32Array)[lugar] as number);
      }
      const escala = 1 / Math.sqrt(D);
      for (const [
        qual,
        {
          quem: [de, ate],
          para: [dePara, atePara],
        },
      ] of olhares.entries()) {
        const erros = dasAtencoes[qual] as Float32Array;
        for (let i = 0; i < erros.length; i++) erros[i] = (erros[i] as number) * escala;
        const m = ate - de;
        const n = atePara - dePara;
        const dePara_ = para.valores.subarray(dePara * D, atePara * D);
        multiplicar(this.errosDe(quem).subarray(de * D, ate * D), erros, dePara_, { m, k: n, n: D });
        const deQuem = quem.valores.subarray(de * D, ate * D);
        multiplicarVirada(this.errosDe(para).subarray(dePara * D, atePara * D), erros, deQuem, {
          m: n,
          k: m,
          n: D,
        });
      }
    });
    return olhada;
  }

  override resumir(x: Matriz, partes: readonly Parte[]): Matriz {
    const y = super.resumir(x, partes);
    const { colunas, valores } = x;
    this.#passos.push(() => {
      const erros = this.errosDe(y);
      const doX = this.errosDe(x);
      for (const [qual, [de, ate]] of partes.entries())
        for (let c = 0; c < colunas; c++) {
          // The error of the mean is split evenly over the rows. With [2, 5, 5] in a column, 3 as
          // the mean's error and 1 as the maximum's, the rows get 1, 2 and 1.
          const daMedia = (erros[qual * 2 * colunas + c] as number) / (ate - de);
          const doMaior = erros[(qual * 2 + 1) * colunas + c] as number;
          const maior = y.valores[(qual * 2 + 1) * colunas + c];
          let achado = false;
          for (let i = de; i < ate; i++) {
            // Among equal maxima only the first row takes the error, so it is not counted twice.
            const eh: boolean = !achado && valores[i * colunas + c] === maior;
            achado ||= eh;
            doX[i * colunas + c] = (doX[i * colunas + c] as number) + daMedia + (eh ? doMaior : 0);
          }
        }
    });
    return y;
  }

  /** Each number of `y` grows with the one of `x` at its place, by so much. */
  #cadaUm(y: Matriz, x: Matriz, quanto: Float32Array | null): Matriz {
    // `quanto` is kept by reference and read only in `voltar`; null stands for a factor of 1.
    this.#passos.push(() => {
      const erros = this.errosDe(y);
      const doX = this.errosDe(x);
      if (quanto)
        for (let i = 0; i < erros.length; i++)
          doX[i] = (doX[i] as number) + (erros[i] as number) * (quanto[i] as number);
      else for (let i = 0; i < erros.length; i++) doX[i] = (doX[i] as number) + (erros[i] as number);
    });
    return y;
  }

  /** Leaves some out and makes up for them with the others. */
  #calar(quantos: number): Float32Array {
    const fica = reservar(quantos);
    // `acaso` is a signed 32-bit number, so the limit is shifted down by half the range: for 0.1
    // it is -0.4 · 2^32, with a tenth of the range below it. The `| 1` keeps the start from being
    // 0, which the shifts would never leave.
    const limite = (this.#calados - 0.5) * 2 ** 32;
    // Nowhere else is chance needed as often: a shift register is several times as fast.
    let acaso = Math.floor(this.#sortear() * 2 ** 31) | 1;
    for (let i = 0; i < quantos; i++) {
      acaso ^= acaso << 13;
      acaso ^= acaso >>> 17;
      acaso ^= acaso << 5;
      // For 0.1 the kept ones count 1 / 0.9 ≈ 1.11, which leaves the expected value as it was.
      fica[i] = acaso < limite ? 0 : 1 / (1 - this.#calados);
    }
    return fica;
  }
}

/** From the errors of parts of one to those of what they were made of. */
function antesDasPartes({ linhas, colunas, valores }: Matriz, erros: Float32Array): void {
  // Overwrites `erros` in place, so `junto` must be complete first. Shares [0.5, 0.5] with errors
  // [1, 0] give `junto` 0.5 and then [0.25, -0.25]; where a row's shares add up to 1, its new
  // errors add up to 0.
  for (let i = 0; i < linhas; i++) {
    const de = i * colunas;
    let junto = 0;
    for (let j = de; j < de + colunas; j++) junto += (erros[j] as number) * (valores[j] as number);
    for (let j = de; j < de + colunas; j++)
      erros[j] = (valores[j] as number) * ((erros[j] as number) - junto);
  }
}
