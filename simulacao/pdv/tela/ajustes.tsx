/*
 * Draws the settings panel from a fixed table of sections and cards. Closed sections and inactive
 * tabs stay in the document and differ only by class, so their texts can be found at any time.
 * Which section is open is local state, while the terminal choice lives in the shared `tela`.
 */
import { useState } from 'preact/hooks';
import { desenhar, tela } from './caixa.ts';

/**
 * Titles serve as keys and mark the open section, so they must differ. The card name "Maquininha
 * integrada" is compared below to place the checkbox; renaming it here alone would remove that.
 */
const SECOES = [
  { titulo: 'Impressora', resumo: 'cupom e etiqueta', cartoes: ['Impressora do cupom', 'Etiquetas'] },
  { titulo: 'Recebimento', resumo: 'PIX e cartão', cartoes: ['Mercado Pago', 'Maquininha integrada'] },
  { titulo: 'Zona de perigo', resumo: 'apagar os dados', cartoes: ['Começar do zero'] },
];

/** Always in the page: other programs look up here what can be set, whatever tab is open. */
export function Ajustes() {
  const [aberta, setAberta] = useState('');
  return (
    <main id="panelConfig" class={`panel folha ${tela.aba === 'config' ? 'active' : ''}`}>
      <h1>Configurações</h1>
      {SECOES.map(({ titulo, resumo, cartoes }) => (
        <section key={titulo} class={`config-secao ${titulo === aberta ? 'aberta' : ''}`}>
          <button
            type="button"
            class="config-secao-titulo"
            aria-expanded={titulo === aberta}
            onClick={() => setAberta(titulo === aberta ? '' : titulo)}
          >
            <span>{titulo}</span>
            <small>{resumo}</small>
          </button>
          {cartoes.map((cartao) => (
            <div key={cartao} class="cartao">
              <h3>{cartao}</h3>
              {cartao === 'Maquininha integrada' && (
                <label class="marca">
                  <input
                    type="checkbox"
                    checked={tela.maquininha}
                    onChange={(evento) => {
                      // `tela` is a plain object, so changing it redraws nothing until `desenhar`
                      // is called.
                      tela.maquininha = evento.currentTarget.checked;
                      desenhar();
                    }}
                  />
                  Cobrar o cartão na maquininha deste caixa
                </label>
              )}
            </div>
          ))}
        </section>
      ))}
    </main>
  );
}
