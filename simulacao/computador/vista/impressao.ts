import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { enfileirar, lerImpressoras } from '../../impressora/impressoras.ts';
import type { Maquina } from '../maquina.ts';
import type { ComoImprimir } from '../protocolo.ts';
import type { VistaViva } from './vista.ts';

const PONTOS_POR_MM = 96 / 25.4;
const MM_DA_FOLHA = 210;

/** Prints a page as it stands: a copy of it is drawn at the width of the paper, so the page itself never moves. */
export async function imprimir(
  { pasta, navegador }: Maquina,
  vista: VistaViva,
  { deviceName = '', copies = 1 }: ComoImprimir,
): Promise<{ ok: boolean; motivo: string }> {
  const impressora = lerImpressoras(pasta).find(({ nome, padrao }) =>
    deviceName ? nome === deviceName : padrao,
  );
  if (!impressora) return { ok: false, motivo: 'Invalid printer settings' };
  if (impressora.situacao === 'travada') return new Promise(() => {});

  const milimetros = Number(/(\d+) ?mm/i.exec(impressora.nome)?.[1] ?? MM_DA_FOLHA);
  const rascunhos = mkdtempSync(join(tmpdir(), 'impressao-'));
  const { pagina, sessao } = await (await navegador.particao('')).abrir();
  try {
    const copia = join(rascunhos, 'pagina.mhtml');
    const { titulo, mhtml, vivos } = await vista.copiar();
    writeFileSync(copia, mhtml);
    await sessao.send('Emulation.setScrollbarsHidden', { hidden: true });
    await pagina.setViewportSize({ width: Math.round(milimetros * PONTOS_POR_MM), height: 1 });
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
    const folha = await pagina.screenshot({ fullPage: true });
    for (let i = 0; i < copies; i++) {
      enfileirar(pasta, { impressora: impressora.nome, documento: titulo, tipo: 'pagina' }, folha);
    }
    return { ok: true, motivo: '' };
  } finally {
    await pagina.close();
    rmSync(rascunhos, { recursive: true, force: true });
  }
}
