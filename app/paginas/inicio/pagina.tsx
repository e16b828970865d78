/*
 * Puts the start page together and owns its state: the programs, the tips with the news, and the
 * one dialog that may be open. The lists are read at the start; the programs are read again on
 * focus, on aoMudar and after each dialog. Cards only ask for a dialog here, and its result comes
 * back through terminar.
 */
import './estilo.css';
import { render } from 'preact';
import { useCallback, useEffect, useState } from 'preact/hooks';
import { ehFalha } from '../../base/ponte/contrato.ts';
import { criarAviso, LugarDoAviso } from '../pecas/aviso.tsx';
import { Atalhos } from './atalhos.tsx';
import type { ProgramCard, StartPageCards } from './contrato.ts';
import { Instalacao, Remocao } from './dialogos.tsx';
import { Dicas, Novidades } from './dicas.tsx';
import { Programas } from './programas.tsx';

/**
 * Made once outside the component, so that drawing the page again keeps the same notice.
 */
const aviso = criarAviso(5000);

type Conversa = { sobre: 'instalar' | 'remover'; programa: ProgramCard };

function Pagina() {
  const [programas, setProgramas] = useState<ProgramCard[]>([]);
  const [cartoes, setCartoes] = useState<StartPageCards>({ cartoes: [], cartazes: [] });
  // One value for both dialogs, so they are never open together. It keeps the card as it was when
  // clicked, even if the list is read again meanwhile.
  const [conversa, setConversa] = useState<Conversa | null>(null);

  const lerProgramas = useCallback(async () => {
    const estado = await meusProgramas.estado();
    // A failed answer leaves the last good list on the screen.
    if (!ehFalha(estado)) setProgramas(estado.programas);
  }, []);
  const lerCartoes = useCallback(async () => {
    const novos = await meusProgramas.cartoes();
    // Tips and posters come in one answer, so asking for other tips replaces the posters too.
    if (!ehFalha(novos)) setCartoes(novos);
  }, []);

  useEffect(() => {
    lerProgramas();
    lerCartoes();
    addEventListener('focus', lerProgramas);
    return meusProgramas.aoMudar(lerProgramas);
  }, []);

  /** `erro` is empty when it went well. */
  const terminar = (certo: string, errado: string, erro: string) => {
    // The dialog goes away on failure as well; the reason is told in the notice.
    setConversa(null);
    lerProgramas();
    if (erro) aviso.mostrar(`${errado}: ${erro}`, 'ruim');
    else aviso.mostrar(certo, 'bom');
  };

  return (
    <main>
      <header>
        <h1>Meus programas</h1>
        <p>Uma conta só para todos. Instale só o que a sua loja usa — o painel continua leve.</p>
      </header>
      <Programas
        programas={programas}
        aoInstalar={(programa) => setConversa({ sobre: 'instalar', programa })}
        aoRemover={(programa) => setConversa({ sobre: 'remover', programa })}
      />
      <Atalhos />
      <Novidades cartazes={cartoes.cartazes} />
      <Dicas cartoes={cartoes.cartoes} aoPedirOutras={lerCartoes} />
      {conversa?.sobre === 'instalar' && (
        <Instalacao
          programa={conversa.programa}
          aoDesistir={() => setConversa(null)}
          aoTerminar={(erro) =>
            terminar(
              `✓ ${conversa.programa.nome} instalado — já está na barra de cima.`,
              'Não deu para instalar',
              erro,
            )
          }
        />
      )}
      {conversa?.sobre === 'remover' && (
        <Remocao
          programa={conversa.programa}
          aoDesistir={() => setConversa(null)}
          aoTerminar={(erro) =>
            terminar(`${conversa.programa.nome} removido deste computador.`, 'Não deu para remover', erro)
          }
        />
      )}
      <LugarDoAviso aviso={aviso} />
    </main>
  );
}

document.title = 'Meus programas';
render(<Pagina />, document.body);
