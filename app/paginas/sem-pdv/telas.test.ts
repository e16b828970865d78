/*
 * Checks the screens that telaDe builds from a query string, without a browser: the test reads the
 * returned data directly. The cases cover title and buttons for each listed state, the limits of
 * the progress bar, when the small detail line appears, and what changes on a phone. Two small
 * helpers parse the query and shorten the buttons to comparable text.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { telaDe } from './telas.ts';

const abrir = (consulta: string) => telaDe(new URLSearchParams(consulta));
/**
 * Only the last path segment of each target is kept, so a website link and an action of the
 * program compare alike, as in `Conhecer antes → nuvrapdv`.
 */
const botoes = (consulta: string) =>
  abrir(consulta).acoes.map(({ texto, vai }) => `${texto} → ${vai.split('/').at(-1)}`);

test('each trouble names itself and offers the way out that fits', () => {
  // Each row is the query, the title, then the buttons in order; order counts because the first
  // button is the way on. The `toString` row proves that a name every object inherits still lands
  // on the default screen.
  for (const [consulta, titulo, ...acoes] of [
    [
      'estado=ausente',
      'O seu caixa, aqui dentro',
      'Instalar o NuvraPDV agora → acao-instalar-pdv',
      'Conhecer antes → nuvrapdv',
    ],
    ['estado=falhou', 'O NuvraPDV não abriu', 'Tentar de novo → acao-tentar-de-novo'],
    [
      'estado=sem-conta&motivo=primeiro-login',
      'Falta criar o seu caixa',
      'Criar o meu caixa → acao-criar-conta-pdv',
      'Já tenho um caixa (outro e-mail) → acao-ligar-conta-pdv',
      'Já criei, tentar de novo → acao-tentar-de-novo',
    ],
    [
      'estado=sem-conta&motivo=vinculo',
      'Ligue o seu caixa a esta conta',
      'Ligar o meu NuvraPDV → acao-ligar-conta-pdv',
      'Já liguei, tentar de novo → acao-tentar-de-novo',
    ],
    [
      'estado=sem-vinculo&motivo=meu',
      'O seu caixa está aqui — falta amarrá-lo à sua conta',
      'Amarrar o caixa agora → acao-amarrar-caixa',
      'Já tenho um caixa (outro e-mail) → acao-ligar-conta-pdv',
    ],
    [
      'estado=sem-vinculo&motivo=solto',
      'Você desligou este caixa da sua conta',
      'Criar um caixa novo → acao-criar-conta-pdv',
      'Ligar este caixa de novo → acao-amarrar-caixa',
    ],
    [
      'estado=de-outra-loja&loja=Bar do Zé',
      'O caixa deste computador é da loja “Bar do Zé”',
      'Trocar de conta → acao-abrir-conta',
      'Ele também é meu → acao-ligar-conta-pdv',
    ],
    [
      'estado=sem-entrada&motivo=sessao-vencida',
      'Entre de novo na sua conta',
      'Entrar na minha conta → acao-abrir-conta',
      'Já entrei, tentar de novo → acao-tentar-de-novo',
    ],
    [
      'estado=sem-entrada&motivo=caixa-sumiu',
      'O caixa deste vínculo não está mais lá',
      'Soltar a ligação e criar de novo → acao-desvincular-caixa',
      'Ver a minha conta → acao-abrir-conta',
    ],
    [
      'estado=sem-entrada&motivo=nunca-visto',
      'Não consegui abrir o seu caixa com esta conta',
      'Tentar de novo → acao-tentar-de-novo',
      'Ver a minha conta → acao-abrir-conta',
    ],
    [
      'estado=toString&erro=ERR_CONNECTION_REFUSED',
      'O NuvraPDV não está aberto neste computador',
      'Instalar nesta janela → acao-instalar-pdv',
      'Já abri, tentar de novo → acao-tentar-de-novo',
    ],
  ] as const) {
    assert.equal(abrir(consulta).titulo, titulo);
    assert.deepEqual(botoes(consulta), acoes, consulta);
  }
});

test('a bar shows how far it is, whatever the query says', () => {
  // `subindo` lifts 0 to 4 while `baixando` leaves it at 0. The `%25` row decodes to
  // `100%;position:fixed`, which is no number and so becomes 0; 900 is cut to 100.
  for (const [consulta, barra] of [
    ['estado=subindo&pct=0', 4],
    ['estado=subindo&pct=62', 62],
    ['estado=baixando', 0],
    ['estado=baixando&pct=40', 40],
    ['estado=baixando&pct=100%25;position:fixed', 0],
    ['estado=baixando&pct=900', 100],
  ] as const)
    assert.equal(abrir(consulta).andamento?.largura, barra, consulta);
  assert.match(String(abrir('estado=subindo&passo=baixando').textos), /Baixando a versão nova/);
  // `encerrando` has no sentence of its own, so the general one must appear.
  assert.match(String(abrir('estado=subindo&passo=encerrando').textos), /está subindo neste computador/);
});

test('details stand in small type, and none is made up', () => {
  assert.equal(abrir('estado=sem-entrada&erro=chave').detalhe, 'chave');
  assert.equal(abrir('erro=ERR_FAILED').detalhe, 'ERR_FAILED');
  assert.equal(abrir('estado=dois-caixas').detalhe, undefined);
  // One known ID is enough for the line to appear, and the other shows as `?`; with neither, as
  // above, there is no detail at all.
  assert.equal(
    abrir('estado=dois-caixas&aqui=12').detalhe,
    'ID da loja neste computador: 12 · ID da loja na sua conta: ?',
  );
});

test('the phone has nothing to install and no way around the account', () => {
  assert.deepEqual(botoes('estado=ausente&aparelho=celular'), ['Conhecer antes → nuvrapdv']);
  // With no state given the default screen answers, and on a phone it loses its install button.
  assert.deepEqual(botoes('aparelho=celular'), ['Já abri, tentar de novo → acao-tentar-de-novo']);
  const entrada = abrir('estado=sem-entrada&motivo=retentar&aparelho=celular');
  assert.equal(entrada.atalho, undefined);
  assert.match(String(entrada.textos), /para este celular agora/);
});
