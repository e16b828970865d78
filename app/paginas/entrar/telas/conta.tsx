/*
 * Draws the screen of somebody who is signed in, with the ways on: close, sign out, or unlink the
 * till. Unlinking takes two steps, and estado.confirmando decides which set of buttons is in the
 * page.
 */
import { Botao, Erro, Folha, type NaTela } from './controles.tsx';

export function TelaLogada({ estado, fluxo }: NaTela) {
  // While confirmando is true the question replaces the other buttons, so nobody can sign out in
  // the middle of it. podeDesvincular guards only the button that opens the question. The error
  // stands outside both branches and shows whichever one is drawn.
  const { logada, confirmando, ocupado, erros } = estado;
  return (
    <Folha id="telaLogada" estado={estado} titulo="Você está dentro 🎉">
      <p class="quem">{logada.email}</p>
      <p class="sub">{logada.nota}</p>
      {confirmando ? (
        <div class="confirmar" role="alertdialog" aria-labelledby="desvincular" aria-describedby="avisos">
          <p id="desvincular">
            <strong>Desvincular o caixa desta conta?</strong>
          </p>
          <div id="avisos">
            <p>• O caixa antigo NÃO é apagado: fica guardado, com as vendas.</p>
            <p>• O e-mail dele é aposentado — fica livre para um caixa novo.</p>
            <p>• Depois, é só usar “Criar o meu caixa” para nascer um do zero.</p>
          </div>
          <div class="escolha">
            <Botao id="manterCaixa" aoTocar={fluxo.manterCaixa}>
              Cancelar
            </Botao>
            <Botao tipo="perigo" ocupado={ocupado.desvincular} aoTocar={fluxo.desvincular}>
              Desvincular
            </Botao>
          </div>
        </div>
      ) : (
        <>
          <Botao id="continuar" tipo="principal" aoTocar={fluxo.fechar}>
            Continuar
          </Botao>
          <Botao ocupado={ocupado.sair} aoTocar={fluxo.sair}>
            Sair da conta
          </Botao>
          {logada.podeDesvincular && (
            <Botao id="soltarCaixa" aoTocar={fluxo.confirmarDesvinculo}>
              Desvincular o meu caixa
            </Botao>
          )}
        </>
      )}
      <Erro texto={erros.telaLogada} />
    </Folha>
  );
}
