import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { deleteFile, replaceFile } from '../scripts/ReplaceFile.ts';
import { FileConflict } from '../src/editor/manager/FileConflict.ts';
import { buildLevelCopyMapping, COPY_ID, copyLevelName, renumberLevel } from '../src/editor/manager/LevelOrder.ts';
import type { FilesWritten, LevelDuplicateResult } from '../src/editor/manager/LevelServerClient.ts';
import { fileVersionOf } from '../src/editor/manager/LevelServerClient.ts';
import { findFixedReason, findReadOnlyReason } from '../src/editor/manager/ReadOnlyLevels.ts';
import { requireObject } from '../src/game/core/FieldChecks.ts';
import type { WrittenLevel } from '../src/game/levels/LevelDefinition.ts';
import { RECORD_ID_PATTERN } from '../src/game/levels/LevelDefinition.ts';
import { parseLevelFile } from '../src/game/levels/LevelFile.ts';
import type { LevelReorderEntry } from '../src/game/levels/LevelIds.ts';
import { buildLevelReorderMapping, isCanonicalLevelId, parseLevelNumber } from '../src/game/levels/LevelIds.ts';
import { validateEditedLevel } from '../src/game/levels/LevelValidation.ts';
import { levelFileText } from './LevelFileText.ts';

/** The new text of each file by level id; null deletes the file. */
type FileChanges = Record<string, string | null>;

/** Exists only while files are being changed. After an interruption, the next start of the server completes it. */
const PLAN_FILE = '.unfinished-change';

/**
 * The folder of level files, as the level editor changes it. Each change applies to all its files or to none. With each
 * change the editor sends the file versions it knows, so that nobody else's changes are overwritten.
 */
export class LevelFiles {
  constructor(private readonly folder: string) {
    const plan = join(folder, PLAN_FILE);
    if (existsSync(plan)) this.carryOut(JSON.parse(readFileSync(plan, 'utf8')));
  }

  /** `previousId` is the id that the level's file still has after a rename; null if the level was not renamed. */
  save(known: unknown, level: unknown, previousId: unknown): FilesWritten {
    const checked = checkLevel(level);
    const fileId = previousId === null ? checked.id : requireEditableId(previousId);
    if (fileId !== checked.id) requireRemovable(fileId);
    this.requireKnown(known, [fileId, checked.id]);
    const isTaken = fileId !== checked.id && this.has(checked.id);
    if (isTaken) throw new Error(`${checked.id}.json belongs to another level. Save that one under another id first.`);
    const text = levelFileText(checked, this.has(fileId) ? this.readText(fileId) : undefined);
    return this.change({ [fileId]: null, [checked.id]: text });
  }

  delete(known: unknown, id: unknown): FilesWritten {
    const fileId = requireEditableId(id);
    requireRemovable(fileId);
    if (this.has(fileId)) this.requireKnown(known, [fileId]);
    return this.change({ [fileId]: null });
  }

  duplicate(known: unknown, level: unknown): LevelDuplicateResult {
    const source = checkLevel(level);
    const numbered = this.numberedIds();
    this.requireKnown(known, [...numbered, source.id]);
    if (!numbered.includes(source.id)) throw new Error(`${source.id} has no place in the play order.`);
    const mapping = buildLevelCopyMapping(numbered, source.id);
    const written = this.move(mapping, { ...source, id: COPY_ID, name: copyLevelName(source.name) });
    const duplicateId = mapping.find(({ sourceId }) => sourceId === COPY_ID)?.targetId ?? '';
    return { ...written, duplicateSourceId: COPY_ID, duplicateId, mapping };
  }

  reorder(known: unknown, orderedIds: unknown): FilesWritten {
    if (!Array.isArray(orderedIds)) throw new Error('orderedIds must be a list of level ids');
    const ids = orderedIds.map(requireEditableId);
    this.requireKnown(known, [...this.numberedIds(), ...ids]);
    const missing = this.numberedIds().find((id) => !ids.includes(id));
    if (missing !== undefined) throw new Error(`orderedIds must include ${missing}`);
    return this.move(buildLevelReorderMapping(ids.map((id) => this.requireFile(id))));
  }

  /** Throws a `FileConflict` if a touched file differs from the version that the editor knows. */
  private requireKnown(known: unknown, touchedIds: readonly string[]): void {
    requireObject(known, 'known');
    const knownVersions = new Map(Object.entries(known));
    const texts = new Map(this.fileIds().map((id) => [id, this.readText(id)]));
    const isChanged = (id: string): boolean => {
      const text = texts.get(id);
      return knownVersions.get(id) !== (text === undefined ? undefined : fileVersionOf(text));
    };
    const blocking = [...new Set(touchedIds)].filter(isChanged);
    if (blocking.length === 0) return;
    const changed = [...new Set([...knownVersions.keys(), ...texts.keys()])].filter(isChanged);
    throw new FileConflict({
      blocking,
      texts: Object.fromEntries(changed.map((id) => [id, texts.get(id) ?? null])),
    });
  }

  /** Gives levels new ids and renames their files. */
  private move(mapping: readonly LevelReorderEntry[], copy?: WrittenLevel): FilesWritten {
    const moved = mapping.filter(({ sourceId, targetId }) => sourceId !== targetId);
    const changes: FileChanges = {};
    for (const { sourceId } of moved) if (sourceId !== copy?.id) changes[sourceId] = null;
    for (const { sourceId, targetId } of moved) {
      const level = sourceId === copy?.id ? copy : this.read(sourceId);
      changes[targetId] = levelFileText(renumberLevel(level, targetId));
    }
    return this.change(changes);
  }

  private change(changes: FileChanges): FilesWritten {
    replaceFile(join(this.folder, PLAN_FILE), JSON.stringify(changes));
    this.carryOut(changes);
    const versions = Object.entries(changes).map(([id, text]) => [id, text === null ? null : fileVersionOf(text)]);
    return { versions: Object.fromEntries(versions) };
  }

  /** Writes all changes. If one fails, restores the files that were already written. */
  private carryOut(changes: FileChanges): void {
    const plan = join(this.folder, PLAN_FILE);
    const before: FileChanges = {};
    try {
      for (const [id, text] of Object.entries(changes)) {
        const old = this.has(id) ? this.readText(id) : null;
        this.write(id, text);
        before[id] = old;
      }
    } catch (error) {
      for (const [id, text] of Object.entries(before)) this.write(id, text);
      deleteFile(plan);
      throw error;
    }
    deleteFile(plan);
  }

  private write(id: string, text: string | null): void {
    if (text === null) deleteFile(this.pathOf(id));
    else replaceFile(this.pathOf(id), text);
  }

  private fileIds(): string[] {
    return readdirSync(this.folder)
      .filter((name) => name.endsWith('.json'))
      .map((name) => parse(name).name);
  }

  private numberedIds(): string[] {
    return this.fileIds()
      .filter(isCanonicalLevelId)
      .sort((a, b) => Number(parseLevelNumber(a)) - Number(parseLevelNumber(b)));
  }

  private requireFile(id: string): string {
    if (!this.has(id)) throw new Error(`There is no level file ${id}.json.`);
    return id;
  }

  private has(id: string): boolean {
    return existsSync(this.pathOf(id));
  }

  private read(id: string): WrittenLevel {
    return parseLevelFile(id, this.readText(id));
  }

  private readText(id: string): string {
    return readFileSync(this.pathOf(id), 'utf8');
  }

  private pathOf(id: string): string {
    return join(this.folder, `${id}.json`);
  }
}

/** Returns the level if the game would accept it; throws otherwise. */
function checkLevel(level: unknown): WrittenLevel {
  requireObject(level, 'level');
  const id = requireEditableId(level.id);
  validateEditedLevel(level, id);
  return level;
}

function requireRemovable(id: string): void {
  const fixedReason = findFixedReason(id);
  if (fixedReason !== null) throw new Error(fixedReason);
}

function requireEditableId(id: unknown): string {
  if (typeof id !== 'string' || !RECORD_ID_PATTERN.test(id))
    throw new Error(`A level id must match ${RECORD_ID_PATTERN}.`);
  const readOnlyReason = findReadOnlyReason(id);
  if (readOnlyReason !== null) throw new Error(readOnlyReason);
  return id;
}
