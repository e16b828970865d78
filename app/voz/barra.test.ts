import { deepEqual, equal } from 'node:assert/strict';
import { test } from 'node:test';
import { atenderOMicrofone, type Ouvido } from './barra.ts';
import { criarVozNoPrograma } from './voz.ts';

const SOM = new Uint8Array(8);

/** The recordings are heard in the order in which the test says what they hold. */
function montar(ouvido: Partial<Ouvido> = {}) {
  const idas: string[] = [];
  const esperando: ((dita: string | null) => void)[] = [];
  const dicas: string[] = [];
  const voz = criarVozNoPrograma({
    programa: {
      trocar: (aba) => idas.push(aba),
      noCaixa: async () => null,
      naVitrine: async () => null,
      abrirNaVitrine: () => {},
    },
    semOChamado: (frase) => frase.replace(/^Vuzevi\W*/, '').trim(),
  });
  const microfone = atenderOMicrofone({
    voz,
    ouvido: {
      pronto: () => true,
      preparar: async () => true,
      ouvir: (_, dica) => {
        dicas.push(dica);
        return new Promise((ouvir) => esperando.push(ouvir));
      },
      ...ouvido,
    },
    lerIA: () => ({ nomeDaIA: 'Vuzevi', generoDaIA: 'feminina' }),
  });
  /** Whoever speaks; the answer comes once the ear has said what it heard. */
  const falar = async (exigeChamado = false) => {
    const resposta = microfone.comando(SOM, { exigeChamado });
    await new Promise(setImmediate);
    const ouvir = esperando.at(-1) ?? (() => {});
    return { resposta, ouvir };
  };
  return { microfone, falar, idas, dicas };
}

test('a sentence that is heard is carried out and answered', async () => {
  const { falar, idas, dicas } = montar();
  const { resposta, ouvir } = await falar();
  ouvir('Abre o WhatsApp.');
  deepEqual(await resposta, {
    fase: 'feito',
    silencio: false,
    ouvido: 'Abre o WhatsApp.',
    comando: { tipo: 'aba', onde: 'programa', aba: 'whatsapp', nome: 'WhatsApp' },
    resposta: 'Abrindo WhatsApp.',
    paraLer: 'Abrindo WhatsApp.',
    genero: 'feminina',
  });
  deepEqual(idas, ['whatsapp']);
  equal(dicas[0]?.startsWith('Vuzevi Dashboard, Vitrine'), true);
});

test('two sentences in a row do not cross, and a customer talking stops neither', async () => {
  const { falar, idas, microfone } = montar();
  const primeira = await falar(true);
  const freguesa = await falar(true);
  freguesa.ouvir('abre o encarte');
  equal((await freguesa.resposta).fase, 'ignorada');
  const segunda = await falar(true);
  segunda.ouvir('Vuzevi, abre a vitrine');
  equal((await segunda.resposta).resposta, 'Abrindo Vitrine.');
  primeira.ouvir('Vuzevi, abre o WhatsApp');
  equal((await primeira.resposta).fase, 'cancelada');

  const terceira = await falar();
  microfone.cancelar();
  terceira.ouvir('abre o início');
  equal((await terceira.resposta).fase, 'cancelada');
  deepEqual(idas, ['vitrine']);
});

test('what was not heard changes nothing, and is said unless the microphone is always open', async () => {
  const { falar, microfone } = montar();
  for (const [exigeChamado, resposta] of [
    [false, 'Não consegui ouvir. Fale de novo, perto do microfone.'],
    [true, ''],
  ] as const) {
    const fala = await falar(exigeChamado);
    fala.ouvir(null);
    equal((await fala.resposta).resposta, resposta);
  }
  equal((await microfone.comando(new Uint8Array())).fase, 'vazio');
  const quebrado = montar({ ouvir: () => Promise.reject(new Error('sem memória')) });
  equal((await quebrado.microfone.comando(SOM)).resposta, 'Não consegui ouvir agora.');

  let preparos = 0;
  const novo = montar({
    pronto: () => false,
    preparar: async () => {
      preparos++;
      throw new Error('sem internet');
    },
  });
  equal((await novo.microfone.comando(SOM)).fase, 'preparando');
  equal(preparos, 1);
});
