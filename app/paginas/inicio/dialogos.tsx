/*
 * Asks before a program is installed or removed, then carries it out and reports how it ended.
 * Both dialogs share Caixa for their frame and motivoDe to turn the answer into a text. Neither
 * closes itself: they call aoDesistir or aoTerminar, and the owner has to take them away.
 */
import type { ComponentChildren } from 'preact';
import { useEffect, useState } from 'preact/hooks';
import type { Falha } from '../../base/ponte/contrato.ts';
import type { Resposta } from '../../base/resposta.ts';
import { Andamento } from '../pecas/andamento.tsx';
import { Camada } from '../pecas/camada.tsx';
import { andamentoDe, PROCURANDO } from './andamento.ts';
import type { ProgramCard } from './contrato.ts';
import { Figura } from './programas.tsx';

interface Opcoes {
  programa: ProgramCard;
  aoDesistir(): void;
  /** With the reason when it failed, and empty otherwise. */
  aoTerminar(erro: string): void;
}

/**
 * Brings three outcomes down to one string: success gives '', a refusal gives its reason, and a
 * rejected promise counts as a refusal. A refusal without a reason becomes 'tente de novo',
 * because an empty string would be read as success.
 */
async function motivoDe(pedido: Promise<Resposta | Falha>): Promise<string> {
  const resposta = await pedido.catch(() => ({ ok: false, erro: 'o programa não respondeu' }) as const);
  return resposta.ok ? '' : resposta.erro || 'tente de novo';
}

interface OpcoesDaCaixa {
  programa: ProgramCard;
  titulo: string;
  /** What goes on behind it goes on to its end. */
  presa?: boolean;
  aoFechar(): void;
  children: ComponentChildren;
}

const Caixa = ({ programa, titulo, presa = false, aoFechar, children }: OpcoesDaCaixa) => (
  <Camada class="recado conversa" closedby={presa ? 'none' : 'any'} aoFechar={aoFechar}>
    <Figura {...programa} />
    <h2>{titulo}</h2>
    {children}
  </Camada>
);

/**
 * Shows the question while passo is null and the progress once it is set. Nothing sets it back to
 * null, so after a failure the question returns only in a new dialog.
 */
export function Instalacao({ programa, aoDesistir, aoTerminar }: Opcoes) {
  const [passo, setPasso] = useState<typeof PROCURANDO | null>(null);
  useEffect(
    () =>
      meusProgramas.aoAndar((andou) => {
        // Reports on other programs come through the same event and are passed over. The update
        // builds on the current step, because a report may leave the width as it was.
        if (andou.id === programa.id) setPasso((atual) => andamentoDe(andou, atual ?? PROCURANDO));
      }),
    [programa.id],
  );

  async function instalar(): Promise<void> {
    // Set before the request, so the question and its button are gone at once and a second click
    // cannot start another installation.
    setPasso(PROCURANDO);
    aoTerminar(await motivoDe(meusProgramas.instalar(programa.id)));
  }

  const { nome, tamanhoMb } = programa;
  if (passo) {
    return (
      <Caixa programa={programa} titulo={`Instalando o ${nome}…`} presa aoFechar={aoDesistir}>
        <Andamento passo={passo} />
        <p class="nota">Pode continuar usando o painel — o caixa não para.</p>
      </Caixa>
    );
  }
  return (
    <Caixa programa={programa} titulo={`Instalar o ${nome}?`} aoFechar={aoDesistir}>
      <p>
        Ele baixa uma vez só{tamanhoMb ? ` (${tamanhoMb} MB)` : ''} e fica pronto numa aba nova do painel.
      </p>
      <ul>
        <li>Usa a mesma conta, o mesmo WhatsApp e o mesmo encarte</li>
        <li>Dá para remover depois, pelo ⋯ do cartão</li>
      </ul>
      <div class="escolhas">
        <button type="button" class="botao" onClick={aoDesistir}>
          Agora não
        </button>
        <button type="button" class="botao instalar" onClick={instalar}>
          Instalar
        </button>
      </div>
    </Caixa>
  );
}

export function Remocao({ programa, aoDesistir, aoTerminar }: Opcoes) {
  // Stays true once removal begins: it locks the dialog and both buttons until the owner closes
  // it.
  const [removendo, setRemovendo] = useState(false);

  async function remover(): Promise<void> {
    setRemovendo(true);
    aoTerminar(await motivoDe(meusProgramas.remover(programa.id)));
  }

  return (
    <Caixa
      programa={programa}
      titulo={`Remover o ${programa.nome} deste computador?`}
      presa={removendo}
      aoFechar={aoDesistir}
    >
      <p>Sai o programa baixado e a aba dele some da barra.</p>
      <ul>
        <li>As suas ordens de serviço, vendas e a conta NÃO são apagadas</li>
      </ul>
      <div class="escolhas">
        <button type="button" class="botao" disabled={removendo} onClick={aoDesistir}>
          Não, voltar
        </button>
        <button type="button" class="botao remover" disabled={removendo} onClick={remover}>
          Remover
        </button>
      </div>
    </Caixa>
  );
}
