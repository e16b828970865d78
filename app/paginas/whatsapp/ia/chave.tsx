/*
 * Shows the state of the shop's AI key and lets the shopkeeper save, test or remove it. The three
 * actions go through `perguntar`, which handles the busy flag and turns failures into values.
 * `guardar` then passes the returned record to the parent, while `testar` just tells it that the
 * state may have changed. The line about the current state comes from the props, and the message
 * under the form tells how the last action went.
 */
import { useState } from 'preact/hooks';
import { mensagemDe } from '../../../base/resposta.ts';
import type { AttendantRecord, PerguntaDaGemini, RespostaDaGemini, SituacaoDaGemini } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';

const PEGAR_A_CHAVE = 'https://aistudio.google.com/apikey';

interface Props {
  gemini: SituacaoDaGemini;
  /** The attendant is on. */
  ligado: boolean;
  /**
   * Receives the record that came with a successful save or removal, so the parent can update
   * without asking again.
   */
  aoMudar(registro: Partial<AttendantRecord>): void;
  /** The key was tried, and what stands here of it may be old. */
  aoTestar(): void;
}

interface Recado {
  /**
   * Shown as it is, so it must be a finished sentence.
   */
  texto: string;
  bom: boolean;
}

/** The shop's own key for the AI: stored, tried out, taken away. It never comes back to this page. */
export function ChaveDaIA({ gemini, ligado, aoMudar, aoTestar }: Props) {
  const { ponte } = useMesa();
  // Holds just what is being typed here; of a stored key the page has `final`, used in the
  // placeholder and in the state line.
  const [chave, escrever] = useState('');
  const [ocupada, ocupar] = useState(false);
  const [recado, dizer] = useState<Recado | null>(null);
  const { configurada, final } = gemini;

  // Null means that no answer came, either because the bridge lacks `gemini` or because the call
  // threw. Answers with `erro` are reshaped into refusals with `motivo`, so callers deal with one
  // kind of refusal.
  async function perguntar(pergunta: PerguntaDaGemini): Promise<RespostaDaGemini | null> {
    if (!ponte.gemini) return null;
    ocupar(true);
    // Takes away the previous message, so an old success does not stand beside a new attempt.
    dizer(null);
    try {
      const resposta = await ponte.gemini(pergunta);
      return 'erro' in resposta ? { ok: false, motivo: resposta.erro } : resposta;
    } catch (erro) {
      console.error('a IA não respondeu:', mensagemDe(erro));
      return null;
    } finally {
      // Runs on success and failure alike; otherwise one failed call would leave the buttons
      // disabled.
      ocupar(false);
    }
  }

  // An empty string removes the key, and that is how the remove button uses it.
  async function guardar(nova: string): Promise<void> {
    const resposta = await perguntar({ chave: nova });
    // Leaves before the field is emptied, so after a refusal the typed key is still there to
    // correct.
    if (!resposta?.ok) return dizer(recusa(resposta, 'não deu para salvar'));
    // The key leaves the field as soon as it is stored.
    escrever('');
    aoMudar(resposta);
    dizer({ texto: guardada(resposta), bom: true });
  }

  async function testar(): Promise<void> {
    // Tries what is in the field without storing it; the field is left as it was.
    const resposta = await perguntar({ testar: true, chave: chave.trim() });
    dizer(
      resposta?.ok ? { texto: '✅ A chave funciona.', bom: true } : recusa(resposta, 'não deu para testar'),
    );
    // Called after a failed test too, since a refusal can also change what is known about the key.
    aoTestar();
  }

  return (
    <section class="ia-de-frente">
      <h2>🤖 IA de frente (com a sua chave da Gemini)</h2>
      <p class="nota">
        Com a chave, a IA responde a saudação e as perguntas de produto como uma pessoa da loja, só com os
        preços do seu catálogo, e leva para a Vitrine. Resposta com preço ou link de fora é jogada fora, e o
        robô responde no lugar. O menu, a conta, a comanda e o atendente continuam com o robô.
      </p>
      <p class="nota">
        A chave é grátis e não pede cartão. Quando a cota do dia acaba, o robô atende sozinho até ela voltar.
      </p>
      <p class={`situacao ${configurada ? '' : 'nota'}`}>{situacaoDa(gemini, ligado)}</p>
      <form
        onSubmit={(evento) => {
          // Without this the browser would submit the form itself and load the page again.
          evento.preventDefault();
          const nova = chave.trim();
          // A blank field must stop here: passed on to `guardar`, the empty string would remove
          // the stored key.
          if (!nova) return dizer({ texto: 'Cole a chave no campo primeiro.', bom: false });
          void guardar(nova);
        }}
      >
        <input
          class="entrada"
          type="password"
          autocomplete="off"
          spellcheck={false}
          aria-label="Chave da Gemini"
          placeholder={configurada ? `Colada: ${final} — cole outra para trocar` : 'AIza… ou AQ.…'}
          value={chave}
          onInput={(evento) => escrever(evento.currentTarget.value)}
        />
        <div class="acrescentar">
          <button type="submit" class="botao pequeno principal" disabled={ocupada}>
            Salvar a chave
          </button>
          <button type="button" class="botao pequeno" disabled={ocupada} onClick={testar}>
            Testar a chave
          </button>
          {configurada && (
            <button type="button" class="botao pequeno" disabled={ocupada} onClick={() => guardar('')}>
              Tirar a chave
            </button>
          )}
          <a class="botao pequeno" href={PEGAR_A_CHAVE} target="_blank" rel="noreferrer">
            🔑 Pegar a minha chave grátis
          </a>
        </div>
        <p class={`nota ${recado?.bom ? 'boa' : 'ruim'}`} role="status">
          {ocupada ? 'Conferindo com a Google…' : recado?.texto}
        </p>
      </form>
      <details>
        <summary>📖 Como pegar e colar a chave (passo a passo, 2 minutos)</summary>
        <ol>
          <li>Toque em “🔑 Pegar a minha chave grátis”: abre a página da Google.</li>
          <li>Entre com uma conta Google e aceite os termos.</li>
          <li>Toque em “Criar chave de API”.</li>
          <li>Copie a chave inteira.</li>
          <li>Cole aqui, toque em “Salvar a chave” e depois em “Testar a chave”.</li>
        </ol>
        <p class="nota">A chave é só sua: não mande para ninguém. Se vazar, gere outra e cole no lugar.</p>
      </details>
    </section>
  );
}

/**
 * Three cases: no answer at all blames the connection with the program, a refusal with a reason
 * shows it, and one whose reason is missing or empty falls back to `senao`.
 */
const recusa = (resposta: RespostaDaGemini | null, senao: string): Recado => ({
  texto: resposta
    ? `❌ ${('motivo' in resposta && resposta.motivo) || senao}`
    : '❌ não deu para falar com o programa',
  bom: false,
});

/** Where nobody answers yet, the key itself says why. */
function guardada({ ligado, gemini }: Partial<AttendantRecord>): string {
  // Tells a removal from a save by the record that came back, not by what was sent. With `ligado`
  // true the removal also says that the robot answers alone again.
  if (!gemini?.configurada) return `Chave tirada.${ligado ? ' O robô voltou a responder sozinho.' : ''}`;
  // A key can be stored and still be in error, so the sentence about already answering needs both
  // the attendant on and no error.
  const responde = ligado && gemini.situacao?.estado !== 'erro';
  return `Chave salva.${responde ? ' A IA de frente já está respondendo.' : ''}`;
}

/**
 * The order of the tests matters: no key comes first, then no error, where a missing `situacao`
 * counts as none, and the kinds of error last. An error is shown even when the attendant is off.
 */
function situacaoDa({ configurada, final, situacao }: SituacaoDaGemini, ligado: boolean): string {
  if (!configurada) return `Desligada: sem chave${ligado ? ', o robô responde sozinho' : ''}.`;
  if (situacao?.estado !== 'erro') {
    return ligado
      ? `✅ Ligada, com a chave ${final}.`
      : `Pronta, com a chave ${final}. Ela responde quando o atendimento estiver ligado.`;
  }
  switch (situacao.tipo) {
    case 'cota':
      return '⏳ A cota grátis da chave acabou por agora: o robô está respondendo sozinho até ela voltar.';
    case 'chave':
      return '⚠️ A Google recusou a chave: confira se copiou inteira, ou gere outra.';
    // Any other kind of failure lands here, with its own reason or, if that is empty, 'internet?'.
    default:
      return `⚠️ A última tentativa falhou (${situacao.motivo || 'internet?'}): o robô respondeu no lugar.`;
  }
}
