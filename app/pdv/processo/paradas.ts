import type { Resposta } from '../../base/resposta.ts';
import { PORTA_PDV } from '../ligacao.ts';
import type { Bilhetes } from './bilhete.ts';
import type { Filho } from './filho.ts';
import { seApresentaComoCaixa } from './perguntas.ts';
import { derrubarAArvore, ehOCaixa, nomeDoPrograma, quemEstaNaPorta } from './windows.ts';

interface Opcoes {
  buscar: typeof fetch;
  filho: Filho;
  bilhete: Bilhetes;
  plataforma: string;
  log(linha: string): void;
}

/** Stops of a point of sale that is no child of this run. Each asks Windows first what the process is. */
export function criarParadas({ buscar, filho, bilhete, plataforma, log }: Opcoes) {
  async function derrubar(processo: number): Promise<boolean> {
    const caiu = await derrubarAArvore(processo);
    if (caiu) bilhete.rasgar();
    return caiu;
  }

  return {
    async varrerOrfao(): Promise<boolean> {
      if (plataforma !== 'win32' || filho.vivo()) return false;
      const { processo, servidor } = bilhete.ler();
      for (const nosso of [processo, servidor]) {
        if (!nosso) continue;
        const dele = await ehOCaixa(nosso);
        // The note is the only proof that the process is ours: without an answer it stays.
        if (dele === null) return false;
        if (!dele) continue;
        log(`🧾 Sobrou um NuvraPDV nosso da sessão passada (PID ${nosso}) — derrubando para poder atualizar`);
        return derrubar(nosso);
      }
      if (processo) bilhete.rasgar();
      return false;
    },

    /** The name of another program that serves in the till's place; null also when Windows cannot tell who does. */
    async intrusoNaPorta(): Promise<string | null> {
      if (plataforma !== 'win32' || (await seApresentaComoCaixa(buscar))) return null;
      const dono = await quemEstaNaPorta(PORTA_PDV);
      return dono && (await ehOCaixa(dono)) === false ? nomeDoPrograma(dono) : null;
    },

    async derrubarQuemEstaNaPorta(): Promise<Resposta> {
      if (plataforma !== 'win32') return { ok: false, erro: 'só sei fazer isso no Windows' };
      const dono = await quemEstaNaPorta(PORTA_PDV);
      if (!dono) return { ok: false, erro: 'não descobri qual programa está usando a porta 5000' };
      const dele = await ehOCaixa(dono);
      if (dele === null) {
        return { ok: false, erro: 'não consegui conferir quem é o programa da porta 5000' };
      }
      if (!dele) {
        return {
          ok: false,
          erro: `quem está na porta 5000 não é o NuvraPDV (processo ${dono}) — não vou derrubar um programa que não é nosso`,
        };
      }
      log(`🧾 Por ordem do lojista: derrubando o NuvraPDV da porta 5000 (PID ${dono})`);
      if (await derrubar(dono)) return { ok: true };
      return { ok: false, erro: 'não deu para derrubar o caixa que está de pé' };
    },
  };
}
