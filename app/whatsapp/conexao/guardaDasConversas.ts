import { readFileSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro, gravarInteiroAosPoucos, insistirJa } from '../../base/arquivos.ts';
import type { Configuracao } from '../../base/configuracao.ts';
import { gravarDentroDe } from '../../base/gravacoes.ts';
import { codigoDe } from '../../base/resposta.ts';
import { type SavedConversation, semArquivo } from '../conversas.ts';
import type { OpcoesDaConexao } from './conexao.ts';
import { Diario } from './diario.ts';

const MS_ATE_GRAVAR = 10_000;

/** What the connection shows of its conversations. */
interface Conversas {
  conversasParaGuardar(): SavedConversation[];
  conversasApagadas(): Record<string, number>;
}

interface GuardaDasConversas {
  /** What the last run left, as options for the connection. */
  readonly guardadas: Pick<
    OpcoesDaConexao,
    'conversasGuardadas' | 'conversasApagadas' | 'mensagensAnotadas' | 'anotar'
  >;
  /** False when the last run's file could not be read: nobody knows then which media are still wanted. */
  readonly completa: boolean;
  /** To be called after every change. */
  gravarEmBreve(conversas: Conversas): void;
}

/** Keeps the shop's conversations on disk, and the marks of the deleted ones in the settings. */
export function abrirGuardaDasConversas(pasta: string, config: Configuracao): GuardaDasConversas {
  const arquivo = join(pasta, 'whatsapp-conversas.json');
  const diario = new Diario(join(pasta, 'whatsapp-conversas-novas.json'));
  const conversasGuardadas = lerLista(arquivo);
  const { conversasApagadas } = config.lerConfig();
  let marcas = JSON.stringify(conversasApagadas ?? {});
  let de: Conversas | undefined;
  let vez = 0;

  const gravarEmBreve = gravarDentroDe(MS_ATE_GRAVAR, 'as conversas do WhatsApp', (jaSaindo) => {
    if (!de) return undefined;
    vez += 1;
    const esta = vez;
    const anotadas = diario.quantas;
    const lista = de.conversasParaGuardar();
    gravarMarcas(de.conversasApagadas());
    if (!jaSaindo) {
      const partes = emPartes(lista, () => vez === esta);
      return gravarInteiroAosPoucos(arquivo, partes).then(() => diario.esquecer(anotadas));
    }
    gravarInteiro(arquivo, JSON.stringify(lista));
    diario.esquecer(anotadas);
    return undefined;
  });

  function gravarMarcas(apagadas: Record<string, number>): void {
    const novas = JSON.stringify(apagadas);
    if (novas !== marcas) config.gravarConfig({ conversasApagadas: apagadas });
    marcas = novas;
  }

  return {
    guardadas: {
      conversasGuardadas,
      conversasApagadas,
      mensagensAnotadas: diario.ler(),
      anotar: (mensagem) => diario.anotar(semArquivo(mensagem)),
    },
    completa: conversasGuardadas !== null,
    gravarEmBreve(conversas) {
      de = conversas;
      gravarEmBreve();
    },
  };
}

/** Null for a file that is there and tells nothing; it is put aside, so that the next write does not destroy it. */
function lerLista(arquivo: string): unknown[] | null {
  try {
    const lista: unknown = JSON.parse(insistirJa(() => readFileSync(arquivo, 'utf8')));
    if (Array.isArray(lista)) return lista;
  } catch (erro) {
    if (codigoDe(erro) === 'ENOENT') return [];
  }
  try {
    insistirJa(() => renameSync(arquivo, `${arquivo}.estragado`));
  } catch (erro) {
    console.error('as conversas guardadas não abrem nem saem do lugar:', codigoDe(erro));
  }
  return null;
}

/** Megabytes of text are made one conversation at a time, and only for as long as nobody wrote something newer. */
function* emPartes(lista: SavedConversation[], aindaVale: () => boolean): Generator<string> {
  yield '[';
  for (const [i, conversa] of lista.entries()) {
    if (!aindaVale()) throw new Error('outra gravação passou na frente');
    yield (i > 0 ? ',\n' : '') + JSON.stringify(conversa);
  }
  yield ']';
}
