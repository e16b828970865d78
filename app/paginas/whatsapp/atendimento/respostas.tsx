import { useRef, useState } from 'preact/hooks';
import {
  MARCADORES,
  type Marcador,
  modeloDaResposta,
  previaDaResposta,
  RESPOSTAS,
  type ReplyDefinition,
  validarResposta,
} from '../../../whatsapp/pedido/respostas.ts';
import type { AttendantRecord } from '../contrato.ts';
import { Previa } from './previa.tsx';

interface Props {
  respostas: AttendantRecord['respostas'];
  /** Answers why it was not saved; empty when it was. */
  aoSalvar(respostas: Record<string, string>): Promise<string>;
}

/** What the robot says in each case, in the shop's own words where it wants them. */
export function Respostas({ respostas, aoSalvar }: Props) {
  const daLoja = RESPOSTAS.filter(({ chave }) => modeloDaResposta(chave, respostas));
  const [como, dizer] = useState('');

  async function voltarTodas(): Promise<void> {
    dizer('Voltando…');
    const erro = await aoSalvar(Object.fromEntries(RESPOSTAS.map(({ chave }) => [chave, ''])));
    dizer(erro ? `Não voltou: ${erro}` : 'Pronto ✓ — o robô usa o texto pronto em todas.');
  }

  return (
    <section class="respostas-do-robo">
      <h2>Respostas do robô</h2>
      <p class="nota">
        {daLoja.length === 0
          ? 'O robô já tem um texto pronto para cada caso. Se quiser, escreva o seu: o preço e as listas continuam saindo do seu cadastro.'
          : `${daLoja.length === 1 ? '1 resposta do robô está' : `${daLoja.length} respostas do robô estão`} com um texto escrito por você: ${daLoja.map(({ titulo }) => titulo).join(', ')}. As outras usam o texto pronto, com o preço e a lista saindo do seu cadastro.`}
      </p>
      {RESPOSTAS.map((resposta) => {
        const atual = modeloDaResposta(resposta.chave, respostas);
        return (
          // A text that was saved or taken back elsewhere takes the place of the one that was open.
          <Resposta
            key={`${resposta.chave} ${atual}`}
            resposta={resposta}
            atual={atual}
            aoSalvar={aoSalvar}
          />
        );
      })}
      <p class="rodape">
        {daLoja.length > 0 && (
          <button type="button" class="botao pequeno" disabled={como === 'Voltando…'} onClick={voltarTodas}>
            ↺ Voltar todas ao texto pronto
          </button>
        )}
        <span role="status">{como}</span>
      </p>
    </section>
  );
}

interface PropsDaResposta {
  resposta: ReplyDefinition;
  /** The shop's own text; null while the robot uses its own. */
  atual: string | null;
  aoSalvar: Props['aoSalvar'];
}

function Resposta({ resposta, atual, aoSalvar }: PropsDaResposta) {
  const { chave, titulo, quando, padrao, marcadores, variaSemMexer } = resposta;
  const [texto, escrever] = useState(atual ?? padrao);
  const [falha, dizerFalha] = useState('');
  const campo = useRef<HTMLTextAreaElement>(null);
  const validada = validarResposta(chave, texto);
  const mudou = texto !== (atual ?? padrao);

  function por(marcador: Marcador): void {
    campo.current?.setRangeText(
      `{${marcador}}`,
      campo.current.selectionStart,
      campo.current.selectionEnd,
      'end',
    );
    escrever(campo.current?.value ?? texto);
    campo.current?.focus();
  }
  const salvar = async (novo: string) => dizerFalha(await aoSalvar({ [chave]: novo }));

  return (
    <details>
      <summary>
        {titulo}
        {atual && <span class="selo bom">texto seu</span>}
      </summary>
      <p class="nota">
        {quando} {!atual && variaSemMexer}
      </p>
      <textarea
        ref={campo}
        class="entrada"
        rows={Math.min(10, texto.split('\n').length + 1)}
        value={texto}
        aria-label={titulo}
        onInput={(evento) => escrever(evento.currentTarget.value)}
      />
      <div class="marcadores">
        {marcadores.map((marcador) => (
          <button
            key={marcador}
            type="button"
            class="botao pequeno"
            title={`Entra no texto: ${MARCADORES[marcador].rotulo}`}
            onClick={() => por(marcador)}
          >
            {`{${marcador}}`}
          </button>
        ))}
      </div>
      {validada.ok ? (
        <Previa texto={previaDaResposta(chave, texto)} />
      ) : (
        <p class="nota ruim">{validada.motivo}</p>
      )}
      {falha && <p class="nota ruim">Não salvou: {falha}</p>}
      <div class="escolhas">
        {atual && (
          <button type="button" class="botao pequeno" onClick={() => salvar('')}>
            ↺ Voltar ao texto pronto
          </button>
        )}
        <button
          type="button"
          class="botao pequeno principal"
          disabled={!mudou || !validada.ok}
          onClick={() => salvar(texto)}
        >
          Usar este texto
        </button>
      </div>
    </details>
  );
}
