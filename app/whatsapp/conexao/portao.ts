import { comLimite } from '../../base/prazo.ts';
import { mensagemDe, type Resposta } from '../../base/resposta.ts';
import { ehChaveDeLid } from '../../base/telefones.ts';
import type { ConexaoWhatsapp } from './conexao.ts';
import { oQueSeAtende } from './novidades.ts';
import type { OpcoesDoTexto } from './tipos.ts';

/** Between two people who never wrote to the shop: a burst of such messages gets its number banned. */
export const MS_ENTRE_NUMEROS_NOVOS = 6000;
/** Longer than most breaks; later, only a person knows whether the answer still helps. */
const MS_PELA_LINHA = 3 * 60_000;
const UMA_HORA_EM_MS = 60 * 60 * 1000;

export type GateResult = Resposta<{
  /** The conversation's key. */
  limpo: string;
  /** The address to write to. */
  destino: string;
  /** The same, when WhatsApp has just told it. */
  jidDescoberto?: string;
}>;

/**
 * Whatever the shop sends passes here first, whoever asks for it. A number is never refused for being new: it waits
 * its turn.
 */
export async function portao(
  conexao: ConexaoWhatsapp,
  telefone: string,
  { daAgendaDaLoja = false, id }: OpcoesDoTexto = {},
): Promise<GateResult> {
  const { caixaDeEntrada } = conexao;
  const limpo = caixaDeEntrada.chaveDaConversa(telefone);
  if (!limpo) return { ok: false, erro: 'faltou número' };
  // Whoever names the id tries again by itself.
  if (!conexao.vivo && oQueSeAtende() && !id) await linhaDeVolta(conexao);
  if (!conexao.vivo) return { ok: false, erro: 'o WhatsApp não está conectado' };
  if (daAgendaDaLoja || caixaDeEntrada.podeResponder(limpo)) {
    return { ok: true, limpo, destino: caixaDeEntrada.jidPara(limpo) };
  }

  await vezDoNumeroNovo(conexao, limpo);
  const { vivo } = conexao;
  if (!vivo) return { ok: false, erro: 'o WhatsApp caiu enquanto a mensagem esperava a vez' };
  if (caixaDeEntrada.conversa(limpo)?.jid || ehChaveDeLid(limpo)) {
    return { ok: true, limpo, destino: caixaDeEntrada.jidPara(limpo) };
  }
  try {
    // Old accounts lack the ninth digit that people dial, and a message to a wrong address is lost without a word.
    const jid = await vivo.procurarNumero(limpo);
    if (jid) {
      const chave = caixaDeEntrada.apelidar(limpo, jid);
      return {
        ok: true,
        limpo: chave,
        destino: caixaDeEntrada.conversa(chave)?.jid ?? jid,
        jidDescoberto: jid,
      };
    }
    return {
      ok: false,
      erro: 'esse número não tem WhatsApp (ou está errado) — confira o DDD e o nono dígito',
    };
  } catch (erro) {
    return { ok: false, erro: `não consegui conferir o número no WhatsApp: ${mensagemDe(erro)}` };
  }
}

/** What answers a customer waits for the next line, and what she asked after it waits behind. */
async function linhaDeVolta({ desligadoDeProposito, proximaLinha }: ConexaoWhatsapp): Promise<void> {
  if (!desligadoDeProposito) await comLimite(proximaLinha.promise, MS_PELA_LINHA);
}

async function vezDoNumeroNovo(conexao: ConexaoWhatsapp, telefone: string): Promise<void> {
  const agora = conexao.agora();
  const contatos = conexao.primeirosContatos.filter(({ quando }) => agora - quando < UMA_HORA_EM_MS);
  conexao.primeirosContatos = contatos;
  // No turn lies farther ahead than those before it take, whatever has been done to the computer's clock.
  const ultimaVez = agora + contatos.length * MS_ENTRE_NUMEROS_NOVOS;
  let vez = contatos.find((contato) => contato.telefone === telefone)?.quando;
  if (vez === undefined) {
    vez = Math.min(Math.max(agora, conexao.proximaVezDeNumeroNovo), ultimaVez);
    conexao.proximaVezDeNumeroNovo = vez + MS_ENTRE_NUMEROS_NOVOS;
    contatos.push({ telefone, quando: vez });
  }
  const espera = Math.min(vez, ultimaVez) - agora;
  if (espera > 0) await conexao.esperar(espera);
}
