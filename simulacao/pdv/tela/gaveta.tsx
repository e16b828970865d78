/*
 * Shows whether the cash register is open, the day's figures and the latest sales, and lets money
 * be put in or taken out. A new object in tela.resumo makes Caixa ask again for the drawer and for
 * the sales. The receipt and the question before closing depend on values in tela, which are
 * changed first and then drawn.
 */
import { useEffect, useState } from 'preact/hooks';
import type { Venda } from '../livro.ts';
import { emReais } from '../valores.ts';
import {
  abrirGaveta,
  abrirOuFechar,
  carregarStatusCaixa,
  desenhar,
  pedir,
  showToast,
  tela,
  tentar,
  toggleCaixa,
} from './caixa.ts';
import { aoEnviar, emNumero } from './formulario.ts';
import { abrirJanela } from './janelas.ts';

/** How many of today's sales are listed. */
const ULTIMAS = 5;

export function Caixa() {
  const { aberto, vendas, total } = tela.resumo;
  // Holds text because it is not always an amount: the dots until the first answer, then the money
  // expected or, when the request fails, the message of the error.
  const [naGaveta, setNaGaveta] = useState('…');
  const [ultimas, setUltimas] = useState<Venda[]>([]);
  // Each new summary means that something moved.
  useEffect(() => {
    // The owner may keep it from whoever stands here.
    pedir<{ esperado_em_caixa: number }>('/api/caixa/resumo').then(
      ({ esperado_em_caixa }) => setNaGaveta(emReais(esperado_em_caixa)),
      (erro) => setNaGaveta(erro.message),
    );
    // Asked apart from the drawer, so a refusal there doesn't hide the sales. The first five are
    // kept in the order of the answer, and a shorter list is kept whole. On a failure the earlier
    // list stays.
    const pedido = pedir<{ vendas: Venda[] }>('/api/vendas');
    tentar(
      pedido.then(({ vendas }) => setUltimas(vendas.slice(0, ULTIMAS))),
      'Não deu para ver as vendas',
    );
  }, [tela.resumo]);

  return (
    <main id="panelCaixa" class="panel active folha">
      <h1>{aberto ? 'O caixa está aberto' : 'O caixa está fechado'}</h1>
      <dl>
        <dt>Vendas de hoje</dt>
        <dd>{vendas}</dd>
        <dt>Recebido hoje</dt>
        <dd>{emReais(total)}</dd>
        {aberto && (
          <>
            <dt>Na gaveta</dt>
            <dd>{naGaveta}</dd>
          </>
        )}
      </dl>
      {aberto ? (
        <Movimento />
      ) : (
        <label>
          Troco na gaveta
          <input id="valorAbertura" inputMode="decimal" placeholder="0,00" />
        </label>
      )}
      <button type="button" class={aberto ? '' : 'principal'} onClick={toggleCaixa}>
        {aberto ? 'Fechar Caixa' : 'Abrir Caixa'}
      </button>
      {ultimas.length > 0 && (
        <section>
          <h2>Últimas vendas</h2>
          <ul>
            {ultimas.map((venda) => (
              <li key={venda.quando}>
                <span class="nome">
                  {emReais(venda.total)}
                  <small>
                    {new Date(venda.quando).toLocaleTimeString('pt-BR', { timeStyle: 'short' })} ·{' '}
                    {venda.forma}
                  </small>
                </span>
                <button type="button" onClick={() => verCupom(venda)}>
                  Cupom
                </button>
              </li>
            ))}
          </ul>
        </section>
      )}
    </main>
  );
}

/**
 * The sale goes into tela before the window opens, since abrirJanela redraws and the receipt has
 * to be there by then.
 */
function verCupom(venda: Venda): void {
  tela.cupom = venda;
  abrirJanela('cupomModal');
}

/** Money that leaves the drawer or comes into it without a sale. */
function Movimento() {
  // The amount arrives as typed text, so "15,50" is sent as 15.5. Text that gives no number is
  // sent as 0.
  const registrar = aoEnviar('Não deu para registrar', async ({ tipo, valor, motivo }) => {
    // Awaited first: if it rejects, there is no notice and abrirGaveta isn't called.
    await pedir('/api/caixa/movimento', { tipo, valor: emNumero(valor), motivo });
    showToast(tipo === 'sangria' ? 'Sangria registrada.' : 'Suprimento registrado.');
    abrirGaveta(true);
    // Asked for after the movement has been accepted, so the new status can take it into account.
    await carregarStatusCaixa();
  });
  return (
    <form class="movimento" onSubmit={registrar}>
      <select name="tipo" aria-label="Tirar ou pôr dinheiro">
        <option value="sangria">Sangria (tirar)</option>
        <option value="suprimento">Suprimento (pôr)</option>
      </select>
      <input name="valor" inputMode="decimal" placeholder="Valor" aria-label="Valor" required />
      <input name="motivo" placeholder="Para quê" aria-label="Motivo" />
      <button type="submit">Registrar</button>
    </form>
  );
}

/** Asked over the page. Other programs take the sheet away as an answer, so each question brings a new one. */
export const Fechamento = () =>
  tela.fechamento === 0 ? null : (
    <div key={tela.fechamento} id="fechamentoDoCaixa" class="janela">
      <div class="folha">
        <p>Fechar o caixa de hoje?</p>
        <nav>
          <button
            type="button"
            class="principal"
            onClick={() => tentar(abrirOuFechar({ aberto: false }), 'O caixa não fechou')}
          >
            Sim, fechar
          </button>
          <button type="button" onClick={desistirDeFechar}>
            Voltar
          </button>
        </nav>
      </div>
    </div>
  );

/**
 * Zero is the value for which Fechamento draws nothing. Changing tela alone doesn't redraw, hence
 * the call that follows.
 */
function desistirDeFechar(): void {
  tela.fechamento = 0;
  desenhar();
}
