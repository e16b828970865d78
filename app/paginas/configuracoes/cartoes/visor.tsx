/*
 * Draws the card that sets up the customer's screen: whether it is on, on which monitor, how that
 * monitor stands, what appears and for how long. `CartaoDoVisor` holds the state, and the parts
 * below it get that state and `salvar`. A touch goes through `salvar`, which draws the change at
 * once, sends it to the program and then takes the state that comes back. The state is also read
 * anew when `vez` changes and when the monitors change.
 */
import { useEffect, useState } from 'preact/hooks';
import type { DisplayState } from '../../../visor/visorNaTela.ts';
import { Chave } from '../../pecas/chave.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { Cartao, certo, type Dito, errado, LinhaDoDito } from './cartao.tsx';
import { TelevisaoDaRede } from './visorNaRede.tsx';

type Campo = 'segundosDoObrigado' | 'segundosDaConta';

const POSICOES = [
  { posicao: 'deitado', nome: 'Deitado', dica: 'como uma TV' },
  { posicao: 'em_pe', nome: 'Em pé', dica: 'monitor girado' },
  { posicao: 'auto', nome: 'Automático', dica: 'o programa percebe sozinho' },
] as const;

const SEM_CAIXA = 'O caixa (NuvraPDV) ainda não rodou neste computador: abra a aba NuvraPDV uma vez.';

/** What the customer sees on the other screen of this counter, and on a television of the shop's network. */
export function CartaoDoVisor({ vez }: { vez: number }) {
  const [estado, guardar] = useState<DisplayState | null>(null);
  const [dito, dizer] = useState<Dito | null>(null);

  // A null sentence leaves the one on show, so a reading after an error does not wipe it. When the
  // till is not here, good news gives way to null, and the line falls back to `SEM_CAIXA`.
  function receber(novo: DisplayState, frase: Dito | null): void {
    guardar(novo);
    if (frase) dizer(novo.caixaAqui ? frase : null);
  }

  async function carregar(): Promise<void> {
    const lido = await configDesktop.visorEstado().catch(() => null);
    // A failed call, or an answer without `telas`, leaves the state as it was; before the first
    // good reading that is null, and the card stays hidden.
    if (lido && 'telas' in lido) receber(lido, null);
  }
  useEffect(() => void carregar(), [vez]);
  // Subscribed once. The `carregar` of the first render stays good for later events, as it uses
  // state setters and no state of its render.
  useEffect(() => configDesktop.aoMudaremAsTelas(carregar), []);

  // `mudanca` holds just the fields that were touched. Nothing is saved before the first reading,
  // as there is no state to lay it over.
  async function salvar(mudanca: Partial<DisplayState>): Promise<void> {
    if (!estado) return;
    const novo = { ...estado, ...mudanca };
    // The next press may come before the answer, and must not take this one back.
    guardar(novo);
    const { ligado, tela, posicao } = novo;
    // A screen that is away is shown as none chosen, and saved as it is shown.
    const naTela = estado.telas.some(({ id }) => id === tela) ? tela : '';
    // The first three values go out whole, from the merged state, while `mudanca` names what was
    // touched. Turning the switch on sends true, the present screen and position, and `{ ligado:
    // true }`.
    const resposta = await respostaDe(
      configDesktop.visorEscolher(ligado, naTela, posicao, mudanca),
      'Não deu para guardar.',
    );
    if (!resposta.ok) {
      dizer(errado(resposta.erro));
      // Puts back what the program keeps in place of the change that was drawn ahead of the
      // answer; the error stays on show.
      await carregar();
    } else receber(resposta.estado, certo(fraseDe(resposta.estado.ligado, resposta.aberto)));
  }

  async function testar(): Promise<void> {
    const resposta = await respostaDe(configDesktop.visorTestar(), 'Não deu para abrir a janela.');
    dizer(
      resposta.ok
        ? certo('Abri o visor numa janela. Faça uma venda no caixa para ver o carrinho e o QR do PIX.')
        : errado(resposta.erro),
    );
  }

  if (!estado) return null;
  return (
    <Cartao id="visorDoCliente" titulo="📺 Visor do cliente (o QR do PIX na tela)">
      <p>
        O cliente vê o que está comprando, o total e o QR do PIX num segundo monitor ou numa TV ligada no cabo
        deste computador. Vale só para <b>este computador</b>.
      </p>
      <Chave rotulo="Mostrar o visor" ligada={estado.ligado} aoMudar={(ligado) => salvar({ ligado })} />
      <OQueAparece estado={estado} salvar={salvar} />
      <Onde estado={estado} salvar={salvar} />
      <div class="botoes">
        <button type="button" id="btnTestarVisor" class="botao" onClick={testar}>
          Ver como fica (numa janela)
        </button>
      </div>
      <LinhaDoDito dito={dito ?? (estado.caixaAqui ? null : errado(SEM_CAIXA))} />
      <TelevisaoDaRede vez={vez} />
      <p class="nota">A maquininha de cartão que tem PIX próprio mostra o QR na tela dela.</p>
    </Cartao>
  );
}

/**
 * `aberto` matters only when the display is on: on but not open means that the choice is kept and
 * waits for the other screen.
 */
const fraseDe = (ligado: boolean, aberto: boolean): string => {
  if (!ligado) return 'Visor desligado.';
  return aberto
    ? 'Visor ligado: olhe na outra tela.'
    : 'Guardado. O visor abre assim que a outra tela for ligada.';
};

interface Partes {
  estado: DisplayState;
  salvar(mudanca: Partial<DisplayState>): void;
}

/**
 * A chosen screen that is not in `telas` matches no option, so the list falls back to the empty
 * one, the same value that `salvar` sends for it. The main screen is listed but cannot be picked.
 */
function Onde({ estado, salvar }: Partes) {
  const { telas, tela, posicao } = estado;
  return (
    <div class="visor">
      <div class="bloco">
        <label class="campo">
          <span>Em qual tela</span>
          <select
            id="visorTela"
            class="entrada"
            value={telas.some(({ id }) => id === tela) ? tela : ''}
            onChange={(evento) => salvar({ tela: evento.currentTarget.value })}
          >
            <option value="">A outra tela (escolher sozinho)</option>
            {telas.map(({ id, nome, principal }) => (
              <option key={id} value={id} disabled={principal}>
                {nome}
              </option>
            ))}
          </select>
        </label>
        {telas.length < 2 && (
          <p id="visorUmaTela" class="nota">
            Este computador tem uma tela só. Ligue um segundo monitor, ou uma TV no cabo (HDMI), e ela aparece
            aqui sozinha.
          </p>
        )}
      </div>
      <div class="bloco">
        <fieldset id="visorPosicao" class="posicoes">
          <legend>Como a tela está</legend>
          {POSICOES.map((uma) => (
            <label key={uma.posicao}>
              <input
                type="radio"
                name="visorPosicao"
                checked={posicao === uma.posicao}
                onChange={() => salvar({ posicao: uma.posicao })}
              />
              <b>{uma.nome}</b>
              <small>{uma.dica}</small>
            </label>
          ))}
        </fieldset>
        <p class="nota">
          Vale para tudo o que aparece ali. Monitor girado precisa ser girado também no Windows (orientação
          Retrato).
        </p>
        {estado.encarteDesatualizado && (
          <p class="alerta">
            ⚠{'\uFE0F'} O encarte que está no monitor foi gravado {emPalavras(estado.encarteOrientacao)} e o
            monitor está {emPalavras(estado.orientacao)}. Na tela do Encarte, mande de novo para o monitor do
            cabo.
          </p>
        )}
      </div>
    </div>
  );
}

const emPalavras = (orientacao: string) => (orientacao === 'em_pe' ? 'em pé' : 'deitado');

/**
 * The boxes come from `opcoesDisponiveis`: each `id` is at once the field read from `estado` and
 * the key of the change sent, so no option needs markup of its own.
 */
const OQueAparece = ({ estado, salvar }: Partes) => (
  <div id="visorOQueAparece" class="bloco">
    <h3>O que aparece na tela do cliente</h3>
    <p class="nota">
      O que você desmarcar, o cliente não vê. O QR do PIX, quando ligado, sempre passa na frente do encarte.
    </p>
    <div id="visorOpcoes">
      {estado.opcoesDisponiveis.map(({ id, rotulo, dica }) => (
        <label key={id} class="marca">
          <input
            type="checkbox"
            name={id}
            checked={estado[id]}
            onChange={(evento) => salvar({ [id]: evento.currentTarget.checked })}
          />
          <span>
            {rotulo}
            <small>{dica}</small>
          </span>
        </label>
      ))}
    </div>
    <div class="visor">
      <Segundos
        id="visorSegundos"
        campo="segundosDoObrigado"
        rotulo={'Segundos do "Obrigado, volte sempre"'}
        nota="Depois disso a tela volta para o encarte ou a capa, mesmo que o caixa demore. Vem em 1 segundo."
        estado={estado}
        salvar={salvar}
      />
      <Segundos
        id="visorSegundosConta"
        campo="segundosDaConta"
        rotulo="Segundos da conta do fiado (depois de lançar)"
        nota="Por quanto tempo o cliente vê o que ficou na conta. Vem em 10 segundos."
        estado={estado}
        salvar={salvar}
      />
    </div>
  </div>
);

/**
 * While the field is edited it shows `digitado`, so a half-written '2,' is not replaced by a new
 * `estado`. On leaving, `change` comes before `blur`: the number is laid over the state first,
 * then null lets the kept value show again.
 */
function Segundos({
  id,
  campo,
  rotulo,
  nota,
  estado,
  salvar,
}: Partes & { id: string; campo: Campo; rotulo: string; nota: string }) {
  /** While it is being typed; then what is kept counts again. */
  const [digitado, digitar] = useState<string | null>(null);
  return (
    <label class="segundos">
      <span>
        {rotulo}
        <small>{nota}</small>
      </span>
      <input
        id={id}
        class="entrada"
        type="text"
        inputMode="decimal"
        value={digitado ?? String(estado[campo]).replace('.', ',')}
        onInput={(evento) => digitar(evento.currentTarget.value)}
        onBlur={() => digitar(null)}
        onChange={(evento) => {
          // The comma becomes a point: '2,5' gives 2.5. `parseFloat` reads the leading number, so
          // '3s' gives 3, while 'abc' gives NaN, saves nothing, and the old value returns on
          // leaving the field.
          const segundos = Number.parseFloat(evento.currentTarget.value.replace(',', '.'));
          if (Number.isFinite(segundos)) salvar({ [campo]: segundos });
        }}
      />
    </label>
  );
}
