import { semAcentos, simplificar } from '../../../lingua/frases.ts';
import type { MudancasDoProduto, VoiceAction } from '../../maos/tipos.ts';
import type { VoiceTurnReply } from '../tipos.ts';
import { noEstoque } from './acao.ts';

const FALOU_EM_NOME = /\b(?:nome|renome[ai]\w*|chamar de|se chama)\b/;

/**
 * A new product has no number yet, so the AI hangs what belongs to it on some other product. That one must stay as it
 * is: what was meant goes into the new one. A product is renamed only when somebody spoke of a name.
 */
export function oCadastroNaoMexeNoVizinho(lida: VoiceTurnReply): VoiceTurnReply {
  const dobradas = comTudoNoCadastro(lida.acoes);
  const podeRenomear = FALOU_EM_NOME.test(semAcentos(lida.ouvi));
  const acoes = podeRenomear ? dobradas : dobradas.flatMap(semNomeNovo);
  const ficouDeFora = acoes.length < lida.acoes.length || (!podeRenomear && dobradas.some(renomeia));
  return { ...lida, acoes, ...(ficouDeFora && { falaDoPrograma: true }) };
}

function comTudoNoCadastro(acoes: readonly VoiceAction[]): VoiceAction[] {
  const cadastro = acoes.find((acao) => acao.tipo === 'cadastrar_produto');
  if (!cadastro) return [...acoes];
  const dosVizinhos: Omit<MudancasDoProduto, 'preco' | 'nome'> = {};
  const ficam = acoes.filter((acao) => {
    const achado = doVizinho(acao);
    // The first one that says it counts.
    if (achado) Object.assign(dosVizinhos, { ...achado, ...dosVizinhos });
    return !achado;
  });
  if (dosVizinhos.estoque !== undefined) {
    dosVizinhos.estoque = noEstoque(dosVizinhos.estoque, cadastro.porPeso);
  }
  return ficam.map((acao) => (acao === cadastro ? { ...dosVizinhos, ...cadastro } : acao));
}

function doVizinho(acao: VoiceAction): Omit<MudancasDoProduto, 'preco' | 'nome'> | null {
  if (acao.tipo === 'entrada_estoque') return { estoque: acao.quantidade };
  if (acao.tipo !== 'editar_produto') return null;
  const { preco: _preco, nome: _nome, ...resto } = acao.mudar;
  return resto;
}

const renomeia = (acao: VoiceAction): boolean =>
  acao.tipo === 'editar_produto' &&
  acao.mudar.nome !== undefined &&
  simplificar(acao.mudar.nome) !== simplificar(acao.produto.nome);

function semNomeNovo(acao: VoiceAction): VoiceAction[] {
  if (acao.tipo !== 'editar_produto') return [acao];
  const { nome: _, ...mudar } = acao.mudar;
  return Object.keys(mudar).length > 0 ? [{ ...acao, mudar }] : [];
}
