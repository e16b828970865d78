import { raizDe } from '../plural.ts';

/** Of each line a thing is one: whoever asks for a shallow plate wants no deep one. */
const GRUPOS = `
  raso fundo
  quente frio gelado
  doce salgado
  novo usado seminovo
  curto comprido longo
  fino grosso
  largo estreito
  claro escuro
  direito esquerdo
  dianteiro traseiro
  aberto fechado
  simples completo duplo triplo
  liso estampado listrado xadrez florido
  redondo quadrado retangular oval
  vertical horizontal
  pautado pontilhado quadriculado
  reto curvo
  assado frito cozido cru grelhado defumado
  seco fresco molhado
  solteiro casal queen king
  adulto infantil bebe juvenil
  masculino feminino
  homem mulher
  interno externo
  manual eletrico pneumatico
  macio medio duro
  manha tarde noite
  mensal semanal diaria trimestral semestral anual
  segunda terca quarta quinta sexta sabado domingo
  branco preto azul vermelho verde amarelo rosa roxo cinza marrom dourado prateado bege laranja lilas vinho nude
  madeira metal plastico vidro aluminio inox ferro couro papel pano barro ceramica porcelana silicone isopor palha bambu acrilico borracha
  algodao seda cetim veludo jeans linho malha renda poliester microfibra
  morango limao maracuja chocolate uva laranja abacaxi baunilha coco caju manga goiaba acerola menta banana pessego graviola cupuacu acai caja tamarindo umbu
  frango carne peixe queijo calabresa camarao presunto atum palmito mortadela bacon charque salmao legumes cogumelo
  gato cachorro cao peixe passaro cavalo boi porco galinha coelho
  carro moto caminhao bicicleta
  violao guitarra baixo cavaquinho violino piano teclado bateria flauta
  barba cabelo sobrancelha
  mesa parede chao teto
  ingles espanhol frances italiano alemao japones libras
  portugues matematica historia geografia ciencias quimica fisica
  integral desnatado semidesnatado
  parboilizado agulhinha arborio
  spray creme gel liquido barra
  pinca cera linha navalha laser henna
  alface tomate cebola batata cenoura repolho
  coca pepsi guarana fanta sprite
  terno vestido camisa calca saia blusa
  pia vaso ralo tanque chuveiro banheira
  barata rato formiga cupim mosquito pulga escorpiao
  gasolina alcool diesel
  tinto rose espumante
`;

const daRaiz: ReadonlyMap<string, readonly number[]> = (() => {
  const grupos = new Map<string, number[]>();
  for (const [i, linha] of GRUPOS.trim().split('\n').entries())
    for (const palavra of linha.trim().split(' '))
      grupos.set(raizDe(palavra), [...(grupos.get(raizDe(palavra)) ?? []), i]);
  return grupos;
})();

const NENHUM: readonly number[] = [];
/** A search compares the same few words with every product. */
const vistas = new Map<string, readonly number[]>();
function gruposDe(palavra: string): readonly number[] {
  let grupos = vistas.get(palavra);
  if (!grupos) {
    grupos = daRaiz.get(raizDe(palavra)) ?? NENHUM;
    if (vistas.size > 20_000) vistas.clear();
    vistas.set(palavra, grupos);
  }
  return grupos;
}

/** "Preta" and "branca", "raso" and "fundo": what is one of them is not the other. */
export function seExcluem(uma: string, outra: string): boolean {
  const daqui = gruposDe(uma);
  return (
    daqui.length > 0 &&
    gruposDe(outra).some((grupo) => daqui.includes(grupo)) &&
    raizDe(uma) !== raizDe(outra)
  );
}
