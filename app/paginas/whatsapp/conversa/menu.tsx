import { useEffect, useRef, useState } from 'preact/hooks';
import { Figura } from '../../pecas/figura.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { useMesa } from '../mesa/mesa.ts';
import { type Mensagem, permitidasPara, REACOES } from './mensagens.ts';

interface Props {
  mensagem: Mensagem;
  id: string;
  telefone: string;
  aoEditar: (mensagem: Mensagem) => void;
}

export function MenuDaMensagem(props: Props) {
  const [aberto, abrir] = useState<'' | 'acima' | 'abaixo'>('');
  const lugar = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!aberto) return;
    const fechar = (evento: Event) => {
      const fora = evento instanceof KeyboardEvent ? evento.key === 'Escape' : !estaEm(lugar.current, evento);
      if (!fora) return;
      // The key closes this and nothing under it.
      if (evento instanceof KeyboardEvent) evento.stopPropagation();
      abrir('');
    };
    document.addEventListener('pointerdown', fechar, true);
    document.addEventListener('keydown', fechar, true);
    return () => {
      document.removeEventListener('pointerdown', fechar, true);
      document.removeEventListener('keydown', fechar, true);
    };
  }, [aberto]);
  return (
    <div ref={lugar} class="menu-da-mensagem">
      <Figura
        nome="Reagir, editar ou apagar"
        aria-expanded={aberto !== ''}
        onClick={({ currentTarget }) => abrir(aberto ? '' : ladoComLugar(currentTarget))}
      >
        ⋯
      </Figura>
      {aberto && <Opcoes {...props} lado={aberto} aoFechar={() => abrir('')} />}
    </div>
  );
}

const estaEm = (lugar: Element | null, { target }: Event): boolean =>
  target instanceof Node && !!lugar?.contains(target);

function ladoComLugar(botao: Element): 'acima' | 'abaixo' {
  const rolo = botao.closest('.rolo')?.getBoundingClientRect();
  return rolo && botao.getBoundingClientRect().top > rolo.top + rolo.height / 2 ? 'acima' : 'abaixo';
}

interface PropsDasOpcoes extends Props {
  lado: 'acima' | 'abaixo';
  aoFechar: () => void;
}

function Opcoes({ mensagem, id, telefone, aoEditar, lado, aoFechar }: PropsDasOpcoes) {
  const { ponte, situacao, recados, aviso } = useMesa();
  const { reagir, editarMensagem, apagarMensagem, apagarParaMim } = ponte;
  const pode = permitidasPara(mensagem, Date.now());
  const daLoja = mensagem.reacoes?.loja;

  async function mandarReacao(emoji: string) {
    aoFechar();
    if (!reagir) return;
    const resposta = await respostaDe(reagir(telefone, id, emoji), 'não consegui reagir');
    if (!resposta.ok) aviso.mostrar(resposta.erro);
    situacao.recarregar();
  }

  return (
    <div class={`menu ${lado}`} role="menu">
      {pode.reagir && reagir && (
        <div class="emojis">
          {REACOES.map((emoji) => (
            <button
              key={emoji}
              type="button"
              aria-pressed={emoji === daLoja}
              title={emoji === daLoja ? 'Tirar a reação' : `Reagir com ${emoji}`}
              onClick={() => mandarReacao(emoji === daLoja ? '' : emoji)}
            >
              {emoji}
            </button>
          ))}
        </div>
      )}
      {pode.editar && editarMensagem && (
        <button
          type="button"
          role="menuitem"
          onClick={() => {
            aoFechar();
            aoEditar(mensagem);
          }}
        >
          Editar
        </button>
      )}
      {pode.apagarParaTodos && apagarMensagem && (
        <Confirmado
          rotulo="Apagar para todos"
          pergunta="Confirmar: apagar para todos?"
          fazer={() => apagarMensagem(telefone, id)}
          dizer={recados.dizer}
        />
      )}
      {apagarParaMim && (
        <Confirmado
          rotulo="Apagar para mim"
          pergunta="Confirmar: apagar para mim?"
          dica="Some só daqui — no celular e no da cliente ela continua"
          fazer={() => apagarParaMim(telefone, id)}
          dizer={aviso.mostrar}
        />
      )}
      {pode.tardeDemais && <small>passou do prazo do WhatsApp para apagar para todos</small>}
    </div>
  );
}

interface PropsDoConfirmado {
  rotulo: string;
  pergunta: string;
  dica?: string;
  fazer: () => Promise<{ ok: boolean }>;
  dizer: (erro: string) => void;
}

/** What cannot be undone asks in its own words first, and acts on the second click. */
function Confirmado({ rotulo, pergunta, dica, fazer, dizer }: PropsDoConfirmado) {
  const { situacao } = useMesa();
  const [como, mudar] = useState<'' | 'armado' | 'fazendo'>('');
  return (
    <button
      type="button"
      role="menuitem"
      class={como ? 'armado' : undefined}
      title={dica}
      disabled={como === 'fazendo'}
      onClick={async () => {
        if (!como) return mudar('armado');
        mudar('fazendo');
        const resposta = await respostaDe(fazer(), 'não consegui apagar');
        if ('erro' in resposta) dizer(resposta.erro);
        mudar('');
        situacao.recarregar();
      }}
    >
      {como ? pergunta : rotulo}
    </button>
  );
}
