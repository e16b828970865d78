/** Runs in a program's process before the program itself, and shows its connections the way. */
import { registerHooks } from 'node:module';
import { desviar } from './desvio.ts';
import type { Terceiro } from './rede.ts';

const terceiros: Terceiro[] = JSON.parse(process.env.SIMULACAO_REDE ?? '[]');
for (const terceiro of terceiros) desviar(terceiro);

const chaves = terceiros.flatMap((terceiro) => terceiro.chaves ?? []);
registerHooks({
  load(endereco, contexto, seguinte) {
    const carga = seguinte(endereco, contexto);
    const troca = chaves.find(({ modulo }) => endereco.endsWith(modulo));
    if (!troca) return carga;
    const codigo = Buffer.from(carga.source as Uint8Array).toString();
    if (!codigo.includes(troca.deles))
      throw new Error(`${troca.modulo} no longer holds the key it is known by`);
    return { ...carga, source: codigo.replace(troca.deles, troca.nossa) };
  },
});

// What the program starts in turn, Windows' commands above all, needs none of this and would only start later.
delete process.env.NODE_OPTIONS;
delete process.env.SIMULACAO_REDE;
