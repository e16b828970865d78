/*
 * Draws one message as a list item: the quoted text, the content, a footer with marks and time,
 * the reactions, and the reply button and menu. The bubble holds no state of its own; what is
 * clicked goes up through the actions its conversation gives it. A deleted message loses its
 * quote, reactions, reply button and footer marks, yet keeps its time and, if it has an id, its
 * menu.
 */
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';
import { Figura } from '../../pecas/figura.tsx';
import { memorar } from '../../pecas/memorar.ts';
import { horaDe } from '../mesa/datas.ts';
import { Conteudo } from './conteudo.tsx';
import { semMarcas } from './formatar.tsx';
import type { Mensagem } from './mensagens.ts';
import { MenuDaMensagem } from './menu.tsx';

/** What a bubble asks of the conversation it stands in. */
export interface AcoesDoBalao {
  citar: (id: string) => void;
  editar: (mensagem: Mensagem) => void;
  ampliar: (id: string) => void;
}

interface Props {
  mensagem: Mensagem;
  telefone: string;
  /**
   * Goes straight into the class list, so its values double as class names; the empty one is
   * filtered out there.
   */
  achada: '' | 'achada' | 'atual';
  acoes: AcoesDoBalao;
}

export const Balao = memorar(({ mensagem, telefone, achada, acoes }: Props) => {
  const { id, minha, apagada, citacao } = mensagem;
  // An entry may stand with an empty emoji. It is left out here so that it neither shows nor earns
  // the bubble the 'reagida' class: { loja: '', outra: '👍' } leaves one pair.
  const reacoes = apagada ? [] : Object.entries(mensagem.reacoes ?? {}).filter(([, emoji]) => emoji);
  const classes = [
    'balao',
    minha ? 'minha' : 'dela',
    apagada && 'apagada',
    reacoes.length > 0 && 'reagida',
    achada,
  ];
  return (
    <li class={classes.filter(Boolean).join(' ')}>
      {citacao && !apagada && <blockquote>{semMarcas(Habitos.resumoDaCitacao(citacao.texto))}</blockquote>}
      <Conteudo mensagem={mensagem} telefone={telefone} aoAmpliar={acoes.ampliar} />
      <Pe mensagem={mensagem} />
      {reacoes.length > 0 && <Reacoes todas={reacoes} />}
      {id && (
        <div class="gestos">
          {!apagada && (
            <Figura nome="Responder citando esta mensagem" onClick={() => acoes.citar(id)}>
              ↩
            </Figura>
          )}
          <MenuDaMensagem mensagem={mensagem} id={id} telefone={telefone} aoEditar={acoes.editar} />
        </div>
      )}
    </li>
  );
});

function Pe({ mensagem }: { mensagem: Mensagem }) {
  const { quando, apagada, editada, recusada } = mensagem;
  // A refused message shows its warning in place of a receipt, as the two would contradict each
  // other. The robot's mark below is kept for refused ones.
  const recibo = apagada || recusada ? null : Habitos.marcaDoRecibo(mensagem);
  const robo = apagada ? null : Habitos.marcaDoRobo(mensagem);
  return (
    <footer>
      {recusada && !apagada && (
        <strong
          class="recusada"
          title="O WhatsApp recusou esta mensagem depois do envio. Ela não chegou, e nada a manda de novo sozinho."
        >
          ⚠ não enviada
        </strong>
      )}
      {robo && (
        <span class={robo.lenta ? 'robo lenta' : 'robo'} title={robo.titulo}>
          {robo.marca}
        </span>
      )}
      {editada && !apagada && <span>editada</span>}
      <time>{horaDe(quando)}</time>
      {recibo && (
        <span class={recibo.lida ? 'recibo lida' : 'recibo'} title={recibo.titulo}>
          {recibo.marca}
        </span>
      )}
    </footer>
  );
}

/** Who reacted, and how. */
function Reacoes({ todas }: { todas: [quem: string, emoji: string][] }) {
  // The key tells who reacted: 'loja' reads as Você, any other key as Cliente.
  const titulo = todas.map(([quem, emoji]) => `${quem === 'loja' ? 'Você' : 'Cliente'}: ${emoji}`);
  return (
    <span class="reacoes" title={titulo.join(' · ')}>
      {todas.map(([, emoji]) => emoji).join(' ')}
    </span>
  );
}
