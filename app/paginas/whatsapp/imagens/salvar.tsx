/*
 * A button that has the bridge save one media file and shows how that went. A single state value
 * drives both the disabled button and its label, and it goes back to empty when the file changes
 * or the saving fails. Without the bridge's saving method nothing is drawn.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';
import { respostaDe } from '../../pecas/respostas.ts';
import { useMesa } from '../mesa/mesa.ts';

interface Props {
  id: string;
  nome: string;
  /** The photo's type: it is saved under the day and hour of the saving. */
  foto?: string;
  rotulo?: string;
  dica?: string;
}

/** Saves a customer's file where the shopkeeper chooses. */
export function Salvar({ id, nome, foto, rotulo = 'Salvar', dica }: Props) {
  const { ponte, recados } = useMesa();
  const [como, mudar] = useState<'' | 'salvando' | 'salvo'>('');
  const atual = useRef(id);
  atual.current = id;
  useEffect(() => mudar(''), [id]);
  const { salvarMidia } = ponte;
  if (!salvarMidia) return null;
  return (
    <button
      type="button"
      class="botao pequeno salvar"
      title={dica}
      disabled={como === 'salvando'}
      onClick={async (evento) => {
        // Keeps the click from the handlers of whatever element encloses this button.
        evento.stopPropagation();
        mudar('salvando');
        const proposto = foto ? Habitos.nomeDaFoto(foto, Date.now()) : nome;
        const resposta = await respostaDe(salvarMidia(id, proposto), 'não consegui salvar o arquivo');
        // The answer may come after the component was given another file. The ref holds the latest
        // id and the closure the clicked one, so a late answer can't mark the new file as saved.
        if (atual.current === id) mudar(resposta.ok ? 'salvo' : '');
        if (!resposta.ok && resposta.erro !== 'cancelado') recados.dizer(resposta.erro);
      }}
    >
      {como === 'salvo' ? 'Salvo ✓' : rotulo}
    </button>
  );
}
