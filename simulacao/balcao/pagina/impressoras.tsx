/*
 * Draws each printer with its default mark, its condition and the number of jobs that wait for it,
 * and sends changes back. Printers are told apart by name throughout.
 */
import type { Impressora } from '../../impressora/impressoras.ts';
import type { Estado } from '../contrato.ts';
import { pedir } from './ligacao.ts';

/**
 * The first of each pair is also the CSS class of its label.
 */
const SITUACOES: [Impressora['situacao'], string][] = [
  ['pronta', 'Pronta'],
  ['desligada', 'Desligada'],
  ['semPapel', 'Sem papel'],
  ['parada', 'Parada'],
  ['travada', 'Travada'],
];

export function Impressoras({ impressoras, fila }: Pick<Estado, 'impressoras' | 'fila'>) {
  // Sends the whole list with one printer changed. A new default first clears the mark on all,
  // then the named one gets it back: if A was the default and B is chosen, A ends with false and B
  // with true. A change of condition leaves the marks alone.
  const mudar = (nome: string, mudanca: Partial<Impressora>) =>
    pedir({
      tipo: 'impressoras',
      impressoras: impressoras.map((uma) => ({
        ...uma,
        ...(mudanca.padrao && { padrao: false }),
        ...(uma.nome === nome && mudanca),
      })),
    });

  // Jobs name their printer, so the queue is counted by that name.
  const esperando = (nome: string) => fila.filter(({ impressora }) => impressora === nome).length;

  return (
    <section class="impressoras">
      <h2>Impressoras</h2>
      {impressoras.map(({ nome, padrao, situacao }) => (
        <fieldset key={nome}>
          <legend>
            {nome} {esperando(nome) > 0 && <small>{esperando(nome)} na fila</small>}
          </legend>
          <label class="padrao">
            <input
              type="radio"
              name="padrao"
              checked={padrao}
              onChange={() => mudar(nome, { padrao: true })}
            />
            padrão
          </label>
          <div class="situacoes">
            {SITUACOES.map(([chave, rotulo]) => (
              <label key={chave} class={chave}>
                <input
                  type="radio"
                  name={`situacao de ${nome}`}
                  checked={situacao === chave}
                  onChange={() => mudar(nome, { situacao: chave })}
                />
                {rotulo}
              </label>
            ))}
          </div>
        </fieldset>
      ))}
    </section>
  );
}
