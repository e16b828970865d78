/**
 * `npm start`: the program against the simulated servers of its maker, in its real window where Electron's own
 * binary is installed and on the simulated counter elsewhere.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { abrirBalcao } from '../simulacao/balcao/balcao.ts';
import { ouvirORobo } from '../simulacao/balcao/robo/ouvir.ts';
import { porNoBalcao } from '../simulacao/balcao/telefones.ts';
import { ligarComputador } from '../simulacao/computador/computador.ts';
import { pastaPassageira } from '../simulacao/computador/pastas.ts';
import { ligarFabricante } from '../simulacao/fabricante/fabricante.ts';
import { abrirFala } from '../simulacao/fala/fala.ts';
import { abrirGemini } from '../simulacao/gemini/gemini.ts';
import { abrirMapas } from '../simulacao/mapas/mapas.ts';
import { enderecoLocal } from '../simulacao/rede/portasFixas.ts';
import { ligarTelevisao } from '../simulacao/tv/televisao.ts';
import { abrirWhatsapp } from '../simulacao/whatsapp/whatsapp.ts';
import { deixaEntrar } from '../simulacao/windows/firewall.ts';
import { deixarAjustes } from './ajustes.ts';
import { construir } from './construir.ts';

const CONTA = { email: 'marina@loja.example', senha: 'balcao', nomeDaLoja: 'Lanches da Marina' };

/** Small enough to be read on the counter's page, and the program's first window fits on it. */
const TELA = { id: 1, x: 0, y: 0, largura: 1440, altura: 900, barraDeTarefas: 40, escala: 1 };

// Both are heard for good: some terminals send them twice, and the second must not cut the tidying up short.
const basta = new Promise((parar) => {
  process.on('SIGINT', parar).on('SIGTERM', parar);
});

const pasta = pastaPassageira('nuvrarazidi-');
const pastaDoPrograma = join(pasta, 'programa');
const fabricante = await ligarFabricante();
fabricante.criarConta(CONTA);
console.log(`Conta para entrar no programa: ${CONTA.email}, senha ${CONTA.senha}`);
await construir(pastaDoPrograma, {
  enderecos: fabricante.enderecos,
  urlDaVersao: fabricante.urlDaVersao,
  contasDeTeste: [CONTA.email],
});

const electron = binarioDoElectron();
if (electron) {
  const janela = spawn(electron, [pastaDoPrograma], { stdio: 'inherit' });
  await Promise.race([basta, once(janela, 'exit')]);
  janela.kill();
} else {
  const whatsapp = await abrirWhatsapp({ nome: CONTA.nomeDaLoja });
  const robo = await ouvirORobo(console.log);
  const pastaDoComputador = join(pasta, 'computador');
  const gemini = await abrirGemini();
  const mapas = await abrirMapas();
  const fala = await abrirFala();
  // The program's own voice speaks in tones here. Whoever stands at the counter hears the computer's.
  fala.publicar(pastaDoPrograma, { comVoz: false });
  deixarAjustes(pastaDoComputador, { atendimentoLigado: true, atendimentoGemini: gemini.chave });
  console.log(`Chave da Gemini simulada: ${gemini.chave}`);
  const televisao = await ligarTelevisao({
    nome: 'TV do Balcão',
    vizinho: enderecoLocal(pastaDoComputador),
    deixaEntrar: () => deixaEntrar(pastaDoComputador),
  });
  const balcao = await abrirBalcao({
    ligar: () =>
      ligarComputador({
        pasta: pastaDoComputador,
        telas: [TELA],
        comSom: true,
        terceiros: [fabricante.entrega, whatsapp.terceiro, gemini.terceiro, mapas, fala.terceiro],
        ambiente: robo.ambiente,
      }),
    fabricante,
    telefones: porNoBalcao(whatsapp),
    televisao,
    conta: CONTA,
    pastaDoPrograma,
    porta: Number(process.env.PORTA ?? 8473),
  });
  console.log(`Balcão simulado: ${balcao.endereco}`);
  // Whatever goes wrong behind one page or one customer, the counter stays open.
  process.on('uncaughtException', (erro) => console.error('[balcão]', erro));
  await basta;
  await balcao.fechar();
  await televisao.desligar();
  await whatsapp.fechar();
  await gemini.fechar();
  await mapas.desligar();
  await fala.desligar();
  robo.fechar();
}
await fabricante.desligar();
process.exit();

/** Null without the binary. Asking the package for it would start a download. */
function binarioDoElectron(): string | null {
  const pacote = join(import.meta.dirname, '..', 'node_modules', 'electron');
  if (!existsSync(join(pacote, 'path.txt'))) return null;
  return join(pacote, 'dist', readFileSync(join(pacote, 'path.txt'), 'utf8'));
}
