/*
 * Checks the account flow without a browser: `abrir` runs `criarFluxo` on fake bridges and keeps
 * the last drawn state and the last focused id in `vista`. A test then acts as a person would: it
 * types with `digitar`, calls a method of `fluxo`, waits for it and looks with `ver`. What `ver`
 * returns is a snapshot, so it has to be called again after each action. Requests without a ready
 * answer in `abrir` reject, and a test supplies the ones it needs.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { AccountState } from '../../conta/conta.ts';
import type { CaixaCriado, ContaDesktop, Passo, PdvContaDesktop } from './contrato.ts';
import { type Campos, criarFluxo, type Estado } from './fluxo.ts';

const FORA: AccountState = { logado: false, ultimo_email: '', terminou: false };
const DENTRO: AccountState = {
  logado: true,
  ultimo_email: 'ana@loja.example',
  email: 'ana@loja.example',
  pdv_vinculado: true,
  store_id: 's1',
  loja_chave: '',
  nome_loja: 'Nome do cadastro',
  cnpj: '',
};

/**
 * `pedir` catches this rejection, so an unexpected request from a button appears as that button's
 * fallback text on its screen, not as a thrown error.
 */
const naoPedido = () => Promise.reject(new Error('nobody should ask this'));

/**
 * Every part may be left out: the default is nobody signed in and no screen asked for. `conta` and
 * `caixa` are spread after the fakes, so they replace single functions and leave the others in
 * place.
 */
interface Preparo {
  quem?: AccountState;
  tela?: string;
  conta?: Partial<ContaDesktop>;
  caixa?: Partial<PdvContaDesktop>;
}

/** The page as a person uses it: what is shown, where the keyboard is, and hands to type with. */
async function abrir({ quem = FORA, tela = '', conta, caixa }: Preparo = {}) {
  const vista: { estado?: Estado; foco?: string } = {};
  // Does nothing until `iniciar` registers its listener through `aoAndar`; from then on a test can
  // play the steps of the till itself.
  let andar: (passo: Passo) => void = () => {};
  const fluxo = criarFluxo({
    conta: {
      estado: async () => quem,
      entrar: naoPedido,
      entrarComPdv: naoPedido,
      registrar: naoPedido,
      sair: async () => ({ ok: true }),
      perguntaDaChave: naoPedido,
      recuperarSenha: naoPedido,
      dadosDaLoja: async () => ({ nome_loja: 'Padaria da Ana', cnpj: '' }),
      abrirLogin() {},
      fecharLogin() {},
      ...conta,
    },
    caixa: {
      registrar: naoPedido,
      vincular: naoPedido,
      desvincular: naoPedido,
      ligar: naoPedido,
      aoMostrar: () => () => {},
      aoAndar(callback) {
        andar = callback;
        return () => {};
      },
      ...caixa,
    },
    desenhar: (estado) => {
      vista.estado = estado;
    },
    focar: (id) => {
      vista.foco = id;
    },
  });
  // For the screen `pdv` the flow does not wait for the store's data, so the fields may still be
  // unfilled when this returns. The screen and the focus are settled by then.
  await fluxo.iniciar(tela);
  return {
    fluxo,
    andar: (passo: Passo) => andar(passo),
    // Types field by field in the order of the object. The order matters for `recEmail`, which
    // empties the answer and the new passwords typed before it.
    digitar(campos: Partial<Campos>) {
      for (const [campo, valor] of Object.entries(campos)) fluxo.digitar(campo as keyof Campos, valor);
    },
    // `erro` is the message of the screen being shown; one kept for another screen does not appear
    // here.
    ver() {
      assert.ok(vista.estado);
      const { tela, campos, erros, ...resto } = vista.estado;
      return { ...resto, tela, campos, erro: erros[tela] ?? '', foco: vista.foco };
    },
  };
}

// Each row gives how the page is opened, then the screen and the focused id it must lead to. Being
// signed out outweighs the screen asked for: `pdv` still ends on the sign-in.
for (const [caso, preparo, tela, foco] of [
  ['for the first time', {}, 'telaEntrar', 'email'],
  ['with a remembered e-mail', { quem: { ...FORA, ultimo_email: 'a@b.c' } }, 'telaEntrar', 'senha'],
  ['for the till, signed out', { tela: 'pdv' }, 'telaEntrar', 'email'],
  ['signed in', { quem: DENTRO }, 'telaLogada', 'continuar'],
  ['for the till, signed in', { quem: DENTRO, tela: 'pdv' }, 'telaContaPdv', 'pdvLoja'],
  ['to link the till', { quem: DENTRO, tela: 'pdv-ligar' }, 'telaLigarPdv', 'ligarEmail'],
  ['for a screen nobody knows', { quem: DENTRO, tela: 'xyz' }, 'telaLogada', 'continuar'],
] as const) {
  test(`opened ${caso}, it shows ${tela} with the keyboard in ${foco}`, async () => {
    const { ver } = await abrir(preparo);
    assert.deepEqual([ver().tela, ver().foco], [tela, foco]);
  });
}

test('nobody is promised a till that the account does not have', async () => {
  const comCaixa = await abrir({ quem: DENTRO });
  assert.match(comCaixa.ver().logada.nota, /NuvraPDV já entram/);
  const semCaixa = await abrir({ quem: { ...DENTRO, pdv_vinculado: false } });
  assert.doesNotMatch(semCaixa.ver().logada.nota, /já entram/);
});

test('a held Enter signs in once, and nothing secret stays in the form', async () => {
  const pedidos: string[][] = [];
  const { fluxo, digitar, ver } = await abrir({
    conta: {
      entrar: async (...dados) => {
        pedidos.push(dados);
        return { ok: true, email: 'ana@loja.example' };
      },
    },
  });
  digitar({ email: ' ana@loja.example ', senha: ' segredo ' });
  // Both calls start before either request is answered. The second finds `ocupado.entrar` already
  // true and sends nothing.
  await Promise.all([fluxo.entrar(), fluxo.entrar()]);
  // The e-mail loses its outer spaces; the password keeps them, since they may be part of it.
  assert.deepEqual(pedidos, [['ana@loja.example', ' segredo ']]);
  const { tela, campos, logada } = ver();
  assert.deepEqual([tela, campos.senha, logada.email], ['telaLogada', '', 'ana@loja.example']);
});

test('a request that fails without words leaves the button ready and says so', async () => {
  const { fluxo, ver } = await abrir();
  // The default `entrar` rejects, so there is no `erro` to show and the text comes from `BOTOES`.
  await fluxo.entrar();
  assert.deepEqual([ver().erro, ver().ocupado.entrar], ['não deu certo — tente de novo', false]);
});

test('what failed before a sign-up is not said again after the sign-out', async () => {
  const { fluxo, digitar, ver } = await abrir({
    conta: {
      entrar: async () => ({ ok: false, erro: 'não existe conta com este e-mail' }),
      registrar: async () => ({ ok: true, email: 'ana@loja.example', caixa: { ok: false, impedimento: '' } }),
    },
  });
  // Leaves a message on `telaEntrar`. The sign-up has to clear it, because `sair` leads back to
  // that same screen and does not clear it itself.
  await fluxo.entrar();
  digitar({ regEmail: 'ana@loja.example', regWhatsapp: '11987654321' });
  await fluxo.registrar();
  await fluxo.sair();
  assert.deepEqual([ver().tela, ver().erro], ['telaEntrar', '']);
});

test('a recovered password is used at once on the sign-in screen', async () => {
  const trocas: string[][] = [];
  let pergunta = '';
  const { fluxo, digitar, ver } = await abrir({
    conta: {
      perguntaDaChave: async () => ({ ok: true, pergunta }),
      recuperarSenha: async (...dados) => {
        trocas.push(dados);
        return { ok: true };
      },
    },
  });
  digitar({ email: 'ana@loja.example', senha: 'errada' });
  fluxo.esqueciASenha();
  await fluxo.perguntar();
  // The request succeeded but brought an empty question, which counts as having no master key.
  assert.equal(ver().erro, 'não achei uma chave mestre para este e-mail.');
  pergunta = 'a cachorra?';
  await fluxo.perguntar();
  assert.deepEqual([ver().pergunta, ver().foco, ver().erro], [pergunta, 'recResposta', '']);

  digitar({ recResposta: 'de outra pessoa', recNova: 'nova', recNova2: 'nova' });
  // One added space is enough: any typing in the e-mail field drops the question and all that was
  // answered for it.
  digitar({ recEmail: 'ana@loja.example ' });
  assert.deepEqual([ver().pergunta, ver().campos.recResposta, ver().campos.recNova], ['', '', '']);
  await fluxo.perguntar();

  digitar({ recResposta: ' Mel ', recNova: 'nova', recNova2: 'outra' });
  await fluxo.trocarSenha();
  assert.equal(ver().erro, 'As duas senhas novas não são iguais.');
  digitar({ recNova2: 'nova' });
  await fluxo.trocarSenha();
  // A single exchange: the pair that did not match was stopped before any request. The answer goes
  // out with its spaces, as typed.
  assert.deepEqual(trocas, [['ana@loja.example', ' Mel ', 'nova']]);
  const { tela, foco, senhaTrocada, campos } = ver();
  assert.deepEqual([tela, foco, senhaTrocada], ['telaEntrar', 'senha', true]);
  // The wrong password typed at the start is gone too, so only the new one can be entered.
  assert.deepEqual([campos.email, campos.senha, campos.recNova], ['ana@loja.example', '', '']);
});

test('a sign-up with an unusable e-mail or number sends nothing; a good one tells what is still missing', async () => {
  let whatsapp = '';
  const { fluxo, digitar, ver } = await abrir({
    conta: {
      registrar: async (dados) => {
        whatsapp = dados.whatsapp;
        return { ok: true, email: dados.email, caixa: { ok: false, impedimento: '' } };
      },
    },
  });
  fluxo.mostrar('telaRegistro');
  await fluxo.registrar();
  assert.match(ver().erro, /^escreva um e-mail de verdade \(ex\.: /);
  digitar({ regEmail: 'ana@loja.example' });
  await fluxo.registrar();
  // `whatsapp` is still empty, which shows that `registrar` of the bridge was not called.
  assert.deepEqual([ver().foco, whatsapp], ['regWhatsapp', '']);
  digitar({ regWhatsapp: '+55 (11) 98765-4321' });
  await fluxo.registrar();
  // The country code and the punctuation are dropped: the 13 digits of +55 (11) 98765-4321 become
  // 11.
  assert.equal(whatsapp, '11987654321');
  assert.match(ver().logada.nota, /^Falta criar o seu caixa/);
});

/**
 * The screen depends on `motivo` alone; `erro` is the same in both refusals.
 */
const recusa = (motivo: string): CaixaCriado => ({ ok: false, erro: 'não posso', motivo });
for (const [caso, resposta, tela] of [
  ['created', { ok: true, vinculado: true }, 'telaPdvPronto'],
  ['created without its link', { ok: true, vinculado: false }, 'telaPdvSemVinculo'],
  ['refused because the shop has one', recusa('caixa_vivo'), 'telaLigarPdv'],
  ['refused for another reason', recusa('sem_internet'), 'telaContaPdv'],
] as const) {
  test(`a till that is ${caso} leads to ${tela}`, async () => {
    // The answer is held back so that the progress can be looked at while the creation is still
    // running.
    const { promise, resolve } = Promise.withResolvers<CaixaCriado>();
    const { fluxo, andar, ver } = await abrir({
      quem: DENTRO,
      tela: 'pdv',
      caixa: { registrar: () => promise },
    });
    andar('criando-a-loja');
    // No creation has been started from this page yet, so the step is ignored.
    assert.equal(ver().andamento, null);
    // Not awaited here: the call marks the button as busy before its first wait, and the next step
    // is therefore accepted.
    const criando = fluxo.criarCaixa();
    andar('criando-a-loja');
    assert.equal(ver().andamento?.largura, 60);
    resolve(resposta);
    await criando;

    const { andamento, motivoDeLigar, campos, foco, erro } = ver();
    assert.equal(ver().tela, tela);
    // Success leaves the bar at 100; a refusal takes it away, and `undefined` stands for that
    // null.
    assert.equal(andamento?.largura, resposta.ok ? 100 : undefined);
    // The refusal is now the reason for linking, no longer an error, and the keyboard goes to the
    // password because the e-mail is filled in from the account.
    if (tela === 'telaLigarPdv')
      assert.deepEqual(
        [motivoDeLigar, campos.ligarEmail, foco, erro],
        ['não posso', 'ana@loja.example', 'ligarSenha', ''],
      );
    if (tela === 'telaContaPdv') assert.equal(erro, 'não posso');
  });
}

test("the store's data fill only what the shopkeeper left empty", async () => {
  const { fluxo, digitar, ver } = await abrir({
    quem: { ...DENTRO, cnpj: '123' },
  });
  digitar({ pdvLoja: 'Escrito à mão' });
  await fluxo.irParaCriarCaixa();
  // `dadosDaLoja` has an empty `cnpj` here, so the one of the account, 123, is used.
  assert.deepEqual([ver().campos.pdvLoja, ver().campos.pdvCnpj], ['Escrito à mão', '123']);
  digitar({ pdvLoja: '' });
  await fluxo.irParaCriarCaixa();
  assert.equal(ver().campos.pdvLoja, 'Padaria da Ana');
});

test('a till that exists is linked by its own password, which does not stay in the form', async () => {
  let certa = false;
  const { fluxo, digitar, ver } = await abrir({
    quem: DENTRO,
    tela: 'pdv-ligar',
    caixa: { ligar: async () => (certa ? { ok: true } : { ok: false, erro: 'senha errada' }) },
  });
  digitar({ ligarSenha: 'segredo' });
  await fluxo.ligar();
  // After a refusal the password stays, so that it can be corrected and sent again.
  assert.deepEqual(
    [ver().tela, ver().erro, ver().campos.ligarSenha],
    ['telaLigarPdv', 'senha errada', 'segredo'],
  );
  certa = true;
  await fluxo.ligar();
  assert.deepEqual([ver().tela, ver().campos.ligarSenha], ['telaPdvPronto', '']);
});

test('the till is released only after a yes', async () => {
  let soltos = 0;
  const { fluxo, ver } = await abrir({
    quem: DENTRO,
    caixa: {
      desvincular: async () => {
        soltos++;
        return { ok: true };
      },
    },
  });
  fluxo.confirmarDesvinculo();
  // The keyboard starts on the answer that changes nothing.
  assert.deepEqual([ver().confirmando, ver().foco], [true, 'manterCaixa']);
  fluxo.manterCaixa();
  assert.deepEqual([soltos, ver().confirmando], [0, false]);
  fluxo.confirmarDesvinculo();
  await fluxo.desvincular();
  assert.deepEqual([soltos, ver().tela, ver().desvinculado], [1, 'telaContaPdv', true]);
});
