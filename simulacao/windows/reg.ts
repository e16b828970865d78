/*
 * Answers a registry query on the command line with values computed from the printers saved in the
 * computer's folder. The arguments are checked first, then key and value name are looked up, and a
 * value that is missing or undefined ends in exit code 1.
 */
import { lerImpressoras } from '../impressora/impressoras.ts';
import { noConsole, PASTA_DO_COMPUTADOR } from './console.ts';

type Valores = Record<string, () => string | undefined>;

/** What Windows keeps in the registry, as far as programs ask for it. */
const REGISTRO: Readonly<Record<string, Valores>> = {
  'HKEY_CURRENT_USER\\Software\\Microsoft\\Windows NT\\CurrentVersion\\Windows': {
    Device() {
      const padrao = lerImpressoras(PASTA_DO_COMPUTADOR).find((impressora) => impressora.padrao);
      // With no default printer this stays undefined, which the code below treats as a value that
      // does not exist.
      return padrao && `${padrao.nome},winspool,Ne00:`;
    },
  },
};

const [operacao, chave = '', opcao, valor = ''] = process.argv.slice(2);
if (operacao?.toLowerCase() !== 'query' || opcao?.toLowerCase() !== '/v')
  throw new Error(
    `the simulated reg.exe only answers "query KEY /v VALUE", not: ${process.argv.slice(2).join(' ')}`,
  );

/**
 * The lookahead leaves the backslash in place, so HKCU\Software becomes
 * HKEY_CURRENT_USER\Software, the form that the table uses.
 */
const inteira = chave.replace(/^HKCU(?=\\)/i, 'HKEY_CURRENT_USER');
const dados = REGISTRO[inteira]?.[valor]?.();
if (dados === undefined) {
  process.stderr.write('ERROR: The system was unable to find the specified registry key or value.\r\n');
  process.exitCode = 1;
} else {
  process.stdout.write(noConsole(`\r\n${inteira}\r\n    ${valor}    REG_SZ    ${dados}\r\n\r\n`));
}
