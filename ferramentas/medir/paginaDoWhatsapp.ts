/*
 * Times two acts in the WhatsApp tab, opening a conversation and receiving a message, each beside
 * a bare swap of ready-made elements. `medir` opens the browser and works out the medians, while
 * `cronometrar` is sent into the page by `evaluate`, so it may use nothing of this module except
 * its argument. Both halves of a pair are taken in the same round, and the page is put back before
 * the next one.
 */
import { ligarPagina } from '../../app/paginas/whatsapp/deProva/abrir.ts';
import { type Medida, mediana } from './medida.ts';

const UM_QUADRO = 1000 / 60;
/**
 * With 40 timings `mediana` takes index 20 of the sorted list, the upper of the two in the middle.
 */
const VEZES = 40;

/**
 * The WhatsApp tab with 200 conversations of 50 messages. Each act is timed until it is on the screen, beside the
 * same finished elements put there without any program: what is over is the page's own share.
 */
export async function medir(): Promise<Medida[]> {
  const navegador = await ligarPagina();
  try {
    const pagina = await navegador.abrir();
    await pagina.waitForSelector('.linha >> nth=100');
    const tempos = await pagina.evaluate(cronometrar, VEZES);
    // A difference of two medians: 22 ms with the program and 15 ms without give 7. Noise can
    // bring it below zero.
    const demais = ({ pela, sem }: Par) => mediana(pela) - mediana(sem);
    return [
      { nome: 'Aba do WhatsApp: abrir uma conversa', valor: mediana(tempos.abrir.pela), unidade: 'ms' },
      { nome: 'O mesmo, além do navegador', valor: demais(tempos.abrir), unidade: 'ms', alvo: UM_QUADRO },
      {
        nome: 'Aba do WhatsApp: da mensagem que chega ao balão',
        valor: mediana(tempos.chegar.pela),
        unidade: 'ms',
      },
      { nome: 'O mesmo, além do navegador', valor: demais(tempos.chegar), unidade: 'ms', alvo: UM_QUADRO },
    ];
  } finally {
    await navegador.fechar();
  }
}

interface Par {
  pela: number[];
  sem: number[];
}

/** Runs in the page. */
async function cronometrar(vezes: number): Promise<{ abrir: Par; chegar: Par }> {
  /** Resolves right after the next frame has been drawn. */
  const quadro = () =>
    new Promise((pronto) => {
      // A frame callback runs before the drawing. The message posted from it arrives as a task of
      // its own, after that frame's work.
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = pronto;
      requestAnimationFrame(() => port2.postMessage(null));
    });
  const ateATela = async (fazer: () => void) => {
    // Lets work left over from the act before run out, and the frame after it makes each timing
    // start at the same point between two frames.
    await new Promise((pronto) => setTimeout(pronto, 60));
    await quadro();
    const inicio = performance.now();
    fazer();
    await quadro();
    return performance.now() - inicio;
  };
  const achar = (seletor: string) => document.querySelector(seletor) as HTMLElement;
  const noFim = (rolo: Element) => {
    rolo.scrollTop = rolo.scrollHeight;
  };
  const abrir: Par = { pela: [], sem: [] };
  const chegar: Par = { pela: [], sem: [] };

  for (let vez = 0; vez < vezes; vez++) {
    const linha = document.querySelectorAll<HTMLElement>('.linha')[vez + 2];
    abrir.pela.push(await ateATela(() => linha?.click()));
    const conversa = achar('.conversa');
    // Cloned only after the click was timed, so the copy holds the conversation already drawn.
    const copia = conversa.cloneNode(true) as HTMLElement;
    const trocar = () => {
      conversa.replaceWith(copia);
      noFim(copia.querySelector('.rolo') ?? copia);
    };
    abrir.sem.push(await ateATela(trocar));
    // The original goes back in, because a clone carries no event listeners.
    copia.replaceWith(conversa);

    // The last call to `marcarLida` tells which conversation has just been opened, so the message
    // goes to the one on the screen.
    const telefone = bastidores.chamadas.findLast(([nome]) => nome === 'marcarLida')?.[1];
    const mensagem = { texto: `Chegou a mensagem ${vez}` };
    chegar.pela.push(await ateATela(() => bastidores.chega(String(telefone), mensagem)));
    const mensagens = achar('.mensagens');
    const balao = mensagens.lastElementChild?.cloneNode(true) ?? '';
    const juntar = () => {
      mensagens.append(balao);
      noFim(achar('.rolo'));
    };
    chegar.sem.push(await ateATela(juntar));
    // Takes the copied bubble out again.
    mensagens.lastElementChild?.remove();
  }
  return { abrir, chegar };
}
