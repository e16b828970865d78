import { useLayoutEffect, useRef } from 'preact/hooks';
import { Habitos } from '../../../whatsapp/habitosDaConversa.ts';
import { useValor } from '../../pecas/valor.ts';
import { useMesa } from '../mesa/mesa.ts';
import { type AcoesDoBalao, Balao } from './balao.tsx';
import type { Procura } from './busca.tsx';
import { chaveDa, type Mensagem } from './mensagens.ts';
import { useRolagem } from './rolagem.ts';

interface Props {
  telefone: string;
  mensagens: readonly Mensagem[];
  /** Ids of the messages that the search found. */
  achadas: readonly string[];
  procura: Procura | null;
  acoes: AcoesDoBalao;
}

/** The messages of one conversation, and at the end what is still on its way. */
export function Mensagens({ telefone, mensagens, achadas, procura, acoes }: Props) {
  const { envio } = useMesa();
  const saindo = useValor(envio.saindo).filter((esta) => esta.telefone === telefone);
  const caixa = useRef<HTMLDivElement>(null);
  useRolagem(caixa, mensagens, saindo.at(-1)?.vez);

  const atual = procura ? achadas[Math.min(procura.atual, achadas.length - 1)] : undefined;
  useLayoutEffect(() => {
    if (procura?.vez) caixa.current?.querySelector('.balao.atual')?.scrollIntoView({ block: 'center' });
  }, [procura?.vez]);

  let aSeguir = '';
  const linhas = Habitos.comSeparadores(mensagens)
    .toReversed()
    .map((linha) => {
      // A day keeps its element while its first message stays.
      if ('separador' in linha) return <Dia key={`dia-${aSeguir}`} rotulo={linha.separador} />;
      aSeguir = chaveDa(linha);
      return (
        <Balao
          key={aSeguir}
          mensagem={linha}
          telefone={telefone}
          achada={
            linha.id === atual && atual !== undefined
              ? 'atual'
              : achadas.includes(linha.id ?? '')
                ? 'achada'
                : ''
          }
          acoes={acoes}
        />
      );
    });
  return (
    <div ref={caixa} class="rolo" tabIndex={-1}>
      <ol class="mensagens">
        {linhas.toReversed()}
        {saindo.map(({ vez, texto, fria }) => (
          <li key={`saindo-${vez}`} class="balao minha saindo">
            <p class="texto">{texto}</p>
            <footer>
              {fria ? 'esperando a vez de sair' : 'saindo…'} <span class="recibo">🕓</span>
            </footer>
          </li>
        ))}
      </ol>
    </div>
  );
}

const Dia = ({ rotulo }: { rotulo: string }) => (
  <li class="dia">
    <span>{rotulo}</span>
  </li>
);
