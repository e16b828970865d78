import { useEffect, useState } from 'preact/hooks';
import { emReais } from '../valores.ts';
import { pedir, quantoEm, tentar } from './caixa.ts';

const PERIODOS = { hoje: 'Hoje', ontem: 'Ontem', semana: 'Semana', mes: 'Mês' };

interface Numeros {
  total_geral: number;
  total_vendas: number;
  media: number;
  mais_vendidos: { nome: string; qtd: number; total: number }[];
}

export function Dashboard() {
  const [periodo, setPeriodo] = useState('hoje');
  const [numeros, setNumeros] = useState<Numeros | null>(null);
  useEffect(() => {
    const pedido = pedir<{ stats: Numeros }>(`/api/estatisticas?periodo=${periodo}`);
    tentar(
      pedido.then(({ stats }) => setNumeros(stats)),
      'Não deu para ver as vendas',
    );
  }, [periodo]);
  return (
    <main id="panelDashboard" class="panel active folha">
      <h1>Dashboard</h1>
      <nav>
        {Object.entries(PERIODOS).map(([id, nome]) => (
          <button
            key={id}
            type="button"
            class={id === periodo ? 'principal' : ''}
            onClick={() => setPeriodo(id)}
          >
            {nome}
          </button>
        ))}
      </nav>
      <dl>
        <dt>Vendas</dt>
        <dd>{numeros?.total_vendas ?? '…'}</dd>
        <dt>Total</dt>
        <dd>{numeros ? emReais(numeros.total_geral) : '…'}</dd>
        <dt>Ticket médio</dt>
        <dd>{numeros ? emReais(numeros.media) : '…'}</dd>
      </dl>
      {numeros?.mais_vendidos.length === 0 && <p class="vazio">Nenhuma venda neste período.</p>}
      <ul>
        {numeros?.mais_vendidos.map(({ nome, qtd, total }) => (
          <li key={nome}>
            <span class="nome">
              {nome}
              <small>{quantoEm(qtd)}</small>
            </span>
            <strong>{emReais(total)}</strong>
          </li>
        ))}
      </ul>
    </main>
  );
}
