/*
 * Shows the form that adds a contact and tells the parent through `aoSalvar` once it is stored.
 * The two inputs keep their own text and are read through refs on submit; state holds only the
 * status line and whether a save is running.
 */
import { useRef, useState } from 'preact/hooks';
import { TELEFONE_DE_EXEMPLO } from '../../../base/telefones.ts';
import { respostaDe } from '../../pecas/respostas.ts';
import { useMesa } from '../mesa/mesa.ts';

/** Goes into the web store's book, which every computer of the shop sees. */
export function ContatoNovo({ aoSalvar }: { aoSalvar: () => void }) {
  const { adicionarContato } = useMesa().ponte;
  const [como, dizer] = useState('');
  const [salvando, ocupar] = useState(false);
  const nome = useRef<HTMLInputElement>(null);
  const telefone = useRef<HTMLInputElement>(null);
  // Must stay below the hooks, which have to run in the same order on every render.
  if (!adicionarContato) return null;

  async function salvar() {
    if (!adicionarContato || !nome.current || !telefone.current) return;
    ocupar(true);
    dizer('salvando…');
    const resposta = await respostaDe(
      adicionarContato(nome.current.value, telefone.current.value),
      'não consegui salvar agora',
    );
    // Comes before the refusal is handled, so the button works again either way and the typed text
    // stays for another try.
    ocupar(false);
    if (!resposta.ok) return dizer(resposta.erro);
    dizer(resposta.jaExistia ? 'Esse contato já estava na agenda.' : 'Contato salvo.');
    nome.current.value = '';
    telefone.current.value = '';
    nome.current.focus();
    aoSalvar();
  }

  return (
    <form
      class="contato-novo"
      onSubmit={(evento) => {
        // Without this the browser would submit the form itself and load the page anew.
        evento.preventDefault();
        salvar();
      }}
    >
      <h2>Adicionar contato</h2>
      <input ref={nome} class="entrada" placeholder="Nome" aria-label="Nome" />
      <input
        ref={telefone}
        class="entrada"
        type="tel"
        placeholder={TELEFONE_DE_EXEMPLO}
        aria-label="Telefone com DDD"
      />
      <button type="submit" class="botao principal" disabled={salvando}>
        Salvar
      </button>
      <p role="status">{como}</p>
    </form>
  );
}
