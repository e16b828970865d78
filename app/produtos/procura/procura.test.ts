/*
 * Sets small made-up shops before abrirProcura and checks which products a customer's words lead
 * to. Most cases are rows of one table: the text of a row becomes a product list, each term is
 * searched in it, and the result is folded into one short string to compare. The tests after the
 * table check what that string leaves out or what needs a shop of its own: near misses that must
 * not be sold, an alias added between two searches, the time a search takes, and a choice among a
 * few products already found.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { msDeProcessador } from '../../../simulacao/msDeProcessador.ts';
import { mercadoDeProva, produtoDeProva } from '../catalogoDeProva.ts';
import { abrirProcura } from './procura.ts';

/**
 * Names as a till shortens them. Four rows of the table share this shop, so a product added here
 * can change answers in all of them: one more plain coke would have to appear under “coca”, which
 * expects exactly the 2L and the 350ML. The order counts too, because found products are listed by
 * their place in this text.
 */
const REGISTRO = `
  LTE UHT INT ITALAC 1L; LTE COND ITALAC 395G; CR LTE ITALAC 200G; CAFE PILAO TRAD 500G; CAFE 3 CORACOES 250G;
  REFRIG COCA COLA PET 2L; REFRIG COCA COLA LT 350ML; REFR COCA-COLA ZERO PET 1,5L; CERV HEINEKEN LN 330ML;
  CERV HEINEKEN 0.0 LN 330ML; CERV SKOL LT 350ML; CERV SKOL LT 350ML CX 12UN; RED BULL 250ML; ACUC REF UNIAO 1KG;
  DET YPE NEUTRO 500ML; PAP HIG NEVE C/12; PAO FRANCES UN; PAO DE QUEIJO UN; TOMATE KG; CENOURA KG;
  BOTA BORRACHA; CANETA BIC AZUL; CANETA BIC PRETA; COPO VIDRO; JG FACAS`;
/**
 * Names as a kitchen writes them, shared by two rows. The three sizes of “Açaí” give “açaí médio”
 * a middle one, 500ml, while “Marmita” has only P and G, so that “marmita média” finds nothing and
 * is told of both.
 */
const CANTINA = `
  X-Bacon; X-Tudo; Coxinha de Frango; Coxinha de Frango com Catupiry; Pastel de Carne; Pastel de Carne com Ovo;
  Bolo de Cenoura; Pizza Grande Calabresa; Pizza Broto Calabresa; Pizza Broto Banana; Suco de Laranja 300ml; Açaí 300ml; Açaí 500ml; Açaí 700ml;
  Hot Dog Completo; Água Mineral sem Gás; Água Mineral com Gás; Marmita P; Marmita G; Smash Duplo`;

/**
 * Semicolons part the names, and the white space on both sides of one goes with it, so a line of
 * the text may break after a semicolon without leaving a trace in a name. A semicolon at the very
 * end would add a product with an empty name. As soComId is not given, products count whether they
 * have an id or not.
 */
const abrir = (nomes: string) =>
  abrirProcura(
    nomes
      .trim()
      .split(/\s*;\s*/)
      .map((nome) => produtoDeProva({ nome })),
  );

// A row is a subject, a shop and the searches with their answers. A bare name is sold as it is, “?
// ” before it means that she has to be asked, and “ +” after it that her words held more than the
// name, as the 42 of “bota 42”. “nada” stands for no such thing, with what is akin to it in
// brackets. Because of “as const” each row stays a tuple, so its three parts keep their own types
// when taken apart.
for (const [assunto, nomes, procuras] of [
  [
    'what registers shorten is said whole',
    REGISTRO,
    {
      'leite integral': 'LTE UHT INT ITALAC 1L',
      leite: 'LTE UHT INT ITALAC 1L',
      'leite condensado': 'LTE COND ITALAC 395G',
      'creme de leite': 'CR LTE ITALAC 200G',
      'detergente neutro': 'DET YPE NEUTRO 500ML',
      'papel higiênico': 'PAP HIG NEVE C/12',
      açúcar: 'ACUC REF UNIAO 1KG',
      'café três corações': 'CAFE 3 CORACOES 250G',
      'jogo de facas': 'JG FACAS',
      copos: 'COPO VIDRO',
    },
  ],
  [
    'what is only shortened, and what is another thing',
    'SAL REFINADO 1KG; SABAO PO OMO 800G; PAPEL HIG NEVE; CERV SKOL LT 350ML',
    {
      salgadinho: 'nada',
      'sabão em barra': 'nada (SABAO PO OMO 800G)',
      cerveja: 'CERV SKOL LT 350ML',
    },
  ],
  [
    'a word that names a good is not cut short, and what registers cut short is no plural',
    `SAL CISNE 1KG; BISCOITO AGUA SAL; SALS HOT DOG KG; LA BEBE ROSA; LAS FRG P; MARACA PAR; SUCO MARAC 300; GEL CAB 300;
    INVERSOR 3KW; KIWI KG; PIZZA CALAB G; LING CALAB KG`,
    {
      sal: 'SAL CISNE 1KG',
      salsicha: 'SALS HOT DOG KG',
      'lã rosa': 'LA BEBE ROSA',
      lasanha: 'LAS FRG P',
      maracujá: 'SUCO MARAC 300',
      gel: 'GEL CAB 300',
      kiwi: 'KIWI KG',
      linguiça: 'LING CALAB KG',
    },
  ],
  [
    'a size needs no unit',
    'FARDO AGUA 1,5 COM 6; FARDO AGUA 500 COM 12; REFRI COCA 2; REFRI COCA 600; TUBO 20; TUBO 100',
    {
      'fardo de água pequena': 'FARDO AGUA 500 COM 12',
      'coca grande': 'REFRI COCA 2',
      'coca pequena': 'REFRI COCA 600',
      'tubo grande': 'TUBO 100',
    },
  ],
  [
    'what only sounds like a name that stands written is another thing',
    'REFRIG COCA COLA 2L; REFRIG DOLLY COLA 2L; REFRIG COCA COLA LT 350ML',
    { 'coca de dois litros': 'REFRIG COCA COLA 2L', dolly: 'REFRIG DOLLY COLA 2L' },
  ],
  [
    'what is nearly called so gives way to what is called so, and a likely thing to one far likelier',
    'AGUA COCO GRF 1L; AGUA COCO COPO 300ML; CACHACA DOSE; DOCE FIGO 400G; PRES PARMA 100G; PARM KG; GEL BARATA 12G; GEL FORMIGA 10G',
    {
      'garrafa de água de coco': 'AGUA COCO GRF 1L',
      dose: 'CACHACA DOSE',
      parma: 'PRES PARMA 100G',
      'géis de barata': 'GEL BARATA 12G',
    },
  ],
  [
    'a brand is no other one of its kind, whichever the shop has',
    'ACHOCOLATADO PO NESCAU; ACHOCOLATADO PO TODDY; SABAO PO TIXAN',
    { nescau: 'ACHOCOLATADO PO NESCAU', toddy: 'ACHOCOLATADO PO TODDY', omo: '? SABAO PO TIXAN' },
  ],
  [
    'of several that nobody has told apart all are asked about, whatever they are packed in',
    'CX DAGUA 500L; CX DAGUA 1000L; ALFINETE CABECA CX; ALFINETE SEGURANCA PCT; BANANA PRATA KG; CUCA BANANA',
    {
      "caixa d'água": 'CX DAGUA 500L, CX DAGUA 1000L',
      alfinete: 'ALFINETE CABECA CX, ALFINETE SEGURANCA PCT',
      banana: 'BANANA PRATA KG',
    },
  ],
  [
    'what is only said to be made of something is the one whose name says it',
    'Tapioca de Charque; Tapioca de Carne de Sol com Queijo; Espeto de Frango; Medalhão de Mignon; Brahma Lata',
    {
      'de carne de sol': 'Tapioca de Carne de Sol com Queijo',
      'de frango': 'Espeto de Frango',
      'fardinho de brahma': '? Brahma Lata',
    },
  ],
  [
    'whoever names a thing means it, and nothing that is only for it',
    'VASO SANITARIA BCO; PARAF VASO PAR; ANEL VEDACAO VASO',
    { vaso: 'VASO SANITARIA BCO', 'parafuso de vaso': 'PARAF VASO PAR' },
  ],
  [
    'a gallon of water is water, and nobody gets six bottles who has not said so',
    'Botijão de Gás P13; Galão de Água 20L; Água Mineral 1,5L Fardo 6un',
    { água: 'Galão de Água 20L', 'fardo de água': 'Água Mineral 1,5L Fardo 6un' },
  ],
  [
    'small and big ones are told apart by what is in them',
    'CR DENTAL COLGATE 90G; CR DENTAL COLGATE 180G; GELO CUBO 5KG; GELO CUBO 10KG; PIZZA CALABRESA G; PIZZA CALABRESA M; ESM PTO 3,6; ESM PTO 900; PILHA AAA C/2; PILHA AA C/4',
    {
      'esmalte preto pequeno': 'ESM PTO 900',
      'pilha pequena': 'PILHA AA C/4',
      'colgate pequeno': 'CR DENTAL COLGATE 90G',
      'gelo grande': 'GELO CUBO 10KG',
      'pizza calabresa grande': 'PIZZA CALABRESA G',
    },
  ],
  [
    'a number that was said is no other number',
    'GAS BOTIJAO P13; GAS BOTIJAO P5; GAS CILINDRO P45; CARNE MOIDA 1A KG; CARNE MOIDA 2A KG',
    { p13: 'GAS BOTIJAO P13', 'p 45': 'GAS CILINDRO P45', 'moída de segunda': 'CARNE MOIDA 2A KG +' },
  ],
  [
    'bottles and cans are called by how much they hold',
    'CERV BRAHMA GFA 1L; CERV BRAHMA LT 473ML; CERV BRAHMA LT 350ML; CERV SKOL GFA 1L',
    {
      'litrão de brahma': 'CERV BRAHMA GFA 1L',
      litrão: 'CERV BRAHMA GFA 1L, CERV SKOL GFA 1L',
      'latão da brahma': 'CERV BRAHMA LT 473ML',
    },
  ],
  [
    'one medicine is never sold for another unasked, nor by what it is for',
    'IBUPROFENO 400MG C/10; DIPIRONA GTS 20ML; SORO FISIOL 500ML; ESCOVA DENTAL MACIA',
    {
      ibuprofeno: 'IBUPROFENO 400MG C/10',
      advil: '? IBUPROFENO 400MG C/10',
      novalgina: '? DIPIRONA GTS 20ML',
      'dipirona em gotas': 'DIPIRONA GTS 20ML',
      'escova de dente': 'ESCOVA DENTAL MACIA',
    },
  ],
  [
    'a thing is found by what people call it, and nothing else is sold by that name',
    `Água Oxigenada 20 Volumes; Água Oxigenada 30 Volumes; BALAO N7 C/50; COLA BRANCA 90G; LTE INT 1L; SEM COENTRO; MACO COUVE;
    PIZZA CALABRESA G; FRALDINHA KG; CH FENDA 1/4; CHICLE MENTA; VASO SANITARIO; FIO FLEX 2,5MM RL 100M; FILE SALMAO KG;
    FRALDA PAMPERS M; FRALDA GERIATRICA M; CORTE UNHA`,
    {
      'ox de 20': 'Água Oxigenada 20 Volumes',
      bexigas: 'BALAO N7 C/50',
      bechiga: '? BALAO N7 C/50',
      'fralda de adulto': 'FRALDA GERIATRICA M',
      'semente de coentro': 'SEM COENTRO',
      'cortar unha': 'CORTE UNHA',
      salmão: 'FILE SALMAO KG',
      'rolo 2,5mm': '? FIO FLEX 2,5MM RL 100M',
      vazio: 'FRALDINHA KG',
      'chave de fenda': 'CH FENDA 1/4',
      'leite em pó': 'nada (LTE INT 1L)',
      'cola quente': 'nada (COLA BRANCA 90G)',
      'vaso de planta': 'nada (VASO SANITARIO)',
      maçã: 'nada',
    },
  ],
  [
    'where several kinds are meant all of them are asked about, and what only has the word in it is none',
    `DIPIRONA 500MG C/10; DIPIRONA 1G C/10; VIT C C/10; VIT D C/30; Combo Casal; Combo Família; CROISS PRES QJO; PRES COZ FAT;
    Galão de Água 20L Lindoya; Galão de Água 10L; AGUA C/GAS; Café; Café Gelado; Castanha do Pará; Castanha de Caju`,
    {
      dipirona: 'DIPIRONA 500MG C/10, DIPIRONA 1G C/10',
      'vitamina c': 'VIT C C/10',
      combo: 'Combo Casal, Combo Família',
      presunto: 'PRES COZ FAT',
      'galão de água': 'Galão de Água 20L Lindoya, Galão de Água 10L',
      gás: '? AGUA C/GAS',
      café: 'Café',
      castanha: 'Castanha do Pará, Castanha de Caju',
    },
  ],
  [
    'the longest, the smallest and the one between are found by what their names measure',
    'Extensão 3m; Extensão 10m; Extensão 5m; Escada 7 Degraus; Escada 5 Degraus',
    {
      'extensão mais comprida': 'Extensão 10m',
      'extensão comprida': 'Extensão 10m',
      'extensão do meio': 'Extensão 5m',
      'a menor escada': 'Escada 5 Degraus',
    },
  ],
  [
    'sizes and packages choose, and never become others',
    REGISTRO,
    {
      'coca de dois litros': 'REFRIG COCA COLA PET 2L',
      'coca lata': 'REFRIG COCA COLA LT 350ML',
      'coca zero 1,5': 'REFR COCA-COLA ZERO PET 1,5L',
      coca: 'REFRIG COCA COLA PET 2L, REFRIG COCA COLA LT 350ML',
      'coca 600ml': 'nada (REFRIG COCA COLA PET 2L, REFRIG COCA COLA LT 350ML)',
      skol: 'CERV SKOL LT 350ML',
      'caixa de skol': 'CERV SKOL LT 350ML CX 12UN',
      'caixa de heineken': 'nada (CERV HEINEKEN LN 330ML, CERV SKOL LT 350ML)',
      heineken: 'CERV HEINEKEN LN 330ML',
    },
  ],
  [
    'a kind offers all that belongs to it',
    REGISTRO,
    {
      energético: 'RED BULL 250ML',
      cerveja: 'CERV HEINEKEN LN 330ML, CERV SKOL LT 350ML',
      'caneta vermelha': 'nada (CANETA BIC AZUL, CANETA BIC PRETA)',
    },
  ],
  [
    'how it should be is no name',
    REGISTRO,
    {
      'bota 42': 'BOTA BORRACHA +',
      'tomate bem maduro': 'TOMATE KG',
      'café do bom': 'CAFE PILAO TRAD 500G, CAFE 3 CORACOES 250G',
    },
  ],
  [
    'people write as they speak',
    CANTINA,
    {
      xbacon: 'X-Bacon',
      'xis tudo': 'X-Tudo',
      'coxinia de frangu': 'Coxinha de Frango',
      'coxinha simples': 'Coxinha de Frango',
      'coxinha de frango': 'Coxinha de Frango',
      coxinha: 'Coxinha de Frango, Coxinha de Frango com Catupiry',
      'de carne': 'Pastel de Carne',
      'cachorro quente': 'Hot Dog Completo',
      'marmitex grande': 'Marmita G',
      'marmita média': 'nada (Marmita P, Marmita G)',
      'pizza pequena de calabresa': 'Pizza Broto Calabresa',
      'lanche smash duplo': 'Smash Duplo',
      'açaí médio': 'Açaí 500ml',
      'água com gás': 'Água Mineral com Gás',
    },
  ],
  [
    'two names of one thing are two things where the shop has both',
    'CAFE C/ LEITE; PINGADO; PAPEL SULFITE A4 500FLS; FOLHA SULFITE UN',
    {
      pingado: 'PINGADO',
      'café com leite': 'CAFE C/ LEITE',
      'folhas de sulfite': 'FOLHA SULFITE UN',
      'papel sulfite': 'PAPEL SULFITE A4 500FLS',
    },
  ],
  [
    'who a thing is for, and what it weighs',
    `RACAO GOLDEN CAES ADULTO 15KG; SACHE WHISKAS FRANGO; SACHE PEDIGREE CARNE; ANTIPULGAS CAES ATE 10KG;
    ANTIPULGAS CAES 10 A 20KG; CAPA SILICONE`,
    {
      'ração pra cachorro': 'RACAO GOLDEN CAES ADULTO 15KG',
      'ração de gato': '? SACHE WHISKAS FRANGO',
      'sachê de gato': 'SACHE WHISKAS FRANGO',
      'antipulgas pra um cachorro de 14 kg': '? ANTIPULGAS CAES ATE 10KG, ANTIPULGAS CAES 10 A 20KG',
      'capinha pro moto g': 'CAPA SILICONE +',
    },
  ],
  [
    'what the kitchen fills, whole cakes and slices',
    'Marmita Pequena; Marmita Grande; Frango Grelhado; Bolo de Fubá Fatia',
    {
      'marmita grande de frango': 'Marmita Grande +',
      'bolo de fubá': 'Bolo de Fubá Fatia',
      'bolo de fubá inteiro': 'nada (Bolo de Fubá Fatia)',
    },
  ],
  [
    'measures in words, and forms that tell two brothers apart',
    'CAD UNIV 10M; CAD UNIV 1M; Alho 100g; Alho 500g; Doce de Leite Pastoso; Doce de Leite em Barra',
    {
      'caderno de 10 matérias': 'CAD UNIV 10M',
      'alho de cem gramas': 'Alho 100g',
      'doce de leite': 'Doce de Leite Pastoso, Doce de Leite em Barra',
    },
  ],
  [
    'saints, sizes without a unit, and short words that their neighbours tell',
    `IMG S JORGE 20; IMG S EXPEDITO 15; SUCO CAJA 300; SUCO CAJA 500; CAM WIFI INT; CAM DOME EXT; MEIA COMPR G;
    MEIA COMPR M`,
    {
      'são jorge': 'IMG S JORGE 20',
      'santo expedito': 'IMG S EXPEDITO 15',
      'suco de cajá de meio litro': 'SUCO CAJA 500',
      'câmera wifi': 'CAM WIFI INT',
      'meia g': 'MEIA COMPR G',
    },
  ],
  [
    'a brand may be what the shop calls by its kind alone',
    'Refrigerante 2L; Refrigerante Lata; Suco 1L',
    { 'coca 2 litros': '? Refrigerante 2L', guaraná: '? Refrigerante 2L, Refrigerante Lata' },
  ],
  [
    'what is not there is not there',
    CANTINA,
    {
      'suco de uva': 'nada (Suco de Laranja 300ml)',
      guaraná: 'nada',
      'de 2 litros': 'nada',
      // No bleach, and no pizza with bananas.
      'água sanitária': 'nada (Água Mineral sem Gás, Água Mineral com Gás)',
      'pizza baiana': 'nada (Pizza Grande Calabresa, Pizza Broto Calabresa, Pizza Broto Banana)',
    },
  ],
] as const) {
  // Each row is a test of its own, but its terms share it: the first wrong answer ends the row,
  // and the terms after it are not tried in that run.
  test(`finds goods: ${assunto}`, () => {
    // Opened once for the row, as a shop keeps one search for many messages. Answers are
    // remembered by term, so no term may change what a later one finds.
    const procurar = abrir(nomes);
    // Terms take the whole way, rewriting included. “latão da brahma” loses its “latao” and the
    // “da”, and is searched as “brahma lata 473ml”; “litrão” alone leaves nothing over, so it
    // becomes “cerveja 1 litro” and finds both one-litre bottles. For “pilha pequena” the “C/2”
    // and “C/4” are cut from the names before sizes are compared, or the pack of two would win
    // over the AA.
    for (const [termo, esperado] of Object.entries(procuras)) {
      // The score is left out on purpose of the comparison: a chance may move freely as long as it
      // crosses no threshold that changes the kind of answer or the products in it.
      const { como, achados, parecidos, sobrou } = procurar(termo);
      // The order is part of the answer. What decidir returns is sorted by place in the shop, so
      // an expected string lists names as the shop text does, and not the likeliest first.
      const nomesDe = (quais: readonly { nome: string }[]) => quais.map(({ nome }) => nome).join(', ');
      // A bare “nada” claims two things, that nothing was found and that nothing akin was offered
      // either. For the other two kinds of answer the similar products are not looked at.
      const achou =
        como === 'nada'
          ? `nada${parecidos.length > 0 ? ` (${nomesDe(parecidos)})` : ''}`
          : `${como === 'palpite' ? '? ' : ''}${nomesDe(achados)}${sobrou ? ' +' : ''}`;
      // The term goes along as the message, since the two strings alone would not tell which
      // search of the row gave them.
      assert.equal(achou, esperado, termo);
    }
  });
}

// Either a guess or nothing at all will do here; only “certo” is ruled out, because that is what
// gets sold without a question. So “coca lata” may lead to “REFRIGERANTE LATA”: comParecidos puts
// the kind in place of the brand and then lowers even a certain answer to “palpite”.
test('no other brand and no other kind is sold unasked', () => {
  // All the terms below meet this one shop, and it has to stay a shop of near misses: H7 against
  // “h4”, 46 against “álcool 70”, MILI against “neve”. A product that really answers one of the
  // terms would turn a right “certo” into a failure.
  const procurar = abrir(
    `COCADA BRANCA; CANUDO PLASTICO C/100; COLEIRA CACHORRO P; CASTRACAO GATO; TIC TAC MENTA; PEPSI 2L; DORIANA 500G;
    CHEETOS REQ 40G; BONO MORANGO; LAMPADA H7 55W; ALCOOL 46 1L; REFRIGERANTE LATA; PAPEL HIG MILI C/4`,
  );
  for (const termo of [
    'cocada preta',
    'canudo de papel',
    'coleira de gato',
    'castração de cachorro',
    'presilha',
    'coca dois litros',
    'coca lata',
    'qualy',
    'fandangos',
    'trakinas',
    'lâmpada h4',
    'álcool 70',
    'neve',
  ])
    assert.notEqual(procurar(termo).como, 'certo', termo);
});

// The tomato matters only for its unit. The carrot stands behind “de” in the cake's name, and
// soVemNele takes that for another thing as soon as some name in the shop has “kg” as a word by
// itself. A “1kg” would not count, as there is no word boundary between the digit and the letter.
test('“cenoura” is a carrot where things are sold by the kilo, and elsewhere a cake', () => {
  const nomes = 'Bolo de Cenoura; Bolo de Fubá';
  assert.equal(abrir(nomes)('cenoura').como, 'certo');
  assert.equal(abrir(`${nomes}; Tomate kg`)('cenoura').como, 'palpite');
});

test('an alias that the shop has just taught serves the very next message', () => {
  const cerveja = produtoDeProva({ nome: 'Amstel Long Neck' });
  const lista = [cerveja];
  // More than a starting point: this search leaves “nada” remembered for the term, and that answer
  // must not come back once the alias exists.
  assert.equal(abrirProcura(lista)('verdinha').como, 'nada');
  // The product is changed in place, so list and product are still the same objects. Whatever is
  // kept between two openings therefore cannot go by their identity alone. Once taught, an alias
  // is looked up before any name is judged and gives “certo” at once.
  cerveja.apelidos = 'verdinha';
  assert.deepEqual(abrirProcura(lista)('verdinha').achados, [cerveja]);
});

test('a supermarket is searched in a moment, whatever is looked for', () => {
  const mercado = mercadoDeProva(5000);
  // Opened outside the measured part, so the limit is for searching alone and not for reading 5000
  // names.
  const procurar = abrirProcura(mercado);
  // The last two guard against cost that grows with the message: one word of 10,000 letters, and
  // 1000 words in a row. A step that compared each letter of the long word with each other one
  // would take 100 million comparisons.
  for (const termo of [
    'coca zero 2 litros',
    'heinken',
    'cerveja',
    'a'.repeat(10_000),
    'abcdefg '.repeat(1000),
  ]) {
    const tempo = msDeProcessador(() => procurar(termo));
    // Only the first 20 characters are shown, or a failure would print the whole long term.
    assert.ok(tempo < 200, `${tempo.toFixed()} ms for “${termo.slice(0, 20)}”`);
  }
});

// The cheese is in the shop to tempt the search, but entre can return only what it was handed.
// Both breads have to come out of the search for “pão” first, or there would be nothing to tell
// apart.
test('among breads “de queijo” tells which one, though “pão de queijo” is one word', () => {
  const procurar = abrir('Pão na chapa; Pão de queijo; Queijo minas kg');
  const paes = procurar('pão').achados;
  assert.deepEqual(
    procurar.entre('de queijo', paes).achados.map(({ nome }) => nome),
    ['Pão de queijo'],
  );
});

// Neither word stands in a name, so osComuns decides: a product drops out if its name holds all
// the words of another one and more. “CORTE INFANTIL” says all of “CORTE” and something besides,
// which leaves “CORTE”. It answers only where exactly one is left.
test('of a few, the common one is what has no other name', () => {
  // The same objects go to abrirProcura and to entre, which looks up the place of each product it
  // is given and judges only those that have one.
  const cortes = ['CORTE', 'CORTE INFANTIL'].map((nome) => produtoDeProva({ nome }));
  for (const dito of ['adulto', 'normal'])
    assert.deepEqual(abrirProcura(cortes).entre(dito, cortes).achados, [cortes[0]], dito);
});
