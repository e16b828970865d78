/*
 * Searches for the shop's televisions, records the poster as a video and sends it to the chosen
 * one, all through the desktop program's `tvDaLoja`. What is on air is asked of that program once
 * and then followed by its own notices. Without the program nothing is shown.
 */
import { useEffect, useState } from 'preact/hooks';
import { Botao } from './botao.tsx';
import { janela, type SituacaoDaTv, type TvDaLoja } from './programa.ts';
import { type Cartaz, gravarVideo } from './videoDoEncarte.ts';

const NO_AR: Record<SituacaoDaTv['estado'], string> = {
  parada: '',
  ligando: 'Ligando…',
  transmitindo: 'Transmitindo',
  erro: 'Não passou',
  caiu: 'Parou',
};

/** The offers on the shop's screens, where the program around this page can send them there. */
export function NaTv({ cartaz }: { cartaz: Cartaz }) {
  const programa = janela.tvDaLoja;
  // Null before the first search, empty after one that found nothing; only the second shows the
  // hint about the wi-fi.
  const [tvs, setTvs] = useState<TvDaLoja[] | null>(null);
  const [situacao, setSituacao] = useState<SituacaoDaTv>({ estado: 'parada' });
  const [aviso, setAviso] = useState('');
  const [liberar, setLiberar] = useState(false);
  useEffect(() => {
    programa?.situacao().then(setSituacao, () => {});
    // What `aoMudar` returns becomes the effect's cleanup.
    return programa?.aoMudar(setSituacao);
  }, [programa]);
  // Stands below the hooks, which must run in the same order at each render.
  if (!programa) return null;

  async function procurar(): Promise<void> {
    setAviso('');
    const resposta = await programa?.procurar();
    if (resposta?.ok) setTvs(resposta.tvs);
    else setAviso(resposta?.motivo ?? '');
  }

  // A television that gives no orientation counts as `deitado`, and the video is recorded and sent
  // with the same value. Success returns early; a refusal shows its reason and, only when the
  // program says so, the Windows button.
  async function passar({ id, orientacao = 'deitado' }: TvDaLoja): Promise<void> {
    setAviso('Gravando o vídeo…');
    setLiberar(false);
    const bytes = await gravarVideo(cartaz, orientacao);
    setAviso('');
    const resposta = await programa?.transmitir(id, bytes, cartaz.titulo, orientacao);
    if (resposta?.ok) return setSituacao(resposta.situacao);
    setAviso(resposta?.motivo ?? '');
    setLiberar(resposta?.podeLiberarNoWindows === true);
  }

  async function liberarNoWindows(): Promise<void> {
    const resposta = await programa?.liberarNoWindows();
    // The button stays only after an explicit refusal, so that it can be tried again.
    setLiberar(resposta?.ok === false);
    setAviso(resposta?.ok ? resposta.recado : (resposta?.motivo ?? ''));
  }

  async function parar(): Promise<void> {
    await programa?.parar();
    setSituacao({ estado: 'parada' });
  }

  const { estado, tv, motivo } = situacao;
  return (
    <section class="naTv">
      <h2>Na TV da loja</h2>
      {tv && (
        <p class={`situacao ${estado}`} role="status">
          <strong>{NO_AR[estado]}</strong> {tv.nome}
          {estado === 'caiu' && <small>{motivo}</small>}
        </p>
      )}
      {aviso && <p role="alert">{aviso}</p>}
      {liberar && (
        <Botao principal aoTocar={liberarNoWindows}>
          Liberar no Windows
        </Botao>
      )}
      <Botao aoTocar={procurar}>{tvs ? 'Procurar de novo' : 'Procurar TVs'}</Botao>
      {/* Always there: the monitor on the cable goes on after a restart, of which this page knows nothing. */}
      <Botao aoTocar={parar}>Parar</Botao>
      {tvs?.length === 0 && <p>Nenhuma TV apareceu. Ela está ligada, e no mesmo wi-fi?</p>}
      {tvs?.map((uma) => (
        <Botao key={uma.id} aoTocar={() => passar(uma)}>
          {uma.nome}
        </Botao>
      ))}
    </section>
  );
}
