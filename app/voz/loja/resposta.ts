import { ehRegistro, numeroDe, type Registro, registroDe, textoDe } from '../../base/valores.ts';
import { valorDe } from '../../whatsapp/pedido/dinheiro.ts';
import { type Linha, quantos, type VoiceModalContent } from '../caixa/modal.ts';
import { emReais } from '../dinheiroFalado.ts';
import { respostaDaComanda, respostaDasComandas } from './comandas.ts';
import { emLista, responder, type ShopAnswer } from './dados.ts';
import { respostaDoFiado, respostaDosDevedores } from './fiado.ts';
import type { CampoDaLoja, ShopQuestion } from './perguntas.ts';

/** The sentence for what `jsDaPergunta` read, and what is shown with it. Every amount is the till's own. */
export function respostaDaPergunta(pergunta: ShopQuestion, dados: unknown): ShopAnswer {
  if (!ehRegistro(dados)) return responder('O caixa não está aberto neste aparelho.');
  switch (pergunta.tipo) {
    case 'dadosDaLoja':
      return respostaDosDados(pergunta.campo, dados);
    case 'caixaAgora':
      return respostaDoCaixa(dados);
    case 'comandas':
      return respostaDasComandas(dados);
    case 'comanda':
      return respostaDaComanda(pergunta.termo, dados);
    case 'devedores':
      return respostaDosDevedores(dados);
    case 'fiado':
      return respostaDoFiado(pergunta.nome, dados);
    case 'acabando':
      return respostaDoEstoque(dados);
    default:
      return responder('Não entendi a pergunta.');
  }
}

const ROTULO: Record<CampoDaLoja, string> = {
  cnpj: 'O CNPJ da loja',
  razao_social: 'A razão social',
  nome_fantasia: 'O nome fantasia',
  nome: 'O nome da loja',
  endereco: 'O endereço da loja',
  telefone: 'O telefone da loja',
  cep: 'O CEP da loja',
  email: 'O e-mail da loja',
  cnae_descricao: 'A atividade da loja',
};

function respostaDosDados(campo: CampoDaLoja, { nome, cnpj, dados }: Registro): ShopAnswer {
  const cadastro = registroDe(dados);
  const valores: Record<CampoDaLoja, string> = {
    cnpj: cnpjEscrito(textoDe(cnpj)),
    razao_social: textoDe(cadastro.razao_social),
    nome_fantasia: textoDe(cadastro.nome_fantasia) || textoDe(nome),
    nome: textoDe(nome),
    endereco: enderecoEscrito(cadastro),
    telefone: textoDe(cadastro.telefone),
    cep: textoDe(cadastro.cep),
    email: textoDe(cadastro.email),
    cnae_descricao: textoDe(cadastro.cnae_descricao),
  };
  if (!valores[campo]) {
    return responder(`${ROTULO[campo]} não está no cadastro do caixa. Dá para pôr em Config, Minha loja.`);
  }
  const linhas: [string, CampoDaLoja][] = [
    ['Loja', 'nome'],
    ['CNPJ', 'cnpj'],
    ['Razão social', 'razao_social'],
    ['Endereço', 'endereco'],
    ['Telefone', 'telefone'],
  ];
  return responder(`${ROTULO[campo]} é ${valores[campo]}.`, {
    titulo: '🏪 A loja',
    linhas: linhas
      .map(([esquerda, qual]) => ({ esquerda, direita: valores[qual] }))
      .filter(({ direita }) => direita !== ''),
    rodape: 'Do cadastro da loja no caixa.',
  });
}

/** Newer numbers hold letters too. */
function cnpjEscrito(cnpj: string): string {
  const seguido = cnpj.toUpperCase().replace(/[^0-9A-Z]/g, '');
  return seguido.replace(/^(..)(...)(...)(....)(..)$/, '$1.$2.$3/$4-$5');
}

function enderecoEscrito(cadastro: Registro): string {
  const { logradouro, numero, complemento, bairro, municipio, uf, cep } = cadastro;
  const juntos = (separador: string, ...partes: unknown[]) =>
    partes
      .map(textoDe)
      .filter((parte) => parte !== '')
      .join(separador);
  const doCep = textoDe(cep) && `CEP ${textoDe(cep)}`;
  return juntos(
    ' — ',
    juntos(', ', logradouro, numero),
    complemento,
    bairro,
    juntos('/', municipio, uf),
    doCep,
  );
}

function respostaDoEstoque({ success, stats }: Registro): ShopAnswer {
  if (success !== true || !ehRegistro(stats)) return responder('Não consegui ler o estoque do caixa agora.');
  const produtos = emLista(stats.estoque_baixo).map(({ nome, estoque }) => ({
    nome: textoDe(nome),
    estoque: quantos(valorDe(estoque)),
  }));
  if (produtos.length === 0) return responder('Nada está acabando: todo produto tem mais de 5 no estoque.');
  const primeiros = produtos.slice(0, 4).map(({ nome, estoque }) => `${nome}, ${estoque}`);
  const outros = produtos.length - primeiros.length;
  return responder(`Estão acabando: ${primeiros.join('; ')}${outros > 0 ? `, e mais ${outros}` : ''}.`, {
    titulo: '📦 Acabando no estoque',
    linhas: produtos.map(({ nome, estoque }) => ({ esquerda: nome, direita: `${estoque} un` })),
    rodape: 'Com 5 ou menos no estoque, como no Dashboard.',
  });
}

function respostaDoCaixa({ status, resumo }: Registro): ShopAnswer {
  const { aberto, usuario_nome } = registroDe(status);
  // A till that could not be asked is not a closed one.
  if (aberto === undefined) return responder('Não consegui ler o caixa agora.');
  if (!aberto) return responder('O caixa está fechado.');
  const quem = textoDe(usuario_nome);
  const estaAberto = `O caixa está aberto${quem && `, aberto por ${quem}`}.`;
  const { success, ...numeros } = registroDe(resumo);
  if (success !== true || Number.isNaN(numeroDe(numeros.esperado_em_caixa))) return responder(estaAberto);

  const emDinheiro = (campo: string) => emReais(valorDe(numeros[campo]));
  const seHouver = (campo: string, linha: Linha): Linha[] => (valorDe(numeros[campo]) > 0 ? [linha] : []);
  const modal: VoiceModalContent = {
    titulo: '💵 O caixa agora',
    linhas: [
      { esquerda: 'Troco inicial', direita: emDinheiro('valor_abertura') },
      {
        esquerda: 'Vendas de hoje',
        direita: `${quantos(valorDe(numeros.total_vendas))} · ${emDinheiro('total_geral')}`,
      },
      ...seHouver('total_sangrias', { esquerda: 'Sangrias', direita: `− ${emDinheiro('total_sangrias')}` }),
      ...seHouver('total_suprimentos', { esquerda: 'Suprimentos', direita: emDinheiro('total_suprimentos') }),
    ],
    total: { rotulo: 'Deve ter na gaveta', valor: emDinheiro('esperado_em_caixa') },
    rodape: 'Só o dinheiro em espécie: PIX e cartão não ficam na gaveta.',
  };
  return responder(`${estaAberto} Na gaveta deve ter ${emDinheiro('esperado_em_caixa')} em dinheiro.`, modal);
}
