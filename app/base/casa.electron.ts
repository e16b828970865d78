import { join } from 'node:path';
import { app, nativeImage } from 'electron';
import { abrirConfiguracao } from './configuracao.ts';
import type { Registro } from './registro.ts';
import { mensagemDe } from './resposta.ts';
import { criarSaida } from './saida.ts';

export type Casa = ReturnType<typeof abrirCasa>;

/** What every subject gets: where things are, and how to live and end with the others. Nothing of a subject. */
export function abrirCasa(registro: Registro) {
  const dirDados = app.getPath('userData');
  return {
    dirDados,
    registro,
    config: abrirConfiguracao(dirDados),
    icone: nativeImage.createFromPath(join(app.getAppPath(), 'icone.png')),
    ...criarSaida(),

    /** A subject that fails to open is absent; orders still ring and print. */
    parte<T>(nome: string, ausente: T, criar: () => T): T {
      try {
        return criar();
      } catch (erro) {
        console.error(`${nome} não abriu: ${mensagemDe(erro)}`);
        return ausente;
      }
    },
  };
}
