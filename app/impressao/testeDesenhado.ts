/*
 * Builds a complete HTML page, 80 mm wide, as one string; printing it is left to the caller. Shop,
 * printer, version and date pass through the escaping helper on their way into the template, while
 * the grey strip goes in as ready markup. No state is kept, and the date can be passed in for a
 * repeatable result.
 */
import { NOME_DO_FABRICANTE, SITE_DO_SUPORTE, WHATSAPP_DO_SUPORTE } from '../base/fabricante.ts';
import { textoDe } from '../base/valores.ts';
import type { DadosDoTeste } from './escpos.ts';

/**
 * The test for a printer that takes only drawn pages. The panel's own page would come out blank: its print rules
 * hide all but an open receipt.
 */
export function testeDesenhado({ loja, impressora, versao }: DadosDoTeste, agora: Date = new Date()): string {
  // Black must stay first, because the text under the strip tells the reader to judge that band.
  // Seven bands at 13% take 91% of the row, so an eighth would exceed it.
  const regua = ['000', '222', '444', '666', '888', 'AAA', 'CCC']
    .map((cinza) => `<i style="background:#${cinza}"></i>`)
    .join('');
  // Browsers may drop backgrounds when printing; without "print-color-adjust: exact" the strip
  // could come out blank.
  return `<!doctype html>
<html lang="pt-BR">
<head>
<meta charset="utf-8">
<title>Teste de impressão</title>
<style>
@page { size: 80mm auto; margin: 0 }
body {
  box-sizing: border-box; width: 80mm; margin: 0; padding: 4mm 3mm 10mm;
  color: #000; background: #fff;
  font: 700 11pt/1.35 "Courier New", monospace;
  -webkit-font-smoothing: none; print-color-adjust: exact;
}
p { margin: 0; overflow-wrap: anywhere }
hr { border: 0; border-top: 1px dashed #000; margin: 2mm 0 }
.centro { text-align: center }
.grande { font-size: 15pt }
.regua { display: flex; margin: 1mm 0 }
.regua i { width: 13%; height: 6mm }
</style>
</head>
<body>
<p class="centro grande">NUVRA DELIVERY</p>
<p class="centro">TESTE DE IMPRESSÃO</p>
<hr>
<p>Loja: ${escaparHtml(loja || NOME_DO_FABRICANTE)}</p>
<p>Impressora: ${escaparHtml(impressora || 'a padrão do Windows')}</p>
<p>Programa: painel ${escaparHtml(versao)}</p>
<p>Data: ${escaparHtml(agora.toLocaleString('pt-BR'))}</p>
<hr>
<p class="centro">Suporte e downloads</p>
<p class="centro grande">${SITE_DO_SUPORTE}</p>
<p class="centro">WhatsApp ${WHATSAPP_DO_SUPORTE}</p>
<hr>
<p>Saiu claro demais? Aumente a DENSIDADE (ou "escurecimento") nas propriedades da impressora, no Windows.</p>
<div class="regua">${regua}</div>
<p>A primeira faixa tem que sair PRETA. Saindo cinza, a densidade está baixa e o cupom de verdade sai apagado do mesmo jeito.</p>
<hr>
<p class="centro">Fim do teste</p>
</body>
</html>
`;
}

/**
 * Keys must match the signs in the pattern below: one missing here passes unchanged. A single pass
 * turns "A&<B" into "A&amp;&lt;B", never escaping its own output again.
 */
const ENTIDADES: Readonly<Record<string, string>> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** Names come from outside: one with "<" in it would break the whole page. */
const escaparHtml = (texto: unknown): string =>
  textoDe(texto).replace(/[&<>"]/g, (sinal) => ENTIDADES[sinal] ?? sinal);
