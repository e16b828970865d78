import { mesmaOrigem } from '../base/enderecos.ts';
import type { EsperaDoNuvraOs } from '../paginas/nuvraos-abrindo/contrato.ts';
import type { ServiceOrderKeeper } from './cuidador.ts';
import { ENDERECO_DO_NUVRA_OS } from './ligacao.ts';

interface Opcoes {
  aba: {
    /** Empty while nothing has loaded; null while there is no tab. */
    enderecoAgora(): string | null;
    mostrar(endereco: string): void;
    mostrarEsperaDoNuvraOs(espera: EsperaDoNuvraOs): void;
  };
  cuidador: Pick<ServiceOrderKeeper, 'arrancar' | 'decidir' | 'enderecoDeEntrada' | 'estado'>;
  /** The proof of who is signed in; null when nobody is. */
  prova(): Promise<string | null>;
  disponivel(): boolean;
}

/** What the service-order program's tab does when it is shown, and when its waiting page asks for another try. */
export function criarFluxoDaAba({ aba, cuidador, prova, disponivel }: Opcoes) {
  let decidindo = false;

  async function entrarNoNuvraOs(): Promise<void> {
    const quem = await prova();
    const entrada = quem && (await cuidador.enderecoDeEntrada(quem));
    // Its own front page has a sign-in for whoever comes without one.
    aba.mostrar(entrada || `${ENDERECO_DO_NUVRA_OS}/`);
  }

  async function arrancar(): Promise<void> {
    aba.mostrarEsperaDoNuvraOs({ passo: 'baixando' });
    let contado = 'baixando';
    const subida = await cuidador.arrancar(({ passo }) => {
      if (passo !== contado) aba.mostrarEsperaDoNuvraOs({ passo });
      contado = passo;
    });
    if (subida?.ok) return entrarNoNuvraOs();
    if (subida) aba.mostrarEsperaDoNuvraOs({ estado: 'falhou', erro: subida.erro });
  }

  return {
    entrarNoNuvraOs,

    async cuidarDaAbaNuvraOs(): Promise<void> {
      // Whoever is still looking acts for both.
      if (decidindo || !disponivel() || aba.enderecoAgora() === null) return;
      decidindo = true;
      const decisao = cuidador.decidir(await cuidador.estado());
      decidindo = false;
      if (decisao === 'aguardar') return;
      if (decisao !== 'carregar') return arrancar();
      if (!mesmaOrigem(aba.enderecoAgora() ?? '', ENDERECO_DO_NUVRA_OS)) return entrarNoNuvraOs();
    },
  };
}
