import type { FunctionComponent } from 'preact';
import { PainelDeAtendimento } from '../atendimento/painel.tsx';
import { PainelDeContatos } from '../contatos/painel.tsx';
import { PainelDaIA } from '../ia/painel.tsx';
import type { IdDaSubaba } from '../mesa/mesa.ts';
import { PainelDeConversas } from './painelDeConversas.tsx';

interface Subaba {
  id: IdDaSubaba;
  rotulo: string;
  /** Made when its sub-tab first opens, and kept from then on with what was typed in it. `useMesa` gives it the rest. */
  Painel: FunctionComponent<{ aFrente: boolean }>;
}

/** What the top bar offers, in this order. */
export const SUBABAS: readonly Subaba[] = [
  { id: 'conversas', rotulo: 'Conversas', Painel: PainelDeConversas },
  { id: 'contatos', rotulo: 'Contatos', Painel: PainelDeContatos },
  { id: 'atendimento', rotulo: 'Atendimento', Painel: PainelDeAtendimento },
  { id: 'ia', rotulo: '🤖 IA', Painel: PainelDaIA },
];
