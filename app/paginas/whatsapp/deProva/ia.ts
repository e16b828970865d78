import type { AjustesDeFora } from '../../../whatsapp/robo/ajustes.ts';
import type { CadastroLido, FalaComAIA, PerguntaDaGemini, ProdutoParaCadastrar } from '../contrato.ts';

/** The shop's AI as the page sees it. */
const guardada = { chave: 'AIza0000000000000000000000000000000wxyz', nome: 'Vuzevi' };

export const ajustesDaIA: AjustesDeFora = {
  mostrar: () => ({
    gemini: {
      configurada: guardada.chave !== '',
      final: guardada.chave && `${guardada.chave.slice(0, 4)}…${guardada.chave.slice(-4)}`,
      situacao: null,
    },
    nomeDaIA: guardada.nome,
    nomeDaIAPadrao: 'Vuzevi',
    vozDaIAEscolha: 'auto',
    generoDaIA: 'feminina',
    falaDaConversa: 'robo',
    vozSituacao: { estado: 'nao-publicada' },
    memoriaGB: 7.8,
    vendedor: { podeSer: false, ligado: false },
  }),
  mudancas({ nomeDaIA }) {
    if (typeof nomeDaIA === 'string') guardada.nome = nomeDaIA;
    return {};
  },
};

const CATALOGO: CadastroLido = {
  ok: true,
  texto: 'Li 5 produtos no catálogo.',
  ms: 8140,
  recusados: [{ nome: 'Bala sortida', motivo: 'sem preço — escreva o preço' }],
  produtos: [
    {
      nome: 'Coca-Cola lata 350 ml',
      preco: 7.5,
      codigo: '7894900010015',
      categoria: 'Refrigerantes',
      existe: { nome: 'Coca-Cola lata', preco: 7, codigo: '7894900010015' },
    },
    {
      nome: 'Guaraná lata 350 ml',
      preco: 6.5,
      codigo: '7891991000833',
      categoria: 'Refrigerantes',
      estoque: 24,
      existe: { nome: 'Guaraná lata', preco: 6.5, codigo: '7891991000833' },
    },
    { nome: 'Biscoito de polvilho 100 g', preco: 8.9, codigo: 'IA261231A1B2C3', categoria: 'Biscoitos' },
    {
      nome: 'Pão de queijo',
      preco: 5,
      codigo: 'IA261231D4E5F6',
      categoria: '',
      existe: { nome: 'Pão de queijo', preco: 5, codigo: '' },
      semCodigo: true,
    },
    {
      nome: 'Geladeira expositora 400 litros',
      preco: 1299.9,
      codigo: '7896584000016',
      categoria: 'Equipamentos',
      estoque: 1,
    },
  ],
};

export const respostasDaIA = {
  gemini(pergunta: PerguntaDaGemini) {
    if ('testar' in pergunta) return { ok: true, resposta: 'pronta' };
    guardada.chave = pergunta.chave;
    return { ok: true, ...ajustesDaIA.mostrar() };
  },
  conversarComAIA: (historico: FalaComAIA[]) => ({
    ok: true,
    texto: `Temos sim! 😊 (${historico.length})`,
    ms: 1234,
  }),
  lerOPedidoDeCadastro: () => CATALOGO,
  cadastrarProdutos: (produtos: ProdutoParaCadastrar[], naVitrine: boolean) => ({
    ok: true,
    recado: `🧾 Caixa: ${produtos.length} novos.${naVitrine ? `\n🛍️ Vitrine: ${produtos.length} novos.` : ''}`,
  }),
};
