/*
 * Draws the tab bar from one `BarState` and redraws it whole whenever a new state arrives. Clicks
 * change nothing here: they go out as orders over the `barraDeAbas` bridge, and what the page
 * shows changes with the next state. After each drawing the bar is measured and shortened until it
 * fits the window.
 */
import './estilo.css';
import { render } from 'preact';
import { NOME_DO_PROGRAMA } from '../../base/fabricante.ts';
import { ABAS, ATALHO_DA_AJUDA } from '../../janela/abas/abas.ts';
import type { BarState } from './contrato.ts';
import { avisoDeVersao, contagem } from './desenho.ts';
import { Microfone } from './voz/botao.tsx';

/**
 * The help button comes last and is no entry of `ABAS`, but its click sends its id through
 * `trocar` like the others.
 */
const BOTOES = [
  ...Object.entries(ABAS).map(([id, aba]) => ({ id, ...aba })),
  { id: ATALHO_DA_AJUDA, rotulo: 'Ajuda', icone: '🆘' },
];

const NADA: BarState = {
  ativa: null,
  abrindo: false,
  avisos: {},
  conta: { logado: false, terminou: false },
  nuvraOs: false,
  versaoNova: '',
  falhaDaAtualizacao: '',
  andamentoDaAtualizacao: '',
};

/** What gives way in a narrow window, in this order. The stylesheet says how; tooltips keep the words. */
const DISPENSAVEIS = [
  'sem-marca',
  'sem-email',
  'aviso-curto',
  'junto',
  'so-principais',
  'so-a-da-frente',
  'so-icones',
];

/** Everything that can be clicked stays on the bar. */
function caber(): void {
  const barra = document.querySelector('main');
  if (!barra) return;
  // Measuring starts from the full bar, or a window made wider would keep what a narrow one had
  // dropped. Preact sets no class on this element, so a redraw leaves these alone.
  barra.className = '';
  for (const dispensa of DISPENSAVEIS) {
    // Measured anew after each class. If the bar fits after two, the third pass returns and only
    // "sem-marca" and "sem-email" stay.
    if (barra.scrollWidth <= barra.clientWidth) return;
    barra.classList.add(dispensa);
  }
}

/**
 * The "os" button is left out while `nuvraOs` is false. A signed-in account with an empty email
 * still gets a label, "minha conta".
 */
function Barra({ estado }: { estado: BarState }) {
  const { ativa, avisos, conta, nuvraOs } = estado;
  const aviso = avisoDeVersao(estado);
  return (
    <main>
      <nav>
        {BOTOES.filter(({ id }) => id !== 'os' || nuvraOs).map(({ id, rotulo, icone }) => (
          <button
            key={id}
            id={id}
            type="button"
            class="aba"
            title={rotulo}
            aria-label={`${rotulo} ${contagem(avisos[id])}`}
            aria-current={id === ativa ? 'page' : undefined}
            onClick={() => barraDeAbas.trocar(id)}
          >
            <span class="icone">{icone}</span>
            <span class="rotulo">{rotulo}</span>
            <span class="ponto">{contagem(avisos[id])}</span>
          </button>
        ))}
      </nav>
      <Microfone />
      <p class="marca">
        {NOME_DO_PROGRAMA} <span id="versao">v{barraDeAbas.versao()}</span>
      </p>
      {aviso && (
        <button
          id="versaoNova"
          type="button"
          class={aviso.andando ? 'andando' : ''}
          title={aviso.texto}
          onClick={() => barraDeAbas.atualizarAgora()}
        >
          <span class="icone">🔄</span>
          <span class="rotulo">{aviso.texto}</span>
        </button>
      )}
      <button
        id="conta"
        type="button"
        class={conta.logado ? '' : 'entrar'}
        title="A conta do NuvraRazidi"
        onClick={() => barraDeAbas.abrirConta()}
      >
        {conta.logado ? (
          <>
            <span class="icone">👤</span>
            <span class="rotulo">{conta.email || 'minha conta'}</span>
          </>
        ) : conta.terminou ? (
          'Entrar de novo'
        ) : (
          'Entrar'
        )}
      </button>
    </main>
  );
}

/** A slow server takes its time, and an empty page looks like a program that hangs. */
const Abrindo = () => (
  <section id="abrindo" role="status">
    <h1>Abrindo…</h1>
    <div class="vaivem" />
    <p>Está demorando mais que o normal. A página aparece aqui assim que o servidor responder.</p>
  </section>
);

function desenhar(estado: BarState): void {
  render(
    <>
      <Barra estado={estado} />
      {estado.abrindo && <Abrindo />}
    </>,
    document.body,
  );
  // Preact's `render` has updated the page by the time it returns, so the widths read here belong
  // to the new state.
  caber();
}

desenhar(NADA);
window.addEventListener('resize', caber);
// Text changes its width when its font arrives, with neither a resize nor a new state to cause
// another measuring.
document.fonts.ready.then(caber);
// Listening comes before `pronto`, which asks for the state: the other way round the answer could
// be missed and the empty bar would stay.
barraDeAbas.aoMudar(desenhar);
// The first tab was chosen before this page existed.
barraDeAbas.pronto();
