interface Passo {
  /** In percent. */
  largura: number;
  texto: string;
}

/** How far something long has come, in words too; nothing while there is nothing to wait for. */
export function Andamento({ passo }: { passo: Passo | null }) {
  return (
    <div class="andamento" hidden={!passo}>
      <div class="trilho">
        <div class="barra" style={{ width: `${passo?.largura ?? 0}%` }} />
      </div>
      <p role="status">{passo?.texto}</p>
    </div>
  );
}
