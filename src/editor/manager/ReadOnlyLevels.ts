import { CODE_LEVEL_MODULES } from '../../game/levels/CodeLevels.ts';
import type { EditorContext } from '../EditorContext.ts';

const MENU_LEVEL_ID = 'menu';

/**
 * Returns why the editor cannot save the level with this id, or null if it can. Ignores case, because some file systems
 * treat "Menu" and "menu" as the same name.
 */
export function findReadOnlyReason(id: string): string | null {
  const name = id.toLowerCase();
  if (name === MENU_LEVEL_ID) return 'The home screen stands on menu.json. It is changed by hand, not here.';
  if (Object.hasOwn(CODE_LEVEL_MODULES, name)) return `${id} is built in code. It can be played, but not changed here.`;
  return null;
}

/** Refuses an edit of a level that cannot be saved, before the designer puts any work into it. */
export function requireSavableLevel(editor: EditorContext): boolean {
  const reason = findReadOnlyReason(editor.currentLevelId);
  if (reason !== null) editor.refuse(reason);
  return reason === null;
}
