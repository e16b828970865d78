/*
 * Turns what is known of the payment token in each program into a row of badges. Each program ends
 * in one of three texts: it answered, it isn't open here, or it couldn't be asked, and only the
 * first can be good or bad news.
 */
import { Selo, type Tom } from '../../pecas/selo.tsx';
import type { CofreDoToken } from '../contrato.ts';
import type { Dentro } from '../leitura.ts';

interface Resumo {
  tom: Tom;
  texto: string;
}

/** Where the token is. "Could not ask" is no missing token: nobody shall paste again what is there already. */
export function Selos({ estado }: { estado: Dentro }) {
  const { vitrine, caixa, nuvraos } = estado;
  // Without nuvraos its entry is falsy and the map below skips it. The text can serve as key
  // because each badge carries a different program's name.
  const selos = [
    vitrine.ok ? comToken('Vitrine', vitrine.configurado, vitrine.final) : naoPerguntei('Vitrine'),
    caixa.sem_pdv ? naoEstaAqui('NuvraPDV') : doPrograma('NuvraPDV', caixa),
    nuvraos && (nuvraos.sem_os ? naoEstaAqui('Nuvra OS') : doPrograma('Nuvra OS', nuvraos)),
  ];
  return <p class="selos">{selos.map((selo) => selo && <Selo key={selo.texto} {...selo} />)}</p>;
}

const doPrograma = (nome: string, { sabe, configurado, motivo }: CofreDoToken): Resumo =>
  sabe ? comToken(nome, configurado) : naoPerguntei(nome, motivo);

/**
 * With final "1234" the text ends in "configurado (…1234)". Without it the brackets are left out,
 * as for the programs that come through doPrograma.
 */
const comToken = (nome: string, tem: boolean, final = ''): Resumo =>
  tem
    ? { tom: 'bom', texto: `✅ ${nome}: configurado${final && ` (…${final})`}` }
    : { tom: 'ruim', texto: `⚠\uFE0F ${nome}: sem token` };

const naoEstaAqui = (nome: string): Resumo => ({ tom: 'neutro', texto: `${nome} não está aberto aqui` });

const naoPerguntei = (nome: string, motivo = ''): Resumo => ({
  tom: 'neutro',
  texto: `${nome}: não consegui perguntar${motivo && ` — ${motivo}`}`,
});
