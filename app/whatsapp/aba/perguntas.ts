import type { Atendentes } from '../../base/ponte/contrato.ts';
import { mensagemDe, type Resposta } from '../../base/resposta.ts';
import { semDdi } from '../../base/telefones.ts';
import type { ContratoDoWhatsapp } from '../../paginas/whatsapp/contrato.ts';
import type { ConexaoWhatsapp, ConnectionSnapshot, MediaResult, SendResult } from '../conexao.ts';
import { nomeParaSalvar } from './nomeParaSalvar.ts';
import { foiAtendida } from './quemEspera.ts';

const SEM_TIPO = 'application/octet-stream';
/** Thousands of conversations with all that was said in them hold the whole program up while they are copied. */
const CONVERSAS_COM_MENSAGENS = 200;
const DESLIGADO = { ok: false, erro: 'o WhatsApp não está conectado' } as const;

interface Opcoes {
  /** Made by the first question that cannot be answered without it. */
  conexao(): ConexaoWhatsapp;
  /** Undefined until then. */
  existente(): ConexaoWhatsapp | undefined;
  /** A person of the shop has just written to this customer. */
  lojaFalou(telefone: string): void;
  /** Where the shopkeeper chooses. */
  salvarArquivo(nome: string, bytes: Uint8Array): Promise<Resposta<{ caminho: string }>>;
}

/** What the tab asks of the connection. */
export function perguntasDaConexao({ conexao, existente, lojaFalou, salvarArquivo }: Opcoes) {
  /** Whoever answers for the shop by itself must know that a person has taken over. */
  async function porGente<R extends SendResult>(telefone: string, envio: Promise<R>): Promise<R> {
    const resultado = await envio;
    if (!resultado.ok) return resultado;
    try {
      lojaFalou(telefone);
    } catch (erro) {
      // The message is gone all the same: told that it failed, the shopkeeper would send it again.
      console.error('o robô não soube que a loja falou:', mensagemDe(erro));
    }
    foiAtendida(conexao(), telefone);
    // She waits no longer, and the answer must not say so.
    return { ...resultado, conversa: conexao().conversa(telefone) };
  }

  async function buscarMidia(id: string): Promise<MediaResult> {
    const midia = await (existente()?.midia(id) ?? DESLIGADO);
    if (!midia.ok || midia.mime !== SEM_TIPO) return midia;
    // After a restart the disk has the bytes alone; what they are stands in their message.
    const mensagens = conexao()
      .caixaDeEntrada.lista()
      .flatMap((conversa) => conversa.mensagens);
    const { mime = SEM_TIPO, nomeDoArquivo = '' } = mensagens.find((mensagem) => mensagem.id === id) ?? {};
    return { ...midia, mime, nome: midia.nome || nomeDoArquivo };
  }

  return {
    situacao: (aberta) => (aberta === undefined ? conexao().situacao() : situacaoLeve(conexao(), aberta)),
    async conectar() {
      // Unlike a single attempt this one goes on by itself: the button is gone from the screen by then.
      await conexao().reconectar();
      return conexao().situacao();
    },
    async desconectar() {
      await conexao().desconectar();
      return conexao().situacao();
    },
    conversa: (telefone) => conexao().conversa(telefone),
    marcarLida: (telefone) => conexao().marcarLida(telefone),

    enviar: (telefone, texto, primeiroContato = false, citar = null) =>
      porGente(telefone, conexao().enviar(telefone, texto, { primeiroContato, citar })),
    enviarArquivo: (telefone, arquivo, legenda, primeiroContato = false) =>
      porGente(telefone, conexao().enviarArquivo(telefone, arquivo, legenda, { primeiroContato })),
    enviarAudio: (telefone, audio, primeiroContato = false) =>
      porGente(telefone, conexao().enviarAudio(telefone, audio, { primeiroContato })),

    async midia(id) {
      const midia = await buscarMidia(id);
      if (!midia.ok) return midia;
      const { mime, nome, bytes } = midia;
      return { ok: true, mime, nome, base64: Buffer.from(bytes).toString('base64') };
    },
    async salvarMidia(id, nome) {
      const midia = await buscarMidia(id);
      return midia.ok ? salvarArquivo(nomeParaSalvar(nome, midia.nome), midia.bytes) : midia;
    },
    fotoDoContato: (telefone) => conexao().fotoDoContato(telefone),
    fotoGrandeDoContato: (telefone) => conexao().fotoGrandeDoContato(telefone),

    reagir: async (...args) => existente()?.reagir(...args) ?? DESLIGADO,
    editarMensagem: async (...args) => existente()?.editarMensagem(...args) ?? DESLIGADO,
    apagarMensagem: async (...args) => existente()?.apagarMensagem(...args) ?? DESLIGADO,
    apagarParaMim: (...args) => existente()?.apagarParaMim(...args) ?? DESLIGADO,
    marcarConversa: (...args) => existente()?.marcarConversa(...args) ?? DESLIGADO,
    apagarConversa: (telefone) => existente()?.apagarConversa(telefone) ?? DESLIGADO,

    statusDosContatos: () => ({ ok: true, pessoas: existente()?.statusDosContatosAgora() ?? [] }),
    verStatus: async (id) => existente()?.verStatus(id) ?? DESLIGADO,
    telefoneDaAgenda: (telefone) => ({ telefone: semDdi(telefone) }),
  } satisfies Partial<Atendentes<ContratoDoWhatsapp['perguntas']>>;
}

function situacaoLeve(conexao: ConexaoWhatsapp, aberta: string): ConnectionSnapshot {
  const situacao = conexao.situacao();
  const chave = conexao.conversa(aberta)?.telefone;
  const conversas = situacao.conversas.map((conversa, i) =>
    i < CONVERSAS_COM_MENSAGENS || conversa.telefone === chave ? conversa : { ...conversa, mensagens: [] },
  );
  return { ...situacao, conversas };
}
