import { comLimite, PRAZO_ESTOURADO } from '../../base/prazo.ts';
import type { MaosDaConversa } from '../maos/maos.ts';
import { NAO_CONSEGUI } from '../maos/resultado.ts';
import type { TillProduct } from '../tipos.ts';
import { assuntosDaConversa } from './assuntos.ts';
import { catalogoNumerado } from './catalogo.ts';
import { falaConfere, somasDasAcoes, valoresConferidos } from './conferir/dinheiro.ts';
import { falaFinal } from './falaFinal.ts';
import { criarMemoria } from './memoria.ts';
import { ehLeitura, type IaDaVoz, type Pensado, pensar, type Turno } from './pensar.ts';
import type { ConversaDaVoz, FalaParaAIA, RespostaDaIA } from './tipos.ts';

/** Nobody waits longer for an answer, whatever has to be read for it. */
const PRAZO_DA_FALA_MS = 14_000;
/** A page that takes longer to show the till is still being opened. */
const OLHANDO_O_CAIXA_MS = 5000;
const FALAS_DO_ASSUNTO = 4;

interface Opcoes {
  ia: IaDaVoz;
  /** Empty while the till's page is not there. */
  lerCatalogo(): Promise<readonly TillProduct[]>;
  maos: MaosDaConversa;
  /** Waits until all that was asked for before is through. */
  umDeCadaVez<T>(trabalho: () => Promise<T>): Promise<T>;
  agora: () => number;
}

/** The AI hears the counter, asks for what it has to know, and acts through hands that do only what was checked. */
export function criarConversaDaVoz(opcoes: Opcoes): ConversaDaVoz {
  const { ia, lerCatalogo, maos, umDeCadaVez, agora } = opcoes;
  const memoria = criarMemoria();

  async function comecar(fala: FalaParaAIA): Promise<Turno> {
    const inicio = agora();
    const historico = memoria.validas(inicio);
    const visto = await comLimite(Promise.all([lerCatalogo(), maos.situacaoDoCaixa()]), OLHANDO_O_CAIXA_MS);
    const [catalogo, situacao] = visto === PRAZO_ESTOURADO ? [[], { semCaixa: true } as const] : visto;
    const ditas = historico.filter(({ quem }) => quem === 'eu').slice(-FALAS_DO_ASSUNTO);
    const assuntos = assuntosDaConversa([...ditas.map(({ texto }) => texto), fala.frase ?? '']);
    return {
      ...{ fala, inicio, historico, catalogo, situacao },
      resta: () => inicio + PRAZO_DA_FALA_MS - agora(),
      numerado: catalogoNumerado(catalogo, situacao.semCaixa ? [] : situacao.carrinho.itens, assuntos),
      nomeDaIA: ia.lerNome().nomeDaIA,
      nomeDaLoja: ia.nomeDaLoja(),
    };
  }

  async function agir({ lida, consultados }: Pensado, turno: Turno): Promise<RespostaDaIA | null> {
    const { fala, catalogo, situacao } = turno;
    const ouvido = lida.ouvi;
    const escritas = lida.acoes.filter((acao) => !ehLeitura(acao));

    const jaSabidos = valoresConferidos({
      ...{ catalogo, situacao, conta: lida.conta, textos: consultados },
      extras: somasDasAcoes(escritas, situacao),
    });
    const jaCerta =
      escritas.length > 0 &&
      lida.fala !== '' &&
      !lida.naoDito &&
      !lida.falaDoPrograma &&
      lida.caidas.length === 0 &&
      falaConfere(lida.fala, jaSabidos);

    let jaFalado: string | undefined;
    const fazer = async () => {
      if (fala.cancelada()) return null;
      // The computer slept, or a page kept everybody waiting: by now somebody has done it by hand.
      if (turno.resta() < 0) return [NAO_CONSEGUI];
      if (jaCerta && fala.jaPodeFalar) {
        try {
          fala.jaPodeFalar(lida.fala);
          jaFalado = lida.fala;
        } catch {}
      }
      return maos.fazerAcoes(escritas, turno);
    };
    const resultados = escritas.length > 0 ? await umDeCadaVez(fazer) : [];
    if (!resultados) return { fase: 'cancelada', ouvido };

    const contados = valoresConferidos({
      textos: resultados.map(({ texto }) => texto),
      extras: resultados.flatMap(({ valores = [] }) => valores),
    });
    const valores = new Set([...jaSabidos, ...contados]);
    const resposta = falaFinal({ lida, escritas, resultados, situacao, valores });
    // Whoever pressed the button waits for an answer, and the rules always have one.
    if (!resposta && ouvido && !fala.exigeChamado && escritas.length === 0) return null;
    memoria.lembrar(agora(), ouvido, resposta);
    if (!resposta) return { fase: 'naoOuvi', ouvido };
    return { fase: 'feito', ouvido, resposta, ...(jaFalado && { jaFalado }) };
  }

  return {
    pronta: ia.temChave,
    async conversar(fala) {
      if (!ia.temChave()) return null;
      const turno = await comecar(fala);
      const pensado = await pensar(turno, { perguntar: ia.perguntar, ler: maos.fazerAcoes });
      return pensado?.fase === 'pensado' ? agir(pensado, turno) : pensado;
    },
  };
}
