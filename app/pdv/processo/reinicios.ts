import { portaResponde } from '../../base/portaLocal.ts';
import { lerLigacao, PORTA_PDV } from '../ligacao.ts';
import type { PacoteDaqui } from './canal.ts';
import type { PdvKeeper, PdvRestartAnswer } from './cuidador.ts';
import { decidirNoArranque, decidirSeReinicia } from './decisoes.ts';
import { perguntarSeOCaixaEstaOcioso, quandoOPacoteFoiPublicado } from './perguntas.ts';

const MINUTOS_ENTRE_CONFERIDAS = 20;
const SEGUNDOS_ATE_CONFERIR_NO_ARRANQUE = 12;
const SEGUNDOS_ENTRE_TENTATIVAS = 10;
const TENTATIVAS_NO_ARRANQUE = 5;

/** What the till runs after a restart: a newer package, the same, or the one from before, since the newer did not come up. */
export type NewVersionAnswer =
  { ok: true; entrou: 'nova' | 'mesma' | 'anterior' } | Extract<PdvRestartAnswer, { ok: false }>;

function oQueEntrou(antes: PacoteDaqui | null, agora: PacoteDaqui | null): 'nova' | 'mesma' | 'anterior' {
  if (agora?.anterior && !antes?.anterior) return 'anterior';
  if (!agora || agora.build === antes?.build) return 'mesma';
  // Their names lie in the order of their publication.
  return antes && agora.build < antes.build ? 'anterior' : 'nova';
}

interface Rotina {
  /** The verdicts that let the till be restarted, with what the log says of each. */
  reiniciam: Readonly<Record<string, string>>;
  feito: string;
  naoDeu: string;
}

const COM_O_PROGRAMA_ABERTO: Rotina = {
  reiniciam: {
    'reiniciar-ocioso': '🧾 Pacote novo publicado e a tela do caixa está livre: reiniciando para pegá-lo',
    reiniciar: '🧾 Pacote novo publicado e o caixa está parado: reiniciando para pegá-lo',
  },
  feito: '🧾 Caixa reiniciado na versão nova',
  naoDeu: '🧾 Não deu para reiniciar',
};

const NO_ARRANQUE: Rotina = {
  reiniciam: {
    'reiniciar-no-arranque':
      '🧾 O caixa ficou de pé com o pacote de antes da atualização do programa: trocando agora',
  },
  feito: '🧾 Caixa na versão nova junto com o programa',
  naoDeu: '🧾 Não deu para trocar o caixa',
};

interface Opcoes {
  cuidador: Pick<
    PdvKeeper,
    'arrancadoEm' | 'arrancar' | 'emCurso' | 'estado' | 'reiniciarParaPegarAVersaoNova' | 'temFilho'
  >;
  /** Both ways to the maker's payment worker. */
  cobradores: string[];
  /** When the package of this shop's account was published; 0 when the shop runs everybody's. */
  publicadoParaAConta(): Promise<number>;
  pacoteDaqui(): PacoteDaqui | null;
  /** Signs the till's tab in again: its page runs the scripts of the old package. */
  recarregarOPdv(): Promise<unknown>;
  log(linha: string): void;
  buscar: typeof fetch;
  agora(): number;
}

/**
 * A running point of sale keeps the package with which it was started, and this program runs for weeks. So the till
 * is restarted for a newer one, at a moment when no sale is lost.
 */
export function criarReinicios(opcoes: Opcoes) {
  const { cuidador, cobradores, publicadoParaAConta, pacoteDaqui, recarregarOPdv, log, buscar, agora } =
    opcoes;
  const programaArrancouEm = agora();
  let reiniciando = false;
  let abaAtual = '';
  let saiuDoCaixaEm = 0;
  /** With a clock behind the maker's, a till restarted for this package would still look older than it. */
  let pacoteJaPego = 0;

  async function reiniciarOCaixa(porOrdemDoLojista = false): Promise<PdvRestartAnswer> {
    if (reiniciando) return { ok: false, erro: 'já estou reiniciando o caixa', podeForcar: false };
    reiniciando = true;
    try {
      return await cuidador.reiniciarParaPegarAVersaoNova({ porOrdemDoLojista });
    } finally {
      reiniciando = false;
    }
  }

  async function conferir<Veredito extends string>(
    julgar: (publicadoEm: number) => Promise<Veredito>,
    { reiniciam, feito, naoDeu }: Rotina,
  ) {
    if (reiniciando) return 'aguardar';
    // The maker is asked only where a newer package could enter now.
    const seHouvesse = await julgar(Number.POSITIVE_INFINITY);
    if (!(seHouvesse in reiniciam)) return seHouvesse;
    const publicadoEm =
      (await publicadoParaAConta().catch(() => 0)) || (await quandoOPacoteFoiPublicado(cobradores, buscar));
    if (publicadoEm && publicadoEm === pacoteJaPego) return 'ja-esta-novo';
    // Its answer takes its time, and a sale may have begun meanwhile.
    const veredito = await julgar(publicadoEm);
    if (!(veredito in reiniciam)) return veredito;

    log(reiniciam[veredito] ?? '');
    const resposta = await reiniciarOCaixa();
    if (resposta.ok) pacoteJaPego = publicadoEm;
    log(resposta.ok ? feito : `${naoDeu}: ${resposta.erro}`);
    return resposta.ok ? 'reiniciou' : 'falhou';
  }

  const conferirSeOCaixaEstaVelho = () =>
    conferir(async (publicadoEm) => {
      const caixaOcioso = abaAtual === 'pdv' ? await perguntarSeOCaixaEstaOcioso(buscar) : null;
      const arrancadoEm = cuidador.arrancadoEm();
      const temCaixaDePe = cuidador.temFilho() || arrancadoEm > 0;
      return decidirSeReinicia({
        publicadoEm,
        arrancadoEm,
        caixaOcioso,
        temCaixaDePe,
        abaAtual,
        saiuDoCaixaEm,
        agora: agora(),
      });
    }, COM_O_PROGRAMA_ABERTO);

  async function conferirOCaixaNoArranque() {
    const veredito = await conferir(async (publicadoEm) => {
      if (!(await portaResponde(PORTA_PDV))) return 'sem-caixa';
      const caixaOcioso = await perguntarSeOCaixaEstaOcioso(buscar);
      const arrancadoEm = cuidador.arrancadoEm();
      return decidirNoArranque({ publicadoEm, arrancadoEm, programaArrancouEm, caixaOcioso });
    }, NO_ARRANQUE);
    if (veredito === 'reiniciou') await recarregarOPdv().catch(() => {});
    return veredito;
  }

  function conferirDaquiA(segundos: number, tentativas: number): void {
    setTimeout(async () => {
      const veredito = await conferirOCaixaNoArranque();
      if (veredito === 'aguardar' && tentativas > 1) {
        conferirDaquiA(SEGUNDOS_ENTRE_TENTATIVAS, tentativas - 1);
      }
    }, segundos * 1000).unref();
  }

  return {
    reiniciarOCaixa,
    conferirSeOCaixaEstaVelho,
    conferirOCaixaNoArranque,

    /** The touch on the update button inside the till's page is the shopkeeper's order. */
    async atualizarOCaixa(): Promise<PdvRestartAnswer> {
      const resposta = await reiniciarOCaixa();
      return !resposta.ok && resposta.podeForcar ? reiniciarOCaixa(true) : resposta;
    },

    /** For the shopkeeper who does not want to wait. A till that does not run takes the new package by its start. */
    async pegarAVersaoNova(porOrdemDoLojista: boolean): Promise<NewVersionAnswer> {
      const antes = pacoteDaqui();
      const { portaAberta } = await cuidador.estado();
      const deNovo = portaAberta || cuidador.temFilho();
      const subida = await (deNovo ? reiniciarOCaixa(porOrdemDoLojista) : cuidador.arrancar());
      return subida.ok
        ? { ok: true, entrou: oQueEntrou(antes, pacoteDaqui()) }
        : { podeForcar: false, ...subida };
    },

    /** Starts an installed point of sale and waits for it; installs nothing. */
    async garantirOCaixaDePe(): Promise<boolean> {
      if (lerLigacao() && (await portaResponde(PORTA_PDV))) return true;
      const { portaAberta, intruso, exeExiste } = await cuidador.estado();
      if (portaAberta || !exeExiste) return portaAberta && intruso === null;
      // In the program's first minute the till's tab is starting it already.
      return (await (cuidador.emCurso() ?? cuidador.arrancar())).ok;
    },

    /** To be told of every change of tabs, the first included. */
    aoTrocarDeAba(aba: string): void {
      if (abaAtual === 'pdv' && aba !== 'pdv') saiuDoCaixaEm = agora();
      abaAtual = aba;
    },

    /** From now on the till is looked after by the clock. */
    vigiar(): void {
      conferirDaquiA(SEGUNDOS_ATE_CONFERIR_NO_ARRANQUE, TENTATIVAS_NO_ARRANQUE);
      setInterval(conferirSeOCaixaEstaVelho, MINUTOS_ENTRE_CONFERIDAS * 60_000).unref();
    },
  };
}
