import { useEffect, useRef, useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import type { ConversationSummary, PausaDoRobo, RoboNaConversa } from '../contrato.ts';
import { horaDe } from '../mesa/datas.ts';
import { useMesa } from '../mesa/mesa.ts';
import { useAgora } from './relogio.ts';

const MEIO_MINUTO = 30_000;

interface Presenca {
  rotulo: (ate: string) => string;
  dica: (ate: string) => string;
  /** What a click does; without one there is nothing to be done from here. */
  clique?: 'tirar' | 'devolver' | 'ajustes';
}

/** What the robot does with her next message, as the shopkeeper reads it. */
const PRESENCAS: Record<RoboNaConversa['faz'], Presenca> = {
  responde: {
    rotulo: () => '🤖 Robô atendendo',
    dica: () =>
      'Tirar o robô só desta conversa enquanto você atende. Ele volta sozinho depois de 20 minutos sem mensagem.',
    clique: 'tirar',
  },
  ajuda: {
    rotulo: () => '🤖 Robô só tira dúvidas',
    dica: (ate) =>
      `A loja escreveu aqui. Até ${ate} o robô só responde o que sabe com certeza, como preço e pedido; o resto é com você. Toque para tirá-lo de vez.`,
    clique: 'tirar',
  },
  pausado: {
    rotulo: (ate) => `⏸️ Robô pausado · volta ${ate}`,
    dica: () =>
      'Você está atendendo esta conversa. O robô volta sozinho 20 minutos depois da última mensagem — ou toque para devolver agora.',
    clique: 'devolver',
  },
  'chamou-gente': {
    rotulo: (ate) => `🙋 Só você responde · até ${ate}`,
    dica: () =>
      'Ela pediu para falar com uma pessoa, e o robô se calou: só diz como anda o pedido, se ela perguntar. Toque para devolver a conversa a ele agora.',
    clique: 'devolver',
  },
  'no-limite': {
    rotulo: (ate) => `⏸️ Robô no limite · volta ${ate}`,
    dica: () =>
      'O robô já respondeu muito nesta hora, e mais do que isso faz o WhatsApp bloquear o número da loja. Até lá, só você responde.',
    clique: 'tirar',
  },
  desligado: {
    rotulo: () => '🤖 Robô desligado',
    dica: () =>
      'O atendimento automático está desligado neste computador: quem responde é você. O robô só diz como anda o pedido, a quem perguntar. Toque para ver os ajustes.',
    clique: 'ajustes',
  },
  'noutro-computador': {
    rotulo: () => '🤖 Robô no outro computador',
    dica: () =>
      'Esta conversa está com o robô de outro computador da loja. É lá que se vê se ele responde, e é lá que se tira ele daqui.',
  },
};

/** Who answers in this conversation: the robot, or only the shopkeeper. */
export function BotaoDoRobo({ conversa }: { conversa: ConversationSummary }) {
  const { telefone } = conversa;
  const { ponte, recados, subaba } = useMesa();
  const [robo, mudar] = useState<RoboNaConversa | null>(null);
  const [mudando, ocupar] = useState(false);
  const pedido = useRef(0);

  async function perguntar(pergunta: Promise<PausaDoRobo>): Promise<string> {
    const este = ++pedido.current;
    const resposta = await respostaDe(pergunta, 'não consegui mudar o robô desta conversa');
    // An older answer must not undo what a click has just set.
    if (resposta.ok && este === pedido.current) mudar(roboDe(resposta));
    return resposta.ok ? '' : resposta.erro;
  }

  // Every message may change it, and so does the time.
  const meioMinuto = Math.floor(useAgora(MEIO_MINUTO) / MEIO_MINUTO);
  useEffect(() => {
    if (ponte.pausaDoRobo && !mudando) perguntar(ponte.pausaDoRobo(telefone));
  }, [conversa, meioMinuto]);

  const { pausarORobo } = ponte;
  if (!pausarORobo || !robo) return null;
  const { rotulo, dica, clique } = PRESENCAS[robo.faz];
  const ate = horaDe(robo.ate);

  async function clicar(): Promise<void> {
    if (clique === 'ajustes') return subaba.mudar('atendimento');
    if (!pausarORobo) return;
    ocupar(true);
    const erro = await perguntar(pausarORobo(telefone, clique === 'tirar'));
    ocupar(false);
    if (erro) recados.dizer(erro);
  }

  return (
    <button
      type="button"
      class="botao pequeno robo"
      data-faz={robo.faz}
      disabled={mudando || !clique}
      title={dica(ate)}
      onClick={clicar}
    >
      {rotulo(ate)}
    </button>
  );
}

/** An older phone app knows of nothing but the pause. */
const roboDe = ({ pausadoAte, robo }: PausaDoRobo & { ok: true }): RoboNaConversa =>
  robo ?? { faz: pausadoAte > Date.now() ? 'pausado' : 'responde', ate: pausadoAte };
