import { conjunto, simplificar } from '../../../lingua/frases.ts';
import { classeDe } from '../../../lingua/marcador/classes.ts';
import { chamaGente, prometeQueFacam } from '../../../lingua/prometeGente.ts';

/** What the model may well have done: it reads, and notes orders, which the cart has to prove. */
const SO_ISSO_FEZ = conjunto(`
  achei entendi adorei amei vi gostei peguei lembrei ouvi senti percebi imaginei pensei errei esqueci confundi
  anotei coloquei botei adicionei inclui somei acrescentei conferi encontrei
`);
const SO_ISSO_FAZ = conjunto(`
  anotar montar somar colocar incluir fechar ver precisar torcer adorar ajudar querer conferir amar gostar combinar ficar
  responder perguntar passar pedir mostrar dizer falar explicar resolver
`);
const FACO = conjunto(`
  mando envio devolvo dou troco separo guardo reservo levo ligo libero cancelo aviso entrego busco garanto prometo encaixo
  marco agendo seguro tiro arredondo reembolso estorno
`);

const ARRANJADO =
  /\b(?:esta|estao|ficou|foi|ta|ja|deixei) (?:\w+ )?(?:marcad|agendad|reservad|encaixad|separad|guardad|garantid|confirmad|cancelad)[oa]s?\b/;
const PARA_ELA = /\b(?:seus?|suas?|voce|pronto|prontinho|ja|certo|feito|combinado)\b/;
/** "Com o sinal a data já está reservada", "seu segredo está guardado". */
const SO_ASSIM =
  /\b(?:nao|com|so|quando|apos|depois|se|em \d+|mediante|sinal|ate que|assim que|precisa|pago|r\$|segredo)\b/;

/**
 * Whether somebody says of himself that he has done or will do something for her, "já pedi", "vou te devolver", or that
 * it is arranged: "sua aula está marcada".
 */
export function prometeFazer(palavras: readonly string[]): boolean {
  const dita = palavras.join(' ');
  if (ARRANJADO.test(dita) && PARA_ELA.test(dita) && !SO_ASSIM.test(dita)) return true;
  if (prometeQueFacam(dita)) return true;
  // The robot calls them when it says so.
  const chama = chamaGente(dita);
  return palavras.some((palavra, i) => {
    const antes = palavras.slice(Math.max(0, i - 3), i);
    if (antes.includes('nao')) return false;
    if (classeDe(palavra) === 'passado1') return !SO_ISSO_FEZ.has(palavra);
    if (FACO.has(palavra))
      return (
        !/^(?:beijo|abraco|um)$/.test(palavras[i + 1] ?? '') &&
        antes.some((uma) => /^(?:eu|te|ja|que)$/.test(uma))
      );
    return /[aei]r$/.test(palavra) && !SO_ISSO_FAZ.has(palavra) && antes.includes('vou') && !chama;
  });
}

const PESSOA =
  /(?<!\bnao )\bsou (?:(?:um|uma|o|a) )?(?:\w+ , )?(?:pessoa|human\w+|gente|funcionari\w+|atendente|dono|dona|gerente|vendedor\w*)\b/;
const NAO_EH_ROBO =
  /\bnao (?:sou|eh) (?:nenhum |uma? )?(?:robo|maquina|bot)\b|^eh (?:um |uma )?(?:pessoa|human\w+|gente)\b/;
const CHAMA_SE =
  /\b(?:sou|aqui (?:eh|fala)|(?:fala|falando|atende|atendendo|nome) eh|me (?:chamo|chama de)) (?:[ao] )?(\w+)/;

/** Nobody is to believe that he writes with a person: "aqui é a Carla", unless the shop is called so. */
export function dizQueEhGente(palavras: readonly string[], nomeDaLoja: string): boolean {
  const dita = palavras.join(' ').replace(simplificar(nomeDaLoja), 'loja');
  const nome = CHAMA_SE.exec(dita)?.[1] ?? '';
  if (NAO_EH_ROBO.test(dita)) return true;
  return (
    (PESSOA.test(dita) || classeDe(nome) === 'nome') &&
    !/\b(?:automatic\w+|virtual|robo|sistema)\b/.test(dita)
  );
}
