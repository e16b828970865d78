/*
 * Finds which expressions of a table the words of a text belong to, and tells whether two words
 * rule each other out. Both tables are plain text cut up by linhasDe, where raizDe reduces each
 * word to its root, so inflected forms can meet without being listed. A reader made by
 * abrirExpressoes takes the roots of the text itself, whereas seExcluem compares what it is given
 * and needs roots from its caller. What is read from the two tables is kept in module variables
 * from the first use on, so the two questions can be asked in either order.
 */
import { raizDe } from './raizes.ts';

/** What a shop and a model call by different words, each line a group of them. */
const IGUAIS = `
  entregar, levar, mandar, enviar, despachar, postar, fazer chegar, levar ate voce, delivery
  entrega, frete, taxa, envio, motoboy, entregador
  gratis, de graca, sem custo, nao custa nada, por nossa conta, por conta da casa, cortesia, nao cobramos, gratuito, sem taxa, nao paga, presente nosso, incluso, nao cobra, sem cobrar, sem pagar, isento
  trocar, devolver, substituir, troca
  compra, pedido, encomenda, encomendar
  demora, leva, prazo, fica pronto, tempo, espera, pronto em
  abrir, funcionar, atender, aberto, abertura, atendimento, expediente, estamos aqui
  fechar, fechado, encerrar, nao abrimos, nao abre, folga, nao funciona, ate as
  ficar, local, endereco, estamos, localizado, onde
  finalizar, fechar o pedido, concluir, fechamento
  agendar, marcar, hora marcada, horario marcado, agendamento, reservar horario, com horario, combinar antes
  ligar, telefone, telefonar, chamar, contato, numero
  retirar, buscar, pegar, retirada, passar aqui, vir buscar, busca
  preparar, fazer, produzir, montar, preparo
  antecedencia, antes, avisar antes, dias antes, com tempo
  na hora, imediato, rapidinho, no momento, ja
  no mesmo dia, hoje mesmo, ainda hoje
  no dia seguinte, amanha, dia seguinte, proximo dia
  garantia, cobre, cobrimos, coberto, cobertura, garantido
  nota fiscal, nota, cupom fiscal, comprovante, recibo
  embalagem fechada, lacrado, fechado, sem abrir, sem usar, intacto, sem uso
  defeito, problema, estragado, com defeito, quebrado
  parcelar, dividir, vezes, prestacoes, parcelas, parcelamento
  sem juros, sem acrescimo
  desconto, abatimento, mais barato, off
  a vista, no dinheiro, de uma vez
  sinal, entrada, adiantamento, metade na encomenda, antecipado
  cartao, maquininha, debito, credito, passar cartao
  pix, chave pix
  fiado, caderneta, anotar na conta, pendurar, pagar depois, crediario
  minimo, a partir de, pelo menos, no minimo, valor minimo, pedido minimo
  maximo, no maximo, ate, limite
  acima de, passando de, mais de, a partir de, acima disso, superior
  abaixo de, menos de, inferior
  proximo, perto, vizinho, pertinho, ao lado, do lado, colado
  em frente, de frente, na frente
  longe, distante, fora
  bairro, regiao, area, zona
  cidade, municipio
  outras cidades, cidades vizinhas, fora da cidade, interior
  brasil todo, todo o brasil, qualquer estado
  correios, sedex, transportadora
  documento com foto, identidade, rg, documento
  receita, prescricao, receita medica
  remedio, medicamento, medicacao
  medico, doutor, oftalmologista, oftalmo
  crianca, infantil, menino, menina, filho, filha, crianca pequena, pequenos, bebe
  adulto, gente grande
  idoso, terceira idade
  cachorro, cao, pet, doguinho, bichinho, gato, animal
  embrulhar, embrulho, papel de presente, embalar pra presente, presente
  ajustar, ajuste, regular, regulagem, acertar
  consertar, conserto, arrumar, reparo, reparar, manutencao, conserto
  instalar, instalacao, colocar, montar, montagem
  limpar, limpeza, lavar, lavagem, higienizar, higienizacao
  cortar, corte
  medir, medida, tamanho, medicao
  escolher, escolha, opcao, selecionar
  incluir, inclui, vem com, acompanha, vem junto, incluso, junto
  acompanhamento, guarnicao
  recheio, sabor, recheado
  sem gluten, celiaco
  sem lactose, intolerante, leite
  vegano, vegetariano, sem carne
  carne, proteina
  alergia, alergico
  crua, cru
  quente, quentinho
  gelado, geladinho, frio
  fresco, do dia, fresquinho, novo
  caseiro, feito aqui, artesanal, feito em casa
  cancelar, desistir, desmarcar, cancelamento
  reembolso, devolver o dinheiro, estorno, dinheiro de volta
  multa, taxa de cancelamento, cobrar
  atraso, atrasar, atrasado
  estacionamento, vaga, estacionar, parar o carro
  acessivel, cadeirante, rampa
  wi-fi, internet
  banheiro, toalete
  segunda a sexta, dias uteis, durante a semana, dia de semana, semana
  fim de semana, sabado e domingo
  todos os dias, todo dia, diariamente, a semana toda, de segunda a segunda
  manha, de manha, cedo, cedinho
  tarde, a tarde, de tarde
  noite, a noite, de noite
  meio-dia, meio dia, 12h, almoco
  meia-noite, meia noite
  uma vez, unica vez, uma so vez
  duas horas, 2 horas
  meia hora, 30 minutos
  uma hora e meia, 1h30, 90 minutos
  dois dias, 48 horas, 2 dias
  tres dias, 72 horas, 3 dias
  um dia, 24 horas, 1 dia
  uma semana, 7 dias, sete dias
  quinze dias, 2 semanas, duas semanas, 15 dias
  um mes, 30 dias, mensal, por mes, todo mes
  tres meses, 90 dias, 3 meses
  seis meses, 180 dias, 6 meses, meio ano
  um ano, 12 meses, 1 ano, anual
  precisar, necessario, exigir, tem que, obrigatorio, so com, pedir, exige, preciso
  poder, permitido, pode, permitir, aceitar, liberado
  proibido, nao pode, nao permitido, nao aceitamos
  deixar, deixado, deixar aqui
  trazer, vir com, traga, apresentar
  responsabilizar, responder por, responsavel
  perder, perdido, esquecer, esquecido
  vale, credito, bonus
  fidelidade, cartao fidelidade, pontos, carimbo
  aluguel, alugar, locacao, locar
  devolucao, devolver, entregar de volta
  usado, velho, segunda mao, seminovo
  novo, zero
  gratuito, gratis
  personalizar, personalizado, com nome, do seu jeito, sob medida
  nome, escrito, gravar
  foto, imagem, arte
  arte pronta, arquivo, pdf
  prova, experimentar, provador, provar
  tecido, pano
  madeira, mdf
  chuva, chover, choveu
  risco, arranhao, riscado
  mancha, manchado, sujeira
  quebra, quebrar, quebrado
  bateria, pilha
  pneu, borracha
  oleo, lubrificante
  agua, aguinha
  lanche, sanduiche
  refrigerante, refri, refris
  cerveja, breja, gelada
  marmita, quentinha
  bolo, torta
  docinho, doce, docinhos
  salgado, salgadinho
  aniversario, festa
  convidado, pessoa, pessoas, gente
  sobremesa, doce
  bebida, bebidas
  fila, espera, ordem de chegada
  ordem de chegada, sem marcar, sem hora marcada, so chegar, e so chegar, e so vir
  professor, instrutor
  aula, treino, turma
  avaliacao, orcamento, avaliar, sem compromisso
  orcamento, preco depois de ver, sob consulta, orcar
  emergencia, urgente, urgencia, pressa
  tinta, pintura
  vidro, espelho
  chave, chaveiro
  placa, letreiro
  flor, buque, flores, arranjo
  cartaozinho, cartao com mensagem, bilhete, mensagem
  data, dia
  calcular, calculado, aparecer, mostrar
  fora, exceto, menos, nao entra, nao inclui, de fora, nao vale
  todos, qualquer, cada
  raio, distancia, ate
  andar, escada, elevador
  casa, domicilio, em casa, residencia
  loja, aqui, balcao, presencial
  online, site, link, pela internet
  grande, maior
  pequeno, menor
  barato, em conta, economico
  caro, mais caro
  custa, sai por, fica em, valor, preco, cobramos
  assinar, assinatura, mensalidade, plano
  torra, torrado, torrar, torramos
  moer, moagem, moemos, moido
`;

/** Where one stands for the other, something else is said. */
export const CONTRARIOS = `
  segunda, terca, quarta, quinta, sexta, sabado, domingo
  casal, solteiro, queen, king
  adulto, infantil
  antes, depois
  madeira, metal, plastico, vidro, acetato, titanio
  frio, quente
  manha, tarde, noite
  centro, bairro
  dinheiro, cartao, pix, cheque
  compra, aluguel
  novo, usado
  gluten, lactose
  gato, cachorro
  homem, mulher
  branco, preto, azul, vermelho, verde, amarelo
  frango, carne, peixe, queijo, calabresa
  morango, limao, maracuja, chocolate, uva, laranja
  simples, completa, completo
  ida, volta
  dentro, fora
  de graca, pago
  metade, tudo
`;

/**
 * Three levels come out: lines, the terms between commas, and the roots of a term's words.
 * "entregar, levar ate voce" gives [["entreg"], ["lev", "ate", "voc"]]. The trim drops the line
 * breaks at both ends of the template, which would otherwise count as lines and shift the numbers.
 * Terms have to be in lower case without accents, since raizDe hands back unchanged a word with
 * other characters than a to z.
 */
const linhasDe = (tabela: string): string[][][] =>
  tabela
    .trim()
    .split('\n')
    .map((linha) => linha.split(',').map((termo) => termo.trim().split(' ').map(raizDe)));

/** Reads a table of expressions, each line a group of them: for each word of a text the groups that it belongs to. */
export function abrirExpressoes(tabela: string): (palavras: readonly string[]) => number[][] {
  const todas = linhasDe(tabela).flatMap((termos, grupo) => termos.map((raizes) => ({ raizes, grupo })));
  // Kept by first root, so that a word of the text is tried just against the expressions that
  // could begin there, and not against the whole table.
  const porPrimeira = Map.groupBy(todas, ({ raizes }) => raizes[0] ?? '');
  return (palavras) => {
    // Expressions are matched word by word, so the text must come split and in its own order: "sem
    // juros" handed over as one word would match nothing.
    const ditas = palavras.map(raizDe);
    // A separate list for each word, since the loop below pushes into them. A word in no
    // expression keeps an empty one.
    const achados: number[][] = palavras.map(() => []);
    // An expression counts only if all its roots follow one another from this word on; where it
    // runs past the end of the text, ditas gives undefined and it fails. Each word of it then gets
    // the group, small ones too: in "fechar o pedido" the "o" gets the group of "finalizar", and
    // "pedido" gets that one and the group of "compra" besides. A longer match does not push out a
    // shorter one.
    for (const [i, dita] of ditas.entries())
      for (const { raizes, grupo } of porPrimeira.get(dita) ?? [])
        if (raizes.every((raiz, k) => ditas[i + k] === raiz))
          for (const k of raizes.keys()) achados[i + k]?.push(grupo);
    return achados;
  };
}

/** Made at the first answer: the program starts without them. */
let iguais: ReturnType<typeof abrirExpressoes> | undefined;
/**
 * From a root to the numbers of the lines of CONTRARIOS where it stands.
 */
let contrarios: ReadonlyMap<string, ReadonlySet<number>> | undefined;

/** For each word, the groups of the expressions that it belongs to. */
export function gruposDe(palavras: readonly string[]): number[][] {
  // The table is a constant, so what was read once stays good for later calls. The lists handed
  // back are new at each call.
  iguais ??= abrirExpressoes(IGUAIS);
  return iguais(palavras);
}

function lerContrarios(): ReadonlyMap<string, ReadonlySet<number>> {
  const linhas = new Map<string, Set<number>>();
  // The set swallows repeats: "completa" and "completo" are both "complet" and leave one number
  // for their line.
  for (const [linha, termos] of linhasDe(CONTRARIOS).entries())
    for (const [raiz = ''] of termos) linhas.set(raiz, (linhas.get(raiz) ?? new Set()).add(linha));
  return linhas;
}

/** "De molas" and "de espuma", "segunda" and "terça". */
export function seExcluem(uma: string, outra: string): boolean {
  contrarios ??= lerContrarios();
  // The keys are roots, so "segund" and "terc" are found here, where "segunda" and "terca" would
  // not be.
  const [daqui, dali] = [contrarios.get(uma), contrarios.get(outra)];
  return uma !== outra && !!daqui && !!dali && [...daqui].some((linha) => dali.has(linha));
}
