import { useState } from 'preact/hooks';
import type { Comanda } from '../livro.ts';
import { emReais, totalDe } from '../valores.ts';
import type { Envio } from '../whatsapp.ts';
import { abrirComanda, pedir, showToast, tela } from './caixa.ts';

interface Pessoa {
  nome: string;
  telefone: string;
}

/** The bills that are open, each one press away from its customer's phone. */
export const Mesas = () => (
  <main id="panelComandas" class="panel active folha">
    <h1>Comandas</h1>
    <ul>
      {tela.comandas.map((comanda) => (
        <Mesa key={comanda.codigo} comanda={comanda} />
      ))}
    </ul>
  </main>
);

function Mesa({ comanda }: { comanda: Comanda }) {
  const { codigo, nome, telefone, itens } = comanda;
  const [enviando, setEnviando] = useState(false);
  const [pessoas, setPessoas] = useState<Pessoa[] | null>(null);

  const tentar = async (trabalho: () => Promise<void>) => {
    setEnviando(true);
    await trabalho().catch((erro) => showToast(`Não foi: ${erro.message}`, 'error'));
    setEnviando(false);
  };
  const mandar = (para: string) =>
    tentar(async () => {
      const envio = await pedir<Envio>('/api/comandas/whatsapp', { codigo, telefone: para });
      if (envio.enviado) showToast('Conta mandada no WhatsApp.');
      else window.open(envio.link);
      setPessoas(null);
    });
  const procurar = () =>
    tentar(async () => {
      setPessoas((await pedir<{ clientes: Pessoa[] }>('/api/clientes/vitrine', {})).clientes);
    });

  return (
    <li>
      <span class="nome">
        {nome}
        <small>{emReais(totalDe(itens))}</small>
      </span>
      <button type="button" onClick={() => abrirComanda(comanda)}>
        Abrir
      </button>
      {pessoas ? (
        <span class="pessoas">
          {pessoas.length === 0 && 'Ninguém na agenda da Vitrine ainda.'}
          {pessoas.map((pessoa) => (
            <button
              key={pessoa.telefone}
              type="button"
              disabled={enviando}
              onClick={() => mandar(pessoa.telefone)}
            >
              {pessoa.nome}
            </button>
          ))}
        </span>
      ) : (
        <button type="button" disabled={enviando} onClick={() => (telefone ? mandar(telefone) : procurar())}>
          {telefone ? 'Mandar no WhatsApp' : 'De quem é a conta?'}
        </button>
      )}
    </li>
  );
}
