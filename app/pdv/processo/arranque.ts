import { motivoDoArranque } from '../../base/arranque.ts';
import { portaResponde } from '../../base/portaLocal.ts';
import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { Resposta } from '../../base/resposta.ts';
import { PORTA_PDV } from '../ligacao.ts';
import type { CanalDePacotes, SeedResult } from './canal.ts';
import type { Exe } from './exe.ts';
import { type CaixaAberto, type Filho, SERVIDOR_NAO_SUBIU } from './filho.ts';
import { esperarAPortaFechar } from './porta.ts';

export interface StartProgress {
  passo: 'encerrando' | 'conferindo' | 'baixando' | 'arrancando' | 'esperando';
  pct: number;
}

export type AoAndar = (andamento: StartProgress) => void;

const SEGUNDOS_ATE_DESISTIR = 120;
const SEGUNDOS_ENTRE_SONDAS = 2;
/** A point of sale that finds another one serving has ended by then, however old the computer. */
const SEGUNDOS_ATE_ANOTAR_O_SERVIDOR = 120;

interface Opcoes {
  exe: Exe;
  filho: Filho;
  canal: CanalDePacotes;
  segundosDoCanal: number;
  pausa(ms: number): Promise<unknown>;
  log(linha: string): void;
}

/** The way from the executable on the disk to a server that answers. It opens the point of sale twice at most. */
export function criarArranque({ exe, filho, canal, segundosDoCanal, pausa, log }: Opcoes) {
  /** Null for no answer, a late one and a failure alike. */
  async function perguntar(pergunta: () => Promise<SeedResult> | undefined): Promise<SeedResult | null> {
    try {
      const resposta = await comLimite(Promise.resolve(pergunta()), segundosDoCanal * 1000);
      return resposta === PRAZO_ESTOURADO ? null : (resposta ?? null);
    } catch {
      return null;
    }
  }

  async function pacoteDeTeste(): Promise<SeedResult | null> {
    let aindaPode = true;
    const resposta = await perguntar(() => canal.antesDeArrancar?.(() => aindaPode));
    aindaPode = false;
    // One that an earlier start has put in place is on trial all the same.
    return resposta?.semeou || resposta?.motivo === 'ja-esta-em-teste' ? resposta : null;
  }

  async function esperarServidor(caixa: CaixaAberto, aoAndar: AoAndar): Promise<boolean> {
    for (let segundos = 0; ; segundos += SEGUNDOS_ENTRE_SONDAS) {
      if (await portaResponde(PORTA_PDV)) return true;
      if (!caixa.vivo() || segundos >= SEGUNDOS_ATE_DESISTIR) return false;
      const pct = Math.min(95, Math.round(30 + (65 * segundos) / SEGUNDOS_ATE_DESISTIR));
      aoAndar({ passo: 'esperando', pct });
      await pausa(SEGUNDOS_ENTRE_SONDAS * 1000);
    }
  }

  async function abrir(aoAndar: AoAndar): Promise<Resposta> {
    const caminho = exe.paraArrancar();
    if (!caminho) return NAO_INSTALADO;
    log(`🧾 Arrancando o NuvraPDV em modo servidor: ${caminho}`);
    let caixa: CaixaAberto;
    try {
      caixa = filho.abrir(caminho);
    } catch (erro) {
      return { ok: false, erro: motivoDoArranque(erro, 'NuvraPDV') };
    }
    if (!(await esperarServidor(caixa, aoAndar))) {
      return { ok: false, erro: caixa.motivo() || 'o PDV não respondeu a tempo' };
    }
    avisar(() => canal.aoSubir?.());
    void pausa(SEGUNDOS_ATE_ANOTAR_O_SERVIDOR * 1000).then(filho.anotarServidor);
    return { ok: true };
  }

  return async function arrancar(aoAndar: AoAndar): Promise<Resposta> {
    if (!exe.paraArrancar()) return NAO_INSTALADO;
    aoAndar({ passo: 'conferindo', pct: 8 });
    // The till of a start that was given up may still be on its way up: two of ours never run together.
    if (!(await filho.encerrar())) {
      return { ok: false, erro: 'não deu para derrubar o caixa que está de pé' };
    }
    await esperarAPortaFechar(pausa);
    await exe.atualizarSeHouverNova((porcento) => {
      aoAndar({ passo: 'baixando', pct: Math.round(10 + 0.15 * porcento) });
    });
    aoAndar({ passo: 'arrancando', pct: 28 });
    const teste = await pacoteDeTeste();
    const subida = await abrir(aoAndar);
    if (subida.ok || subida.erro !== SERVIDOR_NAO_SUBIU) return subida;

    if (teste) {
      // Once it is out of the way, the shop opens with what every shop runs.
      await comLimite(
        avisar(() => canal.aoNaoSubirComTeste?.(teste)),
        segundosDoCanal * 1000,
      );
      return abrir(aoAndar);
    }
    const anterior = await perguntar(() => canal.aoNaoSubirComTodos?.());
    if (anterior?.semeou) {
      log('⏪ Caixa reaberto com o pacote ANTERIOR (o de todos não subiu).');
      const segunda = await abrir(aoAndar);
      if (!segunda.ok) avisar(() => canal.aoNaoSubirComOAnterior?.(anterior));
      return segunda;
    }
    if (anterior?.motivo === 'ja-esta-no-anterior') avisar(() => canal.aoNaoSubirComOAnterior?.(anterior));
    return subida;
  };
}

const NAO_INSTALADO = { ok: false, erro: 'o NuvraPDV não está instalado' } as const;

/** The updater's own business: nobody waits for it, and its failure is not the start's. */
async function avisar(contar: () => unknown): Promise<void> {
  try {
    await contar();
  } catch {}
}
