import { perguntarAoPrograma } from '../base/programaLocal.ts';
import { mensagemDe } from '../base/resposta.ts';
import { ehRegistro, type Registro, textoDe } from '../base/valores.ts';
import type { OpcoesDoAtendimento } from './atendimento.ts';
import { lerLigacao } from './ligacao.ts';

/** The tax authority answers in its own time, and then the note is printed. Nobody may ask for the same note twice. */
const SEGUNDOS_PARA_EMITIR = 120;
const SEGUNDOS_PARA_O_ESTADO = 10;

const SEM_RESPOSTA = new Error('resposta vazia');

interface OpcoesDaNota extends OpcoesDoAtendimento {
  /** Tells a point of sale with several accounts whose certificate to use. */
  dbId?: string;
}

export interface FiscalNoteOutcome {
  ok: boolean;
  /** False when the shop never set its fiscal notes up, which is no error. */
  configurado: boolean;
  erro: string;
  /** The access key of the note. */
  chave?: string;
  contingencia?: boolean;
  impressao?: Registro | null;
}

export type FiscalNoteState =
  | { ok: true; configurado: boolean; motivo: string; ambiente: string; uf: string; validade: string }
  | { ok: false; sem_pdv: boolean; erro?: string };

/** Has the point of sale issue and print the fiscal note of an order of the web store. */
export async function pedirNotaAoPdv(
  pedido: object,
  { ligacao = lerLigacao(), buscar, dbId = '' }: OpcoesDaNota = {},
): Promise<FiscalNoteOutcome> {
  const naoFoi = (erro: string) => ({ ok: false, configurado: false, erro });
  if (!ligacao) return naoFoi('o NuvraPDV não está aberto neste computador');
  try {
    const { corpo } = await perguntarAoPrograma(ligacao, {
      rota: '/api/atendimento/nfce',
      campos: { db_id: dbId, pedido },
      segundos: SEGUNDOS_PARA_EMITIR,
      buscar,
    });
    if (corpo === null) throw SEM_RESPOSTA;
    const { success, configurado, error, chave, contingencia, impressao }: Registro = corpo ?? {};
    return {
      ok: Boolean(success),
      configurado: configurado !== false,
      erro: textoDe(error),
      chave: textoDe(chave),
      contingencia: Boolean(contingencia),
      impressao: ehRegistro(impressao) ? impressao : null,
    };
  } catch (erro) {
    return naoFoi(`não consegui falar com o NuvraPDV: ${mensagemDe(erro)}`);
  }
}

/** Whether fiscal notes are switched on, and until when the certificate lasts. Issues nothing. */
export async function estadoDaNotaNoPdv({
  ligacao = lerLigacao(),
  buscar,
  dbId = '',
}: OpcoesDaNota = {}): Promise<FiscalNoteState> {
  if (!ligacao) return { ok: false, sem_pdv: true };
  try {
    const { corpo } = await perguntarAoPrograma(ligacao, {
      rota: '/api/atendimento/nfce/estado',
      campos: { db_id: dbId },
      segundos: SEGUNDOS_PARA_O_ESTADO,
      buscar,
    });
    if (corpo === null) throw SEM_RESPOSTA;
    if (!corpo?.success) return { ok: false, sem_pdv: false, erro: textoDe(corpo?.error) };
    return {
      ok: true,
      configurado: Boolean(corpo.configurado),
      motivo: textoDe(corpo.motivo),
      ambiente: textoDe(corpo.ambiente),
      uf: textoDe(corpo.uf),
      validade: textoDe(corpo.validade),
    };
  } catch (erro) {
    return { ok: false, sem_pdv: false, erro: mensagemDe(erro) };
  }
}
