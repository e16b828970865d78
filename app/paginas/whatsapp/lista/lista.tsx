/*
 * Draws the side list of conversations with its search field, tabs and form for a new number. The
 * conversations from the parent are filtered by text and tab, then ordered, then drawn in
 * portions; each row gets values already turned into text. Opening one goes through the mesa,
 * whose open key comes back as a subscribed value and marks the current row. Search text, tab and
 * the new-number form are local state.
 */
import { useRef, useState } from 'preact/hooks';
import { Habitos, type ListTab } from '../../../whatsapp/habitosDaConversa.ts';
import { useAosPoucos } from '../../pecas/aosPoucos.tsx';
import { memorar } from '../../pecas/memorar.ts';
import { useValor } from '../../pecas/valor.ts';
import type { ConversationSummary } from '../contrato.ts';
import { semMarcas } from '../conversa/formatar.tsx';
import { RETRATOS_NA_LISTA } from '../imagens/retratos.ts';
import { useMesa } from '../mesa/mesa.ts';
import { quemEsperaPrimeiro, rotuloDoNumero } from '../mesa/regras.ts';
import { andarNaLista } from './andar.ts';
import { Linha } from './linha.tsx';
import { ConversaComNumeroNovo } from './numeroNovo.tsx';
import { ABAS_DA_LISTA, quandoFoi, semNinguem } from './textos.ts';

interface Props {
  conversas: readonly ConversationSummary[];
  ligado: boolean;
  aoAbrirStatus: () => void;
}

/** Of thousands of conversations, and somebody is always typing: it draws again only when one of them changed. */
export const Lista = memorar(({ conversas, ligado, aoAbrirStatus }: Props) => {
  const { aberta, retratos, abrirConversa } = useMesa();
  const telefoneAberto = useValor(aberta);
  const [texto, procurar] = useState('');
  const [aba, trocarDeAba] = useState<ListTab>('todas');
  const [comNova, mostrarNova] = useState(false);
  // Null while the list is empty, since the element isn't drawn then; the arrow-key handler gives
  // up on null.
  const linhas = useRef<HTMLUListElement>(null);

  // Filtered before ordered. Enter in the search field opens the first entry of this result, so it
  // must stay in the same order as the rows on the screen.
  const visiveis = quemEsperaPrimeiro(Habitos.filtrarConversas(conversas, { texto, aba }));
  // The first value is the part to draw now, the second what goes after the last row. Enter and
  // the empty-list text look at the whole result, not at this part.
  const [primeiras, mais] = useAosPoucos(visiveis);
  // Counted over all conversations and not the visible ones, so typing in the search field doesn't
  // change the numbers on the tabs. A count of zero or a missing one shows no parentheses.
  const contagem: Partial<Record<ListTab, number>> = Habitos.contagemDasAbas(conversas);
  // Read once, so that all rows of one drawing are dated against the same moment, even around
  // midnight.
  const agora = Date.now();
  // Starts from zero in each drawing and is raised while the rows are mapped, so the allowance
  // goes to the topmost rows without a photo.
  let semFoto = 0;
  return (
    <aside class="lista" onKeyDown={(evento) => andarNaLista(evento, linhas.current)}>
      <div class="procurar">
        <input
          class="entrada"
          type="search"
          placeholder="Procurar conversa"
          aria-label="Procurar conversa"
          value={texto}
          onInput={(evento) => procurar(evento.currentTarget.value)}
          onKeyDown={({ key }) => {
            if (key === 'Escape') procurar('');
            // With no match there is no first entry, and Enter does nothing.
            if (key === 'Enter' && visiveis[0]) abrirConversa(visiveis[0].telefone);
          }}
        />
        <button
          type="button"
          class="botao pequeno"
          title="Puxar conversa com um número que ainda não escreveu para a loja"
          aria-expanded={comNova}
          onClick={() => mostrarNova(!comNova)}
        >
          ➕ Nova
        </button>
        <button
          type="button"
          class="botao pequeno"
          title="Ver os status dos contatos (as últimas 24 horas)"
          onClick={aoAbrirStatus}
        >
          ◯ Status
        </button>
      </div>
      {comNova && <ConversaComNumeroNovo aoAbrir={() => mostrarNova(false)} />}
      <nav class="abas-da-lista">
        {ABAS_DA_LISTA.map(({ id, rotulo }) => (
          <button key={id} type="button" aria-pressed={id === aba} onClick={() => trocarDeAba(id)}>
            {rotulo}
            {contagem[id] ? ` (${contagem[id]})` : ''}
          </button>
        ))}
      </nav>
      {visiveis.length === 0 ? (
        <p class="vazio">{semNinguem({ procurando: texto.trim() !== '', aba, conversas })}</p>
      ) : (
        <ul ref={linhas} class="linhas">
          {primeiras.map((conversa) => {
            const { telefone, nome, ultima } = conversa;
            // Must be read before the counter rises for this row. The first 60 rows without a
            // photo see 0 to 59 and may ask; the 61st sees 60 and may not. Rows that have a photo
            // use up nothing. While WhatsApp isn't connected no row may ask.
            const podePedir = ligado && semFoto < RETRATOS_NA_LISTA;
            if (!retratos.de(telefone).ler()) semFoto++;
            return (
              <Linha
                key={telefone}
                telefone={telefone}
                nome={nome}
                rotulo={nome || rotuloDoNumero(conversa)}
                previa={ultima ? `${ultima.minha ? 'Você: ' : ''}${semMarcas(ultima.texto)}` : '—'}
                quando={ultima ? quandoFoi(ultima.quando, agora) : ''}
                naoLidas={conversa.naoLidas}
                fixada={conversa.fixada}
                favorita={conversa.favorita}
                esperaGente={conversa.esperaGenteDesde > 0}
                aberta={telefone === telefoneAberto}
                pedirFoto={podePedir}
                aoAbrir={abrirConversa}
              />
            );
          })}
          {mais}
        </ul>
      )}
    </aside>
  );
});
