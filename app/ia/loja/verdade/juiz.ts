import { aprendido } from '../../../lingua/aprendido.ts';
import { emChance } from '../../../lingua/arvores.ts';
import { abrirPesos, type PesosEscritos } from '../../../lingua/pesos.ts';
import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import type { Pedaco } from './medidas.ts';
import type { Entrada } from './rede/entrada.ts';
import { type Palavra, tracosDaPalavra } from './rede/palavras.ts';
import { LUGARES, type Passagem, passagensDaLoja } from './rede/passagens.ts';
import { abrirRede, type PassagemEmNumeros, type Tracos } from './rede/rede.ts';
import { relacoesEntre } from './rede/relacoes.ts';

/** What was learnt from the marked answers, as it is kept in a file. */
export interface JuizEscrito {
  /** Tells which examples it was learnt from. */
  de: string;
  /** What a word may be known by, in the order of the rows that tell what it means. */
  tracos: readonly string[];
  medidas: readonly Medida[];
  /** They have learnt the same beside each other and err in different answers: what they say is taken together. */
  redes: readonly Readonly<Record<string, PesosEscritos>>[];
}

/** A measure of a piece, with its mean and how far it strays from it. */
export type Medida = readonly [nome: string, media: number, desvio: number];

/** Nothing that is measured counts more than so many times its usual way from the mean. */
const MAIS_LONGE = 4;

export const normalizar = (medidas: Pedaco['medidas'], todas: readonly Medida[]): number[] =>
  todas.map(([nome, media, desvio]) =>
    Math.max(-MAIS_LONGE, Math.min(MAIS_LONGE, ((medidas[nome] ?? 0) - media) / desvio)),
  );

/** Tells how likely each piece of an answer is untrue, from 0 to 1. */
export function abrirJuiz({ tracos, medidas, redes }: Omit<JuizEscrito, 'de'>) {
  const linhas = new Map(tracos.map((traco, i) => [traco, i]));
  const pesar = redes.map((rede) =>
    abrirRede(Object.fromEntries(Object.entries(rede).map(([nome, pesos]) => [nome, abrirPesos(pesos)]))),
  );
  const tracosDe = (palavra: Palavra): Tracos =>
    tracosDaPalavra(palavra).flatMap(([nome, parte]) => {
      const linha = linhas.get(nome);
      return linha === undefined ? [] : [[linha, parte] as const];
    });
  const conhecidas = new WeakMap<Passagem, PassagemEmNumeros>();
  const emNumeros = (passagem: Passagem): PassagemEmNumeros => {
    const numeros =
      conhecidas.get(passagem) ??
      passagem.map(({ palavra, onde, frase }) => ({
        tracos: tracosDe(palavra),
        onde: LUGARES.indexOf(onde),
        frase,
      }));
    conhecidas.set(passagem, numeros);
    return numeros;
  };
  return (entrada: Entrada, dados: AiConversationInput): number[] => {
    const todas = passagensDaLoja(dados);
    const olhadas = entrada.passagens.flatMap((qual) => [todas[qual] ?? []]);
    const lote = {
      daConversa: entrada.ditas.map(({ palavra, onde }, i) => ({
        tracos: tracosDe(palavra),
        onde: LUGARES.indexOf(onde),
        como: entrada.como[i] ?? 0,
        calculo: entrada.calculos[i] ?? 0,
        forca: entrada.forcas[i] ?? 0,
        pedaco: entrada.pedacos[i] ?? -1,
      })),
      daLoja: olhadas.map(emNumeros),
      relacoes: relacoesEntre(entrada.ditas, olhadas.flat(), entrada.parcelas),
      medidas: entrada.medidas.map((suas) => normalizar(suas, medidas)),
    };
    const ditos = pesar.map((uma) => uma(lote));
    return entrada.medidas.map((_, i) =>
      emChance(ditos.reduce((soma, pontos) => soma + (pontos[i] ?? 0), 0) / ditos.length),
    );
  };
}

let juiz: ReturnType<typeof abrirJuiz> | undefined;

/** Opened at the first answer: no start waits for it. */
export function duvidasDe(...dados: Parameters<ReturnType<typeof abrirJuiz>>): number[] {
  juiz ??= abrirJuiz(aprendido<JuizEscrito>('verdades'));
  return juiz(...dados);
}
