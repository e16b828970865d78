/*
 * Searches the merged contacts and draws them with the notices about books that are missing or
 * incomplete. Typing changes `procurado`, whose effect calls `carregar` after a pause; the rows
 * and the new-contact form call the same function after a change, so the current search is kept. A
 * failed question becomes an answer too, through `semAgendas`, and is drawn the same way.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { ehFalha } from '../../../base/ponte/contrato.ts';
import { useAosPoucos } from '../../pecas/aosPoucos.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { useMesa } from '../mesa/mesa.ts';
import { type Agendas, avisosDasAgendas, semAgendas, semContatos } from './avisos.ts';
import { Contato } from './contato.tsx';
import { ContatoNovo } from './novo.tsx';

const MS_DEPOIS_DA_TECLA = 350;

/** Everybody the shop knows, from the till, the web store and its phone. */
export function PainelDeContatos() {
  const { ponte } = useMesa();
  const [agendas, mudar] = useState<Agendas | null>(null);
  const [procurado, procurar] = useState('');
  const [primeiros, mais] = useAosPoucos(agendas?.lista ?? []);
  // Number of the newest request. A ref keeps it between renders without causing one.
  const pedido = useRef(0);

  async function carregar(): Promise<void> {
    if (!ponte.contatos) return;
    // If request 1 for "an" is still open when request 2 for "ana" starts, the counter stands at 2
    // and answer 1 is dropped whenever it comes.
    const este = ++pedido.current;
    const resposta = await respostaDe(ponte.contatos(procurado), 'sem resposta', 'sem resposta');
    // An older, slower answer must not replace the newest one.
    if (este === pedido.current) mudar(ehFalha(resposta) ? semAgendas(resposta.erro) : resposta);
  }
  useEffect(() => {
    // Until a first answer is there the question goes out without the pause. Later, each change of
    // the search cancels the waiting timer and starts 350 ms again, so quick typing asks once.
    const relogio = setTimeout(carregar, agendas ? MS_DEPOIS_DA_TECLA : 0);
    return () => clearTimeout(relogio);
  }, [procurado]);

  return (
    <div class="agenda">
      <input
        class="entrada"
        type="search"
        placeholder="Procurar contato pelo nome ou número"
        aria-label="Procurar contato pelo nome ou número"
        onInput={(evento) => procurar(evento.currentTarget.value.trim())}
      />
      {agendas ? (
        <>
          {avisosDasAgendas(agendas, procurado).map(({ texto, ruim }) => (
            <p key={texto} class={ruim ? 'nota ruim' : 'nota'}>
              {texto}
            </p>
          ))}
          {agendas.lista.length === 0 && <p class="vazio">{semContatos(agendas, procurado)}</p>}
          <ul class="contatos">
            {primeiros.map((contato, i) => (
              <Contato
                // The same number stands once for each book, and may stand twice in one.
                key={contato.id ?? `${contato.origem} ${contato.telefone} ${i}`}
                contato={contato}
                aoMudar={carregar}
              />
            ))}
            {mais}
          </ul>
        </>
      ) : (
        <p class="vazio">Buscando os contatos…</p>
      )}
      <ContatoNovo aoSalvar={carregar} />
    </div>
  );
}
