/*
 * Puts the shop's AI together from its parts and hands it out in three shapes: to the voice at the
 * counter, to the WhatsApp robot and to the pages that ask things of it. One Gemini client and one
 * key store are shared by them all, and the key and the name are passed on as functions, so a
 * change in the settings holds from the next question on. The functions inside abrirAssistente
 * deal with trying and storing the key and with fetching the store's products; the rest is
 * delegated.
 */
import type { Configuracao, ProgramConfig } from '../base/configuracao.ts';
import { type ContaDaLoja, chamarPelaLoja } from '../base/contaDaLoja.ts';
import { type Enderecos, enderecosDoCobrador } from '../base/fabricante.ts';
import type { PdvLink } from '../base/programaLocal.ts';
import type { Resposta } from '../base/resposta.ts';
import { numeroDe, registroDe, textoDe } from '../base/valores.ts';
import type { PerguntaDaGemini, RespostaDaGemini } from '../paginas/whatsapp/contrato/atendimento.ts';
import type { IaDoWhatsapp, LojaParaAIA } from '../whatsapp/robo/ia/tipos.ts';
import { cabecaDaVozPelaGemini } from './cabecaDaVoz.ts';
import { type ContaDoCadastro, gravarProdutos } from './cadastro/gravar.ts';
import { lerOPedidoDeCadastro, type ProdutoDaLoja } from './cadastro/ler.ts';
import { semOChamado } from './chamado.ts';
import {
  abrirChaveDaGemini,
  CHAVE_ESTRANHA,
  type CofreDaChave,
  chaveMascarada,
  chaveValida,
} from './chave.ts';
import { abrirGemini, type SemResposta } from './gemini/gemini.ts';
import { criarIa } from './ia.ts';
import { comoEstaONomeDaIA, escolhaDaVoz, nomeLimpo } from './nome.ts';
import { conversarDeTeste } from './teste.ts';
import { criarManual } from './vendedor/manual.ts';
import { type ContaDoModo, criarModoVendedor } from './vendedor/modo.ts';
import { criarTabelaDePrecos } from './vendedor/tabela.ts';
import { abrirVendedor } from './vendedor/vendedor.ts';

/**
 * All that touches the world outside comes in through here. The account has to satisfy three
 * contracts at once, since the store's list, the selling mode and the registering each ask
 * something different of it.
 */
interface Opcoes {
  config: Configuracao;
  cofre: CofreDaChave;
  conta: ContaDaLoja & ContaDoModo & ContaDoCadastro;
  enderecos: Enderecos;
  /** How to reach the point of sale on this computer; null when there is none. */
  lerLigacao(): PdvLink | null;
  /**
   * Left out, this and the clock fall back to the global fetch and Date.now.
   */
  buscar?: typeof fetch;
  agora?: () => number;
}

const SEGUNDOS_DO_TESTE = 15;
const SEGUNDOS_DOS_PRODUTOS = 20;
const ONDE_PEGAR_A_CHAVE = 'aistudio.google.com/apikey';

/** The shop's AI with everything around it: its key, its name, what it sells and what it registers. */
export function abrirAssistente(opcoes: Opcoes) {
  const { config, cofre, conta, enderecos, lerLigacao, buscar = fetch, agora = Date.now } = opcoes;
  const chave = abrirChaveDaGemini({ config, cofre });
  const gemini = abrirGemini({ lerChave: chave.ler, buscar });
  // Reads the config at each call, so a new name needs no new assistant.
  const lerNome = () => comoEstaONomeDaIA(config.lerConfig()).nomeDaIA;
  const ia = criarIa({ gemini, temChave: chave.tem, lerNome });
  const modo = criarModoVendedor({ conta, config, agora });
  const vendedor = abrirVendedor({
    gemini,
    modo,
    lerNome,
    tabela: criarTabelaDePrecos({ cobradores: enderecosDoCobrador(enderecos), buscar, agora }),
    manual: criarManual({
      paginas: [`${enderecos.site}/ajuda`, `${enderecos.site}/recursos`],
      buscar,
      agora,
    }),
    nossos: [enderecos.site, enderecos.painel, enderecos.painelReserva, enderecos.loja],
  });

  // What the page may know of the AI. The key is read once, so that configurada and final speak of
  // the same one, and it leaves here masked.
  const mostrar = () => {
    // The voice is taken out under a throwaway name; the other name settings go along.
    const { vozDaIA: _, ...nome } = comoEstaONomeDaIA(config.lerConfig());
    const guardada = chave.ler();
    return {
      gemini: {
        configurada: chaveValida(guardada),
        final: chaveMascarada(guardada),
        situacao: gemini.situacao(),
      },
      ...nome,
      vendedor: { podeSer: modo.podeSer(), ligado: modo.ligado() },
    };
  };

  // Asks for the shortest of answers, just to see whether the key works. The third argument is the
  // key to use for this question, which allows one to be tried before it is stored.
  const perguntarCom = (usada: string) =>
    gemini.perguntar(
      { sistema: '', turnos: [{ daIA: false, texto: 'Responda só: pronta' }], temperatura: 0 },
      { segundos: SEGUNDOS_DO_TESTE },
      usada,
    );

  // Tries the typed key, or the stored one when the field is blank, and stores nothing. A key of
  // the wrong shape is answered here without a request.
  async function testar(escrita: string): Promise<RespostaDaGemini> {
    const usada = escrita.trim() || chave.ler();
    if (!chaveValida(usada)) return { ok: false, motivo: CHAVE_ESTRANHA };
    const resposta = await perguntarCom(usada);
    return resposta.ok ? { ok: true, resposta: resposta.texto } : { ok: false, motivo: porQueNao(resposta) };
  }

  /** A key that Google refuses takes nobody's place. One that nobody could try, or that has no quota left, is stored. */
  async function guardar(escrita: string): Promise<Resposta> {
    const nova = escrita.trim();
    // An empty or misshapen key is not worth a request; null lets it through to chave.guardar,
    // which has the last word on it.
    const teste = chaveValida(nova) ? await perguntarCom(nova) : null;
    if (teste?.ok === false && teste.tipo === 'chave') return { ok: false, erro: porQueNao(teste) };
    return chave.guardar(nova);
  }

  /** With barcodes, which the robot's own catalogue lacks. */
  async function produtosDaLoja(): Promise<ProdutoDaLoja[] | null> {
    // Null says that the list could not be had, which is different from an empty store.
    const resposta = await chamarPelaLoja(conta, 'produtos', { segundos: SEGUNDOS_DOS_PRODUTOS });
    if (!resposta.ok || !Array.isArray(resposta.dados)) return null;
    // The store counts in cents and the rest of the registering in reais: 700 becomes 7. A price
    // that is no number becomes 0.
    return resposta.dados.map(registroDe).map(({ nome, preco, codigo }) => ({
      nome: textoDe(nome),
      preco: numeroDe(preco) / 100 || 0,
      codigo: textoDe(codigo),
    }));
  }

  return {
    /** For whoever speaks with the AI in another way. */
    ia,
    lerChave: chave.ler,

    /** For whoever hears the shopkeeper. */
    daVoz: {
      semOChamado: (frase: string) => semOChamado(frase, lerNome()),
      // Unlike the lerNome above, this gives the whole of the name settings and not just the name.
      lerNome: () => comoEstaONomeDaIA(config.lerConfig()),
      temChave: chave.tem,
      cabeca: cabecaDaVozPelaGemini(ia, chave.ler),
      perguntar: gemini.perguntarComPressa,
    },

    doWhatsapp: {
      doRobo: ia,
      vendedor: vendedor.doRobo,
      ajustes: {
        mostrar,
        // Translates what the page sent into config fields and returns them without writing. A
        // field that is missing or of the wrong type is left out, so the setting it stands for
        // stays as it was.
        mudancas({ nomeDaIA, vozDaIA, falaDaConversa, modoVendedor }) {
          const novos: ProgramConfig = {};
          if (typeof nomeDaIA === 'string') novos.atendimentoNomeDaIA = nomeLimpo(nomeDaIA);
          if (typeof vozDaIA === 'string') novos.atendimentoVozDaIA = escolhaDaVoz(vozDaIA);
          if (typeof falaDaConversa === 'string') {
            // Whatever is not 'sistema' counts as 'robo', so no unknown value reaches the config.
            novos.atendimentoFalaDaConversa = falaDaConversa === 'sistema' ? 'sistema' : 'robo';
          }
          if (typeof modoVendedor === 'boolean') {
            // Turning the mode off goes through for anybody; turning it on needs an account that
            // may sell, or false is kept instead.
            novos.atendimentoModoVendedor = modoVendedor && modo.podeSer();
          }
          return novos;
        },
      },
      perguntas: ({ atendimento, dadosFrescos }: LojaParaAIA) => ({
        async gemini(pergunta: PerguntaDaGemini): Promise<RespostaDaGemini> {
          // The mere presence of testar makes it a trial, whatever its value. Without it the key
          // is stored, and a blank one removes what was there.
          if ('testar' in pergunta) return testar(textoDe(pergunta.chave));
          const guardada = await guardar(textoDe(pergunta.chave));
          // Here ok comes after the spread, so nothing in the settings can overwrite it.
          return guardada.ok ? { ...atendimento(), ok: true } : { ok: false, motivo: guardada.erro };
        },
        conversarComAIA: (historico) =>
          conversarDeTeste(historico, { gemini, vendedor, nomeDaIA: lerNome(), dadosFrescos, agora }),
        lerOPedidoDeCadastro: (historico, anexo) =>
          lerOPedidoDeCadastro(historico, anexo, { gemini, produtosDaLoja, agora }),
        // Just an explicit false keeps the list out of the web store; null or a missing value
        // still writes there.
        cadastrarProdutos: (produtos, naVitrine = true) =>
          gravarProdutos(produtos, naVitrine !== false, { conta, lerLigacao, buscar, agora }),
      }),
    } satisfies IaDoWhatsapp,
  };
}

/**
 * Turns a failure into advice for the shopkeeper. Kinds without advice of their own pass on the
 * reason that the client gave.
 */
function porQueNao({ tipo, motivo }: SemResposta): string {
  switch (tipo) {
    case 'chave':
      return `A Google recusou essa chave. Confira se copiou inteira, em ${ONDE_PEGAR_A_CHAVE}`;
    case 'cota':
      return 'A chave vale, mas a cota grátis dela acabou por agora. Tente mais tarde.';
    case 'rede':
      return 'Não consegui falar com a Google agora. Confira a internet e tente de novo.';
    default:
      return motivo;
  }
}
