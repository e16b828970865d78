/** Whether every shop sees the service-order program, or only the maker's test accounts. */
const PARA_TODOS = false;

/** On the phone there is nothing that could run it. */
export const nuvraOsLiberado = (ehContaDeTeste: boolean, plataforma: string = process.platform): boolean =>
  plataforma !== 'android' && (PARA_TODOS || ehContaDeTeste);
