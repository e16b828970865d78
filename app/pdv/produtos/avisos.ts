/**
 * Both run in a page after each load, and tell it what this program can do: a page that is not told offers nothing
 * that nobody would carry out. The maker's phone app runs the same text in the same pages, so it stands here whole.
 */
export const AVISO_LEVA_PRODUTO = `window.__cascaLevaProduto = true;
if (typeof prepararCaixinhaDaVitrine === 'function') prepararCaixinhaDaVitrine();
window.__cascaAtualizaOCaixa = true;
if (typeof conferirSeSaiuVersaoNova === 'function') conferirSeSaiuVersaoNova();
`;

/** For pages that keep products too, but whose program this one does not restart. */
export const AVISO_LEVA_PRODUTO_PARA_A_VITRINE = `window.__cascaLevaProduto = true;
if (typeof prepararCaixinhaDaVitrine === 'function') prepararCaixinhaDaVitrine();
`;
