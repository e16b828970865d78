/**
 * What runs when pythonw.exe is given the engine's `iniciar.py`: the service-order program, in this very process. It
 * leaves word of each start in its log.
 */
import { appendFileSync, existsSync, mkdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { abrirCaixa, mandarNoCaixa } from '../pdv/servidor.ts';
import { ligarPortasFixas } from '../rede/portasFixas.ts';
import { PECAS } from './pecas.ts';

const { SIMULACAO_PASTA = '', APPDATA = '', MATRIZ = '', NUVRA_OS_DADOS } = process.env;
const pastaDeDados = NUVRA_OS_DADOS || join(APPDATA, 'NUVRA_OS');
const contar = (linha: string) => appendFileSync(join(pastaDeDados, 'iniciar.log'), `${linha}\r\n`);

ligarPortasFixas(SIMULACAO_PASTA);
mkdirSync(pastaDeDados, { recursive: true });
if (readFileSync(process.argv[2] ?? '', 'utf8').includes('SOBE = False')) {
  contar("ModuleNotFoundError: No module named 'flask'");
  process.exit(1);
}
const primeira = !existsSync(join(pastaDeDados, 'livro.json'));
const { endereco } = await abrirCaixa({ porta: 5002, pastaDeDados, fabricante: MATRIZ, assistencia: true });
if (primeira) await mandarNoCaixa(endereco, { livro: { produtos: PECAS, comandas: [], pratos: [] } });
contar('no ar na porta 5002');
