/*
 * Works the page as a person would: clicks, fills in fields, presses keys and closes the window.
 * Each function sends one script through `mudarNoCaixa` and tells the result with the name the
 * page gives back, not the one that was said.
 */
import { JS_DE_FECHAR_A_JANELA, jsDeApertar, jsDeClicar, jsDePreencher } from '../caixa/tela.ts';
import { type ComPrograma, mudarNoCaixa } from './programa.ts';
import { contar, naoDeu, type Resposta } from './resultado.ts';
import type { Acao, ActionOutcome } from './tipos.ts';

export async function clicar(
  { texto, confirmado }: Acao<'clicar'>,
  { programa }: ComPrograma,
): Promise<ActionOutcome> {
  // `confirmado` goes along to the page, which replies with `perigo` when the button needs a yes
  // first.
  const clique = await mudarNoCaixa<Resposta<{ clicou: string }>>(programa, jsDeClicar(texto, confirmado));
  if (clique?.ok) return { ok: true, texto: `Cliquei em ${clique.clicou}.` };
  // Danger comes before the page's own reason, so the question can name the button. An empty
  // reason falls back to "Não achei" as well.
  return naoDeu(
    clique?.perigo
      ? `O botão ${texto} apaga ou desfaz. Confirma?`
      : clique?.motivo || `Não achei ${texto} na tela.`,
  );
}

export const preencher = (
  { campo, texto }: Acao<'preencher'>,
  { programa }: ComPrograma,
): Promise<ActionOutcome> =>
  contar<{ campo: string; valor: string }>(
    mudarNoCaixa(programa, jsDePreencher(campo, texto)),
    `Não achei o campo ${campo}.`,
    ({ campo, valor }) => ({ texto: `Escrevi ${valor} em ${campo}.` }),
  );

export async function apertar(
  { tecla, confirmado }: Acao<'apertar'>,
  { programa }: ComPrograma,
): Promise<ActionOutcome> {
  // A key that yields no script is refused here, without sending anything to the page.
  const codigo = jsDeApertar(tecla, confirmado);
  const senao = 'Não consegui apertar essa tecla.';
  return codigo
    ? contar<{ tecla: string }>(mudarNoCaixa(programa, codigo), senao, ({ tecla }) => ({
        texto: `Apertei ${tecla}.`,
      }))
    : naoDeu(senao);
}

export const fecharAJanela = ({ programa }: ComPrograma): Promise<ActionOutcome> =>
  contar<{ titulo: string }>(
    mudarNoCaixa(programa, JS_DE_FECHAR_A_JANELA),
    'Não consegui fechar a janela.',
    ({ titulo }) => ({ texto: `Fechei ${titulo}.` }),
  );
