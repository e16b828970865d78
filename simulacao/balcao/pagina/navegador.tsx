/** The addresses that the program handed to the system's browser, the newest on top. */
export function Navegador({ enderecos }: { enderecos: string[] }) {
  if (enderecos.length === 0) return null;
  return (
    <section class="navegador">
      <h2>Aberto no navegador</h2>
      <ol>
        {enderecos.toReversed().map((endereco, lugar) => (
          <li key={enderecos.length - lugar}>
            {/^https?:/.test(endereco) ? (
              <a href={endereco} target="_blank" rel="noreferrer">
                {endereco}
              </a>
            ) : (
              endereco
            )}
          </li>
        ))}
      </ol>
    </section>
  );
}
