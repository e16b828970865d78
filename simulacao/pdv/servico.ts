/** The point of sale's server, as the process that holds its port. */
import { join } from 'node:path';
import { setTimeout as esperar } from 'node:timers/promises';
import { ligarPortasFixas } from '../rede/portasFixas.ts';
import { saiuPacoteNovo } from './pacote.ts';
import { abrirCaixa } from './servidor.ts';
import { lerSituacao } from './situacao.ts';

const { SIMULACAO_PASTA = '', APPDATA = '', MATRIZ = '', COBRADORES = '' } = process.env;
ligarPortasFixas(SIMULACAO_PASTA);
// Must come before `abrirCaixa`: until this wait ends, that server is not listening on port 5000.
await esperar(lerSituacao(SIMULACAO_PASTA).demora);
await abrirCaixa({
  porta: 5000,
  pastaDeDados: join(APPDATA, 'NUVRA_PDV'),
  fabricante: MATRIZ,
  // The addresses are separated by spaces, and `saiuPacoteNovo` looks only at the first.
  saiuVersaoNova: () => saiuPacoteNovo(COBRADORES.split(' ')),
});
