import './estilo.css';
import { render } from 'preact';
import * as caixa from './caixa.ts';
import { Entrada } from './entrada.tsx';
import * as asJanelas from './janelas.ts';
import * as pagamento from './pagamento.ts';
import { Tela } from './tela.tsx';

const lugar = document.querySelector('#caixa');

if (lugar) {
  // Everything lies in the open, as in many an old page, and other programs have grown used to some of it.
  const { ABAS, aoMudar, carregar, tela } = caixa;
  const { abrirJanela, fecharJanela, pilhaAberta, ...janelas } = asJanelas;
  Object.assign(window, caixa, pagamento, janelas, { finalizandoAgora: false });
  Object.defineProperties(window, {
    comandaAtual: { get: () => tela.comanda },
    pixVenda: { get: () => (tela.pix.qrTexto ? tela.pix : null) },
    _pilhaAberta: { get: pilhaAberta },
  });
  const desenhar = () => render(<Tela />, lugar);
  aoMudar(desenhar);
  addEventListener('keydown', (evento) => {
    const daFrente = tela.janelas.at(-1);
    if (evento.key === 'Escape' && daFrente) {
      if (daFrente === 'paymentModal') pagamento.fecharPagamento();
      else fecharJanela(daFrente);
    }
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
