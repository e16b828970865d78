/*
 * Tracks how each store can be paid: by a connection to Mercado Pago, and by an InfinitePay tag
 * that is first saved, then proved, then switched on or off. The routes begin each arrangement,
 * and `concluir` completes the part that happens on a provider's page, finding the store again by
 * the word or test link given out earlier. Consent words are held in memory by one call of
 * `criarRecebimentos`; the rest lives on the `Loja` itself.
 */
import { randomBytes } from 'node:crypto';
import type { Donos } from './donos.ts';
import type { Loja, Lojas } from './lojas.ts';
import { INFINITEPAY, MERCADO_PAGO } from './pagadores.ts';
import { Recusa } from './recusa.ts';
import { type Corpo, type Rotas, simOuNaoSeVier, texto, textoSeVier } from './rotas.ts';

/** How a store stands with InfinitePay. A tag receives nothing before it is proved to be the shop's own. */
export interface InfinitePay {
  tag: string;
  /** Path of the page on which the shop pays R$ 1,00 to itself; empty without one. */
  teste: string;
  /**
   * Belongs to the current link only: `concluir` sets it, and a new link starts again at false.
   */
  testePago: boolean;
  /**
   * How the tag was proved; empty until then, and emptied again whenever a tag is saved.
   */
  verificada: '' | 'pagamento' | 'declarada';
  recebe: boolean;
}

/**
 * The state before any tag, also used to wipe the old one when a tag is saved. `mudar` builds a
 * new object instead of writing into the current one, so this shared constant is not altered
 * through it.
 */
export const SEM_INFINITEPAY: InfinitePay = {
  tag: '',
  teste: '',
  testePago: false,
  verificada: '',
  recebe: false,
};

export type Recebimentos = ReturnType<typeof criarRecebimentos>;

/** What the maker's server arranges with the payment providers, and what their pages do when somebody visits them. */
export function criarRecebimentos(lojas: Lojas) {
  /** By the word that Mercado Pago hands back with the shop's consent. */
  const pedidas = new Map<string, Loja>();

  // Six random bytes give 12 hexadecimal digits, so the path for the tag "bar" is "/bar/" and
  // those digits. Once the store holds the new path, the old link no longer matches in `concluir`.
  const novoTeste = (tag: string) => ({
    teste: `/${tag}/${randomBytes(6).toString('hex')}`,
    testePago: false,
  });

  const emJson = ({ infinitePay, mercadopago }: Loja) => {
    const { tag, teste, testePago, verificada, recebe } = infinitePay;
    const comMercadoPago = mercadopago.token !== '' || mercadopago.conectado;
    // The order matters: without a tag nothing else counts, and without proof the switch does not.
    // A proved tag that is switched off is "guardado".
    return {
      situacao: !tag ? 'sem_tag' : !verificada ? 'aguardando_verificacao' : recebe ? 'ativo' : 'guardado',
      tag,
      link_do_teste: teste && `${INFINITEPAY}${teste}`,
      teste_pago: testePago,
      recebe_online: recebe,
      verificada_como: verificada,
      tem_mercadopago: comMercadoPago,
      onde: { vitrine_agora: { mercadopago: comMercadoPago, infinitepay: recebe } },
    };
  };
  // Merges the change into a copy and answers with the whole state, so the routes that change the
  // tag reply in the same form as the one that reads it.
  const mudar = (loja: Loja, mudanca: Partial<InfinitePay>) => {
    loja.infinitePay = { ...loja.infinitePay, ...mudanca };
    return emJson(loja);
  };
  const conferirTag = ({ infinitePay }: Loja) => {
    if (!infinitePay.tag) throw new Recusa(409, 'salve a sua InfiniteTag primeiro');
    return infinitePay;
  };

  return {
    rotas: ({ comConta, comLoja }: Donos): Rotas => ({
      'GET /api/pagamentos/mercadopago/conectar': comConta((conta, { url }) => {
        const loja = daConta(lojas, conta.id, url.searchParams.get('store_id'));
        // Nine bytes make 12 base64url characters, which can stand in a query string without
        // escaping.
        const palavra = randomBytes(9).toString('base64url');
        pedidas.set(palavra, loja);
        return { url: `${MERCADO_PAGO}?response_type=code&state=${palavra}` };
      }),
      'POST /api/pagamentos/mercadopago/desconectar': comConta((conta, { corpo }) => {
        const { mercadopago } = daConta(lojas, conta.id, texto(corpo, 'store_id', 'qual loja?'));
        if (!mercadopago.conectado) throw new Recusa(409, 'esta loja não está conectada ao Mercado Pago');
        mercadopago.conectado = false;
        // Disconnecting ends only the consent. A store that also has a token still counts as
        // having Mercado Pago in `emJson`.
        return { ainda_recebe: mercadopago.token !== '' };
      }),

      'GET /api/stores/:loja/infinitepay': comLoja(emJson),
      'POST /api/stores/:loja/infinitepay/tag': comLoja((loja, { corpo }) => {
        const tag = texto(corpo, 'tag', 'escreva a sua InfiniteTag');
        // Between 2 and 40 characters, the first a lowercase letter or a digit. Nothing is
        // trimmed, so a space at either end is refused.
        if (!/^[a-z0-9][a-z0-9._-]{1,39}$/.test(tag)) throw new Recusa(422, 'InfiniteTag inválida');
        // The spread order matters: the empty state comes first and the new values go over it.
        // Even saving the same tag again therefore drops its proof and stops it receiving.
        return mudar(loja, { ...SEM_INFINITEPAY, tag, ...novoTeste(tag) });
      }),
      'POST /api/stores/:loja/infinitepay/teste': comLoja((loja) =>
        mudar(loja, novoTeste(conferirTag(loja).tag)),
      ),
      'POST /api/stores/:loja/infinitepay/confirmar': comLoja((loja, { corpo }) =>
        mudar(loja, { verificada: provaDe(conferirTag(loja), corpo), recebe: true }),
      ),
      'POST /api/stores/:loja/infinitepay/receber-online': comLoja((loja, { corpo }) => {
        const ligado = simOuNaoSeVier(corpo, 'ligado');
        if (ligado === undefined) throw new Recusa(400, 'ligar ou desligar?');
        if (!conferirTag(loja).verificada) throw new Recusa(409, 'verifique a sua InfiniteTag primeiro');
        return mudar(loja, { recebe: ligado });
      }),
    }),

    /**
     * Somebody does what the provider's page asks for: she lets the maker split off its fee, or pays the R$ 1,00.
     * False for any other address.
     */
    concluir(endereco: string): boolean {
      const url = new URL(endereco);
      // A missing `state` becomes an empty string, which is no key here, as each word has 12
      // characters.
      const autorizada = pedidas.get(url.searchParams.get('state') ?? '');
      if (endereco.startsWith(MERCADO_PAGO) && autorizada) {
        autorizada.mercadopago.conectado = true;
        return true;
      }
      // Stores without a link must be left out, or the bare InfinitePay address would match the
      // first of them.
      const pagadora = lojas.lojas.find(
        ({ infinitePay: { teste } }) => teste !== '' && endereco === `${INFINITEPAY}${teste}`,
      );
      if (pagadora) pagadora.infinitePay.testePago = true;
      return pagadora !== undefined;
    },
  };
}

function daConta(lojas: Lojas, dono: number, id: string | null): Loja {
  const loja = lojas.de(dono).find((uma) => uma.id === id);
  if (!loja) throw new Recusa(404, 'esta loja não é desta conta');
  return loja;
}

/**
 * A declaration needs only the shop's explicit `declaro`. A payment needs both the shop's word
 * that the money arrived and `testePago`, so a 409 here means that the answer was well formed but
 * the test link has not been paid.
 */
function provaDe({ testePago }: InfinitePay, corpo: Corpo): 'pagamento' | 'declarada' {
  const como = textoSeVier(corpo, 'como');
  if (como === 'declarada' && corpo.declaro === true) return como;
  if (como !== 'pagamento' || corpo.caiu_na_minha_conta !== true) {
    throw new Recusa(422, 'diga como a tag foi verificada');
  }
  if (!testePago) throw new Recusa(409, 'o pagamento de R$ 1,00 ainda não apareceu');
  return como;
}
