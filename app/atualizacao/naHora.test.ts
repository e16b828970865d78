import assert from 'node:assert/strict';
import { test } from 'node:test';
import { DISCO_CHEIO } from '../base/arquivos.ts';
import { criarAtualizacaoNaHora } from './naHora.ts';
import type { VersionManifest } from './ponteiro.ts';

const carga = {
  versao: '1.1.0',
  url: 'a',
  sha256: 'b',
  electron: '45.0.0',
  instalador: 'c',
  sha256_instalador: 'd',
};
const outroMotor = { ...carga, electron: '46.0.0' };

interface Caso {
  publicado: VersionManifest | null;
  /** Laid ready by a search of this run. */
  baixada?: string;
  /** What the download says; empty when it comes. */
  falha?: string;
  responde?: boolean;
  /** A receipt holds the program back. */
  fica?: boolean;
}

/** One touch on the notice in the bar, and all that the shopkeeper then sees, in order. */
async function tocar({ publicado, baixada = '', falha = '', responde = true, fica = false }: Caso) {
  const visto: string[] = [];
  const fechar = (como: string) => async () => {
    visto.push(fica ? 'ficou aberto' : como);
    return !fica;
  };
  const atualizar = criarAtualizacaoNaHora({
    canal: { lerPublicado: async () => ({ de: '', publicado }) },
    procura: {
      versaoBaixada: () => baixada,
      async baixarACarga({ versao }) {
        if (!falha) baixada = versao;
        return falha;
      },
      trazerInstalador: async () =>
        falha ? { ok: false, motivo: falha } : { ok: true, caminho: 'instalador.exe' },
    },
    versao: '1.0.0',
    motor: '45.0.0',
    barra: {
      avisarVersaoNova: (versao) => visto.push(`barra: há a ${versao}`),
      avisarAndamentoDaAtualizacao: (texto) => visto.push(`barra: ${texto}`),
    },
    async perguntar(versao) {
      visto.push(`instalar a ${versao}?`);
      return responde;
    },
    explicar: (motivo) => visto.push(motivo),
    reiniciar: fechar('reiniciou'),
    instalar: fechar('instalador'),
  });
  // The second touch falls into the first.
  await Promise.all([atualizar(), atualizar()]);
  return visto;
}

const BAIXANDO = 'barra: Baixando a versão 1.1.0…';
const BAIXANDO_TUDO = 'barra: Baixando a versão 1.1.0 (programa completo)…';
const INSTALANDO = 'barra: ⚠️ Instalando a versão 1.1.0: o programa fecha e abre sozinho…';
const DEPOIS = ['barra: ', 'barra: há a 1.1.0'];

for (const [nome, caso, visto] of [
  ['it comes and enters', { publicado: carga }, [BAIXANDO, 'instalar a 1.1.0?', INSTALANDO, 'reiniciou']],
  [
    'the shopkeeper puts it off',
    { publicado: carga, responde: false },
    [BAIXANDO, 'instalar a 1.1.0?', ...DEPOIS],
  ],
  [
    'a receipt did not come out',
    { publicado: carga, fica: true },
    [BAIXANDO, 'instalar a 1.1.0?', INSTALANDO, 'ficou aberto', ...DEPOIS],
  ],
  [
    'the line breaks',
    { publicado: carga, falha: 'a conexão caiu no meio do download' },
    [BAIXANDO, 'barra: ', 'O download não terminou (confira a internet).'],
  ],
  [
    'the disk is full',
    { publicado: carga, falha: DISCO_CHEIO },
    [BAIXANDO, 'barra: ', 'O download não terminou (o disco deste computador está cheio).'],
  ],
  [
    'it needs another Electron',
    { publicado: outroMotor },
    [BAIXANDO_TUDO, 'instalar a 1.1.0?', INSTALANDO, 'instalador'],
  ],
  [
    'the installer does not come',
    { publicado: outroMotor, falha: 'instalador: HTTP 503' },
    [BAIXANDO_TUDO, 'barra: ', 'O instalador não baixou: instalador: HTTP 503.'],
  ],
  [
    'the publication lacks what this computer needs',
    { publicado: { ...outroMotor, instalador: '' } },
    ['barra: ', 'A versão publicada não tem o que este computador precisa para atualizar.'],
  ],
  [
    'there is none',
    { publicado: { ...carga, versao: '1.0.0' } },
    ['barra: ', 'Este computador já está na versão mais nova.'],
  ],
  [
    'nobody answers',
    { publicado: null },
    ['barra: ', 'Não consegui falar com o servidor (confira a internet).'],
  ],
  [
    'a newer one is here than what is published by now',
    { publicado: carga, baixada: '1.2.0', falha: 'já está na versão mais nova' },
    ['instalar a 1.2.0?', INSTALANDO.replace('1.1.0', '1.2.0'), 'reiniciou'],
  ],
  [
    'nobody answers, and one is here',
    { publicado: null, baixada: '1.1.0' },
    ['instalar a 1.1.0?', INSTALANDO, 'reiniciou'],
  ],
] satisfies [string, Caso, string[]][]) {
  test(`the new version is wanted now, and ${nome}`, async () => {
    assert.deepEqual(await tocar(caso), visto);
  });
}
