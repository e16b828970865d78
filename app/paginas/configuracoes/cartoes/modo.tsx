/*
 * Radio choice between one payment token for all programs and a separate one for the counter. A
 * press shows the new choice at once, saves it, lets the parent read the state again and then goes
 * back to showing what the server has. The fieldset is disabled until that is over, so a second
 * change can't overtake the first.
 */
import { useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import type { SettingsSaveOutcome } from '../contrato.ts';
import type { Leitura } from '../leitura.ts';
import { certo, errado, LinhaDoDito, useAcao } from './cartao.tsx';

const MODOS = [
  {
    id: 'modoUm',
    separado: false,
    titulo: 'Um token só, valendo em todos os programas',
    texto:
      'O que você colar aqui vale na Vitrine, no NuvraPDV e no Nuvra OS. É o normal: a conta do Mercado Pago é a mesma.',
    feito: 'Pronto. No próximo Salvar, o token vai para os dois programas.',
  },
  {
    id: 'modoCada',
    separado: true,
    titulo: 'Um token para cada programa',
    texto:
      'A Vitrine com um; o caixa e o Nuvra OS (o balcão) com outro. Serve para quem separa o dinheiro do delivery do dinheiro do balcão.',
    feito: 'Pronto. O token colado aqui passa a valer só na Vitrine — o caixa fica com o que já tinha.',
  },
];

interface Props {
  /** As the server has it; null while nobody knows. */
  separado: boolean | null;
  reler: Leitura['carregar'];
}

/** Where the counter's money goes. Changing it touches no token anywhere. */
export function Modo({ separado, reler }: Props) {
  // Holds the pressed choice only while its save is under way. Otherwise it is null and separado
  // shows through; if that is null too, neither radio is checked, since null equals neither true
  // nor false.
  const [escolhido, escolher] = useState<boolean | null>(null);
  const { ocupada, dito, fazer } = useAcao();

  const trocarModo = (novo: boolean, feito: string) =>
    fazer(async () => {
      escolher(novo);
      // The first argument is where the token goes when one is saved. It is left undefined, so
      // only the mode is sent.
      const resposta = await respostaDe<SettingsSaveOutcome>(
        configDesktop.salvar(undefined, novo),
        'não deu para salvar',
      );
      // Reading comes before the choice is dropped. The other way round, the radio would jump back
      // to the old mode until the read had ended.
      if (resposta.ok) await reler(resposta);
      // A refused change shows at once what still counts.
      escolher(null);
      return resposta.ok ? certo(feito) : errado(resposta.erro);
    });

  return (
    <fieldset class="modos" disabled={ocupada}>
      {MODOS.map((modo) => (
        <label key={modo.id}>
          <input
            type="radio"
            id={modo.id}
            name="modo"
            checked={(escolhido ?? separado) === modo.separado}
            onChange={() => trocarModo(modo.separado, modo.feito)}
          />
          <b>{modo.titulo}</b>
          <small>{modo.texto}</small>
        </label>
      ))}
      <LinhaDoDito dito={dito} />
    </fieldset>
  );
}
