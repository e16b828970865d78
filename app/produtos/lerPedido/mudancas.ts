import { semAcentos, simplificar } from '../../lingua/frases.ts';
import { type Ato, SEM_NOME } from '../../lingua/leitura.ts';
import { lerQuantia } from '../../lingua/quantia.ts';
import { contagem, deVenda, linhasChamadas, type Mesa } from './mesa.ts';

/** Her changes of mind, in whatever words she tells them, as plain changes of what her cart holds. */
export const comMudancas = (mesa: Mesa, ditos: readonly Ato[]): readonly Ato[] =>
  oQueJaTem(soDessa(mesa, quantasSao(mesa, trocaTudo(mesa, ditos.map(trocaAlgumas).map(qualDaDuvida(mesa))))))
    .map(soIssoChega)
    .flatMap(aoContrario(mesa))
    .flatMap(trocaAConta)
    .flatMap(oQueFica)
    .map(maisOuMenos);

export const SO_FALA: readonly string[] = ['conversa', 'fala', 'nota'];

/** "2 troca por prestígio", of four, are two of them. */
const trocaAlgumas = (um: Ato): Ato => {
  const [unica, outra] = um.coisas;
  const soEssas = /^(?:as |os )?\w+ (?:troc|mud)\w* (?:por|pr[ao]|para) /.test(um.normal);
  return um.ato === 'corrige' && unica?.quantia?.contada && !outra && soEssas && unica.conta !== ''
    ? { ...um, coisas: [{ ...unica, delas: true }] }
    : um;
};

/** "Troca tudo por 10 pães": all that she has goes, and what comes is as many as she says. */
const trocaTudo = ({ carrinho }: Mesa, atos: readonly Ato[]): readonly Ato[] =>
  atos.flatMap((um, i) => {
    const tudo = (este?: Ato) =>
      este?.ato === 'tira' && este.coisas.length === 0 && /^(?:\w+ )?(?:troc|mud)\w* tudo$/.test(este.normal);
    if (tudo(um) && /^(?:entra|quer)$/.test(atos[i + 1]?.ato ?? ''))
      return carrinho.map(({ nome }) => ({
        ...um,
        normal: simplificar(nome),
        coisas: [{ ...SEM_NOME, dita: nome, termo: semAcentos(nome) }],
      }));
    return tudo(atos[i - 1]) && um.ato === 'entra' ? { ...um, ato: 'quer' } : um;
  });

/** "A coca é de 2 litros", to "qual coca?". */
const qualDaDuvida =
  ({ duvidas: [duvida], ...mesa }: Mesa) =>
  (um: Ato): Ato => {
    const [nome, qual, outra] = um.coisas;
    if (!duvida || um.ato !== 'corrige' || !nome?.termo || !qual?.termo || outra) return um;
    const opcoes = deVenda(mesa, duvida.opcoes);
    const [todas, essa] = [nome, qual].map(({ termo }) => mesa.procurar.entre(termo, opcoes));
    const escolhe = essa?.como === 'certo' && essa.achados.length < opcoes.length;
    return escolhe && todas?.achados.length === opcoes.length
      ? { ...um, ato: 'escolhe', coisas: [{ ...qual, quantia: qual.quantia ?? nome.quantia }] }
      : um;
  };

/** "Não, o pernil põe três quilos", to "é o pernil?": it is, and she only says how much. */
const quantasSao = ({ duvidas: [duvida], ...mesa }: Mesa, atos: readonly Ato[]): readonly Ato[] =>
  atos.filter((um, i) => {
    const [dita, outra] = atos[i + 1]?.coisas ?? [];
    if (!duvida || um.normal !== 'nao' || !dita?.termo || !dita.quantia || outra) return true;
    return mesa.procurar.entre(dita.termo, deVenda(mesa, duvida.opcoes)).como !== 'certo';
  });

/** "Minha irmã não come charque, deixa só um": of what she has just spoken of, whatever she was asked. */
const soDessa = (mesa: Mesa, atos: readonly Ato[]): readonly Ato[] =>
  atos.map((um, i) => {
    const antes = atos[i - 1];
    const [conta, outra] = um.coisas;
    const falou = antes && SO_FALA.includes(antes.ato) ? (antes.coisas[0]?.termo ?? '') : '';
    if (!falou || um.ato !== 'quer' || conta?.termo !== '' || !conta.so || !conta.quantia || outra) return um;
    const [linha, mais] = linhasChamadas(mesa, falou);
    if (!linha || mais) return um;
    const { nome } = linha;
    return {
      ...um,
      ato: 'corrige',
      coisas: [{ ...conta, dita: nome, termo: semAcentos(nome), quantia: contagem(conta.quantia.valor) }],
    };
  });

/** "Troca por 2 e bota um doce": of what she has, and then something new. */
const trocaAConta = (um: Ato): readonly Ato[] => {
  const [conta, ...novas] = um.coisas;
  const soConta = um.ato === 'entra' && conta?.termo === '' && conta.quantia?.contada;
  return soConta && novas.length > 0 && /^(?:\w+ )?(?:troc|mud)\w* (?:por|pra|para) \w+ e\b/.test(um.normal)
    ? [
        { ...um, ato: 'corrige', coisas: [conta] },
        { ...um, ato: 'quer', coisas: novas },
      ]
    : [um];
};

const MUDA_A_CONTA =
  /^(?:(?:pode|entao|nao|melhor) )*(?:(diminu\w+|reduz\w*|abaixa\w*|baixa\w*)|aument\w+|acrescent\w+) (?:so |mais )?(\w+)\b(?!.* (?:pra|para|por|pro) \w+$)/;

/** "Diminui 2", "aumenta um pudim", and not "diminui pra 2". */
const maisOuMenos = (um: Ato): Ato => {
  const [unica, segunda] = um.coisas;
  if (unica?.termo === '' && !segunda && /^a mais$/i.test(unica.atras))
    return { ...um, coisas: [{ ...unica, mais: true, certeza: 1 }] };
  const [, menos, conta = ''] = MUDA_A_CONTA.exec(um.normal) ?? [];
  const quantia = conta ? lerQuantia([conta]) : null;
  const [dita = SEM_NOME, outra] = um.coisas;
  if (!quantia || outra) return um;
  const coisa = { ...dita, quantia: { ...quantia, contada: true }, mais: !menos, certeza: 1 };
  return { ...um, ato: menos ? 'tira' : 'quer', coisas: [coisa] };
};

/** "Pode deixar a uva e tirar o morango": one of them stays, or comes back. */
const oQueFica = (um: Ato): readonly Ato[] => {
  const [fica, sai, outra] = um.coisas;
  const nomeiaOsDois = um.ato === 'tira' && fica?.termo && sai?.termo && !outra;
  const [antes = '', depois] = nomeiaOsDois ? um.normal.split(`${fica.termo} e tir`) : [];
  const deixa = nomeiaOsDois && depois !== undefined && DEIXA.test(antes);
  return deixa
    ? [
        { ...um, ato: 'corrige', normal: fica.termo, coisas: [fica] },
        { ...um, normal: `tira ${sai.termo}`, coisas: [sai] },
      ]
    : [um];
};
const DEIXA = /\b(?:deixar?|manter|mantem) [oa]s? $/;

const JA_COMPROU =
  /^(?:(?:el[ea]|eu|a gente|nos|que) )*ja (?:compr\w+|tem|tenho|temos|peg\w+|trouxe|ganh\w+)\b/;

/** "E um suporte… não, espera, o suporte ele já comprou". */
const oQueJaTem = (atos: readonly Ato[]): readonly Ato[] =>
  atos.map((um, i) => {
    const [coisa, outra] = um.coisas;
    const pedida = atos
      .slice(0, i)
      .some(
        ({ ato, coisas }) =>
          ato === 'quer' && coisas.some(({ termo }) => `${termo} `.startsWith(`${coisa?.termo} `)),
      );
    const jaTem =
      JA_COMPROU.test(atos[i + 1]?.normal ?? '') || JA_COMPROU.test(simplificar(coisa?.atras ?? ''));
    return coisa?.definida && !coisa.quantia && !outra && pedida && jaTem
      ? { ...um, ato: 'tira', normal: coisa.termo, coisas: [{ ...coisa, certeza: 1 }] }
      : um;
  });

const INVERTE = /\b(?:invert\w+|o contrario|ao contrario|troquei as bolas)\b/;

/** "2 normais e 1 com gás… não, inverte": each has what the other one had. */
const aoContrario =
  ({ carrinho, entraram, ficam, procurar, aVenda }: Mesa) =>
  (um: Ato): readonly Ato[] => {
    const [uma, outra, mais] = carrinho.filter(({ nome }) => entraram.some((linha) => linha.nome === nome));
    if (
      !INVERTE.test(um.normal) ||
      !/^(?:corrige|quer|nota|conversa)$/.test(um.ato) ||
      !uma ||
      !outra ||
      mais
    )
      return [um];
    const dita = um.coisas.map(({ termo, quantia }) => ({
      achados: procurar.entre(termo, deVenda({ aVenda }, [uma, outra])).achados,
      quantas: quantia?.contada || quantia?.valor === 1 ? quantia.valor : 0,
    }));
    const contadas = dita.length === 2 && dita.every(({ quantas }) => quantas > 0);
    const [primeira, segunda] = dita;
    // "Inverte, 1 normal e 2 com gás".
    const trocadas = [primeira, segunda].some(
      (cada, i) => cada?.achados.length === 1 && cada.achados[0]?.nome === (i === 0 ? outra : uma).nome,
    );
    const quantas = contadas
      ? [primeira?.quantas ?? 0, segunda?.quantas ?? 0]
      : [ficam.get(outra) ?? 0, ficam.get(uma) ?? 0];
    const [desta = 0, daOutra = 0] = contadas && trocadas ? quantas.toReversed() : quantas;
    ficam.set(uma, desta).set(outra, daOutra);
    return [];
  };

/** "1 pudim chega", with two of them in the cart. */
const soIssoChega = (um: Ato, i: number, atos: readonly Ato[]): Ato =>
  um.ato === 'quer' && /^(?:so |ja )?(?:chega|basta|da)\b/.test(atos[i + 1]?.normal ?? '')
    ? { ...um, coisas: um.coisas.map((uma) => ({ ...uma, so: uma.quantia !== null })) }
    : um;
