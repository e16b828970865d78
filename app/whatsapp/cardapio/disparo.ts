import { type ContaDaLoja, chamarPelaLoja } from '../../base/contaDaLoja.ts';
import type { Resposta } from '../../base/resposta.ts';
import { registroDe } from '../../base/valores.ts';
import type { ConexaoWhatsapp } from '../conexao.ts';
import type { TodaysMenu } from '../pedido/tipos.ts';
import type { LembrancaDoDisparo } from './lembrancaDoDisparo.ts';
import { pessoaDe, quemRecebe, ultimaVontade } from './quemRecebe.ts';

/** The shop's WhatsApp, as far as the menu's way to the customers needs it. */
export type ConexaoDoDisparo = Pick<ConexaoWhatsapp, 'vivo' | 'enviar'> & {
  caixaDeEntrada: Pick<ConexaoWhatsapp['caixaDeEntrada'], 'lista' | 'conversa' | 'chaveDaConversa'>;
};

export interface Andamento {
  /** Whose turn has come. */
  feitos: number;
  total: number;
}

interface Opcoes {
  conta: ContaDaLoja;
  /** Null while there is no connection. */
  conexao: ConexaoDoDisparo | null;
  lembranca: LembrancaDoDisparo;
  esperar(ms: number): Promise<unknown>;
}

/** Messages to people who did not ask for one, any faster, get a number banned. */
const PAUSA_ENTRE_ENVIOS_MS = 4000;
/** WhatsApp takes messages first and refuses them afterwards; whoever goes on then loses the number. */
const RECUSAS_ATE_PARAR = 3;
const SEGUNDOS_DE_ESPERA = 20;
const RODAPE = '_Para não receber mais o cardápio, responda *parar*._';

type MenuMandado = Resposta<{
  enviados: number;
  falharam: number;
  /** It ended early, because WhatsApp refused one message after the other. */
  barrado: boolean;
}>;

/** Sends today's menu to the customers in the store's contact book, one after the other. */
export async function disparar(
  cardapio: TodaysMenu | null,
  { conta, conexao, lembranca, esperar }: Opcoes,
  aoAndar: (andamento: Andamento) => void,
): Promise<MenuMandado> {
  const texto = cardapio?.texto.trim();
  if (!texto) return { ok: false, erro: 'não há cardápio de hoje para mandar' };
  if (!conexao?.vivo) return { ok: false, erro: 'o WhatsApp não está conectado' };
  const agenda = await lerAgenda(conta);
  if (!agenda.ok) return agenda;
  if (agenda.clientes.length === 0) return { ok: false, erro: 'a sua agenda de clientes está vazia' };

  const { caixaDeEntrada } = conexao;
  // Who stood behind a hidden address then may be known by phone now.
  const pessoaDeAgora = (telefone: string) => pessoaDe(caixaDeEntrada.chaveDaConversa(telefone) ?? telefone);
  for (const conversa of caixaDeEntrada.lista()) {
    const parou = ultimaVontade(conversa);
    if (parou) lembranca.parou(conversa.telefone, true);
    if (parou !== false) continue;
    for (const um of lembranca.pararam()) {
      if (pessoaDeAgora(um) === pessoaDe(conversa.telefone)) lembranca.parou(um, false);
    }
  }
  const escolher = (contatos: readonly unknown[]) =>
    quemRecebe(contatos, {
      jaRecebeu: lembranca.jaRecebeu(),
      pararam: new Set([...lembranca.pararam()].map(pessoaDeAgora)),
      conversa: (telefone) => caixaDeEntrada.conversa(telefone),
    });
  const destinatarios = escolher(agenda.clientes);
  if (destinatarios.length === 0) {
    return { ok: false, erro: 'todo mundo da sua agenda já recebeu o cardápio hoje' };
  }

  const enviadas: Enviada[] = [];
  const foiRecusada = ({ telefone, id }: Enviada) =>
    caixaDeEntrada
      .conversa(telefone)
      ?.mensagens.some((mensagem) => mensagem.id === id && mensagem.recusada) ?? false;
  const barrado = () =>
    enviadas.length >= RECUSAS_ATE_PARAR && enviadas.slice(-RECUSAS_ATE_PARAR).every(foiRecusada);
  let falharam = 0;
  for (const [feitos, destinatario] of destinatarios.entries()) {
    aoAndar({ feitos, total: destinatarios.length });
    if (feitos > 0) await esperar(PAUSA_ENTRE_ENVIOS_MS);
    if (barrado()) break;
    // In twenty minutes somebody may have asked the shop to stop.
    if (escolher([destinatario]).length === 0) continue;
    const enviada = await mandar(destinatario.telefone, `${texto}\n\n${RODAPE}`, conexao, lembranca);
    if (enviada) enviadas.push(enviada);
    else falharam++;
  }
  const recusadas = enviadas.filter(foiRecusada);
  for (const { telefone } of recusadas) lembranca.naoRecebeu(telefone);
  return {
    ok: true,
    enviados: enviadas.length - recusadas.length,
    falharam: falharam + recusadas.length,
    barrado: barrado(),
  };
}

interface Enviada {
  telefone: string;
  id: string | null;
}

/** Null for what did not go. */
async function mandar(
  telefone: string,
  mensagem: string,
  conexao: ConexaoDoDisparo,
  lembranca: LembrancaDoDisparo,
): Promise<Enviada | null> {
  const { vivo } = conexao;
  if (!vivo) return null;
  // Before it goes: a power cut must not make it go twice.
  lembranca.recebeu(telefone);
  const enviada = await conexao.enviar(telefone, mensagem, { daAgendaDaLoja: true });
  if (enviada.ok) return { telefone, id: enviada.id };
  // A connection that broke meanwhile may have carried it.
  if (conexao.vivo === vivo) lembranca.naoRecebeu(telefone);
  return null;
}

async function lerAgenda(conta: ContaDaLoja): Promise<Resposta<{ clientes: readonly unknown[] }>> {
  const resposta = await chamarPelaLoja(conta, 'clientes', { segundos: SEGUNDOS_DE_ESPERA });
  if (resposta.ok) {
    const { dados } = resposta;
    const clientes = Array.isArray(dados) ? dados : registroDe(dados).clientes;
    return { ok: true, clientes: Array.isArray(clientes) ? clientes : [] };
  }
  if (resposta.status !== null) return { ok: false, erro: 'não consegui ler a sua agenda de clientes' };
  const erro = resposta.enviado
    ? `não consegui ler a sua agenda (${resposta.erro})`
    : 'a sua conta ainda não tem uma loja na Vitrine';
  return { ok: false, erro };
}
