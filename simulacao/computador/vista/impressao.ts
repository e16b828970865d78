import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { enfileirar, lerImpressoras } from '../../impressora/impressoras.ts';
import type { Maquina } from '../maquina.ts';
import type { ComoImprimir } from '../protocolo.ts';
import { type Folha, folhaDe } from './folha.ts';
import type { VistaViva } from './vista.ts';

/** Prints a page because its program wants it. */
export async function imprimir(
  maquina: Maquina,
  vista: VistaViva,
  como: ComoImprimir,
): Promise<{ ok: boolean; motivo: string }> {
  const impressora = lerImpressoras(maquina.pasta).find(({ nome, padrao }) =>
    como.deviceName ? nome === como.deviceName : padrao,
  );
  if (!impressora) return { ok: false, motivo: 'Invalid deviceName provided' };
  await vista.anunciar('beforeprint');
  await desenhar(maquina, vista, impressora.nome, como);
  await vista.anunciar('afterprint');
  return { ok: true, motivo: '' };
}

/** Prints a page as it stands: a copy of it is drawn at the width of the sheet, so the page itself never moves. */
export async function desenhar(
  { pasta, navegador }: Maquina,
  vista: VistaViva,
  impressora: string,
  como: ComoImprimir,
): Promise<void> {
  const { largura, papel, margens } = folhaDe(impressora, como);
  const rascunhos = mkdtempSync(join(tmpdir(), 'impressao-'));
  const particao = await navegador.particao('');
  const { pagina, sessao } = await particao.abrir();
  try {
    const copia = join(rascunhos, 'pagina.mhtml');
    const { titulo, mhtml, vivos } = await vista.copiar();
    writeFileSync(copia, mhtml);
    await sessao.send('Emulation.setScrollbarsHidden', { hidden: true });
    await pagina.setViewportSize({ width: largura, height: 1 });
    await pagina.goto(`file://${copia}`);
    // A new document forgets it, since there is a second line to the page.
    await pagina.emulateMedia({ media: 'print' });
    await pagina.evaluate((vivos) => {
      document.querySelectorAll('canvas, input, textarea, select').forEach((coisa, i) => {
        const vivo = vivos[i] ?? '';
        if (!(coisa instanceof HTMLCanvasElement)) (coisa as HTMLInputElement).value = vivo;
        else coisa.replaceWith(Object.assign(coisa.ownerDocument.createElement('img'), { src: vivo }));
      });
      return Promise.all(Array.from(document.images, (imagem) => imagem.decode().catch(() => {})));
    }, vivos);
    const altura = await pagina.evaluate(porNaFolha, { ...margens, comFundo: como.printBackground ?? false });
    await pagina.setViewportSize({ width: largura, height: altura });
    const cabe = { x: 0, y: 0, width: Math.min(largura, papel), height: altura };
    const folha = await pagina.screenshot({ clip: cabe });
    for (let i = 0; i < (como.copies ?? 1); i++) {
      enfileirar(pasta, { impressora, documento: titulo, tipo: 'pagina' }, folha);
    }
  } finally {
    await particao.fechar(pagina);
    rmSync(rascunhos, { recursive: true, force: true });
  }
}

/** Leaves the margins free, saves ink where the page does not insist on it, and answers the height of it all. */
function porNaFolha({
  comFundo,
  cima,
  direita,
  baixo,
  esquerda,
}: Folha['margens'] & { comFundo: boolean }): number {
  for (const coisa of document.querySelectorAll<HTMLElement>('*')) {
    if (comFundo || getComputedStyle(coisa).printColorAdjust === 'exact') continue;
    coisa.style.setProperty('background', 'none', 'important');
  }
  document.documentElement.style.padding = `${cima}px ${direita}px ${baixo}px ${esquerda}px`;
  return document.documentElement.scrollHeight;
}
