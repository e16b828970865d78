import { baixarJson } from '../../base/baixar.ts';
import { registroDe, textoDe } from '../../base/valores.ts';
import { ENDERECO_DO_PDV } from '../ligacao.ts';

const SILENCIO_DO_CAIXA_MS = 1500;

/** Any till tells who is signed in to it; one that is busy or starting does not answer. */
export async function seApresentaComoCaixa(buscar: typeof fetch): Promise<boolean> {
  try {
    const resposta = await buscar(`${ENDERECO_DO_PDV}/api/auth/status`, {
      signal: AbortSignal.timeout(SILENCIO_DO_CAIXA_MS),
    });
    return typeof registroDe(await resposta.json()).logged_in === 'boolean';
  } catch {
    return false;
  }
}

/** Whether the till's screen has no sale in progress; null when it cannot tell, as the older ones. */
export async function perguntarSeOCaixaEstaOcioso(buscar: typeof fetch): Promise<boolean | null> {
  try {
    const resposta = await buscar(`${ENDERECO_DO_PDV}/api/caixa/ocioso`, {
      signal: AbortSignal.timeout(SILENCIO_DO_CAIXA_MS),
    });
    const { ocioso } = registroDe(await resposta.json());
    return resposta.status === 200 && typeof ocioso === 'boolean' ? ocioso : null;
  } catch {
    return null;
  }
}

/** When the package that every shop runs was published, in ms since 1970; 0 when nobody tells. */
export async function quandoOPacoteFoiPublicado(cobradores: string[], buscar: typeof fetch): Promise<number> {
  for (const cobrador of cobradores) {
    const pacote = registroDe(await baixarJson(`${cobrador}/download/nuvrapdv-info`, buscar));
    const quando = Date.parse(textoDe(pacote.publicado_em));
    if (quando) return quando;
  }
  return 0;
}
