/*
 * Draws what the program puts in front of the person, notifications and message boxes, and sends
 * each answer back as a gesture. Neither component removes anything by itself: a notification or
 * box goes when the next state comes without it.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { CaixaDeMensagem, Gesto, Notificacao } from '../../computador/tipos.ts';
import { Icone } from './icone.tsx';
import { pedir } from './ligacao.ts';

/** Windows shows a few at a time; the others come as these go. */
const NA_TELA = 3;

/**
 * Shows the last three of the list. With five, the first two are only counted, as "e mais 2".
 */
export function Notificacoes({ notificacoes }: { notificacoes: Notificacao[] }) {
  // Builds a handler for one notification, so that a click on its text and a click on its cross
  // differ only in the action sent.
  const responder = (notificacao: number, acao: Extract<Gesto, { tipo: 'notificacao' }>['acao']) => () =>
    pedir({ tipo: 'gesto', gesto: { tipo: 'notificacao', notificacao, acao } });
  return (
    <ol class="notificacoes" aria-live="polite">
      {notificacoes.length > NA_TELA && <li class="outras">e mais {notificacoes.length - NA_TELA}</li>}
      {notificacoes.slice(-NA_TELA).map(({ id, titulo, corpo, silenciosa }) => (
        <li key={id}>
          <button type="button" class="aviso" onClick={responder(id, 'clicar')}>
            <strong>{titulo}</strong>
            <span>{corpo}</span>
            {silenciosa && <small>sem som</small>}
          </button>
          <button type="button" class="fechar" title="Fechar" onClick={responder(id, 'fechar')}>
            <Icone nome="fechar" />
          </button>
        </li>
      ))}
    </ol>
  );
}

/** The person answers it before anything else on the screen; the program goes on meanwhile. */
export function Caixa({ caixa }: { caixa: CaixaDeMensagem }) {
  const dialogo = useRef<HTMLDivElement>(null);
  // Focus goes to the first button, so that Enter answers at once. It happens on mounting only; a
  // later state that redraws the same box does not pull the focus back from another button.
  useLayoutEffect(() => dialogo.current?.querySelector('button')?.focus(), []);
  return (
    <div class="tampa">
      <div ref={dialogo} class="caixa" role="alertdialog" aria-modal="true" aria-label={caixa.titulo}>
        <header>{caixa.titulo}</header>
        <p class="mensagem">{caixa.mensagem}</p>
        {caixa.detalhe && <p>{caixa.detalhe}</p>}
        <footer>
          {caixa.botoes.map((rotulo, botao) => (
            <button
              key={rotulo}
              type="button"
              class="botao"
              onClick={() => pedir({ tipo: 'gesto', gesto: { tipo: 'caixa', caixa: caixa.id, botao } })}
            >
              {rotulo}
            </button>
          ))}
        </footer>
      </div>
    </div>
  );
}
