import type { DisplayScene, Posicao, Visor } from '../paginas/visor/contrato.ts';

type Janela = Window & { visor?: Visor };

/**
 * Stands in for the program's bridge in a television's browser, and asks for what there is to show. It travels as text
 * and no build step touches it, so it is written as browsers of ten years ago read it.
 */
export function ligarNaTv(): void {
  var janela: Janela = window;
  var base = location.pathname.replace(/\/+$/, '');
  var desenhar: (cena: DisplayScene) => void;
  var mudarAPosicao: ((posicao: Posicao) => void) | undefined;
  var vista = 'null';
  var posicao = '';
  var ouvida = Date.now();

  function ler(texto: string): void {
    try {
      var lido = JSON.parse(texto);
      var cena = JSON.stringify(lido.cena);
      if (cena !== vista) {
        vista = cena;
        if (lido.cena) desenhar(lido.cena);
      }
      if (lido.posicao !== posicao) {
        posicao = lido.posicao;
        if (mudarAPosicao) mudarAPosicao(lido.posicao);
      }
    } catch (_erro) {
      // What was shown stays.
    }
  }

  function perguntar(): void {
    var pedido = new XMLHttpRequest();
    var acabou = false;
    function deNovo(ms: number): void {
      if (acabou) return;
      acabou = true;
      setTimeout(perguntar, ms);
    }
    pedido.open('GET', base + '/cena?t=' + Date.now(), true);
    pedido.timeout = 3000;
    pedido.onload = function () {
      ouvida = Date.now();
      // The address counts no more: what it showed is not for whoever stands there now.
      if (pedido.status === 404) ler('{"cena":{"acao":"descanso","pedacos":["",""]}}');
      else ler(pedido.responseText);
      deNovo(400);
    };
    pedido.onerror = pedido.ontimeout = function () {
      // The shop goes on selling meanwhile, and the next customer would pay by the code of this one. An empty scene ends
      // a sale and leaves all else standing.
      if (Date.now() - ouvida > 30000) ler('{"cena":{"acao":"","pedacos":[]}}');
      deNovo(1500);
    };
    pedido.send();
  }

  janela.visor = {
    aoMudar: function (funcao) {
      desenhar = funcao;
      perguntar();
    },
    aoMudarAPosicao: function (funcao) {
      mudarAPosicao = funcao;
    },
  };
}
