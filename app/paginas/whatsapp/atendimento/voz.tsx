/*
 * Lets the shopkeeper choose the voice that answers customers who send audio, and listen to a
 * sample of it. The choice shown comes from the record handed in, and a new one leaves through
 * `aoSalvar`, whose answer becomes the failure line under the field. Without voices to offer, the
 * choice gives way to a short note on the phone and to nothing elsewhere.
 */
import { useState } from 'preact/hooks';
import type { AttendantChanges, AttendantRecord } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';
import { situacaoDaVoz } from './situacaoDaVoz.ts';

/**
 * Each `genero` is compared exactly with that of the voices, so a voice with any other value would
 * appear in neither group.
 */
const GRUPOS = [
  { rotulo: 'Vozes femininas', genero: 'feminina' },
  { rotulo: 'Vozes masculinas', genero: 'masculina' },
] as const;

const COMO_FALA =
  'O robô ouve o áudio do cliente e responde falando. Valores, links e listas vão também por escrito. A voz é baixada uma vez só.';

interface Props {
  registro: AttendantRecord;
  /** Answers why it was not saved; empty when it was. */
  aoSalvar(mudancas: AttendantChanges): Promise<string>;
}

/** The voice in which customers who speak are answered, as far as this program has one. */
export function VozDasRespostas({ registro, aoSalvar }: Props) {
  const { noCelular } = useMesa();
  const { voz = '', vozes = [], amostras = '' } = registro;
  // Holds the last answer of `aoSalvar`: an empty one, after a save that worked, also clears an
  // earlier failure.
  const [falha, dizer] = useState('');
  // An absent list counts as empty through the default above. The hooks stay before this return,
  // since they must run in the same order on each render.
  if (vozes.length === 0) {
    return noCelular ? (
      <p class="nota">
        Responder em áudio: por enquanto só no programa do computador. Aqui, quem mandar áudio recebe a
        resposta por escrito.
      </p>
    ) : null;
  }
  return (
    <section class="voz-das-respostas">
      <label class="campo">
        <span>Responder em áudio quem mandar áudio</span>
        <select
          class="escolha"
          value={voz}
          onChange={async ({ currentTarget: { value } }) => dizer(await aoSalvar({ voz: value }))}
        >
          <option value="">Não — responder só por escrito</option>
          {GRUPOS.map(({ rotulo, genero }) => (
            <optgroup key={genero} label={rotulo}>
              {vozes
                .filter((uma) => uma.genero === genero)
                .map(({ id, nome }) => (
                  <option key={id} value={id}>
                    {nome}
                  </option>
                ))}
            </optgroup>
          ))}
        </select>
      </label>
      <Amostra key={voz} endereco={voz && `${amostras}/${voz}.mp3`} />
      <p class="nota">
        {situacaoDaVoz(registro) || (voz ? COMO_FALA : 'Quem mandar áudio recebe a resposta por escrito.')}
      </p>
      {falha && <p class="nota ruim">Não salvou: {falha}</p>}
    </section>
  );
}

/**
 * The caller keys this by voice, so another choice brings a fresh button and takes the playing
 * sample off the page. With `amostras` 'sons' and `voz` 'ana' the address is 'sons/ana.mp3';
 * without a voice it is empty and the button is disabled.
 */
function Amostra({ endereco }: { endereco: string }) {
  const [tocando, tocar] = useState(false);
  return (
    <>
      <button type="button" class="botao" disabled={!endereco} onClick={() => tocar(!tocando)}>
        {tocando ? '■ Parar' : '▶ Ouvir'}
      </button>
      {tocando && (
        // biome-ignore lint/a11y/useMediaCaption: it is there for its sound alone.
        <audio autoplay src={endereco} onEnded={() => tocar(false)} onError={() => tocar(false)} />
      )}
    </>
  );
}
