import type { DisplayScene, Posicao, Visor } from './contrato.ts';

// Browsers of old televisions run this too: what the build cannot lower, and functions they do not have, stay out.

interface Janela extends Window {
  visor?: Visor;
  desenharCena?: (cena: DisplayScene) => void;
  mudarAPosicao?: (posicao: Posicao) => void;
}

interface Linha {
  n?: unknown;
  q?: unknown;
  t?: unknown;
}

var LINHAS_DO_CARRINHO = 8;
/** So few lines are read from further away. */
var POUCAS_LINHAS = 4;

var janela: Janela = window;
var posicao: Posicao = 'auto';
/** A payment code, a cart or a tab stands on the screen: all that is one customer's business. */
var deUmCliente = false;

function achar(id: string): HTMLElement {
  return document.getElementById(id) as HTMLElement;
}

function textoDe(valor: unknown): string {
  return valor === undefined || valor === null ? '' : String(valor);
}

function lerRegistro(texto: string): Record<string, unknown> {
  try {
    return Object(JSON.parse(texto));
  } catch (_erro) {
    return {};
  }
}

function criar(tipo: string, classe: string, texto: string, dentroDe: HTMLElement): HTMLElement {
  var novo = document.createElement(tipo);
  novo.className = classe;
  novo.textContent = texto;
  dentroDe.appendChild(novo);
  return novo;
}

/** The address of a scene's picture; empty when it is none that may be shown. */
function imagemDe(pedaco: string): string {
  if (pedaco.length > 100 && /^[A-Za-z0-9+/=]+$/.test(pedaco)) return 'data:image/png;base64,' + pedaco;
  return /^(data:image\/|https:\/\/|http:\/\/127\.0\.0\.1[:/])/i.test(pedaco) ? pedaco : '';
}

/** A new element each time: the old one would show the last picture until the new one has loaded. */
function porImagem(id: string, endereco: string, alternativo: string): void {
  var caixa = achar(id);
  caixa.textContent = '';
  if (!endereco) return;
  var imagem = document.createElement('img');
  imagem.alt = alternativo;
  imagem.src = endereco;
  caixa.appendChild(imagem);
}

function porLinhas(id: string, itens: Linha[], acima: number): void {
  var lista = achar(id);
  lista.textContent = '';
  lista.className = itens.length > POUCAS_LINHAS ? 'linhas' : 'linhas poucas';
  if (acima > 0) criar('p', 'acima', '+ ' + acima + (acima === 1 ? ' item acima' : ' itens acima'), lista);
  for (var i = 0; i < itens.length; i++) {
    var item = Object(itens[i]) as Linha;
    var quantidade = textoDe(item.q);
    var linha = criar('div', i === itens.length - 1 ? 'linha ultima' : 'linha', '', lista);
    criar('span', '', textoDe(item.n), criar('div', 'nome', '', linha));
    criar('div', 'quantidade', quantidade && quantidade !== '0' ? quantidade + '×' : quantidade, linha);
    criar('div', 'preco', textoDe(item.t), linha);
  }
}

function listaDe(valor: unknown): Linha[] {
  return Array.isArray(valor) ? valor : [];
}

function porMensagem(titulo: string, subtitulo: string): string {
  // An amount stays in one line.
  achar('titulo').textContent = titulo.replace(/R\$ /g, 'R$\u00a0');
  achar('subtitulo').textContent = subtitulo;
  return 'mensagem';
}

/** Each writes its part of the page and says which part is to be seen; none when there is nothing it can draw. */
var DESENHOS: Record<string, (pedacos: string[]) => string> = {
  pix: function (pedacos) {
    var imagem = imagemDe(pedacos[0] || '');
    var valor = pedacos[1] || '';
    if (!imagem) return porMensagem('Pague com PIX', valor);
    porImagem('qr', imagem, 'QR do PIX');
    achar('valor').textContent = valor;
    return 'pix';
  },

  carrinho: function (pedacos) {
    var carrinho = lerRegistro(pedacos[0] || '');
    var itens = listaDe(carrinho.itens);
    var deFora = Math.max(0, itens.length - LINHAS_DO_CARRINHO);
    porLinhas('itens', itens.slice(deFora), (Number(carrinho.acima) || 0) + deFora);
    achar('quantos').textContent = textoDe(carrinho.qtd);
    achar('total').textContent = textoDe(carrinho.total);
    return 'carrinho';
  },

  fiado: function (pedacos) {
    var conta = lerRegistro(pedacos[0] || '');
    var contas = achar('contas');
    function porConta(rotulo: string, valor: unknown, classe: string): void {
      var caixa = criar('div', classe, '', contas);
      criar('span', '', rotulo, caixa);
      criar('b', 'valor', textoDe(valor), criar('div', '', '', caixa));
    }
    porLinhas('lancados', listaDe(conta.itens), Number(conta.acima) || 0);
    achar('nome').textContent = textoDe(conta.nome);
    contas.textContent = '';
    if (textoDe(conta.compra)) porConta('Esta compra', conta.compra, '');
    porConta('Na conta', conta.deve, '');
    if (conta.limite) {
      if (conta.passou) porConta('Passou do limite', conta.cabe, 'passou');
      else porConta('Ainda cabe', conta.cabe, '');
    }
    return 'fiado';
  },

  mensagem: function (pedacos) {
    return porMensagem(pedacos[0] || '', pedacos[1] || '');
  },

  encarte: function (pedacos) {
    var endereco = pedacos[0] || '';
    if (!/^(file:\/\/|encarte\.mp4\?v=\d+$)/.test(endereco)) return '';
    var video = achar('video') as HTMLVideoElement;
    if (video.getAttribute('src') !== endereco) video.src = endereco;
    return 'encarte';
  },

  descanso: function (pedacos) {
    var imagem = imagemDe(pedacos[0] || '');
    porImagem('capa', imagem, '');
    achar('legenda').textContent = pedacos[1] || '';
    achar('legenda').className = imagem ? '' : 'loja';
    return 'descanso';
  },
};

function mostrar(id: string): void {
  var partes = document.getElementsByTagName('section');
  for (var i = 0; i < partes.length; i++) {
    var parte = partes[i] as HTMLElement;
    var classe = parte.id === id ? 'agora' : '';
    // Written again, it would come in again.
    if (parte.className !== classe) parte.className = classe;
  }
  var video = achar('video') as HTMLVideoElement;
  if (id !== 'encarte') {
    // Some browsers have no video at all.
    if (video.pause) video.pause();
  } else if (video.play) {
    var tocando = video.play();
    if (tocando) tocando['catch'](function () {});
  }
  caber();
}

/** No line shows by half, and what is too large for its place is written smaller. */
function caber(): void {
  var linhas = document.querySelectorAll('.agora .linhas > *');
  for (var l = 0; l < linhas.length; l++) {
    var linha = linhas[l] as HTMLElement;
    var emCima = linha.offsetTop + (linha.parentNode as HTMLElement).offsetTop;
    linha.style.visibility = emCima < 0 ? 'hidden' : '';
  }
  var valores = document.querySelectorAll('.agora .valor');
  for (var i = 0; i < valores.length; i++) {
    var valor = valores[i] as HTMLElement;
    var lugar = valor.parentNode as HTMLElement;
    valor.style.fontSize = '';
    var sobra = lugar.clientWidth / lugar.scrollWidth;
    if (sobra < 1) {
      var tamanho = parseFloat(getComputedStyle(valor).fontSize);
      valor.style.fontSize = Math.floor(tamanho * sobra * 0.94) + 'px';
    }
  }
  var titulo = document.querySelector('.agora #titulo, .agora #legenda.loja') as HTMLElement | null;
  if (titulo) caberNaTela(titulo);
}

/** Some shops have a name of sixty letters, and no amount may break in its middle. */
function caberNaTela(titulo: HTMLElement): void {
  var lugar = titulo.parentNode as HTMLElement;
  titulo.style.fontSize = '';
  var tamanho = parseFloat(getComputedStyle(titulo).fontSize);
  while (
    tamanho > 16 &&
    (titulo.scrollWidth > titulo.clientWidth || lugar.offsetHeight > window.innerHeight)
  ) {
    tamanho *= 0.92;
    titulo.style.fontSize = tamanho + 'px';
  }
}

function desenharCena(cena: DisplayScene): void {
  var pedacos: string[] = [];
  var desenhada = '';
  try {
    for (var i = 0; i < cena.pedacos.length; i++) pedacos.push(textoDe(cena.pedacos[i]));
    var desenhar = DESENHOS.hasOwnProperty(cena.acao) ? DESENHOS[cena.acao] : undefined;
    if (desenhar) desenhada = desenhar(pedacos);
  } catch (_erro) {
    desenhada = '';
  }
  // What cannot be drawn changes nothing, but it ends a sale: nobody pays by the code of the last customer.
  if (!desenhada && deUmCliente) desenhada = porMensagem('', '');
  if (!desenhada) return;
  deUmCliente =
    cena.acao === 'pix' || cena.acao === 'carrinho' || cena.acao === 'fiado' || pedacos[2] === 'cobranca';
  mostrar(desenhada);
}

function virar(): void {
  var emPe = posicao === 'em_pe' || (posicao !== 'deitado' && window.innerHeight > window.innerWidth);
  document.documentElement.className = emPe ? 'em-pe' : '';
  caber();
}

function mudarAPosicao(nova: Posicao): void {
  posicao = nova === 'em_pe' || nova === 'deitado' ? nova : 'auto';
  virar();
}

janela.desenharCena = desenharCena;
janela.mudarAPosicao = mudarAPosicao;
window.addEventListener('resize', virar);
virar();
if (janela.visor) {
  janela.visor.aoMudar(desenharCena);
  janela.visor.aoMudarAPosicao(mudarAPosicao);
}
