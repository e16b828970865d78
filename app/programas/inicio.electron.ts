import type { Casa } from '../base/casa.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { textoDe } from '../base/valores.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import { type ContratoDoInicio, PONTE } from '../paginas/inicio/contrato.ts';

/** The tab "Meus programas". In a test run a page of the web may stand in its place, and gets nothing of it. */
export function criarInicio(casa: Casa, { abas }: { abas: Abas }): void {
  const enderecoInicio = textoDe(casa.config.lerConfig().enderecoInicio);
  const aba = abas.acrescentar('inicio', {
    descansa: true,
    ...(enderecoInicio
      ? {
          endereco: () => enderecoInicio,
          // The maker's start page links wherever its owner publishes.
          solta: true,
          obedecer: (ordem) => (ordem === 'acao-abrir-aba-vitrine' ? () => abas.trocar('vitrine') : null),
        }
      : { ponte: 'inicio' }),
  });
  atenderPonte<ContratoDoInicio>(PONTE, { pagina: aba.pagina }, {}, { abrirAba: abas.trocar });
}
