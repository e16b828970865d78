import { tentar } from './caixa.ts';

/** Hands over what was typed, once the form is sent. */
export const aoEnviar =
  (oQueNaoDeu: string, enviar: (campos: Record<string, string>) => Promise<void>) =>
  (evento: SubmitEvent): void => {
    evento.preventDefault();
    if (!(evento.currentTarget instanceof HTMLFormElement)) return;
    const campos = [...new FormData(evento.currentTarget)].map(([nome, valor]) => [nome, String(valor)]);
    tentar(enviar(Object.fromEntries(campos)), oQueNaoDeu);
  };

/** Amounts are typed with a comma. */
export const emNumero = (texto = ''): number => Number(texto.replace(',', '.')) || 0;
