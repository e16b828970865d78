/*
 * Tells whether two words name rival choices of one kind, so that a product with one can be ruled
 * out for a search with the other. Loading the module turns the lines of the table into an index
 * from word root to group and position. Each comparison then looks both words up through a bounded
 * cache and checks the groups they share. Words outside the table exclude nothing.
 */
import { raizDe } from '../plural.ts';

/** Of each line a thing is one: whoever asks for a shallow plate wants no deep one. A stroke joins words for the same. */
const GRUPOS = `
  raso fundo
  quente frio/gelado
  doce salgado
  novo usado/seminovo
  curto comprido/longo
  fino grosso
  largo estreito
  claro escuro
  direito esquerdo
  dianteiro traseiro
  aberto fechado
  simples completo duplo triplo
  liso estampado
  liso listrado xadrez florido
  redondo quadrado retangular oval
  vertical horizontal
  pautado pontilhado quadriculado
  reto curvo
  assado frito cozido cru grelhado defumado
  seco fresco molhado
  solteiro casal queen king
  adulto infantil/bebe juvenil
  masculino/homem feminino/mulher
  interno externo
  manual eletrico pneumatico
  macio medio duro
  manha tarde noite
  mensal semanal diaria trimestral semestral anual
  segunda terca quarta quinta sexta sabado domingo
  branco preto azul vermelho verde amarelo rosa roxo cinza marrom dourado prateado bege/nude laranja lilas vinho
  tinto branco rose
  madeira/bambu metal/ferro/aluminio/inox plastico/acrilico/isopor vidro couro papel pano barro/ceramica/porcelana silicone/borracha palha
  ferro aluminio inox
  barro porcelana
  plastico acrilico isopor
  seda cetim veludo jeans malha/algodao/poliester linho renda microfibra
  morango limao maracuja chocolate uva laranja abacaxi baunilha coco caju manga goiaba acerola menta banana pessego graviola cupuacu acai caja tamarindo umbu
  frango carne/charque peixe/salmao/atum queijo calabresa camarao presunto palmito mortadela bacon legumes cogumelo
  salmao atum
  gato cachorro/cao peixe passaro cavalo boi porco galinha coelho
  carro moto caminhao bicicleta
  violao guitarra baixo cavaquinho violino piano teclado bateria flauta
  barba cabelo sobrancelha
  mesa parede chao teto
  portugues ingles espanhol frances italiano alemao japones libras
  portugues matematica historia geografia ciencias quimica fisica
  integral desnatado semidesnatado
  parboilizado agulhinha arborio
  spray creme gel liquido barra po
  pinca cera navalha laser henna
  alface tomate cebola batata cenoura repolho
  coca pepsi guarana fanta sprite
  terno vestido camisa/blusa calca saia
  pia vaso ralo tanque chuveiro banheira
  barata rato formiga cupim mosquito pulga escorpiao
  gasolina alcool diesel
`;

/** In which groups a word stands, and which one of each it is. */
type Lugares = ReadonlyMap<number, number>;

/**
 * One shared empty map for the words in no group; it must stay empty.
 */
const NENHUM: Lugares = new Map();
const daRaiz = new Map<string, Map<number, number>>();
// The line's index is the group, the place within it the choice: "quente" gets 1 → 0, while "frio"
// and "gelado" both get 1 → 1. A root found on several lines gathers an entry from each.
for (const [grupo, linha] of GRUPOS.trim().split('\n').entries())
  for (const [qual, iguais] of linha.trim().split(' ').entries())
    for (const raiz of iguais.split('/').map(raizDe))
      daRaiz.set(raiz, (daRaiz.get(raiz) ?? new Map()).set(grupo, qual));

/** A search compares the same few words with every product. */
const vistas = new Map<string, Lugares>();
function lugaresDe(palavra: string): Lugares {
  // An empty map is still truthy, so words without a group are cached too.
  let lugares = vistas.get(palavra);
  if (!lugares) {
    lugares = daRaiz.get(raizDe(palavra)) ?? NENHUM;
    // Clearing loses only work, since entries can be rebuilt from the index. It comes before the
    // insertion, so the new word stays.
    if (vistas.size > 20_000) vistas.clear();
    vistas.set(palavra, lugares);
  }
  return lugares;
}

/** "Preta" and "branca", "raso" and "fundo": what is one of them is not the other. */
export function seExcluem(uma: string, outra: string): boolean {
  const dali = lugaresDe(outra);
  // A group that only one word has falls back to the same choice and so never excludes. "Ferro"
  // and "aluminio" agree among the broad materials but differ among the metals, which is enough;
  // "metal" and "ferro" share only the broad group and do not exclude each other.
  if (dali.size > 0)
    for (const [grupo, qual] of lugaresDe(uma)) if ((dali.get(grupo) ?? qual) !== qual) return true;
  return false;
}
