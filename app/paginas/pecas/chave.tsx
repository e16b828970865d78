interface Props {
  rotulo: string;
  dica?: string;
  ligada: boolean;
  desabilitada?: boolean;
  aoMudar: (ligada: boolean) => void;
}

/** A setting that is on or off and takes effect at once. */
export function Chave({ rotulo, dica, ligada, desabilitada = false, aoMudar }: Props) {
  return (
    <label class="chave" title={dica}>
      <input
        type="checkbox"
        checked={ligada}
        disabled={desabilitada}
        onChange={(evento) => aoMudar(evento.currentTarget.checked)}
      />
      <span>{rotulo}</span>
    </label>
  );
}
