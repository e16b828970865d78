/*
 * Chooses how to show a message by its state and kind: plain text, a location, a photo, a sound, a
 * film or a file to save. Photos and sounds ask useMidia for their file depending on what usePerto
 * reports, films after a click. The result is empty while waiting, then either holds a url to show
 * or a failure, which Sumiu presents with a button to try again.
 */
import { useState } from 'preact/hooks';
import { type ResultadoDaMidia, useMidia } from '../imagens/midias.ts';
import { Salvar } from '../imagens/salvar.tsx';
import { useMesa } from '../mesa/mesa.ts';
import { formatar } from './formatar.tsx';
import { Localizacao } from './localizacao.tsx';
import type { Mensagem } from './mensagens.ts';
import { usePerto } from './perto.ts';

interface Props {
  mensagem: Mensagem;
  telefone: string;
  aoAmpliar: (id: string) => void;
}

/** What a message says or shows. All of it comes from outside and is only ever text, or a file of a known kind. */
export function Conteudo({ mensagem, telefone, aoAmpliar }: Props) {
  const { id, tipo, texto, apagada, midia, midiaNoCelular, nomeDoArquivo = '' } = mensagem;
  // Checked first, so a deleted message shows its text alone even if its media fields are still
  // filled.
  if (apagada) return <Texto texto={texto} />;
  if (tipo === 'localizacao') return <Localizacao mensagem={mensagem} telefone={telefone} />;
  // Files are asked for by message id, so without one there is nothing to fetch. Locations are
  // settled above because they are drawn from their own fields and would otherwise end here as
  // plain text.
  if (!midia || !id) {
    return (
      <>
        <Texto texto={texto} />
        {midiaNoCelular && <small class="no-celular">está no celular da loja</small>}
      </>
    );
  }
  switch (tipo) {
    case 'imagem':
      return <Foto id={id} texto={texto} aoAmpliar={aoAmpliar} />;
    case 'audio':
      return <Audio id={id} texto={texto} />;
    case 'video':
      return <Filme id={id} texto={texto} nome={nomeDoArquivo} />;
    // Kinds without a viewer here get their text and a button to save the file.
    default:
      return (
        <div class="com-midia">
          <Texto texto={texto} />
          <Salvar id={id} nome={nomeDoArquivo} />
        </div>
      );
  }
}

const Texto = ({ texto }: { texto: string }) => <p class="texto">{formatar(texto)}</p>;

function Foto({ id, texto, aoAmpliar }: { id: string; texto: string; aoAmpliar: (id: string) => void }) {
  const { midias } = useMesa();
  // Counts the retries: after a failure it goes from 0 to 1, and the new number is what tells
  // useMidia to ask again.
  const [vez, tentar] = useState(0);
  const [lugar, perto] = usePerto<HTMLDivElement>();
  const foto = useMidia(midias, id, 'imagem', perto, vez);
  // The stock text of a photo is not repeated as its caption. The value is then false, and an
  // empty text is falsy as well, so neither draws a paragraph.
  const legenda = texto !== '📷 Foto' && texto;
  return (
    <div ref={lugar} class="com-midia">
      {foto?.ok === false ? (
        <Sumiu oQue="📷 Foto" falha={foto} aoTentar={() => tentar(vez + 1)} />
      ) : (
        <button type="button" class="foto" title="Clique para ampliar" onClick={() => aoAmpliar(id)}>
          {foto && <img src={foto.midia.url} alt={texto} />}
        </button>
      )}
      {legenda && <Texto texto={legenda} />}
      {foto?.ok !== false && <Salvar id={id} nome="" foto={foto?.midia.mime ?? 'image/jpeg'} />}
    </div>
  );
}

function Audio({ id, texto }: { id: string; texto: string }) {
  const { midias } = useMesa();
  const [vez, tentar] = useState(0);
  const [lugar, perto] = usePerto<HTMLDivElement>();
  const audio = useMidia(midias, id, 'audio', perto, vez);
  return (
    <div ref={lugar} class="com-som">
      {audio?.ok === false ? (
        <Sumiu oQue={texto} falha={audio} aoTentar={() => tentar(vez + 1)} />
      ) : (
        // biome-ignore lint/a11y/useMediaCaption: a customer's voice message has no captions.
        <audio controls src={audio?.midia.url} title={texto} />
      )}
    </div>
  );
}

/** A film is fetched when somebody wants to see it: it is large, and most are never opened. */
function Filme({ id, texto, nome }: { id: string; texto: string; nome: string }) {
  const { midias } = useMesa();
  const [vez, pedir] = useState(0);
  // The counter does two jobs here. At 0 nobody has asked and fetching is off; the first click
  // makes it 1, and a retry 2 or more. Between the click and the answer filme is empty, and the
  // disabled button reads 'Carregando…'.
  const filme = useMidia(midias, id, 'video', vez > 0, vez);
  return (
    <div class="com-midia">
      {filme?.ok ? (
        // biome-ignore lint/a11y/useMediaCaption: a customer's film has no captions.
        <video controls autoplay playsInline src={filme.midia.url} />
      ) : filme ? (
        <Sumiu oQue="🎥 Vídeo" falha={filme} aoTentar={() => pedir(vez + 1)} />
      ) : (
        <button type="button" class="filme" disabled={vez > 0} onClick={() => pedir(1)}>
          {vez > 0 ? 'Carregando…' : '▶ Ver o vídeo'}
        </button>
      )}
      {texto !== '🎥 Vídeo' && <Texto texto={texto} />}
      <Salvar id={id} nome={nome} />
    </div>
  );
}

interface PropsDoSumiu {
  oQue: string;
  /**
   * Narrowed to the failed result, so there is an erro to show.
   */
  falha: Extract<ResultadoDaMidia, { ok: false }>;
  aoTentar: () => void;
}

const Sumiu = ({ oQue, falha, aoTentar }: PropsDoSumiu) => (
  <div class="sumiu">
    <span>{oQue}</span>
    <small>{falha.erro}</small>
    <button type="button" class="elo" onClick={aoTentar}>
      Tentar de novo
    </button>
  </div>
);
