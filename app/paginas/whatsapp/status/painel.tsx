/*
 * Shows the contacts' statuses as a searchable list in groups, with a viewer over it while one is
 * open. The list comes through the bridge of the shared mesa, and search and grouping are worked
 * out from it at each render. The open place is kept here: the viewer only reports where to go
 * next, and a null place closes it and loads the list anew.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { Camada } from '../../pecas/camada.tsx';
import { Figura } from '../../pecas/figura.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import type { StatusPerson, StatusPost } from '../contrato.ts';
import { horaDe } from '../mesa/datas.ts';
import { useMesa } from '../mesa/mesa.ts';
import { abrirEm, emGrupos, type NoStatus, nomeDe, procurarPessoas } from './regras.ts';
import { VisorDeStatus } from './visor.tsx';

const ATUALIZE = 'Atualize o programa para ver os status.';
const NENHUM =
  'Nenhum status nas últimas 24 horas. Os status aparecem aqui conforme os contatos postam, com o WhatsApp conectado.';

/** The contacts' statuses of the last 24 hours. */
export function PainelDeStatus({ aoFechar }: { aoFechar: () => void }) {
  const { ponte, abrirConversa } = useMesa();
  // Null until the first list arrives, which keeps the count from saying 0 people too early.
  const [pessoas, mudar] = useState<readonly StatusPerson[] | null>(null);
  // Without statusDosContatos in the bridge nothing is loaded, and this notice stays in place of
  // the list.
  const [recado, dizer] = useState(ponte.statusDosContatos ? '' : ATUALIZE);
  const [texto, procurar] = useState('');
  const [aberto, abrir] = useState<NoStatus | null>(null);
  /** Seen just now; the program's own mark comes with the next list. */
  const vistos = useRef(new Set<string>());
  // Counts a status as seen before the list says so; without it, going on from the next person
  // could lead back to one just watched.
  const jaVisto = ({ id, visto }: StatusPost) => visto || vistos.current.has(id);
  // Numbers the loads. An answer whose number is no longer the newest is dropped, so a slow old
  // list cannot replace a later one.
  const pedido = useRef(0);

  async function carregar() {
    if (!ponte.statusDosContatos) return;
    const este = ++pedido.current;
    const resposta = await respostaDe(ponte.statusDosContatos(), 'não consegui ler os status');
    if (este !== pedido.current) return;
    // The people loaded earlier stay in the state, but the message hides them until a load
    // succeeds.
    if (!resposta.ok) return dizer(resposta.erro);
    dizer(resposta.pessoas.length ? '' : NENHUM);
    mudar(resposta.pessoas);
  }
  useEffect(() => {
    carregar();
  }, [texto]);

  const achadas = procurarPessoas(pessoas ?? [], texto);
  return (
    <Camada class="tela status" aria-label="Status" aoFechar={aoFechar}>
      <header>
        <Figura nome="Voltar para as conversas" onClick={aoFechar}>
          ←
        </Figura>
        <h2>
          Status <small>as últimas 24 horas</small>
        </h2>
        <input
          class="entrada"
          type="search"
          placeholder="Procurar pelo nome"
          aria-label="Procurar pelo nome"
          value={texto}
          onInput={(evento) => procurar(evento.currentTarget.value)}
        />
      </header>
      {recado ? (
        <p class="vazio">{recado}</p>
      ) : (
        pessoas && <p class="quantas">{achadas.length} pessoa(s) com status</p>
      )}
      {!recado &&
        emGrupos(achadas).map(({ titulo, pessoas: doGrupo }) => (
          <section key={titulo}>
            <h3>{titulo}</h3>
            <ul>
              {doGrupo.map((pessoa) => (
                <li key={pessoa.telefone}>
                  <button type="button" class="pessoa" onClick={() => abrir(abrirEm(pessoa, jaVisto))}>
                    <span class={pessoa.naoVistos > 0 ? 'anel' : 'anel visto'}>{pessoa.status.length}</span>
                    <strong>{nomeDe(pessoa)}</strong>
                    <small>{horaDe(pessoa.ultimo)}</small>
                  </button>
                </li>
              ))}
            </ul>
          </section>
        ))}
      {aberto && (
        <VisorDeStatus
          aberto={aberto}
          pessoas={pessoas ?? []}
          jaVisto={jaVisto}
          aoVer={({ id }) => vistos.current.add(id)}
          aoAndar={(lugar) => {
            abrir(lugar);
            // The rings follow naoVistos of the loaded list, not vistos, so they change only with
            // a new load.
            if (!lugar) carregar();
          }}
          aoResponder={({ telefone }) => {
            aoFechar();
            abrirConversa(telefone);
          }}
        />
      )}
    </Camada>
  );
}
