import type { InboxMessage } from '../../../whatsapp/conversas.ts';
import type { ConversationSummary } from '../contrato.ts';

const NOMES =
  'Ana Beatriz Nogueira,Seu Raimundo,Dona Lurdes,Carlos Eduardo,Padaria Pão Quente,Juliana 🌻,Marcos Vinícius da Silva Pereira,Cida,Tiago Entregas,Érica,João Pedro,Condomínio Jardim das Acácias - portaria,Fernanda Lima,Zé,Prof. Helena,Rafa,Bruna e Léo,Dr. Otávio Ramos,Patrícia S.,Wesley'.split(
    ',',
  );

const DELAS = [
  'Bom dia! Vocês entregam no Jardim Europa?',
  'Qual o valor da marmita grande hoje?',
  'Queria duas, uma sem cebola por favor 🙏',
  'Pode ser no cartão?',
  'Quanto tempo demora mais ou menos?',
  'Ok, obrigada!',
  'Oi, tudo bem? Vi o anúncio de vocês no grupo do bairro e queria saber se tem opção vegetariana, porque minha mãe não come carne, e se dá pra mandar a farofa separada.',
  'Chegou tudo certinho, muito bom 😋',
  'Tem guaraná de 2 litros?',
  'Troco pra 100',
];

const DA_LOJA = [
  'Bom dia! Entregamos sim, a taxa é R$ 5,00 🙂',
  'A grande está R$ 24,90 e a pequena R$ 18,90.',
  'Anotado! Duas grandes, uma sem cebola.',
  'Pode sim, a maquininha vai junto.',
  'Uns 40 minutos.',
  'Nós que agradecemos!',
];

const MINUTO = 60_000;

/** A shop's inbox in which everything happens that can: the first conversations hold one of each kind. */
export function encherCaixa(quantas: number, mensagens: number, agora = Date.now()): ConversationSummary[] {
  return Array.from({ length: quantas }, (_, i) => {
    const telefone = i === 7 ? 'lid:98237498234' : `55119${String(80_000_000 + i * 7_919)}`;
    const fim = agora - (i < 4 ? i * 3 : i * i * 0.9 + i * 11) * MINUTO;
    const conversa = Array.from({ length: mensagens }, (_, m) =>
      mensagem(telefone, i, m, fim - (mensagens - 1 - m) * (4 + (i % 9)) * MINUTO),
    );
    if (i === 0) conversa.splice(-12, 12, ...deTudo(telefone, fim));
    const nome = i % 13 === 5 ? null : `${NOMES[i % NOMES.length]}${i < NOMES.length ? '' : ` ${i}`}`;
    return resumir({
      telefone,
      oculto: telefone.startsWith('lid:'),
      nome: i === 7 ? null : nome,
      naoLidas: [0, 2, 0, 1, 0, 14][i] ?? 0,
      fixada: i === 1,
      arquivada: i % 17 === 16,
      favorita: i % 11 === 2,
      esperaGenteDesde: i === 9 ? fim : 0,
      ultima: null,
      mensagens: conversa,
    });
  });
}

export function resumir(conversa: ConversationSummary): ConversationSummary {
  const ultima = conversa.mensagens.at(-1);
  return {
    ...conversa,
    ultima: ultima ? { texto: ultima.texto, quando: ultima.quando, minha: ultima.minha } : null,
  };
}

function mensagem(telefone: string, i: number, m: number, quando: number): InboxMessage {
  const minha = (m + i) % 3 === 1;
  const textos = minha ? DA_LOJA : DELAS;
  return {
    id: `${telefone}-${m}`,
    telefone,
    nome: null,
    minha,
    quando,
    tipo: 'texto',
    texto: textos[(m * 7 + i * 3) % textos.length] ?? '',
    ...(minha && { recibo: 4 }),
  };
}

/** One message of each kind and state, oldest first, the last one now. */
function deTudo(telefone: string, agora: number): InboxMessage[] {
  const dela = (parte: Partial<InboxMessage>): Partial<InboxMessage> => ({ minha: false, ...parte });
  const daLoja = (parte: Partial<InboxMessage>): Partial<InboxMessage> => ({
    minha: true,
    recibo: 3,
    ...parte,
  });
  const todas = [
    dela({ tipo: 'imagem', texto: '📷 Foto', midia: true, mime: 'image/png', reacoes: { loja: '👍' } }),
    dela({ tipo: 'imagem', texto: 'É essa aqui que eu quero', midia: true, mime: 'image/png' }),
    dela({ tipo: 'imagem', texto: '📷 Foto', midiaNoCelular: true }),
    daLoja({
      texto: 'Temos sim! Sai por R$ 32,00.',
      citacao: { id: 'x', texto: 'É essa aqui que eu quero' },
      editada: true,
      recibo: 4,
    }),
    dela({ tipo: 'audio', texto: '🎤 Áudio', midia: true, mime: 'audio/wav' }),
    dela({ texto: 'Essa mensagem foi apagada', apagada: true }),
    dela({ tipo: 'documento', texto: '📎 comprovante.pdf', midia: true, nomeDoArquivo: 'comprovante.pdf' }),
    dela({ tipo: 'video', texto: '🎥 Vídeo', midia: true, mime: 'video/webm' }),
    dela({
      tipo: 'localizacao',
      texto: '📍 Localização: Casa da Ana',
      endereco: 'Rua das Palmeiras, 120 - Jardim Europa',
      mapa: 'https://www.google.com/maps?q=-23.5,-46.6',
      latitude: -23.5,
      longitude: -46.6,
    }),
    daLoja({
      texto:
        'Oi Ana! Sou o atendimento automático — me responda com o *número* da opção:\n*1* — Cardápio de hoje\n*2* — Falar com uma pessoa',
      robo: {
        total: 74_000,
        chegada: 1000,
        fila: 60_000,
        dados: 400,
        pensar: 2000,
        pausa: 4600,
        envio: 6000,
        a: { quando: agora - 5 * MINUTO, texto: 'quero fazer um pedido' },
      },
    }),
    daLoja({ texto: 'Seu pedido saiu para entrega 🛵', recusada: true, recibo: 1 }),
    dela({ texto: 'Perfeito! E tem guaraná de 2 litros? 🥤' }),
  ];
  return todas.map((parte, i) => ({
    id: `tudo-${i}`,
    telefone,
    nome: null,
    minha: false,
    quando: agora - (todas.length - 1 - i) * MINUTO,
    tipo: 'texto',
    texto: '',
    ...parte,
  }));
}
