/** The page parameter with which the level editor opens the game on one level. */
export const EDITOR_PLAY_PARAM = 'editorPlayLevelId';

export function buildEditorPlayUrl(levelId: string): string {
  return `/?${new URLSearchParams({ [EDITOR_PLAY_PARAM]: requireEditorPlayLevelId(levelId) })}`;
}

/** The level that the page's address asks for, if any; whether there is such a level is not checked here. */
export function readEditorPlayLevelId(query: string | URLSearchParams): string | null {
  const levelId = new URLSearchParams(query).get(EDITOR_PLAY_PARAM);
  return levelId === null ? null : requireEditorPlayLevelId(levelId);
}

function requireEditorPlayLevelId(text: string): string {
  const levelId = text.trim();
  if (!levelId) throw new Error(`${EDITOR_PLAY_PARAM} must be a non-empty level id.`);
  return levelId;
}
