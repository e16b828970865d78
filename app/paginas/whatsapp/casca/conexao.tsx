/*
 * Stands where the conversations would be and tells the shopkeeper how the connection is. The
 * words come from `cartazDe`; the state decides whether the QR code or the invitation with its
 * button goes with them. Pressing the button asks the bridge to connect and then reloads the
 * shared situation, from which the next state comes.
 */
import { useState } from 'preact/hooks';
import { ehFalha } from '../../../base/ponte/contrato.ts';
import { respostaDe } from '../../pecas/respostas.ts';
import { useMesa } from '../mesa/mesa.ts';
import type { Situacao } from '../mesa/situacao.ts';
import { cartazDe } from './estados.ts';

const VANTAGENS = [
  '📥 As mensagens dos clientes chegam nesta tela',
  '↩️ Você responde daqui, sem trocar de programa',
  '🧾 O cliente pede a conta e o NuvraPDV responde sozinho',
];

const NOTA =
  'É o mesmo QR do WhatsApp Web: o celular da loja continua recebendo tudo normalmente, e este programa entra como mais um aparelho conectado.';

/** In place of the conversations, while the shop's WhatsApp is not connected. */
export function PainelDeConexao({ situacao }: { situacao: Situacao }) {
  const { estado, qr } = situacao;
  const { icone, titulo, texto } = cartazDe(situacao);
  // In these two states there is something to press. In 'caiu', for instance, only the poster is
  // shown, as its text says that the program is trying again by itself.
  const desligado = estado === 'desligado' || estado === 'sem-resposta';
  return (
    <div class="conexao">
      <div class="figura">{icone}</div>
      <h2>{titulo}</h2>
      <p class="explicacao">{texto}</p>
      {estado === 'esperando-qr' && qr && (
        <img class="qr" src={qr} alt="Código QR para conectar o WhatsApp" width={260} height={260} />
      )}
      {desligado && (
        <>
          <ul class="vantagens">
            {VANTAGENS.map((vantagem) => (
              <li key={vantagem}>{vantagem}</li>
            ))}
          </ul>
          <Conectar />
        </>
      )}
      <small>{NOTA}</small>
    </div>
  );
}

function Conectar() {
  const { ponte, situacao, recados } = useMesa();
  const [abrindo, mudar] = useState(false);
  return (
    <button
      type="button"
      class="botao principal"
      disabled={abrindo}
      onClick={async () => {
        // Disabled until everything below is over, so that a second press cannot ask for another
        // connection meanwhile.
        mudar(true);
        const resposta = await respostaDe<object>(ponte.conectar(), 'não consegui conectar agora');
        if (ehFalha(resposta)) recados.dizer(resposta.erro);
        // Waited for, and done after a failure as well: the button becomes usable again only once
        // the reload has ended.
        await situacao.recarregar();
        mudar(false);
      }}
    >
      {abrindo ? 'Abrindo…' : 'Conectar o WhatsApp'}
    </button>
  );
}
