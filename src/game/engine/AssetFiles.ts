import { Assets } from 'pixi.js';

/** One lost request stops nobody. A file that stays missing fails with an error that names it. */
const PATIENCE = { strategy: 'retry', retryCount: 3, retryDelay: 400 } as const;

export const loadFile = <T>(address: string): Promise<T> => Assets.load<T>(address, PATIENCE);
