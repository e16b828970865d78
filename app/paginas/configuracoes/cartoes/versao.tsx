/*
 * Draws the card whose button restarts the till on a newer version, and picks the sentence that
 * tells how it went. A press runs `reiniciar`, which asks the program through `configDesktop` and
 * hands its sentence back to `fazer`. The flag `insistir` links one press to the next: it goes out
 * with the question, the answer sets it anew, and the wording of the button follows it.
 */
import { useState } from 'preact/hooks';
import type { NewVersionAnswer } from '../../../pdv/processo/reinicios.ts';
import { Cartao, certo, errado, LinhaDoDito, useAcao } from './cartao.tsx';

/**
 * Indexed by `entrou` of an answer that is ok. 'anterior' comes with such an answer too, yet reads
 * as an error, since the new version did not open.
 */
const DEPOIS = {
  nova: certo('✅ Pronto — o caixa voltou na versão nova.'),
  mesma: certo('✅ O caixa reiniciou na mesma versão: não entrou nenhuma nova.'),
  anterior: errado(
    '⚠\uFE0F A versão nova não abriu neste computador, e o caixa voltou na de antes. Pode vender normalmente.',
  ),
};

/** The till takes a newer package by itself; this is for whoever waits for a mend that has just come out. */
export function CartaoDaVersao() {
  /** The till that runs was not recognised: the next press may stop it all the same. */
  const [insistir, armar] = useState(false);
  const { ocupada, dito, fazer } = useAcao();

  const reiniciar = () =>
    fazer(async () => {
      // A call that fails becomes null here and gets its own sentence below, instead of a rejected
      // action.
      const resposta: NewVersionAnswer | { ok: false; erro: string } | null = await configDesktop
        .reiniciarOCaixa(insistir)
        .catch(() => null);
      const podeForcar = resposta?.ok === false && 'podeForcar' in resposta && resposta.podeForcar;
      // Set before any return, so each answer decides anew: a failure without `podeForcar`, a
      // success or a null puts the button back to the ordinary restart.
      armar(podeForcar);
      if (!resposta) return errado('❌ não deu para falar com o programa');
      if (resposta.ok) return DEPOIS[resposta.entrou];
      if (!podeForcar) return errado(`❌ ${resposta.erro || 'não deu para reiniciar o caixa'}`);
      return errado(
        `⚠\uFE0F ${resposta.erro || 'não reconheci o caixa que está de pé'}. Dá para derrubar o caixa que está na porta 5000 e abrir de novo já na versão nova — o carrinho que estiver montado na tela dele se perde. Clique outra vez para eu fazer isso.`,
      );
    });

  return (
    <Cartao id="versaoDoCaixa" titulo="Versão do caixa">
      <p>
        O NuvraPDV pega as novidades <b>sozinho</b>, quando você está em outra aba e ele não está no meio de
        nada. Não é preciso desligar o computador, nem fechar e abrir o programa.
      </p>
      <p>
        Se você está esperando um conserto que acabou de sair, use o botão — ele leva uns segundos.{' '}
        <b>O carrinho que estiver montado na tela do caixa se perde;</b> as contas das comandas abertas, não.
      </p>
      <div class="botoes">
        <button type="button" id="btnReiniciarCaixa" class="botao" disabled={ocupada} onClick={reiniciar}>
          {ocupada
            ? insistir
              ? 'Derrubando o caixa...'
              : 'Pegando a versão nova...'
            : insistir
              ? 'Derrubar o caixa e pegar a versão nova'
              : 'Pegar a versão nova agora'}
        </button>
      </div>
      <LinhaDoDito dito={dito} />
    </Cartao>
  );
}
