/*
 * Draws a contact's profile over the page, starting from the small photo already shared through
 * the mesa while a larger one is asked for. The larger photo is kept here and also handed to the
 * parent, which may be showing the small one enlarged. Initials lie under the photo, so something
 * is there with no photo at all; the note explaining its absence appears only then.
 */
import { useEffect, useState } from 'preact/hooks';
import { Camada } from '../../pecas/camada.tsx';
import { Figura } from '../../pecas/figura.tsx';
import { respostaDe } from '../../pecas/respostas.ts';
import { useValor } from '../../pecas/valor.ts';
import type { ConversationSummary } from '../contrato.ts';
import { useMesa } from '../mesa/mesa.ts';
import { rotuloDoNumero } from '../mesa/regras.ts';
import { iniciaisDe } from './retratos.ts';

const SEM_FOTO = 'Este cliente não tem foto, ou esconde a foto de quem não é contato dele.';
const SEM_BUSCA = 'Não deu para buscar a foto agora';

interface Props {
  conversa: ConversationSummary;
  aoAmpliar: (src: string) => void;
  /** A larger photo than the one that may already be enlarged. */
  aoChegarGrande: (src: string) => void;
  aoFechar: () => void;
}

/** Who one is talking to, with the photo as large as WhatsApp gives it. */
export function Visor({ conversa, aoAmpliar, aoChegarGrande, aoFechar }: Props) {
  const { telefone, nome } = conversa;
  const { ponte, retratos } = useMesa();
  const pequena = useValor(retratos.de(telefone));
  const [grande, mudar] = useState('');
  const [nota, notar] = useState('');
  const numero = rotuloDoNumero(conversa);

  useEffect(() => {
    const { fotoGrandeDoContato } = ponte;
    if (!fotoGrandeDoContato) return notar(SEM_FOTO);
    // Lowered by the cleanup when the phone changes or the layer closes, so that a late answer
    // can't put one person's photo on another's profile.
    let aVista = true;
    respostaDe(fotoGrandeDoContato(telefone), '', '').then((resposta) => {
      if (!aVista) return;
      // An error text such as "sem rede" gives "Não deu para buscar a foto agora: sem rede."; an
      // empty one leaves out the colon and keeps the full stop.
      if (!resposta.ok) notar(`${SEM_BUSCA}${resposta.erro && `: ${resposta.erro}`}.`);
      else if (!resposta.url) notar(SEM_FOTO);
      else {
        mudar(resposta.url);
        aoChegarGrande(resposta.url);
      }
    });
    return () => {
      aVista = false;
    };
  }, [telefone]);

  // The large photo wins as soon as it is there. If it fails to load it is dropped and the small
  // one shows again; if that fails too, its shared value is emptied and the initials remain.
  const foto = grande || pequena;
  return (
    <Camada
      class="visor"
      aria-label="Perfil"
      aoFechar={aoFechar}
      onClick={({ target, currentTarget }) => target === currentTarget && aoFechar()}
    >
      <div class="cartao">
        <Figura class="icone fechar" nome="Fechar (Esc)" onClick={aoFechar}>
          ✕
        </Figura>
        <div class="retrato grande">
          {iniciaisDe(conversa)}
          {foto && (
            <button type="button" title="Ampliar" onClick={() => aoAmpliar(foto)}>
              <img
                src={foto}
                alt="Foto do cliente"
                onError={() => (grande ? mudar('') : retratos.venceu(telefone))}
              />
            </button>
          )}
        </div>
        <h2>{nome || numero}</h2>
        {nome && <p>{numero}</p>}
        {!foto && nota && <p class="nota">{nota}</p>}
      </div>
    </Camada>
  );
}
