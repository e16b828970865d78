/*
 * Shows the sign-in to try the program with, a button that ends all sessions, and the reason why
 * an order that came is not heard here.
 */
import type { Estado } from '../contrato.ts';
import { pedir } from './ligacao.ts';

/** The shop's sign-in, for whoever tries the program out. */
export const Conta = ({ conta: { email, senha } }: Pick<Estado, 'conta'>) => (
  <section class="conta">
    <h2>Conta da loja</h2>
    <dl>
      <dt>E-mail</dt>
      <dd>{email}</dd>
      <dt>Senha</dt>
      <dd>{senha}</dd>
    </dl>
    <button type="button" class="botao" onClick={() => pedir({ tipo: 'encerrarSessoes' })}>
      Encerrar as sessões
    </button>
  </section>
);

/** Why an order that has come rings nowhere. */
export function SemOuvinte({ area, internet, conta }: Estado) {
  // The first cause that holds is the one named, from the computer outwards: with both computer
  // and internet off, only the computer is mentioned. An empty tray counts as a closed program.
  const motivo = !area
    ? 'o computador está desligado'
    : area.bandejas.length === 0
      ? 'o programa está fechado'
      : !internet
        ? 'a internet está desligada'
        : `ninguém entrou na conta da loja. Entre no programa com ${conta.email} e a senha ${conta.senha}`;
  return (
    <p class="semOuvinte" role="status">
      O pedido chegou à loja, mas não toca aqui: {motivo}
    </p>
  );
}
