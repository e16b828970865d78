import { DISCO_CHEIO } from '../base/arquivos.ts';
import { mensagemDe } from '../base/resposta.ts';
import type { Canal } from './canal.ts';
import { desistir } from './descida.ts';
import { comoAtualizar, type VersionManifest } from './ponteiro.ts';
import type { Procura } from './procura.ts';
import { precisaAtualizar } from './versoes.ts';

interface Opcoes {
  canal: Pick<Canal, 'lerPublicado'>;
  procura: Pick<Procura, 'baixarACarga' | 'trazerInstalador' | 'versaoBaixada'>;
  /** The running version, and that of the Electron it runs on. */
  versao: string;
  motor: string;
  barra: {
    avisarVersaoNova(versao: string): void;
    avisarAndamentoDaAtualizacao(texto: string): void;
  };
  perguntar(versao: string): Promise<boolean>;
  explicar(motivo: string): void;
  /** Each ends the program; false when the shopkeeper would rather stay. */
  reiniciar(versao: string): Promise<boolean>;
  instalar(publicado: VersionManifest, caminho: string): Promise<boolean>;
}

/** The shopkeeper has touched the notice in the tab bar, and wants the new version now. */
export function criarAtualizacaoNaHora(opcoes: Opcoes): () => Promise<void> {
  const { canal, procura, versao: rodando, motor, barra, perguntar, explicar, reiniciar, instalar } = opcoes;
  let atualizando = false;

  async function entrar(versao: string, fechar: () => Promise<boolean>): Promise<void> {
    if (await perguntar(versao)) {
      barra.avisarAndamentoDaAtualizacao(`⚠️ Instalando a versão ${versao}: o programa fecha e abre sozinho…`);
      if (await fechar()) return;
    }
    barra.avisarAndamentoDaAtualizacao('');
    barra.avisarVersaoNova(versao);
  }

  /** Throws the reason when there is nothing to enter. */
  async function atualizar(): Promise<void> {
    const { publicado } = await canal.lerPublicado();
    const pronta = procura.versaoBaixada();
    if (!publicado || !precisaAtualizar(pronta || rodando, publicado.versao)) {
      if (pronta) return entrar(pronta, () => reiniciar(pronta));
      return desistir(publicado ? JA_ESTA : SEM_SERVIDOR);
    }
    const { versao } = publicado;
    switch (comoAtualizar(publicado, motor)) {
      case 'carga': {
        barra.avisarAndamentoDaAtualizacao(`Baixando a versão ${versao}…`);
        const falha = await procura.baixarACarga(publicado);
        if (procura.versaoBaixada() !== versao) {
          desistir(`O download não terminou (${falha === DISCO_CHEIO ? falha : 'confira a internet'}).`);
        }
        return entrar(versao, () => reiniciar(versao));
      }
      case 'instalador': {
        barra.avisarAndamentoDaAtualizacao(`Baixando a versão ${versao} (programa completo)…`);
        const baixado = await procura.trazerInstalador(publicado);
        if (!baixado.ok) return desistir(`O instalador não baixou: ${baixado.motivo}.`);
        return entrar(versao, () => instalar(publicado, baixado.caminho));
      }
      case 'nada':
        desistir('A versão publicada não tem o que este computador precisa para atualizar.');
    }
  }

  return async () => {
    if (atualizando) return;
    atualizando = true;
    try {
      await atualizar();
    } catch (erro) {
      barra.avisarAndamentoDaAtualizacao('');
      explicar(mensagemDe(erro) || 'erro desconhecido');
    }
    atualizando = false;
  };
}

const JA_ESTA = 'Este computador já está na versão mais nova.';
const SEM_SERVIDOR = 'Não consegui falar com o servidor (confira a internet).';
