import type { Leitura } from '../leitura/atos.ts';
import { entendeuAlgo, pareceUmPedido } from '../produtos/pedidoPorNome.ts';
import { calar, recente } from './limites.ts';
import { opcaoPelaPalavra, TEXTO_PADRAO_HUMANO } from './menu.ts';
import { lerPeloNome } from './porNome.ts';
import type { MenuOption, ReplyPlan, Vez } from './tipos.ts';

/** When a message is for people, whatever else it holds. */

type Porque = 'chamou' | 'reclamou' | 'pedido';

const MINUTOS_DO_PEDIDO = 60;

export function precisaDeGente(vez: Vez, dito: Leitura): Porque | null {
  const { estado, opcoes, agora } = vez;
  // Read without streets and numbers of people: nobody calls for help from the Avenida João Pessoa.
  const pelaPalavra = opcaoPelaPalavra(dito.resto, opcoes);
  if (dito.tem('pessoa')) return 'chamou';
  // "Oi Lu, me vê 2 bolos" orders, also where "Lu" is who answers.
  const pede =
    pelaPalavra?.tipo === 'humano' &&
    pareceUmPedido(dito.resto) &&
    entendeuAlgo(lerPeloNome(vez, dito.resto), { paraAbrir: true });
  if (pelaPalavra?.tipo === 'humano' && !pede) return 'chamou';
  // "Faltou a coca" in the middle of an order asks for it.
  if (estado.pedido && estado.pedido.carrinho.length > 0) return null;
  if (dito.tem('reclama')) return 'reclamou';
  if (opcaoPelaPalavra(dito.normal, opcoes)) return null;
  const jaPediu = recente(estado.ultimoPedido?.em ?? 0, MINUTOS_DO_PEDIDO, agora);
  if (dito.ato('pergunta')?.sobre === 'pedido') return 'pedido';
  // An order that is in the shop can only be taken back there.
  return jaPediu && !estado.pedido && dito.tem('limpa') ? 'pedido' : null;
}

export function chamarGente(vez: Vez, porque: Porque): ReplyPlan {
  calar(vez);
  const opcao: MenuOption = vez.opcoes.find(({ tipo }) => tipo === 'humano') ?? {
    id: 0,
    titulo: '',
    tipo: 'humano',
    palavras: [],
    texto: TEXTO_PADRAO_HUMANO,
  };
  if (porque !== 'reclamou') return { acao: 'opcao', opcao };
  const texto =
    'Sinto muito por isso 😕 Já deixei a sua mensagem na tela da loja — alguém te responde em instantes.';
  return { acao: 'opcao', opcao: { ...opcao, texto } };
}
