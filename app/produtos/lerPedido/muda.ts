import { conjunto } from '../../lingua/frases.ts';
import { type Coisa, SEM_NOME } from '../../lingua/leitura.ts';
import type { Quantia } from '../../lingua/quantia.ts';
import { MAXIMO_CONFIRMADO, MAXIMO_POR_ITEM } from '../limites.ts';
import { especieDe, lerNome } from '../procura/nome.ts';
import type { BotCatalogItem } from '../tipos.ts';
import { type Alvo, alvoChamado, alvos, esvaziar, type Vaga, vagaDeAntes } from './alvos.ts';
import { querSemNome } from './apontada.ts';
import { completar, parentes, saoIrmas } from './assunto.ts';
import { comMeio, comPesoAtras } from './contada.ts';
import { pecasNoPacote, respondeUmaDuvida } from './duvida.ts';
import { ficaSo } from './ficaSo.ts';
import { CERTEZA, contagem, linhaDoLugar, MEIA_CERTEZA, type Mesa, naoNomeia, por } from './mesa.ts';
import { contar as contarPacotes, porQuilo } from './quantas.ts';
import { quer } from './quer.ts';

/** Changes of mind, about this very message and about all that is on the table. */

/**
 * What puts right something said before, or comes in its place. Whatever it names is on the table, and is counted anew
 * or leaves, or it is new and takes the place that is free.
 */
export function muda(mesa: Mesa, todas: readonly Coisa[], noLugar = false): void {
  const ditas = semAConta(mesa, todas).map((dita) => comPesoAtras(mesa, comMeio(mesa, dita)));
  // "Troca o niguiri por sashimi", of what a dish is made of.
  if (mesa.noPreparo) {
    for (const { dita } of ditas) mesa.noPreparo(`com ${dita}`);
    return;
  }
  const segunda = mesa.saiu ? ondeTrocaOutra(mesa, ditas) : 0;
  if (segunda > 0) {
    muda(mesa, ditas.slice(0, segunda), noLugar);
    mesa.saiu = null;
    muda(mesa, ditas.slice(segunda), noLugar);
    return;
  }
  // "Não, é sem milho".
  const [alvo] = alvos(mesa);
  const soSem = ditas.every(({ termo }) => /^sem /.test(termo) && mesa.procurar(termo).como === 'nada');
  if (alvo && soSem && !mesa.saiu && ditas.length > 0) {
    alvo.notar(ditas.map(({ dita }) => dita));
    return;
  }
  if (ficaSo(mesa, ditas) || ditas.some((dita) => mudaCadaUma(mesa, dita))) return;
  const citadas: { coisa: Coisa; alvo: Alvo }[] = [];
  const novas: Coisa[] = [];
  for (const dita of ditas) {
    const coisa = ditas.length === 1 ? comoConta(mesa, dita) : dita;
    // "Só metade da melancia", which is sold by itself, is none of the whole one.
    // "Tira a caixa de som. E os pen drives passam a ser 6".
    const contaOQueTem = !noLugar && coisa.definida && coisa.quantia?.contada;
    const semAlvo = (mesa.saiu && !contaOQueTem) || / metade$/.test(coisa.termo);
    const chamado = semAlvo ? undefined : alvoChamado(mesa, coisa);
    // "2 com cream cheese e 1 só de salmão", of three temakis with both: the second one is another kind.
    const ja = chamado && citadas.some((um) => um.alvo.termo === chamado.termo && um.coisa.quantia);
    const alvo = ja && ehOutra(mesa, coisa, chamado) ? undefined : chamado;
    const inteira = emDuasPalavras(mesa, novas.at(-1), coisa);
    if (inteira) novas[novas.length - 1] = inteira;
    else if (naoNomeia(mesa, coisa.termo)) contar(mesa, coisa, citadas.at(-1)?.alvo ?? comoVem(mesa, coisa));
    else if (alvo && !querAvulsas(mesa, coisa, alvo)) citadas.push({ coisa, alvo });
    // "E o leite é o de caixa", which she was to be asked about.
    else if (mesa.saiu || !respondeUmaDuvida(mesa, coisa)) novas.push(coisa);
  }
  // "Dessas canetas 2 podem ser pretas, as outras 3 azul mesmo": named twice, and counted once.
  const contada = (coisa: Coisa, { termo }: Alvo) =>
    !coisa.quantia &&
    citadas.some((uma) => uma.coisa !== coisa && uma.coisa.quantia && uma.alvo.termo === termo);
  // "A coca pode ser zero", "uma das cocas é zero", "1 pernil, cupim tá caro"; "um azul e um rosa", of two blue ones.
  const sai =
    novas.length > 0
      ? citadas.find(({ coisa, alvo }) => !contada(coisa, alvo) && deixaVaga(coisa, alvo, noLugar))
      : undefined;
  for (const citada of citadas)
    if (citada !== sai) {
      if (saoTodas(mesa, citada.coisa, citada.alvo))
        for (const irmao of irmaos(mesa, citada.alvo)) irmao.deixar(contagem(0));
      contarDeNovo(mesa, citada.coisa, citada.alvo);
    }
  if (novas.length === 0 || (citadas.length === 0 && ehDoQueAcompanha(mesa, novas))) return;
  const vaga = sai
    ? esvaziar(sai.alvo, quantasSaem(sai.coisa, sai.alvo, noLugar))
    : citadas.length === 0 && (mesa.saiu ?? abrirVaga(mesa, novas, noLugar));
  if (vaga) ocupar(mesa, vaga, novas, noLugar || mesa.saiu !== null);
  // What should have left was not there, so nobody knows what she has in mind.
  else if (mesa.naoEstavam.length > 0)
    for (const nova of novas) quer(mesa, { ...nova, certeza: MEIA_CERTEZA });
  else for (const nova of novas) quer(mesa, nova);
}

function ehOutra(mesa: Mesa, { termo, quantia }: Coisa, { termo: nome, achados }: Alvo): boolean {
  const qual = mesa.procurar.entre(termo, mesa.procurar.daEspecie(nome));
  return quantia !== null && qual.como === 'certo' && qual.achados.some((um) => !achados.includes(um));
}

/** "As duas pro 15", of a cover and a film for another phone. */
function mudaCadaUma(mesa: Mesa, { termo, quantia }: Coisa): boolean {
  const { procurar, entraram, pedidas } = mesa;
  const deAgora = alvos(mesa).filter((um) => um.deAgora);
  if (!termo || !quantia?.todas || deAgora.length < 2 || deAgora.length !== quantia.valor) return false;
  if (pedidas.length > 0 || entraram.length !== deAgora.length) return false;
  const novos = deAgora.map((alvo) => {
    const { como, achados } = procurar.entre(termo, procurar.daEspecie(alvo.termo));
    const [novo, outro] = como === 'certo' ? parentes(achados, alvo.termo) : [];
    return outro ? undefined : novo;
  });
  if (novos.includes(undefined) || new Set(novos).size < novos.length) return false;
  for (const [i, novo] of novos.entries()) {
    const alvo = deAgora[i];
    if (!alvo || !novo || alvo.achados[0] === novo) continue;
    const { quantas, jeitos } = esvaziar(alvo);
    por(
      mesa,
      { ...SEM_NOME, dita: novo.nome, termo },
      { achados: [novo], quantia: contagem(quantas), jeitos },
    );
  }
  return true;
}

const irmaos = (mesa: Mesa, alvo: Alvo): Alvo[] => {
  const daEspecie = mesa.procurar.daEspecie(alvo.termo);
  const ehIrmao = (um: Alvo) =>
    um.achados.length > 0 && um.achados.every((outro) => daEspecie.includes(outro));
  return alvos(mesa).filter((um) => um.termo !== alvo.termo && ehIrmao(um));
};

/** "Faz as três de tucumã", of two of them and one with cheese. */
function saoTodas(mesa: Mesa, { quantia }: Coisa, alvo: Alvo): boolean {
  const outras = irmaos(mesa, alvo).reduce((soma, { quantas }) => soma + quantas, 0);
  return quantia?.todas === true && outras > 0 && quantia.valor === alvo.quantas + outras;
}

/** "Fardo é muito, deixa só 2 cocas", which the shop sells singly too. */
function querAvulsas(
  { procurar }: Mesa,
  { termo, quantia }: Coisa,
  { achados: [fardo, outro] }: Alvo,
): boolean {
  if (!fardo || outro || !quantia || !lerNome(fardo.nome).some(({ palavra }) => FARDOS.has(palavra)))
    return false;
  const avulsas = procurar(termo);
  return avulsas.como === 'certo' && !avulsas.achados.includes(fardo);
}

/** "Só 2 caixas", of what comes in them. */
function comoVem(mesa: Mesa, { termo }: Coisa): Alvo | undefined {
  const embalagens = lerNome(termo).flatMap(({ tipo, palavra }) =>
    tipo === 'embalagem' || tipo === 'medida' || /^(?:fatia|pedaco)s?$/.test(palavra) ? palavra : [],
  );
  const vemNela = ({ termo }: Alvo) => lerNome(termo).some(({ palavra }) => embalagens.includes(palavra));
  // "O litro pode ser dois".
  const medeUm = ({ achados }: Alvo) =>
    /^(?:litro|quilo|metro)$/.test(termo) && mesa.procurar.entre(`1 ${termo}`, achados).como === 'certo';
  return alvos(mesa).find(vemNela) ?? alvos(mesa).find(medeUm);
}

/** "O café faz gelado em vez do coado": what comes in its place is one thing. */
function emDuasPalavras({ procurar }: Mesa, antes: Coisa | undefined, coisa: Coisa): Coisa | null {
  const soDizQual = procurar.dizQual(coisa.termo) || lerNome(coisa.termo)[0]?.depoisDe === 'com';
  if (!antes || coisa.quantia || coisa.outra || !soDizQual) return null;
  const termo = `${antes.termo} ${coisa.termo}`;
  const { como, sobrou } = procurar(termo);
  return como === 'certo' && !sobrou ? { ...antes, dita: `${antes.dita} ${coisa.dita}`, termo } : null;
}

/** "1 só, 3 é muito": of two counts the one that there is already is the wrong one. */
function semAConta(mesa: Mesa, ditas: readonly Coisa[]): readonly Coisa[] {
  const [alvo] = alvos(mesa);
  // "Dois pudins é muito, deixa um".
  const [demais, certa, outra] = ditas;
  if (
    demais?.termo &&
    /\b(?:muito|demais|bastante)\b/i.test(demais.atras) &&
    certa?.termo === '' &&
    certa.quantia &&
    !outra
  )
    return [{ ...demais, quantia: { ...certa.quantia, contada: true }, conta: certa.conta }];
  const soContam =
    ditas.length === 2 && ditas.every(({ termo, quantia }) => termo === '' && quantia?.contada);
  const certas = ditas.filter(({ quantia }) => quantia?.valor !== alvo?.quantas);
  return soContam && certas.length === 1 ? certas : ditas;
}

/** How many of what is named go: as many as she names with them, or all but those that she counts anew. */
function quantasSaem({ quantia, delas }: Coisa, { quantas }: Alvo, noLugar: boolean): number {
  if (!quantia) return quantas;
  if (quantia.metade) return Math.ceil(quantas * quantia.valor);
  return delas || noLugar ? quantia.valor : quantas - quantia.valor;
}
const deixaVaga = (coisa: Coisa, alvo: Alvo, noLugar: boolean): boolean =>
  quantasSaem(coisa, alvo, noLugar) > 0;

/** "Troca a salada pela tropical e o suco pelo de 300": where the second change begins; 0 where there is none. */
function ondeTrocaOutra(mesa: Mesa, ditas: readonly Coisa[]): number {
  const { procurar } = mesa;
  const outra = ditas.findIndex((coisa, i) => {
    const seguinte = ditas[i + 1];
    const alvo = i > 0 && seguinte ? alvoChamado(mesa, coisa) : undefined;
    return alvo && procurar.entre(seguinte?.termo ?? '', procurar.daEspecie(alvo.termo)).como === 'certo';
  });
  return Math.max(0, outra);
}

/** "Muda o pão pra 10", "na verdade preciso de 3", where nothing is called so. */
function comoConta(mesa: Mesa, coisa: Coisa): Coisa {
  const { saiu, procurar, carrinho, mostrados } = mesa;
  const { termo, quantia } = coisa;
  const [, numero] = /^(?:de )?(\d{1,2})$/.exec(termo) ?? [];
  const alvo = saiu ?? alvos(mesa)[0];
  if (!numero || !alvo || quantia || mostrados.length > 1 || linhaDoLugar(carrinho, numero)) return coisa;
  // "Muda pro de 40", of a platter that has come in beside two cokes.
  const quais = saiu ? [saiu] : alvos(mesa);
  if (quais.some((um) => procurar.entre(termo, procurar.daEspecie(um.termo)).como === 'certo')) return coisa;
  return { ...coisa, dita: '', termo: '', quantia: contagem(Number(numero)) };
}

/** "Na verdade são 3", "muda o pão pra 10": of what was named last. */
function contar(mesa: Mesa, coisa: Coisa, citado: Alvo | undefined): void {
  const { saiu, pedidas, mostrados, falados, procurar } = mesa;
  const todos = alvos(mesa);
  // "Calça 40… não, 38" and "muda pra 500", of a cup of 700 ml and what goes on top, are sizes.
  const numero = coisa.quantia?.valor ?? 0;
  const medeIsso = new RegExp(`(?<![\\d,.])${numero}(?![\\d,.])`);
  const vemAssim = ({ termo }: Alvo) => procurar.daEspecie(termo).some(({ nome }) => medeIsso.test(nome));
  // What no cart holds so many of may be said of anything in it.
  const deQuais = numero > MAXIMO_CONFIRMADO ? todos : todos.slice(0, 1);
  // Without words of a count it comes from `comoConta`, which would send it back here for ever.
  const contada = coisa.conta !== '';
  if (contada && numero > MAXIMO_POR_ITEM && !citado && deQuais.some(vemAssim)) {
    muda(mesa, [{ ...coisa, dita: `${numero}`, termo: `de ${numero}`, quantia: null, conta: '' }]);
    return;
  }
  // "A skol acabou aqui, faz 18".
  const falado = todos.find(({ achados }) =>
    achados.some((um) => falados.some((outro) => outro.achados.includes(um))),
  );
  const alvo = citado ?? falado ?? todos[0];
  // "Troca pela palha… melhor, leva as duas": what went comes back beside it.
  const deAntes =
    coisa.quantia?.todas && coisa.quantia.valor === 2 && !citado && !saiu ? vagaDeAntes(mesa) : undefined;
  if (deAntes && mesa.entraram.length === 1 && mesa.faltaram.length === 1) {
    deAntes.voltar();
    return;
  }
  // "Leva as duas", with one thing in her cart, speaks of another one too.
  if (
    coisa.quantia?.todas &&
    /^[oa]s /i.test(coisa.conta) &&
    !citado &&
    todos.length === 1 &&
    todos[0]?.quantas === 1
  )
    return;
  // "Só 1 de cada".
  if (coisa.quantia?.deCada && !citado && !saiu && mostrados.length === 0) {
    for (const um of todos) if (um.deAgora) contarDeNovo(mesa, coisa, um);
    return;
  }
  if (saiu && !citado && coisa.quantia) saiu.voltar(coisa.quantia);
  else if (mostrados.length > 0 && pedidas.length === 0 && !citado) querSemNome(mesa, coisa);
  else if (alvo) contarDeNovo(mesa, coisa, alvo);
}

function contarDeNovo(mesa: Mesa, coisa: Coisa, alvo: Alvo): void {
  const { jeitos, dita } = coisa;
  // "Um dos x-salada é sem tomate" leaves the other one.
  if (coisa.delas && jeitos.length > 0 && (coisa.quantia?.valor ?? 1) < alvo.quantas) {
    alvo.notar(jeitos.map((jeito) => `${coisa.conta} ${jeito}`.trim()));
    return;
  }
  const contada = quantasDoPacote(coisa, alvo) ?? coisa.quantia;
  const quantia = contada && alvo.soInteiras ? emInteiras(contada, alvo) : contada;
  // "Faz metade", of what is sold whole.
  if (quantia && alvo.soInteiras && !Number.isInteger(quantia.valor))
    por(mesa, coisa, { dita: dita || alvo.termo, combinar: true });
  // "Muda pra 500" is hardly said of how many.
  else if (quantia && alvo.soInteiras && quantia.valor > MAXIMO_CONFIRMADO)
    por(mesa, coisa, { dita: dita || alvo.termo, termo: alvo.termo, achados: alvo.achados, quantia });
  else if (quantia) alvo.deixar(quantia);
  if (jeitos.length > 0) alvo.notar(jeitos);
}

/** "Faz 12 então, se tiver o pack", of one that holds twelve. */
function quantasDoPacote({ termo, quantia }: Coisa, { achados: [pacote, outro] }: Alvo): Quantia | null {
  const pecas =
    pacote && !outro && /^(?:pack|fardo|caixa|engradado)?$/.test(termo) ? pecasNoPacote(pacote) : 0;
  return pecas > 1 && quantia?.valor === pecas ? contagem(1) : null;
}

/** "A mussarela pode ser 200", of packs of 100 grams, are two. */
function emInteiras(quantia: Quantia, { achados }: Alvo): Quantia {
  const pesa = quantia.medida !== 'unidades' || quantia.valor >= 100;
  const contadas = pesa && !quantia.metade ? contarPacotes(quantia, achados) : null;
  return contadas ? contagem(contadas.quantidade) : quantia;
}

/** "Um combo, a coca pode ser zero": what comes with it is nothing of its own. */
function ehDoQueAcompanha(mesa: Mesa, novas: readonly Coisa[]): boolean {
  const { saiu, procurar } = mesa;
  const [alvo] = alvos(mesa);
  const [qual, como, outra] = novas;
  if (saiu || !alvo?.deAgora || !qual || !como || outra || qual.quantia || como.quantia) return false;
  if (procurar.entre(como.termo, procurar.daEspecie(qual.termo)).como !== 'certo') return false;
  alvo.notar([`${qual.dita} ${como.dita}`]);
  return true;
}

const IRMAS = 2;
const DA_MESMA_PRATELEIRA = 1;

/** How near what is new is to something on the table: another one of its kind, of its shelf, or neither. */
function parentesco({ procurar }: Mesa, { termo, achados }: Alvo, nova: Coisa): number {
  const novos = procurar(nova.termo).achados;
  // "Pensando bem, manda guaraná", behind a coke.
  if (procurar.entre(nova.termo, procurar.daEspecie(termo)).como === 'certo' || saoIrmas(achados, novos))
    return IRMAS;
  const prateleiras = novos.map(({ categoria }) => categoria);
  return achados.some(({ categoria }) => categoria && prateleiras.includes(categoria))
    ? DA_MESMA_PRATELEIRA
    : 0;
}

/**
 * Where she did not say what goes: "põe no lugar" is said of what has left or was sold out a moment ago; else the nearest of
 * its like goes, or the one thing that has just come.
 */
function abrirVaga(mesa: Mesa, [nova = SEM_NOME]: readonly Coisa[], noLugar: boolean): Vaga | null {
  if (mesa.naoEstavam.length > 0) return null;
  const deAntes = vagaDeAntes(mesa);
  // "Deixa o gelo", which she had just taken out.
  const volta = deAntes && mesa.procurar.entre(nova.termo, deAntes.achados).como === 'certo';
  if (deAntes && (noLugar || volta)) return deAntes;
  const todos = alvos(mesa).map((alvo) => ({ alvo, perto: parentesco(mesa, alvo, nova) }));
  const perto = Math.max(0, ...todos.map((um) => um.perto));
  const [melhor, outro] = todos.filter((um) => um.perto === perto && (um.alvo.deAgora || perto === IRMAS));
  if (deAntes && perto < IRMAS) return deAntes;
  // Of several things that have just come in nobody knows which one should go for it.
  // "Bota só 1 corrugado", which was not found before, drives out no wire.
  const soContada = nova.so && nova.quantia?.contada;
  const incerta = nova.mais || soContada || nova.certeza < CERTEZA || (outro && mesa.pedidas.length === 0);
  if (!melhor || (perto < IRMAS && incerta)) return null;
  const { alvo } = melhor;
  const { quantia, delas } = nova;
  // "Os dois são rosé".
  const deAgora = todos.filter((um) => um.alvo.deAgora);
  if (quantia?.todas && deAgora.length > 1 && deAgora.length === quantia.valor) {
    for (const um of deAgora) if (um !== melhor) um.alvo.deixar(contagem(0));
    return esvaziar(alvo);
  }
  if (quantia?.metade) return esvaziar(alvo, Math.ceil(alvo.quantas * quantia.valor));
  return esvaziar(alvo, delas ? quantia?.valor : undefined);
}

/** As many as left; of what is weighed they are kilos. */
const comoAntes = ({ achados, quantas }: Vaga, novos: readonly BotCatalogItem[]): Quantia => ({
  ...contagem(quantas),
  ...(achados.length > 0 && [...achados, ...novos].every(porQuilo) && { medida: 'quilos' }),
});

/** "A batata é doce" means another kind than the plain one; in the place of a case of beer comes a case. */
function oQueVem(mesa: Mesa, { termo, quantia }: Coisa, vaga: Vaga): ReturnType<typeof completar> {
  const [emFardo] = lerNome(vaga.achados[0]?.nome ?? '').filter(({ palavra }) => FARDOS.has(palavra));
  // "Na verdade uma de brahma e uma de skol", of cases.
  const dela = !quantia || /^de /.test(termo);
  const fardo = emFardo && dela ? mesa.procurar(`${emFardo.palavra} ${termo}`) : null;
  if (fardo?.como === 'certo' && !fardo.sobrou) return { assunto: '', ...fardo };
  const achado = completar(mesa, termo, [vaga], true);
  const inteira = achado.como === 'certo' ? achado : mesa.procurar(`${especieDe(vaga.termo)} ${termo}`);
  return inteira.como === 'certo' && !inteira.sobrou ? { assunto: '', ...inteira } : achado;
}

const FARDOS = conjunto('caixa fardo');

/** "Troca os 3 por um de 10" brings one; "troca as cocas por um suco" as many as there were. */
const conta = ({ quantia }: Coisa, { contada }: Vaga): boolean =>
  quantia !== null && !quantia.metade && (quantia.contada || contada === true);

/** What is new comes in, as many as left where she did not say how many. */
function ocupar(mesa: Mesa, vaga: Vaga, novas: readonly Coisa[], noLugar: boolean): void {
  const lidas: (ReturnType<typeof completar> & { coisa: Coisa })[] = [];
  for (const coisa of novas) {
    const antes = lidas.at(-1);
    // "O caderno é de 10 matérias, azul".
    const mesma = antes && !coisa.quantia ? mesa.procurar.entre(coisa.termo, antes.achados) : null;
    const lida = { coisa, ...oQueVem(mesa, coisa, vaga) };
    // "Melhor o de 40, o portão é grande".
    const deNovo =
      !coisa.mais && lida.achados.length > 0 && lida.achados.every((um) => antes?.achados.includes(um));
    if (mesma?.como === 'certo') Object.assign(antes ?? {}, mesma);
    else if (!antes || !deNovo) lidas.push(lida);
  }
  // Nothing goes for what is not there.
  if (lidas.every(({ como }) => como === 'nada')) vaga.voltar();
  else vaga.ocupada = true;
  for (const { coisa, assunto: _, ...achado } of lidas) {
    // "2 com cream cheese e 1 só de salmão": the plain one, which some of it stays beside.
    const outros = achado.achados.filter((um) => !vaga.achados.includes(um));
    const quais = vaga.emParte && coisa.quantia && outros.length > 0 ? outros : achado.achados;
    const achados = parentes(quais, vaga.termo);
    // "Melhor um de 5", behind two small ones, is one.
    const soUm = !noLugar && !coisa.delas && coisa.quantia !== null && /^uma?$/i.test(coisa.conta);
    const contada = conta(coisa, vaga) || soUm || lidas.length > 1;
    const quantia = contada ? coisa.quantia : comoAntes(vaga, achados);
    const [unico, outro] = achados;
    // "Um azul e um rosa", with two blue ones in the cart.
    if (unico && !outro && vaga.achados.length === 1 && vaga.achados[0] === unico)
      vaga.voltar(quantia ?? undefined);
    else
      por(mesa, coisa, {
        ...achado,
        achados,
        quantia,
        // "Muda os de creme pra doce de leite", with two of each: there are four.
        mais: coisa.mais || !contada,
        certeza: 1,
        jeitos: [...vaga.jeitos, ...coisa.jeitos],
      });
  }
}
