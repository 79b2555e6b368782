import { keysOf } from '../../game/core/Tables.ts';
import type { CatalogLevel } from '../../game/levels/LevelDefinition.ts';
import type { EditorContext } from '../EditorContext.ts';
import type { SelectionRef } from '../LevelItems.ts';
import { itemLists, KIND_NAMES } from '../LevelItems.ts';

/** Matches a message of the level check: "level-12.json: cropPlacements[41] cannot be placed on water". */
const FAULT = /^([\w-]+)\.json: (\w+)(?:\[(\d+)\])?(.*)$/;

/** Selects the faulty thing in the current level, and returns the message with the name that the designer knows. */
export function showLevelFault(editor: EditorContext, message: string): string {
  const [, levelId, field = '', index, fault = ''] = FAULT.exec(message) ?? [];
  const thing = levelId === editor.currentLevelId ? findThing(editor.currentLevel, field, Number(index)) : null;
  if (!thing) return message;
  editor.selection = thing;
  editor.renderAll('selection');
  return `the selected ${KIND_NAMES[thing.kind].toLowerCase()}${fault}.`;
}

function findThing(level: CatalogLevel, field: string, index: number): SelectionRef | null {
  if (field === 'gate') return { kind: 'gate' };
  const lists = itemLists(level);
  const list = new Map<string, unknown>(Object.entries(level)).get(field);
  for (const kind of keysOf(lists)) {
    const id = lists[kind] === list && lists[kind][index]?.id;
    if (id && kind !== 'gate') return { kind, id };
  }
  return null;
}
