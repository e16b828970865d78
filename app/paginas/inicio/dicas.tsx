/*
 * Draws the news posters and the tips, each in a section that hides while its list is empty.
 * Neither keeps state, so a new list simply replaces the old one.
 */
import type { NewsPoster, TipCard } from './contrato.ts';

/**
 * A poster without a link gets no button, and one with a link but no label says 'Ver'. The index
 * serves as key since posters carry no id.
 */
export const Novidades = ({ cartazes }: { cartazes: NewsPoster[] }) => (
  <section hidden={cartazes.length === 0}>
    <h2>Novidades</h2>
    <div class="cartazes">
      {cartazes.map(({ titulo, texto, cor, link, botao }, i) => (
        <article key={i} style={{ background: cor }}>
          <strong>{titulo}</strong>
          <p>{texto}</p>
          {link && (
            <button type="button" class="botao" onClick={() => meusProgramas.abrirLink(link)}>
              {botao || 'Ver'}
            </button>
          )}
        </article>
      ))}
    </div>
  </section>
);

export const Dicas = ({ cartoes, aoPedirOutras }: { cartoes: TipCard[]; aoPedirOutras(): void }) => (
  <section hidden={cartoes.length === 0}>
    <h2>Você sabia?</h2>
    <p>Um pouco do que os seus programas fazem — cada abertura mostra outros, sem repetir.</p>
    <div class="dicas">
      {cartoes.map(({ ico, titulo, texto, como }, i) => (
        <article key={i}>
          <small>Você sabia?</small>
          <strong>{ico ? `${ico} ${titulo}` : titulo}</strong>
          <p>{texto}</p>
          {como && <p class="como">{como}</p>}
        </article>
      ))}
    </div>
    <button type="button" class="botao" onClick={aoPedirOutras}>
      Ver outras
    </button>
  </section>
);
