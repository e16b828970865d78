/*
 * Tests the answers that the tab gets from the WhatsApp connection, using the real connection
 * class without ever connecting it. The connection is made only when a question needs it, and
 * several tests depend on whether it exists yet. Where a sent message or a stored file is needed,
 * one method or the media store is replaced.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ConexaoWhatsapp, type OpcoesDaConexao } from '../conexao.ts';
import { perguntasDaConexao } from './perguntas.ts';

const ANA = '5511988887777';

function montar(opcoes: Partial<OpcoesDaConexao> = {}) {
  let aberta: ConexaoWhatsapp | undefined;
  const conexao = () => {
    aberta ??= new ConexaoWhatsapp({ pastaDaSessao: '', ...opcoes });
    return aberta;
  };
  const faladas: string[] = [];
  const salvos: string[] = [];
  const perguntas = perguntasDaConexao({
    conexao,
    // Looks without creating, unlike `conexao`, so `existe` can tell whether a question started
    // anything.
    existente: () => aberta,
    lojaFalou: (telefone) => faladas.push(telefone),
    async salvarArquivo(nome) {
      salvos.push(nome);
      return { ok: true, caminho: nome };
    },
  });
  return { perguntas, conexao, existe: () => aberta !== undefined, faladas, salvos };
}

test('a question about one message starts nothing where WhatsApp is not used', async () => {
  const { perguntas, existe } = montar();
  for (const resposta of [
    perguntas.midia('A1'),
    perguntas.salvarMidia('A1', 'a.pdf'),
    perguntas.reagir(ANA, 'A1', '👍'),
    perguntas.apagarConversa(ANA),
  ]) {
    assert.deepEqual(await resposta, { ok: false, erro: 'o WhatsApp não está conectado' });
  }
  assert.deepEqual(perguntas.statusDosContatos(), { ok: true, pessoas: [] });
  assert.equal(existe(), false);
});

test('only what really left tells the robot that a person has taken over', async () => {
  const { perguntas, conexao, faladas } = montar();
  assert.partialDeepStrictEqual(await perguntas.enviar(ANA, 'Já vai!'), { ok: false });
  assert.deepEqual(faladas, []);
  // Only the sending is replaced; what follows a success still runs, including reading the
  // conversation again, which is null as Ana has none.
  conexao().enviar = async () => ({ ok: true, id: 'B1', conversa: null });
  assert.deepEqual(await perguntas.enviar(ANA, 'Já vai!'), { ok: true, id: 'B1', conversa: null });
  assert.deepEqual(faladas, [ANA]);
});

test('of thousands of conversations only the newest and the open one bring what was said in them', () => {
  const { perguntas, conexao } = montar();
  // A higher `i` is a newer message, and the list comes newest first: the number ending in 0000 is
  // the oldest, at index 999.
  for (let i = 0; i < 1000; i++) {
    const mensagem = { id: `${i}`, nome: null, minha: false, quando: i, tipo: 'texto', texto: 'oi' } as const;
    conexao().caixaDeEntrada.registrar({ ...mensagem, telefone: `${5511900000000 + i}` });
  }
  const comMensagens = (aberta?: string) =>
    perguntas.situacao(aberta).conversas.flatMap((uma, i) => (uma.mensagens.length > 0 ? i : []));
  // The first 200 keep their messages, and so does the open one, though it is last and its number
  // was written in another form.
  assert.deepEqual(comMensagens('(11) 90000-0000'), [...Array(200).keys(), 999]);
  assert.equal(comMensagens().length, 1000);
});

test('after a restart a file opens and is saved as what its message says it is', async () => {
  // The store returns bare bytes, so type and name can come only from the registered message.
  const guardaDeMidias = { guardar() {}, ler: () => Buffer.from('%PDF'), tem: () => true };
  const { perguntas, conexao, salvos } = montar({ guardaDeMidias });
  conexao().caixaDeEntrada.registrar({
    id: 'A1',
    telefone: ANA,
    nome: 'Ana',
    minha: false,
    quando: Date.now(),
    tipo: 'documento',
    texto: '📎 nota.pdf',
    midia: true,
    mime: 'application/pdf',
    nomeDoArquivo: 'nota.pdf',
  });
  assert.deepEqual(await perguntas.midia('A1'), {
    ok: true,
    mime: 'application/pdf',
    nome: 'nota.pdf',
    base64: 'JVBERg==',
  });
  // With an empty name from the page, the one in the message is proposed.
  await perguntas.salvarMidia('A1', '');
  assert.deepEqual(salvos, ['nota.pdf']);
});
