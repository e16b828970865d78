/*
 * Shows a store's orders as a list in groups, with the detail of the open one beside it. No state
 * is kept here: the orders, the open one and the failed receipts come in as props, and opening,
 * changing and printing go back through the callbacks in `Acoes`. The buttons offered follow the
 * order's situation. The tax invoice is the exception, as it goes straight to the desktop program
 * and its result is shown as a message.
 */
import type { Pedido, Situacao } from '../pedidos.ts';
import { dinheiro, hora, total } from '../valores.ts';
import { Botao } from './botao.tsx';
import { programa } from './programa.ts';
import { recado } from './recados.tsx';

/**
 * Drawn in this order. A situation that stands in no group would keep its orders off the list, so
 * a new one needs a place here.
 */
const GRUPOS: { titulo: string; situacoes: Situacao[] }[] = [
  { titulo: 'Novos', situacoes: ['novo'] },
  { titulo: 'Em preparo', situacoes: ['aceito'] },
  { titulo: 'Terminados', situacoes: ['concluido', 'recusado'] },
];

interface Acoes {
  /** Why the receipt of an order did not come out, by the order's id. */
  falhas: Record<string, string>;
  aoAbrir(pedido: Pedido | null): void;
  /**
   * Changing to `aceito` also prints the receipt, so the buttons that accept do not ask for a
   * print themselves.
   */
  aoMudar(pedido: Pedido, situacao: Situacao): Promise<void>;
  aoImprimir(pedido: Pedido): void;
}

interface Opcoes extends Acoes {
  pedidos: Pedido[] | null;
  aberto: Pedido | undefined;
  aoPedirTeste(): Promise<void>;
}

/**
 * `acoes` collects the props not named here, so whatever is added to `Acoes` reaches cards and
 * detail without a change in this component. The detail is keyed by the order's id, so its buttons
 * start afresh when another order is opened.
 */
export function Pedidos({ pedidos, aberto, aoPedirTeste, ...acoes }: Opcoes) {
  return (
    <main class={aberto ? 'pedidos com-aberto' : 'pedidos'}>
      <section class="lista" aria-label="Lista de pedidos">
        {pedidos === null && <p class="vazio">Buscando os pedidos…</p>}
        {pedidos?.length === 0 && (
          <div class="vazio">
            <p class="figura">🛵</p>
            <h2>Nenhum pedido ainda</h2>
            <p>Quando um cliente pedir, o pedido aparece aqui e este computador toca.</p>
          </div>
        )}
        {GRUPOS.map(({ titulo, situacoes }) => {
          // Before the first list this is empty, and an empty group shows no heading. One new and
          // two refused orders give Novos 1 and Terminados 2, without Em preparo.
          const doGrupo = pedidos?.filter(({ situacao }) => situacoes.includes(situacao)) ?? [];
          return (
            doGrupo.length > 0 && (
              <div key={titulo}>
                <h2>
                  {titulo} <span class="conta">{doGrupo.length}</span>
                </h2>
                {doGrupo.map((pedido) => (
                  <Cartao key={pedido.id} pedido={pedido} escolhido={pedido.id === aberto?.id} {...acoes} />
                ))}
              </div>
            )
          );
        })}
        {pedidos && (
          <p class="teste">
            <Botao aoTocar={aoPedirTeste}>Pedido de teste</Botao>
          </p>
        )}
      </section>
      {aberto && <Detalhe key={aberto.id} pedido={aberto} {...acoes} />}
      {!aberto && pedidos && pedidos.length > 0 && (
        <section class="detalhe vazio">Toque num pedido para ver tudo dele.</section>
      )}
    </main>
  );
}

/**
 * The card opens the order, but a new one can also be accepted straight from it; the two buttons
 * are siblings, so accepting does not open the detail as well.
 */
function Cartao({
  pedido,
  escolhido,
  falhas,
  aoAbrir,
  aoMudar,
}: Acoes & { pedido: Pedido; escolhido: boolean }) {
  const { numero, cliente, quando, situacao, visto, entrega } = pedido;
  return (
    <article class={`cartao ${situacao} ${escolhido ? 'escolhido' : ''} ${visto ? '' : 'esperando'}`}>
      <button type="button" class="abrir" onClick={() => aoAbrir(pedido)}>
        <strong class="numero">{numero}</strong>
        <span class="quem">
          {cliente}
          <small>
            {hora(quando)} · {entrega ? 'Entrega' : 'Retirada'}
            {situacao === 'recusado' && ' · Recusado'}
          </small>
        </span>
        <strong>{dinheiro(total(pedido))}</strong>
      </button>
      {falhas[pedido.id] !== undefined && <p class="erro">O cupom não saiu.</p>}
      {situacao === 'novo' && (
        <Botao principal aoTocar={() => aoMudar(pedido, 'aceito')}>
          Aceitar e imprimir
        </Botao>
      )}
    </article>
  );
}

/**
 * A new order can be accepted or refused, and an accepted one concluded. Printing again and the
 * invoice need an accepted or concluded order, so a refused one gets no button in the footer.
 */
function Detalhe({ pedido, falhas, aoAbrir, aoMudar, aoImprimir }: Acoes & { pedido: Pedido }) {
  const { numero, cliente, telefone, quando, situacao, entrega, itens, pagamento, observacao } = pedido;
  // May be an empty string when no reason was given, so it is compared with undefined below: the
  // warning still shows, only without the colon and the reason.
  const falha = falhas[pedido.id];
  return (
    <section class="detalhe" aria-label={`Pedido ${numero}`}>
      <button type="button" class="voltar" onClick={() => aoAbrir(null)}>
        ← Pedidos
      </button>
      <header>
        <h1>Pedido {numero}</h1>
        <p class="suave">
          {hora(quando)} · {entrega ? 'Entrega' : 'Retirada no balcão'}
        </p>
      </header>
      {falha !== undefined && (
        <p class="erro aviso" role="alert">
          O cupom não saiu{falha && `: ${falha}`}. Confira a impressora e toque em “Imprimir de novo”.
        </p>
      )}
      <table>
        <tbody>
          {itens.map((item) => (
            <tr key={item.nome}>
              <td>{item.quantidade}×</td>
              <td>
                {item.nome}
                {item.observacao && <small>{item.observacao}</small>}
              </td>
              <td>{dinheiro(item.quantidade * item.preco)}</td>
            </tr>
          ))}
          {entrega && (
            <tr class="suave">
              <td />
              <td>Taxa de entrega</td>
              <td>{dinheiro(entrega.taxa)}</td>
            </tr>
          )}
          <tr class="total">
            <td />
            <td>Total</td>
            <td>{dinheiro(total(pedido))}</td>
          </tr>
        </tbody>
      </table>
      <dl>
        <dt>Pagamento</dt>
        <dd>{pagamento}</dd>
        <dt>Cliente</dt>
        <dd>
          {cliente}, {telefone}
        </dd>
        {entrega && (
          <>
            <dt>Endereço</dt>
            <dd>{entrega.endereco}</dd>
          </>
        )}
        {observacao && (
          <>
            <dt>Observação</dt>
            <dd>{observacao}</dd>
          </>
        )}
      </dl>
      <footer>
        {situacao === 'novo' && (
          <>
            <Botao principal aoTocar={() => aoMudar(pedido, 'aceito')}>
              Aceitar e imprimir
            </Botao>
            <Botao confirmar="Recusar mesmo?" aoTocar={() => aoMudar(pedido, 'recusado')}>
              Recusar
            </Botao>
          </>
        )}
        {situacao === 'aceito' && (
          <Botao principal aoTocar={() => aoMudar(pedido, 'concluido')}>
            Concluir
          </Botao>
        )}
        {(situacao === 'aceito' || situacao === 'concluido') && (
          <>
            <Botao aoTocar={() => aoImprimir(pedido)}>Imprimir de novo</Botao>
            {programa?.nfce && <Botao aoTocar={() => emitirNota(pedido)}>Emitir nota fiscal</Botao>}
          </>
        )}
      </footer>
    </section>
  );
}

/** The till on the same computer issues and prints it. */
async function emitirNota(pedido: Pedido): Promise<void> {
  // If the program or its `nfce` part is absent, the fallback counts as a failure without a reason
  // and gives the short message. A failure with an `erro` puts it after the colon.
  const { ok, erro, contingencia } = (await programa?.nfce?.emitirDoPedido(pedido)) ?? { ok: false };
  if (!ok) recado(`A nota fiscal não saiu${erro ? `: ${erro}` : ''}.`, 'error');
  else recado(contingencia ? 'Nota fiscal emitida em contingência.' : 'Nota fiscal emitida.', 'success');
}
