import { numeroDe, registroDe, textoDe } from '../base/valores.ts';

/** What the maker says of a package of the point of sale. */
export interface PackageInfo {
  /** Its name as well: no two packages are published at the same time. */
  publicadoEm: string;
  /** NaN when it is not told. */
  tamanho: number;
  /** Empty when it is not told. */
  sha256: string;
}

/** The package of every shop, the one that some try first, and the one that was every shop's before. */
export type Pacote = 'nuvrapdv' | 'nuvrapdv-teste' | 'nuvrapdv-anterior';

const PRAZO_DA_INFO_MS = 20_000;
const PRAZO_DO_PACOTE_MS = 90_000;

export type Cobrador = ReturnType<typeof abrirCobrador>;

/** The maker's payment worker, which gives out those packages, by whichever of its addresses answers. */
export function abrirCobrador(enderecos: readonly string[], buscar: typeof fetch) {
  /** Null for what is not published. Throws when no address could tell. */
  async function pedir(rota: string, prazoMs: number): Promise<Uint8Array<ArrayBuffer> | null> {
    let falha: unknown = new Error('nenhum endereço respondeu');
    for (const endereco of enderecos) {
      try {
        const resposta = await buscar(`${endereco}/download/${rota}`, {
          headers: { 'User-Agent': 'NuvraRazidi-canal' },
          signal: AbortSignal.timeout(prazoMs),
        });
        if (resposta.ok) return new Uint8Array(await resposta.arrayBuffer());
        await resposta.body?.cancel();
        if (resposta.status === 404) return null;
        falha = new Error(`HTTP ${resposta.status}`);
      } catch (erro) {
        falha = erro;
      }
    }
    throw falha;
  }

  return {
    async lerInfo(pacote: Pacote): Promise<PackageInfo | null> {
      const corpo = await pedir(`${pacote}-info`, PRAZO_DA_INFO_MS);
      if (!corpo) return null;
      const info = registroDe(JSON.parse(Buffer.from(corpo).toString()));
      const publicadoEm = textoDe(info.publicado_em);
      if (info.success !== true || !publicadoEm) return null;
      return { publicadoEm, tamanho: numeroDe(info.tamanho), sha256: textoDe(info.sha256) };
    },
    baixar: (pacote: Pacote) => pedir(`${pacote}.zip`, PRAZO_DO_PACOTE_MS),
  };
}
