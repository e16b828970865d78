import { setTimeout as esperar } from 'node:timers/promises';
import type { ContaDaLoja } from '../../base/contaDaLoja.ts';
import type { TipoDeRecado } from '../../base/paginaAlheia.ts';
import { mensagemDe } from '../../base/resposta.ts';
import type { ConnectionEvent } from '../conexao.ts';
import { pedirOCardapio } from '../pedido/cardapio.ts';
import { type Andamento, type ConexaoDoDisparo, disparar } from './disparo.ts';
import { abrirLembrancaDoDisparo } from './lembrancaDoDisparo.ts';
import { type MenuPublicado, porNaVitrine } from './naVitrine.ts';
import { querParar } from './quemRecebe.ts';

type Destino = 'vitrine' | 'esconder' | 'whatsapp';

interface Opcoes {
  dirDados: string;
  conta: ContaDaLoja;
  pdv: {
    lerLigacao(): { chave: string; porta: number } | null;
    /** Shows a notice on the till's screen. */
    recado(texto: string, tipo: TipoDeRecado): void;
    /** The till's switch "on the web store"; null puts it back where it was. */
    marcar(noAr: boolean | null): void;
  };
  /** Absent where the shop's WhatsApp did not open. */
  whatsapp:
    | {
        /** Null while there is no connection. */
        conexao(): ConexaoDoDisparo | null;
        aoMudar(ouvinte: (evento: ConnectionEvent) => void): void;
      }
    | undefined;
  esperar?: (ms: number) => Promise<unknown>;
  agora?: () => number;
}

interface Recado {
  texto: string;
  tipo: TipoDeRecado;
  noAr?: boolean | null;
}

const COMECO: Record<Destino, string> = {
  vitrine: 'Mandando o cardápio de hoje na Vitrine…',
  esconder: 'Tirando o cardápio da Vitrine…',
  whatsapp: 'Mandando o cardápio de hoje no WhatsApp…',
};
/** About a minute: a notice that never goes away is in the way of the sale. */
const ENVIOS_ENTRE_RECADOS = 15;

/** What the three buttons below the till's menu do. The till alone knows what is on it today. */
export function criarCardapioDoDia(opcoes: Opcoes) {
  const { conta, pdv, whatsapp, agora = Date.now } = opcoes;
  const lembranca = abrirLembrancaDoDisparo(opcoes.dirDados, agora);
  const respirar = opcoes.esperar ?? ((ms) => esperar(ms));
  let disparo: Andamento | null = null;
  let naVitrine = Promise.resolve();

  // Who asks to be left alone is remembered longer than the chat.
  whatsapp?.aoMudar((evento) => {
    if (evento.tipo !== 'mensagem' || evento.mensagem.minha) return;
    const parou = querParar(evento.mensagem.texto);
    if (parou !== null) lembranca.parou(evento.conversa.telefone, parou);
  });

  async function publicar(): Promise<Recado> {
    const cardapio = await pedirOCardapio({ ligacao: pdv.lerLigacao() });
    // An empty menu would take the one that is on the air off the store.
    if (cardapio) return doPublicado(await porNaVitrine(conta, cardapio.pratos));
    return recusa('não consegui falar com o NuvraPDV. Abra a aba NuvraPDV uma vez e tente de novo.');
  }

  const esconder = async (): Promise<Recado> => doEscondido(await porNaVitrine(conta, []));

  async function mandar(): Promise<Recado> {
    const cardapio = await pedirOCardapio({ ligacao: pdv.lerLigacao() });
    const conexao = whatsapp?.conexao() ?? null;
    const feito = await disparar(cardapio, { conta, conexao, lembranca, esperar: respirar }, (andamento) => {
      disparo = andamento;
      const { feitos, total } = andamento;
      if (feitos % ENVIOS_ENTRE_RECADOS === 0) pdv.recado(textoDoAndamento(feitos, total), 'info');
    });
    if (!feito.ok) return { texto: feito.erro, tipo: 'error' };
    const { enviados, falharam, barrado } = feito;
    const faltaram = falharam > 0 ? ` ${falharam} não receberam.` : '';
    const parou = barrado ? ' O WhatsApp está recusando, e parei para ele não bloquear o seu número.' : '';
    const texto = `Cardápio enviado para ${enviados} cliente(s).${faltaram}${parou}`;
    return { texto, tipo: enviados === 0 ? 'error' : barrado ? 'warning' : 'success' };
  }

  async function contar(trabalho: () => Promise<Recado>, naFalha: Pick<Recado, 'noAr'>): Promise<void> {
    const { texto, tipo, noAr } = await trabalho().catch(
      (erro): Recado => ({
        texto: `Não deu para mandar o cardápio (${mensagemDe(erro)}).`,
        tipo: 'error',
        ...naFalha,
      }),
    );
    pdv.recado(texto, tipo);
    if (noAr !== undefined) pdv.marcar(noAr);
  }

  return {
    /** Done when the shopkeeper has been told how it ended. */
    async cuidar(destino: Destino): Promise<void> {
      if (destino === 'whatsapp' && disparo) {
        const { feitos, total } = disparo;
        const ate = feitos > 0 ? `: ${feitos} de ${total} clientes até agora` : '';
        pdv.recado(`O cardápio já está sendo mandado${ate}.`, 'info');
        return;
      }
      pdv.recado(COMECO[destino], 'info');
      if (destino === 'whatsapp') {
        disparo = { feitos: 0, total: 0 };
        await contar(mandar, {});
        disparo = null;
        return;
      }
      // The last press counts, however long the one before it takes.
      const trabalho = destino === 'vitrine' ? publicar : esconder;
      naVitrine = naVitrine.then(() => contar(trabalho, { noAr: null }));
      await naVitrine;
    },
  };
}

const textoDoAndamento = (feitos: number, total: number): string =>
  feitos > 0
    ? `Cardápio no WhatsApp: ${feitos} de ${total} clientes até agora.`
    : `Um de cada vez, para ${total} cliente(s).`;

const recusa = (erro: string): Recado => ({ texto: erro, tipo: 'error', noAr: null });

function doPublicado(feito: MenuPublicado): Recado {
  if (!feito.ok) return recusa(feito.erro);
  const { publicados, escondidos, recusados } = feito;
  const noAr = publicados > 0;
  const sairam = escondidos > 0 ? ` (${escondidos} saíram do ar)` : '';
  const texto = `${publicados} prato(s) na Vitrine${sairam}.`;
  if (recusados.length === 0) return { texto, tipo: 'success', noAr };
  const lista = recusados.map(({ indice, motivo }) => `${motivo} (item ${indice + 1})`).join('; ');
  return {
    texto: `${texto} ${recusados.length} não subiu(ram): ${lista}. Corrija no cardápio e publique de novo.`,
    tipo: 'warning',
    noAr,
  };
}

function doEscondido(feito: MenuPublicado): Recado {
  if (!feito.ok) return recusa(feito.erro);
  const { escondidos } = feito;
  const texto =
    escondidos > 0
      ? `Cardápio fora da Vitrine (${escondidos} prato(s) saíram). Publique de novo quando quiser.`
      : 'O cardápio já estava fora da Vitrine.';
  return { texto, tipo: 'success', noAr: false };
}
