/*
 * Draws the way in and sends what was typed to the server. One form serves two cases, and esqueceu
 * picks between them: e-mail with password, or the master key answer with a new password. Success
 * leaves for the root page, while a refusal shows the server's error and keeps the form.
 */
import { useState } from 'preact/hooks';

/** The point of sale's own way in, with the e-mail and password of its own account. */
export function Entrada({ nome }: { nome: string }) {
  const [esqueceu, setEsqueceu] = useState(false);
  const [erro, setErro] = useState('');

  // The body holds the named inputs on the screen at that moment: chave_mestre and senha while
  // esqueceu is true, email and senha otherwise.
  async function enviar(evento: SubmitEvent): Promise<void> {
    // Without this the browser would submit the form itself and load the page again.
    evento.preventDefault();
    if (!(evento.currentTarget instanceof HTMLFormElement)) return;
    const resposta = await fetch(esqueceu ? '/api/auth/nova-senha' : '/api/auth/entrar', {
      method: 'POST',
      body: JSON.stringify(Object.fromEntries(new FormData(evento.currentTarget))),
    });
    if (resposta.ok) location.assign('/');
    else setErro((await resposta.json()).error);
  }

  return (
    <main class="entrada">
      <h1>{nome}</h1>
      <form onSubmit={enviar}>
        {esqueceu ? (
          <label>
            A resposta da sua chave mestre
            <input name="chave_mestre" required />
          </label>
        ) : (
          <label>
            E-mail do caixa
            <input name="email" type="email" required />
          </label>
        )}
        <label>
          {esqueceu ? 'Senha nova' : 'Senha'}
          <input name="senha" type="password" required />
        </label>
        {erro && (
          <p class="erro" role="alert">
            {erro}
          </p>
        )}
        <button type="submit" class="principal">
          {esqueceu ? 'Guardar e entrar' : 'Entrar'}
        </button>
        <button type="button" class="elo" onClick={() => setEsqueceu(!esqueceu)}>
          {esqueceu ? 'Voltar' : 'Esqueci minha senha'}
        </button>
      </form>
    </main>
  );
}
