/*
 * Card for receiving through InfinitePay, drawn from the last state the server answered. Reads and
 * presses both go through pedir, which numbers the requests so that only the answer to the newest
 * one counts. A successful press brings the new state with it, and situacao, together with
 * trocando, then decides between the tag field, the verification steps and the switch for online
 * orders. The children send nothing for the tag or its verification by themselves but call back
 * into this card.
 */
import { useEffect, useRef, useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import { Selo } from '../../pecas/selo.tsx';
import type { InfinitePayState } from '../contrato.ts';
import { SITUACAO_DA_INFINITEPAY, textoDoInterruptor } from '../infinitePay.ts';
import { Cartao, certo, type Dito, errado, LinhaDoDito } from './cartao.tsx';
import { CampoDaTag } from './tag.tsx';
import { Verificacao } from './verificacao.tsx';

/** The second way of being paid online. What may happen next is the server's to say: the card shows its last word. */
export function CartaoDaInfinitePay({ vez }: { vez: number }) {
  const [estado, guardar] = useState<InfinitePayState | null>(null);
  // True while a tag that exists is being replaced: the tag field then takes the place of the
  // verification or the switch, and can be cancelled. A tag still waiting for verification
  // receives nothing yet, so replacing it brings no warning that receiving stops.
  const [trocando, trocar] = useState(false);
  const [ocupado, ocupar] = useState(false);
  const [dito, dizer] = useState<Dito | null>(null);
  // Kept apart from dito, since a failed read is no outcome of a press. While it is set it is
  // shown in place of dito, and the next successful answer, to a read or a press, empties it.
  const [naoLi, reclamarDaLeitura] = useState('');
  const ultimo = useRef(0);

  /** Null when something newer was asked meanwhile. */
  async function pedir(acao: string, corpo: object | undefined, senao: string) {
    // The number is taken before the wait and compared after it. If request 4 is still under way
    // when 5 is sent, the answer to 4 is dropped, whether it arrives before or after that of 5.
    const meu = ++ultimo.current;
    const resposta = await respostaDe(configDesktop.infinitePay(acao, corpo), senao);
    return meu === ultimo.current ? resposta : null;
  }

  // Reads on mount and whenever the parent changes vez. The end of a press starts no read of its
  // own, which is why ocupado is not among the dependencies.
  useEffect(() => {
    // The answer to a press is newer than what would be read now.
    if (ocupado) return;
    pedir('estado', undefined, 'Não consegui ler a InfinitePay desta loja.').then((resposta) => {
      // A failed read leaves the last known state on the screen and only adds the complaint.
      if (resposta?.ok) guardar(resposta.dados);
      if (resposta) reclamarDaLeitura(resposta.ok ? '' : resposta.erro);
    });
  }, [vez]);

  /** Answers whether it was done. */
  async function fazer(acao: string, corpo?: object, frase = ''): Promise<boolean> {
    ocupar(true);
    const resposta = await pedir(acao, corpo, 'Não deu certo agora. Tente de novo.');
    ocupar(false);
    // An overtaken answer changes neither the state nor the line, and counts as not done.
    if (!resposta) return false;
    if (!resposta.ok) {
      dizer(errado(resposta.erro));
      return false;
    }
    const { dados } = resposta;
    guardar(dados);
    reclamarDaLeitura('');
    // An action can succeed and still come back without a working test link, and that error goes
    // before the good news. With neither an error nor a frase the line is emptied.
    dizer(dados.erro_do_link ? errado(dados.erro_do_link) : frase ? certo(frase) : null);
    return true;
  }

  async function salvarTag(tag: string): Promise<void> {
    // After a failure the field stays open with what was typed, so the tag can be corrected and
    // sent again.
    if (await fazer('tag', { tag })) trocar(false);
  }

  const semTag = estado?.situacao === 'sem_tag';
  // This estado may be null by its type, so the one narrowed by the condition is passed after the
  // spread and takes its place.
  const comum = { estado, ocupado, fazer, dizer };
  return (
    <Cartao id="infinitePay" titulo="💳 Recebimento (InfinitePay)">
      <p>
        O cliente paga na página da InfinitePay (PIX ou cartão) e o dinheiro cai{' '}
        <b>direto na conta da sua InfiniteTag</b>. Antes, ative o <b>checkout externo</b> no aplicativo da
        InfinitePay.
      </p>
      {estado && (
        <p class="selos">
          <Selo {...SITUACAO_DA_INFINITEPAY[estado.situacao]} />
          {estado.tag && <Selo tom="neutro" texto={`tag $${estado.tag}`} />}
        </p>
      )}
      {estado && (semTag || trocando) && (
        <CampoDaTag
          ocupado={ocupado}
          aoSalvar={salvarTag}
          aoErrar={(erro) => dizer(errado(erro))}
          aoCancelar={trocando ? () => trocar(false) : undefined}
          desliga={trocando && estado.situacao !== 'aguardando_verificacao'}
        />
      )}
      {estado?.situacao === 'aguardando_verificacao' && !trocando && (
        <Verificacao
          {...comum}
          estado={estado}
          aoTrocar={() => {
            trocar(true);
            // Nothing has failed here: the error style only makes the instruction stand out above
            // the newly opened field.
            dizer(
              errado(
                'Se o real não caiu na sua conta, a tag está errada. Digite de novo, conferindo no aplicativo.',
              ),
            );
          }}
        />
      )}
      {estado && (estado.situacao === 'ativo' || estado.situacao === 'guardado') && !trocando && (
        <>
          <label class="marca">
            <input
              type="checkbox"
              checked={estado.recebe_online}
              disabled={ocupado}
              onChange={(evento) => fazer('receber-online', { ligado: evento.currentTarget.checked })}
            />
            <b>Receber os pedidos online pela InfinitePay</b>
          </label>
          <p class="nota">{textoDoInterruptor(estado)}</p>
          {estado.verificada_como === 'declarada' && (
            <p class="nota">Tag declarada por você, sem o teste de R$ 1,00.</p>
          )}
          <div class="botoes">
            <button type="button" class="botao" onClick={() => trocar(true)}>
              Trocar a tag
            </button>
          </div>
        </>
      )}
      <LinhaDoDito dito={naoLi ? errado(naoLi) : dito} />
    </Cartao>
  );
}
