/*
 * The writing area of a conversation, where one text field serves two purposes. With no edit open
 * it shows and changes the draft kept in rascunhos, and sending goes through envio; with one open
 * it shows the edit's text, and sending saves the correction. Typing in an edit does not touch the
 * draft, which is back in the field once edicao is null. Files and camera photos go to envio in
 * either case.
 */
import type { RefObject } from 'preact';
import { type Dispatch, type StateUpdater, useEffect, useRef, useState } from 'preact/hooks';
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';
import { Figura } from '../../pecas/figura.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { useValor } from '../../pecas/valor.ts';
import { BotaoDeGravar } from '../captura/botaoDeGravar.tsx';
import { Camera } from '../captura/camera.tsx';
import type { ConversationSummary } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';
import type { Mensagem } from './mensagens.ts';

/** A message of the shop that is being corrected. The unsent answer waits meanwhile. */
export interface Edicao {
  id: string;
  texto: string;
}

interface Props {
  campo: RefObject<HTMLTextAreaElement | null>;
  conversa: ConversationSummary;
  mensagens: readonly Mensagem[];
  edicao: Edicao | null;
  aoEditar: Dispatch<StateUpdater<Edicao | null>>;
}

export function Escrita({ campo, conversa, mensagens, edicao, aoEditar }: Props) {
  const { telefone } = conversa;
  const { ponte, situacao, rascunhos, envio, recados, fecharConversa } = useMesa();
  const { texto, citar } = useValor(rascunhos.de(telefone));
  // True while a correction is being saved; it has nothing to do with voice recording.
  const [gravando, gravar] = useState(false);
  const [comCamera, mostrarCamera] = useState(false);
  const arquivo = useRef<HTMLInputElement>(null);
  const { editarMensagem } = ponte;

  // Both citar and a message's id can be null, and null === null would match, so the id is checked
  // as well. A deleted message no longer counts as quoted.
  const citada = mensagens.find(({ id, apagada }) => id === citar && id !== null && !apagada);
  const largarCitacao = () => rascunhos.escrever(telefone, { citar: null });
  // When the quoted message is deleted or leaves the list, the quote is taken out of the draft
  // too. Otherwise the draft would go on naming a message that the screen no longer shows as
  // quoted.
  useEffect(() => {
    if (citar && !citada) largarCitacao();
  }, [citar, citada]);

  // Depends on the edit's id and not on the edit, which is a new object after each keystroke. The
  // field takes the focus when a quote or another edit begins.
  useEffect(() => {
    if (citar || edicao) campo.current?.focus();
  }, [citar, edicao?.id]);

  // On a phone it would bring up the keyboard over the conversation.
  useEffect(() => {
    if (matchMedia('(hover: hover)').matches) campo.current?.focus();
  }, []);

  // The object passed in is kept because it is compared at the end: typing replaces edicao with a
  // new object, so an edit changed during the wait stays open. An empty correction is not sent,
  // and a failed answer leaves the edit with its text.
  async function salvarEdicao(salva: Edicao) {
    const { id, texto } = salva;
    if (!texto.trim() || !editarMensagem) return;
    gravar(true);
    const resposta = await respostaDe(
      editarMensagem(telefone, id, texto.trim()),
      'não consegui editar',
      'não consegui editar agora',
    );
    gravar(false);
    if (!resposta.ok) return recados.dizer(resposta.erro);
    situacao.trocar(resposta.conversa);
    // What was typed while it was being saved is not thrown away.
    aoEditar((atual) => (atual === salva ? null : atual));
  }

  const mandar = () => {
    // Enter in the field gets here without the button, so disabling the button would not be enough
    // to stop a second save.
    if (gravando) return;
    if (edicao) salvarEdicao(edicao);
    else envio.texto(conversa);
  };

  return (
    <form
      class="escrita"
      onSubmit={(evento) => {
        evento.preventDefault();
        mandar();
      }}
    >
      {edicao && (
        <div class="faixa">
          <span>Editando a mensagem — o WhatsApp deixa até 15 minutos depois de enviar.</span>
          <button type="button" class="elo" onClick={() => aoEditar(null)}>
            cancelar
          </button>
        </div>
      )}
      {citada && !edicao && (
        <div class="faixa citando">
          <span>
            {citada.minha && 'Você: '}
            {Habitos.resumoDaCitacao(citada.texto)}
          </span>
          <Figura nome="Não responder mais a essa" onClick={largarCitacao}>
            ✕
          </Figura>
        </div>
      )}
      <div class="linha-de-escrita">
        {ponte.enviarArquivo && (
          <>
            <Figura nome="Mandar um arquivo" onClick={() => arquivo.current?.click()}>
              📎
            </Figura>
            <input
              ref={arquivo}
              type="file"
              hidden
              onChange={({ currentTarget }) => {
                // With nothing chosen the list is empty and escolhido is undefined, so nothing is
                // sent.
                const [escolhido] = currentTarget.files ?? [];
                if (escolhido) envio.arquivo(conversa, escolhido);
                // The same file can be chosen again.
                currentTarget.value = '';
              }}
            />
            <Figura nome="Tirar uma foto com a câmera e mandar" onClick={() => mostrarCamera(true)}>
              📷
            </Figura>
          </>
        )}
        <textarea
          ref={campo}
          class="entrada"
          rows={1}
          placeholder="Mensagem"
          aria-label="Mensagem"
          value={edicao ? edicao.texto : texto}
          onInput={({ currentTarget: { value } }) => {
            if (edicao) aoEditar({ ...edicao, texto: value });
            else rascunhos.escrever(telefone, { texto: value });
          }}
          onKeyDown={(evento) => {
            // Shift+Enter is left to the textarea for a new line, and an Enter that confirms
            // composed characters, as in Japanese input, does not send. preventDefault also covers
            // the repeats of a held key, which would otherwise add line breaks.
            if (evento.key === 'Enter' && !evento.shiftKey && !evento.isComposing) {
              evento.preventDefault();
              // A held key would send and send.
              if (!evento.repeat) mandar();
            }
            // Escape undoes one layer at a time: with an edit and a quote, the first press ends
            // the edit, the second drops the quote, and the third closes the conversation.
            if (evento.key === 'Escape') {
              if (edicao) aoEditar(null);
              else if (citar) largarCitacao();
              else fecharConversa();
            }
          }}
        />
        <BotaoDeGravar conversa={conversa} />
        <button type="submit" class="botao principal" disabled={gravando}>
          {edicao ? 'Salvar' : 'Enviar'}
        </button>
      </div>
      {comCamera && (
        <Camera aoMandar={(foto) => envio.arquivo(conversa, foto)} aoFechar={() => mostrarCamera(false)} />
      )}
    </form>
  );
}
