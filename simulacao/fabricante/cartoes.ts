/*
 * Answers the start page with a batch of tips for the programs the visitor has and, on request,
 * with posters of what is new. The order of the tips follows from a seed and not from anything
 * remembered here: the client sends back the seed and position it received, and the next batch
 * carries on from there.
 */
import { createHash, randomInt } from 'node:crypto';

/**
 * The texts are shown to the shop; programa is only the key by which tips are filtered.
 */
interface Dica {
  programa: string;
  ico: string;
  titulo: string;
  texto: string;
  como: string;
}

/**
 * Leaves como empty for a tip that has no steps to follow.
 */
const dica = (programa: string, ico: string, titulo: string, texto: string, como = ''): Dica => ({
  programa,
  ico,
  titulo,
  texto,
  como,
});

const DICAS: readonly Dica[] = [
  dica(
    'pdv',
    '⌨️',
    'Venda sem largar o teclado',
    'F1 abre as vendas, F2 mostra o caixa e F3 o cardápio de hoje.',
    'Na aba NuvraPDV, aperte a tecla.',
  ),
  dica(
    'pdv',
    '🧾',
    'A nota sai sem internet',
    'O caixa emite em contingência e entrega a nota quando a conexão voltar.',
  ),
  dica(
    'pdv',
    '🍽️',
    'A conta vai para o celular',
    'O cliente pede a conta no WhatsApp e recebe o total na hora, sem chamar o garçom.',
    'No caixa, aba Comandas, toque em “Mandar no WhatsApp”.',
  ),
  dica(
    'vitrine',
    '🔒',
    'Loja só para quem tem o link',
    'Uma loja particular não aparece na lista e abre só para quem você convidou.',
    'Vitrine → Configurações → Minha loja.',
  ),
  dica(
    'vitrine',
    '📣',
    'O encarte passa na TV',
    'As ofertas do dia passam na TV da loja enquanto o painel continua aberto.',
  ),
  dica(
    'os',
    '🛠️',
    'O cliente acompanha o conserto',
    'Cada mudança da ordem de serviço pode virar um aviso no WhatsApp dele.',
  ),
  dica(
    'razidi',
    '🫧',
    'A bolha conta os pedidos',
    'Com a janela fechada, a bolha no canto da tela mostra quantos pedidos esperam.',
    'Ligue no ícone do programa, ao lado do relógio.',
  ),
  dica('razidi', '🖨️', 'O cupom sai sozinho', 'Aceitou o pedido, a impressora do balcão já começa.'),
];

/**
 * An empty link goes with an empty botao: such a poster only informs.
 */
const CARTAZES = [
  {
    titulo: 'Cardápio do dia num toque',
    texto: 'O que a cozinha fez hoje vai do caixa para a loja online e para o WhatsApp dos clientes.',
    cor: '#7c2d12',
    link: 'https://vendral.example/novidades/cardapio',
    botao: 'Como funciona',
  },
  {
    titulo: 'Um login para tudo',
    texto: 'Caixa, loja online e assistência abrem com a mesma conta.',
    cor: '#1e3a8a',
    link: '',
    botao: '',
  },
];

/** The start page's tips, the next ones in an order of its own for each visitor, and what is new. */
export function escolherCartoes({ searchParams }: URL): Response {
  // Without this parameter the list is empty, no tip matches, and the answer has none.
  const programas = searchParams.get('programas')?.split(',') ?? [];
  // A first visit brings no seed and draws one; it goes back in the answer so that the order can
  // be repeated.
  const semente = Number(searchParams.get('semente') ?? randomInt(1_000_000));
  const de = Number(searchParams.get('de'));
  // Hashing seed and title together gives each tip a fixed weight per seed, so sorting by it
  // shuffles the same way on every request.
  const peso = ({ titulo }: Dica) => createHash('sha256').update(`${semente} ${titulo}`).digest('hex');
  const ordem = DICAS.filter(({ programa }) => programas.includes(programa)).sort((a, b) =>
    peso(a) < peso(b) ? -1 : 1,
  );
  // Never more than there are, so no tip comes twice in one batch. With no tips it is 0 and the
  // remainder below is not computed.
  const quantas = Math.min(Number(searchParams.get('qtd')), ordem.length);
  // Wraps around at the end: with 5 tips, de 4 and qtd 3, the places are 4, 0 and 1, and the
  // client is told to go on from 7, which is place 2.
  const cartoes = Array.from({ length: quantas }, (_, i) => ordem[(de + i) % ordem.length]);
  return Response.json({
    semente,
    de: de + quantas,
    cartoes,
    cartazes: searchParams.get('cartazes') === '1' ? CARTAZES : [],
  });
}
