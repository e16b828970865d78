/*
 * Measures what pairing with WhatsApp and receiving its history cost the program, against a
 * simulated WhatsApp. The parent fills the simulation and starts this same file as a child, so
 * that the simulation's own work and memory don't count. The child sends each pairing code as a
 * string, which the parent lets the simulated shop read, and at last its `Resultado` as an object.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as pausa } from 'node:timers/promises';
import { abrirConfiguracao } from '../../app/base/configuracao.ts';
import { abrirGuardaDasConversas } from '../../app/whatsapp/conexao/guardaDasConversas.ts';
import { ConexaoWhatsapp, caminhoPadraoDaSessao } from '../../app/whatsapp/conexao.ts';
import { type Medida, vigiarParadas } from './medida.ts';

const CONVERSAS = 200;
/**
 * Both processes count on these two: the parent writes 200 × 50 messages, and the child waits
 * until 10,000 have come.
 */
const MENSAGENS = 50;

interface Resultado {
  /** The longest stretches of work in which nothing else of the program could run, in ms. */
  aoConectar: number;
  noHistorico: number;
  total: number;
  /** What the connection holds at rest, in MB. */
  memoria: number;
}

/** A shop with 200 conversations of 50 messages pairs this computer: what the rest of the program feels of it. */
export async function medir(): Promise<Medida[]> {
  // Imported only here, because the child loads this file too and would otherwise carry the
  // simulation in its memory.
  const { abrirWhatsapp } = await import('../../simulacao/whatsapp/whatsapp.ts');
  const { ambienteDaRede } = await import('../../simulacao/rede/rede.ts');
  const pasta = mkdtempSync(join(tmpdir(), 'medir-'));
  const whatsapp = await abrirWhatsapp();
  for (let i = 0; i < CONVERSAS; i++) {
    const cliente = whatsapp.cliente(`Cliente ${i}`);
    for (let j = 0; j < MENSAGENS; j++)
      await cliente.escrever(`Bom dia! Queria uma marmita ${j}, sem cebola.`);
  }
  // `megabytes` needs `--expose-gc` to clear up before it reads, and the `ipc` channel carries
  // codes and result. Errors of the child show up through the inherited stderr.
  const programa = spawn(process.execPath, ['--expose-gc', import.meta.filename, pasta], {
    env: { ...process.env, ...ambienteDaRede(whatsapp.terceiro) },
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  });
  try {
    const { aoConectar, noHistorico, total, memoria } = await resultadoDe(programa, (codigo) =>
      whatsapp.loja.lerCodigo(codigo),
    );
    return [
      { nome: 'WhatsApp: parear e receber 200 conversas de 50 mensagens', valor: total, unidade: 'ms' },
      { nome: 'WhatsApp: maior trecho sem pausa ao carregar e parear', valor: aoConectar, unidade: 'ms' },
      { nome: 'WhatsApp: o mesmo ao receber o histórico', valor: noHistorico, unidade: 'ms', alvo: 50 },
      { nome: 'WhatsApp: memória que a conexão acrescenta em repouso', valor: memoria, unidade: 'MB' },
    ];
  } finally {
    programa.kill();
    await whatsapp.fechar();
    rmSync(pasta, { recursive: true, force: true });
  }
}

/**
 * A child that ends early fails the measure instead of leaving it waiting. Once the result is
 * there, the later exit changes nothing, as a promise settles only once.
 */
function resultadoDe(programa: ChildProcess, lerCodigo: (codigo: string) => void): Promise<Resultado> {
  return new Promise((pronto, falhou) => {
    programa.on('exit', (codigo) => falhou(new Error(`the program ended with ${codigo}`)));
    programa.on('message', (recado: string | Resultado) => {
      if (typeof recado === 'string') lerCodigo(recado);
      else pronto(recado);
    });
  });
}

const megabytes = () => {
  // Garbage not yet collected would count as held. Without the flag there is no `gc`, and this
  // does nothing.
  globalThis.gc?.();
  return process.memoryUsage.rss() / 1024 / 1024;
};

async function parear(pasta: string): Promise<Resultado> {
  // Read before the store and the connection exist, but after the imports, so that the difference
  // leaves out the loaded modules.
  const antes = megabytes();
  const guarda = abrirGuardaDasConversas(pasta, abrirConfiguracao(pasta));
  const { promise: completo, resolve } = Promise.withResolvers<void>();
  const maiorParada = vigiarParadas();
  let aoConectar = 0;
  let chegaram = 0;
  const conexao = new ConexaoWhatsapp({
    ...guarda.guardadas,
    pastaDaSessao: caminhoPadraoDaSessao(pasta),
    // Uses `conexao`, which has no value until the constructor returns: an event sent from within
    // it would throw.
    aoMudar(evento) {
      guarda.gravarEmBreve(conexao);
      if (evento.tipo === 'estado' && evento.qr) process.send?.(conexao.textoDoQr);
      // Read at this moment to keep the pairing apart from the history, whose longest stretch is
      // read at the end.
      if (evento.tipo === 'estado' && evento.estado === 'ligado') aoConectar = maiorParada();
      if (evento.tipo === 'historico') chegaram += evento.mensagens;
      // The history may come in several parts, so their counts are added up. A further event at
      // the same total resolves again, without effect.
      if (chegaram === CONVERSAS * MENSAGENS) resolve();
    },
  });
  const inicio = performance.now();
  await conexao.conectar();
  await completo;
  const total = performance.now() - inicio;
  const noHistorico = maiorParada();
  // Until the conversations have been written, and what that took is free again.
  await pausa(12_000);
  return { aoConectar, noHistorico, total, memoria: megabytes() - antes };
}

if (import.meta.main) {
  // When the parent goes, the channel closes, and the child doesn't stay behind with its
  // connection open.
  process.on('disconnect', () => process.exit());
  process.send?.(await parear(process.argv[2] ?? ''));
}
