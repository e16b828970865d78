import type { ConexaoWhatsapp } from './conexao.ts';
import type { PhotoResult } from './tipos.ts';

/** WhatsApp's picture addresses expire; this covers a working day. */
const VALIDADE_DA_FOTO = 6 * 60 * 60 * 1000;
const MS_ENTRE_FOTOS = 500;
const FOTOS_LEMBRADAS = 2000;

/** The address of a contact's picture; null for who has none, or hides it from the shop. */
export type Fotos = Map<string, { url: string | null; quando: number }>;

export function fotoDoContato(conexao: ConexaoWhatsapp, telefone: string): Promise<PhotoResult> {
  return foto(conexao, telefone, conexao.fotos, 'preview');
}

export async function fotoGrandeDoContato(conexao: ConexaoWhatsapp, telefone: string): Promise<PhotoResult> {
  const grande = await foto(conexao, telefone, conexao.fotosGrandes, 'image');
  const chave = conexao.caixaDeEntrada.chaveDaConversa(telefone);
  // Who has no picture has no small one either, and the list need not ask.
  if (grande.ok && !grande.url && chave && !conexao.fotos.has(chave))
    lembrar(conexao, conexao.fotos, chave, null);
  return grande;
}

/**
 * Never a reason for an error on the screen, and never a burst: a list of thirty people asks one picture at a time,
 * and whoever has none is remembered like the others.
 */
async function foto(
  conexao: ConexaoWhatsapp,
  telefone: string,
  fotos: Fotos,
  tamanho: 'preview' | 'image',
): Promise<PhotoResult> {
  const { caixaDeEntrada } = conexao;
  const chave = caixaDeEntrada.chaveDaConversa(telefone);
  if (!chave) return { ok: false, erro: 'faltou número' };
  const lembrada = fotos.get(chave);
  if (lembrada && conexao.agora() - lembrada.quando < VALIDADE_DA_FOTO)
    return { ok: true, url: lembrada.url };
  if (!conexao.vivo) return { ok: false, erro: 'o WhatsApp não está conectado' };
  const jid = caixaDeEntrada.jidPara(chave);
  if (!jid) return { ok: false, erro: 'essa conversa não tem endereço' };

  const vez = conexao.filaDasFotos.then(async () => {
    const { vivo } = conexao;
    // Nobody was asked, so there is nothing to remember.
    if (!vivo) return null;
    const url = await vivo.foto(jid, tamanho).catch(() => null);
    lembrar(conexao, fotos, chave, url);
    await conexao.esperar(MS_ENTRE_FOTOS);
    return url;
  });
  conexao.filaDasFotos = vez;
  return { ok: true, url: await vez };
}

function lembrar({ agora }: ConexaoWhatsapp, fotos: Fotos, chave: string, url: string | null): void {
  fotos.delete(chave);
  fotos.set(chave, { url, quando: agora() });
  const [maisAntiga] = fotos.keys();
  if (fotos.size > FOTOS_LEMBRADAS && maisAntiga !== undefined) fotos.delete(maisAntiga);
}
