/*
 * Draws the panel's settings as a column of cards and brings into sight the one that an address or
 * the program asked for. The store and the ringing choice belong to the parent: the cards show
 * what they are given and report changes through `aoTocar` and `aoMudarLoja`. Whether `programa`
 * exists, and which functions it has, decides what is offered, such as the printers or the
 * browser's own permission for notices. Work started by a button runs inside `Botao`, which shows
 * its failures, so the functions here simply let errors through.
 */
import type { ComponentChildren } from 'preact';
import { useEffect, useRef, useState } from 'preact/hooks';
import { CATEGORIAS } from '../categorias.ts';
import { Botao } from './botao.tsx';
import { tocarUmaVez } from './campainha.ts';
import { type Loja, NovaLoja } from './lojas.tsx';
import { programa } from './programa.ts';
import { recado } from './recados.tsx';
import { chamar, esquecer } from './sessao.ts';

/** The cards by the names that lead to them from outside the page. */
export const CARTOES = [
  { cartao: 'Avisos neste computador', resumo: 'Se este computador toca quando chega pedido novo' },
  { cartao: 'Impressão', resumo: 'Por onde sai o cupom dos pedidos' },
  { cartao: 'Minha loja', resumo: 'O nome da loja e quem pode entrar nela' },
  { cartao: 'Conta', resumo: 'Abrir no navegador e sair da conta' },
] as const;

interface Opcoes {
  loja: Loja;
  /** The card to bring into sight; empty for none. */
  cartao: string;
  toca: boolean;
  aoTocar(toca: boolean): void;
  aoMudarLoja(loja: Loja): void;
}

export function Configuracoes({ loja, cartao, toca, aoTocar, aoMudarLoja }: Opcoes) {
  // The name is typed from `CARTOES`, so a card that the list does not know fails to compile. An
  // empty `cartao` matches none of them.
  const pedido = (nome: (typeof CARTOES)[number]['cartao']) => ({ nome, chamado: nome === cartao });
  return (
    <main class="cartoes">
      <Cartao {...pedido('Avisos neste computador')}>
        <label class="marca">
          <input
            type="checkbox"
            checked={toca}
            onChange={(evento) => aoTocar(evento.currentTarget.checked)}
          />
          Tocar quando chegar pedido novo
        </label>
        <p class="suave">Desligado, o pedido continua chegando na lista; só não toca nem avisa aqui.</p>
        <footer>
          <Botao aoTocar={tocarUmaVez}>Ouvir o toque</Botao>
          {!programa && <PermissaoDeAvisos />}
        </footer>
      </Cartao>
      <Cartao {...pedido('Impressão')}>
        <Impressoras />
      </Cartao>
      <Cartao {...pedido('Minha loja')}>
        <DadosDaLoja key={`${loja.id} ${loja.name} ${loja.categoria}`} loja={loja} aoMudar={aoMudarLoja} />
      </Cartao>
      <Cartao {...pedido('Conta')}>
        <footer>
          {programa?.abrirNoNavegador && <Botao aoTocar={abrirNoNavegador}>Abrir no navegador</Botao>}
          <Botao confirmar="Sair mesmo?" aoTocar={sair}>
            Sair da conta
          </Botao>
        </footer>
      </Cartao>
    </main>
  );
}

function Cartao({
  nome,
  chamado,
  children,
}: {
  nome: string;
  chamado: boolean;
  children: ComponentChildren;
}) {
  const secao = useRef<HTMLElement>(null);
  // Scrolls when `chamado` turns true, not at every render, so typing in a card does not make the
  // page jump. Asking again for a card that is still the called one does not scroll either.
  useEffect(() => {
    if (chamado) secao.current?.scrollIntoView({ block: 'center' });
  }, [chamado]);
  return (
    <section ref={secao} class={chamado ? 'chamado' : ''}>
      <h2>{nome}</h2>
      {children}
    </section>
  );
}

/**
 * Shown only outside the program. A browser without notifications counts as 'denied', and the
 * button remains for the one case left, in which nobody has decided yet.
 */
function PermissaoDeAvisos() {
  const [permissao, setPermissao] = useState(() =>
    'Notification' in window ? Notification.permission : 'denied',
  );
  if (permissao === 'granted') return null;
  if (permissao === 'denied') return <p class="suave">Os avisos estão bloqueados neste navegador.</p>;
  return (
    <Botao aoTocar={async () => setPermissao(await Notification.requestPermission())}>Permitir avisos</Botao>
  );
}

function Impressoras() {
  // Null while the search runs, empty when it found nothing. A search that fails also ends as an
  // empty list, so the card does not stay at "Procurando" for good.
  const [impressoras, setImpressoras] = useState<{ nome: string; padrao: boolean }[] | null>(null);
  useEffect(() => {
    programa?.listarImpressoras?.().then(setImpressoras, () => setImpressoras([]));
  }, []);

  // Comes after the hooks, which must run in the same order at every render.
  if (!programa?.listarImpressoras) {
    return <p class="suave">O navegador abre a janela de impressão a cada pedido aceito.</p>;
  }
  if (impressoras === null) return <p class="suave">Procurando as impressoras…</p>;
  if (impressoras.length === 0) return <p class="erro">Nenhuma impressora instalada neste computador.</p>;
  return (
    <>
      <ul class="impressoras">
        {impressoras.map(({ nome, padrao }) => (
          <li key={nome}>
            {nome} {padrao && <small>padrão do Windows</small>}
          </li>
        ))}
      </ul>
      <p class="suave">Para trocar a impressora do cupom, use o ícone do programa ao lado do relógio.</p>
    </>
  );
}

/**
 * The fields start from `loja` and ignore its later changes, so the parent's key, made of id, name
 * and category, builds the form anew when one of these changes. Opening or closing the delivery
 * leaves that key alone, and a name half typed survives it.
 */
function DadosDaLoja({ loja, aoMudar }: { loja: Loja; aoMudar(loja: Loja): void }) {
  const [nome, setNome] = useState(loja.name);
  const [categoria, setCategoria] = useState<string>(loja.categoria);
  // Whether the form for another store is open. The store created there goes through the same
  // `aoMudar` as a saved one.
  const [outra, setOutra] = useState(false);
  // `corpo` carries only the fields to change, for instance `{ aberta: false }` to close the
  // delivery. The server's answer, not what was typed, becomes the new store, and a refused
  // request throws before "Salvo." can appear.
  const gravar = async (corpo: object) => {
    aoMudar(await chamar<Loja>('PUT', `/api/stores/${loja.id}`, { corpo }));
    recado('Salvo.');
  };
  return (
    <>
      <label class="campo">
        Nome da loja
        <input value={nome} onInput={(evento) => setNome(evento.currentTarget.value)} />
      </label>
      <label class="campo">
        Categoria
        <select value={categoria} onChange={(evento) => setCategoria(evento.currentTarget.value)}>
          {Object.entries(CATEGORIAS).map(([id, escrita]) => (
            <option key={id} value={id}>
              {escrita}
            </option>
          ))}
        </select>
      </label>
      {loja.link_privado && (
        <label class="campo">
          Link da loja particular
          <input readOnly value={loja.link_privado} onFocus={(evento) => evento.currentTarget.select()} />
        </label>
      )}
      <footer>
        <Botao principal aoTocar={() => gravar({ name: nome, categoria })}>
          Salvar
        </Botao>
        <Botao aoTocar={() => gravar({ aberta: !loja.aberta })}>
          {loja.aberta ? 'Fechar o delivery' : 'Abrir o delivery'}
        </Botao>
        <Botao aoTocar={() => gravar({ privada: !loja.link_privado })}>
          {loja.link_privado ? 'Abrir para todos' : 'Deixar particular'}
        </Botao>
        <Botao aoTocar={() => setOutra(!outra)}>Criar outra loja</Botao>
      </footer>
      {outra && <NovaLoja aoCriar={aoMudar} />}
    </>
  );
}

async function abrirNoNavegador(): Promise<void> {
  const resposta = await programa?.abrirNoNavegador?.();
  // Only an explicit `ok: false` is reported; no answer at all passes in silence.
  if (resposta?.ok === false) recado(`Não abriu: ${resposta.erro ?? 'tente de novo'}`, 'error');
}

/** Inside the program one account serves every tab, so it is the program that signs out. */
async function sair(): Promise<void> {
  // The program goes first and is waited for. If it fails, `esquecer` does not run and the button
  // shows the error; in a plain browser there is nothing to wait for.
  await programa?.sair?.();
  esquecer();
}
