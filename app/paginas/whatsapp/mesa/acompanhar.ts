import { comDdi } from '../../../whatsapp/conversas.ts';
import type { Mesa } from './mesa.ts';

/** From here on the page follows what happens to the shop's WhatsApp. */
export function acompanhar(mesa: Mesa): void {
  const { ponte, situacao, abrirConversa } = mesa;
  // First of all: this tab may have been opened by the very request for a conversation.
  ponte.aoPedirConversa(async (telefone) => {
    if (!telefone) return;
    // Without the list nobody could tell under which form of the number the conversation is kept.
    if (!situacao.valor.ler()) await situacao.recarregar();
    abrirConversa(comDdi(telefone) ?? telefone);
  });

  // A page that nobody sees draws nothing, and looks at everything once when it comes back.
  let atrasada = false;
  const parar = ponte.aoMudar((evento) => {
    if (document.hidden) atrasada = true;
    else situacao.receber(evento);
  });
  addEventListener('pagehide', parar);

  document.addEventListener('visibilitychange', () => {
    if (document.hidden || !atrasada) return;
    atrasada = false;
    situacao.recarregar();
  });
  marcarAoLer(mesa);
  situacao.recarregar();
}

/** What arrives in the open conversation while somebody looks at it is read, not unread. */
function marcarAoLer({ ponte, situacao, subaba, aberta }: Mesa): void {
  let marcada = '';
  function conferir(): void {
    const agora = situacao.valor.ler();
    const conversa = agora?.conversas.find(({ telefone }) => telefone === aberta.ler());
    // WhatsApp's times are whole seconds: once that one is read, the next may look just like it.
    if (!conversa?.naoLidas) marcada = '';
    if (!conversa?.naoLidas || agora?.estado !== 'ligado' || subaba.ler() !== 'conversas') return;
    if (document.hidden || !document.hasFocus()) return;
    // Asked once for each message, also of a program that does not manage it.
    const esta = `${conversa.telefone} ${conversa.ultima?.quando} ${conversa.naoLidas}`;
    if (esta === marcada) return;
    marcada = esta;
    ponte.marcarLida(conversa.telefone).catch(() => {});
  }
  situacao.valor.ouvir(conferir);
  subaba.ouvir(conferir);
  addEventListener('focus', conferir);
}
