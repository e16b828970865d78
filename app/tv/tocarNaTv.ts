import { type DlnaDevice, enderecoQueATvTem, estado, pedir } from './dlna.ts';
import { CARACTERISTICAS } from './servidorDoVideo.ts';
import { escaparXml } from './xml.ts';

/** Many televisions look at the video before they answer, over a slow wi-fi. */
const MS_PARA_TOCAR = 30_000;

interface Opcoes {
  titulo: string;
  msParaTocar?: number;
  /** Somebody has stopped it meanwhile: nothing more is sent. */
  sinal?: AbortSignal;
}

/** Hands the television the address of the video and starts it; fails when it does not take it or does not play. */
export async function tocar(
  tv: Pick<DlnaDevice, 'controle' | 'servico'>,
  url: string,
  { titulo, msParaTocar = MS_PARA_TOCAR, sinal }: Opcoes,
): Promise<void> {
  const opcoes = { ms: msParaTocar, sinal };
  const calada = (pedido: string) =>
    new Error(`a TV não respondeu em ${Math.ceil(msParaTocar / 1000)} s ao pedido de ${pedido}`);

  const video = { CurrentURI: url, CurrentURIMetaData: cartaoDoVideo(url, titulo) };
  try {
    await pedir(tv, 'SetAVTransportURI', video, opcoes);
  } catch (erro) {
    if (!passouDoPrazo(erro)) throw erro;
    if ((await enderecoQueATvTem(tv)) !== url) throw calada('receber o vídeo');
  }
  sinal?.throwIfAborted();
  try {
    await pedir(tv, 'Play', { Speed: '1' }, opcoes);
  } catch (erro) {
    sinal?.throwIfAborted();
    // Late, or refused because it has already begun: what counts is what it does.
    const agora = await estado(tv).catch(() => '');
    if (agora === 'PLAYING' || agora === 'TRANSITIONING') return;
    throw passouDoPrazo(erro) ? calada('começar a tocar') : erro;
  }
}

const passouDoPrazo = (erro: unknown): boolean => erro instanceof Error && erro.name === 'TimeoutError';

const cartaoDoVideo = (url: string, titulo: string): string =>
  [
    '<DIDL-Lite xmlns="urn:schemas-upnp-org:metadata-1-0/DIDL-Lite/"',
    ' xmlns:dc="http://purl.org/dc/elements/1.1/" xmlns:upnp="urn:schemas-upnp-org:metadata-1-0/upnp/">',
    `<item id="0" parentID="-1" restricted="1"><dc:title>${escaparXml(titulo)}</dc:title>`,
    '<upnp:class>object.item.videoItem</upnp:class>',
    `<res protocolInfo="http-get:*:video/mp4:${CARACTERISTICAS}">${escaparXml(url)}</res></item></DIDL-Lite>`,
  ].join('');
