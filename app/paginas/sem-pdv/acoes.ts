/** A button. The program cancels the navigation to an order and carries it out. */
export interface Acao {
  texto: string;
  /** An order for the program, or an address for the browser. */
  vai: string;
  /** For what cannot be undone: the first touch only asks, with this. */
  confirma?: string;
  /** Stands there while the program does it. */
  fazendo?: string;
}

export const tentar = (texto: string): Acao => ({ texto, vai: 'acao-tentar-de-novo' });
export const instalar = (texto: string): Acao => ({ texto, vai: 'acao-instalar-pdv' });
export const criar = (texto: string): Acao => ({ texto, vai: 'acao-criar-conta-pdv' });
export const ligar = (texto: string): Acao => ({ texto, vai: 'acao-ligar-conta-pdv' });
export const verAConta = (texto: string): Acao => ({ texto, vai: 'acao-abrir-conta' });
export const soltar = (texto: string, confirma: string): Acao => ({
  texto,
  vai: 'acao-desvincular-caixa',
  confirma,
  fazendo: 'Soltando…',
});
export const amarrar = (texto: string): Acao => ({ texto, vai: 'acao-amarrar-caixa', fazendo: 'Ligando…' });
export const entrarDireto = (texto: string): Acao => ({ texto, vai: 'acao-entrar-direto-no-caixa' });
