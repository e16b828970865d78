/** The program's and its maker's names, contacts and addresses, for screens, paper and windows alike. */
export const NOME_DO_PROGRAMA = 'NuvraRazidi';
export const NOME_DO_FABRICANTE = 'Vendral Marvusto';

/** Windows ties notifications and the taskbar button to this id, so it never changes between versions. */
export const ID_DO_PROGRAMA = 'com.vendralmarvusto.razidi';

export const SITE_DO_SUPORTE = 'vendral.example';
export const WHATSAPP_DO_SUPORTE = '(11) 90000-0000';

/** Origins of the maker's servers, without a path and without a slash at the end. */
export interface Enderecos {
  /** The web panel of the Vitrine tab. */
  painel: string;
  /** The same panel on another host, for the day the main one has trouble. */
  painelReserva: string;
  /** The maker's site: start page, terms, help. */
  site: string;
  /** The public pages of the shops. */
  loja: string;
  /** The API server that judges sign-ins. */
  api: string;
  /** The public storage of what the maker publishes: programs, packages, versions. */
  armazem: string;
  /** The payment worker, which also tells and gives out the packages of the point of sale. */
  cobrador: string;
}

/** Both ways to the payment worker, in the order in which they are tried. */
export const enderecosDoCobrador = ({ api, cobrador }: Pick<Enderecos, 'api' | 'cobrador'>): string[] => [
  `${api}/cobrador`,
  cobrador,
];
