/*
 * Builds, as a string, the code that fetches what one kind of shop question needs. The kind goes
 * in as an argument of the page function, which then reads the page's own `state` or the till's
 * API with the session already there. A null result means that nothing could be read.
 */
import { paraAPagina } from '../../base/naPagina.ts';
import type { ShopQuestion } from './perguntas.ts';

declare const state: { nome_loja?: string; cnpj?: string; cnpj_dados?: Record<string, string | null> };

/** Reads in the till's page, as whoever is signed in there, what `respostaDaPergunta` needs. */
export const jsDaPergunta = ({ tipo }: ShopQuestion): string =>
  paraAPagina(async (tipo) => {
    const ler = async (caminho: string) => {
      try {
        const resposta = await fetch(caminho, { credentials: 'same-origin' });
        // A refusal stays a record without `success`, so the answer says that the reading failed,
        // and not that the till is closed.
        return resposta.status === 403 ? { semPermissao: true } : await resposta.json();
      } catch {
        return null;
      }
    };
    switch (tipo) {
      case 'dadosDaLoja':
        return typeof state === 'undefined'
          ? null
          : {
              success: true,
              nome: state.nome_loja ?? '',
              cnpj: state.cnpj ?? '',
              dados: state.cnpj_dados ?? {},
            };
      case 'caixaAgora': {
        const [status, resumo] = await Promise.all([ler('/api/caixa/status'), ler('/api/caixa/resumo')]);
        return { status, resumo };
      }
      case 'comanda':
      case 'comandas':
        return ler('/api/comandas');
      case 'devedores':
        return ler('/api/clientes');
      case 'fiado': {
        const [clientes, comandas] = await Promise.all([ler('/api/clientes'), ler('/api/comandas')]);
        // Null means that the bills could not be read, an empty list that none is open: the answer
        // is worded differently for each.
        const comandasAbertas = comandas?.success ? (comandas.comandas ?? []) : null;
        return clientes && { ...clientes, comandasAbertas };
      }
      case 'acabando':
        return ler('/api/estatisticas?periodo=hoje');
      default:
        return null;
    }
  }, tipo);
