/*
 * Answers a question about one field of the shop's own record, and shows the main fields in the
 * window along with it. The values are written out first, because the spoken answer and the rows
 * draw on the same table. An empty string stands for a field that is not filled in: it changes the
 * answer when it is the one asked for, and drops the row otherwise.
 */
import { type Registro, registroDe, textoDe } from '../../base/valores.ts';
import { responder, type ShopAnswer } from './dados.ts';
import type { CampoDaLoja } from './perguntas.ts';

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

export function respostaDosDados(campo: CampoDaLoja, { nome, cnpj, dados }: Registro): ShopAnswer {
  const cadastro = registroDe(dados);
  // Without a trade name of its own, the shop answers with its plain name.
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
  // Fourteen characters get the punctuation, as in "AB123456000178" to "AB.123.456/0001-78". Any
  // other length does not match and comes back without separators.
  return seguido.replace(/^(..)(...)(...)(....)(..)$/, '$1.$2.$3/$4-$5');
}

function enderecoEscrito(cadastro: Registro): string {
  const { logradouro, numero, complemento, bairro, municipio, uf, cep } = cadastro;
  // Skips what is empty, and gives an empty string when nothing is left. That is why the calls can
  // be nested: with neither street nor number, the outer call drops that whole piece and its dash.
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
