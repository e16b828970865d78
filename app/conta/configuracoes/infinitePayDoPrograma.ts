import type { Resposta } from '../../base/resposta.ts';
import { type Registro, registroDe, textoDe } from '../../base/valores.ts';
import type { InfinitePayState } from '../../paginas/configuracoes/contrato.ts';
import { type ContaComLoja, pedirPelaLoja } from './pelaLoja.ts';

interface Acao {
  metodo: 'GET' | 'POST';
  /** What follows the store's own address. */
  pedaco: string;
  /** All that the page may send along. */
  campos: readonly string[];
}

/** All that the page may have done. The rules of money are the server's. */
const ACOES: Readonly<Record<string, Acao>> = {
  estado: { metodo: 'GET', pedaco: '', campos: [] },
  tag: { metodo: 'POST', pedaco: '/tag', campos: ['tag'] },
  teste: { metodo: 'POST', pedaco: '/teste', campos: [] },
  confirmar: { metodo: 'POST', pedaco: '/confirmar', campos: ['como', 'caiu_na_minha_conta', 'declaro'] },
  'receber-online': { metodo: 'POST', pedaco: '/receber-online', campos: ['ligado'] },
};

const DOMINIOS_DA_INFINITEPAY = ['infinitepay.io', 'infinitepay.com.br'];

function pedidoDaInfinitePay({ metodo, pedaco, campos }: Acao, corpo: unknown, loja: string) {
  const dado = registroDe(corpo);
  const enviados = campos.filter((campo) => Object.hasOwn(dado, campo)).map((campo) => [campo, dado[campo]]);
  return {
    caminho: `/api/stores/${encodeURIComponent(loja)}/infinitepay${pedaco}`,
    method: metodo,
    ...(metodo === 'POST' && { corpo: Object.fromEntries(enviados) }),
  };
}

/** The address comes from a page, and the browser opens whatever it is given. */
function linkDaInfinitePayPodeAbrir(endereco: string): boolean {
  const url = URL.parse(endereco);
  return (
    url?.protocol === 'https:' &&
    DOMINIOS_DA_INFINITEPAY.some((dominio) => `.${url.hostname}`.endsWith(`.${dominio}`))
  );
}

interface Opcoes {
  conta: ContaComLoja;
  abrirNoNavegador(endereco: string): void;
}

/** The second way of being paid online, on InfinitePay's own page. */
export function criarInfinitePay({ conta, abrirNoNavegador }: Opcoes) {
  return {
    async infinitePay(nome: string, corpo?: object): Promise<Resposta<{ dados: InfinitePayState }>> {
      const acao = Object.hasOwn(ACOES, nome) && ACOES[nome];
      if (!acao) return { ok: false, erro: 'ação desconhecida' };
      const resposta = await pedirPelaLoja(conta, (loja) => pedidoDaInfinitePay(acao, corpo, loja), {
        procurarOutra: true,
      });
      return resposta.ok ? { ok: true, dados: estadoDe(resposta.dados) } : resposta;
    },

    abrirLinkDaInfinitePay(endereco: string): Resposta {
      if (!linkDaInfinitePayPodeAbrir(endereco)) {
        return { ok: false, erro: 'este link não é da InfinitePay' };
      }
      abrirNoNavegador(endereco);
      return { ok: true };
    },
  };
}

const SITUACOES = ['aguardando_verificacao', 'ativo', 'guardado'] as const;

function estadoDe(dados: Registro): InfinitePayState {
  // What the store offers right now is newer than what its record says.
  const agora = registroDe(registroDe(dados.onde).vitrine_agora);
  return {
    situacao: SITUACOES.find((uma) => uma === dados.situacao) ?? 'sem_tag',
    tag: textoDe(dados.tag),
    link_do_teste: textoDe(dados.link_do_teste),
    teste_pago: dados.teste_pago === true,
    recebe_online: dados.recebe_online === true,
    verificada_como: textoDe(dados.verificada_como),
    tem_mercadopago: (agora.mercadopago ?? dados.tem_mercadopago) === true,
    erro_do_link: textoDe(dados.erro_do_link),
  };
}
