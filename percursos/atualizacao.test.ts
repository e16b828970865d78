/*
 * Takes an installed program through its updates and checks what is on the screen, on the disk and
 * in the diary afterwards. `instalar` lays out a computer with version 1.0.0 and a maker;
 * `publicar` offers a newer version, and `ligarEAbrir` cuts the power and starts the program again
 * from the same folder. An update is fetched in one run and takes effect at a later opening, so
 * the tests wait for the diary before they restart.
 */
import assert from 'node:assert/strict';
import { existsSync, mkdtempSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { type TestContext, test } from 'node:test';
import { construir, construirSocorro, type Gravado } from '../ferramentas/construir.ts';
import { empacotar } from '../ferramentas/empacotar.ts';
import { ligarComputador } from '../simulacao/computador/computador.ts';
import { esperar, esperarPagina } from '../simulacao/computador/esperar.ts';
import type { Computador } from '../simulacao/computador/tipos.ts';
import { ligarFabricante } from '../simulacao/fabricante/fabricante.ts';
import { exigirInstalador, INSTALADO } from '../simulacao/fabricante/instalador.ts';
import { sair } from './apoio.ts';

const PROGRAMA = join('Programas', 'razidi-vendral', 'resources', 'app');

/** A computer on which the first version was installed, and a maker who publishes the next ones. */
async function instalar(t: TestContext) {
  const pasta = mkdtempSync(join(tmpdir(), 'percurso-'));
  const daLoja = join(pasta, 'computador');
  const programa = join(daLoja, PROGRAMA);
  const fabricante = await ligarFabricante();
  const { enderecos, urlDaVersao } = fabricante;
  // The maker's addresses go into each build, so later versions also ask this simulated maker for
  // updates.
  const gravar = (version: string): Gravado => ({ version, enderecos, urlDaVersao });
  // The computer that is on now. `ligarEAbrir` replaces it, and the clean-up needs the latest one,
  // to switch it off before the folder is deleted.
  let ligado: Computador | undefined;
  t.after(async () => {
    await ligado?.desligarDaTomada();
    await fabricante.desligar();
    rmSync(pasta, { recursive: true, force: true });
  });
  await construir(programa, gravar('1.0.0'));
  // Lies beside the `app` folder. Electron falls back to `default_app.asar` when there is no app
  // to load, which is what the power cut in the first test brings about.
  await construirSocorro(join(dirname(programa), 'default_app.asar'));

  const daAtualizacao = (nome: string) =>
    join(daLoja, 'AppData', 'Roaming', 'razidi-vendral', 'atualizacao', nome);
  return {
    programa,
    daAtualizacao,
    // `preparar` may change the packed files before they are offered; by default it leaves them as
    // they are.
    async publicar(versao: string, preparar = (_: string) => {}): Promise<void> {
      const pacotes = join(pasta, versao);
      await empacotar(gravar(versao), pacotes);
      preparar(pacotes);
      fabricante.publicarVersao(pacotes);
    },
    /** The power comes back, or fails for a moment, and somebody opens the program. */
    async ligarEAbrir() {
      await ligado?.desligarDaTomada();
      // The same folder again, so the installed program, a fetched update and the diary outlast
      // the power cut.
      ligado = await ligarComputador({ pasta: daLoja, terceiros: [fabricante.entrega] });
      return { computador: ligado, aberto: ligado.abrirPrograma(programa) };
    },
    /** The last line of the diary of updates. */
    esperarNoDiario: (linha: string) =>
      esperar(
        () => {
          // The file may not exist yet, which counts as not there and is tried again. The line
          // break at the end is trimmed, or `endsWith` would not match.
          const diario = daAtualizacao('diario.txt');
          return existsSync(diario) && readFileSync(diario, 'utf8').trimEnd().endsWith(linha);
        },
        { que: `"${linha}" in the diary` },
      ),
  };
}

async function esperarVersao(computador: Computador, versao: string) {
  // The page of the version before may still be there for a moment.
  await esperar(
    async () => {
      const barra = await esperarPagina(computador, /paginas\/abas/);
      // The page may close while it is read. That failure becomes false, so the wait looks for the
      // bar again instead of ending the test.
      return barra.textContent('#versao', { timeout: 1000 }).then(
        (texto) => texto === `v${versao}`,
        () => false,
      );
    },
    { que: `version ${versao} on the screen` },
  );
  return esperarPagina(computador, /paginas\/abas/);
}

async function responder(computador: Computador, botao: string): Promise<string> {
  const caixa = await esperar(() => computador.area().caixas[0], { que: 'a message box' });
  // The button is found by its label, which must match exactly: `indexOf` gives -1 for a label
  // that the box does not have.
  await computador.gesto({ tipo: 'caixa', caixa: caixa.id, botao: caixa.botoes.indexOf(botao) });
  return `${caixa.mensagem} ${caixa.detalhe}`;
}

test('the program goes from version to version by itself, through power cuts and a greedy antivirus', async (t) => {
  const { programa, daAtualizacao, publicar, ligarEAbrir, esperarNoDiario } = await instalar(t);
  await publicar('1.1.0');
  const { computador: daPrimeira } = await ligarEAbrir();
  await esperarNoDiario('carga 1.1.0 baixada; entra na próxima abertura');
  // Somebody clicks the icon again: nothing is exchanged under the program that runs.
  await daPrimeira.abrirPrograma(programa).fim;
  assert.ok(existsSync(daAtualizacao('pendente')));
  const { computador } = await ligarEAbrir();
  await esperarVersao(computador, '1.1.0');

  // The power fails between the two renames of an exchange: there is no program folder at all.
  await computador.desligarDaTomada();
  // The exchange to 1.1.0 left a folder under this name, and a folder cannot be renamed onto one
  // that has content, so it goes first.
  rmSync(daAtualizacao('anterior'), { recursive: true });
  // Now 1.1.0 exists only as `anterior`, and the program's own place is empty. The next start has
  // to bring it back from there.
  renameSync(programa, daAtualizacao('anterior'));
  await publicar('1.2.0');
  const socorrido = await ligarEAbrir();
  await esperarVersao(socorrido.computador, '1.1.0');
  await esperarNoDiario('carga 1.2.0 baixada; entra na próxima abertura');

  // Plays the antivirus: the fetched 1.2.0 loses a file, so the next opening must refuse it and
  // stay with 1.1.0.
  rmSync(join(daAtualizacao('pendente'), 'main.js'));
  const { computador: naLoja } = await ligarEAbrir();
  const barra = await esperarVersao(naLoja, '1.1.0');
  await barra.click('text=A versão 1.2.0 não entrou (carga incompleta: main.js)');
  // Putting it off must not lose the offer: the bar shows it again, and the second box installs
  // it.
  assert.match(await responder(naLoja, 'Depois'), /A versão 1\.2\.0 está pronta para instalar/);
  await barra.click('text=Versão 1.2.0 disponível — atualizar agora');
  await responder(naLoja, 'Fechar e instalar agora');
  await esperarVersao(naLoja, '1.2.0');
  // The restart after the exchange leaves one program running, not the old one beside the new.
  assert.equal(naLoja.programas().length, 1);
});

test('another Electron comes by the full installer, once and in silence', async (t) => {
  const { programa, publicar, ligarEAbrir, esperarNoDiario } = await instalar(t);
  // The helper changes the package so that replacing the program's files is not enough and the
  // full installer is fetched.
  await publicar('2.0.0', exigirInstalador);
  const { computador, aberto } = await ligarEAbrir();
  await esperarNoDiario('instalador baixado; roda na próxima abertura');
  await sair(computador, aberto);

  // This opening hands over to the installer and ends with code 0 instead of staying open; the new
  // version is opened separately below.
  const { codigo } = await computador.abrirPrograma(programa).fim;
  assert.equal(codigo, 0);
  await esperar(() => existsSync(join(dirname(programa), '..', INSTALADO)), { que: 'the installer' });
  computador.abrirPrograma(programa);
  await esperarVersao(computador, '2.0.0');
  // Having come up as 2.0.0, the program finds nothing newer, so the installer is not fetched a
  // second time.
  await esperarNoDiario('em dia (publicada 2.0.0)');
});
