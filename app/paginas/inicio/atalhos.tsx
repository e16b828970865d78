/**
 * Draws the row of buttons that lead to the panel's own tabs, from one fixed table. Each aba is
 * both the key in the list and the id handed to abrirAba, so it must be unique and known to the
 * other side.
 */
const ATALHOS = [
  {
    aba: 'whatsapp',
    icone: '💬',
    nome: 'WhatsApp',
    texto: 'robô de atendimento, avisos de pedido e de OS pronta',
  },
  {
    aba: 'encarte',
    icone: '🏷',
    nome: 'Encarte',
    texto: 'a TV e a tela do cliente de qualquer programa',
  },
  { aba: 'config', icone: '⚙', nome: 'Configurações', texto: 'recebimento, nota fiscal, tela do cliente' },
  { aba: 'ajuda', icone: '🆘', nome: 'Ajuda', texto: 'o robô que explica qualquer tela' },
];

export const Atalhos = () => (
  <section>
    <h2>Funções do painel — valem para todos os programas</h2>
    <div class="atalhos">
      {ATALHOS.map(({ aba, icone, nome, texto }) => (
        <button key={aba} type="button" onClick={() => meusProgramas.abrirAba(aba)}>
          <span class="icone">{icone}</span>
          <strong>{nome}</strong>
          <small>{texto}</small>
        </button>
      ))}
    </div>
  </section>
);
