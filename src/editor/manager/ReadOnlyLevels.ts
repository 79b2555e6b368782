import { CODE_LEVEL_MODULES } from '../../game/levels/CodeLevels.ts';
import type { EditorContext } from '../EditorContext.ts';

/** The level from which the home screen builds its map. */
const MENU_LEVEL_ID = 'menu';

/**
 * Returns why the editor cannot save the level with this id, or null if it can. Ignores case, because some file systems
 * treat "Menu" and "menu" as the same name.
 */
export function findReadOnlyReason(id: string): string | null {
  const name = id.toLowerCase();
  if (name === MENU_LEVEL_ID && id !== MENU_LEVEL_ID) return `${id} is too similar to ${MENU_LEVEL_ID}.`;
  if (Object.hasOwn(CODE_LEVEL_MODULES, name)) return `${id} is built in code. It can be played, but not changed here.`;
  return null;
}

/** Returns why the level can be neither deleted nor renamed, or null if it can. */
export function findFixedReason(id: string): string | null {
  return id === MENU_LEVEL_ID ? 'The home screen needs menu.json: it can be neither deleted nor renamed.' : null;
}

/** Refuses an edit of a level that cannot be saved, before the designer puts any work into it. */
export function requireSavableLevel(editor: EditorContext): boolean {
  const reason = findReadOnlyReason(editor.currentLevelId);
  if (reason !== null) editor.refuse(reason);
  return reason === null;
}
