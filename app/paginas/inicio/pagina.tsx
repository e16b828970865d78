import './estilo.css';
import { render } from 'preact';

const PROGRAMAS = [
  {
    aba: 'pdv',
    nome: 'NuvraPDV',
    icone: '🧾',
    cor: '#13261c',
    texto: 'O caixa: vendas, estoque, nota fiscal, fiado, comandas e relatórios.',
  },
  {
    aba: 'vitrine',
    nome: 'NuvraVitrine',
    icone: '🛍',
    cor: '#2a1630',
    texto: 'A sua loja online com delivery, pedidos e motoboys.',
  },
];

render(
  <main>
    <h1>Meus programas</h1>
    <p>Uma conta só para todos.</p>
    <ul>
      {PROGRAMAS.map(({ aba, nome, icone, cor, texto }) => (
        <li key={aba}>
          <div class="figura" style={{ background: cor }}>
            {icone}
          </div>
          <h2>{nome}</h2>
          <p>{texto}</p>
          <button type="button" class="botao" onClick={() => meusProgramas.abrirAba(aba)}>
            Abrir
          </button>
        </li>
      ))}
      <li class="em-breve">
        <div class="figura">✨</div>
        <h2>Em breve</h2>
        <p>Novos programas aparecem aqui — e você instala só se quiser.</p>
      </li>
    </ul>
  </main>,
  document.body,
);
