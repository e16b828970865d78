/*
 * Turns printed sheets into figures. A `raw` sheet is fetched as a list of items and drawn in HTML
 * by `Cupom`, `Pedaco` and `Letras`, from the whole receipt down to a run of letters in one style;
 * another sheet is an image that the browser loads from the same `/papel/` path.
 */
import { useEffect, useState } from 'preact/hooks';
import type { Item, Trecho } from '../../impressora/cupom.ts';
import type { Folha } from '../../impressora/impressoras.ts';

/** What came out of the printers, the newest on top. */
export function Papel({ folhas }: { folhas: Folha[] }) {
  return (
    <section class="papel">
      <h2>Papel</h2>
      {folhas.length === 0 && <p class="vazio">Nada foi impresso ainda.</p>}
      {folhas.toReversed().map((folha) => (
        <figure key={folha.id}>
          <figcaption>
            <strong>{folha.documento}</strong>
            <span>
              {folha.impressora} · {new Date(folha.quando).toLocaleTimeString('pt-BR')}
              {folha.tipo === 'pagina' && ' · impressão de página'}
            </span>
          </figcaption>
          {folha.tipo === 'raw' ? (
            <Cupom id={folha.id} />
          ) : (
            <img src={`/papel/${folha.id}`} alt="Página impressa" />
          )}
        </figure>
      ))}
    </section>
  );
}

function Cupom({ id }: { id: string }) {
  // Empty until the answer arrives, and it stays empty if the request or the reading of its JSON
  // fails.
  const [itens, definir] = useState<Item[]>([]);
  useEffect(() => {
    fetch(`/papel/${id}`)
      .then((resposta) => resposta.json())
      .then(definir, () => {});
  }, [id]);
  return (
    <div class="cupom">
      {itens.map((item, lugar) => (
        <Pedaco key={lugar} item={item} />
      ))}
    </div>
  );
}

/**
 * Cuts, drawer openings and unknown commands leave no letters, so each gets a line of words in the
 * place where it came between the printed lines.
 */
function Pedaco({ item }: { item: Item }) {
  switch (item.tipo) {
    case 'linha':
      return (
        <div class={`linha ${item.alinhamento}`}>
          {item.trechos.map((trecho, lugar) => (
            <Letras key={lugar} trecho={trecho} />
          ))}
        </div>
      );
    case 'corte':
      return <div class="corte">{item.parcial ? 'corte parcial' : 'corte'}</div>;
    case 'gaveta':
      return <div class="corte">a gaveta abriu</div>;
    case 'desconhecido':
      return <div class="desconhecido">comando desconhecido: {item.bytes}</div>;
  }
}

/** Double width or height stretches the same letters, as the printer's head does. */
function Letras({ trecho: { texto, estilo } }: { trecho: Trecho }) {
  const { fonte, largura, altura, negrito, sublinhado, invertido } = estilo;
  const classes = [
    `fonte${fonte}`,
    negrito && 'negrito',
    sublinhado && 'sublinhado',
    invertido && 'invertido',
  ];
  // A transform does not change the room that an element takes, so the outer span reserves it:
  // five letters at double width and height get `10ch` by `2lh`, and the inner span is scaled by 2
  // in both directions to fill that.
  return (
    <span
      class={classes.filter(Boolean).join(' ')}
      style={{ width: `${texto.length * largura}ch`, height: `${altura}lh` }}
    >
      <span style={{ transform: `scale(${largura}, ${altura})` }}>{texto}</span>
    </span>
  );
}
