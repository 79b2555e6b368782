import type { ContentBuilder } from '../build.ts';

export const build: ContentBuilder = async () => {};
