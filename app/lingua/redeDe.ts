import { aprendido } from './aprendido.ts';
import { abrirRede, type Rede, type RedeEscrita } from './marcador/rede.ts';

let abrir: ReturnType<typeof abrirRede> | undefined;

/** What it knows of language is in memory once for all subjects. */
export const redeDe =
  (assunto: 'balcao' | 'conversas' | 'respostas') =>
  (rotulos: readonly string[]): Rede => {
    abrir ??= abrirRede(aprendido<RedeEscrita>('leitor'));
    return abrir(assunto, rotulos);
  };
