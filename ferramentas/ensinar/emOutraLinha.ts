import { Worker } from 'node:worker_threads';

/** Has a file do in a thread of its own what its `workerData` asks for. */
export const emOutraLinha = <T>(arquivo: string, pedido: object): Promise<T> =>
  new Promise((pronto, falhou) => {
    new Worker(new URL(arquivo), {
      workerData: pedido,
      resourceLimits: { maxOldGenerationSizeMb: 6000 },
    })
      .on('message', pronto)
      .on('error', falhou);
  });
