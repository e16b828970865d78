import type { InboxMessage } from '../../../whatsapp/conversas.ts';

export type Mensagem = InboxMessage;

const MINUTOS_PARA_EDITAR = 15;
const DIAS_PARA_APAGAR = 2;

/** An emoji is drawn in colour only with the selector behind it. */
export const REACOES = ['👍', '\u2764\uFE0F', '😂', '😮', '😢', '🙏'] as const;

/**
 * The messages as they are now, each one that did not change as the very record it was: its bubble is then left
 * alone, whatever else arrived.
 */
export function aproveitar(antes: readonly Mensagem[], agora: readonly Mensagem[]): readonly Mensagem[] {
  const anteriores = new Map(antes.map((mensagem) => [mensagem.id, mensagem]));
  return agora.map((mensagem) => {
    const anterior = anteriores.get(mensagem.id);
    return anterior && JSON.stringify(anterior) === JSON.stringify(mensagem) ? anterior : mensagem;
  });
}

export const chaveDa = ({ id, quando }: Mensagem): string => id ?? `sem-id-${quando}`;

interface Permitidas {
  reagir: boolean;
  editar: boolean;
  apagarParaTodos: boolean;
  /** It was the shop's to delete for everybody, and WhatsApp no longer lets it. */
  tardeDemais: boolean;
}

/** What WhatsApp still lets the shop do with a message. */
export function permitidasPara(mensagem: Mensagem, agora: number): Permitidas {
  const { minha, apagada, tipo, quando } = mensagem;
  const minutos = (agora - quando) / 60_000;
  const daLoja = minha && !apagada;
  const noPrazo = minutos <= DIAS_PARA_APAGAR * 24 * 60;
  return {
    reagir: !apagada,
    editar: daLoja && tipo === 'texto' && minutos <= MINUTOS_PARA_EDITAR,
    apagarParaTodos: daLoja && noPrazo,
    tardeDemais: daLoja && !noPrazo,
  };
}

/** The photos that can be looked at one after the other. */
export const fotosDa = (mensagens: readonly Mensagem[]): (Mensagem & { id: string })[] =>
  mensagens.filter(
    (mensagem): mensagem is Mensagem & { id: string } =>
      mensagem.tipo === 'imagem' && !!mensagem.midia && !!mensagem.id && !mensagem.apagada,
  );
