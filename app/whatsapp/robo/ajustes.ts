import type { Configuracao, ProgramConfig } from '../../base/configuracao.ts';
import { type Registro, registroDe, textoDe } from '../../base/valores.ts';
import type { AttendantOption, AttendantRecord } from '../../paginas/whatsapp/contrato/atendimento.ts';
import {
  LINHA_DO_ROBO_PADRAO,
  montarMenu,
  OPCOES_PADRAO,
  TIPOS_DE_OPCAO,
  textoDoMenu,
} from '../atendente/menu.ts';
import { caberNoMenu, LETRAS, lerOpcoes } from '../atendente/opcoes.ts';
import { juntarRespostas, limparRespostas, type RespostasDaLoja } from '../pedido/respostas.ts';

/** What the shopkeeper decides about the attendant. */
interface AjustesDoAtendente {
  ligado: boolean;
  boasVindas: string;
  linhaDoRobo: string;
  opcoesProprias: AttendantOption[];
  respostas: RespostasDaLoja;
}

/** What other subjects have among the attendant's settings. */
export interface AjustesDeFora {
  mostrar(): Partial<AttendantRecord>;
  /** What a page asks to change of them, as it is to be stored. */
  mudancas(pedido: Registro): ProgramConfig;
}

interface Opcoes {
  config: Configuracao;
  outros?: readonly AjustesDeFora[];
  temPdv(): boolean;
  /** Something changed, here or in the tray. */
  aoMudar(ajustes: AjustesDoAtendente): void;
}

/** The attendant's settings, kept on this computer. */
export function abrirAjustes({ config, outros = [], temPdv, aoMudar }: Opcoes) {
  function ler(): AjustesDoAtendente {
    const guardados = comMenuProprio(config);
    const { atendimentoLigado, atendimentoBoasVindas, atendimentoLinhaDoRobo } = guardados;
    return {
      ligado: atendimentoLigado === true,
      boasVindas: textoDe(atendimentoBoasVindas),
      // Empty is a choice of the shop.
      linhaDoRobo: typeof atendimentoLinhaDoRobo === 'string' ? atendimentoLinhaDoRobo : LINHA_DO_ROBO_PADRAO,
      opcoesProprias: lerOpcoes(guardados.atendimentoOpcoes),
      respostas: limparRespostas(guardados.atendimentoRespostas).respostas,
    };
  }

  function mostrar(recusadas: AttendantRecord['recusadas'] = []): AttendantRecord {
    const { opcoesProprias, ...ajustes } = ler();
    const { boasVindas, linhaDoRobo } = ajustes;
    const dosOutros: Partial<AttendantRecord> = Object.assign({}, ...outros.map((um) => um.mostrar()));
    const menu = montarMenu(opcoesProprias, { temPdv: temPdv(), temCardapio: true });
    return {
      ...dosOutros,
      ...ajustes,
      opcoes: opcoesProprias,
      previa: textoDoMenu(menu, { boasVindas, linhaDoRobo, nomeDaLoja: '' }),
      temPdv: temPdv(),
      tipos: TIPOS_DE_OPCAO,
      recusadas,
    };
  }

  return {
    ler,
    mostrar: () => mostrar(),
    /** Changes what is given, each value within its limits. Nothing is refused as a whole. */
    mudar(pedido: unknown): AttendantRecord {
      const { ligado, boasVindas, linhaDoRobo, opcoes, respostas } = registroDe(pedido);
      const { atendimentoRespostas } = comMenuProprio(config);
      const novos: ProgramConfig = Object.assign({}, ...outros.map((um) => um.mudancas(registroDe(pedido))));
      if (typeof ligado === 'boolean') novos.atendimentoLigado = ligado;
      if (typeof boasVindas === 'string')
        novos.atendimentoBoasVindas = boasVindas.trim().slice(0, LETRAS.boasVindas);
      if (typeof linhaDoRobo === 'string')
        novos.atendimentoLinhaDoRobo = linhaDoRobo.trim().slice(0, LETRAS.linhaDoRobo);
      if (Array.isArray(opcoes)) novos.atendimentoOpcoes = caberNoMenu(lerOpcoes(opcoes));
      const textos = juntarRespostas(atendimentoRespostas, respostas);
      if (Object.keys(registroDe(respostas)).length > 0) novos.atendimentoRespostas = textos.respostas;
      if (Object.keys(novos).length > 0) {
        config.gravarConfig(novos);
        aoMudar(ler());
      }
      return mostrar(textos.recusadas);
    },
  };
}

/**
 * Until a shop has a menu of its own it used the built-in one, with some texts of the shop behind it. Those texts become
 * its own menu; a shop that never wrote any goes on with the built-in options, which it can change from now on.
 */
function comMenuProprio(config: Configuracao): ProgramConfig {
  const atual = config.lerConfig();
  if (atual.atendimentoMenuProprio === true) return atual;
  const { atendimentoOpcoes, atendimentoLinhaDoRobo } = atual;
  return config.gravarConfig({
    atendimentoMenuProprio: true,
    atendimentoOpcoes: Array.isArray(atendimentoOpcoes) ? lerOpcoes(atendimentoOpcoes) : OPCOES_PADRAO,
    atendimentoLinhaDoRobo:
      typeof atendimentoLinhaDoRobo === 'string' ? atendimentoLinhaDoRobo : LINHA_DO_ROBO_PADRAO,
  });
}
