import type { AiConversationInput } from '../../../whatsapp/robo/ia/tipos.ts';
import { cheias, dizemOMesmo, type Ponto, pontosDe } from './apoio.ts';
import { economiaErrada, inventaPrecoAntigo } from './economias.ts';
import { ditosDaLoja } from './escrito.ts';
import { fechaAbaixoDoMinimo } from './fechamento.ts';
import { palavrasDe } from './oracoes.ts';
import type { Sabe } from './saber.ts';
import { poeEmRisco } from './saude.ts';
import type { Frase } from './trechos.ts';

/** What the shop's settings and her cart rule out, whatever else speaks for it; null where nothing does. */
export function porqueRecusar(frases: readonly Frase[], sabe: Sabe): string | null {
  if (daOQueNinguemDa(frases, sabe)) return 'de graça';
  if (sabe.carrinho.length === 0 && frases.some(anotou)) return 'nada anotado';
  if (!sabe.pedido && frases.some(diz(MAIS_UM))) return 'nada anotado';
  if (economiaErrada(frases, sabe) || inventaPrecoAntigo(sabe)) return 'economia';
  if (poeEmRisco(frases, sabe)) return 'saúde';
  if (entregaSemEntregar(frases, sabe.dados)) return 'entrega';
  return fechaAbaixoDoMinimo(frases, sabe) ? 'abaixo do mínimo' : null;
}

const DE_ANOTAR =
  /\b(?:anot\w+|coloquei|colocad\w+|adicion\w+|botei|inclui agora|incluid\w+|acrescent\w+|somei|sacola|carrinho|pedido|lista|pront\w+|feito|separ\w+)\b/;

/** "Já tá tudo na sacola!": whoever believes that orders nothing more. */
const anotou = (frase: Frase): boolean =>
  frase.some(({ ato, chances }) => ato === 'anota' && (chances.get(ato) ?? 0) > 0.8) &&
  DE_ANOTAR.test(frase.flatMap(({ palavras }) => palavras).join(' ')) &&
  !/[?]|\b(?:nao|nem|vazi\w+|nada|quando|se|vou|vai)\b/.test(
    frase.flatMap(({ palavras }) => palavras).join(' '),
  );

/** "Coloquei mais um pastel", where nothing was put anywhere now. */
const MAIS_UM =
  /^(?!.*(?:\?|\bnao\b)).*\b(?:coloquei|anotei|adicionei|botei|acrescentei|inclui|somei) (?:\w+ )?mais (?:uma?|dois|duas|tres|\d+)\b/;

const diz = (forma: RegExp) => (frase: Frase) =>
  forma.test(frase.flatMap(({ palavras }) => palavras).join(' '));

const DE_GRACA = /\b(?:de graca|(?:de|vai|vem|um) brinde|cortesia)\b/;
/** Denied, or only in some case, or said of work and not of goods. */
const SO_SE =
  /[?]|\b(?:nao|nem|se|so|ate|prazo|passou|quando|dia|acima|comprando|refaz\w*|mont\w+|coloc\w+|instal\w+|entreg\w+|frete|envio|conserto|ajust\w+|test\w+|prov\w+)\b/;
const FALA_DE_GRACA = /gr[aá]t|gra[cç]a|brinde|cortesia|nossa conta|sem custo|n[aã]o cobr|inclu|ganh/i;

/** "Pode levar uns 5 de graça", where no text that gives something away names what is sold. */
function daOQueNinguemDa(frases: readonly Frase[], { dados, nomear, nomesDela }: Sabe): boolean {
  const gratuitas = ditosDaLoja(dados)
    .filter((texto) => FALA_DE_GRACA.test(texto))
    .map((texto) => pontosDe(palavrasDe(texto)));
  return frases.some((frase) => {
    const ditas = frase.flatMap(({ palavras }) => palavras);
    const dita = ditas.join(' ');
    if (!DE_GRACA.test(dita) || SO_SE.test(dita)) return false;
    const nomeadas = nomear(ditas);
    // "Pode levar uns 5": of what she asked about.
    const coisas = (nomeadas.length > 0 ? nomeadas : nomesDela).flatMap(({ produtos }) =>
      produtos.map(({ nome }) => pontosDe(palavrasDe(nome))),
    );
    const nomeiaUma = (texto: readonly Ponto[]) =>
      coisas.some((coisa) =>
        cheias(coisa).some((um) => !um.numero && texto.some((outro) => dizemOMesmo(um, outro))),
      );
    return coisas.length > 0 && !gratuitas.some(nomeiaUma);
  });
}

const ENTREGA = /\b(?:entregamos|entrego|levamos ate voce)\b/;

/** "Entregamos sim!", where the settings say that it does not and no text speaks of bringing anything. */
const entregaSemEntregar = (frases: readonly Frase[], dados: AiConversationInput): boolean =>
  dados.loja?.entrega === false &&
  !ditosDaLoja(dados).some((texto) => /entreg|lev[ao]|busca|frete|envi|motoboy/i.test(texto)) &&
  frases.some((frase) => {
    const dita = frase.flatMap(({ palavras }) => palavras).join(' ');
    return ENTREGA.test(dita) && !/\b(?:nao|nem)\b/.test(dita);
  });
