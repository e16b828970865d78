/*
 * Shows one photo large, either from the conversation by its id or a profile photo by its address.
 * A conversation photo is looked up in fotos, which gives the heading, the reply and save buttons
 * and its neighbours, while DaConversa fetches the file; a profile photo goes straight to Quadro.
 * The caller owns which photo is open: arrows, keys and thumbnails only call aoTrocar and wait for
 * a new foto. Quadro keeps the size and failure state of the picture on display.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { Camada } from '../../pecas/camada.tsx';
import { Figura } from '../../pecas/figura.tsx';
import type { Mensagem } from '../conversa/mensagens.ts';
import { horaDe } from '../mesa/datas.ts';
import { useMesa } from '../mesa/mesa.ts';
import { useMidia } from './midias.ts';
import { Salvar } from './salvar.tsx';

/** A photo of the conversation, or the one of the person's profile. */
export type FotoAmpliada =
  { id: string; src?: never; rotulo?: never } | { src: string; rotulo: string; id?: never };

/**
 * The id is required here because fetching, walking and replying all go by it.
 */
type Foto = Mensagem & { id: string };

interface Props {
  foto: FotoAmpliada;
  /** All photos of the conversation, to walk through. */
  fotos: readonly Foto[];
  aoTrocar: (id: string) => void;
  aoResponder: (id: string) => void;
  aoFechar: () => void;
}

/** A photo over everything, as large as the window. */
export function Ampliador({ foto, fotos, aoTrocar, aoResponder, aoFechar }: Props) {
  // Gives -1 for a profile photo, which has no id. atual is then undefined, and that alone removes
  // the buttons, the arrows and the strip.
  const lugar = fotos.findIndex(({ id }) => id === foto.id);
  const atual = fotos[lugar];
  const varias = atual !== undefined && fotos.length > 1;
  const andar = (passo: number) => {
    // Walking goes round in a circle. Adding the length keeps the remainder from being negative:
    // of 5 photos, one step back from place 0 gives (0 - 1 + 5) % 5 = 4, and one step on from
    // place 4 gives 0.
    const outra = fotos[(lugar + passo + fotos.length) % fotos.length];
    // The keys call this even for a single photo, so the check has to be here and not only around
    // the arrows.
    if (varias && outra) aoTrocar(outra.id);
  };
  return (
    <Camada
      class="tela ampliador"
      aria-label="Foto ampliada"
      aoFechar={aoFechar}
      onKeyDown={({ key }) => {
        if (key === 'ArrowLeft') andar(-1);
        if (key === 'ArrowRight') andar(1);
      }}
    >
      <header>
        <strong>
          {atual ? `${atual.minha ? 'Você' : 'Cliente'} · ${horaDe(atual.quando)}` : foto.src && foto.rotulo}
        </strong>
        {atual && (
          <>
            <button
              type="button"
              class="botao pequeno"
              title="Responder citando esta foto"
              onClick={() => {
                aoFechar();
                aoResponder(atual.id);
              }}
            >
              Responder
            </button>
            <Salvar
              id={atual.id}
              nome=""
              foto={atual.mime || 'image/jpeg'}
              rotulo="Baixar"
              dica="Salvar a foto no computador"
            />
          </>
        )}
        <Figura nome="Fechar (Esc)" onClick={aoFechar}>
          ✕
        </Figura>
      </header>
      {foto.id ? (
        <DaConversa key={foto.id} id={foto.id} aoFechar={aoFechar} />
      ) : (
        <Quadro src={foto.src ?? ''} alt={foto.rotulo || 'Foto'} aoFechar={aoFechar} />
      )}
      {varias && (
        <>
          <Figura class="seta antes" nome="Foto anterior (seta para a esquerda)" onClick={() => andar(-1)}>
            ‹
          </Figura>
          <Figura class="seta depois" nome="Próxima foto (seta para a direita)" onClick={() => andar(1)}>
            ›
          </Figura>
          <nav class="tira">
            {fotos.map(({ id }) => (
              <Miniatura key={id} id={id} atual={id === foto.id} aoTrocar={aoTrocar} />
            ))}
          </nav>
        </>
      )}
    </Camada>
  );
}

/**
 * Used both when the file could not be fetched and when the browser could not draw it.
 */
const NAO_ABRIU = 'A foto não abriu agora. Feche e tente de novo.';

/**
 * Rendered with the id as its key, so each photo starts fitted to the window and without the
 * failure of the one before.
 */
function DaConversa({ id, aoFechar }: { id: string; aoFechar: () => void }) {
  const foto = useMidia(useMesa().midias, id, 'imagem');
  if (foto?.ok === false) return <p class="nota">{NAO_ABRIU}</p>;
  // Until the file is there the address is empty; Quadro then draws its frame without an image,
  // and the same Quadro receives the address later.
  return <Quadro src={foto?.midia.url ?? ''} alt="Foto" aoFechar={aoFechar} />;
}

/** Fitted to the window at first; a click shows a larger photo in its real size, and back. */
function Quadro({ src, alt, aoFechar }: { src: string; alt: string; aoFechar: () => void }) {
  const imagem = useRef<HTMLImageElement>(null);
  // True while the photo is shown in its real size.
  const [real, mostrarReal] = useState(false);
  // True when the fitted photo is smaller than its real size, so that a click on it has something
  // to enlarge. The button works regardless of this.
  const [cresce, mudar] = useState(false);
  const [falhou, falhar] = useState(false);

  function medir() {
    // Without an image, or before it has loaded, naturalWidth is 0 and nothing is measured, which
    // also avoids dividing by zero.
    const { width = 0, height = 0, naturalWidth = 0, naturalHeight = 0 } = imagem.current ?? {};
    // A photo of 1600 × 1200 shown at 800 × 600 gives 0.5, so it can grow; one of 300 × 200 shown
    // at that size gives 1 and cannot. In real size the shown measures say nothing about the
    // fitted ones, so the last answer is kept.
    if (naturalWidth && !real) mudar(Math.min(width / naturalWidth, height / naturalHeight) < 1);
  }
  useEffect(() => {
    // A resized window can change whether the photo is shrunk. The listener is renewed with real
    // because medir sees the value from the render that created it.
    addEventListener('resize', medir);
    return () => removeEventListener('resize', medir);
  }, [real]);

  // Stands after all the hooks, which must run in the same order on every render.
  if (falhou) return <p class="nota">{NAO_ABRIU}</p>;
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard closes with Esc and has its own button for the size.
    // biome-ignore lint/a11y/noStaticElementInteractions: the dark surround is no control, it only lets go.
    <div
      class={real ? 'quadro real' : 'quadro'}
      onClick={({ target, currentTarget }) => target === currentTarget && aoFechar()}
    >
      {src && (
        // biome-ignore lint/a11y/useKeyWithClickEvents: as above.
        <img
          ref={imagem}
          class={cresce && !real ? 'cresce' : undefined}
          src={src}
          alt={alt}
          onLoad={medir}
          onError={() => falhar(true)}
          onClick={() => (real || cresce) && mostrarReal(!real)}
        />
      )}
      <button
        type="button"
        class="botao pequeno tamanho"
        title="Ver no tamanho real"
        aria-pressed={real}
        onClick={() => mostrarReal(!real)}
      >
        Tamanho real
      </button>
    </div>
  );
}

/**
 * Asks the same store as the large photo, so a file already wanted under this id is shared and not
 * fetched again. Every mounted thumbnail counts as a use, so the files in the strip stay in memory
 * until it closes.
 */
function Miniatura({ id, atual, aoTrocar }: { id: string; atual: boolean; aoTrocar: (id: string) => void }) {
  const botao = useRef<HTMLButtonElement>(null);
  const foto = useMidia(useMesa().midias, id, 'imagem');
  useEffect(() => {
    // Brings the current photo to the middle of the strip, while "nearest" scrolls vertically no
    // more than is needed.
    if (atual) botao.current?.scrollIntoView({ inline: 'center', block: 'nearest' });
  }, [atual]);
  // A photo that failed leaves no thumbnail, but the arrows still reach it because they walk
  // through fotos.
  if (foto?.ok === false) return null;
  return (
    <button
      ref={botao}
      type="button"
      aria-current={atual ? 'true' : undefined}
      aria-label="Ver esta foto"
      onClick={() => aoTrocar(id)}
    >
      {foto && <img src={foto.midia.url} alt="" />}
    </button>
  );
}
