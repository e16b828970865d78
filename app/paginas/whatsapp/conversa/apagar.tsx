/*
 * Puts a delete button among the conversation's tools that needs two clicks. The first arms it for
 * four seconds and changes its label; the second asks the bridge to delete, then closes the
 * conversation and has the situation reloaded. Without that bridge method nothing is drawn.
 */
import { useEffect, useState } from 'preact/hooks';
import { Figura } from '../../pecas/figura.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { useMesa } from '../mesa/mesa.ts';

const MS_PARA_CONFIRMAR = 4000;

/** Takes the conversation off this computer, on the second click. */
export function Apagar({ telefone }: { telefone: string }) {
  const { ponte, situacao, recados, aberta, fecharConversa } = useMesa();
  const [armado, armar] = useState(false);
  useEffect(() => {
    if (!armado) return;
    const relogio = setTimeout(() => armar(false), MS_PARA_CONFIRMAR);
    return () => clearTimeout(relogio);
  }, [armado]);
  const { apagarConversa } = ponte;
  if (!apagarConversa) return null;

  async function apagar() {
    armar(!armado);
    if (!armado || !apagarConversa) return;
    const resposta = await respostaDe(apagarConversa(telefone), 'não consegui apagar a conversa');
    if (!resposta.ok) return recados.dizer(resposta.erro);
    // Another conversation may have been opened during the wait, so what is open is read again
    // here.
    if (aberta.ler() === telefone) fecharConversa();
    situacao.recarregar();
  }

  return (
    <Figura
      class={armado ? 'icone armado' : 'icone'}
      nome={armado ? 'Apagar daqui?' : 'Apagar esta conversa daqui (no celular ela continua)'}
      onClick={apagar}
    >
      {armado ? 'Apagar daqui?' : '🗑️'}
    </Figura>
  );
}
