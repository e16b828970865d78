import { simplificar } from '../../lingua/frases.ts';
import { parecido } from '../sons.ts';
import type { RememberedUtterance } from './tipos.ts';

const FALAS_DE_CONTEXTO = 12;
const MINUTOS_DE_CONTEXTO = 15;
const SEGUNDOS_PARA_RESPONDER_SEM_NOME = 25;

/** People call it by its maker's name too, as they heard it. */
const OUTROS_NOMES = ['gemini', 'jemini', 'gemine', 'germini'];
const LETRAS_DE_UM_NOME = 3;

/** What was said lately. It lives as long as the program and is written nowhere. */
export function criarMemoria() {
  let falas: RememberedUtterance[] = [];
  const validas = (agora: number): RememberedUtterance[] =>
    falas.filter(({ quando }) => agora - quando <= MINUTOS_DE_CONTEXTO * 60_000).slice(-FALAS_DE_CONTEXTO);

  return {
    /** Oldest first. */
    validas,
    lembrar(agora: number, ouvi: string, fala: string): void {
      const novas: RememberedUtterance[] = [
        { quem: 'eu', texto: ouvi.trim(), quando: agora },
        { quem: 'ela', texto: fala.trim(), quando: agora },
      ];
      falas = [...validas(agora), ...novas.filter(({ texto }) => texto !== '')];
    },
  };
}

/** Whether the AI is meant, at a counter where people talk all day: it is called by name, or its question is answered. */
export function foiChamada(
  ouvi: string,
  {
    nomeDaIA,
    historico,
    agora,
  }: { nomeDaIA: string; historico: readonly RememberedUtterance[]; agora: number },
): boolean {
  const [primeiroNome = ''] = simplificar(nomeDaIA).split(' ');
  const nomes = [primeiroNome, ...OUTROS_NOMES].filter((nome) => nome.length >= LETRAS_DE_UM_NOME);
  const chamou = simplificar(ouvi)
    .split(' ')
    .some((palavra) => nomes.some((nome) => palavra === nome || parecido(nome, palavra)));
  const ultima = historico.at(-1);
  return (
    chamou ||
    (ouvi !== '' &&
      ultima?.quem === 'ela' &&
      ultima.texto.endsWith('?') &&
      agora - ultima.quando <= SEGUNDOS_PARA_RESPONDER_SEM_NOME * 1000)
  );
}
