import type { AuthenticationState } from 'baileys';
import type { PastaDeChaves } from '../pastaDeChaves.ts';
import type { Baileys } from './baileys.ts';

interface Credenciais extends AuthenticationState {
  salvar(): Promise<void>;
}

/** The library's own store writes in place, and a power cut in the middle would unpair the shop. */
export async function lerCredenciais(
  { BufferJSON, initAuthCreds, proto: { Message } }: Baileys,
  chaves: PastaDeChaves,
): Promise<Credenciais> {
  const ler = async (nome: string) => {
    const texto = await chaves.ler(nome);
    try {
      return texto && JSON.parse(texto, BufferJSON.reviver);
    } catch {
      return null;
    }
  };
  const creds: AuthenticationState['creds'] = (await ler('creds')) || initAuthCreds();
  return {
    creds,
    salvar: () => chaves.gravar('creds', JSON.stringify(creds, BufferJSON.replacer)),
    keys: {
      async get(tipo, ids) {
        const lidas = await Promise.all(
          ids.map(async (id) => {
            const valor = await ler(`${tipo}-${id}`);
            const chave =
              tipo === 'app-state-sync-key' && valor ? Message.AppStateSyncKeyData.fromObject(valor) : valor;
            return [id, chave];
          }),
        );
        return Object.fromEntries(lidas);
      },
      async set(mudancas) {
        const mudadas = Object.entries(mudancas).flatMap(([tipo, valores]) =>
          Object.entries(valores).map(([id, valor]) => ({ tipo, id, valor })),
        );
        // A session takes the place of the key that began it: whenever the program ends, one of them is on the disk.
        const [novas, gastas] = [mudadas.filter(({ valor }) => valor), mudadas.filter(({ valor }) => !valor)];
        for (const estas of [novas, gastas]) {
          await Promise.all(
            estas.map(({ tipo, id, valor }) =>
              // Hundreds of pre-keys are made at once, and a customer's phone does without a lost one.
              chaves.gravar(
                `${tipo}-${id}`,
                valor && JSON.stringify(valor, BufferJSON.replacer),
                tipo !== 'pre-key',
              ),
            ),
          );
        }
      },
    },
  };
}
