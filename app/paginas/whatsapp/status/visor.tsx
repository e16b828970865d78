/*
 * Shows one status over the list and keeps no place of its own. Each step asks andar for the next
 * place and hands it up through aoAndar, and the parent renders the viewer again with it. A status
 * not seen before is marked first with the parent, then in the program through the bridge.
 */
import { useEffect } from 'preact/hooks';
import { Camada } from '../../pecas/camada.tsx';
import { Figura } from '../../pecas/figura.tsx';
import type { StatusPerson, StatusPost } from '../contrato.ts';
import { useMidia } from '../imagens/midias.ts';
import { horaDe } from '../mesa/datas.ts';
import { useMesa } from '../mesa/mesa.ts';
import { andar, type NoStatus, nomeDe } from './regras.ts';

interface Props {
  aberto: NoStatus;
  /**
   * The panel passes the whole list, not the searched one, so going on can reach people the search
   * hides.
   */
  pessoas: readonly StatusPerson[];
  jaVisto: (post: StatusPost) => boolean;
  aoVer: (post: StatusPost) => void;
  /** Null closes. */
  aoAndar: (lugar: NoStatus | null) => void;
  aoResponder: (pessoa: StatusPerson) => void;
}

export function VisorDeStatus({ aberto, pessoas, jaVisto, aoVer, aoAndar, aoResponder }: Props) {
  const { ponte } = useMesa();
  const { pessoa, indice } = aberto;
  const post = pessoa.status[indice];
  useEffect(() => {
    if (!post || jaVisto(post)) return;
    aoVer(post);
    // The parent's mark stands even when this fails. A bridge without verStatus skips the whole
    // chain, the catch included.
    ponte.verStatus?.(post.id).catch(() => {});
  }, [post]);
  // Has to stay below the hooks, which must run in the same order at each render. A person without
  // statuses opens at 0 and ends here.
  if (!post) return null;

  // After the last status, with nobody new left, andar gives null and the viewer closes.
  const passar = (passo: 1 | -1) => aoAndar(andar(aberto, passo, pessoas, jaVisto));
  return (
    <Camada
      class="tela visor-de-status"
      aria-label={`Status de ${nomeDe(pessoa)}`}
      aoFechar={() => aoAndar(null)}
      onKeyDown={({ key }) => {
        // The button is disabled at the first status but the key is not; andar then gives the same
        // place back.
        if (key === 'ArrowLeft') passar(-1);
        if (key === 'ArrowRight') passar(1);
      }}
    >
      <div class="barras">
        {pessoa.status.map(({ id }, i) => (
          <i key={id} class={i <= indice ? 'vista' : undefined} />
        ))}
      </div>
      <header>
        <strong>
          {nomeDe(pessoa)} · {horaDe(post.quando)}
        </strong>
        <Figura nome="Fechar (Esc)" onClick={() => aoAndar(null)}>
          ✕
        </Figura>
      </header>
      {post.midia ? <ComMidia key={post.id} post={post} /> : <p class="letreiro">{post.texto}</p>}
      <footer>
        <button type="button" class="botao" disabled={indice === 0} onClick={() => passar(-1)}>
          ‹ Anterior
        </button>
        {!pessoa.minha && (
          <button
            type="button"
            class="botao"
            title="Abrir a conversa com esta pessoa"
            onClick={() => aoResponder(pessoa)}
          >
            💬 Responder
          </button>
        )}
        <button type="button" class="botao" onClick={() => passar(1)}>
          Próximo ›
        </button>
      </footer>
    </Camada>
  );
}

/**
 * The caller keys this by the status id, so another status starts with a player of its own. Every
 * tipo but video and audio is loaded and drawn as an image.
 */
function ComMidia({ post: { id, tipo, texto } }: { post: StatusPost }) {
  const ehFilme = tipo === 'video';
  const midia = useMidia(useMesa().midias, id, ehFilme ? 'video' : tipo === 'audio' ? 'audio' : 'imagem');
  return (
    <figure>
      {!midia ? (
        <p>Carregando…</p>
      ) : !midia.ok ? (
        <p>{midia.erro || 'não consegui abrir este status'}</p>
      ) : tipo === 'audio' ? (
        // biome-ignore lint/a11y/useMediaCaption: a contact's status has no captions.
        <audio controls autoplay src={midia.midia.url} />
      ) : ehFilme ? (
        // biome-ignore lint/a11y/useMediaCaption: a contact's status has no captions.
        <video controls autoplay playsInline src={midia.midia.url} />
      ) : (
        <img src={midia.midia.url} alt={texto} />
      )}
      {texto && <figcaption>{texto}</figcaption>}
    </figure>
  );
}
