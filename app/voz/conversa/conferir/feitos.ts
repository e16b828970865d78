import { conjunto, semAcentos } from '../../../whatsapp/frases.ts';
import type { Acao, VoiceAction, VoiceTurnReply } from '../tipos.ts';

/** In which words the AI says that it did something. */
const DITO_COMO: Partial<Record<VoiceAction['tipo'], ReadonlySet<string>>> = {
  colocar: conjunto('coloquei botei pus adicionei acrescentei lancei'),
  tirar: conjunto('tirei retirei removi apaguei'),
  trocar: conjunto('troquei mudei tirei coloquei botei pus'),
  pagar: conjunto('fechei finalizei encerrei cobrei abri lancei anotei coloquei botei pus'),
  anotar: conjunto('anotei lancei coloquei botei pus'),
  abrir_caixa: conjunto('abri coloquei'),
  fechar_caixa: conjunto('fechei encerrei finalizei'),
  ir_para: conjunto('abri coloquei botei'),
  loja: conjunto('mudei troquei alterei atualizei coloquei abri fechei'),
  vitrine: conjunto('mudei alterei atualizei coloquei botei pus tirei retirei removi abri zerei'),
  mostrar_razidi: conjunto('abri coloquei'),
  pix_avulso: conjunto('cobrei gerei abri coloquei botei lancei'),
  desconto: conjunto('dei tirei coloquei botei pus lancei'),
  acrescimo: conjunto('coloquei botei pus adicionei acrescentei lancei'),
  cadastrar_produto: conjunto('cadastrei registrei coloquei adicionei'),
  editar_produto: conjunto('mudei troquei alterei atualizei coloquei botei pus zerei'),
  entrada_estoque: conjunto('dei lancei registrei coloquei adicionei acrescentei atualizei'),
  fechar_janela: conjunto('fechei tirei'),
  abrir_gaveta: conjunto('abri'),
  sangria: conjunto('tirei retirei registrei lancei anotei'),
  suprimento: conjunto('coloquei botei pus adicionei registrei lancei anotei'),
  cadastrar_cliente: conjunto('cadastrei registrei anotei adicionei coloquei'),
  clicar: conjunto('cancelei estornei'),
};
const FEITOS = new Set(Object.values(DITO_COMO).flatMap((palavras) => [...palavras]));

/** With the mouse and the keys anything is done. */
const NA_TELA: readonly VoiceAction['tipo'][] = ['clicar', 'preencher', 'apertar'];

/** "Você já fechou a venda?" is answered about what was done before. */
const PERGUNTOU =
  /\b(?:colocou|botou|pos|adicionou|lancou|anotou|tirou|trocou|mudou|fechou|cobrou|abriu|cadastrou|registrou|fez)\b/;

/** Whether the sentence tells of something done that is in none of the actions. */
export function dizOQueNaoFez({ ouvi, fala }: VoiceTurnReply, acoes: readonly VoiceAction[]): boolean {
  if (PERGUNTOU.test(semAcentos(ouvi)) || acoes.some(({ tipo }) => NA_TELA.includes(tipo))) return false;
  // "Dei uma olhada", "coloquei o resumo na tela".
  const ditos =
    semAcentos(fala).match(/(?<!\b(?:nao|nem) )\b(?!dei uma )[a-z]+\b(?! (?:\w+ ){0,3}na tela)/g) ?? [];
  const feitas = acoes.map((acao) => (acao.tipo === 'pagar' && !fecha(acao) ? 'pix_avulso' : acao.tipo));
  return ditos.some(
    (palavra) => FEITOS.has(palavra) && !feitas.some((tipo) => DITO_COMO[tipo]?.has(palavra)),
  );
}

/** A payment that is only open closes no sale, and a PIX does so when the customer has paid it. */
const fecha = ({ finalizar, forma }: Acao<'pagar'>): boolean => finalizar && forma !== 'PIX';
