import { useEffect, useMemo, useState } from 'preact/hooks';
import { ehFalha } from '../../../base/ponte/contrato.ts';
import { gravar } from './gravacao.ts';
import { criarMicrofone, type Mostrado } from './microfone.ts';
import { calar, falar } from './vozDoSistema.ts';

const DICA =
  "Falar um comando (F9 ou o botão do fone): 'abre o dashboard', 'quanto vendi hoje', 'coloca duas skol e um gelo', 'fecha a venda'";

export function Microfone() {
  const [{ texto, aparencia }, mostrar] = useState<Mostrado>({ texto: '', aparencia: '' });
  const microfone = useMemo(
    () =>
      criarMicrofone({
        gravar,
        async comando(som, exigeChamado) {
          const resposta = await barraDeAbas.voz.comando(som, exigeChamado);
          if (ehFalha(resposta)) throw new Error(resposta.erro);
          return resposta;
        },
        cancelar: barraDeAbas.voz.cancelar,
        falar,
        calar,
        mostrar,
      }),
    [],
  );
  useEffect(() => barraDeAbas.voz.aoAtalho(microfone.alternar), [microfone]);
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
      <div id="vozStatus" role="status" title={texto}>
        {texto}
      </div>
    </>
  );
}
