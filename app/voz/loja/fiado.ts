/*
 * Answers who owes the shop on credit, and how much one named person owes. For a person, both the
 * open tabs and the customers are searched by name: a single customer gets a full answer, several
 * are listed, and with no customer the tabs alone may answer. Debts are compared with a small
 * threshold instead of zero. The till's reply must report success before any of it is read.
 */
import { valorDe } from '../../base/reais.ts';
import { numeroDe, type Registro, textoDe } from '../../base/valores.ts';
import type { Linha } from '../caixa/modal.ts';
import { emReais } from '../dinheiroFalado.ts';
import { clientesPeloNome } from './achar.ts';
import { comandasEmTexto, linhaDaComanda, nomeDaComanda } from './comandas.ts';
import { emLista, responder, type ShopAnswer } from './dados.ts';

const SEM_LER = 'Não consegui ler os clientes do caixa agora.';
const DOS_CLIENTES = 'Da aba Clientes do caixa.';
/**
 * Limits the rows in the window, not the sums: with 34 debtors the total covers them all, 30 are
 * shown and the footer says "Mais 4".
 */
const MOSTRADOS = 30;
/** Less than half a cent is what adding up leaves behind. */
const NADA = 0.004;

const dividaDe = ({ divida }: Registro): number => valorDe(divida);
const linhaDoCliente = (cliente: Registro): Linha => ({
  esquerda: textoDe(cliente.nome),
  direita: emReais(dividaDe(cliente)),
});
const clientesEmTexto = (clientes: readonly Registro[], quantos: number): string =>
  clientes
    .slice(0, quantos)
    .map((cliente) => `${textoDe(cliente.nome)}, ${emReais(dividaDe(cliente))}`)
    .join('; ');

export function respostaDosDevedores({ success, clientes }: Registro): ShopAnswer {
  if (success !== true) return responder(SEM_LER);
  // Largest debt first, since the three names spoken and the rows shown are both cut from the
  // front.
  const devedores = emLista(clientes)
    .filter((cliente) => dividaDe(cliente) > NADA)
    .sort((a, b) => dividaDe(b) - dividaDe(a));
  if (devedores.length === 0) return responder('Ninguém está devendo no fiado.');
  const total = emReais(devedores.reduce((soma, cliente) => soma + dividaDe(cliente), 0));
  const quantos = `${devedores.length} ${devedores.length === 1 ? 'cliente' : 'clientes'}`;
  const outros = devedores.length - MOSTRADOS;
  return responder(
    `Você tem ${total} a receber no fiado, de ${quantos}. Quem mais deve: ${clientesEmTexto(devedores, 3)}.`,
    {
      titulo: '📒 Fiado a receber',
      linhas: devedores.slice(0, MOSTRADOS).map(linhaDoCliente),
      total: { rotulo: 'Total', valor: total },
      rodape: outros > 0 ? `Mais ${outros} na aba Clientes.` : DOS_CLIENTES,
    },
  );
}

export function respostaDoFiado(nome: string, { success, clientes, comandasAbertas }: Registro): ShopAnswer {
  if (success !== true) return responder(SEM_LER);
  // An empty list of tabs and a list that did not come look the same after emLista, so the
  // difference is kept here. The answers mention tabs as searched only when there was a list.
  const leuAsComandas = Array.isArray(comandasAbertas);
  const comandas = clientesPeloNome(nome, emLista(comandasAbertas));
  // Begins with a space, or is empty, so that it can be put straight after a finished sentence.
  const naComanda = comandas.length > 0 ? ` Na comanda: ${comandasEmTexto(comandas, 3)}.` : '';

  const achados = clientesPeloNome(nome, emLista(clientes));
  const [cliente, outro] = achados;
  // Exactly one match. With two or more the next branch lists them, for it cannot tell whose debt
  // was meant.
  if (cliente && !outro) return respostaDoCliente(cliente, { comandas, naComanda, leuAsComandas });
  if (cliente) {
    return responder(`Tem ${achados.length} clientes com esse nome: ${clientesEmTexto(achados, 4)}.`, {
      titulo: `📒 Fiado — "${nome}"`,
      linhas: achados.slice(0, MOSTRADOS).map(linhaDoCliente),
      rodape: DOS_CLIENTES,
    });
  }
  if (naComanda) {
    const escrito = nome.replace(/\b[a-z]/g, (letra) => letra.toUpperCase());
    return responder(`${escrito} não tem fiado.${naComanda}`, {
      titulo: `🍺 "${nome}"`,
      linhas: comandas.map(linhaDaComanda),
      rodape: 'Comandas abertas no caixa.',
    });
  }
  return responder(
    leuAsComandas
      ? `Não encontrei ninguém chamado ${nome} — nem no fiado, nem nas comandas abertas.`
      : `Não achei nenhum cliente chamado ${nome}.`,
  );
}

interface NasComandas {
  comandas: readonly Registro[];
  naComanda: string;
  leuAsComandas: boolean;
}

function respostaDoCliente(
  cliente: Registro,
  { comandas, naComanda, leuAsComandas }: NasComandas,
): ShopAnswer {
  const [nome, titular] = [textoDe(cliente.nome), textoDe(cliente.titular)];
  // Somebody who buys on another person's account is answered with the holder's name, before any
  // debt or limit is worked out.
  if (titular) return responder(`${nome} compra na conta de ${titular}. Pergunte quanto ${titular} deve.`);

  const divida = dividaDe(cliente);
  const limite = valorDe(cliente.limite);
  // Zero days is a real value, due today, so a missing one has to be told by NaN; its row is then
  // left out.
  const dias = numeroDe(cliente.dias_para_vencer);
  const dependentes = valorDe(cliente.dependentes);
  // When the tabs were read, "no fiado" narrows the denial to credit, because the sentence after
  // it may name an open tab.
  const deve =
    divida > NADA
      ? `${nome} deve ${emReais(divida)}.${limite > 0 ? ` O limite é ${emReais(limite)}.` : ''}`
      : `${nome} não está devendo nada${leuAsComandas ? ' no fiado' : ''}.`;
  // A limit of zero or less counts as none and adds no rows. What may still be taken stops at
  // zero: a debt of 120 against a limit of 100 shows 0, not -20.
  return responder(`${deve}${naComanda}`, {
    titulo: `📒 ${nome}`,
    linhas: [
      { esquerda: 'Deve', direita: emReais(divida) },
      ...(limite > 0
        ? [
            { esquerda: 'Limite', direita: emReais(limite) },
            { esquerda: 'Ainda pode pegar', direita: emReais(Math.max(0, limite - divida)) },
          ]
        : []),
      ...(Number.isNaN(dias) ? [] : [{ esquerda: 'Vencimento', direita: vencimento(dias) }]),
      ...(dependentes > 0 ? [{ esquerda: 'Dependentes', direita: String(dependentes) }] : []),
      ...comandas.map((comanda) => ({
        ...linhaDaComanda(comanda),
        esquerda: `Comanda ${nomeDaComanda(comanda)}`,
      })),
    ],
    rodape: 'Da ficha do cliente no caixa.',
  });
}

function vencimento(dias: number): string {
  if (dias === 0) return 'vence hoje';
  // Negative days are past due: -3 gives "venceu há 3 dia(s)", while 5 gives "em 5 dia(s)".
  return dias < 0 ? `venceu há ${-dias} dia(s)` : `em ${dias} dia(s)`;
}
