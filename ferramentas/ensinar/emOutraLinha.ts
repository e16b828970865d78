import { Worker } from 'node:worker_threads';

/** Has a file do its part of the work beside this one: it answers what it finds as `workerData`. */
export const emOutraLinha = <R>(arquivo: string, pedido: object): Promise<R> =>
  new Promise((pronto, falhou) => {
    new Worker(new URL(arquivo), {
      workerData: pedido,
      // What they learn from fills gigabytes.
      resourceLimits: { maxOldGenerationSizeMb: 6000 },
    })
      .on('message', pronto)
      .on('error', falhou);
  });
