import type { Resposta } from '../base/resposta.ts';
import { type Registro, registroDe, textoDe } from '../base/valores.ts';
import type { DisplayScene, Posicao } from '../paginas/visor/contrato.ts';
import { criarCenaAtual } from './cenaAtual.ts';
import { ehCenaParada } from './cenas.ts';
import { enderecoDoEncarte, type OrientacaoDoEncarte } from './encarte.ts';
import { juntarAsOpcoes, OPCOES_DE_EXIBICAO, type OpcoesDoVisor, opcoesDe } from './opcoes.ts';
import { criarPergunta } from './pergunta.ts';
import {
  escolherATela,
  nomeDasTelas,
  orientacaoDe,
  posicaoValida,
  type ScreenEntry,
  type Tela,
} from './telas.ts';

/** The window in which the customer's page runs. */
export interface JanelaDoVisor {
  desenhar(cena: DisplayScene): void;
  posicionar(posicao: Posicao): void;
  /** The screen was made larger, or stands elsewhere beside the others. */
  acompanhar(tela: Tela): void;
  fechar(): void;
}

interface Opcoes {
  telas(): Tela[];
  /** On a screen it fills that screen; without one it is an ordinary window, for a trial. */
  abrirJanela(tela: Tela | null, ouvintes: { aoCarregar(): void; aoFechar(): void }): JanelaDoVisor;
  caixa: {
    temPdv(): boolean;
    pedirACena(desde: unknown): Promise<Registro | null>;
  };
  lerEscolha(): unknown;
  gravarEscolha(escolha: DisplayChoice): void;
}

interface DisplayChoice extends OpcoesDoVisor {
  ligado: boolean;
  /** Empty: any screen but the till's. */
  tela: string;
  posicao: Posicao;
}

export interface DisplayState extends DisplayChoice {
  opcoesDisponiveis: typeof OPCOES_DE_EXIBICAO;
  encarteOrientacao: OrientacaoDoEncarte;
  /** The stored video was recorded for a screen that stands otherwise. */
  encarteDesatualizado: boolean;
  orientacao: 'deitado' | 'em_pe';
  telas: ScreenEntry[];
  aberto: boolean;
  /** The till has run on this computer. */
  caixaAqui: boolean;
}

type Aplicado = { aberto: true; tela: string } | { aberto: false; motivo: 'desligado' | 'sem_tela' };

type EscolhaDoVisor = Partial<Omit<DisplayChoice, 'posicao'>> & { posicao?: string };

/** The customer's screen: where it opens, and what stands on it and on a television of the shop's network. */
export function criarVisor({ telas, abrirJanela, caixa, lerEscolha, gravarEscolha }: Opcoes) {
  let aberta: { janela: JanelaDoVisor; tela: string | null; carregou: boolean; desenhada: string } | null =
    null;
  let encarte: { caminho: string; versao: number; orientacao: OrientacaoDoEncarte } | null = null;
  let naRede = false;

  const escolha = () => {
    const guardada = registroDe(lerEscolha());
    return {
      ligado: guardada.ligado === true,
      tela: textoDe(guardada.tela),
      posicao: posicaoValida(guardada.posicao),
    };
  };
  const opcoes = () => opcoesDe(lerEscolha());

  const cena = criarCenaAtual({ lerOpcoes: opcoes, aoVencer: mostrar });
  const pergunta = criarPergunta({
    pedirACena: caixa.pedirACena,
    aoResponder(nova) {
      if (cena.receber(nova)) mostrar();
    },
  });

  /** With the shop's video in the place of the rest scene, at the address by which whoever draws it finds it. */
  function cenaCom(endereco: (video: NonNullable<typeof encarte>) => string): DisplayScene | null {
    const atual = cena.ler();
    if (!encarte || !atual || !ehCenaParada(atual) || !opcoes().encarte) return atual;
    return { acao: 'encarte', pedacos: [endereco(encarte)] };
  }

  /** Tells the window what it does not show yet. */
  function mostrar(): void {
    if (!aberta?.carregou) return;
    const atual = cenaCom(({ caminho, versao }) => enderecoDoEncarte(caminho, versao));
    const texto = JSON.stringify(atual);
    if (!atual || texto === aberta.desenhada) return;
    aberta.desenhada = texto;
    aberta.janela.desenhar(atual);
  }

  function abrir(tela: Tela | null): void {
    fechar();
    const janela = abrirJanela(tela, {
      aoCarregar() {
        if (aberta !== esta) return;
        esta.carregou = true;
        esta.desenhada = '';
        janela.posicionar(escolha().posicao);
        mostrar();
      },
      aoFechar() {
        if (aberta !== esta) return;
        aberta = null;
        // After a trial the customer's own screen comes back.
        if (escolha().ligado) aplicar();
        else pararDePerguntar();
      },
    });
    const esta = { janela, tela: tela?.id ?? null, carregou: false, desenhada: '' };
    aberta = esta;
    pergunta.comecar();
  }

  function fechar(): void {
    const antes = aberta;
    aberta = null;
    antes?.janela.fechar();
  }

  function pararDePerguntar(): void {
    if (naRede) return;
    pergunta.parar();
    cena.esquecer();
  }

  function parar(): void {
    fechar();
    pararDePerguntar();
  }

  /** Brings the screen to what was chosen and to the monitors of now. */
  function aplicar(): Aplicado {
    const { ligado, tela: escolhida } = escolha();
    if (!ligado) {
      parar();
      return { aberto: false, motivo: 'desligado' };
    }
    const tela = escolherATela(telas(), escolhida);
    if (!tela) {
      fechar();
      return { aberto: false, motivo: 'sem_tela' };
    }
    if (aberta?.tela === tela.id) aberta.janela.acompanhar(tela);
    else abrir(tela);
    return { aberto: true, tela: tela.id };
  }

  function estado(): DisplayState {
    const { ligado, tela, posicao } = escolha();
    const agora = telas();
    const orientacao = orientacaoDe(posicao, escolherATela(agora, tela));
    const encarteOrientacao = encarte?.orientacao ?? '';
    return {
      ...opcoes(),
      ligado,
      tela,
      posicao,
      opcoesDisponiveis: OPCOES_DE_EXIBICAO,
      encarteOrientacao,
      encarteDesatualizado: encarteOrientacao !== '' && encarteOrientacao !== orientacao,
      orientacao,
      telas: nomeDasTelas(agora),
      aberto: aberta !== null,
      caixaAqui: caixa.temPdv(),
    };
  }

  return {
    aplicar,
    estado,
    parar,

    /** Keeps what the shopkeeper chose and shows it at once; what is not given stays as it was, `ligado` apart. */
    escolher(nova: EscolhaDoVisor): Resposta<Aplicado & { estado: DisplayState }> {
      const tela = textoDe(nova.tela);
      const escolhida = telas().find(({ id }) => id === tela);
      if (tela && !escolhida) return { ok: false, erro: 'Essa tela não está ligada agora.' };
      if (escolhida?.principal) {
        return {
          ok: false,
          erro: 'Essa é a tela do caixa: o visor cobriria o caixa inteiro. Escolha a outra tela (o segundo monitor ou a TV no cabo).',
        };
      }
      const posicao = nova.posicao === undefined ? escolha().posicao : posicaoValida(nova.posicao);
      gravarEscolha({
        ...juntarAsOpcoes(lerEscolha(), nova),
        ligado: Boolean(nova.ligado),
        tela,
        posicao,
      });
      cena.mudaramAsOpcoes();
      const aplicado = aplicar();
      aberta?.janela.posicionar(posicao);
      mostrar();
      return { ok: true, ...aplicado, estado: estado() };
    },

    /** An ordinary window on the till's screen, which the shopkeeper closes again. */
    testar(): { ok: true } {
      abrir(null);
      return { ok: true };
    },

    /** The shop's video plays whenever there is no sale; null takes it away. */
    usarEncarte(caminho: string | null, orientacao: OrientacaoDoEncarte = ''): void {
      encarte = caminho ? { caminho, versao: Date.now(), orientacao } : null;
      mostrar();
    },

    /** What a television of the network shows: the video stands beside the page that it was served. */
    cenaParaARede: () => cenaCom(({ versao }) => `encarte.mp4?v=${versao}`),
    arquivoDoEncarte: () => encarte?.caminho ?? null,

    /** While a television may ask, the till is asked too, even without a window here. */
    usarARede(ligada: boolean): void {
      naRede = ligada;
      if (ligada) pergunta.comecar();
      else if (!aberta && !escolha().ligado) pararDePerguntar();
    },
  };
}
