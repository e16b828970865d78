import { comDdi } from '../../base/telefones.ts';
import { ehRegistro, type Registro, textoDe } from '../../base/valores.ts';
import type { MarcasDeExclusao } from './exclusoes.ts';
import type { Conversation, InboxMessage, SavedConversation } from './tipos.ts';

export const CONVERSAS_GUARDADAS = 200;
export const DIAS_DE_VALIDADE = 30;
const VALIDADE = DIAS_DE_VALIDADE * 24 * 60 * 60 * 1000;

/** The saved form: text only, of the conversations that are still warm. */
export function formaGuardada(lista: readonly Conversation[], agora: number): SavedConversation[] {
  return lista
    .filter(({ mensagens }) => (mensagens.at(-1)?.quando ?? 0) > agora - VALIDADE)
    .slice(0, CONVERSAS_GUARDADAS)
    .map((conversa) => ({
      telefone: conversa.telefone,
      nome: conversa.nome,
      jid: conversa.jid,
      naoLidas: conversa.naoLidas,
      fixada: conversa.fixada,
      arquivada: conversa.arquivada,
      arquivadaEm: conversa.arquivadaEm,
      favorita: conversa.favorita,
      esperaGenteDesde: conversa.esperaGenteDesde,
      mensagens: conversa.mensagens.map(semArquivo),
    }));
}

interface Leitura {
  agora: number;
  quantasGuardar: number;
  exclusoes: MarcasDeExclusao;
  temMidia: (id: string) => boolean;
}

/** Takes the saved form back in. Whatever does not read as a conversation is passed over. */
export function lerGuardadas(guardadas: unknown, leitura: Leitura): Conversation[] {
  if (!Array.isArray(guardadas)) return [];
  return guardadas.slice(0, CONVERSAS_GUARDADAS).flatMap((entrada: unknown) => {
    const conversa = ehRegistro(entrada) ? lerConversa(entrada, leitura) : null;
    return conversa ?? [];
  });
}

export function lerAnotadas(anotadas: unknown, temMidia: Leitura['temMidia']): InboxMessage[] {
  if (!Array.isArray(anotadas)) return [];
  return anotadas.filter(ehMensagem).map((mensagem) => comArquivo(mensagem, temMidia));
}

function lerConversa(entrada: Registro, leitura: Leitura): Conversation | null {
  const telefone = comDdi(entrada.telefone);
  if (!telefone || !Array.isArray(entrada.mensagens)) return null;

  const limite = leitura.agora - VALIDADE;
  const mensagens = entrada.mensagens
    .filter(ehMensagem)
    .filter(({ quando }) => quando > limite)
    .slice(-leitura.quantasGuardar);
  if (mensagens.every(({ quando }) => leitura.exclusoes.segura(telefone, quando))) return null;

  return {
    telefone,
    jid: textoDe(entrada.jid) || null,
    nome: nomeDaPessoa(textoDe(entrada.nome), mensagens),
    mensagens: mensagens.map((mensagem) => comArquivo({ ...mensagem, telefone }, leitura.temMidia)),
    naoLidas: numeroOuZero(entrada.naoLidas),
    fixada: numeroOuZero(entrada.fixada),
    arquivada: entrada.arquivada === true,
    arquivadaEm: numeroOuZero(entrada.arquivadaEm),
    favorita: entrada.favorita === true,
    esperaGenteDesde: numeroOuZero(entrada.esperaGenteDesde),
  };
}

/** The program wrote these messages itself: what places one in its conversation is checked, the rest is taken. */
function ehMensagem(valor: unknown): valor is InboxMessage & { id: string } {
  return (
    ehRegistro(valor) && typeof valor.id === 'string' && valor.id !== '' && Number.isFinite(valor.quando)
  );
}

/** The shop's own messages carry the shop's name, and no customer may come back under it. */
function nomeDaPessoa(guardado: string, mensagens: readonly InboxMessage[]): string | null {
  const dela = mensagens.findLast(({ minha, nome }) => !minha && nome);
  if (dela) return dela.nome;
  const eDaLoja = mensagens.some(({ minha, nome }) => minha && nome === guardado);
  return eDaLoja ? null : guardado || null;
}

/** A message as it is saved: its file is kept elsewhere, or not at all. */
export function semArquivo(mensagem: InboxMessage): Omit<InboxMessage, 'midia'> {
  // Copying around a field is several times slower than copying, and ten thousand messages pass here.
  if (!('midia' in mensagem)) return { ...mensagem };
  const { midia, ...resto } = mensagem;
  return midia ? { ...resto, midiaNoCelular: true } : resto;
}

function comArquivo(mensagem: InboxMessage & { id: string }, temMidia: Leitura['temMidia']): InboxMessage {
  if (!mensagem.midiaNoCelular || !temMidia(mensagem.id)) return mensagem;
  const { midiaNoCelular, ...resto } = mensagem;
  return { ...resto, midia: true };
}

function numeroOuZero(valor: unknown): number {
  return typeof valor === 'number' && Number.isFinite(valor) ? valor : 0;
}
