/** A piece of markup that may stand inside another one as it is. */
export class Html {
  readonly texto: string;
  constructor(texto: string) {
    this.texto = texto;
  }
}

type Valor = Html | string | number | false | readonly Html[];

const ESCAPES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** Markup with values in it: a text is always shown as text, `false` shows nothing. */
export function html(partes: TemplateStringsArray, ...valores: Valor[]): Html {
  return new Html(String.raw({ raw: partes }, ...valores.map(emMarcacao)));
}

function emMarcacao(valor: Valor): string {
  if (valor === false) return '';
  if (valor instanceof Html) return valor.texto;
  if (typeof valor === 'object') return valor.map((parte) => parte.texto).join('');
  return String(valor).replace(/[&<>"']/g, (sinal) => ESCAPES[sinal] ?? '');
}

interface Cabeca {
  titulo: string;
  status?: number;
  /** What else stands in the head: styles, scripts, settings. */
  extra?: Html;
}

export function pagina({ titulo, status = 200, extra = html`` }: Cabeca, corpo: Html): Response {
  const documento = html`<!doctype html>
<html lang="pt-BR">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${titulo}</title>
${extra}
</head>
<body>${corpo}</body>
</html>
`;
  return new Response(documento.texto, {
    status,
    headers: { 'Content-Type': 'text/html; charset=utf-8', 'Cache-Control': 'no-store' },
  });
}
