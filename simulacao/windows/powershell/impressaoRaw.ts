import { readFileSync } from 'node:fs';
import { lerImpressoras } from '../../impressora/impressoras.ts';
import { PASTA_DO_COMPUTADOR } from '../console.ts';
import type { Roteiro } from './roteiros.ts';
import { expandir, hereString, type Variaveis } from './script.ts';
import { lerTipo } from './winspool.ts';

const DO_AMBIENTE = /\$(\w+)\s*=\s*\$env:(\w+)/gi;
const A_PADRAO = /\$(\w+)\s*=\s*\(?Get-CimInstance[^\n]*\bWin32_Printer\b[^\n]*Default\s*=\s*True/i;
const RECLAMACAO = /\bthrow\s+'([^']*)'/i;
const CHAMADA =
  /\[(\w+)\]::(\w+)\(\s*\$(\w+)\s*,\s*\[(?:System\.)?IO\.File\]::ReadAllBytes\(\s*\$(\w+)\s*\)\s*\)/i;
/** The id of the job lands in a variable, and goes from there to whoever looks after it. */
const GUARDADO = /\$(\w+)\s*=\s*$/;
const ACOMPANHA = /\[Console\]::Error\.Write\(\[\w+\]::(\w+)\(\s*\$(\w+)\s*,\s*\$(\w+)\s*\)\)/i;
const ESCRITA = /(?:\[Console\]::(?:Out\.)?WriteLine\(|Write-Output\s+)(["'])(.*?)\1/i;

/** Hands the bytes of a file to a printer, through a C# type that calls the spooler. */
export const impressaoRaw: Roteiro = {
  reconhece: (script) => /winspool\.drv/i.test(script),

  async rodar(script, execucao) {
    const variaveis: Variaveis = new Map();
    const valor = (nome = '') => variaveis.get(nome.toLowerCase()) ?? '';
    for (const [, nome = '', doAmbiente = ''] of script.matchAll(DO_AMBIENTE))
      variaveis.set(nome.toLowerCase(), process.env[doAmbiente] ?? '');

    const padrao = A_PADRAO.exec(script)?.[1];
    if (padrao && !valor(padrao).trim()) {
      const impressora = lerImpressoras(PASTA_DO_COMPUTADOR).find((uma) => uma.padrao);
      variaveis.set(padrao.toLowerCase(), impressora?.nome ?? '');
      const reclamacao = RECLAMACAO.exec(script);
      if (!impressora && reclamacao) execucao.falhar(reclamacao.index, reclamacao[1] ?? '');
    }

    const chamada = CHAMADA.exec(script);
    if (!chamada) throw new Error('no call in the script takes a printer and the bytes of a file');
    const [, nomeDoTipo = '', metodo = '', impressora, arquivo] = chamada;
    const tipo = lerTipo(hereString(script, variaveis), nomeDoTipo);
    if (tipo.erro) execucao.falhar(script.search(/\bAdd-Type\b/i), tipo.erro);
    const enviado = await tipo.enviar(metodo, valor(impressora), readFileSync(valor(arquivo)));
    if ('erro' in enviado) return execucao.falhar(chamada.index, enviado.erro, metodo);
    const guardado = GUARDADO.exec(script.slice(0, chamada.index))?.[1] ?? '';
    variaveis.set(guardado.toLowerCase(), enviado.trabalho);

    const [, aspas, texto = ''] = ESCRITA.exec(script.slice(chamada.index)) ?? [];
    if (aspas) execucao.escrever(aspas === '"' ? expandir(texto, variaveis) : texto);

    const [, olhar, onde, trabalho] = ACOMPANHA.exec(script) ?? [];
    if (olhar) execucao.escreverErro(await tipo.acompanhar(olhar, valor(onde), valor(trabalho)));
  },
};
