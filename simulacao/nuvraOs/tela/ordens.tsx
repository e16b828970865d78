/**
 * Shows a fixed list of service orders, with nothing loaded or changed here. Each entry becomes
 * one list item keyed by its numero, so that number must stay unique within ORDENS for Preact to
 * tell the items apart.
 */
const ORDENS = [
  {
    numero: 1042,
    cliente: 'Patrícia Gonçalves',
    aparelho: 'Celular',
    defeito: 'Tela quebrada',
    passo: 'Na bancada',
  },
  {
    numero: 1041,
    cliente: 'Seu Benedito',
    aparelho: 'Ventilador',
    defeito: 'Não liga',
    passo: 'Esperando peça',
  },
  {
    numero: 1038,
    cliente: 'José Antônio',
    aparelho: 'Notebook',
    defeito: 'Lento',
    passo: 'Pronto para retirar',
  },
];

/** The shop's day, so that the first screen has something to show. */
export const Ordens = () => (
  <main class="folha">
    <h1>Ordens de serviço</h1>
    <ul>
      {ORDENS.map(({ numero, cliente, aparelho, defeito, passo }) => (
        <li key={numero}>
          <span class="nome">
            {numero} · {cliente}
            <small>
              {aparelho}: {defeito}
            </small>
          </span>
          <strong>{passo}</strong>
        </li>
      ))}
    </ul>
  </main>
);
