import { useEffect, useState } from 'preact/hooks';
import { respostaDe } from '../../pecas/respostas.ts';
import type { AttendantChanges, AttendantRecord } from '../contrato.ts';
import { ChaveDaIA } from '../ia/chave.tsx';
import { NomeDaIA } from '../ia/nome.tsx';
import { useMesa } from '../mesa/mesa.ts';
import { Ajustes } from './ajustes.tsx';
import { Respostas } from './respostas.tsx';
import { VozDasRespostas } from './voz.tsx';

const MS_ENTRE_OLHADAS = 15_000;

/** Whether and how the robot answers in the shop's place. */
export function PainelDeAtendimento({ aFrente }: { aFrente: boolean }) {
  const { ponte } = useMesa();
  const { atendimento, definirAtendimento } = ponte;
  const [registro, guardar] = useState<AttendantRecord | null>(null);
  const [falha, dizer] = useState('');

  // The tray and the other screens change it too.
  useEffect(() => {
    if (!aFrente || !atendimento) return;
    respostaDe<AttendantRecord>(atendimento(), 'o programa não respondeu').then((resposta) => {
      if ('previa' in resposta) guardar(resposta);
      else dizer(`Não consegui abrir o atendimento: ${resposta.erro}`);
    });
  }, [aFrente]);

  /** How the voice and the AI are doing changes without anybody touching these settings; what is being typed stays. */
  async function olharDeNovo(): Promise<void> {
    const resposta = await atendimento?.().catch(() => null);
    if (!resposta || !('previa' in resposta)) return;
    const { vozSituacao, gemini } = resposta;
    guardar((atual) => atual && { ...atual, ...(vozSituacao && { vozSituacao }), ...(gemini && { gemini }) });
  }
  const temOQueOlhar = Boolean(registro?.vozSituacao || registro?.gemini);
  useEffect(() => {
    if (!aFrente || !temOQueOlhar) return;
    const relogio = setInterval(olharDeNovo, MS_ENTRE_OLHADAS);
    return () => clearInterval(relogio);
  }, [aFrente, temOQueOlhar]);

  /** Answers why it was not saved; empty when it was. */
  async function salvar(mudancas: AttendantChanges): Promise<string> {
    if (!definirAtendimento) return 'este programa não deixa mudar o atendimento daqui';
    const resposta = await respostaDe<AttendantRecord>(
      definirAtendimento(mudancas),
      'o programa não respondeu',
    );
    if (!('previa' in resposta)) return resposta.erro;
    guardar(resposta);
    return resposta.recusadas.map(({ titulo, motivo }) => `${titulo}: ${motivo}`).join(' ');
  }

  if (!registro) return <p class="vazio">{falha || 'Abrindo o atendimento…'}</p>;
  return (
    <div class="atendente">
      <Ajustes registro={registro} aoSalvar={salvar} />
      <VozDasRespostas registro={registro} aoSalvar={salvar} />
      {registro.gemini && ponte.gemini && (
        <ChaveDaIA
          gemini={registro.gemini}
          ligado={registro.ligado}
          aoMudar={(novo) => guardar({ ...registro, ...novo })}
          aoTestar={olharDeNovo}
        />
      )}
      {registro.nomeDaIA !== undefined && <NomeDaIA registro={registro} aoSalvar={salvar} />}
      <Respostas respostas={registro.respostas} aoSalvar={(respostas) => salvar({ respostas })} />
    </div>
  );
}
