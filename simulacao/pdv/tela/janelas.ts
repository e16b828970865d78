import { desenhar, tela } from './caixa.ts';

/** Windows of this page carry one of these classes, and `active` while they are open. */
export const SELETOR_DAS_JANELAS =
  '.payment-modal, .modal-cliente, .modal-cliente-pagamento, .pix-modal, .cupom-modal';

export function abrirJanela(id: string): void {
  tela.janelas = [...tela.janelas.filter((uma) => uma !== id), id];
  desenhar();
}

export function fecharJanela(id: string): void {
  tela.janelas = tela.janelas.filter((uma) => uma !== id);
  desenhar();
}

/** In the order in which they were opened. */
export const pilhaAberta = (): Element[] => tela.janelas.flatMap((id) => document.getElementById(id) ?? []);

/** After somebody closed a window by its class alone. */
export function recomporAPilhaDasJanelas(): void {
  const abertas = pilhaAberta().filter((janela) => janela.classList.contains('active'));
  tela.janelas = abertas.map(({ id }) => id);
  desenhar();
}

/** Asks before something is lost. */
export function perguntar(texto: string, sim: string, fazer: () => unknown): void {
  tela.pergunta = { texto, sim, fazer };
  abrirJanela('modalConfirmacao');
}

export const fecharModalPeso = (): void => fecharJanela('modalPeso');
export const fecharModalConfirmacao = (): void => fecharJanela('modalConfirmacao');
export const fecharCupom = (): void => fecharJanela('cupomModal');
export const fecharModalCliente = (): void => fecharJanela('modalCliente');
export const fecharModalPagamentoCliente = (): void => fecharJanela('modalClientePagamento');
export const fecharNomeDaComanda = (): void => fecharJanela('modalNomeComanda');
export const fecharEnviarConta = (): void => fecharJanela('modalEnviarConta');
export const fecharDividir = (): void => fecharJanela('modalDividir');
export const fecharApagarVendaDeMesa = (): void => fecharJanela('modalApagarVendaDeMesa');
