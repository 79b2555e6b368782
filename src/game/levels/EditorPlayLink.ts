import { UnknownLevelError } from './UnknownLevelError.ts';

/** URL parameter with which the level editor opens the game on one level. */
export const EDITOR_PLAY_PARAM = 'editorPlayLevelId';

export function buildEditorPlayUrl(levelId: string): string {
  return `/?${new URLSearchParams({ [EDITOR_PLAY_PARAM]: requireEditorPlayLevelId(levelId) })}`;
}

/** Returns the level id in the page's URL, or null without one. Does not check whether the level exists. */
export function readEditorPlayLevelId(query: string | URLSearchParams): string | null {
  const levelId = new URLSearchParams(query).get(EDITOR_PLAY_PARAM);
  return levelId === null ? null : requireEditorPlayLevelId(levelId);
}

/** Returns the page's address without the level. */
export function removeEditorPlayLevelId(address: string): string {
  const url = new URL(address);
  url.searchParams.delete(EDITOR_PLAY_PARAM);
  return url.href;
}

export function requireEditorPlayLevelId(text: string): string {
  const levelId = text.trim();
  if (!levelId) throw new UnknownLevelError(`${EDITOR_PLAY_PARAM} must be a non-empty level id.`);
  return levelId;
}
