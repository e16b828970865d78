import assert from 'node:assert/strict';
import { spawnSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { test } from 'node:test';
import { bytesDoCupom, CP850 } from '../../app/impressao/escpos.ts';
import { comandoCodificado, imprimirRaw, SCRIPT } from '../../app/impressao/raw-windows.ts';
import { pastaPassageira } from '../computador/pastas.ts';
import { textoDoCupom } from '../impressora/cupom.ts';
import { bytesDaFolha, gravarImpressoras, type Impressora, lerPapel } from '../impressora/impressoras.ts';

process.env.PATH = `${import.meta.dirname}${delimiter}${process.env.PATH}`;

const TERMICA: Impressora = { nome: "Térmica d'Água", padrao: true, situacao: 'pronta' };

/** A Windows with these printers; the commands of this process run on it from now on. */
function windows(...impressoras: Impressora[]) {
  const pasta = pastaPassageira('windows-');
  process.env.SIMULACAO_PASTA = pasta;
  gravarImpressoras(pasta, impressoras);
  return {
    pasta,
    papel: () =>
      lerPapel(pasta).map((folha) => ({ ...folha, texto: textoDoCupom(bytesDaFolha(pasta, folha.id)) })),
  };
}

const imprimir = (texto: string, impressora?: string) =>
  imprimirRaw(bytesDoCupom(texto), impressora, { plataforma: 'win32' });

test('the program prints on the default printer, every letter as it was written', async () => {
  const { papel } = windows({ ...TERMICA, nome: 'Laser', padrao: false }, TERMICA);
  const letras = [...CP850.keys()].join('');
  const resposta = await imprimir(`${letras.slice(0, 40)}\n${letras.slice(40)}`);
  assert.equal(resposta.ok && resposta.impressora, TERMICA.nome);
  assert.equal(resposta.ok && (await resposta.espera), null);
  const [folha] = papel();
  assert.deepEqual(
    [folha?.impressora, folha?.documento, folha?.tipo],
    [TERMICA.nome, 'Cupom NuvraVitrine', 'raw'],
  );
  assert.equal(folha?.texto.trimEnd(), `${letras.slice(0, 40)}\n${letras.slice(40)}`);
});

test('the program learns why Windows did not print', async () => {
  const { papel } = windows({ ...TERMICA, padrao: false });
  assert.deepEqual(await imprimir('oi'), {
    ok: false,
    erro: 'nenhuma impressora padrao definida no Windows',
  });
  assert.deepEqual(await imprimir('oi', 'Térmica'), {
    ok: false,
    erro: "nao consegui abrir a impressora 'Térmica' (erro 1801)",
  });
  assert.deepEqual(papel(), []);
});

test('Windows keeps the job of a printer that cannot print, says why, and prints it later', async () => {
  const desligada: Impressora = { nome: 'Cozinha', padrao: false, situacao: 'desligada' };
  const { pasta, papel } = windows({ ...TERMICA, situacao: 'semPapel' }, desligada);
  const respostas = [await imprimir('um'), await imprimir('dois'), await imprimir('oi', 'Cozinha')];
  assert.deepEqual(await Promise.all(respostas.map((resposta) => resposta.ok && resposta.espera)), [
    { motivo: 'sem papel', primeira: true },
    { motivo: 'sem papel', primeira: false },
    { motivo: 'desligada ou desconectada', primeira: true },
  ]);
  assert.deepEqual(papel(), []);
  gravarImpressoras(pasta, [TERMICA]);
  gravarImpressoras(pasta, [TERMICA]);
  assert.deepEqual(
    papel().map(({ texto }) => texto.trimEnd()),
    ['um', 'dois'],
  );
});

/** Scripts that would not work on Windows must not work here. */
for (const [erro, de, para, saida] of [
  [
    'a dollar sign in the type’s source',
    '"RAW"',
    '"$RAW"',
    'a impressora recusou o trabalho (erro 1804)\r\n',
  ],
  [
    'a function that is not imported',
    'extern bool EndPagePrinter',
    'extern bool Outra',
    "The name 'EndPagePrinter' does not exist in the current context\r\n",
  ],
  [
    'a page before its document',
    '= StartDocPrinter(alca, 1, ref documento);',
    '= 1;',
    'a impressora recusou a pagina (erro 3003)\r\n',
  ],
  [
    'an error that nobody catches',
    /\} catch \{\n[^}]*\}\n$/,
    '} finally { }',
    /^#< CLIXML\r\n.*Exception calling "Enviar"/s,
  ],
  ['a wrapped message', '.GetBaseException()', '', /^Exception calling "Enviar" with "2" argument/],
  ['a document that stays open', 'finally { EndDocPrinter(alca); }', 'finally { }', ''],
] as const) {
  test(`PowerShell and the spooler are strict about ${erro}`, () => {
    const { pasta, papel } = windows(TERMICA);
    const arquivo = join(pasta, 'cupom.bin');
    writeFileSync(arquivo, 'oi\n');
    const quebrado = SCRIPT.replace(de, para);
    assert.notEqual(quebrado, SCRIPT);
    const impressora = saida instanceof RegExp ? 'Outra' : '';
    const { stderr } = spawnSync('powershell.exe', ['-EncodedCommand', comandoCodificado(quebrado)], {
      encoding: 'utf8',
      env: { ...process.env, NUVRADELIVERY_ARQUIVO: arquivo, NUVRADELIVERY_IMPRESSORA: impressora },
    });
    assert.match(stderr, saida instanceof RegExp ? saida : new RegExp(`^${saida.replace(/[()]/g, '\\$&')}$`));
    assert.deepEqual(papel(), []);
  });
}
