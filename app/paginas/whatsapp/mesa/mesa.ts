import { createContext } from 'preact';
import { useContext } from 'preact/hooks';
import { type Aviso, criarAviso } from '../../pecas/aviso.tsx';
import { criarRecados, type Recados } from '../../pecas/recado.tsx';
import { criarValor, type Valor } from '../../pecas/valor.ts';
import { criarGravacao, type Gravacao } from '../captura/gravacao.ts';
import { criarMidias, type Midias } from '../imagens/midias.ts';
import { criarRetratos, type Retratos } from '../imagens/retratos.ts';
import { criarEnvio, type Envio } from './envio.ts';
import type { Ponte } from './ponte.ts';
import { criarRascunhos, type Rascunhos } from './rascunhos.ts';
import { chaveDeAgora, conversaDoTelefone } from './regras.ts';
import { criarSituacao, type SituacaoDoWhatsapp } from './situacao.ts';

export type IdDaSubaba = 'conversas' | 'contatos' | 'atendimento' | 'ia';

/** Everything that the parts of the page share. */
export interface Mesa {
  ponte: Ponte;
  /** In the phone app, which lacks what only a computer can do. */
  noCelular: boolean;
  situacao: SituacaoDoWhatsapp;
  subaba: Valor<IdDaSubaba>;
  /** The key of the open conversation; empty when none is. */
  aberta: Valor<string>;
  rascunhos: Rascunhos;
  envio: Envio;
  gravacao: Gravacao;
  retratos: Retratos;
  midias: Midias;
  recados: Recados;
  aviso: Aviso;
  /** Brings a person's conversation to the front, also when the phone is written in another form. */
  abrirConversa(telefone: string): void;
  fecharConversa(): void;
}

export function criarMesa(ponte: Ponte, { noCelular }: { noCelular: boolean }): Mesa {
  const aberta = criarValor('');
  const situacao = criarSituacao({ ponte, noCelular, aberta });
  const subaba = criarValor<IdDaSubaba>('conversas');
  const rascunhos = criarRascunhos();
  const recados = criarRecados();
  const envio = criarEnvio({ ponte, situacao, rascunhos, recados });

  function fecharConversa(): void {
    // The text stays with its conversation, the answer to one message does not.
    if (aberta.ler()) rascunhos.escrever(aberta.ler(), { citar: null });
    aberta.mudar('');
  }

  // What is open stays open, with what was typed in it, when its conversation goes on under another key.
  situacao.valor.ouvir(() => {
    const chave = aberta.ler();
    const nova = chave && chaveDeAgora(situacao.valor.ler()?.conversas ?? [], chave);
    if (!nova || nova === chave) return;
    const escrito = rascunhos.de(chave).ler();
    rascunhos.tirar(chave);
    rascunhos.devolver(nova, escrito);
    aberta.mudar(nova);
  });

  return {
    ponte,
    noCelular,
    situacao,
    subaba,
    aberta,
    rascunhos,
    envio,
    gravacao: criarGravacao({ ponte, envio, recados }),
    retratos: criarRetratos(ponte),
    midias: criarMidias(ponte),
    recados,
    aviso: criarAviso(),
    fecharConversa,
    abrirConversa(telefone) {
      const conversas = situacao.valor.ler()?.conversas ?? [];
      const chave = conversaDoTelefone(conversas, telefone)?.telefone ?? telefone;
      subaba.mudar('conversas');
      if (chave !== aberta.ler()) fecharConversa();
      aberta.mudar(chave);
      ponte.marcarLida(chave).catch(() => {});
    },
  };
}

const Contexto = createContext<Mesa | null>(null);
export const MesaPosta = Contexto.Provider;

export function useMesa(): Mesa {
  const mesa = useContext(Contexto);
  if (!mesa) throw new Error('fora da página do WhatsApp');
  return mesa;
}
