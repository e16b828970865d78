/*
 * Shows the conversation with the AI in two modes, each with its own entries, and the form for
 * writing to it. One Caderno, made by PainelDaIA, holds mode, entries, attachment and the busy
 * state; the components read it through useValor and change it only by calling its methods. While
 * pensando is not null, the mode buttons, the fresh start and the send button are disabled. The
 * unsent text is the one thing Escrever keeps for itself.
 */
import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'preact/hooks';
import { mensagemDe } from '../../../base/resposta.ts';
import { Figura } from '../../pecas/figura.tsx';
import { useValor } from '../../pecas/valor.ts';
import { useMesa } from '../mesa/mesa.ts';
import { lerAnexo, TIPOS_DO_ANEXO } from './anexo.ts';
import { type Caderno, criarCaderno, type Entrada } from './caderno.ts';
import { CartaoDaLista } from './cartao.tsx';
import { MODOS, type Modo, quantoDemorou } from './textos.ts';

/**
 * Sets the order of the buttons. The type check refuses a name that is no Modo but does not notice
 * a missing one, so a new mode has to be added here too.
 */
const OS_MODOS = ['fazer', 'testar'] as const satisfies readonly Modo[];

/** The shopkeeper talks with the shop's AI: he has it read lists of goods, or tries it out as a customer. */
export function PainelDaIA({ aFrente }: { aFrente: boolean }) {
  const { ponte } = useMesa();
  // The empty dependency list keeps one notebook for as long as the panel is mounted. Making
  // another on a later render would replace the conversation on the screen.
  const caderno = useMemo(() => criarCaderno(ponte), []);
  const { modo, entradas, pensando } = useValor(caderno.paginas);
  // Created here but attached to the textarea inside Escrever, so that both the panel and the form
  // can put the cursor there.
  const campo = useRef<HTMLTextAreaElement>(null);
  const rolo = useRef<HTMLDivElement>(null);
  const conversa = entradas[modo];

  // The cursor returns when the panel comes forward, the mode changes or an answer has arrived.
  // The aFrente test keeps a panel in the background from taking the focus away from where the
  // shopkeeper is working.
  useEffect(() => {
    if (aFrente && !pensando) campo.current?.focus();
  }, [aFrente, modo, pensando]);
  // Not while a list is being corrected: it would jump away under the hand.
  useLayoutEffect(() => {
    // Runs before the browser paints, so a new entry is not first seen at the old scroll position.
    // It depends on the number of entries, which an edit inside one of them leaves alone.
    rolo.current?.scrollTo({ top: rolo.current.scrollHeight });
  }, [modo, conversa.length, pensando]);

  return (
    <div class="com-a-ia">
      <header>
        <nav class="modos">
          {OS_MODOS.map((um) => (
            <button
              key={um}
              type="button"
              aria-pressed={um === modo}
              disabled={pensando !== null}
              onClick={() => caderno.trocarModo(um)}
            >
              {MODOS[um].rotulo}
            </button>
          ))}
        </nav>
        <Figura
          nome="Começar uma conversa nova"
          disabled={pensando !== null || conversa.length === 0}
          onClick={caderno.recomecar}
        >
          🧹
        </Figura>
      </header>
      <div class="rolo" ref={rolo}>
        <div class="falas">
          <p class="nota">{MODOS[modo].aviso}</p>
          {conversa.map((entrada, lugar) => (
            <Fala key={`${modo} ${lugar}`} entrada={entrada} caderno={caderno} />
          ))}
          {pensando && (
            <p class="balao dela da-tela" role="status">
              {pensando === 'arquivo'
                ? '🤖 lendo o arquivo… (catálogo grande leva até um minuto)'
                : '🤖 pensando…'}
            </p>
          )}
        </div>
      </div>
      <Escrever caderno={caderno} campo={campo} />
    </div>
  );
}

/**
 * Entries are keyed by mode and place, so after a fresh start a new list can land where an old one
 * stood. The list's own chave then gives the card new state instead of that of the earlier list.
 */
function Fala({ entrada, caderno }: { entrada: Entrada; caderno: Caderno }) {
  switch (entrada.papel) {
    case 'lista':
      return <CartaoDaLista key={entrada.chave} lista={entrada} caderno={caderno} />;
    case 'eu':
      return <p class="balao minha texto">{entrada.texto}</p>;
    case 'aviso':
      return <p class="balao dela texto da-tela">{entrada.texto}</p>;
    case 'ia':
      return (
        <div class="balao dela">
          <p class="texto">{entrada.texto}</p>
          {entrada.ms !== undefined && <small>{quantoDemorou(entrada.ms)}</small>}
        </div>
      );
  }
}

interface PropsDaEscrita {
  caderno: Caderno;
  campo: { current: HTMLTextAreaElement | null };
}

function Escrever({ caderno, campo }: PropsDaEscrita) {
  const { modo, anexo, pensando } = useValor(caderno.paginas);
  // Lives outside the notebook, so a half-written message survives a change of mode.
  const [texto, escrever] = useState('');
  const arquivo = useRef<HTMLInputElement>(null);
  // Attachments belong to this mode alone; in the other one both the clip and the strip with the
  // file's name are hidden.
  const fazendo = modo === 'fazer';

  function enviar(): void {
    // The field is emptied only if the notebook took the message. Enter gets here even while the
    // send button is disabled, and a refused text must not be lost.
    if (caderno.enviar(texto)) escrever('');
  }

  async function anexar(escolhido: File | undefined): Promise<void> {
    // Closing the file dialog without a choice gives no file, and that leaves an earlier
    // attachment in place.
    if (!escolhido) return;
    try {
      caderno.anexar(await lerAnexo(escolhido));
    } catch (erro) {
      // A file that cannot be read is reported through the notebook, so the rejection does not go
      // unhandled.
      caderno.naoAnexou(mensagemDe(erro));
    }
    // Reached after success and failure alike, so the shopkeeper can go on typing.
    campo.current?.focus();
  }

  return (
    <form
      class="escrita"
      onSubmit={(evento) => {
        // Keeps the browser from submitting the form itself, which would reload the page.
        evento.preventDefault();
        enviar();
      }}
    >
      {fazendo && anexo && (
        <div class="faixa">
          <span>📎 {anexo.nome}</span>
          <Figura nome="Tirar o arquivo" onClick={() => caderno.anexar(null)}>
            ✕
          </Figura>
        </div>
      )}
      <div class="linha-de-escrita">
        {fazendo && (
          <>
            <Figura nome="Mandar a foto ou o PDF de um catálogo" onClick={() => arquivo.current?.click()}>
              📎
            </Figura>
            <input
              ref={arquivo}
              type="file"
              accept={TIPOS_DO_ANEXO}
              hidden
              onChange={({ currentTarget }) => {
                // The file is taken out of the input before the next statement empties it, so the
                // reading that is still going on does not lose it.
                void anexar(currentTarget.files?.[0]);
                // The same file can be chosen again.
                currentTarget.value = '';
              }}
            />
          </>
        )}
        <textarea
          ref={campo}
          class="entrada"
          rows={1}
          placeholder={MODOS[modo].dica}
          aria-label="Mensagem para a IA"
          value={texto}
          onInput={(evento) => escrever(evento.currentTarget.value)}
          onKeyDown={(evento) => {
            // Shift+Enter stays a line break, and an Enter that only confirms a composed character
            // must not send.
            if (evento.key !== 'Enter' || evento.shiftKey || evento.isComposing) return;
            evento.preventDefault();
            // A key held down sends once. Its repeats have already been stopped from adding line
            // breaks.
            if (!evento.repeat) enviar();
          }}
        />
        <button type="submit" class="botao principal" disabled={pensando !== null}>
          Enviar
        </button>
      </div>
    </form>
  );
}
