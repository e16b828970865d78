import { MEDIDA, tirarAbertura } from '../../whatsapp/produtos/pedidoPorNome/falas.ts';

const RETOMA =
  '(?:quer dizer|ou melhor|melhor dizendo|alias|digo|na verdade|minto|errei|corrigindo|perai|pera|opa|desculpa)';
/** "Quer dizer", "não, não": what follows takes the place of what was said just before. */
const CORRIGE = new RegExp(
  ` ?[,.;]? (?:(?:${RETOMA}(?: nao)?|nao ?,? (?:nao|pera|perai|espera)|nao(?= ,))(?: ?[,.])? (?:(?:eh|sao|era|eram|foi|foram) )?|nao (?=[a-z0-9]))`,
);
const CONTA = new RegExp(`^(.*?)(?:^| )(\\d+|uma?)(?: (?!${MEDIDA}\\b)(.*))?$`);
const ATE_O_ULTIMO = /^(.*(?: ?[,.;] ?| e ))?(.*?)$/;
const SO_O_PRIMEIRO = /^(.*?)((?: ?[,.;?]| e ).*)?$/;

/** "Coloca", "3", "skol lata". */
function separar(parte: string): { antes: string; conta: string; nome: string } {
  const [achado, antes = '', conta = '', nome = ''] = CONTA.exec(parte) ?? [];
  if (achado !== undefined) return { antes: antes && `${antes} `, conta, nome };
  const semVerbo = tirarAbertura(parte);
  return { antes: parte.slice(0, parte.length - semVerbo.length), conta: '', nome: semVerbo };
}

/**
 * The sentence with its corrections carried out: "3 skol , nao , 4" is "4 skol". `acha` tells whether the shop has
 * something that is called so.
 */
export function comAsCorrecoes(texto: string, acha: (termo: string) => boolean): string {
  const achado = CORRIGE.exec(texto);
  if (!achado || achado.index === 0) return texto;
  const [, primeiras = '', errada = ''] = ATE_O_ULTIMO.exec(texto.slice(0, achado.index)) ?? [];
  const [, nova = '', resto = ''] = SO_O_PRIMEIRO.exec(texto.slice(achado.index + achado[0].length)) ?? [];
  const velho = separar(errada);
  const certo = separar(tirarAbertura(nova.replace(/^(?:[oa]s?|pel[oa]s?) /, '')));
  // "Duas Brahma, não Skol" says it twice.
  if (/[,.;] nao $/.test(achado[0]) && (certo.conta === '' || /^(?:sao|eram|foram|eh|era) /.test(texto)))
    return acha(certo.nome) ? comAsCorrecoes(`${texto.slice(0, achado.index)}${resto}`, acha) : texto;
  // Without a pause "não" may deny whatever follows.
  const semPausa = /^ nao $/.test(achado[0]);
  if (semPausa && !(acha(certo.nome) && acha(velho.nome))) return texto;
  const [cabeca = ''] = velho.nome.split(' ');
  const junto = `${cabeca} ${certo.nome}`;
  const completa = /^d[aeo] /.test(certo.nome) || (!acha(certo.nome) && acha(junto));
  const nome = certo.nome === '' ? velho.nome : completa ? junto : certo.nome;
  const corrigida = `${velho.antes}${certo.conta || velho.conta} ${nome}`.replace(/ {2,}/g, ' ').trim();
  return comAsCorrecoes(`${primeiras}${corrigida}${resto}`, acha);
}
