import { renameSync } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { ESPERAS_POR_UM_PROGRAMA_MS, falhaDoDisco, insistir } from '../base/arquivos.ts';
import { QUEDA } from '../base/baixar.ts';
import { extrair } from '../base/extrair.ts';
import { lerRegistro } from '../base/registro.ts';
import { type Descida, desistir, pedirArquivo } from './descida.ts';
import { cargaValida } from './inteira.ts';
import { apagarAosPoucos, pastaDeExtracao, pastaPendente, tirarDoCaminho } from './pastas.ts';
import { foiRecusada, recusar } from './recusadas.ts';
import { precisaAtualizar } from './versoes.ts';

type PayloadDownloadResult = { baixou: true; versao: string } | { baixou: false; motivo: string };

type Opcoes = Descida & { versaoAtual: string };

/** Brings the published program folder and lays it ready for the next start. The running one is not touched. */
export async function baixarSeHouverNovidade(opcoes: Opcoes): Promise<PayloadDownloadResult> {
  const { publicado, versaoAtual, dirDados, buscar } = opcoes;
  const { versao, url, sha256 } = publicado;
  try {
    if (!precisaAtualizar(versaoAtual, versao)) desistir('já está na versão mais nova');
    if (!url || !sha256) desistir('publicação sem url ou sha256');
    if (foiRecusada(dirDados, sha256)) desistir('esta carga já veio e não trouxe versão nova');

    const resposta = await pedirArquivo('carga', url, buscar);
    const zip = new Uint8Array(await resposta.arrayBuffer().catch(() => desistir(QUEDA)));
    const soma = Buffer.from(await crypto.subtle.digest('SHA-256', zip)).toString('hex');
    if (soma !== sha256) desistir('o arquivo baixado não bate com o publicado');
    await preparar(zip, opcoes);
    return { baixou: true, versao };
  } catch (erro) {
    return { baixou: false, motivo: falhaDoDisco(erro) };
  }
}

async function preparar(zip: Uint8Array, { publicado, versaoAtual, dirDados }: Opcoes): Promise<void> {
  const pasta = pastaDeExtracao(dirDados, publicado.versao);
  await apagarAosPoucos(pasta);
  try {
    await mkdir(pasta, { recursive: true });
    await extrair(zip, pasta);
    const { falta } = cargaValida(pasta);
    if (falta.length > 0) desistir(`carga incompleta: ${falta.join(', ')}`);
    const { version } = lerRegistro(pasta);
    if (!precisaAtualizar(versaoAtual, version)) {
      recusar(dirDados, publicado.sha256);
      desistir(`a carga publicada como ${publicado.versao} traz a versão ${version}`);
    }
    await insistir(async () => deixarPendente(pasta, pastaPendente(dirDados)), ESPERAS_POR_UM_PROGRAMA_MS);
  } catch (erro) {
    await apagarAosPoucos(pasta).catch(() => {});
    throw erro;
  }
}

/** In one stretch: a program that ends in between would have neither the old payload nor the new one. */
function deixarPendente(pasta: string, pendente: string): void {
  tirarDoCaminho(pendente);
  renameSync(pasta, pendente);
}
