/*
 * Shows the open conversation, or an invitation to choose one. ConversaAberta looks it up by
 * phone, falls back on a new one, and keys Conversa by the phone so that its state starts afresh
 * with each person. Conversa owns what is open on the screen (search, edit, orders, profile,
 * enlarged photo) and hands it down together with the callbacks that change it. Quotes are written
 * to the drafts of the mesa instead, under the phone number.
 */
import { useMemo, useRef, useState } from 'preact/hooks';
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';
import { useValor } from '../../pecas/valor.ts';
import type { ConversationSummary } from '../contrato.ts';
import { Ampliador, type FotoAmpliada } from '../imagens/ampliador.tsx';
import { Visor } from '../imagens/visor.tsx';
import { useMesa } from '../mesa/mesa.ts';
import { conversaNova, ehFria } from '../mesa/regras.ts';
import { Busca, type Procura } from './busca.tsx';
import { Cabecalho } from './cabecalho.tsx';
import { type Edicao, Escrita } from './escrita.tsx';
import { EsperaDeGente } from './espera.tsx';
import { HistoricoDePedidos } from './historico.tsx';
import { aproveitar, fotosDa, type Mensagem } from './mensagens.ts';
import { Mensagens } from './rolo.tsx';
import { useArrasto } from './soltar.ts';

interface Props {
  conversas: readonly ConversationSummary[];
  digitando: Readonly<Record<string, number>>;
}

export function ConversaAberta({ conversas, digitando }: Props) {
  const telefone = useValor(useMesa().aberta);
  // Memoised so that later renders for the same phone get the same object. Whether the
  // conversation is new is decided below by identity, conversa === nova.
  const nova = useMemo(() => conversaNova(telefone), [telefone]);
  if (!telefone) {
    return (
      <section class="conversa nenhuma">
        <div class="figura">💬</div>
        <h2>Escolha uma conversa</h2>
        <p>As mensagens que chegam para a loja aparecem na lista ao lado.</p>
      </section>
    );
  }
  const conversa = conversas.find((uma) => uma.telefone === telefone) ?? nova;
  // Search, quote, edit and all that is open on the screen belong to one person, and go with them.
  return (
    <Conversa
      key={telefone}
      conversa={conversa}
      nova={conversa === nova}
      digitando={digitando[telefone] ?? 0}
    />
  );
}

interface PropsDaConversa {
  conversa: ConversationSummary;
  nova: boolean;
  digitando: number;
}

function Conversa({ conversa, nova, digitando }: PropsDaConversa) {
  const mesa = useMesa();
  const { telefone } = conversa;
  const [procura, procurar] = useState<Procura | null>(null);
  const [edicao, editar] = useState<Edicao | null>(null);
  const [comPedidos, mostrarPedidos] = useState(false);
  const [noVisor, mostrarVisor] = useState(false);
  // Holds { id } for a photo of a message, or { src, rotulo } for the profile picture. The larger
  // profile picture replaces src only while such a picture is still open; a message's photo has no
  // src and is left as it is.
  const [ampliada, ampliar] = useState<FotoAmpliada | null>(null);
  const campo = useRef<HTMLTextAreaElement>(null);
  const anteriores = useRef<readonly Mensagem[]>([]);
  // The ref still holds the messages of the previous render here and moves on in the next line,
  // after both lists were handed to aproveitar. Setting it earlier would lose the old list.
  const mensagens = useMemo(() => aproveitar(anteriores.current, conversa.mensagens), [conversa.mensagens]);
  anteriores.current = mensagens;

  // Worked out again on each render, so a message that arrives during a search can join the hits
  // while procura itself stays unchanged.
  const achadas = procura ? Habitos.acharNaConversa(mensagens, procura.termo) : [];
  // Stays the same object while the phone does, so passing it down does not make unchanged bubbles
  // look different.
  const acoes = useMemo(
    () => ({
      citar: (id: string) => mesa.rascunhos.escrever(telefone, { citar: id }),
      // A message without an id could not be named to editarMensagem, so no edit starts.
      editar: ({ id, texto }: Mensagem) => id && editar({ id, texto }),
      ampliar: (id: string) => ampliar({ id }),
    }),
    [telefone],
  );
  const abrirOuFecharBusca = () => procurar(procura ? null : { termo: '', atual: 0, vez: 0 });

  function teclar(evento: KeyboardEvent) {
    const { key, ctrlKey, altKey, metaKey, target } = evento;
    // preventDefault keeps the browser's own find box shut. The same keys close the search again,
    // and its term goes with it.
    if (ctrlKey && key.toLowerCase() === 'f') {
      evento.preventDefault();
      abrirOuFecharBusca();
    }
    // Typing after a click on a message is still meant for the answer.
    const noRolo = target instanceof Element && target.classList.contains('rolo');
    // Printable keys have a name of one character, 'a' against 'ArrowUp', so the arrows stay with
    // the list. Focus moves during keydown, before the character is inserted, which lets that
    // first letter land in the field.
    if (noRolo && key.length === 1 && !ctrlKey && !altKey && !metaKey) campo.current?.focus();
  }

  // The key handler comes after the spread, so teclar is the one that counts whatever useArrasto
  // returns.
  const gestos = { ...useArrasto(conversa), onKeyDown: teclar };

  return (
    <section class="conversa" {...gestos}>
      <Cabecalho
        conversa={conversa}
        nova={nova}
        digitando={digitando}
        procurando={procura !== null}
        comPedidos={comPedidos}
        aoProcurar={abrirOuFecharBusca}
        aoVerPedidos={() => mostrarPedidos(!comPedidos)}
        aoVerPerfil={() => mostrarVisor(true)}
      />
      {procura && (
        <Busca
          procura={procura}
          quantas={achadas.length}
          contar={(termo) => Habitos.acharNaConversa(mensagens, termo).length}
          aoMudar={procurar}
        />
      )}
      {comPedidos && <HistoricoDePedidos telefone={telefone} />}
      <EsperaDeGente conversa={conversa} />
      {ehFria(conversa) && (
        <p class="fria">
          Esse número nunca escreveu para a loja. Mensagem não pedida é o que faz o WhatsApp bloquear o número
          da loja — mande uma só, com nome e motivo, e espere a resposta.
        </p>
      )}
      <Mensagens
        telefone={telefone}
        mensagens={mensagens}
        achadas={achadas}
        procura={procura}
        acoes={acoes}
      />
      <Escrita campo={campo} conversa={conversa} mensagens={mensagens} edicao={edicao} aoEditar={editar} />
      {noVisor && (
        <Visor
          conversa={conversa}
          aoAmpliar={(src) => ampliar({ src, rotulo: conversa.nome ?? '' })}
          aoChegarGrande={(src) => ampliar((aberta) => (aberta?.src ? { ...aberta, src } : aberta))}
          aoFechar={() => mostrarVisor(false)}
        />
      )}
      {ampliada && (
        <Ampliador
          foto={ampliada}
          fotos={fotosDa(mensagens)}
          aoTrocar={(id) => ampliar({ id })}
          aoResponder={acoes.citar}
          aoFechar={() => ampliar(null)}
        />
      )}
    </section>
  );
}
