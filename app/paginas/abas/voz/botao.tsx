/*
 * Draws the microphone button of the tab bar and joins the parts behind it. The page's single
 * `fala` chooses between the program's voice and the computer's, and the microphone made in the
 * component uses it to speak and to fall silent. Clicks go straight to the microphone, the key and
 * early answers reach it through `voz`, and what it reports through `mostrar` is drawn as state.
 */
import { useEffect, useMemo, useState } from 'preact/hooks';
import { ehFalha } from '../../../base/ponte/contrato.ts';
import { criarFala } from './fala.ts';
import { gravar } from './gravacao.ts';
import { criarMicrofone, type Mostrado } from './microfone.ts';
import { criarTocador } from './tocador.ts';
import * as sistema from './vozDoSistema.ts';

const DICA =
  "Falar um comando (F9 ou o botão do fone): 'abre o dashboard', 'quanto vendi hoje', 'coloca duas skol e um gelo', 'fecha a venda'";

const { voz } = barraDeAbas;

// The first time it answers an empty list, and only then looks for the computer's voices.
speechSynthesis.getVoices();

const fala = criarFala({
  boca: {
    // A failed or rejected call counts as not said, so `fala` turns to the computer's voice
    // instead of throwing.
    falar: (texto, numero) =>
      voz.falar(texto, numero).then(
        (dita) => !ehFalha(dita) && dita.comBoca,
        () => false,
      ),
    calar: voz.calar,
  },
  tocador: criarTocador(),
  sistema,
});

export function Microfone() {
  const [{ ouvido, texto, aparencia }, mostrar] = useState<Mostrado>({
    ouvido: '',
    texto: '',
    aparencia: '',
  });
  // Made once: the recording, the pending click and the awaited answers live inside it and would
  // be lost with a new one at each render.
  const microfone = useMemo(
    () =>
      criarMicrofone({
        gravar(aoMedir) {
          sistema.conhecerVozes();
          return gravar(aoMedir);
        },
        // The microphone knows no failure values: it catches a throw and shows its own message.
        async comando({ bytes, tipo }, opcoes) {
          const resposta = await voz.comando(bytes, tipo, opcoes);
          if (ehFalha(resposta)) throw new Error(resposta.erro);
          return resposta;
        },
        cancelar: voz.cancelar,
        fala,
        mostrar,
      }),
    [],
  );
  useEffect(() => {
    const soltar = [
      voz.aoAtalho(microfone.alternar),
      voz.aoJaVaiFalar(microfone.adiantar),
      voz.aoSom(fala.receber),
    ];
    return () => {
      for (const soltarUm of soltar) soltarUm();
    };
  }, [microfone]);
  return (
    <>
      <button
        id="microfone"
        type="button"
        class={aparencia}
        aria-label="Falar um comando"
        title={DICA}
        onClick={microfone.clicar}
      >
        <span class="icone">🎤</span>
      </button>
      <div id="vozStatus" role="status" title={ouvido + texto}>
        {ouvido && <span class="ouvido">{ouvido}</span>}
        {texto && <span>{texto}</span>}
      </div>
    </>
  );
}
