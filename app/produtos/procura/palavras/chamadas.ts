/**
 * What people call things, in alphabetical order and without accents.
 *
 * `a = b`: two names of one thing; either finds what the register calls by the other. With a question mark, a name that
 * other things have too: it only makes a guess.
 */
export const IGUAIS = `
abacaxi = ananas
abobora cabotia = abobora japonesa = kabocha = cabotian
abobrinha = abobrinha italiana = abobrinha verde
abracadeira de nylon = enforca gato = lacre de plastico
acafrao da terra = curcuma = acafrao
acaraje = bolinho da baiana = bolinho de feijao frito no dende
acem = carne de segunda de panela
acendedor de carvao = alcool gel de churrasco = acendedor
achocolatado em po = chocolate em po para leite
achocolatado liquido = toddynho = achocolatado de caixinha
acucar cristal = acucar grosso
acucar de confeiteiro = glacucar = acucar impalpavel
acucar mascavo = acucar moreno = acucar escuro
acucar refinado = acucar branco = acucar fino
adaptador de tomada = benjamim
adesivo epoxi = durepoxi = massa epoxi
adicional = extra = a mais = acrescimo = porcao extra
aditivo de radiador = agua rosa do radiador
adocante = acucar diet = gotinha de adocar
adubo npk = adubo 10 10 10 = adubo quimico
agua com gas = agua gaseificada = agua gasosa
agua de cheiro = colonia = perfume
agua de coco = agua do coco = coquinho gelado
agua mineral 20 litros = galao de agua = garrafao de agua = bombona de agua
agua mineral 500 ml = garrafinha de agua = aguinha
agua oxigenada = ox = oxidante
aguarras = solvente de tinta a oleo = agua raz
alcool liquido = alcool 70 = alcool de limpeza
alfinete de cabeca = alfinete de costura
alfinete de seguranca = joaninha = alfinete de fralda = alfinete de gancho
algodao bola = bolinha de algodao
alho = cabeca de alho = alho roxo
alicate de cuticula = alicate de unha
almeirao = radiche
alpiste = comida de passarinho = semente de canario
alvejante sem cloro = tira mancha
amaciante = amaciante de roupa
amido de milho = maizena = maisena
anel de lula = lula em aneis = lula cortada
antiacido = sal de fruta
antipulgas e carrapatos = remedio de pulga = pipeta de pulga
aparelho de barbear = barbeador descartavel
aparelho de pressao = medidor de pressao
apontador = fazedor de ponta = apontador de lapis
arame recozido = arame queimado = arame de amarrar ferro
areia higienica = areia de gato = granulado sanitario
argamassa = cimento cola = massa de piso
aromatizante de carro = cheirinho de carro = aromatizante
arroz agulhinha = arroz branco = arroz tipo 1
arroz carreteiro = carreteiro = arroz com charque
arroz com pequi = pequizada
arroz parboilizado = arroz amarelo = arroz que nao gruda
asa de frango = asinha
assadeira = tabuleiro = forma retangular
assento sanitario = assento de vaso = tampa de vaso = tampa da privada
atum em lata = atum ralado = atum solido
aveia em flocos = aveia
azeite de dende = dende = azeite de cheiro
azeite de oliva = azeite doce = azeite
bacalhau desfiado = lascas de bacalhau
bacon = toucinho defumado = beicom
baguete = filao
baiao de dois = arroz com feijao de corda = baiao
balao = bexiga = balao de festa = balao de latex
balao metalizado = balao de numero = balao de gas = balao de aluminio
balde = baldinho
banana da terra = banana comprida = banana de fritar
banana nanica = banana caturra = banana d agua = nanica
banana prata = banana branca = pratinha
banda de tambaqui = tambaqui aberto = tambaqui de assar
banha de porco = banha = gordura de porco
banho e tosa = dar banho e tosar
barbecue = molho barbecue = molho de churrasco
barra de calca = bainha de calca = bainha
barra de chocolate = chocolate em barra = tablete de chocolate
base de unha = base incolor = esmalte base
batata baroa = mandioquinha = batata salsa = cenoura amarela
batata frita = batata
batata inglesa = batata comum = batata lavada = batata branca
batata palha = batatinha palha = batata de estrogonofe
bateria cr2032 = bateria moeda = bateria de controle = pilha redonda
bebida ice = ice
beijinho = branquinho = docinho de coco
beiju = biju de goma
bem casado = docinho de casamento em pao de lo
berinjela = beringela
bermuda = calcao? = short?
bicarbonato de sodio = bicarbonato
bicicleta = bike = magrela
bico de confeitar = bico de saco = bico pitanga
biscoito cream cracker = bolacha de agua e sal = cream cracker = bolacha salgada
biscoito de polvilho = peta = biscoito de vento = avoador
biscoito maisena = bolacha maria = biscoito maizena
biscoito recheado = bolacha recheada = bolacha com recheio
biscoito wafer = bolacha waffer = waffer
bisteca bovina = chuleta
bisteca suina = chuleta de porco = costeleta
bloco adesivo = post it = papelzinho que gruda
blusa de frio = casaco = agasalho
bolo de aniversario = bolo de festa = bolo confeitado
bolo podre = bolo de tapioca = bolo de goma gelado
bolo vulcao = bolo com calda
bomba de chocolate = eclair
bomba para galao = bombinha de agua
bombom = chocolate de caixa = bombom sortido
borracha escolar = borracha de apagar = apagador de lapis
bota de borracha = galocha
botao de pressao = colchete de pressao = tic tac de roupa
brigadeiro = negrinho = docinho de chocolate
brita = pedra brita
broca de concreto = broca de parede = broca de videa
brocolis = brocolos = brocolis ninja
broto de feijao = moyashi
bucha com parafuso = bucha de parede com parafuso
buchada = buchada de bode = bucho recheado
bucho = dobradinha = mondongo = estomago de boi
buque = ramalhete = arranjo de flores
cabelo = capilar
cabide = cruzeta = porta roupa
cabo flexivel = fio eletrico = fio de luz
cabo v8 = cabo micro usb = cabo de celular antigo
cabrito = bode
cacao = posta de cacao
cachaca = pinga = caninha
cachepo = vasinho de enfeite = capa de vaso
caderno universitario = caderno de 10 materias = caderno grande de espiral
cafe coado = cafe preto = cafezinho = cafe puro
cafe soluvel = cafe instantaneo
cafe torrado e moido = po de cafe
caipiroska = caipira de vodka = caipivodka
caixa 4x2 = caixinha de luz = caixinha de tomada
caixa acoplada = caixa de descarga do vaso
caixa de som = caixinha de som = som portatil
caixa de transporte = casinha de viagem = caixa de levar gato
caixa termica = isopor = cooler
caja = tapereba = cajazinha
cake board = cakeboard = tabua de bolo
cal = cal de pintura
calca legging = legging = calca de ginastica
calcario = calcario de jardim = po de corrigir terra
calda = cobertura
caldo de cana = garapa
caldo de galinha = cubinho de caldo = tablete de caldo
caldo de mocoto = caldo de pe de boi
calzone = pizza fechada = pizza dobrada
camara de ar = camera de pneu = tripa de pneu
camarao empanado = camarao frito
camarao limpo = camarao descascado = camarao sem casca
camarao rosa = camarao grande = camarao gg
camarao seco = camarao defumado = camarao de vatapa
camarao sete barbas = camarao pequeno = camarao miudo
camiseta = blusa? = camisa?
caneca = xicara?
caneta de quadro branco = marcador de quadro branco = caneta de quadro
caneta esferografica = caneta azul comum
caneta hidrocor = canetinha = hidrocor
caneta marca texto = marca texto = caneta amarela de grifar
caneta permanente = pincel atomico
canjica = milho branco = mungunza = munguza
canjica doce = munguza doce = cha de burro
capa de celular = capinha
capa de chuva = capa de motoqueiro
carne de sol = carne serenada
carne moida = boi ralado = guisado = carne ralada
carne para churrasco = picanha? = alcatra? = fraldinha?
carne seca = charque = jaba
carneiro = cordeiro = ovelha
carolina = profiterole
carregador de celular = carregador = fonte de celular = carregador de tomada
carregador turbo = carregador rapido
carregador veicular = carregador de carro = carregador de isqueiro
carrinho de mao = carriola = carrinho de pedreiro
cartao de memoria = cartao sd = micro sd = cartaozinho de celular
cartela de ovos = bandeja de ovos = pente de ovos = placa de ovos
cartolina = papel de cartaz
casquinha = sorvete na casquinha
casquinha de siri = siri na casquinha
castanha do para = castanha do brasil
cavadeira = boca de lobo = cavador
cebolinha = cebola de folha = cebolinha verde
cereal matinal = cereal de milho
cerveja de 473 = lata grande de cerveja
cerveja de garrafa = garrafa de cerveja
cerveja lata = latinha de cerveja
cerveja sem alcool = cerveja zero
cesta basica = cestao
cesta de cafe da manha = cesta de cafe
cha mate = mate tostado = mate de beber gelado
chantilly = chantili = creme batido de bolo
chapinha = piastra
chave allen = chave sextavada
chave de boca = chave fixa
chave de fenda = chave reta
chave grifo = chave de cano
chave inglesa = chave ajustavel
chave philips = chave de cruz = chave philipis
cheiro verde = tempero verde
chimarrao = mate quente de cuia
chinelo = sandalia de dedo
chip = chip de celular
chipa = pao de queijo paraguaio = chipa de polvilho
chocolate fracionado = cobertura de chocolate = chocolate para banho
chourico = morcela = linguica de sangue
chumbada = chumbo de pesca = chumbinho de linha
chuteira = tenis de futebol
chuveiro eletrico = ducha eletrica
cigarro de palha = palheiro = paieiro
cigarro maco = carteira de cigarro = maco de cigarro
cilios posticos = cilios falsos
clipes = clips = prendedor de papel
coador de pano = saco de coar cafe = coador de cafe de pano
cobertor = coberta = manta?
cobertura de sorvete = calda de sorvete
cocada = doce de coco
coco ralado = coco em flocos = coco seco ralado
coco verde = coco gelado = coco de agua
coentro = coentro verde = maco de coentro
cogumelo paris = champignon = champinhom
cola branca = cola escolar
cola de contato = cola de sapateiro
cola de silicone = silicone de box
cola em bastao = cola de batom
cola instantanea = super bonder = cola tudo rapida
cola para pvc = adesivo plastico = cola de cano
cola quente = refil de cola quente = bastao de cola quente
colorau = coloral = colorifico = urucum em po
comedouro = pratinho de racao = vasilha de cachorro = vasilha de racao = pote de racao
comida de gato = racao de gato
cominho = cuminho
confeito colorido = micanga de bolo = bolinha de bolo
contra file = contrafile = bife do contra
copao = copo de whisky com energetico
copo descartavel 50ml = copinho de cafe descartavel = copinho de cafezinho
copo descartavel = copo de plastico = copinho descartavel = copinho de plastico
coracao de frango = coracaozinho = coracao de galinha
corante alimenticio = corante = anilina = tinta de bolo
corretivo liquido = branquinho de caneta
corte feminino = cortar cabelo de mulher = corte de mulher
corte masculino = cortar cabelo de homem = corte de homem
costela bovina = ripa de costela
couve manteiga = couve de folha
coxa e sobrecoxa = perna de frango = quarto de tras do frango
coxao duro = cha de fora = posta vermelha
coxao mole = cha de dentro
coxim do motor = coxinho do motor
coxinha da asa = drumet = coxinha da asinha
cravo da india = cravinho
creme de leite = creme de leite de caixinha = creme de caixinha
creme de nata = nata de leite
creme de pentear = creme sem enxague = leave in
creme dental = dentifricio
croissant = cornetinha folhada
cuca = bolo alemao com farofa = cuque
cueca = cuequinha
cupim = giba = corcova do boi
curativo adesivo = curativo = band aid
curau = jimbele
cuscuz nordestino = cuscuz de milho = cuzcuz
descongestionante nasal = pinga nariz
desengripante = wd = wd 40 = tira ferrugem spray
desentupidor = desentupidor de pia = bomba de borracha
desentupidor quimico = desentupidor em po
desinfetante = desinfetante de banheiro
desodorante aerosol = desodorante de jato = desodorante spray
detergente = sabao de louca = lava loucas
dianteiro = da frente
disco de corte = disco de makita = disco de lixadeira
doce de leite pastoso = doce de leite de colher
docinho = doce de festa
edredom = edredon = coberta?
elastico chato = elastico de roupa = elastico de cos
elastico de cabelo = xuxinha = chuquinha = amarrador de cabelo = rabico
eletroduto corrugado = conduite = mangueira amarela de fio = mangueira corrugada
embalagem de aluminio = marmitex de aluminio = quentinha vazia
empadao goiano = empada goiana
emulsificante = emulsificante de sorvete
engate flexivel = rabicho = mangueirinha da torneira
enroladinho de salsicha = enrolado = salsicha enrolada na massa
entretela = tecido que cola e endurece
envelope = cartela?
enxaguante bucal = antisseptico bucal = enxaguante
erva doce = anis = sementinha de cha
erva mate = erva de chimarrao
ervilha em lata = ervilha em conserva
escapula = gancho de rede = armador de rede = gancho de parede
escondidinho = pure com carne seca = escondidinho de macaxeira
esmalte de unha = esmalte
esmerilhadeira = lixadeira = makita de disco
espada de sao jorge = lingua de sogra
esparadrapo = fita de curativo
espelho de tomada = tampa da tomada = placa 4x2
espeto = espetinho = churrasquinho = churrasco no palito
esponja de louca = bucha de lavar louca = bucha de louca = esponja dupla face = bucha de pia = esponja
espresso = cafe expresso
espuma de barbear = creme de barbear
essencia de baunilha = baunilha = aroma de baunilha
essencia de narguile = fumo de narga
esterco curtido = esterco = adubo de curral = bosta de boi seca
extrato de tomate = massa de tomate = polpa de tomate concentrada
facao = tercado = peixeira grande
farinha d agua = farinha do para = farinha puba
farinha de mandioca = farinha de mesa = farinha de pau
farinha de milho = fuba?
farinha de rosca = farinha de empanar = pao ralado
farofa pronta = farofa temperada = farofinha = farofa
feijao = feijaozinho
feijao carioca = feijao carioquinha = feijao marrom
feijao fradinho = feijao de corda seco = feijao de acaraje
feijao tropeiro = tropeiro = feijao com farinha e linguica
feijao verde = feijao de corda verde = feijao novo
feminino = de mulher = women
fermento biologico = fermento de pao = fermento seco
fermento quimico = po royal = fermento de bolo = fermento em po = fermento
ferro de passar = ferro eletrico
ferro de solda = soldador
fibra siliconada = enchimento = enchimento de almofada = fibra de enchimento = plumante
figado bovino = bife de figado
file a milanesa = bife empanado = milanesa
file a parmegiana = parmegiana = bife a parmegiana
file de peito de frango = file de peito = peito sem osso
filtro de cabine = filtro do ar condicionado do carro = filtro do ar condicionado
filtro de linha = regua de tomada = extensao com varias tomadas
filtro de papel = coador de papel = filtro de cafe = coador descartavel
fio = fiacao
fio de malha = fio de trapilho = malha de croche
fio dental = linha de dente
fita adesiva = durex
fita crepe = fita de pintor
fita de cetim = fita de laco
fita de empacotar = fita larga = fita marrom = fita de caixa
fita isolante = fita de fio = fita preta de eletricista
fita metrica = metro de costureira
flanela = paninho amarelo = pano de tirar po
floco de milho = flocao = farinha de cuscuz = massa de cuscuz
fluido de freio = oleo de freio = dot 4
fone = fone de ouvido = fonezinho = headset
fone bluetooth = fone sem fio = fonezinho sem fio
fone de ouvido com fio = fone com fio
formicida = veneno de formiga = isca de formiga
forminha de papel = forminha de brigadeiro = forminha n 4
formula infantil = leite de bebe = leite de lata de recem nascido
foto 3x4 = foto de documento
fralda geriatrica = fralda de adulto = fralda de idoso = fralda de velho
fralda infantil = fralda descartavel = fralda de bebe
fraldinha = bife de vazio = vazio?
frango = galinha?
frango a passarinho = frango picadinho com osso = frango em pedacinhos
frango assado = frango de padaria = frango de televisao = galeto assado
frango caipira = galinha caipira = galinha de capoeira = frango da roca
frigideira = panela rasa
fruta do conde = pinha
fuba = farinha de milho fina = po de milho
fumo de corda = fumo de rolo = tabaco de corda
galinha ao molho pardo = galinha de cabidela = cabidela
garfo descartavel = garfinho de bolo = garfo de plastico
garrafa termica = garrafa de cafe = termica
gas p13 = botijao de gas = botija = bujao de cozinha
gas p45 = cilindro de gas
gelo = gelo em cubo = saco de gelo = gelo de bebida = pedra de gelo
gelo saborizado = gelo de coco = gelo de sabor para copao
gengibre = mangarataia = jinjibre
glucose de milho = xarope de milho
goiabada = doce de goiaba = goiabada cascao
goma de mascar = chiclete = chicle
goma de tapioca = massa de tapioca = goma pronta = tapioca hidratada
gotas de chocolate = chocolate em gota = pingo de chocolate
grama esmeralda = placa de grama = tapete de grama
grampo = grampo de grampeador
grampo de cerca = grampo de arame
granulado = chocolate granulado = formiguinha
guarda chuva = sombrinha
guia peitoral = peitoral de cachorro = coleira de peito
hamburguer = lanche?
hastes flexiveis = cotonete = palito de ouvido
herbicida = mata mato = veneno de mato
homus = humus = pasta de grao de bico
hortela = menta?
hot roll = hot holl = sushi frito = hot filadelfia
humus de minhoca = terra de minhoca = adubo de minhoca
impressao colorida = impressao color = imprimir colorido
incenso = vareta de incenso = defumador de vareta
incolor = transparente
infantil = de crianca = kids
inseticida = veneno de mosquito = spray de barata
interruptor simples = tecla de luz
iogurte natural = coalhada
isca artificial = isca de plastico = peixinho de isca
isca de peixe = peixinho frito
isotonico = bebida de atleta
jabuticaba = jaboticaba
jerimum = abobora = abobora de pescoco
joelho = cotovelo = joelho 90 = curva curta de cano
kani = palito de caranguejo
kibe = quibe
kit relacao = coroa corrente e pinhao = relacao da moto = relacao
la de aco = bombril = palha de aco fina = esponja de aco grossa
la para trico = novelo de la = la de tricotar
lampada h4 = lampada do farol
lampada led = lampada economica = bulbo led
lampada tubular = lampada comprida = tubo led
lanterna = farolete
lapis de olho = delineador?
lapiseira = grafite de apertar = lapis de ponta fina
laranja lima = laranja serra d agua = laranja do ceu
laranja pera = laranja de suco
leite condensado = condensado
leite de coco = leitinho de coco
leite integral = leite comum = leite gordo
leite pasteurizado = leite de saquinho = leite barriga mole
leite uht = leite de caixinha = leite longa vida
lembrancinha = mimo de festa = saquinho surpresa
lenco umedecido = toalhinha umedecida = lencinho de bebe
limao cravo = limao rosa = limao cavalo = limao capeta = limao china
limao taiti = limao verde
limonada = suco de limao
limpa vidros = limpador de vidro
limpador multiuso = multiuso
linguica apimentada = linguica com pimenta = linguica picante
linguica calabresa = calabresa? = calabresa defumada
linguica toscana = linguica de churrasco = linguica fresca
linha de bordado = meada = linha de ponto cruz
linha de costura = retros = carretel de linha
linha de pesca = linha de nylon
lixeira = cesto de lixo
lona de freio = sapata de freio = patim de freio
lona plastica = lona preta
louro = folha de louro
lubrificante = graxa?
lubrificante de corrente = graxa de corrente = oleo de corrente
lustra moveis = brilho de moveis
luva de borracha = luva de limpeza = luva de latex
luva de motoqueiro = luva meio dedo
luva de pvc = emenda de cano = luva de cano = luva soldavel
macarrao a bolonhesa = macarronada com carne moida = bolonhesa
macarrao ave maria = macarrao de sopa = macarrao miudinho
macarrao espaguete = macarrao comprido = espaguete
macarrao parafuso = fusilli = macarrao enroladinho
macarronada = macarrao? = espaguete ao molho
maionese caseira = maionese da casa = maionese temperada
mamao papaia = papaya = mamao havai
manete = alavanca de freio da moto = maneta
mangueira de gas = mangueira do fogao
mangueira de jardim = mangueira = esguicho de molhar planta
manicoba = feijoada paraense
manicure = fazer a mao = unha da mao
manjar = manjar branco = pudim de coco
manjuba = manjubinha = pititinga = piaba de fritar
manta asfaltica = manta de vedar laje
manteiga de garrafa = manteiga da terra
mao de obra = servico
maracuja azedo = maracuja de suco
margarina = manteiga vegetal
mascara capilar = creme de cabelo? = creme de hidratacao = banho de creme = mascara de cabelo
mascara de cilios = rimel
masculino = de homem = men
massa corrida = massa de parede = massa pva
massa de lasanha = folha de lasanha
massa de modelar = massinha = massinha de crianca
massa de pastel = disco de pastel = rolo de pastel
massa pronta = macarrao fresco
meio da asa = tulipa
melado = mel de engenho = mel de cana = melaco
melao amarelo = melao comum
merluza = file de merluza = merlusa
mexilhao = sururu de pedra = marisco?
milho de pipoca = milho para estourar
milho verde = espiga de milho = milho na espiga
milho verde em conserva = milho em lata
milk shake = leite batido com sorvete
misto quente = pao com presunto e queijo
molho de tomate = molho pronto = molho vermelho de sache
molho shoyu = shoyu = molho de soja = choio
molho verde = maionese verde
moranga = abobora moranga = abobora de camarao
mortadela = mortandela
mousse = musse
musculo = garrao = chambaril sem osso
naftalina = bolinha de traca
nectar de fruta = suco de caixinha = suco pronto
nivel de bolha = regua de nivel
nuggets = frango empanado
odorizador de ar = odorizador = cheirinho de ambiente
oleo corporal = oleo de banho
oleo de motor = oleo do carro = lubrificante 5w30
oleo de soja = oleo de cozinha = oleo de fritar
onion rings = anel de cebola = cebola empanada
osso de couro = ossinho de roer = osso de cachorro
ossobuco = chambaril = musculo com osso
ovo = ovos de galinha
ovo de codorna = ovinho de codorna
ovos vermelhos = ovo marrom = ovo de casca escura
pa de lixo = pazinha = apanhador
pacoca = pacoquinha = pacoca de rolha
paleta = braco do boi
palheta limpador = limpador de para brisa = borrachinha do vidro = paleta do limpador
palito de unha = palito de laranjeira = pauzinho de unha
palmito em conserva = palmito de vidro = palmito
panceta = barriga de porco = toucinho fresco com carne
panela de pressao = panela que apita = pressao?
pano de chao = saco alvejado = pano de limpeza
pano de prato = pano de louca = guardanapo de cozinha
panqueca fina = crepe suico
pao de forma = pao de sanduiche = pao fatiado
pao de hamburguer = pao redondo com gergelim = pao de lanche
pao de hot dog = pao comprido de salsicha
pao de leite = pao doce macio = bisnaguinha
pao de milho = broa de milho = broinha
pao frances = pao careca = pao carioquinha = pao jaco
pao na chapa = pao com manteiga = pao com manteiga na chapa
pao sirio = pao arabe = pao folha = pita
papel aluminio = folha de aluminio = laminado de cozinha
papel chumbo = papel de bombom
papel de seda = papelzinho de enrolar
papel filme = plastico filme = filme de pvc
papel toalha = papel de cozinha = toalha de papel = toalha de cozinha
papinha = comidinha de bebe = papinha de potinho
parafuso com bucha = kit parafuso e bucha
pasta americana = massa de cobrir bolo = pasta de acucar
pasta com elastico = pasta de documento
pasta de amendoim = manteiga de amendoim
pastilha de garganta = pastilha de mel = bala de garganta
pe de boi = pata de vaca
pe de porco = pezinho de porco
peca de picanha = tampa de picanha
pedicure = fazer o pe = unha do pe
pedra sanitaria = pastilha de vaso = cheirinho de privada
peito de peru = blanquet = peru fatiado
peixe em posta = posta de peixe = peixe cortado
peixe sem espinha = file de peixe
pelicula de vidro = pelicula 3d = vidrinho do celular
pen drive = pendrive = usb de guardar arquivo
pente fino = pente de piolho
pequi = piqui = pequi em conserva
permetrina = xampu de piolho
pernil suino = perna de porco
petisco canino = bifinho = biscoito de cachorro = agrado de cachorro
picole = sorvete de palito
pilha aa = pilha comum = pilha pequena
pilha aaa = pilha palito = pilha de controle
pimenta de cheiro = cheirosa
pimenta do reino = pimenta preta = reino moido
pimentao = pimenta grande?
pinhao = semente de araucaria
pintado = surubim = cachara
pizza mussarela = pizza de queijo
plafon = luminaria de teto
plugue macho = pino de tomada
po compacto = po de rosto = po facial
po descolorante = descolorante = po de luzes = clareador de cabelo
polpa de fruta = polpa congelada = polpa de suco
polvilho doce = fecula de mandioca = goma seca
pomada para assadura = pomada de bebe
porcao de camarao = camarao alho e oleo
pote de sorvete = sorvete de pote = sorvete de massa
pote plastico = vasilha com tampa
power bank = carregador portatil = bateria portatil
prato descartavel = pratinho de festa = prato de plastico
prendedor de cabelo = presilha
prendedor de roupa = pregador = grampo de roupa = pegador de varal
preservativo = camisinha
presunto cozido = presunto de pao
pretinho = pneu pretinho = brilho de pneu
preto e branco = pb
protetor labial = manteiga de cacau
protetor solar = filtro solar = bloqueador = protetor de sol
pudim = pudim de leite = pudim de leite condensado
pulverizador = bomba costal = borrifador grande
quadro de distribuicao = quadro de luz = quadro de disjuntor
quebra queixo = puxa de coco = cocada puxa
queijo coalho = queijo de espetinho = queijo de churrasco = queijinho na brasa
queijo manteiga = requeijao do norte
queijo minas frescal = queijo branco = queijo fresco = queijo minas
queijo mussarela = mussarela
queijo parmesao ralado = queijo ralado = queijo de macarrao = parmesao ralado
queijo prato = queijo lanche = queijo amarelo
quindim = doce de gema com coco
quirera = milho quebrado = canjiquinha de galinha = xerem
rabada = rabo de boi
racao para caes = comida de cachorro
racao para peixes = comida de peixinho = racao de aquario
racao para pintinho = racao inicial = racao de pinto
racao postura = racao de galinha = racao poedeira = comida de galinha
ralo = grelha de ralo = ralinho
refil = recarga?
registro de gaveta = registro geral = registro de agua
registro de pressao = registro do chuveiro
regulador de gas = registro do botijao = valvula do gas = click do gas
rejunte = massa de vao de piso = rejuntamento = po de rejunte
rele fotoeletrico = fotocelula = sensor que acende a noite
remendo = conserto de pneu = remendar pneu
removedor de esmalte = acetona = tira esmalte
reparo de torneira = courinho = borrachinha da torneira = carrapeta
reparo de valvula = reparo da descarga
repelente = repelente de mosquito de passar na pele
requeijao = catupiry = requeijao cremoso
relogio inteligente = smartwatch = relogio digital
retrovisor = espelho retrovisor = espelho da moto
revisao = revisar
risole = rissole
rocambole = bolo enrolado
rodo = puxador de agua = rodo de chao
rolinho primavera = harumaki = rolinho chines
rolo de la = rolo de pintura = rolinho
rosca doce = pao trancado doce
sabao em barra = sabao de pedra = barra de sabao
sabao em po = sabao de maquina = lava roupas em po
sabao liquido = lava roupas liquido = sabao de roupa liquido
saca rolha = abridor de vinho = tira rolha
sache para gatos = comida molhada de gato = patezinho de gato
saco de lixo = saco preto = sacola de lixo
saco kraft = saco de papel = saco de lanche
sacole = chup chup = dindin = din din = gelinho
sal mineral = sal de gado = sal de cocho
sal refinado = sal de cozinha = sal fino
salada = saladinha
salada pronta = folhas lavadas = salada higienizada
salgadinho de festa = salgado de festa = salgadinho frito
salgadinho de milho = salgadinho de pacote
salsicha = vina = salsicha de cachorro quente
sarapatel = sarrabulho = miudos guisados
sardinha em lata = sardinha em conserva
sassami = filezinho de frango = sassame
sem acucar = zero acucar = diet
semente de capim = braquiaria = semente de pasto
semente de coentro = coentro para plantar
shampoo = champu
sidra = cidra = sidra de maca
sifao = sanfona da pia = cano de baixo da pia
silicone automotivo = brilho de painel = silicone de painel
siriguela = seriguela = ciriguela
sonho = bolinho recheado de creme
sopa paraguaia = torta de milho e queijo do ms
soquete = bocal de lampada = porta lampada
soro de reidratacao = sorinho
soro fisiologico = soro de nariz = soro de lavar machucado
sorvete = pote?
suco concentrado = suco de garrafa = suco para diluir
suco em po = suco de pacotinho = suco de envelope
suporte veicular = suporte de celular para carro
suspiro = merengue = beijo de vento
sutia = soutien
tacaca = tacaca com jambu = cuia de tacaca
tampao de cano = tampa de cano
tapete higienico = tapetinho de xixi = fralda de cachorro de chao
tecido tricoline = tricoline = pano de patchwork
tela mosquiteiro = tela de janela = tela de mosquito
telha de fibrocimento = telha ondulada
temaki = cone de sushi = temake
tempero completo = alho e sal = tempero pronto
tempero em po = pozinho de tempero
terere = erva gelada de guampa = tere
termometro digital = termometro de febre
terra vegetal = terra adubada = terra preta = terra de planta
tesoura de unha = tesourinha
teste de gravidez = teste de farmacia = teste de urina de gravida
thinner = tiner = diluente
tiara = arquinho = arco de cabelo
tijolo baiano = tijolo furado = tijolo de 8 furos
tijolo macico = tijolinho = tijolo de barro cheio
tilapia = saint peter = tilapa
tinta = tintura
tinta esmalte = tinta a oleo = tinta de portao = esmalte sintetico
tinta guache = guache = tinta de escola
tinta latex = tinta de parede = tinta acrilica comum
tinta spray = spray de tinta
tintura de cabelo = tinta de cabelo
tira de glicemia = fita de diabetes = tirinha de glicose = fita de glicemia
toalha de mesa = forro de mesa
tomada com interruptor = conjunto interruptor e tomada
tomate cereja = tomatinho = tomate grape
tomate italiano = tomate de molho
tomate salada = tomate longa vida
topo de bolo = enfeite de cima do bolo
torneira boia = boia da caixa d agua
torresmo = pururuca = torresminho
torta salgada = empadao
tosa = tosar
toucinho = gordura de porco em peca = toicinho
tranqueta = ferrolho = tarjeta = trinco de correr
traseiro = de tras
travesseiro = almofada?
trena = fita metrica de pedreiro = metro de pedreiro
trincha = pincel = pincel de parede
tubo soldavel = cano de agua = cano marrom
tucupi = caldo amarelo da mandioca brava
urso de pelucia = ursinho = ursinho de pelucia = bicho de pelucia
uva passa = passas = uva seca
uva sem semente = uva thompson = uva sem caroco
vagem = feijao vagem = vagem macarrao
vasilhame de agua = casco do galao = galao vazio
vaso = vaso de planta = vasinho
vaso autoirrigavel = vaso com reservatorio
veda rosca = fita branca de cano
vela comum = vela branca = vela de acender na falta de luz
vela de faisca = vela que solta faisca = vela vulcao = vela estrela
vela de ignicao = vela do carro = jogo de velas
vela de numero = velinha = vela de aniversario
vela de sete dias = vela grande
velcro = fecho de contato = fecho que gruda
veneno de rato = raticida = mata rato
vergalhao = ferro de construcao = barra de ferro
vermifugo = remedio de verme?
vies = fita de acabamento = fita de vies
vinagre de alcool = vinagre branco
vinho de mesa = vinho de garrafao = vinho colonial
vinho suave = vinho doce = vinho docinho
virado a paulista = virado = prato de segunda paulista
vitamina c efervescente = vitamina c de por na agua
whey protein = whey = proteina em po = way protein
x-burguer = cheeseburguer = hamburguer com queijo
xarope de groselha = groselha
xarope de guarana = guarana de garrafa para misturar
xarope de tosse = xarope expectorante
xerox = copia = fotocopia
xis gaucho = xis prensado
yakisoba = macarrao chines
`;

/** `a x b`: whoever says one is never sold the other. */
export const OPOSTAS = `
abacate x avocado
abacaxi inteiro x abacaxi descascado
abobora cabotia x abobora moranga
abracadeira de nylon x abracadeira de metal
abridor de lata x abridor de garrafa
absorvente com abas x absorvente sem abas
acai na tigela x acai do para
acaraje x abara
acem x paleta
acucar refinado x acucar cristal x acucar de confeiteiro
agriao x rucula
agua mineral 20 litros x agua mineral 500 ml
agua oxigenada 10 volumes x agua oxigenada 20 volumes x agua oxigenada 30 volumes
agua sanitaria x agua oxigenada
agua sanitaria x alvejante sem cloro
agua tonica x agua com gas
aguarras x thinner
agulha de croche x agulha de trico x agulha de mao
alcatra x contra file x picanha
alcool liquido x alcool em gel
alface crespa x alface americana x alface lisa
alho em cabeca x alho descascado
alicate universal x alicate de corte x alicate de unha
alpiste x painco x girassol
ameixa fresca x ameixa seca
amendoim japones x amendoim torrado
anticoncepcional x pilula do dia seguinte
arame recozido x arame farpado
argamassa x rejunte
arroz agulhinha x arroz parboilizado x arroz integral
arroz carreteiro x maria isabel
azeitona verde x azeitona preta
balao de latex x balao metalizado
banana prata x banana nanica x banana da terra
base de unha x base de rosto
batata frita x kg x batata assada x maionese de batata x batata rustica x salgadinho
batata inglesa x batata doce
batata palha x batata chips
bicarbonato de sodio x fermento quimico
bolo de fuba x bolo de milho
bolo de rolo x rocambole
broca de concreto x broca de madeira x broca de ferro
bucha de parede x esponja de banho
cabo usb tipo c x cabo iphone x cabo v8
cachaca branca x cachaca envelhecida
caderno universitario x caderno brochura
cafe torrado e moido x cafe soluvel
caja x siriguela
caju fruta x castanha de caju
cajuzinho x brigadeiro
caldo de galinha x caldo de carne
camarao com casca x camarao limpo
canela em pau x canela em po
caneta hidrocor x giz de cera x lapis de cor
cara x inhame
carne moida de primeira x carne moida de segunda
carregador de celular x carregador veicular x carregador de notebook x carregador portatil
carne seca x carne de sol
carneiro x cabrito
cartolina x papel cartao x papel crepom
carvao x lenha
cebola branca x cebola roxa
cerveja lata x cerveja long neck x cerveja litrao
champignon em conserva x cogumelo fresco
chantilly em po x chantilly liquido
chave philips x chave de fenda
chimarrao x terere
chocolate em po x cacau em po
chocolate fracionado x chocolate nobre
coco verde x coco seco
coentro x salsa
cola instantanea x cola branca
cola quente x cola bastao
cola quente x cola branca
coleira antipulgas x coleira de passeio
colorau x paprica
comedouro x bebedouro
contra file x file mignon
copo descartavel 200 x copo descartavel 50
corante em gel x corante em po
correia dentada x correia do alternador
costela bovina x costela suina
couve manteiga x couve flor
coxa x sobrecoxa
coxao mole x coxao duro
coxinha da asa x coxinha de frango
curativo adesivo x esparadrapo x gaze
cuscuz nordestino x cuscuz paulista
delineador x lapis de olho
desodorante roll on x desodorante aerosol
dipirona x paracetamol x ibuprofeno
disjuntor monofasico x disjuntor bifasico x disjuntor trifasico
disjuntor x interruptor
doce de leite pastoso x doce de leite em barra
energetico x isotonico
engate flexivel x sifao
enxada x enxadao x cavadeira
erva mate x erva de terere
ervilha em lata x ervilha congelada
escova de dente x escova de cabelo
esfiha aberta x esfiha fechada
esmalte sintetico x esmalte de unha
espetinho de carne x espetinho de frango
espinafre x couve
esponja de louca x bucha de banho
estrogonofe de frango x estrogonofe de carne
extrato de tomate x molho de tomate
farinha de mandioca x farinha de trigo
farinha de rosca x farinha de trigo
feijao carioca x feijao preto x feijao fradinho
feijao tropeiro x tutu de feijao
fermento quimico x fermento biologico
fibra siliconada x manta acrilica
figo fresco x figo em calda
file a parmegiana x file a milanesa
filtro de oleo x filtro de ar x filtro de combustivel
filtro de papel x coador de pano
fita adesiva x fita de empacotar
fita crepe x fita adesiva x fita dupla face
fita isolante x fita adesiva
formula infantil x leite em po
fralda geriatrica x fralda infantil
frango inteiro x frango a passarinho
fruta do conde x graviola
fuba x amido de milho
fuba x farinha de milho flocada
furadeira x parafusadeira
gas p13 x gas p45
gelatina em po x gelatina sem sabor
goiaba vermelha x goiaba branca
grampo de cabelo x grampo de roupa
granola x aveia em flocos
grao de bico x lentilha x ervilha
herbicida x formicida x inseticida
inseticida x repelente
iogurte x leite fermentado
jilo x berinjela
joelho 90 x joelho 45
kibe frito x kibe cru
la de aco x esponja de louca
leite condensado x creme de leite x leite em po
leite uht x leite pasteurizado
limao galego x limao cravo
limao taiti x limao siciliano
linguica toscana x linguica calabresa
linha de costura x linha de croche x linha de bordado
lixa de unha x lixa de pe
lixa para parede x lixa para ferro x lixa para madeira
luva de pvc x luva de protecao
maca vermelha x maca verde
maionese x mostarda x ketchup
mamao papaia x mamao formosa
maminha x fraldinha
manga palmer x manga tommy x manga espada
mangueira de jardim x mangueira de gas
manteiga de garrafa x manteiga em tablete
marcador de quadro branco x caneta permanente
marmita de isopor x marmita de aluminio
mascara capilar x condicionador x creme de pentear
maxixe x quiabo
mel x melado
milho de pipoca x pipoca pronta
misto quente x bauru
molho ingles x molho shoyu
moqueca baiana x moqueca capixaba
oleo de motor x oleo de cambio x oleo de freio
oleo de soja x azeite de oliva
ostra x mexilhao
ovos brancos x ovos vermelhos
pamonha doce x pamonha salgada
pano de chao x pano de prato
pao de hamburguer x pao de hot dog
pao de queijo congelado x pao de queijo assado
pao frances x pao de forma
papel aluminio x papel filme x papel manteiga
papel higienico x papel toalha
papel sulfite x papel almaco
peito de frango com osso x file de peito de frango
peixe em posta x file de peixe
pele de porco x torresmo
pendrive x cartao de memoria
pernil suino x lombo suino
pescada x merluza
pilha aa x pilha aaa
pimenta do reino x pimenta calabresa
pimenta malagueta x pimenta dedo de moca
pimentao verde x pimentao vermelho x pimentao amarelo
pizza mussarela x pizza quatro queijos
plugue macho x plugue femea
po descolorante x agua oxigenada
polvilho azedo x goma de tapioca
polvilho doce x polvilho azedo
polvo x lula
presunto x apresuntado
presunto x mortadela x salame
protetor solar x bronzeador
queijadinha x quindim
queijo minas frescal x queijo minas padrao
queijo mussarela x queijo prato
racao filhote x racao adulto
racao para caes x racao para gatos
rapadura x melado
refil de cola quente x pistola de cola quente
registro de gaveta x registro de pressao
repolho verde x repolho roxo
requeijao x cream cheese
resistencia de chuveiro x resistencia de torneira
sabao em po x sabao em barra x sabao liquido
saca rolha x abridor de garrafa
saco de lixo x saco de pao
sal refinado x sal grosso
salsicha x linguica
sardinha em lata x atum em lata
sashimi x sushi
semente de milho x milho de pipoca
serra tico tico x serra circular x serra copo
sidra x espumante
soquete x plafon
soro fisiologico x soro de reidratacao
sorvete de massa x picole
substrato x adubo
suco em po x suco de caixinha
tapioca recheada x crepioca
tilapia inteira x file de tilapia
tinta latex x tinta esmalte
tomada dupla x tomada simples
tonalizante x tintura de cabelo
trena x fita metrica de costura
tubo pvc esgoto x tubo pvc agua
tubo soldavel x tubo roscavel
uva verde x uva roxa
vaso de planta x vaso sanitario
vatapa x caruru
vela de aniversario x vela comum
vela de ignicao x vela de aniversario
vermifugo humano x vermifugo para cachorro
vinagre de alcool x vinagre de maca
vinho suave x vinho seco
whey protein x creatina
`;
