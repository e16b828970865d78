import { ehFalha } from '../../../base/ponte/contrato.ts';
import { mensagemDe } from '../../../base/resposta.ts';
import { registroDe, textoDe } from '../../../base/valores.ts';
import { umDeCadaVez } from '../../pecas/umDeCadaVez.ts';
import { criarValor, type Valor } from '../../pecas/valor.ts';
import type { ConnectionEvent, ConnectionSnapshot, ConversationSummary } from '../contrato.ts';
import type { Ponte } from './ponte.ts';
import { comConversa } from './regras.ts';

export interface Situacao extends Omit<ConnectionSnapshot, 'estado' | 'meuNumero'> {
  /** `naoligou`: the phone app's own WhatsApp did not start. `sem-resposta`: the program could not be asked. */
  estado: ConnectionSnapshot['estado'] | 'naoligou' | 'sem-resposta';
  /** Why it did not start, for the maker's support. */
  diagnostico: string;
}

export const VAZIA = { qr: null, conversas: [], digitando: {}, diagnostico: '' };

/** An event tells its whole conversation; this only catches up with what no event told. */
const MS_ATE_CONFERIR = 60_000;

/** What they tell of a conversation came with its message, or comes with the answer. */
const SEM_MUDANCA = new Set<ConnectionEvent['tipo']>(['tem-audio', 'audio-ouvido', 'quer-gente', 'status']);

interface Opcoes {
  ponte: Pick<Ponte, 'situacao'>;
  noCelular: boolean;
  /** The key of the open conversation. */
  aberta: Pick<Valor<string>, 'ler'>;
  agora?: () => number;
}

export interface SituacaoDoWhatsapp {
  /** Null until the program has answered for the first time. */
  readonly valor: Valor<Situacao | null>;
  recarregar(): Promise<void>;
  receber(evento: ConnectionEvent): void;
  /** Takes in a conversation as it came with an event or an answer. */
  trocar(conversa: ConversationSummary | null): void;
}

/** What the program last told of the shop's WhatsApp. */
export function criarSituacao({ ponte, noCelular, aberta, agora = Date.now }: Opcoes): SituacaoDoWhatsapp {
  const valor = criarValor<Situacao | null>(null);
  let relogio: ReturnType<typeof setTimeout> | undefined;
  let ultimoEstado = '';
  let leuOCodigo = false;

  /** WhatsApp ends the line when a phone has read the code, and takes a new one: nothing fell. */
  function estadoParaVer({ estado }: ConnectionSnapshot): ConnectionSnapshot['estado'] {
    leuOCodigo = estado === 'caiu' && (leuOCodigo || ultimoEstado === 'esperando-qr');
    ultimoEstado = estado;
    return leuOCodigo ? 'abrindo' : estado;
  }

  const recarregar = umDeCadaVez(async () => {
    clearTimeout(relogio);
    relogio = undefined;
    try {
      const foto = await ponte.situacao(aberta.ler());
      valor.mudar(
        ehFalha(foto)
          ? { ...VAZIA, estado: 'sem-resposta' }
          : { ...foto, estado: estadoParaVer(foto), diagnostico: '' },
      );
    } catch (erro) {
      const diagnostico = textoDe(registroDe(erro).diagnostico) || mensagemDe(erro);
      valor.mudar({ ...VAZIA, estado: noCelular ? 'naoligou' : 'sem-resposta', diagnostico });
    }
  });

  /** All conversations are a heavy answer, for the program too, and one is nearly always enough. */
  function trocar(conversa: ConversationSummary | null): void {
    const agora = valor.ler();
    const antes = agora?.conversas.find(({ telefone }) => telefone === conversa?.telefone);
    if (agora && conversa) valor.mudar({ ...agora, conversas: comConversa(agora.conversas, conversa) });
    // The order among the pinned is the program's to tell.
    if (!agora || !conversa || conversa.fixada !== (antes?.fixada ?? false)) recarregar();
    else relogio ??= setTimeout(recarregar, MS_ATE_CONFERIR);
  }

  return {
    valor,
    recarregar,
    trocar,
    receber(evento) {
      const antes = valor.ler();
      if (evento.tipo === 'digitando') {
        const digitando = { ...antes?.digitando, [evento.telefone]: agora() };
        if (antes) valor.mudar({ ...antes, digitando });
      } else if ('conversa' in evento) {
        trocar(evento.conversa);
      } else if (!SEM_MUDANCA.has(evento.tipo)) {
        recarregar();
      }
    },
  };
}
