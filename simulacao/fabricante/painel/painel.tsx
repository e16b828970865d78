/*
 * Runs the working screen of one store: tabs, orders, alerts, receipts and the link with the
 * desktop program. `Painel` holds the shared state, namely the tab in front, the open order, the
 * open product and the failed receipts, and hands callbacks to the tabs. Accepting an order goes
 * to the server first and then to the printer, whose failures come back by the order's id. A tab
 * change may come from a click, the voice hook or the address's fragment, and ends in `useLugar`.
 */
import { useEffect, useState } from 'preact/hooks';
import type { Pedido, Situacao } from '../pedidos.ts';
import { usePedidos } from './acompanhar.ts';
import { Ajuda } from './ajuda.tsx';
import { useAvisosAoCliente } from './aoCliente.ts';
import { esperando, notificar, useAvisos } from './avisos.ts';
import { definirSeEsteComputadorToca, esteComputadorToca } from './campainha.ts';
import { CARTOES, Configuracoes } from './configuracoes.tsx';
import { textoDoCupom } from './cupom.ts';
import { imprimirCupom, quandoFalhar } from './impressora.ts';
import type { Loja } from './lojas.tsx';
import { Pedidos } from './pedidos.tsx';
import { Produtos } from './produtos.tsx';
import { janela, programa } from './programa.ts';
import { chamar } from './sessao.ts';
import { useVoz } from './voz.ts';

const ABAS = [
  { aba: 'pedidos', nome: 'Pedidos' },
  { aba: 'produtos', nome: 'Produtos' },
  { aba: 'configuracoes', nome: 'Configurações' },
  { aba: 'ajuda', nome: 'Ajuda' },
] as const;
type Aba = (typeof ABAS)[number]['aba'];

interface Opcoes {
  lojas: Loja[];
  loja: Loja;
  aoEscolher(id: string): void;
  aoMudarLoja(loja: Loja): void;
}

export function Painel({ lojas, loja, aoEscolher, aoMudarLoja }: Opcoes) {
  const { aba, cartao, irPara } = useLugar();
  const [toca, definirToque] = useToque();
  const { pedidos, semConexao, mudar } = usePedidos(loja.id);
  // Only the id is kept; the order is looked up in the newest list at each render, so the detail
  // follows its changes and closes if it leaves the list.
  const [aberto, setAberto] = useState('');
  const [produto, setProduto] = useState('');
  const [falhas, setFalhas] = useState<Record<string, string>>({});

  // Also called from outside the orders tab, hence the tab change first. Null closes the detail.
  const abrir = (pedido: Pedido | null) => {
    irPara('pedidos');
    setAberto(pedido?.id ?? '');
    // Only silences it: when the server cannot be told, the order rings again by itself.
    if (pedido && !pedido.visto) mudar(pedido).catch(() => {});
  };
  const imprimir = (pedido: Pedido) => {
    // The old failure is dropped before the new attempt, whose own failure may then be added.
    setFalhas(({ [pedido.id]: _, ...outras }) => outras);
    imprimirCupom(pedido.id, textoDoCupom(pedido, loja.name));
  };
  // Printing waits until the change has gone through. If `mudar` rejects, nothing is printed and
  // the error goes to whoever called.
  const mudarSituacao = async (pedido: Pedido, situacao: Situacao) => {
    await mudar(pedido, situacao);
    if (situacao === 'aceito') imprimir(pedido);
  };

  useAvisosAoCliente(pedidos);
  useAvisos({ loja: loja.id, pedidos, toca, aoAbrir: abrir });
  // Registered once per mount, so the updater form is needed: `falhas` itself would be frozen at
  // the first render.
  useEffect(
    () =>
      quandoFalhar((pedido, motivo) => {
        setFalhas((atuais) => ({ ...atuais, [pedido]: motivo }));
        // The program tells it by itself.
        if (!programa) notificar('O cupom não saiu', { body: motivo });
      }),
    [],
  );

  useVoz({
    loja,
    aoMudarLoja,
    aoMostrar(tela) {
      // The name comes from the voice hook and may match no tab; false tells it that nothing was
      // shown.
      const achada = ABAS.find(({ aba }) => aba === tela);
      if (achada) irPara(achada.aba);
      return achada !== undefined;
    },
    aoAbrirProduto(id) {
      setProduto(id);
      irPara('produtos');
    },
  });

  // A link ending in ?chave=abc gives abc. A store without a private link falls back to a blank
  // address, which has no parameters, and gives an empty key.
  const chave = new URL(loja.link_privado ?? 'about:blank').searchParams.get('chave') ?? '';
  useEffect(() => {
    programa?.lojaEscolhida?.({ id: loja.id, chave });
  }, [loja.id, chave]);

  // Null means that the first list has not come yet; an empty list counts as ready.
  const pronto = pedidos !== null;
  useEffect(() => {
    if (!pronto) return;
    janela.__mapaDoRazidi = {
      abas: [...ABAS],
      cartoes: CARTOES.map((um) => ({ aba: 'configuracoes', ...um })),
    };
    return () => {
      delete janela.__mapaDoRazidi;
    };
  }, [pronto]);

  const novos = esperando(pedidos);
  return (
    <>
      <header class="topo">
        {lojas.length > 1 ? (
          <select
            aria-label="Loja"
            value={loja.id}
            onChange={(evento) => aoEscolher(evento.currentTarget.value)}
          >
            {lojas.map(({ id, name }) => (
              <option key={id} value={id}>
                {name}
              </option>
            ))}
          </select>
        ) : (
          <strong>{loja.name}</strong>
        )}
        <nav>
          {ABAS.map(({ aba: id, nome }) => (
            <button
              key={id}
              type="button"
              aria-current={id === aba ? 'page' : undefined}
              onClick={() => irPara(id)}
            >
              {nome}
            </button>
          ))}
          {!programa && (
            <a href="/encarte" target="_blank" rel="noreferrer">
              Encarte
            </a>
          )}
        </nav>
      </header>
      {semConexao && (
        <p class="faixa caida" role="alert">
          Sem conexão. Os pedidos continuam chegando na loja e aparecem aqui assim que a internet voltar.
        </p>
      )}
      {novos.length > 0 && (
        <button type="button" class="faixa novos" onClick={() => abrir(novos.at(-1) ?? null)}>
          {toca ? '🔔' : '🔕'}{' '}
          {novos.length === 1 ? '1 pedido novo esperando' : `${novos.length} pedidos novos esperando`}
        </button>
      )}
      {aba === 'pedidos' && (
        <Pedidos
          pedidos={pedidos}
          aberto={pedidos?.find(({ id }) => id === aberto)}
          falhas={falhas}
          aoAbrir={abrir}
          aoMudar={mudarSituacao}
          aoImprimir={imprimir}
          aoPedirTeste={() => chamar('POST', `/api/stores/${loja.id}/pedidos/teste`)}
        />
      )}
      {aba === 'produtos' && <Produtos loja={loja.id} aberto={produto} aoAbrir={setProduto} />}
      {aba === 'configuracoes' && (
        <Configuracoes
          loja={loja}
          cartao={cartao}
          toca={toca}
          aoTocar={(novo) => {
            definirToque(novo);
            programa?.avisoNestePcMudou?.(novo);
          }}
          aoMudarLoja={aoMudarLoja}
        />
      )}
      {aba === 'ajuda' && <Ajuda />}
    </>
  );
}

/** The screen in front and its card. The desktop program leads here by the address's fragment. */
function useLugar() {
  const [lugar, setLugar] = useState<{ aba: Aba; cartao: string }>({ aba: 'pedidos', cartao: '' });
  useEffect(() => {
    const seguir = () => {
      // #ir:configuracoes:som gives the tab configuracoes and the card som; #produtos gives a tab
      // and no card. An address without a fragment does not match and leaves both empty.
      const [, aba = '', cartao = ''] = /^#(?:ir:)?([^:]*):?(.*)$/.exec(location.hash) ?? [];
      const achada = ABAS.find((uma) => uma.aba === aba);
      if (achada) setLugar({ aba: achada.aba, cartao: decodificar(cartao) });
      // The fragment is used up here. If it stayed, asking for the same place twice would raise no
      // `hashchange`, and a reload would jump there again.
      if (location.hash) history.replaceState(null, '', location.pathname + location.search);
    };
    seguir();
    addEventListener('hashchange', seguir);
    return () => removeEventListener('hashchange', seguir);
  }, []);
  return { ...lugar, irPara: (aba: Aba) => setLugar({ aba, cartao: '' }) };
}

/**
 * Malformed escapes such as %zz make `decodeURIComponent` throw; the tab then opens without a
 * card.
 */
function decodificar(texto: string): string {
  try {
    return decodeURIComponent(texto);
  } catch {
    return '';
  }
}

/** Whether this computer rings, also when the program's tray changes it behind the page. */
function useToque(): [boolean, (toca: boolean) => void] {
  const [toca, setToca] = useState(esteComputadorToca);
  useEffect(() => {
    // The event only says that something changed; the value is read again at its source.
    const reler = () => setToca(esteComputadorToca());
    addEventListener('nuvrapainel:quem-toca', reler);
    return () => removeEventListener('nuvrapainel:quem-toca', reler);
  }, []);
  return [
    toca,
    (novo) => {
      definirSeEsteComputadorToca(novo);
      setToca(novo);
    },
  ];
}
