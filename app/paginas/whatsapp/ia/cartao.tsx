/*
 * Draws a list read by the AI as a card with one editable row for each product, the refused ones
 * below and a button that writes the marked ones. The card keeps just the search text and the
 * original names; the items, marks and state live in the notebook. Each correction goes to
 * `caderno`, which is expected to hand back a new `lista` to draw. Once the list is no longer
 * open, the controls are disabled.
 */
import { useState } from 'preact/hooks';
import type { Caderno } from './caderno.ts';
import { comPreco, fatosDo, type Item, type Lista, lerPreco, marcar } from './lista.ts';

/**
 * Of 23 refused rows, 20 are written out and the last line says 'e mais 3'.
 */
const RECUSADOS_NA_TELA = 20;

/** What the AI read, for the shopkeeper to correct before anything is written. */
export function CartaoDaLista({ lista, caderno }: { lista: Lista; caderno: Caderno }) {
  const { estado, itens, naVitrine, recusados } = lista;
  // Already trimmed and in lower case, to match `nomes`. Empty text is contained in every name, so
  // at first all rows show.
  const [procurado, procurar] = useState('');
  // By the names as they came: a row does not vanish while its name is being corrected.
  const [nomes] = useState(() => itens.map(({ nome }) => nome.toLowerCase()));
  // Covers both 'gravando' and 'feita': editing during the write would make the card differ from
  // what was sent.
  const parada = estado !== 'aberta';
  // Rows hidden by the search count as well, and they are also registered if marked.
  const marcados = itens.filter(({ marcado }) => marcado).length;
  // Decides what the button for all rows does: with 3 of 5 marked it marks all, and just with 5 of
  // 5 does it unmark them.
  const todos = marcados === itens.length;

  // Rows use their position as key, which holds because corrections replace items in place and do
  // not reorder them. `nomes` depends on the same positions. With no items the header, rows and
  // footer are left out, and the refused ones can stand alone.
  return (
    <section class="conferir" aria-label="Lista para conferir">
      {itens.length > 0 && (
        <>
          <header>
            <strong>
              {marcados} de {itens.length} marcados
            </strong>
            <input
              class="entrada"
              type="search"
              placeholder="Procurar na lista"
              aria-label="Procurar na lista"
              disabled={parada}
              onInput={(evento) => procurar(evento.currentTarget.value.trim().toLowerCase())}
            />
            <button
              type="button"
              class="botao pequeno"
              disabled={parada}
              onClick={() => caderno.mudarLista(lista, { itens: itens.map((item) => marcar(item, !todos)) })}
            >
              Marcar/desmarcar todos
            </button>
          </header>
          <ul>
            {itens.map((item, lugar) => (
              <Linha
                key={lugar}
                item={item}
                parada={parada}
                escondida={!nomes[lugar]?.includes(procurado)}
                aoMudar={(mudanca) => caderno.mudarItem(lista, lugar, mudanca)}
              />
            ))}
          </ul>
        </>
      )}
      {recusados.length > 0 && (
        <div class="recusados">
          <p>Ficaram de fora (corrija e mande de novo):</p>
          {recusados.slice(0, RECUSADOS_NA_TELA).map(({ nome, motivo }, lugar) => (
            <p key={lugar}>
              • {nome}: {motivo}
            </p>
          ))}
          {recusados.length > RECUSADOS_NA_TELA && <p>• e mais {recusados.length - RECUSADOS_NA_TELA}</p>}
        </div>
      )}
      {itens.length > 0 && (
        <footer>
          <label class="marca">
            <input
              type="checkbox"
              checked={naVitrine}
              disabled={parada}
              onChange={(evento) => caderno.mudarLista(lista, { naVitrine: evento.currentTarget.checked })}
            />
            Também na Vitrine
          </label>
          <button
            type="button"
            class="botao principal"
            disabled={parada || marcados === 0}
            onClick={() => caderno.cadastrar(lista)}
          >
            {rotuloDoBotao(estado, marcados)}
          </button>
        </footer>
      )}
    </section>
  );
}

/**
 * The singular is for exactly 1: 'Cadastrar 1 produto', but 'Cadastrar 0 produtos', at which point
 * the button is disabled.
 */
function rotuloDoBotao(estado: Lista['estado'], marcados: number): string {
  if (estado === 'gravando') return 'Cadastrando…';
  if (estado === 'feita') return '✅ Cadastrado';
  return `Cadastrar ${marcados} ${marcados === 1 ? 'produto' : 'produtos'}`;
}

interface PropsDaLinha {
  item: Item;
  parada: boolean;
  /**
   * Hides the row without removing it, so its mark and corrections stay.
   */
  escondida: boolean;
  /**
   * Takes a function from the old item to the new one rather than a finished item, so a row says
   * just what changes and the card knows where.
   */
  aoMudar(mudanca: (item: Item) => Item): void;
}

/**
 * Holds no state: what is typed goes up and comes back through `item`.
 */
function Linha({ item, parada, escondida, aoMudar }: PropsDaLinha) {
  const { nome, marcado, precoEscrito } = item;
  // Worked out from the item at each drawing, so the small line follows a corrected price or name;
  // `muda` just changes its style.
  const { texto, muda } = fatosDo(item);
  // The price stays as the text that was typed, so half-written values are not rewritten under the
  // cursor. One that `lerPreco` cannot read (null) is marked invalid but may still be edited.
  return (
    <li hidden={escondida} data-fora={!marcado}>
      <input
        type="checkbox"
        aria-label={`Cadastrar ${nome}`}
        checked={marcado}
        disabled={parada}
        onChange={({ currentTarget: { checked } }) => aoMudar((antes) => marcar(antes, checked))}
      />
      <input
        class="entrada"
        aria-label="Nome"
        value={nome}
        disabled={parada}
        onInput={({ currentTarget: { value } }) => aoMudar((antes) => ({ ...antes, nome: value }))}
      />
      <label class="preco">
        R$
        <input
          class="entrada"
          inputMode="decimal"
          aria-label={`Preço de ${nome}`}
          aria-invalid={lerPreco(precoEscrito) === null}
          value={precoEscrito}
          disabled={parada}
          onInput={({ currentTarget: { value } }) => aoMudar((antes) => comPreco(antes, value))}
        />
      </label>
      <small class={muda ? 'muda' : undefined}>{texto}</small>
    </li>
  );
}
