import { createHash, randomBytes } from 'node:crypto';

/** The id of what stands in the home from the start: the same in every run. */
export const idOf = (...names: string[]) => digest(names.join('/')).slice(0, 24);

export const newId = () => randomBytes(12).toString('hex');

export const digest = (text: string) => createHash('sha256').update(text).digest('hex');
