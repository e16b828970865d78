/*
 * Signs the user in with e-mail and password. A submit goes to `entrar`; on success the parent is
 * told and decides what to show next, on failure the reason appears in the form, which can be sent
 * again.
 */
import { useState } from 'preact/hooks';
import { entrar, textoDaFalha } from './sessao.ts';

export function Entrada({ aoEntrar }: { aoEntrar(): void }) {
  const [erro, setErro] = useState('');
  const [ocupado, setOcupado] = useState(false);

  async function enviar(evento: SubmitEvent): Promise<void> {
    evento.preventDefault();
    // Read before the first await, because the browser clears `currentTarget` once the event has
    // been dispatched.
    const campos = new FormData(evento.currentTarget as HTMLFormElement);
    setOcupado(true);
    setErro('');
    try {
      // An unticked checkbox is absent from the form data, so `has` gives the yes or no.
      await entrar(String(campos.get('email')), String(campos.get('senha')), campos.has('lembrar'));
      aoEntrar();
    } catch (falha) {
      setErro(textoDaFalha(falha));
      setOcupado(false);
    }
  }

  return (
    <main class="entrada">
      <form onSubmit={enviar}>
        <h1>NuvraVitrine</h1>
        <p class="suave">Entre para ver os pedidos da sua loja.</p>
        <label class="campo">
          E-mail
          <input name="email" type="email" autocomplete="username" required />
        </label>
        <label class="campo">
          Senha
          <input name="senha" type="password" autocomplete="current-password" required />
        </label>
        <label class="marca">
          <input name="lembrar" type="checkbox" defaultChecked /> Continuar conectado neste computador
        </label>
        {erro && (
          <p class="erro" role="alert">
            {erro}
          </p>
        )}
        <button type="submit" class="principal" disabled={ocupado}>
          {ocupado ? 'Entrando…' : 'Entrar'}
        </button>
      </form>
    </main>
  );
}
