/*
 * Keeps the fixed list of programs and turns it into the cards of the start page, by what the
 * caller says is installed here. It asks nothing of the system itself, so the caller must bring a
 * fresh state each time.
 */
import type { IdDaAba } from '../janela/abas/abas.ts';
import type { ProgramCard } from '../paginas/inicio/contrato.ts';

interface Programa extends Pick<ProgramCard, 'icone' | 'cor' | 'nome' | 'texto'> {
  id: string;
  aba: IdDaAba;
  /** From this page. The others come with this program, or are brought by their own tab. */
  instalavel?: true;
}

const PROGRAMAS: readonly Programa[] = [
  {
    id: 'pdv',
    nome: 'NuvraPDV',
    icone: '🧾',
    cor: '#13261c',
    aba: 'pdv',
    texto: 'O caixa: vendas, estoque, nota fiscal, fiado, comandas e relatórios.',
  },
  {
    id: 'vitrine',
    nome: 'NuvraVitrine',
    icone: '🛍',
    cor: '#2a1630',
    aba: 'vitrine',
    texto: 'A sua loja online com delivery, pedidos e motoboys.',
  },
  {
    id: 'os',
    nome: 'Nuvra OS Assistência',
    icone: '🛠',
    cor: '#2e1a0c',
    aba: 'os',
    instalavel: true,
    texto: 'Ordem de serviço do balcão à entrega, com o caixa junto. Para assistência técnica.',
  },
];

interface EstadoDoNuvraOs {
  /** This shop may see it. */
  disponivel: boolean;
  instalado: boolean;
  instalando: boolean;
  /** Of what an installation downloads, in bytes; 0 when nobody knows. */
  tamanho: number;
}

/**
 * `aba` goes along with the card because the caller needs it to open the right tab.
 */
type ProgramaNaTela = ProgramCard & Pick<Programa, 'aba'>;

export function estadoDosProgramas(os: EstadoDoNuvraOs, temCaixa: boolean): ProgramaNaTela[] {
  // A program without an entry here, as `vitrine`, counts as installed.
  const estaAqui: Readonly<Record<string, boolean>> = { pdv: temCaixa, os: os.instalado };
  return PROGRAMAS.filter(({ instalavel }) => !instalavel || os.disponivel).map((programa) => {
    const { instalavel = false } = programa;
    // The spread comes first so that the worked-out fields win. A download of 150,000,000 bytes
    // shows as 143 MB; an unknown size stays 0.
    return {
      ...programa,
      instalavel,
      instalado: estaAqui[programa.id] ?? true,
      instalando: instalavel && os.instalando,
      tamanhoMb: instalavel ? Math.round(os.tamanho / 2 ** 20) : 0,
    };
  });
}
