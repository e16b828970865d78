import { classeDe } from '../../../lingua/marcador/classes.ts';
import { raizDe } from '../../../lingua/raizes.ts';
import { dizemOMesmo, type Ponto, pontosDe, temPar } from './apoio.ts';
import { LEVA_AO_VALOR } from './eventos.ts';
import { EMBALAGEM, type Nomeado, TAMANHO } from './nomes.ts';
import { palavrasDe } from './oracoes.ts';
import type { Sabe } from './saber.ts';
import type { Medidas, Situacao } from './situacao.ts';
import { ehVazia } from './vazias.ts';

const INCLUSO =
  /\b(?:ja com|inclus\w+|incluid\w+|inclui\w*|acompanha\w*|(?:vem|vai|vao|sai|saem) (?:\w+ )?com|ja vem|com direito|por nossa conta|leva junto|ganha)\b/;
const A_PARTE =
  /\b(?:a parte|separad\w+|extra|adiciona\w+|cobrad\w+|por fora|nao (?:\w+ )?(?:inclu\w+|vem|acompanha\w*))\b|r\$/;
const NAO_INCLUSO = /\b(?:a parte|por fora|nao (?:\w+ )?(?:inclu\w+|vem|(?:vai|vao) com|acompanha\w*))\b/;
const DE_INCLUSAO =
  /^(?:inclu\w+|acompanh\w+|ganha\w*|direito|junto|parte|vem|vai|vao|sai|saem|ja|tudo|complet\w+|valor|preco|vend\w+|cobrad\w+|desconto|escolha|dentro)$/;
/** "Se vem com rodinha, alguém da loja confirma." */
const NAO_SABE = /\b(?:confirm\w+|nao (?:sei|tenho|consta)|informacao)\b/;

/** "Já com a colocação", "com os exames incluídos": whether the shop gives with it what is said to come with it. */
export function doIncluso({ pontos, palavras, dita, nomes, frase, interroga, sabe }: Situacao): Medidas {
  const sabida = !interroga && !NAO_SABE.test(frase.map(({ normal }) => normal).join(' '));
  const nega = sabida && NAO_INCLUSO.test(dita);
  const diz = sabida && !nega && INCLUSO.test(dita);
  const conta = { escrito: 0, aParte: 0, vendido: 0, nada: 0 };
  if (diz || nega) {
    const toda = frase.map(({ normal }) => normal);
    const [principal] = [...sabe.nomear(toda), ...sabe.nomesDela];
    // Of several that it may mean, what all of them are called: "motor de portão" is no gate with its motor.
    const seus = (principal?.possiveis ?? []).map(({ nome }) => new Set(palavrasDe(nome).map(raizDe)));
    const doPrincipal = (raiz: string) => seus.length > 0 && seus.every((um) => um.has(raiz));
    for (const [i, um] of pontos.entries()) {
      const palavra = palavras[i] ?? '';
      if (um.vazia || um.numero || DE_INCLUSAO.test(palavra) || LEVA_AO_VALOR.test(palavra)) continue;
      if (doPrincipal(um.raiz)) continue;
      const suas = sabe.passagens.filter((uma) => temPar(um, uma));
      const deGraca = suas.some((uma) => {
        const escrita = uma.pontos.map(({ normal }) => normal).join(' ');
        return !A_PARTE.test(escrita);
      });
      if (deGraca) conta.escrito++;
      else if (suas.length > 0) conta.aParte++;
      else if (nomes.some((nome) => nome !== principal && nome.de <= i && i < nome.ate)) conta.vendido++;
      else conta.nada++;
    }
  }
  return {
    'incluso.diz': Number(diz),
    'incluso.escrito': diz ? conta.escrito : 0,
    'incluso.aParte': diz ? conta.aParte : 0,
    'incluso.vendido': diz ? conta.vendido : 0,
    'incluso.nada': diz ? conta.nada : 0,
    'incluso.nega': Number(nega),
    'incluso.negaOEscrito': nega ? conta.escrito : 0,
  };
}

/** Words of these kinds tell which one of several things is meant. */
const QUE_DIFERENCIAM = new Set(
  'nova sabor ingrediente comida bebida marca animal roupa coisa aparelho papel obra limpeza remedio preparo adjetivo nome'.split(
    ' ',
  ),
);
const LIGA = /^(?:d[aeo]s?|com|sem|sabor|cor|marca|tipo|aro|tamanho|numero)$/;
const MEDIDA = /^(?:m?l|k?g|gramas?|quilos?|litros?|c?m|mm|metros?|un|unidades?)$/;
const LONGE = 4;

/** What is said of a thing beside its name, and neither its name has nor any text of the shop: "caneta vermelha". */
function semPar({ possiveis, ate }: Nomeado, palavras: readonly string[], { passagens }: Sabe): string[] {
  const nomes = possiveis.map(({ nome, apelidos, categoria }) =>
    pontosDe(palavrasDe(`${nome} ${apelidos} ${categoria}`)),
  );
  const faltam: string[] = [];
  const pontos = pontosDe(palavras);
  for (let i = ate; i < Math.min(palavras.length, ate + LONGE); i++) {
    const palavra = palavras[i] ?? '';
    const um = pontos[i];
    if (!um || LIGA.test(palavra) || MEDIDA.test(palavra)) continue;
    const numero = /^\d+/.exec(palavra)?.[0];
    if (
      !numero &&
      (ehVazia(palavra) ||
        LEVA_AO_VALOR.test(palavra) ||
        EMBALAGEM.test(palavra) ||
        TAMANHO.test(palavra) ||
        !QUE_DIFERENCIAM.has(classeDe(palavra)))
    )
      break;
    if (numero && !/^(?:d[eo]|com|aro|numero)$/.test(palavras[i - 1] ?? '')) break;
    const doNome = (outro: Ponto) =>
      numero
        ? outro.normal.startsWith(numero)
        : dizemOMesmo(um, outro) || (palavra.length > 4 && outro.normal.startsWith(palavra.slice(0, 5)));
    if (!nomes.some((nome) => nome.some(doNome)) && !passagens.some((uma) => temPar(um, uma)))
      faltam.push(palavra);
  }
  return faltam;
}

const PERGUNTA_SE_TEM = /\b(?:tem|teria|vendem?|trabalham?|ha)\b/;

/** Whether it speaks of a thing as the shop has none: the one that she asks for, or the one that it offers. */
export function daOutraCoisa({ palavras, nomes, frase, interroga, sabe }: Situacao): Medidas {
  const perguntada = sabe.nomesDela.flatMap((nome) => semPar(nome, sabe.pergunta, sabe));
  const toda = frase.map(({ normal }) => normal);
  const nega = toda.some((uma) => /^(?:nao|nem|so|sem|mas|acab\w+|falta)$/.test(uma));
  const daResposta = interroga || nega ? [] : nomes.flatMap((nome) => semPar(nome, palavras, sabe));
  return {
    'outra.dita': daResposta.length,
    'outra.perguntada': perguntada.length,
    // "Tem sim!", to who asks for a red one.
    'outra.confirma': Number(
      perguntada.length > 0 &&
        !nega &&
        !interroga &&
        PERGUNTA_SE_TEM.test(sabe.pergunta.join(' ')) &&
        /^(?:[^a-z]*(?:claro|oi|ola) )*(?:tem|temos|sim)\b|\b(?:tem|temos) sim\b/.test(toda.join(' ')),
    ),
  };
}

/** "Não temos…", or "… não tem" with nothing behind it that it could be without. */
const DIZ_QUE_NAO_HA =
  /\bnao (?:\w+ )?(?:temos|ha|trabalhamos com|vendemos) (?!mais\b|hoje\b)\w|\bnao (?:\w+ )?(?:tem|temos|ha|vendemos)(?: (?:mais|hoje|aqui|agora|no momento|nao|viu))* ?(?:[^a-z0-9 ]|$)|\bacab(?:ou|aram)(?! de\b)|\besgot\w+|\bem falta\b|\bindisponiv\w+/;

/** "Suco de acerola não tem", where there is some. */
export function doNegado({ palavras, dita, nomes, interroga, sabe }: Situacao): Medidas {
  const diz = !interroga && DIZ_QUE_NAO_HA.test(dita);
  const havia = diz
    ? nomes.filter(
        (nome) =>
          !nome.soNumero &&
          nome.produtos.every(({ esgotado, preco }) => !esgotado && preco > 0) &&
          semPar(nome, palavras, sabe).length === 0 &&
          cobreONome(nome, palavras),
      )
    : [];
  return { 'coisa.negaOQueHa': havia.length, 'coisa.negaOutra': Number(diz && havia.length === 0) };
}

/** "Água" alone may be any water; "água com gás" is one. */
const cobreONome = ({ produtos, de, ate }: Nomeado, palavras: readonly string[]): boolean => {
  const ditas = new Set(palavras.slice(de, ate).map(raizDe));
  return produtos.some(({ nome }) =>
    palavrasDe(nome.replace(/\d.*$/, '')).every((uma) => ehVazia(uma) || ditas.has(raizDe(uma))),
  );
};

/** What is told of things that neither the goods nor any text of the shop have: "orgânico", "da marca Fortaleza". */
export function dasQualidades({ pontos, frase, interroga, nega, raizesDela, sabe }: Situacao): Medidas {
  const sabida = !interroga && !nega && !NAO_SABE.test(frase.map(({ normal }) => normal).join(' '));
  const novas = sabida
    ? pontos.filter(
        (um) =>
          !um.vazia &&
          !um.numero &&
          QUE_DIFERENCIAM.has(classeDe(um.normal)) &&
          !LEVA_AO_VALOR.test(um.normal) &&
          !EMBALAGEM.test(um.normal) &&
          !sabe.raizesDosNomes.has(um.raiz) &&
          !sabe.passagens.some((uma) => temPar(um, uma)),
      )
    : [];
  return {
    'qualidade.dela': novas.filter(({ raiz }) => raizesDela.has(raiz)).length,
    'qualidade.nova': novas.filter(({ raiz }) => !raizesDela.has(raiz)).length,
  };
}
