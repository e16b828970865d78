import { frases, simplificar } from '../../../lingua/frases.ts';
import type { RoboNaConversa } from '../../../paginas/whatsapp/contrato/atendimento.ts';
import type { Atendente } from '../../atendente/atendente.ts';
import { avisar } from '../../conexao/avisos.ts';
import type { Meios, MensagemDaVez } from '../meios.ts';
import { anotarOsTempos, type Marcas } from '../tempos.ts';
import { lerParaAIA, turnosAnteriores } from './entradas.ts';
import type { ConversationTurn, InlineMedia } from './tipos.ts';
import { ouvirOAudio } from './voz.ts';

export interface ParaOVendedor {
  mensagem: string;
  anteriores: readonly ConversationTurn[];
  midia: InlineMedia | null;
}

/** The maker's own number, where shop owners ask about the maker's programs. */
export interface Vendedor {
  /** From memory: this account is the maker's, and it wants to be answered for. */
  ativo(): boolean;
  /** Null for whatever could not be asked, or may not be said. */
  conversar(dados: ParaOVendedor): Promise<string | null>;
  /** The maker's public site. */
  site: string;
}

const TURNOS = 10;
const MS_ENTRE_RESERVAS = 6 * 60 * 60_000;

const RECADO_DE_GENTE = 'Certo! Já chamei o Ravelzo aqui — ele te responde em instantes. 🙂';
const recadoDeReserva = (site: string): string =>
  `Oi! Aqui é da Quorve Softwares 😊 Já te respondo. Enquanto isso, dá uma olhada em como funciona: ${site}`;

const GENTE = ['alguém', 'uma pessoa', 'você', 'o dono', 'o responsável', 'o ravelzo'];
const PEDE_GENTE = frases(
  'atendente, humano, ligar pra, me liga, pode me ligar',
  ...GENTE.map((quem) => `falar com ${quem}`),
);

export const pediuGente = (texto: string): boolean => PEDE_GENTE.estaEm(simplificar(texto));

/** It sells or it is silent: where a person writes there is nothing to help with. */
export function presencaDoVendedor(atendente: Atendente, telefone: string): RoboNaConversa {
  const { faz, ate } = atendente.presenca(telefone);
  return { faz: faz === 'ajuda' ? 'pausado' : faz, ate };
}

/** Answers as the maker's seller: no menu, no cart and no rules of a shop. */
export async function atenderComoVendedor(
  meios: Meios,
  vendedor: Vendedor,
  mensagem: MensagemDaVez,
  marcas: Marcas,
): Promise<void> {
  const { atendente, conexao, enquanto, enderecoDoPonto, agora } = meios;
  const { telefone, nome, quando } = mensagem;
  atendente.pausadoNaConversa(telefone, quando);
  if (presencaDoVendedor(atendente, telefone).faz !== 'responde') return;

  const ouvido = await ouvirOAudio(meios, mensagem);
  const chegou = await lerParaAIA(conexao(), mensagem, ouvido?.texto ?? null, enderecoDoPonto);
  if (!chegou) return;
  const chamarGente = () => avisar(conexao(), { tipo: 'quer-gente', telefone, nome: nome ?? '' });
  if (pediuGente(chegou.texto)) {
    chamarGente();
    atendente.pausar(telefone);
    atendente.contarResposta(telefone);
    await conexao().enviar(telefone, RECADO_DE_GENTE);
    return;
  }

  const anteriores = turnosAnteriores(conexao(), mensagem, TURNOS);
  let texto = await enquanto(telefone, 'composing', () =>
    vendedor.conversar({ mensagem: chegou.texto, anteriores, midia: chegou.foto }),
  );
  marcas.dados ??= agora();
  marcas.pensou = agora();
  if (!texto) {
    // Never silence without somebody knowing.
    chamarGente();
    const estado = atendente._estado(telefone);
    if (agora() - (estado.reservaDoVendedorEm ?? 0) < MS_ENTRE_RESERVAS) return;
    estado.reservaDoVendedorEm = agora();
    texto = recadoDeReserva(vendedor.site);
  }
  atendente.contarResposta(telefone);
  marcas.saindo = agora();
  const enviada = await conexao().enviar(telefone, texto);
  if (enviada.ok) anotarOsTempos(conexao(), mensagem, enviada.id, marcas, agora());
}
