/*
 * Draws the notice of a tab still in preparation, chosen by the `aba` parameter of the address.
 */
import '../estilo/tela.css';
import { render } from 'preact';
import { ABAS, ehAba } from '../../janela/abas/abas.ts';

/** What serves the shopkeeper until the tab has its own page. */
const ATE_LA: Record<string, string> = {
  whatsapp: 'Até lá, abra o WhatsApp da loja pelo ícone do programa, ao lado do relógio.',
  config:
    'A impressora do cupom e os avisos deste computador já se escolhem no ícone do programa, ao lado do relógio.',
};

const id = new URLSearchParams(location.search).get('aba') ?? '';

// An id that `ehAba` refuses loses only the figure and heading; one without an entry in `ATE_LA`
// adds nothing to the paragraph.
render(
  <main>
    {ehAba(id) && (
      <>
        <div class="figura">{ABAS[id].icone}</div>
        <h1>{ABAS[id].rotulo}</h1>
      </>
    )}
    <p>Esta parte do programa ainda está em preparo e chega numa próxima versão. {ATE_LA[id]}</p>
  </main>,
  document.body,
);
