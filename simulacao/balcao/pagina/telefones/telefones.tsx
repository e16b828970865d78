/*
 * Lets one person hold any of the simulated phones. `Telefones` keeps which one is in the hand; a
 * customer's phone opens straight on its chat, while the shop's phone has a list of chats and,
 * with no device linked, a camera. Each customer's entry carries the chat twice, `dela` as seen on
 * the customer's phone and `daLoja` as seen on the shop's, and `onde` tells `pedir` which side
 * acts. What is shown comes from the state handed in, so a request shows its effect when a new
 * state arrives.
 */
import './telefones.css';
import { useEffect, useState } from 'preact/hooks';
import type { ConversaNaTela, EstadoDosTelefones } from '../../telefones.ts';
import { pedir } from '../ligacao.ts';
import { verCodigoNaTela } from './anexos.ts';
import { Conversa } from './conversa.tsx';

/**
 * Stands outside the indexes of `clientes`, so looking it up there gives undefined, and that
 * selects the shop's phone.
 */
const LOJA = -1;
const ENTRE_OLHADAS_MS = 400;

/** The shop's own phone and those of its customers; one lies in the hand, the others wait beside it. */
export function Telefones({ telefones: { loja, clientes } }: { telefones: EstadoDosTelefones }) {
  const [naMao, pegar] = useState(LOJA);
  const cliente = clientes[naMao];
  // The chat is keyed by the customer's index, so switching customers mounts a new one and a
  // half-written draft doesn't move to somebody else.
  return (
    <section class="telefones">
      <nav aria-label="Telefones">
        <Aba nome="Loja" pego={naMao === LOJA} novas={novasDaLoja(clientes)} aoPegar={() => pegar(LOJA)} />
        {clientes.map(({ nome, dela }, numero) => (
          <Aba
            key={numero}
            nome={nome}
            pego={naMao === numero}
            novas={novasEm(dela)}
            aoPegar={() => pegar(numero)}
          />
        ))}
        <button
          type="button"
          class="novo"
          title="Mais um cliente"
          aria-label="Mais um cliente"
          onClick={() => pedir({ tipo: 'telefone', acao: 'novoCliente' })}
        >
          +
        </button>
      </nav>
      <div class="aparelho">
        {cliente ? (
          <>
            <Topo
              titulo={cliente.nome}
              detalhe={formatar(cliente.numero)}
              ligado={cliente.ligado}
              onde={{ cliente: naMao, daLoja: false }}
            />
            <Conversa
              key={naMao}
              onde={{ cliente: naMao, daLoja: false }}
              conversa={cliente.dela}
              ligado={cliente.ligado}
            />
          </>
        ) : (
          <TelefoneDaLoja loja={loja} clientes={clientes} />
        )}
      </div>
    </section>
  );
}

function TelefoneDaLoja({ loja, clientes }: EstadoDosTelefones) {
  // Lives only while the shop's phone is in the hand: picking up a customer's phone and coming
  // back starts at the list again.
  const [aberta, abrir] = useState<number | null>(null);
  const cliente = aberta === null ? undefined : clientes[aberta];
  // Compared with null because 0 is the first customer and would fail a plain truth test.
  if (cliente && aberta !== null) {
    return (
      <>
        <Topo
          titulo={cliente.nome}
          detalhe="no telefone da loja"
          ligado={loja.ligado}
          onde={{ cliente: aberta, daLoja: true }}
          aoVoltar={() => abrir(null)}
        />
        <Conversa onde={{ cliente: aberta, daLoja: true }} conversa={cliente.daLoja} ligado={loja.ligado} />
      </>
    );
  }
  // The list belongs to no single customer, but `onde` requires an index, so 0 fills it.
  return (
    <>
      <Topo
        titulo={loja.nome}
        detalhe="telefone da loja"
        ligado={loja.ligado}
        onde={{ cliente: 0, daLoja: true }}
      />
      <Aparelhos {...loja} />
      <ul class="conversas">
        {clientes.map(({ nome, daLoja }, numero) => (
          <li key={numero}>
            <button type="button" onClick={() => abrir(numero)}>
              <strong>{nome}</strong>
              <span>{resumir(daLoja)}</span>
              {novasEm(daLoja) > 0 && <b>{novasEm(daLoja)}</b>}
            </button>
          </li>
        ))}
      </ul>
    </>
  );
}

/** The devices that the phone has let in, and the camera that lets in the next one. */
function Aparelhos({ aparelhos, ligado }: EstadoDosTelefones['loja']) {
  // The request names no device, so the button beside any one of them sends the same thing.
  const desconectar = () => pedir({ tipo: 'telefone', acao: 'desconectarAparelhos' });
  return (
    <div class="aparelhos">
      {aparelhos.map(({ id, conectado }) => (
        <p key={id}>
          Computador conectado{!conectado && ', agora sem contato'}
          <button type="button" class="elo" onClick={desconectar}>
            Desconectar
          </button>
        </p>
      ))}
      {aparelhos.length === 0 && <Camera ligado={ligado} />}
    </div>
  );
}

/** It looks on until the computer is linked: a code whose connection has just broken is followed by another one. */
function Camera({ ligado }: { ligado: boolean }) {
  const [aberta, abrir] = useState(false);
  useEffect(() => {
    if (!aberta) return;
    // The last code sent. It outlasts looks that find nothing: seeing A, nothing, A, B sends A
    // once and then B.
    let lido: string | undefined;
    const olhar = () => {
      const codigo = verCodigoNaTela();
      if (codigo && codigo !== lido) pedir({ tipo: 'telefone', acao: 'lerCodigo', codigo });
      lido = codigo ?? lido;
      // The next look is set only after this one has ended, so looks never overlap, however long
      // reading the canvases takes.
      olhada = setTimeout(olhar, ENTRE_OLHADAS_MS);
    };
    // The first look also goes through a timer, so `olhada` is already declared when `olhar`
    // assigns to it.
    let olhada = setTimeout(olhar);
    // Clears whichever look is pending, both when the camera is closed and when a linked device
    // removes it from the page.
    return () => clearTimeout(olhada);
  }, [aberta]);

  return (
    <>
      <button type="button" class="botao principal" disabled={!ligado} onClick={() => abrir(!aberta)}>
        {aberta ? 'Fechar a câmera' : 'Ler o código da tela'}
      </button>
      <p role="status">
        {aberta
          ? 'Procurando o código na tela do computador…'
          : 'No programa, abra a aba WhatsApp e peça para conectar.'}
      </p>
    </>
  );
}

interface PropsDaAba {
  nome: string;
  pego: boolean;
  novas: number;
  aoPegar(): void;
}

const Aba = ({ nome, pego, novas, aoPegar }: PropsDaAba) => (
  <button type="button" title={nome} aria-pressed={pego} onClick={aoPegar}>
    {nome.split(' ')[0]}
    {novas > 0 && <b>{novas}</b>}
  </button>
);

interface PropsDoTopo {
  titulo: string;
  detalhe: string;
  ligado: boolean;
  onde: { cliente: number; daLoja: boolean };
  aoVoltar?(): void;
}

/**
 * The signal button asks for the opposite of the state shown and changes nothing itself; its label
 * follows `ligado` when the next state comes in.
 */
const Topo = ({ titulo, detalhe, ligado, onde, aoVoltar }: PropsDoTopo) => (
  <header>
    {aoVoltar && (
      <button type="button" class="voltar" aria-label="Voltar às conversas" onClick={aoVoltar}>
        ‹
      </button>
    )}
    <div>
      <strong>{titulo}</strong>
      <small>{detalhe}</small>
    </div>
    <button
      type="button"
      aria-pressed={ligado}
      onClick={() => pedir({ tipo: 'telefone', acao: 'ligar', ...onde, ligado: !ligado })}
    >
      {ligado ? 'Com sinal' : 'Sem sinal'} <span class="chave" />
    </button>
  </header>
);

/**
 * Counts received messages still marked `enviada`; one whose mark has moved on no longer counts as
 * new.
 */
const novasEm = ({ mensagens }: ConversaNaTela) =>
  mensagens.filter(({ minha, situacao }) => !minha && situacao === 'enviada').length;

const novasDaLoja = (clientes: EstadoDosTelefones['clientes']) =>
  clientes.reduce((soma, { daLoja }) => soma + novasEm(daLoja), 0);

/**
 * What the other one is doing comes before the last message. A message without text is named by
 * its type, so a photo with no caption reads `foto`.
 */
function resumir({ outroEsta, mensagens }: ConversaNaTela): string {
  if (outroEsta !== 'parado') return `${outroEsta}…`;
  const ultima = mensagens.at(-1);
  return ultima ? ultima.texto || ultima.tipo : 'Nenhuma mensagem';
}

/**
 * The last four digits are split off and the middle takes the rest, so both lengths work:
 * 5511987654321 becomes (11) 98765-4321, and 551133334444 becomes (11) 3333-4444. A number that
 * doesn't fit the pattern is shown unchanged.
 */
const formatar = (numero: string) => numero.replace(/^55(\d\d)(\d+)(\d{4})$/, '($1) $2-$3');
