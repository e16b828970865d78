/** The little XML that televisions speak: values are escaped going out, and the text of an element is found coming in. */
const ENTIDADES = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&apos;' };
const SINAIS = new Map(Object.entries(ENTIDADES).map(([sinal, entidade]) => [entidade, sinal]));

export const escaparXml = (texto: string): string =>
  texto.replace(/[&<>"']/g, (sinal) => ENTIDADES[sinal as keyof typeof ENTIDADES]);

const desfazerXml = (texto: string): string =>
  texto.replace(/&(?:amp|lt|gt|quot|apos);/g, (entidade) => SINAIS.get(entidade) ?? entidade);

/** The text of the first element of that name, whatever its namespace prefix; empty without one. */
export function textoDoXml(xml: string, etiqueta: string): string {
  const abre = new RegExp(`<(?:\\w+:)?${etiqueta}(?:\\s(?:[^<>]*[^<>/])?)?>`, 'i').exec(xml);
  if (!abre) return '';
  const resto = xml.slice(abre.index + abre[0].length);
  const fecha = resto.search(new RegExp(`</(?:\\w+:)?${etiqueta}>`, 'i'));
  return fecha < 0 ? '' : desfazerXml(resto.slice(0, fecha).trim());
}
