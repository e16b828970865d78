import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerFrase } from '../../lingua/desfechos/medidas.ts';
import { separarPalavras } from '../../lingua/marcador/palavras.ts';
import { catalogoDoCaixa } from '../catalogoDoCaixa.ts';
import type { VoiceAction } from '../maos/tipos.ts';
import { comEscolhas, comRivais, imaginar } from './imaginar.ts';
import type { Pergunta } from './pergunta.ts';
import { criarPrateleira } from './prateleira.ts';
import { acharRivais } from './rivais.ts';

const prateleira = criarPrateleira()(
  catalogoDoCaixa(
    ['OLEO 5W30 1L'],
    ['FILTRO OLEO'],
    ['FILTRO AR', 9],
    ['PILHA AA'],
    ['PILHA AAA'],
    ['MACARRAO OVOS'],
    ['OVO BRANCO'],
    ['IBUPROFENO 400MG'],
  ),
);
const chamado = (nome: string) => {
  const produto = prateleira.produtos.find((um) => um.nome === nome);
  assert.ok(produto, nome);
  return produto;
};

const emCurto = (acao: VoiceAction): string => {
  switch (acao.tipo) {
    case 'colocar':
      return `+${acao.quantidade} ${acao.produto.nome}`;
    case 'tirar':
      return `-${acao.quantidade ?? '*'} ${acao.produto.nome}`;
    case 'trocar':
      return `${acao.sai.nome} > ${acao.entra.nome}`;
    case 'cobrar':
      return `cobrar ${acao.recebido}`;
    default:
      return acao.tipo;
  }
};

function imaginados(dita: string, pergunta: Pergunta | null = null): string[] {
  const linhas = [
    { ...chamado('OLEO 5W30 1L'), quantidade: 4 },
    { ...chamado('FILTRO OLEO'), quantidade: 1 },
  ];
  const frase = lerFrase(separarPalavras(dita), prateleira.palavras);
  return imaginar(frase, { prateleira, linhas, entraram: [], perguntados: [] }, pergunta).map(
    ({ acoes, pergunta }) =>
      [...acoes, ...(pergunta?.tipo === 'certo' ? pergunta.acoes : [])].map(emCurto).join(' | '),
  );
}

it('thinks of what the sale makes likely, though no word asks for it', () => {
  for (const [dita, esperado] of [
    ['o filtro ainda tá bom', '-* FILTRO OLEO'],
    ['esse motor pega três litros de óleo', '-1 OLEO 5W30 1L'],
    ['foram dois filtros', '+1 FILTRO OLEO'],
    ['o filtro que ele trocou foi o de ar', 'FILTRO OLEO > FILTRO AR'],
    ['ele veio com duas de cinquenta e uma de dez', 'cobrar 110'],
    ['mais vinte pela limpeza', 'acrescimo'],
    ['mais dois de cada', '+2 OLEO 5W30 1L | +2 FILTRO OLEO'],
    ['tira metade do óleo', '-2 OLEO 5W30 1L'],
    ['repete o pedido', '+4 OLEO 5W30 1L | +1 FILTRO OLEO'],
    ['o primeiro sai', '-* OLEO 5W30 1L'],
    ['tira os dois', '-* OLEO 5W30 1L | -* FILTRO OLEO'],
    ['só fica o filtro', '-* OLEO 5W30 1L'],
    ['o óleo de novo', '+4 OLEO 5W30 1L'],
    ['é o outro tipo de filtro', 'FILTRO OLEO > FILTRO AR'],
    ['o filtro ela quer o mais caro', 'FILTRO OLEO > FILTRO AR'],
    ['zera que ele foi embora', '-* OLEO 5W30 1L | -* FILTRO OLEO'],
    ['sobraram três óleos, devolve', '-3 OLEO 5W30 1L'],
    ['foram três óleos e dois filtros', '-1 OLEO 5W30 1L | +1 FILTRO OLEO'],
    ['três óleos e nenhum filtro', '-1 OLEO 5W30 1L | -1 FILTRO OLEO'],
    ['um óleo a menos e um filtro a mais', '-1 OLEO 5W30 1L | +1 FILTRO OLEO'],
    ['metade é pilha palito', '-2 OLEO 5W30 1L | +2 PILHA AAA'],
    ['duas pilhas de cada tipo', '+2 PILHA AA | +2 PILHA AAA'],
    ['um filtro de cada, óleo e ar', '+1 FILTRO OLEO | +1 FILTRO AR'],
  ] as const)
    assert.ok(imaginados(dita).includes(esperado), `${dita}: ${imaginados(dita).join('; ')}`);
});

it('takes any of the goods that were asked about for the answer, and one of each', () => {
  const opcoes = ['PILHA AA', 'PILHA AAA'].map((nome) => ({ produto: chamado(nome).id, nome, preco: 5 }));
  const duvida = { termo: 'pilha', quantidade: 2, unidade: null, palpite: false, opcoes };
  const pergunta: Pergunta = { tipo: 'qual', duvidas: [duvida], depois: [] };
  assert.ok(imaginados('as palito', pergunta).includes('+2 PILHA AAA'));
  assert.ok(imaginados('uma de cada', pergunta).includes('+1 PILHA AA | +1 PILHA AAA'));
});

it('thinks of what is called so where the search found what only has it in its name', () => {
  const frase = lerFrase(separarPalavras('dois ovos'), prateleira.palavras);
  const balcao = { prateleira, linhas: [], entraram: [], perguntados: [] };
  const acoes = [{ tipo: 'colocar', produto: chamado('MACARRAO OVOS'), quantidade: 2 }] as const;
  const outras = comRivais({ acoes, falas: [], pergunta: null }, acharRivais(frase, balcao));
  assert.deepEqual(
    outras.map((ordem) => ordem.acoes.map(emCurto)),
    [['+2 OVO BRANCO']],
  );
});

it('never takes one medicine for another that was asked for', () => {
  const { id, nome, preco } = chamado('IBUPROFENO 400MG');
  const balcao = { prateleira, linhas: [], entraram: [], perguntados: [] };
  const aceitas = (termo: string) => {
    const duvida = {
      termo,
      quantidade: 1,
      unidade: null,
      palpite: true,
      opcoes: [{ produto: id, nome, preco }],
    };
    const pergunta: Pergunta = { tipo: 'qual', duvidas: [duvida], depois: [] };
    const frase = lerFrase(separarPalavras(`um ${termo}`), prateleira.palavras);
    return comEscolhas(
      { acoes: [], falas: ['Você quis dizer 1 IBUPROFENO 400MG?'], pergunta },
      frase,
      balcao,
    );
  };
  assert.equal(aceitas('advil').length, 0);
  assert.equal(aceitas('ibuprofeno').length, 1);
});
