/** What the service-order program's tab says while the program is on its way. It travels as the page's query. */
export type EsperaDoNuvraOs =
  { passo: 'baixando' | 'instalando' | 'subindo' } | { estado: 'falhou'; erro: string };
