/*
 * Draws the settings for the AI's name and voice, and the seller switch where the record allows
 * it. The values shown come from registro, and every control sends its change through salvar to
 * aoSalvar. Only the name being typed and the last failure are kept here, so a saved choice shows
 * once the parent passes in a new record. The till's voice appears only when the record has
 * falaDaConversa.
 */
import { useState } from 'preact/hooks';
import { Chave } from '../../pecas/chave.tsx';
import { quemFalaNoCaixa } from '../atendimento/situacaoDaVoz.ts';
import type { AttendantChanges, AttendantRecord } from '../contrato.ts';

/**
 * Limits what can be typed into the field; a longer name already in the record would still be
 * shown whole.
 */
const LETRAS_DO_NOME = 20;
/**
 * The ids are what is saved as falaDaConversa and compared with the record, and "robo" also
 * decides which notes appear. The labels can change freely, the ids cannot.
 */
const QUEM_FALA_NO_CAIXA = [
  { id: 'robo', rotulo: 'A da IA (Eva ou Rafael) — mais natural, leva uns segundos para começar' },
  { id: 'sistema', rotulo: 'A do Windows — sai na hora' },
] as const;
/**
 * The chosen id is saved as vozDaIA but read back from vozDaIAEscolha. "auto" is also assumed when
 * the record has no choice, and it switches the sentence below to "pelo nome".
 */
const VOZES = [
  { id: 'auto', rotulo: 'Automática — pelo nome' },
  { id: 'rafael', rotulo: 'Masculina' },
  { id: 'eve', rotulo: 'Feminina' },
] as const;

interface Props {
  registro: AttendantRecord;
  /** Answers why it was not saved; empty when it was. */
  aoSalvar(mudancas: AttendantChanges): Promise<string>;
}

/** How the AI is called, how it sounds, and for the maker's own number what it sells. */
export function NomeDaIA({ registro, aoSalvar }: Props) {
  const {
    nomeDaIA = '',
    nomeDaIAPadrao = '',
    vozDaIAEscolha = 'auto',
    generoDaIA,
    vendedor,
    falaDaConversa,
  } = registro;
  // Null means that nobody is typing and the record's name is shown. An empty string is something
  // typed, so the field can be cleared without the old name springing back.
  const [escrito, escrever] = useState<string | null>(null);
  const [falha, dizer] = useState('');
  const nome = escrito ?? nomeDaIA;
  // Asked only when the AI's voice is chosen. An empty answer means there is nothing to report,
  // and then the note about the Windows voice filling in is shown instead.
  const semVoz = falaDaConversa === 'robo' ? quemFalaNoCaixa(registro) : '';
  // aoSalvar answers with an empty string on success, so a good save also clears the message of an
  // earlier failure.
  const salvar = async (mudancas: AttendantChanges) => dizer(await aoSalvar(mudancas));

  return (
    <section class="ia-de-frente">
      {vendedor?.podeSer && (
        <>
          <Chave
            rotulo="💼 Este é o WhatsApp da Quorve — a IA vende os nossos programas"
            ligada={vendedor.ligado}
            aoMudar={(modoVendedor) => salvar({ modoVendedor })}
          />
          <p class="nota">
            Ligado, o robô não atende como loja: a IA responde quem quer saber do caixa e da vitrine, com os
            preços de hoje, e chama você quando a pessoa pedir para falar com alguém. Precisa da chave da
            Gemini acima e do atendimento ligado.
          </p>
        </>
      )}
      <div class="nome-da-ia">
        <label class="campo">
          <span>Nome da IA</span>
          <input
            class="entrada"
            maxLength={LETRAS_DO_NOME}
            placeholder={nomeDaIAPadrao}
            value={nome}
            onInput={(evento) => escrever(evento.currentTarget.value)}
            onChange={async ({ currentTarget: { value } }) => {
              // The change event comes when the edit is finished, not at each letter, so a name is
              // saved once.
              await salvar({ nomeDaIA: value });
              // The typed text is let go only after the save has answered; earlier, the field
              // would flash the old name while waiting. After a refusal the field goes back to the
              // recorded name and the reason appears below.
              escrever(null);
            }}
          />
        </label>
        <label class="campo">
          <span>Voz da IA</span>
          <select
            class="escolha"
            value={vozDaIAEscolha}
            onChange={(evento) => salvar({ vozDaIA: evento.currentTarget.value })}
          >
            {VOZES.map(({ id, rotulo }) => (
              <option key={id} value={id}>
                {rotulo}
              </option>
            ))}
          </select>
        </label>
      </div>
      <p class="nota">
        “{nome.trim() || nomeDaIAPadrao}, coloca duas cocas de 2 litros” · 🔊 Fala com voz {generoDaIA}
        {vozDaIAEscolha === 'auto' ? `, pelo nome ${nomeDaIA}.` : ', escolhida por você.'}
      </p>
      {falaDaConversa && (
        <>
          <label class="campo">
            <span>Voz da conversa no caixa</span>
            <select
              class="escolha"
              value={falaDaConversa}
              onChange={(evento) => salvar({ falaDaConversa: evento.currentTarget.value })}
            >
              {QUEM_FALA_NO_CAIXA.map(({ id, rotulo }) => (
                <option key={id} value={id}>
                  {rotulo}
                </option>
              ))}
            </select>
          </label>
          <p class="nota">
            Quando você fala com ela pelo 🎤 (ou F9) no caixa.
            {falaDaConversa === 'robo' &&
              !semVoz &&
              ' Se a voz da IA demorar demais neste computador, a do Windows fala no lugar dela daquela vez.'}
          </p>
          <p class="nota falta">{semVoz}</p>
        </>
      )}
      {falha && <p class="nota ruim">Não salvou: {falha}</p>}
    </section>
  );
}
