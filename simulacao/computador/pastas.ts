import { join } from 'node:path';

/** Each file is the lock of one program, and holds the number of the run that has it. */
export const pastaDasTravas = (pastaDoComputador: string) => join(pastaDoComputador, 'Sistema', 'travas');
