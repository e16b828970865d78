/*
 * Card that connects the shop to Mercado Pago, or undoes the connection. The parent's conectado
 * chooses the text and which of the two buttons is there. Both actions run through useAcao, which
 * disables the button meanwhile and keeps the outcome for the line at the bottom. Connecting only
 * opens a browser page, while undoing asks first and then has the parent read the state again.
 */
import type { Recados } from '../../pecas/recado.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { Cartao, certo, errado, LinhaDoDito, useAcao } from './cartao.tsx';

interface Props {
  conectado: boolean;
  recados: Recados;
  reler(): Promise<void>;
}

/** Whether the platform's fee is split off at each payment. Receiving itself hangs on the token. */
export function CartaoDaConexao({ conectado, recados, reler }: Props) {
  const { ocupada, dito, fazer } = useAcao();

  // Success here means that the page was opened, not that the shop is connected, so nothing is
  // read again.
  const conectar = () =>
    fazer(async () => {
      const resposta = await respostaDe(configDesktop.conectarMercadoPago(), 'não deu para abrir agora');
      return resposta.ok
        ? certo(
            'Abri o Mercado Pago no seu navegador. Autorize por lá e volte para cá — esta tela se atualiza sozinha quando você voltar.',
          )
        : errado(resposta.erro);
    });

  const desfazer = () =>
    fazer(async () => {
      // A no ends the action before anything is sent, and the null wipes what the previous press
      // had left in the line.
      if (!(await recados.perguntar(DESFAZER, 'Desfazer'))) return null;
      const resposta = await respostaDe(
        configDesktop.desconectarMercadoPago(),
        'não deu para desfazer agora',
      );
      if (!resposta.ok) return errado(resposta.erro);
      // Awaited inside the action, so the button stays disabled until the new state has been read.
      await reler();
      // The connection is gone in both cases. The second is told in the error style because
      // without a token the shop takes no online payment.
      return resposta.ainda_recebe
        ? certo('Conexão desfeita. A loja continua recebendo pelo token colado.')
        : errado('Conexão desfeita. A loja está SEM token — cole um para voltar a receber online.');
    });

  return (
    <Cartao id="conexao" titulo="🤝 Conectar o Mercado Pago">
      {conectado ? (
        <p>
          ✅ <b>Conectado.</b> A taxa sai no momento em que o cliente paga — você não fica devendo nada à
          plataforma.
        </p>
      ) : (
        <p>
          Conectando, o Mercado Pago <b>separa a taxa no ato do pagamento</b>: a sua parte vai para a sua
          conta e a nossa para a nossa, no mesmo instante. Não existe mais dívida para pagar depois. Quem
          autoriza é você, na página deles.
        </p>
      )}
      <div class="botoes">
        {conectado ? (
          <button type="button" class="botao" disabled={ocupada} onClick={desfazer}>
            Desfazer a conexão
          </button>
        ) : (
          <button type="button" class="botao" disabled={ocupada} onClick={conectar}>
            Conectar Mercado Pago
          </button>
        )}
      </div>
      <LinhaDoDito dito={dito} />
    </Cartao>
  );
}

/**
 * Stands below its use, which works because it is read only at a press, after the module has run
 * to its end.
 */
const DESFAZER = `Desfazer a conexão com o Mercado Pago?

Isto NÃO desliga o seu recebimento: com o token colado, a loja continua recebendo normalmente.

O que muda é a taxa — ela volta a ser cobrada depois, em vez de sair separada no momento em que o cliente paga.`;
