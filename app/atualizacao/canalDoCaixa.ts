import { existsSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { gravarInteiro } from '../base/arquivos.ts';
import { extrair } from '../base/extrair.ts';
import { mensagemDe } from '../base/resposta.ts';
import type { Canal } from './canal.ts';
import type { Cobrador, PackageInfo, Pacote } from './cobrador.ts';
import { apagarAosPoucos } from './pastas.ts';
import {
  etiquetaDoBuild,
  INTEIRO,
  lerMarca,
  MARCAS,
  marcarQueOPacoteSubiu,
  oPacoteJaSubiuAqui,
  pacoteDaqui,
  pastaDoRuntime,
  trocarPasta,
} from './pastasDoCaixa.ts';

interface SeedResult {
  /** This call put a package in place. */
  semeou: boolean;
  motivo: string;
  publicadoEm?: string;
  pasta?: string;
  /** The package that was replaced because it does not come up. */
  ruim?: string;
}

interface Opcoes {
  canal: Pick<Canal, 'lerAOnda' | 'recebeOTeste'>;
  cobrador: Cobrador;
  dirDados: string;
  log(linha: string): void;
  runtime?: string;
}

interface Tipo {
  pacote: Pacote;
  /** In the verdicts. */
  nome: string;
  semDownload: string;
  /** Says, in a folder that is named after every shop's package, that another one lies there. */
  marca: string;
  /** Begins the names of the folders beside it. */
  trabalho: string;
}

const TESTE: Tipo = {
  pacote: 'nuvrapdv-teste',
  nome: 'pacote-de-teste',
  semDownload: 'download-do-teste-falhou',
  marca: MARCAS.teste,
  trabalho: '.canal',
};

const ANTERIOR: Tipo = {
  pacote: 'nuvrapdv-anterior',
  nome: 'pacote-anterior',
  semDownload: 'download-do-anterior-falhou',
  marca: MARCAS.anterior,
  trabalho: '.anterior',
};

/**
 * The loader of the point of sale knows one package, that of every shop. Just before it runs, and after it has failed,
 * this puts another one where it looks: the one on trial, or the one from before. Nothing here throws; whatever fails
 * leaves the loader's folders as they were.
 */
export function criarCanalDoCaixa({ canal, cobrador, dirDados, log, runtime = pastaDoRuntime() }: Opcoes) {
  const testeRuim = join(dirDados, 'canal-teste-ruim.txt');
  const deTodosRuim = join(dirDados, 'pacote-de-todos-ruim.txt');

  const pastaDe = ({ publicadoEm }: PackageInfo) => join(runtime, etiquetaDoBuild(publicadoEm));
  const estaNoLugar = (pasta: string, { marca }: Tipo, { publicadoEm }: PackageInfo) =>
    lerMarca(join(pasta, marca)) === publicadoEm && existsSync(join(pasta, INTEIRO));

  /** Answers why the package is not in its place; empty when it is. */
  async function colocar(
    { pacote, nome, marca, trabalho, semDownload }: Tipo,
    { publicadoEm, tamanho, sha256 }: PackageInfo,
    lugar: string,
    podeTrocar = () => true,
  ): Promise<string> {
    const zip = await cobrador.baixar(pacote);
    if (!zip) return semDownload;
    if (Number.isFinite(tamanho) && zip.length !== tamanho) return `${nome}-incompleto`;
    const [nova, velha] = [`${lugar}${trabalho}-novo`, `${lugar}${trabalho}-velho`] as const;
    try {
      await Promise.all([nova, velha].map(apagarAosPoucos));
      const defeito = await abrirPacote(zip, sha256, nova, nome);
      if (defeito) return `${nome}-torto: ${defeito}`;
      if (!podeTrocar()) return 'tarde-demais';
      gravarInteiro(join(nova, marca), publicadoEm);
      // Last of all: by its name, the loader would run this folder rather than the one in place.
      gravarInteiro(join(nova, INTEIRO), new Date().toISOString());
      trocarPasta(lugar, nova, velha);
    } catch (erro) {
      return `não deu para trocar a pasta: ${curta(erro)}`;
    } finally {
      await apagarAosPoucos(nova).catch(() => {});
    }
    await apagarPacote(velha).catch(() => {});
    return '';
  }

  async function semearTeste(podeTrocar: () => boolean): Promise<SeedResult> {
    const [todos, teste] = await Promise.all([cobrador.lerInfo('nuvrapdv'), cobrador.lerInfo(TESTE.pacote)]);
    if (!teste) return nao('sem-pacote-de-teste');
    if (!todos) return nao('sem-pacote-de-todos');
    if (!veioDepois(teste, todos)) return nao('teste-nao-e-mais-novo');
    const { publicadoEm } = teste;
    if (lerMarca(testeRuim) === publicadoEm) return nao('pacote-de-teste-ja-falhou');
    const pasta = pastaDe(todos);
    if (estaNoLugar(pasta, TESTE, teste)) {
      return { semeou: false, motivo: 'ja-esta-em-teste', publicadoEm, pasta };
    }
    const motivo = await colocar(TESTE, teste, pasta, podeTrocar);
    if (motivo) return nao(motivo);
    log(`🧪 Pacote de TESTE preparado (${publicadoEm}) em ${pasta}`);
    return { semeou: true, motivo: 'semeado', publicadoEm, pasta };
  }

  async function semearAnterior(): Promise<SeedResult> {
    const [todos, anterior] = await Promise.all([
      cobrador.lerInfo('nuvrapdv'),
      cobrador.lerInfo(ANTERIOR.pacote),
    ]);
    if (!anterior) return nao('sem-pacote-anterior');
    if (!todos) return nao('sem-pacote-de-todos');
    if (!veioDepois(todos, anterior)) return nao('anterior-nao-e-mais-velho');
    const { publicadoEm } = anterior;
    const pasta = pastaDe(todos);
    if (!existsSync(join(pasta, ANTERIOR.marca)) && oPacoteJaSubiuAqui(pasta)) {
      return nao('o-pacote-de-todos-ja-subiu-aqui');
    }
    if (estaNoLugar(pasta, ANTERIOR, anterior)) {
      return { semeou: false, motivo: 'ja-esta-no-anterior', publicadoEm, pasta };
    }
    const motivo = await colocar(ANTERIOR, anterior, pasta);
    if (motivo) return nao(motivo);
    const ruim = todos.publicadoEm;
    anotar(deTodosRuim, ruim);
    log(`⏪ O pacote de todos (${ruim}) não subiu: o caixa vai abrir com o ANTERIOR (${publicadoEm}).`);
    return { semeou: true, motivo: 'anterior-no-lugar', publicadoEm, ruim, pasta };
  }

  return {
    /** `aindaPode` answers false once the till has gone on without waiting. */
    async antesDeArrancar(aindaPode: () => boolean): Promise<SeedResult> {
      await canal.lerAOnda();
      if (!canal.recebeOTeste()) return nao('nao-e-conta-de-teste');
      return semearTeste(aindaPode).catch(indisponivel);
    },

    pacoteDaqui: () => pacoteDaqui(runtime),

    aoSubir: () => marcarQueOPacoteSubiu(runtime),

    /** The loader fetches every shop's package again, and this one is not tried any more. */
    async aoNaoSubirComTeste({ pasta, publicadoEm }: SeedResult): Promise<void> {
      if (publicadoEm) anotar(testeRuim, publicadoEm);
      if (pasta) await apagarPacote(pasta);
      log('🧪 O pacote de teste não subiu: voltei para o pacote de todos.');
    },

    aoNaoSubirComTodos: (): Promise<SeedResult> => semearAnterior().catch(indisponivel),

    async aoNaoSubirComOAnterior({ pasta }: SeedResult): Promise<void> {
      if (pasta && existsSync(join(pasta, ANTERIOR.marca))) await apagarPacote(pasta);
      rmSync(deTodosRuim, { force: true });
      log('⏪ O pacote anterior também não subiu: a culpa não era do pacote. Voltei para o de todos.');
    },

    /** In ms since 1970; 0 for a shop that runs every shop's package, and when nobody tells. */
    async quandoFoiPublicado(): Promise<number> {
      await canal.lerAOnda();
      if (!canal.recebeOTeste()) return 0;
      const pacotes = (['nuvrapdv', TESTE.pacote] as const).map((um) =>
        cobrador.lerInfo(um).catch(() => null),
      );
      const quando = (await Promise.all(pacotes)).map((info) => Date.parse(info?.publicadoEm ?? '') || 0);
      return Math.max(...quando);
    },
  };
}

const nao = (motivo: string): SeedResult => ({ semeou: false, motivo });
const curta = (erro: unknown): string => mensagemDe(erro).slice(0, 120);
const indisponivel = (erro: unknown): SeedResult => nao(`canal-indisponivel: ${curta(erro)}`);

/** False also when one of the times is none. */
const veioDepois = (um: PackageInfo, outro: PackageInfo): boolean =>
  Date.parse(um.publicadoEm) > Date.parse(outro.publicadoEm);

/** Answers what is wrong with it; empty for a good one. */
async function abrirPacote(
  zip: Uint8Array<ArrayBuffer>,
  sha256: string,
  pasta: string,
  nome: string,
): Promise<string> {
  const soma = sha256 && Buffer.from(await crypto.subtle.digest('SHA-256', zip)).toString('hex');
  if (soma !== sha256) return 'não bate com o publicado';
  try {
    await extrair(zip, pasta);
  } catch (erro) {
    return curta(erro);
  }
  if (existsSync(join(pasta, 'nuvrapdv', 'main.py'))) return '';
  return `o ${nome.replaceAll('-', ' ')} não tem nuvrapdv/main.py`;
}

/** Its mark goes first: what an antivirus holds back of the rest is then no package any more. */
async function apagarPacote(pasta: string): Promise<void> {
  await apagarAosPoucos(join(pasta, INTEIRO));
  await apagarAosPoucos(pasta);
}

function anotar(arquivo: string, texto: string): void {
  try {
    gravarInteiro(arquivo, texto);
  } catch {
    // The package is judged once more than it need be.
  }
}
