import './estilo.css';
import { render } from 'preact';
import * as caixa from './caixa.ts';
import { Entrada } from './entrada.tsx';
import { Tela } from './tela.tsx';

const lugar = document.querySelector('#caixa');

if (lugar) {
  const { aoMudar, carregar, ABAS, tela, pedir, podeAtualizar, fecharPagamento, salvarProduto, ...publicos } =
    caixa;
  Object.assign(window, publicos, { comandaAtual: null });
  const desenhar = () => render(<Tela />, lugar);
  aoMudar(desenhar);
  addEventListener('keydown', (evento) => {
    const aba = ABAS.find(({ tecla }) => tecla === evento.key);
    if (!aba) return;
    evento.preventDefault();
    caixa.trocarTab(aba.aba);
  });
  desenhar();
  carregar().catch(() => caixa.showToast('O caixa não respondeu. Feche e abra de novo.', 'error'));
  caixa.conferirSeSaiuVersaoNova().catch(() => {});
} else {
  render(<Entrada nome="NuvraPDV" />, document.querySelector('#entrada') ?? document.body);
}
