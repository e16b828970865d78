import type { Ato } from '../../lingua/leitura.ts';
import { entregasDaLoja, pagamentosDaLoja } from '../pedido/fechamentoDoPedido.ts';
import { perguntaNoAr } from './conversa.ts';
import { lojaEstaFalando } from './limites.ts';
import type { PedidoAberto, Vez } from './tipos.ts';

/** What a short answer settles: "sim", "2", "só isso" mean something only to the question that was asked. */
export interface RespostaCurta {
  pedido: PedidoAberto;
  respondeu: boolean;
  /** This is all that she wants. */
  acabou: boolean;
  /** The summary is right. */
  confirmou: boolean;
  /** It is not, and she has not said what. */
  recusou: boolean;
}

export function lerRespostaCurta(
  vez: Vez,
  pedido: PedidoAberto,
  { atos, mudou }: { atos: readonly Ato[]; mudou: boolean },
): RespostaCurta {
  const tem = (...quais: string[]) => atos.some(({ ato }) => quais.includes(ato));
  const disse = (mudancas: Partial<PedidoAberto>, resposta: Partial<RespostaCurta> = {}): RespostaCurta => ({
    pedido: { ...pedido, ...mudancas },
    respondeu: true,
    acabou: false,
    confirmou: false,
    recusou: false,
    ...resposta,
  });
  const nada = disse({}, { respondeu: false, acabou: tem('fecha') && !pedido.fechando });
  const { respostas } = pedido;
  const lugar = lugarDito(atos);
  switch (perguntaNoAr(vez)) {
    case 'mais': {
      // People of the shop ask her things too.
      const dispensa = !mudou && !lojaEstaFalando(vez.estado, vez.agora) && tem('nao', 'agradece', 'sim');
      return tem('fecha') || dispensa ? disse({}, { acabou: true }) : nada;
    }
    case 'como': {
      const entrega = entregasDaLoja(vez.loja)[lugar - 1];
      return entrega ? disse({ respostas: { ...respostas, entrega } }) : nada;
    }
    case 'pagamento': {
      const pagamento = pagamentosDaLoja(vez.loja)[lugar - 1];
      return pagamento ? disse({ respostas: { ...respostas, pagamento } }) : nada;
    }
    case 'pino':
      return tem('nao', 'fecha', 'sim', 'agradece', 'paga')
        ? disse({ respostas: { ...respostas, semLocalizacao: true } })
        : nada;
    case 'aqui':
      return tem('aqui', 'entrega', 'retirada', 'endereco', 'paga', 'fecha', 'nao', 'sim')
        ? disse({ aqui: true })
        : nada;
    case 'juntar':
      if (tem('novo', 'nao') || lugar === 2) return disse({ junta: false });
      return tem('junta', 'sim') || lugar === 1 ? disse({ junta: true }) : nada;
    case 'confere':
      // The word that the robot itself has taught her asks for the summary, and says no yes to it. Neither does anybody
      // who has not read it.
      if (!vez.estado.conversa.assunto.leu || atos.some(({ normal }) => normal === 'fechar'))
        return disse({});
      return tem('sim', 'fecha', 'nao')
        ? disse({}, { confirmou: tem('sim', 'fecha') && !atos.some(duvidaDoResumo), recusou: tem('nao') })
        : nada;
    default:
      return nada;
  }
}

/** A whole order leaves with her yes: "isso tá caro" and "sei lá" are none, however they were read. */
const duvidaDoResumo = ({ normal }: Ato): boolean =>
  /\b(?:car[oa]|errad[oa]|faltou|cade|sei la|nao sei|sera|talvez|hu+m+)\b/.test(normal);

/** "2", "a segunda opção": the number of what was listed; 0 where there is none. "Mais um" counts goods. */
function lugarDito(atos: readonly Ato[]): number {
  for (const { ato, coisas } of atos) {
    const { termo = '', quantia = null } = coisas[0] ?? {};
    if (ato === 'escolhe') return Number(termo || quantia?.lugar || quantia?.valor) || 0;
    if ((ato === 'quer' || ato === 'corrige') && /^\d+$/.test(termo)) return Number(termo);
  }
  return 0;
}
