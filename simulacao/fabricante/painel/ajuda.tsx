/*
 * Lets the shop ask a question in its own words and lists the answers, newest first. A question
 * goes to the desktop program where there is one and otherwise to the server; a failure is listed
 * like an answer, marked as an error.
 */
import { useState } from 'preact/hooks';
import { programa } from './programa.ts';
import { chamar, textoDaFalha } from './sessao.ts';

interface Conversa {
  pergunta: string;
  resposta: string;
  falhou: boolean;
}

export function Ajuda() {
  const [conversas, setConversas] = useState<Conversa[]>([]);
  const [ocupado, setOcupado] = useState(false);

  async function perguntar(evento: SubmitEvent): Promise<void> {
    evento.preventDefault();
    // Taken before the first `await`, since the browser clears `currentTarget` once the event has
    // been handled.
    const formulario = evento.currentTarget as HTMLFormElement;
    const pergunta = String(new FormData(formulario).get('pergunta')).trim();
    if (!pergunta) return;
    setOcupado(true);
    // Both outcomes become a `Conversa`, so a failed request still reaches the line that turns the
    // button on again.
    const conversa = await responder(pergunta).then(
      (resposta) => ({ pergunta, resposta, falhou: false }),
      (erro) => ({ pergunta, resposta: textoDaFalha(erro), falhou: true }),
    );
    // Keys count from the end: with three entries the newest has key 3 and the oldest 1, so older
    // ones keep theirs when another goes on top.
    setConversas((atuais) => [conversa, ...atuais]);
    setOcupado(false);
    // After a failure the question stays in the field, ready to be sent again.
    if (!conversa.falhou) formulario.reset();
  }

  return (
    <main class="ajuda">
      <h1>Ajuda</h1>
      <form onSubmit={perguntar}>
        <label class="campo">
          O que você quer saber?
          <input name="pergunta" placeholder="ex.: o cupom não saiu" autocomplete="off" />
        </label>
        <button type="submit" class="principal" disabled={ocupado}>
          {ocupado ? 'Procurando…' : 'Perguntar'}
        </button>
      </form>
      {conversas.map(({ pergunta, resposta, falhou }, i) => (
        <article key={conversas.length - i}>
          <h2>{pergunta}</h2>
          <p class={falhou ? 'erro' : ''}>{resposta}</p>
        </article>
      ))}
    </main>
  );
}

/** The program adds the shop's own AI key to the question; when it has no answer, the panel asks by itself. */
async function responder(pergunta: string): Promise<string> {
  // Undefined in a plain browser or a program without this function; an empty answer also goes on
  // to the server.
  const doPrograma = await programa?.perguntarAAjuda?.({ pergunta });
  if (doPrograma?.resposta) return doPrograma.resposta;
  return (await chamar<{ resposta: string }>('POST', '/api/ajuda/perguntar', { corpo: { pergunta } }))
    .resposta;
}
