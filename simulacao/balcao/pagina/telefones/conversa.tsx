/*
 * Shows one chat as seen from one phone and sends back what its holder does. `Conversa` binds
 * `onde` into `fazer`, and the balloons and the writing field pass it bare gestures without
 * knowing whose chat it is. Messages are not added here: they come back through the `conversa`
 * property. Local state covers only the draft, the recording under way and the time of the last
 * typing signal.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import type { Balao, ConversaNaTela, PedidoAoTelefone } from '../../telefones.ts';
import { pedir } from '../ligacao.ts';
import { fotografar, gravarVoz, type Voz } from './anexos.ts';
import { Fala } from './fala.tsx';

/**
 * Delivered, read and heard share the same ticks; the class and title on the balloon tell them
 * apart.
 */
const TIQUES = { enviada: '✓', entregue: '✓✓', lida: '✓✓', ouvida: '✓✓' } as const;
const SINAIS = { digitando: 'digitando…', gravando: 'gravando áudio…', parado: '' } as const;
/** A phone says again and again that somebody types, or the other one forgets it. */
const ENTRE_SINAIS_MS = 3000;

interface Props {
  /** Which chat it is, for what is asked of the counter. */
  onde: { cliente: number; daLoja: boolean };
  conversa: ConversaNaTela;
  ligado: boolean;
}

/**
 * The conditional makes `Omit` work on each member of the union separately. Applied to the whole
 * union, it would keep only the fields that all members share and lose ones such as `texto` or
 * `emoji`.
 */
type SemConversa<Pedido> = Pedido extends unknown ? Omit<Pedido, 'tipo' | 'cliente' | 'daLoja'> : never;
type Gesto = SemConversa<Extract<PedidoAoTelefone, { cliente: number }>>;

export function Conversa({ onde, conversa: { mensagens, outroEsta }, ligado }: Props) {
  // Puts back the fields that `SemConversa` took out. The cast is needed because the compiler
  // doesn't recombine the spread parts into one member of the union.
  const fazer = (gesto: Gesto) => pedir({ tipo: 'telefone', ...onde, ...gesto } as PedidoAoTelefone);
  const fim = useRef<HTMLLIElement>(null);
  // The newest message from the other side; its id changes when another one arrives, and that runs
  // the reading effect again.
  const recebida = mensagens.findLast(({ minha }) => !minha)?.id;

  // Whoever has the chat open reads what comes.
  useEffect(() => {
    // Without signal nothing is marked as read. When the signal returns, `ligado` changes and the
    // effect catches up.
    if (recebida && ligado) fazer({ acao: 'ler' });
  }, [recebida, ligado, onde.cliente, onde.daLoja]);
  // The target is the status line after the last balloon, so a new message and a change in what
  // the other one is doing both bring the end into view.
  useEffect(() => fim.current?.scrollIntoView({ block: 'nearest' }), [mensagens.length, outroEsta]);

  return (
    <>
      <ol class="baloes">
        {mensagens.length === 0 && <li class="vazio">Nenhuma mensagem ainda.</li>}
        {mensagens.map((balao) => (
          <BalaoDeFala key={balao.id} balao={balao} fazer={fazer} />
        ))}
        <li ref={fim} class="sinal" role="status">
          {SINAIS[outroEsta]}
        </li>
      </ol>
      <Escrita fazer={fazer} ligado={ligado} />
    </>
  );
}

/**
 * The one button depends on whose message it is: the holder's own can be deleted, a received one
 * gets a heart. A deleted message offers neither.
 */
function BalaoDeFala({ balao, fazer }: { balao: Balao; fazer(gesto: Gesto): void }) {
  const { id, minha, quando, situacao, editada, apagada, reacoes, resposta } = balao;
  return (
    <li class={minha ? 'balao meu' : 'balao'}>
      {resposta && <blockquote>{resposta}</blockquote>}
      {apagada ? <em>Mensagem apagada</em> : <Conteudo balao={balao} />}
      <footer>
        {!apagada && (
          <button
            type="button"
            aria-label={minha ? 'Apagar para todos' : 'Reagir com um coração'}
            onClick={() => fazer(minha ? { acao: 'apagar', id } : { acao: 'reagir', id, emoji: '❤️' })}
          >
            {minha ? 'apagar' : '❤️'}
          </button>
        )}
        {editada && 'editada '}
        {new Date(quando).toLocaleTimeString('pt-BR', { timeStyle: 'short' })}
        {minha && (
          <span class={situacao} title={situacao}>
            {TIQUES[situacao]}
          </span>
        )}
      </footer>
      {reacoes && <span class="reacoes">{reacoes}</span>}
    </li>
  );
}

/**
 * Photos and audio show a waiting text until `arquivo` is there.
 */
function Conteudo({ balao: { minha, tipo, texto, arquivo, lugar } }: { balao: Balao }) {
  switch (tipo) {
    case 'foto':
      return (
        <>
          {arquivo ? <img src={arquivo} alt="Foto" /> : <span class="baixando">Baixando a foto…</span>}
          {texto}
        </>
      );
    case 'voz':
    case 'audio':
      return arquivo ? (
        // biome-ignore lint/a11y/useMediaCaption: nobody has written down what a customer says
        <audio controls src={arquivo} />
      ) : (
        <span class="baixando">Baixando o áudio…</span>
      );
    case 'documento':
      return (
        <a href={arquivo ?? '#'} download={texto}>
          📎 {texto}
        </a>
      );
    case 'lugar':
      return (
        <>
          📍 {texto || 'Localização'}
          {lugar?.endereco && <small>{lugar.endereco}</small>}
        </>
      );
    case 'contato':
      return <>👤 {texto}</>;
    case 'outro':
      return <em>Este telefone não mostra isto</em>;
    default:
      // Only received text goes through `Fala`, which adds links and the payment button; the
      // holder's own text is shown as written.
      return minha ? texto : <Fala texto={texto} />;
  }
}

function Escrita({ fazer, ligado }: { fazer(gesto: Gesto): void; ligado: boolean }) {
  const [texto, escrever] = useState('');
  // The stop function sits inside an object because a state setter that is given a bare function
  // calls it instead of storing it.
  const [parar, gravando] = useState<{ gravacao: () => Promise<Voz | null> } | null>(null);
  /** When the other one last heard that somebody types here; 0 when nobody does. */
  const sinal = useRef(0);
  const pararDeDigitar = () => {
    // Sent only if a typing signal went out before, so clearing an already quiet field sends
    // nothing.
    if (sinal.current) fazer({ acao: 'parar' });
    sinal.current = 0;
  };
  // Returned as the cleanup: leaving the chat with a half-written draft also ends the typing
  // signal. It keeps the first render's `fazer`, and so the chat that was open at mount.
  useEffect(() => pararDeDigitar, []);

  const enviar = (evento: Event) => {
    evento.preventDefault();
    // Blank drafts are not sent, and they stay in the field.
    if (!texto.trim()) return;
    fazer({ acao: 'escrever', texto: texto.trim() });
    escrever('');
    // Set directly, so sending a message issues no `parar`, and the next letter signals at once.
    sinal.current = 0;
  };
  const digitar = (novo: string) => {
    escrever(novo);
    if (!novo) return pararDeDigitar();
    // With `sinal` at 0 the difference is huge, so the first letter signals at once. Letters typed
    // 1 and 2 seconds later stay silent, and one at 3.1 seconds signals again.
    if (Date.now() - sinal.current < ENTRE_SINAIS_MS) return;
    sinal.current = Date.now();
    fazer({ acao: 'digitar' });
  };
  const falar = async () => {
    // The first press starts recording and the second one ends and sends it; `parar` tells which
    // press this is.
    if (!parar) return gravando({ gravacao: await gravarVoz() });
    gravando(null);
    const voz = await parar.gravacao();
    // When the recording yields nothing, the draft stays. Otherwise it goes along as `conteudo`,
    // and `digitar('')` then clears the field and ends any typing signal.
    if (!voz) return;
    fazer({ acao: 'voz', ...voz, conteudo: texto.trim() });
    digitar('');
  };

  return (
    <form class="escrita" onSubmit={enviar}>
      <fieldset disabled={!ligado}>
        <input
          aria-label="Mensagem"
          placeholder={ligado ? 'Mensagem' : 'Sem sinal'}
          value={texto}
          onInput={({ currentTarget }) => digitar(currentTarget.value)}
        />
        <button type="submit" class="botao principal">
          Enviar
        </button>
        <div class="anexos">
          <button type="button" onClick={async () => fazer({ acao: 'foto', ...(await fotografar()) })}>
            Foto
          </button>
          <button
            type="button"
            aria-pressed={Boolean(parar)}
            title="O que estiver escrito é o que se ouve"
            onClick={falar}
          >
            {parar ? 'Enviar o áudio' : 'Áudio'}
          </button>
          <button type="button" onClick={() => fazer({ acao: 'lugar' })}>
            Localização
          </button>
        </div>
      </fieldset>
    </form>
  );
}
