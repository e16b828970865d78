/*
 * Picks the bridge, builds one shared mesa from it, renders the shell inside that mesa's provider
 * and only then starts following it. Without a bridge it renders a notice instead, and no mesa is
 * made.
 */
import './estilo.css';
import { render } from 'preact';
import { Casca } from './casca/casca.tsx';
import { ponteDoCelular } from './celular/ponteDoCelular.ts';
import { segurarArquivosSoltos } from './conversa/soltar.ts';
import { acompanhar } from './mesa/acompanhar.ts';
import { criarMesa, MesaPosta } from './mesa/mesa.ts';

document.title = 'WhatsApp';
const noCelular = !window.whatsappDesktop;
/**
 * The phone's bridge is tried only when the desktop one is missing.
 */
const ponte = window.whatsappDesktop ?? ponteDoCelular(window);

if (ponte) {
  const mesa = criarMesa(ponte, { noCelular });
  segurarArquivosSoltos(window);
  render(
    <MesaPosta value={mesa}>
      <Casca />
    </MesaPosta>,
    document.body,
  );
  acompanhar(mesa);
} else {
  render(
    <div class="conexao">
      <div class="figura">💬</div>
      <h2>Esta tela é do programa de computador</h2>
      <p>A conexão com o WhatsApp precisa de um computador ligado durante o expediente.</p>
    </div>,
    document.body,
  );
}
