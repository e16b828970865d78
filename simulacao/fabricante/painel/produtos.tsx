import { useEffect, useState } from 'preact/hooks';
import type { Produto } from '../mercadorias.ts';
import { dinheiro } from '../valores.ts';
import { Botao } from './botao.tsx';
import { janela } from './programa.ts';
import { recado } from './recados.tsx';
import { chamar } from './sessao.ts';

/** What the store sells. With a program around the page that can do it, a saved product goes to the till as well. */
export function Produtos({ loja }: { loja: string }) {
  const [produtos, setProdutos] = useState<Produto[] | null>(null);
  const [aberto, setAberto] = useState('');
  const buscar = () => chamar<Produto[]>('GET', `/api/stores/${loja}/produtos`).then(setProdutos, () => {});
  useEffect(() => void buscar(), [loja]);

  const produto = produtos?.find(({ id }) => id === aberto);
  return (
    <main class="cartoes">
      <section>
        <h2>Produtos</h2>
        {produtos === null && <p class="suave">Buscando os produtos…</p>}
        {produto ? (
          <Ficha
            key={produto.id}
            produto={produto}
            aoFechar={() => setAberto('')}
            aoSalvar={async (mudanca) => {
              await chamar('PUT', `/api/stores/${loja}/produtos/${produto.id}`, { corpo: mudanca });
              await buscar();
            }}
          />
        ) : (
          <ul class="produtos">
            {produtos?.map(({ id, figura, nome, preco }) => (
              <li key={id}>
                <span>
                  {figura} {nome}
                </span>
                <small>{dinheiro(preco)}</small>
                <Botao aoTocar={() => setAberto(id)}>Mudar</Botao>
              </li>
            ))}
          </ul>
        )}
      </section>
    </main>
  );
}

interface Opcoes {
  produto: Produto;
  aoSalvar(mudanca: { nome: string; preco: number }): Promise<void>;
  aoFechar(): void;
}

function Ficha({ produto, aoSalvar, aoFechar }: Opcoes) {
  const [nome, setNome] = useState(produto.nome);
  const [preco, setPreco] = useState(String(produto.preco / 100));
  const [noCaixa, setNoCaixa] = useState(true);
  const leva = useLevaProduto();

  async function salvar(): Promise<void> {
    await aoSalvar({ nome, preco: Math.round(Number(preco) * 100) });
    recado('Salvo.');
    if (leva && noCaixa) location.assign(`acao-produto-no-caixa-${encodeURIComponent(produto.id)}`);
  }

  return (
    <>
      <label class="campo">
        Nome do produto
        <input value={nome} onInput={(evento) => setNome(evento.currentTarget.value)} />
      </label>
      <label class="campo">
        Preço
        <input
          type="number"
          step="0.01"
          value={preco}
          onInput={(evento) => setPreco(evento.currentTarget.value)}
        />
      </label>
      {leva && (
        <label class="marca">
          <input
            type="checkbox"
            checked={noCaixa}
            onChange={(evento) => setNoCaixa(evento.currentTarget.checked)}
          />
          Também no caixa
        </label>
      )}
      <footer>
        <Botao principal aoTocar={salvar}>
          Salvar
        </Botao>
        <Botao aoTocar={aoFechar}>Voltar</Botao>
      </footer>
    </>
  );
}

/** The program says so after each load, which may be after this screen was drawn. */
function useLevaProduto(): boolean {
  const [leva, setLeva] = useState(janela.__cascaLevaProduto === true);
  useEffect(() => {
    janela.prepararCaixinhaDaVitrine = () => setLeva(janela.__cascaLevaProduto === true);
    return () => {
      delete janela.prepararCaixinhaDaVitrine;
    };
  }, []);
  return leva;
}
