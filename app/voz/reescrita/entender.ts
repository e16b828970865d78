import { comLimite } from '../../base/prazo.ts';
import { frases, simplificar } from '../../whatsapp/frases.ts';
import { comandoDaFrase } from '../comando.ts';
import { depoisDe } from '../frase/inicio.ts';
import type { Carrinho, TillProduct, VoiceCommand } from '../tipos.ts';
import { aIAInventou, oQueAIACorrigiu } from './conferir.ts';
import { mensagensDaVoz, reescritaDaIA } from './instrucao.ts';

/** What rewrites a phrase into one of the short commands that the rules know. */
export interface CabecaDaVoz {
  estado(): 'pronto' | 'sem-chave';
  comandar(mensagens: ReturnType<typeof mensagensDaVoz>): Promise<string | null>;
}

interface NoCaixa {
  catalogo: readonly TillProduct[];
  cabeca?: CabecaDaVoz | undefined;
}

/** Somebody stands at the counter. */
const ESPERA_PELA_IA_MS = 6000;

/**
 * What a phrase asks for. The AI only rewrites what the rules have not settled, and the rules read that like anything
 * said: it chooses no product and does nothing. `entendi` is its wording, where that is another one.
 */
export async function entenderFrase(
  frase: string,
  { catalogo, cabeca }: NoCaixa,
): Promise<{ comando: VoiceCommand; entendi?: string }> {
  const dito = comandoDaFrase(frase, { catalogo });
  if (cabeca?.estado() !== 'pronto' || estaClaro(dito, frase)) return { comando: dito };

  const resposta = await comLimite(cabeca.comandar(mensagensDaVoz(frase)), ESPERA_PELA_IA_MS).catch(
    () => null,
  );
  const reescrita = reescritaDaIA(typeof resposta === 'string' ? resposta : null);
  if (!reescrita || simplificar(reescrita) === simplificar(frase)) return { comando: dito };
  if (aIAInventou(reescrita, frase, catalogo)) return { comando: dito };
  const daIA = comandoDaFrase(reescrita, { catalogo });
  if (daIA.tipo === 'naoEntendi' || leuMelhor(dito, daIA)) return { comando: dito };

  const corrigiu = oQueAIACorrigiu(reescrita, frase, catalogo) ?? [];
  if (corrigiu.length === 0) return { comando: daIA, entendi: reescrita };
  if (daIA.tipo !== 'carrinho') {
    const todas = new Set([...(daIA.corrigiu ?? []), ...corrigiu]);
    return { comando: { ...daIA, corrigiu: [...todas] }, entendi: reescrita };
  }
  return dito.tipo === 'carrinho' && mesmosItens(dito, daIA)
    ? { comando: dito }
    : { comando: { tipo: 'confirmar', corrigiu, comando: daIA }, entendi: reescrita };
}

const ANTES_DA_ORDEM = frases('o, oh, e, ai, agora, entao, por favor, ei, opa');
const ORDEM_DIRETA =
  /^(?:coloca|coloque|bota|bote|poe|ponha|adiciona|adicione|acrescenta|acrescente|lanca|lance|passa|passe|registra|registre|inclui|inclua|abre|abra|abrir|mostra|mostre|entra|entre|fecha|feche|finaliza|finalize|cobra|cobre|relatorio|vai (?:n[ao]s?|pra|para|pro)|volta (?:n[ao]|pra|para|pro))\b/;

/** Nobody waits for an AI to say again what the rules read whole. */
function estaClaro(comando: VoiceCommand, frase: string): boolean {
  switch (comando.tipo) {
    case 'tirar':
    case 'trocar':
    case 'totalDoCarrinho':
    case 'relatorio':
    case 'vendasDeHoje':
    case 'emOrdem':
      return true;
    case 'pagamento':
      return comando.forma !== undefined || ehOrdem(frase);
    case 'aba':
    case 'irPara':
    case 'fecharCaixa':
    case 'duvida':
    case 'confirmar':
      return ehOrdem(frase);
    case 'abrirCaixa':
      return comando.naoEntendiOValor === undefined && ehOrdem(frase);
    case 'carrinho':
      return comando.naoAchei.length === 0 && ehOrdem(frase);
    default:
      return false;
  }
}

const ehOrdem = (frase: string): boolean =>
  depoisDe(ANTES_DA_ORDEM, ORDEM_DIRETA, simplificar(frase)) !== null;

/** The AI left something out, or did not find what the rules found. */
function leuMelhor(dito: VoiceCommand, daIA: VoiceCommand): boolean {
  if (dito.tipo !== 'carrinho' && dito.tipo !== 'orcamento') return false;
  if (dito.naoAchei.length > 0) return false;
  if (daIA.tipo === 'duvida' || daIA.tipo === 'confirmar') return true;
  if (daIA.tipo !== dito.tipo) return false;
  return daIA.naoAchei.length > 0
    ? dito.itens.length >= daIA.itens.length
    : dito.itens.length > daIA.itens.length;
}

function mesmosItens(um: Carrinho, outro: Carrinho): boolean {
  const itensDe = ({ itens }: Carrinho) =>
    itens
      .map(({ id, quantidade }) => `${id} ${quantidade}`)
      .sort()
      .join();
  return um.naoAchei.length === 0 && itensDe(um) === itensDe(outro);
}
