import { atender } from './balconista.ts';
import { acharCoisas, asMaisFaladas, type Coisa, nomeiam, quantidadeDe, simples } from './coisas.ts';
import { ehNumero } from './numeros.ts';
import type { Esquema, Fala, PedidoLido } from './pedido.ts';

/**
 * A very simple model. Like a large one it knows nothing of the program that asks: it finds lists of things with prices
 * in what it was told, looks for their names in what was said, and fills a schema by what its fields are called.
 */

/** What was said last, as far as this model understands it. */
interface Entendido {
  /** What it was told before anybody spoke. */
  contado: string;
  dito: string;
  coisas: Coisa[];
  /** Those of the list that are named, or pointed at. */
  faladas: (Coisa & { quantidade: number })[];
  vontade: Vontade;
}

const VONTADES = {
  saudacao:
    /^(?:(?:oi|ola|bom dia|boa tarde|boa noite|e ai|obrigad[oa]|valeu|tudo (?:bem|bom|certo)[^?]*)\b[\s,!.?]*)+$/,
  fechar: /\b(?:fecha|fechar|so isso|e isso|acabou|manda o link|pode mandar)\b/,
  ver_carrinho: /\b(?:quanto deu|meu carrinho|meu pedido|o que eu pedi)\b/,
  remover: /\b(?:tira|remove|cancela|nao quero mais)\b/,
  perguntar: /\?|\b(?:tem|quanto|qual|sera que|custa|vende)\b/,
  adicionar: /\b(?:quero|queria|manda|me ve|coloca|poe|bota|anota|monta|mais|separa|adicion\w+|traz)\b/,
  outro: /(?:)/,
} as const;
type Vontade = keyof typeof VONTADES;

export function responder({ instrucao, conversa, esquema }: PedidoLido): string {
  if (esquema?.properties?.acoes) return JSON.stringify(atender(conversa, acharCoisas(instrucao)));
  const entendido = entender(instrucao, conversa);
  return esquema ? JSON.stringify(preencher(esquema, '', entendido)) : frasePara(entendido, instrucao);
}

function entender(instrucao: string, conversa: readonly Fala[]): Entendido {
  const ultima = conversa.at(-1);
  // What a program adds in brackets is no part of what the person said.
  const dito = [...(ultima?.arquivos ?? []), (ultima?.texto ?? '').replace(/\[[^\]]*\]/g, '')]
    .join('\n')
    .trim();
  const coisas = acharCoisas(instrucao);
  const aqui = simples(dito);
  const vontade = (Object.keys(VONTADES) as Vontade[]).find((uma) => VONTADES[uma].test(aqui)) ?? 'outro';
  const chamadas = coisas.length > 0 ? asMaisFaladas(coisas, dito) : asDaFrase(dito);
  // "Essa", "mais duas": what was spoken of before.
  const antes = [...conversa.slice(0, -1).map(({ texto }) => texto), notasSobre(instrucao)].reverse();
  if (coisas.length === 0) coisas.push(...asDasNotas(notasSobre(instrucao)));
  const apontadas = /\b(?:d?ess[ae]s?|mesma|mais (?:um|uma|dois|duas|\d+)$)/.test(aqui)
    ? (antes.map((texto) => asMaisFaladas(coisas, texto)).find(({ length }) => length > 0) ?? [])
    : [];
  const faladas = (chamadas.length > 0 ? chamadas : apontadas.slice(0, 1)).map((coisa) => ({
    ...coisa,
    quantidade: quantidadeDe(coisa, aqui),
  }));
  return { contado: instrucao, dito, coisas, faladas, vontade };
}

const ENFEITES = new Set(
  `quero queria manda me ve coloca poe bota anota monta mais separa traz tira tem quanto custa qual sera que vende por favor
  gentileza pra mim vai ai aqui pedido carrinho essa esse dessa desse dessas desses isso mesma mesmo uns umas com das dos de da do
  tambem bem voces vcs oi ola bom boa dia tarde noite deu fica combo um uma duas`.split(/\s+/),
);

/** Without a list, what somebody wants is called by the words that are left of her phrase. */
const asDaFrase = (dito: string): Coisa[] =>
  simples(dito)
    .split(/[,;!?.]| (?:e|com|mais) /)
    .map((parte) =>
      (parte.match(/[a-z]{2,}/g) ?? []).filter((palavra) => !ENFEITES.has(palavra) && !ehNumero(palavra)),
    )
    .filter((palavras) => palavras.length > 0)
    .map((palavras) => ({ numero: 0, nome: palavras.join(' '), preco: '' }));

/** "Mostrados: Coxinha; Gelo 5kg." */
const asDasNotas = (notas: string): Coisa[] =>
  notas
    .split('\n')
    .flatMap((nota) => nota.replace(/^[^:]*:|\.$/g, '').split(';'))
    .map((nome) => ({ numero: 0, nome: nome.replace(/^\s*\d+x /, '').trim(), preco: '' }))
    .filter(({ nome }) => nome !== '' && nome !== 'nada');

/** Lines of the instruction that tell what stands in a cart or was shown. */
const notasSobre = (instrucao: string): string =>
  instrucao
    .split('\n')
    .filter((linha) => /^(?:no carrinho|mostrad)/i.test(linha))
    .join('\n');

function frasePara({ faladas, vontade, dito }: Entendido, instrucao: string): string {
  const [uma] = faladas;
  if (uma && vontade === 'adicionar') return `Anotado: ${faladas.map(({ nome }) => nome).join(', ')} 😊`;
  if (uma)
    return `Temos sim! ${faladas
      .slice(0, 3)
      .map(({ nome, preco }) => `${nome} por ${preco}`)
      .join(', ')}.`;
  if (vontade === 'saudacao') return 'Oi! 😊 Em que posso ajudar?';
  if (/\btabela de pre[cç]os\b|\bmanual\b/i.test(instrucao)) return doQueFoiContado(instrucao, dito);
  return 'Essa eu não sei, mas alguém da loja te responde em instantes. 🙂';
}

/** The line of the instruction that has most to do with what was asked. */
function doQueFoiContado(instrucao: string, dito: string): string {
  const ditas = new Set(nomeiam(dito));
  const pontos = (linha: string) => new Set(nomeiam(linha).filter((palavra) => ditas.has(palavra))).size;
  const [melhor = ''] = instrucao.split('\n').toSorted((a, b) => pontos(b) - pontos(a));
  return pontos(melhor) > 0 ? melhor.replace(/^[\d\s|.-]+/, '') : 'Me conta mais da sua loja? 🙂';
}

function preencher(esquema: Esquema, campo: string, entendido: Entendido): unknown {
  const { dito, faladas, vontade } = entendido;
  switch (esquema.type) {
    case 'OBJECT':
      return Object.fromEntries(
        Object.entries(esquema.properties ?? {}).map(([nome, parte]) => [
          nome,
          preencher(parte, nome, entendido),
        ]),
      );
    case 'ARRAY': {
      if (esquema.items?.type === 'STRING') return valoresSemFonte(entendido);
      const campos = Object.keys(esquema.items?.properties ?? {});
      if (campo === 'sugeridos') return [];
      // A list of goods to be written down comes with its prices; one of things wanted names what there is.
      if (campos.includes('preco')) return lerMercadorias(dito);
      return faladas.map(({ numero, nome, quantidade }) =>
        Object.fromEntries(
          campos.map((um) => [um, { produto: numero, termo: nome, nome, quantidade }[um] ?? null]),
        ),
      );
    }
    case 'STRING':
      if (esquema.enum) return esquema.enum.find((uma) => uma === vontade) ?? esquema.enum.at(0);
      if (campo === 'fala' || campo === 'ouvi') return dito;
      return frasePara(entendido, '');
    case 'INTEGER':
    case 'NUMBER':
      return 0;
    default:
      return false;
  }
}

/** Asked for passages it names the amounts that it was told nothing of: a larger model finds much more. */
const valoresSemFonte = ({ contado, dito }: Entendido): string[] =>
  (dito.match(/R\$ ?[\d.]*\d,\d\d/g) ?? []).filter((valor) => !contado.includes(valor));

/** "Coca-Cola lata 7,00", "789… Biscoito R$ 3,50 estoque 12", one a line. */
const lerMercadorias = (texto: string): object[] =>
  texto.split('\n').flatMap((linha) => {
    const [, inteiro = '', centavos = ''] = /(?:R\$ ?)?(\d+)[.,](\d\d)(?!\d)/.exec(linha) ?? [];
    const codigo = /\b\d{8,14}\b/.exec(linha)?.[0] ?? '';
    const estoque = /estoque (\d+)/i.exec(linha)?.[1];
    const nome = linha
      .replace(/(?:R\$ ?)?\d+[.,]\d\d(?!\d)|estoque \d+|\b\d{8,14}\b/gi, '')
      .replace(/^[\s•*-]+|[\s:;,–—-]+$/g, '')
      .trim();
    if (!inteiro && !codigo) return [];
    return [
      {
        nome,
        preco: inteiro ? Number(`${inteiro}.${centavos}`) : 0,
        codigo,
        categoria: '',
        ...(estoque && { estoque: Number(estoque) }),
      },
    ];
  });
