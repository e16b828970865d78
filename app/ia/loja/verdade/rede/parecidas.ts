/*
 * Marks each word of a text with the numbers of the groups it belongs to, from two word lists
 * written out here: one of wordings that go together, one of choices that exclude each other. The
 * second list continues CONTRARIOS, whose trailing blanks are cut so that the rows here follow
 * straight on. Both are opened on the first call and kept for the whole process. lerPalavras puts
 * the results on each Palavra; escolher then matches equal "q" numbers to find passages of the
 * shop, at weight 0.5 against 1 for the same root, and tracosDaPalavra turns them into names such
 * as "q=5".
 */
import { abrirExpressoes, CONTRARIOS } from '../../../../lingua/sinonimos.ts';

/**
 * What is said in one breath, each line a group. They tell the network where to look, and prove nothing: what is near in
 * one trade may differ in another, and that it has learnt from the examples.
 */
const PARECIDAS = `
  embrulhar pra presente, embalagem de presente, papel de presente, caixa de presente, embrulho, laco
  custar, sair por, sair a, ficar em, ficar por, valor, preco, cobrar, valer
  cobrar, pago, a parte, por fora, tem custo, tem taxa, adicional, acrescimo, a mais, extra, cobrado
  sem cobrar, sem pagar nada, nao pagar, zero reais, na faixa, 0800, free, liberado
  nao fazer, nao trabalhar com, nao mexer com, nao oferecer, nao prestar, nao ter esse servico
  nao vender, nao trabalhar com, nao ter, em falta, nao encontrar aqui
  vender, comercializar, trabalhar com, ter aqui, oferecer, disponivel
  acabar, esgotar, em falta, sem estoque, indisponivel, zerado, faltar, fora de estoque, terminar
  sobrar, restar, ainda tem, disponivel
  indicar, recomendar, sugerir, indicacao, recomendacao, sugestao, aconselhar
  pedreiro, mestre de obras, construtor
  eletricista, instalador
  encanador, bombeiro hidraulico
  marceneiro, marcenaria, carpinteiro
  entregador, motoboy, motoqueiro, moto
  dono, dona, proprietario, gerente, responsavel
  atendente, funcionario, vendedor, equipe, pessoal da loja, alguem da loja, pessoa da loja
  cliente, fregues, freguesa, comprador, consumidor
  convenio, plano de saude, parceria
  sindicato, associado, filiado
  estudante, aluno, estudantil, universitario, carteirinha
  aposentado, idoso, melhor idade, 60 anos
  gestante, gravida, gravidez
  menor de idade, menor de 18, adolescente, menor
  maior de idade, maior de 18, 18 anos
  autorizacao, permissao, consentimento, liberacao
  responsavel, pai, mae, pais, acompanhante
  acompanhado, acompanhante, com alguem, junto de
  sozinho, desacompanhado, so ele
  entrar, entrada, acesso, ingressar
  sair, saida, deixar
  chegar, chegada, vir, aparecer
  voltar, retornar, volta, retorno, regressar
  comecar, iniciar, inicio, comeco, partir das
  terminar, acabar, fim, final, encerrar, termino
  durar, duracao, levar, demorar
  adiantar, antecipar, mais cedo
  atrasar, atraso, tolerancia, se atrasar, demorar pra chegar
  remarcar, mudar a data, trocar o dia, reagendar, adiar, transferir
  confirmar, confirmacao, garantir, assegurar
  segurar, guardar, reservar, separar, deixar separado, deixar guardado, reserva
  ordem de chegada, sem agendar, sem agendamento, nao precisa marcar, nao precisa agendar, chegar e esperar
  hora marcada, agendamento, com agendamento, agenda, horario reservado, so agendando
  almoco, intervalo, pausa, hora do almoco
  jantar, janta, noite
  cafe da manha, cafe, desjejum
  madrugada, de madrugada, meia noite
  feriado, dia santo, feriadao, ponto facultativo
  domingo, dia de descanso
  vespera, dia anterior, um dia antes, 1 dia antes, de um dia pro outro
  antecedencia, com antecedencia, adiantado, avisar antes, encomendar antes
  urgente, urgencia, expresso, expressa, pressa, rapido, correndo, emergencia
  devagar, lento, demorado
  hoje, agora, neste momento, ainda hoje, no mesmo dia
  amanha, dia seguinte, no outro dia
  semana que vem, proxima semana, semana seguinte
  mes que vem, proximo mes, mes seguinte
  quinzenal, a cada 15 dias, de quinze em quinze
  semanal, toda semana, por semana, semanalmente
  mensal, todo mes, por mes, mensalidade, mensalmente
  anual, por ano, todo ano, anualmente
  diaria, por dia, cada dia, diariamente, pernoite, noite
  por hora, a hora, cada hora
  por pessoa, por cabeca, cada um, individual, cada pessoa
  por casal, pra dois, duas pessoas
  por unidade, unidade, cada, cada um, cada uma, avulso, avulsa, individual
  por quilo, o quilo, quilo, kg, a peso
  por metro, o metro, metro, metragem
  pacote, combo, kit, conjunto, promocao casada
  duzia, doze, 12 unidades
  cento, cem unidades, 100 unidades
  atacado, quantidade, grande quantidade, revenda, por atacado
  varejo, no varejo, pouca quantidade
  minimo, pelo menos, no minimo, a partir de, pedido minimo, quantidade minima
  maximo, no maximo, limite, teto, ate
  exceto, menos, fora, tirando, com excecao, salvo
  tambem, alem disso, ainda, igualmente, e ainda
  apenas, so, somente, exclusivamente, unicamente
  sempre, toda vez, todas as vezes, em qualquer
  nunca, jamais, em nenhum caso, de jeito nenhum
  talvez, pode ser, depende, varia
  obrigatorio, exigido, precisar, necessario, tem que, indispensavel, imprescindivel
  opcional, se quiser, facultativo, nao precisa, dispensavel, nao e obrigatorio
  permitir, poder, aceitar, liberar, ser bem vindo, sem problema
  proibir, nao poder, nao permitir, vetado, nao aceitar, nao entra
  dinheiro, especie, em especie, cash
  cartao, maquininha, credito, debito, passar cartao
  vale refeicao, vr, ticket, refeicao
  vale alimentacao, va, alimentacao
  boleto, boleto bancario, fatura
  transferencia, ted, deposito, conta bancaria
  carne, crediario, carnezinho, prestacao
  cheque, cheque pre
  fiado, prazo, pagar depois, anotar na caderneta, pendurar, dia do pagamento, dia 5
  juros, acrescimo, encargo
  desconto, abatimento, reducao, mais em conta, mais barato, preco menor, off, por cento
  promocao, oferta, liquidacao, preco especial, promocional
  brinde, mimo, presentinho, lembrancinha, ganhar de brinde
  ganhar, levar de graca, receber de brinde, ganho
  troco, nota alta, nota de cem
  reembolso, estorno, dinheiro de volta, devolver o valor, ressarcir, devolver o dinheiro
  credito na loja, vale troca, vale compra, virar credito
  troca, substituicao, trocar por outro, outro tamanho
  defeito, problema de fabrica, vicio, avaria, falha, veio errado, veio quebrado
  etiqueta, tag, com a etiqueta
  nota, nota fiscal, cupom, comprovante, recibo, comprovante de compra
  caixa original, embalagem original, na caixa, com a caixa
  aberto, violado, usado, ja abriu, sem lacre, desembalado
  lacrado, fechado, lacre, intacto, sem abrir, nunca aberto
  garantia, cobertura, coberto, garantido
  perder a garantia, sem garantia, garantia nao cobre, fora da garantia
  mau uso, queda, molhado, oxidacao, quebra por queda
  assistencia, conserto, reparo, manutencao, arrumar
  peca, componente, reposicao, peca de reposicao
  mao de obra, servico, trabalho, execucao
  material, produto, insumo, materiais
  orcamento, avaliacao, cotacao, estimativa, preco do servico
  visita, ir ate ai, ir na sua casa, ir ao local, visita tecnica
  em casa, a domicilio, na sua casa, na residencia, ate voce
  na loja, aqui, no balcao, no local, presencialmente, pessoalmente
  telefone, fixo, ligar, ligacao, numero, whatsapp
  e-mail, email, correio eletronico
  site, pagina, internet, link, online
  instagram, rede social, insta
  catalogo, cardapio, lista, menu, tabela
  endereco, local, onde fica, localizacao, rua, avenida, onde estamos
  esquina, cruzamento
  em frente, do outro lado, defronte
  ao lado, vizinho, colado, do lado, pertinho, junto
  atras, nos fundos, fundos
  centro, centro da cidade, regiao central
  zona rural, sitio, chacara, fazenda, roca, interior
  outra cidade, cidade vizinha, fora da cidade, outro municipio, cidades da regiao
  raio, distancia, quilometros, alcance
  condominio, predio, apartamento, portaria, ap
  andar, escada, elevador, subir, sobrado
  calcada, porta, portao, entrada da casa, na porta
  descarregar, deixar na calcada, descarga
  caminhao, carreta, veiculo grande
  carro, veiculo, automovel
  moto, motocicleta
  bicicleta, bike, magrela
  estacionamento, vaga, estacionar, garagem, manobrista
  banheiro, sanitario, toalete
  wifi, wi fi, internet, rede
  ar condicionado, climatizado, ar
  piscina, area de lazer
  cozinha, fogao, churrasqueira
  toalha, roupa de cama, lencol, enxoval
  animal, pet, bicho, cachorro, gato, bichinho
  vacina, vacinado, carteira de vacinacao, vacinacao
  castrado, castracao
  filhote, bebe, novinho
  porte pequeno, pequeno porte, pequeno
  porte grande, grande porte, grande
  banho, lavar, dar banho
  tosa, tosar, cortar o pelo
  unha, unhas, cortar unha
  cabelo, corte, cortar cabelo
  barba, fazer a barba, barbear
  sobrancelha, design de sobrancelha
  escova, pentear, penteado
  tintura, coloracao, pintar o cabelo, tonalizante
  luzes, mechas, platinado, descolorir
  hidratacao, tratamento, cronograma
  progressiva, alisamento, botox capilar
  depilacao, depilar, cera
  massagem, massoterapia, drenagem, relaxante
  maquiagem, make, maquiar
  manicure, mao, esmalte, esmaltacao
  alongamento, unha em gel, fibra
  tatuagem, tatuar, tattoo
  piercing, perfuracao, furo
  oculos, armacao, lente
  grau, receita, exame de vista
  exame, consulta, avaliacao
  comprimido, capsula, remedio, medicamento
  generico, similar
  antibiotico, controlado, tarja preta, tarja vermelha, retencao de receita
  injecao, aplicacao, aplicar
  pressao, aferir, medir pressao
  dose, dosagem, quanto tomar, posologia
  nutricionista, nutri
  veterinario, vet, clinica veterinaria
  dentista, odontologico
  curativo, ferida, machucado
  cortar, fatiar, fatiado, picar, em fatias, em cubos, cortado
  moer, passar na maquina, moido, moagem, triturar
  limpar, tirar escama, eviscerar, tirar a pele, escamar, file
  temperar, temperado, tempero, marinado
  assar, assado, no forno
  fritar, frito, fritura
  congelar, congelado, congelada, freezer
  descongelar, esquentar, aquecer, requentar, micro ondas
  cru, sem assar, pra assar em casa
  pronto, feito, prontinho, ja pronto
  fresco, do dia, feito na hora, saiu agora, fresquinho
  caseiro, artesanal, feito aqui, producao propria, a gente mesmo faz
  integral, grao inteiro, fibras
  sem acucar, diet, zero acucar, diabetico
  light, baixa caloria, fit, fitness, leve
  sem gluten, celiaco, livre de gluten
  sem lactose, zero lactose, intolerante
  vegano, sem origem animal, vegetal
  vegetariano, sem carne
  organico, sem agrotoxico, sem veneno, agroecologico
  apimentado, pimenta, picante, ardido
  salgado, sal, sem sal
  doce, acucarado, adocicado
  amargo, meio amargo, 70%
  recheio, recheado, dentro, sabor
  cobertura, calda, por cima, glace
  massa, base, pao de lo
  acompanhar, vir com, vem junto, incluso, inclui, acompanha, incluido
  nao incluir, a parte, separado, nao vem, nao acompanha, cobrado a parte, fora
  adicional, extra, complemento, acrescentar
  porcao, prato, servir
  servir, render, dar pra, alimentar, rende
  fatia, pedaco, porcao, fatiado
  tamanho, medida, dimensao, medidas, numero
  pequeno, menor, p, individual, mini
  medio, m, intermediario
  grande, maior, g, gigante, familia
  largura, comprimento, altura, centimetros
  peso, quilos, gramas, pesar, pesa
  litro, ml, capacidade, volume
  cor, cores, tonalidade, tom
  estampa, estampado, desenho, tema
  tecido, pano, algodao, malha
  costura, costurar, costureira, bainha, barra
  ajustar, apertar, ajuste, reformar, ajuste de roupa
  provar, experimentar, provador, vestir, prova
  alugar, aluguel, locacao, locar, alugado
  devolver, devolucao, entregar de volta, retorno
  caucao, deposito de garantia, cheque caucao
  sinal, entrada, adiantamento, pagar antes, metade antes, reserva paga
  restante, saldo, resto, a outra metade, o que falta
  metade, 50%, meio a meio
  festa, evento, aniversario, comemoracao
  casamento, noiva, bodas
  decoracao, decorar, enfeite, decorado
  balao, bexiga, baloes
  vela, velinha
  convite, lembranca, lembrancinha
  mesa, cadeira, mobilia, mobiliario
  brinquedo, brincadeira, diversao, recreacao
  monitor, cuidador, recreador
  montar, montagem, instalar, instalacao, colocar
  desmontar, desmontagem, retirar, recolher
  gasolina, combustivel, etanol
  oleo, lubrificante, troca de oleo
  pneu, roda, calibrar
  freio, pastilha, disco
  revisao, checagem, check up, inspecao
  guincho, reboque, socorro
  lataria, pintura, funilaria, amassado
  lavagem, lavar, ducha, lava rapido
  polimento, polir, cera, enceramento
  som, alto falante, caixa de som, audio
  tela, display, visor, vidro
  bateria, carga, carregar, autonomia
  carregador, fonte, cabo
  pelicula, protetor de tela
  capinha, capa, case
  formatar, formatacao, windows, sistema
  backup, copia dos dados, arquivos, dados
  impressao, imprimir, impresso, xerox, copia
  colorido, cor, colorida
  preto e branco, pb, monocromatico
  encadernar, encadernacao, espiral
  plastificar, plastificacao
  banner, faixa, lona
  adesivo, etiqueta adesiva, rotulo
  cartao de visita, cartoes
  arte, layout, criacao, design, criar a arte
  alteracao, mudanca, ajuste, correcao, revisao
  aprovar, aprovacao, dar o ok, conferir a arte
  livro, exemplar, volume, obra
  usado, seminovo, segunda mao, sebo
  uniforme, farda, roupa de trabalho
  escola, colegio, escolar
  aula, licao, treino, encontro
  aula experimental, aula teste, primeira aula, conhecer a aula
  turma, grupo, sala, classe
  particular, individual, so voce, vip
  professor, instrutor, personal, mestre
  matricula, inscricao, taxa de matricula, se inscrever
  mensalidade, plano, plano mensal
  trancar, pausar, congelar o plano, suspender
  cancelar, cancelamento, desistir, desistencia, encerrar o plano
  fidelidade, contrato, permanencia minima, tempo de contrato
  multa, penalidade, taxa de cancelamento
  certificado, diploma, declaracao
  apostila, material didatico, livro do curso
  nivel, basico, iniciante, comecar do zero
  avancado, experiente, fluente
  hospedagem, hospedar, estadia, ficar aqui
  quarto, suite, acomodacao, chale
  check in, entrada, chegada
  check out, saida
  vista, paisagem, olhar pra
  planta, muda, vaso, plantinha
  flor, rosa, buque, arranjo, flores
  regar, agua, molhar, rega
  sol, luz, claridade, sol direto
  sombra, meia sombra, pouca luz
  adubo, terra, fertilizante, substrato
  plantio, plantar, plantado
  grama, gramado, tapete de grama
  semente, sementes, semear
  racao, alimento, comida do pet
  granel, a granel, solto, por peso
  saco, sacaria, embalagem
  botijao, gas, p13, vasilhame
  galao, agua mineral, 20 litros
  casco, vasilhame, vazio, botijao vazio
  gelo, gelado, gelada, cubos de gelo
  carvao, churrasco, brasa
  bebida alcoolica, alcool, cerveja, vinho
  temperatura, gelada, resfriado
  validade, vencimento, vencer, prazo de validade
  durar na geladeira, conservar, armazenar, guardar na geladeira
  tinta, pintura, pintar, demao
  cimento, concreto, argamassa
  piso, azulejo, revestimento, ceramica, porcelanato
  tijolo, bloco, milheiro
  areia, brita, pedra
  telha, telhado, cobertura
  porta, janela, esquadria
  fechadura, tranca, cadeado
  chave, copia de chave, chaveiro
  codificada, chave codificada, chip
  abrir porta, trancado, trancado pra fora, abertura de porta
  lampada, luz, led
  tomada, interruptor, fio, eletrica
  cano, hidraulica, torneira, encanamento
  vazamento, vazar, pingando, infiltracao
  dedetizar, dedetizacao, pragas, baratas, insetos
  cupim, broca
  rato, roedor, ratos
  cheiro, odor, fedor, perfume
  toxico, faz mal, perigoso, seguro, inofensivo
  colchao, cama, espuma, molas
  sofa, poltrona, estofado
  estofar, forrar, tapecaria, reformar sofa
  cortina, persiana
  tapete, carpete
  lavar a seco, lavagem a seco, seco
  passar roupa, passar, ferro
  edredom, cobertor, manta
  mancha, sujeira, encardido, amarelado
  garantir, prometer, assegurar, dar certeza
  peso maximo, suporta, aguenta, carga maxima, ate quantos quilos
  idade, anos, faixa etaria
  reclamar, reclamacao, problema, insatisfeito
  desculpa, sinto muito, lamentar, perdao
  obrigado, agradecer, valeu, gratidao
  duvida, pergunta, perguntar, questao
  ajudar, auxiliar, dar uma mao, ajuda
  combinar, acertar, negociar, tratar
  retirar, buscar, pegar, passar pra pegar, coleta
  buscar em casa, coletar, recolher, busca, busca e entrega, leva e traz
  correio, correios, sedex, pac, transportadora
  rastrear, rastreio, codigo de rastreio, acompanhar a entrega
  chover, chuva, tempo ruim, temporal
  cancelar por chuva, adiar por chuva, se chover
  ao vivo, musica, banda, show, cantor
  couvert, entrada, couvert artistico
  mesa reservada, reservar mesa, reserva de mesa
  rodizio, a vontade, livre, buffet livre
  a la carte, prato feito, pf, executivo
  para viagem, levar pra casa, embalagem pra viagem
  no local, comer aqui, consumir no local, comer na loja
  talher, garfo, descartavel, hashi, guardanapo
  molho, shoyu, maionese, ketchup
  borda, borda recheada
  meio a meio, dois sabores, metade de cada
  sabores, opcoes, variedades, tipos
  trocar por, substituir, no lugar de
  sem cebola, tirar, retirar ingrediente, sem
`;

/** Of these a text means one and not the other. */
const OUTRAS = `${CONTRARIOS.trimEnd()}
  gratis, pago, cobrado
  incluso, separado, adicional
  aberto, fechado
  antes, depois, durante
  hoje, amanha, ontem
  mensal, semanal, diario, anual, quinzenal, trimestral
  pequeno, medio, grande
  frente, fundos
  individual, grupo, turma
  crianca, adulto, idoso
  credito, debito
  entrega, retirada
  inteiro, meio, metade
  cru, assado, frito, cozido
  quente, gelado, congelado
  doce, salgado
  integral, branco
  algodao, linho, poliester, seda
  ouro, prata
  gasolina, alcool, diesel
  banho, tosa
  corte, barba, sobrancelha
  luzes, tintura, progressiva
  mulher, homem, crianca
  peca, servico
  tela, bateria, conector
  colorido, preto
  banner, adesivo, cartao, panfleto
  ingles, espanhol, frances
  violao, piano, bateria, canto
  natacao, hidroginastica, musculacao, pilates
  moto, carro, caminhao, bicicleta
  solteiro, casal, triplo
  suite, quarto, chale
  cao, gato, passaro, peixe
  filhote, adulto
  muda, semente, vaso
  sombra, sol
  compra, troca, devolucao
  janeiro, fevereiro, marco, abril, maio, junho, julho, agosto, setembro, outubro, novembro, dezembro
  minuto, hora, dia, semana, mes, ano
  primeira, segunda, terceira
  ida, volta
  alto, baixo
  largo, estreito
  curto, longo
  loja, casa
  sempre, nunca
  todos, nenhum, alguns
  maximo, minimo
  acima, abaixo
  proibido, permitido
  obrigatorio, opcional
  novo, usado
`;

/**
 * Undefined until the first call of parecidasDe, then shared by all later ones. Nothing clears it,
 * and nothing needs to, since both lists are constants. It also keeps the numbering the same from
 * text to text: escolher compares a number found in the question or answer with one found in a
 * passage of the shop, which holds only while both come from the same opened list. The two lists
 * are opened apart, so a number from one must not be compared with a number from the other.
 */
let abertas: Record<'parecidas' | 'outras', ReturnType<typeof abrirExpressoes>> | undefined;

/** For each word the groups in which it stands, and the rows of which it is one. */
export function parecidasDe(palavras: readonly string[]): { parecidas: number[][]; outras: number[][] } {
  // The right side runs only while the variable is undefined, so importing the module opens
  // neither list. It matters because lerPalavras comes here once per text: a catalogue of 1000
  // goods not yet read means 1000 calls through dizer, which would be 2000 openings instead of
  // two. The pair is assigned only when both are ready, so if one throws, the variable stays
  // undefined and the next call starts again. After this line the type is no longer undefined, and
  // the return needs no check.
  abertas ??= { parecidas: abrirExpressoes(PARECIDAS), outras: abrirExpressoes(OUTRAS) };
  // The whole text goes in at once and in order, because many entries are several words long, such
  // as "papel de presente", and one word alone could not show them. Rows are in lower case without
  // accents, so the words must come in that form too; lerPalavras passes their normal. It reads
  // the result by position, entry i for word i, and takes a missing entry as no groups. A word may
  // stand in several rows: "entrada" is an entry in four of PARECIDAS, and of four different
  // numbers poucos would keep the first three, so their order counts.
  return { parecidas: abertas.parecidas(palavras), outras: abertas.outras(palavras) };
}
