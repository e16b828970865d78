import { useEffect } from 'preact/hooks';
import { useValor } from '../../pecas/valor.ts';
import { useMesa } from '../mesa/mesa.ts';
import { iniciaisDe } from './retratos.ts';

interface Props {
  telefone: string;
  nome: string | null;
  /** Whether this place may ask WhatsApp for the photo. */
  pedir: boolean;
}

/** The initials, and the person's photo over them when there is one. */
export function Retrato({ telefone, nome, pedir }: Props) {
  const { retratos } = useMesa();
  const foto = useValor(retratos.de(telefone));
  useEffect(() => {
    if (pedir) retratos.pedir(telefone);
  }, [pedir, telefone]);
  return (
    <span class="retrato" aria-hidden="true">
      {iniciaisDe({ nome })}
      {foto && <img src={foto} alt="" onError={() => retratos.venceu(telefone)} />}
    </span>
  );
}
