import type { NaPagina } from '../../base/ponte/contrato.ts';

export const PONTE = 'meusProgramas';

export interface ContratoDoInicio {
  perguntas: object;
  ordens: { abrirAba(id: string): void };
  eventos: object;
}

export type MeusProgramas = NaPagina<ContratoDoInicio>;

declare global {
  var meusProgramas: MeusProgramas;
}
