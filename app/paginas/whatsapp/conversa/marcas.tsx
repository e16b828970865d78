import type { Ajustes } from '../../../whatsapp/conversas.ts';
import { Figura } from '../../pecas/figura.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import type { ConversationSummary } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';

const MARCAS = [
  { marca: 'favorita', icone: '⭐', por: 'Marcar como favorita', tirar: 'Tirar dos favoritos' },
  { marca: 'fixada', icone: '📌', por: 'Fixar no alto da lista (até 3)', tirar: 'Soltar do alto da lista' },
  {
    marca: 'arquivada',
    icone: '🗄️',
    por: 'Arquivar (sai da lista; volta quando ela escrever)',
    tirar: 'Tirar do arquivo',
  },
] as const satisfies readonly { marca: keyof Ajustes; icone: string; por: string; tirar: string }[];

export function Marcas({ conversa }: { conversa: ConversationSummary }) {
  const { ponte, situacao, aviso } = useMesa();
  const { marcarConversa } = ponte;
  if (!marcarConversa) return null;
  return MARCAS.map(({ marca, icone, por, tirar }) => (
    <Figura
      key={marca}
      nome={conversa[marca] ? tirar : por}
      aria-pressed={conversa[marca]}
      onClick={async () => {
        const resposta = await respostaDe(
          marcarConversa(conversa.telefone, { [marca]: !conversa[marca] }),
          'não consegui marcar a conversa',
          'não consegui marcar a conversa agora',
        );
        if (!resposta.ok) aviso.mostrar(resposta.erro);
        situacao.recarregar();
      }}
    >
      {icone}
    </Figura>
  ));
}
