import type { Configuracao } from '../../base/configuracao.ts';
import type { ConnectionEvent } from '../conexao.ts';
import { criarAlarmeDaQueda } from './alarmeDaQueda.ts';
import { type Campainha, oQueToca } from './campainha.ts';
import { oSomEstaLigado, toqueDoWhatsapp } from './som.ts';

interface Opcoes {
  config: Configuracao;
  campainha: Campainha;
  /** One more dot on the tab, unless it is in front. */
  acenderAba(): void;
  alarme?: ReturnType<typeof criarAlarmeDaQueda>;
}

/** What somebody at the counter hears and sees of the shop's WhatsApp while looking elsewhere. */
export function criarAlertas({ config, campainha, acenderAba, alarme = criarAlarmeDaQueda() }: Opcoes) {
  function contarQueCaiu(): void {
    if (!oSomEstaLigado(config.lerConfig())) return;
    campainha.tocar('robo_caiu', { urgente: true });
    acenderAba();
  }

  function tocar(evento: ConnectionEvent): void {
    const toque = oQueToca(evento);
    // Most events are silent, and the settings are a file.
    const agora = toque && config.lerConfig();
    if (!agora || !oSomEstaLigado(agora)) return;
    if (toque === 'comum') campainha.tocar(toqueDoWhatsapp(agora));
    else campainha.tocar(toque, { urgente: true });
  }

  return {
    receber(evento: ConnectionEvent): void {
      tocar(evento);
      if (alarme.estado(evento)) contarQueCaiu();
      const chegou = evento.tipo === 'mensagem' && !evento.mensagem.minha;
      if (chegou || evento.tipo === 'pedido-do-whatsapp-falhou') acenderAba();
    },
    /** To be called once a minute: a computer without a network has no events. */
    conferir(): void {
      if (alarme.relogio()) contarQueCaiu();
    },
  };
}
