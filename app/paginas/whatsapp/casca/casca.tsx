/*
 * Draws the top bar and the panels of the sub-tabs. The shared `subaba` says which one is in
 * front; a panel is made on its first visit and afterwards just hidden, so its state survives a
 * change of tab. The badge and the button to disconnect both follow the shared `situacao`.
 */
import { useEffect, useState } from 'preact/hooks';
import { ehFalha } from '../../../base/ponte/contrato.ts';
import { LugarDoAviso } from '../../pecas/aviso.tsx';
import { CaixaDeRecado } from '../../pecas/recado.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { Selo } from '../../pecas/selo.tsx';
import { useValor } from '../../pecas/valor.ts';
import { type IdDaSubaba, useMesa } from '../mesa/mesa.ts';
import { seloDe } from './estados.ts';
import { Som } from './som.tsx';
import { SUBABAS } from './subabas.ts';

export function Casca() {
  const { subaba, recados, aviso } = useMesa();
  const aFrente = useValor(subaba);
  // Only grows: starting at 'conversas' and going to 'contatos' leaves both in the set, with the
  // first one hidden.
  const [abertas, abrir] = useState<ReadonlySet<IdDaSubaba>>(new Set([aFrente]));
  useEffect(() => {
    // A new set is needed, since adding to the old one would leave the state identical and draw
    // nothing. The panel of a first visit appears in the render that follows.
    if (!abertas.has(aFrente)) abrir(new Set([...abertas, aFrente]));
  }, [aFrente]);
  return (
    <>
      <header class="topo">
        <h1>💬 WhatsApp da loja</h1>
        <Estado />
        <nav class="subabas">
          {SUBABAS.map(({ id, rotulo }) => (
            <button
              key={id}
              type="button"
              aria-current={id === aFrente ? 'page' : undefined}
              onClick={() => subaba.mudar(id)}
            >
              {rotulo}
            </button>
          ))}
        </nav>
        <Som />
        <Desconectar />
      </header>
      {SUBABAS.map(
        ({ id, Painel }) =>
          abertas.has(id) && (
            <main key={id} class={`painel ${id}`} hidden={id !== aFrente}>
              <Painel aFrente={id === aFrente} />
            </main>
          ),
      )}
      <LugarDoAviso aviso={aviso} />
      <CaixaDeRecado recados={recados} />
    </>
  );
}

function Estado() {
  const { situacao } = useMesa();
  // Before the first situation is known this is undefined, which `seloDe` shows as 'sem-resposta'.
  const estado = useValor(situacao.valor, (agora) => agora?.estado);
  return <Selo {...seloDe(estado)} />;
}

function Desconectar() {
  const { ponte, situacao, recados } = useMesa();
  const ligado = useValor(situacao.valor, (agora) => agora?.estado === 'ligado');
  if (!ligado) return null;
  return (
    <button
      type="button"
      class="botao pequeno"
      onClick={async () => {
        const sim = await recados.perguntar(
          'Desconectar o WhatsApp da loja deste computador?',
          'Desconectar',
        );
        if (!sim) return;
        const resposta = await respostaDe<object>(ponte.desconectar(), 'não consegui desconectar agora');
        if (ehFalha(resposta)) recados.dizer(resposta.erro);
        // Asked again after a failure too, so that the bar shows the connection as it is and not
        // as the press meant it to be.
        situacao.recarregar();
      }}
    >
      Desconectar
    </button>
  );
}
