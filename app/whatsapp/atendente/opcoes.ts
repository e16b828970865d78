import { registroDe, textoDe } from '../../base/valores.ts';
import type { AttendantOption } from '../../paginas/whatsapp/contrato/atendimento.ts';
import { TIPOS_DE_OPCAO } from './menu.ts';

/** How much of the shop's own words a menu takes. */
export const LETRAS = { boasVindas: 600, linhaDoRobo: 300, titulo: 80, texto: 600, palavra: 40 };
export const OPCOES_NO_MENU = 12;
const PALAVRAS_POR_OPCAO = 10;

/** The shop's own options out of a file or a page, which can name no action that there is not. */
export function lerOpcoes(cruas: unknown): AttendantOption[] {
  return (Array.isArray(cruas) ? cruas : [])
    .map(registroDe)
    .map(({ tipo, titulo, texto, palavras }) => ({
      tipo: TIPOS_DE_OPCAO.find((um) => um === tipo) ?? 'texto',
      titulo: textoDe(titulo).trim(),
      texto: textoDe(texto).trim(),
      palavras: (Array.isArray(palavras) ? palavras : [])
        .map((palavra) => textoDe(palavra).trim())
        .filter(Boolean),
    }))
    .filter(estaInteira);
}

/** As much of them as is stored. */
export const caberNoMenu = (opcoes: readonly AttendantOption[]): AttendantOption[] =>
  opcoes.slice(0, OPCOES_NO_MENU).map(({ tipo, titulo, texto, palavras }) => ({
    tipo,
    titulo: titulo.slice(0, LETRAS.titulo),
    texto: texto.slice(0, LETRAS.texto),
    palavras: palavras.slice(0, PALAVRAS_POR_OPCAO).map((palavra) => palavra.slice(0, LETRAS.palavra)),
  }));

/** All but the texts have their answer from elsewhere. */
export const estaInteira = ({ tipo, titulo, texto }: AttendantOption): boolean =>
  titulo.trim() !== '' && (tipo !== 'texto' || texto.trim() !== '');
