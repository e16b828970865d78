/*
 * Puts the start tab in the window and answers what its page asks over the bridge: the state of
 * the programs, installing, removing, tips and opening tabs. The state is worked out from the
 * caretaker and the till at each question; the one thing remembered here is the download size.
 * Whatever changes later is told to the page by the event `mudou`, and the progress of an
 * installation by `andou`.
 */
import type { Casa } from '../base/casa.electron.ts';
import { abrirNoNavegador } from '../base/janelas.electron.ts';
import { atenderPonte } from '../base/ponte/programa.electron.ts';
import { textoDe } from '../base/valores.ts';
import type { Abas } from '../janela/abas/abas.electron.ts';
import type { NuvraOs } from '../nuvraOs/nuvraOs.electron.ts';
import { type ContratoDoInicio, PONTE } from '../paginas/inicio/contrato.ts';
import type { Pdv } from '../pdv/pdv.electron.ts';
import { criarCartoes } from './cartoes.ts';
import { estadoDosProgramas } from './programas.ts';

interface Opcoes {
  abas: Abas;
  pdv: Pick<Pdv, 'instalado'>;
  nuvraOs: Pick<NuvraOs, 'cuidador' | 'disponivel' | 'instalado'>;
}

/** The tab "Meus programas". In a test run a page of the web may stand in its place, and gets nothing of it. */
export function criarInicio(casa: Casa, { abas, pdv, nuvraOs }: Opcoes): void {
  const { cuidador } = nuvraOs;
  const enderecoInicio = textoDe(casa.config.lerConfig().enderecoInicio);
  const cartoes = criarCartoes({ dirDados: casa.dirDados, site: casa.registro.enderecos.site });
  // In bytes. It stays 0 until a measurement succeeds, so after a failed one the next `estado`
  // asks again.
  let tamanho = 0;

  const aba = abas.acrescentar('inicio', {
    descansa: true,
    ...(enderecoInicio
      ? {
          endereco: () => enderecoInicio,
          // The maker's start page links wherever its owner publishes.
          solta: true,
          obedecer: (ordem) => (ordem === 'acao-abrir-aba-vitrine' ? () => abas.trocar('vitrine') : null),
        }
      : { ponte: 'inicio' }),
  });

  const programas = () =>
    estadoDosProgramas(
      {
        disponivel: nuvraOs.disponivel(),
        instalado: cuidador.motorExiste(),
        instalando: cuidador.estaInstalando(),
        tamanho,
      },
      pdv.instalado(),
    );

  /** The page does not wait for the internet: it is drawn again when the answer is there. */
  async function medir(): Promise<void> {
    // A known size ends it here, so a page that asks for `estado` again because of `mudou` starts
    // no second round.
    if (tamanho || !nuvraOs.disponivel() || cuidador.motorExiste()) return;
    tamanho = await cuidador.medirOMotor();
    if (tamanho) ponte.emitir('mudou', null);
  }

  function programasMudaram(): void {
    abas.atualizarBarra();
    // After a removal the customer may still be on the tab of the program that is gone; the bar is
    // updated first, then the start tab takes over.
    if (!nuvraOs.instalado() && abas.ativa() === 'os') abas.trocar('inicio');
    ponte.emitir('mudou', null);
  }

  // The functions above use `ponte` before it is declared, which works because they run from these
  // handlers, after the assignment.
  const ponte = atenderPonte<ContratoDoInicio>(
    PONTE,
    { pagina: aba.pagina },
    {
      estado() {
        void medir();
        return { programas: programas() };
      },
      async instalar(id) {
        if (id !== 'os' || !nuvraOs.disponivel()) {
          return { ok: false, erro: 'este programa não está disponível para a sua conta' };
        }
        const instalacao = await cuidador.instalar((andamento) => {
          // The zeros hold when the caretaker reports no numbers; `id` comes last, so nothing in
          // the report can replace it.
          ponte.emitir('andou', { recebido: 0, total: 0, ...andamento, id });
        });
        // Runs whatever the result says, so a refused installation also brings the page back in
        // line with the disk.
        programasMudaram();
        return instalacao;
      },
      async remover(id) {
        if (id !== 'os') return { ok: false, erro: 'este programa não pode ser removido' };
        const remocao = await cuidador.remover();
        programasMudaram();
        return remocao;
      },
      cartoes: () =>
        cartoes.proximos(
          programas()
            .filter(({ instalado }) => instalado)
            .map(({ id }) => id),
        ),
    },
    {
      abrir(id) {
        // The page sends a mere id; one that is not in the current list, such as a program this
        // shop may not see, opens nothing.
        const programa = programas().find((um) => um.id === id);
        // A tab that brings its program by itself is where it is installed.
        if (programa && (programa.instalado || !programa.instalavel)) abas.trocar(programa.aba);
      },
      abrirLink(url) {
        if (textoDe(url).startsWith('https://')) abrirNoNavegador(url);
      },
      abrirAba: abas.trocar,
    },
  );
}
