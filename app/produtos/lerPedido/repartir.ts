import { lerNome } from '../procura/nome.ts';
import { noSingular } from '../procura/plural.ts';
import { contagem, type Pedida, quantasDe, somaDe } from './mesa.ts';

/** "2 pizzas, uma de calabresa e uma de queijo" are two, and "uma batata, a grande" is one. */
export function repartir(pedidas: readonly Pedida[]): Pedida[] {
  const repartidas = [...pedidas];
  for (const todo of pedidas) {
    // "2 pequenas, 2 grandes": the ones are no part of the others.
    const temNome = lerNome(todo.termo).some(({ tipo }) => tipo === 'nome');
    const sabores = temNome ? pedidas.filter(({ parteDe }) => parteDe === todo) : [];
    // "Um boné e um infantil" are two; "2 bonés, um preto e um branco" are two as well.
    const alem = sabores[0]?.outra === true;
    const partes = alem ? [] : sabores;
    const restam = todo.achados.filter((um) => !sabores.some(({ achados }) => achados.includes(um)));
    if (alem && restam.length > 0) todo.achados = restam;
    const [unica, outra] = partes;
    // "2 batatas, uma com cheddar", "2 cocas (uma zero)".
    const ditas = quantasDe(todo);
    // "2 pizzas de frango e portuguesa" are one of each: neither is a kind of the other.
    const ehOutra = ({ quantia, achados, mais }: Pedida) =>
      !quantia && !mais && achados.length > 0 && !achados.some((um) => todo.achados.includes(um));
    if (unica && todo.achados.length > 0 && partes.every(ehOutra)) {
      if (ditas === partes.length + 1) todo.quantia = contagem(1);
      continue;
    }
    if (ditas > 1 && todo.achados.length > 1 && ditas === somaDe(inteirasDe(todo, pedidas))) {
      repartidas.splice(repartidas.indexOf(todo), 1);
      continue;
    }
    // "3 coxinhas, 2 de frango e uma de queijo", of which there is none.
    const todas = somaDe(partes) === ditas;
    // "2 tapiocas com queijo, uma com coco" are three.
    const acompanha = (termo: string) => lerNome(termo).some(({ depoisDe }) => depoisDe === 'com');
    const dela = partes.filter(
      (uma) =>
        uma.delas ||
        // "3 brownies, 1 recheado", of a "Brownie" and a "Brownie Recheado".
        (uma.quantia && !uma.mais && ehMaisQue(uma, todo)) ||
        (todas && uma.como === 'nada') ||
        (lerNome(uma.termo)[0]?.depoisDe === 'com' && !acompanha(todo.termo)),
    );
    const delas = somaDe(dela);
    if (todo.achados.length === 1 && delas > 0 && delas < ditas) {
      const quantia = todo.quantia ?? contagem(ditas);
      todo.quantia = { ...quantia, valor: ditas - delas };
      // "3 kg de batata, sendo 1 da doce".
      for (const uma of dela) if (uma.quantia) uma.quantia = { ...uma.quantia, medida: quantia.medida };
    }
    // "3 hot dogs, 2 duplos e um simples": the simple one is called no more than all of them.
    const iguais = partes.filter(({ achados }) => achados[0] === todo.achados[0]).length;
    if (todas && iguais > 0 && iguais < partes.length && partes.every(({ quantia }) => quantia)) {
      repartidas.splice(repartidas.indexOf(todo), 1);
      continue;
    }
    // "10 miojos, 5 de galinha", where there is no other.
    for (const uma of partes)
      if (todo.achados.length === 1 && uma.achados[0] === todo.achados[0] && ditas > 1)
        repartidas.splice(repartidas.indexOf(uma), 1);
    // What was surely one thing stays: "uma coca lata e uma de 2 litros".
    if (!unica || (todo.como === 'certo' && todo.achados.length === 1)) continue;
    // "3 marmitas: p, m e g" leaves no doubt that she wants the "g".
    if (somaDe(partes) === ditas) for (const uma of partes) uma.certeza = 1;
    for (const uma of partes) if (uma.quantia?.metade) uma.quantia = contagem(ditas * uma.quantia.valor);
    const total = somaDe(partes);
    if (!outra && !unica.quantia) unica.quantia = todo.quantia;
    else if (total < ditas) {
      if (todo.quantia) todo.quantia = { ...todo.quantia, valor: ditas - total };
      // "5 águas, 2 com gás", where there is only one other.
      const [outras, maisOutras] = restam;
      const comOuSem = [...restam, ...unica.achados].some(({ nome }) => /\bsem\b/i.test(nome));
      if (outras && !maisOutras && comOuSem) todo.achados = restam;
      continue;
    } else if (total > ditas && todo.quantia) continue;
    repartidas.splice(repartidas.indexOf(todo), 1);
  }
  return repartidas;
}

const ehMaisQue = ({ achados: [dita, outra] }: Pedida, { achados: [simples] }: Pedida): boolean =>
  dita !== undefined && !outra && simples !== undefined && dita.nome.startsWith(`${simples.nome} `);

/** "2 lanches, um x-salada e um x-bacon": parts that have names of their own. */
const inteirasDe = (todo: Pedida, pedidas: readonly Pedida[]): Pedida[] =>
  pedidas
    .slice(pedidas.indexOf(todo) + 1)
    .filter(
      ({ achados: [unico, outro] }) =>
        unico && !outro && (todo.achados.includes(unico) || ehDessas(todo.termo, unico.nome)),
    );

/** "Duas médias, uma de mussarela e uma de frango com catupiry": all that is said of them stands in its name. */
function ehDessas(termo: string, nome: string): boolean {
  const doNome = lerNome(nome).map(({ palavra }) => noSingular(palavra));
  const ditas = lerNome(termo);
  return ditas.length > 0 && ditas.every(({ palavra }) => doNome.includes(noSingular(palavra)));
}
