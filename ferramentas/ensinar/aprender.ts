import { escreverModelo, type ModeloEscrito } from '../../app/lingua/marcador/modelo.ts';
import { podeSeguir } from '../../app/lingua/marcador/rotulos.ts';
import { PASSAGENS, passagemDe } from '../../app/lingua/marcador/tracos.ts';
import { embaralhar, sorteio } from './sorteio.ts';

/** A marked message as it is learnt from. */
export interface Licao {
  palavras: readonly string[];
  tracos: readonly (readonly string[])[];
  rotulos: readonly string[];
}

const PASSO = 0.15;
/** Keeps weights that are seldom needed small. */
const ENCOLHE = 2e-4;
/**
 * A new message has few of the pairs of words that were learnt from. So each time half of what speaks for a word is
 * left out, and the rest learns to speak for itself.
 */
const CALADOS = 0.5;
/** With all of them speaking at once. */
const JUNTOS = 0.8;
/**
 * The last messages of a pass leave their mark on the weights. What those of the second half have in common is what was
 * learnt, and a few more examples of one thing hardly change how another is read.
 */
const SOMAS_POR_VOLTA = 8;
/** What is seen less often teaches nothing about others. */
const VOLTAM = 8;
/** An error too small to learn from. */
const POUCO = 1e-3;
/** So unlikely, a label leads nowhere. */
const NADA = 1e-9;

/** Weights that each learn at their own pace: those that have moved much move less. */
class Pesos {
  readonly valores: Float32Array;
  readonly #andaram: Float32Array;
  readonly #somas: Float32Array;
  #somadas = 0;

  constructor(quantos: number) {
    this.valores = new Float32Array(quantos);
    this.#andaram = new Float32Array(quantos).fill(1e-2);
    this.#somas = new Float32Array(quantos);
  }

  somar(): void {
    this.#somadas++;
    for (let i = 0; i < this.#somas.length; i++)
      this.#somas[i] = (this.#somas[i] ?? 0) + (this.valores[i] ?? 0);
  }

  /** What they were on the whole, where they were added up. */
  medios(): Float32Array {
    return this.#somas.map((soma) => soma / this.#somadas);
  }

  mudar(lugar: number, erro: number): void {
    const andou = (this.#andaram[lugar] ?? 0) + erro * erro;
    this.#andaram[lugar] = andou;
    this.valores[lugar] = (this.valores[lugar] ?? 0) - (PASSO * erro) / Math.sqrt(andou);
  }
}

/** Few lessons are gone through more often. */
export const voltasPara = (licoes: number): number => Math.min(18, Math.max(7, Math.round(150_000 / licoes)));

interface Preparada {
  /** For each word, the numbers of its features. */
  tracos: Int32Array[];
  certos: Int32Array;
  passagens: Int32Array;
}

/**
 * Learns the weights under which the marked labels are the likeliest ones: a linear-chain conditional random field, by
 * stochastic gradient steps. The same examples give the same model, to the letter.
 */
export function aprender(
  licoes: readonly Licao[],
  de: string,
  { voltas = 7, aoAndar = (_: string) => {} } = {},
): ModeloEscrito {
  const rotulos = [...new Set(licoes.flatMap((uma) => uma.rotulos))].sort();
  const numeroDo = new Map(rotulos.map((um, i) => [um, i]));
  const nomes = tracosQueVoltam(licoes);
  const numeroDoTraco = new Map(nomes.map((nome, i) => [nome, i]));
  const preparadas = licoes.map(
    (uma): Preparada => ({
      tracos: uma.tracos.map((daPalavra) =>
        Int32Array.from(daPalavra.flatMap((traco) => numeroDoTraco.get(traco) ?? [])),
      ),
      certos: Int32Array.from(uma.rotulos, (rotulo) => numeroDo.get(rotulo) ?? 0),
      passagens: Int32Array.from(uma.palavras, passagemDe),
    }),
  );

  const sortear = sorteio(42);
  const campo = new Campo(rotulos, nomes.length);
  for (let volta = 1; volta <= voltas; volta++) {
    const perda = embaralhar(preparadas, sortear).reduce((soma, uma, i) => {
      if (volta > voltas / 2 && i % Math.ceil(licoes.length / SOMAS_POR_VOLTA) === 0) campo.somar();
      return soma + campo.aprender(comPoucos(uma, sortear));
    }, 0);
    aoAndar(`${volta}/${voltas}: ${(perda / licoes.length).toFixed(3)}`);
  }
  return campo.escrever(de, nomes);
}

function tracosQueVoltam(licoes: readonly Licao[]): string[] {
  const vezes = new Map<string, number>();
  for (const { tracos } of licoes)
    for (const daPalavra of tracos)
      for (const traco of daPalavra) vezes.set(traco, (vezes.get(traco) ?? 0) + 1);
  return [...vezes].filter(([, quantas]) => quantas >= VOLTAM).map(([nome]) => nome);
}

const comPoucos = (uma: Preparada, sortear: () => number): Preparada => ({
  ...uma,
  tracos: uma.tracos.map((daPalavra) => daPalavra.filter(() => sortear() > CALADOS)),
});

class Campo {
  readonly #rotulos: readonly string[];
  /** How many labels there are. */
  readonly #L: number;
  readonly #tracos: Pesos;
  readonly #passagens: Pesos;
  /** The exponentials of the passages; none where one label cannot follow another. */
  readonly #exp: Float64Array;
  readonly #pode: readonly boolean[];
  readonly #podeComecar: readonly number[];
  #vistas = 0;

  constructor(rotulos: readonly string[], tracos: number) {
    this.#rotulos = rotulos;
    this.#L = rotulos.length;
    this.#tracos = new Pesos(tracos * this.#L);
    this.#passagens = new Pesos(PASSAGENS * this.#L * this.#L);
    this.#exp = new Float64Array(PASSAGENS * this.#L * this.#L);
    this.#pode = Array.from({ length: PASSAGENS }, () =>
      rotulos.flatMap((antes) => rotulos.map((depois) => podeSeguir(antes, depois))),
    ).flat();
    this.#podeComecar = rotulos.map((um) => Number(podeSeguir(null, um)));
  }

  /** One step towards the marked labels; gives how unlikely they were before it. */
  aprender({ tracos, certos, passagens }: Preparada): number {
    const L = this.#L;
    const n = tracos.length;
    // The passages move slowly: their exponentials need not be fresh for each message.
    if (this.#vistas++ % 8 === 0) this.#renovarPassagens();
    const { pontos, exp, maiores } = this.#pontuar(tracos);
    const { frente, tras, somas } = this.#correr(exp, passagens);

    let perda = 0;
    for (let i = 0; i < n; i++) {
      const certo = certos[i] ?? 0;
      const passagem = i === 0 ? 0 : this.#passagem(passagens[i], certos[i - 1], certo);
      perda += (maiores[i] ?? 0) + Math.log(somas[i] ?? 1) - (pontos[i * L + certo] ?? 0);
      if (i > 0) perda -= this.#passagens.valores[passagem] ?? 0;
    }
    const sobras = new Float64Array(L);
    // Each weight gives way by what the model expects of it, less what was marked.
    for (let i = 0; i < n; i++) {
      const errados: number[] = [];
      for (let y = 0; y < L; y++) {
        sobras[y] = (frente[i * L + y] ?? 0) * (tras[i * L + y] ?? 0) - Number(certos[i] === y);
        if (Math.abs(sobras[y] ?? 0) >= POUCO) errados.push(y);
      }
      for (const traco of tracos[i] ?? [])
        for (const y of errados) {
          const peso = traco * L + y;
          this.#tracos.mudar(peso, (sobras[y] ?? 0) + ENCOLHE * (this.#tracos.valores[peso] ?? 0));
        }
      for (let x = 0; i > 0 && x < L; x++) {
        const antes = frente[(i - 1) * L + x] ?? 0;
        if (antes < POUCO && certos[i - 1] !== x) continue;
        for (let y = 0; y < L; y++) {
          const peso = this.#passagem(passagens[i], x, y);
          const depois = ((exp[i * L + y] ?? 0) * (tras[i * L + y] ?? 0)) / (somas[i] ?? 1);
          const sobra =
            antes * (this.#exp[peso] ?? 0) * depois - Number(certos[i - 1] === x && certos[i] === y);
          if (Math.abs(sobra) > 1e-5) this.#passagens.mudar(peso, sobra);
        }
      }
    }
    return perda;
  }

  #passagem(tipo = 0, x = 0, y = 0): number {
    return (tipo * this.#L + x) * this.#L + y;
  }

  #renovarPassagens(): void {
    for (let i = 0; i < this.#exp.length; i++)
      this.#exp[i] = this.#pode[i] ? Math.exp(this.#passagens.valores[i] ?? 0) : 0;
  }

  #pontuar(tracos: readonly Int32Array[]) {
    const L = this.#L;
    const pontos = new Float64Array(tracos.length * L);
    const exp = new Float64Array(tracos.length * L);
    const maiores = tracos.map((daPalavra, i) => {
      for (const traco of daPalavra)
        for (let y = 0; y < L; y++)
          pontos[i * L + y] = (pontos[i * L + y] ?? 0) + (this.#tracos.valores[traco * L + y] ?? 0);
      const maior = Math.max(...pontos.subarray(i * L, (i + 1) * L));
      for (let y = 0; y < L; y++) exp[i * L + y] = Math.exp((pontos[i * L + y] ?? 0) - maior);
      return maior;
    });
    return { pontos, exp, maiores };
  }

  /** Forward and backward over the message, each place scaled to a sum of one. */
  #correr(exp: Float64Array, passagens: Int32Array) {
    const L = this.#L;
    const n = passagens.length;
    const frente = new Float64Array(n * L);
    const tras = new Float64Array(n * L).fill(1);
    const somas = new Float64Array(n);
    for (let i = 0; i < n; i++) {
      const aqui = frente.subarray(i * L, (i + 1) * L);
      if (i === 0) aqui.set(this.#podeComecar);
      for (let x = 0; i > 0 && x < L; x++) {
        const antes = frente[(i - 1) * L + x] ?? 0;
        if (antes < NADA) continue;
        const daqui = this.#passagem(passagens[i], x);
        for (let y = 0; y < L; y++) aqui[y] = (aqui[y] ?? 0) + antes * (this.#exp[daqui + y] ?? 0);
      }
      let soma = 0;
      for (let y = 0; y < L; y++) soma += aqui[y] = (aqui[y] ?? 0) * (exp[i * L + y] ?? 0);
      for (let y = 0; y < L; y++) aqui[y] = (aqui[y] ?? 0) / soma;
      somas[i] = soma;
    }
    const adiante = new Float64Array(L);
    for (let i = n - 2; i >= 0; i--) {
      for (let y = 0; y < L; y++)
        adiante[y] = ((exp[(i + 1) * L + y] ?? 0) * (tras[(i + 1) * L + y] ?? 0)) / (somas[i + 1] ?? 1);
      for (let x = 0; x < L; x++) {
        let soma = 0;
        const daqui = this.#passagem(passagens[i + 1], x);
        const chega = (frente[i * L + x] ?? 0) > NADA;
        for (let y = 0; chega && y < L; y++) soma += (this.#exp[daqui + y] ?? 0) * (adiante[y] ?? 0);
        tras[i * L + x] = soma;
      }
    }
    return { frente, tras, somas };
  }

  somar(): void {
    this.#tracos.somar();
    this.#passagens.somar();
  }

  escrever(de: string, nomes: readonly string[]): ModeloEscrito {
    const L = this.#L;
    const passagens = this.#passagens.medios();
    const tracos = this.#tracos.medios();
    return escreverModelo(
      de,
      this.#rotulos,
      Array.from({ length: PASSAGENS }, (_, tipo) => passagens.subarray(tipo * L * L, (tipo + 1) * L * L)),
      new Map(
        nomes.map((nome, i) => [nome, tracos.subarray(i * L, (i + 1) * L).map((peso) => peso * JUNTOS)]),
      ),
    );
  }
}
