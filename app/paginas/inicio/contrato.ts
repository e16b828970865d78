export const PONTE = 'meusProgramas';

export interface ContratoDoInicio {
  pedidos: object;
  avisos: { abrirAba(id: string): void };
  eventos: object;
}

export interface MeusProgramas {
  abrirAba(id: string): void;
}

declare global {
  var meusProgramas: MeusProgramas;
}
