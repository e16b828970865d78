import { criarPrateleira, type Prateleira } from '../../../app/voz/balcao/coisas/prateleira.ts';
import type { LinhaDaVenda } from '../../../app/voz/balcao/naVenda/venda.ts';
import { DESTINOS, type Destino } from '../../../app/voz/destinos.ts';

/** A shop as the till knows it. */
export interface LojaDoCaixa {
  nome: string;
  prateleira: Prateleira;
  clientes: readonly { nome: string; divida: number }[];
}

/** A sentence at the counter, and what the shopkeeper wanted of it. */
export interface Falado {
  loja: LojaDoCaixa;
  linhas: readonly LinhaDaVenda[];
  /** One after the other; what counts is what the last one does. */
  ditas: readonly string[];
  /** Each one as good as the others. */
  certos: readonly string[];
}

const valorDe = (escrito = '0'): number => Number(escrito.replace(',', '.'));

const lerCadastro = (vende: string): Prateleira =>
  criarPrateleira()(
    vende.split('; ').map((escrito, i) => {
      const [, nome = '', preco, peso, estoque] =
        /^(.+) = ([\d,]+)( [oa] [^,]+)?(?:, tem ([\d,]+))?$/.exec(escrito) ?? [];
      if (!nome) throw new Error(`no price: ${escrito}`);
      return {
        ...{ id: `p${i}`, nome, preco: valorDe(preco), estoque: valorDe(estoque) },
        vendido_por_peso: peso !== undefined,
      };
    }),
  );

/** Which of a shop's products that is, by its name as it was written. */
export function produtoChamado({ prateleira, escritos }: LojaLida, nome: string): string {
  const id = escritos.get(nome);
  if (id === undefined || !prateleira.porId.has(id)) throw new Error(`not sold: ${nome}`);
  return id;
}

/** The till calls credit cards by the shorter name. */
const emNumeros = (parte: string): string => parte.replace(',', '.').replace('pag:Crédito', 'pag:Cartão');

interface LojaLida extends LojaDoCaixa {
  escritos: ReadonlyMap<string, string>;
}

/** Reads the sentences as `exemplos/desfechos/LEIA.md` tells. */
export function lerFalados(conteudo: string, arquivo: string): { falados: Falado[]; erros: string[] } {
  const falados: Falado[] = [];
  const erros: string[] = [];
  const vazia = criarPrateleira()([]);
  let loja: LojaLida = { nome: '', prateleira: vazia, clientes: [], escritos: new Map() };
  for (const [i, linha] of conteudo.split('\n').entries()) {
    try {
      const [, chave = '', resto = ''] = /^(# loja|vende:|devem:) (.*)$/.exec(linha) ?? [];
      if (chave === '# loja')
        loja = { nome: `${arquivo} ${resto}`, prateleira: vazia, clientes: [], escritos: new Map() };
      else if (chave === 'vende:')
        loja = {
          ...loja,
          prateleira: lerCadastro(resto),
          escritos: new Map(resto.split('; ').map((um, i) => [um.replace(/ = .*$/, ''), `p${i}`])),
        };
      else if (chave === 'devem:')
        loja = {
          ...loja,
          clientes: resto.split('; ').map((um) => {
            const [nome = '', divida] = um.split(' = ');
            return { nome, divida: valorDe(divida) };
          }),
        };
      else if (linha.trim() !== '') falados.push(lerFalado(linha, loja));
    } catch (erro) {
      erros.push(`${arquivo}:${i + 1}: ${(erro as Error).message}`);
    }
  }
  return { falados, erros };
}

const QUANTO = /\d+(?:\.\d+)?/.source;
const ABAS = (onde: Destino['onde']) =>
  DESTINOS.flatMap((destino) => (destino.onde === onde ? destino.aba : [])).join('|');
/** All that may stand behind the arrow: what no till can come to would make every outcome a wrong one. */
const DESFECHO = new RegExp(
  `^(?:${[
    `\\+${QUANTO} p\\d+|-(?:\\*|${QUANTO}) p\\d+`,
    `pag:(?:(?:PIX|Dinheiro|Débito|Cartão|Fiado)(?::${QUANTO})?)?`,
    `tela:(?:${ABAS('caixa')})|prog:(?:${ABAS('programa')})`,
    `(?:caixa|desc|acr|mov:sangria|mov:suprimento):${QUANTO}`,
    'fechamento|diz .+|\\?(?: .+)?|recusa|=',
  ].join('|')})$`,
);

function conferir(parte: string): string {
  if (!DESFECHO.test(parte)) throw new Error(`no outcome: ${parte}`);
  // "Diz não|? balão" would end the learning in the middle.
  new RegExp(/^(?:diz|\?) (.+)$/.exec(parte)?.[1] ?? '');
  return parte;
}

function lerFalado(linha: string, loja: LojaLida): Falado {
  const [, venda = '', ditas = '', certos = ''] = /^(?:\{([^}]*)\} )?(.+?) => (.+)$/.exec(linha) ?? [];
  if (!ditas) throw new Error('no outcome');
  const comId = (parte: string) =>
    (/^(?:desc|acr|caixa|mov|pag):/.test(parte) ? emNumeros(parte) : parte).replace(
      /^([+-](?:\*|[\d.,]+) )(.+)$/,
      (_, quanto: string, nome: string) => quanto.replace(',', '.') + produtoChamado(loja, nome),
    );
  return {
    loja,
    linhas: venda
      .split('; ')
      .filter(Boolean)
      .map((escrita) => {
        const [, quantidade, nome = ''] = /^([\d.,]+) (.+)$/.exec(escrita) ?? [];
        const id = produtoChamado(loja, nome);
        return { id, nome: loja.prateleira.porId.get(id)?.nome ?? '', quantidade: valorDe(quantidade) };
      }),
    ditas: ditas.split(' >> '),
    certos: certos.split(' || ').map((certo) => certo.split('; ').map(comId).map(conferir).join('; ')),
  };
}
