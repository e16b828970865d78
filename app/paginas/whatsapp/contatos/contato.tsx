/*
 * Draws one contact of the merged list, with the actions its origin allows. Editing and deleting
 * go through the bridge taken from `useMesa`, and a success is reported to the parent through
 * `aoMudar`, because the row keeps no copy of the contact. The conversation button works for
 * contacts of every origin and looks the phone up among the conversations already known.
 */
import { emReais } from '../../../base/reais.ts';
import { comDdi } from '../../../whatsapp/conversas.ts';
import { Figura } from '../../pecas/figura.tsx';
import { memorar } from '../../pecas/memorar.ts';
import { respostaDe } from '../../pecas/respostas.ts';
import { useValor } from '../../pecas/valor.ts';
import type { MergedContact } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';
import { conversaDoTelefone } from '../mesa/regras.ts';

const SO_NO_CELULAR =
  'Este contato está salvo no celular da loja. Para mudar o nome ou apagar, use o WhatsApp do celular.';
const SO_NO_CAIXA =
  'Este contato é do caixa. O nome dele amarra as vendas e o fiado, então quem edita e apaga é a tela de Clientes do NuvraPDV.';
const NUNCA_ESCREVEU =
  'Essa pessoa ainda não escreveu para a loja. Mensagem não pedida é o que faz o WhatsApp bloquear o número da loja: mande uma só, com nome e motivo.';

/**
 * The `id` decides who may change the contact here: with one, the edit and delete buttons appear.
 * Without one, the row only says where to do it, the phone for origin `whatsapp` and NuvraPDV for
 * any other.
 */
export function Contato({ contato, aoMudar }: { contato: MergedContact; aoMudar: () => void }) {
  const { id, nome, telefone, origem, marca, divida } = contato;
  return (
    <li class="contato">
      <strong>
        {nome} <small>{marca}</small>
      </strong>
      <span>{telefone}</span>
      {divida > 0 && <span class="divida">deve {emReais(divida)}</span>}
      <div class="botoes">
        {id ? (
          <Mudar id={id} contato={contato} aoMudar={aoMudar} />
        ) : origem === 'whatsapp' ? (
          <small title={SO_NO_CELULAR}>do celular da loja</small>
        ) : (
          <small title={SO_NO_CAIXA}>editar no NuvraPDV</small>
        )}
        <Conversar telefone={telefone} />
      </div>
    </li>
  );
}

function Conversar({ telefone }: { telefone: string }) {
  const { situacao, abrirConversa } = useMesa();
  // Picks only the key of the matching conversation. Until there is a snapshot, the search runs
  // over an empty list and finds nothing, so the button offers to start a conversation.
  const achada = useValor(
    situacao.valor,
    (agora) => conversaDoTelefone(agora?.conversas ?? [], telefone)?.telefone,
  );
  // Opens the key of the conversation found, which need not be written like the contact's phone.
  // Failing that, it takes the result of `comDdi`, and the phone as it stands if that gives null.
  return (
    <button
      type="button"
      class="botao pequeno"
      title={achada ? undefined : NUNCA_ESCREVEU}
      onClick={() => abrirConversa(achada ?? comDdi(telefone) ?? telefone)}
    >
      {achada ? 'Abrir conversa' : 'Puxar conversa'}
    </button>
  );
}

interface PropsDoMudar {
  id: string;
  contato: MergedContact;
  aoMudar: () => void;
}

/** Only the web store's customers: the till and the phone keep their own. */
const Mudar = memorar(({ id, contato, aoMudar }: PropsDoMudar) => {
  const { ponte, recados } = useMesa();
  const { editarContato, excluirContato } = ponte;

  async function editar() {
    const nome = await recados.pedirTexto('Nome do contato:', contato.nome);
    // Only null stops the edit. An empty text goes on to `editarContato`, whose answer decides.
    if (nome === null || !editarContato) return;
    const telefone = await recados.pedirTexto('Telefone (com DDD):', contato.telefone);
    if (telefone === null) return;
    const resposta = await respostaDe(editarContato(id, nome, telefone), 'não consegui salvar agora');
    // The row shows what its props say, so a new name or phone appears only once the parent has
    // loaded the list again. On a refusal the list stays as it is and the error is told.
    if (resposta.ok) aoMudar();
    else recados.dizer(resposta.erro);
  }

  async function excluir() {
    const sim = await recados.perguntar(`Apagar ${contato.nome} da agenda da Vitrine?`, 'Apagar');
    if (!sim || !excluirContato) return;
    const resposta = await respostaDe(excluirContato(id), 'não consegui apagar agora');
    if (resposta.ok) aoMudar();
    else recados.dizer(resposta.erro);
  }

  return (
    <>
      <Figura nome="Editar este contato" onClick={editar}>
        ✏️
      </Figura>
      <Figura nome="Excluir este contato" onClick={excluir}>
        🗑️
      </Figura>
    </>
  );
});
