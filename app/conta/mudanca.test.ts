import assert from 'node:assert/strict';
import { EventEmitter } from 'node:events';
import { test } from 'node:test';
import { setImmediate as umaVolta } from 'node:timers/promises';
import { runInNewContext } from 'node:vm';
import { criarMudanca } from './mudanca.ts';

const guardado = () => {
  const chaves = new Map([
    ['access_token', 'a'],
    ['refresh_token', 'r'],
    ['lembrar_login', 'sim'],
    ['user_type', 'store_owner'],
    ['user_id', '7'],
    ['avisar_pedido_novo_neste_pc', 'nao'],
  ]);
  return { chaves, removeItem: (chave: string) => chaves.delete(chave) };
};

/** The panel's page: `protocol` "file:" is the page of ours that stands there without internet. */
class Painel extends EventEmitter {
  readonly fatos: string[];
  readonly localStorage = guardado();
  readonly sessionStorage = guardado();
  protocol = 'https:';
  semArmazem = false;

  constructor(fatos: string[]) {
    super();
    this.fatos = fatos;
  }
  async executeJavaScript(codigo: string): Promise<unknown> {
    this.fatos.push('esquecer');
    const { localStorage, sessionStorage, protocol } = this;
    const window = { localStorage: this.semArmazem ? null : localStorage, sessionStorage };
    return runInNewContext(
      codigo,
      protocol === 'file:' ? { window: {}, location: this } : { window, location: this },
    );
  }
  isDestroyed = () => false;
  reload = () => void this.fatos.push('recarregar');
}

function montar({ logado, semPainel = false }: { logado: boolean; semPainel?: boolean }) {
  const fatos: string[] = [];
  const painel = new Painel(fatos);
  const mudar = criarMudanca({
    logado: () => logado,
    abas: {
      atualizarBarra: () => fatos.push('barra'),
      recarregarAsNossasPaginas: () => fatos.push('nossas paginas'),
      daPonte: () => (semPainel ? null : painel),
      renovarSessaoDoPdv: () => fatos.push('entrar no caixa'),
    },
    sairDoPdvJunto: () => {
      fatos.push('sair do caixa');
      return Promise.reject(new Error('fechado'));
    },
  });
  return { fatos, painel, mudar };
}

test('a sign-in reaches the bar, our pages, the panel and the till, in this order', () => {
  const { fatos, mudar } = montar({ logado: true });
  mudar();
  assert.deepEqual(fatos, ['barra', 'nossas paginas', 'recarregar', 'entrar no caixa']);
});

test('our pages follow a change even while there is no panel', () => {
  const { fatos, mudar } = montar({ logado: false, semPainel: true });
  mudar();
  assert.deepEqual(fatos, ['barra', 'nossas paginas']);
});

for (const semArmazem of [false, true]) {
  test(`a sign-out takes the session from the panel and nothing else${semArmazem ? ', as far as it can' : ''}`, async () => {
    const { fatos, painel, mudar } = montar({ logado: false });
    painel.semArmazem = semArmazem;
    mudar();
    await umaVolta();
    assert.deepEqual(fatos, ['barra', 'nossas paginas', 'sair do caixa', 'esquecer', 'recarregar']);
    assert.deepEqual([...painel.sessionStorage.chaves.keys()], ['avisar_pedido_novo_neste_pc']);
    assert.equal(painel.localStorage.chaves.size, semArmazem ? 6 : 1);
  });
}

test('signed out without internet, the panel forgets the account as soon as it is back', async () => {
  const { fatos, painel, mudar } = montar({ logado: false });
  painel.protocol = 'file:';
  mudar();
  await umaVolta();
  painel.emit('did-finish-load');
  await umaVolta();
  assert.equal(painel.localStorage.chaves.size, 6);

  painel.protocol = 'https:';
  fatos.length = 0;
  painel.emit('did-finish-load');
  await umaVolta();
  assert.deepEqual(fatos, ['esquecer', 'recarregar']);
  assert.equal(painel.localStorage.chaves.size, 1);
  assert.equal(painel.listenerCount('did-finish-load'), 0);
});

test('unsaved changes in the panel stop neither this reload nor a later question of its own', () => {
  const { painel, mudar } = montar({ logado: true });
  const perguntou = () => {
    let ignorada = false;
    painel.emit('will-prevent-unload', { preventDefault: () => (ignorada = true) });
    return !ignorada;
  };
  mudar();
  assert.equal(perguntou(), false);
  painel.emit('did-navigate');
  assert.equal(perguntou(), true);
});
