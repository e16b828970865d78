/*
 * Lets the shopkeeper turn the ring on or off, choose its tone and hear it. The settings live in
 * the program behind the bridge: `som` holds a copy, changed at once on a press and then replaced
 * by the program's answer through `pedir`. The bridge's sound methods may be absent, and the
 * controls are disabled or left out accordingly.
 */
import { useEffect, useState } from 'preact/hooks';
import { ehFalha, type Falha } from '../../../base/ponte/contrato.ts';
import { Chave } from '../../pecas/chave.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import type { SomDoWhatsapp } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';

const DICA = 'Toca alto neste computador quando chega mensagem, mesmo com esta aba fechada';
const ATUALIZE = 'Atualize o NuvraRazidi para escolher e ouvir o som';

/** Whether and how this computer rings when a customer writes. */
export function Som() {
  const { ponte } = useMesa();
  // On before anything is known: so is the program.
  const [som, mudar] = useState<Partial<SomDoWhatsapp>>({ ligado: true });
  const { somAoChegar, definirSomAoChegar, definirToqueDoWhatsapp, testarSom } = ponte;
  // Without the method that reads the setting the program counts as old: the switch shows off, and
  // the hints ask for an update.
  const antigo = !somAoChegar;

  // True only when the program answered with settings. A missing method gives undefined here, and
  // like a failure it leaves `som` as it was.
  async function pedir(pergunta: Promise<SomDoWhatsapp | Falha> | undefined): Promise<boolean> {
    const resposta = pergunta && (await respostaDe(pergunta, ''));
    if (!resposta || ehFalha(resposta)) return false;
    mudar(resposta);
    return true;
  }
  // Does nothing where the bridge cannot ring, and a failed ring is passed over in silence.
  const ouvir = () => testarSom?.().catch(() => {});

  useEffect(() => {
    pedir(somAoChegar?.());
  }, []);

  return (
    <div class="som">
      <Chave
        rotulo="🔔 Som ao chegar mensagem"
        dica={antigo ? ATUALIZE : DICA}
        ligada={!antigo && som.ligado !== false}
        desabilitada={antigo}
        aoMudar={(ligado) => {
          mudar({ ...som, ligado });
          pedir(definirSomAoChegar?.(ligado));
        }}
      />
      {definirToqueDoWhatsapp && som.toques && som.toques.length > 0 && (
        <select
          id="toqueDoWhatsapp"
          class="escolha"
          title="Qual som toca quando chega mensagem"
          value={som.toque}
          onChange={async (evento) => {
            const toque = evento.currentTarget.value;
            mudar({ ...som, toque });
            // Rings only after the program has taken the new tone; sooner, the previous one might
            // be heard.
            if (await pedir(definirToqueDoWhatsapp(toque))) ouvir();
          }}
        >
          {som.toques.map(({ id, nome }) => (
            <option key={id} value={id}>
              {nome || id}
            </option>
          ))}
        </select>
      )}
      <button
        type="button"
        class="botao pequeno"
        title={antigo ? ATUALIZE : 'Tocar a campainha agora'}
        disabled={antigo}
        onClick={ouvir}
      >
        Ouvir
      </button>
    </div>
  );
}
