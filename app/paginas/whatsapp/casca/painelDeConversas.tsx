/*
 * Shows the conversations, or the state of the connection while they cannot be used. Until the
 * first situation comes there is just a waiting poster; after that the list and the open
 * conversation stay mounted and are hidden whenever the state is not 'ligado'. The status panel is
 * laid over either of them by a flag kept here.
 */
import { useCallback, useLayoutEffect, useRef, useState } from 'preact/hooks';
import { useValor } from '../../pecas/valor.ts';
import { ConversaAberta } from '../conversa/conversa.tsx';
import { Lista } from '../lista/lista.tsx';
import { useMesa } from '../mesa/mesa.ts';
import { VAZIA } from '../mesa/situacao.ts';
import { PainelDeStatus } from '../status/painel.tsx';
import { PainelDeConexao } from './conexao.tsx';

export function PainelDeConversas() {
  const { situacao, aberta } = useMesa();
  const agora = useValor(situacao.valor);
  const algumaAberta = useValor(aberta, (telefone) => telefone !== '');
  const [noStatus, mudar] = useState(false);
  const abrirStatus = useCallback(() => mudar(true), []);
  const ligado = agora?.estado === 'ligado';
  useFocoDeVolta(ligado);
  // Nothing is known yet, so the poster says 'abrindo' and does not offer to connect a shop that
  // may be connected already. The hooks must stay above this return.
  if (!agora) {
    return (
      <div class="demorando">
        <PainelDeConexao situacao={{ ...VAZIA, estado: 'abrindo' }} />
      </div>
    );
  }
  return (
    <>
      {!ligado && <PainelDeConexao situacao={agora} />}
      {/* Only hidden while the connection is away: a half-typed answer and a playing voice message stay. */}
      <div class={algumaAberta ? 'duas-colunas na-conversa' : 'duas-colunas'} hidden={!ligado}>
        <Lista conversas={agora.conversas} ligado={ligado} aoAbrirStatus={abrirStatus} />
        <ConversaAberta conversas={agora.conversas} digitando={agora.digitando} />
      </div>
      {noStatus && <PainelDeStatus aoFechar={() => mudar(false)} />}
    </>
  );
}

/** Whoever was typing when the connection went finds the keyboard where it was when it is back. */
function useFocoDeVolta(ligado: boolean): void {
  const tinhaFoco = useRef<Element | null>(null);
  // A layout effect runs before the browser paints, when a field that has just been hidden is
  // still the active element; later the focus may have fallen to the body.
  useLayoutEffect(() => {
    if (!ligado) tinhaFoco.current = document.activeElement;
    else if (tinhaFoco.current instanceof HTMLElement && document.activeElement === document.body) {
      // Reached only if nothing else has the focus, so whoever moved on to another field in the
      // meantime is not pulled back.
      tinhaFoco.current.focus();
    }
  }, [ligado]);
}
