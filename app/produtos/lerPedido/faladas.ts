import { conjunto, semAcentos } from '../../lingua/frases.ts';
import type { Coisa } from '../../lingua/leitura.ts';
import type { Perguntado } from '../pedidoLido.ts';
import { chamaSeAssim, lerNome } from '../procura/nome.ts';
import { assuntos, completar } from './assunto.ts';
import type { Mesa } from './mesa.ts';

/** Things that she asks about or speaks of, and orders perhaps in her next words. */

export function deQueFala(mesa: Mesa, coisas: readonly Coisa[]): Perguntado[] {
  const nomeadas = coisas.filter(({ termo }) => temNome(termo));
  const soltas = coisas.filter((uma) => uma.termo !== '' && !nomeadas.includes(uma));
  const faladas = nomeadas.length > 0 ? nomeadas : soltas;
  return faladas.map(({ dita, termo, quantia }) => {
    const { como, achados, parecidos, assunto } =
      daUltima(mesa, termo) ?? completar(mesa, termo, assuntos(mesa));
    // "Quanto fica 10 coxinhas?", "e 20?"
    const [visto, outroVisto] = mesa.vistos;
    const soConta = /^\d{1,2}$/.test(termo) && como !== 'certo';
    if (soConta && visto && !outroVisto) return { ...visto, quantidade: Number(termo) };
    // "A lata de 18 litros da tinta branca", "antipulgas para um cachorro, de 14 kg".
    const [deQual] = nomeadas.length > 0 ? soltas : [];
    const qual = deQual && mesa.procurar.entre(deQual.termo, achados);
    const [unico, outro] = achados;
    // "E a lata?", of a coke.
    const inteira = unico && !outro ? unico.nome : `${assunto} ${dita}`;
    return {
      dita: assunto ? inteira : dita,
      quantidade: quantia?.valor ?? 1,
      achados: qual?.como === 'certo' ? qual.achados : achados,
      palpite: como === 'palpite',
      parecidos,
      ...(soGenteSabe(termo, achados) && { detalhe: true, fazMal: true }),
    };
  });
}

/** "Gostei do short de linho, tem M?", of the only one that there is. */
function daUltima({ procurar, pedidas }: Mesa, termo: string): ReturnType<typeof completar> | null {
  const ultima = pedidas.at(-1);
  const [unico, outro] = ultima?.achados ?? [];
  if (!ultima || !unico || outro || !procurar.dizQual(termo)) return null;
  const doNome = new Set(lerNome(unico.nome).map(({ palavra }) => palavra));
  return lerNome(termo).every(({ palavra }) => doNome.has(palavra))
    ? { ...ultima, assunto: ultima.termo }
    : null;
}

/** What people fall ill of. */
const NAO_PODEM = /^sem-(?:gluten|trigo|lactose|leite|ovo|acucar|soja|amendoim|castanha|noz|conservante)$/;

/** "Tem coxinha sem glúten?", where no name says so: the kitchen knows, and a yes may harm her. */
const soGenteSabe = (termo: string, achados: readonly { nome: string }[]): boolean =>
  lerNome(termo).some(({ palavra }) => NAO_PODEM.test(palavra)) &&
  !achados.some(({ nome }) => /\bsem\b|\b(?:zero|diet|light|vegan)/.test(semAcentos(nome)));

const temNome = (termo: string): boolean => lerNome(termo).some(({ tipo }) => tipo === 'nome');

/** "Dá fruta logo?", of a plant that she was shown, names none of the others. */
export const oQueDetalha = (mesa: Mesa, dito: string): Perguntado[] =>
  oQueCita(mesa, dito).filter(
    ({ dita }) => mesa.mostrados.length === 0 || chamaSeAssim(dita, mesa.procurar(dita)),
  );

/** What may harm her is no thing that she asks for: "alergia a leite, o sonho tem?" */
export const deQueTemMedo = (mesa: Mesa, dito: string): Perguntado[] =>
  oQueCita(mesa, dito.replace(FAZ_MAL, ' '));

const FAZ_MAL =
  /\b(?:alergi\w+|intoleran\w+|diabet\w+|celiac\w+|nao (?:pod\w+|com\w+)(?: comer)?)(?: (?:a|ao|aos|as|com|de|por) \w+)?/g;

/** Those that a sentence names in passing: "acabou o gás", "esqueci a pasta de dente". */
export function oQueCita({ procurar }: Mesa, dito: string): Perguntado[] {
  const palavras = dito.split(' ', PALAVRAS_DE_UM_CONTO);
  const citados: Perguntado[] = [];
  for (let i = 0; i < palavras.length; ) {
    let quantas = Math.min(PALAVRAS_DE_UM_NOME, palavras.length - i);
    for (; quantas > 0; quantas--) {
      const [dita, ultima = ''] = [palavras.slice(i, i + quantas).join(' '), palavras[i + quantas - 1]];
      const naoCita = (uma: string) => uma.length < 3 || NAO_CITAM.has(uma) || lerNome(uma).length === 0;
      if ([palavras[i] ?? '', ultima].some(naoCita)) continue;
      const { como, pontos, achados, sobrou } = procurar(dita);
      if (como !== 'certo' || pontos <= 0.9 || (sobrou && quantas > 1)) continue;
      citados.push({ dita, quantidade: 1, achados, palpite: false, parecidos: [] });
      break;
    }
    i += Math.max(1, quantas);
  }
  return citados;
}

/** "Chegou mais gente" speaks of nothing that goes on top. */
const NAO_CITAM = conjunto('mais menos muito muita muitos muitas tudo nada gente hoje extra');

const PALAVRAS_DE_UM_CONTO = 40;
const PALAVRAS_DE_UM_NOME = 3;
