import { useMemo, useState } from 'preact/hooks';
import { montarMenu, textoDoMenu } from '../../../whatsapp/atendente/menu.ts';
import { estaInteira, LETRAS } from '../../../whatsapp/atendente/opcoes.ts';
import { Chave } from '../../pecas/chave.tsx';
import type { AttendantChanges, AttendantRecord } from '../contrato.ts';
import {
  depoisDeSalvar,
  emLinhas,
  emOpcoes,
  escondeQueEAutomatico,
  mudancasDe,
  type Rascunho,
} from './formulario.ts';
import { Opcoes } from './opcoes.tsx';
import { Previa } from './previa.tsx';

interface Props {
  registro: AttendantRecord;
  /** Answers why it was not saved; empty when it was. */
  aoSalvar(mudancas: AttendantChanges): Promise<string>;
}

const SALVANDO = 'Salvando…';

/** The switch and the menu, beside what the customer reads of it. */
export function Ajustes({ registro, aoSalvar }: Props) {
  const [rascunho, rabiscar] = useState<Rascunho>({});
  const [como, dizer] = useState('');
  const guardadas = useMemo(() => emLinhas(registro.opcoes), [registro.opcoes]);

  async function salvar(mudancas: AttendantChanges, enviado: Rascunho = {}): Promise<void> {
    dizer(SALVANDO);
    const erro = await aoSalvar(mudancas);
    if (erro) return dizer(`Não salvou: ${erro}`);
    rabiscar((atual) => depoisDeSalvar(atual, enviado));
    dizer(`Salvo ✓ — ${(mudancas.ligado ?? registro.ligado) ? 'respondendo sozinho' : 'desligado'}`);
  }

  const linhas = rascunho.opcoes ?? guardadas;
  const escrito = {
    boasVindas: rascunho.boasVindas ?? registro.boasVindas,
    linhaDoRobo: rascunho.linhaDoRobo ?? registro.linhaDoRobo,
    opcoes: emOpcoes(linhas).filter(estaInteira),
  };
  const mudou = Object.keys(rascunho).length > 0;
  const menu = montarMenu(escrito.opcoes, { temPdv: registro.temPdv, temCardapio: true });

  return (
    <>
      <form
        onSubmit={(evento) => {
          evento.preventDefault();
          salvar(mudancasDe(rascunho), rascunho);
        }}
      >
        <section class="interruptor">
          <Chave
            rotulo="Responder sozinho quem escrever para a loja"
            ligada={registro.ligado}
            aoMudar={(ligado) => salvar({ ligado })}
          />
          {registro.ligado ? (
            <p class="nota">
              Quem escreve recebe as boas-vindas com as opções numeradas: um menu por conversa a cada 30
              minutos, e só para quem escreveu primeiro. Quem pedir para falar com uma pessoa deixa de receber
              resposta automática.
            </p>
          ) : (
            <p class="nota falta">
              Desligado: quem escrever para a loja não recebe resposta nenhuma até você ligar aqui.
            </p>
          )}
        </section>
        <label class="campo">
          <span>Mensagem de boas-vindas</span>
          <textarea
            class="entrada"
            rows={3}
            maxLength={LETRAS.boasVindas}
            placeholder="Oi! 👋 Aqui é o atendimento automático da loja."
            value={escrito.boasVindas}
            onInput={(evento) => rabiscar({ ...rascunho, boasVindas: evento.currentTarget.value })}
          />
        </label>
        <label class="campo">
          <span>A linha do robô</span>
          <textarea
            class="entrada"
            rows={2}
            maxLength={LETRAS.linhaDoRobo}
            placeholder="Ex.: Sou o atendimento automático — me responda com o *número* da opção:"
            value={escrito.linhaDoRobo}
            onInput={(evento) => rabiscar({ ...rascunho, linhaDoRobo: evento.currentTarget.value })}
          />
          <small class="nota">
            Sai logo depois das boas-vindas, antes da lista. É sua: escreva do seu jeito, ou apague.
          </small>
        </label>
        <Opcoes linhas={linhas} aoMudar={(opcoes) => rabiscar({ ...rascunho, opcoes })} />
        {escondeQueEAutomatico(escrito) && (
          <p class="nota falta">
            Nenhuma mensagem diz que é atendimento automático. O Código de Defesa do Consumidor pede que o
            cliente saiba, e é isso que protege o número da loja de ser tratado como robô.
          </p>
        )}
        <footer>
          <button type="submit" class="botao principal" disabled={!mudou || como === SALVANDO}>
            Salvar
          </button>
          <span role="status">{mudou && como !== SALVANDO ? 'Ainda não salvo' : como}</span>
        </footer>
      </form>
      <aside>
        <h2>Como o cliente vai ver</h2>
        {registro.gemini?.configurada && (
          <p class="nota">
            Com a IA ligada, quem puxa conversa recebe uma resposta escrita por ela. Este menu vai quando a IA
            demora ou quando o cliente manda um número.
          </p>
        )}
        <Previa texto={mudou ? textoDoMenu(menu, { ...escrito, nomeDaLoja: '' }) : registro.previa} />
        {menu.some(({ tipo }) => tipo === 'pedido') && (
          <p class="nota">Nos dias sem cardápio, a opção de fazer um pedido não aparece.</p>
        )}
      </aside>
    </>
  );
}
