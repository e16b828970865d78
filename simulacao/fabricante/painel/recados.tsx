/*
 * Keeps a list of notices that code outside the components can add to. `recado` goes through the
 * module's `mostrar`, which does nothing until `Recados` has mounted and replaced it, so earlier
 * notices are dropped.
 */
import { useEffect, useState } from 'preact/hooks';
import { janela, type TipoDeRecado } from './programa.ts';

const DURACAO_MS = 5000;

interface Recado {
  id: number;
  texto: string;
  tipo: TipoDeRecado;
}

let mostrar = (_texto: string, _tipo: TipoDeRecado) => {};

/** A short notice at the foot of the page; the desktop program writes here too. */
export function recado(texto: string, tipo: TipoDeRecado = 'success'): void {
  mostrar(texto, tipo);
}
janela.__recadoDoRazidi = recado;

export function Recados() {
  const [recados, setRecados] = useState<Recado[]>([]);
  useEffect(() => {
    let ultimo = 0;
    mostrar = (texto, tipo) => {
      const id = ++ultimo;
      setRecados((atuais) => [...atuais, { id, texto, tipo }]);
      // Filters the current list by id, so notices added meanwhile stay.
      setTimeout(() => setRecados((atuais) => atuais.filter((um) => um.id !== id)), DURACAO_MS);
    };
  }, []);
  return (
    <div class="recados" role="status">
      {recados.map(({ id, texto, tipo }) => (
        <p key={id} class={tipo}>
          {texto}
        </p>
      ))}
    </div>
  );
}
