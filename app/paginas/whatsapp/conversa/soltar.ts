import { useMemo, useRef, useState } from 'preact/hooks';
import type { ConversationSummary } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';

/** A file dropped on the conversation is sent. One at a time: a burst of files gets the shop's number blocked. */
export function useArrasto(conversa: ConversationSummary) {
  const { envio, recados } = useMesa();
  const [porCima, mudar] = useState(false);
  const atual = useRef(conversa);
  atual.current = conversa;
  const gestos = useMemo(
    () => ({
      onDragOver: () => mudar(true),
      onDragLeave(evento: DragEvent) {
        const { currentTarget, relatedTarget } = evento;
        const dentro = currentTarget instanceof Node && currentTarget.contains(relatedTarget as Node | null);
        if (!dentro) mudar(false);
      },
      onDrop({ dataTransfer }: DragEvent) {
        mudar(false);
        const [primeiro, ...outros] = dataTransfer?.files ?? [];
        if (!primeiro) return;
        if (outros.length > 0) {
          recados.dizer(
            `Vai um de cada vez — mandei "${primeiro.name}". Arquivo atrás de arquivo é o que faz o WhatsApp bloquear o número da loja.`,
          );
        }
        envio.arquivo(atual.current, primeiro);
      },
    }),
    [],
  );
  return { ...gestos, 'data-soltar': porCima };
}

/** Without this the window would leave the page for the file, wherever it is dropped. */
export function segurarArquivosSoltos(janela: Window): void {
  for (const gesto of ['dragover', 'drop']) {
    janela.addEventListener(gesto, (evento) => evento.preventDefault());
  }
}
