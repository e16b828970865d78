import { registerHooks } from 'node:module';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';

// The program runs as on the shop's computer: in Electron's main process, on Windows.
Object.defineProperty(process, 'platform', { value: 'win32' });
Object.assign(process, { type: 'browser', resourcesPath: '' });
Object.defineProperty(process.versions, 'electron', { value: '45.8.3', enumerable: true });
Object.defineProperty(process.versions, 'chrome', { value: '156.0.8078.159', enumerable: true });

registerHooks({
  resolve(pedido, contexto, seguinte) {
    if (pedido !== 'electron' && pedido !== 'electron/main') return seguinte(pedido, contexto);
    return {
      url: pathToFileURL(join(__dirname, 'electron.cjs')).href,
      format: 'commonjs',
      shortCircuit: true,
    };
  },
});
