/*
 * Leads the owner through proving that the tag is theirs: pay one real by a link, see that it
 * arrived, then confirm it. The state belongs to the parent: fazer sends an action, and what came
 * of it returns through the estado prop. The tag can also be declared without paying. Both ways of
 * confirming take two touches and share one pending question.
 */
import { useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import type { InfinitePayState } from '../contrato.ts';
import { certo, type Dito, errado } from './cartao.tsx';

interface Props {
  /**
   * Never null here, since the parent shows these steps only while situacao is
   * "aguardando_verificacao". An answer with another situacao takes the whole component off the
   * screen, and the pending question with it.
   */
  estado: InfinitePayState;
  ocupado: boolean;
  /**
   * Answers whether it was done, but nothing here waits for it: the parent tells the outcome in
   * the card's line and disables the buttons through ocupado.
   */
  fazer(acao: string, corpo?: object, frase?: string): Promise<boolean>;
  dizer(dito: Dito): void;
  aoTrocar(): void;
}

/** Money of customers goes wherever the tag leads: the shop proves with one real that it leads to itself. */
export function Verificacao({ estado, ocupado, fazer, dizer, aoTrocar }: Props) {
  // Without link_do_teste the button to open it is left out and only the one that makes a new link
  // remains. teste_pago unlocks the confirmation in step three; declaring the tag doesn't depend
  // on it.
  const { tag, link_do_teste, teste_pago } = estado;
  // Which confirmation has had its first touch. As there is one value for both, the question moves
  // along: after "caiu", a touch on "declarar" sends nothing and only asks there, and "caiu" needs
  // two touches again.
  const [confirmando, confirmar] = useState<'caiu' | 'declarar' | null>(null);

  function agir(acao: string, corpo?: object, frase?: string): void {
    // Making a new link or checking the payment also withdraws a pending question, so a first
    // touch given before such a request can't be completed by a single touch after it.
    confirmar(null);
    fazer(acao, corpo, frase);
  }
  /** The first touch only asks. */
  const doisToques = (qual: typeof confirmando, corpo: object, frase: string) => () =>
    confirmando === qual ? agir('confirmar', corpo, frase) : confirmar(qual);

  // Goes past fazer because it only opens the browser and brings no new state. For the same reason
  // it doesn't set ocupado, and it has to report through dizer itself.
  async function abrirLink(): Promise<void> {
    const resposta = await respostaDe(
      configDesktop.abrirLinkDaInfinitePay(link_do_teste),
      'não deu para abrir o link',
    );
    // Success says only that the link was opened. Whether the real was paid shows in teste_pago,
    // after the state has been asked for again.
    dizer(
      resposta.ok
        ? certo('Abri o link no seu navegador. Pague o R$ 1,00 e volte para cá.')
        : errado(resposta.erro),
    );
  }

  return (
    <div class="passos">
      <h3>Verificar a tag — 3 passos</h3>
      <ol>
        <li>
          <p>
            <b>Pague R$ 1,00 neste link.</b> Ele foi gerado para a tag ${tag} — é a prova de para onde o
            dinheiro dos seus clientes vai.
          </p>
          <div class="botoes">
            {link_do_teste && (
              <button type="button" class="botao principal" onClick={abrirLink}>
                Abrir o link de R$ 1,00
              </button>
            )}
            <button type="button" class="botao" disabled={ocupado} onClick={() => agir('teste')}>
              Gerar o link de novo
            </button>
          </div>
        </li>
        <li>
          <p>
            <b>Confira no aplicativo da InfinitePay</b> se o R$ 1,00 caiu na SUA conta.
          </p>
          {teste_pago ? (
            <p class="dito bom">✅ A InfinitePay confirmou o pagamento do R$ 1,00.</p>
          ) : (
            <div class="botoes">
              <button type="button" class="botao" disabled={ocupado} onClick={() => agir('estado')}>
                Já paguei — conferir
              </button>
              <span class="nota">Ainda não apareceu como pago.</span>
            </div>
          )}
        </li>
        <li>
          <p>
            <b>Caiu na sua conta?</b>
          </p>
          <div class="botoes">
            <button
              type="button"
              class={confirmando === 'caiu' ? 'botao principal' : 'botao'}
              disabled={ocupado || !teste_pago}
              onClick={doisToques(
                'caiu',
                { como: 'pagamento', caiu_na_minha_conta: true },
                'Pronto: os pedidos online passam a ser cobrados na InfinitePay.',
              )}
            >
              {confirmando === 'caiu' ? 'Confirma? O real caiu na MINHA conta' : 'Sim, caiu na minha conta'}
            </button>
            <button type="button" class="botao" disabled={ocupado} onClick={aoTrocar}>
              Não caiu — trocar a tag
            </button>
          </div>
        </li>
      </ol>
      <div class="botoes">
        <span class="nota">Prefere não pagar o teste?</span>
        <button
          type="button"
          class={confirmando === 'declarar' ? 'botao principal' : 'botao'}
          disabled={ocupado}
          onClick={doisToques(
            'declarar',
            { como: 'declarada', declaro: true },
            'Tag declarada. Fica registrado quem declarou e quando.',
          )}
        >
          {confirmando === 'declarar'
            ? `Confirma: $${tag} é minha, e o dinheiro vai para ela`
            : 'Prefiro declarar que a tag é minha'}
        </button>
      </div>
    </div>
  );
}
