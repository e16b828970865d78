import type { Recados } from '../../pecas/recado.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { criarValor, type Valor } from '../../pecas/valor.ts';
import type { ConversationSummary, Enviada, VoiceNote } from '../contrato.ts';
import type { Ponte } from './ponte.ts';
import type { Rascunho, Rascunhos } from './rascunhos.ts';
import { ehFria } from './regras.ts';
import type { SituacaoDoWhatsapp } from './situacao.ts';

const MAXIMO_DO_ARQUIVO = 16 * 1024 * 1024;

/** On its way out. WhatsApp may let it wait: numbers that never wrote to the shop get one message at a time. */
interface Saindo {
  vez: number;
  telefone: string;
  texto: string;
  fria: boolean;
}

interface Opcoes {
  ponte: Pick<Ponte, 'enviar' | 'enviarArquivo' | 'enviarAudio'>;
  situacao: Pick<SituacaoDoWhatsapp, 'trocar'>;
  rascunhos: Rascunhos;
  recados: Pick<Recados, 'dizer'>;
}

export type Envio = ReturnType<typeof criarEnvio>;

/**
 * Everything that the shop sends from this page. The field is free at once for the next answer; what was refused
 * comes back into it. Messages to one person leave one after the other, so that they arrive in order.
 */
export function criarEnvio({ ponte, situacao, rascunhos, recados }: Opcoes) {
  const saindo: Valor<readonly Saindo[]> = criarValor<readonly Saindo[]>([]);
  const filas = new Map<string, Promise<void>>();
  let vez = 0;

  function mandar(
    conversa: ConversationSummary,
    texto: string,
    pedir: () => Promise<Enviada>,
    senao: string,
    escrito?: Rascunho,
  ): Promise<void> {
    const { telefone } = conversa;
    const este: Saindo = { vez: vez++, telefone, texto, fria: ehFria(conversa) };
    saindo.mudar([...saindo.ler(), este]);
    const mandado = (filas.get(telefone) ?? Promise.resolve()).then(async () => {
      const resposta = await respostaDe(pedir(), senao);
      // In the same drawing in which the message itself appears, or its text in the field.
      saindo.mudar(saindo.ler().filter((outro) => outro !== este));
      if (resposta.ok) {
        situacao.trocar(resposta.conversa);
      } else {
        if (escrito) rascunhos.devolver(telefone, escrito);
        recados.dizer(resposta.erro);
      }
    });
    filas.set(telefone, mandado);
    return mandado;
  }

  return {
    saindo,

    async texto(conversa: ConversationSummary): Promise<void> {
      const escrito = rascunhos.tirar(conversa.telefone);
      if (!escrito.texto) return rascunhos.devolver(conversa.telefone, escrito);
      const pedir = () => ponte.enviar(conversa.telefone, escrito.texto, ehFria(conversa), escrito.citar);
      await mandar(conversa, escrito.texto, pedir, 'não consegui enviar agora', escrito);
    },

    /** What is written goes along as its caption. */
    async arquivo(conversa: ConversationSummary, arquivo: File): Promise<void> {
      const { enviarArquivo } = ponte;
      if (!enviarArquivo) return;
      // Before a byte is read: a long film would take the page down.
      if (arquivo.size > MAXIMO_DO_ARQUIVO) {
        return recados.dizer('arquivo grande demais para o WhatsApp (o teto aqui é 16 MB)');
      }
      const { citar, ...legenda } = rascunhos.tirar(conversa.telefone);
      rascunhos.escrever(conversa.telefone, { citar });
      const pedir = async () => {
        const bytes = new Uint8Array(await arquivo.arrayBuffer());
        const { name: nome, type: mime } = arquivo;
        return enviarArquivo(
          conversa.telefone,
          { nome, mime: mime || 'application/octet-stream', bytes },
          legenda.texto,
          ehFria(conversa),
        );
      };
      const linhas = [`📎 ${arquivo.name}`, legenda.texto].filter(Boolean).join('\n');
      await mandar(conversa, linhas, pedir, 'não consegui mandar o arquivo', { ...legenda, citar: null });
    },

    async audio(conversa: ConversationSummary, audio: VoiceNote): Promise<void> {
      const { enviarAudio } = ponte;
      if (!enviarAudio) return;
      const pedir = () => enviarAudio(conversa.telefone, audio, ehFria(conversa));
      await mandar(conversa, '🎤 Áudio', pedir, 'não consegui mandar o áudio');
    },
  };
}
