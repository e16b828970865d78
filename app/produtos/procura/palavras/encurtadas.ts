/**
 * How registers shorten words: `short > word, word`, the likeliest first. Whatever else a short word's letters fit is only
 * guessed.
 */
export const ENCURTADAS = `
abac > abacaxi, abacate
abrac > abracadeira
abs > absorvente
achoc > achocolatado
acr > acrilico, acrilica
acril > acrilico, acrilica
acuc > acucar
ad > adulto, adocante, adicional
adb > adubo
ades > adesivo, adesiva
adic > adicional
adt > adulto
aer > aerosol
aero > aerosol
ag > agua, agulha
agu > agua
alc > alcool, alcoolica, alcalina
alg > algodao
alic > alicate
alim > alimento, alimenticio
alt > alternador, altura
alug > aluguel
alum > aluminio
alv > alvejante
am > amarelo, amargo
amac > amaciante
amar > amarelo, amarela
amend > amendoim
americ > americana, americano
amort > amortecedor
amp > ampola, amperes
aniv > aniversario
ant > antarctica
antarc > antarctica
antiad > antiaderente
apim > apimentada, apimentado
argam > argamassa
aromat > aromatizante
arr > arroz, arruela
ass > assado, assada
aut > automatico, automotivo
az > azul, azeite, azeitona
azeit > azeitona, azeite
bac > bacalhau, bacon
bal > balao, bala
balanc > balanceamento, balanca
ban > banana
band > bandeja
bas > basica, basico
bat > batata, bateria, batom
baun > baunilha
bb > bombona, bebe, balde
bco > branco
bd > bandeja, balde
bdj > bandeja
beb > bebida, bebe, bebedouro
berm > bermuda
bg > bege
bic > bic, bicicleta
bif > bifasico, bife
biol > biologico
bip > bipolar
biq > biquini
bis > bisnaga, biscoito
bisc > biscoito
bisn > bisnaga, bisnaguinha
bj > bandeja, botijao
bol > bolo, bolinho, bolacha, bolsa
bomb > bombom, bomba
bor > borracha, borda
borr > borracha
bot > botao, botijao, bota
bov > bovino
br > branco, brasil, brilhante
brc > branco, broca
brig > brigadeiro
bril > brilhante, brilho
broch > brochura
cad > caderno, cadeado, cadeira
caipi > caipirinha
calab > calabresa
calc > calca, calcinha, calcario
cald > caldo
cam > camarao, camara, camisa
camis > camiseta, camisa
can > caneta, caneca, canela
cao > cachorro
cap > capa, capsula, capacete
caps > capsulas
capuc > cappuccino
car > carioca, carregador
carreg > carregador
cart > cartela, cartucho, cartao, cartolina
casq > casquinha
castr > castrado, castracao
cb > cabo
ceb > cebola
cer > ceramica, cera
ceram > ceramica
cerv > cerveja
ch > chave, cha
chicl > chiclete
chin > chinelo
choc > chocolate
chup > chupeta
chuv > chuveiro
cig > cigarro
cim > cimento
cinz > cinzeiro, cinza
cj > conjunto
cobert > cobertura, cobertor
col > colorido, colher, colonia, coleira
comb > combustivel, combo
comp > comprimido, compacto, completo, compensado
cond > condensado, condicionador, condimento
condic > condicionador
cong > congelado
conj > conjunto
cor > cor, coracao
cox > coxinha, coxa, coxao
coz > cozinha, cozido, cozida
cp > comprimido, copo, capsula
cpr > comprimido
cps > capsulas
cr > cream, creme
crem > cremoso, cremosa
crisp > crocante
crm > creme
croiss > croissant
ct > cento, cartela
cto > cento
cx > caixa
cz > cinza
def > defumado
deg > degraus
dent > dental, dentada, dente
dep > deposito, depilacao
des > desodorante, desinfetante, desnatado, desenho
desc > descartavel, descafeinado, descascado
desemp > desempenadeira
desinf > desinfetante
desm > desmineralizada, desmontavel
desn > desnatado
desod > desodorante
det > detergente
dg > drageas
diant > dianteiro
disj > disjuntor
distr > distribuicao
dobr > dobradica, dobravel
dour > dourado, dourada
dz > duzia
eferv > efervescente
elast > elastico
elet > eletrico, eletrica, eletronico
emb > embalagem, embutir
emp > empanado, empanada
ench > enchimento
energ > energetico
enrol > enroladinho, enrolado
env > envelope
esc > escova, escolar, escuro
esg > esgoto
esm > esmalte
esmalt > esmaltacao, esmalte
esp > esponja, especial, espumante, espelho, espaguete, espeto, espetinho, espresso
espag > espaguete
espum > espumante, espuma
ess > essencia
est > estampado, estojo
estamp > estampado, estampada
ext > extrato, extensao, externo, extra
extr > extrato
far > farinha, farofa, farol
farin > farinha
fat > fatiado, fatiada
fd > fardo
fech > fechadura
feij > feijao
fem > feminino, femea
ferm > fermento, fermentado
fert > fertilizante
fg > frango
fgo > frango
fil > file, filtro
filh > filhote
fl > folha
flex > flexivel
floc > flocos, flocao
fls > folhas
fosc > fosco
foto > fotografico
fr > frango, freio, frasco, fralda
frald > fralda, fraldinha
fresc > frescal, fresco
frg > frango, fragrancia
frigid > frigideira
ft > fita, foto, fatia
gal > galao, galinha
galv > galvanizado
gelat > gelatina
gen > generico
geriat > geriatrica
gf > garrafa, garfo
gfa > garrafa
gl > galao
goiab > goiabada
granul > granulado
grav > gravidez
grelh > grelhado, grelhada
grf > garrafa
gts > gotas
guar > guarana, guardanapo
guardan > guardanapo
hamb > hamburguer
herb > herbicida
herm > hermetico
hid > hidratante, hidraulico, hidratado
hidr > hidratacao, hidratante, hidraulico
hidrat > hidratante, hidratacao
hig > higienico, higienica
higien > higienico
hort > hortela
ign > ignicao
imp > importado, impermeavel
imperm > impermeabilizante, impermeavel
inc > incolor
inf > infantil
inj > injetavel
inset > inseticida
inst > instantaneo
int > integral, interruptor, interno, inteiro, inteira
integ > integral
integr > integral
interr > interruptor
invis > invisivel
iog > iogurte
isol > isolante
isq > isqueiro
ital > italiano, italiana
jap > japones
jaq > jaqueta
jg > jogo
kt > kit
lac > lactea, lacteo, laco, lactose
lact > lactea, lactose
lamp > lampada
lap > lapis, lapiseira
lar > laranja
lav > lavada, lavanda, lavavel
lembr > lembrancinha
lenc > lenco, lencol
lim > limao
limp > limpador, limpeza
ling > linguica
liq > liquido, liquidificador
liqui > liquido
ls > liso
lt > lata, litro, leite
lta > lata
lub > lubrificante
lum > luminaria
lv > lava, leve
mac > macarrao, macho
macar > macarrao
maion > maionese
mamad > mamadeira
mand > mandioca
mant > manteiga, manta
maq > maquina
mar > marrom, maracuja
marac > maracuja
marg > margarina
masc > masculino, mascara
mat > materia, material
mc > maco
mex > mexicana, mexicano
min > mineral, mini, minas
moid > moida, moido
mol > molho, mola
moled > moletom
molet > moletom
molh > molho
mono > monofasico, monopolar
monof > monofasico
mor > morango, moranga
morg > morango
mort > mortadela
mot > motor
mult > multiuso
muss > mussarela
nac > nacional
narg > narguile
nat > natural, nata
odoriz > odorizador
org > organico
orig > original
oxig > oxigenada
palm > palmito
pap > papel
paraf > parafuso
parb > parboilizado
parbo > parboilizado
parm > parmesao, parmegiana
past > pastilha, pasta, pastel
pc > pacote, peca, pedaco
pct > pacote
ped > pedra, pediatrico, pedaco
pelic > pelicula
perf > perfume, perfumado
perfum > perfumada, perfumado
pes > pessoas
phil > philips
pij > pijama
pim > pimentao, pimenta
piz > pizza
plast > plastico
pol > polegada, polido
pom > pomada
porc > porcao, porca
port > portatil, porta
pr > par, preto
prat > prateado, prateleira
pres > presunto, preservativo, presenca, pressao
preserv > preservativo
prom > promocao
prot > protetor, protecao, proteina
pt > pote, pacote, preto
pto > preto, prato
pz > pizza
qj > queijo
qjo > queijo
qte > quente
queij > queijo
rac > racao
rad > radiador
ral > ralado, ralo
rap > rapido
rec > recheado, recheada
recarr > recarregavel
recarreg > recarregavel
rech > recheado, recheio
recoz > recozido
ref > refil, refrigerante, refinado, referencia
refr > refrigerante, refresco
refri > refrigerante
reg > registro, regulador, regulavel
regat > regata
reidrat > reidratacao
rej > rejunte
req > requeijao
resf > resfriado
resist > resistencia, resistente
retorn > retornavel
rl > rolo
rolam > rolamento
rosc > roscavel, rosca
rs > rosa
rx > roxo
sab > sabonete, sabao, sabor
sabt > sabonete
salg > salgadinho, salgado
sals > salsicha, salsa
san > sanitaria, sanitario
sand > sandalia
sanf > sanfonado
sanit > sanitaria, sanitario
sard > sardinha
sc > saco, sache
sch > sache
seg > seguranca
selad > selador
sem > semente
semid > semidesnatado
sext > sextavado
sh > shampoo
silic > siliconada, silicone
sint > sintetico
sintet > sintetico
sobrec > sobrecoxa
sobrem > sobremesa
sod > sodica
sol > solucao, soluvel, solar
sold > soldavel, solda
sort > sortido
sorv > sorvete
spag > espaguete
spr > spray
suav > suave
suc > suco
sui > suino
sulf > sulfite
sup > suporte, superior
susp > suspensao
tam > tamanho, tampa
tap > tapete, tapioca
tb > tubo, tablete
temp > tempero, temperado
ter > termica, termico
term > termometro, termica
termom > termometro
tes > tesoura
text > textura, texto
tint > tinta, tintura
tm > tamanho
tom > tomate, tomada
torn > torneira
torr > torrado, torrada
tosc > toscana
trad > tradicional
transp > transparente, transporte
tras > traseiro
travess > travesseiro, travessa
trif > trifasico
tto > tinto
tx > taxa
umed > umedecido
unip > unipolar
unis > unissex
univ > universitario, universal
vac > vacina, vacuo
valv > valvula
vass > vassoura
vd > verde, vidro
vde > verde
ventil > ventilador
verm > vermelho, vermifugo
vermif > vermifugo
vern > verniz
vest > vestido
vin > vinho, vinagre
vinag > vinagre
vit > vitamina
vm > vermelho
vol > volumes
vrm > vermelho
xar > xarope
xpe > xarope
zinc > zincado, zincada
`;
