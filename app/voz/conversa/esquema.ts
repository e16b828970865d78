import { ASSUNTOS, FORMAS, PERIODOS, TIPOS } from './acoes.ts';

/** One action. Its fields mean what the instruction says for its kind. */
const ACAO = {
  type: 'OBJECT',
  properties: {
    tipo: { type: 'STRING', enum: TIPOS },
    produto: { type: 'INTEGER', description: 'O número do produto na lista.' },
    produto2: { type: 'INTEGER', description: 'No trocar: o número do produto que ENTRA.' },
    quantidade: { type: 'NUMBER' },
    cliente: { type: 'STRING', description: 'O nome do cliente, como foi dito.' },
    forma: { type: 'STRING', enum: FORMAS },
    recebido: { type: 'NUMBER', description: 'Dinheiro: quanto o cliente deu.' },
    assunto: { type: 'STRING', enum: ASSUNTOS },
    nome: { type: 'STRING', description: 'Consulta: o nome do cliente ou da comanda.' },
    periodo: { type: 'STRING', enum: PERIODOS },
    valor: {
      type: 'NUMBER',
      description:
        'Abrir o caixa: o troco da gaveta. vitrine_preco: o preço novo. vitrine_estoque: o estoque novo.',
    },
    tela: { type: 'STRING', description: 'Ir para: o nome da tela.' },
    texto: {
      type: 'STRING',
      description:
        'loja_nome/loja_categoria: o nome ou a categoria nova. cadastrar_produto/editar_produto: o nome do produto. pix_avulso: a descrição. clicar: o texto do botão. preencher: o que escrever. apertar: a tecla (Enter, Esc, F1…). sangria/suprimento: o motivo. cadastrar_cliente: o telefone.',
    },
    campo: { type: 'STRING', description: 'preencher: o nome do campo como aparece na tela.' },
    percentual: { type: 'NUMBER', description: 'desconto/acrescimo: em porcentagem (10 = 10%).' },
    codigo: { type: 'STRING', description: 'cadastrar_produto: o código de barras, se ele disse.' },
    ncm: { type: 'STRING', description: 'cadastrar_produto/editar_produto: o NCM (8 números).' },
    custo: { type: 'NUMBER', description: 'cadastrar_produto/editar_produto: o custo.' },
    categoria: { type: 'STRING', description: 'cadastrar_produto/editar_produto: a categoria do produto.' },
    por_peso: { type: 'BOOLEAN', description: 'cadastrar_produto: vendido por quilo.' },
    termo: { type: 'STRING', description: 'Procurar: o que procurar no cadastro.' },
  },
  required: ['tipo'],
} as const;

/** The form in which the AI answers, in the words that Google's interface has for it. */
export const ESQUEMA = {
  type: 'OBJECT',
  properties: {
    ouvi: {
      type: 'STRING',
      description: 'O que a pessoa disse, escrito como foi dito. Vazio se não deu para ouvir ninguém.',
    },
    fala: { type: 'STRING', description: 'O que você responde, falado, curto.' },
    acoes: { type: 'ARRAY', items: ACAO },
    conta: {
      type: 'ARRAY',
      description: 'Os produtos (e quantidades) de todo valor em reais que a fala diz.',
      items: {
        type: 'OBJECT',
        properties: { produto: { type: 'INTEGER' }, quantidade: { type: 'NUMBER' } },
        required: ['produto', 'quantidade'],
      },
    },
  },
  required: ['ouvi', 'fala', 'acoes'],
} as const;
