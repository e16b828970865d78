/*
 * Draws the part of the card that puts the customer's screen on a television of the shop's
 * network. Reading the state, switching it on or off and asking for a new address each go through
 * `pedir`, which stores the state that comes back and picks the sentence. Replacing the address
 * takes two touches, held in `confirmando`, which a timer takes back.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import type { Falha } from '../../../base/ponte/contrato.ts';
import type { NetworkDisplayState } from '../../../visor/visorNaRede.ts';
import { Chave } from '../../pecas/chave.tsx';
import { certo, type Dito, errado, LinhaDoDito } from './cartao.tsx';

/** The second touch must follow the first; a new address switches a television off. */
const MS_PARA_CONFIRMAR = 6000;

export function TelevisaoDaRede({ vez }: { vez: number }) {
  const [estado, guardar] = useState<NetworkDisplayState | null>(null);
  const [dito, dizer] = useState<Dito | null>(null);
  const [confirmando, confirmar] = useState(false);
  const campo = useRef<HTMLInputElement>(null);

  // Without `frase` a good answer changes the state silently, as when `vez` has it read again.
  // Switched on but not listening counts as an error and comes before the good news, even where
  // the call itself went through.
  async function pedir(
    pergunta: Promise<NetworkDisplayState | Falha>,
    frase?: (novo: NetworkDisplayState) => string,
  ) {
    const novo = await pergunta.catch(() => null);
    if (!novo || !('escutando' in novo)) return;
    guardar(novo);
    if (novo.ligado && !novo.escutando)
      dizer(errado(novo.erro || 'A TV da rede não abriu. Tente desligar e ligar de novo.'));
    else if (frase) dizer(certo(frase(novo)));
  }
  useEffect(() => void pedir(configDesktop.visorRedeEstado()), [vez]);

  useEffect(() => {
    if (!confirmando) return;
    // The cleanup runs at the second touch as well, so the timer of an earlier touch cannot cancel
    // a later one.
    const relogio = setTimeout(() => confirmar(false), MS_PARA_CONFIRMAR);
    return () => clearTimeout(relogio);
  }, [confirmando]);

  function novoLink(): void {
    confirmar(!confirmando);
    // Still the value of this render, whatever `confirmar` was just given: false at the first
    // touch, which only arms, true at the second, which disarms and asks.
    if (confirmando) {
      void pedir(
        configDesktop.visorRedeNovoLink(),
        () => 'Pronto. O endereço antigo não vale mais: digite o novo na TV.',
      );
    }
  }

  async function copiar(): Promise<void> {
    try {
      await navigator.clipboard.writeText(endereco);
      dizer(certo('Endereço copiado.'));
    } catch {
      // Where the clipboard refuses, the text is left selected in the field to be copied by hand.
      campo.current?.select();
      dizer(certo('Selecionei o endereço: aperte Ctrl+C para copiar.'));
    }
  }

  if (!estado) return null;
  // Only the first address is offered. An empty list gives an empty string, which hides the
  // address and its two buttons.
  const [endereco = ''] = estado.enderecos;
  return (
    <div id="visorRede" class="bloco">
      <Chave
        rotulo="Mostrar também numa TV pelo Wi-Fi"
        ligada={estado.ligado}
        aoMudar={(ligar) =>
          pedir(configDesktop.visorRedeLigar(ligar), ({ ligado }) =>
            ligado ? 'Ligado. Abra o endereço no navegador da TV.' : 'TV da rede desligada.',
          )
        }
      />
      <p class="nota">
        A TV abre um endereço no navegador dela e mostra o carrinho, o QR do PIX e o encarte na hora, com as
        mesmas escolhas daqui. Tudo dentro da rede da loja.
      </p>
      {endereco && (
        <div id="visorRedeEnderecos" class="bloco">
          <label class="campo">
            <span>Digite este endereço no navegador da TV (e ponha em tela cheia):</span>
            <input id="visorRedeEndereco" ref={campo} readOnly value={endereco} />
          </label>
          <div class="botoes">
            <button type="button" id="btnCopiarRede" class="botao" onClick={copiar}>
              Copiar
            </button>
            <button type="button" id="btnNovoLinkRede" class="botao" onClick={novoLink}>
              {confirmando ? 'Toque de novo: a TV atual para de mostrar' : 'Gerar outro endereço'}
            </button>
          </div>
          <p class="nota">
            Se o Windows perguntar sobre a rede, responda que sim (rede privada). Um endereço novo desliga a
            TV que usava o antigo.
          </p>
        </div>
      )}
      <LinhaDoDito dito={dito} />
    </div>
  );
}
