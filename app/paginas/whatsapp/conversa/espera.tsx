import { respostaDe } from '../../pecas/respostas.ts';
import type { ConversationSummary } from '../contrato.ts';
import { quandoFoi } from '../lista/textos.ts';
import { useMesa } from '../mesa/mesa.ts';

/** She was told that a person answers. An answer ends it, and so does somebody who has seen to her in another way. */
export function EsperaDeGente({ conversa }: { conversa: ConversationSummary }) {
  const { ponte, aviso } = useMesa();
  const { telefone, esperaGenteDesde } = conversa;
  const { marcarConversa } = ponte;
  if (!esperaGenteDesde) return null;
  return (
    <p class="espera-de-gente">
      🙋 Espera por você desde {quandoFoi(esperaGenteDesde, Date.now()).toLowerCase()}: o robô disse que
      alguém da loja responde.
      {marcarConversa && (
        <button
          type="button"
          class="botao pequeno"
          onClick={async () => {
            const resposta = await respostaDe(
              marcarConversa(telefone, { esperaGente: false }),
              'não consegui marcar a conversa agora',
            );
            if (!resposta.ok) aviso.mostrar(resposta.erro);
          }}
        >
          Já atendi
        </button>
      )}
    </p>
  );
}
