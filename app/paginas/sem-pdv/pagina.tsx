/*
 * Draws the screen that `telaDe` makes out of the query, once per load. The choice of titles,
 * texts and actions is made there; here they only become elements. Buttons talk to the program by
 * navigating to an address, so there is no reply to wait for: what changes on a button after a
 * touch is its own label.
 */
import '../estilo/tela.css';
import '../pecas/pecas.css';
import './estilo.css';
import { render } from 'preact';
import { useState } from 'preact/hooks';
import { Andamento } from '../pecas/andamento.tsx';
import type { Acao } from './acoes.ts';
import { type Tela, type Trecho, telaDe } from './telas.ts';

/** The maker's phone app shows this page too, and cannot put a query into its address. */
declare const __consulta: string | undefined;
/**
 * `typeof` lets the name be missing altogether, where reading it would throw. An empty string
 * falls to the address too.
 */
const consulta = (typeof __consulta === 'string' && __consulta) || location.search;

const Texto = ({ trechos }: { trechos: Trecho[] }) => (
  <p>
    {trechos.map((trecho) => {
      if (typeof trecho === 'string') return trecho;
      return 'forte' in trecho ? (
        <strong key={trecho.forte}>{trecho.forte}</strong>
      ) : (
        <a key={trecho.tentar} class="elo" href="acao-tentar-de-novo">
          {trecho.tentar}
        </a>
      );
    })}
  </p>
);

/**
 * An `https:` address opens apart from this page, an order without `fazendo` is a plain link, and
 * the rest are buttons with a changing label. A `confirma` therefore works only together with
 * `fazendo`.
 */
function Botao({ acao: { texto, vai, confirma, fazendo }, principal }: { acao: Acao; principal?: boolean }) {
  const [escrito, setEscrito] = useState(texto);
  if (vai.startsWith('https:')) {
    return (
      <a class="botao" href={vai} target="_blank" rel="noreferrer">
        {texto}
      </a>
    );
  }
  const classe = principal ? 'botao principal' : 'botao';
  if (!fazendo) {
    return (
      <a class={classe} href={vai}>
        {texto}
      </a>
    );
  }
  const tocar = () => {
    // The label is the state. “Soltar a ligação e criar de novo” turns into the question at the
    // first touch; at the second it no longer equals `texto`, so it becomes “Soltando…” and the
    // order goes out.
    if (confirma && escrito === texto) return setEscrito(confirma);
    setEscrito(fazendo);
    location.assign(vai);
  };
  return (
    <button type="button" class={classe} onClick={tocar}>
      {escrito}
    </button>
  );
}

function Pagina({ figura, titulo, textos, andamento, acoes, atalho, detalhe }: Tela) {
  return (
    <main>
      <div class={andamento ? 'figura pulsa' : 'figura'}>{figura}</div>
      <h1>{titulo}</h1>
      {textos.map((trechos, i) => (
        <Texto key={i} trechos={trechos} />
      ))}
      {andamento && <Andamento passo={andamento} />}
      {acoes.length > 0 && (
        <div class="acoes">
          {acoes.map((acao, i) => (
            <Botao key={acao.texto} acao={acao} principal={i === 0} />
          ))}
        </div>
      )}
      {atalho && (
        <div class="atalho">
          <Botao acao={atalho.acao} />
          <Texto trechos={atalho.dica} />
        </div>
      )}
      <small>{detalhe}</small>
    </main>
  );
}

document.title = 'NuvraPDV';
render(<Pagina {...telaDe(new URLSearchParams(consulta))} />, document.body);
