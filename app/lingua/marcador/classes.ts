/** What words are like, so that one never met in an example is read as its kind. Each line is a kind with some of its words. */
const CLASSES = `
  vquer: aceitava adoraria adorariam adorariamos almejo amaria carece carecem carecer careco deseja desejada
  vquer: desejado desejam desejamos desejar desejaria desejariam desejava desejaveis deseje desejem desejo
  vquer: exige exigem exigimos exigir exijo gostaria gostariam gostariamos interessa interessada
  vquer: interessadas interessado interessados interessam interessar interessaria interesse keremos kero
  vquer: kiria necessita necessitam necessitamos necessitar necessitaria necessite necessitem necessito
  vquer: precisa precisam precisamos precisar precisara precisarao precisarei precisarem precisaria
  vquer: precisariam precisarmos precisasse precisava precisavamos precise precisem preciso prefere preferem
  vquer: preferia preferimos preferir preferiria preferivel prefira prefiram prefiro pretende pretendem
  vquer: pretendemos pretender pretendo procura procuram procuramos procurar procurarem procuraria procure
  vquer: procurem procuro qero queira queiram queiramos quelia quelo quer querem queremos querer quererei
  vquer: quererem queres queria queriam queriamos querio quero quiria quis quiser quiserem quiseres
  vquer: quisermos quisesse quisessem topa topam topamos topar toparia tope
  vda: alcanca alcancar alcance arranja arranjado arranjam arranjamos arranjar arranjaria arranje arranjem
  vda: arruma arrumada arrumado arrumam arrumamos arrumar arrumarem arrumaria arrume arrumem arrumo carrega
  vda: carregam carregamos carregar carrego carregue carreguem conceda concede conceder dada dado dao dar
  vda: dara darao darei daria dariam deem der derem dermos desca descam desce descem descemos descer
  vda: descerem desceria descido desco despacha despachada despachado despacham despachamos despachar
  vda: despache despachem despacho devolva devolvam devolve devolvem devolvemos devolver devolverem
  vda: devolveria devolvida devolvido devolvo disponibiliza disponibilizam disponibilizar disponibilize
  vda: distribua distribuem distribui distribuido distribuimos distribuir distribuo doa doada doado doados
  vda: doam doamos doar doaria doe doo dou empresta emprestada emprestadas emprestado emprestados emprestam
  vda: emprestamos emprestar emprestarem emprestaria emprestariam empreste emprestem empresto encaminha
  vda: encaminhada encaminhado encaminham encaminhamos encaminhar encaminhe encaminhem encaminho entorna
  vda: entrega entregada entregado entregam entregamos entregar entregara entregarao entregarei entregarem
  vda: entregaria entregariam entregarmos entregasse entregassem entrego entregue entreguem entregues envia
  vda: enviada enviadas enviado enviados enviam enviamos enviar enviara enviarao enviarei enviarem enviaria
  vda: enviariam enviarmos enviasse envie enviem envio forneca fornecam fornece fornecem fornecemos fornecer
  vda: fornecerem forneceria fornecida fornecido forneco intrega intregam intregar leva levada levadas
  vda: levado levados levam levamos levar levara levarao levarei levarem levaria levariam levarmos levasse
  vda: levassem leve levem levo libera liberada liberado liberados liberam liberamos liberar libere liberem
  vda: libero manda mandada mandadas mandado mandados mandam mandamos mandar mandara mandarao mandarei
  vda: mandarem mandaria mandariam mandarmos mandasse mandassem mande mandem mandi mando ofereca oferecam
  vda: oferece oferecem oferecemos oferecer ofereceria oferecida oferecido ofereco presentear presenteia
  vda: presenteie presenteio providencia providenciado providenciam providenciar providencie providencio
  vda: remete remeter remeto repassa repassado repassam repassamos repassar repasse repassem repasso solta
  vda: soltam soltamos soltar solte soltem traga tragam trago traiz transporta transportam transportar
  vda: transporto trara trarao trarei traria trariam traz trazem trazemos trazer trazerem trazermos trazida
  vda: trazido trouxer trouxerem trouxesse trouxessem ve
  vpoe: abater acomoda acomodar acomode acoplar acrescenta acrescentada acrescentado acrescentam
  vpoe: acrescentamos acrescentar acrescentaria acrescente acrescentem acrescento acresenta adiciona
  vpoe: adicionada adicionado adicionados adicionam adicionamos adicionar adicionarem adicionaria adicione
  vpoe: adicionem adiciono agendada agendado agendados agendam agendamos agendar agendaria agende agendem
  vpoe: agendo agrega agregar agregue ajunta ajuntar ajunte amarra amarram amarrar amarre amarro anexa
  vpoe: anexar anexo anota anotada anotadas anotado anotados anotam anotamos anotar anotarem anotaria anote
  vpoe: anotem anoto apronta aprontar apronte arredonda arredondar arredonde arredondo aumenta aumentado
  vpoe: aumentam aumentamos aumentar aumentaria aumente aumentem bota botada botado botam botamos botar
  vpoe: botarem botaria botariam botasse bote botem boto capricha capricham caprichamos caprichar
  vpoe: caprichaste capriche caprichem caprixa cobrem cobrimos cobrir colam colca colem coloca colocada
  vpoe: colocadas colocado colocados colocam colocamos colocar colocarei colocarem colocaria colocariam
  vpoe: colocasse coloco coloka coloque coloquem completado completam completamos completar complete
  vpoe: completem confecciona confeccionam confeccionamos confeccionar corta cortam cortamos cortar cortarem
  vpoe: cortaria cortem corto cubra cubram cubro descasca descascam descascar descasque descasquem desfia
  vpoe: desfiar desfie dividam divide dividem dividida dividido dividimos dividir dividirem dividiria
  vpoe: dividirmos divido dobra dobram dobramos dobrar dobre dobrem embala embalam embalamos embalar
  vpoe: embalarem embale embalem embalo embrulha embrulham embrulhamos embrulhar embrulhe embrulhem emenda
  vpoe: emendar emende encaixa encaixam encaixamos encaixar encaixe encaixem encaixo encha encham enche
  vpoe: enchem enchemos encher enchido encho enfia enfiam enfiar enfie enfiem enfio enrola enrolam enrolar
  vpoe: enrole enrolo fabricam fabricamos fabricar facam faco fais fara farao farei faremos faria fariam
  vpoe: fassa fassam fatiam fatiar fatie fatiem faz fazem fazemos fazer fazerem fazermos feita feitas feito
  vpoe: feitos fixar fixe fixem fizer fizerem fizermos fizesse fizessem forcar force gruda grudam grudar
  vpoe: grude guarda guardada guardadas guardado guardados guardam guardamos guardar guardarem guardaria
  vpoe: guarde guardem guardo inclua incluam incluem inclui incluida incluidas incluido incluidos incluimos
  vpoe: incluir incluirem incluiria incluo inclusa inclusas incluso inclusos insere inserem inserido inserir
  vpoe: insira insiro inteirar inteire inteirem junta juntam juntamos juntar juntarem juntaria junte juntem
  vpoe: lanca lancado lancam lancamos lancar lancem lanco mantem mantemos mantenha mantenham mantenho manter
  vpoe: marca marcada marcado marcados marcam marcamos marcar marcarem marcaria marque marquem metam mete
  vpoe: metem metemos meter meto mistura misturam misturar misture misturem misturo moa moam moem moer moi
  vpoe: monta montada montadas montado montados montam montamos montar montarem montaria montem monto moo
  vpoe: pesa pesam pesamos pesar pese pesem picam picar pique piquem poe poem poi pomos ponha ponham ponho
  vpoe: porei poria poriam preencha preenche preenchem preencher preencho prepara preparada preparadas
  vpoe: preparado preparados preparam preparamos preparar prepararem prepararia prepare preparem produz
  vpoe: produza produzem produzimos produzir produzo puser puserem pusesse rachar rache ralam ralar rale
  vpoe: ralem rechear recheia recheiam recheie reforca reforcar reforce reforcem reforco registra registrada
  vpoe: registrado registram registramos registrar registre registrem reparta reparte repartem repartir
  vpoe: repete repetem repetido repetimos repetir repetiria repita repitam repito reserva reservada
  vpoe: reservadas reservado reservados reservam reservamos reservar reservarem reservaria reservas reserve
  vpoe: reservem reservo separa separam separamos separar separarem separaria separariam separasse separe
  vpoe: separem separo soma somada somado somam somar somo tacar taque tempera temperam temperar tempere
  vpoe: temperem unam une unir
  vtira: abandona abandonar abandono aborta abortar aborte anula anulado anular anule anulem apaga apagada
  vtira: apagado apagam apagamos apagar apago apague apaguem cancela cancelada canceladas cancelado
  vtira: cancelados cancelam cancelamento cancelamentos cancelamos cancelar cancelarem cancelaria
  vtira: cancelariam cancele cancelem cancelo cansela canselar deixa deixada deixado deixam deixamos deixar
  vtira: deixarem deixaria deixariam deixarmos deixasse deixe deixem deixo descarta descartar descarte
  vtira: descartem descarto desconsidera desconsiderar desconsidere desconsiderem desconsidero desfaca
  vtira: desfaco desfaz desfazem desfazer desista desistam desiste desistem desistencia desistimos desistir
  vtira: desistiria desisto desmarca desmarcado desmarcamos desmarcar desmarco desmarque desmarquem dexa
  vtira: dexar diminua diminuam diminuem diminui diminuir diminuo dispensa dispensada dispensado dispensam
  vtira: dispensar dispense dispensem dispenso elimina eliminar elimine eliminem elimino encerra encerrada
  vtira: encerrado encerram encerramos encerrar encerre encerrem encerro evita evitamos evitar evite evitem
  vtira: evito exclua excluam excluem exclui excluida excluido excluimos excluir excluiria excluo ignora
  vtira: ignoram ignorar ignore ignorem ignoro interrompe interromper largam largar largue larguem parada
  vtira: paradas parado parados param paramos parar pararem pararia pare parem paro poupa poupar poupe pular
  vtira: pule pulem pulo reduz reduza reduzem reduzir reduzo remova removam remove removem removemos remover
  vtira: removeria removida removido removo renuncio retira retirado retirados retiram retiramos retiraria
  vtira: retire retirem risca riscar risque risquem subtrai subtrair suspenda suspendam suspende suspender
  vtira: suspendo suspensa suspenso tira tirada tiradas tirado tirados tiram tiramos tirar tirarem tiraria
  vtira: tirariam tirarmos tirasse tire tirem tiro tirra zera zerar zere
  vtroca: ajusta ajustam ajustamos ajustar ajuste ajustem ajusto altera alteracao alteracoes alterada
  vtroca: alterado alteram alteramos alterar alteraria altere alterem altero atualiza atualizada atualizado
  vtroca: atualizados atualizam atualizar atualize atualizo confunda confunde confundem confundi confundimos
  vtroca: confundir confundo converta converte converter correcao correcoes corrige corrigem corrigida
  vtroca: corrigido corrigimos corrigir corrigirem corrigiria corrija corrijam corrijo digo edita editar
  vtroca: edite engana enganada enganado enganam enganar engane enganei engano equivoco erra erram erramos
  vtroca: errar erre errei errem erro inverta invertam inverte invertem inverter invertida invertido inverto
  vtroca: modifica modificam modificar modifico modifique muda mudado mudam mudamos mudanca mudancas mudar
  vtroca: mudarem mudaria mudariam mudasse mude mudem mudo reconsidera refaca refacam refaco refaz refazem
  vtroca: refazer refeito renova renovar renove retifica retificar retifico retifique substitua substituam
  vtroca: substituem substitui substituicao substituimos substituir substituiria substituo substituta
  vtroca: substituto transforma transformar transforme troca trocada trocadas trocam trocamos trocar
  vtroca: trocarem trocaria trocariam trocarmos trocas trocasse troka troque troquem
  vtem: comercializa comercializam comercializar contem contenha conter dispoe dispoem dispomos dispor
  vtem: exista existam existe existem existir existiria existiriam ha haja haver havera haveria houver
  vtem: houverem houvesse inventa possua possuem possui possuimos possuir possuo revende revendem revendemos
  vtem: revender revendo sobra sobram sobrar sobrarem teem tein tem temos tenha tenham tenhamos tenho tenque
  vtem: tens ter tera terao teras terei terem teremos teria teriam teriamos termos tiver tiverem tivermos
  vtem: tivesse tivessem venda vendam vendas vende vendem vendemos vender venderem venderia venderiam
  vtem: vendermos vendida vendidas vendido vendidos
  vcusta: calcula calculam calculamos calcular calcule calculem calculo cobra cobrada cobrado cobrados
  vcusta: cobram cobramos cobranca cobrancas cobrar cobrarem cobraria cobrariam cobrasse cobre cobro custa
  vcusta: custam custar custaria custariam custe custem desconta descontado descontam descontar desconte
  vcusta: descontem deu faturada faturado faturamento faturar fature recalcula recalcular sai totaliza
  vcusta: totalizar vale valem valer valeriam valha valia
  vpaga: aceita aceitam aceitamos aceitar aceitarem aceitaria aceitariam aceite aceitem aceito acerta
  vpaga: acertam acertamos acertar acertarmos acerte acertem deposita depositado depositam depositar
  vpaga: deposite devemos devo economiza economizar economize economizem economizo empenha estorna estornado
  vpaga: estornar estorne estornem estorno financia financiam financiar gasta gastam gastamos gastar gaste
  vpaga: gastem gasto gastos investe investir invisto paga pagam pagamos pagar pagara pagarei pagarem
  vpaga: pagaria pagariam pagarmos pagas pagasse pagavel pago pagos pague paguem parcela parcelada parcelado
  vpaga: parcelam parcelamos parcelar parcele parcelem parcelo quita quitado quitar quite quito receba
  vpaga: recebam recebe recebem recebemos receber receberem receberia receberiam recebida recebido recebidos
  vpaga: recebo reembolsa reembolsar reembolsem reembolso ressarcimento ressarcir transfere transferem
  vpaga: transferida transferido transferimos transferir transfira transfiram transfiro
  vpega: aguarda aguardam aguardamos aguardar aguardarei aguarde aguardem aguardo apanha apanhar apanhe
  vpega: apanho busca buscam buscamos buscar buscarao buscarei buscarem buscaria buscariam buscarmos busco
  vpega: buska busque busquem coleta coletar colhe colho espera esperam esperamos esperar esperarei
  vpega: esperarem esperaria espere esperem espero passa passam passamos passar passarei passarem passaria
  vpega: passariam passarmos passe passem passo pega pegam pegamos pegar pegarei pegarem pegaria pegariam
  vpega: pegarmos pego pegue peguem pera peraai perae peraew perai recolha recolham recolhe recolhem
  vpega: recolher recolho resgatar resgate resgato retirar retirarei retirarem retirarmos retiro visita
  vpega: visitamos visitar visito
  vabre: aberta abertas aberto abertos abertura abra abram abre abrem abrimos abrir abrira abrirao abrirem
  vabre: abriria abro atenda atendam atende atendem atendemos atender atenderem atenderia atenderiam
  vabre: atendermos atendida atendido atendidos atendo destranca fecha fechada fechadas fechado fechados
  vabre: fecham fechamento fechamos fechar fechara fecharao fecharem fecharia fechariam fecharmos fechasse
  vabre: feche fechem fecho funciona funcionam funcionamos funcionar funcionara funcione funcionem funciono
  vabre: inaugura inaugurar reabra reabre reabrem reabrir responda respondam responde respondem respondemos
  vabre: responder responderem responderia respondermos respondida respondido respondo retorna retornam
  vabre: retornamos retornar retornarei retornaremos retorne retornem retorno tranca trancada trancado
  vabre: trancar tranque
  vpergunta: acompanham acompanhamos acompanhar acompanhe acompanho adivinha adivinhar adivinhe analisa
  vpergunta: analisar analise analisem analiso avalia avaliar avalie avaliem avalio avisa avisada avisado
  vpergunta: avisados avisam avisamos avisar avisarem avisaria avise avisem aviso checa checado checam
  vpergunta: checamos checar checo cheque chequem compreende compreendem compreender compreendido compreendo
  vpergunta: comunica comunicado comunicar comunico comunique confere conferem conferida conferido
  vpergunta: conferidos conferimos conferir conferiria confira confiram confirma confirmacao confirmada
  vpergunta: confirmadas confirmado confirmados confirmam confirmamos confirmar confirmarem confirmaria
  vpergunta: confirme confirmem confirmo confiro conheca conhecam conhece conhecem conhecemos conhecer
  vpergunta: conheceria conhecida conhecido conheco consultado consultam consultamos consultar consulte
  vpergunta: consultem consulto contam contamos contar contaria conte descobre descobrir descubra descubro
  vpergunta: diga digam diria disser dita dito diz dizem dizemos dizer dizerem duvida duvidas duvido ensina
  vpergunta: ensinado ensinam ensinamos ensinar ensine ensinem ensino entenda entendam entende entendem
  vpergunta: entendemos entender entenderia entendido entendo enxerga enxergar enxergo esclareca esclarece
  vpergunta: esclarecer escuta escutar escute escutem escuto espia espiar espie explica explicada explicado
  vpergunta: explicam explicamos explicar explicaria explico explique expliquem indica indicada indicado
  vpergunta: indicados indicam indicamos indicar indicaria indico indique indiquem informa informada
  vpergunta: informado informam informamos informar informarem informaria informe informem informo le leem
  vpergunta: leiam leio lembra lembram lembramos lembrar lembraria lembre lembrem lembrete lembro ler lida
  vpergunta: lido mostra mostrada mostrado mostram mostramos mostrar mostraria mostre mostrem mostro note
  vpergunta: observa observar observe observem observo olha olham olhamos olhar olharia olhe olhem orienta
  vpergunta: orientar oriente ouca ouco ouve ouvem ouvido ouvimos ouvir perguntado perguntam perguntamos
  vpergunta: perguntar perguntaria pergunte perguntem pergunto pesquisa pesquisar pesquise pesquiso rastrear
  vpergunta: rastreia rastreie recomenda recomendada recomendado recomendam recomendamos recomendar
  vpergunta: recomendaria recomende recomendo repara reparar repare reparem reparo resume resumir sabe sabem
  vpergunta: sabemos sabendu saber saberia saberiam sabido saiba saibam sei souber souberem soubermos
  vpergunta: soubesse sugere sugerem sugerido sugerir sugeriria sugestao sugestoes sugira sugiro veem veja
  vpergunta: vejam vejo vemos ver verem veria verifica verificado verificam verificamos verificar verifico
  vpergunta: verifique verifiquem vermos vide virem
  vfala: apresenta apresentam apresentar apresente apresento bata batam bate bater buzina buzinar buzine
  vfala: buzinem chama chamado chamam chamamos chamar chamaria chame chamem chamo combina combinada
  vfala: combinados combinam combinamos combinar combine combinem combino comenta comentar comente comento
  vfala: contata contatar contate conversa conversam conversamos conversar conversaria conversas converse
  vfala: conversem conversinha converso convida convidam convidamos convidar convide convido desabafar
  vfala: desabafo digita digitado digitar digite digitem digito discute discutir discuto elogia elogiar
  vfala: elogie elogio elogios escreva escrevam escreve escrevem escrevemos escrever escrevo escrita escrito
  vfala: escritos fala falada falado falam falamos falar falarem falaria falariam falarmos fale falem falo
  vfala: grita gritar grite gritem interfona interfonar liga ligada ligado ligam ligamos ligar ligarei
  vfala: ligarem ligaria ligo ligue liguem manifestar negocia negociar negocie reclama reclamam reclamamos
  vfala: reclamar reclame reclamem reclamo responderei telefona telefonar telefonem telefono toca tocar
  vfala: toque toquem xinga xingar xingo
  vchega: adianta adiantar apareca aparecam aparece aparecem aparecer apareco aproxima aproximar atrasa
  vchega: atrasam atrasamos atrasar atrasaria atrase atrasem atraso atrasos chega chegada chegam chegamos
  vchega: chegar chegara chegarao chegarei chegarem chegaria chegariam chegarmos chegasse chego chegue
  vchega: cheguem demora demorada demorado demoram demoramos demorar demorara demorarem demoraria demoras
  vchega: demore demorem demoro descarrega descarregam descarregar descarregue encosta encostar encoste
  vchega: encostem encosto entra entram entramos entrar entraria entrem entro estaciona estacionar estacione
  vchega: estaciono partem partir retornarem saem saiam saida saidas saido saio sair saira sairao sairei
  vchega: sairem sairia sairmos sobe sobem suba subam subimos subir subiria subo vem venha venham venho vier
  vchega: vierem viermos viesse vinda vinde vindos vir virao viria viriam volta voltam voltamos voltar
  vchega: voltarei voltarem voltaria voltarmos volte voltem volto xega xegar xego
  vfalta: acaba acabada acabadas acabado acabados acabam acabamos acabar acabarem acabaria acabe acabem
  vfalta: acabo apodrece apodrecem apodrecer azedar caem cai caia caiam cair derrama derramar derrame
  vfalta: derreta derretam derrete derretem derreter derretida derretido derruba derrubar derrube derrubo
  vfalta: descola descolar desgruda desgrudar desmancha desmancham desmanchar desmanchem empedra empedrar
  vfalta: enferruja enferrujar enguica enguicar entope entupida entupido entupir esgota esgotada esgotado
  vfalta: esgotados esgotar esqueca esquecam esquece esquecem esquecemos esquecer esqueceria esquecida
  vfalta: esquecido esquecimento esqueco estraga estragam estragar estrago estrague estraguem falha falham
  vfalta: falhar falhe falho falta faltam faltar faltarem faltaria falte faltem furam furar fure mofa mofar
  vfalta: murcham murchar murche perca percam perco perde perdem perdemos perder perderem perderia perdida
  vfalta: perdidas perdido perdidos pifa pifar quebra quebram quebramos quebrar quebrarem quebre quebrem
  vfalta: quebro queima queimam queimar queime queimo rasga rasgar rasgue resseca ressecar some somem suma
  vfalta: sumida sumido sumir termina terminada terminado terminam terminamos terminar termine terminem
  vfalta: trava travam travar trinca trincar vaza vazam vazamento vazar vaze venca vence vencem vencer
  vgosta: admira admirar admiro adora adoram adoramos adorar adore adorem adoro agrada agradam agradar ama
  vgosta: amada amado amados amam amamos amar ame amo apaixona apaixonar apaixono aprecia apreciam apreciar
  vgosta: aprecio aproveita aproveitam aproveitamos aproveitar aproveite aproveitem aproveito comemora
  vgosta: comemoramos comemorar comemore comemorem comemoro confia confiam confiamos confiar confie confio
  vgosta: curte curtem curtimo curtimos curtir detesta detestam detestar detesto elogiam enjoa enjoar gosta
  vgosta: gostam gostamos gostar gostarei gostarem goste gostem gosto odeia odeiam odeie odeio odiamos odiar
  vgosta: prezo saudade saudades saudadinha
  vcome: adoca adocar adoce alimenta alimentam alimentar alimente almocam almocamos almocar almocarmos
  vcome: almoce almocem aqueca aquece aquecem aquecer assa assam assar asse beba bebam bebem bebemos beber
  vcome: beberem beberia bebericar bebermos bebido bebo belisca beliscar belisco brindamos brindar chupa
  vcome: chupam chupar chupe chupo churrasquear coa coar comam come comem comemos comer comera comerem
  vcome: comeria comermos comido congela congelam congelar congele congelem cozinham cozinhar cozinhe
  vcome: cozinho degusta degustar descongela descongelar descongele devora devorar devoro engole engolir
  vcome: engula esfria esfriam esfriar esfrie esquenta esquentam esquentar esquente esquentem esquento
  vcome: experimenta experimentam experimentamos experimentar experimente experimentem experimento ferva
  vcome: ferve fervem ferver fritam fritar frite fuma fumam fumar fume gela gelam gelar gele gelem grelham
  vcome: grelhar grelhe jantam jantamos jantar jantarmos jante jantem janto lambe lamber lambo lanchamos
  vcome: lanchar lanchem lancho mama mamam mamar mastiga mastigam mastigar mastigo morde morder mordo
  vcome: petiscar petisque prova provam provamos provar provarem provaria prove provem provo saborear
  vcome: saboreia serve servem servida servidas servido servidos servimos servir servirem serviria sirva
  vcome: sirvam sirvo toma tomado tomam tomamos tomar tomarem tomaria tomarmos tome tomem tomo torra torram
  vcome: torrar
  vcompra: adquiram adquire adquirida adquirido adquirimos adquirir adquiro alugada alugado alugam alugamos
  vcompra: alugar alugo alugue aluguem assine compra comprada compradas comprado comprados compram compramos
  vcompra: comprar comprarei comprarem compraria comprariam comprarmos compras comprasse compre comprem
  vcompra: comprinha comprinhas compro conpra conprar consome consomem consuma consumimos consumir contratam
  vcompra: contratar contrate decida decidam decide decidida decidido decidimos decidir decido encomendada
  vcompra: encomendado encomendados encomendam encomendamos encomendar encomendaria encomende encomendem
  vcompra: encomendo escolha escolham escolhe escolhem escolhemos escolher escolheria escolhida escolhido
  vcompra: escolhidos escolho opta optar opto pecam peco pede pedem pedimos pedir pedirei pedirem pediria
  vcompra: pediriam pedirmos pedisse pida requisitar requisito revezar seleciona selecionado selecionar
  vcompra: selecione seleciono solicita solicitacao solicitada solicitado solicitam solicitamos solicitar
  vcompra: solicite solicitem solicito usa usada usadas usado usados usam usamos usar usarem usaria usarmos
  vcompra: use usem uso utiliza utilizam utilizamos utilizar utilize utilizo
  vpode: aguenta aguentam aguentamos aguentar aguente aguento arrisca arriscar arrisco arrisque consegue
  vpode: conseguem conseguimos conseguir conseguirei conseguirem conseguiria conseguiriam conseguisse
  vpode: consiga consigam consigo cosegue couber couberem deva deve devem deveria deveriam devesse devia
  vpode: deviam impossivel permita permite permitem permitir permito pode podem podemo podemos poder podera
  vpode: poderao poderei poderia poderiam poderiamos podes podia podiam possa possam possamos possiveis
  vpode: possivel posso puder puderem pudermos pudesse pudessem rola tenta tentam tentamos tentar tentarei
  vpode: tentaria tente tentem tento
  vesta: continua continuam continuamos continuar continue continuem continuo eh era eram eramos es esta
  vesta: estamos estao estar estara estarao estarei estarem estaria estariam esteja estejam esteje esteve
  vesta: estive estivemos estiver estiveram estiverem estivermos estivesse estivessem estou fica ficam
  vesta: ficamos ficar ficara ficaram ficarao ficarei ficarem ficaria ficariam ficarmos ficasse ficassem
  vesta: ficava ficavam fico ficou fique fiquei fiquem foi for foram forem formos fosse fossem pareca parece
  vesta: parecem parecer pareceria pareco permanece permanecem permanecer permaneco sao seja sejam sejamos
  vesta: ser sera serao serei serem seria seriam seriamos sois somos sou ta tamo tamos tao tar taria tas
  vesta: teje to tornar torne vira virar vire viro
  vvai: fui ia iam iamos ir ira irao irei irem iremos iria iriam iriamos irmos va vades vai vais vambora
  vvai: vamo vamos vamu vamus vao vou
  vmora: acampam acampamos acampar acampo alojado dorme dormem dormido dormimos dormir dormirem dormiria
  vmora: durma durmam durmo estudem hospeda hospedada hospedado hospedados hospedar hospedo mora morador
  vmora: moradora moradoras moradores moram moramos morar morarem moraria morem moro pernoitar reside
  vmora: residem residente residentes residir resido trabalha trabalham trabalhamos trabalhar trabalharem
  vmora: trabalharia trabalhe trabalhem trabalho veranear vivam vive vivem vivemos viver viveria vivo
  voutro: abaixar abasteca abastece abastecem abastecer abasteco abencoa abencoar abencoe abraca abracar
  voutro: abrace abusa abusar acalenta acalma acalmar acalme acaricia acenda acende acender acendo acessa
  voutro: acessar acesse acha achado acham achamos achar acharem acharia ache achem acho acode acompanha
  voutro: acompanhada acompanhado aconteca acontece acontecem acontecer aconteceria acontecido acorda
  voutro: acordam acordar acorde acostuma acostumada acostumado acostumar acredita acreditam acreditamos
  voutro: acreditar acredite acreditem acredito acudir adia adiada adiado adiar adie administra administrar
  voutro: admite admitir adubar afia afiar afio afunda afundar agradeca agradece agradecem agradecemos
  voutro: agradecer agradeco agrado ajuda ajudado ajudam ajudamos ajudar ajudarem ajudaria ajude ajudem
  voutro: ajudo alinha alinhar aluga amamenta amamentar amamento amassa amassar amasse anda andam andamos
  voutro: andaria ando antecipa antecipar antecipe apelar aperta apertar aperte aperto apita apitar aplica
  voutro: aplicam aplicar aplico aplique aposta apostar aposte aposto aprenda aprende aprendem aprender
  voutro: aprendo aprova aprovada aprovado aprovar aprove arda arde ardem arder ardia armam armar arme
  voutro: arranha arranhar arranhe arrasta arrastar arraste arrebenta arrebentar arrependa arrependam
  voutro: arrepende arrepender arrependo arrota arrotar assenta assentar assente assento assina assinar
  voutro: assombra assombrar assume assumir assumo assusta assustar assuste ataca atacar atira atirar
  voutro: atrapalha atrapalhar atrapalhe atrapalho atua atuar atuo autoriza autorizado autorizar autorize
  voutro: autorizo babar baguncar baixa baixam baixar baixe baixem balancar balancear basta bastar beija
  voutro: beijar bloquear bloqueia bloqueie bloqueio boiar bombear bombeia bordar borrar brigam brigamos
  voutro: brigar brigue brinca brincam brincar brinque cabe cabem caber caberia cacar cace cadastra
  voutro: cadastrada cadastrado cadastrar cadastre caiba caibam calcar calce calco calibra calibrar calibre
  voutro: caminhar canta cantam cantamos cantar cante capina capinar carimba carimbar carimbe casam casar
  voutro: castiga castigar castra castram castrar celebra celebrar cheira cheirar chiar chora choram
  voutro: choramos chorar chorarem chore choro chova chove chover chovia chuta chutar chute cimentar cisca
  voutro: ciscar clica clicar clique cliquem cocar coce cochila cochilar colabora colaborar colabore cole
  voutro: colhem comeca comecado comecados comecam comecamos comecar comecaria comece comecem comeco
  voutro: compareca comparecer compareco compartilha compartilhar compartilhe compartilhem compensa
  voutro: compensam compensar compense competem competir complica complicar complique conclua conclui
  voutro: concluir concluo concorda concordar concorde concordo concorra concorre concorrer conecta conectar
  voutro: conecte conecto confortar conforte conserta consertado consertam consertamos consertar conserte
  voutro: consertem conserto consiste consistir consta constam constar constroi construa construimos
  voutro: construir construo contribua contribui contribuir convenca convence convencer coopera cooperar
  voutro: copiam copiar copie copio corra corram corre correm corremos correr correrem correria corro cospe
  voutro: costuma costumam costumamos costumar costumo costura costurar costure costuro cresca cresce
  voutro: crescem crescer criam criamos criar crio cruzar cuida cuidam cuidamos cuidar cuidaria cuide cuidem
  voutro: cuido cultiva cultivar cumpra cumpre cumprir cumpro cura curam curar cure curtirem cuspir dancamos
  voutro: dancar dance decola decolar decora decoram decorar decore defina define definir defino deita
  voutro: deitar deite deito denuncia denunciar denuncio depende depender depila depilar desaba desabar
  voutro: desarmar desbloquear desbloqueia desbloqueiam desbloqueio desbota desbotar descansa descansar
  voutro: descanse descomplica desembarca desembarcar desencaixota desencana desenha desenhar desenhe
  voutro: desenrola desenrolar desenrole desgasta desgastar desincha desinchar desliga desligada desligado
  voutro: desligar desligo desligue desliza deslizar desmonta desmontar desmonte dirige dirigem dirigir
  voutro: dirija dirijo discorda discordar discordo disfarca disfarcar disfarce dispara disparar distrai
  voutro: distrair divulga divulgar divulgo divulgue doem doer doi doia dura duram durar durara duraria dure
  voutro: economizam emagrece emagrecer emagreco embarca embarcar embarco embarque emita emitam emite emitem
  voutro: emitimos emitir emito empata empatar empreender empurra empurrar empurre encaderna encadernam
  voutro: encadernar encadernem encapar encape encara encarar encaro encera encerar encolhe encolher
  voutro: encomprida encontra encontram encontramos encontrar encontre encontrem enfeita enfeitar enfrenta
  voutro: enfrentar enfrento engatinha engatinhar engorda engordar engordo engraxa engraxar ensaiar enterra
  voutro: enterrar entrevistar enxagua enxaguar enxuga enxugar esconda esconde esconder escondo escorrega
  voutro: escorregar escovar esforca esforcar esfrega esfregar esfrego espairecer espancar espanta espantar
  voutro: espante espirra espirrar estenda estende estender estica esticar estimula estique estoca estocar
  voutro: estressa estressar estuda estudado estudam estudamos estudar estude estudo examina examinar
  voutro: executa executar execute exerce exercer exercitar experimentarei exploda explode explodir expoe
  voutro: exponho expor facilita facilitar facilite falece falecer fede feder festeja festejar finaliza
  voutro: finalizada finalizado finalizamos finalizar finalize finalizem finalizo finge fingir finja finjo
  voutro: foge fogem formata formatam formatar formate fugir furarem ganha ganhado ganham ganhamos ganhar
  voutro: ganharem ganharia ganhe ganhem ganho garanta garante garantem garantimos garantir garanto garoar
  voutro: gerenciar gira girar gire graular guenta guie guincha guinchar hidrata hidratar ilumina iluminar
  voutro: ilumine imagina imaginar imagine imaginem imagino impermeabilizar importa importar importe importo
  voutro: impressiona impressionar imprima imprime imprimem imprimimos imprimir imprimo incha inchar incho
  voutro: incomoda incomodar incomode incomodo infla inflar influencia influenciar inicia iniciar injetar
  voutro: insista insiste insistir insisto instala instalada instalado instalam instalamos instalar instale
  voutro: instalem instalo inventar invente invento irrita irritar joga jogado jogam jogamos jogar jogaria
  voutro: jogue joguem judia judiar julga julgar julgo julgue julguem jura jurar juro late lateja latejar
  voutro: latem latir lava lavada lavado lavam lavamos lavar lave lavem lavo lesa lesar levanta levantar
  voutro: levante levantem levanto liberarem limpam limpamos limpar limparem limpe limpem lixar lixe
  voutro: lubrifica lubrificar lustra lustrar machuca machucar machuque malhar malho manchar manche maneja
  voutro: manejar manipula manipulam manipular maquia maquiar mata matam matar meca meco mede medem medicar
  voutro: medimos medir melhora melhoram melhorar melhore melhorem melhoro mentir mereca merece merecem
  voutro: merecemos merecer merecia mereco mexa mexe mexem mexer mexo miar mima mimar minto molha molham
  voutro: molhar molhe morra morre morrem morrer multiplique nadam nadar nado namora namorar nasca nasce
  voutro: nascem nascer negar neva nevar ninar nivelar obedece obedecer ocorra ocorre ocorrem ocorrer operar
  voutro: opere opero orar ordenhar ore organiza organizam organizar organize organizo oro ousar ouse ouso
  voutro: parafusa parafusar participa participam participamos participar participe participem participo
  voutro: passarinhar pedala pedalar pedalo pendura pendurada pendurado pendurar pendure pensa pensam
  voutro: pensamos pensar pensaria pense pensem penso pentear penteia penteie pentiar perdoa perdoar perdoe
  voutro: perdoo perfuma perfumar perfurar persegue perseguir pertence pertencer pesca pescam pescamos
  voutro: pescar pesco pingam pingar pinguem pinta pintado pintam pintamos pintar pinte pintem piora pioram
  voutro: piorar planeja planejar planejo plantam plantar plante planto plastifica plastificam plastificar
  voutro: plastifique poda podar postar poste pousa pousar pousem praticar pratique pregar preocupa
  voutro: preocupar preocupe preocupo presta prestam prestar prevenir previne procede proceder processar
  voutro: prolonga prolongar prometa promete prometem prometer prometo propoe proponha proponho propor
  voutro: protege proteger proteja protejam publicar publique pula puxar puxe puxo reabastece reabastecer
  voutro: realiza realizada realizado realizamos realizar realize realizo reaproveita reaproveitar reboca
  voutro: rebocar recarrega recarregam recarregar recarrego recarregue recarreguem receitam receitar recicla
  voutro: reciclar recicle reclamarem recomeca recomecar recorre recorrer recorro recorta recortar recorte
  voutro: recorto recusa recusar recuse recuso reflete refletir reflita reformar reforme reformo rega regar
  voutro: rego regue regulariza regularizar regularize reinicia reiniciar reinicie rejeita rejeitar relaxa
  voutro: relaxar relaxe remarca remarcar remarque rende rendem render repoe reponha reponho repor
  voutro: representa representam representar represento reproduz reproduzem reproduzir reseta resetar
  voutro: resiste resistem resistir resisto resolva resolvam resolve resolvem resolvemos resolver resolveria
  voutro: resolvida resolvido resolvo resta restam restar revisa revisar revise reviso reza rezar reze rezem
  voutro: rezo ri ria riem rimos rir rocar rodam rodar rode rolam rolar ronca roncar ronco rosnar rouba
  voutro: roubam roubar roube roubo sacode sacudir salva salvam salvar salvaria salvem salvo secam secar
  voutro: segue seguem seguido seguimos seguir seguiria segura seguram segurar segure segurem semear senta
  voutro: sentar sente sentem sentimos sentir sentiria sento seque serrar serre siga sigam significa
  voutro: significar sigo sinta sintam sinto socar socorra socorre socorrer sofre sofremos sofrer sofro
  voutro: soldar soluca sonha sonhamos sonhar sonhe soque sorteado sortear sorteia sorteiam sorteie sossega
  voutro: sossegar sujar suje suporta suportar suporto surge surgir surja surpreenda surpreende surpreender
  voutro: surta surtar teima teimar testam testar testem testo tinge tingir torca torce torcem torcer
  voutro: torcerem torco tosar tossir tranquiliza tranquilizar trata tratado tratam tratamos tratar trate
  voutro: tratem trato treina treinamos treinar treinem treino treme tremer tropeca tropecar troveja umedece
  voutro: umedecer usufruir vacinar vacine varre varrer varro veda vedar vede velar venta ventar vermifugar
  voutro: veste vestir viaja viajam viajamos viajar viajarmos viaje viajo viraliza viralizar vistam voa voam
  voutro: voar voe vomita vomitar
  passado1: abandonei abasteci abracei abri acabei acampei aceitei acendi acertei acessei achei acompanhei
  passado1: acordei acreditei acrescentei adicionei adiei adivinhei adorei adquiri adubei afiei agendei
  passado1: agradeci aguardei aguentei ajudei ajustei alembrei alimentei almocei alterei aluguei amarrei
  passado1: amei analisei andei anexei anotei antecipei anulei apaguei apaixonei apanhei apareci apertei
  passado1: apliquei apostei aprendi apresentei aprovei aproveitei aqueci arrebentei arrependi arrisquei
  passado1: assei assentei assinei atendi atrasei atualizei aumentei autorizei avaliei avisei baixei bati
  passado1: bebi beijei bloqueei boiei bordei botei briguei brinquei busquei buzinei cadastrei calcei
  passado1: calculei calibrei cancelei cansei cantei casei castrei chamei cheguei cheguemo chequei chorei
  passado1: chupei cliquei cobrei cobri cochilei coei colei coletei colhi coloquei combinei comecei comemo
  passado1: comemorei comentei comi comiamos compartilhei completei compravamos compreendi comprei compremo
  passado1: concordei conectei conferi confessei confiei confirmei congelei conheci consegui consertei
  passado1: constatei construi consultei consumi contei contratei conversei converti convidei copiei corri
  passado1: corrigi cortei costurei cozinhei cresci criei cuidei cumpri curei curti dancei decidi dei deitei
  passado1: deixei demorei demos denunciei depositei derreti derrubei desabafei descansei descarreguei
  passado1: descartei descasquei descobri descongelei desconsiderei descontei desejei desenhei desfiz
  passado1: desisti desliguei desmarquei despachei detestei devolvi devorei digitei dirigi discuti dispensei
  passado1: disse dissemos dividi divulguei dobrei doei dormi duvidei economizei editei eliminei elogiei
  passado1: emagreci embalei embrulhei emprestei empurrei encadernei encaixei encaminhei encapei encarei
  passado1: encerrei enchi encomendei encontrei encostei enfiei engoli engordei enjoei enrolei ensinei
  passado1: entendi entreguei entrei enviei enxerguei escolhi escondi escorreguei escrevi escutei esperei
  passado1: espirrei esqueci esquentei estacionei estornei estraguei estudei evitei evolui exigi
  passado1: experimentei expliquei falei falemo faltei fatiei faziamo faziamos fechei fervi finalizei
  passado1: financiei fixei fiz fizemos formatei fritei fugi fumei furei ganhei garanti gastei gelei girei
  passado1: gostei gritei guardei hidratei ignorei imaginei imprimi incomodei indiquei informei instalei
  passado1: inverti investi jantei joguei juntei jurei lancei lanchei larguei lavei lembrei levantei levei
  passado1: li lidei liguei limpei lixei machuquei malhei manchei mandei marquei mastiguei matei medi
  passado1: melhorei menti mereci meti mexi misturei modifiquei molhei montei mordi morei mostrei mudei
  passado1: namorei nasci neguei notei odiei olhei operei optei orei organizei ouvi paguei parcelei parei
  passado1: parti participei passei pedi pediamos pedimo peguei pendurei pensei perdi perdoei perguntei
  passado1: pesei pesquei pesquisei pintei piorei piquei pirei pisei planejei plantei plastifiquei podei
  passado1: postei precisei preferi preparei procurei produzi prometi provei publiquei pude pudemos pulei
  passado1: pus pusemos puxei quebrei queimei quisemos quitei rachei ralamos ralei rastreei realizei
  passado1: recalculei recarreguei recebi recheei reclamei recolhi recomendei recortei recusei reduzi
  passado1: reembolsei refiz reformei registrei reguei removi renovei reparei repassei repeti reservei
  passado1: resgatei resisti resolvi respondi retifiquei retirei retornei revisei rezei risquei rodei roubei
  passado1: sacudi salvei sarei segui selecionei semeei sentei senti separei sequei servi sofri solicitei
  passado1: somei sonhei sorteei soube soubemos subi sugeri sumi surtei suspendi taquei telefonei temperei
  passado1: tentei terminei testei tinhamos tirei tive tivemos tomei toquei torci torrei trabalhei tranquei
  passado1: transferi transformei transportei tratei travei treinei tropecei troquei trouxe trouxemos usei
  passado1: utilizei vacilei vacinei varri vendi verifiquei vesti vi viajei viciei viemos vim vimos virei
  passado1: visitei vivi voltei voltemos vomitei xinguei zerei zoei
  passado3: abaixaram abaixou abandonaram abandonou abasteceu abencoou abracou abria abriam abriram abriu
  passado3: acabaram acabava acabou aceitaram aceitou acendeu acertaram acertou acessou acharam achava
  passado3: achavam achou acompanharam acompanhou aconteceram aconteceu acordaram acordou acreditaram
  passado3: acreditava acreditou acrescentaram acrescentou adiantou adiaram adicionaram adicionou adiou
  passado3: adivinhou adoraram adorava adorou adotaram adotou adquiriu agendaram agendou agradaram
  passado3: agradeceram agradeceu agradou aguardou aguentaram aguentou ajudaram ajudou ajustaram ajustou
  passado3: alcancaram alcancou alimentou almocaram almocou alteraram alterou alugaram alugou amaram
  passado3: amarraram amarrou amava amou analisou andaram andou anexou anotaram anotou antecipou anulou
  passado3: apagaram apagou apaixonou apareceram apareceu apertou apitou aplicaram aplicou apodreceram
  passado3: apodreceu apostou aprenderam aprendeu apresentaram apresentou aprontou aprovaram aproveitaram
  passado3: aproveitou aprovou aproximou aqueceu ardeu arranhou arranjaram arranjou arrasaram arrasou
  passado3: arrastou arrebentaram arrebentou arrependeu arriscou arrumaram arrumou assaram assinaram assinou
  passado3: assou assustou atenderam atendeu atendia atendiam atrasaram atrasou atropelaram atropelou
  passado3: atualizaram atualizou aumentaram aumentou autorizou avaliou avisaram avisou azedaram azedou
  passado3: baixaram baixou bastou bateram bateu beberam bebeu bebia bebiam beijou bloquearam bloqueou
  passado3: bordou botaram botava botavam botou brigaram brigou brincaram brincava brincou brotou buscaram
  passado3: buscava buscou buzinou cabou cadastraram cadastrou cairam caiu calcou calcularam calculou
  passado3: cancelaram cancelou cantaram cantava cantou capricharam caprichou carimbou carregaram carregou
  passado3: casaram casou castraram castrou chamaram chamou checou chegaram chegava chegavam chegou cheirou
  passado3: choraram chorou choveu chupou chutou clicou cobraram cobrava cobravam cobriram cobriu cobrou
  passado3: colaborou colaram coletou colheu colocaram colocava colocavam colocou colou combinaram combinou
  passado3: comecaram comecou comemoraram comemorou comentaram comentou comeram comeu comia comiam
  passado3: compartilhou compensou completaram completou compraram comprava compravam compreendeu comprou
  passado3: concluiram concluiu conectou conferiram conferiu confirmaram confirmou confundiram confundiu
  passado3: congelaram congelou conheceram conheceu conseguia conseguiam conseguiram conseguiu consertaram
  passado3: consertou constou construiram construiu consultaram consultou consumiram consumiu contaram
  passado3: contou contrataram contratou convenceram convenceu conversaram conversava conversou converteu
  passado3: convidaram convidou coou copiaram copiou correram correu corria corrigiram corrigiu cortaram
  passado3: cortava cortavam cortou costurou coube couberam cozinharam cozinhou cresceram cresceu criaram
  passado3: criou cuidaram cuidou cumpriram cumpriu curaram curou curtiram curtiu cuspiu custaram custava
  passado3: custavam custou dancaram dancava dancou dava davam debitaram debitou decepcionaram decepcionou
  passado3: decidiram decidiu definiu deitou deixaram deixava deixavam deixou demoraram demorou denunciou
  passado3: depositaram depositou deram derramaram derramou derreteram derreteu derrubaram derrubou desabou
  passado3: desbloquearam desbloqueou desbotaram desbotou descansou descarregaram descarregou desceram
  passado3: desceu descobriram descobriu descolou descongelaram descongelou descontaram descontou desejou
  passado3: desenhou desfez desgrudou desinchou desistiram desistiu desligaram desligou desmancharam
  passado3: desmanchava desmanchou desmarcaram desmarcou despacharam despachou destruiram destruiu detestou
  passado3: devolveram devolveu devoraram devorou digitaram digitou diminuiram diminuiu dirigiu discutiram
  passado3: discutiu dispensaram dispensou disseram distribuiram distribuiu dividiram dividiu divulgaram
  passado3: divulgou dizia diziam doaram dobraram dobrou doeu doou dormia dormiram dormiu duraram durou
  passado3: economizou editou eliminaram eliminou elogiaram elogiou emagreceu embalaram embalou embargou
  passado3: embrulharam embrulhou emitiram emitiu empataram empatou empedrou emprestaram emprestou
  passado3: empurraram empurrou encadernou encaixaram encaixou encaminharam encaminhou encerraram encerrou
  passado3: encheram encheu encolheram encolheu encomendaram encomendou encontraram encontrou encostou
  passado3: enfeitou enferrujou enfiaram enfiou enganaram enganou engoliram engoliu engordou enguicou enjoou
  passado3: enlouqueceu enrolaram enrolou ensinaram ensinou entenderam entendeu entraram entregaram
  passado3: entregava entregavam entregou entrou entupiram entupiu enviaram enviou enxergou erraram errou
  passado3: escolheram escolheu esconderam escondeu escorregou escreveram escreveu escutaram escutou
  passado3: esfriaram esfriou esgotaram esgotou esperaram esperava esperavam esperou espirrou esqueceram
  passado3: esqueceu esquentaram esquentou estacionou estava estavam esticou estornaram estornou estouraram
  passado3: estourou estragaram estragou estudaram estudava estudou evaporaram evaporou evitou examinou
  passado3: excluiram excluiu exigiu existia experimentaram experimentou explicaram explicou explodiram
  passado3: explodiu falaram falava faleceram faleceu falharam falhou falou faltaram faltava faltavam faltou
  passado3: fatiaram fatiou fazia faziam fecharam fechava fechavam fechou ferveu fez finalizaram finalizou
  passado3: fizeram floriu formataram formatou forneceram forneceu fritaram fritou fugiram fugiu fumava
  passado3: fumou funcionaram funcionava funcionavam funcionou furaram furou ganharam ganhou garantiu
  passado3: gastaram gastou gelaram gelou girou gostaram gostava gostavam gostou gritaram gritou grudaram
  passado3: grudou guardaram guardou havia hospedou houve ignoraram ignorou imaginava imaginou impressionou
  passado3: imprimiram imprimiu inauguraram inaugurou inchou incluiram incluiu incomodou indicaram indicou
  passado3: informaram informou instalaram instalou interfonou inundou inverteram inverteu irritou jantaram
  passado3: jantou jogaram jogava jogavam jogou juntaram juntou jurou lamberam lambeu lancaram lanchou
  passado3: lancou largaram largou latiu lavaram lavou lembraram lembrava lembrou leram leu levantaram
  passado3: levantou levaram levava levavam levou liberaram liberou ligaram ligava ligavam ligou limparam
  passado3: limpou listaram listou loteou machucaram machucou mancharam manchou mandaram mandava mandavam
  passado3: mandou marcaram marcou mastigou mataram matou mediram mediu melhoraram melhorou mentiram mentiu
  passado3: mereceu meteram meteu mexeram mexeu misturaram misturou modificou mofaram mofou molharam molhou
  passado3: montaram montou moraram morava moravam mordeu morou morreram morreu mostraram mostrou mudaram
  passado3: mudou multou murcharam murchou namorou nasceram nasceu negaram negociou negou nevou notaram
  passado3: notou ocorreram ocorreu odiaram odiava odiou ofereceram ofereceu olharam olhou operaram operou
  passado3: optou organizou orientou ouviram ouviu pagaram pagava pagavam pagou pararam parcelaram parcelou
  passado3: parecia pareciam parou participaram participou partiram partiu passaram passava passavam passou
  passado3: pedia pediam pediram pediu pegaram pegava pegavam pegou pendurou pensaram pensava pensou
  passado3: perderam perdeu perdiam perdoou perguntaram perguntou permitiu pesaram pescaram pescou pesou
  passado3: pesquisou picaram picou pifaram pifou pingou pintaram pintou pioraram piorou pirou pisou
  passado3: planejou plantaram plantou plastificou podou pos possuia postaram postou precisaram precisou
  passado3: preferiram preferiu prenderam prendeu prepararam preparou procuraram procurava procuravam
  passado3: procurou produziram produziu proibiram proibiu prometeram prometeu propos provaram provou
  passado3: publicou puderam pularam pulou puseram puxaram puxou quebraram quebrou queimaram queimou quicou
  passado3: quiseram quitou racharam rachou ralou rasgaram rasgou rastreou reabriu realizou recalculou
  passado3: recarregou receberam recebeu receitou recheou reclamaram reclamou recolheram recolheu
  passado3: recomendaram recomendou recuperaram recuperou recusaram recusou reduziram reduziu reembolsaram
  passado3: reembolsou refez refizeram refloriu reformaram reformou registraram registrou regou reiniciou
  passado3: remarcaram remarcou removeram removeu renderam rendeu renovaram renovou reparou repassaram
  passado3: repassou repetiram repetiu reservaram reservou resetou resgatou resistiu resolveram resolveu
  passado3: responderam respondeu respondia ressecou restaram restou retiraram retirou retornaram retornou
  passado3: revisou rezou riram riscaram riscou riu rodaram rodou rolaram rolou roubaram roubou sabia sairam
  passado3: saiu salvaram salvou sarou secaram secou seguiram seguiu selecionou sentaram sentia sentiram
  passado3: sentiu sentou separaram separou servia serviam serviram serviu sobraram sobrava sobravam sobrou
  passado3: sofreram sofreu solicitaram solicitou soltaram soltou somaram somou sonhou sortearam sorteou
  passado3: subiram subiu substituiram substituiu sugeriram sugeriu sumia sumiram sumiu suportou surgiram
  passado3: surgiu surpreenderam surpreendeu surtaram surtou suspenderam suspendeu tava tavam telefonou
  passado3: temperaram temperou tentaram tentou terminaram terminou testaram testou teve tinha tinham
  passado3: tiraram tirava tiravam tirou tiveram tocaram tocou tomaram tomava tomavam tomou torceu torraram
  passado3: torrava torravam torrou trabalharam trabalhava trabalhavam trabalhou trancou transferiram
  passado3: transferiu transformou trataram tratou travaram travou trazia traziam treinou trincaram trincou
  passado3: trocaram trocava trocavam trocou tropecou trouxeram usaram usava usavam usou utilizaram utilizou
  passado3: vacinaram vacinou valeram varreu vazaram vazou veio venceram venceu venderam vendeu vendia
  passado3: vendiam ventou verificaram verificou vestiu viajaram viajou viciou vieram vinha vinham viralizou
  passado3: viram viraram virou visitaram visitou viu viveram viveu vivia viviam voaram voltaram voltava
  passado3: voltou vomitaram vomitou voou xingaram xingou zerou
  gerundio: abrindo acabando acampando aceitando acertando achando acompanhando acontecendo acordando
  gerundio: acreditando acrescentando adicionando adorando agendando agradecendo aguardando aguentando
  gerundio: ajudando ajustando alimentando almocando alterando alugando amando amarrando analisando andando
  gerundio: anotando apagando aparecendo apertando apitando aplicando apodrecendo aprendendo apresentando
  gerundio: aprontando aproveitando aproximando ardendo arranhando arrumando assando atendendo atrasando
  gerundio: atualizando aturando aumentando avaliando avisando babando baixando batendo bebendo berrando
  gerundio: bombando botando brigando brincando buscando buzinando caindo calculando cancelando cantando
  gerundio: caprichando carregando casando chamando chegando cheirando chiando chorando chovendo chupando
  gerundio: ciscando cobrando cobrindo colaborando colando colhendo colocando combinando comecando
  gerundio: comemorando comendo comentando comparecendo compartilhando completando comprando concluindo
  gerundio: conferindo confirmando confundindo congelando conhecendo conseguindo consertando construindo
  gerundio: consultando consumindo contando contextualizando continuando contratando conversando convidando
  gerundio: copiando correndo corrigindo cortando costurando cozinhando crescendo criando cuidando curando
  gerundio: curtindo custando dancando dando decidindo decorando deitando deixando demorando dependendo
  gerundio: depositando derretendo derrubando descansando descarregando descendo descobrindo descongelando
  gerundio: descontando desejando desenhando desistindo desligando desmanchando despachando devendo
  gerundio: devolvendo digitando diminuindo dirigindo discutindo distribuindo ditando dividindo divulgando
  gerundio: dizendo doando dobrando doendo dormindo durando economizando elogiando emagrecendo embalando
  gerundio: embrulhando emprestando empurrando encaixando encaminhando encerrando enchendo encomendando
  gerundio: encontrando enferrujando enfrentando enganando engatinhando engordando enrolando ensinando
  gerundio: entendendo entrando entregando entupindo enviando envolvendo enxergando errando escolhendo
  gerundio: escondendo escrevendo escutando esfriando esgotando esperando espirrando esquecendo esquentando
  gerundio: estacionando estalando estando estragando estudando evitando excluindo existindo experimentando
  gerundio: explicando explodindo fabricando falando falhando faltando fatiando fazendo fechando fedendo
  gerundio: fervendo ficando finalizando formatando formigando fritando fugindo fumando funcionando furando
  gerundio: ganhando garantindo gastando gelando girando gostando gritando guardando havendo ignorando
  gerundio: imaginando impressionando imprimindo inchando incluindo incomodando indicando indo infernizando
  gerundio: informando instalando invertendo irritando jantando jogando judiando juntando lancando lanchando
  gerundio: largando latindo lavando lembrando lendo levando levantando liberando ligando limpando malhando
  gerundio: mancando manchando mandando marcando mastigando matando medindo melhorando mentindo merecendo
  gerundio: mexendo miando misturando moendo mofando molhando montando morando mordendo morrendo mostrando
  gerundio: mudando murchando namorando nascendo negando negociando odiando oferecendo olhando operando
  gerundio: orando organizando ouvindo pagando parando parecendo participando partindo passando pedindo
  gerundio: pegando pensando perdendo perguntando pesando pescando pesquisando picando pingando pintando
  gerundio: piorando planejando plantando podendo pondo possuindo postando precisando preferindo preparando
  gerundio: prestando pretendendo procurando produzindo prometendo provando pulando puxando quebrando
  gerundio: queimando querendo quicando rachando raspando rastreando recebendo recheando reclamando
  gerundio: recolhendo recomendando recorrendo recusando reduzindo refazendo reformando regando registrando
  gerundio: removendo rendendo renovando repassando repetindo reservando resistindo resolvendo respondendo
  gerundio: resumindo retirando retornando revisando rezando rindo rodando rolando roubando sabendo saindo
  gerundio: salvando secando seguindo sendo sentando sentindo separando servindo sobrando sobrevivendo
  gerundio: sofrendo solicitando soltando somando sonhando sorteando suando subindo substituindo sumindo
  gerundio: temperando tendo tentando terminando testando tirando tocando tomando torcendo torrando tossindo
  gerundio: trabalhando transferindo tratando travando trazendo treinando tremendo trincando trocando usando
  gerundio: utilizando valendo varrendo vazando vencendo vendendo vendo ventando verificando vestindo
  gerundio: viajando vindo virando visitando vivendo voando voltando vomitando zoando
  bebida: absinto achocolatado achocolatados agua aguardente aguardentes aguas aguinha aguinhas aperol arak
  bebida: batida batidas batidinha bebida bebidas bebidinha bebidinhas bohemian breja brejas brejinha
  bebida: cachaca cachacas cachacinha cafe cafes cafezao cafezinho cafezinhos caipifruta caipira caipiras
  bebida: caipirinha caipirinhas caipiroska caipivodka cajuina caninha cappuccino cappuccinos capuccino
  bebida: capuccinos capucino capucinos carioquinha cerva cervas cerveja cervejas cervejinha cervejinhas cha
  bebida: chafe champagne champanhe chas chazao chazinho chimarrao choconhaque chope chopeira chopes
  bebida: chopinho chopp chopps conhaque coqueteis coquetel destilado destilados detox drink drinks drinque
  bebida: drinques energetico energeticos espressinho espresso espressos espumante espumantes expresso
  bebida: expressos frappe frappes garapa gasosa gim gims gin gins growler guarana guaranas guaranazinho
  bebida: iogurte iogurtes iogurtinho ipa isotonico isotonicos kefir kisuco kombucha kombuchas lager
  bebida: laranjada latte lattes leite leites leitinho licor licores licorzinho limonada limonadas macchiato
  bebida: malte malzbier margarita mate mates milkshake milkshakes mocaccino mocha mochaccino mochas mojito
  bebida: mojitos nectar negroni pilsen pinga pingado pingados pingas pinguinha ponche prosecco puromalte
  bebida: quentao refresco refrescos refri refrigerante refrigerantes refris refrizinho rum sangria saque
  bebida: shake shakes sidra smoothie smoothies soda sodas sucao suco sucos suquinho suquinhos suquito
  bebida: tequila terere tonica tonicas tubaina tubainas uisque uisques vermute vinho vinhos vinhozinho
  bebida: vitamina vitaminada vitaminas vodca vodka vodkas weiss whisky whiskys
  comida: abacate abacates abacaxis abara abobora aboboras abobrinha abobrinhas acado acai acais acaizao
  comida: acaizinho acaraje acarajes acelga acem acompanhamento acompanhamentos acucar agriao aipim aipo
  comida: alcatra alfacezinha alfajor alfajores almeirao almocinho almoco almocos ambuger amburguer ameixa
  comida: ameixas amendoa amendoas amendoim amendoins amido anchova angu antepasto aperitivo aperitivos
  comida: apresuntado arepa arroz asai asinha asinhas aspargo assadao assai asucar asucares ataifs atum
  comida: aveia avocado azeite azeites babaganuche bacalhau bacalhoada badejo baguete baguetes baiao baklava
  comida: bala balas balinha balinhas banana bananas bananinha bananinhas banha banquete barca barcas
  comida: barquete barquetes barrinha barrinhas batata batatas batatinha batatinhas bauru baurus beijinho
  comida: beijinhos beiju beijus beirute beirutes bemcasado bergamota bergamotas berinjela berinjelas
  comida: besteiras beterraba beterrabas bifao bife bifes biju biscoitinho biscoito biscoitos bisnaga
  comida: bisnagas bisnaguinha bisnaguinhas bisteca bistecas boia bolacha bolachas bolachinha bolachinhas
  comida: bolao bolinha bolinhas bolinho bolinhos bolo bolos bombocado bombom bombons brasa brie brigadeirao
  comida: brigadeirinho brigadeiro brigadeiros brioche broa broas brocoli broinha brotinho brotinhos brownie
  comida: brownies bruschetinha bruschetta bruschettas buchada bufe buffet burger burgers burguer burguers
  comida: burrata burrito burritos cacao cacau caesar caipra cajus cajuzinho cajuzinhos caldinho caldinhos
  comida: caldo caldos calzone calzones camarao camaraozinho camaroes canape canapes canasta canastra
  comida: canelone canelones canja canjica cannoli caponata caqui caquis carambola caramelos caranguejo
  comida: caranguejos carne carneiro carnes carni carninha carolina carolinas carpaccio carreteiro caruru
  comida: casadinho casadinhos cascao cascoes casquinha casquinhas castanha castanhas ceia cereais cereal
  comida: cerejas ceviche chai charque charutinho charutinhos cheese cheesecake cheesecakes chester chia
  comida: chicken chiclete chicletes chicoria chimia chocolates chocolatinho chocotone chourico chuchu
  comida: chuchus chupchup churrasquinho churrasquinhos churro churros ciabatta coalhada coalhadas coalho
  comida: cocada cocadas cocadinha cocos codorna codornas coffee colageno combinho combo combos comes comida
  comida: comidas comidinha comidinhas comilanca completao confeito confeitos contrafile cookie cookies
  comida: coracao coracaozinho coracoes cordeiro cordon corvina corvinas costela costelas costelinha
  comida: costelinhas couve couves coxa coxao coxas coxinha coxinhas cracker crackers creatina crepe crepes
  comida: croassan croissant croissants croquete croquetes croquetinho cuca cucas cupcake cupcakes cupim
  comida: curau cuscuz cuxinha dadinho dadinhos damascos dindin dobradinha doce doces docinho docinhos dog
  comida: dogao dogoes dogs dourada dourado eclair embutidos empada empadao empadas empadinha empadinhas
  comida: empadoes empanada empanadas enlatado enlatados enroladinho enroladinhos ensopado escondidinho
  comida: escondidinhos esfiha esfihas esfihinha esfihinhas esfirra esfirras espaguete espetao espetim
  comida: espetinho espetinhos espeto espetos espinafre estrogonofe estrogonoff falafel farinha farinhas
  comida: farinhinha farofa farofas farofinha feijao feijaozinho feijoada feijoadas feijoadinha feijoes
  comida: feijuada fermento fermentos figado figo figos filadelfia file files filezinho flan focaccia
  comida: folhado folhados fondue fondues frago fraldinha framboesa frango frangos franguinho frescais
  comida: frescal frios fritas fritinhas fruta frutas frutinha frutinhas fruto frutos fuba galeto galetos
  comida: galinha galinhada galinhas gateau gelatina gelatinas gelato gelatos geleia geleias gelinho
  comida: gelinhos goiabada goiabadas goiabas goma gordao gordoes gorgonzola gororoba granola granolas grao
  comida: graos guacamole guarnicao guioza guiozas guloseima guloseimas gyoza gyozas hamburger hamburgers
  comida: hamburguer hamburgueres harumaki harumakis homus hortalica hortalicas hossomaki hossomakis hot
  comida: hotdog inhame isca iscas isfiha isfirra jabuticaba jabuticabas jaca jacas janta jantas jantinha
  comida: jantinhas jerked jilo jilos joe joelho joelhos joy jujuba jujubas kafta kaftas kani kebab kibe
  comida: kibes kibinho kiwi kiwis lagarto lagosta lamen lanchao lanche lanches lanchezinho lanchinho
  comida: lanchinhos laranjas laranjinha larica laricas lasanha lasanhas lasanhinha legume legumes leitao
  comida: lentilha limaozinho limguica limoes linguado linguica linguicas linguicinha linhaca lombinho lombo
  comida: lombos lula lulas maca macaron macarons macarrao macarroes macarronada macas macaxeira macazinha
  comida: maionesada maizena mamao mamaozinho maminha mamoes mandioca mandiocas mandioquinha mangas manjar
  comida: manteiga manteigas manteiguinha mantimento mantimentos margarina margarinas marisco mariscos
  comida: marmelada marmita marmitas marmitex marmitexs marmitinha marmitinhas marmitona marshmallow
  comida: marshmallows massa massas matula maxixe medalhao medalhoes mel melado melancia melancias
  comida: melancinha melao meloes melzinho merenda merendas merendinha merluza mexerica mexericas mexilhao
  comida: mexilhoes michui mignon minas mingau mio miojo miojos mirtilo misso missoshiro mistao misto mistos
  comida: mix mocoto moela moelas moqueca moquecas moquequinha morangos mortadela mortadelas mousse mousses
  comida: muffin muffins mungunza munguza musculo musse nabo nachos nata nectarina nhoque nhoques nhoquinho
  comida: nigiri niguiri niguiris noz nozes nugget nuggets nuts oleo oleos omelet omelete omeletes onion
  comida: ostra ostras ova ovinhos ovos pacoca pacocas pacoquinha pacoquinhas paella paes paezinhos paleta
  comida: paletas pamonha pamonhas panceta panetone panetones panqueca panquecas pao paozinho papinha
  comida: papinhas parmegiana parmegianas parmesao passas pasteis pasteizinhos pastel pastelao pastelzinho
  comida: pasteu pastia pate pates patezinho patinho pato pave paves pavezinho pedemoleque peito peixe
  comida: peixes peixinho peixinhos penne peras pernil pernis peru pescada pescadas pescadinha pessego
  comida: pessegos petisco petiscos petisquinho petit pf picadinho picanha picanhas picole picoles picolezao
  comida: picolezinho pikole pipoca pipocas pipoquinha pirao pirarucu pirulitao pirulito pirulitos pistaches
  comida: pitanga pitsa piza pizza pizzas pizzinha pizzinhas podrao poke pokes polenta polentas polvilho
  comida: polvo polvos ponkan porcaozinha porco pratao pratinho pratinhos prato pratos prensado prensados
  comida: pretzel proteina proteinas provolone psyllium pudim pudins pudinzinho purcao pure quafta
  comida: queijadinha queijadinhas queijinho quentinha quentinhas quesadilla quiabo quiabos quibe quibes
  comida: quiche quiches quindim quindins quinoa rabada rabanada rabanadas rabanete rabanetes rainequem
  comida: rango rangos rapadura rapaduras rapadurinha ravioli raviolis refeicoes repolho repolhos requeijao
  comida: requeijoes ricota rings risole risoles risolis risoto risotos robalo robalos rodizio rodizios
  comida: rolinho rolinhos roll rolls roma romas rondelli rosbife rosca roscas rosquinha rosquinhas sachimi
  comida: sacole sacoles sal salada saladas saladinha salame salames salaminho salgadao salgadinhada
  comida: salgadinho salgadinhos salgado salgados salmao salmaozinho salpicao salsicha salsichao salsichas
  comida: sanduba sandubas sanduiche sanduiches sarapatel sardinha sardinhas sashimi sashimis seriguela
  comida: sfiha sfihas shauarma shawarma shimeji siri siriguela siris skimo smash smashes smashs snack
  comida: snacks sobrecoxa sobrecoxas sobremesa sobremesas soja sonhinho sonho sonhos sopa sopao sopas
  comida: sopinha sopinhas sorvetao sorvete sorvetes sorvetinho strogonof strogonoff sub sucrilhos sundae
  comida: sundaes sunomono sushi sushis suspiro suspiros tabua tabuas tabule taca tacas taco tacos tainha
  comida: tainhas talharim tamara tamaras tambaqui tambaquis tangerina tangerinas tapioca tapiocas
  comida: tapioquinha tapioquinhas tartare temaki temakis tempura tender tilapia tilapias tiramisu toast
  comida: toasts toicinho torrada torradas torradinha torradinhas torresminho torresminhos torresmo
  comida: torresmos torta tortas tortinha tortinhas tostequis tostex toucinho trancas trigo tropeiro trufa
  comida: trufas trufinha truta tutu umbu uramaki uramakis uvas vagem vagens vatapa veggie verdura verduras
  comida: verdurinha vinagrete vinagretes virado wafer wafers whey wrap wraps xbacon xburger xburguer
  comida: xcalabresa xegg xfrango xis xsalada xtudo yakisoba yakisobas yakissoba
  ingrediente: acafrao adicionais adicional adocante adocantes alcachofra alcaparra alcaparras alecrim
  ingrediente: alface alfaces alfaci alfasse alhinho alho alhos aliche azeitona azeitonas bacom bacon bacons
  ingrediente: barbecue beicon bico biquinho borda bordas bordinha borra brocolis calda caldas caldinha
  ingrediente: canela caroco carocos casca cascas catchup catupiri catupiry cebola cebolas cebolinha
  ingrediente: cebolinhas cebolona cenoura cenouras cenourinha champignon champignons chantilly chedar
  ingrediente: cheddar chimichurri clara claras cobertura coberturas coentrinho coentro cogumelo cogumelos
  ingrediente: colorau cominho complemento complementos condensado condensados conservante conservantes
  ingrediente: corante corantes cream creme cremes creminho crispy crocancia curcuma damasco dende egg
  ingrediente: ervilha ervilhas espinha espinhas essencia essencias farelo farelos funghi gelo gelos gema
  ingrediente: gemas gengibre gergelim glucose gluten gordura gorduras gordurinha granulado granulados
  ingrediente: hortela ingrediente ingredientes jam keijo ketchup ketchups lactose louro maionese maioneses
  ingrediente: maionesinha manjericao mantega melt milhinho milho milhos molhinho molho molhos mostarda
  ingrediente: mostardas mozarela mucarela mussarela mustarda muzzarela ninho nutella oregano ovinho ovo
  ingrediente: ovomaltine palmito palmitos paprica pepino pepinos pesto pickles picles pimenta pimentao
  ingrediente: pimentas pimentinha pimentoes presunto presuntos prezunto queijin queijo queijos quejo ramas
  ingrediente: raspa raspas raspinha recheiada recheio recheios rucula salsa salsinha sebola shoyu tahine
  ingrediente: tare temperinho tempero temperos tiras tomate tomates tomatinho tomilho topping toppings
  ingrediente: tumate vinagre wasabi zaatar
  limpeza: absorvente absorventes acetona alcool alfazema algodao algodoes alvejante alvejantes amaciante
  limpeza: amaciantes amonia antisseptico antissinais antitranspirante aromatizante balde baldes barbeador
  limpeza: barbeadores batom baton batons blush borrifador borrifadores botox bronzeador bucha buchas buxa
  limpeza: buxas cachos candida cera ceras chapinha chapinhas cilio cilios cloro colonia colonias
  limpeza: condicionador condicionadores coque coques corretivo corretivos corte cortes cosmetico cosmeticos
  limpeza: cotonete cotonetes cuticula cuticulas delineador delineadores demaquilante dentais dental
  limpeza: depilacao descolorante desengordurante desengraxante desinfetante desinfetantes desodorante
  limpeza: desodorantes desodorizador detergente detergentes disifetanti enxaguante escova escovao escovas
  limpeza: escovinha escovinhas esfoliante esfregao esmalte esmaltes esmaltinho esponja esponjas esponjinha
  limpeza: faxina faxinao faxinas flanela flanelas fralda fraldao fraldas fraldinhas franja franjas geis gel
  limpeza: gilete giletes gloss grampo grampos guardanapo guardanapos hastes hidratacao hidratante
  limpeza: hidratantes hidrogel higiene higienico higienicos inseticida inseticidas lavagem lavagens
  limpeza: limpador limpadores limpeza limpezas lixeira lixeiras lustrador make makes manicure manicures
  limpeza: maquiage maquiagem maquiagens mascara mascaras mechas mop multiuso naftalina odorizador ox
  limpeza: oxigenada palha paninho paninhos pano panos pedicure pente penteado penteados pentes perfume
  limpeza: perfumes perfuminho pregador pregadores prendedor prendedores prestobarba progressiva
  limpeza: progressivas protetor protetores querosene removedor removedores repelente repelentes retinol
  limpeza: rimeis rimel rodo rodos sabao sabaozinho saboes sabonetao sabonete sabonetes sabonetinho
  limpeza: sanitaria sanitarias saponaceo secador secadores serum shampoo shampoos skin skincare sobrancelha
  limpeza: sobrancelhas talco talcos tintura tinturas tonico tonicos umedecido umedecidos unha unhas ureia
  limpeza: vassoura vassouras vassourinha xampu xampus
  remedio: aas aid allegra amoxicilina ampolinha anador analgesico ansiolitico antiacido antiacidos
  remedio: antialergico antialergicos antibiotico antibioticos anticoncepcional antidepressivo
  remedio: antidepressivos antidoto aspirina atenolol azitromicina band bandagem benegrip benzetacil
  remedio: bepantol biotina boldo bombinha bombinhas bula bulas buscopan calcio calmante calmantes camisinha
  remedio: camisinhas camomila capsula capsulas captopril cataflam cefalexina cetoprofeno cicatricure
  remedio: cimegripe clonazepam colirio colirios comprimido comprimidos curativo curativos decongex
  remedio: descongestionante desloratadina dexametasona diclofenaco dipirona dipironinha dorflex doril
  remedio: dosagem dosagens dramin dulcolax efervescente efervescentes enalapril engov eno enterogermina
  remedio: epocler esparadrapo estomazil fitoterapico fitoterapicos floratil fluoxetina gaze gazes gelol
  remedio: generica generico genericos gotas gotinhas hepatoclear hibisco hidroclorotiazida hipoglos
  remedio: histamin homeopatia homeopatico ibuprofeno inalador injecao injecoes injetaveis injetavel
  remedio: insulina ivermectina lactulona laxante legalon loratadina losartana luftal magnesia magnesio
  remedio: manipulado manipulados medicamento medicamentos melatonina merthiolate metformina miorrelaxante
  remedio: multigrip musculare naldecon nebacetin neosaldina nimesulida novalgina omega omeprazol
  remedio: paracetamol passiflora pastilha pastilhas pedialyte pilula pilulas plasil polaramine pomada
  remedio: pomadas pomadinha posologia potassio prednisona preservativo preservativos probiotico probioticos
  remedio: propolis receita receitas receitinha receituario remedinho remedinhos remedio remedios repositor
  remedio: resfedryl resfenol rinosoro rivotril salonpas seringa seringas sertralina simeticona similar
  remedio: sinvastatina sonrisal sorine soro soros strepsils sulfato suplemento suplementos tandrilax tarja
  remedio: termogenico termometrinho termometro termometros terramicina torsilax tylenol vacina vacinas
  remedio: valda vaporub vermicida vermifugo vermifugos vick xarope xaropes zinco
  animal: abeia abelha abelhas aftosa aga alpiste animais animal animalzinho antipulga antipulgas aquario
  animal: aquarios aranha aranhas arara arranhador arranhadores arreio baleia banho banhos banhozinho barata
  animal: baratas bebedouro bebedouros berne betta bettas bezerra bezerras bezerrinho bezerro bezerros
  animal: bicheira bicheiras bichinho bichinhos bicho bichos bifinho bifinhos bode boi bois bulldog burro
  animal: burros cabra cabras cabresto cabrito cachorra cachorrao cachorras cachorrinha cachorrinho
  animal: cachorrinhos cachorro cachorros caes calopsita calopsitas canario canarios canguru canil canis cao
  animal: caozinho capivara carrapaticida carrapaticidas carrapato carrapatos casinha castrada castrado
  animal: castrados cavalinho cavalo cavalos cobras codorninha coelhinho coelho coelhos coleira coleiras
  animal: comedouro comedouros coruja dalmata doguinho egua eguas elefante escorpiao faisao feno ferradura
  animal: ferraduras filhote filhotes filhotinho focinheira focinho formicida formicidas formiga formigas
  animal: gado gaiola gaiolas gaivota gaivotas galo galos gamba ganso gansos gata gatas gatinha gatinhas
  animal: gatinho gatinhos gato gatos gaviao girafa golfinho grilo guia guias hamster hamsters husky jabuti
  animal: jacare jegue jumento labrador lagarta lagartas leao leitoa lhasa lobo macaco macacos maltes
  animal: marreco marrecos minhoca minhocas mosca moscas mosquito mosquitos onca ossinho ossinhos osso ossos
  animal: ovelha ovelhas ovelhinha painco papagaio papagaios passarinho passarinhos passaro passaros pata
  animal: patas patinha patinhas pavao peitoral peixarada pelagem periquito pernilongo persa pet pets
  animal: petshop pinscher pintim pintinho pintinhos pitbull poleiro poleiros pombo pombos poodle porcos
  animal: porquinha porquinho potro pug pulga pulgas quati quirera rabinho rabo racao racaozinha racoes
  animal: raposa rasao raticida raticidas ratinho rato ratos rebanho rottweiler sapo sapos sarnicida sauva
  animal: sauvas sela selas serragem shih siames spitz suino tamandua tapetinho tartaruga tartarugas tatu
  animal: tigre tosa tosas touro tubarao tucano tzu urubu vaca vacas vacinacao verme vermes vet viralata
  animal: yorkshire
  papel: adesivinho adesivo adesivos adubo adubos agenda agendas album albuns alfinete alfinetes anturio
  papel: anturios apontador apontadores apostila apostilas apostilinha arranjinho arranjo arranjos arvore
  papel: arvores arvorezinha astromelia azaleia balao balaozinho baloes bambole banner banners baralho
  papel: baralhos barbante barbantes bastao bastoes begonia bexiga bexigas bilhete bilhetes bilhetinho
  papel: bloquinho boneca bonecas boneco bonecos bonequinha bonsai borracha borrachas borrachinha brinde
  papel: brindes brindezinho brinquedinho brinquedinhos brinquedo brinquedos brochura bromelia buque buques
  papel: cacto cactos cactozinho caderneta cadernetas caderninho caderno cadernos calculadora calculadoras
  papel: caligrafia caneta canetao canetas canetinha canetinhas carimbo carimbos carrinho carrinhos carta
  papel: cartaozinho cartas cartaz cartazes cartilha cartilhas cartinha cartinhas cartolina cartolinas
  papel: celofane cesta cestas cestinha chaveiro chaveiros clips colas colinha compasso convite convites
  papel: convitinho copia copias coroa coroas cravo cravos crepom dama desenhinho desenho desenhos
  papel: dicionario dicionarios dinossauro domino durex embrulho embrulhos encadernacao encadernacoes
  papel: enfeite enfeites enfeitinho envelope envelopes estojo estojos etiqueta etiquetas eva fantoche
  papel: fantoches fichario ficharios figurinha figurinhas fita fitas fitilho fitinha fitinhas flor floral
  papel: flores florzinha florzinhas folhagem folheto formato formatos gerbera gibi gibis girassois girassol
  papel: giz glitter glitters globo grampeador grampeadores grampinho guache guaches hortensia hortensias
  papel: impressao impressoes ioio jardinagem jasmim jiboia jiboias jornais jornal lacinho lacinhos laco
  papel: lacos laminas lantejoula lapis lapiseira lapiseiras lavanda lego lembranca lembrancas lembrancinha
  papel: lembrancinhas letra letras letrinha lirio lirios livrinho livro livros lousa lousas manto maquete
  papel: margarida margaridas massinha massinhas materiais material mimo mimos modelar mudinha mudinhas
  papel: orquidea orquideas panfleto panfletos papeis papel papelao papeloes papelzinho pasta pastas
  papel: pastinha patinete patinetes pauta pelucia pelucias pelucinha percevejo petala petalas peteca piao
  papel: pinceis pincel pincelzinho pininho pininhos pintura pinturas pipa pipas planner planners planta
  papel: plantas plantinha plantinhas plastificacao postit presente presentes presentinho presentinhos
  papel: ramalhete regua reguas resma resmas revista revistas rosa rosas rosinha sakura samambaia samambaias
  papel: selo selos semente sementes skate slime slimes substrato suculenta suculentas suculentinha
  papel: suculentinhas sulfite tabuada tachinha tesoura tesouras tesourinha unicornio unicornios ursao
  papel: ursinho ursinhos urso vasinho vasinhos vaso vasos velinha velinhas verso versos violeta violetas
  papel: xerocopia xerox zamioculca
  obra: abracadeira abracadeiras ac aci acii aciii acoplado adaptador adaptadores adaptadorzinho aditivo
  obra: aditivos alicate alicates alicerce alinhamento alternador amortecedor amortecedores ancinho andaime
  obra: andaimes ar arame arames areia areiao areias argamassa argamassas arla aro aros arruela arruelas
  obra: asfalto assentamento aterro autopeca autopecas azulejo azulejos balanceamento barro benjamim
  obra: betoneira betoneiras betume biela bieleta bobina bobinas bomba bombas brita britas broca brocas
  obra: bronzina buraco buracos buraquinho cabecote cacamba cacambas cadeado cadeados caibro cal calha
  obra: calhas calota calotas camara camaras cambio caninho cano canos capacete capacetes capo carburador
  obra: carretinha carriola cascalho cavadeira ceramica ceramicas cerca cercas chassi chuveiro chuveiros
  obra: cimento cimentos combustivel concreto conduite conexao conexoes corda cordas cordinha correia
  obra: correias corrente correntes cp cumeeira demao demaos descarga desempenadeira dianteira dianteiras
  obra: dianteiro dianteiros diesel disjuntor disjuntores dobradica dobradicas drywall ducha duchas eletrica
  obra: eletroduto embreagem engate engates engrenagem engrenagens entulho enxada enxadas escada escadas
  obra: escadinha escapamento escora esgoto esmerilhadeira espatula espelho espelhos estepe estilete
  obra: estiletes estopa estopas etanol eternit extensao extensoes facao facoes farois farol fechadura
  obra: fechaduras fenda ferramenta ferramentas ferro ferros fiacao filtrinho filtro filtros fio fios
  obra: fiozinho flange fluido fluidos foice foices forro forros freio freios fundacao funilaria furadeira
  obra: furadeiras furos fusiveis fusivel gasolina gesso goteira goteiras grade grades gradil granito graxa
  obra: graxas guidao guincho guinchos hidraulica homocinetica ignicao impermeabilizante interruptor
  obra: interruptores isolante isolantes lacre lacres laje lajes lampada lampadas lampadinha lanterna
  obra: lanternagem lanternas lavatorio lavatorios led leds lixa lixadeira lixas lona lonas lubrificante
  obra: luminaria luminarias macaneta macanetas macarico macaricos machado macico macicos madeira madeiras
  obra: madeirite mangueira mangueiras mangueirinha maquita marmore marreta martelinho martelo martelos mdf
  obra: mola molas motor motores motorzinho nivel pa paineis painel palheta palhetas parabrisa parachoque
  obra: parachoques parafusadeira parafusinho parafuso parafusos pas pecinha pecinhas pedais pedal pedra
  obra: pedras pedrinha pedrisco phillips pia pias picareta pingadeira pisca piscas piso pisos pistao pivo
  obra: placa placas pneu pneus pneuzinho porcelanato porcelanatos portoes prateleira prateleiras prego
  obra: pregos privada privadas prumo puxador puxadores pvc radiador radiadores ralo ralos rastelo reator
  obra: reboco reboque refletor refletores registro registros rejuntamento rejunte rejuntes resistencia
  obra: resistencias retrovisor retrovisores revisao revisoes ripa ripas roda rodape rodas rodizinho
  obra: rolamento rolamentos rufo rufos saibro selador sensor sensores serra serras serrote sifao sifoes
  obra: silicone silicones simento solda soldas solvente soquete soquetes tampa tampas tampinha tampinhas
  obra: tanque tanques telha telhadinho telhado telhados telhas thinner tijolo tijolos tinta tintas tintinha
  obra: tomada tomadas tomadinha torneira torneiras torneirinha traseira traseiras traseiro traseiros
  obra: trelica trelicas trena trenas trincha trinchas trinco trincos tubinho tubinhos tubo tubos vareta
  obra: varetas vedarosca vergalhao vergalhoes verniz vidrinho vidro vidros viga vigas vigota vigotas
  obra: volante volantes
  aparelho: abajur abajures abridor abridores acendedor agulha agulhas agulia air airfryer alambique
  aparelho: alambiques almofada almofadas almofadinha antena antenas aparelho aparelhos aquecedor
  aparelho: aquecedores armario armarios aspirador assadeira assadeiras bacia bacias backup balanca balancas
  aparelho: bank banks banqueta banquinho banquinhos barraca barracas batedeira batedeiras bateria baterias
  aparelho: berco bercos bicicleta bicicletas bicicletinha bike bikes bilhar binoculo bluetooth bocal box
  aparelho: butano cabide cabides cabinho cabo cabos cachimbo cachimbos cadeira cadeirao cadeiras cadeirinha
  aparelho: cafeteira cafeteiras cafeteirinha caldeirao caldeiroes cama camas camera cameras caminha
  aparelho: canivete canivetes canudinho canudinhos canudo canudos capa capacho capachos capas capinha
  aparelho: capinhas carregador carregadores carregadorzinho cartucho cartuchos carvao carvaozinho carvoes
  aparelho: celular celulares celularzinho cestinho cesto cestos chaleira charuto charutos chip chips
  aparelho: chipzinho churrasqueira churrasqueiras churrasqueirinha cigarrinho cigarro cigarros cigarru
  aparelho: cigaru cinzeiro cinzeiros climatizador coador coadores coberta cobertas cobertor cobertores
  aparelho: coifa colcha colchao colchaozinho colchas colchoes colchonete colchonetes colher colheres
  aparelho: colherinha colherzinha comoda comodas computador computadores concha conector conectores
  aparelho: congelador congeladores console controle controles cooktop cooler coolers cortina cortinado
  aparelho: cortinas cortininha cristaleira cuia cuias cuscuzeira depurador descartaveis descartavel
  aparelho: despertador dichavador disco discos display drive drone edredom edredons escorredor escorredores
  aparelho: escumadeira espremedor estante estantes estilingue exaustor exaustores faca facas faquinha
  aparelho: faquinhas flash fogao fogareiro fogareiros fogoes fone fones foni foninho fonte fontes formas
  aparelho: forminha forminhas forno fornos fosforo fosforos freezer freezers frigideira frigideiras fronha
  aparelho: fronhas fryer fumo fumos garfinho garfo garfos gas gaveta gavetas gavetinha gaz geladeira
  aparelho: geladeiras grelha grelhas guardachuva guitarra hashi hashis hd hdmi impressora impressoras
  aparelho: incenso incensos instrumento internet iogurteira isopor isopores isqeiro isqueiro isqueiros
  aparelho: isquero jarra jarras joystick joysticks lanterninha laptop lavadora lencois lencol lenha lenhas
  aparelho: liquidificador liquidificadores lupa lustre lustres maquina maquinas marmiteira memoria memorias
  aparelho: mesinha micro microfone microondas modem moedor monitor monitores mouse mouses moveis movel
  aparelho: narguile narguiles net notebook notebooks omeleteira ondas otg palheiro palheiros palitinho
  aparelho: palito palitos panela panelaco panelao panelas panelinha pc pcs pelicula peliculas pen pendrive
  aparelho: pendrives peneira peneiras peneirinha penteadeira persiana persianas pilha pilhas pilhinha
  aparelho: pipoqueira pires piteira piteiras plug pod pods poltrona poltronas popsocket power powerbank
  aparelho: prensa prensas programa programas puff puffs purificador purificadores quadrinho quadro quadros
  aparelho: rack racks radar radares radinho radio radios ralador raladores ram rede redes reloginho relogio
  aparelho: relogios ring rolha rolhas rosh roteador sanduicheira sapateira sapateiras secadora seda sedas
  aparelho: sinuca sistema sistemas smartphone smartphones smartwatch smartwatchs socket sofa sofas software
  aparelho: softwares som sombreiro sombrinha sorveteira split splits ssd suporte suportes suportezinho
  aparelho: tabaco tablet tablets tacho talher talheres tapetao tapete tapetes teclado teclados tela telas
  aparelho: telefone telefones televisao televisoes televisor telinha termica termicas tes tesourao tigela
  aparelho: tigelas toalha toalhas toalhinha toner torradeira travesseiro travesseiros tripe tripes
  aparelho: tupperware turbo tv tvs usb vape varais varal vela velas ventilador ventiladores ventiladorzinho
  aparelho: ventoinha videogame videogames violao violoes waffle webcam wifi wireless xicara xicaras
  roupa: ajustinho alfaiataria alianca aliancas aliancinha aneis anel aventais avental aviamento bainha
  roupa: bainhas bermuda bermudao bermudas bermudinha bijuteria bijuterias biquini biquinis blazer blazers
  roupa: blusa blusao blusas blusinha blusinhas blusoes bodies body bojo bolsa bolsas bolsinha bolsinho
  roupa: bolso bolsos bone bones botao botaozinho botina botinas botoes brincao brinco brincos brinquinho
  roupa: brusa brusas cachecois cachecol calca calcao calcas calcinha calcinhas calcoes camisa camisao
  roupa: camisas camiseta camisetao camisetas camisetinha camisola caneleira canga cangas capuz cardigan
  roupa: cardigans carteira carteiras casaco casacos casaquinho cetim chapeu chapeus chinelao chinelinho
  roupa: chinelo chinelos chuteira chuteiras cintinho cinto cintos colar colares colarzinho colete coletes
  roupa: conjuntao conjuntinho conjunto conjuntos correntinha costuras cotoveleira coturno coturnos couro
  roupa: couros cropped croppeds cueca cuecas cuequinha decote elastano elastico elasticos estampa estampada
  roupa: estampado estampas fantasia fantasias fardamento galocha gargantilha gola golas gorro gravata
  roupa: gravatas jaleco jalecos jaque jaqueta jaquetas jaquetinha jeans joelheira joia joias legging
  roupa: leggings lencinho lenco lencos lingerie lingeries linho listrada listrado luva luvas lycra macacao
  roupa: macacoes macaquinho maios mala malas maleta malha malhas manequim manequins manta mantas meiao
  roupa: meias meinha meinhas midi mochila mochilas mochilinha moletom moletons munhequeira oculos paleto
  roupa: pantalona pantufa pantufas pareo piercing pijama pijamas pijaminha pingente pingentes plissada
  roupa: plissado pochete poncho ponchos presilha provador provadores pulseira pulseiras rasteirinha
  roupa: rasteirinhas regata regatas remendo remendos renda rendas rendinha roupa roupao roupas roupinha
  roupa: roupinhas saia saias sainha salto saltos sandalia sandalias sandalinha sapatao sapatenis sapatilha
  roupa: sapatilhas sapatinho sapato sapatos semijoia semijoias short shorts skinny smoking sueter sunga
  roupa: sungas suspensorio sutia sutias tailleur tamanco tecido tecidos tenis terno ternos tiara top tops
  roupa: toquinha tornozeleira touca toucas trico uniforme uniformes velcro vestidao vestidinho vestido
  roupa: vestidos wide xadrez ziper ziperes zipper
  marca: absolut acer ades adidas adria aiqfome airpods alelo always amanco amazon ambev amex amistel amstel
  marca: antarctica apple arami ariel arno artois assolan asus aurora avon aymore ballantines baly barilla
  marca: bauducco bb becel becks bic bis biz bohemia bombril bonder bosch boticario bradesco brahma brahmas
  marca: brahminha brastemp bravecto brilhante britania bros bud budweiser bul bull caboclo camel camil
  marca: campari canex canin canon carlton castell catuaba caue celta cepacol cg cheetos chevrolet chicabon
  marca: chivas chow cimpor civic claybom cobreq coca cocacola cocas cola colgate comfort construcard
  marca: coquinha coquinhas cornetto cornettos corolla corona coronas corote correios corsa credmais crystal
  marca: daniels danone danoninho del dell dentalife dentastix derby devassa dewalt dolly doriana doritos
  marca: dove downy dreamies dreher drontal dularin dunhill durepoxi eight eisenbahn electrolux elege elma
  marca: elseve epson escol esmirnofe estrella eudora extrapower faber fabise facebook fan fandangos fanta
  marca: fantas ferrero fiat fiesta fini ford fox fraugo freegells frei friboi friskies frontline fusca
  marca: fusion galaxy garnier gatorade gillette gol golden goodyear google gordons halls harpic havaianas
  marca: havan hb heineken heinekens heinz heliar hellmanns hering hersheys hilux hipercard hollywood
  marca: huggies hyundai ifood iguacu insta instagram intelbras intimus ipanema iphone iphones ipiranga
  marca: itaipava italac itambe itau jack jbl jequiti johnnie johnson johnsons jundia ka kaiser kapo kiboa
  marca: kibon kisabor kitkat knorr koleston kuat label lacta lays lenovo lg lightning limpol listerine liza
  marca: lokal loreal lorenzetti lubrax lucky lux luxcolor lysoform mabel mac maggi magnum maguary makita
  marca: malboro malwee mamba marata marilan marlboro mastercard melitta mentos michelin minuano mizuno
  marca: mobil molico mondial monster motorola moura multilaser nassau natura nescafe nescau nesquik nestle
  marca: netflix neve nexgard ngk nike nintendo nissin nivea nubank nutripaws nuvrarazidi olympikus omo onix
  marca: oreo orloff pac palio palmolive pampers panco pantene parmalat passatempo passport patagonia
  marca: pedigree pepsi perdigao petra petrobras petronas phebo philco picpay pilao pilot pinho pipicat
  marca: piracanjuba piraque pirelli pitu playstation plusvita pluxee powerade premiatta premier primor
  marca: pringles pritt protex ps pullman puma purina qboa qualy quartzolit quilmes rappi raw red redbull
  marca: redmi renata renault renner rexona riachuelo richester rocher rothmans royal ruffles sadia salon
  marca: samsh samsung santander sapporo saveiro sazon schin schweppes scott seara sedex seleta sensodyne
  marca: serasa serramalte sevenboys shein shell shopee sicoob sicredi simparic skala skol skols smirnofe
  marca: smirnoff snickers sodexo sony soya spaten sprit sprite sprites stella strada strike sufresh sukita
  marca: surf suvinil swift talento talsson tang tanqueray teachers tekbond ticket tiktok tilibra tim titan
  marca: tixan tnt toddy toddynho toddynhos toyota trakinas tramontina traquinas tresemme tresplex trident
  marca: tridente tupi uber uniao unimed uno vanish vans vigor visa visconti vitarella volkswagen vonder
  marca: votoran votorantim walker wd wella whats whatsapp whiskas wickbold wpp xbox xiaomi yakult yamaha
  marca: yoki youtube ype ypioca zap zapzap zomo
  pacote: amarrado amarrados ampola avulsa avulsas avulso avulsos bag bags baguinho bandeja bandejas
  pacote: bandejinha bandejinhas barra barras barril barris blister bola bolas botijao botijaozinho botijoes
  pacote: buja bujao cacho caixa caixao caixas caixinha caixinhas caixote caixotes caneca canecas canequinha
  pacote: carga cargas cartela cartelas cartelinha casco cascos casulo caxa cestao cilindro cone cones
  pacote: container copada copao copinho copinhos copo copos cubinho cubinhos cubo cubos dose doses dosinha
  pacote: ecobag embalagem embalagens embrulhao engradado engradados estojao estojinho fardinho fardinhos
  pacote: fardo fardos fatia fatias fatiazinha feixe fieira fls folha folhas folhinha fornada fornadas
  pacote: frasco frascos galao galaozinho galoes garafa garrafa garrafada garrafao garrafas garrafinha
  pacote: garrafinhas garrafoes gole goles golinho golinhos granel involucro kit kits kitzinho lascas lata
  pacote: latao latas latinha latinhas latoes litrao litroes long longneck macinho maco macos masso naco
  pacote: neck pacotao pacote pacotes pacotinho pacotinhos palete paletes pallet panelada peca pecas pedacao
  pacote: pedacinho pedacinhos pedaco pedacos penca pencas porcao porcoes posta postas potao pote potes
  pacote: potinho potinhos pratada punhadinho refil refis rodada rodadas rodela rodelas rolo rolos saca
  pacote: sacao sacaria sacas sache saches sachezinho saco sacola sacolas sacolinha sacolinhas sacos
  pacote: saquinho saquinhos shot tablete tabletes tambor tigelada tirinha tirinhas tonel trouxa trouxinha
  pacote: tubete tulipa tulipas und unid unidade unidades vasilha vasilhame vasilhames vasilhas
  medida: alqueire altura amperagem ampere amperes arroba arrobas bivolt caloria calorias cc centimetro
  medida: centimetros cm cms comprimento cubico cubicos densidade diametro espessura gb giga gigas gr grama
  medida: gramas gramatura gramo grau graus hectare hectares hz kcal kg kgs kilo kilos km l largura litragem
  medida: litro litros lt lts megas metragem metrica metrinho metro metros mg miligrama miligramas mililitro
  medida: mililitros milimetro milimetros ml mls mm mt mts palmo palmos pol polegada polegadao polegadas
  medida: potencia ppm profundidade quadrado quadrados quilao quilinho quilo quilometro quilometros quilos
  medida: ton tonelada toneladas v velocidade volt voltagem volts w watt watts
  tamanho: aa aaa adulto adultos alongado alta altas alto altos baby baixas baixinho baixo baixos broto
  tamanho: casal comprida compridinha compridinho comprido curta curtas curtinho curto curtos dupla duplas
  tamanho: duplo duplos dupro enorme enormes estreita estreito exg familia fina finas fininha fininho fino
  tamanho: finos g geriatrica geriatrico gg gigante gigantes grandao grande grandes grandi grandinha
  tamanho: grandinho grandinhos grandona grossa grossas grossinho grosso grossos individuais individual
  tamanho: infantil infantis inteira inteiras inteiro inteiros jumbo juvenil kids king ks larga largo largos
  tamanho: longa longas longo longos m maior maiores maiorzinho maxi maximo media mediana mediano medias
  tamanho: medida medidas medio medios menor menores menorzinho mini minimo minis minizinho miuda miudinha
  tamanho: miudinho miudo p padrao pequena pequenas pequenininha pequenininho pequenino pequeno pequenos
  tamanho: piquena piqueno porte pp quadruplo simples simplesinho slim solteiro standard tamanhao tamanho
  tamanho: tamanhos tripla triplas triplo triplos xg xgg
  sabor: abacaxi acerola aco acrilico aerosol agulhinha alcoolica alcoolico alcoolicos alema alemao aluminio
  sabor: amarela amarelas amarelinho amarelo amarelos amarga amargo amargos americana americano amora anti
  sabor: antialergica antiderrapante aparente arabe arabes argentina artesanais artesanal australiana
  sabor: australiano automatica automatico avela azuis azul azulado azulzinha azulzinho bahiana baiana
  sabor: banoffe basica basicas basico basicos baunilha bege beges belga black blue bolonhesa bovina bovino
  sabor: bovinos branca brancas branco brancos branquinha branquinho branquinhos brilhoso brut bulgaro
  sabor: cacheada cacheadinha cacheado cacheados caja caju calabresa calabresinha calabreza cana caprino
  sabor: caramelo carbonara carijo carioca carnivoro caseira caseiras caseiro caseiros castanho catado
  sabor: cereja chines chinesa chocolate chocolatudo chumbo ciganinha cinza cinzas citrico citricos clarinha
  sabor: clarinho classica classicas classico classicos coco coloniais colonial colorida coloridas colorido
  sabor: coloridos completa completas completo completos comum comuns conservado cor cores corporal crespa
  sabor: cristal cupuacu defumada defumadas defumado defumados demerara descafeinada descafeinado desnatada
  sabor: desnatado diet digitais digital dobrada dobravel dot double eletrico eletricos eletronico equino
  sabor: escura escuras escuro escuros especiais especial esverdeado faciais facial farinhenta farpado
  sabor: feminina feminino femininos fit fitness flocos forma fosca fosco fradinho frances francesa
  sabor: franceses fuji gala galego goiaba gold gourmet grafite granizo graula graviola green grega grego
  sabor: higienica higienicas hipoalergenico holandes holandesa impermeaveis impermeavel inox integrais
  sabor: integral italiana italianas italiano italianos jambu japones japonesa japonesas julieta labial
  sabor: laranja laranjado leg libanes libanesa light lilas limao liquida liquido liquidos lisa lisas
  sabor: lisinha lisinho liso lisos loira loiro loiros magica magico malzb manga manuais manual maracuja
  sabor: marcas margherita marguerita marguerite marrom marrons mascavo masculina masculino masculinos matte
  sabor: meioamargo menta metalico mexicana mexicano mexicanos milk minerais mineral moda modelo modelos
  sabor: morango morangu moranguinho morena moreninho moreno nanica nanicas napolitana napolitanas
  sabor: napolitano napolitanos nasal naturais natural neutra neutras neutro neutros normais normal nude
  sabor: nudes organica organico organicos originais original ovino oxidado parboilizado pardo parrillera
  sabor: paulista pepperoni perfumada perfumado perfumados pink pistache plan plastica plasticas plastico
  sabor: plasticos po polpa polpas portuguesa portuguesas postura prata prateada prateado prensada prestigio
  sabor: preta pretas pretinha pretinho preto pretos proteinada proteinado prto qualidade recarregavel
  sabor: refinado retratil romeu rosea roxa roxim roxinho roxo roxos rustica rustico sabor sabores
  sabor: saborzinho sanitario seca secas seco secos semidesnatado siciliano silica silver silvestre
  sabor: sintetica sintetico sirio sirios solar solares spray suave suaves suica suico suina tailandes taiti
  sabor: tamarindo termico termicos terracota tinto tipo tipos toscana tradicionais tradicional transparente
  sabor: transparentes tropicais tropical turquesa tuttifrutti unissex universais universal uva vegan vegana
  sabor: vegano veganos vegetais vegetal vegetariana vegetariano vegetarianos velvet verde verdes verdinha
  sabor: verdinhas verdinho vermelha vermelhao vermelhas vermelhinho vermelho vermelhos vermelo versao
  sabor: versoes vinil vulcao white zero
  preparo: acebolada acebolado acebolados adocada adocado adocados amanteigado apimentada apimentadas
  preparo: apimentado apimentados assada assadas assadinho assado assados azedinha azedinho batidinho batido
  preparo: bempassado caprichada caprichadas caprichadinha caprichadinho caprichado caprichados caramelizado
  preparo: cheia cheias cheinha cheinho cheio cheios coada coado concentrado congelada congeladas congelado
  preparo: congelados cortada cortadas cortadinha cortadinho cortado cortados cortezinho cozida cozidas
  preparo: cozidinho cozido cozidos cremosa cremosas cremoso cremosos cristalizado crocante crocantes
  preparo: crocantinho cru crua cruas crus curada curado decorada decorado decorados derretidinho descascada
  preparo: descascadas descascadinho descascado descascados descongelado desfiada desfiado desfiados
  preparo: desidratado desossada desossadas desossadinho desossado desossados dessalgada dessalgado docinha
  preparo: docinhas douradinha douradinho durinha durinho embalada embaladas embaladinho embalado embalados
  preparo: embrulhada embrulhadinho embrulhado embutido empanado empanados encorpado escamada escamado
  preparo: esfriado espalmado espremida espremido eviscerado fatiada fatiadas fatiadinha fatiadinho fatiado
  preparo: fatiados fechadinho flambado forte fortes fortinho fraquinha fraquinho fresca frescas fresco
  preparo: frescos fresquinha fresquinhas fresquinho fresquinhos fria frio frita fritinha fritinho fritinhos
  preparo: frito fritos gelada geladas geladinha geladinhas geladinho geladinhos geladissima geladissimo
  preparo: gelado gelados gorduroso gratinada gratinado grelhada grelhadas grelhado grelhados grossinha
  preparo: inteirinho limpa limpadinho limpado limpas limpinha limpinho limpo limpos macia macias macinha
  preparo: macio macios madura maduras madurinha madurinho maduro maduros magra magras magrinha magrinho
  preparo: magro magros mal malpassado marinado maturada maturado misturada misturado misturados moida
  preparo: moidas moidinha moido moidos mole moles molhada molhadinha molhadinho molhado molhados molinha
  preparo: molinho montadinho morna mornas morninho morno mornos parte passadinha passadinho passado pelando
  preparo: personalizada personalizadas personalizado personalizados picada picadas picadinha picado picados
  preparo: picante picantes ponto prensadinho puxado quente quentes quentinho quentinhos ralada raladas
  preparo: raladinho ralado ralados ralinho recheada recheadas recheadinho recheado recheados refogada
  preparo: refogado reforcada reforcado refrigerado resfriada resfriado rolado salgada salgadas separada
  preparo: separadas separadinha separadinho separadinhos separado separados sequinha sequinho sequinhos
  preparo: sortida sortidas sortido sortidos sovado suculento temperada temperadas temperado temperados
  preparo: tinindo torradinho torradinhos torrado torrados tostada tostadinho tostado trincada triturado
  preparo: variada variadas variado variados verdolengo
  bom: abencoada abencoado abencoados aconchegante alegre alegria alegrias amor amore amorosa amoroso
  bom: amorzao amorzinho animada animadinha animado animados anjinho anjo apaixonada apaixonado atenciosa
  bom: atencioso atenciosos bacana bacanas bao baum bela belas belo belos bencao bencaos boa boas boazinha
  bom: bom bonita bonitao bonitas bonitinha bonitinho bonito bonitos bons bonzinho campea campeao capricho
  bom: caprichos caprichoso carinho carinhosa carinhoso certinha certinhas certinho certinhos cheirinho
  bom: cheirosa cheirosinha cheirosinho cheiroso cheirosos chique chiques confianca confiavel confortaveis
  bom: confortavel contente contentes daora delicia delicias deliciosa deliciosas delicioso deliciosos
  bom: delirio digno direitinha direitinho divina divino divinos educada educado educados eficiente elegante
  bom: elogiada elogiado elogiados emocionada emocionado encantada encantado encantador esperanca esperta
  bom: esperto espetacular espetaculares excelencia excelente excelentes famosa famoso famosos fantastica
  bom: fantastico felicidade felicidades feliz felizes fidelidade fieis fiel fofa fofinha fofinho fofo forca
  bom: genia genial genio gentil gentis gostosa gostosas gostosinha gostosinho gostoso gostosos gracinha
  bom: guerreira guerreiro guerreiros heroi heroina honesta honestidade honesto honestos impecavel
  bom: imperdivel incriveis incrivel inteligente irada irado irresistivel joinha justa justo legais legal
  bom: levinha levinho linda lindao lindas lindinha lindinho lindissimo lindo lindos luxo luxuoso maravilha
  bom: maravilhas maravilhosa maravilhosas maravilhoso maravilhosos melhor melhores merecido milagre
  bom: milagrosa milagroso orgulho orgulhosa orgulhoso otima otimamente otimas otimo otimos paciente paz
  bom: perfeicao perfeita perfeitas perfeitinho perfeito perfeitos prazer prazeres premiada premiado
  bom: prestativa prestativo querida queridas querido queridos saborosa saboroso saborosos salvacao
  bom: satisfacao satisfatorio satisfeita satisfeito satisfeitos saudaveis saudavel sensacionais sensacional
  bom: show showzinho simpatica simpatico simpaticos sorridente sorriso sorrisos sorte sortudo sossego
  bom: sucesso suculentos supimpa surpresa surpresinha tranquila tranquilo tranquilos viciada viciado
  bom: viciados viciante vitorioso
  ruim: abandonada abandonado absurda absurdo absurdos aflita aflito agonia agoniada agoniado aguada aguado
  ruim: amarrotado amassada amassadas amassado amassados angustia ansiedade ansiosa ansioso apodrecido
  ruim: arranhada arranhado arrasada arrasado arrependida arrependido arrependimento arrependimentos
  ruim: atrasada atrasadas atrasado atrasados azar azarado azeda azedo azedos bagunca baguncado besta bestas
  ruim: besteira bolor borrachudo bosta brava bravo bravos burra burrice caos capeta chata chateacao
  ruim: chateada chateado chateados chato chatos choca choco ciume ciumes coitada coitadinho coitado
  ruim: coitados confusao confusoes culpa culpada culpado decepcao decepcionada decepcionado decepcionante
  ruim: decepcoes defeitinho defeito defeitos defeituoso demonio desaforo desaprovado desastre desbotada
  ruim: desbotado descaso desesperada desesperado desespero desfeita desgraca desolado desrespeito diabo
  ruim: drogas duras duro duros encharcada encharcado enganacao enrolacao errada erradas erradinho errado
  ruim: errados estragada estragadas estragado estragados estressada estressado estresse estupida estupidez
  ruim: estupido esturricada esturricado falhas falsa falsificado falso falsos fedida fedido fedor fedorento
  ruim: feia feias feinho feio feios fraca fracasso fraco fracos fraude frustrada frustrado furada furadas
  ruim: furadinho furado furados furiosa furioso golpe golpes golpista golpistas graves gravissimo grosseira
  ruim: grosseiro grosseria horriveis horrivel horrorosa horroroso humilhacao idiota idiotas ignorancia
  ruim: ignorante ignorantes imbecil imprestavel imprevisto imprevistos imunda imundo incompetencia
  ruim: incompetente incompetentes incompleta incompleto incompletos inconsolavel indignacao indignada
  ruim: indignado inferno insatisfeita insatisfeito insossa insosso insulto insultos inuteis inutil inveja
  ruim: irresponsaveis irresponsavel irritada irritado irritante ladrao ladroes lamentavel lastima magoa
  ruim: magoada magoado maldita maldito manchada manchado medo medonha medonho medos medrosa medroso mentira
  ruim: mentiras mentirosa mentiroso merda merdas mofada mofado mofados mofo murcha murchas murchinha murcho
  ruim: murchos nefasto nervosa nervosinho nervoso nervosos nojeira nojenta nojento nojo odio ofensa
  ruim: palhacada palhaco palhacos panico passadao pavor pena peninha perdicao perigo perigosa perigoso
  ruim: perigosos pessima pessimo pessimos pior piores podre podres porcaria porcarias pranto prantos
  ruim: preguica preguicosa preguicoso prejuizo prejuizos preocupacao preocupada preocupado preocupados
  ruim: problema problemao problemas probleminha procon puta puto putos quebrada quebradas quebradinho
  ruim: quebrado quebrados quebradu queimada queimadas queimado queimados queixa queixas rachada rachado
  ruim: raiva raivas ranco rancoso rasgada rasgadas rasgado rasgados reclamacao reclamacoes ressecada
  ruim: ressecado revirada revirado revirados revoltada revoltado revoltante ridicula ridiculo riscada
  ruim: riscado roubalheira ruim ruindade ruins sacana sacanagem safada safado safados sofrimento solidao
  ruim: suja sujas sujeira sujo sujos susto sustos tedio terriveis terrivel toxica toxico tragedia
  ruim: transtorno transtornos trincado trincados triste tristes tristeza tristinho vacilao vacilo vazado
  ruim: vencida vencidas vencido vencidos vergonha vergonhoso
  adjetivo: abracada abracado acustica acustico amanhecida amanhecido anonima anonimo antecipada antecipado
  adjetivo: antecipados antiga antigas antigo antigos antissocial anuais anual anunciada anunciado
  adjetivo: anunciados apertada apertado apertados aplicada aplicado apressada apressado apressados
  adjetivo: aquariana ardida ardido ardidos ariana artificiais artificial atenta atento atentos atolada
  adjetivo: atolado atuais atual avesso baiano baianos banguela baratinha baratinho baratinhos baratissimo
  adjetivo: barato baratos barbudo biodegradavel bipolar bipolares bloqueada bloqueado bloqueados boba
  adjetivo: bobinha bobinho bobo bobos brasileira brasileiras brasileiro brasileiros cabeludo calma calminho
  adjetivo: calminhos calmo calmos canceriana canhota canhoto capixaba capricorniana cara caras careca
  adjetivo: carecas cariocas carissima carissimo caro caros carregada carregado carregados casada casadas
  adjetivo: casado casados casual catarinense centrais central certa certas certos coletiva coletivo
  adjetivo: comerciais comercial compativeis compativel competente condicional conformes confusa confuso
  adjetivo: contabil contada contado contados contraria contrario conveniada conveniados corporativa
  adjetivo: corporativo correta corretas correto corretos criativa criativo curiosa curioso curiosos danada
  adjetivo: danadinha danadinho danado delicada delicado demitida demitido descarregada descarregado destro
  adjetivo: diagonal diaria diarias diario diarios diferenciado diferente diferentes dificeis dificil
  adjetivo: discreta discreto discretos disfarcada disfarcado disponiveis disponivel distraida distraido
  adjetivo: divorciado doida doido doidos duraveis duravel economica economico economicos engracada
  adjetivo: engracado enjoada enjoadinho enjoado enjoativa enjoativo envelhecida envelhecido escolar
  adjetivo: escolares escondida escondido escondidos escorpiana esquisita esquisito estaduais estadual
  adjetivo: estimado estrangeira estrangeiro estranha estranho estranhos eterna eterno exata exatas exigente
  adjetivo: exigentes externa externas externo externos extra extras faceis facil facinho federais federal
  adjetivo: felpuda felpudo felpudos ficado finais final firme firmes fisica fisico fisicos fixa fixas fixo
  adjetivo: fixos folgada folgado formal fotografico frontal frouxa frouxo funda garantida garantidas
  adjetivo: garantido garantidos gastronomico gaucha gaucho gauchos geminiana generosa generoso gerais geral
  adjetivo: goiana goiano gorda gordo gordos grampeada grampeadas grampeado gratis gratuita gratuito
  adjetivo: gratuitos gringa gringo gringos gulosa guloso gulosos horizontal humana humano humanos humilde
  adjetivo: humildes ideais ideal iguais igual igualzinha igualzinho igualzinhos ilustre imortais imortal
  adjetivo: imperial importada importado importados importante importantes indecisa indeciso indecisos
  adjetivo: indisponiveis indisponivel industriais industrial inferior inferiores inflaveis inflavel
  adjetivo: informativa informativo iniciais inicial instantanea instantaneo instantaneos interna internas
  adjetivo: interno internos intima intimo intimos isolada isolado isolados jovem jovens juntas juntinho
  adjetivo: juntinhos junto juntos juridica laterais lateral legitima legitimo leiteira leiteiro lenta lento
  adjetivo: lentos leonino lesada lesado levantada levantadas levantado levezinho libriana libriano ligeira
  adjetivo: ligeiro livre livres locais local logica logico lotada lotado lotados louca loucas louco loucos
  adjetivo: luxuosa maluca maluco malucos mansa mansinho manso mansos mensais mensal mesma mesmas mesminho
  adjetivo: mesmo mesmos mimada mimado mineira mineirinho mineiro mineiros misterioso moderna moderno
  adjetivo: modernos morais moral morta mortas morto mortos municipais municipal nacionais nacional nautica
  adjetivo: nautico necessaria necessario necessarios negativa negativo nordestina nordestino nordestinos
  adjetivo: nova novas novata novato novatos novinha novinhas novinho novinhos novo novos obrigatoria
  adjetivo: obrigatorio obvia obvio oco oculta oculto ocupada ocupado ocupados oficiais oficial online outra
  adjetivo: outras outrinho outro outros paraense paralela paralelo paranaense parcial parecida parecidas
  adjetivo: parecido parecidos paroquial particular particulares paulistana paulistano paulistas permanente
  adjetivo: permitida permitido permitidos pernambucana pernambucano personalizavel pesada pesadas pesadinho
  adjetivo: pesado pesados pintada pintadas pisciana pobre pobres popular populares premium presa presas
  adjetivo: preso presos prezada prezadas prezado prezados principais principal privado procurada procurado
  adjetivo: procurados profissionais profissional profundo proibida proibido proibidos projetada projetado
  adjetivo: pronta prontas prontinha prontinho prontinhos pronto prontos propria proprias proprio proprios
  adjetivo: protegida protegido proxima proximas proximo proximos publica publico publicos pura puras
  adjetivo: purinho puro puros quadradinho quaisquer qualquer quieta quietinho quieto quietos quinzenais
  adjetivo: quinzenal radical rapida rapidas rapido rapidos rasa raso rasos reciclaveis reciclavel redonda
  adjetivo: redondas redondinho redondo redondos religiosa religioso religiosos residencial resistente
  adjetivo: resistentes responsaveis responsavel reta retida retido retidos reto retos rica rico ricos
  adjetivo: rompida rompido rurais rural sagitariana sagrada sagrado secreta secreto seguinte seguintes
  adjetivo: semanais semanal semelhante semelhantes seminova seminovo serio serios seriozinho sexy simplorio
  adjetivo: sociais social soltas solteira solteiros soltinho solto soltos sovina sozinha sozinhas sozinho
  adjetivo: sozinhos suficiente suficientes superior superiores sustentavel tais tal taurino tecnica teimosa
  adjetivo: teimoso temporario timida timido torto tortos transversal unica unicas unico unicos urbana
  adjetivo: urbano urgente urgentes usadinho vago varada varado vazia vazias vazio vazios veicular
  adjetivo: veiculares velha velhas velho velhos verdadeira verdadeiro vertical virginiana virtuais virtual
  adjetivo: viuva viuvo vivas vivos
  numero: ambas ambos bilhao cada catorze cem centena centenas cento centos centu cinco cincoenta cinquenta
  numero: cinquentinha decima decimo dez dezasseis dezena dezenas dezenove dezesseis dezessete dezoito dobro
  numero: dois doiz doze duas duza duzentas duzentos duzia duzias dz hum ii iii iv meia meio meios meis
  numero: metade metades mil milhao milhar milhares milheiro milheiros milhoes nona nono nove novecentas
  numero: novecentos noventa oitava oitavo oitenta oito oitocentas oitocentos onze par pares parzinho
  numero: penultima penultimo primeira primeiras primeiro primeiros quarenta quarteto quarto quartos
  numero: quatorze quatro quatrocentas quatrocentos quinhentas quinhentos quinteto quinto quinze segundo
  numero: seis seiscentas seiscentos sessenta sete setecentas setecentos setenta setima setimo sexto
  numero: terceira terceiro terceiros terco tercos treis tres treze trezentas trezentos trinta trio ultima
  numero: ultimas ultimo ultimos um uma umas umazinha uns unzim unzinho vinte xv xx xxi zerinho
  pouco: algum alguma algumas alguns apenas aproximadamente baita bastante bastantes bem bocadinho bocado
  pouco: completamente demais dimais diversas diversos exagerado exagero excesso exclusivamente extremamente
  pouco: inteiramente maioria mais maiz mega menos minoria mo montao monte montes muinto muintu muita muitas
  pouco: muitissimo muito muitos pitada pitadinha pouca poucas pouco poucos poukinho pouquim pouquinha
  pouco: pouquinho praticamente punhado quantidade quantidades quase restante restantes restinho resto so
  pouco: soh somente super tanta tantao tantas tantinho tanto tantos tico tikinho tiquim tiquinho toda todas
  pouco: todinha todinho todo todos totalmente tudinho tudo tudu ultra unicamente varias varios
  gente: lindona miga migas mozi mozao xuxu adolescente adolescentes advogada advogado afilhada afilhado agricultor agronomo alguem aluna
  gente: alunas aluno alunos amiga amigao amigas amigo amigos amiguinha amiguinho amiguinhos apicultor
  gente: aposentada aposentado aposentados aprendiz arquiteta arquiteto artista artistas ator atriz autor
  gente: avo avos bailarina barbeiro bebada bebado bebados bebe bebes bebezinho bebum bisavo bisneto bispo
  gente: blogueira bombeiro bombeiros bro brother brothers bruxa cabeleireira cabeleireiro cacula camarada
  gente: camaradas caminhoneiro caminhoneiros cantor cantora carpinteiro carpinteiros carteiro carteiros
  gente: casais chegado cliente clientela clientes colega colegas coleguinha colorado comadre comadres
  gente: compadre compadres companheira companheiro comprador compradores conhecidos consultor consultora
  gente: contador contadora convidada convidado convidados coordenador coordenadora corintiano corretor
  gente: corretora costureira crianca criancada criancas criancinha criancinhas cuidador cuidadora cunhada
  gente: cunhadas cunhado cunhados defunto delegado dentista dentistas deputado diarista diretor diretora
  gente: domestica dona donas dotor doutor doutora doutores dr dra eletricista eletricistas empreendedor
  gente: empreendedora empreendedores empregada empregadas empregado empregados encanador encanadores
  gente: enfermeira enfermeiras enfermeiro engenheira engenheiro enteada enteado escritor escrivao esposa
  gente: esposas esposo estagiaria estagiario estagiarios estudante estudantes ex familiar familiares
  gente: faxineira fazendeiro fi fia figura filha filhao filhas filhinha filhinho filho filhos finada finado
  gente: fisio fisioterapeuta flamenguista fotografa fotografo fregues freguesa fregueses freguesia freira
  gente: frentista fulana fulano galera galerinha garota garotada garoto garotos gemea gemeas gemeo gemeos
  gente: genro gente goleira goleiro goleiros governador gremista grupinho grupo guri guria guris gurizada
  gente: homem homens homi hospede hospedes idosa idoso idosos individuo influencer inquilina inquilino irma
  gente: irmao irmaos irmaozinho irmas irmazinha jardineiro jogador jogadores juiz jurado madrasta madrinha
  gente: madrinhas mae maes maezinha mainha mamae mamaes mami mana manas maninho mano manos maquiadora
  gente: marceneiro maridao marido maridos mecanico mecanicos medica medico medicos medium menina meninada
  gente: meninas menininha menininho menino meninos mestre mestres moca mocas mocinha mocinho moco mocos
  gente: molecada moleque moleques motorista motoristas muie mulher mulherada mulheres mulherzinha musico
  gente: musicos namorada namoradinho namorado namorados nega nego neguinha neguinho nene nenem nenens
  gente: nenezinho neta netas netinha netinho netinhos neto netos ninguem ninguens noiva noivas noivo noivos
  gente: nora noras nutri nutricionista operaria operario operarios padrasto padre padres padrinho padrinhos
  gente: pai painho pais paizao paizinho palestrante palmeirense papa papai papais parca parcas parceira
  gente: parceirao parceiras parceiro parceiros parente parentes pastor pastora pastores patota peao
  gente: pedreiro pedreiros peoes personal pescador pescadores pessoa pessoal pessoas pessoinha piloto
  gente: pintor pintores policia policiais policial politico politicos porteiro porteiros povao povo
  gente: prefeito presidente prima primas priminha priminho primo primos princesa princesinha principe
  gente: produtor produtora produtores prof profe professor professora professoras professores profs
  gente: proprietaria psicologa psicologo rainha rapaz rapazes rapaziada rapazinho regente regentes rei
  gente: santo seguranca segurancas senhorinha seo serralheiro servente serventes sindica sindico sobrinha
  gente: sobrinhas sobrinho sobrinhos socio socios sogra sogras sogrinha sogro sogros sr sra srs srta
  gente: sujeito taxista tecladista tecnico tecnicos tia tias tiazinha tio tios tiozinho titia titio
  gente: trabalhador trabalhadores tratador tratorista trigemeos turista turistas turma turminha tutor
  gente: tutora tutores vascaino velhinha velhinhas velhinho velhinhos velhote vereador veterinaria
  gente: veterinario veterinarios vigia vigilante visitante visitas vizinha vizinhanca vizinhas vizinho
  gente: vizinhos vo vovo vovos vovozinha vozinha vozinho youtuber zelador zeladora
  nome: abdala abel abelardo ademar ademir adilson admilson adriana adriano ageu agnaldo aguiar ailton
  nome: airton alana alba alberto alceu alcides alda aldo alessandra alex alexandre alfredo alice aline
  nome: almeida almir aloisio altair alvaro alves alzira amanda amara amarildo amauri amelia americo ana
  nome: anabela anchieta anderson andrade andre andrea andreia andressa angela angelica anisio anita antero
  nome: antonio aparecida aparecido apolo aragao araujo ari ariovaldo aristides arlindo armandinho armando
  nome: arnaldo aroldo arthur artur assis athena augusto aurea aurelio ayla azevedo barbara barbosa bastiao
  nome: bastos batista beatriz bebel bebeto becker bel belinha benedita benedito benicio benjamin benta
  nome: bento bernadete bernardo betania betao bete betinho beto bia bianca bianchi biazinha bidu bilac
  nome: billy binho bittencourt bob bolt borges braga brandao breno bruna bruno bueno cabral caetana caetano
  nome: caio camargo camila cardo cardoso carina carla carlao carlinhos carlos carmem carmen carol caroline
  nome: carvalho cassia castro catarina caua cavalcante cavalcanti cecilia celeste celia celina celio celma
  nome: celso cesar chico chiquinha chiquinho cicero cida cidao cidinha cido cintia clarice claudemir
  nome: claudia claudio cleber cleide cleitin cleiton cleonice cleusa clodoaldo clovis correa cosme coutinho
  nome: couto creusa creuza cris cristiane cristiano cristina cunha daiane dalva damiao daniel daniela
  nome: daniele danielle dantas dario davi debora decio deco dede denilson denis denise deodoro dete diana
  nome: didi diego digao dimas dinah dinalva dinho dirceu djanira dodo donizete dorival doroteia douglas
  nome: drummond duarte duda dudu dumont eder ederson edgar edilene edileuza edilson edith edivaldo edmar
  nome: edmilson edna ednaldo edson edu eduardo edvaldo elaine elcio elen eleonora eliana eliane elias elisa
  nome: elisabete elisangela eliza elizabeth eloa elton elza emanuelle emerson emilio emilly enzo erica
  nome: erico ermelinda ernesto esmeralda estela ester estevao esteves euclides eudes eulalia eunice euza
  nome: evandro everton ezequiel fabiana fabiano fabinho fabio fabricio farroupilha fatima feliciano felipe
  nome: felix fernanda fernandes fernandinho fernando ferrari ferreira figueiredo filomena fiota firmino
  nome: fischer flavia flavio floquinho floriano florisvaldo fonseca francisca francisco franco fred
  nome: frederica frederico freitas furtado gabi gabizinha gabriel gabriela galvao garcia geni genival
  nome: genivaldo genoveva geovane geraldo gerson gertrudes getulio gilberto gilda gildo gilmar gilson
  nome: giovana giovani giovanna gisele gislaine gloria gomes goncalves goulart gracinda graziela guedes
  nome: guga gugu gui guilherme guimaraes gustavo guto habib haddad heber heitor helena helio heloisa
  nome: henrique hermes herminia hilda hilton hoffmann horacio hugo humberto iago ian iara idalina igor ilda
  nome: ildefonso inacio ines ingrid iolanda iracema iraci irani irene irineu isa isaac isabel isabela
  nome: isabella isadora isaias isaura isidoro isis ismael israel itamar ivan ivete ivo ivone izabel izaura
  nome: jacinto jacira jacob jadir jailson jaime jair jairo janaina jandir jandira janete jaqueline jean
  nome: jeferson jefferson jeremias jessica jhonatan jo joana joao joaozinho joaquim joca joice jonas
  nome: jonathan jordana jorge jorginho jose josefa josefina josiane josias josue josuel jovelina joyce jr
  nome: ju juan juarez juca juju julia julian juliana juliano julinha julio juninho junior jurema juscelino
  nome: jussara juvenal kaka kalil karen karina kat kati katia kaua kauan kelly kelvin kevin khoury kiara
  nome: kleber kobayashi kubitschek lacerda laercio laila lais lara lari larinha larissa lassie laura
  nome: laurinda lauro lavinia lazaro leal leandrinho leandro leia leila lelo lemos leo leonardo leonidas
  nome: leonor leozinho lessie leti leticia levi lia lidia ligia lili lilian liliane lilica lima lindomar
  nome: livia liz lobato lola lopes lorena lorenzinho lorenzo lourdes lu luan luana luca lucas lucca lucia
  nome: luciana luciano luciene lucimara lucinha lucio luigi luis luisa luiz luiza luizinho luke lulu luna
  nome: lupi lurdes luzia macedo madalena magalhaes magali maia maite malaquias malhado malu manoel manu
  nome: manuel manuela mara marcao marcela marcelino marcelo marcia marcinho marcio marcondes marcos
  nome: margarete mari maria mariaclara mariana mariane mariazinha marilda marilene marilu mariluce marina
  nome: marinalva marinete marinho mario marisa maristela marlene marli marlon marlucia marques marquinhos
  nome: marta marte martina martinho martins mateo mateus matheus mathias matilde matos mattos mauricio
  nome: mauro max mayara medeiros meg melissa mello melo mendes mendonca mercedes messias michele miguel
  nome: mile milena milton mimi mimosa miranda mirella miriam mirtes moacir moises monica monteiro moraes
  nome: moreira moretti mota motta muller muniz murilo nadia naiara nair nakamura nalva nalvinha nana
  nome: nandinho nando nascimento nassif natalia natanael nathalia nathan nati nato naty nazareno neco negao
  nome: nei neia neide neiva nelma nelsao nelsinho nelson nena neno nestor neusa neuza ney nicolas nicolau
  nome: nicole niemeyer nilo nilson nilton nilza nina nini nino nivaldo noe noemi nogueira norberto novaes
  nome: nsa nunes odair odete odila ofelia olavo olegario olga oliveira olivia orlandina orlando oscar osmar
  nome: osvaldo oswaldo otavio otilia otto pablo pacheco palmira paloma pamela pandora pati patricia
  nome: patricinha patrick paula paulao paulinho paulo pedrao pedrinho pedro peixoto percival pereira pietro
  nome: pimentel pinto plinio polo portela prado pri priscila queiroz quim quirino quiteria rafa rafael
  nome: rafaela rafinha raimunda raimundo ramalho ramiro ramon ramos rangel raquel raul ravi rayane re
  nome: rebeca regiane regina reginaldo reinaldo renan renato resende rex rezende ribamar ribeiro ricardo
  nome: ringo rita ritinha ro roberta roberto robinho robson rocha rodolfo rodrigo rodrigues rodriguinho
  nome: rogerio romario romero romulo ronaldinho ronaldo rondon roney roque rosalia rosalina rosana
  nome: rosangela rosaura rose roseli rosemeire rosilda rosilene rossi rotary roza rubens rui russo ruth ruy
  nome: ryan sa saad sabrina saint salam sales salomao salvador samanta samantha samara sampaio samuel san
  nome: sandra sandrinha sandrinho sandro santa sara sarah sato saulo schmidt schneider scooby sebastiao
  nome: seixas selma serginho sergio serjao serrano severino shirley sidnei silas silva silvana silvano
  nome: silveira silvia silvio simao simba simoes simone siqueira soares sofia solange sonia sophia sophie
  nome: soraia sousa souza spike stefany sueli suzana suzuki tadeu taina tamires tanaka tania tarcisio tata
  nome: tati tatiana tatiane tavares taynara teco teixeira telma tenorio teo teodora teodoro teresa tereza
  nome: terezinha tete thais thales thamires theo thiago thor tiago tiao tiradentes tobi tobias toby toledo
  nome: tom tomas tonhao tonho toninha toninho toto trindade tuca tuquinha ubaldo ubiratan uchoa ulisses
  nome: vagner val valadares valdeci valdecir valdemar valdir valdirene valdomiro valentina valeria valmir
  nome: valter vanda vander vanderlei vanessa vania varela vargas vasconcelos vava veiga veloso ventura vera
  nome: veras veronica viana vicente victor vidal vieira vilma vilson vinicius virginia vitor vivian viviane
  nome: wagner wagno waldemar waldir wallace walter wanda wanderson washington weber welington wellington
  nome: wesley william willian wilson wilton xande xavier xuxa yamamoto yara yasmin yohana yuri zacarias
  nome: zahle zanetti ze zeca zefa zefinha zelia zen zenaide zenilda zeus zezao zezin zezinho zica zilda
  nome: zilma zito zoe zoraide zu zuleide zulmira zumbi zuza zuzu
  loja: acaiteria acougue acougueiro acougueiros acougues adega adegas agropecuaria almoxarifado armarinho
  loja: assistencia assistente assistentes atacadao atacadista atacado atendente atendentes auxiliar balcao
  loja: balcaozinho balconista balconistas banca bancas banquinha bar barbearia bares barista baristas
  loja: barman barraquinha bartender barzinho bazar bodega boleira boleiras borracharia bot boteco botecos
  loja: botequim bots boutique boy brecho buteco butique cafeteria cafeterias cantina chapa chapeira
  loja: chapeiro chatbot chef chefe chefes chefia chefinha chefinho chefs churrascaria churrasqueiro
  loja: comercio comercios concorrencia concorrente concorrentes confeitaria confeiteira confeiteiro
  loja: conveniencia conveniencias cozinha cozinhas cozinheira cozinheiro cozinheiros deposito depositos
  loja: distribuidor distribuidora distribuidoras doceira dono donos drogaria drogarias emporio empresa
  loja: empresas entregador entregadora entregadores equipe estabelecimento estoque estoques fabrica
  loja: fabricas farmaceutica farmaceutico farmacia farmacias feirante feirantes ferragem ferragens
  loja: ferragista filiais filial firma firmas floricultura floriculturas florista floristas food foodtruck
  loja: fornecedor fornecedora fornecedores franquia funcionaria funcionario funcionarios galpao galpoes
  loja: garcom garconete garcons gerencia gerente gerentes grafica graficas hamburgueria hortfruti
  loja: hortifruti joalheria lanchonete lanchonetes laticinio laticinios lavajato lavanderia livraria loja
  loja: lojao lojas lojinha lojinhas lojista lojistas madeireira marcenaria matriz mercadinho mercadinhos
  loja: mercado mercados mercearia mercearias motoboi motoboy motoboys motoca motoqueiro motoqueiros oficina
  loja: oficinas operador operadora otica padaria padarias padeira padeiro padeiros padoca panificadora
  loja: papelaria papelarias patrao patroa patroes patroinha peixaria peixarias peixeiro perfumaria
  loja: pizzaiolo pizzaiolos pizzaria pizzarias promotor promotora proprietario proprietarios queijaria
  loja: quiosque quiosques quitanda recepcao recepcionista refeitorio relojoaria representante restaurante
  loja: restaurantes revenda revendas revendedora revendedores robo robos robot robozinho sacolao salao
  loja: salgadeira saloes secretaria secretario serralheria sorveteria sorveterias supermercado
  loja: supermercados sushiman tabacaria tabacarias tosador tosadora trailer truck varejo vendedor vendedora
  loja: vendedoras vendedores vendinha verdureiro vitrine vitrines
  corpo: acamada acamado acido acne alergia alergias alergica alergicas alergico alergicos alma almas
  corpo: amamentacao apetite ardencia artrite artrose asma assadura assaduras autista azia barba barbas
  corpo: barriga barriguinha bigode boca bocas bolha bolhas boquinha braco bracos bronquite bumbum bunda
  corpo: cabeca cabecas cabecinha cabeleira cabelinho cabelo cabelos cadeirante calcanhar cancer cansaco
  corpo: cansada cansadas cansado cansados canseira caspa catapora catarro cego celiaca celiaco cerebro
  corpo: cicatriz cintura cirurgia cirurgias coceira coceiras colesterol colica colicas coluna consulta
  corpo: consultas coriza corpo corpos costas cotovelo covid dedinho dedo dedos deficiente dengue dentada
  corpo: dente dentes dentinho diabetes diabetica diabeticas diabetico diabeticos diarreia dieta dietas
  corpo: disposicao doenca doencas doente doentes doentinha doentinho dor dores dorzinha emocao energia
  corpo: enjoo enjoos enxaqueca enxaquecas espirro espirros estetica estomago exame exames faminta famintas
  corpo: faminto famintos febrao febre febrinha ferida feridas ferido fisiologico fisioterapia folego fome
  corpo: fominha frieira frizz garganta gastrite gestacao gestante gestantes gravida gravidas gravidez
  corpo: gripada gripado gripe gripes hipertensa hipertensao hipertenso hormonio hormonios inchaco inchada
  corpo: inchado infeccao inflamacao inflamado internada internado intestino intolerancia intolerante
  corpo: intolerantes labio labios lagrima lagrimas lingua linguas machucada machucado machucados magreza
  corpo: mao maos maozinha menopausa menstruacao mente micose mordida nariz nausea nervo nuca nutricao
  corpo: obesidade olheiras olhinho olho olhos ombro ombros operacao orelha orelhas parida parto partos pe
  corpo: peitos pele peles perna pernas perninha pes pescoco peso pezinho pezinhos pressao pulmao pulso
  corpo: punho quadril queimadura refluxo regime regimes respiracao ressaca ressacas rim rinite rins rosto
  corpo: ruga rugas sangue sarampo saude sede sentimento sentimentos sintoma sintomas sinusite soninho sono
  corpo: suada suado suor surda surdo sus tendinite terapia testa tonta tonto tontura tornozelo tosse tosses
  corpo: tpm tratamento tratamentos triglicerides ultrassom umbigo urico utero veia verruga vicio vicios
  corpo: virose vomito vontade vontades vontadinha
  evento: academia acampamento acidente acidentes after aniversariante aniversariantes aniversario
  evento: aniversarios apresentacao apresentacoes assalto assaltos aula aulas aulinha baile balada baladas
  evento: bale ballet banda bandas basquete batismo batizado batizados bingo bingos bodas caminhada
  evento: caminhadas campanha campanhas campeonato campeonatos capoeira carnaval casamento casamentos
  evento: cavalgada cerimonia churras churrascao churrasco churrascos churrasqueada churrasquinhada cinema
  evento: colegio colegios comemoracao comemoracoes concurso concursos confra confraternizacao
  evento: confraternizacoes congresso convencao corrida corridas creche creches crossfit culto cultos
  evento: cursinho curso cursos danca desfile divorcio documentario eleicao eleicoes emprego empregos
  evento: empreitada empreitadas enchente encontro encontros enem ensaio ensaios enterro enterros entrevista
  evento: entrevistas escala escola escolas escolinha estagio estagios estreia eventinho evento eventos
  evento: excursao excursoes expediente facul faculdade faculdades feriadao feriado feriados ferias festa
  evento: festao festas festejo festejos festinha festinhas festivais festival filme filmes fogueira folga
  evento: folgas formando formandos formatura formaturas friday fut futebol futsal gincana greve halloween
  evento: happy happyhour hour inauguracao incendio ioga jogo jogos joguinho judo junina juninas karate
  evento: lancamento lancamentos leilao leiloes lual luau maratona missa missas mutirao natacao natal niver
  evento: nivers noivado novela novelas novena olimpiada olimpiadas oracao oracoes palestra palestras
  evento: partida partidas pascoa passeio passeios pelada peladas pescaria pescarias pilates piquenique
  evento: plantao plantoes procissao projeto projetos protesto provas quaresma quermesse quermesses racha
  evento: recesso reencontro reforma reformas resgates reuniao reunioes reveillon revelacao rifa role roles
  evento: rolezinho separacao serenata serie series servico servicos sorteio sorteios tcc teatro time times
  evento: torneio trabalhinho trabalhos trampo trampos trilha truco turno turnos universidade vaquinha
  evento: vaquinhas velorio velorios vestibular viagem viagens vigilia virada volei votacao votacoes yoga
  lugar: abrigo acre acude aeroporto aeroportos africa agencia agencias alagoas aldeota alemanha alojamento
  lugar: alojamentos alphaville alvorada amapa amazonas ambiente ambientes america amsterdam anapolis andar
  lugar: andares angola apartamento apartamentos ape apezinho apto aracaju araraquara araxa area areas asia
  lugar: asilo asilos atibaia auditorio bahia banco bancos banheirinho banheiro banheiros barracao barracoes
  lugar: barranco barreiro barretos batel beira beirada belem betim bh biblioteca blumenau bolivia boqueirao
  lugar: bosque botafogo botucatu brasil brasilia brasilzao brejao brejo buzios cabula cachoeira cachoeiras
  lugar: cachoeirinha cadeia cais cajuru calcada calcadao calcadas california campainha campainhas campestre
  lugar: campinas campinho campo campos canada canoas canteiro cantinho canto cantos capao capela capital
  lugar: cartorio cartorios caruaru casa casarao casas cascavel casebre catedral caverna caxias cdhu ceara
  lugar: cemiterio cemiterios centrinho centro cercadinho ceu chacara chacaras chacrinha chao chapeco chile
  lugar: china ciclovia cidade cidades cidadezinha cima clinica clinicas clube clubes cohab colombia
  lugar: comunidade comunidades cond condado condominio condominios construtora construtoras consultorio
  lugar: consultorios contagem continente coordenacao copacabana corredor corredores corrego correio
  lugar: coworking cuba cubatao cuiaba curitiba currais curral curva curvas delegacia dentro descida
  lugar: despensa destino destinos detran df distrito distritos dubai ed edificio edificios elevador
  lugar: elevadores emas embaixo entrada escritorio escritorios espacinho espaco espacos espanha esquina
  lugar: esquinas estabulo estacao estacionamento estacionamentos estadio estadios estado estados eua europa
  lugar: favela fazenda fazendas fazendinha flat florianopolis florida fora fortaleza forum franca frente
  lugar: fundo fundos galeria galerias galinheiro garagem garagens ginasio go goiania goias gramado granja
  lugar: guaianases guarita guaritas guarulhos haras holambra horizonte horta hortas hortinha hospitais
  lugar: hospital hostel hoteis hotel igreja igrejas igrejinha ilha ilhas indaia indaiatuba industria
  lugar: industrias inglaterra interfone interfones interior itaim italia itapua itaquera itu janela janelas
  lugar: janelinha japao jardim jardins jd joinville jundiai kitnet laboratorio laboratorios ladeira
  lugar: ladeiras ladinho lado lados lago lagoa lagos lapa lar lares lavabo leblon leito leitos leste
  lugar: limeira lisboa litoral lombada londres londrina loteamento loteamentos loterica lotericas lugar
  lugar: lugares lugarzinho macapa maceio madureira manaus mar maranhao mares margem marilia maringa matagal
  lugar: matas maternidade mato meireles mesa mesas messejana metalurgica mexico mirante mirantes moema
  lugar: montanha mooca moradia morro morros motel mundao mundo municipio muro muros museu niteroi nordeste
  lugar: norte nuvem obra obras oca oeste olinda orla osasco palmas pampulha paraguai paraiba parana parede
  lugar: paredes paris paroquia parque parques parquinho passarela pastagem pastagens pasto pastos patio
  lugar: patios pedagio pelotas penha pensao periferia pernambuco perus petropolis piaui pinheiros
  lugar: piracicaba piscina piscinas pista pistas pituba planeta plataforma plataformas playground poa pomar
  lugar: ponte pontes porao porta portao portaozinho portaria portarias portas porteira porteiras portinha
  lugar: porto portos portugal postinho posto postos pousada pousadas pouso povoado povoados pr praca pracas
  lugar: pracinha praia praiao praias prainha predinho predio predios prefeitura presidio prudentopolis
  lugar: quadras quartel quartinho quintais quintal quitinete recanto recife refinaria regiao regioes
  lugar: represa republica republicas residencia residencias riacho ribeirao rio rios rj roca rocado rocas
  lugar: rodoviaria rodoviarias rondonia roraima rotatoria sacada sala salas salinas salinha sampa santana
  lugar: santos santuario sapopemba savassi sc sedes semaforo senac sergipe shopping shoppings sinaleira
  lugar: sitio sitios sitiozinho sobrado sobrados sorocaba sotao sp subida subsolo suburbio sudeste sul
  lugar: taquaritinga tatuape taubate templo teresina teresopolis terminais terminal terreiro terreno
  lugar: terrenos terreo teto tetos tijuca tocantins trevo tucuruvi tunel uberaba uberlandia ubs upa uruguai
  lugar: usina valle varanda varandas viaduto vila vilas vilinha york zona zonas zoologico
  rua: acacias aimores al alameda andradas ap apt augusta av avenida avenidas bairro bairros bananeiras
  rua: bandeirantes barao beco becos bl blocao bloco blocos bosco br cajueiro camelias capitao carijos cep
  rua: ceps cerejeiras cj comendador compl conde conj consolacao coronel cruzamento desembargador dom duque
  rua: estrada estradas eucaliptos expedicionarios farrapos flamboyant general goiabeira goitacazes guaranis
  rua: guararapes inconfidentes independencia ipe ipes jabuticabeira jacarandas jasmins laranjeiras limoeiro
  rua: lj logradouro lote lotes marechal marginal nro numero numeros oliveiras palmeiras passagem qd quadra
  rua: quaresmeiras quarteirao quarteiroes r ramal ref referencia referencias rodovia rodovias rua ruas
  rua: ruazinha servidao setor setores sibipiruna sl tamoios tenente timbiras torre torres trav travesa
  rua: travessa trv tupinambas tupis vias vicinal viela visconde
  tempo: abafado abr abril adolescencia agendamento agendamentos ago agora agorinha agosto ainda alvorecer
  tempo: amanha amanhecer amanheceu aninho aninhos ano anoitecer anoiteceu anos antecedencia anteontem antes
  tempo: antigamente atualmente bimestre breve calor calorao calorzinho cedinho cedo chuva chuvao chuvarada
  tempo: chuvas chuvinha clima data datas dataz decada depois dezembro dia diariamente dias diazinho dispois
  tempo: domingao domingo domingos enquanto ensolarada ensolarado entardecer epoca epocas escurecer
  tempo: escureceu estrela estrelas fds feira feiras fev fevereiro fim finalzinho findi friaca friozinho
  tempo: futuramente futuro garoa geada geadas h hoje hojee hora horario horarios horas horinha horinhas hr
  tempo: hrs inda infancia inicio instante instantinho intervalo inverno ja jaja jamais jan janeiro jul
  tempo: julho jun junho juventude logo loguinho lua madruga madrugada madrugadas maio manha manhas
  tempo: manhazinha marco meianoite meiodia mensalmente mes meses min mins minutinho minutinhos minuto
  tempo: minutos momentim momentinho momento momentos mormaco natalino neblina nevoeiro noite noites
  tempo: noitinha nov novembro nublada nublado nunca ontem out outono outubro pandemia passada passadas
  tempo: pausa pausas periodo periodos prazo prazos previsao previsoes primavera quarentena quarta quartas
  tempo: quentura quinta quintas quinzena raio raios recentemente relampago relampagos retrasada retrasado
  tempo: rotina sabadao sabado sabados sabadu seculo segunda segundas segundinho segundinhos segundos semana
  tempo: semanalmente semanas semaninha semestre sempre sereno set setembro sexta sextas sextou sol solzao
  tempo: solzinho sombra sombras tarde tardes tardezinha tardinha tempao temperatura temperaturas tempestade
  tempo: tempestades tempinho tempo temporais temporal tempos terca tercas termino trimestre trovao trovoada
  tempo: ultimamente umidade veiz velhice ventania vento ventos verao vespera vesperas vez vezes vezinha
  dinheiro: alugueis aluguel aposentadoria auxilio bonus bufunfa calote caloteiro carestia cashback caucao
  dinheiro: cedula cedulas centavo centavos cofre cofrinho comanda comandas comissao comprovante
  dinheiro: comprovantes condominial consignacao consignado conta contas continha conto contos cotacao
  dinheiro: cotacoes couvert cover crediario credor cupom cupons custo custos danfe descontao descontinho
  dinheiro: desconto descontos dinheirao dinheirinho dinheiro dinhero dinheru discontu divida dividas dolar
  dinheiro: dolares economia emprestimo emprestimos euro euros extrato extratos fatura faturas fgts fiadinho
  dinheiro: fiado fiados ficha fichas fiscal fortuna garantia garantias gorjeta gorjetas grana graninha
  dinheiro: imposto impostos inflacao inss investimento juros liquidacao liquidacoes lucro lucros
  dinheiro: mensalidade mensalidades moeda moedas moedinha moedinhas money multa multas nf nfe nota notas
  dinheiro: notinha notinhas oferta ofertao ofertas ofertinha orcamento orcamentos parcelas pila pilas
  dinheiro: pobreza poupanca precao precinho precinhos preco precos premio premios prestacao prestacoes
  dinheiro: promo promocao promocaozinha promocional promocoes promos quantia quantias reais real reau
  dinheiro: recibo recibos riqueza salario salarios saldo saldos seguro seguros selinho selinhos subtotal
  dinheiro: tabela tabelas totais total tributo trocadinho trocadinhos trocado trocados troco trocos
  dinheiro: troquinho valor valores valorzinho voucher vouchers
  pagar: alimentacao aproximacao bancaria bancario bancarios bandeira bandeiras boleto boletos cartao
  pagar: cartoes cash chave chavepix chaves cheques credito creditos debito debitos doc especie limite
  pagar: limites maquineta maquininha maquininhas nfc pagamento pagamentos pagto parcelamento parcelinha
  pagar: payment pgto pics pix pixzinho qr qrcode refeicao senha senhas ted transferencia transferencias
  pagar: vista vr
  pedido: amostra amostras amostrinha amostrinhas anuncio anuncios aplicativo aplicativos app apps
  pedido: arquivinho arquivo arquivos artigo artigos assinatura assinaturas atendimento atendimentos audio
  pedido: audios audiozinho avaliacao avaliacoes cadastro cadastros cardapio cardapios cardapiozinho carreto
  pedido: carretos catalogo catalogos chamada chamadas chat chats codigo codigos comentario comentarios
  pedido: contato contatos deliveri delivery demonstracao devolucao devolucoes documento documentos email
  pedido: emails encomenda encomendas encomendinha enderecinho endereco enderecos entregas entreguinha
  pedido: feedback formulario fotinha fotinho foto fotografia fotos frete fretes gps html http https imagem
  pedido: imagens imagenzinha iscrito item itens ligacao ligacoes link links lista listas listinha listona
  pedido: localizacao localizacoes mail mapa mapas mensagem mensagens menu menus mercadoria mercadorias msg
  pedido: msgs novidade novidades obs observacao observacoes opcao opcoes pag pagina paginas pdf pedidao
  pedido: pedidinho pedido pedidos pedidu perfil perfis pidido pin portfolio post postada postado postagem
  pedido: postagens posts print prints produtinho produtinhos produto produtos propaganda propagandas
  pedido: protocolo protocolos rastreador rastreamento rastreio recadinho recado recados remessa remessas
  pedido: resposta respostas retirada retiradas saite site sites status storie stories story taxa taxas
  pedido: taxinha telefonema urgencia urgencias video videos videozinho www zapzinho
  coisa: abastecimento acabamento acabamentos acento acentos acerto acertos acesso acessos administracao
  coisa: adocao adocoes agricultura ajudinha alambrado alfandega alternativa alternativas alvara ambulancia
  coisa: ambulancias amizade amizades anzois anzol apelido apelidos aplicacao aplicacoes apoio arma armas
  coisa: armazenagem armazenamento arte artes artesanato asa asas associacao associacoes assunto assuntos
  coisa: atencao atletico atualizacao atualizacoes ausencia ausencias autorizacao aviao avioes bafo bagulho
  coisa: bagulhos barco barcos barranca barulheira barulho barulhos base bases biblia blitz boato boleia
  coisa: boleias bolhinha bondade borbulha borbulhas brachiaria break breu briga brigas brilhinho brilho
  coisa: brilhos brincadeira brincadeiras brincadeirinha bronze bronzeamento bug bugs busao cafune camada
  coisa: camadas camadinha camelo camelos caminhao caminhaozinho caminho caminhoes caminhonete caminhonetes
  coisa: caminhos camionete campus canoa capacidade capacitacao capim capins capitulo cargo cargos caridade
  coisa: carnica carrao carreira carreiras carro carroca carros carteirinha caso casos castelo castelos
  coisa: castigo categoria categorias causa causas cel chance chances cheirao cheiro cheiros ciencia
  coisa: ciencias circulo circunstancia classe classes cnh cnpj coisa coisas coisinha coisinhas coiso
  coisa: colheita colheitas colinho colo comandante comandantes companhia companhias compromisso
  coisa: compromissos conclusao condicao condicoes configuracao configuracoes congestionamento conserva
  coisa: conservacao conservas consorcio consorcios consumo contabilidade continuacao contorno contornos
  coisa: contrato contratos cooperativa cooperativas coragem coreto coretos corinthians cortesia cortesias
  coisa: costume costumes covers cpf criatividade criatura criaturas crime crimes crm cruzeiro cuidado
  coisa: cuidados cultura culturas curriculo curriculos dados dashboard decisao decisoes decoracao
  coisa: decoracoes defeso degrau degraus demissao demissoes derrota derrotas desafio desafios descanso
  coisa: descansos descoberta desmatamento detalhe detalhes detalhezinho deveres diamante dica dicas
  coisa: diferenca diferencas direcao direcoes direitos discussao discussoes distribuicao ditado doacao
  coisa: doacoes doca docas dominio download downloads eco edicao edicoes efeito efeitos embarcacao
  coisa: embarcacoes empate empates empenho empenhos engarrafamento entradas enxurrada enxurradas equilibrio
  coisa: erros escama escamas escudo escuridao esfera esferas esforco esforcos estatua esterco estilo
  coisa: estilos estrume estrutura estruturas estudos example excecao excecoes exemplo exemplos existencia
  coisa: experiencia experiencias explicacao explicacoes exportacao fabricacao faisca faiscas faixa faixas
  coisa: fato fator fatores fatos fe ferrugem fila filas filinha filona financeiro fire fissura fixacao
  coisa: flamengo floresta florestas fluminense fofoca fofocas fofoquinha fogo foguete foguinho formatacao
  coisa: formatacoes formigueiro formigueiros fornecimento frase frases frescura frescuras fronteira
  coisa: fronteiras frota frotas fuga fugas fumaca fumacinha funk galaxia galho galhos garfada garfadas
  coisa: garra garras ge geografia gestao gift gols gospel governo grafia gramatica gremio gritaria grito
  coisa: gritos guerra guerras habilidade habito habitos helicoptero hino historia historias historinha
  coisa: honra hospedagem humanidade humor ideia ideias ideiazinha idioma idiomas ie igualdade imaginacao
  coisa: impacto impactos importacao indice info informacao informacoes infos ingles instalacao instalacoes
  coisa: instituicao instituicoes instituto instrucao instrucoes inteligencia internacional interrupcao
  coisa: interrupcoes introducao introducoes inundacao invencao invencoes inventario inventarios irrigacao
  coisa: it jangada jeitinho jeito jeitos juizinho juizo julgamento julgamentos justica lama lance lances
  coisa: latex lavoura lavouras legenda legendas lei leis lenda lendas liberdade licenciamento linguagem
  coisa: linha linhas linhazinha listagem lives lixao lixo lixos locacao locacoes login logins logistica
  coisa: look looks lotacao loucura loucuras luta lutas luz luzes luzinha magia magias maldade mancha
  coisa: manchas manchinha maneira maneiras manejo mania manias manutencao mare marketing massagem massagens
  coisa: matematica materia materias medalha medalhas mei meta metais metal metas minga miseria missao
  coisa: missoes modo modos montagem montagens morte mortes motinha motinho motivo motivos moto motos mourao
  coisa: mouroes movimento musica musicas musiquinha nacao nacoes namoro namoros natureza nave navio
  coisa: negocinho negocinhos negocio negocios ninhos nome nomes nominho norma normas notificacao
  coisa: notificacoes oab objetivo objetivos oceano oceanos oficio oficios ong ongs onibus opiniao opinioes
  coisa: oportunidade oportunidades ordem ordens org organizacao orientacao orientacoes origem ouro ouros
  coisa: oxidacao paciencia pagode paisagem paisagens palavra palavras parceria parcerias partido partidos
  coisa: pedraria penas pensamento pensamentos percurso perda perdas permissao personagem personagens perua
  coisa: petroleo piada piadas piadinha picape pilar pilares pingo pingos pino pinos placar plano planos
  coisa: plantacao plantacoes plantio poeira poeirada poema poemas poesia politica politicas ponta pontas
  coisa: pontinha pontinho pontos pop portugues posicao posicionamento posicoes possibilidade possibilidades
  coisa: postadas preferencia preferencias prenda prendas presenca presencas presidencia pressa pressinha
  coisa: prisao privacidade procedencia producao producoes profissao profissoes programacao programinha
  coisa: promessa promessas proposta propostas protecao protecoes proverbio quadradao questao questoes
  coisa: quimica rachadura rachaduras raiz raizes ranking razao razoes realidade recarga recargas
  coisa: recomendacao recomendacoes recorde redacao redacoes reggae regra regras reino relacao
  coisa: relacionamento relacoes religiao reposicao reposicoes reputacao respeito responsabilidade resultado
  coisa: resultados retangulo rg rh risco riscos risquinho rock rota rotas roubos sacrificio safra safras
  coisa: samba sed segredinho segredo segredos selecao sentido sentidos sequencia sequencias sertanejo
  coisa: servidor silencio sinais sinal sinalzinho sindicato sindicatos sino sinos situacao situacoes skins
  coisa: sobras sobrecarga sobrenome sobrevivencia sociedade socorro sola solas solo solos solucao solucoes
  coisa: sotaque sport superficie talentos tatuagem tatuagens taxi taxis tecnologia tecnologias tema temas
  coisa: tendencia terra terras terrinha teste testes testinho texto textos textura titulo titulos tocas
  coisa: topico topicos topo torcida torcidas tradicao tradicoes traducao trajeto tranqueira tranqueiras
  coisa: transito transporte transportes trator tratores trauma traumas treco trecos trem trens triangulo
  coisa: trinques tripa tripas trofeu trofeus tronco troncos trono universo upload usuario usuarios
  coisa: utilizacao vacuo vaga vagas vaguinha validade validades van vapor vapores varas vasco veiculo
  coisa: veiculos vencimento vencimentos verdade verdades viatura vida vidas vidinha vigilancia vip vips
  coisa: visual vitoria vitorias volume volumes voz vozes zoacao zoeira
  pergunta: adonde aonde cade como donde komo onde oque pergunta perguntas perguntinha perque qnts quais
  pergunta: qual quando quandu quanta quantas quanto quantos quantu quau quede quem
  oi: alo alou bemvindo benvindo boanoite boatarde bomdia bomdiaa coe cumprimentos diaa eae eaew eai hello
  oi: hey hi iae noitee oi oie oiee oii oiii oizinho ola olaa olar opa opaa salve salvee saudacoes tardee
  obrigado: abc abencoando abracao abracinho abraco abracos abs adeus agradecida agradecido agradecidos
  obrigado: agradecimento agradecimentos aleluia amem amen arigato arigatou atenciosamente att beijao beijo
  obrigado: beijoca beijocas beijos bj bjao bjo bjos bjs bjss brigadu cordialmente cristo deus felicitacoes
  obrigado: flw graca gracas gracias grata gratidao grato gratos inte jesus lambeijos merci namaste obrigad
  obrigado: obrigada obrigadaa obrigadao obrigadas obrigado obrigados obrigato parabens tchau tchauzinho
  obrigado: thank thanks thx tks tmj valeu valeuu vlws xau xauzinho
  sim: afirmativo aham ahan arram beleza belezinha belezura blz bora certamente certeza certezas certim
  sim: certissimo certo ciente claro claroo combinado decerto exatamente exato firmeza ok okay okei okey okk
  sim: oks okzinho podecrer positivo sii siim siimm sim simbora tabao tabom taok uhum yep yes yess
  nao: magina nada nadica nadinha nanao nao naoo naozinho neca necas nem nenhum nenhuma nenhuns nope nops
  nao: numca nunquinha tampouco
  porfavor: desculpa desculpas desculpe desculpem desculpinha disculpa encarecidamente favor favores
  porfavor: favorzinho gentileza gentilezas licenca obsequio perdao perdoes please pliss pofavor porfavo
  porfavor: porfavor pufavor pvf pfvr
  riso: aah afe aff afff affs ah ahah ahaha ahahaha ahahahah ahh ahhh ahn aiai arre ave bah barbaridade bla
  riso: caraca carai caramba credo cruz cruzes danou eba ebaa ei eita eitaa eitcha enfim epa fdp haha hahaha
  riso: hahahaha hahahahaha han hauhau hehe hehehe heheheh heim hein hem hihi hihihi hm hmm hmmm hmmmm
  riso: huehue humm hummmm ih ihh iupi ixi ixii jesuis kakaka karaca kk kkk kkkj kkkk kkkkk kkkkkkk kkkkkkkk
  riso: ksks lol mds misericordia ne neh nera noss nossa nusga oba obaa oh ohh ohhhh ole ops opss ora oras
  riso: oxe oxente oxi plim poh pow poxa pqp psiu psst pum puts putz putzz puxavida rs rsrs rsrsr rsrsrs shh
  riso: slc slk slt sqn tche tec tendeu tic uai uau ue ueh ufa uh uhm uhul uhuu ui uiui ups vdd vei veii vey
  riso: viche vish vixe vixi vsf wow xi xii
  eu: comigo conosco eu me meu meus mia mim minha minhas nois nos nossas nosso nossos
  voce: ce ceis ces contigo convosco oce oces senhor senhora senhoras senhores senhorita seu seus sinho
  voce: sinhora sua suas te teu teus ti tu tua tuas voce voceis voces vose vossa vosse vosso
  ele: dela delas dele deles ela elas ele eles eli lhe lhes lo los nela nelas nele neles si
  esse: aquela aquelas aquele aqueles aquilo aquilu daquela daquelas daquele daqueles daquilo dessa dessas
  esse: desse desses desta destas deste destes disso disto esi essa essas esse esses estas este estes isso
  esse: isto isu naquela naquelas naquele naqueles naquilo nessa nessas nesse nesses nesta nestas neste
  esse: nestes nisso nisto
  artigo: a as o os
  preposicao: alem ante ao aos apos ate atraves c com conforme contra cum d da das de dentru desde di do dos
  preposicao: du dum duma dumas durante em en entre exceto inves mediante mediantes na nas ni no num numa
  preposicao: numas nuns para pela pelas pelo pelos per perante por pra pras pre pro pros pru prum pruma pur
  preposicao: rumo sem sen sob sobre tras via
  liga: ademais afinal alias antao apesar assim conquanto consequentemente contanto contudo e embora ent
  liga: entanto entao entretanto i inclusive intao ki mas ou pois porem porqe porque portanto purque qi que
  liga: se senao tambeim tambein tambem tanbem todavia
  adverbio: abaixo acima acola adiante ai aki ala ali anteriormente aqui assimm atoa atras automaticamente
  adverbio: basicamente ca carinhosamente constantemente corretamente dai dali daqui defronte demasiadamente
  adverbio: demasiado denovo depressa detras devagar devagarinho dificilmente direito diretamente direto
  adverbio: discretamente especialmente eventualmente facilmente felizmente finalmente frequentemente
  adverbio: gentilmente geralmente honestamente igualmente imediatamente incorretamente infelizmente la
  adverbio: ligeirinho literalmente longe longinho longinhu maisoumenos meramente normalmente novamente
  adverbio: obviamente outravez perfeitamente pertinho perto pessoalmente possivelmente posteriormente
  adverbio: principalmente provavelmente quica rapidao rapidinha rapidinho rapidissimo raramente realmente
  adverbio: separadamente sequer seriamente simplesmente sinceramente sobretudo talvez toa urgentemente
  adverbio: verdadeiramente
`;

/** Made at the first word: the program starts without it. */
let classes: ReadonlyMap<string, string> | undefined;

/**
 * Each line of the table is turned into pairs of word and kind, and all pairs go into one map, so
 * a kind may run over as many lines as it needs. A word has one kind only: if two lines name the
 * same word, the later line wins, because a map keeps the last value set for a key. The outer trim
 * takes off the line breaks at both ends of the text; without it the two blank lines would each
 * enter an empty word under an empty kind.
 */
const lerClasses = (): ReadonlyMap<string, string> =>
  new Map(
    CLASSES.trim()
      .split('\n')
      .flatMap((linha) => {
        // "  vquer: quero queria" gives the kind "vquer" and the words "quero queria". The inner
        // trim matters, as the indentation would otherwise become part of the kind. Only the first
        // two pieces are taken, so a second colon and space in a line would cut off the words
        // behind it. A line without that separator has no words, and the default turns it into a
        // single empty one instead of failing.
        const [classe = '', palavras = ''] = linha.trim().split(': ');
        // The word comes first in the pair, since it is what gets looked up: "vquer: quero queria"
        // yields quero → vquer and queria → vquer. Words have to stand exactly one space apart, as
        // a double space would enter an empty word. `as const` keeps each pair a tuple of two,
        // which the Map constructor asks for; a plain array of strings would not pass the type
        // check.
        return palavras.split(' ').map((palavra) => [palavra, classe] as const);
      }),
  );

/** Verbs show by their ending when something happened, and by whom it is said. */
const TERMINACOES: readonly (readonly [RegExp, string])[] = [
  [/[aei]ndo$/, 'gerundio'],
  [/(?:aram|eram|iram|avam)$/, 'passado3'],
  [/inh[oa]s?$/, 'diminutivo'],
];

/** The kind of a word. A plural is of the kind of its singular. */
export function classeDe(palavra: string): string {
  // The table is split on the first call only, and later calls read the same map, which nothing
  // here changes afterwards. The words in it are lower-case and without accents, and the lookup
  // does not normalise what it is given: "agua" is found as "bebida", while "Água" misses the
  // table and both its first letter and its accent keep it from every later step but the last.
  // Callers have to pass words already in that plain form.
  classes ??= lerClasses();
  // The order decides. The exact word goes first, so "meias" stays "roupa" although "meia" is
  // "numero", and "lindo" is "bom" although it ends like a gerund. Next one final s is dropped:
  // "tornozelos" is not listed, but "tornozelo" gives "corpo". Only then do endings count, as with
  // "nadando", which becomes "gerundio". Any other word that begins with a plain letter is "nova".
  // What is left, such as numbers and signs, stands for itself with each run of digits made 0:
  // "12" and "350" both give "0", "1,50" gives "0,0".
  return (
    classes.get(palavra) ??
    classes.get(palavra.replace(/s$/, '')) ??
    TERMINACOES.find(([fim]) => fim.test(palavra))?.[1] ??
    (/^[a-z]/.test(palavra) ? 'nova' : palavra.replace(/\d+/g, '0'))
  );
}
