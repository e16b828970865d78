import { registroDe, textoDe } from '../base/valores.ts';

const ID_DA_LOJA = /^[\w-]{6,64}$/;
const CHAVE_DA_LOJA = /^[\w-]{8,80}$/;

/**
 * The public page of a store. The id may come from a half-written session file or from a page: one that does not
 * look like an id gives the site's front page, never a broken address.
 */
export function enderecoDaLoja(site: string, id: unknown, chave: unknown): string {
  const loja = textoDe(id).trim();
  if (!ID_DA_LOJA.test(loja)) return `${site}/`;
  const segredo = textoDe(chave).trim();
  return `${site}/stores/${loja}${CHAVE_DA_LOJA.test(segredo) ? `?chave=${segredo}` : ''}`;
}

/**
 * A customer's walk through the store must not be interrupted, so the tab is moved only from where it was born
 * before the store was known: the site's front page, or the store's page without the key of a private store.
 */
export function podeSairDoLugar(agora: string, certo: string): boolean {
  if (/^https?:\/\/[^/]+\/?$/.test(agora)) return true;
  const [semChave, chave] = certo.split('?');
  return chave !== undefined && agora === semChave;
}

export interface ContaDaLoja {
  sessao(): Readonly<{ store_id: string; loja_chave: string }> | null;
  relerAChaveDaLoja(): Promise<unknown>;
}

interface Opcoes {
  /** Origin of the public store site. */
  site: string;
  conta: ContaDaLoja;
  /** The address that the tab shows: null while there is no tab, empty while its first page is on its way. */
  onde: () => string | null;
  ir: (endereco: string) => void;
}

interface AbaDaLoja {
  enderecoDaLojaAgora(): string;
  /** The web panel tells which store it is showing; false when that is no store. */
  lojaEscolhida(loja: unknown): boolean;
  acertar(): Promise<void>;
  /** Another account came: the panel has not chosen among its stores yet. */
  esquecer(): void;
}

/** The tab "Ver loja": the store that the panel shows, else the account's own. */
export function criarAbaDaLoja({ site, conta, onde, ir }: Opcoes): AbaDaLoja {
  let escolhida: { id: string; chave: string } | undefined;

  function enderecoDaLojaAgora(): string {
    if (escolhida) return enderecoDaLoja(site, escolhida.id, escolhida.chave);
    const daConta = conta.sessao();
    return enderecoDaLoja(site, daConta?.store_id, daConta?.loja_chave);
  }

  /** `aCaminho`: where the tab's first page was sent. */
  function levar(pode: (agora: string, certo: string) => boolean, aCaminho = ''): void {
    const mostra = onde();
    const agora = mostra || aCaminho;
    const certo = enderecoDaLojaAgora();
    if (mostra !== null && agora !== certo && pode(agora, certo)) ir(certo);
  }

  return {
    enderecoDaLojaAgora,
    lojaEscolhida(loja) {
      const lida = registroDe(loja);
      const id = textoDe(lida.id).trim();
      const chave = textoDe(lida.chave).trim();
      if (!ID_DA_LOJA.test(id)) return false;
      const repetida = escolhida?.id === id && escolhida.chave === chave;
      escolhida = { id, chave };
      // The panel announces its store at every load; only another store is worth losing one's place for.
      if (!repetida) levar(() => true);
      return true;
    },
    async acertar() {
      const antes = enderecoDaLojaAgora();
      levar(podeSairDoLugar, antes);
      // The store may have been made private, or public, since the account last looked.
      await conta.relerAChaveDaLoja().catch(() => {});
      levar(podeSairDoLugar, antes);
    },
    esquecer() {
      escolhida = undefined;
      levar(() => true);
    },
  };
}
