/*
 * Takes a photo with the device's camera and hands it over as a JPEG file. An effect opens the
 * stream and feeds the video; `fotografar` copies one frame of it into a blob, which is shown for
 * approval before `aoMandar` gets it. Turning the camera round closes the stream and opens
 * another, and closing the window releases both the stream and the preview's address.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';
import { Camada } from '../../pecas/camada.tsx';

const QUALIDADE = 0.85;
const SEM_CAMERA =
  'Não consegui abrir a câmera. Confira se o aparelho tem câmera e se o programa tem permissão — no celular, aceite o pedido e toque no 📷 de novo.';

/** Which camera is wanted; the choice lasts while the page lives. */
let lado: 'environment' | 'user' = 'environment';

interface Props {
  aoMandar: (foto: File) => void;
  aoFechar: () => void;
}

export function Camera({ aoMandar, aoFechar }: Props) {
  const video = useRef<HTMLVideoElement>(null);
  // Counts the openings. `lado` is no state, so changing it alone would neither draw again nor
  // rerun the effect that opens the camera.
  const [vez, abrir] = useState(0);
  const [falha, falhar] = useState('');
  const [foto, tirar] = useState<{ url: string; blob: Blob } | null>(null);

  // The cleanup sees the photo it was made with, so each preview address is given back when the
  // photo is replaced, dropped or the window closes.
  useEffect(() => () => URL.revokeObjectURL(foto?.url ?? ''), [foto]);

  useEffect(() => {
    let fluxo: MediaStream | null = null;
    // Belongs to this one opening: after a turn, a late answer to the earlier request finds its
    // own `aberta` false.
    let aberta = true;
    const soltar = () => {
      for (const trilha of fluxo?.getTracks() ?? []) trilha.stop();
    };
    // A turn is also a new attempt, and the button for taking the photo stays disabled while a
    // failure stands.
    falhar('');
    navigator.mediaDevices
      .getUserMedia({ video: { facingMode: lado } })
      .then((novo) => {
        fluxo = novo;
        // Closed before the camera was there: its light must not stay on.
        if (!aberta) return soltar();
        if (video.current) video.current.srcObject = novo;
      })
      .catch(() => {
        // A refusal that comes after closing or turning must not be shown over the next attempt.
        if (aberta) falhar(SEM_CAMERA);
      });
    return () => {
      aberta = false;
      soltar();
    };
  }, [vez]);

  function fotografar() {
    const { videoWidth: width = 0, videoHeight: height = 0 } = video.current ?? {};
    // The width is 0 until the first picture data arrives; a press before that does nothing.
    if (!video.current || !width) return;
    // The canvas takes the stream's own size, not the size at which the video is shown, so no
    // detail is lost to the layout.
    const quadro = Object.assign(document.createElement('canvas'), { width, height });
    quadro.getContext('2d')?.drawImage(video.current, 0, 0);
    quadro.toBlob((blob) => blob && tirar({ url: URL.createObjectURL(blob), blob }), 'image/jpeg', QUALIDADE);
  }

  // The video is hidden behind a photo, not removed: it keeps its stream, and taking another needs
  // no new request for the camera.
  return (
    <Camada
      class="tela camera"
      aria-label="Câmera"
      // A photo of a customer's product is not thrown away by a slip of the finger.
      onKeyDown={(evento) => evento.key === 'Escape' && evento.preventDefault()}
      aoFechar={aoFechar}
    >
      <video ref={video} autoplay playsInline muted hidden={foto !== null} />
      {foto && <img src={foto.url} alt="A foto que vai ser mandada" />}
      {falha && <p role="alert">{falha}</p>}
      <div class="botoes">
        {foto ? (
          <>
            <button type="button" class="botao" onClick={() => tirar(null)}>
              ↺ Tirar de novo
            </button>
            <button
              type="button"
              class="botao principal"
              onClick={() => {
                const nome = Habitos.nomeDaFoto('image/jpeg', Date.now());
                aoMandar(new File([foto.blob], nome, { type: 'image/jpeg' }));
                aoFechar();
              }}
            >
              Mandar
            </button>
          </>
        ) : (
          <>
            <button type="button" class="botao principal" disabled={falha !== ''} onClick={fotografar}>
              📸 Tirar foto
            </button>
            <button
              type="button"
              class="botao"
              title="Trocar entre a câmera da frente e a de trás"
              onClick={() => {
                // Changed before `abrir`, because the rerun effect reads it: from 'environment' at
                // `vez` 0 to 'user' at `vez` 1.
                lado = lado === 'user' ? 'environment' : 'user';
                abrir(vez + 1);
              }}
            >
              🔄 Virar
            </button>
          </>
        )}
        <button type="button" class="botao" onClick={aoFechar}>
          ✕ Fechar
        </button>
      </div>
    </Camada>
  );
}
