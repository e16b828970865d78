import { emReaisFalado } from './dinheiroFalado.ts';
import { nomeInteiro } from './nomesInteiros.ts';
import type { Duvida, Foco, ItemDito, PerguntaDeProduto, Periodo, VoiceCommand } from './tipos.ts';

/** The till's figures of a period. */
export interface SalesFigures {
  ok: true;
  total: number;
  vendas: number;
  media: number;
  /** Against the period before, in percent. */
  variacao: number | null;
  /** Amount by form of payment, as the till calls it. */
  metodos: Readonly<Record<string, number>>;
  /** The best first. */
  maisVendidos: readonly { nome: string; qtd: number; total: number }[];
}

/** What the till's page answered when a command was carried out; each kind of command fills its own. */
export interface CommandResult extends Partial<Omit<SalesFigures, 'ok'>> {
  ok?: boolean;
  motivo?: string;
  /** The till was open already. */
  ja?: boolean;
  /** The page waits for the change money. */
  pergunta?: boolean;
  aberto?: boolean;
  valor?: number;
  jaFechado?: boolean;
  postos?: readonly Omit<ItemDito, 'id'>[];
  naoAchei?: readonly string[];
}

const PERIODO: Record<Periodo, string> = {
  hoje: 'Hoje',
  ontem: 'Ontem',
  semana: 'Nesta semana',
  mes: 'Neste mês',
};

export const comVirgula = (numero: number): string => String(numero).replace('.', ',');

/** "A, B ou C". */
export const ou = (nomes: readonly string[]): string =>
  nomes.length < 2 ? nomes.join('') : `${nomes.slice(0, -1).join(', ')} ou ${nomes.at(-1)}`;

export const itensEmTexto = (itens: readonly Omit<ItemDito, 'id'>[]): string =>
  itens
    .map(({ quantidade, nome, emQuilos }) => {
      const quilos = emQuilos ? ` ${quantidade < 2 ? 'quilo' : 'quilos'} de` : '';
      return `${comVirgula(quantidade)}${quilos} ${nomeInteiro(nome)}`;
    })
    .join(', ');

/**
 * The sentence that is shown and spoken once a command was carried out. A refusal begins with "Não " or "O caixa não":
 * by that the rest of the voice knows it.
 */
export function respostaDoComando(comando: VoiceCommand, resultado: CommandResult = {}): string {
  const { ok, motivo } = resultado;
  switch (comando.tipo) {
    case 'aba':
      return ok === false ? `Não consegui abrir ${comando.nome}.` : `Abrindo ${comando.nome}.`;
    case 'vendasDeHoje':
      return ok ? `Hoje: ${vendasEmTexto(resultado)}.` : 'Não consegui ler as vendas de hoje.';
    case 'relatorio':
      return ok
        ? relatorioEmTexto(PERIODO[comando.periodo], comando.foco, resultado)
        : 'Não consegui ler as vendas.';
    case 'orcamento':
      return `Dá ${emReaisFalado(comando.total)}.${semAchar(comando.naoAchei)} Está na tela.`;
    case 'abrirCaixa':
      if (comando.naoEntendiOValor)
        return 'Não entendi o valor. Diga, por exemplo: abre o caixa com cem reais.';
      return aberturaEmTexto(resultado);
    case 'fecharCaixa':
      if (!ok) return SEM_CAIXA;
      return resultado.jaFechado ? 'O caixa já está fechado.' : 'Confirme na tela para fechar o caixa.';
    case 'pagamento':
      return ok === false
        ? motivo || 'Não deu para abrir o pagamento.'
        : 'Abri o pagamento. Confirme na tela.';
    case 'carrinho': {
      const { postos = [], naoAchei = [] } = resultado;
      const colocados = postos.length > 0 ? `Coloquei ${itensEmTexto(postos)}.` : '';
      const { duvida } = comando;
      const aPerguntar = termosDe(duvida);
      const faltaram = semAchar([
        ...comando.naoAchei.filter((termo) => !aPerguntar.includes(termo)),
        ...naoAchei,
      ]);
      const pergunta = duvida ? ` ${respostaDoComando(duvida)}` : '';
      return `${colocados}${faltaram}${pergunta}`.trim() || 'Não consegui pôr no carrinho.';
    }
    case 'estoque':
    case 'preco':
      return perguntaEmTexto(comando);
    case 'duvida': {
      const lista = ou(comando.rotulos.length > 0 ? comando.rotulos : comando.opcoes);
      const faltaram = semAchar(comando.naoAchei ?? []).trimStart();
      const mais = comando.mais > 0 ? ` (e mais ${comando.mais})` : '';
      const pergunta = comando.quisDizer
        ? `Você quis dizer ${lista}?`
        : `Qual ${comando.termo}? Tem ${lista}${mais}.`;
      return `${faltaram} ${pergunta}`.trimStart();
    }
    case 'deixaPraLa':
      return 'Tudo bem, não coloquei nada.';
    case 'confirmar': {
      const { itens, naoAchei } = comando.comando;
      const marcas = comando.corrigiu.map((marca) => marca.charAt(0).toUpperCase() + marca.slice(1));
      const pergunta = marcas.length > 0 ? `Você quis dizer ${marcas.join(' e ')}? ` : '';
      const faltaram = naoAchei.length > 0 ? ` (não achei ${naoAchei.join(', ')})` : '';
      return `${pergunta}Coloco ${itensEmTexto(itens)}${faltaram}?`;
    }
    case 'naoPelaVoz':
      return 'Isso eu não faço pela voz — mexe no dinheiro. Faça na tela.';
    default:
      return 'Não entendi. Tente de novo, falando o nome da aba ou do produto.';
  }
}

/** What is still asked about. */
export const termosDe = (duvida?: Duvida): string[] =>
  duvida ? [duvida.termo, ...termosDe(duvida.depois)] : [];

const SEM_CAIXA = 'O caixa não está aberto neste computador.';

const semAchar = (termos: readonly string[]): string =>
  termos.length > 0 ? ` Não achei ${termos.join(', ')}.` : '';

const vendasEmTexto = ({ total = 0, vendas = 0 }: CommandResult): string =>
  `${emReaisFalado(total)} em ${vendas} ${vendas === 1 ? 'venda' : 'vendas'}`;

function relatorioEmTexto(periodo: string, foco: Foco, resultado: CommandResult): string {
  if (foco === 'resumo') return `${periodo}: ${vendasEmTexto(resultado)}. O resumo está na tela.`;
  if (foco === 'maisVendidos') {
    const [primeiro] = resultado.maisVendidos ?? [];
    return primeiro
      ? `${periodo}, o que mais vendeu foi ${primeiro.nome}: ${comVirgula(primeiro.qtd)}. A lista está na tela.`
      : `${periodo} não teve venda.`;
  }
  const formas = formasUsadas(resultado.metodos)
    .slice(0, 3)
    .map(([forma, valor]) => `${forma.toLowerCase()} ${emReaisFalado(valor)}`);
  return formas.length > 0 ? `${periodo}: ${formas.join(', ')}.` : `${periodo} não teve venda.`;
}

/** The highest first. The till says "Cartão" for a credit card alone. */
export const formasUsadas = (metodos: SalesFigures['metodos'] = {}): [forma: string, valor: number][] =>
  Object.entries(metodos)
    .filter(([, valor]) => valor > 0)
    .sort(([, a], [, b]) => b - a)
    .map(([forma, valor]) => [forma === 'Cartão' ? 'Crédito' : forma, valor]);

function aberturaEmTexto({ ok, ja, pergunta, aberto, valor = 0 }: CommandResult): string {
  if (!ok) return SEM_CAIXA;
  if (ja) return 'O caixa já está aberto.';
  if (pergunta) {
    return 'Quanto tem de troco na gaveta? Diga: abre o caixa com, e o valor. Ou digite e toque em Abrir Caixa.';
  }
  return aberto
    ? `Caixa aberto com ${emReaisFalado(valor)} de troco.`
    : 'Não consegui abrir o caixa. O motivo está na tela.';
}

function perguntaEmTexto({ tipo, termo, pela, qual, produtos, mais }: PerguntaDeProduto): string {
  const [produto, outro] = produtos;
  if (!produto) return `Não achei ${termo} no cadastro.`;
  const comeco = pela ? `Não achei ${termo} certinho. Com ${pela}: ` : '';
  const parecidos = mais > 0 ? `; e mais ${mais} parecidos` : '';
  const estoqueDe = ({ estoque, porPeso }: typeof produto) =>
    porPeso ? `${comVirgula(estoque)} quilos` : String(estoque);
  const precoDe = ({ preco, porPeso }: typeof produto) =>
    `${emReaisFalado(preco)}${porPeso ? ' o quilo' : ''}`;

  if (tipo === 'estoque') {
    if (outro) {
      const linhas = produtos.map((um) => `${um.nome}: ${um.estoque > 0 ? estoqueDe(um) : 'zerado'}`);
      return `${comeco}${linhas.join('; ')}${parecidos}.`;
    }
    return produto.estoque > 0
      ? `${comeco}Tem ${estoqueDe(produto)} de ${produto.nome} no estoque.`
      : `${comeco}${produto.nome} está zerado no estoque.`;
  }
  if (qual) return `${comeco}${qual}: ${produtos.map((um) => `${um.nome}, ${precoDe(um)}`).join('; ')}.`;
  return outro
    ? `${comeco}${produtos.map((um) => `${um.nome}: ${precoDe(um)}`).join('; ')}${parecidos}.`
    : `${comeco}${produto.nome} custa ${precoDe(produto)}.`;
}
