import type { Pedido } from '../pedidos.ts';
import { dinheiro, hora, total } from '../valores.ts';

const COLUNAS = 48;

/** The receipt as the kitchen and the courier read it: lines of at most 48 columns, for an 80 mm roll. */
export function textoDoCupom(pedido: Pedido, nomeDaLoja: string): string {
  const { numero, quando, entrega, itens, observacao } = pedido;
  const dia = new Date(quando).toLocaleDateString('pt-BR');
  return [
    '='.repeat(COLUNAS),
    ...quebrar(nomeDaLoja.toUpperCase()).map(centrar),
    '='.repeat(COLUNAS),
    nasPontas(`PEDIDO ${numero}`, `${dia} ${hora(quando)}`),
    entrega ? 'ENTREGA' : 'RETIRADA NO BALCÃO',
    '-'.repeat(COLUNAS),
    ...itens.flatMap((item) => [
      ...comPreco(`${item.quantidade}x ${item.nome}`, dinheiro(item.quantidade * item.preco)),
      ...(item.observacao ? quebrar(`> ${item.observacao}`, COLUNAS - 3).map(recuar) : []),
    ]),
    '-'.repeat(COLUNAS),
    ...(entrega ? [nasPontas('Taxa de entrega', dinheiro(entrega.taxa))] : []),
    nasPontas('TOTAL', dinheiro(total(pedido))),
    ...quebrar(`Pagamento: ${pedido.pagamento}`),
    '-'.repeat(COLUNAS),
    ...quebrar(`Cliente: ${pedido.cliente}`),
    ...quebrar(`Telefone: ${pedido.telefone}`),
    ...(entrega ? quebrar(`Endereço: ${entrega.endereco}`) : []),
    ...(observacao ? quebrar(`Obs.: ${observacao}`) : []),
    '='.repeat(COLUNAS),
  ].join('\n');
}

const centrar = (linha: string) => ' '.repeat(Math.floor((COLUNAS - linha.length) / 2)) + linha;
const recuar = (linha: string) => `   ${linha}`;
const nasPontas = (inicio: string, fim: string) => inicio + fim.padStart(COLUNAS - inicio.length);

/** The amount stands at the end of the first line; a long name goes on below it. */
function comPreco(nome: string, preco: string): string[] {
  const [primeira = '', ...resto] = quebrar(nome, COLUNAS - preco.length - 1);
  return [nasPontas(primeira, preco), ...resto.map(recuar)];
}

/** Breaks between words, and inside a word only when it is longer than a line. */
function quebrar(texto: string, largura = COLUNAS): string[] {
  const linhas = [''];
  for (const palavra of texto.match(new RegExp(`\\S{1,${largura}}`, 'g')) ?? []) {
    const linha = linhas.at(-1) ?? '';
    if (!linha) linhas[linhas.length - 1] = palavra;
    else if (linha.length + 1 + palavra.length <= largura) linhas[linhas.length - 1] = `${linha} ${palavra}`;
    else linhas.push(palavra);
  }
  return linhas;
}
