/*
 * Shows a location message with its text, its address and, for an https address, a link to the
 * map. A customer's pin with both coordinates also gets a button that puts it on an order. That
 * button reads the orders again on each click and compares the first with the one it named before,
 * so the order confirmed is the one written to.
 */
import { useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import { useMesa } from '../mesa/mesa.ts';
import type { Mensagem } from './mensagens.ts';
import { perguntaDoAlfinete } from './pedidos.ts';

export function Localizacao({ mensagem, telefone }: { mensagem: Mensagem; telefone: string }) {
  // A coordinate of 0 is a valid one, so both are tested below by type and not by truthiness.
  const { texto, endereco, mapa, minha, latitude, longitude } = mensagem;
  return (
    <>
      <p class="texto">{texto}</p>
      {endereco && <p class="endereco">{endereco}</p>}
      <div class="botoes">
        {mapa?.startsWith('https://') && (
          <a class="botao pequeno" href={mapa} target="_blank" rel="noreferrer">
            Abrir no mapa
          </a>
        )}
        {!minha && typeof latitude === 'number' && typeof longitude === 'number' && (
          <UsarNoPedido telefone={telefone} latitude={latitude} longitude={longitude} />
        )}
      </div>
    </>
  );
}

const SEM_PEDIDO =
  'Não há pedido em aberto deste número. Se ela pediu pela conversa, a localização já foi para o pedido.';

/** Sends the pin to the newest open order: the first click names that order, the second one does it. */
function UsarNoPedido(props: { telefone: string; latitude: number; longitude: number }) {
  const { ponte, recados } = useMesa();
  const [rotulo, rotular] = useState('Usar no pedido');
  // The id of the order named on the button, or null while none waits for confirmation.
  const [armado, armar] = useState<string | number | null>(null);
  const [ocupado, ocupar] = useState(false);
  const { pedidosDoNumero, usarLocalizacaoNoPedido } = ponte;
  if (!pedidosDoNumero || !usarLocalizacaoNoPedido) return null;

  /** The sentence to show, if any. */
  async function usar(): Promise<string> {
    // Checked again because TypeScript does not carry the narrowing above into a function
    // declaration.
    if (!pedidosDoNumero || !usarLocalizacaoNoPedido) return '';
    const lidos = await respostaDe(pedidosDoNumero(props.telefone), 'não consegui ler os pedidos');
    if (!lidos.ok) return lidos.erro;
    const [pedido] = lidos.pedidos;
    if (!pedido) return SEM_PEDIDO;
    // If order 41 was named and 42 heads the list by the second click, 42 is named in turn and
    // needs its own confirmation; nothing is sent to 41.
    if (armado !== pedido.id) {
      armar(pedido.id);
      rotular(perguntaDoAlfinete(pedido));
      return '';
    }
    const usado = await respostaDe(
      usarLocalizacaoNoPedido(pedido.id, props.latitude, props.longitude),
      'não consegui usar a localização',
    );
    if (!usado.ok) return usado.erro;
    // With nothing armed, one more click names the order again before sending.
    armar(null);
    rotular(`📍 No pedido ${pedido.numero ?? ''}`);
    const { endereco_do_mapa: endereco } = usado;
    return endereco
      ? `O alfinete foi para o pedido ${pedido.numero ?? ''}.\nEndereço pelo mapa: ${endereco}`
      : '';
  }

  return (
    <button
      type="button"
      class={armado === null ? 'botao pequeno' : 'botao pequeno armado'}
      title="Manda esse alfinete para o pedido em aberto deste número — é para onde o motorista vai"
      disabled={ocupado}
      onClick={async () => {
        // Disabled until the answer is in, so a quick double click cannot pass for question and
        // confirmation at once.
        ocupar(true);
        const recado = await usar();
        ocupar(false);
        if (recado) recados.dizer(recado);
      }}
    >
      {rotulo}
    </button>
  );
}
