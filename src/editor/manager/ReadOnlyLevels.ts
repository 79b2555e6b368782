import { CODE_LEVEL_MODULES } from '../../game/levels/CodeLevels.ts';
import type { EditorContext } from '../EditorContext.ts';

const MENU_LEVEL_ID = 'menu';

/**
 * Why the editor can show the level of that id but never save it; null for all others. Case makes no difference, since
 * some file systems take "Menu" and "menu" for one.
 */
export function findReadOnlyReason(id: string): string | null {
  const name = id.toLowerCase();
  if (name === MENU_LEVEL_ID) return 'The home screen stands on menu.json. It is changed by hand, not here.';
  if (Object.hasOwn(CODE_LEVEL_MODULES, name)) return `${id} is built in code. It can be played, but not changed here.`;
  return null;
}

/** Refuses an edit that could never be saved, before any work goes into it. */
export function requireSavableLevel(editor: EditorContext): boolean {
  const reason = findReadOnlyReason(editor.currentLevelId);
  if (reason !== null) editor.refuse(reason);
  return reason === null;
}
