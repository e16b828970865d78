import { paraAPagina } from '../base/naPagina.ts';
import { ligarNaTv } from './naTv.ts';

const SCRIPT = `<script>${paraAPagina(ligarNaTv)}</script>`;

/** The display's own page as a television's browser can run it: it asks this computer instead of being told. */
export const paginaDaTv = (html: string): string =>
  html
    .replace('media-src file:', "media-src 'self'")
    .replace("default-src 'none';", "default-src 'none'; connect-src 'self';")
    .replace('<script>', () => `${SCRIPT}<script>`);
