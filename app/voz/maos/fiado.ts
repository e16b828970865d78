/*
 * Puts products on a customer's account as a sale of its own. `anotar` first lets `oCliente`
 * settle who is meant, and sends the sale only when exactly one registered customer remains.
 * `oCliente` also serves payments on account, so both follow the same rule.
 */
import { registroDe, textoDe } from '../../base/valores.ts';
import { JS_DOS_CLIENTES } from '../caixa/leituras.ts';
import { jsDeAnotarNoFiado } from '../caixa/pagamento.ts';
import { reaisDaVoz } from '../dinheiroFalado.ts';
import { itensEmTexto, ou } from '../falas.ts';
import { clientesPeloNome } from '../loja/achar.ts';
import { emLista } from '../loja/dados.ts';
import { type ComPrograma, lerNoCaixa, mudarNoCaixa } from './programa.ts';
import { contar, naoDeu, SEM_CAIXA } from './resultado.ts';
import type { Acao, ActionOutcome } from './tipos.ts';

/** One sale on the customer's account, whatever stands in the cart. */
export async function anotar(
  dito: string,
  acoes: readonly Acao<'anotar'>[],
  maos: ComPrograma,
): Promise<ActionOutcome> {
  const { cliente, texto } = await oCliente(dito, maos);
  // A text in place of a customer is a question or a refusal, so nothing is written to any
  // account.
  if (texto !== undefined) return naoDeu(texto);
  const itens = acoes.map(({ produto: { id, nome }, quantidade }) => ({ codigo: id, nome, quantidade }));
  return contar<{ total: number }>(
    mudarNoCaixa(maos.programa, jsDeAnotarNoFiado(cliente, itens)),
    'Não consegui lançar na conta.',
    ({ total }) => ({
      texto: `Anotei ${itensEmTexto(itens)} na conta de ${cliente}: ${reaisDaVoz(total)}.`,
      valores: [total],
    }),
  );
}

/**
 * Exactly one of the two fields is set; testing `texto` against undefined tells TypeScript which.
 */
type OCliente = { cliente: string; texto?: undefined } | { cliente?: undefined; texto: string };

/**
 * Limits the names read aloud: with six matches, the first four are offered.
 */
const OFERECIDOS = 4;

/** The one registered customer who can be meant, or what to say: nobody's account is charged on a guess. */
export async function oCliente(dito: string, { programa }: ComPrograma): Promise<OCliente> {
  const lidos = await lerNoCaixa<unknown>(programa, JS_DOS_CLIENTES);
  // No reply means no till. A reply without a customer list goes on and ends as "Não achei".
  if (!lidos) return { texto: SEM_CAIXA };
  const achados = clientesPeloNome(dito, emLista(registroDe(lidos).clientes));
  // The registered spelling replaces what was said, so "rita" is charged and told as "Rita".
  const [cliente, ...outros] = achados.map(({ nome }) => textoDe(nome));
  if (cliente === undefined) return { texto: `Não achei ${dito} no cadastro de clientes.` };
  if (outros.length === 0) return { cliente };
  return { texto: `Tem mais de um: ${ou([cliente, ...outros].slice(0, OFERECIDOS))}. Qual?` };
}
