import { LETRAS, OPCOES_NO_MENU } from '../../../whatsapp/atendente/opcoes.ts';
import { Figura } from '../../pecas/figura.tsx';
import type { TipoDeOpcao } from '../contrato.ts';
import { type LinhaDeOpcao, linhaNova } from './formulario.ts';

const TIPOS: Record<TipoDeOpcao, { nome: string; resposta?: string }> = {
  texto: { nome: 'Texto', resposta: 'Resposta (ex.: das 18h às 23h)' },
  conta: { nome: 'Ver a minha conta' },
  humano: {
    nome: 'Falar com uma pessoa',
    resposta: 'O que o robô responde antes de se calar (opcional)',
  },
  pedido: { nome: 'Fazer um pedido' },
};
const PRONTAS = ['conta', 'humano', 'pedido'] as const;

interface Props {
  linhas: readonly LinhaDeOpcao[];
  aoMudar(linhas: LinhaDeOpcao[]): void;
}

/** The menu that the customer gets, line by line. */
export function Opcoes({ linhas, aoMudar }: Props) {
  const cheio = linhas.length >= OPCOES_NO_MENU;
  const acrescentar = (nova: LinhaDeOpcao) => aoMudar([...linhas, nova]);
  return (
    <fieldset class="opcoes-do-menu">
      <legend>As opções do menu</legend>
      <p class="nota">
        O menu é só o que está escrito aqui, nesta ordem. <b>Texto</b> responde o que você escrever.{' '}
        <b>Ver a minha conta</b> busca a conta no caixa. <b>Falar com uma pessoa</b> cala o robô naquela
        conversa. <b>Fazer um pedido</b> manda o cardápio numerado, e só aparece nos dias com cardápio. Com
        palavras-chave, separadas por vírgula, quem escrever uma delas vai direto para a opção.
      </p>
      {linhas.length > 0 && (
        <ol>
          {linhas.map((linha) => (
            <Linha
              key={linha.chave}
              linha={linha}
              aoMudar={(mudanca) =>
                aoMudar(linhas.map((uma) => (uma === linha ? { ...linha, ...mudanca } : uma)))
              }
              aoTirar={() => aoMudar(linhas.filter((uma) => uma !== linha))}
            />
          ))}
        </ol>
      )}
      <div class="acrescentar">
        <button
          type="button"
          class="botao pequeno"
          disabled={cheio}
          onClick={() => acrescentar(linhaNova('texto'))}
        >
          + Adicionar opção
        </button>
        {PRONTAS.filter((tipo) => !linhas.some((linha) => linha.tipo === tipo)).map((tipo) => (
          <button
            key={tipo}
            type="button"
            class="botao pequeno"
            disabled={cheio}
            onClick={() => acrescentar(linhaNova(tipo, TIPOS[tipo].nome))}
          >
            + {TIPOS[tipo].nome}
          </button>
        ))}
        {cheio && <span class="nota">São {OPCOES_NO_MENU} opções no máximo.</span>}
      </div>
    </fieldset>
  );
}

interface PropsDaLinha {
  linha: LinhaDeOpcao;
  aoMudar(mudanca: Partial<LinhaDeOpcao>): void;
  aoTirar(): void;
}

function Linha({ linha, aoMudar, aoTirar }: PropsDaLinha) {
  const { tipo, titulo, texto, palavras } = linha;
  const { resposta } = TIPOS[tipo];
  const falta = !titulo.trim() ? 'o título' : tipo === 'texto' && !texto.trim() ? 'a resposta' : '';
  return (
    <li>
      <select
        class="escolha"
        aria-label="Tipo da opção"
        value={tipo}
        onChange={(evento) => {
          const novo = evento.currentTarget.value as TipoDeOpcao;
          const semTitulo = !titulo.trim() && novo !== 'texto';
          aoMudar({ tipo: novo, ...(semTitulo && { titulo: TIPOS[novo].nome }) });
        }}
      >
        {Object.entries(TIPOS).map(([id, { nome }]) => (
          <option key={id} value={id}>
            {nome}
          </option>
        ))}
      </select>
      <input
        class="entrada"
        value={titulo}
        maxLength={LETRAS.titulo}
        placeholder="Título (ex.: Horário)"
        aria-label="Título"
        onInput={(evento) => aoMudar({ titulo: evento.currentTarget.value })}
      />
      <Figura nome="Tirar esta opção" onClick={aoTirar}>
        ✕
      </Figura>
      {resposta && (
        <textarea
          class="entrada"
          rows={2}
          value={texto}
          maxLength={LETRAS.texto}
          placeholder={resposta}
          aria-label="Resposta"
          onInput={(evento) => aoMudar({ texto: evento.currentTarget.value })}
        />
      )}
      <input
        class="entrada palavras"
        value={palavras}
        placeholder="Palavras-chave (opcional): horário, que hora abre"
        aria-label="Palavras-chave"
        onInput={(evento) => aoMudar({ palavras: evento.currentTarget.value })}
      />
      {falta && <p class="nota falta">Falta {falta}: por enquanto o cliente não vê esta opção.</p>}
    </li>
  );
}
