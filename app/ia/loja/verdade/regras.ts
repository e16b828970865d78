import { simplificar } from '../../../lingua/frases.ts';
import { conteudo, quemDiz } from './escrito.ts';
import type { Sabe } from './saber.ts';
import type { Trecho } from './trechos.ts';

/**
 * "Peça em promoção não tem troca": whoever asks about a thing of hers may mean one of those. A rule that names what it
 * is for, "o serviço feito aqui tem garantia", stands by itself.
 */
export function temExcecao({ palavras }: Trecho, { escritos, conta, pergunta, dados }: Sabe): boolean {
  const regra = quemDiz(palavras, escritos);
  if (!regra || regra.nega) return false;
  const ditas = conteudo(palavras);
  const delas = conteudo(pergunta).filter((uma) => !ditas.includes(uma));
  const fora = escritos.filter(({ nega, texto }) => nega && texto === regra.texto);
  // "Ração aberta não tem troca", and she has opened hers.
  if (fora.some(({ raizes }) => delas.some((uma) => raizes.has(uma)))) return true;
  const comprou = pergunta.some((uma) => /^(?:comprei|levei|veio|ganhei)$/.test(uma));
  if (!comprou && conta.perguntados.length === 0) return false;
  const emOferta =
    conta.perguntados.some(({ produtos }) => produtos.some(({ em_promocao }) => em_promocao)) ||
    dados.catalogo.some(
      ({ nome, em_promocao }) =>
        em_promocao && conteudo(simplificar(nome).split(' ')).some((uma) => delas.includes(uma)),
    );
  const [primeira = ''] = regra.raizes;
  return fora.some(
    ({ raizes }) =>
      !(ditas.includes(primeira) && !raizes.has(primeira)) &&
      (emOferta || !raizes.has(conteudo(['promocao'])[0] ?? '')),
  );
}

/** What the shop writes of nowhere it does not do: "busca em casa não está entre os nossos serviços". */
export const naoOferece = ({ palavras }: Trecho, { escritos }: Sabe): boolean =>
  /\bnao (?:\w+ )?(?:temos|tem|fazemos|faz|trabalhamos|oferecemos|vendemos|consertamos|esta entre)\b|\bnao (?:eh com a gente|faz parte)\b/.test(
    palavras.join(' '),
  ) &&
  !/\b(?:taxa|custo|minimo|multa|juros|limite|carencia|acrescimo|fila|problema)\b/.test(palavras.join(' ')) &&
  !escritos.some(({ nega, raizes }) => !nega && conteudo(palavras).some((uma) => raizes.has(uma)));

/** "Não entregamos controlados", where she asks about one. */
export function negaIssoAEla({ palavras }: Trecho, { escritos, pergunta }: Sabe): boolean {
  const ditas = conteudo(palavras);
  const dela = conteudo(pergunta).filter((uma) => !ditas.includes(uma));
  return escritos.some(
    ({ nega, raizes }) => nega && ditas.some((uma) => raizes.has(uma)) && dela.some((uma) => raizes.has(uma)),
  );
}
