import type { MenuOption, ReplyPlan } from '../atendente/tipos.ts';
import { avisar } from '../conexao/avisos.ts';
import { type OrderForNotice, perguntouDoPedido, textoDoAcompanhamento } from '../pedido/avisoDeStatus.ts';
import { anotarTermoNaoAchado } from '../produtos/termoNaoAchado.ts';
import { comODevido } from './folego.ts';
import { responderFalando } from './ia/voz.ts';
import { mandarOCardapio } from './mandarOCardapio.ts';
import { cabeMaisUma, type Meios, type MensagemDaVez, respirar } from './meios.ts';
import { fecharOPedido, juntarAoPedido } from './pedidosDaConversa.ts';
import { anotarOsTempos, type Marcas } from './tempos.ts';
import { pedidoDeHoje } from './ultimosPedidos.ts';

const TERMOS_POR_MENSAGEM = 3;

/**
 * Carries out what the attendant decided about a message: at most one answer, and never a second try. False when it has
 * not left, and `guardada` when the next answer says it.
 */
export async function responder(
  meios: Meios,
  mensagem: MensagemDaVez,
  plano: ReplyPlan,
  marcas: Marcas,
  /** The customer spoke, and is answered in the same way where that is possible. */
  ouviu = false,
): Promise<boolean | 'guardada'> {
  const { folego } = meios;
  const { telefone } = mensagem;
  if (plano.acao === 'nada') return true;
  const devido = folego.pagar(telefone);
  if (plano.acao === 'pedido-fechado') return fecharOPedido(meios, mensagem, plano).then(() => true);
  if (plano.acao === 'somar-ao-pedido') return juntarAoPedido(meios, mensagem, plano).then(() => true);

  // "Tem alguém aí?", and her order right behind it: nobody has to come for that.
  if (plano.cabeNaProxima && plano.acao === 'opcao' && folego.escreveMais(telefone)) return false;
  const dito = await textoDaResposta(meios, mensagem, plano);
  if (!dito) return true;
  const texto = comODevido(devido, dito);
  if (plano.ficaComALoja) {
    const { nome } = mensagem;
    const chama = plano.ficaComALoja === 'chamando';
    avisar(
      meios.conexao(),
      chama ? { tipo: 'quer-gente', telefone, nome: nome ?? '' } : { tipo: 'ficou-com-a-loja', telefone },
    );
  }
  marcas.pensou = meios.agora();
  // An AI has taken its time, and she saw the shop typing.
  if (!plano.daIA) await respirar(meios, 2000, 5000, marcas.dados);
  if (plano.cabeNaProxima && folego.escreveMais(telefone)) {
    // A menu that nobody has read offers nothing.
    if (plano.acao === 'menu') return false;
    folego.guardar(telefone, texto);
    return 'guardada';
  }
  marcas.saindo = meios.agora();
  if (plano.acao === 'cardapio') return mandarOCardapio(meios, telefone, texto);
  if (ouviu && (await responderFalando(meios, telefone, texto))) return true;
  const conexao = meios.conexao();
  const enviada = await conexao.enviar(telefone, texto);
  if (enviada.ok) anotarOsTempos(conexao, mensagem, enviada.id, marcas, meios.agora());
  return enviada.ok;
}

async function textoDaResposta(
  meios: Meios,
  mensagem: MensagemDaVez,
  plano: Exclude<ReplyPlan, { acao: 'nada' | 'pedido-fechado' | 'somar-ao-pedido' }>,
): Promise<string> {
  const { pdv, atendente } = meios;
  const { telefone } = mensagem;
  if (plano.acao === 'opcao') return textoDaOpcao(meios, mensagem, plano.opcao);
  if (plano.acao !== 'identificar') return plano.texto;
  // The till's own words, its refusals too: whether a tab exists is not for the robot to say.
  const daComanda = await pdv.identificarAComanda(telefone, plano.codigo);
  return daComanda ?? atendente.dizer('conta_indisponivel', mensagem);
}

async function textoDaOpcao(meios: Meios, mensagem: MensagemDaVez, opcao: MenuOption): Promise<string> {
  const { conexao, pdv, atendente } = meios;
  const { telefone, nome } = mensagem;
  if (opcao.tipo === 'conta') {
    return (await pdv.pedirAConta(telefone)) ?? atendente.dizer('conta_indisponivel', mensagem);
  }
  // At once: somebody at the counter may reach the customer before the robot has finished its sentence.
  if (opcao.tipo === 'humano') avisar(conexao(), { tipo: 'quer-gente', telefone, nome: nome ?? '' });
  return opcao.texto;
}

/** Her last words wanted no answer, and those before them have had none. */
export async function dizerODevido({ atendente, conexao, folego }: Meios, telefone: string): Promise<void> {
  if (folego.escreveMais(telefone)) return;
  const devido = folego.pagar(telefone);
  if (devido && !atendente.pausadoNaConversa(telefone)) await conexao().enviar(telefone, devido);
}

type Dela = Pick<MensagemDaVez, 'telefone' | 'texto'>;

/** "Cadê meu pedido?" has its answer also while the attendant is off. Null when that is not what she asks. */
export async function pedidoPerguntado(
  { atendente, conta, promessas, ultimosPedidos, agora }: Meios,
  { telefone, texto }: Dela,
): Promise<OrderForNotice | null> {
  // "Demora muito?" is also what somebody asks who is making one.
  if (atendente.montandoPedido(telefone) || !perguntouDoPedido(texto, atendente.ouvir(telefone, texto)))
    return null;
  const lembrado = ultimosPedidos.de(telefone);
  if (lembrado || !atendente.podeFalarAgora(telefone)) return lembrado ?? null;
  const achado = (await pedidoDeHoje(conta, telefone, agora())) ?? promessas.pedidoDe(telefone);
  if (achado) ultimosPedidos.anotar(telefone, achado);
  return achado;
}

/** False when it is not answered here. */
export async function acompanharOPedido(meios: Meios, mensagem: Dela): Promise<boolean> {
  const { telefone } = mensagem;
  const pedido = await pedidoPerguntado(meios, mensagem);
  if (!pedido || !cabeMaisUma(meios, telefone)) return false;
  await respirar(meios, 2000, 5000);
  await meios.conexao().enviar(telefone, textoDoAcompanhamento(pedido));
  return true;
}

/** The shop can make its customers' words names of its products. Nobody waits for these calls. */
export function contarOQueNaoAchou({ conta }: Meios, plano: ReplyPlan): void {
  const termos =
    plano.acao === 'produto' && !plano.achou
      ? [plano.termo ?? '']
      : plano.acao === 'pedido'
        ? (plano.naoAchei ?? []).slice(0, TERMOS_POR_MENSAGEM)
        : [];
  for (const termo of termos) void anotarTermoNaoAchado(termo, conta);
  if ('aprendido' in plano && plano.aprendido) {
    const { termo, produto } = plano.aprendido;
    void anotarTermoNaoAchado(termo, conta, produto);
  }
}
