import { EventEmitter } from 'node:events';
import type { BaseWindow } from 'electron';
import type { Casa } from '../base/casa.electron.ts';
import type { ContaDaLoja } from '../base/contaDaLoja.ts';
import { notificar } from '../base/janelas.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { comLimite } from '../base/prazo.ts';
import { textoDe } from '../base/valores.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import { type ContratoDoWhatsapp, PONTE } from '../paginas/whatsapp/contrato.ts';
import { criarAlertas } from './aba/alertas.ts';
import { criarCampainhaOculta } from './aba/campainha.electron.ts';
import { abrirClientesDaVitrine } from './aba/clientesDaVitrine.ts';
import { type ClientesDoPdv, procurarContatos } from './aba/contatos.ts';
import { criarAvisoDePedidoPerdido } from './aba/pedidoPerdido.ts';
import { pedidosDoNumero, usarLocalizacaoNoPedido } from './aba/pedidosDoNumero.ts';
import { perguntasDaConexao } from './aba/perguntas.ts';
import { salvarArquivo } from './aba/salvarArquivo.electron.ts';
import { criarSom } from './aba/som.ts';
import { abrirConexao } from './aba/umaConexao.ts';
import { desenharOCartaz } from './cardapio/janelaDoCartaz.electron.ts';
import { type ConnectionEvent, caminhoPadraoDaSessao, temSessaoGravada } from './conexao.ts';
import { criarFornecedores } from './fornecedores/fornecedores.ts';
import { abrirRobo, type OpcoesDoRobo } from './robo/abrirRobo.ts';
import type { FalaDoPrograma } from './robo/fala.ts';
import type { IaDoWhatsapp } from './robo/ia/tipos.ts';

interface Opcoes {
  janela: BaseWindow;
  /** Brings the tabs to whoever looks elsewhere. */
  trazerAFrente(): void;
  abas: Abas;
  conta: ContaDaLoja;
  pdv: { pedirOsClientes(opcoes: { busca: string }): Promise<ClientesDoPdv> } & OpcoesDoRobo['pdv'];
  nomeDaLoja(): string;
  ia: IaDoWhatsapp;
  fala?: FalaDoPrograma | undefined;
}

const MS_ATE_RELIGAR = 4000;
const MS_ENTRE_CONFERIDAS = 60_000;
const LIMITE_DAS_RESPOSTAS_MS = 6000;
const LIMITE_DA_DESPEDIDA_MS = 2000;

export type WhatsappDaLoja = ReturnType<typeof criarWhatsapp>;

/** The shop's WhatsApp in this program: the connection, its tab, and what rings for it. */
export function criarWhatsapp(casa: Casa, opcoes: Opcoes) {
  const { janela, trazerAFrente, abas, conta, pdv, nomeDaLoja } = opcoes;
  const { dirDados, config } = casa;
  const eventos = new EventEmitter<{ mudou: [ConnectionEvent] }>();
  const robo = abrirRobo({
    config,
    conta,
    pdv,
    nomeDaLoja,
    conexao: () => conexao(),
    juiz: `${casa.registro.enderecos.cobrador}/robo/assumir`,
    ia: opcoes.ia,
    fala: opcoes.fala,
    desenharOCartaz,
    pastaDosPedidos: dirDados,
  });
  const fornecedores = criarFornecedores({ conta, grupos: () => existente()?.vivo?.grupos() ?? null });
  const campainha = criarCampainhaOculta();
  const alertas = criarAlertas({ config, campainha, acenderAba: () => abas.avisar('whatsapp') });
  const avisarPedidoPerdido = criarAvisoDePedidoPerdido({
    notificar,
    nomeDe: (telefone) => conexao().conversa(telefone)?.nome,
    abrirConversa(telefone) {
      trazerAFrente();
      abrirConversa(telefone);
    },
  });
  const { som, definirSom, ouvirSom } = criarSom(config, campainha);

  let aberta: ReturnType<typeof abrirConexao> | undefined;
  function conexao() {
    if (aberta) return aberta.conexao;
    aberta = abrirConexao({
      dirDados,
      config,
      atendimento: { ...robo.nascer(), lerPrecoDeGrupo: fornecedores.lerPrecoDeGrupo },
      aoMudar(evento) {
        ponte.emitir('mudou', evento);
        eventos.emit('mudou', evento);
        if (evento.tipo === 'estado' && evento.estado === 'ligado') {
          campainha.preparar();
          void fornecedores.mandarOsGrupos();
        }
        alertas.receber(evento);
        if (evento.tipo === 'pedido-do-whatsapp-falhou') avisarPedidoPerdido(evento);
      },
    });
    robo.retomar();
    if (estaPareado()) aberta.conexao.reconectar();
    return aberta.conexao;
  }
  /** Whether the shop uses WhatsApp on this computer was decided when a phone read the code. */
  const estaPareado = () => temSessaoGravada(caminhoPadraoDaSessao(dirDados));
  const existente = () => aberta?.conexao;

  const aba = abas.acrescentar('whatsapp', {
    ponte: 'whatsapp',
    grava: ['audio', 'video'],
    descansa: true,
    aoMudarConta() {
      robo.mudouAConta();
      void fornecedores.mandarOsGrupos();
      // The contacts on it are another shop's.
      aba.recarregar();
    },
  });
  const daConexao = perguntasDaConexao({
    conexao,
    existente,
    lojaFalou: robo.lojaFalou,
    salvarArquivo: (nome, bytes) => salvarArquivo(janela, nome, bytes),
  });
  const vitrine = abrirClientesDaVitrine(conta);
  const ponte = atenderPonte<ContratoDoWhatsapp>(
    PONTE,
    { pagina: aba.pagina },
    {
      ...daConexao,
      ...robo.perguntas,

      somAoChegar: som,
      definirSomAoChegar: (ligado) => definirSom({ ligado }),
      definirToqueDoWhatsapp: (toque) => definirSom({ toque }),
      testarSom: ouvirSom,

      pedidosDoNumero: (telefone, todos = false) => pedidosDoNumero(conta, telefone, todos),
      usarLocalizacaoNoPedido: (pedidoId, latitude, longitude, substituirEndereco = false) =>
        usarLocalizacaoNoPedido(conta, textoDe(pedidoId), { latitude, longitude, substituirEndereco }),
      contatos: (busca = '') =>
        procurarContatos({ busca, vitrine, pedirOsClientes: pdv.pedirOsClientes, contatosDoAparelho }),
      adicionarContato: vitrine.adicionar,
      editarContato: vitrine.editar,
      excluirContato: vitrine.excluir,
    },
    {},
  );

  /** Without internet too: they are on this computer for as long as the phone is linked. */
  function contatosDoAparelho(busca: string) {
    return estaPareado() ? conexao().contatosDoAparelho(busca) : null;
  }

  /** Shows a conversation in the tab. */
  function abrirConversa(telefone: string): void {
    abas.trocar('whatsapp');
    const pedir = () => ponte.emitir('conversaPedida', telefone);
    const pagina = aba.pagina();
    // A tab that this very request opened has nobody to tell yet.
    if (pagina?.isLoading()) pagina.once('did-finish-load', pedir);
    else pedir();
  }

  // Its library takes an old computer a second, in which the window would stand still.
  const partida = setTimeout(() => estaPareado() && conexao(), MS_ATE_RELIGAR);
  const vigia = setInterval(() => {
    alertas.conferir();
    robo.conferir();
  }, MS_ENTRE_CONFERIDAS).unref();
  casa.aoSair(async () => {
    clearTimeout(partida);
    clearInterval(vigia);
    // Somebody may have just said yes to an order, and wait for the code to pay with.
    await comLimite(robo.terminar(), LIMITE_DAS_RESPOSTAS_MS);
    await aberta?.encerrar();
  }, LIMITE_DAS_RESPOSTAS_MS + LIMITE_DA_DESPEDIDA_MS);

  /** Every event of the connection, for as long as the program runs. */
  const aoMudar = (ouvinte: (evento: ConnectionEvent) => void): void => void eventos.on('mudou', ouvinte);

  return {
    conectar: daConexao.conectar,
    desconectar: daConexao.desconectar,
    situacao: () => conexao().situacao(),
    conversa: daConexao.conversa,
    marcarLida: daConexao.marcarLida,
    enviar: (telefone: string, texto: string) => daConexao.enviar(telefone, texto),
    avisarStatus: robo.avisarStatus,
    atendente: { ligar: robo.ligar, estaPareado },
    som,
    definirSom,
    ouvirSom,
    aoMudar,
    /** What the point of sale asks, which has no WhatsApp of its own. */
    paraOPdv: {
      enviar: (telefone: string, texto: string) =>
        conexao().enviar(telefone, texto, { primeiroContato: true }),
      conectado: () => Boolean(existente()?.vivo),
      clientesDaVitrine: vitrine.procurar,
      aoMudar,
    },
    /** On which today's menu goes to the customers. */
    paraOCardapio: { conexao: () => existente() ?? null, aoMudar },
    abrirConversa,
  };
}
