/** The phones on the counter: the shop's own, and those of a few customers. */
import { comConteudo } from '../gemini/conteudo.ts';
import type { Cliente, Conversa, Mensagem, Whatsapp } from '../whatsapp/whatsapp.ts';
import type { Arquivo } from './porta.ts';

/** A message as the page draws it. */
export interface Balao
  extends Pick<
    Mensagem,
    'id' | 'minha' | 'quando' | 'tipo' | 'texto' | 'situacao' | 'editada' | 'apagada' | 'segundos' | 'lugar'
  > {
  reacoes: string;
  /** The words of the message that this one answers. */
  resposta: string | undefined;
  /** Where its file lies, once the phone has it. */
  arquivo: string | undefined;
}

export interface ConversaNaTela {
  outroEsta: Conversa['outroEsta'];
  mensagens: Balao[];
}

export interface EstadoDosTelefones {
  loja: { nome: string; ligado: boolean; aparelhos: { id: number; conectado: boolean }[] };
  clientes: {
    nome: string;
    numero: string;
    ligado: boolean;
    /** The same chat on her phone and on the shop's. */
    dela: ConversaNaTela;
    daLoja: ConversaNaTela;
  }[];
}

/** Whose thumb it is: the customer's in her chat with the shop, or the shop's in its chat with her. */
interface NaConversa {
  cliente: number;
  daLoja: boolean;
}

export type PedidoAoTelefone = { tipo: 'telefone' } & (
  | (NaConversa & { acao: 'escrever'; texto: string })
  /** The file's bytes travel in Base64, beside what can be seen or heard in it. */
  | (NaConversa & { acao: 'foto'; bytes: string; conteudo: string })
  | (NaConversa & { acao: 'voz'; bytes: string; conteudo: string; segundos: number })
  | (NaConversa & { acao: 'lugar' | 'ler' | 'digitar' | 'parar' })
  | (NaConversa & { acao: 'reagir'; id: string; emoji: string })
  | (NaConversa & { acao: 'apagar'; id: string })
  | (NaConversa & { acao: 'ligar'; ligado: boolean })
  | { acao: 'lerCodigo'; codigo: string }
  | { acao: 'desconectarAparelhos' }
  | { acao: 'novoCliente' }
);

const arquivoDo = ({ bytes, conteudo }: { bytes: string; conteudo: string }): Buffer =>
  comConteudo(Buffer.from(bytes, 'base64'), conteudo);

export type Telefones = ReturnType<typeof porNoBalcao>;

const MENSAGENS_NA_TELA = 60;
const CLIENTES = ['Maria Souza', 'João Lima', 'Ana Prado', 'Seu Antônio', 'Carla Reis', 'Pedro Nunes'];
const PRACA = {
  latitude: -23.5503,
  longitude: -46.6339,
  nome: 'Praça da Sé',
  endereco: 'Praça da Sé, 1, São Paulo',
};

export function porNoBalcao(whatsapp: Whatsapp) {
  const arquivos = new Map<string, Arquivo>();
  const baixando = new Set<string>();
  const novoCliente = () => {
    const numero = whatsapp.clientes.length;
    // The second one hides her number, as more and more people do.
    const privacidade = numero === 1 ? 'oculto' : 'aberto';
    whatsapp.cliente(CLIENTES[numero] ?? `Cliente ${numero + 1}`, { privacidade });
  };
  for (let i = 0; i < 3; i++) novoCliente();

  /** A phone fetches what comes; the picture shows as soon as it is there. */
  function arquivoDe(conversa: Conversa, mensagem: Mensagem): string | undefined {
    const { id, mime } = mensagem;
    const caminho = `/telefone/${id}`;
    if (!mime || arquivos.has(caminho)) return mime && caminho;
    if (!baixando.has(id)) {
      baixando.add(id);
      conversa.abrirArquivo(mensagem).then(
        (corpo) => arquivos.set(caminho, { tipo: mime, corpo }),
        () => {},
      );
    }
    return undefined;
  }

  function mostrar(conversa: Conversa): ConversaNaTela {
    const { outroEsta, mensagens } = conversa;
    return {
      outroEsta,
      mensagens: mensagens.slice(-MENSAGENS_NA_TELA).map((mensagem) => {
        const { id, minha, quando, tipo, texto, situacao, editada, apagada, segundos, lugar } = mensagem;
        const citada = mensagens.find((uma) => uma.id === mensagem.citada);
        return {
          ...{ id, minha, quando, tipo, texto, situacao, editada, apagada },
          ...(segundos && { segundos }),
          ...(lugar && { lugar }),
          reacoes: mensagem.minhaReacao + mensagem.reacaoDoOutro,
          resposta: citada && (citada.texto || citada.tipo),
          arquivo: arquivoDe(conversa, mensagem),
        };
      }),
    };
  }

  function achar({ cliente, daLoja }: NaConversa): { quem: Cliente; conversa: Conversa } {
    const quem = whatsapp.clientes[cliente];
    if (!quem) throw new Error(`não há cliente ${cliente}`);
    return { quem, conversa: daLoja ? whatsapp.loja.com(quem) : quem };
  }

  return {
    estado(): EstadoDosTelefones {
      const { loja, clientes } = whatsapp;
      return {
        loja: { nome: loja.telefone.nome, ligado: loja.telefone.ligado, aparelhos: loja.aparelhos },
        clientes: clientes.map((cliente) => ({
          nome: cliente.nome,
          numero: cliente.telefone.numero,
          ligado: cliente.telefone.ligado,
          dela: mostrar(cliente),
          daLoja: mostrar(loja.com(cliente)),
        })),
      };
    },

    async atender(pedido: PedidoAoTelefone): Promise<void> {
      switch (pedido.acao) {
        case 'lerCodigo':
          return whatsapp.loja.lerCodigo(pedido.codigo);
        case 'desconectarAparelhos':
          return whatsapp.loja.desconectarAparelhos();
        case 'novoCliente':
          return novoCliente();
      }
      const { quem, conversa } = achar(pedido);
      switch (pedido.acao) {
        case 'ler':
          return conversa.ler();
        case 'digitar':
          return conversa.digitar();
        case 'parar':
          return conversa.parar();
        case 'ligar': {
          const { telefone } = pedido.daLoja ? whatsapp.loja : quem;
          return pedido.ligado ? telefone.ligar() : telefone.desligar();
        }
        case 'escrever':
          await conversa.escrever(pedido.texto);
          return;
        case 'foto':
          await conversa.mandarFoto(arquivoDo(pedido));
          return;
        case 'voz':
          await conversa.mandarVoz(arquivoDo(pedido), { segundos: pedido.segundos });
          return;
        case 'lugar':
          await conversa.mandarLugar(PRACA);
          return;
        case 'reagir':
          await conversa.reagir(pedido.id, pedido.emoji);
          return;
        case 'apagar':
          await conversa.apagar(pedido.id);
          return;
      }
    },

    arquivo: (caminho: string): Arquivo | undefined => arquivos.get(caminho),

    /** The shop's internet falls and comes back; the phones have their own. */
    internet: (ligada: boolean) => whatsapp.ficar(ligada ? 'normal' : 'fora'),
  };
}
