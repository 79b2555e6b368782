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

export function requireEditorPlayLevelId(text: string): string {
  const levelId = text.trim();
  if (!levelId) throw new Error(`${EDITOR_PLAY_PARAM} must be a non-empty level id.`);
  return levelId;
}
