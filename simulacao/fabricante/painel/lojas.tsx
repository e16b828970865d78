import { useEffect, useState } from 'preact/hooks';
import type { Categoria } from '../categorias.ts';
import { Botao } from './botao.tsx';
import { chamar, textoDaFalha } from './sessao.ts';

const ATE_TENTAR_DE_NOVO_MS = 3000;
/** The store that this computer showed last, for owners of more than one. */
const CHAVE = 'loja_escolhida';

/** A store as the server tells it. */
export interface Loja {
  id: string;
  name: string;
  categoria: Categoria;
  /** Customers may order. */
  aberta: boolean;
  /** Null while anybody may enter. */
  link_privado: string | null;
}

interface DasLojas {
  /** Null until the first answer. */
  lojas: Loja[] | null;
  /** The one being looked at. */
  loja: Loja | undefined;
  /** Why the first answer does not come; it is asked again by itself. */
  falha: string;
  escolher(id: string): void;
  /** A store as the server answered it after a change, or a new one, which is then looked at. */
  trocar(loja: Loja): void;
}

export function useLojas(): DasLojas {
  const [lojas, setLojas] = useState<Loja[] | null>(null);
  const [falha, setFalha] = useState('');
  const [escolhida, setEscolhida] = useState(() => localStorage.getItem(CHAVE));

  useEffect(() => {
    let relogio: ReturnType<typeof setTimeout>;
    const buscar = () =>
      chamar<Loja[]>('GET', '/api/stores/mine').then(setLojas, (erro) => {
        setFalha(textoDaFalha(erro));
        relogio = setTimeout(buscar, ATE_TENTAR_DE_NOVO_MS);
      });
    buscar();
    return () => clearTimeout(relogio);
  }, []);

  const escolher = (id: string) => {
    localStorage.setItem(CHAVE, id);
    setEscolhida(id);
  };
  return {
    lojas,
    loja: lojas?.find(({ id }) => id === escolhida) ?? lojas?.[0],
    falha,
    escolher,
    trocar: (nova) => {
      const nasceu = !lojas?.some(({ id }) => id === nova.id);
      setLojas((atuais = []) =>
        nasceu ? [...(atuais ?? []), nova] : (atuais ?? []).map((uma) => (uma.id === nova.id ? nova : uma)),
      );
      if (nasceu) escolher(nova.id);
    },
  };
}

export function NovaLoja({ aoCriar }: { aoCriar(loja: Loja): void }) {
  const [nome, setNome] = useState('');
  return (
    <div class="nova-loja">
      <label class="campo">
        Nome da loja nova
        <input
          value={nome}
          placeholder="como o seu cliente conhece"
          onInput={(evento) => setNome(evento.currentTarget.value)}
        />
      </label>
      <Botao
        principal
        aoTocar={async () => aoCriar(await chamar<Loja>('POST', '/api/stores', { corpo: { name: nome } }))}
      >
        Criar a loja
      </Botao>
    </div>
  );
}
