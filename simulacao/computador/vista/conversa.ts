/*
 * Passes the events and requests of one page to its program, or to `mesa`, where the person sees
 * and answers them. Messages of the page enter through `recado` and are sorted out by `atender`,
 * which replies through `responder` under the number that the page gave. The program's line is
 * looked up anew at each use, because the program may end while its page still speaks. Listeners
 * that call `fioDe` directly then do nothing or fall back to a fixed answer; those that call `fio`
 * fail.
 */
import { rmSync } from 'node:fs';
import { codificar } from '../../casca/clone.ts';
import type { RecadoDaPagina } from '../../casca/pagina/recados.ts';
import { lerImpressoras } from '../../impressora/impressoras.ts';
import type { Fio } from '../fio.ts';
import { fioDe, type Maquina, novoId, tocar } from '../maquina.ts';
import { microfoneDe } from '../pastas.ts';
import type { NoPrograma } from '../protocolo.ts';
import { desenhar } from './impressao.ts';
import type { OuvintesDaVista, Responder } from './vista.ts';

/** The browser reads the whole sentence when a page opens the microphone; the shortest takes as long to be heard. */
const ATE_ESTAR_DITO_MS = 4000;

/** Carries what happens in a page, and what the page asks, to its program and to the person at the computer. */
export function ouvirVista(maquina: Maquina, programa: number, vista: number): OuvintesDaVista {
  const { mesa } = maquina;
  /** The notifications of the document, by the numbers that it gave them. */
  const notificacoes = new Map<number, number>();
  const fio = (): Fio<NoPrograma> => {
    const vivo = fioDe(maquina, programa);
    if (!vivo) throw new Error('the program has ended');
    return vivo;
  };

  const ouvintes: OuvintesDaVista = {
    aconteceu(acontecimento) {
      // The document that was heard is gone, and its sound with it.
      if (acontecimento.tipo === 'navegou') mesa.ouvir(vista, false);
      fioDe(maquina, programa)?.avisar('aconteceu', vista, acontecimento);
    },
    janelaNova: (url, nome) => fioDe(maquina, programa)?.avisar('janelaNova', vista, url, nome),
    // True means prevented, so a failed request or an ended program keeps the page where it is.
    async vaiNavegar(...para) {
      const resposta = fioDe(maquina, programa)?.pedir('vaiNavegar', vista, ...para);
      return (await resposta?.catch(() => true)) ?? true;
    },
    // The reverse of `vaiNavegar`: here false refuses, so without an answer the request is not let
    // through.
    async podePedir(url) {
      const resposta = fioDe(maquina, programa)?.pedir('podePedir', vista, url);
      return (await resposta?.catch(() => false)) ?? false;
    },
    async sairParaOSistema(url, isMainFrame) {
      const requestingUrl = maquina.vistas.get(vista)?.viva.pagina?.url() ?? '';
      const pedido = { externalURL: url, requestingUrl, isMainFrame };
      // The address joins the browser's list only after the program's consent; if the program has
      // ended, `fio` throws and nothing is added.
      if (!(await fio().pedir('permitir', vista, 'openExternal', pedido))) return;
      mesa.navegador.push(url);
      mesa.mudou();
    },
    caiu() {
      mesa.ouvir(vista, false);
      fioDe(maquina, programa)?.avisar('aconteceu', vista, { tipo: 'caiu' });
    },
    recado(recado, responder) {
      // A message that cannot be delivered, for instance because the program has ended, is dropped
      // without an unhandled rejection.
      atender(recado, responder).catch(() => {});
    },
    async pergunta(recado) {
      if (recado.tipo !== 'aviso') return null;
      // The program may end while one of its pages is starting.
      const resposta = fioDe(maquina, programa)?.pedir(
        'pergunta',
        vista,
        recado.url,
        recado.canal,
        recado.args,
      );
      return (await resposta?.catch(() => null)) ?? null;
    },
    async dialogo(tipo, mensagem) {
      if (tipo === 'beforeunload') return fio().pedir('deixaSair', vista);
      // The answer is the button's index: "OK" is 0 and gives true, "Cancelar" is 1 and gives
      // false.
      const botoes = tipo === 'alert' ? ['OK'] : ['OK', 'Cancelar'];
      const titulo = mesa.janelaDaVista(vista)?.titulo ?? '';
      const caixa = { id: novoId(), programa, tipo: 'none', titulo, mensagem, detalhe: '', botoes };
      return (await mesa.avisos.perguntar(caixa)) === 0;
    },
  };
  return ouvintes;

  /** The print dialog of Windows, as far as a shopkeeper uses it. */
  async function imprimirOndeAPessoaQuer(): Promise<void> {
    // Names and buttons share their order. With two printers "Cancelar" is button 2, `nomes[2]` is
    // undefined and nothing is printed.
    const nomes = lerImpressoras(maquina.pasta).map(({ nome }) => nome);
    const botao = await mesa.avisos.perguntar({
      id: novoId(),
      programa,
      tipo: 'question',
      titulo: 'Imprimir',
      mensagem: 'Em qual impressora?',
      detalhe: '',
      botoes: [...nomes, 'Cancelar'],
    });
    // Looked up only after the answer, since the view may close while the dialog waits.
    const viva = maquina.vistas.get(vista)?.viva;
    const deviceName = nomes[botao];
    if (viva && deviceName) await desenhar(maquina, viva, deviceName, { usePrinterDefaultPageSize: true });
  }

  /** Whoever listens all the time must not hear the same sentence again. */
  function dizerUmaVez(): void {
    // `force` accepts that the file is already gone, and `unref` keeps the timer from holding the
    // process alive.
    setTimeout(() => rmSync(microfoneDe(maquina.pasta), { force: true }), ATE_ESTAR_DITO_MS).unref();
  }

  async function atender(recado: RecadoDaPagina, responder: Responder): Promise<void> {
    const { url, topo } = recado;
    const deQuem = { requestingUrl: url, isMainFrame: topo };
    // Turns either outcome of the promise into an answer. It expects encoded text, so results that
    // are not yet text pass through `codificar` first.
    const dar = (id: number, valor: Promise<string>) =>
      valor.then(
        (texto) => responder({ tipo: 'resposta', id, ok: true, valor: texto }),
        (erro: Error) => responder({ tipo: 'resposta', id, ok: false, erro: erro.message }),
      );
    switch (recado.tipo) {
      case 'aviso':
        return fio().avisar('aviso', vista, url, recado.canal, recado.args);
      case 'pedido':
        return dar(recado.id, fio().pedir('pedido', vista, url, recado.canal, recado.args));
      case 'permissao':
        // The countdown starts with the request, whatever the program then decides.
        if (recado.detalhes.mediaTypes?.includes('audio')) dizerUmaVez();
        return dar(
          recado.id,
          fio()
            .pedir('permitir', vista, recado.permissao, { ...recado.detalhes, ...deQuem })
            .then(codificar),
        );
      case 'captura':
        return dar(
          recado.id,
          fio()
            .pedir('capturar', vista, { mediaTypes: recado.mediaTypes, ...deQuem })
            .then(codificar),
        );
      case 'janelaNova':
        return ouvintes.janelaNova(recado.destino, recado.nome);
      case 'notificacao': {
        if (!(await fio().pedir('conferir', vista, 'notifications', deQuem)))
          return responder({ tipo: 'notificacao', id: recado.id, acontecimento: 'error' });
        // Own number, program and title come after the spread, so options from the page cannot
        // replace them.
        const notificacao = { ...recado.opcoes, id: novoId(), programa, titulo: recado.titulo };
        // Noted before it is shown, so that `fecharNotificacao` can translate the page's number
        // into the computer's.
        notificacoes.set(recado.id, notificacao.id);
        return mesa.avisos.mostrar(notificacao, (acontecimento) =>
          responder({ tipo: 'notificacao', id: recado.id, acontecimento }),
        );
      }
      case 'fecharNotificacao':
        return mesa.avisos.responder(notificacoes.get(recado.id) ?? 0, 'close');
      case 'titulo':
        return ouvintes.aconteceu({ tipo: 'titulo', titulo: recado.titulo });
      case 'imprimir':
        // The page gets its answer after the drawing, or at once when the person cancels.
        return dar(recado.id, imprimirOndeAPessoaQuer().then(codificar));
      case 'fechar':
        return maquina.vistas.get(vista)?.viva.despedir();
      case 'som':
        return mesa.ouvir(vista, recado.toca);
      case 'copiou':
        return mesa.copiar(recado.texto);
      case 'tecla':
        return fio().avisar('acelerador', mesa.janelaDaVista(vista)?.id ?? 0, vista, recado.tecla);
      case 'toque':
        return tocar(maquina, vista);
    }
  }
}
