/*
 * Wires the voice to Electron: a file store brings what the lists name, a hidden window runs the
 * page that speaks, and a bridge carries requests to that page and its replies and pieces back.
 * The three refer to one another in a circle, so their callbacks name `boca`, `janela` and `ponte`
 * inside arrow functions, which look them up when called and not while they are being built.
 */
import { join } from 'node:path';
import { app } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { pelaRedeDoWindows } from '../base/rede.electron.ts';
import { type ContratoDaBoca, PONTE } from '../paginas/boca/contrato.ts';
import { criarBoca, type SynthesisHost, temMemoriaParaFalar } from './boca.ts';
import { abrirArquivos } from './descarga.ts';
import { criarJanelaOculta } from './janelaOculta.electron.ts';
import { lerListas, temDigito } from './listas.ts';

/** The program's own voice. It costs nothing until somebody wants to hear it. */
export function abrirBoca({ dirDados, registro }: Pick<Casa, 'dirDados' | 'registro'>): SynthesisHost {
  const listas = lerListas(app.getAppPath());
  const arquivos = abrirArquivos(join(dirDados, 'boca'), {
    armazem: registro.enderecos.armazem,
    buscar: pelaRedeDoWindows,
  });
  const janela = criarJanelaOculta({ nome: 'boca', pagina: 'fala', arquivos, aoMorrer: () => boca.fechar() });
  const ponte = atenderPonte<ContratoDaBoca>(
    PONTE,
    janela.dono,
    {},
    {
      pronta: janela.pronta,
      responder: (resposta) => boca.receber(resposta),
      pedaco: (pedaco) => boca.receberPedaco(pedaco),
    },
  );
  // Too little memory is reported first; after that, a single entry of the base list that fails
  // `temDigito` is enough for 'nao-publicada'.
  const boca = criarBoca({
    semVoz: temMemoriaParaFalar() ? (listas.boca.every(temDigito) ? null : 'nao-publicada') : 'sem-memoria',
    partes: listas.boca.map(({ nome }) => nome).filter((nome) => /^principal\.parte\d+$/.test(nome)),
    // A voice whose file is not in `listas.vozes` adds nothing here, and only the base files would
    // be fetched.
    buscar: ({ arquivo }) =>
      arquivos.buscar([...listas.boca, ...listas.vozes.filter(({ nome }) => nome === arquivo)]),
    aoFalhar: (motivo) => console.error(`a voz não ficou pronta: ${motivo}`),
    abrirJanela: () => janela.abrir((pedido) => ponte.emitir('pedido', pedido)),
    mandarCalar: (id) => ponte.emitir('calar', id),
  });
  return boca;
}
