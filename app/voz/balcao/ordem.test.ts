/*
 * Runs marked sentences through the counter and compares what it does and says with a written
 * line. The marks are turned into acts as a model's labels would be, and these go to ordenar
 * together with a small sale; its actions and spoken answers are then joined into one string. The
 * shelf is built once and shared by the cases, while the sale is made anew for each sentence, so
 * cases do not build on each other's lines. A last test stands apart from the sentences: it holds
 * the labels of the stored model against the acts that have a rule.
 */
import assert from 'node:assert/strict';
import { it } from 'node:test';
import { lerExemplos } from '../../../ferramentas/ensinar/exemplos.ts';
import { lerAtos } from '../../lingua/leitura/atos.ts';
import { separarPalavras } from '../../lingua/marcador/palavras.ts';
import { abrirPalavrasDaLoja } from '../../lingua/marcador/palavrasDaLoja.ts';
import { lerRotulo } from '../../lingua/marcador/rotulos.ts';
import balcao from '../../lingua/modelos/balcao.json' with { type: 'json' };
import { emCurto } from '../lojaDeProva.ts';
import type { TillProduct } from '../tipos.ts';
import { criarPrateleira } from './coisas/prateleira.ts';
import { ATOS, type AtoDito } from './decidir.ts';
import { noBalcao } from './lembrado.ts';
import { ordenar } from './ordem.ts';

/** Sentences as the examples mark them, so that nothing here depends on how well a model reads. */
function marcados(marcado: string): AtoDito[] {
  // One sentence goes in as one example line, hence the sign in front, and comes back as its plain
  // text with the labels in the order of the words.
  const { exemplos, erros } = lerExemplos(`> ${marcado}`, 'teste');
  // A slip in the marks has to fail here; otherwise it would show up later as a wrong order, and
  // the rules would be blamed for it.
  assert.deepEqual(erros, []);
  // Only the first example counts, as just one line was given. The default is there for the types:
  // an empty list would otherwise leave nothing to take apart.
  const [{ texto, rotulos } = { texto: '', rotulos: [] }] = exemplos;
  // Stands where the model would: it gives out the labels that are already known, by position
  // alone. So separarPalavras has to cut the text into the same words as the reader of the
  // examples did; one word more or less would hand every later word its neighbour's label.
  const marcar = (dito: string) =>
    separarPalavras(dito).map((palavra, i) => {
      // A word past the end of the labels gets an empty one, so that lerRotulo is handed a string
      // in any case.
      const rotulo = rotulos[i] ?? '';
      // The order of the spreads matters: what the label says is laid over the word, and the
      // certainty comes last, so nothing before it can lower it. With full certainty throughout, a
      // case that ends in a question does so because of the rules and not because of a doubtful
      // reading.
      return { ...palavra, rotulo, ...lerRotulo(rotulo), certeza: 1 };
    });
  // The shop's words are opened on an empty list, so the goods of LOJA play no part in the
  // reading; they first come in with ordenar. The cast only narrows the type and checks nothing at
  // run time.
  return lerAtos(texto, { marcar, pergunta: '', loja: abrirPalavrasDaLoja([]) }) as AtoDito[];
}

/**
 * Entries are a name and then a whole price, parted by semicolons; the last one has none after it,
 * or an empty product would follow. Names and prices both carry cases: five reais of bread at 20 a
 * kilo make 5 / 20 = 0.25, and the cap "de vinte e cinco" is found by its 25. Another product of a
 * kind that is here already may turn a plain answer into a question, as with the two colas. The
 * pattern at the end ticks MILHO GRAO KG as sold by weight, but not MILHO SACO 60KG, where no
 * space stands before the KG.
 */
const LOJA = criarPrateleira()(
  `CERV SKOL LATA 350ML 4; CERV BRAHMA LATA 350ML 4; CERV HEINEKEN LN 8; REFRIG COCA COLA LATA 350ML 5;
  REFRIG COCA COLA 2L 10; AGUA MINERAL 1,5L 4; AGUA SANIT QBOA 1L 6; OVOS BRANCOS DUZIA 14; GELO 5KG 12;
  ACHOC PO NESCAU 9; ACHOC PO TODDY 9; X TUDO 25; TAXA ENTREGA 8; CARTAO MEMORIA 32GB 40; PAP HIG NEVE 12UN 20;
  PAO FRANCES KG 20; MORTADELA KG 40; CIMENTO VOTORAN 50KG 38; AREIA MEDIA SACO 9; FIO FLEX 2,5MM METRO 2;
  CHOPP 300 10; CHOPP 500 14; LAMPADA LED 9W 12; AGUA GALAO 20L 15; BUFFET KG 60; BONE ADULTO 30; BONE INFANTIL 25;
  PRATO DESC C/10 5; HOT DOG 9; HOT DOG DUPLO 14; CX CERV BRAHMA LT 350 C/12 48; PNEU 185/65 R15 400; MO TROCA PNEU 30;
  PARACETAMOL 750 20CP 14; FITA CETIM MT 2; TRICOLINE LISA M 22; FARINHA ROSCA KG 12; CAIAQUE ALUG H 40; ARAME FARPADO 1,6 M 3; CORDA NYLON 10 MT 30;
  GARFINHO DESC C/50 4; COPO DESC 200ML C/100 6; FUSIVEL 10A 2; FUSIVEL 30A 2; OLEO 5W30 1L 35; SIANINHA 3; AMENDOIM COZIDO 18; MAO DE OBRA 90; TIJOLO 8 FUROS 1; CAFE PINGADO 4; CAFE C/LEITE 5;
  COXINHA 6; COXINHA CATUP 7; CTO COXINHA 90; CAMISA POLO 50; CAMISA PASSAR 8; MILHO GRAO KG 3; MILHO SACO 60KG 95;
  GASOLINA COMUM 6; RECARGA VIVO 20 20; RECARGA VIVO 30 30; BODY BCO P 29`
    .split(/\s*;\s*/)
    .map((linha, i): TillProduct => {
      // The first group takes as much as it can, so only the last number is the price: "RECARGA
      // VIVO 20 20" is RECARGA VIVO 20 at 20, and "CHOPP 300 10" is CHOPP 300 at 10. A price with
      // cents would not match, and the product would be left without a name.
      const [, nome = '', preco] = /^(.+) (\d+)$/.exec(linha) ?? [];
      return {
        id: String(i),
        nome,
        preco: Number(preco),
        estoque: 10,
        vendido_por_peso:
          /(?:PAO|MORT|MILHO|BUFF|TRIC|CAIA|ARAME).* (?:KG|M|H)$|^(?:SIAN|AMEN|MAO DE|GASOL)/.test(nome),
      };
    }),
);

/**
 * The sale is written as "2 GELO, 1 SKOL", a count and a part of the name for each line, in the
 * order in which the lines came in; that order counts, since a sentence without a name may mean
 * the last line. Left out, the sale is empty. Lines are parted at commas, so a product with a
 * comma in its name has to be given by a piece without it.
 */
function ouvir(marcado: string, venda = ''): string {
  const linhas = venda
    ? venda.split(/, ?/).map((linha) => {
        // Counts are whole here, also for goods from the scales: "1 MORTADELA" is one kilo.
        const [, quantidade, nome] = /^(\d+) (.+)$/.exec(linha) ?? [];
        // The first product that holds the text is taken, capitals and all, so the piece must be
        // long enough to single it out: COXINHA stands in three names, which is why the cases
        // write COXINHA CATUP in full.
        const produto = LOJA.produtos.find((um) => um.nome.includes(nome ?? ''));
        // A piece that no product holds throws nothing: the line gets an empty id and name, and
        // the case has to show it.
        return { id: produto?.id ?? '', nome: produto?.nome ?? '', quantidade: Number(quantidade) };
      })
    : [];
  // The lines must come from the same shelf that ordenar searches, as they are matched by id. What
  // they hold bounds the result: "uma é brahma", with 3 SKOL in the sale, moves min(1, 3) = 1 from
  // the one to the other.
  const { acoes, falas } = ordenar(marcados(marcado), noBalcao(LOJA, linhas));
  // Actions come first and answers after them, whatever was said first. The order within each of
  // the two is compared as well, so a case fails when the same actions come in another order.
  return [...acoes.map(emCurto), ...falas].join(' | ');
}

// Square brackets open an act, angle brackets hold how many, braces the thing or the name, bars
// money or a percentage, and tildes what else is told of it. A plain string is the result with an
// empty sale; a pair gives the sale first and then the result. There + enters, - leaves, -* takes
// the whole line and > puts one product in the place of another. A change is told as a difference:
// ten sacks, with 2 in the sale, are +8, and four hundred grams, with 1 kilo in it, are 0.4 - 1 =
// -0.6.
for (const [assunto, ditos] of Object.entries<Record<string, string | readonly [string, string]>>({
  'what was said enters, so many and no other': {
    '[quer] <24> {latas de brahma}': '+24 CERVEJA BRAHMA LATA 350ML',
    '[quer] <uma> {água de um litro e meio}': '+1 AGUA MINERAL 1,5L',
    // What tells them apart is their price.
    '[quer] <um> {boné de vinte e cinco}': '+1 BONE INFANTIL',
    '[quer] <um> {hot dog de catorze reais}': '+1 HOT DOG DUPLO',
    '[quer] {paracetamol} <setecentos e cinquenta>': '+1 PARACETAMOL 750 20CP',
    '[quer] <um e vinte> de {fita}': '+1.2 FITA CETIM MT',
    '[quer] <três> {bodies brancos}': '+3 BODY BCO P',
    // Sold in sacks as well.
    '[quer] <dez quilos> de {milho}': '+10 MILHO GRAO KG',
    '[quer] <cinco> {pratinhos} e <uma> {água sanitária}': '+5 PRATO DESC COM 10 | +1 AGUA SANITARIA QBOA 1L',
    // Named by what they measure alone.
    '[quer] <dez metros> do {dois e meio milímetros}': 'Você quis dizer 10 metros de FIO FLEX 2,5MM METRO?',
    '[preco] quanto tá o {saco de sessenta quilos}': 'MILHO SACO 60KG custa 95 reais.',
    '[tira] tira não, deixa a {skol}': ['2 CERVEJA SKOL', 'Tudo bem, deixei como está.'],
    '[quer] <uma dúzia> de {ovos}': '+1 OVOS BRANCOS DUZIA',
    '[quer] <um> {x tudo} e a {taxa de entrega}': '+1 X TUDO | +1 TAXA ENTREGA',
    '[quer] <um> {papel higiênico} e <uma> {lâmpada de nove watts}':
      '+1 PAPEL HIGIENICO NEVE 12UN | +1 LAMPADA LED 9W',
    '[quer] {cimento}, <quatro> {sacos}': '+4 CIMENTO VOTORAN 50KG',
    '[quer] <um> {chopp pequeno} e <dois> {grandes}': '+1 CHOPP 300 | +2 CHOPP 500',
    '[quer] <três> {escol}': '+3 CERVEJA SKOL LATA 350ML',
    '[quer] <duas> {rainequem}': '+2 CERVEJA HEINEKEN LONG NECK',
    '[quer] <uma> {coca}': 'Qual coca? Tem lata 350ml ou 2l.',
    '[quer] <dois> {guaraná}': 'Não achei guaraná.',
    '[quer] <uma> {água}': 'Qual água? Tem mineral 1,5l ou galao 20l.',
    '[quer] <um> {boné} e <um> {infantil}': '+1 BONE ADULTO | +1 BONE INFANTIL',
    '[quer] <três> {hot dog}, <dois> {duplos} e <um> {simples}': '+1 HOT DOG | +2 HOT DOG DUPLO',
    '[quer] <duas> {caixas de brahma}': '+2 CAIXA CERVEJA BRAHMA LATA 350 COM 12',
    '[quer] <trinta> {pratos}': 'Você quis dizer 3 PRATO DESC COM 10?',
    '[quer] {x tudo dois} e {gelo três}': '+2 X TUDO | +3 GELO 5KG',
    '[quer] <um> {gelo} e a lâmpada também': '+1 GELO 5KG | Você quis dizer 1 LAMPADA LED 9W?',
    '[quer] <mil> {tijolos}': '+1000 TIJOLO 8 FUROS',
    '[quer] <um> {pingado}': '+1 CAFE PINGADO',
    '[quer] <um> {café de cinco}': '+1 CAFE COM LEITE',
    '[quer] <três> {pacotes de prato} <dois> {de garfinho} e <um> {de copo}':
      '+2 GARFINHO DESC COM 50 | +1 COPO DESC 200ML COM 100 | +3 PRATO DESC COM 10',
    '[quer] <três> {fusível de dez} e <um> {de trinta}': '+3 FUSIVEL 10A | +1 FUSIVEL 30A',
    '[quer] <dois> {café pingado} e <um> {com leite}': '+2 CAFE PINGADO | +1 CAFE COM LEITE',
    '[quer] {pneu um oito cinco meia cinco quinze} e a {mão de obra da troca}':
      '+1 PNEU 185/65 R15 | +1 MAO DE OBRA TROCA PNEU',
  },
  'a kind of a thing, a hundred of it and another of those in the sale are no plain one': {
    '[quer] <duas> {coxinhas}': '+2 COXINHA',
    '[quer] <duas> {coxinhas} ~com catupiry~': '+2 COXINHA CATUP',
    '[quer] <dois centos> de {coxinha}': '+2 CTO COXINHA',
    '[quer] só passar <duas> {camisas}': '+2 CAMISA PASSAR',
    '[quer] mais <duas> {coxinhas} dessas': ['1 COXINHA CATUP', '+2 COXINHA CATUP'],
    '[quer] mais <uma> {coxinha}': ['1 COXINHA CATUP, 1 GELO', '+1 COXINHA CATUP'],
  },
  'what is cut, poured or worked comes in the measure that was said, whatever the register tells': {
    '[quer] <quatro metros> de {sianinha}': '+4 SIANINHA',
    '[quer] {sianinha}': 'Quantos metros de SIANINHA?',
    '[quer] <um litro e meio> de {amendoim}': '+1.5 AMENDOIM COZIDO',
    '[quer] <duas horas> de {mão de obra}': '+2 MAO DE OBRA',
    '[quer] <duas horas e meia> de {mão de obra}': '+2.5 MAO DE OBRA',
  },
  'goods from the scales want their weight, or money for it': {
    '[quer] <100> de {mortadela}': '+0.1 MORTADELA KG',
    '[quer] <100> de {mortadela} e <duzentas> ~de buffet~': '+0.1 MORTADELA KG | +0.2 BUFFET KG',
    '[quer] <um quilo e duzentos> de {mortadela}': '+1.2 MORTADELA KG',
    '[quer] {mortadela} <duzentos e cinquenta>': '+0.25 MORTADELA KG',
    '[quer] {mortadela} <oitenta gramas> e {buffet} <trinta>': '+0.08 MORTADELA KG | +0.03 BUFFET KG',
    '[quer] {pão francês} <cinquenta>': 'Quantos gramas de PAO FRANCES KG?',
    '[quer] <dez> {pão francês}': 'Quantos gramas de PAO FRANCES KG?',
    '[quer] |cinco reais| de {pão francês}': '+0.25 PAO FRANCES KG',
    '[quer] <dois e cinquenta> de {mortadela}': 'Você quis dizer 0,063 quilo de MORTADELA KG?',
    '[quer] <duzentos e cinquenta> de {mortadela}': '+0.25 MORTADELA KG',
    '[quer] |sete reais| de {mortadela}': 'Você quis dizer 0,175 quilo de MORTADELA KG?',
    '[quer] <três metros e meio> de {fio de dois e meio}': '+3.5 FIO FLEX 2,5MM METRO',
    '[corrige] deu <quatrocentas>': ['1 MORTADELA', '-0.6 MORTADELA KG'],
    '[quer] deu <quatrocentas e trinta> e <um> {x tudo}': '+0.43 BUFFET KG | +1 X TUDO',
    '[quer] {peça de mortadela de dois quilos e cem}': '+2.1 MORTADELA KG',
    '[quer] <uma> {mortadela}, deu <um quilo> <trezentos e vinte>': '+1.32 MORTADELA KG',
    '[quer] deu <um quilo> <trezentos e vinte> de {mortadela}': '+1.32 MORTADELA KG',
    '[quer] <três quilos> de {mortadela}, [corrige] não, <um> de {mortadela}': '+1 MORTADELA KG',
  },
  'money brings as much as it pays for, and what costs so much': {
    '[quer] <sessenta> de {gasolina}': '+10 GASOLINA COMUM',
    '[quer] <sessenta litros> de {gasolina}': '+60 GASOLINA COMUM',
    '[quer] |dezoito reais| de {coxinha}': '+3 COXINHA',
    '[quer] |doze reais| de {coxinha}': '+2 COXINHA',
    '[quer] |trinta reais| de {recarga da vivo}': '+1 RECARGA VIVO 30',
    '[quer] <dois> {bonés} de |vinte e cinco reais|': '+2 BONE INFANTIL',
    '[quer] <dois> {bonés} de |quarenta reais|': 'Qual bonés? Tem adulto ou infantil.',
  },
  'what is cut, poured or hired is counted in what the register sells it in': {
    '[quer] <dois metros> de {tricoline}': '+2 TRICOLINE LISA M',
    '[quer] <três> de {tricoline lisa}': '+3 TRICOLINE LISA M',
    '[quer] <setenta centímetros> de {tricoline}': '+0.7 TRICOLINE LISA M',
    '[quer] {tricoline lisa}': 'Quantos metros de TRICOLINE LISA M?',
    '[quer] {caiaque} <duas horas>': '+2 CAIAQUE ALUG H',
    '[quer] {arame farpado}': 'Quantos metros de ARAME FARPADO 1,6 M?',
    '[quer] {corda}': '+1 CORDA NYLON 10 MT',
    '[preco] quanto é a {tricoline}': 'TRICOLINE LISA M custa 22 reais o metro.',
    // Nobody has ticked that it comes in fractions.
    '[quer] <meio quilo> de {farinha de rosca}': '+0.5 FARINHA ROSCA KG',
    '[corrige] deu <um metro e vinte>': ['2 TRICOLINE', '-0.8 TRICOLINE LISA M'],
  },
  'changes of mind, in a sentence and about the sale': {
    '[quer] <3> {skol}, [corrige] não, <4>': '+4 CERVEJA SKOL LATA 350ML',
    '[quer] <duas> {skol}, [corrige] quer dizer, <duas> {brahma}': '+2 CERVEJA BRAHMA LATA 350ML',
    '[quer] <duas> {skol}, [corrige] aliás <três>, e <um> {gelo}': '+3 CERVEJA SKOL LATA 350ML | +1 GELO 5KG',
    '[tira] não é {nescau}, [entra] é {toddy}': [
      '1 NESCAU',
      'ACHOCOLATADO PO NESCAU > ACHOCOLATADO PO TODDY',
    ],
    '[entra] era {toddy}, [tira] não {nescau}': [
      '1 NESCAU, 2 GELO',
      'ACHOCOLATADO PO NESCAU > ACHOCOLATADO PO TODDY',
    ],
    '[corrige] deixa só <quatro>': ['6 SKOL', '-2 CERVEJA SKOL LATA 350ML'],
    '[corrige] são <dez> {sacos}': ['2 CIMENTO', '+8 CIMENTO VOTORAN 50KG'],
    '[corrige] <uma> é {brahma}': ['3 SKOL', '-1 CERVEJA SKOL LATA 350ML | +1 CERVEJA BRAHMA LATA 350ML'],
    '[tira] tira a {coca}': ['1 COLA LATA, 1 COLA 2L', 'Qual coca? No carrinho tem lata 350ml ou 2l.'],
    '[tira] tira <as duas> {coca}': [
      '1 COLA LATA, 1 COLA 2L',
      '-* REFRIGERANTE COCA COLA LATA 350ML | -* REFRIGERANTE COCA COLA 2L',
    ],
    '[tira] tira o {gelo}': ['2 SKOL', 'Não tem gelo no carrinho.'],
    '[corrige] era {brahma}, não {skol}': ['1 SKOL', 'CERVEJA SKOL LATA 350ML > CERVEJA BRAHMA LATA 350ML'],
    '[corrige] {gelo} são <três>': ['2 SKOL', 'Você quis dizer 3 GELO 5KG?'],
    '[corrige] das skol foram só <duas>': ['4 SKOL, 1 GELO', '-2 CERVEJA SKOL LATA 350ML'],
    '[corrige] era a {mortadela} que ele pediu': ['2 BUFFET', 'BUFFET KG > MORTADELA KG'],
    '[tira] troca a {mortadela} [entra] pelo {buffet}': ['2 MORTADELA', 'MORTADELA KG > BUFFET KG'],
    '[tira] tira o {gelo}, [quer] e põe um {guaraná}': ['1 GELO', 'Não achei guaraná. | Tiro GELO 5KG?'],
    '[tira] tira <duas> {skol}, [quer] e põe um {guaraná}': [
      '3 SKOL',
      'Não achei guaraná. | Tiro 2 CERVEJA SKOL LATA 350ML?',
    ],
    '[corrige] leva só o {gelo}': ['2 GELO, 1 SKOL', '-* CERVEJA SKOL LATA 350ML'],
    '[corrige] só o {gelo}': ['2 GELO, 1 SKOL', 'Tiro CERVEJA SKOL LATA 350ML?'],
    '[quer] era o {chopp 500} que ele pediu': ['2 CHOPP 300', 'CHOPP 300 > CHOPP 500'],
    '[quer] ele quer o {chopp maior}': ['2 CHOPP 300', 'CHOPP 300 > CHOPP 500'],
    '[quer] só <um> {gelo}': ['3 GELO', '-2 GELO 5KG'],
    '[quer] {gelo} ela só quer <um>': ['3 GELO', '-2 GELO 5KG'],
  },
  "what is somebody else's stays out of the sale": {
    '[quer] <um> {x tudo} [outro] na {mesa 5}':
      'Isso vai na conta de mesa 5, e não desta venda. Lance em Comandas, na tela.',
    '[paga] fecha [outro] a {mesa 4} [paga] no {pix}': [
      '2 SKOL',
      'Isso vai na conta de mesa 4, e não desta venda. Lance em Comandas, na tela.',
    ],
    '[quer] <um> {x tudo} [outro] no fiado do {João}': 'Anoto 1 X TUDO na conta de João?',
  },
  'payment follows what was said, and waits for what changes it': {
    '[paga] fecha no {pix}': ['1 GELO', 'cobrar PIX'],
    '[paga] é no {débito} ou no {crédito}': [
      '1 GELO',
      'Não entendi. Tente de novo, falando o nome da aba ou do produto.',
    ],
    '[espera] não fecha no {pix}': ['1 GELO', 'Tudo bem, deixei como está.'],
    '[espera] não é {pix}, [paga] é {cartão}': ['1 GELO', 'cobrar Cartão'],
    '[espera] não cobra ainda, [paga] ele vai pagar no {pix}': ['1 GELO', 'Tudo bem, deixei como está.'],
    '[quer] mais <três> [paga] e fecha': ['1 GELO, 2 SKOL', 'De qual produto? Diga de novo, com o nome.'],
    '[paga] {cartão}, {débito}': ['1 GELO', 'cobrar Débito'],
    '[paga] no {débito}, quer dizer, no {pix}': ['1 GELO', 'cobrar PIX'],
    '[paga] no {cartão}, não aceita {pix}': ['1 GELO', 'cobrar '],
    '[paga] deu |vinte|, opa, |cinquenta|': ['1 GELO', 'cobrar Dinheiro 50'],
    '[cancela] cancela a venda [paga] e fecha no {pix}': [
      '1 GELO',
      'Isso eu não faço pela voz — mexe no dinheiro. Faça na tela.',
    ],
    '[paga] fecha no {pix} [desconto] com |10%| de desconto': ['1 GELO', 'Dou 10% de desconto?'],
    '[paga] pagou com |duas notas de vinte|': ['1 GELO', 'cobrar Dinheiro 40'],
    '[paga] |vinte| no {pix} e o resto no {cartão}': ['1 GELO', 'cobrar '],
    '[quer] <uma> {coca} [paga] e fecha': 'Qual coca? Tem lata 350ml ou 2l.',
    '[quer] <um> {gelo} e <um> {guaraná} [paga] e fecha':
      '+1 GELO 5KG | Não achei guaraná. | Abro o pagamento?',
  },
  'the till, and what only people settle': {
    '[abre] abre o caixa com |oitenta e cinquenta|': 'abrir 80.5',
    '[sangria] tira |cinquenta| do caixa': 'Registro a sangria de R$ 50,00?',
    '[vendas] quanto vendi ~no mês passado~':
      'Não tenho as vendas de mês passado: só as de hoje, de ontem, desta semana e deste mês.',
    '[preco] quanto dá <três> {skol} e <dois> {gelos}': 'dá 36',
    '[preco] quanto dá <três> {cervejas lata}': 'Dá 12 reais, seja skol ou brahma.',
    '[preco] quanto dá <dois> {chopps} e <um> {gelo}':
      'Com 2 CHOPP 300 dá 32 reais; com 2 CHOPP 500 dá 40 reais.',
    '[total] dá quanto os <cinco>': ['5 GELO', 'total'],
    '[total] dá quanto pra cada um dos <cinco>': ['5 GELO', 'total por 5'],
    '[preco] o que custa menos o {nescau} ou o {x tudo}':
      'Mais barato: ACHOCOLATADO PO NESCAU, 9 reais; X TUDO, 25 reais.',
    '[preco] quanto é o [quer] {gelo}': 'GELO 5KG custa 12 reais.',
    '[preco] quanto fica o {gelo com x tudo}':
      'GELO 5KG custa 12 reais. X TUDO custa 25 reais. Tudo dá 37 reais.',
    '[preco] qual a diferença do {chopp de trezentos} pro {de quinhentos}':
      'CHOPP 300 custa 10 reais. CHOPP 500 custa 14 reais. A diferença é 4 reais.',
    '[quer] {x tudo} |vinte e cinco reais|': 'Você quis dizer 1 X TUDO?',
    '[conversa] doze reais o gelo': 'Não entendi. Tente de novo, falando o nome da aba ou do produto.',
  },
})) {
  // One test for each heading, so the key has to read on after "hears".
  it(`hears ${assunto}`, () => {
    // The sentence is the key, so within one heading it can stand only once, even with another
    // sale. The first one that fails ends its test, and those below it under the same heading are
    // not tried.
    for (const [marcado, esperado] of Object.entries(ditos)) {
      // The same thing named may end otherwise with another sale: "tira a coca" asks which one
      // when two lines fit, while "tira as duas" counts 2, as many as the lines that fit, and
      // takes both.
      const [venda, ordem] = typeof esperado === 'string' ? ['', esperado] : esperado;
      // The heading alone would not tell which sentence went wrong, so the sentence itself is the
      // message.
      assert.equal(ouvir(marcado, venda), ordem, marcado);
    }
  });
}

// Nothing is heard here: only the list of labels in the stored model is read. The check goes one
// way, so a rule for an act that the model never learned passes.
it('knows what to do about every act that the examples teach', () => {
  // The keys of ATOS are taken as they are, so an act added there needs no change here. The eight
  // others are written out by hand; six of them, all but nao and outro, are among those from which
  // lerVenda reads goods. An act that is in neither place makes the test fail.
  const comRegra = new Set([
    ...Object.keys(ATOS),
    ...'quer tira entra corrige escolhe sim nao outro'.split(' '),
  ]);
  // The acts left over are compared as a list, and not merely counted, so that a failure shows
  // their names.
  assert.deepEqual(
    balcao.rotulos.map((rotulo) => lerRotulo(rotulo).ato).filter((ato) => !comRegra.has(ato)),
    [],
  );
});
