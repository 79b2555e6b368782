import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { copyLevelName } from '../src/editor/manager/LevelOrder.ts';
import type { LevelDuplicateResult } from '../src/editor/manager/LevelServerClient.ts';
import { CODE_LEVEL_MODULES } from '../src/game/levels/CodeLevels.ts';
import { requireObject } from '../src/game/levels/FieldChecks.ts';
import type { WrittenLevel } from '../src/game/levels/LevelDefinition.ts';
import { RECORD_ID_PATTERN } from '../src/game/levels/LevelDefinition.ts';
import type { LevelReorderEntry } from '../src/game/levels/LevelIds.ts';
import {
  buildLevelReorderMapping,
  formatLevelId,
  isCanonicalLevelId,
  parseLevelNumber,
} from '../src/game/levels/LevelIds.ts';
import { validateEditedLevel } from '../src/game/levels/LevelValidation.ts';
import { levelFileText } from './LevelFileText.ts';

/** By the levels' ids: the new text of a file, or null for one that goes. */
type FileChanges = Record<string, string | null>;

/** There only while files are being changed. Who is stopped meanwhile does at the next start what it says. */
const PLAN_FILE = '.unfinished-change';
/** The copy's id until it has a number. No level can have it. */
const COPY_ID = 'the copy';
/** The home screen stands on it. */
const MENU_LEVEL_ID = 'menu';

/** The folder of level files, as the level editor changes it. What belongs together changes together, or not at all. */
export class LevelFiles {
  constructor(private readonly folder: string) {
    const plan = join(folder, PLAN_FILE);
    if (existsSync(plan)) this.carryOut(JSON.parse(readFileSync(plan, 'utf8')));
  }

  /** `previousId` names the level's file if it was called otherwise until now. */
  save(level: unknown, previousId: unknown): void {
    const checked = checkLevel(level);
    const fileId = previousId === null ? checked.id : requireEditableId(previousId);
    const isTaken = fileId !== checked.id && this.has(checked.id);
    if (isTaken) throw new Error(`${checked.id}.json belongs to another level. Save that one under another id first.`);
    const before = this.has(fileId) ? this.read(fileId) : checked;
    this.change({ [fileId]: null, [checked.id]: levelFileText(checked, before) });
  }

  delete(id: unknown): void {
    this.change({ [this.requireFile(id)]: null });
  }

  /** The copy takes the number after its source's. Later levels move up as far as that takes. */
  duplicate(level: unknown): LevelDuplicateResult {
    const source = checkLevel(level);
    const numbered = this.numberedIds();
    if (!numbered.includes(source.id)) throw new Error(`${source.id} has no place in the play order.`);
    const order = numbered.toSpliced(numbered.indexOf(source.id) + 1, 0, COPY_ID);
    let last = 0;
    const mapping = order.map((sourceId) => {
      last = Math.max(last + 1, parseLevelNumber(sourceId) ?? 0);
      return { sourceId, targetId: formatLevelId(last) };
    });
    this.move(mapping, { ...source, id: COPY_ID, name: copyLevelName(source.name) });
    const duplicateId = mapping.find(({ sourceId }) => sourceId === COPY_ID)?.targetId ?? '';
    return { duplicateSourceId: COPY_ID, duplicateId, mapping };
  }

  reorder(orderedIds: unknown): void {
    if (!Array.isArray(orderedIds)) throw new Error('orderedIds must be a list of level ids');
    this.move(buildLevelReorderMapping(orderedIds.map((id) => this.requireFile(id))));
  }

  /** Gives levels new ids, and their files new names. */
  private move(mapping: readonly LevelReorderEntry[], copy?: WrittenLevel): void {
    const moved = mapping.filter(({ sourceId, targetId }) => sourceId !== targetId);
    const changes: FileChanges = {};
    for (const { sourceId } of moved) if (sourceId !== copy?.id) changes[sourceId] = null;
    for (const { sourceId, targetId } of moved) {
      const level = sourceId === copy?.id ? copy : this.read(sourceId);
      changes[targetId] = levelFileText({ ...level, id: targetId });
    }
    this.change(changes);
  }

  private change(changes: FileChanges): void {
    this.replace(PLAN_FILE, JSON.stringify(changes));
    this.carryOut(changes);
  }

  /** Where a file cannot be written, those before it become again what they were. */
  private carryOut(changes: FileChanges): void {
    const plan = join(this.folder, PLAN_FILE);
    const before: FileChanges = {};
    try {
      for (const [id, text] of Object.entries(changes)) {
        const old = this.has(id) ? readFileSync(this.pathOf(id), 'utf8') : null;
        this.write(id, text);
        before[id] = old;
      }
    } catch (error) {
      for (const [id, text] of Object.entries(before)) this.write(id, text);
      rmSync(plan);
      throw error;
    }
    rmSync(plan);
  }

  private write(id: string, text: string | null): void {
    if (text === null) rmSync(this.pathOf(id), { force: true });
    else this.replace(`${id}.json`, text);
  }

  /** At no moment is there half a file. */
  private replace(name: string, text: string): void {
    const draft = join(this.folder, `.${name}.new`);
    writeFileSync(draft, text);
    renameSync(draft, join(this.folder, name));
  }

  private numberedIds(): string[] {
    return readdirSync(this.folder)
      .map((name) => parse(name).name)
      .filter(isCanonicalLevelId)
      .sort((a, b) => Number(parseLevelNumber(a)) - Number(parseLevelNumber(b)));
  }

  private requireFile(id: unknown): string {
    const editableId = requireEditableId(id);
    if (!this.has(editableId)) throw new Error(`There is no level file ${editableId}.json.`);
    return editableId;
  }

  private has(id: string): boolean {
    return existsSync(this.pathOf(id));
  }

  private read(id: string): WrittenLevel {
    return JSON.parse(readFileSync(this.pathOf(id), 'utf8'));
  }

  private pathOf(id: string): string {
    return join(this.folder, `${id}.json`);
  }
}

/** Only what the game would take goes into a file. */
function checkLevel(level: unknown): WrittenLevel {
  requireObject(level, 'level');
  const id = requireEditableId(level.id);
  validateEditedLevel(level, id);
  return level;
}

/** Some file systems take "Menu" and "menu" for one, so case makes no difference here. */
function requireEditableId(id: unknown): string {
  if (typeof id !== 'string' || !RECORD_ID_PATTERN.test(id))
    throw new Error(`A level id must match ${RECORD_ID_PATTERN}.`);
  const isSame = (other: string): boolean => other === id.toLowerCase();
  if (isSame(MENU_LEVEL_ID)) throw new Error('The home screen stands on the level "menu": it is changed by hand.');
  if (Object.keys(CODE_LEVEL_MODULES).some(isSame)) throw new Error(`${id} is built in code, so it has no file.`);
  return id;
}
