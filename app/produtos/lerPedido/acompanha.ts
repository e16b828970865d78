import { semAcentos } from '../../lingua/frases.ts';
import { type Ato, type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import { classeDe } from '../../lingua/marcador/classes.ts';
import { chamaSeAssim, ehJogo, especieDe, lerNome } from '../procura/nome.ts';
import { ESPECIES_DA_MARCA, ehRecheada } from '../procura/palavras/especies.ts';
import type { Mesa } from './mesa.ts';

/** "Coxinha com suco", "2 x-egg ~com guaraná~": one name or one wish, and yet two things that the shop sells. */
export function comOQueAcompanha(mesa: Mesa, coisa: Coisa): readonly Coisa[] {
  const { termo, dita } = coisa;
  // "Sem maionese com mate".
  const jeitos = coisa.jeitos.flatMap((jeito) => {
    const [, antes, bebida = ''] = /^(sem .+?) com (.+)$/i.exec(jeito) ?? [];
    return antes && ehBebida(mesa, bebida) ? [antes, `com ${bebida}`] : [jeito];
  });
  const [, base, com] = /^(.+?) com (.+)$/.exec(termo) ?? [];
  const todo = base && mesa.procurar(termo);
  // "Gás com mangueira" is no "MANGUEIRA GAS".
  // "Parafuso com bucha 8" is a "PARAF 8 C/BUCHA".
  const [dentro] = lerNome(com ?? '');
  const levaIsso = ({ nome }: { nome: string }) =>
    lerNome(nome).some(({ palavra, depoisDe }) => depoisDe === 'com' && palavra === dentro?.palavra);
  const vemJunto = todo && todo.achados.length > 0 && todo.achados.every(levaIsso);
  // "Um P13 com o vasilhame" is gas, and a "Vasilhame P13" besides.
  const semArtigo = com?.replace(/^(?:[oa]s?|uma?) /, '') ?? '';
  const [vasilha, outro] = todo ? todo.achados : [];
  if (
    base &&
    vasilha &&
    !outro &&
    !vemJunto &&
    // It would be taken apart again and again.
    !/ com /i.test(vasilha.nome) &&
    especieDe(vasilha.nome) === especieDe(semArtigo) &&
    especieDe(vasilha.nome) !== especieDe(base) &&
    mesa.procurar(base).achados.some((um) => um !== vasilha)
  )
    return [{ ...coisa, dita: base, termo: base, jeitos: [] }, junto(vasilha.nome, jeitos)];
  if (
    base &&
    com &&
    todo &&
    !vemJunto &&
    (todo.como !== 'certo' || todo.sobrou || !chamaSeAssim(termo, todo)) &&
    vendeSozinho(mesa, com)
  ) {
    const [primeira = base, ...resto] = dita.split(/ (?:com|c\/) ?/i);
    if (mesa.procurar(base).como === 'certo')
      return [
        { ...coisa, dita: primeira, termo: base, jeitos: [] },
        junto(resto.join(' com ') || com, jeitos),
      ];
  }
  const deMercado = termo !== '' && !ehRecheada(especieDe(termo)) && vemEmbalado(mesa, termo);
  const bebidas = jeitos.filter((jeito) => {
    const dita = jeito.replace(COM, '');
    return COM.test(jeito) && (ehBebida(mesa, dita) || (deMercado && vemEmbalado(mesa, semAcentos(dita))));
  });
  if (bebidas.length === 0 || termo === '' || classeDe(especieDe(termo) ?? '') === 'bebida' || ehJogo(termo))
    return [coisa];
  return [
    { ...coisa, jeitos: jeitos.filter((jeito) => !bebidas.includes(jeito)) },
    ...bebidas.map((jeito) => junto(jeito.replace(COM, ''), [])),
  ];
}

/** "Um bolo simples, de tomar com café" orders no coffee; how she wants it is said of the cake. */
export const semOQueCombina = (ato: Ato): Ato => {
  const coisas: Coisa[] = [];
  for (const coisa of ato.coisas) {
    const antes = coisas.at(-1);
    const ditas = coisa.com && !coisa.quantia ? ` ${ato.normal} `.split(` ${coisa.termo} `) : [];
    const combina = ditas.slice(0, -1).some((antes) => COMBINA.test(antes));
    if (antes && combina)
      coisas[coisas.length - 1] = { ...antes, jeitos: [...antes.jeitos, ...coisa.jeitos] };
    else coisas.push(coisa);
  }
  return ato.ato === 'quer' ? { ...ato, coisas } : ato;
};

const COMBINA = /\b(?:tomar|comer|acompanhar|servir|combina|vai|fica bom) com(?: [oa]| uma?)?$/;

const COM = /^com (?:uma? )?/i;

const junto = (dita: string, jeitos: readonly string[]): Coisa => ({
  ...SEM_NOME,
  dita,
  termo: semAcentos(dita),
  com: true,
  jeitos,
});

function vendeSozinho({ procurar }: Mesa, termo: string): boolean {
  const achado = procurar(termo);
  return achado.como === 'certo' && chamaSeAssim(termo, achado);
}

/** "Macarrão com extrato", of a shop that sells packets and cooks nothing. */
function vemEmbalado(mesa: Mesa, termo: string): boolean {
  const emPacote = ({ nome }: { nome: string }) => lerNome(nome).some(({ tipo }) => tipo === 'medida');
  return vendeSozinho(mesa, termo) && mesa.procurar(termo).achados.every(emPacote);
}

/** Nobody fills a burger with it. Milk goes into many a thing. */
function ehBebida(mesa: Mesa, dita: string): boolean {
  const termo = semAcentos(dita);
  const especie = especieDe(termo) ?? '';
  const bebe = classeDe(especie) === 'bebida' || ESPECIES_DA_MARCA.has(especie);
  return bebe && especie !== 'leite' && vendeSozinho(mesa, termo);
}
