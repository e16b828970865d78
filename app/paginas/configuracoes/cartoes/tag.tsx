/*
 * Field for typing an InfiniteTag, with a preview of how it will be stored. What is typed goes
 * through previaDaTag at each render, and its erro decides whether a press on the button saves or
 * complains. Saving, and showing that complaint, are left to the parent.
 */
import { useState } from 'preact/hooks';
import { previaDaTag } from '../infinitePay.ts';

interface Props {
  ocupado: boolean;
  aoSalvar(tag: string): void;
  aoErrar(erro: string): void;
  /** Absent while there is no tag to go back to. */
  aoCancelar?: (() => void) | undefined;
  /** The tag that is there receives until now. */
  desliga: boolean;
}

export function CampoDaTag({ ocupado, aoSalvar, aoErrar, aoCancelar, desliga }: Props) {
  // Starts empty at each mount: a tag that exists already is not filled in.
  const [escrita, escrever] = useState('');
  // While nothing is typed, an erro stays out of sight, but a press would still hand it to
  // aoErrar. What is saved is tag, the form shown in the preview, and not the text as typed.
  const { tag, erro } = previaDaTag(escrita);
  return (
    <>
      <label class="campo">
        <span>Sua InfiniteTag</span>
        <input
          id="tagDaInfinitePay"
          placeholder="$sualoja"
          autocomplete="off"
          autocapitalize="off"
          spellcheck={false}
          value={escrita}
          onInput={(evento) => escrever(evento.currentTarget.value)}
        />
      </label>
      {escrita !== '' && <p class={erro ? 'dito ruim' : 'nota'}>{erro || `Vai ser gravada como $${tag}.`}</p>}
      {desliga && (
        <p class="dito ruim">
          Trocar a tag desliga a InfinitePay até a tag nova ser verificada. Os pedidos já cobrados na tag
          antiga continuam sendo conferidos nela.
        </p>
      )}
      <div class="botoes">
        <button
          type="button"
          class="botao principal"
          disabled={ocupado}
          onClick={() => (erro ? aoErrar(erro) : aoSalvar(tag))}
        >
          Salvar e gerar o link de R$ 1,00
        </button>
        {aoCancelar && (
          <button type="button" class="botao" onClick={aoCancelar}>
            Cancelar
          </button>
        )}
      </div>
    </>
  );
}
