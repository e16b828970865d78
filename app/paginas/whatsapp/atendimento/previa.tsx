import { formatar } from '../conversa/formatar.tsx';

/** A message as the customer's phone shows it. */
export function Previa({ texto }: { texto: string }) {
  return (
    <div class="recebida">
      {texto ? (
        <p class="balao dela texto">{formatar(texto)}</p>
      ) : (
        <p class="nota">Sem nada escrito, o cliente não recebe o menu.</p>
      )}
    </div>
  );
}
