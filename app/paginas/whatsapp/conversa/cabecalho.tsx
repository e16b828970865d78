/*
 * Draws the bar above an open conversation: the way back, the person with a status line, and the
 * tools. Search, orders and profile are opened through callbacks, since the parent owns what is on
 * the screen; the robot, marks and delete buttons take the conversation or its phone and do their
 * own work. The orders button appears when the bridge can read orders.
 */
import { Figura } from '../../pecas/figura.tsx';
import type { ConversationSummary } from '../contrato.ts';
import { Retrato } from '../imagens/retrato.tsx';
import { useMesa } from '../mesa/mesa.ts';
import { rotuloDoNumero } from '../mesa/regras.ts';
import { Apagar } from './apagar.tsx';
import { Marcas } from './marcas.tsx';
import { useDigitando } from './relogio.ts';
import { BotaoDoRobo } from './robo.tsx';

interface Props {
  conversa: ConversationSummary;
  /**
   * True when the phone has no conversation in the list yet; the line under the name then says so.
   */
  nova: boolean;
  digitando: number;
  procurando: boolean;
  comPedidos: boolean;
  aoProcurar: () => void;
  aoVerPedidos: () => void;
  aoVerPerfil: () => void;
}

export function Cabecalho(props: Props) {
  const { conversa, nova } = props;
  const { ponte, fecharConversa } = useMesa();
  // The prop is a number, 0 when the parent has no entry for this phone. What the hook makes of it
  // decides the status line, where typing wins over both the new-conversation text and the number.
  const digitando = useDigitando(props.digitando);
  const numero = rotuloDoNumero(conversa);
  return (
    <header class="cabecalho">
      <Figura class="icone voltar" nome="Voltar para as conversas" onClick={fecharConversa}>
        ←
      </Figura>
      <button type="button" class="pessoa" title="Ver o perfil" onClick={props.aoVerPerfil}>
        <Retrato telefone={conversa.telefone} nome={conversa.nome} pedir />
        <strong>{conversa.nome || numero}</strong>
        <small class={digitando ? 'digitando' : undefined}>
          {digitando ? 'digitando…' : nova ? `${conversa.telefone} — conversa nova` : numero}
        </small>
      </button>
      <div class="ferramentas">
        <BotaoDoRobo conversa={conversa} />
        <Marcas conversa={conversa} />
        <Figura nome="Procurar nesta conversa" aria-pressed={props.procurando} onClick={props.aoProcurar}>
          🔍
        </Figura>
        {ponte.pedidosDoNumero && (
          <Figura
            nome="Tudo que este número já pediu na loja"
            aria-pressed={props.comPedidos}
            onClick={props.aoVerPedidos}
          >
            🧾
          </Figura>
        )}
        <Apagar telefone={conversa.telefone} />
      </div>
    </header>
  );
}
